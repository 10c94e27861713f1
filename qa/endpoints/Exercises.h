#pragma once

// What the load tester can ask of the server, through the SDK of the static locator. Each logs how long it took.

#include <memory>
#include <string>

#include "engine/base/Task.h"
#include "framework/debug/IDebug.h"

namespace Veskar::GameManager::Debug {

enum class EndPointToExercise { FirstLogin, BwfGet };

struct IExercise {
    virtual ~IExercise() = default;

    /// The task needs nothing of the exercise. `debug` outlives it.
    virtual Task<> Start(int requestNumber, const Core::Debug::IDebug& debug) const = 0;
    virtual std::string GUIName() const = 0;
};

/// The first login of a new device: this one forgets its player, and all that he had.
struct ExerciseLogin final : IExercise {
    Task<> Start(int requestNumber, const Core::Debug::IDebug& debug) const override;
    std::string GUIName() const override { return "Login"; }
};

/// Fetches the banned words.
struct ExerciseBWF final : IExercise {
    Task<> Start(int requestNumber, const Core::Debug::IDebug& debug) const override;
    std::string GUIName() const override { return "BWF Get"; }
};

namespace ExerciseFactory {

/// Throws an `ArgumentOutOfRangeError` for a value without a name.
std::unique_ptr<IExercise> GetExercise(EndPointToExercise endpoint);

}  // namespace ExerciseFactory

}  // namespace Veskar::GameManager::Debug
