#include "qa/overlays/ColliderOverlay.h"

#include "engine/assets/Require.h"
#include "engine/physics/Physics.h"
#include "engine/render/Camera.h"
#include "engine/render/FigureRenderer.h"
#include "engine/scene/Scenes.h"

namespace Veskar::QATools::Components {

void RuntimeColliderRenderer::Init(Material& material) {
    for (const Collider* collider : GetObject().GetComponents<Collider>()) AddShape(*collider, material);
}

void RuntimeColliderRenderer::AddShape(const Collider& collider, Material& material) {
    const ColliderForm form = collider.Form();
    Primitive primitive = form.Kind == ShapeKind::Sphere ? Primitive::Sphere : Primitive::Cube;
    Quaternion rotation = Quaternion::Identity();
    Vector3 scale = form.Size;

    // The plain capsule stands upright, and is 2 high.
    if (form.Kind == ShapeKind::Capsule) {
        const int axis = static_cast<int>(form.Axis);
        const float diameter = form.Size[(axis + 1) % 3];
        primitive = Primitive::Capsule;
        scale = {diameter, std::max(diameter, form.Size[axis]) / 2, diameter};
        if (form.Axis == CapsuleAxis::X) rotation = Quaternion::Euler(0, 0, 90);
        if (form.Axis == CapsuleAxis::Z) rotation = Quaternion::Euler(90, 0, 0);
    }

    SceneObject& shape = GetObject().AddChild("ColliderShape");
    shape.GetTransform().SetLocalPose(form.Centre, rotation, scale);
    shape.AddComponent<FigureRenderer>([&](FigureRenderer& it) {
        it.Primitive = primitive;
        it.Layer = DrawLayer::Above;
        it.Order = material.DrawOrder;
        it.SetSharedMaterial(&material);
    });
    _spawnedObjects.emplace_back(shape);
}

void RuntimeColliderRenderer::OnDestroyed() {
    for (const Ref<SceneObject>& shape : _spawnedObjects)
        if (shape) shape->Destroy();
}

}  // namespace Veskar::QATools::Components

namespace Veskar::QATools::Services {

using Components::RuntimeColliderRenderer;

RuntimeColliderRendererService::RuntimeColliderRendererService()
    : _lineMaterial(Assets::Require<Material>("Materials/ColliderOverlay")) {}

void RuntimeColliderRendererService::SetEnabled(bool enabled) {
    _enabled = enabled;
    if (enabled) return;
    for (auto* renderer : Scenes::FindComponents<RuntimeColliderRenderer>(Include::Inactive))
        renderer->RemoveFromObject();
}

void RuntimeColliderRendererService::HandleUpdate(float deltaTime) {
    if (!_enabled) return;
    _timeToNextUpdate -= deltaTime;
    if (_timeToNextUpdate > 0) return;

    Refresh();
    _timeToNextUpdate = k_secondsBetweenUpdates;
}

void RuntimeColliderRendererService::Refresh() {
    if (!Camera::Main()) return;
    for (const Collider* collider : Physics::AllColliders()) {
        SceneObject& object = collider->GetObject();
        if (!object.GetComponent<RuntimeColliderRenderer>())
            object.AddComponent<RuntimeColliderRenderer>().Init(_lineMaterial);
    }
}

}  // namespace Veskar::QATools::Services
