// Shows the log in a viewer that runs on a developer's machine, line by line as it is written.
#pragma once
#include "game/logging/SOSLog.h"
#include "runtime/net/Socket.h"

/// What is written while there is no viewer waits for one, as far as the log remembers it.
class LogViewer : public Object, public ITraceOutput {
public:
    static constexpr int PORT = 4444;

    LogViewer();
    ~LogViewer() override;

    /// Tries all of Constants::LOG_VIEWER_HOSTS at once; the first that answers is taken.
    void connect();
    void disconnect();

    bool connected() const { return socket_ && socket_->connected(); }

    void traceMessage(const SOSLogItem& item) override;

    /// What a viewer is sent for a line.
    static std::string message(const SOSLogItem& item);

private:
    void connectTo(const std::string& host);
    void onConnected(TextSocket* socket);

    Ref<TextSocket> socket_;
    std::vector<Ref<TextSocket>> candidates_;
    std::size_t sent_ = 0; // lines, from the first of the run
};
