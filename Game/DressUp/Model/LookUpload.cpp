#include "Game/DressUp/Model/LookUpload.h"

#include <array>
#include <utility>
#include <vector>

#include "Engine/Core/Log.h"
#include "Game/Common/Login/LoginUtils.h"
#include "Game/Common/Persistence/GameSave.h"
#include "Game/Common/Utilities/JsonUtils.h"
#include "Game/DressUp/Model/CharacterDressUpProfile.h"
#include "Game/DressUp/Model/PetDressUpProfile.h"
#include "Game/Server/DataModels/PlayerData.h"
#include "Game/UserData/PlayerProfile.h"

namespace Game {

static std::array<int, 3> g_newest;  // request of each look

static void Mark(Look look, bool isThere) {
    auto player = Profile<PlayerProfile>();
    switch (look) {
        case Look::Clothing: return player->SetUploadCharacterDressUpSuccessStatus(isThere);
        case Look::Customization: return player->SetUploadCharacterCustomizationSuccessStatus(isThere);
        case Look::Pet: return player->SetUploadPetDressUpSuccessStatus(isThere);
    }
}

static void Describe(Look look, UpdateUserDataRequest& request) {
    switch (look) {
        case Look::Clothing:
            request.Data["dressUps"] = JsonUtils::SerializeObject(Profile<CharacterDressUpProfile>()->InUseItems);
            return;
        case Look::Customization:
            request.Data["makeUps"] = JsonUtils::SerializeObject(Profile<CharacterCustomizationProfile>()->InUseItems);
            return;
        case Look::Pet:
            const int pet = Profile<PlayerProfile>()->HomePetId;
            if (pet <= 0) return;
            request.Data["petId"] = std::to_string(pet);
            request.Data["petDressUps"] =
                JsonUtils::SerializeObject(Profile<PetDressUpProfile>()->QueryUseItemsByPetId(pet));
    }
}

static Task<> Send(UpdateUserDataRequest request, std::vector<std::pair<Look, int>> sent) {
    auto player = Profile<PlayerProfile>();
    if (!co_await ServerHttpApi::UpdateUserData(request) || !player) co_return;
    for (auto [look, number] : sent)
        if (g_newest[static_cast<size_t>(look)] == number) Mark(look, true);
    Log::Info("the others see the player's new look", "DressUp");
}

void UploadLook(std::initializer_list<Look> looks) {
    UpdateUserDataRequest request;
    request.UserId = LoginUtils::GetBackendId();
    std::vector<std::pair<Look, int>> sent;
    for (Look look : looks) {
        Mark(look, false);
        Describe(look, request);
        sent.emplace_back(look, ++g_newest[static_cast<size_t>(look)]);
    }
    Send(std::move(request), std::move(sent)).Detach();
}

}  // namespace Game
