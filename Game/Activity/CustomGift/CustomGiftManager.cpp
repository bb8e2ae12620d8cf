#include "Game/Activity/CustomGift/CustomGiftManager.h"

#include "Game/Common/Utilities/NotBuilt.h"

namespace Game {

void CustomGiftManager::Init() {
    RequestGiftData();
}

void CustomGiftManager::RequestGiftData() {
    NotBuilt("CustomGiftManager::RequestGiftData");
}

}  // namespace Game
