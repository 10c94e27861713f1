#pragma once

#include "game/arena/actions/ActionItem.h"
#include "game/combat/drops/DropSpawner.h"
#include "game/common/actors/ContainerData.h"

namespace Orvane {
class Animator;
}

namespace Veskar::Mirel::Game::Drops::Slots {
struct TransformSlot;
}

namespace Veskar::Mirel::Game::Interactables {

struct ActionsContainerData;

struct ProgressableState final : IActionState {
    bool IsCompleted() const override { return Progression >= 1; }

    float Progression = 0;  // the share of the work that is done
};

/// Work that takes its time, begins anew with every start, and ends in a scatter of drops. Its root has an animator
/// with the state "Spawn" and the triggers "isActivated" and "isDisposed".
class Progressable : public ActionItem {
public:
    using ActionItem::Setup;

    /// The spawner outlives it.
    void Initialise(const ProgressableData& data, ActionUIController& display, IDropSpawner& dropSpawner);

    void Acquire() override;
    void Setup(const std::shared_ptr<IActionState>& state, Vector3 position) override;
    void Activate() override;
    float GetProgress() const override { return _state ? _state->Progression : 0; }
    bool IsCompleted() const override { return _state && _state->IsCompleted(); }

    /// Where the working trooper stands. Null if its template does not say.
    Drops::Slots::TransformSlot* GetTransformSlot() const { return _transformSlot.Get(); }

private:
    void OnReturning() override;
    const ProgressableData& GetData() const { return static_cast<const ProgressableData&>(*_data); }
    Routine Work();
    void SpawnDrops();

    std::shared_ptr<ProgressableState> _state;
    IDropSpawner* _dropSpawner = nullptr;
    ActionsContainerData* _actionsContainerData = nullptr;
    Ref<Animator> _animator;
    Ref<Drops::Slots::TransformSlot> _transformSlot;
};

class Quarry final : public Progressable {};
class VinesFlame final : public Progressable {};

struct ActionsContainerData : ContainerData<Progressable> {
    static constexpr const char* ResourcePath = "Variables/ActionsContainer";

    ORVANE_MEMBERS(ActionsContainerData, (Asset))
};

}  // namespace Veskar::Mirel::Game::Interactables

namespace Veskar::Mirel::Game {
using Interactables::ActionsContainerData;
using Interactables::Progressable;
}  // namespace Veskar::Mirel::Game
