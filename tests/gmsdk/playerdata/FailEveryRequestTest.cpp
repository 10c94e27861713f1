// Each story is played once to count its requests, and then again for each request and each fault: once with that
// request spoiled, and once with its retries spoiled too.

#include <filesystem>

#include "engine/base/Format.h"
#include "engine/base/Text.h"
#include "gmsdk/playerdata/GMConsentService.h"
#include "services/timeservice/TimeService.h"
#include "standins/http/Faults.h"
#include "tests/gmsdk/playerdata/Progress.h"
#include "tests/support/Soak.h"

namespace Veskar::GameManager::PlayerState {
namespace {

using PlayerConsent::ConsentType;
using PlayerConsent::ConsentCategory::TARGETED_ADS;

// Requests are numbered through the whole story, across its restarts. {5, 3} spoils numbers 5, 6
// and 7; the default Count of 0 spoils none.
struct Trouble {
    std::size_t FirstRequest = 0;
    std::size_t Count = 0;
    Fault Spoils;
};

/// Plays as the game does, one start at a time, and checks after every step that nothing was lost. Each save is one
/// level higher than all before it.
class Story {
public:
    struct Phone {
        TemporaryFolder Folder;
        int Level = 0;  // the highest that it has held
    };

    explicit Story(Trouble trouble = {}) : _trouble(std::move(trouble)) {}
    ~Story() { End(); }

    void Start(Phone& phone) {
        // Has to come first: it checks the log of the running world and adds that world's requests
        // to the total, which the numbering below depends on.
        End();
        _phone = &phone;
        _date = _date.AddHours(1);
        _world.emplace(SdkWorldSettings{.Data = phone.Folder.Path(),
                                        .Server = {.Folder = _cloud.Path()},
                                        .World = {.Time = {.Date = _date}},
                                        .UptimeFollowsDate = true});
        _world->AllowAnyLog();
        // Turns story numbers into those of this world's server, which starts at 0. With 12
        // earlier requests and trouble at 11 to 13, number 11 has already passed and is skipped,
        // while 12 and 13 become 0 and 1.
        for (std::size_t number = _trouble.FirstRequest; number < _trouble.FirstRequest + _trouble.Count; ++number) {
            if (number >= _earlierRequests) _world->Server->Spoil(number - _earlierRequests, _trouble.Spoils);
        }

        _world->Await(_world->Time->CompleteInitialisation());
        _world->Connect();
        Check();
    }

    void Load(bool isManual = true) {
        std::optional<MergeOperation> decision;
        const auto loaded = _world->Await(States().Load<Progress>(
            isManual, [&](const MergeOperation& operation) { decision = operation; }, false));
        // Without a conflict, what the game was given must be what the device now holds. A failed
        // load counts as level 0, so it passes just on a device without a save.
        if (!decision) EXPECT_EQ(loaded ? loaded->Level : 0, LevelOnDevice(*_world));
        Check();
        // Equal tags mean that both sides hold the same save, so there is nothing left to merge.
        if (!decision || States().GetLocalETag() == States().GetRemoteETag()) return;

        _world->Await(States().PerformMerge(*decision));
        Check();
        // Saves the outcome of the merge again, so that device and cloud can come into step.
        SaveLevel(LevelOnDevice(*_world));
    }

    void Save() {
        _world->Run(2);
        _lastToSave = _phone;
        // The phone's level is raised before anything is stored, so the Check within SaveLevel
        // fails at once if the device did not keep the new save.
        SaveLevel(_phone->Level = ++_newestLevel);
    }

    void Answer(ConsentType answer) {
        _world->Await(Consents().Initialise());
        // Records the expected answer in the same step that passes it on; later checks compare
        // with _answer.
        Consents().Save(TARGETED_ADS, *(_answer = answer), false);
        _world->Run(4);
    }

    void CheckAnswer() {
        EXPECT_EQ(_world->Await(Consents().Load(TARGETED_ADS)).ConsentType, _answer);
        _world->Run(4);
    }

    void Copy(Phone& original, Phone& copy) {
        // Ends the running world first, so that its files are no longer in use while they are
        // copied.
        End();
        std::filesystem::copy(original.Folder.Path(), copy.Folder.Path(), std::filesystem::copy_options::recursive);
        // Without this, Check would accept a copy that had lost its save.
        copy.Level = original.Level;
    }

    /// The trouble is over. An upload bears the time of its arrival, so the phone with the newest save goes first.
    void ExpectAllInStep() {
        // Takes effect with the next Start, as faults are handed to a world when it begins.
        _trouble = {};
        for (Phone* phone : {_lastToSave, _lastToSave == &First ? &Second : &First}) {
            // The phone never held a save, as with the second one in OnePhone.
            if (phone->Level == 0) continue;
            Start(*phone);
            Load();
            EXPECT_EQ(SaveLevel(LevelOnDevice(*_world)), PutPlayerStateResult::Succuss);
            EXPECT_EQ(LevelOnDevice(*_world), _newestLevel);
            EXPECT_EQ(LevelInCloud(*_world), _newestLevel);
            EXPECT_EQ(States().GetLocalETag(), States().GetRemoteETag());
        }
        if (!_answer) return;
        CheckAnswer();
        EXPECT_EQ(_world->Server->ConsentOf(*_playerId, TARGETED_ADS), _answer == ConsentType::Given);
    }

    // The running world's requests are not yet part of the earlier ones, hence the sum.
    std::size_t RequestCount() const { return _earlierRequests + (_world ? _world->Server->RequestCount() : 0); }

    Phone First;
    Phone Second;

private:
    IGMPlayerStateService& States() { return *_world->Sdk->PlayerStateService; }
    PlayerConsent::GMConsentService& Consents() { return *_world->Sdk->ConsentService; }

    void End() {
        if (!_world) return;

        // A world knows only the secrets of its own start, and the session's outlives it.
        std::ranges::copy(_world->Server->SecretsTold(), std::back_inserter(_secrets));
        for (const std::string& secret : _secrets) EXPECT_EQ(_world->CountLogged(secret), 0) << secret;
        // Must be read before the world goes, since RequestCount asks its server.
        _earlierRequests = RequestCount();
        _world.reset();
    }

    PutPlayerStateResult SaveLevel(int level) {
        Progress save(level);
        States().SaveLocal(save);
        // The save is already on the device at this point, so a failed upload can't lose it.
        const auto [hasSucceeded, result] = _world->Await(States().SaveRemote(save));
        States().SaveLocal(save);
        // A failed upload proves nothing either way: the server may have stored the save and just
        // its reply been lost.
        if (hasSucceeded) EXPECT_EQ(LevelInCloud(*_world), level);
        Check();
        return result;
    }

    // Works as a ratchet: the levels found now become the lowest that the next check accepts, and
    // the first player id seen must stay the same through restarts and faults.
    void Check() {
        if (_playerId) EXPECT_EQ(_world->Sdk->Id(), _playerId);
        _playerId = _world->Sdk->Id();
        EXPECT_GE(LevelOnDevice(*_world), _phone->Level);
        EXPECT_GE(LevelInCloud(*_world), _levelInCloud);
        _phone->Level = LevelOnDevice(*_world);
        _levelInCloud = LevelInCloud(*_world);
    }

    Trouble _trouble;
    TemporaryFolder _cloud;
    DateTime _date = DateTime::Utc(2025, 1, 1);
    std::size_t _earlierRequests = 0;
    // Points to First or Second, which belong to the story itself.
    Phone* _phone = nullptr;
    std::optional<SdkWorld> _world;

    std::optional<std::string> _playerId;
    std::vector<std::string> _secrets;
    int _newestLevel = 0;
    int _levelInCloud = 0;
    Phone* _lastToSave = nullptr;
    std::optional<ConsentType> _answer;
};

/// Each gives the number of the first request that may be spoiled.
std::size_t OnePhone(Story& story) {
    story.Start(story.First);
    story.Load();
    story.Answer(ConsentType::Given);
    story.Save();
    story.Answer(ConsentType::Denied);
    story.Save();
    story.Start(story.First);
    story.Load();
    story.CheckAnswer();
    return 0;
}

// Without loading, a phone saves over whatever the other has uploaded in between, so conflicts
// arise from the saves alone.
template <bool Loads>
std::size_t TwoPhonesInTurn(Story& story) {
    story.Start(story.First);
    story.Save();
    story.Copy(story.First, story.Second);
    // Requests before this point are left unspoiled, so both phones start from the same intact
    // save.
    const std::size_t copiedAt = story.RequestCount();

    for (Story::Phone* phone : {&story.First, &story.Second, &story.First, &story.Second}) {
        story.Start(*phone);
        if (Loads) story.Load(phone == &story.Second);
        story.Save();
    }
    return copiedAt;
}

constexpr std::size_t (*k_plots[])(Story&) = {OnePhone, TwoPhonesInTurn<true>, TwoPhonesInTurn<false>};

/// Gives the numbers of the first request that may be spoiled, and of the one after the last.
std::pair<std::size_t, std::size_t> Play(std::size_t plot, Trouble trouble) {
    SCOPED_TRACE(Format("Plot {0}, {1} spoiled from request {2}", plot, trouble.Count, trouble.FirstRequest));
    Story story(std::move(trouble));
    const std::size_t first = k_plots[plot](story);
    // Taken before the final check, whose requests belong to the time after the trouble.
    const std::size_t end = story.RequestCount();
    story.ExpectAllInStep();
    return {first, end};
}

struct FailEveryRequest : testing::TestWithParam<Faults::NamedFault> {};

TEST_P(FailEveryRequest, LosesNothing) {
    const std::size_t lot = StableHash(GetParam().Name);  // else each fault takes one request of one story
    int replays = 0;
    for (std::size_t plot = 0; plot < std::size(k_plots); ++plot) {
        if (!IsSoaking() && plot != lot % std::size(k_plots)) continue;

        // Played without trouble to learn the range of requests. Replays rely on the story making
        // the same requests up to the first spoiled one.
        const auto [first, end] = Play(plot, {});
        RecordProperty(Format("requests{0}", plot), static_cast<int>(end - first));
        // Stops at the first failure, so that its trace isn't buried under those of later replays.
        for (std::size_t request = first; request < end && !HasFailure(); ++request) {
            // For a lot of 25, plot 25 % 3 = 1 is played; if its requests run from 4 up to but not
            // including 14, the one spoiled is 4 + 25 % 10 = 9. An empty range never gets here, so
            // there is no division by zero.
            if (!IsSoaking() && request != first + lot % (end - first)) continue;
            for (const std::size_t count : {1, 3}) Play(plot, {request, count, GetParam().Spoils});
            replays += 2;
        }
    }
    RecordProperty("replays", replays);
}

// GoogleTest accepts just letters, digits and underscores in such names: "a b-c" becomes "a_bc".
INSTANTIATE_TEST_SUITE_P(, FailEveryRequest, testing::ValuesIn(Faults::Quick()),
                         [](const auto& fault) { return Replace(Replace(fault.param.Name, " ", "_"), "-", ""); });

}  // namespace
}  // namespace Veskar::GameManager::PlayerState
