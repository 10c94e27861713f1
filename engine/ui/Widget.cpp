#include "engine/ui/Widget.h"

#include "engine/base/Global.h"
#include "engine/ui/UiSystem.h"
#include "engine/ui/WidgetBrush.h"

namespace Orvane {

void Widget::OnPlayChanged(bool) {
    if (UiSystem* ui = GlobalIfMade<UiSystem>()) ui->RequestLayout();
}

void Widget::RequestLayout() const {
    if (IsInPlay()) Global<UiSystem>().RequestLayout();
}

void WidgetGroup::Draw(WidgetBrush& brush, const Rect&) {
    brush.Style.Alpha *= Clamp01(Alpha);
    brush.Style.IsInteractable &= Interactable;
}

}  // namespace Orvane
