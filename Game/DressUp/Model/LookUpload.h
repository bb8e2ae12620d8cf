// Tells the game server what the heroine and the pet at home wear, so that others see them so. Whether it has arrived
// is kept in the player's profile; the next login sends again what hasn't.
#pragma once

#include <initializer_list>

namespace Game {

enum class Look { Clothing, Customization, Pet };

// As the saves have it, in one request. An answer to an earlier request says nothing about what was sent since.
void UploadLook(std::initializer_list<Look> looks);

}  // namespace Game
