#pragma once

// What the game has to say of a run. Its members follow the engine's own in the file that `--report` asks for, which
// is written after the quit: `OnQuit` is not too late. To end the run, see `Lifecycle::Quit`.

#include "engine/base/Global.h"
#include "engine/json/JsonValue.h"

namespace Orvane {

class RunReport {
public:
    /// A later value takes the place of an earlier one.
    static void Set(std::string_view name, JsonValue value) {
        Global<RunReport>()._members.Set(name, std::move(value));
    }
    static const JsonValue& Members() { return Global<RunReport>()._members; }

private:
    JsonValue _members = JsonValue::Object();
};

}  // namespace Orvane
