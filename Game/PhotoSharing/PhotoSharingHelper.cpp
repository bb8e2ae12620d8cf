/*
 * Keeps one PNG in the device's temporary folder. The functions share no state but the path from
 * PhotoPath, so CreateSharePhoto has to write the file before LoadPhoto or SharePhoto can use it.
 */
#include "Game/PhotoSharing/PhotoSharingHelper.h"

#include "Engine/Data/Files.h"
#include "Engine/Graphics/Texture.h"
#include "Engine/Platform/Device.h"
#include "Game/Common/Utilities/FileUtils.h"
#include "Game/Common/Utilities/StringUtils.h"

namespace Game::PhotoSharingHelper {

std::string PhotoPath() {
    return Device::Current().TemporaryFolder + "/PhotoSharing.png";
}

void CreateSharePhoto(const Image& photo) {
    WriteFile(PhotoPath(), photo.EncodePng());
}
void DeletePhoto() {
    FileUtils::DeleteFile(PhotoPath());
}
std::shared_ptr<Sprite> LoadPhoto() {
    return FileUtils::LoadSprite(PhotoPath());
}
void SharePhoto() {
    Device::Current().Share(StringUtils::GetLocalizedString("TIPS_SHARE_PHOTO"), PhotoPath());
}

}  // namespace Game::PhotoSharingHelper
