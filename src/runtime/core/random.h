// Random numbers.
#pragma once

/// Returns a random number in [0, 1).
double randomDouble();
/// Returns a random integer from 0 to count - 1.
int randomIndex(std::size_t count);
/// Overrides the source of randomDouble() in tests. An empty function restores the default.
extern std::function<double()> randomSource;

/// Returns cryptographically secure random bytes, for keys and passwords.
std::string secretBytes(std::size_t count);

/// Shuffles uniformly (Fisher-Yates).
template <class List>
void shuffle(List& list)
{
    for (std::size_t left = std::size(list); left > 1; --left)
        std::swap(list[left - 1], list[std::size_t(randomIndex(left))]);
}

/// A generator that gives the same sequence for the same seed on every machine. Used, for example, to draw the contents
/// of a chest from the chest's seed.
class ParkMiller {
public:
    explicit ParkMiller(std::uint32_t seed) : state_(seed) { }

    /// Returns a number between 0 and 1; always 0 for a seed of 0.
    double next()
    {
        state_ = std::uint32_t(std::uint64_t(state_) * 16807 % modulus);
        return double(state_) / modulus;
    }

private:
    static constexpr std::uint32_t modulus = 2147483647;
    std::uint32_t state_;
};
