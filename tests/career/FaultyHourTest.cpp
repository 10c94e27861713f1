// The first hour of a career, with trouble every few minutes: some of it, and with SOAK=1 eight whole ones. One seed
// gives one story, which is printed.

#include "engine/base/Format.h"
#include "engine/device/Lifecycle.h"
#include "framework/flow/mono/AppMono.h"
#include "game/progress/tutorial/TutorialService.h"
#include "qa/script/Sight.h"
#include "standins/adverts/AdvertPanel.h"
#include "tests/career/Career.h"
#include "tests/career/Ledger.h"
#include "tests/career/Troubles.h"
#include "tests/support/Soak.h"

namespace Veskar::Mirel::Game {
namespace {

constexpr float k_longestPause = 60;    // seconds between two troubles, before the wait for a bad moment
constexpr double k_longestWait = 90;    // then any moment will do
constexpr double k_slowestRun = 900;    // with all that comes between two runs
constexpr int k_mostStepsOfASave = 12;  // of the disk
constexpr double k_silence = 30;
constexpr float k_relief = 0.6f;  // chance for each trouble that lasts, whenever another comes
constexpr float k_saveIsCut = 0.5f;
constexpr float k_startIsCut = 0.3f;
constexpr float k_longestStart = 4;  // seconds

struct Moment {
    const char* Name;
    bool (*IsNow)(Launch& game, const Ledger& ledger);
};

const std::vector<Moment> k_badMoments = {
    {"after a save", [](Launch&, const Ledger& ledger) { return ledger.HasJustSaved(); }},
    {"as a run pays", [](Launch& game, const Ledger&) { return game.TopState() == "FSArenaOutro"; }},
    {"on the way into a run", [](Launch& game, const Ledger&) { return game.TopState() == "FSTransitionScreen"; }},
    {"on a popup", [](Launch& game, const Ledger&) { return game.TopState().ends_with("Popup"); }},
    {"in an advert", [](Launch&, const Ledger&) { return Scenes::FindComponent<StandIns::AdvertPanel>() != nullptr; }},
    {"in a lesson",
     [](Launch&, const Ledger&) {
         return AppService<TutorialService>() && AppService<TutorialService>()->IsTutorialActive();
     }},
    {"at midnight", [](Launch& game, const Ledger&) { return game.Server->Date().TimeOfDay().TotalSeconds() < 1; }},
};

class FaultyHour {
public:
    /// It begins at half past eleven in the evening.
    explicit FaultyHour(std::uint64_t seed)
        : _chance(seed), _career(_phone, _troubles.Start({.Later = TimeSpan::FromHours(11.5), .Seed = seed})) {
        _troubles.Surround(_career.Game());
    }

    void Play(double seconds) {
        std::vector<Trouble> troubles;
        while (_career.SecondsPlayed() < seconds && !testing::Test::HasFailure()) {
            if (troubles.empty()) {
                troubles = EnumValues<Trouble>();
                std::erase(troubles, Trouble::ServerSilent);
                _chance.Shuffle(troubles);
            }
            PlayFor(_chance.Range(0.f, k_longestPause));
            const std::string moment = AwaitBadMoment();
            Strike(troubles.back(), moment);
            troubles.pop_back();
        }
        if (IsSoaking()) {
            Tell("ServerSilent");
            _troubles.Begin(Trouble::ServerSilent);
            PlayFor(k_silence);
            _troubles.Relieve(Trouble::ServerSilent);
        }
        PlayFor(k_longestPause);
        _troubles.ExpectExplained(_career.Game().Entries());
        EXPECT_GE(_career.Runs().size() * k_slowestRun, seconds);
    }

private:
    void PlayUntil(const std::function<bool()>& isSo, double longest) {
        _career.PlayUntil([&, end = _career.SecondsPlayed() + longest] {
            Launch& game = _career.Game();
            EXPECT_FALSE(Lifecycle::IsQuitRequested());
            if (_ledger.IsOpen())
                _ledger.CloseFrame();
            else if (game.TimeOf.contains("FSInitialiseAccountServices"))
                _ledger.Open(game.Account());
            return testing::Test::HasFailure() || isSo() || _career.SecondsPlayed() >= end;
        });
    }

    void PlayFor(double seconds) {
        PlayUntil([] { return false; }, seconds);
    }

    /// Any but the last one.
    std::string AwaitBadMoment() {
        const auto end = _moments.end() - 1;
        auto found = end;
        const auto findOne = [&] {
            found = std::find_if(_moments.begin(), end, [&](auto& it) { return it.IsNow(_career.Game(), _ledger); });
            return found != end;
        };
        PlayUntil(findOne, k_longestWait);
        if (found == end) return "at any time";

        std::rotate(found, found + 1, _moments.end());
        return _moments.back().Name;
    }

    void Strike(Trouble trouble, const std::string& moment) {
        Tell(Format("{0} {1}", trouble, moment));
        for (const Trouble lasting : std::set(_troubles.Lasting())) {
            if (_chance.Chance(k_relief)) _troubles.Relieve(lasting);
        }
        Troubles::EndsProgram(trouble) ? EndProgram(trouble) : _troubles.Begin(trouble);
    }

    void EndProgram(Trouble trouble) {
        if (_chance.Chance(k_saveIsCut)) {
            // Most saves have no price, so he looks out for the shop.
            PlayUntil([&] { return _career.Game().TopState() == "FSShopScreen"; }, k_longestWait);
            _troubles.StopProgramAt(_chance.Range(0, k_mostStepsOfASave));
            PlayUntil([&] { return _troubles.HasStopped(); }, k_slowestRun);
            EXPECT_TRUE(_troubles.HasStopped()) << Scripting::Sight().Dump();
            Tell("amid a save");
        }
        if (trouble == Trouble::Reboot) Lifecycle::SetPaused(true);
        _ledger.Close();
        _troubles.ExpectExplained(_career.Game().Entries());
        if (!_troubles.HasStopped()) _troubles.StopProgramAt(0);
        _career.End();
        _troubles.Recover(trouble, _chance);

        LaunchSettings settings;
        if (trouble != Trouble::Crash) settings = {.Later = TimeSpan::FromMinutes(1), .Uptime = TimeSpan::Zero()};
        _career.Restart(_troubles.Start(settings));
        _troubles.Surround(_career.Game());
        if (!_chance.Chance(k_startIsCut)) return;

        PlayFor(_chance.Range(0.f, k_longestStart));
        Tell("and in the start");
        EndProgram(Trouble::Crash);
    }

    void Tell(const std::string& event) {
        std::puts(Format("{0} s, run {1}, {2}: {3}", ToInt(_career.SecondsPlayed()), _career.Runs().size() + 1,
                         _career.Game().TopState(), event)
                      .c_str());
    }

    const Phone _phone;
    Troubles _troubles;
    RandomGenerator _chance;
    Career _career;
    Ledger _ledger{_troubles.Disk};
    std::vector<Moment> _moments = k_badMoments;
};

/// Each goes on after every trouble, with what was saved.
class FaultyHours : public testing::TestWithParam<int> {};
INSTANTIATE_TEST_SUITE_P(Seed, FaultyHours, testing::Range(0, 8));

TEST_P(FaultyHours, CostNothingThatWasSavedAndPayNothingTwice) {
    if (!IsSoaking() && GetParam() > 0) GTEST_SKIP() << "only with SOAK=1";
    FaultyHour(GetParam()).Play(SoakSize(600, 3600));
}

}  // namespace
}  // namespace Veskar::Mirel::Game
