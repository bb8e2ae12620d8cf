/*
 * Puts a player's character, pet and name on show. ShowPlayer does it in one go, for whoever is
 * chosen in a list. The podium takes two steps: StandOnPodium notes the player and shows his
 * place, name and score, and Appear later brings in the figure and its effects. Both ways lead to
 * LoadRole, which empties the two holders before it fills them again.
 */
#include "Game/ServerEvent/Ranking/RankFigure.h"

#include "Engine/Data/Format.h"
#include "Engine/Toolkit/UIGraph.h"
#include "Engine/Toolkit/UIHolder.h"
#include "Engine/Toolkit/UIText.h"
#include "Engine/Toolkit/UITransition.h"
#include "Game/Common/Login/LoginUtils.h"
#include "Game/Common/Persistence/GameSave.h"
#include "Game/Common/UI/ToolkitUtils.h"
#include "Game/DressUp/RoleLoader.h"
#include "Game/DressUp/StoryCook.h"
#include "Game/UserData/PlayerProfile.h"

namespace Game {

UI_CLASS(RankFigure);

static constexpr float NormalScale = 90, PodiumScale = 67.5f;  // design units to her own unit

void RankFigure::Constructed() {
    // Taken before any name is shown, so that it holds the layout's own look, which ShowName
    // passes on each time.
    _nameLook = GTextFieldProfile(Need<UIText>(_names.Name));
    Need<UIGraph>(_names.Heroine)->SetContent(_heroine = new UIHolder);
    Need<UIGraph>(_names.Pet)->SetContent(_pet = new UIHolder);
}

void RankFigure::ShowPlayer(const UserProfile* player) {
    const std::string userId = player ? player->UserId : LoginUtils::GetBackendId();
    // Whoever stands there already isn't loaded again. As long as the id is empty nothing counts
    // as the same, so the first call always goes through.
    if (userId == _userId && !_userId.empty()) return;
    _userId = userId;
    ShowName(player);
    // Without a profile only the id goes along, and the other fields keep their defaults.
    LoadRole(player ? *player : UserProfile{.UserId = userId}, NormalScale).Detach();
}

void RankFigure::StandOnPodium(const LeaderboardUserProfile* player, int rank) {
    // Pages count from 0, so rank 1 is page 0. The page is chosen even for a place that nobody
    // holds.
    SelectPage("Rank", rank - 1);
    if (!player) return;
    _onPodium = *player;
    ShowName(player);
    Need("TextScore")->SetText(std::to_string(player->Score));
}

Task<> RankFigure::Appear(std::string effects) {
    SetVisible(true);
    Transition("Show").Play();
    co_await Seconds(0.4f);
    // A place without a player shows its stand and nothing more.
    if (!_onPodium) co_return;
    co_await LoadRole(*_onPodium, PodiumScale);
    // The effects wait until the character is loaded. The parameter is a prefix put straight
    // before the name, so a folder has to end with its slash.
    for (auto [effect, place] : {std::pair{"TopPlayer_After", "EffectAfterNode"}, {"TopPlayer_Before", "EffectBeforeNode"}})
        co_await ToolkitUtils::CreateObjectToGGraph(Format("{0}{1}.prefab", effects, effect), Need<UIGraph>(place), 100);
}

void RankFigure::ShowName(const UserProfile* player) {
    TextFieldUitls::CheckSetPlayerGoldName(Need<UIText>(_names.Name), player, _nameLook);
}

int RankFigure::OwnPetId() const {
    return Profile<PlayerProfile>()->HomePetId;
}

// Takes the profile by value, because ShowPlayer doesn't wait for it and the caller's profile may
// be gone before the loading ends.
Task<> RankFigure::LoadRole(UserProfile player, float scale) {
    _heroine->SetTarget(nullptr);  // whoever stood there goes
    _pet->SetTarget(nullptr);
    if (IsStoryCook(player.UserId, player.DisplayName))
        co_return co_await ShowStoryCook(player.DisplayName, _heroine, scale);
    RudRoleLoaderData heroine;
    heroine.UserId = player.UserId;
    heroine.Scale = scale;
    heroine.Parent = _heroine;
    heroine.UseClothingItems = player.DressUps;
    heroine.UseCustomizationItems = player.MakeUps;
    heroine.IsWaitRoleCreateFinish = true;
    PetRoleLoaderData pet;
    pet.UserId = player.UserId;
    pet.Scale = scale;
    pet.Parent = _pet;
    // For the player himself a derived figure may choose another pet through OwnPetId; for others
    // the profile decides.
    pet.PetId = player.UserId == LoginUtils::GetBackendId() ? OwnPetId() : player.PetId;
    pet.IsHomePet = false;
    pet.UseClothingItems = player.PetDressUps;
    pet.IsWaitRoleCreateFinish = true;

    const bool hasPet = pet.PetId > 0;
    // The task ends only when the character and the pet, if there is one, have come. A pet id of 0
    // or less loads no pet.
    const auto heroineComes = RoleLoaderHelper::CreateRoleLoaderAndAutoCreateRud(std::move(heroine));
    if (hasPet) co_await RoleLoaderHelper::CreateRoleLoaderAndAutoCreatePet(std::move(pet));
    co_await heroineComes;
}

}  // namespace Game
