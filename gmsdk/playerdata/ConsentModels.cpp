#include "gmsdk/playerdata/ConsentModels.h"

#include "engine/reflect/TypeOf.h"

namespace Veskar::GameManager::PlayerConsent {

void ConsentPutModel::Describe(RulesOf<ConsentPutModel>& rules) {
    rules.Names(Naming::Hyphenated);
}

}  // namespace Veskar::GameManager::PlayerConsent
