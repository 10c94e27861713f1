#include "engine/device/Preferences.h"

#include <filesystem>
#include <iomanip>
#include <map>
#include <sstream>
#include <variant>

#include "engine/base/Global.h"
#include "engine/base/Log.h"
#include "engine/base/ReadFile.h"
#include "engine/base/ReplaceFile.h"
#include "engine/device/Device.h"

namespace Orvane {
namespace {

/// On disk an entry is its key in quotes, then a number or a text in quotes: `"Music" 1`.
class PreferenceStore {
public:
    using Value = std::variant<int, std::string>;
    using Table = std::map<std::string, Value, std::less<>>;

    Table& Entries() {
        Load();
        return _entries;
    }

    template <class T>
    const T* Find(std::string_view key) {
        const auto entry = Entries().find(key);
        return entry == _entries.end() ? nullptr : std::get_if<T>(&entry->second);
    }

    void Set(std::string_view key, const Value& value) {
        const auto [entry, isNew] = Entries().try_emplace(std::string(key), value);
        if (isNew || entry->second != value) _isChanged = true;
        entry->second = value;
    }

    void MarkChanged() { _isChanged = true; }

    void Save() {
        if (!_isChanged || !Load()) return;
        std::ostringstream text;
        for (const auto& [key, value] : _entries) {
            text << std::quoted(key) << ' ';
            if (const int* number = std::get_if<int>(&value)) {
                text << *number << '\n';
            } else {
                text << std::quoted(std::get<std::string>(value)) << '\n';
            }
        }

        // A failed save is tried again at every call, but told only once.
        const bool hasFailed = ReplaceFile(_path, _path + ".new", text.str()) != std::error_code();
        if (hasFailed && !_hasFailed) Log::Error("The preferences could not be written to " + _path);
        _isChanged = _hasFailed = hasFailed;
    }

private:
    /// On first use, so that a run without preferences touches no file. One that cannot be read is tried again at every
    /// call: it must not be written over.
    bool Load() {
        if (_isLoaded) return true;
        // Beside the saves, not among them: the game may list or empty that folder.
        _path = std::filesystem::path(Device::SaveFolder()).replace_filename("preferences.txt");
        const std::optional<std::string> text = ReadFile(_path);
        std::error_code ignored;
        _isLoaded = text || std::filesystem::status(_path, ignored).type() == std::filesystem::file_type::not_found;
        if (text) ReadEntries(*text);
        if (!_isLoaded && !std::exchange(_hasFailed, true))
            Log::Error("The preferences could not be read from " + _path);
        return _isLoaded;
    }

    void ReadEntries(const std::string& text) {
        std::istringstream entries(text);
        while (!(entries >> std::ws).eof()) {
            if (!ReadEntry(entries)) return Log::Warning("The end of " + _path + " is damaged and was passed over.");
        }
    }

    bool ReadEntry(std::istream& entries) {
        std::string key;
        if (!(entries >> std::quoted(key) >> std::ws)) return false;
        std::string text;
        int number = 0;
        const bool isText = entries.peek() == '"';
        if (!(isText ? entries >> std::quoted(text) : entries >> number)) return false;
        // What was set before the file opened is newer.
        _entries.try_emplace(key, isText ? Value(text) : Value(number));
        return true;
    }

    Table _entries;
    std::string _path;
    bool _isLoaded = false;
    bool _isChanged = false;
    bool _hasFailed = false;
};

PreferenceStore& Store() {
    return Global<PreferenceStore>();
}

}  // namespace

std::string Preferences::GetText(std::string_view key, std::string_view byDefault) {
    const auto* text = Store().Find<std::string>(key);
    return text ? *text : std::string(byDefault);
}

void Preferences::SetText(std::string_view key, std::string_view value) {
    Store().Set(key, std::string(value));
}

int Preferences::GetInt(std::string_view key, int byDefault) {
    const int* number = Store().Find<int>(key);
    return number ? *number : byDefault;
}

void Preferences::SetInt(std::string_view key, int value) {
    Store().Set(key, value);
}

bool Preferences::Has(std::string_view key) {
    return Store().Entries().contains(key);
}

void Preferences::Delete(std::string_view key) {
    if (Store().Entries().erase(std::string(key)) > 0) Store().MarkChanged();
}

void Preferences::DeleteAll() {
    Store().Entries().clear();
    Store().MarkChanged();
}

void Preferences::Save() {
    Store().Save();
}

}  // namespace Orvane
