/*
 * Checks the order and pace of work spread over frames, and the results of the compression worker.
 * The scheduling tests run on simulated time and record calls and frames in one string. The worker
 * tests wait for real answers instead.
 */
#include "game/core/BackgroundThreadManager.h"
#include "game/core/WorkerManager.h"
#include "runtime/core/Clock.h"
#include "runtime/core/time.h"
#include "testing/DeviceTest.h"
#include "testing/waitUntil.h"

namespace {

class BackgroundThreadManagerTest : public testing::Test {
protected:
    Callback<> noting(const std::string& name)
    {
        // Each call pretends to take 4 ms, which is what uses up the frame's budget.
        return always([this, name] {
            events_ += name;
            time_.pass(4);
        });
    }

    /// Runs frames of 20 ms and returns the calls made, with a slash after each frame.
    std::string frames(int count)
    {
        for (; count > 0; --count) {
            time_.pass(20);
            animationClock.advance(0.02);
            events_ += "/";
        }
        return events_;
    }

    HeldTime time_;
    std::string events_;
    Ref<BackgroundThreadManager> work_ = make<BackgroundThreadManager>();
};

TEST_F(BackgroundThreadManagerTest, runsOneCallPerFrameByPriority)
{
    time_.pass(1000);
    for (const char* name : {"t", "u"})
        work_->addTimingPriorityFunction(noting(name));
    work_->addBackgroundFunction(noting("l"));
    for (const char* name : {"a", "b"})
        work_->addNormalPriorityFunction(noting(name));
    // After "t", the next frame begins only 20 ms later and stays empty; the one after that is
    // late enough for "u".
    EXPECT_EQ(frames(7), "a/b/l/t//u//") << "timing calls are at least 30 ms apart";
}

TEST_F(BackgroundThreadManagerTest, blockingLoadRaisesBudgetTo10Milliseconds)
{
    time_.pass(1000);
    work_->addBackgroundFunction(noting("l"));
    for (const char* name : {"a", "b", "c", "d"})
        work_->addNormalPriorityFunction(noting(name));
    work_->setBudgetForBlockingLoad();
    // After two calls, 8 of the 10 ms are spent, so a third may still start. It ends at 12 ms, and
    // "d" has to wait.
    EXPECT_EQ(frames(1), "abc/");
    work_->setNormalBudget();
    EXPECT_EQ(frames(2), "abc/d/l/");
}

using WorkerManagerTest = DeviceTest;

TEST_F(WorkerManagerTest, eachJobGetsItsResultAndFailureGivesEmptyBytes)
{
    const auto worker = make<WorkerManager>();
    std::vector<std::string> answers;
    const auto keep = always([&answers](const std::string& bytes) { answers.push_back(bytes); });
    worker->deflateByteArray("first", keep);
    worker->deflateByteArray("second", keep);
    worker->inflateByteArray("damaged", keep);
    ASSERT_TRUE(waitUntil([&] { return answers.size() == 3; }));
    EXPECT_EQ(answers[2], "");
    // The first two answers are the compressed texts, provided that answers arrive in request
    // order. Joining the restored texts checks the order again.
    worker->inflateByteArray(answers[0], keep);
    worker->inflateByteArray(answers[1], keep);
    ASSERT_TRUE(waitUntil([&] { return answers.size() == 5; }));
    EXPECT_EQ(answers[3] + answers[4], "firstsecond");

    // Managers created from here on belong to the web edition and get no worker.
    start(Edition::canvas);
    EXPECT_FALSE(make<WorkerManager>()->isEnabled()) << "the web build has no cache to compress";
}

}
