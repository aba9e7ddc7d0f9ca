#include "game/logging/LogViewerConnection.h"

#include "game/Constants.h"
#include "runtime/core/numbers.h"

LogViewerConnection::LogViewerConnection()
{
    SOSLog::output = this;
}

LogViewerConnection::~LogViewerConnection()
{
    SOSLog::output = nullptr;
}

void LogViewerConnection::connect()
{
    disconnect();
    for (const std::string& host : Constants::LOG_VIEWER_HOSTS())
        connectTo(host);
}

void LogViewerConnection::disconnect()
{
    socket_ = nullptr;
    candidates_.clear();
}

void LogViewerConnection::connectTo(const std::string& host)
{
    auto socket = make<TextSocket>();
    TextSocket* candidate = socket;
    socket->addEventListener(Socket::CONNECTED, {this, [this, candidate] { onConnected(candidate); }});
    socket->connect(host, PORT);
    candidates_.push_back(std::move(socket));
}

void LogViewerConnection::onConnected(TextSocket* socket)
{
    if (connected())
        return;
    socket_ = socket;
    candidates_.clear();
    const std::deque<SOSLogItem>& messages = SOSLog::logMessages();
    const std::size_t waiting = std::min(SOSLog::linesWritten() - sent_, messages.size());
    const std::vector backlog(messages.end() - std::ptrdiff_t(waiting), messages.end());
    SOSLog::add("Connected to socket");
    for (const SOSLogItem& item : backlog)
        socket_->send(message(item));
}

void LogViewerConnection::traceMessage(const SOSLogItem& item)
{
    if (connected() && socket_->send(message(item)))
        sent_ = SOSLog::linesWritten();
}

std::string LogViewerConnection::message(const SOSLogItem& item)
{
    std::string line = numberText(item.time / 1000.) + ":" + item.message;
    constexpr std::string_view end = "]]>", split = "]]]]><![CDATA[>";
    for (std::size_t at = 0; (at = line.find(end, at)) != std::string::npos; at += split.size())
        line.replace(at, end.size(), split);
    return "!SOS<showMessage key=\"" + std::string(item.type) + "\"><![CDATA[" + line + "]]></showMessage>";
}
