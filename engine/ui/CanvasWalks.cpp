#include "engine/ui/CanvasWalks.h"

#include "engine/base/Log.h"
#include "engine/render/painting/Painter.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Rectangle.h"
#include "engine/ui/WidgetBrush.h"
#include "engine/ui/controls/Control.h"

namespace Orvane {
namespace {

/// How far rims and glyphs may stick out of their rectangle, in units.
constexpr float k_overhang = 96;

bool BelongsToWalk(const SceneObject& child) {
    return child.IsActive() && !child.GetComponent<Canvas>();
}

bool ClipsChildren(const SceneObject& object) {
    bool clips = false;
    object.ForEachComponent<Widget>([&](const Widget& widget) { clips |= widget.Clips(); });
    return clips;
}

class DrawWalk {
public:
    DrawWalk(const Canvas& root, Painter& painter) : _root(root), _painter(painter), _brush(painter) {}

    void DrawAll(SceneObject& top) {
        if (!(_scale > 0)) return;
        for (const SceneObject* above = top.Parent(); above; above = above->Parent()) {
            WidgetGroup* group = above->GetComponent<WidgetGroup>();
            if (group && group->IsEnabled()) group->Draw(_brush, {});
        }
        Draw(top, std::nullopt);
    }

private:
    void Draw(SceneObject& object, const std::optional<Rect>& clip) {
        const std::optional<ScreenMap> map = _root.MapOf(object.GetTransform());
        if (!map) return;
        const Rect area = Rectangle::Of(object).PlacedArea(), onScreen = map->ToScreen(area);
        const bool isOutOfView = clip && !clip->Intersects(onScreen.Grown(k_overhang * _scale));

        const BrushStyle inherited = _brush.Style;
        DrawWidgets(object, *map, area, isOutOfView);
        if (_brush.Style.Alpha > 0) {
            const bool clips = ClipsChildren(object);
            const std::optional<Rect> inner = clips ? onScreen.Intersection(clip.value_or(onScreen)) : clip;
            if (clips) _painter.SetClip(inner);
            for (int i = 0; i < object.ChildCount(); ++i) {
                if (BelongsToWalk(object.Child(i))) Draw(object.Child(i), inner);
            }
            if (clips) _painter.SetClip(clip);
        }
        _brush.Style = inherited;
    }

    /// Groups come first, wherever they stand among the components. A disabled control keeps its look. One that is out
    /// of view paints nothing, but hands its style down to what may stick out of it.
    void DrawWidgets(const SceneObject& object, const ScreenMap& map, const Rect& area, bool isOutOfView) {
        WidgetGroup* group = object.GetComponent<WidgetGroup>();
        if (group && group->IsEnabled()) {
            _brush.MoveTo(map, _scale);
            group->Draw(_brush, area);
        }
        if (!(_brush.Style.Alpha > 0)) return;

        const auto draw = [&](Widget& widget) {
            _brush.MoveTo(map, _scale);
            _brush.Stroke = {.Window = isOutOfView ? std::optional(Rect()) : std::nullopt};
            widget.Draw(_brush, area);
        };
        Control* control = object.GetComponent<Control>();
        if (control) draw(*control);
        if (isOutOfView) return;
        ForEachWidget(object, [&](Widget& widget) {
            if (&widget != group && &widget != control) draw(widget);
        });
    }

    const Canvas& _root;
    Painter& _painter;
    WidgetBrush _brush;
    float _scale = _root.Scale();
};

class HitWalk {
public:
    explicit HitWalk(Vector2 screenPoint) : _screenPoint(screenPoint) {}

    SceneObject* Search(const Canvas& canvas) {
        for (const SceneObject* above = canvas.GetObject().Parent(); above; above = above->Parent()) {
            if (LetsThrough(*above)) return nullptr;
        }
        _root = canvas.GetRectangle().GetCanvas();
        return Search(canvas.GetObject());
    }

    /// A press just beside a small control goes to that control, unless it is right on another.
    SceneObject* Choose(SceneObject* hit) const {
        if (!_nearControl || !hit) return hit ? hit : _nearControl;
        const Control* pressed = hit->GetComponentInParents<Control>();
        return pressed && !_nearControl->IsWithin(pressed->GetObject()) ? hit : _nearControl;
    }

private:
    SceneObject* Search(SceneObject& object) {
        if (LetsThrough(object)) return nullptr;
        const std::optional<ScreenMap> map = _root->MapOf(object.GetTransform());
        const std::optional<Vector2> point = map ? map->FromScreen(_screenPoint) : std::nullopt;
        if (!point) return nullptr;
        const Rect area = Rectangle::Of(object).PlacedArea();
        const bool isInside = !area.IsEmpty() && area.Contains(*point);

        if (isInside || !ClipsChildren(object)) {
            for (int i = object.ChildCount() - 1; i >= 0; --i) {
                if (SceneObject* hit = BelongsToWalk(object.Child(i)) ? Search(object.Child(i)) : nullptr) return hit;
            }
        }
        if (isInside) return Catches(object) ? &object : nullptr;
        NoteIfNear(object, area, *point);
        return nullptr;
    }

    bool LetsThrough(const SceneObject& object) const {
        const WidgetGroup* group = object.GetComponent<WidgetGroup>();
        const Canvas* canvas = object.GetComponent<Canvas>();
        if ((group && group->IsEnabled() && !group->BlocksPointers) || (canvas && canvas->IgnoresPointers)) return true;

        bool letsThrough = false;
        object.ForEachComponent<IPointerFilter>([&](IPointerFilter& filter) {
            if (dynamic_cast<Component&>(filter).IsEnabled())
                Guarded([&] { letsThrough |= !filter.CatchesPointerAt(_screenPoint); });
        });
        return letsThrough;
    }

    static bool Catches(const SceneObject& object) {
        if (const Control* control = object.GetComponent<Control>()) return control->CatchesPointers();
        bool catches = object.GetComponent<IPointerListener>() || object.GetComponent<IDragListener>();
        ForEachWidget(object, [&](const Widget& widget) { catches |= widget.CatchesPointers(); });
        return catches;
    }

    void NoteIfNear(SceneObject& object, const Rect& area, Vector2 point) {
        const Control* control = object.GetComponent<Control>();
        if (!control || !control->WidensTouchArea() || area.IsEmpty()) return;

        const Vector2 size = Max(area.Size(), Vector2::One() * Control::SmallestTouchSize);
        const float distance = Distance(point, Min(Max(point, area.Min()), area.Max()));
        if (!Rect::FromSize(area.Centre() - size / 2, size).Contains(point) || distance >= _nearDistance) return;
        _nearControl = &object;
        _nearDistance = distance;
    }

    Vector2 _screenPoint;
    const Canvas* _root = nullptr;
    SceneObject* _nearControl = nullptr;
    float _nearDistance = Infinity;
};

}  // namespace

void DrawCanvas(const Canvas& canvas, Painter& painter) {
    DrawWalk(*canvas.GetRectangle().GetCanvas(), painter).DrawAll(canvas.GetObject());
}

SceneObject* FindHit(std::span<Canvas* const> canvasesFromBottom, Vector2 screenPoint) {
    HitWalk walk(screenPoint);
    SceneObject* hit = nullptr;
    for (auto canvas = canvasesFromBottom.rbegin(); !hit && canvas != canvasesFromBottom.rend(); ++canvas)
        hit = walk.Search(**canvas);
    return walk.Choose(hit);
}

}  // namespace Orvane
