#include "game/commands/serverRequests/SendMessageToServerCommandBase.h"

#include "game/sosTrace.h"
#include "game/utils/ServerConnection.h"

void SendMessageToServerCommandBase::startExecution()
{
    const Ref<ServerConnection> connection = ServerConnection::current();
    const auto message = connection ? createMessage() : nullptr;
    if (message)
        connection->sendMessage(*message);
    else if (connection)
        sosTrace(className() + " trying to send null message : ", nullptr, SOSLog::ERROR);
    else
        sosTrace("Connection lost", SOSLog::ERROR);
    finish();
}
