// A button's appearance and sound. Most views use one of the named styles below.
#pragma once
#include "game/assets/AtlasAsset.h"
#include "game/assets/SoundAsset.h"
#include "game/assets/XTextFieldStyle.h"

/// The fraction of a button's height taken by the 3D edge at the bottom of its texture. Texts are centred on
/// the area above that edge.
inline constexpr double PLATE_LIP = 1.0 / 8;

/// A value type. All textures come from `atlas`. Lengths are in design pixels; the button scales them to the screen.
struct XButtonStyle {
    using Name = ShortText<64>;
    using Atlas = AtlasAsset* (*)();
    using Sound = SoundAsset* (*)();

    Atlas atlas = AtlasAsset::CommonAtlas;
    // Texture names
    Name upState = {};
    Name downState = {}; // if empty, a pressed button shows upState and shrinks
    Name disabledState = {}; // if empty, a disabled button shows upState, half transparent
    std::optional<Rect> scale9Rect = {}; // the part that stretches
    int width = 0; // 0 uses the texture's size; likewise for height
    int height = 0;
    std::optional<XTextFieldStyle> textFieldStyle = {}; // if not set, the button has no text
    std::optional<XTextFieldStyle> disabledTextFieldStyle = {}; // if not set, the enabled text stays
    bool topAligned = false; // text alignment; centred by default
    bool bottomAligned = false;
    double labelXShift = 0;
    double labelYShift = 0;
    Name icon = {}; // a texture name; the icon is centred, then moved by the shifts below
    double iconXShift = 0;
    double iconYShift = 0;
    int emptyTextureWidth = 100; // placeholder size for a missing texture, in stage units
    int emptyTextureHeight = 35;
    Sound soundAsset = SoundAsset::ButtonClick; // null for no sound
    double soundVolume = SoundAsset::DEFAULT_BUTTON_CLICK_VOLUME;

    bool operator==(const XButtonStyle&) const = default;

    /// Returns an image-only style.
    static constexpr XButtonStyle getStyle(
        Atlas atlas, std::string_view upState, std::string_view disabledState = {})
    {
        return {.atlas = atlas, .upState = upState, .disabledState = disabledState};
    }

    static const XButtonStyle DialogCloseButtonStyle, ProfileShopGreenButtonStyle, InventoryPurple,
        DialogBigGreenButtonStyle, LoadAtlasDialogBigGreen, BarPlusButtonStyle, BarPlusSaleButtonStyle,
        BarLeaderboardsButtonStyle, FullScreenButtonStyle, LobbyMenuButtonStyle, GameMenuButtonStyle,
        LargeBlueButtonStyle, FacebookConnectButtonStyle, LoadScreenFacebookConnect, BlueButtonStyle,
        StoreButton, GreenButton, GreenButtonContoured, GreenButtonContouredSliced, RedButton, GreenCounter,
        GreenButtonNext, GreenSelect, OrangeBurn, TextSkipButton, CardScrollButtonUp, CardScrollButtonDown,
        InboxTrash, InboxGreenButton, OfferBuyButton, GreenButtonMiniFont;

    // No screen uses these. Only the gallery shows them.
    static const XButtonStyle DialogGreenButtonStyle, DialogRedButtonStyle, DialogBigBlueButtonStyle,
        ProfileButtonStyle, ObjectivesButtonStyle, CollectionsButtonStyle, FriendsButtonStyle,
        InboxButtonStyle, SpecialBonusButtonStyle, StandardStoreItemButtonStyle, LargeStoreItemButtonStyle,
        LargeStoreBuyButtonStyle, SettingsButtonStyle, ObjectiveItemButtonStyle, CardScrollButtonStyle,
        MediumGreenButtonStyle, RateButtonStyle, GreenButtonFont21, InboxBottomGreenButton;
};
