// Exponential backoff for retries.
#pragma once

class RetryBackoff {
public:
    /// Returns the retry delay in seconds: 0 at first, then doubling from 1 to 30 while the same cause recurs within
    /// ten seconds of the retry.
    double next(std::string_view cause);

private:
    std::string cause_;
    double pause_ = 0;
    std::int64_t lastTry_ = 0; // uptime in milliseconds
};
