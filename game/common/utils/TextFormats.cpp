#include "game/common/utils/TextFormats.h"

#include <utility>

#include "engine/base/DateTime.h"
#include "engine/base/Format.h"

namespace Veskar::Mirel::Utils {

namespace {

constexpr std::int64_t k_thousand = 1'000;
constexpr std::int64_t k_million = 1'000'000;
constexpr std::int64_t k_billion = 1'000'000'000;
constexpr std::int64_t k_trillion = 1'000'000'000'000;

constexpr std::pair<std::int64_t, char> k_units[] = {
    {k_trillion, 'T'}, {k_billion, 'B'}, {k_million, 'M'}, {k_thousand, 'K'}};

/// To the nearest millisecond, so that the 0.699999 of a float counts as seven tenths.
TimeSpan ToDuration(float seconds) {
    return TimeSpan::FromMilliseconds(std::round(seconds * 1000.0));
}

int ToByte(float channel) {
    return channel > 0 ? ToInt(Clamp01(channel) * 255) : 0;
}

}  // namespace

std::string NumberExtensions::ToShortNumber(std::int64_t value) {
    for (const auto& [unit, suffix] : k_units) {
        if (value < unit) continue;
        const std::int64_t hundredths = value / (unit / 100);
        return ToText(static_cast<double>(hundredths) / 100, "0.##") + suffix;
    }
    return ToText(value);
}

std::string TimeExtensions::ToLongTimeString(float seconds) {
    const TimeSpan time = ToDuration(seconds);
    if (time.Hours() >= 1) return Format("{0:D2}:{1:D2}:{2:D2}", time.Hours(), time.Minutes(), time.Seconds());
    return Format("{0:D2}:{1:D2}", time.Minutes(), time.Seconds());
}

std::string TimeExtensions::ToShortTimeString(float seconds) {
    const TimeSpan time = ToDuration(seconds);
    if (time.Hours() >= 1) return Format("{0:D2}:{1:D2}", time.Hours(), time.Minutes());
    if (time.Minutes() >= 1) return Format("{0:D2}:{1:D2}", time.Minutes(), time.Seconds());
    if (time.Seconds() >= 1) return Format("{0:D2}", time.Seconds());
    if (time.Milliseconds() >= 1) return Format("0,{0}", time.Milliseconds() / 100);
    return {};
}

std::string ColorUtils::ToRGBHexString(Colour colour) {
    return Format("#{0:X2}{1:X2}{2:X2}", ToByte(colour.r), ToByte(colour.g), ToByte(colour.b));
}

}  // namespace Veskar::Mirel::Utils
