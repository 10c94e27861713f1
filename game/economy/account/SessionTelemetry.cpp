#include "game/economy/account/SessionTelemetry.h"

#include "engine/base/Clock.h"
#include "engine/base/Format.h"
#include "engine/base/Log.h"
#include "engine/json/Json.h"
#include "game/economy/account/StoredCount.h"

namespace Veskar::Game::Services::Analytics {
namespace {

void LoadCounts(const JsonValue& stored, CountTable& counts) {
    if (!stored.IsObject()) return;
    counts.clear();
    for (const auto& [key, count] : stored.Members()) counts[key] = StoredInteger(count);
}

}  // namespace

PropertyTable SessionTelemetry::ToDictionary() const {
    Log::Info(Format("SessionTelemetry::ToDictionary SessionDuration:{0}", SessionDuration()));
    return PropertyTable::Object({
        {"session_counter", SessionCounter},
        {"session_duration", SessionDuration()},
        {"ads_requested", ToJsonValue(AdsRequested)},
        {"ads_started", ToJsonValue(AdsShown)},
        {"ads_seen", ToJsonValue(AdsSeen)},
        {"ads_clicked", ToJsonValue(AdsClicked)},
        {"ads_unfilled", AdsUnfilled},
        {"ads_seen_why", ToJsonValue(AdsSeenContext)},
        {"framerate_mean", FramerateMean},
        {"framerate_p1", FramerateP1},
        {"framerate_p5", FramerateP5},
        {"framerate_p50", Framerate50},
        {"load_time", BootLoadTime},
        {"context", LaunchContext},
    });
}

void SessionTelemetry::LoadPersistentKeys(const PropertyTable& data) {
    SessionCounter = StoredInteger(data["session_counter"]);
    LoadCounts(data["ads_requested"], AdsRequested);
    LoadCounts(data["ads_started"], AdsShown);
    LoadCounts(data["ads_seen"], AdsSeen);
    LoadCounts(data["ads_clicked"], AdsClicked);
    AdsUnfilled = StoredInteger(data["ads_unfilled"]);
    LoadCounts(data["ads_seen_why"], AdsSeenContext);
    FramerateMean = StoredInteger(data["framerate_mean"]);
    FramerateP1 = StoredInteger(data["framerate_p1"]);
    FramerateP5 = StoredInteger(data["framerate_p5"]);
    Framerate50 = StoredInteger(data["framerate_p50"]);
    BootLoadTime = static_cast<float>(StoredInteger(data["load_time"]));
}

void SessionTelemetry::RecordSessionAd(CountTable& adRecord, const std::string& key) {
    adRecord[key] = Mirel::Game::OneMore(adRecord[key]);
}

float SessionTelemetry::SessionDuration() const {
    return static_cast<float>(Clock::RunningTime());
}

}  // namespace Veskar::Game::Services::Analytics
