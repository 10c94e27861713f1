/*
 * Exercises events whose handlers unsubscribe, subscribe, throw, raise again or destroy things
 * during a raise, and references to objects whose storage is used again. Listeners write what they
 * hear into a string, so one comparison shows both which handlers ran and in what order.
 */
#include <optional>
#include <string>
#include <unordered_set>

#include <gtest/gtest.h>

#include "engine/base/Errors.h"
#include "engine/base/Event.h"

namespace Orvane {
namespace {

struct Listener : Referable {
    void Hear(int number) { Heard += std::to_string(number); }
    void Nod() { Heard += "."; }
    std::string Heard;
};

TEST(Ref, StaysNoneWhenThePlaceIsUsedAgainAndStillServesAsAKey) {
    std::optional<Listener> place(std::in_place);
    const Ref<Listener> first(*place);
    const std::unordered_set<Ref<Listener>> keys{first};

    // emplace destroys the first listener and builds another in the same storage, so an address
    // alone could not tell the two apart.
    place.emplace();
    const Ref<Listener> second(*place);

    EXPECT_FALSE(first);
    EXPECT_THROW(first->Nod(), InvalidOperationError);
    EXPECT_TRUE(second);
    EXPECT_TRUE(keys.contains(first));
    EXPECT_FALSE(keys.contains(second));
}

TEST(Event, RaisesOverTheListAsItStood) {
    Event<int> event;
    Listener removed, added;
    std::optional<Listener> destroyed(std::in_place);
    int callsOfTheDestroyed = 0;
    event.Subscribe([&](int number) {
        if (number != 1) return;
        // The outer raise goes on over the list as it stood: removed still hears 1 although it is
        // unsubscribed here, while the handler whose owner is destroyed is skipped. The inner
        // raise sees the new list, so it reaches the 50 added handlers and not removed.
        event.Unsubscribe(&removed, &Listener::Hear);
        destroyed.reset();
        for (int count = 0; count < 50; ++count) event.Subscribe(&added, &Listener::Nod);
        event.Raise(2);
    });
    event.Subscribe(&removed, &Listener::Hear);
    event.Subscribe(&*destroyed, [&] { ++callsOfTheDestroyed; });

    event.Raise(1);

    EXPECT_EQ(removed.Heard, "1");
    EXPECT_EQ(added.Heard.size(), 50u);  // from the inner raise alone
    EXPECT_EQ(callsOfTheDestroyed, 0);
    EXPECT_EQ(event.Count(), 51);
}

TEST(Event, SurvivesAHandlerThatDestroysIt) {
    auto event = std::make_unique<Event<int>>();
    Listener listener;
    // The captured string is read after the event is gone, so the running handler must outlive the
    // event. The listener further down the list is still called as well.
    event->Subscribe([&, farewell = std::string(100, 'x')] {
        event.reset();
        listener.Heard += farewell.back();
    });
    event->Subscribe(&listener, &Listener::Hear);

    event->Raise(7);

    EXPECT_EQ(listener.Heard, "x7");
}

TEST(Event, RemovesTheFirstMatchOnly) {
    Event<int> event;
    Listener listener, other;
    event.Subscribe(&other, &Listener::Hear);
    event.Subscribe(&listener, &Listener::Hear);
    event.Subscribe(&listener, &Listener::Nod);
    event.Subscribe(&listener, &Listener::Hear);

    // Removing the last match instead would leave Hear before Nod and give "3.".
    event.Unsubscribe(&listener, &Listener::Hear);
    event.Raise(3);

    EXPECT_EQ(listener.Heard, ".3");
    EXPECT_EQ(other.Heard, "3");
}

TEST(Event, AnExceptionEndsTheRaiseAndReachesTheRaiser) {
    Event<int> event;
    Listener listener;
    const Subscription thrower = event.Subscribe([] { throw Error("no"); });
    event.Subscribe(&listener, &Listener::Hear);

    EXPECT_THROW(event.Raise(1), Error);
    event.Unsubscribe(thrower);
    event.Raise(2);

    EXPECT_EQ(listener.Heard, "2");
}

TEST(Event, ACopyKeepsThePresentHandlers) {
    Event<int> event;
    Listener listener;
    event.Subscribe(&listener, &Listener::Hear);

    const Event<int> taken = event;
    event.Clear();
    event.Raise(1);
    taken.Raise(2);

    EXPECT_EQ(listener.Heard, "2");
}

}  // namespace
}  // namespace Orvane
