/*
 * Tests when the memory trackers take samples and how these are mailed. The fixture feeds the
 * service through real remote settings, whose content a test replaces with Send, and gives it one
 * tracker that reads a plain number. Samples then shows what that tracker has recorded. The mail
 * tests catch the link that the device would open and look into its body.
 */
#include "analytics/diagnostics/MemoryGraphingService.h"
#include "engine/device/Device.h"
#include "engine/net/Address.h"
#include "engine/reflect/TypeOf.h"
#include "gmsdk/remotesettings/RemoteSettingsService.h"
#include "tests/support/TestWorld.h"
#include "tests/support/gmsdk/RemoteContent.h"

namespace Veskar::MemoryGraphing {
namespace {

namespace Remote = Core::RemoteSettingsService;
using testing::ElementsAre;
using testing::IsEmpty;

class MemoryGraphing : public testing::Test {
protected:
    // The old content is withdrawn first, so a flag that is not named in the new members falls
    // back to its default. The members are spliced in after a comma and therefore must not be
    // empty.
    void Send(const std::string& members) {
        content->WithdrawAll();
        content->Add(MemoryGraphingServiceOTASettings::Key, R"({"Priority": 1, )" + members + "}");
        settings.RefreshSettingsFromContentEngine();
    }

    // The value and the event's name are joined, so a sample taken by the interval, which has no
    // name, reads "3" and one taken by an event reads "9More".
    std::vector<std::string> Samples() const {
        std::vector<std::string> samples;
        for (const TrackedValue& it : service.Trackers().front().TrackedValues())
            samples.push_back(std::to_string(it.value) + it.eventID);
        return samples;
    }

    TestWorld world;
    std::int64_t shells = 3;
    std::shared_ptr<Remote::RemoteContent> content = std::make_shared<Remote::RemoteContent>();
    // Members are built in the order of their declaration: the settings need the content, and the
    // service needs the settings.
    Remote::RemoteSettingsService settings{content, Remote::SettingsTypesOf<MemoryGraphingServiceOTASettings>(),
                                           "Settings/GameSettings"};
    // The lambda reads the number at the time of a sample, so a test changes what is measured by
    // assigning to it.
    MemoryGraphingService service{settings, {Tracker([this] { return shells; }, "Shells", "")}};
};

TEST_F(MemoryGraphing, SamplesChangesAndEventsOnlyWhileARemoteModelAsks) {
    service.HandleUpdate(60);
    service.CaptureEvent("Early");
    EXPECT_THAT(Samples(), IsEmpty());

    Send(R"("intervalCaptureEnabled": true, "captureIntervalSeconds": 2)");
    service.HandleUpdate(0);  // the interval has run all along
    // The two seconds are up, but the value is still 3, and an unchanged value is not recorded
    // again.
    service.HandleUpdate(2);
    shells = -1;
    // One second of two: the change to -1 is not seen until the update after the next expectation.
    service.HandleUpdate(1);
    service.CaptureEvent("Unheard");
    EXPECT_THAT(Samples(), ElementsAre("3"));
    service.HandleUpdate(1);
    EXPECT_FALSE(service.IsCapturingAnything());

    Send(R"("intervalCaptureEnabled": true, "eventCaptureEnabled": true, "captureIntervalSeconds": 0)");
    // An event is recorded even though the value is still -1. The update at the end adds nothing,
    // as 9 was already recorded by "More".
    service.CaptureEvent("Same");
    shells = 9;
    service.CaptureEvent("More");
    service.HandleUpdate(0);
    EXPECT_THAT(Samples(), ElementsAre("3", "-1", "-1Same", "9More"));
    EXPECT_EQ(service.Trackers().front().MinValue(), -1);
    EXPECT_EQ(service.Trackers().front().MaxValue(), 9);
    EXPECT_TRUE(service.IsCapturingAnything());
}

TEST_F(MemoryGraphing, MailsWhatItHasMeasured) {
    std::string link;
    Device::Settings().OpenLink = [&](const std::string& address) { link = address; };
    Send(R"("eventCaptureEnabled": true)");
    Clock::PassTime(2);
    // A bare "&" would end the body of the link, so the name shows whether the text is escaped.
    service.CaptureEvent("A & B");
    world.Place(R"({"Active": false, "Children": [{"Name": "Child"}]})");
    service.CaptureEvent("Placed");
    service.SendMemoryReport();

    const std::string beginning = "mailto:?subject=Tracker%20logs&body=";
    ASSERT_THAT(link, testing::StartsWith(beginning));
    const JsonValue trackers = JsonValue::Parse(DecodeAddressPart(link.substr(beginning.size())))["trackers"];
    ASSERT_EQ(trackers.Elements().size(), 11u);
    EXPECT_EQ(trackers.Elements()[0].ToJson(),
              R"({"trackedValues":[{"timeInSeconds":2.0,"value":3,"eventID":"A & B"},)"
              R"({"timeInSeconds":2.0,"value":3,"eventID":"Placed"}],"description":"Shells"})");
    // The first event was captured before the object was placed and the second after it, so the
    // range of this tracker is the number of objects that were added.
    const Tracker& objects = service.Trackers()[1];
    EXPECT_EQ(objects.MaxValue() - objects.MinValue(), 4) << "two of the template, two of its copy";
}

TEST_F(MemoryGraphing, MailsTheBeginningOfWhatNoLinkCouldHold) {
    std::string link;
    Device::Settings().OpenLink = [&](const std::string& address) { link = address; };
    Send(R"("eventCaptureEnabled": true)");
    for (int event = 0; event < 500; ++event) service.CaptureEvent("A & B");
    service.SendMemoryReport();
    // At about 50 characters a sample, 500 events make some 25'000 for the first tracker alone,
    // before escaping and without the other trackers. The upper bound is 131'072, and the lower
    // one shows that much of the report is still sent.
    EXPECT_THAT(link, testing::SizeIs(testing::AllOf(testing::Gt(30'000), testing::Lt(128 * 1024))));
}

}  // namespace
}  // namespace Veskar::MemoryGraphing
