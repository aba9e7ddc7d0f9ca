#include "game/commands/messages/HandleMessage.h"

#include "game/commands/messages/MessageRoutingTable.h"
#include "game/sosTrace.h"

HandleMessage::HandleMessage(const google::protobuf::Message& message)
    : handler_(MessageRoutingTable::getHandlingCommand(message))
{
}

void HandleMessage::startExecution()
{
    holdNoLonger(); // some messages are left alone, and their commands never finish
    if (handler_)
        handler_->execute({this, &HandleMessage::finish}, {this, &HandleMessage::onExecutionFail});
    else
        finish();
}

void HandleMessage::onExecutionFail()
{
    sosTrace("HandleMessage.onExecutionFail", SOSLog::WARNING);
    finish();
}
