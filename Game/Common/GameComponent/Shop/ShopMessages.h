#pragma once

#include <string>

#include "Engine/Core/Handle.h"
#include "Game/Common/Message/Message.h"

namespace Engine {
class UIObject;
}

namespace Game {

struct ShopEntry;
class BoostItem;

namespace MessageKey {
NUMBERED_MESSAGE(213, Shop_PurchaseSuccess, const ShopEntry*)
NUMBERED_MESSAGE(214, Shop_GetRewardComplete)
NUMBERED_MESSAGE(215, Shop_ShowTips, std::string, Handle<UIObject>)  // the text; what it is about
NUMBERED_MESSAGE(216, Shop_OpenHotSalePanel)
NUMBERED_MESSAGE(219, Shop_BoostItemInfoBtnClick, Handle<BoostItem>, int)  // the booster
NUMBERED_MESSAGE(221, Shop_Close, bool)  // whether something was bought
}  // namespace MessageKey

}  // namespace Game
