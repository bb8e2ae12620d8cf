#include "Game/Restaurant/UI/WorkTableUpgrade/UpgradePictures.h"

#include "Engine/Data/Format.h"
#include "Game/Common/UI/ToolkitUtils.h"

namespace Game {

static std::string PackageOf(int restaurantId) {
    return Format("GameSceneRes_{0}Package", restaurantId);
}

Task<> UpgradePictures::Load(int restaurantId) {
    co_await ToolkitUtils::AddPackage("UI/", PackageOf(restaurantId));
}

std::string UpgradePictures::UrlOf(int restaurantId, int itemId, int level) {
    return Format("ui://{0}/{1}_{2}", PackageOf(restaurantId), itemId, level);
}

}  // namespace Game
