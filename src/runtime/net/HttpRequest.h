// A question to a web server, and its answer.
#pragma once
#include "runtime/net/HttpBody.h"
#include "runtime/net/Transfer.h"

enum class HttpOutcome {
    complete,
    ioError, // not reached, broken off, or answered with a status outside 200 to 299
    securityError, // another scheme than http and https, or a certificate that cannot be trusted
};

struct HttpAnswer {
    HttpOutcome outcome = HttpOutcome::complete;
    int status = 0; // 0 when none arrived
    std::string body; // only of a complete answer; take it with std::move
    std::string error; // for people

    bool complete() const { return outcome == HttpOutcome::complete; }
};

/// Good for one question. Nobody need hold it while it works:
/// make<HttpRequest>(address)->get({this, &Loader::onAnswer});
class HttpRequest : public Object {
public:
    explicit HttpRequest(std::string address) : address_(std::move(address)) { }

    /// How long nothing may arrive. Time spent waiting for an answer counts.
    void setIdleTimeout(std::int64_t milliseconds) { idleTimeout_ = milliseconds; }

    /// A longer answer is an I/O error.
    void setSizeLimit(std::size_t bytes) { sizeLimit_ = bytes; }

    /// Called between frames, at most once in each, when more has been sent or received.
    void onProgress(Callback<> progress) { progress_ = std::move(progress); }

    /// Called between frames, once, with an HttpAnswer&.
    void get(Callback<HttpAnswer&> done);
    void post(HttpBody body, Callback<HttpAnswer&> done = nullptr);
    /// Nothing is called afterwards. Harmless at any time.
    void cancel();

    bool running() const { return transfer_.has_value(); }

    /// Bytes sent and received so far, without headers.
    std::int64_t bytesLoaded() const { return loaded_; }

    /// How many there will be, 0 while that is not known.
    std::int64_t bytesTotal() const { return total_; }

private:
    static std::size_t receive(char* bytes, std::size_t, std::size_t count, void* self);
    static int count(
        void* self, std::int64_t toReceive, std::int64_t received, std::int64_t toSend, std::int64_t sent);

    void prepare(Callback<HttpAnswer&> done);
    void start();
    void watch();
    void end(int result);
    void answer(HttpOutcome outcome, std::string error);

    std::string address_;
    HttpBody body_;
    HttpAnswer answer_;
    std::optional<Transfer> transfer_;
    Callback<HttpAnswer&> done_;
    Callback<> progress_;
    std::size_t sizeLimit_ = 64 << 20;
    std::int64_t loaded_ = 0;
    std::int64_t total_ = 0;
    bool moved_ = false;
    std::int64_t idleTimeout_ = 30'000;
    std::int64_t idle_ = 0;
    std::int64_t watched_ = 0;
};
