// A parallel for loop.
#pragma once
#include <algorithm>
#include <atomic>
#include <thread>
#include <vector>

/// Runs work(i) for each i below count. The work must not throw.
template <class Work>
void parallel(std::size_t count, Work work)
{
    std::atomic<std::size_t> next = 0;
    std::vector<std::jthread> threads;
    for (std::size_t i = 0;
        i < std::min<std::size_t>(count, std::max(1u, std::thread::hardware_concurrency())); ++i)
        threads.emplace_back([&] {
            for (std::size_t job; (job = next++) < count;)
                work(job);
        });
}
