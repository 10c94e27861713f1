#pragma once

#include "engine/base/Orvane.h"

namespace Orvane {
class JsonValue;
}

namespace Veskar::Mirel::Game {

/// Whether somebody has played between these two saves of an account. Where two phones disagree, only play can make a
/// phone's save win over the other one's: not what time changes by itself, nor what a look at a screen leaves behind.
/// Whatever this does not know counts as play.
bool HasPlayedOn(const JsonValue& before, const JsonValue& after);

}  // namespace Veskar::Mirel::Game
