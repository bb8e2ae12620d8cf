#include "Game/DressUp/Model/SkinConfig.h"

#include "Game/Common/Utilities/NotBuilt.h"

namespace Game {

REGISTER_CLASS(ClothingConfig);
REGISTER_CLASS(CustomizationConfig);
REGISTER_CLASS(CustomizationColorConfig);

void SkinEntry::OnRewarded(int, const Json&) const {
    NotBuilt("SkinEntry::OnRewarded");
}

void CustomizationColorEntry::OnRewarded(int, const Json&) const {
    NotBuilt("CustomizationColorEntry::OnRewarded");
}

}  // namespace Game
