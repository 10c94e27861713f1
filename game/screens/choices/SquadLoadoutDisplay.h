#pragma once

#include "engine/scene/SceneObject.h"
#include "engine/ui/Picture.h"
#include "game/arena/troopers/TrooperData.h"

namespace Veskar::Mirel::Game {

/// One cell of a strip that shows the squad.
class SquadLoadoutDisplay final : public Component {
public:
    void Set(const TrooperData& trooper) {
        _icon->SetSprite(trooper.MiniatureIcon);
        _icon->GetObject().SetActive(true);
    }
    void SetEmpty() { _icon->GetObject().SetActive(false); }

private:
    Ref<Picture> _icon;

    ORVANE_MEMBERS(SquadLoadoutDisplay, (), _icon)
};

}  // namespace Veskar::Mirel::Game
