/*
 * Finds the picture for a player among saved files, built-in pictures, pets and animated figures,
 * and hands it to the deriving class. Each SetAvatar raises _request; the tasks that load
 * something keep their number and compare it after waiting, so a late result of an older request
 * isn't shown. Those tasks first bind themselves to the owner's life, because they use this object
 * after a wait.
 */
#include "Game/Common/Avatar/AvatarChoice.h"

#include "Engine/Data/Numbers.h"
#include "Engine/Graphics/Texture.h"
#include "Game/Common/Avatar/AvatarConfig.h"
#include "Game/Common/Avatar/AvatarHelper.h"
#include "Game/Common/DataConfiguration/GameConfig.h"
#include "Game/Common/Login/LoginUtils.h"
#include "Game/Common/Persistence/GameSave.h"
#include "Game/PetHome/PetConfig.h"
#include "Game/UserData/PlayerProfile.h"

namespace Game {

Task<> AvatarChoice::SetAvatar(std::string userId, std::string avatarUrl) {
    if (!userId.empty() && userId == LoginUtils::GetBackendId()) return SetSelfAvatar();
    const int request = ++_request;
    SetUnknownAvatar();
    // The address field may hold a number instead: "380012" is looked up as a built-in picture,
    // and anything that isn't a number is fetched. An unknown number leaves the placeholder.
    if (auto id = ReadInt64(avatarUrl)) {
        const AvatarEntry* row = Config<AvatarConfig>().QueryById(static_cast<int>(*id));
        if (!row) return {};
        return row->IsAnimated ? ShowAnimated(row->Id, request) : ShowBuiltIn(std::to_string(row->Id), request);
    }
    // A file saved earlier is shown at once, and the download that follows shows the file again or
    // for the first time.
    _isLacking = !ShowFile(AvatarHelper::GetAvatarSavePath(userId));
    return ShowFetched(std::move(userId), std::move(avatarUrl), request);
}

Task<> AvatarChoice::ShowFetched(std::string userId, std::string avatarUrl, int request) {
    co_await EndsWith(Owner());
    co_await AvatarHelper::CheckDownloadAvatar(userId, avatarUrl);
    if (request == _request) _isLacking = !ShowFile(AvatarHelper::GetAvatarSavePath(userId));
}

Task<> AvatarChoice::SetSelfAvatar(bool isReplacementMaterial) {
    return SetAvatar(Profile<PlayerProfile>()->AvatarId, isReplacementMaterial);
}

Task<> AvatarChoice::SetAvatar(int avatarId, bool) {
    const int request = ++_request;
    _isLacking = false;
    // Ids of built-in pictures match no case and go on to the tables. A fetched picture falls back
    // to the player's custom one, and that to the default.
    switch (static_cast<AvatarType>(avatarId)) {
        case AvatarType::Facebook:
        case AvatarType::Download:
            if (ShowFile(AvatarHelper::GetAvatarSavePath(LoginUtils::GetBackendId()))) return {};
            [[fallthrough]];
        case AvatarType::Custom:
            if (ShowFile(AvatarHelper::AvatarPath(AvatarHelper::SelfCustomAvatarSuffix))) return {};
            return ShowUntilThere(AvatarHelper::GetDefaultCustomAvatarUrl());
        default: break;
    }
    // The row's type decides what the id means. For a pet, a saved picture goes before the
    // built-in one; an id without a row gives null in both casts and ends with the placeholder.
    const DataEntry* row = PersistentObjectLocator::Get<GameConfig>().QueryById(avatarId);
    if (const auto* pet = dynamic_cast<const PetEntry*>(row))
        return ShowFile(AvatarHelper::AvatarPath(pet->ArtResources)) ? Task<>()
                                                                     : ShowBuiltIn(pet->ArtResources, request);
    SetUnknownAvatar();
    const auto* avatar = dynamic_cast<const AvatarEntry*>(row);
    if (!avatar) return {};
    return avatar->IsAnimated ? ShowAnimated(avatarId, request) : ShowBuiltIn(std::to_string(avatarId), request);
}

void AvatarChoice::SetUnknownAvatar() {
    Show(AvatarHelper::GetUnknownAvatarUrl());
}

bool AvatarChoice::ShowFile(const std::string& path) {
    std::shared_ptr<Texture> picture = AvatarHelper::LoadAvatar(path);
    if (picture) Show(picture);
    return picture != nullptr;
}

Task<> AvatarChoice::ShowBuiltIn(std::string suffix, int request) {
    co_await EndsWith(Owner());
    std::string url = co_await AvatarHelper::GetLocalStaticAvatarUrl(suffix);
    // An empty address means there is no such asset, and what is shown stays.
    if (!url.empty() && request == _request) co_await ShowUntilThere(url);
}

Task<> AvatarChoice::ShowUntilThere(std::string url) {
    co_await EndsWith(Owner());
    Show(std::move(url));
    co_await While([this] { return IsPictureComing(); });
}

Task<> AvatarChoice::ShowAnimated(int id, int request) {
    co_await EndsWith(Owner());
    Handle<SceneObject> figure = co_await MakeAnimated("Avatar/Prefabs/" + std::to_string(id));
    if (!figure) co_return;
    if (request == _request)
        ShowAnimated(figure);
    else
        figure->Destroy();
}

}  // namespace Game
