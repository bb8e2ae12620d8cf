/*
 * Keeps one item on the bar for each type of temporary buff in an amusement park run. The counts
 * themselves stay with the run's manager: this code reads them when a cost message comes, and
 * either refreshes the item or removes it. The map from type to item has to match the objects on
 * the bar, so both are changed together.
 */
#include "Game/Restaurant/UI/GameTarget/ParkBuffCountBar.h"

#include "Engine/Data/Format.h"
#include "Game/Activity/AmusementPark/ChallengeSkillMessages.h"
#include "Game/Activity/AmusementPark/Model/AmusementParkConfig.h"
#include "Game/Activity/AmusementPark/Model/ChallengeRunTimeData.h"
#include "Game/Common/DataConfiguration/GameConfig.h"
#include "Game/Common/Message/MessageManager.h"
#include "Game/Common/Utilities/GameObjectExtensions.h"
#include "Game/Restaurant/Manager/AmusementParkManager.h"
#include "Game/Restaurant/UI/GameTarget/HudParts.h"

namespace Game {

REGISTER_CLASS(ParkBuffCountBar);

Handle<AmusementParkManager> ParkBuffCountBar::Run() {
    // The result is used unchecked, so the bar needs a level run by an AmusementParkManager.
    return Level().As<AmusementParkManager>();
}

void ParkBuffCountBar::Initialize() {
    for (const auto& [type, buff] : Run()->GetBuffs(SkillGroup::Temporary)) CreateBuffItem(buff);
    Messages().RegisterMessage(MessageKey::Challenge_CostBuff, this, &ParkBuffCountBar::CostBuff);
}

Handle<ParkBuffItem> ParkBuffCountBar::CreateBuffItem(std::shared_ptr<BuffEntity> data) {
    // Read now, because data is moved away before the type is needed again.
    BuffType type = data->BuffType;
    const AmusementParkSkillEntry* skill = Config<AmusementParkSkillConfig>().QueryById(data->Id);
    Handle<ParkBuffItem> item = Item->GetObject().Clone(Owner())->Get<ParkBuffItem>();
    // A buff without a skill entry still gets its item, only without a picture.
    item->Initialize(skill ? HudParts::PictureIn(ToolSA, Format("skill_{0}", skill->AssetId)) : nullptr,
                     std::move(data));
    item->GetObject().SetName(EnumName(type));
    item->GetObject().SetActive(true);
    _buffItems[type] = item;
    if (auto layout = GetObject().Get<CanvasLayout>()) layout->SettleNow();  // a light may fly there at once
    return item;
}

Handle<ParkBuffItem> ParkBuffCountBar::GetBuffItem(BuffType type) const {
    auto found = _buffItems.find(type);
    return found == _buffItems.end() ? nullptr : found->second;
}

// A new item is handed out in the display state false; one that was already there keeps its state.
// None when the run has no such buff.
Handle<ParkBuffItem> ParkBuffCountBar::GetOrCreateBuffItem(BuffType type) {
    if (Handle<ParkBuffItem> item = GetBuffItem(type)) return item;
    std::shared_ptr<BuffEntity> buff = Run()->GetBuffByType(type);
    if (!buff) return nullptr;
    Handle<ParkBuffItem> item = CreateBuffItem(buff);
    item->ChangeDisplayState(false);
    return item;
}

int ParkBuffCountBar::GetBuffCount(BuffType type) const {
    std::shared_ptr<BuffEntity> buff = Run()->GetBuffByType(type);
    return buff ? buff->Value : 0;
}

// The amount in the message isn't used; the count is asked from the run.
void ParkBuffCountBar::CostBuff(BuffType type, int) {
    Handle<ParkBuffItem> item = GetBuffItem(type);
    if (!item) return;
    if (GetBuffCount(type) != 0) return item->RefreshCount(true);
    item->GetObject().Destroy();
    // Forgotten along with its object, so that a later request for this type makes a fresh item.
    _buffItems.erase(type);
}

}  // namespace Game
