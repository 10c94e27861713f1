#pragma once

#include "engine/reflect/Members.h"
#include "engine/scene/SceneObject.h"

namespace Orvane {
class Camera;
class Label;
class Picture;
class Rectangle;
class Sprite;
}  // namespace Orvane

namespace Veskar::Mirel::Game::Indicator {

/// What an indicator points at, from where, and where it may stand.
struct Bearing {
    Ref<Transform> Origin;    // the target
    Ref<Transform> Follower;  // the player
    Ref<Rectangle> Area;      // the indicator's parent
    Ref<Orvane::Camera> Camera;
    Vector3 Offset;  // metres from the target
    bool ShouldRespectBounds = true;
    float MaxDistance = 0;
};

/// On the root of an indicator's template. The service calls `DoUpdate` every frame, also while it is hidden.
class IndicatorDisplay : public Component {
public:
    void Initialise(const Bearing& bearing, Sprite* defaultIcon);
    virtual void DoUpdate();
    virtual void SetVisible(bool isVisible);
    /// A disabled indicator is hidden and stands still. No effect on one that its last update has hidden.
    void SetEnabled(bool isEnabled);
    /// Whether both have something to point at, and stand so close that one would hide part of the other.
    bool Overlaps(const IndicatorDisplay& other) const;
    /// A covered indicator is hidden, but goes on following its target.
    void SetCovered(bool isCovered);

    /// The border counts; what is behind the camera does not.
    static bool IsObjectInScreenSpace(Vector3 screenPoint);

    float Distance = 0;  ///< metres from the player to the target
    float Z = 0;         ///< the way to the target on the screen: degrees anticlockwise from the right

protected:
    /// As of the last update.
    bool IsTargetOnScreen() const { return _isTargetOnScreen; }

    Ref<Picture> _indicatorIcon;

private:
    /// False when it is not to be seen.
    bool Place();

    Ref<Rectangle> _rectTransform;
    Ref<Rectangle> _rotationRectTransform;
    bool _hideOnScreen = false;
    Bearing _bearing;
    Vector2 _halfSize;
    bool _isVisible = false;
    bool _isPlaced = false;
    bool _isTargetOnScreen = false;
    bool _isCovered = false;

    ORVANE_MEMBERS(IndicatorDisplay, (), _rectTransform, _rotationRectTransform, _hideOnScreen, _indicatorIcon)
};

/// Tells the distance too.
class ArenaIndicatorDisplay : public IndicatorDisplay {
public:
    void DoUpdate() override;
    /// From now on it has the colour of our people, not that of loot.
    void LeadToCrew();

private:
    Ref<Picture> _ring;
    Ref<Picture> _beak;
    Sprite* _crewRing = nullptr;
    Sprite* _crewBeak = nullptr;
    Ref<Rectangle> _textRectTransform;  // below the part that turns
    Ref<Label> _distanceText;
    int _shownMetres = -1;

    ORVANE_MEMBERS(ArenaIndicatorDisplay, (IndicatorDisplay), _ring, _beak, _crewRing, _crewBeak, _textRectTransform,
                   _distanceText)
};

/// Runs down the time that the player has to reach an objective.
class ObjectiveIndicatorDisplay : public ArenaIndicatorDisplay {
public:
    void Set(Sprite* activeIcon, float reachDuration);
    /// The objective was reached: the active icon takes the place of the running time.
    void Activate();
    void DoUpdate() override;

private:
    Ref<Picture> _timeProgressFillImage;
    Sprite* _activeIcon = nullptr;
    float _reachDuration = 0;
    float _timer = 0;

    ORVANE_MEMBERS(ObjectiveIndicatorDisplay, (ArenaIndicatorDisplay), _timeProgressFillImage)
};

}  // namespace Veskar::Mirel::Game::Indicator
