// The pets as a duel shows them. Whom the player takes along is the duel's own choice: his pet for ordinary levels
// stays, and its energy is only taken when the match begins.
#include "Game/RestaurantPK/Lobby/DuelPets.h"

#include "Engine/Core/Log.h"
#include "Engine/Data/Format.h"
#include "Game/Common/Persistence/GameSave.h"
#include "Game/Common/SystemUnlock/SystemProfile.h"
#include "Game/Common/SystemUnlock/Systems.h"
#include "Game/PetHome/PetInfoController.h"
#include "Game/PetHome/PetPurchaseWindow.h"
#include "Game/Restaurant/UI/LevelSelect/PetSelectInfo.h"
#include "Game/Restaurant/UI/LevelSelect/PetSelectItem.h"
#include "Game/RestaurantPK/RestaurantPKManager.h"

namespace Game {

UI_CLASS(ResPKPetSelectPanel);

int ResPKPetSelectPanel::GetDefaultSelectedPetId() const {
    const int chosen = RestaurantPKManager::Instance().PlayerSelectedPetId;
    return chosen == -1 ? PetSelectComponent::GetDefaultSelectedPetId() : chosen;
}

static void TakeAlong(int petId) {
    Log::Info(Format("pet {0} comes along into the duel", petId), "Duel");
    RestaurantPKManager::Instance().PlayerSelectedPetId = petId;
}

bool ResPKPetSelectPanel::CheckSelectPet() {
    const Handle<PetSelectItem> chosen = CentredItem();
    // Who has none yet wants to cook, not to buy one.
    const bool hasPets = Profile<SystemProfile>()->QuerySystemIsUnlockById(Systems::Pets) &&
                         !Profile<PetProfile>()->QueryUnlockPetIds().empty();
    if (hasPets && chosen) {
        const PetRef pet = Pets()->QueryPetItemById(chosen->PetItem()->Id);
        if (!pet->Unlocked) {
            PetPurchaseWindow::Offer(pet->Id, PetPurchaseWindowOpenSource::RestaurantPKMatchmakingButton).Detach();
            return false;
        }
        if (pet->CheckEnergyEnoughOneTimeConsumption()) {
            TakeAlong(pet->Id);
            return true;
        }
        if (!Info()->IsShowPetFeedPanel()) {
            Info()->ShowFeed(true);
            return false;
        }
    }
    TakeAlong(0);
    return true;
}

void ResPKPetSelectPanel::TakeWhoIsReady() {
    const Handle<PetSelectItem> chosen = CentredItem();
    const PetRef pet = chosen ? Pets()->QueryPetItemById(chosen->PetItem()->Id) : nullptr;
    const bool isReady = Profile<SystemProfile>()->QuerySystemIsUnlockById(Systems::Pets) && pet && pet->Unlocked &&
                         pet->CheckEnergyEnoughOneTimeConsumption();
    TakeAlong(isReady ? pet->Id : 0);
}

namespace {

// Everything has its place in the lobby, however large the pet is.
class ResPKPetSelectInfo : public PetSelectInfo {
protected:
    void ShowPetName(const PetEntry& row) override {
        const PetInfoController pets;
        const bool isOwned = pets.QueryPetItemById(row.Id)->Unlocked;
        Need("ComPetName/TextPetName")->SetText(isOwned ? pets.QueryPetNameById(row.Id) : "???");
        Need("ComPetName/TextPetName")->SetVisible(isOwned);
        Need("ComPetName/TextLockName")->SetVisible(!isOwned);
    }
    void CheckPetFeedPos(const PetEntry&) override {}
    void CheckLevelLimitWidth(int) override {}
};
UI_CLASS(ResPKPetSelectInfo);

class ResPKPetSelectItem : public PetSelectItem {
protected:
    float PetObjScale() const override { return 70; }
};
UI_CLASS(ResPKPetSelectItem);

}  // namespace
}  // namespace Game
