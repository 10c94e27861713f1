#pragma once

#include <optional>

namespace Veskar::App {

/// Gives the application object the stand-ins of the outside parties. After the world, and before its first scene.
void FillAppExtensions(std::optional<int> advertFailureCode = {});

}  // namespace Veskar::App
