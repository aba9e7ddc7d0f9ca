// The list of named text styles that developers can browse.
#include "game/assets/XTextFieldStyle.h"
#include "runtime/core/numbers.h"
#include "runtime/text/FontBook.h"

namespace {

using Style = XTextFieldStyle;

struct Listed {
    std::string_view name;
    const Style& style;
};

#define LISTED(name) Listed(#name, Style::name)

constexpr std::array list{LISTED(ProfileBarXpLevelTextFieldStyle),
    LISTED(ProfileBarXpLevelTextFieldBitmapStyle), LISTED(ResourceBarTextFieldStyle),
    LISTED(ResourceBarRedTextFieldStyle), LISTED(BigProfileBarTextFieldStyle),
    LISTED(ProfileItemTextFieldStyle), LISTED(SettingsItemTextFieldStyle),
    LISTED(SettingsItemOnOffTextFieldStyle), LISTED(SpecialBonusTitleTextFieldStyle),
    LISTED(StoreItemTextFieldStyle), LISTED(StorePriceTextFieldStyle), LISTED(DialogTitleTextFieldStyle),
    LISTED(DialogTextFieldStyle), LISTED(DialogLargeTextFieldStyle), LISTED(DialogHugeTextFieldStyle),
    LISTED(DialogAlternateTextFieldStyle), LISTED(OfferDialogValueTextFieldStyle),
    LISTED(OfferDialogPriceTextFieldStyle), LISTED(SelectCardsAmountTextFieldStyle),
    LISTED(SelectCardsPriceTextFieldStyle), LISTED(BuyCardsClockTextFieldStyle),
    LISTED(BuyCardsClockSmallTextFieldStyle), LISTED(BallTextFieldStyle), LISTED(CardNumberTextFieldStyle),
    LISTED(CardNumberMarkedTextFieldStyle), LISTED(CardPopXpTextFieldStyle),
    LISTED(BlackoutCardPopXpTextFieldStyle), LISTED(RedCardPopXpTextFieldStyle),
    LISTED(CardPopCoinsTextFieldStyle), LISTED(CardPopTicketsTextFieldStyle),
    LISTED(CardPopScoreTextFieldStyle), LISTED(BingosLeftNumberTextFieldStyle),
    LISTED(BingosLeftTextTextFieldStyle), LISTED(BingosLeftTextTextFieldStyleTablet),
    LISTED(BingosLeftNumberTextFieldStyleTablet), LISTED(TicketsCoinsWonTextFieldStyle),
    LISTED(PlayersCountTextFieldStyle), LISTED(PlayerBingoedTextFieldStyle),
    LISTED(NumbersTableTextFieldStyle), LISTED(NoEnergyTextFieldStyle),
    LISTED(ObjectiveItemTitleTextFieldStyle), LISTED(ObjectiveItemRewardTextFieldStyle),
    LISTED(ObjectiveItemTitleDoneTextFieldStyle), LISTED(ObjectiveItemProgressTextFieldStyle),
    LISTED(ObjectiveItemDoneTextFieldStyle), LISTED(CollectionTextFieldStyle1),
    LISTED(CollectionTextFieldStyle2), LISTED(LeaderboardItemTitleTextFieldStyle),
    LISTED(LeaderboardItemScoreTextFieldStyle), LISTED(LeaderboardItemRewardTextFieldStyle),
    LISTED(LeaderboardCoinRewardAlternateTextFieldStyle),
    LISTED(LeaderboardTicketRewardAlternateTextFieldStyle),
    LISTED(InviteFriendsDialogInvitedCountTextFieldStyle), LISTED(LobbyGiftsCountBadgeTextFieldStyle),
    LISTED(GiftAcceptDialogTextFieldStyle), LISTED(GiftLimitCountdownTextFieldStyle),
    LISTED(LeaderboardItemRankTextFieldStyle), LISTED(LargeStoreItemTextFieldStyle),
    LISTED(LargeStoreItemHighlightedTextFieldStyle), LISTED(LargeStoreItemBonusTextFieldStyle),
    LISTED(LargeStoreItemHighlightedBonusTextFieldStyle), LISTED(ServiceTextFieldStyle), LISTED(Yellow70C),
    LISTED(White70C), LISTED(White70R), LISTED(SlotMachineGoldPlaqueLabelStyle), LISTED(InboxRowMessageStyle),
    LISTED(LoadingScreenInfoBadgeTextStyle), LISTED(InviteFriendsDialogHintTextFieldStyle),
    LISTED(InviteFriendItemOnTextFieldStyle), LISTED(InviteFriendItemOffTextFieldStyle),
    LISTED(InviteFriendItemOnTextureTextFieldStyle), LISTED(InviteFriendItemOffTextureTextFieldStyle),
    LISTED(BadBingoTimerTextFieldStyle), LISTED(OfferTimerTextFieldStyle), LISTED(OfferBadgeTextFieldStyle)};

#undef LISTED

const Listed* find(const Style& style)
{
    const auto found =
        std::ranges::find_if(list, [&style](const Listed& listed) { return listed.style == style; });
    return found == list.end() ? nullptr : &*found;
}

}

const Style& Style::getNext(const Style& style)
{
    const Listed* found = find(style);
    return found && found != &list.back() ? found[1].style : list.front().style;
}

const Style& Style::getPrevious(const Style& style)
{
    const Listed* found = find(style);
    return found && found != &list.front() ? found[-1].style : list.back().style;
}

std::string Style::getInfo(const Style* style)
{
    if (!style)
        return "style is null";
    const Listed* found = find(*style);
    if (!found)
        return "No style in list. Add it!";
    return std::string(found->name) + ", size: " + numberText(style->fontSize) + " | "
        + std::to_string(found - list.data()) + " off " + std::to_string(list.size()) + " | "
        + (FontBook::shared().bitmapFont(style->fontName) ? "BitmapFont" : "NativeFont");
}
