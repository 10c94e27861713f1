#pragma once

// Builds the objects of the drops' pools:
//
//     items.For<DropData>([&](DropData& data) { return dropBuilder.Build(data, dropSpawner); });

#include "game/combat/drops/DropProviders.h"

namespace Veskar::Mirel::Game::Drops::Builder {

struct IDropFactory {
    virtual ~IDropFactory() = default;
    /// Throws `ArgumentOutOfRangeError` for a class of data that it does not know.
    virtual std::shared_ptr<IDroppableProvider> GetProvider(DropData& dropData, const DropSpawner& dropSpawner) = 0;
};

class DropBuilder {
public:
    explicit DropBuilder(std::shared_ptr<IDropFactory> dropFactory) : _dropFactory(std::move(dropFactory)) {}

    /// A crate keeps a copy of the spawner, for its content.
    DroppableController* Build(DropData& data, const DropSpawner& dropSpawner) const {
        return _dropFactory->GetProvider(data, dropSpawner)->Spawn(k_unreachablePosition);
    }

private:
    static constexpr Vector3 k_unreachablePosition{-100000, -100000, -10000};

    std::shared_ptr<IDropFactory> _dropFactory;
};

}  // namespace Veskar::Mirel::Game::Drops::Builder

namespace Veskar::Mirel::Game {
using Drops::Builder::DropBuilder;
}
