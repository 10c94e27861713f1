#pragma once

// The last lines of the engine's log, whichever thread wrote them, on a panel over the game. It listens from when it
// is initialised or first shown, hidden or not, and outlives every scene.

#include <deque>
#include <fstream>
#include <string>

#include "engine/base/Log.h"
#include "engine/ui/Label.h"
#include "engine/ui/controls/Button.h"
#include "engine/ui/controls/ScrollView.h"

namespace Veskar::DebugMenuFramework {

struct LogConsoleOptions {
    bool ForceConsoleAppearanceOnError = false;
    bool AutosaveLogsToFile = false;  // every line of this start goes to "Log.txt" in the data folder
};

class LogConsole : public Component {
public:
    static constexpr std::size_t KeptLines = 500;

    /// Null while there is none.
    static LogConsole* Instance();

    void Initialise(const LogConsoleOptions& options);

    /// The kept lines, each with its time and level.
    std::string AllLogs() const;
    void CopyLogs() const;
    /// Into a new file of the data folder.
    void SaveLogs() const;
    void SendLogs() const;

    void OnWake() override;
    void OnLateFrame() override;

private:
    struct Line {
        LogLevel Level;
        std::string Text;
    };

    void Listen();
    void Add(const LogEntry& entry);
    void ShowLines();

    Ref<ScrollView> _list;
    Label* _lineTemplate = nullptr;
    Ref<Button> _copyButton;
    Ref<Button> _saveButton;
    Ref<Button> _sendButton;
    Ref<Button> _closeButton;

    LogConsoleOptions _options;
    std::deque<Line> _lines;
    std::size_t _unshown = 0;  // the newest lines, which have no label yet
    std::ofstream _autosave;

    ORVANE_MEMBERS(LogConsole, (), _list, _lineTemplate, _copyButton, _saveButton, _sendButton, _closeButton)
};

}  // namespace Veskar::DebugMenuFramework
