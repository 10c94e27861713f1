#pragma once

// For tests that use `qa_script`.

#include <cstdio>
#include <string_view>

#include "qa/script/Script.h"
#include "tests/support/Files.h"
#include "tests/support/TestWorld.h"

namespace Veskar {

/// Runs the world through a script, in the words of `--input`: `ASSERT_TRUE(Follows(world, "tap Play \n check"));`
/// Seconds count from the call, and pictures are left when GALLERY is set.
[[nodiscard]] inline testing::AssertionResult Follows(TestWorld& world, std::string_view text) {
    const Scripting::Outlets outlets{[](const std::string& dump) { std::fputs(dump.c_str(), stdout); }, LeavePicture};
    const double start = Clock::RunningTime();
    try {
        for (Scripting::Script script = Scripting::Script::Parse(text); !script.IsOver(); world.RunFrames())
            script.Play(Clock::RunningTime() - start, outlets);
        return testing::AssertionSuccess();
    } catch (const Scripting::ScriptFailure& failure) {
        return testing::AssertionFailure() << failure.what();
    }
}

}  // namespace Veskar
