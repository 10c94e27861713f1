#pragma once

#include <vector>

#include "engine/base/Global.h"

namespace Orvane {

/// The components of one kind that are in play, in the order in which they came. For kinds of which there are few.
template <class Kind>
class InPlay {
public:
    static const std::vector<Kind*>& All() { return Global<InPlay>()._members; }
    /// The one that came last, or null.
    static Kind* Latest() { return All().empty() ? nullptr : All().back(); }

    static void Set(Kind* member, bool isInPlay) {
        if (isInPlay)
            Global<InPlay>()._members.push_back(member);
        else if (InPlay* list = GlobalIfMade<InPlay>())
            std::erase(list->_members, member);
    }

private:
    std::vector<Kind*> _members;
};

}  // namespace Orvane
