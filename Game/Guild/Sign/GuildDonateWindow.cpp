/*
 * Runs the donation window: it connects the three panels, shows the guild's badge, level and
 * experience, and plays what follows a donation. The panels have paid and granted already when
 * they call back, so ShowPaid and ShowGiven only animate. Both play "Drop", throw icons into the
 * pot and let the experience bar grow. After gems or coins a reward window follows, and its
 * closing calls CloseLid; after boosters the guild's coins fly to the purse and CloseLid comes
 * directly.
 */
#include "Game/Guild/GuildDonateWindow.h"

#include <algorithm>

#include "Engine/Toolkit/UIButton.h"
#include "Engine/Toolkit/UIProgressBar.h"
#include "Engine/Toolkit/UITransition.h"
#include "Game/Audio/SEManager.h"
#include "Game/Common/CommonRewardUI/CommonRewardWindow.h"
#include "Game/Common/CommonRewardUI/IconFlyHelper.h"
#include "Game/Common/CommonRewardUI/Sale.h"
#include "Game/Common/DataConfiguration/GameConfig.h"
#include "Game/Common/GameComponent/HUD/CommonCurrencyHudComponent.h"
#include "Game/Common/Message/MessageManager.h"
#include "Game/Common/Prop/Boosters.h"
#include "Game/Common/Prop/RewardHelper.h"
#include "Game/Common/UI/UITouchController.h"
#include "Game/Common/Utilities/StringUtils.h"
#include "Game/Guide/GuideManager.h"
#include "Game/Guild/Find/CompGuildBadge.h"
#include "Game/Guild/GuildConfig.h"
#include "Game/Guild/GuildDataCache.h"
#include "Game/Guild/GuildManager.h"
#include "Game/Guild/GuildMessages.h"
#include "Game/Guild/Sign/GuildPropBubbleTip.h"

namespace Game {

UI_CLASS(GuildDonateWindow);

static int GuildCoin() {
    return Config<CurrencyConfig>().GetCurrencyIdByType(CurrencyType::GuildCoin);
}

Task<> GuildDonateWindow::Initialize() {
    Messages().RegisterMessage(MessageKey::GuildSystem_CloseActiveWindow, this, &GuildDonateWindow::CloseWindow);
    auto base = Content()->Need<UIComponent>("BaseNode");
    CloseWith(Content()->Need<UIButton>("CloseBtn"));
    _purse = Content()->Need<CommonCurrencyHudComponent>("CurrencyHUD");
    _purse->SetData(std::vector<int>{GuildCoin(), CurrencyConfig::Gem, Config<CurrencyConfig>().CurrentCityCoin()},
                    true);
    _bubble = base->Need<GuildPropBubbleTip>("Bubble");
    base->Need("Pot")->OnClick.Set(this, [this] { Explain(); });
    _weeklyGift = base->Need<GuildPropBubbleTip>("WeeklyGift");
    base->Need("Level")->OnClick.Set(this, [this] { ShowWeeklyGift(); });
    // A touch begins before its click, so a tap on the pot first hides an open tip and then shows
    // it again.
    OnTouchBegin.Add(this, [this] {
        for (const auto& tip : {_bubble, _weeklyGift})
            if (tip->IsShown()) tip->HideTip();
    });
    for (const auto& [panel, type] :
         {std::pair("GemDonate", GuildDonateType::Gem), {"CoinsDonate", GuildDonateType::Coins}})
        base->Need<CompCurrencyDonate>(panel)->Initialize(
            type, [this](int currencyId, Granted rewards, const Handle<UIObject>& price) {
                // The panel's callback can't wait, so the animation is started and runs on by
                // itself. Its handles are passed by value because it outlives this call.
                ShowPaid(currencyId, std::move(rewards), price).Detach();
            });
    base->Need<CompPropsDonate>("PropsDonate")
        ->Initialize([this](int itemId, Granted rewards, const Handle<UIObject>& item, CompPropsDonate::Gains gains) {
            ShowGiven(itemId, std::move(rewards), item, std::move(gains)).Detach();
        });
    ShowGuild();
    return {};
}

void GuildDonateWindow::OnShown() {
    Window::OnShown();
    Guides().CheckGuideTrigger<TriggerGuideType::FirstInPanel>({ClassViewName});
}

void GuildDonateWindow::CloseWindow() {
    // The message may arrive while the window is already closing; a second Close is kept out here.
    if (IsClosing()) return;
    Messages().RemoveMessage(this);
    Close();
}

void GuildDonateWindow::ShowGuild() {
    const auto& guild = GuildManager::Instance().GuildMainCache;
    // Without the guild's data, what is shown stays as it is.
    if (!guild || !guild->MyTeamInfo) return;
    const MyTeamProfile& team = *guild->MyTeamInfo;
    Content()->Need("Kitchen/Room/Colour")->SetTint(Config<GuildConfig>().GetLogoColorByIndex(team.Emblem.BgColor));
    auto base = Content()->Need<UIComponent>("BaseNode");
    base->Need<CompGuildBadge>("Pot/GuildBadge")->Initialize(team.Emblem);
    base->Need("GuildLevelValue")->SetText(std::to_string(team.Lv));
    auto bar = base->Need<UIProgressBar>("GuildExpProgress");
    // With 250 of 1000 the bar is a quarter full. If NextLvXp isn't above 0, the experience is its
    // own maximum and 700 of 700 fills the bar; the 1 keeps the maximum from being 0.
    bar->SetMax(team.NextLvXp > 0 ? team.NextLvXp : std::max(1, team.Xp));
    bar->SetValue(team.Xp);
}
void GuildDonateWindow::Explain() {
    _bubble->Init(StringUtils::GetLocalizedText("GUILD_DONATE_EXPLANATION"));
    _bubble->ShowTip();
}

// What the guild's level is good for
void GuildDonateWindow::ShowWeeklyGift() {
    const auto& guild = GuildManager::Instance().GuildMainCache;
    if (!guild || !guild->TeamWeeklyRewards) return;
    _weeklyGift->Init(guild->TeamWeeklyRewards->Rewards);
    _weeklyGift->ShowTip();
}

// What has been paid goes into the pot

Task<> GuildDonateWindow::ThrowIn(Handle<UIObject> from, Value picture) {
    auto pot = Content()->Need<UIComponent>("BaseNode/Pot");
    // The copy in the lambda shares its result with this one. The wait below ends when the last of
    // the three icons lands, while each landing makes its own splash.
    TaskSource<> landed;
    IconFlyHelper::PlayIconFlyingAnim(from, pot->Need("Mouth"),
                                      {.IconData = std::move(picture),
                                       .FlyCount = 3,
                                       .MidpointOffsetPos = {0, -300},
                                       .TweenToScale = 0.6f,
                                       .EveryFlightEndCallBack =
                                           [pot] {
                                               PlaySound(SoundEffect::TapWater);
                                               pot->Transition("Splash").Play();
                                           },
                                       .LastFlightEndCallBack = [landed] { landed.Set(); }});
    co_await std::move(landed).GetTask();
}

void GuildDonateWindow::GrowExperience(const Granted& rewards) {
    auto bar = Content()->Need<UIProgressBar>("BaseNode/GuildExpProgress");
    // Stops at the bar's end: 900 of 1000 with 150 more goes to 1000. What lies beyond a level
    // appears when CloseLid reads the guild again.
    bar->TweenTo(std::min(bar->Max(), bar->Value() + rewards.AmountOf(Boosters::GuildExperience)), 0.4f);
}

// The server has answered by now, and perhaps the guild has a new level.
void GuildDonateWindow::CloseLid() {
    Content()->Transition("Drop").PlayReverse();
    auto level = Content()->Need("BaseNode/GuildLevelValue");
    // The text still holds the level from before the donation. Comparing it with what ShowGuild
    // writes reveals a new level without another field, and when ShowGuild has no data the text
    // stays the same and nothing is played.
    const std::string before = level->Text();
    ShowGuild();
    if (level->Text() == before) return;
    PlaySound(SoundEffect::Upgrade);
    Content()->Transition("Grow").Play();
}

Task<> GuildDonateWindow::ShowPaid(int currencyId, Granted rewards, Handle<UIObject> price) {
    // Lives as long as the coroutine, so touches are held through its waits and released when it
    // returns.
    TouchHold hold;
    co_await Content()->Transition("Drop").PlayToEnd();
    // The money goes from the purse to the price's icon first, and from there into the pot.
    co_await FlyMoney(currencyId, _purse, price);
    co_await ThrowIn(price, currencyId);
    GrowExperience(rewards);
    // The bar needs 0.4 seconds, so it has arrived before the reward window opens.
    co_await Milliseconds(500);
    auto look = std::make_shared<CommonRewardWindowData>();
    look->CurrencyHud = _purse;
    // The reward window's callback may come when this window is gone, so it keeps a handle and
    // tests it.
    look->CloseCallBack = [window = Handle<GuildDonateWindow>(this)] {
        if (window) window->CloseLid();
    };
    co_await RewardHelper::Show(std::move(rewards), std::move(look));
}

Task<> GuildDonateWindow::ShowGiven(int itemId, Granted rewards, Handle<UIObject> from, CompPropsDonate::Gains gains) {
    TouchHold hold;
    co_await Content()->Transition("Drop").PlayToEnd();
    co_await ThrowIn(from, itemId);
    constexpr int Icons = 5;
    TaskSource<> landed;
    // Coins and experience fly at the same time, but only the coins' landing ends the wait below.
    _purse->ChangeDisplayById(GuildCoin(), Icons, gains.Coins, true, true, [landed] { landed.Set(); });
    IconFlyHelper::PlayIconFlyingAnim(gains.Experience, Content()->Need("BaseNode/Level"),
                                      {.FlyCount = Icons, .TweenToScale = 0.6f});
    co_await std::move(landed).GetTask();
    GrowExperience(rewards);
    co_await Milliseconds(500);
    CloseLid();
}

}  // namespace Game
