/*
 * Commits the record's sections through one list of containers, which a derived record can extend
 * without touching the save loop.
 */
#include "services/account/BaseData.h"

#include "engine/reflect/TypeOf.h"

namespace Veskar::Framework::Account {

void BaseData::PrepareForSave() {
    for (IBufferedContainer* container : Containers()) container->PrepareForSave();
}

void BaseData::Describe(RulesOf<BaseData>& rules) {
    rules.Names(Naming::Capitalised);
}

std::vector<IBufferedContainer*> BaseData::Containers() {
    // The pointers lead to members, so they hold only while the record lives.
    return {&_ints, &_floats, &_strings, &_bools, &_dates, &_durations, &_tags};
}

}  // namespace Veskar::Framework::Account
