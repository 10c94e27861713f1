#pragma once

// Draws the pick-ups near a hero or a trooper towards him, and collects them as they arrive. A pick-up belongs to one
// collector from the moment it is drawn. The work of an update grows with what is near or in flight, not with what
// lies about.

#include <optional>
#include <vector>

#include "engine/animation/Curve.h"
#include "game/combat/drops/ICollectable.h"
#include "game/common/actors/Updateable.h"

namespace Orvane {
class Collider;
}

namespace Veskar::Mirel::Game {

class CharacterCollectController final : public IUpdateable {
public:
    /// The most that an update starts to draw, but for a cast.
    static constexpr int OverlapSize = 50;

    /// The stats lie in an asset, and so outlive the controller.
    struct Settings {
        const Stat* CollectRadius = nullptr;
        const Stat* MovementSpeed = nullptr;  // pick-ups get faster by as much as their collector has
        Ref<Transform> Target;                // where they fly to
        Ref<Transform> Centre;                // of the search
        LayerMask Mask;
        float PickupDistance = 0;
        Curve SpeedCurve;         // over the share of the way that is done
        float SpeedModifier = 0;  // times the curve: metres a second
        /// None collects everything, an empty list nothing.
        std::optional<std::vector<CollectData*>> DropsToCollect;
    };

    explicit CharacterCollectController(Settings settings);
    CharacterCollectController(const CharacterCollectController&) = delete;
    ~CharacterCollectController() override { LetGo(); }

    void OnUpdate(float deltaTime) override;
    /// The next update draws all within `range`, with `attractSpeed` as their speed modifier.
    void Cast(float range, float attractSpeed) { _cast = {range, attractSpeed}; }
    /// Calls off a cast.
    void Reset() { _cast.reset(); }
    /// For a collector that stops: what is in flight stays where it is, for anybody to take.
    void LetGo();
    bool IsCollecting() const { return !_collectionContainer.empty(); }

private:
    struct CollectionData {
        Ref<ICollectable> Collectable;
        float Distance;  // when it began to fly
        float SpeedModifier;
    };

    struct PendingCast {
        float Radius;
        float Speed;
    };

    void HandOverArrived();
    void Search();
    void Attract(ICollectable& collectable, float speedModifier);
    bool Wants(const ICollectable& collectable) const;
    void MoveAll(float deltaTime);

    Settings _settings;
    std::vector<CollectionData> _collectionContainer;
    std::optional<PendingCast> _cast;
    std::vector<Collider*> _found;
};

}  // namespace Veskar::Mirel::Game
