// How long to wait before what has failed is tried again.
#pragma once

class RetryBackoff {
public:
    /// In seconds: not at all, unless the same cause is back at once. Then it grows from 1 to 30.
    double next(std::string_view cause);

private:
    std::string cause_;
    double pause_ = 0;
    std::int64_t lastTry_ = 0; // milliseconds of the process
};
