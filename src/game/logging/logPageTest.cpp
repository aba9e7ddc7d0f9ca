#include "game/GameManager.h"
#include "game/core/Settings.h"
#include "game/logging/SaveHTMLLog.h"
#include "game/logging/SendLog.h"
#include "game/logging/SystemInfo.h"
#include "game/logging/sosTrace.h"
#include "game/net/ServerConnection.h"
#include "runtime/core/Clock.h"
#include "runtime/core/time.h"
#include "runtime/device/playerFiles.h"
#include "runtime/display/Stage.h"
#include "runtime/storage/files.h"
#include "runtime/storage/json.h"
#include "runtime/text/Label.h"
#include "testing/GameViewTest.h"
#include "testing/WebPages.h"
#include "testing/waitUntil.h"

namespace {

using LogPageTest = DeviceTest;

TEST_F(LogPageTest, escapesLinesAndTagsThemByLevel)
{
    sosTrace("<b>a & b</b>\n\tc", SOSLog::ERROR);
    sosTrace("quiet", SOSLog::TRACE);
    const std::string page = SaveHTMLLog::getHTMLString();
    const std::string lineStart = "<div style=\"margin-left: 0em;\">" + SOSLog::sessionID() + ": ";
    EXPECT_NE(page.find("<div class=\"ERROR item\">"), std::string::npos);
    EXPECT_NE(
        page.find(lineStart + "&lt;b&gt;a &amp; b&lt;/b&gt;</div><div style=\"margin-left: 2em;\">\tc</div>"),
        std::string::npos);
    const std::size_t quiet = page.find(lineStart + "quiet");
    EXPECT_EQ(page.rfind("<div class=\"LOG item\">", quiet), page.rfind("<div class=", quiet));
    EXPECT_NE(page.find("Browser version: Not available<br>"), std::string::npos);
    EXPECT_NE(page.find("Player id: -<br>"), std::string::npos);
}

TEST_F(LogPageTest, detectsBrowserAndRuntimeFeatures)
{
    const struct {
        const char* version;
        bool compressed;
    } versions[]{{"AND 11,4,0,0", true}, {"AND 12,0,0,0", true}, {"AND 11,3,9,0", false}, {"IOS 12", false},
        {"", false}};
    for (const auto& each : versions) {
        device.version = each.version;
        EXPECT_EQ(SystemInfo::canUseAtfTextures(), each.compressed) << each.version;
    }
    start(Edition::canvas);
    EXPECT_EQ(SystemInfo::getBrowserName(), "Page");
}

class SendLogTest : public GameViewTest {
protected:
    void send(const std::string& name, bool showPreloader = true)
    {
        make<SendLog>(name, "<html>", showPreloader)->execute();
    }

    std::string shown() const
    {
        std::string texts;
        for (const Ref<View>& notice : stage->children())
            texts += dynamic_cast<Label&>(*notice->children().back()).text() + "|";
        return texts;
    }
};

TEST_F(SendLogTest, postsPageToGameServerHost)
{
    WebPages logServer(WebPages::ownAddress(), 9095);
    send("early");
    EXPECT_EQ(shown(), "Cant send log. No host.|");
    stage->removeChildren();
    Settings::instance()->parseFromJSON(R"({"servers":[{"host":")" + WebPages::ownAddress() + "\"}]}");
    send("");
    EXPECT_EQ(shown(), "");
    send("log_1");
    ASSERT_TRUE(waitUntil([&] { return shown().ends_with("Send log successfull!|"); }));
    ASSERT_EQ(logServer.requests.size(), 1U);
    EXPECT_TRUE(logServer.requests[0].starts_with("POST /push "));
    const Value log = parseJson(logServer.requests[0].substr(logServer.requests[0].find("\r\n\r\n") + 4));
    EXPECT_EQ(log["key"], Value("log_1.html"));
    EXPECT_EQ(log["content"], Value("<html>"));

    stage->removeChildren();
    send("log_2", false);
    EXPECT_TRUE(waitUntil([] { return Object::census().find("SendLog") == std::string::npos; }));
    EXPECT_EQ(logServer.requests.size(), 2U);
    EXPECT_EQ(shown(), "");
}

TEST_F(SendLogTest, prefersCurrentServer)
{
    Settings::instance()->parseFromJSON(R"({"servers":[{"host":"first"}]})");
    EXPECT_EQ(SendLog::address(), "http://first:9095/push");
    for (const auto& [host, address] :
        {std::pair("http://second", "http://second:9095/push"), {"fd00::1", "http://[fd00::1]:9095/push"}}) {
        const auto server = make<ServerConnection>(host, 9094, false);
        ServerConnection::setCurrent(server);
        EXPECT_EQ(SendLog::address(), address);
    }
}

TEST_F(SendLogTest, reportsFailedUpload)
{
    Settings::instance()->parseFromJSON(R"({"servers":[{"host":"127.0.0.9"}]})");
    send("log");
    animationClock.advance(20);
    EXPECT_EQ(shown(), "Send log timeout expire|");
    EXPECT_TRUE(waitUntil([&] { return shown().ends_with("Send log io error|"); }));
}

}
