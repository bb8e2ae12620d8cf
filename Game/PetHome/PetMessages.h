#pragma once

#include "Game/Common/Message/Message.h"

namespace Game {

enum class PetPurchaseWindowOpenSource : int;

namespace MessageKey {
NUMBERED_MESSAGE(182, PetHome_OnShow)
NUMBERED_MESSAGE(183, PetHome_OnClose)
NUMBERED_MESSAGE(184, PetHome_UseFeedProp, int)
NUMBERED_MESSAGE(185, PetHome_OnBaseInfoAddEnergyButtonClick)
NUMBERED_MESSAGE(186, Pet_Upgrade)
NUMBERED_MESSAGE(187, PetPurchaseWindow_OnPurchased, int)
NUMBERED_MESSAGE(188, PetPurchaseWindow_OnClose, PetPurchaseWindowOpenSource)
NUMBERED_MESSAGE(201, PetEnergySupplement_UseFeedProp)
NUMBERED_MESSAGE(202, PetPropPurchase_PurchaseProp)
}  // namespace MessageKey

}  // namespace Game
