#include "Game/Restaurant/UI/Common/PropSlotComponent.h"

#include "Engine/Toolkit/UIPackage.h"

namespace Game {

UI_CLASS(PropSlotComponent);

void PropSlotComponent::Initialize(int propId, bool, SlotStatus status) {
    _propId = _holdId = propId;
    _status = status;
}
void PropSlotComponent::SetCallBack(std::function<void(int, Game::EffectType)>, std::function<bool(int)>) {}
Task<> PropSlotComponent::Refresh(int propId, SlotStatus status, bool) {
    _holdId = propId;
    _status = status;
    return {};
}
void PropSlotComponent::SetRecommend() {}

}  // namespace Game
