/*
 * Declares the function that enters the telemetry types in a registry.
 */
#pragma once

namespace Orvane {
class TypeRegistry;
}

namespace Veskar::Game::Services::Analytics {

void RegisterTelemetryTypes(Orvane::TypeRegistry& types);

}  // namespace Veskar::Game::Services::Analytics
