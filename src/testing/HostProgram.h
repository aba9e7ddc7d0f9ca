// For benchmarks that play with a host.
#pragma once
#include "runtime/core/Clock.h"
#include "runtime/core/Phase.h"
#include "runtime/core/Timers.h"
#include "runtime/core/shared.h"
#include "runtime/storage/files.h"

#include <csignal>

/// A program of its own, so that its work does not count.
class HostProgram {
public:
    explicit HostProgram(const std::string& dataFolder)
        : output_(
              popen(("echo $$; exec " + programFolder() + "bingo_host --data " + dataFolder).c_str(), "r"))
    {
        std::array<char, 64> text{};
        if (!output_ || std::fscanf(output_, "%d %63s", &process_, text.data()) != 2)
            throw std::runtime_error("The host does not start");
        address = text.data();
    }

    ~HostProgram()
    {
        kill(process_, SIGTERM);
        pclose(output_);
    }

    std::string address;

private:
    std::FILE* output_;
    int process_ = 0;
};

/// What comes then finds nothing but the files on the device, like a new process.
inline void endRun()
{
    releaseShared();
    animationClock = pulseClock = {};
    timers = {};
    arrivals = {};
    Object::sweep();
}
