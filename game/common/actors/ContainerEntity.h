#pragma once

#include <functional>
#include <vector>

#include "engine/scene/Component.h"
#include "engine/scene/Operations.h"

namespace Veskar::Mirel::Game {

/// Tells its builder, and then those whom the template names, whenever the object is shown or hidden. That is how a
/// pooled actor enters and leaves the registries.
class ContainerEntity final : public Component {
public:
    /// Counts from the next change on.
    void Initialise(std::function<void()> onEnabled, std::function<void()> onDisabled);

    void OnEnabled() override;
    void OnDisabled() override;

private:
    std::function<void()> _onEnabledCallback;
    std::function<void()> _onDisabledCallback;
    std::vector<OperationCall> _onSpawned;
    std::vector<OperationCall> _onDestroyed;

    ORVANE_MEMBERS(ContainerEntity, (), _onSpawned, _onDestroyed)
};

}  // namespace Veskar::Mirel::Game
