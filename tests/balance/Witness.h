#pragma once

// Looks on at a run for what its player would call unfair: a blow from something that he has had no time to see, and a
// sailor who has lost the crew.

#include <string>
#include <unordered_map>
#include <vector>

#include "engine/base/Ref.h"
#include "engine/base/Vector.h"
#include "engine/scene/Layers.h"

namespace Orvane {
class Collider;
class SceneObject;
struct View;
}  // namespace Orvane

namespace Veskar::Mirel::Game {
class GameSceneMono;
}
namespace Veskar::Mirel::Game::Squads {
class TrooperController;
}

namespace Veskar::Mirel::Game::Balance {

struct Incident {
    std::string Who;
    float At = 0;       // by the arena's clock
    float Seconds = 0;  // from the first sight of who struck to the blow, or too far from the hero
};

struct Testimony {
    int Hits = 0;  // that the hero took
    std::vector<Incident> SuddenHits;
    std::vector<Incident> Absences;  // the longest of each sailor
};

class Witness : public Referable {
public:
    static constexpr float FairWarning = 0.5f;  // seconds
    static constexpr float CrewReach = 18;      // metres from the hero

    /// For as long as the scene is in play.
    explicit Witness(const GameSceneMono& scene);

    /// Once a frame.
    void Look();
    const Testimony& Report() const { return _report; }

private:
    /// Of what may hurt, in one of its lives.
    struct Sighting {
        Identity Life;
        bool IsShot;
        double SeenSince;        // game time; infinite while it has not been in view
        std::int64_t LastFrame;  // in which it was there at all
        Vector3 Place;
    };
    struct Sailor {
        Ref<Squads::TrooperController> Himself;
        double LastInReach;  // game time
    };

    void Meet(const Collider& danger, const Orvane::View& view);
    double ShooterSeenSince(Vector3 muzzle, float reach) const;
    void Follow(Sailor& sailor, Incident& longestAbsence) const;
    float ArenaSecond() const;

    void OnHealthChanged();
    void AccuseArea();
    void Accuse(const std::string& who, double seenSince);

    const GameSceneMono& _scene;
    const LayerMask _shots = LayerMask::Named({"EnemyShot"});  // and areas
    const LayerMask _flocks = LayerMask::Named({"FlockEnemy"});
    const LayerMask _walkers = LayerMask::Named({"Enemy"});
    std::unordered_map<std::uint64_t, Sighting> _sightings;  // by the identity of the object
    std::vector<Collider*> _dangers;
    std::vector<Sailor> _sailors;
    float _health = 0;
    float _lastLoss = 0;
    bool _isHitUnexplained = false;  // until its dealer tells of it; areas never do
    Testimony _report;
};

}  // namespace Veskar::Mirel::Game::Balance
