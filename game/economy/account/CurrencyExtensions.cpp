#include "game/economy/account/CurrencyExtensions.h"

#include "engine/base/Format.h"

namespace Veskar::Mirel::Game {
namespace {

constexpr int k_thousand = 1000;
constexpr int k_million = 1'000'000;

}  // namespace

std::string CurrencyExtensions::ToShortString(int amount) {
    if (amount >= k_million) return Format("{0}M", amount / k_million);
    if (amount >= k_thousand) return Format("{0}K", amount / k_thousand);
    return std::to_string(amount);
}

}  // namespace Veskar::Mirel::Game
