// HTTP as far as a loopback server needs it.
#pragma once

namespace host {

struct HttpRequest {
    std::string method, path;
    std::map<std::string, std::string, std::less<>> query;
    std::string body;
};

struct HttpReply {
    int status = 200;
    std::string type = "application/json";
    std::string body;
    std::int64_t delay = 0; // milliseconds until it is sent
};

/// Takes the first request off what has arrived; none until it is whole. Throws std::invalid_argument for what is no
/// request. `expectsContinue` tells that the caller sends the body only when told to go on.
std::optional<HttpRequest> takeRequest(std::string& arrived, bool& expectsContinue);
std::string toText(const HttpReply& reply);

}
