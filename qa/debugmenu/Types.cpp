#include "qa/debugmenu/Types.h"

#include "engine/reflect/TypeRegistry.h"
#include "qa/debugmenu/AdjustGridLayoutCellSize.h"
#include "qa/debugmenu/DebugMenuSettings.h"
#include "qa/debugmenu/FilteredListView.h"
#include "qa/debugmenu/PersistAcrossScenes.h"

namespace Veskar::DebugMenuFramework {

void RegisterTypes(TypeRegistry& types) {
    types.Add<DebugMenuSettings>();
    types.Add<LogConsole>().Needs({"List", "LineTemplate", "CopyButton", "SaveButton", "SendButton", "CloseButton"});
    types.Add<Implementation::DebugMenuPage>();
    types.Add<Implementation::DebugMenuPageButton>().Needs({"Button", "Text"});
    types.Add<UI::AdjustGridLayoutCellSize>();
    types.Add<UI::ClickableListMenuItem>().Needs({"Button", "TextComponent"});
    types.Add<UI::DebugMenu>().Needs({"PageRoot", "LandingPageRoot", "ButtonRoot", "TopPanel", "Title", "CloseButton",
                                      "HideButton", "BackButton", "SearchBar", "PasswordPanel", "PasswordField",
                                      "SubmitButton"});
    types.Add<UI::DebugMenuAccessButton>().Needs({"Button"});
    types.Add<UI::FilteredListView>().Needs({"TemporaryUIRoot", "ButtonTemplate", "FilterInput"});
    types.Add<Utils::PersistAcrossScenes>();
}

}  // namespace Veskar::DebugMenuFramework
