#include "host/ServerPorts.h"

#include "host/ports.h"
#include "runtime/net/HttpRequest.h"
#include "runtime/net/Socket.h"
#include "runtime/storage/files.h"
#include "testing/waitUntil.h"

#include <filesystem>

namespace host {

TEST(ServerPorts, gameAndWebListenOnAFreeAddress)
{
    Options options;
    options.dataFolder =
        std::filesystem::temp_directory_path() / ("host-ports-" + std::to_string(getpid()) + "/");
    options.packFolder = options.dataFolder;
    const auto game = make<GameServer>(options, DataSet::load(programFolder() + "host/"));
    const auto ports = make<ServerPorts>(game);
    const std::string address = game->options.address;
    EXPECT_THROW((void)make<ServerPorts>(game), std::runtime_error) << "the address is taken now";

    const auto socket = make<Socket>();
    protocol::FrameReader frames;
    socket->addEventListener(Socket::DATA, {socket, [&](std::string_view bytes) { frames.add(bytes); }});
    socket->connect(address, GAME_PORT);
    std::optional<std::string> greeting;
    EXPECT_TRUE(waitUntil([&] { return (greeting = frames.next()).has_value(); }));
    protocol::BaseMessage message;
    protocol::decode(greeting.value(), message);
    EXPECT_TRUE(message.has_hello_message());

    // Large enough to arrive in several chunks.
    const std::string image(3'000'000, 'p');
    writeFile(options.packFolder + "large.png", image);
    const std::string web = "http://" + address + ":" + std::to_string(WEB_PORT);
    std::string received, posted;
    make<::HttpRequest>(web + "/assets/large.png")->get({socket, [&](HttpAnswer& answer) {
        received = answer.body;
    }});
    make<::HttpRequest>(web + "/push")->post(jsonBody(image), {socket, [&](HttpAnswer& answer) {
        posted = answer.body;
    }});
    EXPECT_TRUE(waitUntil([&] { return !received.empty() && !posted.empty(); }));
    EXPECT_TRUE(received == image);

    game->options.failure = Failure::NO_SOCIAL;
    std::optional<int> status;
    make<::HttpRequest>(web + "/login")->get({socket, [&](HttpAnswer& answer) { status = answer.status; }});
    EXPECT_TRUE(waitUntil([&] { return status.has_value(); }));
    EXPECT_EQ(status, 0) << "the connection has closed without a reply";

    socket->close();
    EXPECT_TRUE(waitUntil([&] { return game->clients().empty(); }));
    std::filesystem::remove_all(options.dataFolder);
}

}
