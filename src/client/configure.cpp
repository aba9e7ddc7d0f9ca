#include "client/configure.h"

#include "game/core/Deployment.h"
#include "runtime/core/log.h"
#include "runtime/device/Device.h"

namespace {

void printOnlyProblems()
{
    logSink = [print = logSink](std::string_view text, std::string_view level) {
        if (level != "INFO" && level != "FINER" && level != "DEBUG")
            print(text, level);
    };
}

}

void configure(const StartOptions& options)
{
    device = Device(options);
    device.requireDataFolder();
    if (!options.deploymentFile.empty())
        applyDeployment([&] { deployment = Deployment::read(options.deploymentFile); });
    if (!options.verbose)
        printOnlyProblems();
}

void applyDeployment(const std::function<void()>& step)
try {
    step();
} catch (const std::runtime_error& error) {
    logLine(error.what(), "ERROR");
    // As start.js says if a file is missing
    throw std::runtime_error("The game could not be loaded. Please check your internet connection.");
}
