// CPU time for measurements. Unlike wall time, it hardly depends on the load of the machine.
#pragma once
#include <ctime>

/// Returns the CPU time that the calling thread has used.
inline double processorMilliseconds()
{
    timespec time{};
    clock_gettime(CLOCK_THREAD_CPUTIME_ID, &time);
    return double(time.tv_sec) * 1000 + double(time.tv_nsec) * 1e-6;
}
