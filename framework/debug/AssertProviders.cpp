/*
 * Check is the gate behind the assertions: it puts a text together only when one fails in a
 * development build, and hands it to the virtual Complain, which sends it to the provider's own
 * output.
 */
#include "framework/debug/AssertProviders.h"

#include <cstdio>

#include "engine/base/Format.h"
#include "engine/base/Log.h"
#include "engine/base/Text.h"

namespace Veskar::Core::Debug {

void AssertProvider::IAssertProvider::Check(bool holds, std::string_view expectation, std::string_view message) {
    if (holds || !IsDevelopmentBuild) return;
    // The trim removes the blank left at the end when no message was given.
    Complain(TrimEnd(Format("Assertion failed, expected {0}. {1}", expectation, message)));
}

void Platform::Orvane::AssertProvider::OrvaneAssertProvider::Complain(std::string_view text) {
    Log::Write(LogLevel::Assert, text);
}

void Platform::Native::AssertProvider::NativeAssertProvider::Complain(std::string_view text) {
    std::fputs(Format("{0}\n", text).c_str(), stderr);
}

}  // namespace Veskar::Core::Debug
