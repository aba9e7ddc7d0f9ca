#include "game/features/inventory/InventoryScreen.h"

#include "game/audio/SoundManager.h"
#include "game/core/LayoutHelper.h"
#include "game/features/collections/viewParts.h"
#include "game/features/inventory/DauberOverlay.h"
#include "game/features/inventory/InventoryContentBase.h"
#include "game/features/inventory/UnderConstructionContent.h"
#include "game/features/inventory/bubbles/SelectBubbleContent.h"
#include "game/models/skinning/SkinningData.h"

using namespace viewParts;

namespace {

constexpr Rect PANEL{348, 116, 915, 586};
constexpr double TAB_WIDTH = 326, TAB_HEIGHT = 92, FIRST_TAB_Y = 147, TAB_STEP = 108;

struct Tab {
    const char* label;
    int type;
    bool hasItems;
};

constexpr std::array TABS{Tab{"DAUBERS", protocol::DAUB_ICON, true}, Tab{"CARD SKINS", protocol::CARD, true},
    Tab{"CALLERS", protocol::VOICEOVER, true}, Tab{"FRAMES", protocol::AVATAR, false},
    Tab{"YOUR PET", -1, false}};

Ref<View> createSelectorButtonSkin(const char* label, Color color)
{
    auto skin = make<View>();
    skin->addChild(clearArea(TAB_WIDTH, TAB_HEIGHT));
    addLabel(skin, XTextFieldStyle::getButton(38, color), {20, 22, TAB_WIDTH - 40, 50}, label);
    return skin;
}

InventoryScreen::Mode startMode(InventoryScreen::Mode requested)
{
    std::optional<InventoryScreen::Mode> first;
    for (const CustomizerItemBase* item : gameManager()->skinningData()->newCustomizerItems())
        if (const auto mode = InventoryScreen::modeForType(item->type()); mode && (!first || *mode < *first))
            first = mode;
    return first.value_or(requested);
}

}

InventoryScreen::InventoryScreen(Mode mode) : CardsScreenBase(PANEL), mode_(startMode(mode))
{
    setTitle("INVENTORY");
}

std::optional<InventoryScreen::Mode> InventoryScreen::modeForType(int type)
{
    const auto found = std::ranges::find(TABS, type, &Tab::type);
    return type < 0 || found == TABS.end() ? std::nullopt : std::optional(Mode(found - TABS.begin()));
}

void InventoryScreen::setMode(Mode mode)
{
    if (std::exchange(mode_, mode) != mode)
        invalidate(DATA);
}

void InventoryScreen::createChildren()
{
    // Runs before the base's listener, so each tap gets a new overlay that starts on the Select page.
    addEventListener(CardPageRenderer::SHOW_CARD_OVERLAY, {this, [this] { removeCardOverlay(); }});
    CardsScreenBase::createChildren();
}

Ref<InventoryOverlayBase> InventoryScreen::createCardOverlay() const
{
    return mode_ == DAUBER_MODE ? make<DauberOverlay>() : CardsScreenBase::createCardOverlay();
}

void InventoryScreen::createColumn()
{
    activeTabBackground_ = contentContainer()->addChild(greyPanel(460, TAB_HEIGHT));
    place(activeTabBackground_, COLUMN_X, FIRST_TAB_Y);
    for (const Tab& tab : TABS) {
        ToggleButton* button =
            contentContainer()->addChild(make<ToggleButton>(createSelectorButtonSkin(tab.label, 0xebebeb)));
        button->setSelectedSkin(createSelectorButtonSkin(tab.label, 0x3d3d3d));
        button->setHandCursor(true);
        place(button, COLUMN_X, FIRST_TAB_Y + TAB_STEP * double(tabs_.size()));
        tabGroup_->add(button);
        tabs_.emplace_back(button);
    }
    tabGroup_->addEventListener(
        ToggleGroup::CHANGE, {this, [this] { setMode(Mode(tabGroup_->selectedIndex())); }});
}

void InventoryScreen::draw()
{
    if (shownMode_ != mode_)
        buildContent();
    CardsScreenBase::draw();
}

void InventoryScreen::buildContent()
{
    shownMode_ = mode_;
    if (currentContent_) {
        currentContent_->dispatchEvent(CardPagesView::UNLOCK_INTERACTION); // it may be revealing cards
        currentContent_->destroy();
    }
    tabGroup_->setSelectedIndex(int(mode_));
    activeTabBackground_->setY(tab(mode_)->y());
    if (mode_ == VOICEOVER_MODE)
        SelectBubbleContent::cleanLastPlayedVoiceoverId();
    removeCardOverlay();

    if (const Tab& shown = TABS.at(std::size_t(mode_)); shown.hasItems) {
        const auto pages = make<InventoryContentBase>(shown.type);
        followLocksOf(pages);
        currentContent_ = pages;
    } else {
        currentContent_ = make<UnderConstructionContent>();
    }
    currentContent_->setSize(PANEL.width * pxScale(), PANEL.height * pxScale());
    panel()->addChild(currentContent_);
}

void InventoryScreen::resizeContent()
{
    CardsScreenBase::resizeContent();
    title()->setY(closeButton()->y() - title()->height() / 2 + 3 * outerScale() * pxScale());
}

Point InventoryScreen::dustBarPosition() const
{
    const double unit = outerScale() * pxScale();
    return {70 * unit, 50 * unit};
}

void InventoryScreen::playEntrance()
{
    SoundManager::instance()->playSfx(SoundAsset::CashStore());
    CardsScreenBase::playEntrance();
    slideIn(activeTabBackground_, 0.2);
    for (std::size_t i = 0; i < tabs_.size(); ++i)
        slideIn(tabs_[i], 0.25 + 0.05 * double(i));
}

void InventoryScreen::playExit()
{
    CardsScreenBase::playExit();
    slideOut(activeTabBackground_, 0);
    for (std::size_t i = 0; i < tabs_.size(); ++i)
        slideOut(tabs_[i], 0.05 * double(i));
    SelectBubbleContent::stopCurrentPreviewVoiceover();
    gameManager()->skinningData()->cleanUnnecessarySkins();
}
