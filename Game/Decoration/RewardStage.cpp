/*
 * Shows how far the current room is and hands out the gifts along its bar. Refresh chooses the
 * room and must come first, since Progress and ShowGifts use _room without a check. ShowGifts
 * rebuilds _gifts from the save, and ReceiveGifts opens the due ones one after another, with a
 * Refresh after each, which may already bring the next room.
 */
#include "Game/Decoration/RewardStage.h"

#include <algorithm>

#include "Engine/Toolkit/UIPackage.h"
#include "Engine/Toolkit/UIProgressBar.h"
#include "Game/Common/DataConfiguration/GameConfig.h"
#include "Game/Common/Persistence/GameSave.h"
#include "Game/Common/Prop/RewardBundleConfig.h"
#include "Game/Common/RewardTips/CommonGift.h"
#include "Game/Common/UI/ToolkitUtils.h"
#include "Game/Common/UI/UITouchController.h"
#include "Game/Common/Utilities/StringUtils.h"
#include "Game/Decoration/DecorationTaskConfig.h"
#include "Game/Decoration/DecorationTaskProfile.h"
#include "Game/Decoration/DecorationTaskWindow.h"
#include "Game/Guide/GuideManager.h"

namespace Game {

UI_CLASS(RewardStage);

// Each piece of a task that has several counts; its last one moves the bar when the task is rewarded.
double RewardStage::Progress() const {
    Handle<DecorationTaskProfile> tasks = Profile<DecorationTaskProfile>();
    double done = tasks->GetFinishedTaskCountByRoom(_room->Id);
    // Capped one below the maximum: with a ProgressMax of 5, a task at 5 of 5 adds only 0.8 until
    // it is among the finished ones.
    for (const TaskRef& task : tasks->CurDecTaskEntry().GetActivatedTasks())
        if (const DecorationTaskEntry* entry = task->Entry(); entry && entry->IsProgress() && task->Room == _room->Id)
            done += static_cast<double>(std::min(task->Progress, entry->ProgressMax() - 1)) / entry->ProgressMax();
    return std::min<double>(done, _room->TaskCount());
}

void RewardStage::Refresh() {
    _room = Profile<DecorationTaskProfile>()->GetNeedShowEntry();
    SetVisible(_room);
    if (!_room) return;
    Need("Text_Title")->SetText(StringUtils::GetLocalizedText(_room->TitleId));
    auto bar = Need<UIProgressBar>("Progress");
    bar->SetMax(_room->TaskCount());
    bar->SetValue(Progress());
    ShowGifts();
}

static GiftType ColorOf(int bundleId) {
    const auto* bundle = Config<RewardBundleConfig>().QueryById(bundleId);
    return bundle ? static_cast<GiftType>(bundle->AnimationType) : GiftType::Blue;
}

// Each stands where the bar will reach it.
void RewardStage::ShowGifts() {
    auto place = Need<UIComponent>("Gifts");
    place->RemoveAll(true);
    _gifts.clear();
    Handle<DecorationTaskProfile> tasks = Profile<DecorationTaskProfile>();
    int target = 0;
    for (const Stage& stage : _room->Stages) {
        // Targets add up, and received stages still count: stages of 3, 4 and 5 tasks lie at 3, 7
        // and 12. With a TaskCount of 12 and a width of 600, the gifts are centred at 150, 350 and
        // 600.
        target += stage.TaskCount;
        if (tasks->IsReceived(_room->Id, stage.RewardBundleId)) continue;
        auto gift = UIPackage::Create<CommonGift>("ui://CommonResUIPackage/CompGift");
        place->Add(gift);
        gift->SetX(place->Width() * target / _room->TaskCount() - gift->Width() / 2);
        // Whole finished tasks decide, not the bar's fractions: at 2.8 a gift at 3 still waits.
        const bool isDue = tasks->GetFinishedTaskCountByRoom(_room->Id) >= target;
        gift->Initialized({.GiftType = ColorOf(stage.RewardBundleId),
                           .GiftState = isDue ? GiftState::WaitClaim : GiftState::Idle,
                           .CanClickClaim = false,
                           .Channel = DecorationTaskWindow::ClassViewName,
                           .UseTips = true,
                           .Rewards = {{stage.RewardBundleId, 1}},
                           .Callback = [room = _room->Id, bundle = stage.RewardBundleId] {
                               // Works with the copied ids, because _room may point to another
                               // room by the time the gift is received.
                               Handle<DecorationTaskProfile> saved = Profile<DecorationTaskProfile>();
                               saved->GetGift(room, bundle);
                               saved->CheckActivatedTask();
                           }});
        _gifts.push_back(gift);
    }
}

Task<> RewardStage::RefreshProgress() {
    if (!_room) co_return;
    // The bar grows first, so a gift becomes due only when the bar has got there.
    co_await ToolkitUtils::GrowBar(Need<UIProgressBar>("Progress"), Progress(), 0.8f);
    ShowGifts();
}

Task<bool> RewardStage::ReceiveGifts() {
    bool hasReceived = false;
    while (true) {
        co_await While([] { return Guides().IsInGuide(); });
        // Searched from the start each time, because Refresh has replaced the whole list. Received
        // stages are left out of the new one, and so the loop comes to an end.
        auto due = std::ranges::find_if(_gifts, &CommonGift::IsCanClaim);
        if (due == _gifts.end()) break;
        TouchHold hold;
        co_await Seconds(1);  // it jumps
        hold.Release();
        TaskSource<> closed;
        (*due)->ReceiveReward([closed] { closed.Set(); });
        co_await std::move(closed).GetTask();
        hasReceived = true;
        Refresh();
    }
    co_return hasReceived;
}

}  // namespace Game
