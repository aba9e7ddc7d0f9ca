// The addresses, ids and keys that tie the client to one set of servers. See docs/deployment.md.
#pragma once
#include "protocol/records.h"

/// The defaults are those of the local host. An empty address stands for the local host's, which Constants fills in.
struct Deployment {
    /// Reads a deployment file. Throws std::runtime_error with a message that names the file and the key at fault.
    static Deployment read(const std::string& path);

    // Folders, ending in a slash
    std::string primaryStaticHost, secondaryStaticHost, tertiaryStaticHost;
    std::string assetsUrl, avatarsUrl;
    // Services, without a slash at the end
    std::string analyticsHost, collectHost, socialHost;
    /// A PEM file of certificates to trust besides those of the system, or empty.
    std::string trustedCertificates;

    std::string socialAppId = "1000000000000001", socialAppIdDev = "1000000000000002";
    std::string appleId = "1000000001";
    std::string attributionKey = "LocalAttributionKey001";
    std::map<std::string, std::string> analyticsIds{{"android", "1"}, {"amazon", "2"}, {"ios", "3"},
        {"fb", "4"}, {"androidDev", "5"}, {"amazonDev", "6"}, {"iosDev", "7"}, {"fbDev", "8"}};
    std::string collectKey = "10000000000000000000000000000001";
    std::string collectKeyDev = "10000000000000000000000000000002";

    std::string supportAddress = "support@pellora.example";
    std::string helpCentreUrl = "https://pellora.example/help";
    std::string fanPageUrl = "https://social.example/pellora-bingo";

    /// The version of the mobile editions.
    std::string appVersion = "1.10.0";
    std::string adminAccessLevel = "DEVELOPER";
    protocol::CheckSumKey checkSumKey;
};

/// Set by the program when it starts.
extern Deployment deployment;
