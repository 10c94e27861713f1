#pragma once

#include "game/arena/timeline/Neighbours.h"
#include "game/common/toasts/ToastDisplays.h"

namespace Veskar::Mirel::Game {

/// The silent toast that an objective makes for itself, and destroys when the message's time is up.
class ObjectiveMessageDisplay final : public ObjectiveToastDisplay, public IObjectiveMessageDisplay {
public:
    void Initialise(const Objectives::ObjectiveMessageData& message) override;

    ORVANE_MEMBERS(ObjectiveMessageDisplay, (ObjectiveToastDisplay))
};

}  // namespace Veskar::Mirel::Game
