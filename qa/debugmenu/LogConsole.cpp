#include "qa/debugmenu/LogConsole.h"

#include "analytics/diagnostics/Mail.h"
#include "engine/base/Clock.h"
#include "engine/base/Format.h"
#include "engine/device/Device.h"
#include "engine/scene/Copy.h"
#include "engine/scene/Scenes.h"
#include "engine/ui/Rectangle.h"
#include "qa/debugmenu/TextForTesters.h"

namespace Veskar::DebugMenuFramework {
namespace {

constexpr std::size_t k_shownLines = 100;
constexpr std::size_t k_shownCharacters = 400;  // of a line
constexpr Colour k_warningColour = Colour::FromRgb(0xFFD75A);
constexpr Colour k_errorColour = Colour::FromRgb(0xFF8A7A);

bool IsError(LogLevel level) {
    return level >= LogLevel::Error;
}

}  // namespace

LogConsole* LogConsole::Instance() {
    return Scenes::FindComponent<LogConsole>(Include::Inactive);
}

void LogConsole::Initialise(const LogConsoleOptions& options) {
    _options = options;
    if (options.AutosaveLogsToFile && !_autosave.is_open()) _autosave.open(Device::SaveFolder() + "/Log.txt");
    Listen();
}

std::string LogConsole::AllLogs() const {
    std::string text;
    for (const Line& line : _lines) text += line.Text + '\n';
    return text;
}

void LogConsole::CopyLogs() const {
    Device::SetClipboardText(AllLogs());
}

void LogConsole::SaveLogs() const {
    const std::string path = Format("{0}/Log_{1}.txt", Device::SaveFolder(), Clock::UtcNow().Ticks());
    if (std::ofstream(path) << AllLogs() << std::flush)
        Log::Info("Saved the log to " + path);
    else
        Log::Error("The log cannot be written to " + path);
}

void LogConsole::SendLogs() const {
    const std::string text = AllLogs();
    const std::size_t sent = std::min(text.size(), Core::LongestMailBody);
    Core::OpenMail("Mirel Log", std::string_view(text).substr(text.size() - sent));  // the newest lines
}

void LogConsole::OnWake() {
    _copyButton->OnClick().Subscribe(this, &LogConsole::CopyLogs);
    _saveButton->OnClick().Subscribe(this, &LogConsole::SaveLogs);
    _sendButton->OnClick().Subscribe(this, &LogConsole::SendLogs);
    _closeButton->OnClick().Subscribe(this, [this] { GetObject().SetActive(false); });
    Listen();
}

void LogConsole::OnLateFrame() {
    if (_unshown > 0) ShowLines();
}

void LogConsole::Listen() {
    if (Log::OnWritten().IsSubscribed(this, &LogConsole::Add)) return;
    Log::OnWritten().Subscribe(this, &LogConsole::Add);
    GetObject().SurviveSceneLoads();
}

void LogConsole::Add(const LogEntry& entry) {
    const char* level = IsError(entry.Level) ? "Error: " : entry.Level == LogLevel::Warning ? "Warning: " : "";
    _lines.push_back({entry.Level, Format("{0:0.0} {1}{2}", Clock::RunningTime(), level, entry.Message)});
    if (_autosave.is_open()) _autosave << _lines.back().Text << std::endl;
    if (_lines.size() > KeptLines) _lines.pop_front();
    _unshown = std::min(_unshown + 1, k_shownLines);

    if (IsError(entry.Level) && _options.ForceConsoleAppearanceOnError) GetObject().SetActive(true);
}

void LogConsole::ShowLines() {
    // The newest stands on top, so whoever has scrolled down to read is not pulled away.
    SceneObject& content = _list->Content()->GetObject();
    for (std::size_t index = _lines.size() - std::exchange(_unshown, 0); index < _lines.size(); ++index) {
        const Line& line = _lines[index];
        Label& label = Instantiate(*_lineTemplate, &content);
        label.GetObject().SetSiblingIndex(0);
        label.SetText(Readable(line.Text, k_shownCharacters));
        if (line.Level != LogLevel::Log) label.SetColour(IsError(line.Level) ? k_errorColour : k_warningColour);
    }
    while (std::cmp_greater(content.ChildCount(), k_shownLines)) content.Child(content.ChildCount() - 1).Destroy();
}

}  // namespace Veskar::DebugMenuFramework
