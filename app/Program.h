#pragma once

#include <string>
#include <vector>

namespace Veskar::App {

// Exit codes. The game may end a run with one of its own; a signal ends it in good order with 128 and its number.
inline constexpr int ExitFailed = 1;   // a script was not met, the application did not start, or a file was not made
inline constexpr int ExitRefused = 2;  // a wrong option or value

/// All that the program does with the words of its command line. Gives the exit code.
int RunProgram(const std::vector<std::string>& words);

}  // namespace Veskar::App
