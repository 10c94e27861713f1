#include "engine/ui/Widget.h"

#include "engine/base/Global.h"
#include "engine/ui/Rectangle.h"
#include "engine/ui/UiSystem.h"
#include "engine/ui/WidgetBrush.h"

namespace Orvane {

Rectangle& Widget::GetRectangle() const {
    return Rectangle::Of(GetObject());
}

void Widget::OnPlayChanged(bool) {
    if (UiSystem* ui = GlobalIfMade<UiSystem>()) ui->RequestLayout();
}

void Widget::RequestLayout() const {
    if (IsInPlay()) Global<UiSystem>().RequestLayout();
}

void WidgetGroup::Draw(WidgetBrush& brush, const Rect& area) {
    brush.Style.Alpha *= Clamp01(Alpha);
    if (AlphaOverClearing < 1) {
        // It fades as it comes nearer, and is down to that share when a third of it lies there.
        const float share = Global<UiSystem>().ShareInClearing(brush.Map().ToScreen(area));
        brush.Style.Alpha *= Lerp(1, Clamp01(AlphaOverClearing), Clamp01(3 * share));
    }
    brush.Style.IsInteractable &= Interactable;
}

}  // namespace Orvane
