#include "game/arena/squad/formation/SquadFormationController.h"

#include <algorithm>

#include "engine/base/Clock.h"
#include "engine/base/Log.h"
#include "player/joystick/InputVariable.h"

namespace Veskar::Mirel::Game::Squads {
namespace {

auto SlotOfType(FormationSlotType type) {
    return [type](const Ref<FormationSlot>& slot) {
        return slot && (type == FormationSlotType::Undefined || slot->SlotType == type);
    };
}

}  // namespace

void SquadFormationController::Initialise(Transform& player, const IViewBoundsProvider& view) {
    _player = player;
    _view = &view;
    _transformSlots = _slots;
    _cachedInput = GetTransform().Forward();
    GetTransform().SetPosition(player.Position());
}

FormationSlot* SquadFormationController::GetSlot(FormationSlotType type) {
    const auto last = std::find_if(_transformSlots.rbegin(), _transformSlots.rend(), SlotOfType(type));
    if (last == _transformSlots.rend()) {
        Log::Info("No more slots!");
        return nullptr;
    }
    FormationSlot* slot = last->Get();
    _transformSlots.erase(std::next(last).base());
    return slot;
}

bool SquadFormationController::DoesSlotExist(FormationSlotType type) const {
    return std::ranges::any_of(_transformSlots, SlotOfType(type));
}

void SquadFormationController::OnFrame() {
    if (!_player) return;
    GetTransform().SetPosition(_player->Position());
    if (const Vector3 stick = _inputVariable->Value(); !stick.IsZero()) TurnTo(Vector3::FromXZ(stick.XY()));
    ArrangeSlots();
}

void SquadFormationController::ArrangeSlots() {
    const Walls walls = _view->GetWalls();
    for (const Ref<FormationSlot>& slot : _slots)
        if (slot) slot->GetTransform().SetPosition(walls.Keep(GetTransform().PointToWorld(slot->Place)));
}

void SquadFormationController::TurnTo(Vector3 heading) {
    const float angle = Angle(_cachedInput, heading);
    if (angle > _angleTolerance) {
        _cachedInput = heading;
        _directionChanged = true;
        _timer = 0;
    }
    if (angle < _angleTolerance) _timer += Clock::FrameTime();
    if (_timer > _timeTolerance && std::exchange(_directionChanged, false)) GetTransform().SetForward(_cachedInput);
}

}  // namespace Veskar::Mirel::Game::Squads
