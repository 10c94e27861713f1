#pragma once

#include <functional>
#include <string_view>
#include <vector>

#include "engine/base/Format.h"
#include "engine/base/Log.h"

namespace Veskar::Mirel::Game {

/// Visits what each entry of authored data leads to. For one that leads nowhere it logs `complaint`, whose first place
/// is the index.
template <class Entry, class Lead, class Visit, class... Names>
void ForEachPresent(const std::vector<Entry>& entries, Lead lead, Visit visit, std::string_view complaint,
                    const Names&... names) {
    for (std::size_t index = 0; index < entries.size(); ++index) {
        if (auto* present = std::invoke(lead, entries[index]))
            visit(*present);
        else
            Log::Error(Format(complaint, index, names...));
    }
}

}  // namespace Veskar::Mirel::Game
