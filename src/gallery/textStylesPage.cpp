#include "gallery/GalleryPage.h"
#include "gallery/Rows.h"
#include "game/ui/widgets/XTextField.h"
#include "runtime/display/Quad.h"

namespace {

using Style = XTextFieldStyle;

struct Sample {
    const char* name;
    const Style& style;
    const char* text;
};

void show(GallerySheet& sheet, const std::vector<Sample>& samples, Color background, Color nameColor)
{
    sheet.addChild(make<Quad>(sheet.sheetWidth(), sheet.sheetHeight(), background));
    Rows rows(sheet, 96, nameColor);
    for (const auto& [name, style, text] : samples)
        rows.add(make<XTextField>(0, 0, style, text), name);
}

constexpr auto GAME = GalleryPage::Stage::game;
constexpr Color DUSK = 0x5a4aa8, PAPER = 0xfff5e0, PALE = 0xc9bdf0, INK = 0x5b4a70;

const GalleryPage bars{"text styles, bars and cards", [](GallerySheet& sheet) {
    show(sheet,
        {{"ProfileBarXpLevelTextFieldStyle", Style::ProfileBarXpLevelTextFieldStyle, "27"},
            {"ResourceBarTextFieldStyle", Style::ResourceBarTextFieldStyle, "1,234,567"},
            {"ResourceBarRedTextFieldStyle", Style::ResourceBarRedTextFieldStyle, "3"},
            {"BallTextFieldStyle", Style::BallTextFieldStyle, "1234567890"},
            {"NumbersTableTextFieldStyle", Style::NumbersTableTextFieldStyle, "1234567890"},
            {"BingosLeftNumberTextFieldStyleTablet", Style::BingosLeftNumberTextFieldStyleTablet, "14"},
            {"WalrusWhiteCenter40", Style::WalrusWhiteCenter40, "126"},
            {"BadBingoTimerTextFieldStyle", Style::BadBingoTimerTextFieldStyle, "00:15"},
            {"BuyCardsTitle", Style::BuyCardsTitle, "NEXT ROUND IN"},
            {"BuyCardsTimer", Style::BuyCardsTimer, "00:42"}, {"PlayButton", Style::PlayButton, "PLAY"},
            {"BuyCardCash", Style::BuyCardCash, "2,500"},
            {"BuyCardSelected", Style::BuyCardSelected, "SELECTED"}, {"White70C", Style::White70C, "4"},
            {"CardsIconViewBig", Style::CardsIconViewBig, "4"},
            {"CardsIconViewSmall", Style::CardsIconViewSmall, "4"},
            {"CellDaubFlyUpXP", Style::CellDaubFlyUpXP, "+25 XP"},
            {"CellDaubFlyUpXP_X2", Style::CellDaubFlyUpXP_X2, "+50 XP"},
            {"CellFlyUpCash", Style::CellFlyUpCash, "+100"}, {"CellFlyUpScore", Style::CellFlyUpScore, "+12"},
            {"CellFlyUpXP", Style::CellFlyUpXP, "+25 XP"}, {"CellFlyUp2X", Style::CellFlyUp2X, "2X"},
            {"CellFlyUpMinigame", Style::CellFlyUpMinigame, "SCRATCH CARD"},
            {"Streak10x", Style::Streak10x, "10X STREAK!"}},
        DUSK, PALE);
}, GAME};

const GalleryPage rewards{"text styles, chests and results", [](GallerySheet& sheet) {
    show(sheet,
        {{"ChestCashTitle", Style::ChestCashTitle, "OPEN NOW"},
            {"FreeChestSlot", Style::FreeChestSlot, "FREE SLOT"},
            {"WalrusWhite33Shadowed", Style::WalrusWhite33Shadowed, "GOLD CHEST"},
            {"ChestCardTitlePurple", Style::ChestCardTitlePurple, "MAGIC"},
            {"ChestCardTitleWhite", Style::ChestCardTitleWhite, "CASH"},
            {"ChestCardTitleBlue", Style::ChestCardTitleBlue, "RARE"},
            {"ChestCardTitleOrange", Style::ChestCardTitleOrange, "EPIC"},
            {"ChestCardTitleGreen", Style::ChestCardTitleGreen, "NORMAL"},
            {"ChestCardTypePurple", Style::ChestCardTypePurple, "POWER-UP"},
            {"ChestCardTypeWhite", Style::ChestCardTypeWhite, "COLLECTION CARD"},
            {"ChestOpenCardCountNormal", Style::ChestOpenCardCountNormal, "x3"},
            {"ChestOpenCardCountSmall", Style::ChestOpenCardCountSmall, "x12"},
            {"ResultsBigWhiteTitle", Style::ResultsBigWhiteTitle, "ROUND OVER"},
            {"ResultsBigYellowTitle", Style::ResultsBigYellowTitle, "REWARDS"},
            {"TournamentResultPlayerNameStyle", Style::TournamentResultPlayerNameStyle, "ANNA"},
            {"TournamentResultPlayerNameSystemFont", Style::TournamentResultPlayerNameSystemFont, "Анна"},
            {"InviteOutOfStyle", Style::InviteOutOfStyle, "12/50"},
            {"LeaderboardRankFirst", Style::LeaderboardRankFirst, "1"},
            {"LeaderboardRankSecond", Style::LeaderboardRankSecond, "2"},
            {"LeaderboardRankThird", Style::LeaderboardRankThird, "3"},
            {"LeaderboardXp", Style::LeaderboardXp, "27"},
            {"MenuProfileXpLabel", Style::MenuProfileXpLabel, "27"},
            {"MenuProfileNickNameLabel", Style::MenuProfileNickNameLabel, "Anna"},
            {"OfferPackBuyForRealButton", Style::OfferPackBuyForRealButton, "$4.99"},
            {"InventoryRendererCount", Style::InventoryRendererCount, "x7"},
            {"WinnerPlayerNameYellow", Style::WinnerPlayerNameYellow, "Anna"},
            {"WinnerPlayerNameSilver", Style::WinnerPlayerNameSilver, "Bela"},
            {"WinnerPlayerNameBronze", Style::WinnerPlayerNameBronze, "Cleo"},
            {"WinnerPlayerNameWhite", Style::WinnerPlayerNameWhite, "Dora"},
            {"WinnerBotName", Style::WinnerBotName, "Emil"}},
        DUSK, PALE);
}, GAME};

const GalleryPage lists{"text styles, lists", [](GallerySheet& sheet) {
    show(sheet,
        {{"InboxPlayerNameStyle", Style::InboxPlayerNameStyle, "Anna Bell"},
            {"InboxPlayerNameSystemFont", Style::InboxPlayerNameSystemFont, "Анна Белл"},
            {"InboxSentYouGiftStyle", Style::InboxSentYouGiftStyle, "sent you a gift!"},
            {"InboxPrizeAmount", Style::InboxPrizeAmount, "x250"},
            {"LeaderboardRankStandard", Style::LeaderboardRankStandard, "17"},
            {"LeaderboardsPlayerName", Style::LeaderboardsPlayerName, "Anna Bell"},
            {"LeaderboardsBotName", Style::LeaderboardsBotName, "Emil"},
            {"InboxPlayerNameLatinStyle", Style::InboxPlayerNameLatinStyle, "Zoë Bell"}},
        PAPER, INK);
}, GAME};

}
