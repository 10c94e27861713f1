#include "app/AllTypes.h"

namespace Veskar {

void RegisterAllTypes(TypeRegistry&) {}

}  // namespace Veskar
