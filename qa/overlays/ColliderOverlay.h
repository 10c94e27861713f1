#pragma once

// Shows every collider as a translucent shape above the scene. The service looks for new ones once a game second; a
// shape is a child of its collider's object, and has the size that the collider had when it was found.

#include <vector>

#include "engine/physics/Collider.h"
#include "engine/render/Material.h"
#include "framework/locator/ServiceManager.h"

namespace Veskar::QATools::Components {

/// Owns the shapes of the colliders on its object.
class RuntimeColliderRenderer final : public Component {
public:
    void Init(Material& material);
    void OnDestroyed() override;

private:
    void AddShape(const Collider& collider, Material& material);

    std::vector<Ref<SceneObject>> _spawnedObjects;

    ORVANE_MEMBERS(RuntimeColliderRenderer, (), _spawnedObjects)
};

}  // namespace Veskar::QATools::Components

namespace Veskar::QATools::Services {

class RuntimeColliderRendererService final : public Core::Services::IService {
public:
    RuntimeColliderRendererService();

    bool Enabled() const { return _enabled; }
    /// Off takes all shapes away, also those of what lies in a pool.
    void SetEnabled(bool enabled);

    void HandleUpdate(float deltaTime) override;

private:
    static constexpr float k_secondsBetweenUpdates = 1;

    void Refresh();

    Material& _lineMaterial;
    float _timeToNextUpdate = 0;
    bool _enabled = false;
};

}  // namespace Veskar::QATools::Services
