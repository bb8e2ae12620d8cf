/*
 * Steps through the season-only rewards of one stage and track. Initialize fills the panel's
 * items, OnShown starts the first, and each tap then leads through ShowNext to the next item or,
 * after the last, to the flight that ends the window. _shownCount is the only record of progress,
 * and a TouchHold spans each step. Nothing is granted here.
 */
#include "Game/BattlePass/BattlePassSpecialRewardsWindow.h"

#include <algorithm>

#include "Engine/Motion/Tween.h"
#include "Engine/Toolkit/UIHolder.h"
#include "Engine/Toolkit/UIPackage.h"
#include "Engine/Toolkit/UIRoot.h"
#include "Engine/Toolkit/UITransition.h"
#include "Game/Audio/SEManager.h"
#include "Game/BattlePass/BattlePassProfile.h"
#include "Game/Common/Avatar/CommonAvatarItem.h"
#include "Game/Common/CommonRewardUI/IconFlyHelper.h"
#include "Game/Common/DataConfiguration/GameConfig.h"
#include "Game/Common/Persistence/GameSave.h"
#include "Game/Common/Prop/ConsumablesConfig.h"
#include "Game/Common/UI/UITouchController.h"
#include "Game/Common/Utilities/StringUtils.h"

namespace Game {

UI_CLASS(BattlePassSpecialRewardsWindow);
UI_CLASS(SpecialRewardsItem);

// One of them

void SpecialRewardsItem::SetData(ConsumableType kind) {
    _kind = kind;
    // Every kind other than the frame and the gift box falls to the Energy page.
    const char* page = kind == ConsumableType::SpecialAvatarFrame ? "Avatar"
                       : kind == ConsumableType::GuildGiftBox     ? "GiftBox"
                                                                  : "Energy";
    auto base = Need<UIComponent>("CompBase");
    base->SelectPage("RewardType", page);
    base->Need("TextEnergyCount")->SetText(std::to_string(_currentEnergy));
    UIHolder::Put("Assets/Game/Effects/Effect_UI_tongyongguangxiao1.prefab", base->Need("GraphEffectDown"), {2, 2, 2})
        .Detach();
    UIHolder::Put("Assets/Game/Effects/Effect_UI_BattlePassStar.prefab", base->Need("GraphEffectUp")).Detach();
    if (kind != ConsumableType::SpecialAvatarFrame) return;
    Handle<CommonAvatarItem> avatar = CommonAvatarItem::CreateInstance();
    avatar->SetParent(base->Need("GraphAvatar"));
    avatar->SetAvatarFrame(Profile<BattlePassProfile>()->QueryCurrentEventAvatarFrameId(), true);
    avatar->SetSelfAvatar().Detach();
}

std::string SpecialRewardsItem::Description() const {
    switch (_kind) {
        case ConsumableType::SpecialAvatarFrame:
            return StringUtils::GetLocalizedString("SEASON_PASS_TIPS_AVATAR_FRAMES_INTRODUCTION");
        case ConsumableType::GuildGiftBox: return StringUtils::GetLocalizedString("SEASON_PASS_TIPS_GUILDMATES_GIFTS");
        default: return StringUtils::GetLocalizedString("SEASON_PASS_TIPS_LIVES_INTRODUCTION", 5, 8);
    }
}

void SpecialRewardsItem::CountHeart() {
    Need("CompBase/TextEnergyCount")->SetText(std::to_string(++_currentEnergy));
    PlaySound(SoundEffect::SpecialRewardNumChange);
}

Task<> SpecialRewardsItem::ShowAppearAnimation() {
    SetVisible(true);
    PlaySound(SoundEffect::SpecialReward);
    UITransition& show =
        Need<UIComponent>("CompBase")->Transition(_kind == ConsumableType::EightEnergy ? "ShowEnergy" : "ShowNormal");
    // Each label adds one heart, so the count runs 5, 6, 7, 8. Description names the same 5 and 8,
    // so the labels, the starting count and that text have to change together.
    for (const char* step : {"EnergyAdd_1", "EnergyAdd_2", "EnergyAdd_3"}) show.OnLabel(step, [this] { CountHeart(); });
    return show.PlayToEnd();
}

Task<> SpecialRewardsItem::ShowMoveAnimation(bool toLeft) {
    return Need<UIComponent>("CompBase")->Transition(toLeft ? "MoveToLeft" : "MoveToRight").PlayToEnd();
}

void SpecialRewardsItem::PlayFlyInBagAnimation() {
    Need<UIComponent>("CompBase")->SelectPage("FlyStatus", "Fly");
    const UIRoot& root = UIRoot::Get();
    // The target lies 1000 below the lower edge, so the items leave the screen: with a root of
    // 1080 by 1920 it is (864, 2920). They aren't destroyed on arrival, since the window still
    // holds them in _items.
    IconFlyHelper::PlaySpecifyObjectFlyingAnim(this, {.TargetPos = Vec2{root.Width() * 0.8f, root.Height() + 1000},
                                                      .TweenToScale = 0.2f,
                                                      .TweenScaleType = Ease::QuadOut,
                                                      .TrailingEffectScale = 2.5f,
                                                      .IsDestroyInFlyEnd = false});
}

// All of them

static std::vector<ConsumableType> SpecialsOf(const BattlePassSpecialRewardsWindowData& presents) {
    std::vector<ConsumableType> kinds;
    Handle<BattlePassProfile> pass = Profile<BattlePassProfile>();
    // A stage that isn't on the ladder gives an empty list, and the window then ends without
    // presenting anything.
    if (const SeasonPassStage* stage = pass->Stages().Find(presents.Stage))
        for (const RangedReward& reward : RewardOf(*stage, presents.RewardType).Rewards)
            if (IsSeasonSpecial(reward.Id)) kinds.push_back(Config<ConsumablesConfig>().QueryById(reward.Id)->Type);
    std::ranges::sort(kinds);  // the frame, the guild's gift, the hearts
    return kinds;
}

Task<> BattlePassSpecialRewardsWindow::Initialize(BattlePassSpecialRewardsWindowData data) {
    constexpr float Beside = 400;
    _panel = Content()->Need<UIComponent>("Panel");
    for (ConsumableType kind : SpecialsOf(data)) {
        // The panel's items are numbered from 1, so the size before adding, plus 1, names the next
        // one. Kinds beyond the last item of the panel are left out.
        auto item = _panel->Find<SpecialRewardsItem>(Format("CompReward_{0}", _items.size() + 1));
        if (!item) break;
        item->SetData(kind);
        _items.push_back(item);
    }
    // Two items are set apart once, here. A single one keeps its place, and three make room for
    // each other in PlayAnimation.
    if (_items.size() == 2) {
        _items[0]->SetX(_items[0]->X() - Beside);
        _items[1]->SetX(_items[1]->X() + Beside);
    }
    _panel->Need("TextDes")->SetText("");
    _panel->Need("TextContinue")->SetAlpha(0);
    OnClick.Add(this, &BattlePassSpecialRewardsWindow::OnContinueButtonClick);
    return {};
}

void BattlePassSpecialRewardsWindow::OnShown() {
    UIWindowView::OnShown();
    // Should the window be shown again, the presentation goes on from where it was instead of
    // skipping an item.
    if (_shownCount == 0) ShowNext();
}

void BattlePassSpecialRewardsWindow::OnContinueButtonClick() {
    // CloseWindow comes here too, without a touch on the panel, so the state of the touches has to
    // be asked for. Closing thus moves on by one step rather than dropping the items still to
    // come.
    if (!IsClosing() && UITouchController::IsEnabled()) ShowNext();
}
// With no items, the first call already goes to the ending.
void BattlePassSpecialRewardsWindow::ShowNext() {
    (_shownCount < _items.size() ? PlayAnimation() : PlayFlyItemInBagAnimation()).Detach();
}

Task<> BattlePassSpecialRewardsWindow::PlayAnimation() {
    // Lives as long as the coroutine, so the hold also covers the waits below.
    TouchHold hold;
    auto prompt = _panel->Need("TextContinue");
    prompt->SetAlpha(0);
    // Counted before the first wait, so that the step is taken from here on and current stays
    // fixed for the rest of it.
    const size_t current = _shownCount++;
    // Of three items, the first moves left before the second appears (current is 1), and the
    // second moves right before the third (current is 2). The third stays where it is.
    if (current > 0 && _items.size() == 3) co_await _items[current - 1]->ShowMoveAnimation(current == 1);
    _panel->Need("TextDes")->SetText(_items[current]->Description());
    co_await _items[current]->ShowAppearAnimation();
    Tween::FromTo<float>(prompt.Life(), 0, 1, 0.2f, [prompt](float alpha) { prompt->SetAlpha(alpha); });
    // As long as the fade of the prompt, so touches come back only when it can be read.
    co_await Milliseconds(200);
}

Task<> BattlePassSpecialRewardsWindow::PlayFlyItemInBagAnimation() {
    TouchHold hold;
    for (const char* text : {"TextDes", "TextContinue"}) _panel->Need(text)->SetVisible(false);
    for (const auto& item : _items) item->PlayFlyInBagAnimation();
    // The flights aren't waited for themselves; this second gives them time before the window
    // goes. With no items there is nothing to wait for.
    if (!_items.empty()) co_await Seconds(1);
    Close();
}

}  // namespace Game
