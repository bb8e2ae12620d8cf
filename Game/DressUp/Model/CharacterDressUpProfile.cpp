#include "Game/DressUp/Model/CharacterDressUpProfile.h"

namespace Game {

REGISTER_CLASS(CharacterDressUpProfile);
REGISTER_CLASS(CharacterCustomizationProfile);

}  // namespace Game
