// Starts the game, once all of the program is there.
#pragma once
#include "runtime/display/View.h"

class Game;
class Preloader;

class Main : public View {
public:
    explicit Main(Preloader* preloader);

protected:
    void stageChanged(bool shown) override;

private:
    void readParameters();
    void setUpStage();
    void exposePageFunctions();
};
