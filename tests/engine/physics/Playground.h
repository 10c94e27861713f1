#pragma once

#include "engine/physics/Body.h"
#include "engine/physics/Collider.h"
#include "engine/physics/ContactListener.h"
#include "tests/support/TestWorld.h"

namespace Orvane {

/// A world with one step a frame, and words for putting things into it.
class Playground : public TestWorld {
public:
    explicit Playground(double frameLength = Clock::StepLength) : TestWorld({.Time = {.FrameLength = frameLength}}) {}

    /// Writes its contacts into the diary: "Shot+Enemy" when it was entered, "Shot-Enemy" when it was left.
    struct Witness : Component, IContactListener {
        std::vector<std::string>* Diary = nullptr;
        std::function<void(Collider&)> WhenEntered = [](Collider&) {};
        std::function<void(Collider&)> WhenLeft = [](Collider&) {};

        void OnContactEntered(Collider& other) override {
            Diary->push_back(Name() + "+" + other.Name());
            WhenEntered(other);
        }
        void OnContactLeft(Collider& other) override {
            Diary->push_back(Name() + "-" + other.Name());
            WhenLeft(other);
        }
    };

    SceneObject& AddObject(std::string name, Vector3 position) {
        SceneObject& object = SceneObject::Create(std::move(name));
        object.GetTransform().SetPosition(position);
        object.AddComponent<Witness>().Diary = &_diary;
        return object;
    }

    /// A trigger of radius 0.5 without a body.
    SceneObject& AddZone(std::string name, Vector3 position = {}) {
        SceneObject& object = AddObject(std::move(name), position);
        object.AddComponent<SphereCollider>().SetTrigger(true);
        return object;
    }

    SceneObject& AddShot(std::string name, Vector3 position = {}) {
        SceneObject& object = AddZone(std::move(name), position);
        object.AddComponent<Body>().SetKinematic(true);
        return object;
    }

    Body& AddEnemy(std::string name, Vector3 position = {}) {
        Body& body = AddZone(std::move(name), position).AddComponent<Body>();
        body.SetFrozenPosition({.Y = true});
        return body;
    }

    SceneObject& AddWall(Vector3 position, Vector3 size, float degrees = 0) {
        SceneObject& wall = AddObject("Wall", position);
        wall.GetTransform().SetRotation(Quaternion::Euler(0, degrees, 0));
        wall.AddComponent<BoxCollider>().SetSize(size);
        return wall;
    }

    /// What was told since the last call.
    std::vector<std::string> News() { return std::exchange(_diary, {}); }
    std::vector<std::string> NewsAfterStep() {
        RunSteps();
        return News();
    }

    ~Playground() { Quit(); }  // while there is still a diary

private:
    std::vector<std::string> _diary;
};

}  // namespace Orvane
