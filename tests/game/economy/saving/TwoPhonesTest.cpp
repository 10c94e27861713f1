// Random stories of two phones on which one player plays in turn: offline and online, with clocks that differ, answers
// that get lost, disks that run full and batteries that die.

#include "engine/base/Random.h"
#include "standins/http/Faults.h"
#include "tests/game/economy/saving/Launch.h"
#include "tests/support/FaultyDisk.h"
#include "tests/support/Files.h"
#include "tests/support/Soak.h"

namespace Veskar::Mirel::Game {
namespace {

class Story {
public:
    explicit Story(int seed) : _chance(seed) {
        for (Phone& phone : _phones) phone.ClockAhead = TimeSpan::FromMinutes(_chance.Range(-1440, 1441));
        On(_phones[0], [this](Launch& game) {
            game.Start();
            Play(game, _phones[0], true);
        });
        _phones[1].Disk.CopyFrom(_phones[0].Disk);
    }

    void GoOn() {
        Phone& phone = _phones[_chance.Range(0, 2)];
        // What is in the cloud alone is only found by a start without further trouble.
        const bool isBehind = std::exchange(phone.IsBehind, false);
        const bool isOnline = isBehind || _chance.Range(0, 3) > 0;
        const int trouble = isBehind ? 6 : _chance.Range(0, 6);
        On(phone, [&](Launch& game) {
            if (trouble == 2) SpoilSomeRequests(game);
            phone.Fault = trouble == 0 ? DiskFault::Stops : DiskFault::RunsFull;
            if (trouble < 2) phone.Disk.GoWrongAt(_chance.Range(0, 60), phone.Fault);
            Guarded([&] {
                game.Start(isOnline);
                for (int plays = _chance.Range(0, 3); plays > 0; --plays) Play(game, phone, _chance.Range(0, 2) > 0);
            });
        });
    }

    /// Both phones are opened once more, and nobody plays.
    void ExpectNothingLost() {
        int held = 0;
        for (Phone* phone : {&_phones[0], &_phones[1], &_phones[0]}) {
            On(*phone, [&](Launch& game) {
                game.Start();
                game.Run(1);
                held = game.Gems();
                EXPECT_EQ(held, game.GemsInTheCloud());
            });
        }

        std::set<int> kept;
        for (int gems = held; gems > 0; gems = _plays.at(gems).After) kept.insert(gems);
        for (const auto& [gems, play] : _plays) {
            const bool hasOtherPlayedOn = std::ranges::any_of(
                kept, [&](int other) { return _plays.at(other).By != play.By && _plays.at(other).At > play.At; });
            EXPECT_TRUE(!play.IsConfirmed || kept.contains(gems) || hasOtherPlayedOn)
                << gems << " gems, saved at " << play.At.ToString() << ", were lost to " << held;
        }
    }

private:
    struct Phone {
        bool HasTrouble(DiskFault fault) const { return Disk.HasGoneWrong() && Fault == fault; }
        std::string Record() const { return ContentOf(Disk.Folder() + "/" + k_recordStem + ".ds"); }

        FaultyDisk Disk;
        DiskFault Fault = DiskFault::Stops;
        TimeSpan ClockAhead;
        bool IsBehind = false;  // a full disk had not even room for the save in place of its copy
    };
    /// Each leaves one gem more than there ever was.
    struct Play {
        const Phone* By;
        int After;  // the gems that the phone held before
        DateTime At;
        bool IsConfirmed = false;
    };

    void On(Phone& phone, const std::function<void(Launch&)>& use) {
        if (phone.HasTrouble(DiskFault::Stops)) phone.Disk.CutPower(_chance);
        phone.Disk.Recover();
        _date = _date.AddMinutes(_chance.Range(10, 600));
        Launch game(phone.Disk.Folder(), _date + phone.ClockAhead, _cloud.Path(), phone.Disk);
        game.Server->SetDate(_date);
        game.AllowAnyLog();
        use(game);
    }

    void Play(Launch& game, Phone& phone, bool isSent) {
        game.Run(_chance.Range(0, 6));
        const int gems = static_cast<int>(_plays.size()) + 1;
        struct Play& play = _plays[gems] = {&phone, game.Gems(), game.Server->Date()};
        const std::string recordBefore = phone.Record();
        const Task<bool> saving = game.SaveGems(gems, isSent);
        phone.IsBehind = phone.HasTrouble(DiskFault::RunsFull) && phone.Record() == recordBefore;
        if (gems > 1 && _chance.Range(0, 4) == 0) return;  // without waiting for the answer

        EXPECT_TRUE(game.RunUntil([&] { return saving.HasEnded(); }, 60));
        play.IsConfirmed = saving.HasSucceeded() && !phone.HasTrouble(DiskFault::Stops);
    }

    void SpoilSomeRequests(Launch& game) {
        const std::vector<Faults::NamedFault> faults = Faults::Quick();
        const char* const method = _chance.Range(0, 2) > 0 ? "PUT" : "GET";
        game.Server->Spoil(method, "/player-state/{id}", faults[_chance.Range(0, faults.size())].Spoils,
                           _chance.Range(1, 9));
    }

    RandomGenerator _chance;
    TemporaryFolder _cloud;
    DateTime _date = DateTime::Utc(2024, 3, 1);
    std::array<Phone, 2> _phones;
    std::map<int, struct Play> _plays;
};

constexpr int k_shares = 5;

class TwoPhones : public testing::TestWithParam<int> {};
INSTANTIATE_TEST_SUITE_P(Share, TwoPhones, testing::Range(0, k_shares));

TEST_P(TwoPhones, KeepWhatTheyHaveConfirmedUnlessTheOtherHasPlayedOnSince) {
    for (int seed = 1 + GetParam(); seed <= SoakSize(15, 1000) && !testing::Test::HasFailure(); seed += k_shares) {
        SCOPED_TRACE(seed);
        Story story(seed);
        for (int turn = 0; turn < 8; ++turn) story.GoOn();
        story.ExpectNothingLost();
    }
}

}  // namespace
}  // namespace Veskar::Mirel::Game
