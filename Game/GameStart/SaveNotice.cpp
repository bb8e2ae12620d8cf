/*
 * Shows a notice about the save as soon as nothing else claims the player's attention. The text
 * key is held in a set from the call until the window is closed, so repeated calls for one text
 * lead to one window. The end of a session drops what still waits.
 */
#include "Game/Common/Persistence/SaveNotice.h"

#include <set>

#include "Engine/Core/Answered.h"
#include "Engine/Stage/Scene.h"
#include "Engine/Toolkit/UIPackage.h"
#include "Game/Common/Dialogue/DialogueManager.h"
#include "Game/Common/GameComponent/CommonTips/CommonTipsWindow.h"
#include "Game/Common/UI/UISystem.h"
#include "Game/Common/UI/UITouchController.h"
#include "Game/Common/Utilities/Session.h"
#include "Game/Common/Utilities/SharedConsts.h"
#include "Game/Common/Utilities/StringUtils.h"
#include "Game/Guide/GuideManager.h"
#include "Game/MainHud/MainMapWindow.h"

namespace Game {
namespace {

std::set<std::string> g_shown;
int g_session = 0;  // what waits to be said to one player isn't for the next
REGISTER(SessionEnd{[] {
    g_shown.clear();
    ++g_session;
}});

// A window over a level would cost the player his guests.
bool MaySpeak() {
    const std::string& scene = Scene::Active().Name();
    if (scene != SharedConsts::SceneNameGameStart && scene != SharedConsts::SceneNameMainTown) return false;
    if (!UIPackage::Find("CommonResUIPackage") || !UITouchController::IsEnabled()) return false;
    if (Windows().IsOpening() || DialogueManager::Instance()->InDialogue() || Guides().IsInGuide()) return false;
    Handle<UIWindowView> top = Windows().GetTopWindow();
    // The main map's own window doesn't count as something in the way.
    return !top || top.As<MainMapWindow>();
}

}  // namespace

Task<> ShowSaveNotice(std::string textKey) {
    if (!g_shown.insert(textKey).second) co_return;
    const int session = g_session;
    co_await Until([session] { return session != g_session || MaySpeak(); });
    // The key isn't taken out here: the session's end has emptied the set, and the same key may
    // have been added since for the next player.
    if (session != g_session) co_return;
    co_await Answered([&](TaskSource<> closed) {
        Windows()
            .Open<CommonTipsWindow>({.Title = StringUtils::GetLocalizedString("SAVE_NOTICE"),
                                     .Tips = StringUtils::GetLocalizedString(textKey),
                                     .CloseCallback = [closed] { closed.Set(); },
                                     .ShowConfirmButton = true})
            .Detach();
    });
    // Only after the window is closed may the same text be shown again.
    g_shown.erase(textKey);
}

}  // namespace Game
