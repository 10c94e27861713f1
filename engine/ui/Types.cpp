#include "engine/ui/Types.h"

#include "engine/reflect/TypeRegistry.h"
#include "engine/render/Camera.h"
#include "engine/render/Font.h"
#include "engine/render/Material.h"
#include "engine/render/Sprite.h"
#include "engine/ui/Backdrops.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/FlyingIcons.h"
#include "engine/ui/Label.h"
#include "engine/ui/Layouts.h"
#include "engine/ui/Picture.h"
#include "engine/ui/TextStyle.h"
#include "engine/ui/WorldLabel.h"
#include "engine/ui/controls/Button.h"
#include "engine/ui/controls/Dropdown.h"
#include "engine/ui/controls/KeepsColours.h"
#include "engine/ui/controls/ScrollBar.h"
#include "engine/ui/controls/ScrollView.h"
#include "engine/ui/controls/Slider.h"
#include "engine/ui/controls/TextInput.h"
#include "engine/ui/controls/Toggle.h"

namespace Orvane {

void RegisterUiTypes(TypeRegistry& types) {
    types.Add<Button>();
    types.Add<Canvas>();
    types.Add<Clipper>();
    types.Add<KeepsColours>();
    types.Add<ColumnLayout>();
    types.Add<ControlLook>();
    types.Add<Dropdown>();
    types.Add<FlyingIcons>();
    types.Add<GridLayout>();
    types.Add<Label>();
    types.Add<OneOf>();
    types.Add<Picture>();
    types.Add<Rays>();
    types.Add<Rectangle>();
    types.Add<RowLayout>();
    types.Add<ScrollBar>();
    types.Add<ScrollView>();
    types.Add<Slider>();
    types.Add<Spotlight>();
    types.Add<Sway>();
    types.Add<TextInput>();
    types.Add<TextStyle>();
    types.Add<Toggle>();
    types.Add<Waves>();
    types.Add<WidgetGroup>();
    types.Add<WorldLabel>();
    types.Add<LabelClearing>();
}

}  // namespace Orvane
