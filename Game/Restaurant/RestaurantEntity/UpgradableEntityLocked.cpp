/*
 * Shows its object while the linked entity is absent or below a level, decided anew at each
 * LevelManager_InitWorkTable message, and answers taps with a motion.
 */
#include "Game/Restaurant/RestaurantEntity/UpgradableEntityLocked.h"

#include "Game/Common/Message/MessageManager.h"
#include "Game/Restaurant/Manager/LevelManager.h"
#include "Game/Restaurant/RestaurantEntity/KitchenMessages.h"

namespace Game {

REGISTER_CLASS(UpgradableEntityLocked);

void UpgradableEntityLocked::OnCreate() {
    Messages().RegisterMessage(MessageKey::LevelManager_InitWorkTable, this, &UpgradableEntityLocked::UpdateEntity);
}

void UpgradableEntityLocked::UpdateEntity() {
    Handle<LevelManager> manager = Game::Level();
    // With Level 3, entity levels 0 to 2 show this object and 3 hides it; with IgnoreLv, Level
    // plays no part.
    GetObject().SetActive(IgnoreLv ? !manager->CheckEntityActivity(LinkedId)
                                   : manager->GetEntityLevel(LinkedId) < Level);
}

bool UpgradableEntityLocked::OnSingleTapped() {
    // Whatever else it plays meanwhile would take the completion away, so the skeleton itself is asked.
    if (!TapAnimation || (TapAnimation->PlayingAnimation() == "work" && !TapAnimation->IsAtEnd())) return false;
    TapAnimation->PlaySkeletonAnim("work", false);
    return true;
}

}  // namespace Game
