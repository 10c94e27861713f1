// The shipped game from its start to the end screen of each arena, as `./play --headless` plays it; but the hero cannot
// fall, and a crew of six goes with him.
//
// "arena_headless" draws nothing, and tells how many times faster than real time that is, the start-up included.
// "arena_drawn" draws at 720 x 1280 in software, ten frames of every second: what the others would have drawn for the
// first time falls on these. It tells the frames of the run's slowest two seconds, and its longest single frame.
// "arena_drawn/arsenal" gives the hero every star of every skill, more than a run can: only its longest frame counts.
//
// "_ms" is real time, which only a quiet machine tells. "_main_ms" is the main thread's time on a processor, and
// "_all_ms" that of all threads together: the driver spreads its share over the cores.

#include <algorithm>
#include <numeric>
#include <span>

#include <benchmark/benchmark.h>

#include "app/Run.h"
#include "benchmarks/ProcessorTime.h"
#include "engine/assets/Require.h"
#include "engine/base/Log.h"
#include "engine/base/Tasks.h"
#include "engine/render/Display.h"
#include "engine/scene/Scenes.h"
#include "framework/flow/mono/AppMono.h"
#include "game/arena/skills/SkillSystem.h"
#include "game/arena/squad/SquadService.h"
#include "game/combat/hero/Player.h"
#include "qa/script/Sight.h"

namespace Veskar::Mirel::Game {
namespace {

constexpr const char* k_arenas[] = {"Slipway",   "SeaFloor",   "MudPit",  "Channel", "Marsh",
                                    "RayShoals", "KingsCourt", "Narrows", "LastReef"};
constexpr int k_crewSize = 6;
constexpr int k_lastStar = 5;
constexpr int k_framesForEachDrawn = 6;
constexpr int k_drawnInAMoment = 20;
constexpr double k_secondsBetweenGifts = 1;

App::Options PlayingIn(const std::string& arena) {
    return App::ParseOptions({"--headless", "--seed", "7", "--set", "arena=Data/Arena/" + arena});
}

bool IsFighting() {
    return Scripting::TopScreenName().ends_with("Game");
}

Task<> UntilTheFight() {
    while (!IsFighting()) co_await NextFrame();
}

Task<> LookAfterTheHero() {
    Assets::Require<PlayerData>("Data/Characters/1_PlayerData_Trooper").MaxHealth = 1e7f;
    co_await UntilTheFight();
    SquadService& squad = *AppService<SquadService>();
    squad.SetTroopersCapacity(k_crewSize);
    for (const std::vector<TrooperData*> kinds = Assets::LoadAll<TrooperData>("Data/Squads");;) {
        for (TrooperData* kind : kinds) {
            co_await Delay(k_secondsBetweenGifts);
            if (IsFighting()) squad.SpawnTrooper(*kind);
        }
    }
}

Task<> GiveEveryStar() {
    co_await UntilTheFight();
    auto& skills = *As<SkillSystem>(Scenes::FindComponent<CharacterSkillsController>()->SkillSystem());
    for (const SkillEntry& skill : SkillEntries(skills.GetSkillList())) {
        if (As<LootSkillData>(skill.Data)) continue;
        while (skill.State->StarLevel < (As<EvolutionSkillData>(skill.Data) ? 1 : k_lastStar)) {
            if (!skills.Upgrade(*skill.State).Data) break;  // an evolution has replaced it
            co_await Delay(k_secondsBetweenGifts);
        }
    }
}

/// By one clock.
class FrameTimes {
public:
    FrameTimes(const char* unit, clockid_t clock) : _unit(unit), _clock(clock) {}

    void Begin() { _begunAt = MillisecondsOn(_clock); }
    void End(bool isDrawn) {
        const double milliseconds = MillisecondsOn(_clock) - _begunAt;
        if (isDrawn) _drawn.push_back(milliseconds);
        _longest = std::max(_longest, milliseconds);
    }
    void Report(benchmark::State& state) const {
        double slowest = 0;
        for (auto first = _drawn.begin(); _drawn.end() - first >= k_drawnInAMoment; ++first)
            slowest = std::max(slowest, std::reduce(first, first + k_drawnInAMoment) / k_drawnInAMoment);
        state.counters["fullest" + _unit] = slowest;
        state.counters["longest" + _unit] = _longest;
    }

private:
    std::string _unit;
    clockid_t _clock;
    std::vector<double> _drawn;
    double _begunAt = 0;
    double _longest = 0;
};

/// Frames count from the start of the fight: what comes before it lies behind the loading screen or the ceremony.
Task<> DrawAndTime(std::span<FrameTimes> clocks) {
    for (bool isFighting = false;; isFighting = isFighting || IsFighting()) {
        const bool isDrawn = Clock::FrameNumber() % k_framesForEachDrawn == 0;
        for (FrameTimes& clock : clocks) clock.Begin();
        co_await NextFrame();
        if (isDrawn) Display::DrawUnseen();
        if (isFighting)
            for (FrameTimes& clock : clocks) clock.End(isDrawn);
    }
}

void ArenaHeadless(benchmark::State& state, const std::string& arena) {
    for (auto _ : state) {
        const double before = ProcessMilliseconds();
        App::Run run(PlayingIn(arena));
        Log::SetPrinting(false);
        LookAfterTheHero();
        run.Play();
        state.counters["seconds"] = Clock::RunningTime();
        state.counters["times_real_time"] = Clock::RunningTime() * 1e3 / (ProcessMilliseconds() - before);
    }
}

void ArenaDrawn(benchmark::State& state, const std::string& arena, bool hasEverySkill) {
    FrameTimes clocks[] = {
        {"_ms", CLOCK_MONOTONIC}, {"_main_ms", CLOCK_THREAD_CPUTIME_ID}, {"_all_ms", CLOCK_PROCESS_CPUTIME_ID}};
    for (auto _ : state) {
        App::Run run(PlayingIn(arena));
        Log::SetPrinting(false);
        LookAfterTheHero();
        if (hasEverySkill) GiveEveryStar();
        DrawAndTime(clocks);
        run.Play();
    }
    for (const FrameTimes& clock : clocks) clock.Report(state);
}

void RegisterOnce(const std::string& name, auto play, auto... arguments) {
    benchmark::RegisterBenchmark(name.c_str(), play, arguments...)->Iterations(1)->Unit(benchmark::kSecond);
}

const bool k_areRegistered = [] {
    for (const std::string arena : k_arenas) RegisterOnce("arena_headless/" + arena, ArenaHeadless, arena);
    for (const std::string arena : k_arenas) RegisterOnce("arena_drawn/" + arena, ArenaDrawn, arena, false);
    RegisterOnce("arena_drawn/arsenal", ArenaDrawn, std::string("SeaFloor"), true);
    return true;
}();

}  // namespace
}  // namespace Veskar::Mirel::Game
