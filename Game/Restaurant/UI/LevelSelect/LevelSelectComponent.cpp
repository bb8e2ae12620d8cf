#include "Game/Restaurant/UI/LevelSelect/LevelSelectComponent.h"
#include "Game/Restaurant/Model/LevelConfig.h"

#include <algorithm>
#include <cctype>

#include "Engine/Core/Guard.h"
#include "Engine/Core/Random.h"
#include "Engine/Data/Format.h"
#include "Engine/Toolkit/UIController.h"
#include "Engine/Toolkit/UIGraph.h"
#include "Engine/Toolkit/UIList.h"
#include "Engine/Toolkit/UILoader.h"
#include "Engine/Toolkit/UIPackage.h"
#include "Engine/Toolkit/UIText.h"
#include "Engine/Toolkit/UITransition.h"
#include "Game/Activity/ChristmasMap/ChristmasMapProfile.h"
#include "Game/BattlePass/BattlePassMainWindow.h"
#include "Game/BattlePass/BattlePassProfile.h"
#include "Game/Common/DataConfiguration/GameConfig.h"
#include "Game/Common/Message/MessageManager.h"
#include "Game/Common/Persistence/GameSave.h"
#include "Game/Common/Prop/Boosters.h"
#include "Game/Common/Prop/ConsumablesConfig.h"
#include "Game/Common/Prop/ConsumablesProfile.h"
#include "Game/Common/UI/ToolkitUtils.h"
#include "Game/Common/UI/UISystem.h"
#include "Game/Common/Utilities/StringUtils.h"
#include "Game/Restaurant/Model/LevelInfo.h"
#include "Game/Restaurant/Model/RestaurantProfile.h"
#include "Game/Restaurant/UI/Common/GoalIcons.h"
#include "Game/Restaurant/UI/Common/KnownBoosters.h"
#include "Game/Restaurant/UI/Common/PropSlotComponent.h"
#include "Game/Restaurant/UI/Common/TargetComponent.h"
#include "Game/Restaurant/UI/ShortcutTool/BoosterMessages.h"
#include "Game/Restaurant/UI/WorkTableUpgrade/WorkTableUpgradeWindow.h"
#include "Game/ServerEvent/ChampionRank/ChampionRankProfile.h"
#include "Game/UserData/CurrencyConfig.h"

namespace Game {

UI_CLASS(LevelSelectComponent);

namespace {

constexpr int NoBooster = -1;
constexpr float LimitWidth = 122;
constexpr std::string_view StarGoal = "<img src='{0}' width='70' height='70'/> {1}";
constexpr const char* RewardGlow = "Assets/Game/Effects/Effect_UI_tongyongguangxiao1.prefab";

EffectType RecommendedFor(LevelGoal goal) {
    switch (goal) {
        case LevelGoal::Gold: return EffectType::OrganicFood;
        case LevelGoal::Dish: return EffectType::FlashPot;
        case LevelGoal::Like:
        case LevelGoal::Heart: return EffectType::MusicalPerformance;
        default: return EffectType::None;
    }
}

std::string TipOf(LevelGoal goal) {
    switch (goal) {
        case LevelGoal::Gold: return "TIPS_COMPLETE_COINS";
        case LevelGoal::Like: return "TIPS_GET_LIKES";
        case LevelGoal::Dish: return "TIPS_SERVE_DISHES_AT_LEAST";
        case LevelGoal::Heart: return "TIPS_COMPLETE_LIVES";
        case LevelGoal::Tips: return "TIPS_COMPLETE_TIPS";
        case LevelGoal::Combo: return "LEVEL_GOAL_COMBO";
        default: return {};
    }
}

}  // namespace

void LevelSelectComponent::Initialize(Callback close, Callback play) {
    _levelData = &ChosenLevel();
    InitPos = Position();
    Handle<UIButton> closeButton = Need<UIButton>("BtnClose");
    ToolkitUtils::SetCloseBtnSoundEffect(closeButton);
    closeButton->OnClick.Add(this, std::move(close));
    BtnPlay()->OnClick.Add(this, std::move(play));
    // A panel that lacks something is better than no way into the level.
    Guarded("showing the start of a level", [this] { InitUI(); });
}

void LevelSelectComponent::InitUI() {
    Controller("DifferentBG")->Select(_levelData->Diff());
    Need<UIComponent>("TargetNode")->Controller("DifferentBG")->Select(_levelData->Diff());
    ShowTitle();
    ShowPage();
    ShowDecoration();
    InitGoal(InitLimit());
    InitPropList();
    CheckActivityPlayButton();
    Need("BtnUpdate")->OnClick.Add(this, &LevelSelectComponent::OpenUpgrades);
    Messages().RegisterMessage(MessageKey::ConsumableBag_UseProp, this, &LevelSelectComponent::UseProp);
    CheckBattlePassTag();
}

void LevelSelectComponent::ShowTitle() {
    auto title = _levelData->Rules().Title;
    Need("TextLevelTitle")->SetText(title ? title(*_levelData) : "");
}

void LevelSelectComponent::ShowPage() {
    std::string_view page = _levelData->Rules().StartPage;
    Controller("Status")->Select(page);
    _propList = Need<UIList>("CompPropSelectList/PropList");
    _propList->SetLayout(page == "Extra" ? UIListLayout::FlowRows : UIListLayout::Row);
    if (_levelData->Rules().HasStars) InitLevelScore();
    if (page == "ChampionRank") Need<UILoader>("ImgTrophy")->SetUrl("ui://GameLevelPackage/Trophy");
}

void LevelSelectComponent::ShowDecoration() {
    bool isHoliday = Profile<ChristmasMapProfile>()->GetStatus() == ActivityStatus::IsActive;
    const char* page = isHoliday ? "Christmas" : "Normal";
    Controller("DecorateState")->Select(page);
    Need<UIComponent>("BtnClose")->SelectPage("ImageState", page);
    if (!isHoliday) return;
    Handle<UIText> title = Need<UIText>("TextLevelTitle");
    title->SetTint("#fee56e");
    if (_levelData->Diff() == 0) {
        UITextEdge edge = title->Edge();
        edge.OutlineTint = ReadHtmlColor("#c22643").value();
        return title->SetEdge(edge);
    }
    bool isHard = _levelData->Diff() == 1;
    Handle<UIText> difficulty = Need<UIText>(isHard ? "TextDifficulty3" : "TextDifficulty2");
    difficulty->SetTint(isHard ? "#721dc9" : "#c62a63");
    difficulty->SetEdge({});
}

void LevelSelectComponent::InitLevelScore() {
    auto record = Profile<RestaurantProfile>()->GetRestaurantEntryByRegionId(_levelData->Region());
    int best = record->GetLevelHistory(_levelData->RegionLvl()), stars = record->GetLevelScore(_levelData->RegionLvl());
    Need("TextHistory")->SetText(best >= 1 ? StringUtils::GetLocalizedString("LEVEL_YOUR_BEST", best) : "");
    std::vector<int> goals = _levelData->LevelGoalValue();
    for (int star = 1; star <= 3; ++star) {
        std::string number = std::to_string(star);
        Need<UIComponent>("star_" + number)->Controller("status")->Select(stars >= star ? 1 : 0);
        bool hasGoal = star <= static_cast<int>(goals.size());
        Need("TextStarGoal_" + number)
            ->SetText(hasGoal ? Format(StarGoal, GoalIcons::UrlOf(*_levelData), goals[static_cast<size_t>(star - 1)])
                              : "");
        if (auto slider = Find("slider_" + number)) slider->SetVisible(stars >= star);
        if (stars < star) ShowStarRewards(star);
    }
}

void LevelSelectComponent::ShowStarRewards(int star) {
    const std::vector<LevelReward>& rewards = _levelData->Rewards();
    if (star > static_cast<int>(rewards.size())) return;
    const LevelReward& reward = rewards[static_cast<size_t>(star - 1)];
    const std::vector<int>& ids = reward.Ids;
    Handle<UIList> list = Need<UIList>("rewards_" + std::to_string(star));
    for (int id : ids) {
        if (id == CurrencyConfig::RestaurantKey || id == Boosters::Heart) continue;
        auto item = list->AddItem().As<UIComponent>();
        Handle<UILoader> icon = item->Need<UILoader>("RewardIcon");
        icon->SetUrl("ui://CommonResIconPackage/icon_" + std::to_string(id));
        item->Need("Amount")->SetText("+" + std::to_string(reward.AmountOf(id)));
        ToolkitUtils::SetFlowLightMaterial(icon);
        ToolkitUtils::CreateObjectToGGraph(RewardGlow, item->Need<UIGraph>("EffectNode"), 50).Detach();
    }
    auto key = Need<UIComponent>("star_" + std::to_string(star) + "/CompRestaurantKey");
    key->SetVisible(std::ranges::find(ids, CurrencyConfig::RestaurantKey) != ids.end());
    if (!key->IsVisible()) return;
    // It stands beside the others, and all of them on the star's card.
    float others = 0;
    for (const Handle<UIObject>& item : list->Children()) others += item->Width();
    const float size = std::min(1.0f, 0.92f * list->Width() / (others + key->Width()));
    for (const Handle<UIObject>& part : {Handle<UIObject>(key), Handle<UIObject>(list)}) part->SetScale(size);
    key->SetX(key->X() - others / 2 * size);
    list->SetX(list->X() + key->Width() / 2 * size);
    key->Transition("Show").Play({}, -1, 0.5f);
}

int LevelSelectComponent::InitLimit() {
    int count = 0;
    Handle<UIList> list = Need<UIList>("TargetNode/ListLimits");
    auto add = [&](bool isThere, const char* icon, const char* tip, int value = 0) {
        if (!isThere) return;
        if (auto item = list->AddItem().As<TargetComponent>()) item->Initialize(icon, tip, value);
        ++count;
    };
    add(_levelData->LimitTimer() > 0, "Goal_Time", "TIPS_LIMITED_TIME", _levelData->LimitTimer());
    add(_levelData->NoAwayVisitors(), "Limit_NoAwayVistors", "TIPS_RESTRICTIONS_ANGRY");
    add(_levelData->NoTrash(), "Limit_NoTrash", "TIPS_RESTRICTIONS_THROW");
    add(_levelData->NoBurn(), "Limit_NoBurn", "TIPS_RESTRICTIONS_CASSEROLE");
    if (count <= 3) return count;
    const float end = list->X() + list->Width();
    list->SetWidth(static_cast<float>(count) * LimitWidth + 10);
    list->SetX(end - list->Width());
    return count;
}

void LevelSelectComponent::InitGoal(int limitCount) {
    auto node = Need<UIComponent>("TargetNode");
    node->Controller("GoalGroup")->Select(_levelData->HaveLimitOrTimer() ? "GoalAndLimit" : "Goal");
    Handle<UIList> list = node->Need<UIList>("ListGoals");
    std::vector<int> goals = _levelData->LevelGoalValue();
    if (auto item = list->AddItem().As<TargetComponent>())
        item->Initialize(GoalIcons::NameOf(*_levelData), TipOf(_levelData->LevelGoal()),
                         goals.empty() ? 0 : goals.front());
    if (limitCount > 0) list->SetX(limitCount > 3 ? 53 : 103);
    // The sentence has what the limits leave, and the player's record below it.
    Handle<UIObject> sentence = Need("TextGoal");
    sentence->SetText(GoalIcons::SentenceOf(*_levelData));
    sentence->SetWidth(sentence->Width() - static_cast<float>(limitCount) * LimitWidth);
    if (!Need("TextHistory")->Text().empty()) sentence->SetHeight(sentence->Height() - 50);
}

void LevelSelectComponent::CheckActivityPlayButton() {
    if (_levelData->Rules().OffersUpgrades) return;
    Need("BtnUpdate")->SetVisible(false);
    BtnPlay()->SetWidth(500);
    BtnPlay()->SetX(Width() / 2);
}

void LevelSelectComponent::CheckBattlePassTag() {
    Handle<BattlePassProfile> pass = Profile<BattlePassProfile>();
    int score = pass->QueryCurrentLevelWinScore(*_levelData, false);
    if (score < 1) return;
    std::string url = "ui://GameLevelPackage/CompBattlePassTag_";
    std::string ofSeason = url + pass->QueryAssetSuffix();
    auto tag = UIPackage::Create<UIComponent>(UIPackage::Exists(ofSeason) ? ofSeason : url + "Reusable");
    Handle<UIObject> place = Need("GraphBattlePassNode");
    Insert(tag, IndexOf(*place) + 1);
    tag->SetPosition(place->Position());
    tag->Need("TextScore")->SetText("+" + std::to_string(score));
    tag->OnClick.Add(this, [] { Windows().Open<BattlePassMainWindow>().Detach(); });
}

void LevelSelectComponent::OpenUpgrades() {
    Windows()
        .Open<WorkTableUpgradeWindow>(
            WorkTableUpgradeWindowParameter{.RegionId = _levelData->Region(), .IsFromLevelSelectWindow = true})
        .Detach();
}

// Boosters

void LevelSelectComponent::InitPropList() {
    _boosters = _levelData->GetBoosters();
    KeepKnown(_boosters);
    for (const ConsumablesEntry* booster : _boosters) {
        bool isForFree =
            booster->IsUnlocked() && Profile<ConsumablesProfile>()->GetOrCreateEntry(booster->Id)->IsUnlimitedUse();
        if (isForFree) _usedProps.push_back(booster->Id);
        AddSlot(booster->Id, isForFree);
    }
    CheckSetRecommendProps();
    Controller("Boosters")->Select(!_boosters.empty() && _boosters.front()->IsUnlocked() ? "some" : "none");
    if (_boosters.empty() || _boosters.back()->IsUnlocked()) AddSlot(NoBooster, false);
    CheckFixPropPosInGuide();
}

// What comes with this level is in sight when it is presented.
void LevelSelectComponent::CheckFixPropPosInGuide() {
    const int level = _levelData->LevelId();
    if (_levelData->LevelType != LevelType::Normal || Profile<RestaurantProfile>()->GetNextLevelId(true) != level)
        return;
    auto booster = std::ranges::find(_boosters, level, &ConsumablesEntry::MinLevel);
    if (booster != _boosters.end()) _propList->ScrollToItem(static_cast<int>(booster - _boosters.begin()));
}

void LevelSelectComponent::AddSlot(int propId, bool isForFree) {
    auto slot = _propList->AddItem().As<PropSlotComponent>();
    slot->Initialize(propId, false, isForFree ? SlotStatus::Filled : SlotStatus::Empty);
    _propsItemList.push_back(slot);
    if (propId == NoBooster) return;
    slot->SetCallBack([this](int id, EffectType) { CancelUse(id); }, [this](int id) { return CheckPropHasUsed(id); });
}

void LevelSelectComponent::CheckSetRecommendProps() {
    Handle<PropSlotComponent> byGoal = Recommend(RecommendedFor(_levelData->LevelGoal()));
    Handle<PropSlotComponent> byLimits = Recommend(RecommendedByLimits());
    if (Handle<PropSlotComponent> first = byGoal ? byGoal : byLimits)
        _propList->ScrollToItem(_propList->IndexOfItem(*first));
}

EffectType LevelSelectComponent::RecommendedByLimits() const {
    auto helps = [this](bool isLimited, EffectType effect) {
        auto booster = std::ranges::find(_boosters, effect, &ConsumablesEntry::Effect);
        return isLimited && booster != _boosters.end() && (*booster)->IsUnlocked();
    };
    bool burns = helps(_levelData->NoBurn(), EffectType::NoBurnt);
    bool throws = helps(_levelData->NoTrash(), EffectType::NoThrowAway);
    if (burns && throws) return Random::Shared().Coin() ? EffectType::NoBurnt : EffectType::NoThrowAway;
    return burns ? EffectType::NoBurnt : throws ? EffectType::NoThrowAway : EffectType::None;
}

Handle<PropSlotComponent> LevelSelectComponent::Recommend(EffectType effect) {
    Handle<PropSlotComponent> slot = SlotOf(effect);
    auto booster = std::ranges::find(_boosters, effect, &ConsumablesEntry::Effect);
    if (!slot || !(*booster)->IsUnlocked()) return nullptr;
    slot->SetRecommend();
    return slot;
}

Handle<PropSlotComponent> LevelSelectComponent::SlotOf(EffectType effect) const {
    if (effect == EffectType::None) return nullptr;
    auto slot = std::ranges::find_if(_propsItemList, [&](const auto& each) { return each->EffectType() == effect; });
    return slot == _propsItemList.end() ? nullptr : *slot;
}

// The same message chooses a booster and takes it back.
void LevelSelectComponent::UseProp(int propId, EffectType effect) {
    Handle<PropSlotComponent> slot = SlotOf(effect);
    if (CheckPropHasUsed(propId)) {
        CancelUse(propId);
        if (slot) slot->Refresh(propId, SlotStatus::Empty, true).Detach();
        return;
    }
    if (slot) slot->Refresh(propId, SlotStatus::Filled).Detach();
    std::erase_if(_usedProps, [&](int id) { return Config<ConsumablesConfig>().GetEffectType(id) == effect; });
    _usedProps.push_back(propId);
}

void LevelSelectComponent::CancelUse(int propId) {
    std::erase(_usedProps, propId);
}

bool LevelSelectComponent::CheckPropHasUsed(int propId) const {
    return std::ranges::find(_usedProps, propId) != _usedProps.end();
}

void LevelSelectComponent::RefreshPropList() {
    for (const Handle<PropSlotComponent>& slot : _propsItemList) slot->Refresh(slot->HoldId(), slot->Status()).Detach();
}

}  // namespace Game
