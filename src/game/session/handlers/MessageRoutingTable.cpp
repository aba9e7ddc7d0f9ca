#include "game/session/handlers/MessageRoutingTable.h"

#include "game/Constants.h"
#include "game/logging/sosTrace.h"
#include "game/net/ServerConnection.h"
#include "game/session/handlers/purchaseHandlers.h"
#include "game/session/handlers/roundHandlers.h"
#include "game/session/handlers/sessionHandlers.h"
#include "game/session/handlers/signInHandlers.h"

using google::protobuf::Descriptor;
using google::protobuf::Message;

namespace {

using Maker = Ref<CommandBase> (*)(const Message& message);

template <class Handler>
std::pair<const Descriptor*, Maker> route()
{
    return {Handler::Message::descriptor(), [](const Message& message) -> Ref<CommandBase> {
        return make<Handler>(static_cast<const typename Handler::Message&>(message));
    }};
}

}

Ref<CommandBase> MessageRoutingTable::getHandlingCommand(const Message& message)
{
    static const std::unordered_map<const Descriptor*, Maker> table{
        route<HandleRequestHelloMessage>(),
        route<HandleSignInOkMessage>(),
        route<HandleServerStatusMessage>(),
        route<HandleRequestErrorMessage>(),
        route<HandleRequestPlayerUpdateOkMessage>(),
        route<HandleRequestJoinOkMessage>(),
        route<HandleRequestLeaveOkMessage>(),
        route<HandleRoundStateMessage>(),
        route<HandleRequestBuyCardsOkMessage>(),
        route<HandleRequestPlayerBoughtCardsMessage>(),
        route<HandleRequestRoundStartedMessage>(),
        route<HandleBallMessage>(),
        route<HandleRequestBingoOkMessage>(),
        route<HandleRequestBadBingoMessage>(),
        route<HandleRequestPlayerBingoedMessage>(),
        route<HandleRequestRoundOverMessage>(),
        route<HandlePurchaseOkMessage>(),
        route<HandleRequestPurchaseFailedMessage>(),
        route<HandleRequestClaimOfferOkMessage>(),
        route<HandleRequestIncomingItemsOkMessage>(),
        route<HandleRequestLiveEventLeaderboardsOkMessage>(),
        route<HandleRequestLiveEventScoreUpdateOkMessage>(),
        route<HandleTournamentEndMessage>(),
    };
    if (const auto found = table.find(message.GetDescriptor()); found != table.end())
        return found->second(message);
    if (Constants::CONNECTION_MANAGER_SOS_LOG_ENABLED)
        sosTrace(
            "No command found in routing table for " + ServerConnection::typeName(message), SOSLog::WARNING);
    return {};
}
