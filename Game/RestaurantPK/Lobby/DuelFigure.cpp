/*
 * Shows a cook and a pet in two graphs. The player's own pair comes through the borrowed heroine
 * and CreateSelfPet, while a rival's pair uses two loaders made by PutLoaders. ShowUnknown makes
 * the loaders show silhouettes, and ShowRival later fills the same loaders with the real looks.
 * Play works on whichever cook the graph holds at that moment.
 */
#include "Game/RestaurantPK/Lobby/DuelFigure.h"

#include "Engine/Toolkit/UIGraph.h"
#include "Engine/Toolkit/UIHolder.h"
#include "Game/Common/Animation/SkeletalAnimation.h"
#include "Game/DressUp/RoleLoader.h"
#include "Game/DressUp/StoryCook.h"
#include "Game/Server/DataModels/Matchmaking.h"

namespace Game {

UI_CLASS(DuelFigure);

static constexpr float CookScale = 73, PetScale = 65;

void DuelFigure::Constructed() {
    UIComponent::Constructed();
    Need<UIGraph>("GraphRole")->SetContent(_cook = new UIHolder);
    Need<UIGraph>("GraphPet")->SetContent(_pet = new UIHolder);
}

Task<> DuelFigure::ShowSelf(int petId) {
    // Called before the pet's load but awaited after it, so the method ends only when both are
    // done.
    Task<bool> heroineComes = _self.ShowIn(Need<UIGraph>("GraphRole"), "", CookScale);
    // The duel stores 0 when no pet comes along, and then only the cook is shown.
    if (petId > 0) {
        PetRoleLoaderData pet;
        pet.Parent = _pet;
        pet.Scale = PetScale;
        pet.PetId = petId;
        pet.IsHomePet = false;
        pet.IsWaitRoleCreateFinish = true;
        co_await RoleLoaderHelper::CreateSelfPet(std::move(pet));
    }
    co_await heroineComes;
}

Task<> DuelFigure::PutLoaders() {
    RoleLoaderDataBase cook, pet;
    cook.Parent = _cook;
    cook.Scale = CookScale;
    pet.Parent = _pet;
    pet.Scale = PetScale;
    // Only the pet is mirrored, here and again in ShowRivalsPet; the cook's data set no flip.
    pet.IsFlipX = true;
    _cookLoader = co_await RoleLoaderHelper::CreateRoleLoader(std::move(cook));
    _petLoader = co_await RoleLoaderHelper::CreateRoleLoader(std::move(pet));
}

Task<> DuelFigure::ShowUnknown() {
    co_await PutLoaders();
    if (_cookLoader) _cookLoader->SetRudSilhouetteAcitve(true);
    if (_petLoader) _petLoader->SetPetSilhouetteAcitve(true);
}

Task<> DuelFigure::ShowRival(MatchmakingPlayer cook) {
    // Normally ShowUnknown has made the loaders already; this covers a rival shown without it.
    if (!_cookLoader) co_await PutLoaders();
    Task<> petComes = ShowRivalsPet(cook);
    // A cook from the stories is put straight into the holder and needs no loader; others are
    // dressed from the clothes and make-up in their match data.
    if (IsStoryCook(cook.UserId, cook.DisplayName)) {
        co_await ShowStoryCook(cook.DisplayName, _cook, CookScale);
    } else if (_cookLoader) {
        _cookLoader->SetRudSilhouetteAcitve(false);
        _cookLoader->ShowLoadingAnimation(false);
        RudRoleLoaderData look;
        look.UserId = cook.UserId;
        look.UseClothingItems = cook.DressUps;
        look.UseCustomizationItems = cook.MakeUps;
        co_await _cookLoader->LoadRud(std::move(look));
    }
    co_await petComes;
}

// Takes the player by value, so the coroutine has its own copy while it waits.
Task<> DuelFigure::ShowRivalsPet(MatchmakingPlayer cook) {
    const auto brought = cook.ConvertUserAttributes<UserAttributes>();
    // Missing attributes count as no pet, and so does an id of 0; the graph is then hidden,
    // silhouette included.
    const bool hasPet = brought && brought->PetId > 0;
    Need("GraphPet")->SetVisible(hasPet);
    if (!hasPet || !_petLoader) co_return;
    _petLoader->SetPetSilhouetteAcitve(false);
    _petLoader->ShowLoadingAnimation(true);
    PetRoleLoaderData look;
    look.UserId = cook.UserId;
    look.PetId = brought->PetId;
    look.UseClothingItems = brought->PetDressUps;
    look.IsFlipX = true;
    co_await _petLoader->LoadPet(std::move(look));
}

// The people of the stories have moods instead.
void DuelFigure::Play(const std::string& clip) {
    // Asks the graph for its content rather than using _cook, because ShowSelf hands the graph
    // itself to the heroine.
    const auto holder = Need<UIGraph>("GraphRole")->Content().As<UIHolder>();
    const auto figure = holder ? holder->Target() : nullptr;
    const auto motion = figure ? figure->GetInChildren<SkeletalAnimation>() : nullptr;
    // When the skeleton doesn't have the clip, GameFail becomes "sad" and any other clip "happy".
    if (motion && !motion->TryPlaySkeletonAnim(clip, true))
        motion->TryPlaySkeletonAnim(clip == "GameFail" ? "sad" : "happy", true);
}

}  // namespace Game
