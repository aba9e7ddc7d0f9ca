/*
 * Defines the named text styles as compile-time constants, so static initializers elsewhere can
 * read them without depending on start-up order. Small helpers choose font, size, colour and
 * alignment through the factories of XTextFieldStyle, and the definitions chain strokes and
 * shadows onto the result. Other helpers set extra fields for digit fonts, timers and floating
 * cell texts. The helpers have to be constexpr, because the compiler evaluates them for each
 * constant. Many styles form families that differ in a single value, so compare the siblings
 * before changing one.
 */
#include "game/assets/XTextFieldStyle.h"

namespace {

using Style = XTextFieldStyle;

// Colours are written 0xRRGGBB, with no alpha byte: GREEN is red 132, green 255 and blue 0, so it
// is a yellowish green rather than a pure one.
constexpr Color YELLOW = 0xffff00, GREEN = 0x84ff00, RED = 0xff0000;
constexpr HAlign LEFT = HAlign::left, RIGHT = HAlign::right;

// The default alignment here and in the next helpers is centre, so a definition below names an
// alignment only when it is LEFT or RIGHT.
constexpr Style walrus(int size, Color color, HAlign align = HAlign::center)
{
    return Style::getWalrus(size, color, align);
}

constexpr Style chateau(int size, Color color, HAlign align = HAlign::center)
{
    return Style::getChateaudeGarage(size, color, align);
}

constexpr Style system(int size, Color color, HAlign align = HAlign::center)
{
    return Style::getSystem(size, color, align);
}

/// Returns a style in the bitmap font that is loaded at startup.
constexpr Style sharkLatin(int size, Color color, HAlign align = HAlign::center)
{
    // Starting from a walrus style and replacing only the font name keeps all other settings equal
    // to those of walrus(). The styles made here add no stroke or shadow.
    Style style = walrus(size, color, align);
    style.fontName = "SharkLatin";
    return style;
}

// Builds a style for a font that has its own name and takes its characters from `source`. The
// charset holds just the ten digits, with no space, sign or separator, so use it for plain whole
// numbers. Give each style its own `name`, as two styles can share a source font and still differ
// in size and colour.
constexpr Style digits(const char* name, const char* source, int size, Color color, int margin = -2)
{
    Style style = walrus(size, color);
    style.fontName = name;
    style.charset = "1234567890";
    style.charsetSourceFontName = source;
    style.charMargin = margin;
    return style;
}

/// Returns a style for text that floats up from a cell: white, with stroke and shadow in one colour.
constexpr Style flying(int size, Color color, double stroke, double shadow)
{
    // The face is white in all of these styles, so `color` alone tells one kind of floating text
    // from another. Passing it once keeps stroke and shadow from drifting apart.
    return walrus(size, WHITE).setStroke(stroke, color).setShadow(shadow, color);
}

// Takes a finished style by value, so it can wrap a whole chain of stroke and shadow calls and
// changes only its own copy. The timer and clock styles below all go through it.
constexpr Style countdown(Style style)
{
    style.evenDigits = true;
    return style;
}

// Works on a copy like countdown(), so the style passed in stays as it was.
constexpr Style emboldened(Style style)
{
    style.bold = true;
    return style;
}

}

constexpr Style Style::ProfileBarXpLevelTextFieldStyle = walrus(34, WHITE).setShadow(1, BLACK);
constexpr Style Style::CashBonusProgress = walrus(26, WHITE).setStroke(1, 0x2f0616);
constexpr Style Style::ResourceBarTextFieldStyle = walrus(23, WHITE).setShadow(1, 0x1c0c31);
constexpr Style Style::ResourceBarRedTextFieldStyle = walrus(26, 0xfb173c).setShadow(1, 0x1c0c31);
// Uses the default margin of -2 between characters and the centre alignment that digits() inherits
// from walrus().
constexpr Style Style::BallTextFieldStyle = digits("BallTextFieldStyle", Fonts::WALRUS_BOLD, 52, 0x424242);
// The larger counterpart of BingosLeftNumberTextFieldStyle: size 49 instead of 40, with the same
// colour and shadow.
constexpr Style Style::BingosLeftNumberTextFieldStyleTablet =
    walrus(49, 0xfef700).addShadow(1.3, BLACK, 0.5, 1);
constexpr Style Style::White70C = walrus(55, WHITE);
constexpr Style Style::BadBingoTimerTextFieldStyle =
    countdown(walrus(64, 0xffdb0e, LEFT).setStroke(2, 0xc42600));
constexpr Style Style::BuyCardsTitle = walrus(42, WHITE).setStroke(1, 0x293036);
// Matches BuyCardsTitle in size and stroke, so change the two together; only the colour, the left
// alignment and the even digits differ.
constexpr Style Style::BuyCardsTimer = countdown(walrus(42, 0xfffc00, LEFT).setStroke(1, 0x293036));
constexpr Style Style::ChestCashTitle = walrus(24, 0x92fffd).setShadow(1, 0x1c0c31);
constexpr Style Style::WalrusWhiteCenter40 = walrus(40, WHITE).addShadow(1.3, BLACK, 0.5, 1);
constexpr Style Style::ResultsBigWhiteTitle = walrus(58, WHITE);
constexpr Style Style::ResultsBigYellowTitle = walrus(48, 0xffff00);
constexpr Style Style::WalrusWhite33Shadowed = walrus(33, WHITE).setShadow(1, BLACK);
constexpr Style Style::InboxPlayerNameStyle = chateau(31, 0x00a4f0, LEFT);
// Equals InboxPlayerNameStyle in size, colour and alignment and differs only in the font, so a
// label can switch between the two without other changes. Keep their values in step.
constexpr Style Style::InboxPlayerNameSystemFont = system(31, 0x00a4f0, LEFT);
constexpr Style Style::TournamentResultPlayerNameStyle = walrus(31, 0x30ff00);
constexpr Style Style::InviteOutOfStyle = walrus(24, WHITE).setStroke(1.4, BLACK);
constexpr Style Style::InboxSentYouGiftStyle = chateau(21, 0x6e6e6e, LEFT);
constexpr Style Style::InboxPrizeAmount = chateau(38, 0x5e5e5e);
// The two daub styles have a heavier stroke and shadow (0.3 and 1.5) than the other cell texts
// (0.25 and 1.2). CellFlyUpXP has the same blue as this one but the lighter outline.
constexpr Style Style::CellDaubFlyUpXP = flying(32, 0x0099ff, 0.3, 1.5);
constexpr Style Style::CellDaubFlyUpXP_X2 = flying(32, 0xff5529, 0.3, 1.5);
constexpr Style Style::CellFlyUpCash = flying(32, 0x7424a6, 0.25, 1.2);
constexpr Style Style::CellFlyUpScore = flying(32, 0xd658e9, 0.25, 1.2);
constexpr Style Style::CellFlyUpXP = flying(32, 0x0099ff, 0.25, 1.2);
// The five card titles differ only in face colour; size, left alignment and black stroke must stay
// equal if a label is to change colour without changing its layout.
constexpr Style Style::ChestCardTitlePurple = walrus(62, 0xe78bff, LEFT).setStroke(1, BLACK);
constexpr Style Style::ChestCardTitleWhite = walrus(62, WHITE, LEFT).setStroke(1, BLACK);
constexpr Style Style::ChestCardTitleBlue = walrus(62, 0x78eaff, LEFT).setStroke(1, BLACK);
constexpr Style Style::ChestCardTitleOrange = walrus(62, 0xffc527, LEFT).setStroke(1, BLACK);
constexpr Style Style::ChestCardTitleGreen = walrus(62, 0x19fe49, LEFT).setStroke(1, BLACK);
// Shares the stroke and alignment of the titles above, at size 37 instead of 62.
constexpr Style Style::ChestCardTypeWhite = walrus(37, WHITE, LEFT).setStroke(1, BLACK);
// getButton() receives only the size, so font, face colour and alignment of every button style
// come from that one factory. A change there reaches all of them, including PlayButton.
constexpr Style Style::OfferPackBuyForRealButton = Style::getButton(34).setShadow(1.4, 0x087315);
constexpr Style Style::LeaderboardRankStandard = chateau(28, 0x6b6b6b);
// The first three ranks differ only in colour. They are set apart from LeaderboardRankStandard by
// the walrus font, size 50 instead of 28, and a shadow.
constexpr Style Style::LeaderboardRankFirst = walrus(50, 0xf7eb11).setShadow(1, BLACK);
constexpr Style Style::LeaderboardRankSecond = walrus(50, 0xb4ebff).setShadow(1, BLACK);
constexpr Style Style::LeaderboardRankThird = walrus(50, 0xf5a854).setShadow(1, BLACK);
constexpr Style Style::BuyCardCash = Style::getButton(35).setShadow(1.2, 0x1c0c31);
// Smaller than BuyCardCash, 29 against 35, and without its shadow.
constexpr Style Style::BuyCardSelected = Style::getButton(29);
constexpr Style Style::FreeChestSlot = walrus(29, WHITE).setShadow(1.2, 0x1c0c31);
constexpr Style Style::ChestOpenCardCountNormal = walrus(56, WHITE).setStroke(1, BLACK);
constexpr Style Style::ChestOpenCardCountSmall = walrus(43, WHITE).setStroke(1, BLACK);
constexpr Style Style::MenuProfileXpLabel = walrus(24, WHITE).addShadow(1.2, 0x0028ba, 1, 4);
constexpr Style Style::MenuProfileNickNameLabel = walrus(30, WHITE, LEFT);
constexpr Style Style::LeaderboardsPlayerName = chateau(24, 0x00a4f0, LEFT);
// Bots differ from players only in colour. WinnerBotName uses the same red, so the two lists mark
// bots alike.
constexpr Style Style::LeaderboardsBotName = chateau(24, 0xf05a5c, LEFT);
// The winner names, including the bot's, share size 27, left alignment and a black stroke; only
// the colour changes from one to the next.
constexpr Style Style::WinnerPlayerNameYellow = walrus(27, 0xefdd13, LEFT).setStroke(1, BLACK);
constexpr Style Style::WinnerPlayerNameSilver = walrus(27, 0xc4eafb, LEFT).setStroke(1, BLACK);
constexpr Style Style::WinnerPlayerNameBronze = walrus(27, 0xf3a74b, LEFT).setStroke(1, BLACK);
constexpr Style Style::WinnerPlayerNameWhite = walrus(27, WHITE, LEFT).setStroke(1, BLACK);
constexpr Style Style::WinnerBotName = walrus(27, 0xf05a5c, LEFT).setStroke(1, BLACK);
// The big and small variants share one stroke width, 0.8, which is not scaled with the text size.
constexpr Style Style::CardsIconViewBig = walrus(60, WHITE).setStroke(0.8, BLACK);
constexpr Style Style::CardsIconViewSmall = walrus(46, WHITE).setStroke(0.8, BLACK);
constexpr Style Style::InventoryRendererCount = walrus(23, WHITE);
// Built like the cell texts above, but at size 36 instead of 32.
constexpr Style Style::Streak10x = flying(36, 0xfe240f, 0.25, 1.2);
constexpr Style Style::LeaderboardXp = walrus(20, WHITE).addShadow(1, 0x0028ba, 1, 4);
// The only style here that gives setShadow() more than a width and a colour; the others rely on
// its defaults for the remaining arguments.
constexpr Style Style::PlayButton = Style::getButton(61).setShadow(2, 0x0b4caa, 1, 90, 1, 2);

// No screen uses the styles below.

constexpr Style Style::ProfileBarXpLevelTextFieldBitmapStyle = sharkLatin(34, WHITE);
constexpr Style Style::BigProfileBarTextFieldStyle = walrus(32, WHITE).setShadow(1, 0x1c0c31);
constexpr Style Style::ProfileItemTextFieldStyle = walrus(28, WHITE, LEFT).setShadow(1, 0x1c0c31);
constexpr Style Style::SettingsItemTextFieldStyle = walrus(30, WHITE, LEFT).setShadow(1, 0x1c0c31);
constexpr Style Style::SettingsItemOnOffTextFieldStyle = walrus(26, WHITE).setShadow(1, BLACK);
constexpr Style Style::SpecialBonusTitleTextFieldStyle = walrus(36, 0xfffc00).setStroke(2, 0x2f0616);
constexpr Style Style::StoreItemTextFieldStyle = walrus(36, WHITE).setShadow(1.2, 0x1c0c31);
// Has the same values as OfferPackBuyForRealButton, but is a separate constant, so a change to one
// does not reach the other.
constexpr Style Style::StorePriceTextFieldStyle = Style::getButton(34).setShadow(1.4, 0x087315);
constexpr Style Style::DialogTitleTextFieldStyle = walrus(52, WHITE).setStroke(1, 0x293036);
constexpr Style Style::DialogTextFieldStyle = walrus(32, 0x4a585b);
constexpr Style Style::DialogLargeTextFieldStyle = walrus(44, 0x4a585b);
constexpr Style Style::DialogHugeTextFieldStyle = walrus(72, 0x4a585b);
constexpr Style Style::DialogAlternateTextFieldStyle = walrus(32, 0x00a4f0);
constexpr Style Style::OfferDialogValueTextFieldStyle = walrus(56, 0xfffc00).setStroke(2, 0x2f0616);
constexpr Style Style::OfferDialogPriceTextFieldStyle = walrus(48, WHITE).setShadow(1.4, 0x087315);
constexpr Style Style::SelectCardsAmountTextFieldStyle = walrus(60, WHITE).setStroke(1, 0x293036);
constexpr Style Style::SelectCardsPriceTextFieldStyle = walrus(32, WHITE).setShadow(1.2, 0x1c0c31);
// The two clock styles differ only in size, 48 and 30.
constexpr Style Style::BuyCardsClockTextFieldStyle = countdown(walrus(48, 0xfffc00).setStroke(1, 0x293036));
constexpr Style Style::BuyCardsClockSmallTextFieldStyle =
    countdown(walrus(30, 0xfffc00).setStroke(1, 0x293036));
// This font and the next take their digits from the same source font, but have names of their own
// because their size and colour differ: 52 in grey for this one, 55 in white for the marked one.
constexpr Style Style::CardNumberTextFieldStyle =
    digits("CardNumberTextFieldStyle", Fonts::CHATEAU_DE_GARAGE, 52, 0x424242);
constexpr Style Style::CardNumberMarkedTextFieldStyle =
    digits("CardNumberMarkedTextFieldStyle", Fonts::CHATEAU_DE_GARAGE, 55, WHITE);
// The six card texts from here on are the same white text at size 40, told apart by the stroke
// colour alone.
constexpr Style Style::CardPopXpTextFieldStyle = walrus(40, WHITE).setStroke(1, 0x0099ff);
constexpr Style Style::BlackoutCardPopXpTextFieldStyle = walrus(40, WHITE).setStroke(1, 0x1c0c31);
constexpr Style Style::RedCardPopXpTextFieldStyle = walrus(40, WHITE).setStroke(1, 0xc42600);
constexpr Style Style::CardPopCoinsTextFieldStyle = walrus(40, WHITE).setStroke(1, 0xe5820c);
constexpr Style Style::CardPopTicketsTextFieldStyle = walrus(40, WHITE).setStroke(1, 0x087315);
constexpr Style Style::CardPopScoreTextFieldStyle = walrus(40, WHITE).setStroke(1, 0xd658e9);
constexpr Style Style::BingosLeftNumberTextFieldStyle = walrus(40, 0xfef700).addShadow(1.3, BLACK, 0.5, 1);
// The tablet variant below raises the size from 22 to 27 and keeps everything else.
constexpr Style Style::BingosLeftTextTextFieldStyle = walrus(22, WHITE).addShadow(1.3, BLACK, 0.5, 1);
constexpr Style Style::BingosLeftTextTextFieldStyleTablet = walrus(27, WHITE).addShadow(1.3, BLACK, 0.5, 1);
constexpr Style Style::TicketsCoinsWonTextFieldStyle =
    digits("TicketsCoinsWonTextFieldStyle", Fonts::WALRUS_BOLD, 44, WHITE);
constexpr Style Style::PlayersCountTextFieldStyle = walrus(30, WHITE).addShadow(1.3, BLACK, 0.5, 1);
constexpr Style Style::PlayerBingoedTextFieldStyle = walrus(25, WHITE, LEFT).setStroke(1, BLACK);
// The one digit style that overrides the default margin: -3 instead of -2, at the small size of
// 18.
constexpr Style Style::NumbersTableTextFieldStyle =
    digits("NumbersTableTextFieldStyle", Fonts::CHATEAU_DE_GARAGE, 18, WHITE, -3);
constexpr Style Style::NoEnergyTextFieldStyle = walrus(30, 0xfb173c).setShadow(1, 0x1c0c31);
constexpr Style Style::ObjectiveItemTitleTextFieldStyle = walrus(28, 0x4a585b, LEFT);
constexpr Style Style::ObjectiveItemRewardTextFieldStyle = walrus(30, WHITE, LEFT).setShadow(1.2, 0x1c0c31);
constexpr Style Style::ObjectiveItemTitleDoneTextFieldStyle = walrus(28, 0x087315, LEFT);
constexpr Style Style::ObjectiveItemProgressTextFieldStyle = walrus(24, WHITE).setStroke(1, 0x293036);
// The stroke is the dark green that ObjectiveItemTitleDoneTextFieldStyle uses as its face colour.
constexpr Style Style::ObjectiveItemDoneTextFieldStyle = walrus(34, GREEN).setStroke(1, 0x087315);
constexpr Style Style::CollectionTextFieldStyle1 = walrus(36, WHITE).setShadow(1.2, 0x4e009e);
constexpr Style Style::CollectionTextFieldStyle2 = walrus(26, WHITE).setShadow(1.2, 0x4e009e);
// The leaderboard item styles, from here to the ticket reward and again for the rank, use the
// bitmap font and vary in size, colour and alignment only.
constexpr Style Style::LeaderboardItemTitleTextFieldStyle = sharkLatin(28, 0x00a4f0, LEFT);
constexpr Style Style::LeaderboardItemScoreTextFieldStyle = sharkLatin(28, 0x5e5e5e);
constexpr Style Style::LeaderboardItemRewardTextFieldStyle = sharkLatin(26, 0x5e5e5e);
constexpr Style Style::LeaderboardCoinRewardAlternateTextFieldStyle = sharkLatin(26, 0xe5820c);
constexpr Style Style::LeaderboardTicketRewardAlternateTextFieldStyle = sharkLatin(26, 0x087315);
constexpr Style Style::InviteFriendsDialogInvitedCountTextFieldStyle =
    walrus(28, WHITE).setStroke(1.4, BLACK);
constexpr Style Style::LobbyGiftsCountBadgeTextFieldStyle = walrus(26, WHITE).setShadow(1, 0x7a0000);
constexpr Style Style::GiftAcceptDialogTextFieldStyle = walrus(34, 0x4a585b);
constexpr Style Style::GiftLimitCountdownTextFieldStyle =
    countdown(walrus(30, 0xfffc00).setShadow(1, 0x1c0c31));
constexpr Style Style::LeaderboardItemRankTextFieldStyle = sharkLatin(34, 0x6b6b6b);
constexpr Style Style::LargeStoreItemTextFieldStyle = walrus(46, WHITE).setShadow(1.2, 0x1c0c31);
// Highlighting changes only the face colour, from white to yellow. The bonus styles below follow
// the same rule, with light blue as their normal colour.
constexpr Style Style::LargeStoreItemHighlightedTextFieldStyle =
    walrus(46, 0xfffc00).setShadow(1.2, 0x1c0c31);
constexpr Style Style::LargeStoreItemBonusTextFieldStyle = walrus(28, 0x92fffd).setShadow(1, 0x1c0c31);
constexpr Style Style::LargeStoreBlackFridayTextFieldStyle = walrus(40, 0xfffc00).setStroke(1, BLACK);
constexpr Style Style::LargeStoreItemHighlightedBonusTextFieldStyle =
    walrus(28, 0xfffc00).setShadow(1, 0x1c0c31);
constexpr Style Style::ServiceTextFieldStyle = walrus(20, WHITE, LEFT);
// In this group the last letter of a name matches the alignment: Yellow70C is centred, Yellow70L
// is left-aligned and White70R is right-aligned.
constexpr Style Style::Yellow70C = walrus(70, YELLOW);
constexpr Style Style::Yellow70L = walrus(70, YELLOW, LEFT);
constexpr Style Style::Yellow40L = walrus(40, YELLOW, LEFT);
constexpr Style Style::Yellow30L = walrus(30, YELLOW, LEFT);
constexpr Style Style::White70L = walrus(70, WHITE, LEFT);
constexpr Style Style::White30L = walrus(30, WHITE, LEFT);
constexpr Style Style::White40L = walrus(40, WHITE, LEFT);
constexpr Style Style::White70R = walrus(70, WHITE, RIGHT);
constexpr Style Style::SlotMachineGoldPlaqueLabelStyle = walrus(30, 0xa1480a);
constexpr Style Style::InboxRowMessageStyle = walrus(24, 0x6e6e6e, LEFT);
constexpr Style Style::LoadingScreenInfoBadgeTextStyle = walrus(28, WHITE).setShadow(1, 0x1c0c31);
constexpr Style Style::Green70C = walrus(70, GREEN);
constexpr Style Style::Green70L = walrus(70, GREEN, LEFT);
constexpr Style Style::Green40L = walrus(40, GREEN, LEFT);
constexpr Style Style::Red70C = walrus(70, RED);
constexpr Style Style::Red70L = walrus(70, RED, LEFT);
constexpr Style Style::Red40L = walrus(2, RED, LEFT);
constexpr Style Style::White50LightBlueOutline = walrus(50, WHITE).setStroke(1, 0x78eaff);
constexpr Style Style::InviteFriendsDialogHintTextFieldStyle = sharkLatin(24, 0x6e6e6e);
// The on and off styles differ only in colour, so toggling an item does not change its text size
// or alignment. The two texture variants below repeat the same values in the bitmap font, without
// bold.
constexpr Style Style::InviteFriendItemOnTextFieldStyle = emboldened(walrus(24, 0x00a4f0, LEFT));
constexpr Style Style::InviteFriendItemOffTextFieldStyle = emboldened(walrus(24, 0x6e6e6e, LEFT));
constexpr Style Style::InviteFriendItemOnTextureTextFieldStyle = sharkLatin(24, 0x00a4f0, LEFT);
constexpr Style Style::InviteFriendItemOffTextureTextFieldStyle = sharkLatin(24, 0x6e6e6e, LEFT);
constexpr Style Style::OfferTimerTextFieldStyle = countdown(walrus(32, 0xfffc00).setShadow(1.2, 0x7a0000));
constexpr Style Style::OfferBadgeTextFieldStyle = walrus(38, WHITE).setShadow(1.2, 0x7a0000);
constexpr Style Style::OfferOldPriceTextFieldStyle = walrus(30, 0xb4ebff).setShadow(1, 0x1c0c31);
// Carries the same shadow as WalrusWhiteCenter40; the shadow values do not grow with the text
// size.
constexpr Style Style::WalrusWhiteCenter90 = walrus(90, WHITE).addShadow(1.3, BLACK, 0.5, 1);
constexpr Style Style::WalrusWhite32 = walrus(32, WHITE);
constexpr Style Style::WalrusWhite50 = walrus(50, WHITE);
// Pairs with TournamentResultPlayerNameStyle in the way the two inbox name styles do: same size,
// colour and alignment, different font.
constexpr Style Style::TournamentResultPlayerNameSystemFont = system(31, 0x30ff00);
// A third version of the inbox player name, again with size 31, the same blue and left alignment,
// so all three can stand in for each other.
constexpr Style Style::InboxPlayerNameLatinStyle = sharkLatin(31, 0x00a4f0, LEFT);
constexpr Style Style::CellFlyUp2X = flying(32, 0xfe740f, 0.25, 1.2);
constexpr Style Style::CellFlyUpMinigame = flying(32, 0x995ccc, 0.25, 1.2);
// Uses the purple of ChestCardTitlePurple with the size and stroke of ChestCardTypeWhite.
constexpr Style Style::ChestCardTypePurple = walrus(37, 0xe78bff, LEFT).setStroke(1, BLACK);
constexpr Style Style::BuyForCashButton = Style::getButton(21).setShadow(1.4, 0x087315);
// Shares its shadow with BuyForCashButton and is larger, 30 against 21.
constexpr Style Style::BuyForCashButtonCashValue = Style::getButton(30).setShadow(1.4, 0x087315);
