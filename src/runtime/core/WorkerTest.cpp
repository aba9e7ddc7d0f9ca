#include "runtime/core/Worker.h"

namespace {

class WorkerTest : public testing::TestWithParam<int> { };

INSTANTIATE_TEST_SUITE_P(Threads, WorkerTest, testing::Values(1, 4));

TEST_P(WorkerTest, deliversResultsInOrderEvenIfAJobThrows)
{
    const auto worker = make<Worker>(GetParam());
    std::string heard;
    const auto hear = [&heard](const Outcome<int>& outcome) {
        heard += outcome.value ? std::to_string(*outcome.value) : outcome.error;
    };
    worker->run([] {
        std::this_thread::sleep_for(
            std::chrono::milliseconds(20)); // with several threads, the others end first
        return 1;
    }, always(hear));
    worker->run([]() -> int { throw std::runtime_error("x"); }, always(hear));
    {
        const auto gone = make<Object>();
        worker->run([] { return 2; }, {gone, hear});
    }
    worker->run([] { return 3; }, always(hear));
    EXPECT_EQ(heard, "") << "nothing arrives in the middle of a frame";
    worker->finish();
    EXPECT_EQ(heard, "1x3") << "a destroyed owner gets no callback";
}

}
