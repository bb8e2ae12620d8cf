/*
 * Shows the guild's check-in: the top part has the counts, the progress bar with its gifts and the
 * countdown, and an item stands for one way to check in. Initialize fills either of them from a
 * TeamCheckin and may be called again, since it first drops the old gifts and timers. An item
 * doesn't check in by itself but sends a message when its button is clicked. AddProgress and
 * SetStageClaimed change what is seen and leave the stored state to the next Initialize.
 */
#include "Game/Guild/Sign/CompCheckIn.h"

#include <algorithm>

#include "Engine/Data/Format.h"
#include "Engine/Toolkit/UIList.h"
#include "Engine/Toolkit/UILoader.h"
#include "Engine/Toolkit/UIPackage.h"
#include "Engine/Toolkit/UIProgressBar.h"
#include "Engine/Toolkit/UIText.h"
#include "Game/Ads/AdPlacement.h"
#include "Game/Ads/AdsProvider.h"
#include "Game/Common/CommonRewardUI/CommonRewardIconItem.h"
#include "Game/Common/Message/MessageManager.h"
#include "Game/Common/Prop/RewardHelper.h"
#include "Game/Common/TimeCore/TimeKit.h"
#include "Game/Common/Utilities/StringUtils.h"
#include "Game/Guild/CompProgressGiftItem.h"
#include "Game/Guild/GuildMessages.h"

namespace Game {

UI_CLASS(CompCheckInTop);
UI_CLASS(CompCheckInItem);

// What all have brought

void CompCheckInTop::Initialize(const TeamCheckin& state, const std::vector<CheckInStageReward>& stages,
                                Callback dayIsOver) {
    _state = state;
    Need("SignNum")->SetText(Format("{0}/{1}", state.CheckinMemberCount, state.TeamSize));
    Need("CheckInNumber")->SetText(std::to_string(state.CheckinPoints));
    ShowGifts(stages);

    constexpr double Grace = 2;  // seconds: the server's clock may be behind
    // With 100 seconds to the reset this is 102. The text takes the grace off again and shows 100,
    // stands at 0 for the last two seconds, and only then dayIsOver is called.
    const double left = static_cast<double>(state.ResetTime - TimeKit::GetServerUnixTime()) + Grace;
    auto show = [time = Need("TimeText")](double seconds) {
        time->SetText(TimeKit::GetLeftTimeText(std::max<int64_t>(0, static_cast<int64_t>(seconds - Grace))));
    };
    show(left);
    Timer::Cancel(_countdown);
    // A state whose reset has already passed starts no timer, so dayIsOver isn't called for it.
    if (left > Grace)
        _countdown =
            Timer::Register(left, std::move(dayIsOver), {.OnUpdate = show, .UsesRealTime = true, .LinkedObject = this});
}

void CompCheckInTop::ShowGifts(const std::vector<CheckInStageReward>& stages) {
    auto box = Need<UIComponent>("GiftsBox");
    for (const auto& gift : _gifts) gift->Dispose();
    _gifts.clear();
    // Starts at 1, so that without stages the bar still has a length, and the division below never
    // meets a 0.
    int highest = 1;
    for (const CheckInStageReward& stage : stages) highest = std::max(highest, stage.Stage);
    auto bar = Need<UIProgressBar>("CheckInProgress");
    bar->SetMax(highest);
    bar->SetValue(_state.CheckinPoints);
    for (const CheckInStageReward& stage : stages) {
        const int index = static_cast<int>(_gifts.size());
        auto gift = UIPackage::Create<CompProgressGiftItem>("ui://GuildWindowPackage/CompGuildSignReward");
        box->Add(gift);
        // Puts the gift's middle at its share of the box, then 19 to the left. Stage 30 of 60 in a
        // box 400 wide, with a gift 80 wide, gives 0.5 * 400 - 40 - 19 = 141.
        const float share = static_cast<float>(stage.Stage) / static_cast<float>(highest);
        gift->SetPosition({share * box->Width() - 0.5f * gift->Width() - 19, -0.38f * gift->Height()});
        gift->Initialize(stage.Stage, index, highest, std::ranges::count(_state.ClaimedStages, stage.Stage) > 0);
        gift->SetGiftState(_state.CheckinPoints, index);
        _gifts.push_back(gift);
    }
}

void CompCheckInTop::AddProgress(int points) {
    constexpr float Seconds = 0.3f;
    // From 12 points, 3 more move the bar to 15 within 0.3 seconds, while the gifts are told of
    // the 15 at once.
    const int value = _state.CheckinPoints + points;
    Need<UIProgressBar>("CheckInProgress")->TweenTo(value, Seconds);
    for (size_t i = 0; i < _gifts.size(); ++i) _gifts[i]->SetGiftState(value, static_cast<int>(i));
}

void CompCheckInTop::SetStageClaimed(int stagePoint) {
    for (const auto& gift : _gifts)
        if (gift->StagePoint == stagePoint) gift->SetGiftClaimed();
}

// A way to bring something

void CompCheckInItem::Initialize(CheckinTypes type, const TeamCheckin& state, int price) {
    struct Way {
        const char *Button, *Title;
    };
    // The order must follow the values of CheckinTypes, which start at 1 here: the value 2 takes
    // row 1 and brings 2 points. A value of 0 would reach outside the table.
    static constexpr Way ways[] = {{"FreeBtn", "GUILD_SIGN_IN_NORMAL_SIGN_IN"},
                                   {"AdsBtn", "GUILD_SIGN_IN_AS_SIGN_IN"},
                                   {"DiamondBtn", "GUILD_SIGN_IN_GEM_SIGN_IN"}};
    const auto page = static_cast<size_t>(type) - 1;
    SelectPage("CheckInType", static_cast<int>(page));
    Need("TitleText")->SetText(StringUtils::GetLocalizedText(ways[page].Title));
    Need("PointsText")->SetText(Format("+{0}", PointsOf(type)));
    Need("DiamondBtn")->SetText(std::to_string(price));

    // Compares pointers, not texts. That works because both sides come from the same table.
    for (const Way& way : ways) Need(way.Button)->SetVisible(state.CanCheckin && way.Button == ways[page].Button);
    // Once the player has checked in, the way he took shows ImageSignedIn and the others show
    // SignedBtn.
    Need("ImageSignedIn")->SetVisible(!state.CanCheckin && state.CheckinType == type);
    Need("SignedBtn")->SetVisible(!state.CanCheckin && state.CheckinType != type);
    Need(ways[page].Button)->OnClick.Set(this, [this, type] {
        Messages().DispatchMessage(MessageKey::GuildSystem_CheckIn, Need<UILoader>("CheckInNumberLoader"), type);
    });
    // Stands before the return, so an item that can no longer be used stops asking for adverts.
    Timer::Cancel(_look);
    if (type != CheckinTypes::CHECKIN_ADS || !state.CanCheckin) return;
    _look =
        Timer::Register(1, [this] { ShowAdvert(); }, {.IsLooped = true, .UsesRealTime = true, .LinkedObject = this});
    // The timer's first tick comes after a second, and until then the button would show an old
    // status.
    ShowAdvert();
}

void CompCheckInItem::ShowAdvert() {
    const bool isReady = AdsProvider::Instance().IsRewardedAdReady(AdPlacement::AdsRewardTime);
    auto button = Need<UIComponent>("AdsBtn");
    button->SelectPage("AdsStatus", isReady ? "CanShow" : "Loading");
    button->SetEnabled(isReady);
}

void CompCheckInItem::ShowRewards(const std::vector<Reward>& rewards) {
    auto list = Need<UIList>("RewardList");
    // Rows from an earlier call go back first, otherwise the new ones would be added to them.
    list->ReturnAll();
    for (const Reward& reward : rewards) {
        auto cell = list->AddItem().As<UIComponent>();
        auto icon = cell->Need<CommonRewardIconItem>("CompRewardIcon");
        icon->InitUI(cell->Need<UIText>("title"));
        icon->SetData(reward.Id, RewardHelper::GetDisplayAmount(reward)).Detach();
    }
}

}  // namespace Game
