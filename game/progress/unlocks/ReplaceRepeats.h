#pragma once

#include <algorithm>
#include <functional>
#include <vector>

#include "engine/assets/Asset.h"
#include "engine/reflect/Enums.h"
#include "framework/logging/LogUtils.h"

namespace Veskar::Mirel::Game::UI::Data {

/// For an authored list in which each value of an enum may stand once. An entry that repeats an earlier one gets the
/// first value that the list lacks, and is removed when it lacks none. The author is told either way.
template <class Entry, class Projection = std::identity>
void ReplaceRepeats(const Asset& owner, std::vector<Entry>& list, Projection valueOf = {}) {
    using Framework::Logging::LogUtils;
    using Enum = std::remove_reference_t<std::invoke_result_t<Projection, Entry&>>;

    const std::vector<Enum> values = EnumValues<Enum>();
    const auto isUnused = [&](Enum value) { return std::ranges::find(list, value, valueOf) == list.end(); };

    for (auto first = list.begin(); first != list.end(); ++first) {
        const Enum value = std::invoke(valueOf, *first);
        for (auto repeat = first + 1; (repeat = std::ranges::find(repeat, list.end(), value, valueOf)) != list.end();) {
            const std::string fault = Format("{0} lists {1} twice", owner.Name(), EnumName(value));
            if (const auto unused = std::ranges::find_if(values, isUnused); unused != values.end()) {
                LogUtils::WarningLog(Format("{0}: the second becomes {1}", fault, EnumName(*unused)));
                std::invoke(valueOf, *repeat) = *unused;
            } else {
                LogUtils::ErrorLog(Format("{0}, and no type is left for the second", fault));
                repeat = list.erase(repeat);
            }
        }
    }
}

}  // namespace Veskar::Mirel::Game::UI::Data
