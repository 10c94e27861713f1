#include "engine/physics/PhysicsSettings.h"

#include "engine/assets/Assets.h"
#include "engine/base/Log.h"
#include "engine/physics/Physics.h"

namespace Orvane {

void PhysicsSettings::ApplyAuthored() {
    if (const auto* settings = Assets::Load<PhysicsSettings>(AssetPath)) settings->Apply();
}

void PhysicsSettings::Apply() const {
    Physics::SetGravity(Gravity);
    if (std::ssize(Layers) > Layers::Count) Log::Warning(Path() + ": only the first 32 layers count");
    Layers::SetNames(Layers);

    const auto find = [&](const std::string& name) {
        const int layer = Layers::Find(name);
        if (layer == Layers::None) Log::Warning(Path() + ": unknown layer \"" + name + "\"");
        return layer;
    };
    for (int layer = 0; layer < Layers::Count; ++layer) {
        for (int other = 0; other <= layer; ++other) Physics::SetLayersMeet(layer, other, true);
    }
    for (const auto& [name, otherNames] : NeverMeet) {
        const int layer = find(name);
        for (const std::string& otherName : otherNames) {
            const int other = find(otherName);
            if (layer != Layers::None && other != Layers::None) Physics::SetLayersMeet(layer, other, false);
        }
    }
}

}  // namespace Orvane
