#pragma once

// A fresh world for one test, on the virtual clock. A warning or error in the log that the test did not expect fails
// it, and so does an expected one that never came.

#include <functional>
#include <memory>
#include <string>
#include <vector>

#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "engine/base/Log.h"
#include "engine/base/Task.h"
#include "engine/scene/Scenes.h"
#include "engine/world/World.h"

namespace Orvane {

class TestWorld {
public:
    /// `TestWorld world({.Seed = 7, .Registrations = {Flow::RegisterTypes}});`
    explicit TestWorld(const WorldSettings& settings = {});
    ~TestWorld();

    /// A new root object with one component.
    template <class T, class... SetUp>
    T& Add(std::string name, SetUp... setUp) {
        return SceneObject::Create(std::move(name)).AddComponent<T>(setUp...);
    }
    /// A new root object from the text of a template.
    SceneObject& Place(const std::string& json);

    void RunFrames(int count = 1);
    /// Whole frames, until that many more steps have been made.
    void RunSteps(int count = 1);
    /// Unscaled seconds.
    void Run(double seconds);
    /// False when the unscaled seconds ran out first.
    [[nodiscard]] bool RunUntil(const std::function<bool()>& condition, double seconds = 10);
    /// Runs until the task has ended, and gives its result or throws what it threw.
    template <class T>
    T Await(const Task<T>& task) {
        EXPECT_TRUE(RunUntil([&] { return task.HasEnded(); }, 30));
        return task.Result();
    }
    void Quit() { _world->Quit(); }
    World& GetWorld() { return *_world; }

    /// Before or after the fact: one line or more of that level holds `text`. Exceptions and asserts count as errors.
    void ExpectWarning(std::string text) { _expected.push_back({false, std::move(text)}); }
    void ExpectError(std::string text) { _expected.push_back({true, std::move(text)}); }
    /// For tests that feed in nonsense wholesale.
    void AllowAnyLog() { _allowsAnyLog = true; }

    const std::vector<LogEntry>& Entries() const { return _entries; }
    /// All messages so far, a line each.
    std::string LogText() const;
    /// How many messages hold `text`.
    int CountLogged(std::string_view text) const;

private:
    struct Expectation {
        bool IsError;
        std::string Text;

        bool IsMetBy(const LogEntry& entry) const;
    };

    void CheckLog() const;

    std::vector<LogEntry> _entries;
    std::vector<Expectation> _expected;
    bool _allowsAnyLog = false;
    int _placedCount = 0;
    std::unique_ptr<World> _world;
};

}  // namespace Orvane
