#pragma once

// Which of a save's two copies goes on. Another device's save gives way only to one that has been played on, whatever
// times and tags say. Only where both have been do clocks have a say.

namespace Veskar::GameManager::PlayerState {

enum class CloudCopy {
    None,
    Unreadable,  // a newer build may have written it
    Followed,    // the version that the device's copy follows on
    Former,      // older than what the device holds, though that was confirmed: the server is back from its backup
    Foreign,     // written by another device, or by the server's keepers
};

enum class Winner { Neither, Device, Cloud, LaterPlayed };

constexpr Winner Decide(CloudCopy cloud, bool deviceHasUnsent) {
    using enum Winner;
    switch (cloud) {
        case CloudCopy::Unreadable: return Neither;
        case CloudCopy::None:
        case CloudCopy::Followed: return deviceHasUnsent ? Device : Neither;
        case CloudCopy::Former: return Device;
        case CloudCopy::Foreign: return deviceHasUnsent ? LaterPlayed : Cloud;
    }
    return Neither;
}

}  // namespace Veskar::GameManager::PlayerState
