// A text style. Most views use one of the named styles below, or build their own:
//     XTextFieldStyle::getWalrus(32, WHITE).setShadow(1.5, 0x0099ff)
#pragma once
#include "game/assets/Fonts.h"
#include "runtime/drawing/Color.h"
#include "runtime/drawing/Geometry.h"

/// A value type: copy a named style to change it. Sizes are in design pixels (720p); the text field scales them to the
/// screen.
struct XTextFieldStyle {
    double fontSize = 100;
    Color fontColor = BLACK;
    double strokeSize = 0; // 0: no stroke
    Color strokeColor = BLACK;
    double shadowSize = 0; // offset from the glyphs; 0: no shadow
    Color shadowColor = BLACK;
    HAlign hAlign = HAlign::center;
    VAlign vAlign = VAlign::center;
    FontName fontName = Fonts::WALRUS_BOLD;
    /// If set, these characters of the source font are rendered once into a bitmap font named `fontName`.
    std::string_view charset = {};
    FontName charsetSourceFontName = {};
    int charMargin = -2; // the extra space on both sides of the bitmap font's glyphs is charMargin + 2
    bool bold = false;
    double shadowAlpha = 1;
    int shadowAngle = 90; // degrees; 90 is straight down
    int shadowBlur = 5;
    int shadowStrength = 8; // higher values make a blurred shadow more opaque
    bool evenDigits = false; // fixed-width digits, so that a countdown does not jitter

    bool operator==(const XTextFieldStyle&) const = default;

    // Factories for each font; the default colour is white.

    static constexpr XTextFieldStyle getWalrus(
        int size, Color color = WHITE, HAlign hAlign = HAlign::center, VAlign vAlign = VAlign::center)
    {
        return inFont(Fonts::WALRUS_BOLD, size, color, hAlign, vAlign);
    }

    static constexpr XTextFieldStyle getChateaudeGarage(
        int size, Color color = WHITE, HAlign hAlign = HAlign::center, VAlign vAlign = VAlign::center)
    {
        return inFont(Fonts::CHATEAU_DE_GARAGE, size, color, hAlign, vAlign);
    }

    static constexpr XTextFieldStyle houseHolidaySans(
        int size, Color color = WHITE, HAlign hAlign = HAlign::center, VAlign vAlign = VAlign::center)
    {
        return inFont(Fonts::HOUSE_HOLIDAY_SANS, size, color, hAlign, vAlign);
    }

    static constexpr XTextFieldStyle getMatrixComplex(
        int size, Color color = WHITE, HAlign hAlign = HAlign::center, VAlign vAlign = VAlign::center)
    {
        return inFont(Fonts::MATRIX_COMPLEX, size, color, hAlign, vAlign);
    }

    static constexpr XTextFieldStyle getSystem(
        int size, Color color = WHITE, HAlign hAlign = HAlign::center, VAlign vAlign = VAlign::center)
    {
        return inFont(Fonts::SYSTEM, size, color, hAlign, vAlign);
    }

    /// For the texts of buttons.
    static constexpr XTextFieldStyle getButton(int size, Color color = WHITE)
    {
        return getWalrus(size, color);
    }

    // Chainable setters

    /// Sets all properties of the shadow.
    constexpr XTextFieldStyle& setShadow(double size = 1, Color color = BLACK, double alpha = 1,
        int angle = 90, int blur = 5, int strength = 8)
    {
        shadowAngle = angle;
        shadowStrength = strength;
        return addShadow(size, color, alpha, blur);
    }

    /// Like setShadow(), but keeps the current angle and strength.
    constexpr XTextFieldStyle& addShadow(double distance, Color color, double alpha = 1, int blur = 2)
    {
        shadowSize = distance;
        shadowColor = color;
        shadowAlpha = alpha;
        shadowBlur = blur;
        return *this;
    }

    constexpr XTextFieldStyle& setStroke(double size = 1, Color color = BLACK)
    {
        strokeSize = size;
        strokeColor = color;
        return *this;
    }

    /// The same as setStroke().
    constexpr XTextFieldStyle& addStroke(double size, Color color) { return setStroke(size, color); }

    // The named styles. A name such as Yellow70L gives the colour, the approximate size and the alignment: L, C or R.
    static const XTextFieldStyle ProfileBarXpLevelTextFieldStyle, CashBonusProgress,
        ResourceBarTextFieldStyle, ResourceBarRedTextFieldStyle, BallTextFieldStyle,
        BingosLeftNumberTextFieldStyleTablet, White70C, BadBingoTimerTextFieldStyle, BuyCardsTitle,
        BuyCardsTimer, ChestCashTitle, WalrusWhiteCenter40, ResultsBigWhiteTitle, ResultsBigYellowTitle,
        WalrusWhite33Shadowed, InboxPlayerNameStyle, InboxPlayerNameSystemFont,
        TournamentResultPlayerNameStyle, InviteOutOfStyle, InboxSentYouGiftStyle, InboxPrizeAmount,
        CellDaubFlyUpXP, CellDaubFlyUpXP_X2, CellFlyUpCash, CellFlyUpScore, CellFlyUpXP, ChestCardTitlePurple,
        ChestCardTitleWhite, ChestCardTitleBlue, ChestCardTitleOrange, ChestCardTitleGreen,
        ChestCardTypeWhite, OfferPackBuyForRealButton, LeaderboardRankStandard, LeaderboardRankFirst,
        LeaderboardRankSecond, LeaderboardRankThird, BuyCardCash, BuyCardSelected, FreeChestSlot,
        ChestOpenCardCountNormal, ChestOpenCardCountSmall, MenuProfileXpLabel, MenuProfileNickNameLabel,
        LeaderboardsPlayerName, LeaderboardsBotName, WinnerPlayerNameYellow, WinnerPlayerNameSilver,
        WinnerPlayerNameBronze, WinnerPlayerNameWhite, WinnerBotName, CardsIconViewBig, CardsIconViewSmall,
        InventoryRendererCount, Streak10x, LeaderboardXp, PlayButton;

    // No screen uses these. Only the gallery and the developer tools show them.
    static const XTextFieldStyle ProfileBarXpLevelTextFieldBitmapStyle, BigProfileBarTextFieldStyle,
        ProfileItemTextFieldStyle, SettingsItemTextFieldStyle, SettingsItemOnOffTextFieldStyle,
        SpecialBonusTitleTextFieldStyle, StoreItemTextFieldStyle, StorePriceTextFieldStyle,
        DialogTitleTextFieldStyle, DialogTextFieldStyle, DialogLargeTextFieldStyle, DialogHugeTextFieldStyle,
        DialogAlternateTextFieldStyle, OfferDialogValueTextFieldStyle, OfferDialogPriceTextFieldStyle,
        SelectCardsAmountTextFieldStyle, SelectCardsPriceTextFieldStyle, BuyCardsClockTextFieldStyle,
        BuyCardsClockSmallTextFieldStyle, CardNumberTextFieldStyle, CardNumberMarkedTextFieldStyle,
        CardPopXpTextFieldStyle, BlackoutCardPopXpTextFieldStyle, RedCardPopXpTextFieldStyle,
        CardPopCoinsTextFieldStyle, CardPopTicketsTextFieldStyle, CardPopScoreTextFieldStyle,
        BingosLeftNumberTextFieldStyle, BingosLeftTextTextFieldStyle, BingosLeftTextTextFieldStyleTablet,
        TicketsCoinsWonTextFieldStyle, PlayersCountTextFieldStyle, PlayerBingoedTextFieldStyle,
        NumbersTableTextFieldStyle, NoEnergyTextFieldStyle, ObjectiveItemTitleTextFieldStyle,
        ObjectiveItemRewardTextFieldStyle, ObjectiveItemTitleDoneTextFieldStyle,
        ObjectiveItemProgressTextFieldStyle, ObjectiveItemDoneTextFieldStyle, CollectionTextFieldStyle1,
        CollectionTextFieldStyle2, LeaderboardItemTitleTextFieldStyle, LeaderboardItemScoreTextFieldStyle,
        LeaderboardItemRewardTextFieldStyle, LeaderboardCoinRewardAlternateTextFieldStyle,
        LeaderboardTicketRewardAlternateTextFieldStyle, InviteFriendsDialogInvitedCountTextFieldStyle,
        LobbyGiftsCountBadgeTextFieldStyle, GiftAcceptDialogTextFieldStyle, GiftLimitCountdownTextFieldStyle,
        LeaderboardItemRankTextFieldStyle, LargeStoreItemTextFieldStyle,
        LargeStoreItemHighlightedTextFieldStyle, LargeStoreItemBonusTextFieldStyle,
        LargeStoreBlackFridayTextFieldStyle, LargeStoreItemHighlightedBonusTextFieldStyle,
        ServiceTextFieldStyle, Yellow70C, Yellow70L, Yellow40L, Yellow30L, White70L, White30L, White40L,
        White70R, SlotMachineGoldPlaqueLabelStyle, InboxRowMessageStyle, LoadingScreenInfoBadgeTextStyle,
        Green70C, Green70L, Green40L, Red70C, Red70L, Red40L, White50LightBlueOutline,
        InviteFriendsDialogHintTextFieldStyle, InviteFriendItemOnTextFieldStyle,
        InviteFriendItemOffTextFieldStyle, InviteFriendItemOnTextureTextFieldStyle,
        InviteFriendItemOffTextureTextFieldStyle, OfferTimerTextFieldStyle, OfferBadgeTextFieldStyle,
        OfferOldPriceTextFieldStyle, WalrusWhiteCenter90, WalrusWhite32, WalrusWhite50,
        TournamentResultPlayerNameSystemFont, InboxPlayerNameLatinStyle, CellFlyUp2X, CellFlyUpMinigame,
        ChestCardTypePurple, BuyForCashButton, BuyForCashButtonCashValue;

    // Developer tools: step through the styles listed in listedTextStyles.cpp, and describe one of them

    static const XTextFieldStyle& getNext(const XTextFieldStyle& style);
    static const XTextFieldStyle& getPrevious(const XTextFieldStyle& style);
    static std::string getInfo(const XTextFieldStyle* style);

private:
    static constexpr XTextFieldStyle inFont(
        const char* font, int size, Color color, HAlign hAlign, VAlign vAlign)
    {
        XTextFieldStyle style;
        style.fontName = font;
        style.fontSize = size;
        style.fontColor = color;
        style.hAlign = hAlign;
        style.vAlign = vAlign;
        return style;
    }
};
