#pragma once

#include "engine/scene/Scenes.h"

namespace Orvane {

/// The scene "Menu" is the file `assets/Scenes/Menu.json`, read anew for every load. "Template.h" tells its form.
class AuthoredScenes final : public ISceneSource {
public:
    bool Has(const std::string& name) override;
    void Read(const std::string& name, SceneObject& holder) override;
};

}  // namespace Orvane
