/*
 * Registers the concrete UI components with the engine's type registry. MultiSelectDropdown is a
 * template with a pure virtual Refresh, so there is no type of it to add here.
 */
#include "player/ui/Types.h"

#include "engine/reflect/TypeRegistry.h"
#include "engine/render/Sprite.h"
#include "engine/ui/Rectangle.h"
#include "player/audio/AudioData.h"
#include "player/ui/FMBaseUI.h"
#include "player/ui/FirstGlance.h"
#include "player/ui/MultiSelectDropdown.h"
#include "player/ui/PressSound.h"
#include "player/ui/RectTransformFill.h"
#include "player/ui/SpriteSwapToggle.h"

namespace Veskar::Framework::UI {

void RegisterTypes(TypeRegistry& types) {
    types.Add<Flow::FMBaseUI>();
    types.Add<Flow::FirstGlance>();
    types.Add<Flow::PressSound>().Needs({"AudioData"});
    types.Add<Mirel::Game::SpriteSwapToggle>();
    // The names correspond to the references _text, _image and _button, which the entry uses
    // without asking whether they are set.
    types.Add<Mirel::Utils::MultiSelectEntry>().Needs({"Text", "Image", "Button"});
    types.Add<Mirel::Utils::RectTransformFill>();
}

}  // namespace Veskar::Framework::UI
