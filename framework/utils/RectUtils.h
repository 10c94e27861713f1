#pragma once

#include "engine/base/Bounds.h"

namespace Veskar::Framework::Utils {

struct RectUtils {
    [[nodiscard]] static constexpr Rect SetPositionAndSize(const Rect&, Vector2 position, Vector2 size) {
        return Rect::FromSize(position, size);
    }
    static constexpr Vector2 GetExtents(const Rect& rect) { return rect.Size() / 2; }
    static constexpr Vector2 QuarterSize(const Rect& rect) { return rect.Size() / 4; }
};

}  // namespace Veskar::Framework::Utils
