#include "Game/Achievement/AchievementsManager.h"
#include "Game/Achievement/AchievementsTipWindow.h"
#include "Game/Common/Dialogue/DialogueManager.h"
#include "Game/Common/RedPoint/Badge.h"
#include "Game/Common/UI/UISystem.h"
#include "Game/Guide/GuideManager.h"
#include "Game/MainHud/MainMapWindow.h"
#include "Game/MainTown/TownVisit.h"

namespace Game {

REGISTER(Badge{RedPointEventType::AchievementsBtn, {SubjectType::ENET_Achievements_CanGetReward}, [] {
                   return AchievementsManager::Instance().CheckAchievementCanGetReward();
               }});

// A game that stays open counts each day, too.
REGISTER(TownVisit{TownVisit::Arrived, []() -> Task<> {
                       AchievementsManager::Instance().RecordLogin();
                       return {};
                   }});

// Once everything else that opens by itself has closed. Whoever is in a shop by then is praised when he comes back.
REGISTER(TownVisit{TownVisit::Settled, []() -> Task<> {
                       const Handle<UIWindowView> top = Windows().GetTopWindow();
                       if (top && !top.As<MainMapWindow>()) co_return;
                       if (AchievementsManager::Instance().CheckIsTip() && !Windows().IsOpening() &&
                           !Guides().IsInGuide() && !DialogueManager::Instance()->InDialogue())
                           co_await Windows().Open<AchievementsTipWindow>();
                   }});

}  // namespace Game
