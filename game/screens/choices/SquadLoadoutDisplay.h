#pragma once

#include "engine/base/OrderedMap.h"
#include "engine/scene/SceneObject.h"
#include "engine/ui/Picture.h"
#include "game/arena/troopers/TrooperData.h"

namespace Veskar::Mirel::Game {

/// One cell of a strip that shows the squad.
class SquadLoadoutDisplay final : public Component {
public:
    void Set(const TrooperData& trooper) {
        _icon->SetSprite(trooper.MiniatureIcon);
        _backdrop->SetSprite(_backdrops[trooper.SquadClassType]);
        _backdrop->GetObject().SetActive(true);
    }
    void SetEmpty() { _backdrop->GetObject().SetActive(false); }

private:
    Ref<Picture> _icon;  // a child of the next
    Ref<Picture> _backdrop;
    OrderedMap<Squads::SquadClassType, Sprite*> _backdrops;

    ORVANE_MEMBERS(SquadLoadoutDisplay, (), _icon, _backdrop, _backdrops)
};

}  // namespace Veskar::Mirel::Game
