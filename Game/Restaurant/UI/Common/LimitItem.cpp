/*
 * Shows one of a limit's two looks and hides the other, by one flag.
 */
#include "Game/Restaurant/UI/Common/LimitItem.h"

#include "Game/Common/Utilities/GameObjectExtensions.h"

namespace Game {

REGISTER_CLASS(LimitItem);

void LimitItem::ChangeState(bool isOn) {
    TrySetActive(RenderNode, isOn);
    TrySetActive(DisableTrans, !isOn);
}

}  // namespace Game
