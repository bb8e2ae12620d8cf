/*
 * Turns the saved state of one event and its table row into a card, and a press on its button into
 * a run. Initialize ties the card to both; from then on RefreshUI brings the event up to date and
 * shows what State makes of it, each second and again before a click is acted on. With a chance
 * left the click leads straight to StartChallenge, without one through BuyTicket, which gets there
 * after the payment. The event is shared with AmusementParkProfile, so a bought chance belongs to
 * the saved game at once.
 */
#include "Game/Activity/AmusementPark/CompActivityItem.h"

#include "Engine/Data/Format.h"
#include "Engine/Toolkit/UIButton.h"
#include "Engine/Toolkit/UIController.h"
#include "Engine/Toolkit/UIList.h"
#include "Engine/Toolkit/UIText.h"
#include "Game/Activity/AmusementPark/ActivityCenterWindow.h"
#include "Game/Activity/AmusementPark/Model/AmusementParkConfig.h"
#include "Game/Activity/AmusementPark/Model/AmusementParkProfile.h"
#include "Game/Common/BasicInformation/TextFieldUitls.h"
#include "Game/Common/CommonRewardUI/CommonRewardIconItem.h"
#include "Game/Common/CommonRewardUI/GemPayment.h"
#include "Game/Common/CommonRewardUI/Sale.h"
#include "Game/Common/DataConfiguration/GameConfig.h"
#include "Game/Common/Message/Deed.h"
#include "Game/Common/Persistence/GameSave.h"
#include "Game/Common/Prop/RewardHelper.h"
#include "Game/Common/RedPoint/RedPointEventSystem.h"
#include "Game/Common/SceneManagement/GoToScene.h"
#include "Game/Common/UI/UITouchController.h"
#include "Game/Common/Utilities/SharedConsts.h"
#include "Game/Common/Utilities/StringUtils.h"
#include "Game/Guide/GuideManager.h"
#include "Game/Restaurant/Model/LevelConfig.h"
#include "Game/Restaurant/Model/LevelInfo.h"
#include "Game/Restaurant/Model/RestaurantConfig.h"
#include "Game/Restaurant/Model/RestaurantProfile.h"

namespace Game {

UI_CLASS(CompActivityItem);
UI_CLASS(CompRewardItem);

void CompActivityItem::Initialize(std::shared_ptr<AmusementParkEventEntry> event,
                                  Handle<CommonCurrencyHudComponent> purse) {
    _profile = std::move(event);
    _purse = purse;
    _row = Config<AmusementParkConfig>().QueryById(_profile->Id);
    ShowWhatItIs();
    Handle<UIButton> play = Need<UIButton>("BtnPlay");
    play->OnClick.Set(this, [this] { ClickPlayButton(); });
    _redPoint = RedPointEventSystem::Instance().Init(RedPointEventType::AmusementParkActivityItem, play,
                                                     RedPointType::Normal, -100, -45, _profile->Id);
    // Last, because it calls RefreshUI, which reads the event, the row and the red point set
    // above.
    Begin();
}

void CompActivityItem::ShowWhatItIs() {
    SelectPage("Theme", _row->ActiveColor);
    Need("ActivityFlyer")->SetIcon(Format("ui://AmusementParkPackage/activity_{0}", _row->Id));
    Need("ChallengeName")->SetText(StringUtils::GetLocalizedString(_row->Text));
    Need("MaxWave")->SetText(StringUtils::GetLocalizedString("EVENT_TIPS_SERVE_WAVES", _row->WaveNumber));
    Handle<UIList> list = Need<UIList>("RewardList");
    // The list gives back the items it holds before it is filled, or a second call would add the
    // same rewards again.
    list->ReturnAll();
    for (const Reward& reward : Rewards()) list->AddItem().As<CompRewardItem>()->Initialize(reward);
}

std::vector<Reward> CompActivityItem::Rewards() const {
    return RewardHelper::CheckRewards({{_row->Rewards.ItemId, _row->Rewards.Count}, {_row->Rewards.PassRewardId, 1}});
}

// Asks for the opening first, so the level counts only while the event is closed. LeftTimes of 1
// still gives Normal, 0 gives NoChance.
ActivityState CompActivityItem::State() const {
    if (_profile->IsActivated()) return _profile->LeftTimes < 1 ? ActivityState::NoChance : ActivityState::Normal;
    const bool isLocked = Profile<RestaurantProfile>()->LevelId < _row->ActivityUnlockingCondition;
    return isLocked ? ActivityState::Locked : ActivityState::Unopened;
}

void CompActivityItem::RefreshUI() {
    // Has to come before State: on a new day it refills LeftTimes, and a card that said NoChance
    // turns Normal.
    _profile->CheckEvent();
    const ActivityState state = State();
    const bool isOpen = state == ActivityState::Normal || state == ActivityState::NoChance;
    const bool hasEnd = isOpen && !_profile->IsLoop();
    // The pages of EventState bear the names of the enum's values, so renaming one means renaming
    // the other. The same goes for DailyLimit on the button.
    SelectPage("EventState", EnumName(state));
    SelectPage("TitleType", hasEnd ? "TitleAndCountDown" : "Title");
    // The event's own clock, local or UTC, which its start and end are given in too; another clock
    // would shift the countdown by the time zone.
    const DateTime now = _profile->Now();
    if (hasEnd) Need("LeftTime")->SetText(Countdown("EVENT_TIPS_ENDS_IN", _profile->GetEndDateTime() - now));
    if (state == ActivityState::Unopened)
        Need("UnopenedReason")->SetText(Countdown("EVENT_TIPS_OPEN_IN", _profile->GetStartDateTime() - now));
    if (state == ActivityState::Locked) {
        const auto& levels = Config<LevelConfig>();
        const int level = _row->ActivityUnlockingCondition;
        Need("UnopenedReason")
            ->SetText(StringUtils::GetLocalizedString(
                "TIPS_LEVEL_LOCKED", Config<RestaurantConfig>().GetNameByRegionId(levels.GetRegionById(level)),
                levels.GetRegionLvlById(level)));
    }
    Need("LeftChance")
        ->SetText(Format("{0} {1}/{2}", StringUtils::GetLocalizedString("EVENT_TIPS_LEFT_CHANCE"), _profile->LeftTimes,
                         _row->DailyLimit));
    if (isOpen) {
        auto play = Need<UIComponent>("BtnPlay");
        play->SelectPage("DailyLimit", EnumName(state));
        Handle<UIText> price = play->Need<UIText>("CostText");
        price->SetText(std::to_string(_row->SpendGems));
        TextFieldUitls::SetEnoughStyleText(price, _row->SpendGems);
    }
    if (_redPoint) _redPoint->Notify();
}

// What it shows may be a second old.
void CompActivityItem::ClickPlayButton() {
    RefreshUI();
    // Read once for both tests. BuyTicket raises LeftTimes and starts the run itself, so asking
    // again after it could start the run twice.
    const ActivityState state = State();
    if (state == ActivityState::NoChance) BuyTicket().Detach();
    if (state == ActivityState::Normal) StartChallenge();
}

// The payment buys a chance, which stays should the run not begin.
Task<> CompActivityItem::BuyTicket() {
    if (!HasGemsOrOpensShop(_row->SpendGems)) co_return;
    // Lives until the coroutine ends, so it also covers the wait for the payment and the flying
    // gems.
    TouchHold hold;
    // Both lambdas hold the event itself and not the card, so they don't need the card to outlive
    // the payment. IsOffered repeats the conditions of NoChance: open, and no chance left.
    auto bought = Sell({.Price = _row->SpendGems,
                        .Reason = {ActivityCenterWindow::ClassViewName, _row->Id, 1},
                        .IsOffered = [event = _profile] { return event->IsActivated() && event->LeftTimes < 1; },
                        .Mark =
                            [event = _profile] {
                                // From 0 to 1 as a rule. It is saved right here, before the
                                // animation and the change of scene.
                                ++event->LeftTimes;
                                Profile<AmusementParkProfile>()->SaveToCache();
                            }});
    if (!bought) co_return;
    co_await FlyMoney(CurrencyConfig::Gem, _purse, Need<UIComponent>("BtnPlay")->Need("Currency"));
    StartChallenge();
}

void CompActivityItem::StartChallenge() {
    const LevelType type = AmusementParkConfig::GetLevelTypeByEventId(_row->Id);
    // The choice has to stand before the scene changes. No chance is taken off here;
    // CostLeftTimeByEventId of the profile does that.
    ChosenLevel().LevelType = type;
    if (type == LevelType::DeliveryChallenge) Did(Deed::PlayedDelivery);
    if (type == LevelType::HungerChallenge) Did(Deed::PlayedHunger);
    GoToScene(SharedConsts::SceneNameGameScene);
}

void CompActivityItem::CheckGuide() {
    // The guide points at the countdown, so it waits for the page that RefreshUI selects only for
    // an open event with an end.
    if (Controller("TitleType")->Page() == "TitleAndCountDown")
        Guides().CheckGuideTrigger<TriggerGuideType::FirstInPanel>({ActivityCenterWindow::ClassViewName}, {},
                                                                   Need("LeftTime"));
}

void CompRewardItem::Initialize(const Reward& reward) {
    auto icon = Need<CommonRewardIconItem>("CompRewardIcon");
    icon->InitUI(Need<UIText>("CountText"));
    icon->SetData(reward.Id).Detach();
}

}  // namespace Game
