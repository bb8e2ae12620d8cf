/*
 * Lets a member check in for the guild and claim the gifts of the stages reached together. The
 * window stays hidden until ShowFirst has the state from the server, and ShowState then draws the
 * top and the rows from the cache in _checkIn. Choose settles the price or the advert before
 * CheckIn asks the server, while TouchStage either claims a gift or previews it. The "Loading"
 * page is a lock as well as a sign: CheckIn and CloseWindow both look at it.
 */
#include "Game/Guild/GuildSignWindow.h"

#include <algorithm>

#include "Engine/Core/Guard.h"
#include "Engine/Toolkit/UIButton.h"
#include "Engine/Toolkit/UIList.h"
#include "Engine/Toolkit/UILoader.h"
#include "Game/Ads/AdPlacement.h"
#include "Game/Ads/AdsProvider.h"
#include "Game/Audio/SEManager.h"
#include "Game/Common/CommonRewardUI/CommonRewardWindow.h"
#include "Game/Common/CommonRewardUI/IconFlyHelper.h"
#include "Game/Common/DataConfiguration/GameConfig.h"
#include "Game/Common/Message/MessageManager.h"
#include "Game/Common/Persistence/GameSave.h"
#include "Game/Common/Prop/RewardHelper.h"
#include "Game/Common/RedPoint/RedPointEventSystem.h"
#include "Game/Common/RewardTips/CommonRewardTip.h"
#include "Game/Common/UI/UITouchController.h"
#include "Game/Common/UI/UIWindowHelper.h"
#include "Game/Common/Utilities/StringUtils.h"
#include "Game/Guide/GuideManager.h"
#include "Game/Guild/GuildConfig.h"
#include "Game/Guild/GuildInformationProfile.h"
#include "Game/Guild/GuildManager.h"
#include "Game/Guild/GuildMessages.h"
#include "Game/Guild/Sign/CompCheckIn.h"
#include "Game/Guild/Sign/GuildPropBubbleTip.h"
#include "Game/Server/NetworkHelper.h"
#include "Game/UserData/CurrencyProfile.h"

namespace Game {

UI_CLASS(GuildSignWindow);

using StringUtils::GetLocalizedText;

Task<> GuildSignWindow::Initialize() {
    MessageManager& messages = Messages();
    messages.RegisterMessage(MessageKey::GuildSystem_CheckIn, this, &GuildSignWindow::Choose);
    messages.RegisterMessage(MessageKey::GuildSystem_ClaimCheckInStageGift, this, &GuildSignWindow::TouchStage);
    messages.RegisterMessage(MessageKey::GuildSystem_CloseActiveWindow, this, &GuildSignWindow::Leave);
    _base = Content()->Need<UIComponent>("BaseNode");
    // Being hidden also means that no state is known yet, which CloseWindow and DoShowAnimation
    // rely on.
    _base->SetVisible(false);
    _top = _base->Need<CompCheckInTop>("CheckInTop");
    _rewardTip = _base->Need<CommonRewardTip>("CompRewardTip");
    _bubble = _base->Need<GuildPropBubbleTip>("Bubble");
    CloseWith(_base->Need<UIButton>("CloseBtn"));
    _top->Need("Pot")->OnClick.Set(this, [this] { Explain(); });
    OnTouchBegin.Add(this, [this] { HideTips(); });
    return {};
}

void GuildSignWindow::CloseWindow() {
    // Closing is allowed during the first loading, but not while a shown window waits for an
    // answer.
    if (!_base->IsVisible() || Content()->Page("Loading") == "Idle") Leave();
}
// Closes without asking about the loading, for a guild message or a failed look at the state.
void GuildSignWindow::Leave() {
    if (IsClosing()) return;
    Messages().RemoveMessage(this);
    _rewardTip->Hide(false);
    // What was done here may have changed the red point, so it is checked on the way out.
    GuildCheckInController::CheckRedPoint().Detach();
    Close();
}

void GuildSignWindow::ShowLoading(bool isLoading) {
    Content()->SelectPage("Loading", isLoading ? "Waiting" : "Idle");
}

// It shows itself when it knows how far all have come.

void GuildSignWindow::DoShowAnimation() {
    // The first call finds the base hidden and fetches the state instead; ShowFirst plays the
    // animation once there is something to show.
    if (_base->IsVisible())
        Window::DoShowAnimation();
    else
        ShowFirst().Detach();
}
Task<> GuildSignWindow::ShowFirst() {
    ShowLoading(true);
    const bool isKnown = co_await _checkIn.GetGuildCheckInData();
    ShowLoading(false);
    if (!isKnown) {
        Leave();
        if (!NetworkHelper::TellIfOffline()) UIWindowHelper::ShowTips(GetLocalizedText("GUILD_NO_ANSWER"));
        co_return;
    }
    _base->SetVisible(true);
    Window::DoShowAnimation();
    ShowState();
}
void GuildSignWindow::OnShown() {
    Window::OnShown();
    Guides().CheckGuideTrigger<TriggerGuideType::FirstInPanel>({ClassViewName});
}

Task<> GuildSignWindow::LookAgain() {
    ShowLoading(true);
    const bool isKnown = co_await _checkIn.GetGuildCheckInData();
    ShowLoading(false);
    if (isKnown)
        ShowState();
    else if (!NetworkHelper::TellIfOffline())
        Leave();
}

void GuildSignWindow::ShowState() {
    if (!_top) return;  // left meanwhile
    _top->Initialize(*_checkIn.CheckinCache, _checkIn.CheckinStage, [this] { LookAgain().Detach(); });
    ShowRows();
}
void GuildSignWindow::ShowRows() {
    auto rows = _base->Need<UIComponent>("CheckInList")->ChildrenOf<CompCheckInItem>();
    for (size_t i = 0; i < rows.size(); ++i) {
        // The types start at 1, so row 0 is type 1, and the rows must stand in the order of the
        // enum.
        const auto type = static_cast<CheckinTypes>(i + 1);
        rows[i]->Initialize(type, *_checkIn.CheckinCache, Config<GuildConfig>().CheckInCostByGem);
        rows[i]->ShowRewards(_checkIn.GetCheckInReward(type));
    }
}

void GuildSignWindow::HideTips() {
    if (_rewardTip->IsShow()) _rewardTip->Hide();
    if (_bubble->IsShown()) _bubble->HideTip();
}
void GuildSignWindow::Explain() {
    _bubble->Init(GetLocalizedText("GUILD_SIGN_IN_EXPLANATION"));
    _bubble->ShowTip();
}

// Without any answer the same button has to stay: touched again, it learns what the server has done.
void GuildSignWindow::Failed(const ResultError& error) {
    // Being offline is told first and ends it. After that, a code other than 0 means the server
    // did answer, so the state is fetched again.
    if (NetworkHelper::TellIfOffline()) return;
    if (error.HttpCode == 0)
        UIWindowHelper::ShowTips(GetLocalizedText("GUILD_NO_ANSWER"));
    else
        LookAgain().Detach();
}

// Putting something in

void GuildSignWindow::Choose(Handle<UILoader> points, CheckinTypes type) {
    if (type != CheckinTypes::CHECKIN_ADS) {
        // Ways other than gems cost 0 and pass through the same check of the currency.
        const int price = type == CheckinTypes::CHECKIN_GEM ? Config<GuildConfig>().CheckInCostByGem : 0;
        if (Profile<CurrencyProfile>()->CheckCurrencyNumById(CurrencyConfig::Gem, price, true))
            CheckIn(points, type).Detach();
        return;
    }
    AdsProvider& adverts = AdsProvider::Instance();
    if (NetworkHelper::TellIfOffline() || !adverts.IsRewardedAdReady(AdPlacement::AdsRewardTime)) return;
    // The advert may outlast the window, so a handle is kept and asked before use instead of a
    // bare this.
    adverts.ShowRewardedAd(AdPlacement::AdsRewardTime, [window = Handle<GuildSignWindow>(this), points, type] {
        if (window) window->CheckIn(points, type).Detach();
    });
}

Task<> GuildSignWindow::CheckIn(Handle<UILoader> points, CheckinTypes type) {
    // Checked here and not in Choose, so that a check-in after an advert passes it too. A second
    // touch during a wait ends here.
    if (!_checkIn.CanCheckIn() || Content()->Page("Loading") != "Idle") co_return;
    ShowLoading(true);
    const ServerAnswer<Granted> answer = co_await _checkIn.SetGuildCheckIn(type);
    ShowLoading(false);
    if (!answer) co_return Failed(*answer.Error);
    // Set before the animation, so it holds even if the window is closed during the flight.
    GuildManager::Instance().GuildInfoNeedRefresh = true;
    TouchHold hold;
    // Turns the callback of the last icon into something to wait for, so the progress moves after
    // the points have landed.
    TaskSource<> landed;
    IconFlyHelper::PlayIconFlyingAnim(points, _top->FlyTarget(),
                                      {.FlyCount = CompCheckInItem::PointsOf(type),
                                       .TweenToScale = 0.6f,
                                       .EveryFlightEndCallBack = [] { PlaySound(SoundEffect::TapWater); },
                                       .LastFlightEndCallBack = [landed] { landed.Set(); }});
    co_await std::move(landed).GetTask();
    // The window may have gone during the flight. The progress grows by the same number of points
    // as have flown.
    if (_top) _top->AddProgress(CompCheckInItem::PointsOf(type));
    co_await Milliseconds(400);
    // Let go before the reward is awaited, or the player couldn't touch what it shows.
    hold.Release();
    co_await RewardHelper::Show(*answer);
    ShowState();
}

// What all get for it

void GuildSignWindow::TouchStage(int stagePoint, const Handle<UIObject>& gift) {
    const std::vector<Reward> rewards = _checkIn.GetRewardsByStagePoint(stagePoint);
    if (rewards.empty()) return;
    // With 30 points, a stage at 20 is claimed and one at 50 shows its rewards in the tip.
    if (_checkIn.CheckinCache->CheckinPoints >= stagePoint) {
        ClaimStage(stagePoint).Detach();
        return;
    }
    _rewardTip->Show(rewards);
    // The middle of the gift's upper edge, taken through root coordinates into those of the base,
    // where the tip is placed.
    const Vec2 top = _base->FromRoot(gift->ToRoot(Vec2{gift->Width() / 2, 0}));
    const Vec2 size = _rewardTip->Size();
    // Centred over the gift but kept inside the right edge: on a base 700 wide, a tip of 300 over
    // a gift at 650 would start at 500 and is moved to 400.
    _rewardTip->SetPosition({std::min(top.X - size.X / 2, _base->Width() - size.X), top.Y - size.Y});
}

Task<> GuildSignWindow::ClaimStage(int stagePoint) {
    ServerAnswer<Granted> answer;
    {
        co_await UIWindowHelper::DisplayBusynessWindow(true);
        // Takes the busy window away when the block ends, also by an exception, so it never covers
        // the tips and rewards below.
        AtScopeEnd answered([] { UIWindowHelper::DisplayBusynessWindow(false).Detach(); });
        answer = co_await _checkIn.ClaimCheckinStageReward(stagePoint);
    }
    // This refusal has a text of its own and needs no new look at the state, so it doesn't go
    // through Failed.
    if (answer.Says(ServerErrorCodes::UserNotTeamCheckInYet))
        co_return UIWindowHelper::ShowTips(GetLocalizedText("GUILD_INTERFACE_TIPS_66"));
    if (!answer) co_return Failed(*answer.Error);
    if (_top) _top->SetStageClaimed(stagePoint);
    auto look = std::make_shared<CommonRewardWindowData>();
    look->IsShowGiftBox = true;
    look->GiftType = _checkIn.GetGiftAnimationTypeByPoint(stagePoint);
    // Not awaited, so the red point below is brought up to date while the reward is still showing.
    RewardHelper::Show(*answer, look).Detach();
    // Written before the subject is notified, so that its observers read the new value.
    Profile<GuildInformationProfile>()->GuildSignCanClaim = _checkIn.AnyRewardsCanClaim();
    RedPointEventSystem::Instance().NotifySubject(SubjectType::ENET_GuildCheckinCanClaim);
}

}  // namespace Game
