#include "game/GameManager.h"
#include "game/features/social/FriendsManager.h"
#include "game/features/social/SendGiftsDialog.h"
#include "game/models/FacebookData.h"
#include "game/session/ReconnectDialog.h"
#include "game/ui/dialogs/DialogsManager.h"
#include "testing/GameViewTest.h"
#include "testing/WebPages.h"
#include "testing/freshLog.h"
#include "testing/waitUntil.h"

namespace {

/// A local web server replaces the social network. Each test sets its responses.
class FriendListTest : public GameViewTest {
protected:
    FriendListTest()
    {
        startWithStage(Edition::canvas);
        device.host = WebPages::ownAddress();
        gameManager()->setAccessToken("secret-token");
        network_.pages["/v3.2/me/friends"] = R"({"data":[{"id":"7","first_name":"Mara"},{"id":"8"}]})";
        DialogsManager::setDialogsLayer(stage->addChild(make<View>()));
    }

    static FacebookData* data() { return FacebookData::instance(); }

    WebPages network_{WebPages::ownAddress(), 9093};
};

TEST_F(FriendListTest, brokenAnswersGiveNoFriendsAndStayOutOfTheLog)
{
    const FreshLog log;
    bool loaded = false;
    data()->addEventListener(FacebookData::FRIENDS_LOADED, {data(), [&loaded] { loaded = true; }});
    for (const char* answer : {"<p>private", R"({"error":"private"})", R"({"data":{"private":{"id":"7"}}})",
             R"({"data":[null,"private",{"first_name":"private"}]})"}) {
        const FreshLog thisAnswer;
        loaded = false;
        network_.pages["/v3.2/me/friends"] = answer;
        data()->clearAndInit();
        ASSERT_TRUE(waitUntil([&] { return loaded || thisAnswer.has("is not JSON"); })) << answer;
        EXPECT_FALSE(data()->hasAnyFriends()) << answer;
    }
    EXPECT_FALSE(log.has("private") || log.has("access_token"));
}

TEST_F(FriendListTest, friendsOfAnEarlierLoginAreIgnored)
{
    data()->clearAndInit();
    gameManager()->setAccessToken("another-token");
    ASSERT_TRUE(waitUntil([this] { return network_.requests.size() == 1; }));
    network_.pages["/v3.2/me/friends"] = R"({"data":[{"id":"9"}]})";
    data()->clearAndInit();
    ASSERT_TRUE(waitUntil([] { return data()->hasAnyFriends(); }));
    EXPECT_EQ(data()->bingoInstalledFriendsWithoutFullQueue().at(0)->facebookId, "9");
}

TEST_F(FriendListTest, friendsWithFullQueuesAreExcludedWhicheverAnswerComesFirst)
{
    protocol::SignInOkMessage signIn;
    signIn.add_full_queue_facebook_ids_string("7");
    data()->parseSignInMessage(signIn);
    data()->clearAndInit();
    ASSERT_TRUE(waitUntil([] { return data()->hasAnyFriends(); }));
    EXPECT_EQ(data()->bingoInstalledFriendsWithoutFullQueue().at(0)->facebookId, "8");
    signIn.add_full_queue_facebook_ids_string("8");
    data()->parseSignInMessage(signIn);
    EXPECT_TRUE(data()->bingoInstalledFriendsWithoutFullQueue().empty());
}

TEST_F(FriendListTest, unansweredRequestLeavesTheSendDialogClosable)
{
    device.host.back() = '2'; // an address at which network_ does not answer
    Ref<Socket> peer;
    const auto silent =
        make<ListeningSocket>(device.host, 9093, always([&peer](Socket* accepted) { peer = accepted; }));
    FriendsManager::DEBUG_MODE = true; // no permission prompt
    data()->clearAndInit();
    ASSERT_TRUE(waitUntil([&peer] { return bool(peer); }));
    FriendsManager::instance()->showSendGiftsDialog();
    wait(1);
    const auto* send = DialogsManager::instance()->getDialogByClass<SendGiftsDialog>();
    EXPECT_EQ(send->progressText()->text(), "0 OUT OF 0");
    EXPECT_FALSE(send->bottomButton()->enabled());
    ::tap(send->closeButton());
    wait(1);
    EXPECT_FALSE(DialogsManager::activeDialog());
}

TEST_F(FriendListTest, lateAnswerFillsTheOpenSendDialog)
{
    data()->clearAndInit();
    FriendsManager::instance()->showSendGiftsDialog();
    const auto* send = DialogsManager::instance()->getDialogByClass<SendGiftsDialog>();
    ASSERT_EQ(send->progressText()->text(), "0 OUT OF 0");
    EXPECT_TRUE(waitUntil([send] { return send->progressText()->text() == "0 OUT OF 2"; }));
    EXPECT_TRUE(send->bottomButton()->enabled());
}

TEST_F(FriendListTest, acceptingThePermissionPromptFillsTheSendDialog)
{
    network_.pages["/v3.2/me/permissions"] = R"({"data":[{"permission":"user_friends","status":"granted"}]})";
    FriendsManager::instance()->showSendGiftsDialog();
    wait(1.5);
    const auto* send = DialogsManager::instance()->getDialogByClass<SendGiftsDialog>();
    const auto* prompt = DialogsManager::instance()->getDialogByClass<ReconnectDialog>();
    ASSERT_TRUE(prompt);
    prompt->bottomButton()->dispatchEvent(View::TRIGGERED);
    EXPECT_TRUE(waitUntil([send] { return send->progressText()->text() == "0 OUT OF 2"; }));
    EXPECT_TRUE(send->bottomButton()->enabled());
}

}
