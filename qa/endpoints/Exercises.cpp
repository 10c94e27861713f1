#include "qa/endpoints/Exercises.h"

#include <chrono>

#include "gmsdk/container/GameManagerService.h"
#include "gmsdk/social/GMModerationService.h"

namespace Veskar::GameManager::Debug {
namespace {

/// Of real time, also on the virtual clock.
class Stopwatch {
public:
    std::int64_t ElapsedMilliseconds() const {
        return (std::chrono::steady_clock::now() - _start) / std::chrono::milliseconds(1);
    }

private:
    std::chrono::steady_clock::time_point _start = std::chrono::steady_clock::now();
};

GameManagerService& SdkToExercise() {
    auto* sdk = Core::Services::ServiceManager::Get<GameManagerService>();
    if (!sdk) throw InvalidOperationError("There is no server SDK.");
    return *sdk;
}

}  // namespace

Task<> ExerciseLogin::Start(int requestNumber, const Core::Debug::IDebug& debug) const {
    debug.InfoFormat("exerciseLogin: Started request {0}", requestNumber);
    const Stopwatch stopwatch;
    SdkToExercise().Reset();
    const ResponseType result = co_await SdkToExercise().Connect(/*forceOfflineMode=*/false);
    debug.InfoFormat("exerciseLogin: result = {0}", result);
    debug.InfoFormat("exerciseLogin: Completed request {0} elapsed time={1}mS", requestNumber,
                     stopwatch.ElapsedMilliseconds());
}

Task<> ExerciseBWF::Start(int requestNumber, const Core::Debug::IDebug& debug) const {
    debug.InfoFormat("exerciseBWF: Started request {0}", requestNumber);
    const Stopwatch stopwatch;
    const auto response = co_await SdkToExercise().ModerationService->GetBannedWordsAsync();
    debug.InfoFormat("exerciseBWF: Completed request {0} - status code = {1} - elapsed time={2}mS ", requestNumber,
                     response.StatusCode, stopwatch.ElapsedMilliseconds());
}

std::unique_ptr<IExercise> ExerciseFactory::GetExercise(EndPointToExercise endpoint) {
    switch (endpoint) {
        case EndPointToExercise::FirstLogin: return std::make_unique<ExerciseLogin>();
        case EndPointToExercise::BwfGet: return std::make_unique<ExerciseBWF>();
    }
    throw ArgumentOutOfRangeError("endpoint", "That exercise is not supported.");
}

}  // namespace Veskar::GameManager::Debug
