// The wolf and the thief at work.
#pragma once

#include "Engine/Core/Handle.h"
#include "Game/Common/Message/Message.h"

namespace Game {

class CustomerEntity;

namespace MessageKey {
NUMBERED_MESSAGE(73, CustomerEntity_WolfScream, Handle<CustomerEntity>)
NUMBERED_MESSAGE(74, CustomerEntity_MagicThief, Handle<CustomerEntity>)
}  // namespace MessageKey

}  // namespace Game
