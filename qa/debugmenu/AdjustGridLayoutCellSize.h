#pragma once

#include "engine/reflect/Members.h"
#include "engine/scene/Component.h"

namespace Orvane {
class Rectangle;
}

namespace Veskar::DebugMenuFramework::UI {

enum class Axis { X, Y };
ORVANE_ENUM(Axis, X, Y)

enum class RatioMode { Free, Fixed };
ORVANE_ENUM(RatioMode, Free, Fixed)

/// Sizes the cells of the grid on its object, so that its fixed number of columns or rows just fills the room.
class AdjustGridLayoutCellSize : public Component {
public:
    void UpdateCellSize();

    void OnStart() override;

private:
    Rectangle& Measured() const;

    bool _useParentDimensions = false;
    Axis _expand = Axis::X;
    RatioMode _ratioMode = RatioMode::Free;
    float _cellRatio = 1;  // when fixed: the other side of a cell, as a multiple of the one that fills

    ORVANE_MEMBERS(AdjustGridLayoutCellSize, (), _useParentDimensions, _expand, _ratioMode, _cellRatio)
};

}  // namespace Veskar::DebugMenuFramework::UI
