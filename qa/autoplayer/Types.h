/*
 * Declares the call that registers the dropdown and the automated tasks.
 */
#pragma once

namespace Orvane {
class TypeRegistry;
}

namespace Veskar::Mirel::Game::Autobot {

void RegisterTypes(Orvane::TypeRegistry& types);

}  // namespace Veskar::Mirel::Game::Autobot
