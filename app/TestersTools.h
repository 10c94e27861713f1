#pragma once

namespace Veskar::App {

/// What `--set debugmenu=on` asks for: the debug menu, open to all, and what goes with it. They are made as soon as the
/// application has its services. After `FillAppExtensions`, and before the first scene.
void EnableTestersTools();

}  // namespace Veskar::App
