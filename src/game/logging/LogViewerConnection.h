// Streams the log to a log viewer: a separate program on a developer's machine.
#pragma once
#include "game/logging/SOSLog.h"
#include "runtime/net/Socket.h"

/// Lines written while disconnected are sent on connection, if the log still holds them.
class LogViewerConnection : public Object, public ITraceOutput {
public:
    static constexpr int PORT = 4444;

    LogViewerConnection();
    ~LogViewerConnection() override;

    /// Tries all Constants::LOG_VIEWER_HOSTS in parallel and uses the first that answers.
    void connect();
    void disconnect();

    bool connected() const { return socket_ && socket_->connected(); }

    void traceMessage(const SOSLogItem& item) override;

    /// Formats a log line in the viewer's protocol.
    static std::string message(const SOSLogItem& item);

private:
    void connectTo(const std::string& host);
    void onConnected(TextSocket* socket);

    Ref<TextSocket> socket_;
    std::vector<Ref<TextSocket>> candidates_;
    std::size_t sent_ = 0; // SOSLog::linesWritten() when a line was last sent
};
