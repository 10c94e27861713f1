#pragma once

// Payouts as tiles, in rows that come as near to a square as the columns allow. With three columns or more, no tile
// stands alone in the last row: seven make rows of 3, 2 and 2.

#include <vector>

#include "engine/scene/Component.h"
#include "game/economy/payment/IPayoutModel.h"

namespace Orvane {
class GridLayout;
}
namespace Veskar::Mirel::Game {
struct IGearIconProvider;
}

namespace Veskar::Mirel::Game::Shop {

class PayoutItemViewProvider;

class RewardsGrid final : public Component {
public:
    /// In their order, and in place of what it showed before.
    void PopulateGrid(const PayoutList& payouts, const IGearIconProvider& gearIconProvider);

private:
    struct RowCountToCellSize {
        int RowCount = 1;  // tiles in a full row
        Vector2 CellSize;
        ORVANE_MEMBERS(RowCountToCellSize, (), RowCount, CellSize)
    };

    Vector2 CellSizeFor(int columns) const;

    Ref<SceneObject> _verticalLayoutGroup;
    Ref<GridLayout> _horizontalGroupPrefab;  // hidden
    Ref<PayoutItemViewProvider> _payoutItemViewProvider;
    std::vector<RowCountToCellSize> _cellSizes;
    int _minColumns = 1;
    int _maxColumns = 3;
    std::vector<Ref<GridLayout>> _horizontalLayouts;

    ORVANE_MEMBERS(RewardsGrid, (), _verticalLayoutGroup, _horizontalGroupPrefab, _payoutItemViewProvider, _cellSizes,
                   _minColumns, _maxColumns)
};

}  // namespace Veskar::Mirel::Game::Shop
