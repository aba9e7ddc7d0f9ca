#include "game/core/CommandSet.h"

namespace {

/// A command that finishes when the test says so, or immediately.
struct Step : CommandBase {
    explicit Step(bool atOnce = false) : atOnce(atOnce) { }

    void startExecution() override
    {
        ++starts;
        if (atOnce)
            finish();
    }

    using CommandBase::fail;
    using CommandBase::finish;
    using CommandBase::updateProgress;
    bool atOnce;
    int starts = 0;
};

struct CommandTest : testing::Test {
    /// Returns a callback that records the letter.
    CommandBase::Outcome note(char letter)
    {
        return always([this, letter] { events += letter; });
    }

    std::string take() { return std::exchange(events, {}); }

    std::string events;
};

TEST_F(CommandTest, callsNewestCallbackFirstAndStaysAliveWhileRunning)
{
    Weak<Step> step;
    {
        const auto made = make<Step>();
        step = made;
        made->execute(note('a'), note('e'))->addCompleteCallback(note('b'));
    }
    Object::sweep();
    ASSERT_TRUE(step);
    step->finish();
    EXPECT_EQ(take(), "ba");
    EXPECT_FALSE(step) << "a finished command is freed";
}

// A callback added after the command has ended runs immediately or never.
TEST_F(CommandTest, lateCallbacksRunOnlyForMatchingResult)
{
    const auto late = [this](Step& step) {
        step.addCompleteCallback(note('c'));
        step.addErrorCallback(note('e'));
        step.addProgressCallback(always([this] { events += 'p'; }));
        return take();
    };
    const auto finished = make<Step>(), failed = make<Step>(), both = make<Step>();
    finished->finish();
    EXPECT_EQ(late(*finished), "cp");
    failed->fail();
    EXPECT_EQ(late(*failed), "ep");
    both->execute(note('c'));
    both->fail();
    EXPECT_EQ(take(), "");
    both->setFinishOnFail(true);
    EXPECT_EQ(take(), "c") << "the failure counts as finishing after all";
    EXPECT_EQ(late(*both), "cep");
}

TEST_F(CommandTest, stoppedCommandCallsNoCallbacks)
{
    const auto step = make<Step>();
    step->execute(note('c'), note('e'));
    step->stop();
    step->finish();
    EXPECT_EQ(take(), "");
}

TEST_F(CommandTest, runsASequenceAndReportsItsProgress)
{
    std::vector<double> progress;
    const auto second = make<Step>(), third = make<Step>();
    const auto sequence = make<SequentialCommandSet>();
    sequence->addCommandToSet(make<Step>(true)->addCompleteCallback(note('1')))
        ->addCommandToSet(second->addCompleteCallback(note('2')))
        ->addCommandToSet(third);
    sequence->addProgressCallback(always([&](CommandBase*, double value) { progress.push_back(value); }));
    sequence->execute(note('c'));
    EXPECT_EQ(second->starts, 1);
    EXPECT_EQ(third->starts, 0);
    second->finish();
    EXPECT_EQ(third->starts, 1);
    third->finish();
    EXPECT_EQ(take(), "12c");
    EXPECT_EQ(progress, (std::vector{1 / 3.0, 2 / 3.0, 1.0, 1.0}));
}

TEST_F(CommandTest, emptySetFinishesImmediately)
{
    make<SequentialCommandSet>()->execute(note('s'));
    make<ParallelCommandSet>()->execute(note('p'));
    EXPECT_EQ(take(), "sp");
}

TEST_F(CommandTest, setFailsOnceWhenRequiredMemberFails)
{
    const auto bad = make<Step>(), forgiven = make<Step>(), good = make<Step>();
    forgiven->setFinishOnFail(true);
    const auto set = make<ParallelCommandSet>();
    set->addCommandToSet(bad)->addCommandToSet(forgiven)->addCommandToSet(good);
    set->execute(note('c'), note('e'));
    forgiven->fail();
    EXPECT_EQ(take(), "");
    bad->fail();
    EXPECT_EQ(take(), "e");
    good->finish();
    EXPECT_EQ(take(), "") << "the others continue, but the set calls no more callbacks";
}

}
