#pragma once

#include <optional>
#include <string>

namespace Veskar::App {

/// Gives the application object the stand-ins of the outside parties. After the world, and before its first scene.
void FillAppExtensions(std::optional<int> advertFailureCode = {}, const std::string& liveOpsFolder = {});

}  // namespace Veskar::App
