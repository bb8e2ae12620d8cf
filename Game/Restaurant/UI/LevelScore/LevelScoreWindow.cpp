#include "Game/Restaurant/UI/LevelScore/LevelScoreWindow.h"

#include <algorithm>

#include "Engine/Toolkit/UIButton.h"
#include "Engine/Toolkit/UIList.h"
#include "Engine/Toolkit/UIPackage.h"
#include "Game/Common/DataConfiguration/GameConfig.h"
#include "Game/Common/Message/MessageManager.h"
#include "Game/Common/Persistence/GameSave.h"
#include "Game/Common/RewardTips/CommonRewardTip.h"
#include "Game/Common/TimeCore/TimeKit.h"
#include "Game/Common/UI/ToolkitUtils.h"
#include "Game/Common/UI/UITouchController.h"
#include "Game/Common/UI/UIWindowHelper.h"
#include "Game/Common/Utilities/StringUtils.h"
#include "Game/Restaurant/Model/LevelConfig.h"
#include "Game/Restaurant/Model/RestaurantConfig.h"
#include "Game/Restaurant/Model/RestaurantProfile.h"
#include "Game/Restaurant/UI/LevelScore/CompRewardProgressBar.h"
#include "Game/Restaurant/UI/LevelScore/LevelScoreEntity.h"
#include "Game/WorldMap/CityProfile.h"

namespace Game {

UI_CLASS(LevelScoreWindow);

Task<> LevelScoreWindow::Initialize(Value data) {
    Handle<RestaurantProfile> progress = Profile<RestaurantProfile>();
    _regionId = data.Or(LevelScoreWindowData{progress->CurRegionId()}).RegionId;
    _data = progress->GetRestaurantEntryByRegionId(_regionId);
    _extraLevelUnlock = progress->IsPassedAllLevelOnRegion(_regionId);

    _rootNode = Content()->Need<UIComponent>("Root");
    _listLevels = _rootNode->Need<UIList>("Levels");
    _progressBar = _rootNode->Need<CompRewardProgressBar>("ProgressBar");
    _rewardTip = _rootNode->Need<CommonRewardTip>("CompRewardTip");
    _rootNode->Need("TextTitle")->SetText(Config<RestaurantConfig>().GetNameByRegionId(_regionId));
    _progressBar->Initialize(_data);
    InitLevels();
    InitExtraPlayBtn();
    auto close = _rootNode->Need<UIButton>("BtnClose");
    ToolkitUtils::SetCloseBtnSoundEffect(close);
    close->OnClick.Add(this, &LevelScoreWindow::CloseWindow);
    OnTouchBegin.Add(this, &LevelScoreWindow::HideTips);
    MessageManager::Instance().RegisterMessage<MessageKey::Reward_ShowRewardTip>(this,
                                                                                 &LevelScoreWindow::ShowRewardTips);
    _listLevels->ScrollToItem(1);
    return {};
}

void LevelScoreWindow::OnShown() {
    UIWindowView::OnShown();
    CheckGetStageReward().Detach();
}

void LevelScoreWindow::CloseWindow() {
    _rewardTip->ImmediatelyHide();
    Close();
}

// The levels.

void LevelScoreWindow::InitLevels() {
    Handle<RestaurantProfile> progress = Profile<RestaurantProfile>();
    for (const LevelEntry* level : Config<LevelConfig>().GetLevelsByRegion(_regionId)) {
        auto item = _listLevels->AddItem().As<LevelScoreEntity>();
        if (!item) return;
        bool isUnlocked = progress->CheckLevelUnLocked(level->Id);
        item->Init(*level, _data->GetLevelScore(level->RegionLvl), isUnlocked);
        item->SetTouchable(isUnlocked);
        item->OnClick.Set(this, [this, id = level->Id] { LevelEntityOnClick(id); });
    }
}

void LevelScoreWindow::LevelEntityOnClick(int levelId) {
    if (!IsClosing()) UIWindowHelper::OpenLevelSelectWindow(levelId);
}

// The extra level.

void LevelScoreWindow::InitExtraPlayBtn() {
    auto extra = UIPackage::Create<UIComponent>("ui://GameLevelPackage/BtnExtraPlayComp");
    _listLevels->Add(extra);
    _btnExtraPlay = extra->Need<UIButton>("BtnPlay");
    _btnExtraPlay->OnClick.Add(this, &LevelScoreWindow::ExtraPlayBtnOnClick);
    _btnExtraPlay->SetGreyed(!_extraLevelUnlock);
    extra->Need("Lock")->SetVisible(!_extraLevelUnlock);
    _compExtraPlayTip = extra->Need<UIComponent>("ExtraPlayTip");
    _compExtraPlayTip->SetVisible(false);
    float room = _listLevels->Width() - extra->X();  // the list would cut off what stands out of it
    _compExtraPlayTip->SetX(std::min(0.0f, room - _compExtraPlayTip->Width()));
    if (!_extraLevelUnlock) return;
    int64_t seconds =
        Profile<CityProfile>()->GetLeftTimeOfLastPlayExtr(Config<RestaurantConfig>().GetCityIdByRegionId(_regionId));
    if (seconds > 0) RestExtraLevel(seconds);
}

void LevelScoreWindow::RestExtraLevel(int64_t seconds) {
    _btnExtraPlay->SetTouchable(false);
    _btnExtraPlay->SelectPage("OnCd", "True");
    ShowRestingTime(seconds);
    auto end = [this] {
        _btnExtraPlay->SelectPage("OnCd", "False");
        _btnExtraPlay->SetText(StringUtils::GetLocalizedString("LEVEL_EXTRA"));
        _btnExtraPlay->SetTouchable(true);
    };
    auto update = [this](float left) { ShowRestingTime(static_cast<int64_t>(left)); };
    _extraLevelTimer = Timer::Register(static_cast<double>(seconds), end,
                                       {.OnUpdate = update, .UsesRealTime = true, .LinkedObject = this});
}

void LevelScoreWindow::ShowRestingTime(int64_t seconds) {
    if (std::exchange(_shownSeconds, seconds) == seconds || seconds < 0) return;
    _btnExtraPlay->SetText(StringUtils::GetLocalizedString("LEVEL_EXTRA") + "  " + TimeKit::GetLeftTimeText(seconds));
}

void LevelScoreWindow::ExtraPlayBtnOnClick() {
    if (IsClosing()) return;
    if (!_extraLevelUnlock) return ShowExtraPlayTip();
    int level = Profile<RestaurantProfile>()->GetExtraLevelOnRegion(_regionId);
    if (level <= 0) return UIWindowHelper::ShowTips(StringUtils::GetLocalizedString("COMING_SOON"));
    CloseWindow();
    UIWindowHelper::OpenLevelSelectWindow(level, LevelType::Extra);
}

// Tips.

static Tween Unfold(const Handle<UIObject>& tip, float from, float to) {
    return Tween::FromTo<float>(tip.Life(), from, to, 0.1f, [tip](float share) { tip->SetScale(Vec2{1, share}); });
}

void LevelScoreWindow::ShowExtraPlayTip() {
    if (_isExtraTipShowing) return;
    _isExtraTipShowing = true;
    _tweener.Kill();
    _compExtraPlayTip->SetVisible(true);
    _tweener = Unfold(_compExtraPlayTip, 0, 1).OnComplete([this] { HideExtraPlayTip(true); });
}

void LevelScoreWindow::HideExtraPlayTip(bool delay) {
    constexpr float ReadingTime = 2;
    _tweener.Kill();
    _tweener = Unfold(_compExtraPlayTip, _compExtraPlayTip->Scale().Y, 0).OnComplete([this] {
        _isExtraTipShowing = false;
        _compExtraPlayTip->SetVisible(false);
    });
    if (delay) _tweener.SetDelay(ReadingTime);
}

void LevelScoreWindow::HideTips() {
    if (_isExtraTipShowing) HideExtraPlayTip(false);
    if (!_rewardTip->IsHide()) _rewardTip->Hide(false);
}

void LevelScoreWindow::ShowRewardTips(const std::vector<Reward>& rewards, Handle<UIObject> target) {
    if (_rewardTip->IsShow() || !target) return;
    _rewardTip->Show(rewards);
    Vec2 place = target->ToOther({}, *_rootNode), tip = _rewardTip->Size();
    _rewardTip->SetPosition({place.X - (tip.X - target->Width()) / 2, place.Y - tip.Y});
}

// Gifts.

Task<> LevelScoreWindow::GiveGift() {
    TaskSource<> closed;
    _progressBar->CheckGetStageReward([closed] { closed.Set(); });
    return closed.GetTask();
}

// One after the other, each in a window of its own. Coming back from such a window counts as being shown again.
Task<> LevelScoreWindow::CheckGetStageReward() {
    constexpr double Pause = 0.1;
    if (_isGivingGifts) co_return;
    _isGivingGifts = true;
    while (_progressBar->HaveWaitClaimReward()) {
        co_await GiveGift();
        TouchHold hold;
        co_await Seconds(Pause);
    }
    _isGivingGifts = false;
}

}  // namespace Game
