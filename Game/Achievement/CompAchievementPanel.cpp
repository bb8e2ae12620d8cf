/*
 * Builds the achievements page and runs its claims. AllAchievements picks one tier for each
 * enabled condition and sorts them, and RefreshList makes an item of each. A single claim starts
 * in the item, which records it, announces the reward and hands itself to the panel for the slide
 * to the next tier. TakeAll records and grants everything in one go and rebuilds the list without
 * a slide. Both ways write the claim to the profile before anything is shown, so the list can be
 * rebuilt from the profile at any time.
 */
#include "Game/Achievement/CompAchievementPanel.h"

#include <algorithm>

#include "Engine/Core/Frame.h"
#include "Engine/Motion/Tween.h"
#include "Engine/Toolkit/UIList.h"
#include "Engine/Toolkit/UIPackage.h"
#include "Engine/Toolkit/UIProgressBar.h"
#include "Engine/Toolkit/UITransition.h"
#include "Game/Achievement/AchievementProfile.h"
#include "Game/Achievement/AchievementsConfig.h"
#include "Game/Achievement/AchievementsManager.h"
#include "Game/Common/DataConfiguration/GameConfig.h"
#include "Game/Common/Message/MessageManager.h"
#include "Game/Common/Persistence/GameSave.h"
#include "Game/Common/Prop/RewardHelper.h"
#include "Game/Common/RedPoint/RedPointEventSystem.h"
#include "Game/Common/UI/UITouchController.h"
#include "Game/DailyTasks/TaskWindowMessages.h"

namespace Game {

UI_CLASS(CompAchievementPanel);
UI_CLASS(CompAchievementItem);

// An achievement

void CompAchievementItem::Initialize(const AchievementsEntry& tier, Handle<CompAchievementPanel> panel) {
    _entry = &tier;
    _panel = panel;
    const int condition = tier.CompleteCondition.Condition, target = tier.CompleteCondition.Num;
    const AchievementRecord record = *Profile<AchievementProfile>()->GetOrCreateByType(condition);
    const bool isReached = record.Reached() >= target;
    Need("TitleText")->SetText(tier.Name());
    Need("DescText")->SetText(tier.Description());
    auto bar = Need<UIProgressBar>("Progress");
    bar->SetMax(tier.CompleteCondition.ShownNum());
    // A reached tier shows a full bar, whatever the record has grown to since; before that,
    // restaurant conditions count stars and the others the recorded number.
    bar->SetValue(isReached                                      ? tier.CompleteCondition.ShownNum()
                  : AchievementsManager::IsRestaurant(condition) ? AchievementsManager::StarsFor(condition)
                                                                 : record.Num);
    Need("QualityLoader")->SetIcon(Format("ui://DailyTasksPackage/icon_{0}", isReached ? tier.Icon : 1));
    ShowRewards();
    // Initialize runs again on the same item when its next tier slides in, so the handlers are set
    // here and not added.
    Need("GoBtn")->OnClick.Set(this, [this, condition] { _panel->GoToTarget(condition); });
    Need("ClaimBtn")->OnClick.Set(this, [this] { Claim(); });
    // Both handlers go through _panel, so an item without one must not take touches.
    SetTouchable(static_cast<bool>(_panel));
    // The claim is asked first, because a claimed tier is reached as well. Ids rise within a
    // condition: with ClaimedMaxId 12, tier 12 is Received, and tier 13 is Receivable once its
    // target is met.
    SelectPage("ItemState", record.ClaimedMaxId >= tier.Id ? "Received" : isReached ? "Receivable" : "Normal");
}

void CompAchievementItem::ShowRewards() {
    auto list = Need<UIList>("RewardList");
    list->ReturnAll();
    for (const Reward& reward : _entry->Rewards()) {
        auto cell = list->AddItem().As<UIComponent>();
        cell->Need("Icon")->SetIcon(reward.ImageUrl());
        cell->Need("Text")->SetText(std::to_string(reward.Amount));
    }
}

void CompAchievementItem::Claim() {
    // When the profile refuses the claim, no reward is announced and the item stays as it is.
    if (!Profile<AchievementProfile>()->RecordClaim(_entry->CompleteCondition.Condition, _entry->Id)) return;
    auto rewards = Need<UIList>("RewardList");
    // The message carries the icon of the first reward, or null when the tier has none.
    Handle<UIObject> icon = rewards->ChildCount() > 0 ? rewards->ItemAt(0).As<UIComponent>()->Need("Icon") : nullptr;
    Messages().DispatchMessage(MessageKey::DailyTaskWindow_GetReward, _entry->Rewards(), "AchievementPanel", icon);
    RedPointEventSystem::Instance().NotifySubject(SubjectType::ENET_Achievements_CanGetReward);
    SelectPage("ItemState", "Received");
    _panel->OnClaimAchievementReward(this).Detach();
}

// The page

void CompAchievementPanel::Initialize() {
    _achievementList = Need<UIList>("ItemList/ItemList");
    Need("BtnTakeAll")->OnClick.Add(this, &CompAchievementPanel::TakeAll);
    RefreshList();
}

namespace {

struct Shown {
    const AchievementsEntry* Tier;
    bool IsOver;  // all tiers are claimed
    // From 0 to 1 towards the tier's target; it stays 0 for a finished achievement.
    double Progress;
};

// Each condition gives its first tier after the last claimed one. When there is none, the last
// claimed tier stands for it as finished; when that isn't in the table either, the condition is
// left out.
std::vector<Shown> AllAchievements() {
    const AchievementsConfig& table = Config<AchievementsConfig>();
    std::vector<Shown> all;
    for (int condition : table.GetAllEnabledAchievementType()) {
        const AchievementRecord record = *Profile<AchievementProfile>()->GetOrCreateByType(condition);
        if (const AchievementsEntry* next = table.GetNextAchievementById(record.ClaimedMaxId, condition))
            all.push_back({next, false, std::clamp(1.0 * record.Reached() / next->CompleteCondition.Num, 0.0, 1.0)});
        else if (const AchievementsEntry* last = table.QueryById(record.ClaimedMaxId))
            all.push_back({last, true, 0});
    }
    // False sorts before true, so finished ones go to the end. The minus puts the furthest first:
    // 1.0 becomes -1.0 and comes before -0.4. Equal ones keep the order of the table.
    std::ranges::stable_sort(all, {}, [](const Shown& one) { return std::pair(one.IsOver, -one.Progress); });
    return all;
}

// The start is read once, here, so the item must already stand at its starting place when this is
// called.
Tween SlideLeft(const Handle<UIObject>& item, float distance) {
    const float from = item->X();
    return Tween::FromTo<float>(item.Life(), from, from - distance, 0.5f, [item](float x) { item->SetX(x); });
}

}  // namespace

void CompAchievementPanel::RefreshList() {
    _achievementList->ReturnAll();
    for (const Shown& one : AllAchievements()) {
        auto item = _achievementList->AddItem().As<CompAchievementItem>();
        item->SetVisible(true);
        item->Initialize(*one.Tier, this);
    }
    SelectPage("Claimable", Profile<AchievementProfile>()->CountClaimable() > 1 ? "Several" : "Few");
}

// A quick finger that has just claimed the last one must not leave the window.
void CompAchievementPanel::GoToTarget(int condition) {
    // A claim that ended at 50.0 blocks these taps up to and including 51.0.
    if (Clock::UnscaledTime() > _claimedAt + 1) AchievementsManager::GoToTarget(condition);
}

void CompAchievementPanel::TakeAll() {
    // The claims are recorded and granted before the list is rebuilt, so the new items already
    // show the state after them. The rewards are displayed last.
    Granted rewards = RewardHelper::Grant(Profile<AchievementProfile>()->RecordAllClaims(), "AchievementPanel");
    RedPointEventSystem::Instance().NotifySubject(SubjectType::ENET_Achievements_CanGetReward);
    RefreshList();
    RewardHelper::Show(std::move(rewards)).Detach();
}

Task<> CompAchievementPanel::OnClaimAchievementReward(Handle<CompAchievementItem> item) {
    // Held until the coroutine ends, so that no second claim or tap reaches the items while they
    // move and the list is rebuilt.
    TouchHold hold;
    co_await item->Transition("Received").PlayToEnd();
    const float distance = item->Width() + 275;
    // Refers to the entry itself and not to the item's pointer, so it still means the claimed tier
    // after the item is initialized with the next one.
    const AchievementsEntry& claimed = item->ItemEntry();
    const AchievementsEntry* next =
        Config<AchievementsConfig>().GetNextAchievementById(claimed.Id, claimed.CompleteCondition.Condition);
    if (next) {
        auto frame = Need<UIComponent>("ItemList");
        // A stand-alone copy plays the claimed tier on its way out, while the real item already
        // becomes the next one. It lies in the frame and not in the list, so it is disposed of by
        // hand after its slide.
        auto leaving = UIPackage::Create<CompAchievementItem>(_achievementList->DefaultItem());
        leaving->Initialize(claimed, nullptr);
        frame->Add(leaving);
        leaving->SetSize(item->Size());
        // The copy has another parent than the item, so the item's corner is converted to the
        // frame's coordinates.
        leaving->SetPosition(item->ToOther({}, *frame));
        SlideLeft(leaving, distance).OnComplete([leaving] { leaving->Dispose(); });
        // Set off to the right by the same distance that it then slides left, so it ends where it
        // was. With a width of 600 the distance is 875: from X 0 it jumps to 875 and comes back to
        // 0. Without a next tier there is no jump, and the claimed item itself leaves to -875.
        item->SetX(item->X() + distance);
        item->Initialize(*next, this);
    }
    co_await SlideLeft(item, distance).WaitForEnd();
    // Rebuilt only after the slide, because the next tier may belong elsewhere in the sorted list.
    RefreshList();
    _claimedAt = Clock::UnscaledTime();
}

}  // namespace Game
