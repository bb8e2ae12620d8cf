#include "Game/Common/GameComponent/Shop/MembershipProfile.h"

#include "Game/Common/Utilities/NotBuilt.h"

namespace Game {

REGISTER_CLASS(MembershipProfile);

bool MembershipProfile::CheckShowRedPoint() const {
    if (IsValid) NotBuilt("MembershipProfile::CheckShowRedPoint");
    return false;
}

}  // namespace Game
