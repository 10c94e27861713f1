#pragma once

#include <cstdint>

#include <benchmark/benchmark.h>

namespace Orvane {

/// Counts the calls of `new` during its life and reports them as the counter "allocations", per iteration.
/// Make it just before the benchmark's loop.
class AllocationCounter {
public:
    explicit AllocationCounter(benchmark::State& state) : _state(state) {}
    ~AllocationCounter();

    std::uint64_t Count() const { return Total() - _atStart; }

    /// Of this thread, since it began.
    static std::uint64_t Total();

private:
    benchmark::State& _state;
    std::uint64_t _atStart = Total();
};

}  // namespace Orvane
