#pragma once

// For an object that is moved in steps and looked at closely. Steps and frames do not keep the same beat, so between
// steps the object stands part of the way from its last place but one to its last; steps see its true place.

#include "engine/reflect/Members.h"
#include "engine/scene/SceneObject.h"

namespace Orvane {

class SmoothedMotion : public Component {
public:
    /// After a jump within a step, so that the object is not seen to fly there. Enabling the component does the same,
    /// and so does moving the object outside a step.
    void Restart();

    void OnDisabled() override { ShowTruePlace(); }

protected:
    void OnPlayChanged(bool isInPlay) override;

private:
    friend class PhysicsSystem;

    void ShowTruePlace();
    void RecordStep();
    void ShowPlaceBetween(float share);

    Vector3 _earlier, _latest, _shown;  // local positions

    ORVANE_MEMBERS(SmoothedMotion, ())
};

}  // namespace Orvane
