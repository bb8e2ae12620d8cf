#include "Game/Achievement/AchievementsManager.h"
#include "Game/Achievement/AchievementsTipWindow.h"
#include "Game/Common/Dialogue/DialogueManager.h"
#include "Game/Common/RedPoint/Badge.h"
#include "Game/Common/UI/UISystem.h"
#include "Game/Guide/GuideManager.h"
#include "Game/MainTown/TownVisit.h"

namespace Game {

REGISTER(Badge{RedPointEventType::AchievementsBtn, {SubjectType::ENET_Achievements_CanGetReward}, [] {
                   return AchievementsManager::Instance().CheckAchievementCanGetReward();
               }});

// Once everything else that opens by itself has closed.
REGISTER(TownVisit{TownVisit::Settled, []() -> Task<> {
                       if (AchievementsManager::Instance().CheckIsTip() && !Guides().IsInGuide() &&
                           !DialogueManager::Instance()->InDialogue())
                           co_await Windows().Open<AchievementsTipWindow>();
                   }});

}  // namespace Game
