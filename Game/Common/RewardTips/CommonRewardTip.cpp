/*
 * Turns rewards into cells, lays them out in a list and shows or hides the bubble around them.
 * Fixed and ranged rewards both become pairs of a reward and a text, so that one method fills the
 * list and sets the width. Showing starts a countdown that ends in Hide, and sends a message on
 * which the other tips that show hide themselves. The state changes at once in both directions,
 * but an animated hiding leaves the tip visible until its transition ends.
 */
#include "Game/Common/RewardTips/CommonRewardTip.h"

#include "Engine/Data/Format.h"
#include "Engine/Toolkit/UIList.h"
#include "Engine/Toolkit/UIText.h"
#include "Engine/Toolkit/UITransition.h"
#include "Game/Common/CommonRewardUI/CommonRewardIconItem.h"
#include "Game/Common/CommonRewardUI/RewardMessages.h"
#include "Game/Common/Message/MessageManager.h"
#include "Game/Common/Prop/RewardHelper.h"

namespace Game {

UI_CLASS(CommonRewardTip);

static constexpr float Margins = 90;  // left and right of the rewards together

void CommonRewardTip::Constructed() {
    _listReward = Need<UIList>("ListReward");
    SetVisible(false);
    Messages().RegisterMessage(MessageKey::CommonRewardTip_OnShow, this, &CommonRewardTip::OnOtherTipShow);
    Messages().RegisterMessage(MessageKey::CommonRewardTip_Hide, this, &CommonRewardTip::HideByMissage);
}

// What it shows.

void CommonRewardTip::SetRewardList(const std::vector<Reward>& rewards) {
    std::vector<Cell> cells;
    for (const Reward& reward : RewardHelper::CheckRewards(rewards))
        cells.push_back({reward, "x" + std::to_string(RewardHelper::GetDisplayAmount(reward))});
    SetCells(cells);
}

void CommonRewardTip::SetRewardList(const std::vector<RangedReward>& rewards) {
    std::vector<Cell> cells;
    for (const RangedReward& range : RewardHelper::CheckRewards(rewards)) {
        // The lower bound stands for the whole range in the icon. A range of 5 to 5 is written
        // like a fixed reward, one of 5 to 8 as "5~8".
        Reward least(range.Id, range.AmountMin);
        cells.push_back({least, range.AmountMin == range.AmountMax
                                    ? "x" + std::to_string(RewardHelper::GetDisplayAmount(least))
                                    : Format("{0}~{1}", range.AmountMin, range.AmountMax)});
    }
    SetCells(cells);
}

void CommonRewardTip::SetCells(const std::vector<Cell>& cells) {
    // Comes before the check, so that an empty list clears the old cells; the width then stays as
    // it was.
    _listReward->ReturnAll();
    if (cells.empty()) return;
    float width = Margins;
    for (const Cell& cell : cells) {
        auto item = _listReward->AddItem().As<UIComponent>();
        auto icon = item->Need<CommonRewardIconItem>("CompRewardIcon");
        icon->InitUI(item->Need<UIText>("TextNum"));
        icon->SetData(cell.Shown, "[color=#f6fd74,#ffd922]" + cell.Amount + "[/color]").Detach();
        // Each cell brings one gap with it, the last one too: two cells of 100 with a gap of 10
        // make 90 + 110 + 110 = 310.
        width += item->Width() + _listReward->Gaps().X;
    }
    SetWidth(width);
    EnsureBounds();
}

// The tip's width is worked out in SetCells alone, so set the gap before the rewards.
void CommonRewardTip::SetCellSpacing(float gap) {
    _listReward->SetGaps({gap, _listReward->Gaps().Y});
}

// Showing and hiding.

void CommonRewardTip::Show(int rewardId, int count, bool playAnim) {
    Show(std::vector{Reward(rewardId, count)}, playAnim);
}
void CommonRewardTip::Show(const std::vector<Reward>& rewards, bool playAnim) {
    if (rewards.empty()) return;
    SetRewardList(rewards);
    Show(playAnim);
}
void CommonRewardTip::Show(const std::vector<RangedReward>& rewards, bool playAnim) {
    if (rewards.empty()) return;
    SetRewardList(rewards);
    Show(playAnim);
}

void CommonRewardTip::Show(bool playAnim) {
    _showState = ShowState::Show;
    // Comes before SetVisible, so that a hiding still under way doesn't end by making the tip
    // invisible again.
    Transition("Hide").Stop();
    SetVisible(true);
    if (playAnim)
        Transition("Show").Play();
    else
        SetScale(1);
    DelayHide();
    Messages().DispatchMessage(MessageKey::CommonRewardTip_OnShow, Handle<CommonRewardTip>(this));
}

// One that shows already keeps its time.
void CommonRewardTip::DelayHide() {
    if (!_countdown.IsActive())
        _countdown = Tween::Delay(
            DelayHideTime, [this] { Hide(); }, *this);
}

void CommonRewardTip::Hide(bool playAnim) {
    _showState = ShowState::Hide;
    // DelayHide starts no countdown while one is active, so one left over here would cut the next
    // showing short.
    _countdown.Kill();
    Transition("Show").Stop();
    if (playAnim)
        Transition("Hide").Play([this] { SetVisible(false); });
    else
        SetVisible(false);
}

// Asks for the visibility and not for the state: a tip in the middle of its hiding animation has
// the state Hide already, but can still be seen, and this ends it at once.
void CommonRewardTip::ImmediatelyHide() {
    if (!IsVisible()) return;
    Transition("Hide").Stop();
    Hide(false);
}

void CommonRewardTip::OnOtherTipShow(Handle<CommonRewardTip> tip) {
    if (tip != this) HideByMissage();
}
void CommonRewardTip::HideByMissage() {
    if (IsShow()) Hide();
}

}  // namespace Game
