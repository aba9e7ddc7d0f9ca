#include "runtime/core/time.h"
#include "runtime/net/HttpRequest.h"
#include "runtime/net/Socket.h"
#include "runtime/net/desktop/ListeningSocket.h"
#include "testing/waitUntil.h"

#include <atomic>
#include <dlfcn.h>
#include <netdb.h>
#include <sys/socket.h>
#include <unistd.h>

namespace {

std::atomic<bool> nameServerAnswers{true};
std::atomic<int> lookups{0};

}

// Replaces the C library's function, also for libcurl. The host "two.test" has two addresses on this machine.
extern "C" int getaddrinfo(const char* host, const char* port, const addrinfo* hints, addrinfo** result)
{
    static const auto original = reinterpret_cast<decltype(&getaddrinfo)>(dlsym(RTLD_NEXT, "getaddrinfo"));
    if (std::string_view(host ? host : "") != "two.test")
        return original(host, port, hints, result);
    ++lookups;
    while (!nameServerAnswers)
        std::this_thread::sleep_for(std::chrono::milliseconds(1));
    original("127.0.0.2", port, hints, result);
    return original("127.0.0.1", port, hints, &(*result)->ai_next);
}

namespace {

/// A web server at the second address of "two.test". Nothing listens at the first one. The paths /1 and /2 lead to / after
/// as many redirects.
struct LookupTest : testing::Test {
    std::vector<Ref<Socket>> peers;
    const Ref<ListeningSocket> server = make<ListeningSocket>("127.0.0.1", 0, always([this](Socket* peer) {
        peers.emplace_back(peer);
        peer->addEventListener(Socket::DATA, {peer, [this, peer](std::string_view request) {
            const std::string next = request.starts_with("GET /2") ? "/1" : "/";
            peer->write(request.starts_with("GET / ")
                    ? "HTTP/1.1 200 OK\r\nContent-Length: 2\r\n\r\nok"
                    : "HTTP/1.1 302 Found\r\nConnection: close\r\nContent-Length: 0\r\nLocation: " + address
                        + next + "\r\n\r\n");
        }});
    }));
    const std::string address = "http://two.test:" + std::to_string(server->port());
    Ref<HttpRequest> request = make<HttpRequest>(address);
    std::optional<HttpAnswer> answer;

    void start(std::int64_t idleTimeout)
    {
        request->setIdleTimeout(idleTimeout);
        request->get(always([this](HttpAnswer& received) { answer = received; }));
    }
};

TEST_F(LookupTest, waitsForTheSecondNameServer)
{
    HeldTime time;
    nameServerAnswers = false;
    start(5000);
    for (int i = 0; i < 90; ++i) {
        time.pass(100);
        arrivals.run();
    }
    nameServerAnswers = true;
    ASSERT_TRUE(waitUntil([&] { return answer.has_value(); }));
    EXPECT_EQ(answer->error, "");
}

/// Listens on 127.0.0.2, but does not answer, because its queue is full.
struct SilentServer {
    const int listener = socket(AF_INET, SOCK_STREAM, 0), queued = socket(AF_INET, SOCK_STREAM, 0);

    explicit SilentServer(int port)
    {
        sockaddr_in place{};
        place.sin_family = AF_INET;
        place.sin_port = htons(std::uint16_t(port));
        place.sin_addr.s_addr = htonl(INADDR_LOOPBACK + 1);
        const auto* address = reinterpret_cast<const sockaddr*>(&place);
        EXPECT_EQ(bind(listener, address, sizeof place), 0);
        EXPECT_EQ(listen(listener, 0), 0);
        EXPECT_EQ(connect(queued, address, sizeof place), 0);
    }

    ~SilentServer()
    {
        close(queued);
        close(listener);
    }
};

TEST_F(LookupTest, triesTheNextAddressIfOneIsSilent)
{
    const SilentServer silent(server->port());
    start(1000);
    ASSERT_TRUE(waitUntil([&] { return answer.has_value(); }));
    EXPECT_EQ(answer->error, "");
}

TEST_F(LookupTest, redirectConnectsAnew)
{
    const SilentServer silent(server->port());
    HeldTime time; // libcurl has a clock of its own
    nameServerAnswers = false;
    request = make<HttpRequest>("http://127.0.0.1:" + std::to_string(server->port()) + "/2");
    start(1000);
    for (int i = 0; i < 90; ++i) {
        time.pass(100);
        arrivals.run();
    }
    nameServerAnswers = true;
    ASSERT_TRUE(waitUntil([&] { return answer.has_value(); })) << "waits for the silent address";
    EXPECT_EQ(answer->error, "");
}

TEST_F(LookupTest, silentHostIsNotBusy)
{
    const SilentServer silent(server->port());
    const HeldTime time; // libcurl has a clock of its own
    request = make<HttpRequest>("http://127.0.0.2:" + std::to_string(server->port()));
    start(100);
    ASSERT_TRUE(waitUntil([&] { return answer.has_value(); }));
    EXPECT_EQ(answer->outcome, HttpOutcome::ioError);
    EXPECT_FALSE(answer->hostBusy);
}

TEST_F(LookupTest, socketLooksUpTheNameEachTime)
{
    const int before = lookups;
    for (int i = 0; i < 2; ++i) {
        const auto socket = make<Socket>();
        socket->connect("two.test", server->port());
        ASSERT_TRUE(waitUntil([&] { return socket->connected(); }));
    }
    EXPECT_EQ(lookups - before, 2) << "the server may have moved to another address";
}

TEST_F(LookupTest, slowLookupLeavesTimeToConnect)
{
    constexpr std::chrono::milliseconds lookup(500), timeout(2000);
    const auto silent =
        make<ListeningSocket>("127.0.0.1", 0, always([this](Socket* peer) { peers.emplace_back(peer); }));
    const auto socket = make<Socket>(true);
    bool failed = false;
    socket->addEventListener(Socket::FAILED, {socket, [&] { failed = true; }});
    socket->setConnectTimeout(timeout.count());
    nameServerAnswers = false;
    socket->connect("two.test", silent->port());
    std::this_thread::sleep_for(lookup);
    nameServerAnswers = true;
    const auto found = std::chrono::steady_clock::now();
    ASSERT_TRUE(waitUntil([&] { return failed; }));
    EXPECT_GE(std::chrono::steady_clock::now() - found, timeout) << "for the TLS handshake";
}

}
