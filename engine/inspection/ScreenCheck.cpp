#include "engine/inspection/ScreenCheck.h"

#include <ostream>

#include "engine/base/Format.h"
#include "engine/base/Global.h"
#include "engine/inspection/ShownScreen.h"
#include "engine/render/Font.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Label.h"
#include "engine/ui/Rectangle.h"
#include "engine/ui/TextBlock.h"
#include "engine/ui/UiSystem.h"
#include "engine/ui/controls/Control.h"

namespace Orvane {
namespace {

constexpr float k_tolerance = 0.5f;  // units
/// The ems of a line's height that are more than the gap to a next line.
constexpr float k_lettersHeight = 0.95f;

class ScreenChecker {
public:
    std::vector<Finding> CheckAll() {
        const std::vector<ShownObject> shown = ShownObjects();
        for (auto it = shown.begin(); it != shown.end(); ++it) {
            if (it->Text) CheckText(*it);
            if (!IsInFront(*it)) continue;

            CheckPlace(*it);
            if (it->Input) CheckTouchArea(*it), CheckReach(*it);
            for (auto below = shown.begin(); below != it; ++below) {
                if (IsInFront(*below)) CheckPair(*it, *below);
            }
        }
        return std::move(_findings);
    }

private:
    static bool IsInFront(const ShownObject& it) { return !it.IsInWorld && it.VeilsAbove == 0; }

    void CheckText(const ShownObject& it) {
        Label& label = *it.Text;
        const TextBlock& block = label.Block();
        const float height = block.Height() - label.GetFont()->LineHeight + k_lettersHeight;
        const Vector2 needed = Vector2{block.Width(), height} * block.FittedSize(), room = label.GetRectangle().Size();
        const bool slidesBehindWindow = !label.Cuts() && it.Clip;

        if (label.IsCut()) {
            Note(Flaw::TextCut, it, Format("cuts \"{0}\" short", label.Text()));
        } else if (needed.y > room.y + k_tolerance || (needed.x > room.x + k_tolerance && !slidesBehindWindow)) {
            Note(Flaw::TextBeyondFrame, it,
                 Format("needs {0:0} x {1:0} for \"{2}\", and has {3:0} x {4:0}", needed.x, needed.y, label.Text(),
                        room.x, room.y));
        }
        if (block.HasSplitWord()) Note(Flaw::SplitWord, it, Format("splits a word of \"{0}\"", label.Text()));
        for (const TextPiece& piece : block.Pieces()) {
            if (piece.Letters && !Font::IsKnown(*piece.Letters))
                Note(Flaw::MissingLetter, it, Format("has no font for \"{0}\"", piece.Letters->Letters));
        }
        for (const std::string& name : block.MissingSprites())
            Note(Flaw::MissingSprite, it, Format("has no inline sprite \"{0}\"", name));
    }

    void CheckPlace(const ShownObject& it) {
        const Rect box = it.InView(it.Box), letters = it.InView(it.Letters);
        const bool hasLetters = it.Text && !letters.IsEmpty(), hasBody = !box.IsEmpty() && !IsBackdrop(box);

        if ((hasLetters && !LiesWithin(letters, _screen)) ||
            (hasBody && (it.Input || it.Image) && !LiesWithin(box, _screen)))
            return Note(Flaw::OffScreen, it, "leaves the screen");

        // A large control may reach out to the edge, as a tab does, while a finger's breadth of it stays inside.
        const bool isControlOutside =
            hasBody && it.Input && !it.Scrolls && !IsAtLeast(box.Intersection(_safeArea), Min(box.Size(), _finger));
        // A list may run on to the edge: its rows can be scrolled to where they are safe.
        if (isControlOutside || (hasLetters && !it.Scrolls && !LiesWithin(letters, _safeArea)))
            Note(Flaw::OutsideSafeArea, it, "leaves the safe area");
    }

    void CheckTouchArea(const ShownObject& it) {
        if (!it.Input->WidensTouchArea()) return;
        const Rect area = it.Scrolls ? it.TouchBox : it.InView(it.TouchBox).Intersection(_screen);
        if (IsAtLeast(area, _finger)) return;
        Note(Flaw::SmallTouchArea, it,
             Format("can be touched on {0:0} x {1:0} units only", area.width / _unit, area.height / _unit));
    }

    void CheckReach(const ShownObject& it) {
        if (!it.Input->IsResponsive()) return;
        if (it.Scrolls && !LiesWithin(it.Box, *it.Clip)) return;

        for (const float x : {0.5f, 0.1f, 0.9f}) {
            for (const float y : {0.5f, 0.1f, 0.9f})
                if (it.IsReachedAt(it.Box.Min() + Scaled(it.Box.Size(), {x, y}))) return;
        }
        const SceneObject* catcher = Global<UiSystem>().ObjectAt(it.Box.Centre());
        Note(Flaw::Unreachable, it, "cannot be pressed" + (catcher ? ": the press goes to " + catcher->Path() : ""));
    }

    void CheckPair(const ShownObject& it, const ShownObject& below) {
        const auto meet = [&](const Rect& own, const Rect& other) {
            const Rect shared = it.InView(own).Intersection(below.InView(other));
            return std::min(shared.width, shared.height) > k_tolerance * _unit;
        };
        // One that fills the screen takes the presses which nothing else wants.
        const auto standsApart = [&](const ShownObject& control, const ShownObject& other) {
            return control.Input && !other.Object->IsWithin(*control.Object) && !LiesWithin(_screen, control.Box);
        };
        const bool areTwoControls = standsApart(it, below) && standsApart(below, it);

        if ((it.Text && below.Text && meet(it.Letters, below.Letters)) ||
            (it.Text && standsApart(below, it) && meet(it.Letters, below.Box)) ||
            (below.Text && standsApart(it, below) && meet(it.Box, below.Letters)) ||
            (areTwoControls && meet(it.Box, below.Box)))
            Note(Flaw::Overlap, it, "overlaps " + below.Object->Path());
        else if (areTwoControls && meet(it.TouchBox, below.TouchBox))
            Note(Flaw::TouchAreasOverlap, it, "shares its touch area with " + below.Object->Path());
    }

    bool IsBackdrop(const Rect& box) const {
        const Rect seen = box.Intersection(_screen);
        return !seen.IsEmpty() && (IsAtLeast(seen, {_screen.width, 0}) || IsAtLeast(seen, {0, _screen.height}));
    }

    bool IsAtLeast(const Rect& box, Vector2 size) const {
        return box.width + k_tolerance * _unit >= size.x && box.height + k_tolerance * _unit >= size.y;
    }

    void Note(Flaw flaw, const ShownObject& it, std::string remark) {
        _findings.push_back({flaw, it.Object->Path(), std::move(remark)});
    }

    Rect SafeArea() const {
        const Rect inUnits = Canvas::SafeMargins().Inside(Rect::FromSize({}, Canvas::ScreenSizeInUnits()));
        return Rect::FromSize(inUnits.Min() * _unit, inUnits.Size() * _unit);
    }

    // In pixels.
    const float _unit = Canvas::PixelsPerUnit();
    const Vector2 _finger = Vector2::One() * Control::SmallestTouchSize * _unit;
    const Rect _screen = WholeScreen();
    const Rect _safeArea = SafeArea();
    std::vector<Finding> _findings;
};

}  // namespace

std::ostream& operator<<(std::ostream& stream, const Finding& finding) {
    return stream << finding.ToString();
}

std::vector<Finding> CheckScreen() {
    return ScreenChecker().CheckAll();
}

}  // namespace Orvane
