#include "game/ui/effects/JumpWithHintHelper.h"

#include "runtime/core/time.h"
#include "runtime/display/Quad.h"
#include "testing/GameViewTest.h"

namespace {

constexpr Point on{150, 150}, off{400, 400};

struct JumpWithHintHelperTest : GameViewTest {
    JumpWithHintHelperTest()
    {
        owner->setPosition(100, 100);
        stage->addChild(owner);
        const auto note = [this](const char* word) {
            return Callback<>(owner, [this, word] { log += std::string(word) + " "; });
        };
        helper->setStateCallbacks(note("down"), note("up"), note("triggered"));
        owner->addEventListener(JumpWithHintHelper::HINT_EVENT, {owner, [this](const HintEvent& hint) {
            constexpr std::array names{"start ", "end ", "change "};
            log += names[std::size_t(hint.eventType)];
        }});
    }

    ~JumpWithHintHelperTest() override { helper->dispose(); }

    std::string log;
    Ref<Quad> owner = make<Quad>(100, 100);
    Ref<JumpWithHintHelper> helper = make<JumpWithHintHelper>(owner, true, true);
};

TEST_F(JumpWithHintHelperTest, jumpsOnHoverAndSquashesOnPress)
{
    helper->scale = 2;
    touch(TouchPhase::hover, on);
    wait(0.1);
    EXPECT_NEAR(owner->scale(), 2.06, 1e-3);
    wait(0.8);
    EXPECT_EQ(owner->scale(), 2);
    touch(TouchPhase::began, on);
    wait(0.1);
    EXPECT_NEAR(owner->scale(), 1.94, 1e-3);
    touch(TouchPhase::ended, on);
    wait(0.8);
    EXPECT_EQ(owner->scale(), 2);
    EXPECT_EQ(log, "down triggered up ");

    touch(TouchPhase::hover, on);
    wait(0.1);
    EXPECT_EQ(owner->scale(), 2) << "the hover after a release is ignored";
}

TEST_F(JumpWithHintHelperTest, draggingAwayCancelsTrigger)
{
    touch(TouchPhase::began, on);
    touch(TouchPhase::moved, off);
    EXPECT_EQ(log, "down up ");
    touch(TouchPhase::ended, on);
    EXPECT_EQ(log, "down up up ");
    log.clear();
    helper->doClick = false;
    tap(on);
    EXPECT_EQ(log, "triggered ");
    touch(TouchPhase::began, on);
    touch(TouchPhase::ended, on, true);
    EXPECT_EQ(log, "triggered ") << "a cancelled touch does not trigger";
}

TEST_F(JumpWithHintHelperTest, ignoresInputWhenDisabled)
{
    touch(TouchPhase::began, on);
    wait(0.05);
    helper->setEnabled(false, true);
    EXPECT_EQ(owner->scale(), 1);
    wait(1);
    EXPECT_EQ(owner->scale(), 1);
    log.clear();
    touch(TouchPhase::ended, on);
    tap(on);
    EXPECT_EQ(log, "");
}

TEST_F(JumpWithHintHelperTest, requestsHintAfterHoverDelay)
{
    HeldTime time;
    helper->doClick = false;
    helper->showDelay = 500;
    helper->setHintData(make<Object>());
    touch(TouchPhase::hover, on);
    time.pass(300);
    timers.run();
    touch(TouchPhase::hover, off);
    EXPECT_EQ(log, "end ");
    time.pass(300);
    timers.run();
    EXPECT_EQ(log, "end ");
    touch(TouchPhase::hover, on);
    time.pass(500);
    timers.run();
    helper->setHintData(make<Object>());
    EXPECT_EQ(log, "end start change ");
}

}
