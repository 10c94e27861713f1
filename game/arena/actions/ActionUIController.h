#pragma once

#include "engine/scene/Component.h"
#include "game/arena/troopers/TrooperData.h"
#include "game/common/indicators/IIndicatorService.h"

namespace Veskar::Mirel::Game::Interactables {

class ActionDisplay;
class ActionItem;
class ActionItemIndicator;

/// What actions need to know of the squad.
struct ISquadRoster {
    virtual ~ISquadRoster() = default;
    virtual bool Contains(const TrooperData& kind) const = 0;
};

enum class ActionUIState { None, Available, Unavailable, Progress };

/// While an action waits, the hero who comes near sees which trooper it needs; while it is worked, how much is left.
class ActionUIController final : public Component {
public:
    /// Both services outlive it. Without a squad the icon stays locked; without indicators there is none.
    void Initialise(ActionItem& action, float uiActivationDistance, const ISquadRoster* squadService,
                    IIndicatorService* indicatorService);

    /// When the action has taken its place, and when it leaves it.
    void Activate();
    void Deactivate();

    void OnFrame() override;

private:
    ActionUIState DueState() const;
    void SetState(ActionUIState state);

    Ref<ActionItem> _action;
    Ref<ActionDisplay> _actionDisplay;
    Ref<ActionItemIndicator> _actionItemIndicator;
    const ISquadRoster* _squadService = nullptr;
    IIndicatorService* _indicatorService = nullptr;
    float _uiActivationDistance = 0;
    ActionUIState _actionUIState = ActionUIState::None;  // None: not activated
};

}  // namespace Veskar::Mirel::Game::Interactables
