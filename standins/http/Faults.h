#pragma once

// Ways in which one exchange goes wrong, for `StandInServer::Spoil`.

#include <string>
#include <vector>

#include "standins/http/StandInServer.h"

namespace Orvane::Faults {

// The server does not act.
Fault HangUpBefore();
Fault Status(int status);
Fault Instead(Answer answer);
Fault Silence();
/// Of a network that wants him to log in first.
Fault LoginPage();

// The server acts, and its answer suffers.
Fault HangUpAfter();
/// Half of the body comes.
Fault CutShort();
Fault WrongMediaType();
/// Status and headers stay, and the body is "{}".
Fault EmptyObject();
/// Seconds of real time.
Fault Delay(double seconds);

struct NamedFault {
    std::string Name;
    Fault Spoils;
};

/// For sweeps: all that cost no real time, with the statuses 401, 410, 412 and 500.
std::vector<NamedFault> Quick();

}  // namespace Orvane::Faults
