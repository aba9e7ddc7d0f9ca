// The host's random generator. A seed always gives the same rounds, independently of the client's generator.
#pragma once
#include "runtime/core/random.h"

namespace host {

class Dice {
public:
    /// 0 picks a random seed.
    explicit Dice(std::uint32_t seed) : numbers_(seed ? seed : std::uint32_t(1 + randomDouble() * 2147483645))
    {
    }

    /// Returns a number from 0 to count - 1.
    int below(std::size_t count) { return std::min(int(numbers_.next() * double(count)), int(count) - 1); }
    int between(int first, int last) { return first + below(std::size_t(last - first + 1)); }

    template <class List>
    void shuffle(List& list)
    {
        for (std::size_t left = std::size(list); left > 1; --left)
            std::swap(list[left - 1], list[std::size_t(below(left))]);
    }

    /// Picks a row at random, weighted by its weight().
    template <class List>
    const auto& pick(const List& rows)
    {
        double total = 0;
        for (const auto& row : rows)
            total += row.weight();
        double left = numbers_.next() * total;
        for (const auto& row : rows)
            if ((left -= row.weight()) < 0)
                return row;
        return *std::prev(rows.end());
    }

private:
    ParkMiller numbers_;
};

}
