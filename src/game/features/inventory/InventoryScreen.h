// The screen on which the player browses, selects and burns customizers: daubers, card skins and callers' voices.
#pragma once
#include "game/features/collections/cards/CardsScreenBase.h"
#include "runtime/controls/ToggleGroup.h"

class InventoryScreen : public CardsScreenBase {
public:
    /// A mode is the index of a tab. CARD_BACK_MODE shows the card skins. FRAME_MODE and CAT_MODE have no items yet.
    static constexpr int DAUBER_MODE = 0, CARD_BACK_MODE = 1, VOICEOVER_MODE = 2, FRAME_MODE = 3,
                         CAT_MODE = 4;

    /// Starts on the first tab that has new items, or else on `mode`.
    explicit InventoryScreen(int mode);

    int mode() const { return mode_; }
    /// Selects a tab. Its content appears at the next draw.
    void setMode(int mode);
    /// Returns the mode that shows a protocol::CustomizationType, or -1 if none does.
    static int modeForType(int type);

    Control* currentContent() const { return currentContent_; }
    ToggleButton* tab(int mode) const { return tabs_.at(std::size_t(mode)); }

protected:
    void createChildren() override;
    Ref<InventoryOverlayBase> createCardOverlay() const override;
    void createColumn() override;
    void draw() override;
    void resizeContent() override;
    Point dustBarPosition() const override;
    void playEntrance() override;
    void playExit() override;

private:
    void buildContent();

    int mode_;
    int shownMode_ = -1;
    Ref<ToggleGroup> tabGroup_ = make<ToggleGroup>();
    std::vector<Ref<ToggleButton>> tabs_;
    Ref<Image> activeTabBackground_;
    Ref<Control> currentContent_;
};
