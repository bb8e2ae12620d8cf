#include "Game/Common/Avatar/AvatarConfig.h"

#include "Game/Common/Utilities/NotBuilt.h"

namespace Game {

REGISTER_CLASS(AvatarConfig);

void AvatarEntry::OnRewarded(int, const Json&) const {
    NotBuilt("AvatarEntry::OnRewarded");
}

}  // namespace Game
