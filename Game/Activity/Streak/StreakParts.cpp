/*
 * Draws a streak's progress: a bar over all stages, a gift box per stage and the final reward. The
 * bar and the boxes read the run they got in Init, so Init must come before SetScore or a touch on
 * a box. They change nothing in the run.
 */
#include "Game/Activity/Streak/StreakParts.h"

#include "Engine/Motion/Tween.h"
#include "Engine/Toolkit/UIImage.h"
#include "Engine/Toolkit/UIPackage.h"
#include "Engine/Toolkit/UITransition.h"
#include "Game/Activity/Streak/StreakProfile.h"
#include "Game/Common/Avatar/AvatarConfig.h"
#include "Game/Common/CommonRewardUI/CommonRewardIconItem.h"
#include "Game/Common/RewardTips/CommonRewardTip.h"

namespace Game {

UI_CLASS(StreakProgressBar);
UI_CLASS(StreakGiftBox);
UI_CLASS(FinalRewardShowItem);

// Each stage has its own stretch of the bar, whatever its number of points. With requirements 3
// and 7 and ranges 0-20 and 20-60, a score of 5 fills the first 20 and adds 40 * 2 / 4 = 20, which
// gives 0.4. A stage that needs no more points than the one before is passed without a division by
// zero.
float BarShareOf(const StreakProfile& run, std::span<const StageRange> ranges, int score) {
    float percent = 0;
    int from = 0;
    for (size_t i = 0; i < run.Stages().size() && i < ranges.size(); ++i) {
        const int to = run.Stages()[i].ScoreRequirement;
        const auto [start, end] = ranges[i];
        if (score < to) {
            percent += static_cast<float>((end - start) * (score - from)) / static_cast<float>(to - from);
            break;
        }
        percent = static_cast<float>(end);
        from = to;
    }
    return percent / 100;
}

void StreakProgressBar::Init(Handle<StreakProfile> run, std::span<const StageRange> ranges) {
    _run = run;
    // Only a view is kept, so the caller's ranges must live as long as the bar uses them.
    _ranges = ranges;
    Need<UIImage>("Progress")->SetFillAmount(BarShareOf(*run, ranges, run->Run().CurScore));
}

Task<> StreakProgressBar::SetScore(int score, float seconds) {
    auto bar = Need<UIImage>("Progress");
    const float share = BarShareOf(*_run, _ranges, score);
    if (seconds <= 0) {
        bar->SetFillAmount(share);
        co_return;
    }
    // Starts from what the bar shows now, not from an earlier score, so it doesn't jump if it was
    // still moving.
    co_await Tween::FromTo<float>(bar.Life(), bar->FillAmount(), share, seconds, [bar](float amount) {
        bar->SetFillAmount(amount);
    }).WaitForEnd();
}

void StreakGiftBox::Init(Handle<StreakProfile> run, int stage, Handle<CommonRewardTip> tip) {
    _run = run;
    _stage = stage;
    _tip = tip;
    SetOpen(run->Run().CurClaimedStage >= stage);
    OnClick.Set(*this, [this](UIEvent&) { ShowTip(); });
}

void StreakGiftBox::SetOpen(bool isOpen) {
    SelectPage("BoxStatus", isOpen ? "Open" : "Close");
    // An opened gift takes no touches, so ShowTip runs only for closed ones.
    SetTouchable(!isOpen);
}

void StreakGiftBox::ShowTip() {
    // While the tip is up, a touch only hides it, even if it was showing another box's gifts.
    if (_tip->IsShow()) return _tip->Hide();
    _tip->Show(_run->GetRewardsOfStage(_stage, true));
    const Vec2 top = ToOther({Width() / 2, 0}, *_tip->Parent());
    // Centred over the box, 20 above it: with the box's top centre at 300, 500 and a tip of 200 by
    // 120, it goes to 200, 360.
    _tip->SetPosition({top.X - _tip->Width() / 2, top.Y - _tip->Height() - 20});
}

// A player's picture has a round frame of its own.
Task<> FinalRewardShowItem::Init(Reward reward) {
    const bool isAvatar = dynamic_cast<const AvatarEntry*>(CommonRewardIconData{.Id = reward.Id}.ItemEntry());
    auto button = Need<UIComponent>("Button");
    button->SelectPage("ShowType", isAvatar ? "Normal" : "Avatar");
    button->OnClick.Set(*this, [this](UIEvent&) {
        // A tap while the bubble is still playing is ignored, so it doesn't start over.
        if (!Transition("ShowBubble").IsPlaying()) Transition("ShowBubble").Play();
    });
    return button->Need<CommonRewardIconItem>("CompRewardIcon")->SetData(reward);
}

}  // namespace Game
