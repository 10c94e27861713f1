#pragma once

namespace Orvane {
class TypeRegistry;
}

namespace Veskar::GameManager::Debug {

void RegisterTypes(Orvane::TypeRegistry& types);

}  // namespace Veskar::GameManager::Debug
