/*
 * Recomputes a grid's cell size at the start and whenever the measured rectangle changes size.
 */
#include "qa/debugmenu/AdjustGridLayoutCellSize.h"

#include "engine/ui/Layouts.h"

namespace Veskar::DebugMenuFramework::UI {

void AdjustGridLayoutCellSize::UpdateCellSize() {
    auto* grid = GetObject().GetComponent<GridLayout>();
    // A count of 0 would divide by zero below.
    if (!grid || grid->ConstraintCount() <= 0) return;

    const auto count = static_cast<float>(grid->ConstraintCount());
    // With width 340, padding 20 in all, spacing 10 and 3 columns: (340 - 20 - 20) / 3 = 100. A
    // fixed ratio of 1.5 then gives a height of 150.
    const Vector2 filling = (Measured().Size() - grid->Padding().Total() - grid->Spacing() * (count - 1)) / count;
    const bool isFixed = _ratioMode == RatioMode::Fixed;
    if (_expand == Axis::X)
        grid->SetCellSize({filling.x, isFixed ? filling.x * _cellRatio : grid->CellSize().y});
    else
        grid->SetCellSize({isFixed ? filling.y * _cellRatio : grid->CellSize().x, filling.y});
}

void AdjustGridLayoutCellSize::OnStart() {
    Measured().OnSizeChanged().Subscribe(this, &AdjustGridLayoutCellSize::UpdateCellSize);
    UpdateCellSize();
}

Rectangle& AdjustGridLayoutCellSize::Measured() const {
    SceneObject* parent = GetObject().Parent();
    // An object without a parent is measured itself, whatever the setting.
    return Rectangle::Of(_useParentDimensions && parent ? *parent : GetObject());
}

}  // namespace Veskar::DebugMenuFramework::UI
