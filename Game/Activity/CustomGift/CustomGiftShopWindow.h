// One offer with its pictures and its price.
#pragma once

#include <memory>

#include "Game/Activity/CustomGift/CustomGiftManager.h"
#include "Game/Common/UI/UnbuiltWindow.h"

namespace Game {

class CustomGiftShopWindow : public UnbuiltWindow<std::shared_ptr<CustomGiftData>> {
    WINDOW(CustomGiftShopWindow)
};

}  // namespace Game
