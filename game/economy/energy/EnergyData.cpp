#include "game/economy/energy/EnergyData.h"

#include <algorithm>

#include "framework/logging/LogUtils.h"

namespace Veskar::Mirel::Game::Energy {

using Framework::Logging::LogUtils;

void EnergyData::ApplyOverride(EnergyDataModel model) {
    int& price = model.DefaultArenaEnterEnergyCost;
    if (price < 0) {
        const int usual = DataModel.DefaultArenaEnterEnergyCost;
        LogUtils::WarningLog(Format("The remote settings let a run cost {0} energy: {1} stays", price, usual));
        price = usual;
    }
    // So it is where the price is all that they name: what a model leaves out is 0.
    if (price > std::max(model.AbsoluteMaximum, 0)) {
        return LogUtils::WarningLog(Format(
            "The remote settings let a run cost {0} energy, and nobody hold more than {1}: the present ones stay",
            price, model.AbsoluteMaximum));
    }

    model.DailyResetTime = DataModel.DailyResetTime;
    DataModel = model;
}

}  // namespace Veskar::Mirel::Game::Energy
