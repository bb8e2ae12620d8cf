// Pets and their food are bought.
#pragma once

#include "Game/Common/Message/Message.h"

namespace Game {

enum class PetPurchaseWindowOpenSource : int;

namespace MessageKey {
NUMBERED_MESSAGE(187, PetPurchaseWindow_OnPurchased, int)  // the pet
NUMBERED_MESSAGE(188, PetPurchaseWindow_OnClose, PetPurchaseWindowOpenSource)
NUMBERED_MESSAGE(202, PetPropPurchase_PurchaseProp)
}  // namespace MessageKey

}  // namespace Game
