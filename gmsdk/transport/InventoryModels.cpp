#include "gmsdk/transport/InventoryModels.h"

#include "engine/reflect/TypeOf.h"

namespace Veskar::GameManager::DataModel {

void InventoryDefinitionModel::Definition::Describe(RulesOf<Definition>& rules) {
    rules.Names(Naming::Hyphenated).OmitNulls();
}

void InventoryModel::Item::Describe(RulesOf<Item>& rules) {
    rules.Names(Naming::Hyphenated).OmitNulls();
}

}  // namespace Veskar::GameManager::DataModel
