#pragma once

// What the game asks of the physics as a whole. Queries find triggers and solid colliders alike, in an order that is
// the same in every run. What was hidden is gone from them at once and what was shown is there at once; what has
// merely moved is found where the last simulation saw it. The pointers are good until the end of the frame.

#include <span>
#include <vector>

#include "engine/physics/Collider.h"

namespace Orvane::Physics {

Vector3 Gravity();
void SetGravity(Vector3 gravity);

/// Colliders on layers that do not meet neither stop each other nor are told. Queries go by their mask alone.
bool LayersMeet(int layer, int otherLayer);
void SetLayersMeet(int layer, int otherLayer, bool meet);

std::vector<Collider*> CollidersInSphere(Vector3 centre, float radius, LayerMask mask = LayerMask::All());
/// Fills the caller's array with as many as fit, and returns their number.
int CollidersInSphere(Vector3 centre, float radius, LayerMask mask, std::span<Collider*> found);
/// Replaces the content of a list that the caller keeps, which allocates nothing once it has had its size.
void CollectCollidersInSphere(Vector3 centre, float radius, LayerMask mask, std::vector<Collider*>& found);

/// All that are in play.
std::vector<Collider*> AllColliders();

}  // namespace Orvane::Physics
