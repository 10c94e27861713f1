/*
 * Declares the function that registers this folder's types, without including the registry.
 */
#pragma once

namespace Orvane {
class TypeRegistry;
}

namespace Veskar::Framework::Flow::Mono {

void RegisterTypes(Orvane::TypeRegistry& types);

}
