#include "game/common/stats/Types.h"

#include "engine/reflect/TypeRegistry.h"
#include "game/common/stats/Stat.h"

namespace Veskar::Mirel::Game {

void RegisterStatsTypes(TypeRegistry& types) {
    types.Add<Stats::AggregatedStat>();
    types.Add<Stats::GroupTag>();
    types.Add<Stats::SingleTag>();
    types.Add<Stats::Stat>();
    types.Add<Stats::StatVariable>();
}

}  // namespace Veskar::Mirel::Game
