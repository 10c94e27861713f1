// The shipped game from its start to the end screen of each arena, as `./play --headless` plays it; but the hero cannot
// fall, and a crew of six goes with him.
//
// "arena_headless" draws nothing, and tells how many times faster than real time that is, the start-up included.
// "arena_drawn" draws at 720 x 1280 in software, ten frames of every second: what the others would have drawn for the
// first time falls on these. It tells the frames of the run's slowest two seconds, and its longest single frame.
// "latest_times_usual" is the frame that stands out most: its main thread's time over the median of the second around
// it, where a frame that is not drawn counts with the usual drawing. The run is played twice, and a frame counts with
// its cheaper time, since the two differ only by what the machine was busy with. Above 2 there should be only:
// - the frame that wins. It pays, reports and saves at once, and the local server answers on the same thread: many
//   small steps, of which none is slow.
// - what the software driver does within a call: it takes and clears fresh memory, for what it is handed or for a new
//   page of the atlas, or links a shader for a state that is new to it.
// - large rings of particles, and letters that are drawn for the first time.
// "arena_drawn/arsenal" gives the hero every star of every skill, more than a run can: only its longest frame counts.
//
// "_ms" is real time, which only a quiet machine tells. "_main_ms" is the main thread's time on a processor, and
// "_all_ms" that of all threads together: the driver spreads its share over the cores.

#include <algorithm>
#include <numeric>
#include <optional>
#include <span>
#include <vector>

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
#include "game/combat/hero/PlayerData.h"
#include "qa/script/Sight.h"
#include "tests/support/ArenaNames.h"

namespace Veskar::Mirel::Game {
namespace {

constexpr int k_crewSize = 6;
constexpr int k_lastStar = 5;
constexpr int k_framesForEachDrawn = 6;
constexpr int k_drawnInAMoment = 20;
constexpr std::size_t k_framesAround = 30;
constexpr int k_drawnRuns = 2;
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

    void BeginRun() { _count = 0; }
    void Begin() { _begunAt = MillisecondsOn(_clock); }
    void BeginDrawing() { _playedAt = MillisecondsOn(_clock); }
    void End(bool isDrawn) {
        if (_count == _frames.size()) _frames.push_back({.Second = Clock::RunningTime()});
        Frame& frame = _frames[_count++];
        frame.Playing = std::min(frame.Playing, _playedAt - _begunAt);
        if (isDrawn) frame.Drawing = std::min(frame.Drawing.value_or(Infinity), MillisecondsOn(_clock) - _playedAt);
    }

    void Report(benchmark::State& state) const {
        std::vector<double> drawn;
        double longest = 0;
        for (const Frame& frame : _frames) {
            longest = std::max(longest, frame.Whole(0));
            if (frame.Drawing) drawn.push_back(frame.Whole(0));
        }
        double slowest = 0;
        for (auto first = drawn.begin(); drawn.end() - first >= k_drawnInAMoment; ++first)
            slowest = std::max(slowest, std::reduce(first, first + k_drawnInAMoment) / k_drawnInAMoment);
        state.counters["fullest" + _unit] = slowest;
        state.counters["longest" + _unit] = longest;
    }

    void ReportLatest(benchmark::State& state) const {
        double latest = 0, second = 0;
        for (std::size_t index = 0; index < _frames.size(); ++index) {
            const std::size_t first = index - std::min(index, k_framesAround);
            const std::size_t last = std::min(index + k_framesAround, _frames.size() - 1);
            const auto around = std::span(_frames).subspan(first, last - first + 1);
            const double drawing = Median(around, [](const Frame& it) { return it.Drawing; });
            const double usual = Median(around, [&](const Frame& it) { return std::optional(it.Whole(drawing)); });
            const double times = _frames[index].Whole(drawing) / usual;
            if (times <= latest) continue;
            latest = times;
            second = _frames[index].Second;
        }
        state.counters["latest_times_usual"] = latest;
        state.counters["latest_at"] = second;
    }

private:
    struct Frame {
        double Second;
        double Playing = Infinity;
        std::optional<double> Drawing = std::nullopt;

        double Whole(double usualDrawing) const { return Playing + Drawing.value_or(usualDrawing); }
    };

    /// Of what some of them have.
    static double Median(std::span<const Frame> frames, auto valueOf) {
        std::vector<double> values;
        for (const Frame& frame : frames)
            if (const std::optional<double> value = valueOf(frame)) values.push_back(*value);
        const auto middle = values.begin() + std::ssize(values) / 2;
        std::nth_element(values.begin(), middle, values.end());
        return *middle;
    }

    std::string _unit;
    clockid_t _clock;
    std::vector<Frame> _frames;
    std::size_t _count = 0;  // of the run that goes on
    double _begunAt = 0;
    double _playedAt = 0;
};

/// Frames count from the start of the fight: what comes before it lies behind the loading screen or the ceremony.
Task<> DrawAndTime(std::span<FrameTimes> clocks) {
    for (FrameTimes& clock : clocks) clock.BeginRun();
    for (bool isFighting = false;; isFighting = isFighting || IsFighting()) {
        const bool isDrawn = Clock::FrameNumber() % k_framesForEachDrawn == 0;
        for (FrameTimes& clock : clocks) clock.Begin();
        co_await NextFrame();
        for (FrameTimes& clock : clocks) clock.BeginDrawing();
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
    clocks[1].ReportLatest(state);
}

void Register(const std::string& name, int runs, auto play, auto... arguments) {
    benchmark::RegisterBenchmark(name.c_str(), play, arguments...)->Iterations(runs)->Unit(benchmark::kSecond);
}

const bool k_areRegistered = [] {
    const std::vector<std::string> arenas = ArenaNames();
    for (const std::string& arena : arenas) Register("arena_headless/" + arena, 1, ArenaHeadless, arena);
    for (const std::string& arena : arenas) Register("arena_drawn/" + arena, k_drawnRuns, ArenaDrawn, arena, false);
    Register("arena_drawn/arsenal", k_drawnRuns, ArenaDrawn, std::string("SeaFloor"), true);
    return true;
}();

}  // namespace
}  // namespace Veskar::Mirel::Game
