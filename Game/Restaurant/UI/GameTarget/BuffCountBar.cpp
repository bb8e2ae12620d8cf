/*
 * Shows the buffs of the running level as a row of icons, with a number where uses are counted.
 * The bar keeps one item for each effect type in BuffItems, and a message about a spent buff
 * updates, removes or creates the item of that type. The base class does this bookkeeping but
 * builds no items; NormalBuffCountBar loads the icon and makes them. Loading takes time, so the
 * map is checked again before an item is added.
 */
#include "Game/Restaurant/UI/GameTarget/BuffCountBar.h"

#include <algorithm>
#include <string>

#include "Engine/Animation/ParticleSystem.h"
#include "Engine/Motion/Tween.h"
#include "Game/Common/Animation/SkeletonIconHelper.h"
#include "Game/Common/DataConfiguration/GameConfig.h"
#include "Game/Common/Message/MessageManager.h"
#include "Game/Common/Prop/ConsumablesConfig.h"
#include "Game/Common/Utilities/GameObjectExtensions.h"
#include "Game/Guide/GuideManager.h"
#include "Game/Restaurant/Manager/LevelManager.h"
#include "Game/Restaurant/Model/BuffMessages.h"
#include "Game/Restaurant/Model/LevelInfo.h"
#include "Game/Restaurant/UI/GameTarget/GameTargetHud.h"
#include "Game/Restaurant/UI/GameTarget/HudParts.h"

namespace Game {

REGISTER_CLASS(CountBuffItem);
REGISTER_CLASS(BuffCountBar);
REGISTER_CLASS(NormalBuffCountBar);

namespace {

constexpr float IconScale = 90;
constexpr float AuthoredWidth = 2048;  // of the whole display; what is beyond it lies half on either side
constexpr float SmallestScale = 0.3f;
constexpr Color Strengthened{0, 1, 0.164f};

const LevelBuffData& Buffs() {
    return Level()->LevelInfo()->LevelBuffs;
}

// The drawings don't have their weight in the middle.
float OffsetOf(EffectType type) {
    switch (type) {
        case EffectType::FlashPot:
        case EffectType::NoBurnt: return 2;
        case EffectType::MusicalPerformance: return 4;
        case EffectType::NoThrowAway: return 3;
        case EffectType::AutoPickup: return -15;
        case EffectType::AutoServer: return -10;
        default: return 0;
    }
}

}  // namespace

void CountBuffItem::Initialize(Handle<SceneObject> icon, EffectType type, int count) {
    icon->SetParent(Root, KeepPlace::Local);
    icon->SetSiblingIndex(1);  // between the item's back and its number
    icon->SetLocalPosition({});
    icon->SetLocalScale(IconScale);
    // The offset is meant in the item's units, but the child lies inside an icon scaled by 90, so
    // it is divided by that: the -15 of AutoPickup becomes about -0.17.
    if (Handle<SceneObject> skeleton = icon->Child(0))
        skeleton->SetLocalPosition(skeleton->LocalPosition() + Vec3{0, OffsetOf(type) / IconScale});
    // Buffs that aren't counted are passed in with 0 and show no number.
    TextCount->Text = count == 0 ? "" : std::to_string(count);
}

void CountBuffItem::RefreshCount(int count, bool isSpent) {
    TextCount->Text = std::to_string(count);
    if (isSpent) HudParts::Flash(ImgCostEffect);
}

void CountBuffItem::ChangeDisplayState(bool isShown) {
    Root->SetActive(isShown);
}

void CountBuffItem::ShowPetEffect() {
    // Coloured before the effect is switched on, so its particles start out in the new colour.
    for (const Handle<ParticleSystem>& particles : GetObject().GetAllInChildren<ParticleSystem>(true))
        particles->SetStartColor(Strengthened);
    TrySetActive(PetEffect, true);
}

void BuffCountBar::OnCreate() {
    Messages().RegisterMessage(MessageKey::LevelBuffData_CostBuff, this, &BuffCountBar::CostBuff);
}

// Callers must be ready for null, which is all that the base bar gives.
Task<Handle<CountBuffItem>> BuffCountBar::CreateBuffItem(std::shared_ptr<LevelBuffEntry>, bool) {
    co_return nullptr;
}

Handle<CountBuffItem> BuffCountBar::GetBuffItem(EffectType type) const {
    auto found = BuffItems.find(type);
    return found == BuffItems.end() ? nullptr : found->second;
}

Task<Handle<CountBuffItem>> BuffCountBar::GetOrCreateBuffItem(EffectType type) {
    if (Handle<CountBuffItem> item = GetBuffItem(type)) co_return item;
    std::shared_ptr<LevelBuffEntry> buff = Buffs().GetBuffByType(type);
    if (!buff) co_return nullptr;
    Handle<CountBuffItem> item = co_await CreateBuffItem(buff, true);
    // A newly made item is handed over hidden; one that was there already is returned as it
    // stands.
    if (item) item->ChangeDisplayState(false);
    co_return item;
}

int BuffCountBar::GetBuffCount(EffectType type) const {
    std::shared_ptr<LevelBuffEntry> buff = Buffs().GetBuffByType(type);
    return buff ? buff->Count : 0;
}

void BuffCountBar::CostBuff(EffectType type) {
    std::shared_ptr<LevelBuffEntry> buff = Buffs().GetBuffByType(type);
    // A buff that has already gone from the level's data counts as used up, just like one with a
    // count of 0.
    bool isLeft = buff && buff->Count != 0;
    if (Handle<CountBuffItem> item = GetBuffItem(type)) {
        if (isLeft) return item->RefreshCount(buff->Count, true);
        item->GetObject().Destroy();
        BuffItems.erase(type);
    } else if (isLeft) {
        // A buff that is left but has no item yet gets one now, showing its present count.
        CreateBuffItem(buff, true).Detach();
    }
}

void BuffCountBar::CheckCorrectScale() {
    Handle<CanvasLayout> grid = GetObject().Get<CanvasLayout>();
    float count = static_cast<float>(BuffItems.size());
    // Without items the width needed would come out as minus one spacing, so there is nothing to
    // fit.
    if (!grid || count == 0) return;
    Handle<GameTargetHud> display = Level()->TargetHud;
    Handle<CanvasRect> whole = display ? display->GetObject().Get<CanvasRect>() : nullptr;
    // Only the half on the bar's own side is gained: a display 2348 wide gives 150 more.
    float spare = whole ? (whole->Width() - AuthoredWidth) / 2 : 0;
    float room = GetObject().Get<CanvasRect>()->Width() + spare;
    float needed = grid->CellSize.X * count + grid->Spacing.X * (count - 1);
    // The row shrinks to fit but never grows past its normal size. Six cells of 100 with gaps of
    // 10 need 650, so room for 520 gives a scale of 0.8.
    GetObject().SetLocalScale(std::clamp(room / needed, SmallestScale, 1.0f));
}

Task<> NormalBuffCountBar::Initialize() {
    BuffItems.clear();
    // A copy, because other code may change the level's entries while an icon is being loaded.
    std::vector<std::shared_ptr<LevelBuffEntry>> buffs = Buffs().Entries;
    for (const std::shared_ptr<LevelBuffEntry>& buff : buffs) co_await CreateBuffItem(buff, false);
}

Task<Handle<CountBuffItem>> NormalBuffCountBar::CreateBuffItem(std::shared_ptr<LevelBuffEntry> data, bool checkGuide) {
    if (!Config<ConsumablesConfig>().QueryById(data->Id)) co_return nullptr;
    EffectType type = data->EffectType;
    Handle<SceneObject> icon = SceneObject::Create("Icon", Owner());
    co_await SkeletonIconHelper::SetSkeletonIcon(icon, data->Id, true, 0.6f);
    // This has to come after the wait. The first to finish keeps its place in the map, and the
    // icon loaded here is thrown away, so a type never gets two items.
    if (Handle<CountBuffItem> other = GetBuffItem(type)) {  // made by somebody else meanwhile
        icon->DestroyNow();
        co_return other;
    }
    Handle<CountBuffItem> item = Item->Instantiate(Owner())->Get<CountBuffItem>();
    // The time freezer is shown without a number even when its uses are counted.
    bool isCounted = data->CostType == BuffCostType::CostCount && type != EffectType::TimeFreezer;
    item->Initialize(icon, type, isCounted ? data->Count : 0);
    item->GetObject().SetName(EnumName(type));
    BuffItems[type] = item;
    // The scale is worked out from the size of the map, so the item must be in it first.
    CheckCorrectScale();
    if (checkGuide) Guides().CheckGuideTrigger<TriggerGuideType::CustomCondition>({"FirstUseTool", EnumName(type)});
    co_return item;
}

}  // namespace Game
