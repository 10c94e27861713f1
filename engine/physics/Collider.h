#pragma once

// The room that an object takes up. A collider follows its object's place, turn, scale and layer, and takes part while
// it is enabled on an active object. It is either solid, and stops bodies and movers, or a trigger, and tells contacts
// (see ContactListener.h). It belongs to the `Body` of its own object, or else of the nearest ancestor that has one.

#include "engine/base/Bounds.h"
#include "engine/physics/ColliderForm.h"
#include "engine/reflect/Members.h"
#include "engine/scene/SceneObject.h"

namespace Orvane {

class Body;

class Collider : public Component {
public:
    /// In the object's own space, as are all sizes.
    Vector3 Centre() const { return _centre; }
    void SetCentre(Vector3 centre) { Change(_centre, centre); }

    bool IsTrigger() const { return _isTrigger; }
    void SetTrigger(bool isTrigger) { Change(_isTrigger, isTrigger); }

    int Layer() const { return GetObject().Layer(); }

    /// Its kind and size.
    virtual ColliderForm Form() const = 0;

    /// In the world, where the object stands now. Hidden colliders and those of templates answer too.
    Bounds WorldBounds() const;
    /// The point itself when it is inside.
    Vector3 ClosestPoint(Vector3 point) const;

protected:
    void OnPlayChanged(bool isInPlay) override;

    template <class Value>
    void Change(Value& member, Value value) {
        member = value;
        NoteChange();
    }

private:
    friend class ColliderRoll;

    void NoteChange();

    Vector3 _centre;
    bool _isTrigger = false;
    bool _isChangeNoted = false;
    ShapeId _shape = NoShape;  // none until the physics has looked at it
    Ref<Body> _ledBody;        // the body that has its shape from this collider

    ORVANE_MEMBERS(Collider, (), _centre, _isTrigger)
};

class BoxCollider : public Collider {
public:
    Vector3 Size() const { return _size; }
    void SetSize(Vector3 size) { Change(_size, size); }

    ColliderForm Form() const override;

private:
    Vector3 _size = Vector3::One();

    ORVANE_MEMBERS(BoxCollider, (Collider), _size)
};

/// Stays round: the largest axis of the scale counts.
class SphereCollider : public Collider {
public:
    float Radius() const { return _radius; }
    void SetRadius(float radius) { Change(_radius, radius); }

    ColliderForm Form() const override;

private:
    float _radius = 0.5f;

    ORVANE_MEMBERS(SphereCollider, (Collider), _radius)
};

class CapsuleCollider : public Collider {
public:
    float Radius() const { return _radius; }
    void SetAxis(CapsuleAxis axis) { Change(_axis, axis); }

    ColliderForm Form() const override;

private:
    float _radius = 0.5f;
    float _height = 2;  // from tip to tip
    CapsuleAxis _axis = CapsuleAxis::Y;

    ORVANE_MEMBERS(CapsuleCollider, (Collider), _radius, _height, _axis)
};

}  // namespace Orvane
