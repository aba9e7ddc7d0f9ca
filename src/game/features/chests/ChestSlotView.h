// One of the player's four slots for chests, as the lobby shows it.
#pragma once
#include "game/models/chests/ChestData.h"
#include "runtime/display/View.h"

class ChestPartsView;

/// Its x and y are its middle.
class ChestSlotView : public View {
public:
    // In pixels of the large pictures
    static constexpr int WIDTH = 206;
    static constexpr int HEIGHT = 226;

    explicit ChestSlotView(ChestData* data);
    ~ChestSlotView() override;

    ChestData* data() const { return data_; }
    /// A chest that was just won takes its place after so many seconds.
    void takeIn(double delay);

    void refresh() { showContent(); }

private:
    void showContent();
    void showChest();
    void showLock();

    Ref<ChestData> data_;
    Ref<View> content_;
};
