#include "runtime/device/Device.h"

#include <fstream>
#include <unistd.h>

std::int64_t Device::memoryInUse()
{
    std::int64_t all = 0, resident = 0;
    std::ifstream("/proc/self/statm") >> all >> resident;
    return resident * sysconf(_SC_PAGESIZE);
}
