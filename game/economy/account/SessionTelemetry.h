#pragma once

#include "game/economy/account/PersistentTelemetry.h"

namespace Veskar::Game::Services::Analytics {

struct ISessionTelemetry {
    virtual ~ISessionTelemetry() = default;

    virtual PropertyTable ToDictionary() const = 0;
};

/// Counts sessions and adverts over all launches of an account: nothing here is ever cleared.
class SessionTelemetry final : public ISessionTelemetry, public ITelemetryPersistentData {
public:
    static constexpr const char* LaunchContext = "manual";

    PropertyTable ToDictionary() const override;

    std::string EntryName() const override { return "session"; }
    PropertyTable GetPersistentKeys() const override { return ToDictionary(); }
    void LoadPersistentKeys(const PropertyTable& data) override;

    /// One more in one of the tables below.
    static void RecordSessionAd(CountTable& adRecord, const std::string& key);
    /// Seconds since the program started. It is stored with the rest, but never read back.
    float SessionDuration() const;

    int SessionCounter = 0;
    float BootLoadTime = 0;  // whole seconds from the program's start to the first main menu or run

    // By placement, but for those shown: they are counted by the network that supplied them.
    CountTable AdsRequested;
    CountTable AdsShown;
    CountTable AdsSeen;
    CountTable AdsSeenContext;  // only keeps what was loaded
    CountTable AdsClicked;
    int AdsUnfilled = 0;

    // Frames a second: the mean, and the 1st, 5th and 50th percentile.
    int FramerateMean = 0;
    int FramerateP1 = 0;
    int FramerateP5 = 0;
    int Framerate50 = 0;
};

}  // namespace Veskar::Game::Services::Analytics
