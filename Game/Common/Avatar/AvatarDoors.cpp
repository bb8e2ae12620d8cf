/*
 * Shows won avatars one window at a time: for 1, 2, 3 the first window gets 1 and a callback that
 * opens 2, 3, until an empty list ends the chain.
 */
#include "Game/Common/Avatar/NewAvatarWindow.h"
#include "Game/Common/UI/UISystem.h"
#include "Game/Common/UI/UIWindowHelper.h"

namespace Game {

void UIWindowHelper::OpenNewAvatarWindow(std::vector<int> avatarIds) {
    if (avatarIds.empty()) return;
    int first = avatarIds.front();
    avatarIds.erase(avatarIds.begin());
    auto openNext = [avatarIds] { OpenNewAvatarWindow(avatarIds); };
    Windows().Open<NewAvatarWindow>(NewAvatarWindowData{first, openNext}).Detach();
}

}  // namespace Game
