#pragma once

// Which of a save's two copies goes on. A copy that holds nothing unsent never wins, and is never sent: what times and
// tags say of it does not count. Only where both copies have been played on do clocks have a say.

namespace Veskar::GameManager::PlayerState {

enum class CloudCopy {
    None,
    Unreadable,  // a newer build may have written it
    Known,       // the version that the device's copy follows on, or one that the device has sent
    Foreign,     // written by another device, or by the server's keepers
};

enum class Winner { Neither, Device, Cloud, LaterPlayed };

constexpr Winner Decide(CloudCopy cloud, bool deviceHasUnsent) {
    using enum Winner;
    switch (cloud) {
        case CloudCopy::None: return deviceHasUnsent ? Device : Neither;
        case CloudCopy::Unreadable: return Neither;
        case CloudCopy::Known: return deviceHasUnsent ? Device : Cloud;
        case CloudCopy::Foreign: return deviceHasUnsent ? LaterPlayed : Cloud;
    }
    return Neither;
}

}  // namespace Veskar::GameManager::PlayerState
