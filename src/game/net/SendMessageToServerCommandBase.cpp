#include "game/net/SendMessageToServerCommandBase.h"

#include "game/logging/sosTrace.h"
#include "game/net/ConnectionManager.h"
#include "game/net/ServerConnection.h"

void SendMessageToServerCommandBase::startExecution()
{
    // The update that carries a reward must reach the server before the message that acknowledges it.
    ConnectionManager::instance()->sendUnsent();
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
