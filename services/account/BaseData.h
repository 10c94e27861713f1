#pragma once

// The player's account record: whatever is kept for a player and has no record of its own, under a key that its owner
// chooses. Each section is a key space of its own. Its JSON is the form of the account in every local and remote save.

#include "engine/base/DateTime.h"
#include "services/account/BufferedContainers.h"

namespace Veskar::Framework::Account {

struct IBufferedDataProvider {
    virtual ~IBufferedDataProvider() = default;

    virtual BufferedDictionary<int>& Ints() = 0;
    virtual BufferedDictionary<float>& Floats() = 0;
    /// A stored null reads as the empty text.
    virtual BufferedDictionary<std::string>& Strings() = 0;
    virtual BufferedDictionary<bool>& Bools() = 0;
    virtual BufferedDictionary<DateTime>& Dates() = 0;
    virtual BufferedDictionary<TimeSpan>& Durations() = 0;
    virtual AccountBufferedSet<std::string>& Tags() = 0;
};

class BaseData : public IBufferedDataProvider {
public:
    BufferedDictionary<int>& Ints() final { return _ints; }
    BufferedDictionary<float>& Floats() final { return _floats; }
    BufferedDictionary<std::string>& Strings() final { return _strings; }
    BufferedDictionary<bool>& Bools() final { return _bools; }
    BufferedDictionary<DateTime>& Dates() final { return _dates; }
    BufferedDictionary<TimeSpan>& Durations() final { return _durations; }
    AccountBufferedSet<std::string>& Tags() final { return _tags; }

    /// Commits every section. Whoever writes the record calls this first, or the latest changes are not in the text.
    void PrepareForSave();

    static void Describe(RulesOf<BaseData>& rules);

protected:
    /// A record with more sections adds its own.
    virtual std::vector<IBufferedContainer*> Containers();

private:
    BufferedDictionary<int> _ints;
    BufferedDictionary<float> _floats;
    BufferedDictionary<std::string> _strings;
    BufferedDictionary<bool> _bools;
    BufferedDictionary<DateTime> _dates;
    BufferedDictionary<TimeSpan> _durations;
    AccountBufferedSet<std::string> _tags;
    ORVANE_MEMBERS(BaseData, (), _ints, _floats, _strings, _bools, _dates, _durations, _tags)
};

}  // namespace Veskar::Framework::Account
