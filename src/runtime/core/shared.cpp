#include "runtime/core/shared.h"

#include "runtime/core/Resettable.h"

namespace {

std::vector<void (*)()> releases;

}

void detail::releaseLater(void (*release)())
{
    releases.push_back(release);
}

void releaseShared()
{
    resetStatics();
    while (!releases.empty()) {
        const auto release = releases.back();
        releases.pop_back();
        release();
    }
}
