#pragma once

// What the game's tasks share. Each search walks the whole scene, and finds only what stands on active objects.

#include <string_view>

#include "engine/scene/Scenes.h"
#include "framework/flow/mono/AppMono.h"

namespace TestAutomation::AutoplayUtility {

bool IsSceneActive(std::string_view sceneID);

/// Presses the first interactive button with that input name, even one whose feature guard has switched it off. True
/// does not say that its screen has heeded the press.
bool TryPressFIButtonInSceneByID(std::string_view buttonID);

/// Counts that arena as won, without a save. False while there is no account.
bool TrySetArena(int arenaCompleted);

template <class T>
T* GetFlowViewOfTypeInScene() {
    return Orvane::Scenes::FindComponent<T>();
}

template <class T>
bool IsFlowViewOfTypeInScene() {
    const T* view = GetFlowViewOfTypeInScene<T>();
    return view && view->IsEnabled();
}

template <class T>
T* GetServiceOfType() {
    return Veskar::AppService<T>();
}

}  // namespace TestAutomation::AutoplayUtility
