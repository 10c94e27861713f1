#pragma once

// The flash of a body that is hit: a colour rises along a curve, holds and falls back, in scaled time. Between flashes
// a controller costs nothing. "Prefabs/Effects/HitFlash" is the template to begin a body's view with.

#include <vector>

#include "engine/animation/Curve.h"
#include "engine/base/Colour.h"
#include "engine/reflect/Members.h"
#include "engine/scene/Component.h"

namespace Orvane {
class Material;
class Renderer;
class SpriteRenderer;
}  // namespace Orvane

namespace Veskar::Mirel::Game {

class FlashController : public Component {
public:
    virtual void Initialise();
    /// Starts over if one is running. Nothing happens on a hidden object, or within `_minInterval` of the last one.
    void Flash();
    /// Ends a flash and clears the colour; the next may follow at once.
    void Reset();

    static constexpr Colour GetOriginalColour() { return Colour::Clear(); }
    bool IsFlashing() const { return _isFlashing; }

    void OnWake() override;
    void OnStart() override;
    void OnDisabled() override;

protected:
    /// All four channels of the colour are multiplied by the strength.
    virtual void UpdateFlashState(Colour colour) = 0;
    SceneObject* FlashRendererObject() const;

private:
    Routine FlashRoutine();
    void ShowTick(float tick);
    void HideUnusedRenderer();
    void Clear();

    Ref<Transform> _flashRendererRoot;
    Colour _colourToFlash = Colour::White();
    float _timeToFlash = 0;  // half for the rise, half for the fall
    float _delayAtStart = 0;
    float _delayAtMidPoint = 0;
    float _delayAtEnd = 0;
    Curve _curve;             // the strength, from tick 0 to tick 1
    bool _skipsRise = false;  // at full strength in the very frame of the hit
    float _minInterval = 0;   // spares the eyes when hits rain down
    bool _initOnAwake = true;
    bool _disableFlashRendererWhenNotUsed = false;

    bool _isFlashing = false;
    double _nextFlashAt = 0;
    RoutineHandle _flashRoutine;

    ORVANE_MEMBERS(FlashController, (), _flashRendererRoot, _colourToFlash, _timeToFlash, _delayAtStart,
                   _delayAtMidPoint, _delayAtEnd, _curve, _skipsRise, _minInterval, _initOnAwake,
                   _disableFlashRendererWhenNotUsed)
};

/// Flashes the renderers themselves, meshes and sprites alike. They keep their shared materials.
class Flash3DController final : public FlashController {
public:
    void Initialise() override;

private:
    void UpdateFlashState(Colour colour) override;

    bool _recursiveFlashAllChildRenderers = false;
    std::vector<Ref<Renderer>> _renderers;

    ORVANE_MEMBERS(Flash3DController, (FlashController), _recursiveFlashAllChildRenderers)
};

/// Tints an overlay that follows the pictures of the sprite it covers.
class FlashSpriteController final : public FlashController {
public:
    void Initialise() override;
    void OnLateFrame() override;

private:
    void UpdateFlashState(Colour colour) override;

    Ref<SpriteRenderer> _spriteRendererToCopy;
    Ref<SpriteRenderer> _spriteRenderer;

    ORVANE_MEMBERS(FlashSpriteController, (FlashController), _spriteRendererToCopy)
};

/// Gives a whole model one material when it wakes.
class SetSingleSharedMaterialRecursive final : public Component {
public:
    void OnWake() override;

private:
    Material* _material = nullptr;

    ORVANE_MEMBERS(SetSingleSharedMaterialRecursive, (), _material)
};

}  // namespace Veskar::Mirel::Game
