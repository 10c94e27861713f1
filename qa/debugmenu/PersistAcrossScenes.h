#pragma once

#include "engine/reflect/Members.h"
#include "engine/scene/SceneObject.h"

namespace Veskar::DebugMenuFramework::Utils {

class PersistAcrossScenes : public Component {
public:
    void OnWake() override { GetObject().SurviveSceneLoads(); }

    ORVANE_MEMBERS(PersistAcrossScenes, ())
};

}  // namespace Veskar::DebugMenuFramework::Utils
