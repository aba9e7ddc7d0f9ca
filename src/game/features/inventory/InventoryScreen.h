// The screen on which the player browses, selects and burns customizers: daubers, card skins and callers' voices.
#pragma once
#include "game/features/collections/cards/CardsScreenBase.h"
#include "runtime/controls/ToggleGroup.h"

class Image;

class InventoryScreen : public CardsScreenBase {
public:
    /// The tabs, in their order on the screen. CARD_BACK_MODE shows the card skins. FRAME_MODE and CAT_MODE have no
    /// items yet.
    enum class Mode { DAUBER_MODE, CARD_BACK_MODE, VOICEOVER_MODE, FRAME_MODE, CAT_MODE };
    using enum Mode;

    /// Starts on the first tab that has new items, or else on `mode`.
    explicit InventoryScreen(Mode mode);

    Mode mode() const { return mode_; }
    /// Selects a tab. Its content appears at the next draw.
    void setMode(Mode mode);
    /// Returns the mode that shows a protocol::CustomizationType, if there is one.
    static std::optional<Mode> modeForType(int type);

    Control* currentContent() const { return currentContent_; }
    ToggleButton* tab(Mode mode) const { return tabs_.at(std::size_t(mode)); }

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

    Mode mode_;
    std::optional<Mode> shownMode_;
    Ref<ToggleGroup> tabGroup_ = make<ToggleGroup>();
    std::vector<Ref<ToggleButton>> tabs_;
    Ref<Image> activeTabBackground_;
    Ref<Control> currentContent_;
};
