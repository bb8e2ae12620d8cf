// Whether there is something behind a button yet. The displays leave out what leads nowhere, and have it by themselves
// once its window or scene is built.
#pragma once

#include "Game/Common/SceneManagement/UnbuiltSceneController.h"
#include "Game/Common/UI/UnbuiltWindow.h"

namespace Game {

template <class Controller, class Args>
constexpr bool IsUnbuiltScene(const UnbuiltSceneController<Controller, Args>*) {
    return true;
}
constexpr bool IsUnbuiltScene(const void*) {
    return false;
}

template <class WindowOrScene>
inline constexpr bool IsBuilt =
    !std::derived_from<WindowOrScene, UnbuiltWindowTag> && !IsUnbuiltScene(static_cast<const WindowOrScene*>(nullptr));

}  // namespace Game
