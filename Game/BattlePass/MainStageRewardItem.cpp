/*
 * Draws one stage of the ladder as a row with a reward cell for each track. SetData settles which
 * stage and track are shown, and Refresh then sets what changes with points and receipts, so
 * SetData has to come first. The cells keep just their track and stage and look the reward up in
 * the pass when they need it.
 */
#include "Game/BattlePass/MainStageRewardItem.h"

#include <algorithm>

#include "Engine/Data/Format.h"
#include "Engine/Toolkit/UILoader.h"
#include "Engine/Toolkit/UIPackage.h"
#include "Engine/Toolkit/UIText.h"
#include "Engine/Toolkit/UITransition.h"
#include "Game/BattlePass/BattlePassProfile.h"
#include "Game/BattlePass/SeasonLook.h"
#include "Game/Common/Avatar/CommonAvatarItem.h"
#include "Game/Common/CommonRewardUI/CommonRewardIconItem.h"
#include "Game/Common/DataConfiguration/GameConfig.h"
#include "Game/Common/Persistence/GameSave.h"
#include "Game/Common/Prop/ConsumablesConfig.h"
#include "Game/Common/UI/ToolkitUtils.h"

namespace Game {

UI_CLASS(MainRewardItem);
UI_CLASS(MainStageStageRewardItem);

// A reward

const SeasonPassReward& MainRewardItem::Reward() const {
    // The result is a reference, so the empty reward for an unknown stage has to outlive the call.
    static const SeasonPassReward None;
    const SeasonPassStage* stage = Profile<BattlePassProfile>()->Stages().Find(_stage);
    return stage ? RewardOf(*stage, _rewardType) : None;
}

bool MainRewardItem::IsGrandChest() const {
    return _rewardType == BattlePassRewardType::Golden && Reward().Type > 0 &&
           _stage == Profile<BattlePassProfile>()->Stages().MaxStage();
}

void MainRewardItem::SetData(BattlePassRewardType type, int stage) {
    _rewardType = type;
    _stage = stage;
    SelectPage("RewardType", EnumName(type));
    if (type == BattlePassRewardType::Golden) ToolkitUtils::SetMaskFlowLightMaterial(Need<UILoader>("LoaderFlowLight"));
    const SeasonPassReward& reward = Reward();
    // The icon is left alone here; RefreshShowStatus selects the Empty page for such a cell.
    if (reward.Rewards.empty()) return;
    auto icon = Need<CommonRewardIconItem>("CompRewardIcon");
    icon->InitUI(Need<UIText>("TextCount"));
    // The grand chest has a Type above 0 as well, so it must be tested before the ordinary boxes.
    if (IsGrandChest()) return icon->SetData(SeasonItem("GiftBox"));
    // Types above 7 share the last picture: 9 shows box_7.
    if (reward.Type > 0) return icon->SetData(Format("ui://CommonResUIPackage/box_{0}", std::min(reward.Type, 7)));
    const RangedReward& first = reward.Rewards.front();
    if (const ConsumablesEntry* item = Config<ConsumablesConfig>().QueryById(first.Id);
        item && item->Type == ConsumableType::SpecialAvatarFrame)
        return ShowPlayerInFrame();
    // Amounts of 1 to 3 are written as "1-3"; equal ones pass an empty text along with the amount.
    const bool isRange = first.AmountMin != first.AmountMax;
    icon->SetData(first.Id, first.AmountMin, isRange ? Format("{0}-{1}", first.AmountMin, first.AmountMax) : "")
        .Detach();
}

void MainRewardItem::ShowPlayerInFrame() {
    Handle<CommonAvatarItem> avatar = CommonAvatarItem::CreateInstance();
    avatar->SetParent(Need("CompRewardIcon/GraphAvatar"));
    avatar->SetAvatarFrame(Profile<BattlePassProfile>()->QueryCurrentEventAvatarFrameId(), true);
    avatar->SetSelfAvatar().Detach();
}

void MainRewardItem::RefreshShowStatus(bool isOpen) {
    Handle<BattlePassProfile> pass = Profile<BattlePassProfile>();
    // isOpen follows the points shown, the pass its own. Both must agree, so a stage that is
    // reached but not yet shown as such stays locked.
    const bool isClaimable = isOpen && pass->CanReceiveReward(_rewardType, _stage);
    SelectPage("ShowStatus", Reward().Rewards.empty()                      ? "Empty"
                             : pass->IsReceivedReward(_rewardType, _stage) ? "Received"
                             : isClaimable                                 ? "Unlock"
                                                                           : "Lock");
    // Started only when it isn't running, so repeated refreshes don't set the animation back to
    // its beginning.
    if (!isClaimable)
        Transition("Wait").Stop();
    else if (!Transition("Wait").IsPlaying())
        Transition("Wait").Play({}, -1);
}

// A stage

void MainStageStageRewardItem::SetData(int stage, const Tapped& onTapped) {
    _stage = stage;
    // The index is also cast to the track, so this order has to follow the values of
    // BattlePassRewardType.
    static constexpr const char* Cells[] = {"CompFreeReward", "CompSilverReward", "CompGoldenReward"};
    for (size_t track = 0; track < _rewards.size(); ++track) {
        Handle<MainRewardItem> cell = _rewards[track] = Need<MainRewardItem>(Cells[track]);
        cell->SetData(static_cast<BattlePassRewardType>(track), stage);
        cell->OnClick.Set(*this, [onTapped, cell] { onTapped(cell); });
    }
    Need("StageItem/TextStage")->SetText(std::to_string(stage));
}

void MainStageStageRewardItem::Refresh(const StageData& shown) {
    // A full score leaves no stage in progress, so the lock then shows on no row.
    const bool isInProgress = _stage == shown.Stage && !shown.ScoreIsFull;
    // Stage 0 has its own page whatever the score. With 4 as the reached stage, 1 to 4 are
    // unlocked and 5 is locked.
    Need<UIComponent>("StageItem")
        ->SelectPage("ShowStatus", _stage == 0                      ? "FirstUnlock"
                                   : _stage <= shown.ReachedStage() ? "NormalUnlock"
                                                                    : "NormalLock");
    Lock()->SetVisible(isInProgress);
    Lock()->Need("BtnBuyStage")->SetVisible(Profile<BattlePassProfile>()->PriceOfStage() > 0);
    for (const auto& reward : _rewards) reward->RefreshShowStatus(_stage <= shown.ReachedStage());
}

}  // namespace Game
