/*
 * Declares the call that adds the animation types to a registry.
 */
#pragma once

namespace Orvane {

class TypeRegistry;

void RegisterAnimationTypes(TypeRegistry& types);

}  // namespace Orvane
