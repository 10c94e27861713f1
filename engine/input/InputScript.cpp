#include "engine/input/InputScript.h"

#include <algorithm>
#include <charconv>
#include <sstream>

#include "engine/base/Clock.h"
#include "engine/base/Errors.h"
#include "engine/device/Lifecycle.h"
#include "engine/input/Input.h"

namespace Orvane {
namespace {

constexpr float k_pixelLimit = 1e6f;

/// One line, read word by word. Whatever does not fit throws, saying what was expected.
class Line {
public:
    Line(const std::string& text, int number) : _words(text.substr(0, text.find('#'))), _number(number) {}

    bool IsOver() { return (_words >> std::ws).eof(); }

    template <class T>
    T Number(const char* what, T least, T most) {
        const std::string word = Word();
        T value{};
        const auto [end, error] = std::from_chars(word.data(), word.data() + word.size(), value);
        if (error != std::errc() || end != word.data() + word.size() || !(value >= least && value <= most)) Fail(what);
        return value;
    }

    template <class T>
    T Choice(std::initializer_list<std::pair<const char*, T>> choices) {
        const std::string word = Word();
        std::string names;
        for (const auto& [name, value] : choices) {
            if (word == name) return value;
            names += (names.empty() ? "one of " : ", ") + std::string(name);
        }
        Fail(names);
    }

    Vector2 Position() {
        const float x = Number("x in pixels", -k_pixelLimit, k_pixelLimit);
        return {x, Number("y in pixels", -k_pixelLimit, k_pixelLimit)};
    }

    bool Switch() { return Choice<bool>({{"on", true}, {"off", false}}); }

    [[noreturn]] void Fail(const std::string& expected) const {
        throw Error("line " + std::to_string(_number) + ": expected " + expected);
    }

private:
    std::string Word() {
        std::string word;
        _words >> word;
        return word;
    }

    std::istringstream _words;
    int _number;
};

InputScript::Action ReadTouch(Line& line) {
    return TouchEvent{line.Number("a finger from 0 to 31", 0, 31),
                      line.Choice<TouchPhase>({{"began", TouchPhase::Began},
                                               {"moved", TouchPhase::Moved},
                                               {"ended", TouchPhase::Ended},
                                               {"cancelled", TouchPhase::Cancelled}}),
                      line.Position()};
}

InputScript::Action ReadMouse(Line& line) {
    return MouseEvent{
        line.Choice<MouseAction>({{"down", MouseAction::Down}, {"move", MouseAction::Move}, {"up", MouseAction::Up}}),
        line.Position()};
}

InputScript::Action ReadKey(Line& line) {
    const auto action = line.Choice<KeyAction>({{"down", KeyAction::Down}, {"up", KeyAction::Up}});
    return KeyEvent{static_cast<Key>(line.Number("a key code", 1, KeyCodeLimit - 1)), action};
}

InputScript::Action ReadAxis(Line& line) {
    return AxisEvent{line.Choice<Axis>({{"Horizontal", Axis::Horizontal}, {"Vertical", Axis::Vertical}}),
                     line.Number("a value from -1 to 1", -1.f, 1.f)};
}

InputScript::Action ReadPause(Line& line) {
    return InputScript::Pause{line.Switch()};
}

InputScript::Action ReadFocus(Line& line) {
    return InputScript::Focus{line.Switch()};
}

}  // namespace

InputScript InputScript::Parse(std::string_view text) {
    InputScript script;
    std::istringstream lines{std::string(text)};
    int number = 0;
    for (std::string words; std::getline(lines, words);) {
        Line line(words, ++number);
        if (line.IsOver()) continue;

        const double second = line.Number("the event's second", 0.0, 1e9);
        const auto read = line.Choice<Action (*)(Line&)>({{"touch", ReadTouch},
                                                          {"mouse", ReadMouse},
                                                          {"key", ReadKey},
                                                          {"axis", ReadAxis},
                                                          {"pause", ReadPause},
                                                          {"focus", ReadFocus}});
        script._cues.push_back({second, read(line)});
        if (!line.IsOver()) line.Fail("the end of the line");
    }
    std::ranges::stable_sort(script._cues, {}, &Cue::Second);
    return script;
}

void InputScript::PlayUntil(double seconds) {
    while (!IsOver() && Clock::HasReached(seconds, _cues[_next].Second)) {
        const Action& action = _cues[_next++].What;
        if (const auto* event = std::get_if<InputEvent>(&action)) Input::Feed(*event);
        if (const auto* pause = std::get_if<Pause>(&action)) Lifecycle::SetPaused(pause->IsOn);
        if (const auto* focus = std::get_if<Focus>(&action)) Lifecycle::SetFocus(focus->IsOn);
    }
}

}  // namespace Orvane
