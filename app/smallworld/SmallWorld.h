#pragma once

// A toy on nothing but the engine, and the shortest tour of it: `./play --scene SmallWorld`. A lamp-bearer strolls (or
// follows the arrow keys) and shoots at a crab horde; a button pauses, another leaves for a second scene, a third
// quits.

#include <vector>

#include "engine/assets/Template.h"
#include "engine/physics/ContactListener.h"
#include "engine/ui/Label.h"

namespace Veskar::SmallWorld {

/// Lives through all scenes. It finds each one's hidden screen, shows it, and answers its buttons by their names.
class Application : public Component {
public:
    static constexpr CallTurn Turn = CallTurn::Application;

    void OnWake() override;
    void OnQuit() override;

private:
    void ShowScreen(const std::string& scene);
    void Answer(const std::string& button);

    ORVANE_MEMBERS(Application, ())
};

/// Keeps a horde of crabs walking towards the hero.
class Tide : public Component {
public:
    void OnStart() override;
    void OnPhysicsStep() override;

    /// Null while there is none.
    Transform* Nearest(Vector3 point) const;
    /// The crab is gone for a while, then comes ashore anew.
    void WashAway(SceneObject& crab);

private:
    Routine ComeBack(Ref<SceneObject> crab);
    Vector3 PlaceAround(float nearest) const;

    Template* _crab = nullptr;
    int _count = 100;
    float _speed = 1;
    Ref<Transform> _hero;
    Ref<Label> _score;
    std::vector<Ref<SceneObject>> _crabs;
    int _washedAway = 0;

    ORVANE_MEMBERS(Tide, (), _crab, _count, _speed, _hero, _score)
};

class Hero : public Component {
public:
    void OnStart() override { StartRoutine(KeepFiring()); }
    void OnFrame() override;

private:
    Routine KeepFiring();

    Template* _shot = nullptr;
    Ref<Tide> _tide;
    Ref<Transform> _figure;

    ORVANE_MEMBERS(Hero, (), _shot, _tide, _figure)
};

/// Good for one hit.
class Shot : public Component, public IContactListener {
public:
    void OnPhysicsStep() override;
    void OnContactEntered(Collider& other) override;

    ORVANE_MEMBERS(Shot, ())
};

}  // namespace Veskar::SmallWorld
