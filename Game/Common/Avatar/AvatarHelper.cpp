#include "Game/Common/Avatar/AvatarHelper.h"

#include "Engine/Core/Log.h"
#include "Game/Common/Login/LoginUtils.h"
#include "Game/Common/Persistence/GameSave.h"
#include "Game/Common/Utilities/NotBuilt.h"
#include "Game/Server/DataModels/PlayerData.h"
#include "Game/UserData/PlayerProfile.h"

namespace Game {

Task<std::string> AvatarHelper::TryGetAvatarUploadUrl(bool isPublished) {
    GetAvatarUploadUrlRequest request;
    request.UserId = LoginUtils::GetBackendId();
    auto given = co_await ServerHttpApiAsync::GetAvatarUploadUrlAsync(request);
    if (!given || given->UploadUrl.empty()) {
        Log::Warn("[Avatar] the server takes no picture");
        co_return "";
    }
    std::string lasting = given->UploadUrl.substr(0, given->UploadUrl.find('?'));
    Profile<PlayerProfile>()->SetCustomerAvatarUrl(lasting, isPublished);
    co_return given->UploadUrl;
}

Task<> AvatarHelper::UploadAvatar() {
    NotBuilt("AvatarHelper::UploadAvatar");
    return {};
}
void AvatarHelper::DeleteAllCaptiveAvatarAssets() {
    NotBuilt("AvatarHelper::DeleteAllCaptiveAvatarAssets");
}

}  // namespace Game
