#pragma once

// The hero walks a wide circle through a crowd of crabs that never runs out, and is watched.

#include "game/combat/enemies/CullingController.h"
#include "game/combat/weapons/projectile/Projectile.h"
#include "game/common/timescale/TimeScaleService.h"
#include "player/joystick/InputVariable.h"
#include "qa/range/Crowd.h"
#include "tests/game/arena/skills/SkillWorld.h"

namespace Veskar::Mirel::Game {

/// What was seen of the weapons that he carries. Shots are those of the weapons themselves, unless it says otherwise.
struct Sightings {
    double Damage = 0;  // a second, with all that the shots set off
    double HardestHit = 0;
    double Rate = 0;      // shots a second, over whole volleys
    double InTheAir = 0;  // the most shots at once
    double Released = 0;  // the most that other shots released in one step
    double MostHits = 0;  // of one shot
    double Reach = 0;     // metres from where he stood when he fired; of an orbit, from him
    double Turn = 0;      // degrees a second of an orbit
    double Patch = 0;     // the size of the largest fire, explosion or shock wave
};

class SkillFight : public SkillWorld, public Referable, ICullingProvider {
public:
    explicit SkillFight(float crabHealth);

    /// The hero's weapons begin afresh.
    Sightings Watch(double seconds);
    /// Without looking, which would allocate.
    void Fight(double seconds);

private:
    struct Flight {
        Ref<Projectile> Shot;  // for this flight only
        Vector3 From;
        Vector3 LastOffset;  // from the hero
        int Hits = 0;
    };

    bool ShouldBeCulled(Vector3 point) const override;
    void Step();
    void OnWeaponAdded(WeaponController& weapon);
    void LookAtShots();
    void NotePatch(const Component& patch);

    using InputVariable = Core::Template::Joystick::InputVariable;
    InputVariable& _input = Assets::Require<InputVariable>("Variables/InputVariable");
    Services::TimeScaleService _timeScale;
    std::vector<Range::CrowdShare> _shares;
    Enemies::CullingController _culling{*this};
    std::optional<Range::Crowd> _crowd;

    Sightings _seen;
    std::map<Projectile*, Flight> _flights;  // of all that the pools hold
    std::vector<double> _firingTimes;
};

}  // namespace Veskar::Mirel::Game
