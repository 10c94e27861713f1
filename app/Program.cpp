#include "app/Program.h"

#include <cstdio>
#include <cstdlib>

#include "app/Run.h"
#include "engine/base/Format.h"
#include "engine/render/Display.h"

namespace Veskar::App {
namespace {

constexpr double k_secondsWithoutDisplay = 30;

void Say(const std::string& line) {
    std::fprintf(stderr, "%s\n", line.c_str());
}

bool IsSet(const char* variable) {
    const char* value = std::getenv(variable);
    return value && *value;
}

/// Says why, if there can be no window.
std::optional<std::string> OpenWindow(const Options& options) {
    if (!IsSet("DISPLAY") && !IsSet("WAYLAND_DISPLAY") && !IsSet("SDL_VIDEODRIVER")) return "There is no display";
    try {
        Display::OpenWindow("Mirel", options.Size.value_or(Vector2Int()));
        return std::nullopt;
    } catch (const Error& failure) {
        return Format("There is no display to draw on ({0})", failure.what());
    }
}

void GoHeadless(Options& options, const std::string& reason) {
    options.IsHeadless = true;
    if (!options.Seconds) options.Seconds = k_secondsWithoutDisplay;
    if (options.PicturesFolder.empty()) options.PicturesFolder = UsualPicturesFolder;
    Say(Format("{0}: playing headless for {1} seconds and leaving pictures in {2}", reason, *options.Seconds,
               options.PicturesFolder));
}

}  // namespace

int RunProgram(const std::vector<std::string>& words) {
    try {
        Options options = ParseOptions(words);
        if (options.WantsHelp) {
            std::fputs(HelpText().c_str(), stdout);
            return 0;
        }
        Run::EndOnSignals();
        if (!options.IsHeadless) {
            if (const std::optional<std::string> reason = OpenWindow(options)) GoHeadless(options, *reason);
        }
        return Run(std::move(options)).Play();
    } catch (const OptionError& refusal) {
        Say(refusal.what());
        return ExitRefused;
    } catch (const std::exception& failure) {
        Say(failure.what());
        return ExitFailed;
    }
}

}  // namespace Veskar::App
