#include "Game/Activity/ReturnTask/ReturnPackProfile.h"

#include "Game/Common/Utilities/NotBuilt.h"

namespace Game {

REGISTER_CLASS(ReturnPackProfile);

bool ReturnPackProfile::CheckIsDuringReturned() const {
    NotBuilt("ReturnPackProfile::CheckIsDuringReturned");
    return false;
}

}  // namespace Game
