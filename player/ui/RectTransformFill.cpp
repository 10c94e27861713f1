/*
 * Sets a bar's width to a share of its full width, then moves it to keep its left end in place.
 */
#include "player/ui/RectTransformFill.h"

#include "engine/ui/Rectangle.h"

namespace Veskar::Mirel::Utils {

void RectTransformFill::SetFillAmount(float amount) {
    Rectangle& bar = _rectTransform ? *_rectTransform.Get() : Rectangle::Of(GetObject());
    const float oldWidth = bar.Size().x;
    if (!_maxWidth) _maxWidth = oldWidth;

    _fillAmount = Clamp01(amount);
    // Taken from the full width, so changes don't add up: 200 at 0.5 gives 100, and an anchor at x
    // 0.5 then shifts the bar by -50.
    const float width = *_maxWidth * _fillAmount;
    bar.SetWidth(width);
    // A rectangle shrinks towards its anchor.
    bar.SetOffset(bar.Offset() - Vector2{(oldWidth - width) * PointOf(bar.GetAnchor()).x, 0});
}

}  // namespace Veskar::Mirel::Utils
