// Runs the host as a separate process, for benchmarks.
#pragma once
#include "runtime/core/Clock.h"
#include "runtime/core/Phase.h"
#include "runtime/core/Timers.h"
#include "runtime/core/shared.h"
#include "runtime/device/Device.h"
#include "runtime/storage/files.h"

#include <csignal>
#include <filesystem>

/// Starts the host in its own process, so that its CPU time is not measured, and resets the global `device`
/// to connect to it.
class HostProgram {
public:
    HostProgram()
    {
        std::filesystem::remove_all(folder_);
        output_ = popen(
            ("echo $$; exec " + programFolder() + "bingo_host --data " + folder_ + "host/").c_str(), "r");
        std::array<char, 64> address{};
        if (!output_ || std::fscanf(output_, "%d %63s", &process_, address.data()) != 2)
            throw std::runtime_error("The host does not start");
        device = Device();
        device.host = address.data();
        device.dataFolder = folder_;
    }

    ~HostProgram()
    {
        device = before_;
        kill(process_, SIGTERM);
        pclose(output_);
        std::filesystem::remove_all(folder_);
    }

private:
    const std::string folder_ = std::filesystem::temp_directory_path() / "bingo-benchmark/";
    const Device before_ = device;
    std::FILE* output_ = nullptr;
    int process_ = 0;
};

/// Resets all in-memory state, as if the process had been restarted.
inline void endRun()
{
    releaseShared();
    animationClock = pulseClock = {};
    timers = {};
    arrivals = {};
    Object::sweep();
}
