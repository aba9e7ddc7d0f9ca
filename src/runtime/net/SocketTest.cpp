#include "runtime/net/Socket.h"

#include "runtime/net/ListeningSocket.h"
#include "testing/waitUntil.h"

namespace {

// Records a socket's events.
struct Diary {
    explicit Diary(Socket* socket)
    {
        socket->addEventListener(Socket::CONNECTED, {socket, [this] { text += "connected "; }});
        socket->addEventListener(Socket::DATA, {socket, [this](std::string_view bytes) { text += bytes; }});
        socket->addEventListener(Socket::CLOSED, {socket, [this] { text += " closed"; }});
        socket->addEventListener(
            Socket::FAILED, {socket, [this](const std::string& why) { text += "failed", reason = why; }});
    }

    std::string text, reason;
};

struct SocketTest : testing::Test {
    // A server that stores the last accepted socket.
    Ref<Socket> peer;
    Ref<ListeningSocket> server =
        make<ListeningSocket>("127.0.0.1", 0, always([this](Socket* accepted) { peer = accepted; }));
    Ref<Socket> socket = make<Socket>();
    Diary diary{socket};

    void connect()
    {
        socket->connect("127.0.0.1", server->port());
        ASSERT_TRUE(waitUntil([&] { return socket->connected() && peer && peer->connected(); }));
    }
};

TEST_F(SocketTest, carriesBytesBothWays)
{
    connect();
    Diary heard(peer);
    peer->write("hello");
    EXPECT_EQ(diary.text, "connected ") << "nothing arrives in the middle of a frame";
    const std::string large(5 << 20, 'x');
    socket->write(large);
    socket->flush();
    EXPECT_GT(socket->unsent(), 0U) << "more than the system takes at once waits here";
    ASSERT_TRUE(waitUntil([&] { return heard.text.size() == large.size(); }));
    EXPECT_EQ(diary.text, "connected hello");
}

TEST_F(SocketTest, deliversPendingDataBeforeClosed)
{
    connect();
    peer->write("bye");
    peer->flush();
    peer = nullptr;
    Object::sweep();
    ASSERT_TRUE(waitUntil([&] { return !socket->connected(); }));
    EXPECT_EQ(diary.text, "connected bye closed");
}

TEST_F(SocketTest, dispatchesNothingAfterClose)
{
    connect();
    Diary heard(peer);
    peer->write("too late");
    peer->flush();
    socket->close();
    socket->write("lost");
    socket->flush();
    ASSERT_TRUE(waitUntil([&] { return heard.text == " closed"; }));
    EXPECT_EQ(diary.text, "connected ");
}

TEST_F(SocketTest, canBeClosedFromItsOwnListener)
{
    connect();
    socket->addEventListener(Socket::DATA, {socket, [this] { socket->close(); }});
    Diary heard(peer);
    peer->write("x");
    ASSERT_TRUE(waitUntil([&] { return heard.text == " closed"; }));
    EXPECT_EQ(diary.text, "connected x");
}

TEST_F(SocketTest, failsIfNothingIsListening)
{
    const int port = server->port();
    server = nullptr;
    Object::sweep();
    socket->connect("127.0.0.1", port);
    ASSERT_TRUE(waitUntil([&] { return !diary.text.empty(); }));
    EXPECT_EQ(diary.text, "failed");
    EXPECT_NE(diary.reason, "");
    EXPECT_FALSE(socket->connected());
}

TEST_F(SocketTest, invalidHandshakeFailsOnlyThatConnection)
{
    connect();
    const Ref<Socket> good = peer;
    Diary goodDiary(good);
    using namespace std::string_literals;
    // None of these is a valid TLS handshake.
    for (const std::string& nonsense :
        {""s, "HTTP/1.1 400 What?\r\n\r\n"s, "\x16\x03\x03\x40\0half"s, std::string(3 << 20, '\xff')}) {
        peer = nullptr;
        const auto secure = make<Socket>(true);
        Diary secureDiary(secure);
        secure->setConnectTimeout(100);
        secure->connect("127.0.0.1", server->port());
        ASSERT_TRUE(waitUntil([&] { return peer.get() != nullptr; }));
        peer->write(nonsense);
        ASSERT_TRUE(waitUntil([&] { return !secureDiary.text.empty(); }));
        EXPECT_EQ(secureDiary.text, "failed");
    }
    socket->write("still here");
    EXPECT_TRUE(waitUntil([&] { return goodDiary.text == "still here"; }));
}

TEST_F(SocketTest, textSocketTerminatesStringsWithNull)
{
    const auto viewer = make<TextSocket>();
    EXPECT_FALSE(viewer->send("nobody there"));
    viewer->connect("127.0.0.1", server->port());
    ASSERT_TRUE(waitUntil([&] { return viewer->connected() && peer; }));
    Diary heard(peer);
    EXPECT_TRUE(viewer->send("a"));
    EXPECT_TRUE(viewer->send("b"));
    using namespace std::string_literals;
    ASSERT_TRUE(waitUntil([&] { return heard.text.ends_with("a\0b\0"s); }));
}

}
