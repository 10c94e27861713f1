#include "game/common/utils/PriceText.h"

#include "engine/base/Format.h"
#include "engine/reflect/Enums.h"

namespace Veskar::Mirel::Game {

std::string PriceText(CurrencyType currency, std::int64_t price) {
    return Format("<sprite name={0}> {1}", EnumName(currency), price);
}

std::string PriceText(CurrencyType currency, std::int64_t price, std::int64_t held) {
    return Format("<sprite name={0}> {1}", EnumName(currency), HeldOfPriceText(held, price));
}

std::string HeldOfPriceText(std::int64_t held, std::int64_t price) {
    const std::string amount = std::to_string(held);
    return Format("{0}/{1}", held < price ? MissingText(amount) : "<color=green>" + amount + "</color>", price);
}

std::string MissingText(std::string_view text) {
    return Format("<color=red>{0}</color>", text);
}

}  // namespace Veskar::Mirel::Game
