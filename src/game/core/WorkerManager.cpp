/*
 * Passes compression jobs to a worker that exists only on mobile devices. Both kinds of job go
 * through run(), which logs a failure and still answers, with an empty string. Each job owns its
 * bytes, so the caller need not keep them.
 */
#include "game/core/WorkerManager.h"

#include "game/logging/sosTrace.h"
#include "game/platform/PlatformServices.h"
#include "runtime/storage/deflate.h"

namespace {

constexpr std::size_t mostBytes = 256 << 20;

}

WorkerManager::WorkerManager()
{
    if (PlatformServices::isMobile())
        worker_ = make<Worker>();
    sosTrace(worker_ ? "WorkerManager: worker created" : "WorkerManager: workers are not supported",
        SOSLog::DEBUG);
}

void WorkerManager::deflateByteArray(std::string bytes, Answer done)
{
    run([bytes = std::move(bytes)] { return deflate(bytes); }, std::move(done));
}

void WorkerManager::inflateByteArray(std::string bytes, Answer done)
{
    run([bytes = std::move(bytes)] { return inflate(bytes, mostBytes); }, std::move(done));
}

void WorkerManager::run(std::function<std::string()> job, Answer done)
{
    // There is no null check, so callers must ask isEnabled() first.
    worker_->run(std::move(job), always([done = std::move(done)](Outcome<std::string>& outcome) {
        if (!outcome.value)
            sosTrace("The worker has failed : " + outcome.error, SOSLog::ERROR);
        // The answer takes a modifiable reference, which needs a named string even on failure.
        std::string none;
        done(outcome.value ? *outcome.value : none);
    }));
}
