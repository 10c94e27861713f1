#pragma once

namespace Orvane {

class TypeRegistry;

void RegisterRenderTypes(TypeRegistry& types);

}  // namespace Orvane
