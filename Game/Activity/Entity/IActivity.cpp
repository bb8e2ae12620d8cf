/*
 * Gives an event its default behaviour in the side menus: its name is the key to its row in the
 * table of events and to its window. CloseEntry announces that an entry has closed.
 */
#include "Game/Activity/Entity/IActivity.h"

#include "Game/Activity/ActivityConfig.h"
#include "Game/Activity/ActivityEntryMessages.h"
#include "Game/Common/DataConfiguration/GameConfig.h"
#include "Game/Common/Message/MessageManager.h"
#include "Game/Common/UI/UIWindowHelper.h"

namespace Game {

int IActivity::GetMenuPriority() const {
    return Config<ActivityConfig>().GetSortPriority(GetActivityName());
}
MenuType IActivity::GetMenuType() const {
    return Config<ActivityConfig>().GetMenuTypeByActivityName(GetActivityName());
}
void IActivity::OnClick(Handle<SideMenuButton>) {
    // Either the download starts or the window opens, not both. After a download the player has to
    // tap again.
    if (!UIWindowHelper::CheckAssetIsLackAndDownload(GetAssetLabels()))
        UIWindowHelper::OpenActivityWindow(GetActivityName()).Detach();
}

// Every menu type but Right, None included, uses the second key.
void CloseEntry(const IActivity& event) {
    Messages().DispatchMessage(event.GetMenuType() == MenuType::Right ? MessageKey::ActivityEntryClosed
                                                                      : MessageKey::ServerActivityEntryClosed,
                               event.GetActivityName());
}

}  // namespace Game
