#include "game/ui/widgets/XButtonStyle.h"

namespace {

using Style = XButtonStyle;

constexpr auto LOADING = AtlasAsset::LoadingAtlas, SCRATCH_CARD = AtlasAsset::ScratchCardAtlas;
constexpr Color GREEN = 0x087315, GRAY = 0x333333;

/// Returns white text embossed for a plate of this colour.
constexpr XTextFieldStyle relief(int size, Color color, double depth = 1.4)
{
    return XTextFieldStyle::getButton(size).setShadow(depth, color);
}

/// Returns white text with a thin outline and a flatter relief.
constexpr XTextFieldStyle outlinedRelief(Color color)
{
    return relief(28, color, 0.8).setStroke(0.03, color);
}

}

constexpr Style Style::DialogCloseButtonStyle{.atlas = LOADING, .upState = "dialogs/buttons/close"};
constexpr Style Style::ProfileShopGreenButtonStyle{.upState = "buttons/green_base",
    .disabledState = "buttons/gray_base",
    .scale9Rect = Rect{96, 0, 12, 0},
    .width = 190,
    .textFieldStyle = relief(32, GREEN),
    .disabledTextFieldStyle = relief(32, GRAY),
    .labelYShift = 1};
constexpr Style Style::InventoryPurple{.upState = "buttons/purple_base",
    .disabledState = "buttons/gray_base",
    .scale9Rect = Rect{87, 0, 1, 0},
    .width = 280,
    .height = 64,
    .textFieldStyle = relief(32, 0x4e009e),
    .disabledTextFieldStyle = relief(32, GRAY),
    .labelYShift = 1};
constexpr Style Style::DialogBigGreenButtonStyle{.upState = "buttons/green_big",
    .disabledState = "buttons/gray_big",
    .textFieldStyle = relief(35, GREEN),
    .disabledTextFieldStyle = relief(35, GRAY),
    .labelYShift = 1,
    .emptyTextureWidth = 200,
    .emptyTextureHeight = 45};
constexpr Style Style::LoadAtlasDialogBigGreen{.atlas = LOADING,
    .upState = "dialogs/buttons/green_button_big_slice",
    .scale9Rect = Rect{18, 0, 2, 0},
    .width = 279,
    .textFieldStyle = relief(35, GREEN),
    .disabledTextFieldStyle = relief(35, GRAY),
    .labelYShift = 1,
    .emptyTextureWidth = 200,
    .emptyTextureHeight = 45};
constexpr Style Style::BarPlusButtonStyle{.upState = "bars/plus"};
constexpr Style Style::BarPlusSaleButtonStyle{.upState = "bars/plus_sale"};
constexpr Style Style::BarLeaderboardsButtonStyle{
    .upState = "bars/leaderboard", .textFieldStyle = XTextFieldStyle::getButton(30).setStroke(1, 0x054200)};
constexpr Style Style::FullScreenButtonStyle{.upState = "side_menu/full_screen_icon"};
constexpr Style Style::LobbyMenuButtonStyle{
    .upState = "buttons/menu_button", .scale9Rect = Rect{1, 1, 2, 0}, .width = 105, .height = 90};
constexpr Style Style::GameMenuButtonStyle{
    .upState = "game/side_menu_btn", .scale9Rect = Rect{1, 1, 2, 0}, .width = 123, .height = 117};
constexpr Style Style::LargeBlueButtonStyle{.upState = "buttons/blue_base",
    .scale9Rect = Rect{19, 15, 233, 39},
    .width = 324,
    .height = 84,
    .textFieldStyle = XTextFieldStyle::getButton(40).setShadow(1.4, 0x2364e9, 1, 90, 8),
    .labelYShift = 2};
constexpr Style Style::FacebookConnectButtonStyle{.upState = "buttons/blue_base",
    .scale9Rect = Rect{134, 41, 2, 0},
    .width = 323,
    .height = 85,
    .textFieldStyle = relief(36, 0x0076d0),
    .labelYShift = 2};
constexpr Style Style::LoadScreenFacebookConnect{.atlas = LOADING,
    .upState = "dialogs/buttons/blue_base",
    .scale9Rect = Rect{65, 41, 2, 0},
    .width = 323,
    .height = 85,
    .textFieldStyle = relief(36, 0x0076d0),
    .labelYShift = 2};
constexpr Style Style::BlueButtonStyle{.upState = "buttons/button_blue",
    .width = 218,
    .textFieldStyle = XTextFieldStyle::getButton(24),
    .labelYShift = -2};
constexpr Style Style::StoreButton{.upState = "buttons/button_blue",
    .width = 260,
    .textFieldStyle = XTextFieldStyle::getButton(25),
    .labelXShift = -10,
    .labelYShift = -2,
    .icon = "buy_cards/store_icon",
    .iconXShift = 66,
    .iconYShift = -3};
constexpr Style Style::GreenButton{
    .upState = "buttons/green_base", .textFieldStyle = relief(34, GREEN), .labelYShift = 3};
constexpr Style Style::GreenButtonContoured{
    .upState = "buttons/green_base_contoured", .textFieldStyle = relief(34, GREEN), .labelYShift = 3};
constexpr Style Style::GreenButtonContouredSliced{.upState = "buttons/green_base_contoured",
    .scale9Rect = Rect{101, 35, 2, 1},
    .textFieldStyle = relief(34, GREEN),
    .labelYShift = 3};
constexpr Style Style::RedButton{
    .upState = "buttons/red_base", .scale9Rect = Rect{87, 0, 1, 0}, .textFieldStyle = relief(34, 0x7a0000)};
constexpr Style Style::GreenCounter{.upState = "buttons/green_base_mini",
    .disabledState = "buttons/gray_base_mini",
    .scale9Rect = Rect{17, 0, 1, 0},
    .width = 70,
    .textFieldStyle = XTextFieldStyle::getButton(48).setStroke(),
    .disabledTextFieldStyle = XTextFieldStyle::getButton(48).setStroke(),
    .labelYShift = 1};
constexpr Style Style::GreenButtonNext{.upState = "buttons/green_base",
    .scale9Rect = Rect{96, 0, 12, 0},
    .width = 233,
    .textFieldStyle = relief(34, GREEN),
    .labelYShift = 1};
constexpr Style Style::GreenSelect{.upState = "buttons/green_base_contoured",
    .scale9Rect = Rect{100, 34, 4, 1},
    .width = 208,
    .height = 73,
    .textFieldStyle = outlinedRelief(GREEN),
    .labelYShift = 2};
constexpr Style Style::OrangeBurn{.upState = "buttons/orange_base",
    .scale9Rect = Rect{87, 35, 1, 1},
    .width = 206,
    .height = 70,
    .textFieldStyle = outlinedRelief(0x930522),
    .labelYShift = 2};
constexpr Style Style::TextSkipButton{.atlas = LOADING,
    .upState = "dialogs/buttons/empty_square",
    .width = 233,
    .height = 40,
    .textFieldStyle = XTextFieldStyle::getButton(34, 0x4a585b)};
constexpr Style Style::CardScrollButtonUp{.upState = "game/card_scroll_button_up"};
constexpr Style Style::CardScrollButtonDown{.upState = "game/card_scroll_button_down"};
constexpr Style Style::InboxTrash{.upState = "invite/delete_gift"};
constexpr Style Style::InboxGreenButton{.upState = "buttons/green_base",
    .scale9Rect = Rect{100, 32, 4, 0},
    .width = 193,
    .height = 69,
    .textFieldStyle = outlinedRelief(GREEN),
    .labelYShift = 2};
constexpr Style Style::OfferBuyButton{.atlas = SCRATCH_CARD,
    .upState = "offers/btn_green_big",
    .scale9Rect = Rect{127, 0, 2, 0},
    .textFieldStyle = relief(48, GREEN),
    .labelYShift = 3};
constexpr Style Style::GreenButtonMiniFont{.upState = "buttons/green_base_contoured",
    .scale9Rect = Rect{101, 35, 2, 1},
    .textFieldStyle = relief(18, BLACK, 1),
    .labelYShift = 3};

// No screen uses the styles below.

constexpr Style Style::DialogGreenButtonStyle{.upState = "buttons/green_base",
    .disabledState = "buttons/gray_base",
    .textFieldStyle = relief(30, GREEN),
    .disabledTextFieldStyle = relief(30, GRAY),
    .labelYShift = 1};
constexpr Style Style::DialogRedButtonStyle{.atlas = LOADING,
    .upState = "dialogs/buttons/red_base",
    .downState = "dialogs/buttons/red_base_on",
    .textFieldStyle = XTextFieldStyle::getButton(70, 0x9e0000).setStroke(2, 0xeeeeee),
    .topAligned = true};
constexpr Style Style::DialogBigBlueButtonStyle{
    .upState = "buttons/blue_base", .textFieldStyle = relief(35, 0x0076d0), .labelYShift = 2};
constexpr Style Style::ProfileButtonStyle{.upState = "side_menu/star"};
constexpr Style Style::ObjectivesButtonStyle{.upState = "lobby/obj_ico",
    .textFieldStyle = XTextFieldStyle::getButton(42, 0xededed).setStroke(2, 0x310b00),
    .bottomAligned = true,
    .labelYShift = 7};
constexpr Style Style::CollectionsButtonStyle{.upState = "side_menu/inventory"};
constexpr Style Style::FriendsButtonStyle{.upState = "side_menu/friends"};
constexpr Style Style::InboxButtonStyle{.upState = "side_menu/inbox"};
constexpr Style Style::SpecialBonusButtonStyle{.upState = "lobby/bonus_button_ready",
    .downState = "lobby/bonus_button_ready_on",
    .disabledState = "lobby/bonus_button",
    .textFieldStyle = XTextFieldStyle::getButton(50, 0xdffe00).setStroke(2, 0x2f0616),
    .disabledTextFieldStyle = XTextFieldStyle::getButton(50, 0xe9c869)};
constexpr Style Style::StandardStoreItemButtonStyle{
    .upState = "buttons/green_base", .textFieldStyle = relief(32, GREEN), .labelYShift = 1};
constexpr Style Style::LargeStoreItemButtonStyle{
    .upState = "buttons/green_big", .textFieldStyle = relief(40, GREEN), .labelYShift = 1};
constexpr Style Style::LargeStoreBuyButtonStyle{
    .upState = "buttons/green_big", .textFieldStyle = relief(44, GREEN), .labelYShift = 1};
constexpr Style Style::SettingsButtonStyle{.upState = "buttons/menu_button"};
constexpr Style Style::ObjectiveItemButtonStyle{
    .upState = "buttons/green_base", .textFieldStyle = relief(30, GREEN), .labelYShift = 2};
constexpr Style Style::CardScrollButtonStyle{.upState = "game/card_scroll_button_up"};
constexpr Style Style::MediumGreenButtonStyle{
    .upState = "buttons/green_base_contoured", .textFieldStyle = relief(32, GREEN), .labelYShift = 3};
constexpr Style Style::RateButtonStyle{
    .upState = "buttons/green_big", .textFieldStyle = relief(38, GREEN), .labelYShift = 1};
constexpr Style Style::GreenButtonFont21{
    .upState = "buttons/green_base", .textFieldStyle = relief(21, GREEN), .labelYShift = 3};
constexpr Style Style::InboxBottomGreenButton{.upState = "buttons/green_big",
    .disabledState = "buttons/gray_big",
    .textFieldStyle = outlinedRelief(GREEN),
    .disabledTextFieldStyle = outlinedRelief(GRAY),
    .labelYShift = 3};
