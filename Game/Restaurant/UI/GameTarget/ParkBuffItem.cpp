/*
 * Shows one skill's picture and its remaining uses, read afresh from the entity that Initialize
 * stores, so Initialize must come before any count.
 */
#include "Game/Restaurant/UI/GameTarget/ParkBuffItem.h"

#include "Engine/Motion/Tween.h"
#include "Game/Activity/AmusementPark/Model/ChallengeRunTimeData.h"
#include "Game/Common/Utilities/GameObjectExtensions.h"
#include "Game/Restaurant/UI/GameTarget/HudParts.h"

namespace Game {

REGISTER_CLASS(ParkBuffItem);

void ParkBuffItem::Initialize(std::shared_ptr<Sprite> icon, std::shared_ptr<BuffEntity> data) {
    _data = std::move(data);
    if (icon) ImgIcon->Sprite = std::move(icon);
    // Decided only here: a later refresh that reaches 0 writes "0" and leaves the node showing.
    TrySetActive(CountNode, GetCount() != 0);
    RefreshCount(false);
}

int ParkBuffItem::GetCount() const {
    if (_data->BuffType == BuffType::Maintainer) return _data->Count;
    // Depends on the enum's order: a type added between these two is counted by Value.
    bool isCounted = _data->BuffType >= BuffType::ServeWrongDish && _data->BuffType <= BuffType::KindCustomers;
    return isCounted ? _data->Value : 0;
}

void ParkBuffItem::RefreshCount(bool isSpent) {
    TextCount->Text = std::to_string(GetCount());
    if (isSpent) HudParts::Flash(ImgCostEffect);
}

void ParkBuffItem::ChangeDisplayState(bool isShown) {
    TrySetActive(Root, isShown);
}

}  // namespace Game
