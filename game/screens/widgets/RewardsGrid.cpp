#include "game/screens/widgets/RewardsGrid.h"

#include <algorithm>
#include <cmath>

#include "engine/base/Format.h"
#include "engine/scene/Copy.h"
#include "engine/ui/Layouts.h"
#include "game/screens/widgets/PayoutItemViewProvider.h"

namespace Veskar::Mirel::Game::Shop {
namespace {

int RowOfTile(int index, int count, int columns) {
    const bool joinsLoneLast = columns >= 3 && count % columns == 1 && index > count - columns;
    return (joinsLoneLast ? count - 1 : index) / columns;
}

}  // namespace

void RewardsGrid::PopulateGrid(const PayoutList& payouts, const IGearIconProvider& gearIconProvider) {
    for (const auto& row : std::exchange(_horizontalLayouts, {})) row->GetObject().Destroy();
    _payoutItemViewProvider->Setup(gearIconProvider);

    const int count = static_cast<int>(payouts.size());
    const int columns = std::clamp(static_cast<int>(std::ceil(std::sqrt(count))), _minColumns, _maxColumns);
    for (int placed = 0; placed < count; placed += columns) {
        GridLayout& row = Instantiate(*_horizontalGroupPrefab, _verticalLayoutGroup.Get());
        row.SetCellSize(CellSizeFor(columns));
        _horizontalLayouts.emplace_back(row);
    }
    for (int index = 0; index < count; ++index) {
        SceneObject& row = _horizontalLayouts[RowOfTile(index, count, columns)]->GetObject();
        _payoutItemViewProvider->CreatePayoutWidgetForPayoutModelAtTransform(*payouts[index], row);
    }

    // Shown last, so that a row has its tiles as they begin to pop in.
    for (const auto& row : _horizontalLayouts) row->GetObject().SetActive(true);
}

Vector2 RewardsGrid::CellSizeFor(int columns) const {
    const auto entry = std::ranges::find(_cellSizes, columns, &RowCountToCellSize::RowCount);
    if (entry == _cellSizes.end())
        throw InvalidOperationError(Format("{0} has no cell size for {1} columns", Name(), columns));
    return entry->CellSize;
}

}  // namespace Veskar::Mirel::Game::Shop
