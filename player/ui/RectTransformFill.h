#pragma once

#include <optional>

#include "engine/reflect/Members.h"
#include "engine/scene/Component.h"

namespace Orvane {
class Rectangle;
}

namespace Veskar::Mirel::Utils {

/// A bar that is filled by its width. The rectangle as it is at the first change is the full bar.
class RectTransformFill final : public Component {
public:
    float FillAmount() const { return _fillAmount; }
    /// Clamped to 0..1. The left end stays where it is.
    void SetFillAmount(float amount);

private:
    Ref<Rectangle> _rectTransform;  // none: that of its own object
    float _fillAmount = 1;
    std::optional<float> _maxWidth;

    ORVANE_MEMBERS(RectTransformFill, (), _rectTransform, _fillAmount)
};

}  // namespace Veskar::Mirel::Utils
