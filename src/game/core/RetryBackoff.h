// Exponential backoff for retries.
#pragma once

class RetryBackoff {
public:
    /// Returns how many seconds to wait before retrying after a failure with this cause: 0 the first time. If the same
    /// cause recurs within ten seconds of the retry, the wait becomes 1 second, and then doubles each time up to 30.
    double next(std::string_view cause);

private:
    std::string cause_;
    double pause_ = 0;
    std::int64_t lastTry_ = 0; // uptime in milliseconds
};
