#include "engine/ui/WorldLabel.h"

#include "engine/base/Global.h"
#include "engine/render/Camera.h"
#include "engine/render/Screen.h"
#include "engine/ui/UiSystem.h"
#include "engine/ui/WidgetBrush.h"

namespace Orvane {

void WorldLabel::OnPlayChanged(bool isInPlay) {
    if (isInPlay)
        Global<UiSystem>().Add(*this);
    else if (UiSystem* ui = GlobalIfMade<UiSystem>())
        ui->Remove(*this);
}

void WorldLabel::Draw(WidgetBrush& brush, const Camera& camera) {
    const Transform& transform = GetTransform();
    const Vector3 place = transform.Position();
    const Quaternion facing = (_facesCamera ? camera.GetTransform() : transform).Rotation();
    const std::optional<ScreenMap> map = ScreenMap::Of(Matrix4::Compose(place, facing, transform.Scale()), camera);
    if (!map) return;

    if (!_font) _font = TextBlock::DefaultFont();
    _block.Read(_text, {_font});
    const Vector2 size = Vector2{_block.Width(), _block.Height()} * _size;
    const Rect area = Rect::FromSize(-size / 2, size);
    if (!map->ToScreen(area.Grown(_rim)).Intersects(Rect::FromSize({}, Screen::Size().ToFloats()))) return;

    brush.MoveTo(*map, camera.PixelsPerMetre(place));
    _block.Draw(brush, area, {.Size = _size, .Ink = _colour, .Rim = _rim, .RimColour = _rimColour});
}

}  // namespace Orvane
