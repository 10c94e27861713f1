#include "engine/physics/Physics.h"

#include "engine/base/Errors.h"
#include "engine/physics/PhysicsSystem.h"

namespace Orvane::Physics {
namespace {

int Checked(int layer) {
    if (layer < 0 || layer >= Layers::Count) throw ArgumentOutOfRangeError("layer");
    return layer;
}

template <class Visit>
void ForEachInSphere(Vector3 centre, float radius, LayerMask mask, Visit visit) {
    if (!(radius >= 0)) return;
    ColliderRoll& colliders = ThePhysics().Colliders();
    colliders.ApplyChanges();
    colliders.GetSpace().ForEachOverlapping(Shape::Sphere(centre, radius), mask.Bits,
                                            [&](ShapeId id) { visit(colliders.ColliderOf(id)); });
}

}  // namespace

Vector3 Gravity() {
    return ThePhysics().Gravity;
}

void SetGravity(Vector3 gravity) {
    ThePhysics().Gravity = gravity;
}

bool LayersMeet(int layer, int otherLayer) {
    return ThePhysics().Colliders().GetSpace().LayersMeet(Checked(layer), Checked(otherLayer));
}

void SetLayersMeet(int layer, int otherLayer, bool meet) {
    ThePhysics().Colliders().GetSpace().SetLayersMeet(Checked(layer), Checked(otherLayer), meet);
}

std::vector<Collider*> CollidersInSphere(Vector3 centre, float radius, LayerMask mask) {
    std::vector<Collider*> found;
    CollectCollidersInSphere(centre, radius, mask, found);
    return found;
}

int CollidersInSphere(Vector3 centre, float radius, LayerMask mask, std::span<Collider*> found) {
    int count = 0;
    ForEachInSphere(centre, radius, mask, [&](Collider* collider) {
        if (count < std::ssize(found)) found[count++] = collider;
    });
    return count;
}

void CollectCollidersInSphere(Vector3 centre, float radius, LayerMask mask, std::vector<Collider*>& found) {
    found.clear();
    ForEachInSphere(centre, radius, mask, [&](Collider* collider) { found.push_back(collider); });
}

std::vector<Collider*> AllColliders() {
    return ThePhysics().Colliders().AllInPlay();
}

}  // namespace Orvane::Physics
