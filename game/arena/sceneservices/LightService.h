#pragma once

#include "game/arena/sceneservices/LightingData.h"

namespace Veskar::Mirel::Lighting::Controller {

/// Lights the scene as an arena asks, from `Initialise` to `Dispose`. The ambient colour stays after that.
class LightService {
public:
    static constexpr const char* TemplatePath = "Prefabs/Lighting/Directional_Light";

    explicit LightService(const LightingData& lightingData) : _lightingData(lightingData) {}

    void Initialise();
    void Dispose();

    const auto& GetMaterialPropertyOverrides() const { return _lightingData.MaterialPropertyOverrides; }

private:
    const LightingData& _lightingData;
    Ref<SceneObject> _lightInstance;
};

}  // namespace Veskar::Mirel::Lighting::Controller

namespace Veskar::Mirel::Game {
using Mirel::Lighting::Controller::LightService;
}
