/*
 * Turns each line into a Step, whose closure is tried once a frame and answers with an Outcome.
 * Words and numbers are read during parsing, so a malformed line fails before the run, while the
 * screen is examined anew at each attempt. Waiting asks for another try and carries the reason to
 * report when patience runs out; Fed makes the script rest, and Last ends it. Taps and settled
 * steps remember the previous attempt in their closure, to tell whether things have moved.
 */
#include "qa/script/Steps.h"

#include <algorithm>

#include "engine/base/Clock.h"
#include "engine/base/Format.h"
#include "engine/base/Global.h"
#include "engine/base/Text.h"
#include "engine/device/Lifecycle.h"
#include "engine/input/Input.h"
#include "engine/input/InputScript.h"
#include "engine/input/ScriptLine.h"
#include "engine/inspection/ScreenCheck.h"
#include "engine/scene/Scenes.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Label.h"
#include "engine/ui/UiSystem.h"
#include "engine/ui/controls/Control.h"
#include "qa/script/Sight.h"

namespace Veskar::Scripting {
namespace {

using Moment = Step::Moment;

constexpr double k_longestWait = 1e9;
/// What pulses or spins never comes to rest, so it is looked at after this many seconds.
constexpr double k_settlingTime = 1;
/// Units a frame at which a control is too fast for a finger.
constexpr float k_fastestTarget = 4;
/// Not the first, which timed lines may be holding down.
constexpr int k_tappingFinger = 31;

Outcome WaitFor(std::string reason) {
    return {Outcome::Waiting, std::move(reason)};
}

Outcome NotShown(const std::string& name) {
    return WaitFor(Format("nothing called \"{0}\" is shown", name));
}

/// Empty when a press at its centre would come to it.
std::string WhyNotPressable(const ShownObject& target) {
    // A control that does not respond is reported by its state, before asking what a press would
    // hit.
    if (target.Input && !target.Input->IsResponsive()) return target.Object->Path() + " is " + target.States().front();
    if (target.IsReachedAt(target.Box.Centre())) return "";

    // A text on a button is pressed with its button.
    const SceneObject* hit = Global<UiSystem>().ObjectAt(target.Box.Centre());
    // A target with an Input of its own gets no carrier, and so has to be reached itself.
    const Control* carrier = target.Input ? nullptr : target.Object->GetComponentInParents<Control>();
    if (hit && carrier && carrier->IsResponsive() && hit->GetComponentInParents<Control>() == carrier) return "";
    return Format("a press on {0} would go to {1}", target.Object->Path(), hit ? hit->Path() : "nothing");
}

Step ReadTap(ScriptLine& line) {
    return {[name = line.Word("a name"), lastSeenAt = std::optional<Vector2>()](const Moment&) mutable -> Outcome {
        const Sight sight;
        // Emptied at the start of each attempt, so a target that vanishes or gets covered for a
        // frame must be seen twice in a row again.
        const std::optional<Vector2> before = std::exchange(lastSeenAt, std::nullopt);
        std::string obstacle;
        for (const ShownObject* named : sight.Named(name)) {
            const ShownObject& target = sight.ControlOf(*named);
            if (const std::string why = WhyNotPressable(target); !why.empty()) {
                // A blocked namesake does not end the search; the topmost one's reason is kept for
                // the report.
                if (obstacle.empty()) obstacle = why;
                continue;
            }

            const Vector2 centre = *(lastSeenAt = target.Box.Centre());
            // The first sight never leads to a tap, as there is no place to compare with. At 2
            // pixels a unit, a shift of up to 8 pixels between attempts still counts as holding
            // still.
            if (!before || Distance(*before, centre) > k_fastestTarget * Canvas::PixelsPerUnit())
                return WaitFor(target.Object->Path() + " does not hold still");
            if (Input::IgnoresNewTouches()) return WaitFor("another finger keeps its hold");
            Input::Feed(TouchEvent{k_tappingFinger, TouchPhase::Began, centre});
            Input::Feed(TouchEvent{k_tappingFinger, TouchPhase::Ended, centre});
            return {Outcome::Fed};
        }
        return obstacle.empty() ? NotShown(name) : WaitFor(obstacle);
    }};
}

const ShownObject* InFront(const Sight& sight, const std::string& name) {
    const std::vector<const ShownObject*> named = sight.Named(name);
    // Named lists the topmost first, so this is the topmost namesake with no veil above it.
    const auto found = std::ranges::find(named, 0, &ShownObject::VeilsAbove);
    return found == named.end() ? nullptr : *found;
}

// Meant for when InFront has found nothing: any namesake there is must then have a veil above it.
Outcome NotInFront(const Sight& sight, const std::string& name) {
    return sight.Named(name).empty() ? NotShown(name) : WaitFor(name + " is behind a veil");
}

Step ReadWait(ScriptLine& line) {
    if (ParseDouble(line.Peek())) {
        // A pause does nothing but wait, so it needs endless patience: with the 10 seconds that
        // Help states, `wait 15` would fail.
        const double seconds = line.Number("seconds", 0, k_longestWait);
        return {[=](const Moment& now) { return Clock::HasReached(now.Waited, seconds) ? Outcome() : WaitFor(""); },
                Infinity};
    }

    Step step{[name = line.Word("a name or seconds")](const Moment&) {
        // A scene's name is enough at once, but a flow state counts only when no screen is coming
        // or going.
        if (Scenes::ActiveName() == name || (TopScreenName() == name && !IsFlowBusy())) return Outcome();
        const Sight sight;
        return InFront(sight, name) ? Outcome() : NotInFront(sight, name);
    }};
    if (line.WordsLeft() > 0) step.Patience = line.Number("the seconds that it may take", 0, k_longestWait);
    return step;
}

Step ReadExpect(ScriptLine& line) {
    // The order matters: the name is taken first, and Rest gets all the words after it.
    const std::string name = line.Word("a name"), wanted = line.Rest("a text");
    return {[=](const Moment&) {
        const Sight sight;
        const std::vector<const ShownObject*> named = sight.Named(name);
        if (named.empty()) return NotShown(name);

        std::vector<std::string> found;
        for (const ShownObject* outer : named) {
            // The front entry is the topmost. If it has no veil above it, a namesake behind a
            // dialog's veil ends the search, so its texts cannot satisfy the line.
            if (outer->VeilsAbove > named.front()->VeilsAbove) break;
            std::ranges::copy(sight.ControlOf(*outer).States(), std::back_inserter(found));
            for (const ShownObject* it : sight.Within(*outer)) {
                if (it->Text && it->Text->Text() == wanted) return Outcome();
                if (it->Text) found.push_back(it->Wording());
            }
        }
        // Catches states such as `off`, and texts whose Wording fits although their raw text did
        // not.
        if (std::ranges::count(found, wanted) > 0) return Outcome();
        return WaitFor(found.empty() ? "it shows no text" : Format("it shows \"{0}\"", Join(found, "\", \"")));
    }};
}

Step ReadWheelOver(ScriptLine& line) {
    const std::string name = line.Word("a name");
    const auto notches = static_cast<float>(line.Number("notches from -1000 to 1000", -1000, 1000));
    return {[=](const Moment&) -> Outcome {
        const Sight sight;
        const ShownObject* target = InFront(sight, name);
        if (!target) return NotInFront(sight, name);
        // The wheel event carries only its notches, so the mouse has to be over the target first.
        Input::Feed(MouseEvent{MouseAction::Move, target->Box.Centre()});
        Input::Feed(WheelEvent{{0, notches}});
        return {Outcome::Fed};
    }};
}

/// Does it once no screen is coming or going and nothing has moved for a frame.
Step OnceSettled(std::function<Outcome(const Moment&)> look) {
    return {[look, before = std::optional<std::vector<Rect>>()](const Moment& now) mutable {
        if (IsFlowBusy()) return WaitFor("a screen is still coming or going");

        std::vector<Rect> boxes;
        for (const ShownObject& it : ShownObjects()) {
            // Things in the world are left out, so that movement in the game does not keep the
            // screen from settling.
            if (!it.IsInWorld) boxes.push_back(it.Box);
        }
        // On the first look `before` holds nothing and equals no list, not even an empty one, so
        // stillness takes two looks.
        const bool isStill = std::exchange(before, boxes) == boxes;
        if (!isStill && now.Waited < k_settlingTime) return WaitFor("the screen is still moving");

        // A flaw of something in motion may be a toast that has only just begun to slide in.
        Outcome outcome = look(now);
        // While things move, a flaw found between 1 and 2 seconds is looked at again in the next
        // frame; from 2 seconds on it stands.
        if (outcome.Is == Outcome::Failed && !isStill && now.Waited < 2 * k_settlingTime) outcome.Is = Outcome::Waiting;
        return outcome;
    }};
}

Step ReadCheck(ScriptLine&) {
    return OnceSettled([](const Moment&) {
        std::string findings;
        for (const Finding& finding : CheckScreen()) findings += "\n  " + finding.ToString();
        // Fails outright instead of waiting, since OnceSettled has already allowed for movement.
        return findings.empty() ? Outcome() : Outcome{Outcome::Failed, "the screen is flawed" + findings};
    });
}

Step ReadPicture(ScriptLine& line) {
    return OnceSettled([name = line.Word("the picture's name")](const Moment& now) {
        now.Out.TakePicture(name);
        return Outcome();
    });
}

Step ReadDump(ScriptLine&) {
    return OnceSettled([](const Moment& now) {
        now.Out.Print(Sight().Dump());
        return Outcome();
    });
}

Step ReadQuit(ScriptLine&) {
    return {[](const Moment&) {
        // Last makes the script drop whatever lines come after this one.
        Lifecycle::Quit();
        return Outcome{Outcome::Last};
    }};
}

// `wheel` is absent because it has two forms, which ReadWords tells apart.
constexpr std::pair<std::string_view, Step (*)(ScriptLine&)> k_stepReaders[] = {
    {"tap", ReadTap},         {"wait", ReadWait}, {"expect", ReadExpect}, {"check", ReadCheck},
    {"picture", ReadPicture}, {"dump", ReadDump}, {"quit", ReadQuit},
};

Step ReadWords(ScriptLine& line) {
    std::vector<std::string_view> words;
    for (const auto& [word, read] : k_stepReaders) {
        if (line.Take(word)) return read(line);
        words.push_back(word);
    }
    // `wheel List -3` has three words and goes over a name; `wheel -2` has two and is left to
    // InputScript. The count is checked first, because Take uses up the word.
    if (line.WordsLeft() == 3 && line.Take("wheel")) return ReadWheelOver(line);

    // The action is read now, during parsing, and only played when the step's turn comes.
    return {[action = InputScript::ReadAction(line, Join(words, ", "))](const Moment&) {
        InputScript::Play(action);
        return Outcome{Outcome::Fed};
    }};
}

}  // namespace

Step ReadStep(ScriptLine& line) {
    Step step = ReadWords(line);
    // Checks for surplus words in one place, so the readers above need not.
    line.ExpectEnd();
    // Kept for the message of Script::Fail.
    step.Line = line.Quoted();
    return step;
}

}  // namespace Veskar::Scripting
