/*
 * Lets the odds of a random gear payout be written out in place or, in an authored file, be taken
 * from a shared table named by a string.
 */
#include "game/economy/shop/PayoutModels.h"

#include "engine/json/JsonReader.h"

namespace Veskar::Mirel::Game::Shop {
namespace {

void ReadOddsOrTable(JsonReader& reader, RandomGearDataModel& odds) {
    // A string counts as a table reference in authored files only; elsewhere it goes to the plain
    // read.
    if (!reader.AuthoredFile() || reader.Token() != JsonToken::String) return reader.ReadInto(odds);
    if (const auto* table = reader.ReadAs<RandomGearTable*>()) odds = table->RandomGearData;
}

}  // namespace

void RandomGearPayoutModel::Describe(RulesOf<RandomGearPayoutModel>& rules) {
    rules.Member(&RandomGearPayoutModel::RandomGearData).Form(ReadOddsOrTable);
}

}  // namespace Veskar::Mirel::Game::Shop
