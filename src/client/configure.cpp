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
        deployment = Deployment::read(options.deploymentFile);
    if (!options.verbose)
        printOnlyProblems();
}
