/*
 * Holds the ways into the pets' home: the window helper, the jump to feeding, the button on the
 * main screen and the badge on that button. They all end in UIWindowHelper::OpenPetHomeWindow,
 * which starts the opening and doesn't wait for it.
 */
#include "Game/Common/DataConfiguration/GameConfig.h"
#include "Game/Common/Persistence/GameSave.h"
#include "Game/Common/RedPoint/Badge.h"
#include "Game/Common/SystemUnlock/SystemProfile.h"
#include "Game/Common/SystemUnlock/SystemUnlockConfig.h"
#include "Game/Common/SystemUnlock/Systems.h"
#include "Game/Common/UI/GoToManager.h"
#include "Game/Common/UI/UISystem.h"
#include "Game/Common/UI/UIWindowHelper.h"
#include "Game/Common/Utilities/SharedConsts.h"
#include "Game/MainHud/HudFeature.h"
#include "Game/PetHome/PetHomeWindow.h"
#include "Game/PetHome/PetProfile.h"

namespace Game {

void UIWindowHelper::OpenPetHomeWindow() {
    OpenPetHomeWindow({});
}
void UIWindowHelper::OpenPetHomeWindow(PetHomeWindowData data) {
    Windows().Open<PetHomeWindow>(data).Detach();
}

// While the pets are still locked, the player is told when they open instead of seeing the window.
void GoToManager::GotoFeedPet() {
    if (Profile<SystemProfile>()->FindOrCreateEntryById(Systems::Pets)->IsUnLock)
        return UIWindowHelper::OpenPetHomeWindow();
    Config<SystemUnlockConfig>().TellWhenItOpens(Systems::Pets);
}

REGISTER(HudFeature{"BtnPet", Systems::Pets, [] { UIWindowHelper::OpenPetHomeWindow(); },
                    RedPointEventType::Main_PetBtn});

// True when at least one pet is unlocked but not yet checked. A locked system shows no badge,
// whatever its pets say.
static bool HasNewPet() {
    if (!Profile<SystemProfile>()->QuerySystemIsUnlockById(Systems::Pets)) return false;
    const auto& pets = Profile<PetProfile>()->Pets;
    return std::any_of(pets.begin(), pets.end(), [](const PetRef& pet) { return pet->Unlocked && !pet->IsChecked; });
}
REGISTER(Badge{RedPointEventType::Main_PetBtn, {SubjectType::ENET_Main_PetBtn}, HasNewPet});

}  // namespace Game
