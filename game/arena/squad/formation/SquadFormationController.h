#pragma once

// The places of the troopers around the hero. The formation follows him every frame, and turns to the joystick's
// heading once that has held for a while; beside a wall it draws closer. Each trooper takes one slot, and his death
// gives it back.

#include <vector>

#include "engine/assets/Asset.h"
#include "engine/scene/SceneObject.h"
#include "game/arena/troopers/FollowTransformMoverData.h"
#include "game/common/view/IViewBoundsProvider.h"

namespace Veskar::Core::Template::Joystick {
class InputVariable;
}

namespace Veskar::Mirel::Game::Squads {

struct FormationSlot final : Component {
    void OnWake() override { Place = GetTransform().LocalPosition(); }

    FormationSlotType SlotType = FormationSlotType::Aggresive;
    Vector3 Place;  // in the formation, where no wall is near

    ORVANE_MEMBERS(FormationSlot, (), SlotType)
};

/// All of it is about the free slots.
struct ISlotProvider {
    virtual ~ISlotProvider() = default;
    /// Takes the last that fits; null when none does.
    virtual FormationSlot* GetSlot(FormationSlotType type) = 0;
    virtual bool DoesSlotExist(FormationSlotType type) const = 0;
    virtual bool AnyAvailableSlots() const = 0;
    /// Gives one back. It is the next to be taken.
    virtual void AddSlot(FormationSlot& slot) = 0;
};

class SquadFormationController final : public Component, public ISlotProvider {
public:
    /// Frees all slots.
    void Initialise(Transform& player, const IViewBoundsProvider& view);

    FormationSlot* GetSlot(FormationSlotType type) override;
    bool DoesSlotExist(FormationSlotType type) const override;
    bool AnyAvailableSlots() const override { return !_transformSlots.empty(); }
    void AddSlot(FormationSlot& slot) override { _transformSlots.emplace_back(slot); }

    void OnFrame() override;

private:
    void TurnTo(Vector3 heading);
    void ArrangeSlots();

    std::vector<Ref<FormationSlot>> _slots;
    Core::Template::Joystick::InputVariable* _inputVariable = nullptr;
    float _angleTolerance = 30;   // degrees from which a heading is a new one
    float _timeTolerance = 0.5f;  // seconds that it has to hold

    Ref<Transform> _player;
    const IViewBoundsProvider* _view = nullptr;
    std::vector<Ref<FormationSlot>> _transformSlots;  // the free ones
    Vector3 _cachedInput;
    float _timer = 0;
    bool _directionChanged = false;

    ORVANE_MEMBERS(SquadFormationController, (), _slots, _inputVariable, _angleTolerance, _timeTolerance)
};

struct SquadFormationData : Asset {
    static constexpr const char* ResourcePath = "Data/Squads/Squad_Formation_Data";

    SquadFormationController* Formation = nullptr;  // of a template

    ORVANE_MEMBERS(SquadFormationData, (Asset), Formation)
};

}  // namespace Veskar::Mirel::Game::Squads
