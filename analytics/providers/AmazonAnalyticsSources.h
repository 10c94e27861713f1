#pragma once

// Where a batched event gets its time and its id.

#include <random>
#include <string>

#include "engine/base/Clock.h"
#include "engine/base/Random.h"

namespace Veskar::Core::Analytics {

struct IAmazonAnalyticsTimeProvider {
    virtual ~IAmazonAnalyticsTimeProvider() = default;

    virtual DateTime UtcNow() const = 0;
};

struct BaseTimeProvider final : IAmazonAnalyticsTimeProvider {
    DateTime UtcNow() const override { return Clock::UtcNow(); }
};

struct IAmazonAnalyticsUniqueIdProvider {
    virtual ~IAmazonAnalyticsUniqueIdProvider() = default;

    virtual std::string UniqueId() = 0;
};

class BaseUniqueIdProvider final : public IAmazonAnalyticsUniqueIdProvider {
public:
    std::string UniqueId() override { return _random.NewId(); }

private:
    // Not from the run's seed: stored ids must differ from those of the next start.
    RandomGenerator _random{std::uint64_t{std::random_device()()} << 32 | std::random_device()()};
};

}  // namespace Veskar::Core::Analytics
