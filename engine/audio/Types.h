/*
 * Declares the registration of the audio types, with the registry only forward-declared.
 */
#pragma once

namespace Orvane {

class TypeRegistry;

void RegisterAudioTypes(TypeRegistry& types);

}  // namespace Orvane
