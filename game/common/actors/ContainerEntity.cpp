#include "game/common/actors/ContainerEntity.h"

namespace Veskar::Mirel::Game {

void ContainerEntity::Initialise(std::function<void()> onEnabled, std::function<void()> onDisabled) {
    _onEnabledCallback = std::move(onEnabled);
    _onDisabledCallback = std::move(onDisabled);
}

void ContainerEntity::OnEnabled() {
    if (_onEnabledCallback) _onEnabledCallback();
    for (const OperationCall& call : _onSpawned) call.Invoke();
}

void ContainerEntity::OnDisabled() {
    if (_onDisabledCallback) _onDisabledCallback();
    for (const OperationCall& call : _onDestroyed) call.Invoke();
}

}  // namespace Veskar::Mirel::Game
