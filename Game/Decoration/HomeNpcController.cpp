#include "Game/Decoration/HomeNpcController.h"

#include "Game/Common/Utilities/NotBuilt.h"

namespace Game {

REGISTER_CLASS(HomeRud);
REGISTER_CLASS(HomeNpcController);

Handle<HomeRud> HomeNpcController::QueryHomeRud() const {
    NotBuilt("HomeNpcController::QueryHomeRud");
    return nullptr;
}

}  // namespace Game
