#pragma once

namespace Orvane {

class TypeRegistry;

void RegisterUiTypes(TypeRegistry& types);

}  // namespace Orvane
