#include "game/models/Player.h"
#include "game/platform/CustomerSupportManager.h"
#include "runtime/device/Program.h"
#include "testing/DeviceTest.h"

namespace {

using CustomerSupportTest = DeviceTest;

TEST_F(CustomerSupportTest, mailIncludesPlayerAndDevice)
{
    start(Edition::ios, "notch");
    device.model = "iPhone10,6";
    protocol::PlayerMessage record;
    record.set_player_id(42);
    const auto player = make<Player>(record);
    Player::setCurrent(player);

    std::string opened;
    const auto usual = std::exchange(startProgram, [&](const std::vector<std::string>& command, const auto&) {
        opened = command.back();
        return true;
    });
    CustomerSupportManager::openMailto();
    startProgram = usual;
    EXPECT_EQ(opened,
        "mailto:support@pellora.example"
        "?subject=%5BPellora%20Bingo%5D%20issue%20from%20player%3A%2042"
        "&body=%0A%5BPlease%20describe%20what%20happened%20here%5D%0A%0A%0A%0A"
        "Please%20leave%20following%20information%20intact%20as%20it%20helps%20us%20diagnose%20your%20issue%"
        "0A"
        "------------%0Aversion%3A%201.10.0%0Aplayer_id%3A%2042%0Aos%3A%20iOS%2012.1.4%0Amodel%3A%20iPhone%"
        "20X");
}

}
