/*
 * Draws one day and one box of the sign-in window and turns taps into messages. Neither part
 * grants anything or changes the profile: a tap on today's present or on a box that is ready sends
 * DailySignWindow_Close, and the receiver does the rest. The boxes read their state from
 * DailySignProfile, while a day is told its look by the caller.
 */
#include "Game/Activity/DailySign/DailySignItem.h"

#include "Engine/Core/Log.h"
#include "Engine/Data/Format.h"
#include "Engine/Toolkit/UIHolder.h"
#include "Engine/Toolkit/UIPackage.h"
#include "Engine/Toolkit/UIText.h"
#include "Engine/Toolkit/UITransition.h"
#include "Game/Activity/DailySign/DailySignConfig.h"
#include "Game/Activity/DailySign/DailySignMessages.h"
#include "Game/Activity/DailySign/DailySignProfile.h"
#include "Game/Common/CommonRewardUI/CommonRewardIconItem.h"
#include "Game/Common/DataConfiguration/GameConfig.h"
#include "Game/Common/Message/MessageManager.h"
#include "Game/Common/Persistence/GameSave.h"
#include "Game/Common/Prop/RewardBundleConfig.h"
#include "Game/Common/RewardTips/CommonRewardTip.h"
#include "Game/Common/Utilities/StringUtils.h"
#include "Game/UserData/CurrencyConfig.h"

namespace Game {

UI_CLASS(DailySignItem);
UI_CLASS(DailySignBox);

void DailySignItem::Refresh(int index, const Reward& reward, Look look) {
    Need("DayTxt")->SetText(StringUtils::GetLocalizedString("RENOVATION_DAY", index + 1));
    auto icon = Need<CommonRewardIconItem>("CompRewardIcon");
    icon->InitUI(Need<UIText>("Count"));
    const bool isCoins = reward.Id == CurrencyConfig::Gold;  // how many is drawn on the day itself
    // DrawDay stores a day of coins with amount 0, so the icon gets the coin of the highest
    // unlocked city and -1 in place of a count.
    icon->SetData(isCoins ? Config<CurrencyConfig>().MaxUnlockedCityCoin() : reward.Id, isCoins ? -1 : reward.Amount)
        .Detach();
    OnClick.Set(this, [this] {
        // Claiming first makes the item untouchable, so a second tap can't send the message again.
        SetClaim();
        Messages().DispatchMessage(MessageKey::DailySignWindow_Close);
    });
    Show(look);
    // The index counts from 0, so index 6 is day 7, the last of the week.
    const bool isLast = index + 1 == DailySignConfig::DaysOfWeek;
    const char* glow = look != Look::Today ? "tongyongguangxiao1" : isLast ? "Qiandao" : "bestvalueloop2";
    UIHolder::Put(Format("Assets/Game/Effects/Effect_UI_{0}.prefab", glow), Need("EffRoot")).Detach();
}

void DailySignItem::Show(Look look) {
    SelectPage("ShowType", static_cast<int>(look));
    SetTouchable(look == Look::Today);
    UITransition& spring = Transition("Spring");
    look == Look::Today ? spring.Play({}, -1) : spring.Stop();
}

void DailySignItem::SetGetState() {
    Transition("Get").Play();
}

void DailySignBox::Refresh(int index) {
    // Index 0 is the box of day 7, index 3 the box of day 28.
    const int day = DailySignProfile::DaysForBox * (index + 1), bundle = DailySignProfile::BoxBundle(index + 1);
    const RewardBundleEntry* contents = Config<RewardBundleConfig>().QueryById(bundle);
    if (!contents) return Log::Error(Format("RewardBundleConfig has no row {0}, for day {1}", bundle, day));
    Handle<DailySignProfile> profile = Profile<DailySignProfile>();
    auto box = Need<UIButton>("BtnBox");
    // Boxes are opened in order, so one number tells the state of them all: with 14, the boxes of
    // days 7 and 14 are open, those of 21 and 28 closed.
    const bool isOpen = profile->GetSignBoxDay() >= day;
    box->SelectPage("IsGet", isOpen ? 1 : 0);
    box->SetTouchable(!isOpen);
    box->Need("Text")->SetText(std::to_string(day));
    box->Need("GiftImg")->SetIcon(Format("ui://CommonResIconPackage/gift_{0}", index + 1));
    box->Need("GetImg")->SetIcon(Format("ui://CommonResIconPackage/gift_open_{0}", index + 1));
    box->OnClick.Set(this, [this, day] { OnBtnBox(day); });
    Need<CommonRewardTip>("CompRewardTip")->Initialized(contents->BundledRewards);
    if (profile->CanGetBox(day)) Bounce();
}

void DailySignBox::Bounce() {
    Transition("ScaleBox").Play({}, -1);
}

void DailySignBox::SetBoxOpen() {
    // Ends the endless bounce that Refresh started when the box became ready.
    Transition("ScaleBox").Stop();
    Need<UIButton>("BtnBox")->SelectPage("IsGet", 1);
}

void DailySignBox::OnBtnBox(int day) {
    // A box that isn't ready yet shows what is in it instead of opening.
    if (!Profile<DailySignProfile>()->CanGetBox(day)) return Need<CommonRewardTip>("CompRewardTip")->Show();
    Messages().DispatchMessage(MessageKey::DailySignWindow_Close);
}

}  // namespace Game
