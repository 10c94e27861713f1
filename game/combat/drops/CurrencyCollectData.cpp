/*
 * Draws one currency with a single roll against the running sum of the chances, or null beyond
 * their total.
 */
#include "game/combat/drops/CurrencyCollectData.h"

#include "game/combat/drops/DropPicker.h"

namespace Veskar::Mirel::Game::Drops::Data {

CurrencyData* RandomCurrencyData::GetRandomCurrencyData() {
    const CurrencyWithChanceData* entry = FirstReaching(_collectWithChanceData, _random.NextDouble());
    return entry ? entry->CurrencyData : nullptr;
}

}  // namespace Veskar::Mirel::Game::Drops::Data
