#include "Game/Activity/CustomGift/CustomGiftManager.h"

#include "Game/Common/SceneManagement/SceneChange.h"
#include "Game/Common/Utilities/NotBuilt.h"

namespace Game {

void CustomGiftManager::Init() {
    RequestGiftData();
}

void CustomGiftManager::RequestGiftData() {
    NotBuilt("CustomGiftManager::RequestGiftData");
}

std::shared_ptr<CustomGiftData> CustomGiftManager::TryGetGiftData(CustomGiftType) {
    NotBuilt("CustomGiftManager::TryGetGiftData");
    return nullptr;
}

static Task<> AskForGifts() {
    CustomGiftManager::Instance().RequestGiftData();
    return {};
}
REGISTER(SceneChange{SceneChange::Leaving, AskForGifts});

}  // namespace Game
