// Starts the game once the preloader has finished: reads the launch parameters, sets up the layout and creates the root
// view, Game. This view itself shows nothing.
#pragma once
#include "runtime/display/View.h"

class KeyboardController;
class Preloader;

class Main : public View {
public:
    explicit Main(Preloader* preloader);
    ~Main() override;

protected:
    void stageChanged(bool shown) override;

private:
    void readParameters();
    void setUpStage();
    /// Lets the web page around the canvas edition take screenshots of the game.
    void exposePageFunctions();

    Ref<KeyboardController> keyboardController_;
};
