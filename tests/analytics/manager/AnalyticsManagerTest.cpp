/*
 * Tests how the manager spreads events, consent and the player's id over its providers. The
 * providers here write what they are told, after their own name, into one shared list, so a single
 * comparison checks who was called, with what and in which order. Sampling is tested with a fixed
 * draw for the limits and with many real draws for the proportion.
 */
#include "analytics/manager/AnalyticsManager.h"
#include "engine/base/Format.h"
#include "tests/support/TestWorld.h"

namespace Veskar::Core::Analytics {
namespace {

using enum AnalyticsProviderType;
using GameManager::UserIdEventType;
using testing::ElementsAre;
using Heard = std::vector<std::string>;

struct Listener : AnalyticsProvider {
    Listener(std::string name, Heard& heard) : Name(std::move(name)), Notes(heard) {}

    void SendEvent(EventBase& event) override { Note(event.Name()); }
    void GdprOptOut(bool optOut) override { Note(optOut ? "out" : "in"); }
    void SetUserProperties(const PropertyTable&) override {}
    void Note(std::string_view what) { Notes.push_back(Format("{0} {1}", Name, what)); }

    std::string Name;
    // A reference to the list of the test, which has to outlive the listener. In the fixture the
    // list is declared before the manager and so is destroyed after it.
    Heard& Notes;
};

// Adds the two optional interfaces, so that a test can tell a provider that has them from a plain
// Listener.
struct CuriousListener : Listener, GameManager::IUserIdEventConsumer, IChildAwareProvider {
    using Listener::Listener;
    void OnUserIdChanged(const std::string& id, UserIdEventType type) override { Note(Format("{0} {1}", id, type)); }
    void SetUserIsChild() override { Note("child"); }
};

struct AnalyticsManagerTest : testing::Test {
    template <class Provider = Listener>
    void Register(AnalyticsProviderType type, const char* name) {
        manager.RegisterProvider(type, std::make_shared<Provider>(name, heard));
    }

    TestWorld world;
    Heard heard;
    AnalyticsManager manager;
};

TEST_F(AnalyticsManagerTest, DeliversWhatHasARateThatReachesTheDraw) {
    const struct {
        // An event passes if its draw is not above the rate, and rates are held between 0 and 100:
        // 250 lets a draw of 100 through but not 100.5, and -5 still lets 0 through. The case
        // without a rate must stay first, because a rate once set remains for the cases after it.
        std::optional<float> Rate;
        float Draw;
        bool IsDelivered;
    } cases[] = {{std::nullopt, 0, false}, {50, 50, true},       {49.9f, 50, false},
                 {250, 100, true},         {250, 100.5f, false}, {-5, 0, true}};
    Register(Mock, "a");
    // Neither of these may serve the first case: one differs in the case of its name, the other
    // belongs to another provider.
    manager.SetSamplingRate(Mock, "Jump", 100);
    manager.SetSamplingRate(Amplitude, "jump", 100);

    for (const auto& [rate, draw, isDelivered] : cases) {
        heard.clear();
        if (rate) manager.SetSamplingRate(Mock, "jump", *rate);
        manager.ProfileSamplingRandomOverride = draw;
        manager.SendEvent(NamedEvent("jump"));
        EXPECT_EQ(!heard.empty(), isDelivered) << ToText(rate) << " against " << draw;
        // The override holds for one event and is used up even if that event is not delivered.
        EXPECT_FALSE(manager.ProfileSamplingRandomOverride);
    }
}

TEST_F(AnalyticsManagerTest, SamplesInPercentWithoutTouchingTheGamesChance) {
    // A copy of the shared generator. If the manager had drawn from the shared one, the two would
    // no longer give the same bits at the end.
    RandomGenerator untouched = Random::Shared();
    AnalyticsManager sampler;
    sampler.RegisterProvider(Mock, std::make_shared<Listener>("a", heard));
    sampler.SetSamplingRate(Mock, "jump", 25);

    for (int sent = 0; sent < 10'000; ++sent) sampler.SendEvent(NamedEvent("jump"));

    // The deviation is the root of 10'000 * 0.25 * 0.75, about 43.3, and eight of them are about
    // 346.
    EXPECT_NEAR(heard.size(), 2500, 350);  // eight standard deviations
    EXPECT_EQ(Random::Shared().NextBits(), untouched.NextBits());
}

TEST_F(AnalyticsManagerTest, AProviderThatReplacesAnotherKeepsItsPlace) {
    Register(AppsFlyer, "old");
    Register(Amplitude, "second");
    Register(AppsFlyer, "new");
    manager.GdprOptOut(true);
    // "new" is told first although it was registered last, as it took over the place of "old".
    EXPECT_THAT(heard, ElementsAre("new out", "second out"));
}

TEST_F(AnalyticsManagerTest, TellsOnlyThoseWhoHaveAUseForItAndLatecomersThePlayersId) {
    Register(Adjust, "plain");
    Register<CuriousListener>(AppsFlyer, "early");
    manager.OnUserIdChanged("p1", UserIdEventType::UserIdUpdated);
    Register<CuriousListener>(Amplitude, "late");
    manager.SetUserIsChild();

    // "plain" has neither interface and hears nothing. "late" gets the id, which was set before it
    // came, on its registration.
    EXPECT_THAT(heard, ElementsAre("early p1 UserIdUpdated", "late p1 UserIdUpdated", "early child", "late child"));
    EXPECT_EQ(manager.GetEventCacheCount(), 0);
    // None of these providers stores events, so there is nothing to count and the upload reports
    // false.
    EXPECT_FALSE(world.Await(manager.TriggerCachedEventUpload()));
}

}  // namespace
}  // namespace Veskar::Core::Analytics
