#include "Game/Common/Prop/FunctionalItemConfig.h"

#include "Game/Common/DataConfiguration/TableCheck.h"

namespace Game {

REGISTER_CLASS(FunctionalItemConfig);

void FunctionalItemConfig::Check(TableCheck& check) const {
    check.IdsBeginWith("61");
}

}  // namespace Game
