#include "gallery/GalleryPage.h"
#include "gallery/Rows.h"
#include "game/ui/widgets/XButton.h"

namespace {

struct Sample {
    const char* name;
    const XButtonStyle& style;
    const char* text = "";
};

using Style = XButtonStyle;

const std::vector<Sample> greenPlates{
    {"GreenButton", Style::GreenButton, "COLLECT"},
    {"GreenButtonContoured", Style::GreenButtonContoured, "INVITE"},
    {"GreenButtonContouredSliced", Style::GreenButtonContouredSliced, "INVITE"},
    {"GreenButtonNext", Style::GreenButtonNext, "CONTINUE"},
    {"ProfileShopGreenButtonStyle", Style::ProfileShopGreenButtonStyle, "SHOP"},
    {"DialogBigGreenButtonStyle", Style::DialogBigGreenButtonStyle, "LET'S GO!"},
    {"LoadAtlasDialogBigGreen", Style::LoadAtlasDialogBigGreen, "RECONNECT"},
    {"GreenSelect", Style::GreenSelect, "SELECT"},
    {"InboxGreenButton", Style::InboxGreenButton, "ACCEPT"},
    {"InboxBottomGreenButton", Style::InboxBottomGreenButton, "ACCEPT ALL"},
    {"OfferBuyButton", Style::OfferBuyButton, "$4.99"},
    {"GreenButtonMiniFont", Style::GreenButtonMiniFont, "SEND A GIFT"},
    {"GreenCounter", Style::GreenCounter, "+"},
};

const std::vector<Sample> otherPlates{
    {"InventoryPurple", Style::InventoryPurple, "INVENTORY"},
    {"LargeBlueButtonStyle", Style::LargeBlueButtonStyle, "CONNECT"},
    {"FacebookConnectButtonStyle", Style::FacebookConnectButtonStyle, "CONNECT!"},
    {"LoadScreenFacebookConnect", Style::LoadScreenFacebookConnect, "CONNECT!"},
    {"BlueButtonStyle", Style::BlueButtonStyle, "CARDS"},
    {"StoreButton", Style::StoreButton, "STORE"},
    {"RedButton", Style::RedButton, "CANCEL"},
    {"OrangeBurn", Style::OrangeBurn, "BURN"},
    {"TextSkipButton", Style::TextSkipButton, "SKIP"},
};

const std::vector<Sample> icons{
    {"DialogCloseButtonStyle", Style::DialogCloseButtonStyle},
    {"DialogRedButtonStyle", Style::DialogRedButtonStyle, "NO"},
    {"BarPlusButtonStyle", Style::BarPlusButtonStyle},
    {"BarPlusSaleButtonStyle", Style::BarPlusSaleButtonStyle},
    {"BarLeaderboardsButtonStyle", Style::BarLeaderboardsButtonStyle, "12"},
    {"ObjectivesButtonStyle", Style::ObjectivesButtonStyle, "3/5"},
    {"SpecialBonusButtonStyle", Style::SpecialBonusButtonStyle, "COLLECT"},
    {"FullScreenButtonStyle", Style::FullScreenButtonStyle},
    {"LobbyMenuButtonStyle", Style::LobbyMenuButtonStyle},
    {"GameMenuButtonStyle", Style::GameMenuButtonStyle},
    {"CardScrollButtonUp", Style::CardScrollButtonUp},
    {"CardScrollButtonDown", Style::CardScrollButtonDown},
    {"InboxTrash", Style::InboxTrash},
};

void show(GallerySheet& sheet, const std::vector<Sample>& samples, double height)
{
    Rows rows(sheet, height);
    for (const auto& [name, style, text] : samples)
        rows.add(make<XButton>(style, text), name);
}

void press(XButton* button)
{
    const Rect area = button->boundsIn(nullptr);
    const Touch finger{.position = {area.x + area.width / 2, area.y + area.height / 2}, .target = button};
    button->dispatchEvent(View::TOUCH, Touches({finger}, finger.id));
}

void showStates(GallerySheet& sheet)
{
    Rows rows(sheet, 112);
    for (const auto& [name, style, text] : {Sample{"InventoryPurple", Style::InventoryPurple, "INVENTORY"},
             {"DialogBigGreenButtonStyle", Style::DialogBigGreenButtonStyle, "LET'S GO!"},
             {"SpecialBonusButtonStyle", Style::SpecialBonusButtonStyle, "COLLECT"},
             {"StoreButton", Style::StoreButton, "STORE"}, {"GreenCounter", Style::GreenCounter, "+"},
             {"DialogRedButtonStyle", Style::DialogRedButtonStyle, "NO"}}) {
        rows.add(make<XButton>(style, text), name);
        press(rows.add(make<XButton>(style, text), "pressed"));
        rows.add(make<XButton>(style, text), "disabled")->setEnabled(false);
    }
}

constexpr auto GAME = GalleryPage::Stage::game;
const GalleryPage greenPage{
    "button styles, green", [](GallerySheet& sheet) { show(sheet, greenPlates, 112); }, GAME};
const GalleryPage otherPage{
    "button styles", [](GallerySheet& sheet) { show(sheet, otherPlates, 112); }, GAME};
const GalleryPage iconsPage{
    "button styles, icons", [](GallerySheet& sheet) { show(sheet, icons, 160); }, GAME};
const GalleryPage statesPage{"button styles, states", showStates, GAME};

}
