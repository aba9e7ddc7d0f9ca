// How a button looks and sounds. Most views take a style that has a name here.
#pragma once
#include "game/assets/AtlasAsset.h"
#include "game/assets/SoundAsset.h"
#include "game/assets/XTextFieldStyle.h"

/// Each plate stands on a lip, which takes this part of its height. Texts stand in the middle of what is above it.
inline constexpr double PLATE_LIP = 1.0 / 8;

/// A plain value, as text styles are. All textures lie in the one atlas. Lengths are pixels of the large pictures; a
/// button brings them to those of the screen.
struct XButtonStyle {
    using Name = ShortText<64>;
    using Atlas = AtlasAsset* (*)();
    using Sound = SoundAsset* (*)();

    Atlas atlas = AtlasAsset::CommonAtlas;
    Name upState = {};
    Name downState = {};
    Name disabledState = {};
    std::optional<Rect> scale9Rect = {}; // the part that stretches
    int width = 0; // 0 is the texture's own, as for the height
    int height = 0;
    std::optional<XTextFieldStyle> textFieldStyle = {};
    std::optional<XTextFieldStyle> disabledTextFieldStyle = {};
    bool topAligned = false; // where the texts stand; otherwise in the middle
    bool bottomAligned = false;
    double labelXShift = 0;
    double labelYShift = 0;
    Name icon = {}; // lies in the middle, but for its shifts
    double iconXShift = 0;
    double iconYShift = 0;
    int emptyTextureWidth = 100; // of the plate that stands in for a missing texture, in pixels of the stage
    int emptyTextureHeight = 35;
    Sound soundAsset = SoundAsset::ButtonClick; // none is silent
    double soundVolume = SoundAsset::DEFAULT_BUTTON_CLICK_VOLUME;

    bool operator==(const XButtonStyle&) const = default;

    /// A picture without text.
    static constexpr XButtonStyle getStyle(
        Atlas atlas, std::string_view upState, std::string_view disabledState = {})
    {
        return {.atlas = atlas, .upState = upState, .disabledState = disabledState};
    }

    static const XButtonStyle DialogCloseButtonStyle, DialogGreenButtonStyle, ProfileShopGreenButtonStyle,
        InventoryPurple, DialogBigGreenButtonStyle, LoadAtlasDialogBigGreen, DialogRedButtonStyle,
        DialogBigBlueButtonStyle, ProfileButtonStyle, BarPlusButtonStyle, BarPlusSaleButtonStyle,
        BarLeaderboardsButtonStyle, ObjectivesButtonStyle, CollectionsButtonStyle, FriendsButtonStyle,
        InboxButtonStyle, SpecialBonusButtonStyle, StandardStoreItemButtonStyle, LargeStoreItemButtonStyle,
        LargeStoreBuyButtonStyle, SettingsButtonStyle, FullScreenButtonStyle, LobbyMenuButtonStyle,
        GameMenuButtonStyle, LargeBlueButtonStyle, ObjectiveItemButtonStyle, CardScrollButtonStyle,
        MediumGreenButtonStyle, FacebookConnectButtonStyle, LoadScreenFacebookConnect, RateButtonStyle,
        BlueButtonStyle, StoreButton, GreenButton, GreenButtonContoured, GreenButtonContouredSliced,
        RedButton, GreenCounter, GreenButtonNext, GreenSelect, OrangeBurn, GreenButtonFont21, TextSkipButton,
        CardScrollButtonUp, CardScrollButtonDown, InboxTrash, InboxGreenButton, InboxBottomGreenButton,
        OfferBuyButton, GreenButtonMiniFont;
};
