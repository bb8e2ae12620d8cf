/*
 * Numbers the messages with which the pet windows report what happened; PetHome_UseFeedProp is the
 * one that carries a value.
 */
#pragma once

#include "Game/Common/Message/Message.h"

namespace Game {

namespace MessageKey {
NUMBERED_MESSAGE(182, PetHome_OnShow)
NUMBERED_MESSAGE(183, PetHome_OnClose)
NUMBERED_MESSAGE(184, PetHome_UseFeedProp, int)  // the pet
NUMBERED_MESSAGE(185, PetHome_OnBaseInfoAddEnergyButtonClick)
NUMBERED_MESSAGE(186, Pet_Upgrade)
NUMBERED_MESSAGE(201, PetEnergySupplement_UseFeedProp)
}  // namespace MessageKey

}  // namespace Game
