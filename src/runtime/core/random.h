// Chance.
#pragma once

/// From 0 up to, but not including, 1.
double chance();
/// From 0 to count - 1.
int randomIndex(std::size_t count);
/// Where chance() takes its numbers. A test sets its own, and an empty function to go back.
extern std::function<double()> randomSource;

/// Bytes that nobody can guess, for keys and passwords.
std::string secretBytes(std::size_t count);

/// Every order is as likely as any other.
template <class List>
void shuffle(List& list)
{
    for (std::size_t left = std::size(list); left > 1; --left)
        std::swap(list[left - 1], list[std::size_t(randomIndex(left))]);
}

/// Gives the same numbers for the same seed on every machine: contents of chests are known by their seed alone.
class ParkMiller {
public:
    explicit ParkMiller(std::uint32_t seed) : state_(seed) { }

    /// Between 0 and 1. Always 0 for a seed of 0.
    double next()
    {
        state_ = std::uint32_t(std::uint64_t(state_) * 16807 % modulus);
        return double(state_) / modulus;
    }

private:
    static constexpr std::uint32_t modulus = 2147483647;
    std::uint32_t state_;
};
