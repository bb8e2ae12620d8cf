#include "Game/Decoration/DecorationTaskProfile.h"

#include "Game/Common/Utilities/NotBuilt.h"

namespace Game {

REGISTER_CLASS(DecorationTaskProfile);

bool DecorationTaskProfile::CheckIsNeedShowRedPoint() const {
    NotBuilt("DecorationTaskProfile::CheckIsNeedShowRedPoint");
    return false;
}

void DecorationTaskProfile::Reset() {
    NotBuilt("DecorationTaskProfile::Reset");
}

}  // namespace Game
