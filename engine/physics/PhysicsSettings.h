#pragma once

#include <map>
#include <string>
#include <vector>

#include "engine/assets/Asset.h"
#include "engine/base/Vector.h"

namespace Orvane {

struct PhysicsSettings : Asset {
    static constexpr const char* AssetPath = "Settings/Physics";

    Vector3 Gravity{0, -9.81f, 0};
    std::vector<std::string> Layers{"Default"};  // 32 at most; a layer's number is its place here
    /// For a layer, those that it never meets. Naming a pair one way round is enough.
    std::map<std::string, std::vector<std::string>> NeverMeet;

    /// Puts the authored settings into effect, if there are any. The world does so before it loads a scene.
    static void ApplyAuthored();
    void Apply() const;

    ORVANE_MEMBERS(PhysicsSettings, (Asset), Gravity, Layers, NeverMeet)
};

}  // namespace Orvane
