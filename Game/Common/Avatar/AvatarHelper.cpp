#include "Game/Common/Avatar/AvatarHelper.h"

#include "Game/Common/Utilities/NotBuilt.h"

namespace Game {

Task<> AvatarHelper::UploadAvatar() {
    NotBuilt("AvatarHelper::UploadAvatar");
    return {};
}
void AvatarHelper::DeleteAllCaptiveAvatarAssets() {
    NotBuilt("AvatarHelper::DeleteAllCaptiveAvatarAssets");
}

}  // namespace Game
