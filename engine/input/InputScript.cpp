#include "engine/input/InputScript.h"

#include <algorithm>

#include "engine/base/Clock.h"
#include "engine/base/Log.h"
#include "engine/base/Text.h"
#include "engine/device/Lifecycle.h"
#include "engine/input/Input.h"
#include "engine/input/ScriptLine.h"

namespace Orvane {
namespace {

using Action = InputScript::Action;
using Events = InputScript::Events;

constexpr double k_pixelLimit = 1e6;
constexpr int k_functionKeys = 12;

constexpr std::pair<std::string_view, Key> k_keyNames[] = {
    {"Backspace", Key::Backspace},
    {"Tab", Key::Tab},
    {"Return", Key::Return},
    {"Escape", Key::Escape},
    {"Space", Key::Space},
    {"BackQuote", Key::BackQuote},
    {"Delete", Key::Delete},
    {"Up", Key::Up},
    {"Down", Key::Down},
    {"Right", Key::Right},
    {"Left", Key::Left},
    {"Insert", Key::Insert},
    {"Home", Key::Home},
    {"End", Key::End},
    {"PageUp", Key::PageUp},
    {"PageDown", Key::PageDown},
    {"RightShift", Key::RightShift},
    {"LeftShift", Key::LeftShift},
    {"RightControl", Key::RightControl},
    {"LeftControl", Key::LeftControl},
    {"RightAlt", Key::RightAlt},
    {"LeftAlt", Key::LeftAlt},
};

Key ReadKeyName(ScriptLine& line) {
    for (const auto& [name, key] : k_keyNames) {
        if (line.Take(name)) return key;
    }
    for (int i = 0; i < k_functionKeys; ++i) {
        if (line.Take("F" + std::to_string(i + 1))) return static_cast<Key>(static_cast<int>(Key::F1) + i);
    }
    for (char digit = '0'; digit <= '9'; ++digit) {
        if (line.Take(std::string("Digit") + digit)) return static_cast<Key>(digit);
    }
    for (char letter = 'A'; letter <= 'Z'; ++letter) {
        if (line.Take({&letter, 1})) return static_cast<Key>(ToLower(letter));
    }
    return static_cast<Key>(
        line.Whole("a key such as Escape, Left, A, Digit1 or F5, or its code", 1, KeyCodeLimit - 1));
}

Vector2 ReadPosition(ScriptLine& line) {
    const auto x = static_cast<float>(line.Number("x in pixels", -k_pixelLimit, k_pixelLimit));
    return {x, static_cast<float>(line.Number("y in pixels", -k_pixelLimit, k_pixelLimit))};
}

bool ReadSwitch(ScriptLine& line) {
    return line.Choice<bool>({{"on", true}, {"off", false}});
}

Action ReadTouch(ScriptLine& line) {
    return Events{TouchEvent{line.Whole("a finger from 0 to 31", 0, 31),
                             line.Choice<TouchPhase>({{"began", TouchPhase::Began},
                                                      {"moved", TouchPhase::Moved},
                                                      {"ended", TouchPhase::Ended},
                                                      {"cancelled", TouchPhase::Cancelled}}),
                             ReadPosition(line)}};
}

Action ReadMouse(ScriptLine& line) {
    return Events{MouseEvent{
        line.Choice<MouseAction>({{"down", MouseAction::Down}, {"move", MouseAction::Move}, {"up", MouseAction::Up}}),
        ReadPosition(line)}};
}

Action ReadWheel(ScriptLine& line) {
    return Events{WheelEvent{{0, static_cast<float>(line.Number("notches from -1000 to 1000", -1000, 1000))}}};
}

Action ReadKey(ScriptLine& line) {
    if (line.Take("down")) return Events{KeyEvent{ReadKeyName(line), KeyAction::Down}};
    if (line.Take("up")) return Events{KeyEvent{ReadKeyName(line), KeyAction::Up}};
    const Key key = ReadKeyName(line);
    return Events{KeyEvent{key, KeyAction::Down}, KeyEvent{key, KeyAction::Up}};
}

Action ReadTyping(ScriptLine& line) {
    return Events{TextEvent{line.Rest("a text")}};
}

Action ReadAxis(ScriptLine& line) {
    return Events{AxisEvent{line.Choice<Axis>({{"Horizontal", Axis::Horizontal}, {"Vertical", Axis::Vertical}}),
                            static_cast<float>(line.Number("a value from -1 to 1", -1, 1))}};
}

Action ReadPause(ScriptLine& line) {
    return InputScript::Pause{ReadSwitch(line)};
}

Action ReadFocus(ScriptLine& line) {
    return InputScript::Focus{ReadSwitch(line)};
}

constexpr std::pair<std::string_view, Action (*)(ScriptLine&)> k_eventReaders[] = {
    {"touch", ReadTouch}, {"mouse", ReadMouse}, {"wheel", ReadWheel}, {"key", ReadKey},
    {"type", ReadTyping}, {"axis", ReadAxis},   {"pause", ReadPause}, {"focus", ReadFocus},
};

}  // namespace

InputScript InputScript::Parse(std::string_view text) {
    InputScript script;
    for (ScriptLine& line : ScriptLine::AllOf(text)) script.Add(line);
    return script;
}

void InputScript::Add(ScriptLine& line) {
    const double second = line.Number("the event's second", 0, 1e9);
    _cues.insert(std::ranges::upper_bound(_cues, second, {}, &Cue::Second), {second, ReadAction(line)});
    line.ExpectEnd();
}

Action InputScript::ReadAction(ScriptLine& line, std::string otherWords) {
    for (const auto& [name, read] : k_eventReaders) {
        if (line.Take(name)) return read(line);
        otherWords += (otherWords.empty() ? "" : ", ") + std::string(name);
    }
    line.Fail("one of " + otherWords);
}

void InputScript::Play(const Action& action) {
    if (const auto* events = std::get_if<Events>(&action)) std::ranges::for_each(*events, Input::Feed);
    if (const auto* pause = std::get_if<Pause>(&action)) Guarded([&] { Lifecycle::SetPaused(pause->IsOn); });
    if (const auto* focus = std::get_if<Focus>(&action)) Guarded([&] { Lifecycle::SetFocus(focus->IsOn); });
}

void InputScript::PlayUntil(double seconds) {
    while (!IsOver() && Clock::HasReached(seconds, _cues[_next].Second)) Play(_cues[_next++].What);
}

}  // namespace Orvane
