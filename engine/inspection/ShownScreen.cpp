#include "engine/inspection/ShownScreen.h"

#include "engine/base/Format.h"
#include "engine/base/Global.h"
#include "engine/base/Text.h"
#include "engine/render/Font.h"
#include "engine/render/Screen.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Label.h"
#include "engine/ui/Picture.h"
#include "engine/ui/Rectangle.h"
#include "engine/ui/ScreenMap.h"
#include "engine/ui/TextBlock.h"
#include "engine/ui/UiSystem.h"
#include "engine/ui/controls/Dropdown.h"
#include "engine/ui/controls/ScrollView.h"
#include "engine/ui/controls/Slider.h"
#include "engine/ui/controls/TextInput.h"
#include "engine/ui/controls/Toggle.h"

namespace Orvane {
namespace {

constexpr float k_faintestAlpha = 0.02f;
constexpr float k_thinnestVeil = 0.5f;

/// From the top of the first line's capitals to the base of the last line.
Rect LettersIn(const Rect& area, Label& label) {
    const TextBlock& block = label.FitInto(area.Size());
    const Vector2 size = Vector2{block.Width(), block.Height()} * block.FittedSize();
    const float gap = (label.GetFont()->LineHeight - label.GetFont()->CapitalHeight()) / 2 * block.FittedSize();
    const Vector2 corner = area.Min() + Scaled(area.Size() - size, PointOf(label.Alignment()));
    return {corner.x, corner.y + gap, size.x, size.y - 2 * gap};
}

Rect TouchAreaOf(const Rect& area, const Control& control) {
    if (!control.WidensTouchArea() || area.IsEmpty()) return area;
    const Vector2 size = Max(area.Size(), Vector2::One() * Control::SmallestTouchSize);
    return Rect::FromSize(area.Centre() - size / 2, size);
}

float GroupAlphaOf(const SceneObject& object) {
    const WidgetGroup* group = object.GetComponent<WidgetGroup>();
    return group && group->IsEnabled() ? Clamp01(group->Alpha) : 1;
}

class ShownWalk {
public:
    std::vector<ShownObject> WalkAll() {
        UiSystem& ui = Global<UiSystem>();
        ui.UpdateLayout();
        for (const Canvas* canvas : ui.CanvasesFromBottom()) {
            _root = canvas->GetRectangle().GetCanvas();
            _firstOfCanvas = _shown.size();
            float alpha = 1;
            for (const SceneObject* above = canvas->GetObject().Parent(); above; above = above->Parent())
                alpha *= GroupAlphaOf(*above);
            Walk(canvas->GetObject(), alpha, std::nullopt, false);
        }
        return std::move(_shown);
    }

private:
    void Walk(SceneObject& object, float alpha, std::optional<Rect> clip, bool scrolls) {
        alpha *= GroupAlphaOf(object);
        const std::optional<ScreenMap> map = _root->MapOf(object.GetTransform());
        if (alpha < k_faintestAlpha || !map || !map->FromScreen({})) return;

        ShownObject shown{.Object = &object, .Clip = clip, .Scrolls = scrolls};
        Measure(shown, *map, alpha);
        DrawVeil(shown, alpha);
        _shown.push_back(shown);

        ForEachWidget(object, [&](const Widget& widget) {
            if (widget.Clips()) clip = shown.InView(shown.Box);
        });
        scrolls |= object.GetComponent<ScrollView>() != nullptr;
        for (SceneObject* child : object.Children()) {
            if (child->IsActive() && !child->GetComponent<Canvas>()) Walk(*child, alpha, clip, scrolls);
        }
    }

    void Measure(ShownObject& shown, const ScreenMap& map, float alpha) const {
        // All is placed by now. To ask for `Area` would lay out a whole list again for each of its entries.
        const Rect area = Rectangle::Of(*shown.Object).PlacedArea();
        shown.Box = map.ToScreen(area);
        shown.IsInWorld = _root->Space == CanvasSpace::World;

        const auto isSeen = [&](const auto* widget) {
            return widget && widget->IsEnabled() && widget->GetColour().a * alpha >= k_faintestAlpha;
        };
        if (auto* image = shown.Object->GetComponent<Picture>(); isSeen(image)) shown.Image = image;
        if (auto* label = shown.Object->GetComponent<Label>(); isSeen(label) && !IsBlank(label->Text())) {
            shown.Text = label;
            shown.Letters = map.ToScreen(LettersIn(area, *label));
        }
        if (auto* control = shown.Object->GetComponent<Control>(); control && control->CatchesPointers()) {
            shown.Input = control;
            shown.TouchBox = map.ToScreen(TouchAreaOf(area, *control));
        }
    }

    void DrawVeil(const ShownObject& shown, float alpha) {
        if (shown.IsInWorld || !LiesWithin(WholeScreen(), shown.InView(shown.Box))) return;

        const Picture* image = shown.Image;
        const bool hides = image && !image->GetSprite() && image->GetColour().a * alpha >= k_thinnestVeil;
        bool catches = shown.Object->GetComponent<IPointerListener>() != nullptr;
        ForEachWidget(*shown.Object, [&](const Widget& widget) { catches |= widget.CatchesPointers(); });

        const std::size_t beneath = hides ? _shown.size() : catches ? _firstOfCanvas : 0;
        for (std::size_t i = 0; i < beneath; ++i) ++_shown[i].VeilsAbove;
    }

    std::vector<ShownObject> _shown;
    const Canvas* _root = nullptr;
    std::size_t _firstOfCanvas = 0;
};

}  // namespace

bool ShownObject::IsReachedAt(Vector2 pixel) const {
    const SceneObject* hit = WholeScreen().Contains(pixel) ? Global<UiSystem>().ObjectAt(pixel) : nullptr;
    while (hit && hit != Object && !hit->GetComponent<IPointerListener>()) hit = hit->Parent();
    return hit == Object;
}

std::string ShownObject::Wording() const {
    if (!Text) return "";
    std::string wording;
    for (const TextPiece& piece : Text->Block().Pieces()) wording += piece.Letters ? piece.Letters->Letters : " ";
    return Join(Split(wording, ' ', EmptyParts::Drop), " ");
}

std::vector<std::string> ShownObject::States() const {
    if (!Input) return {};
    std::vector<std::string> states{Input->IsResponsive() ? "ready" : Input->IsEnabled() ? "grey" : "deaf"};
    if (const auto* toggle = dynamic_cast<Toggle*>(Input)) states.push_back(toggle->IsOn() ? "on" : "off");
    if (const auto* slider = dynamic_cast<Slider*>(Input)) states.push_back(Format("{0:0.##}", slider->Value()));
    if (const auto* choice = dynamic_cast<Dropdown*>(Input)) states.push_back(choice->IsOpen() ? "open" : "closed");
    if (const auto* field = dynamic_cast<TextInput*>(Input); field && field->IsEditing()) states.push_back("editing");
    return states;
}

std::vector<ShownObject> ShownObjects() {
    return ShownWalk().WalkAll();
}

std::string Describe(std::span<const ShownObject> shown) {
    std::string text;
    for (const ShownObject& it : shown) {
        if (!it.Text && !it.Input) continue;
        const Rect& box = it.Input ? it.Box : it.Letters;
        text += Format("  {0}  [{1:0}, {2:0}, {3:0} x {4:0}]", it.Object->Path(), box.x, box.y, box.width, box.height);
        if (it.Text) text += Format("  \"{0}\"", it.Wording());
        if (it.Input) text += "  " + Join(it.States(), ", ");
        if (it.Clip && it.InView(box).IsEmpty()) text += "  (out of view)";
        text += it.VeilsAbove > 0 ? "  (behind a veil)\n" : "\n";
    }
    return text;
}

Rect WholeScreen() {
    return Rect::FromSize({}, Screen::Size().ToFloats());
}

bool LiesWithin(const Rect& inner, const Rect& outer) {
    const Rect room = outer.Grown(Canvas::PixelsPerUnit() / 2);
    return room.Contains(inner.Min()) && room.Contains(inner.Max());
}

}  // namespace Orvane
