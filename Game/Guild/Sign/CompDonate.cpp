/*
 * Two panels for donations, one for gems or coins and one for boosters. The first describes its
 * donation as a Sale and leaves the trade to Sell; the second checks, takes, counts and grants in
 * DonateSelection. Both learn from CountLeftOf how many donations the day still allows. When a
 * donation is done they hand its rewards, with the icons where the animation begins, to the
 * callback that Initialize was given.
 */
#include "Game/Guild/Sign/CompDonate.h"

#include "Engine/Data/Format.h"
#include "Engine/Toolkit/UIList.h"
#include "Engine/Toolkit/UIText.h"
#include "Game/Common/CommonRewardUI/CommonRewardIconItem.h"
#include "Game/Common/CommonRewardUI/Sale.h"
#include "Game/Common/DataConfiguration/GameConfig.h"
#include "Game/Common/Message/MessageManager.h"
#include "Game/Common/Persistence/GameSave.h"
#include "Game/Common/Prop/Boosters.h"
#include "Game/Common/Prop/ConsumablesConfig.h"
#include "Game/Common/Prop/ConsumablesProfile.h"
#include "Game/Common/Prop/RewardHelper.h"
#include "Game/Common/UI/UIWindowHelper.h"
#include "Game/Common/Utilities/StringUtils.h"
#include "Game/Guild/GuildConfig.h"
#include "Game/Server/NetworkHelper.h"
#include "Game/UserData/CurrencyDisplayMessages.h"

namespace Game {

UI_CLASS(CompCurrencyDonate);
UI_CLASS(CompPropsDonate);

using StringUtils::GetLocalizedString;
using StringUtils::GetLocalizedText;

static constexpr const char* Channel = "GuildDonateWindow";

// Days may change while the window is open.
static int CountLeftOf(GuildDonateType type) {
    Handle<GuildInformationProfile> guild = Profile<GuildInformationProfile>();
    // Must come before the counts are read, or yesterday's donations would be taken off today's
    // limit. With a limit of 3 and one donation made, 2 are left. The result drops below 0 if the
    // limit is lower than what was given, so callers compare with 0 or 1 instead of testing for
    // equality.
    guild->CheckResetDonateTimes();
    const GuildConfig& rules = Config<GuildConfig>();
    switch (type) {
        case GuildDonateType::Gem: return rules.DonateLimitByGem - guild->DonateTimesOfGems;
        case GuildDonateType::Coins: return rules.DonateLimitByGold - guild->DonateTimesOfCoins;
        default: return rules.DonateLimitByProps - guild->DonateTimesOfProps;
    }
}
static void CountDonation(GuildDonateType type) {
    Profile<GuildInformationProfile>()->CompleteDonateByType(type);
}
static std::vector<Reward> Goods(int experience, int coins) {
    return {{Boosters::GuildExperience, experience},
            {Config<CurrencyConfig>().GetCurrencyIdByType(CurrencyType::GuildCoin), coins}};
}

// Gems and coins

Sale CompCurrencyDonate::Offer() const {
    const GuildConfig& rules = Config<GuildConfig>();
    const bool isGem = _type == GuildDonateType::Gem;
    // The lambdas copy the type and don't hold the panel, so the sale doesn't depend on how long
    // the panel lives. IsOffered counts when it is called, not when the sale is built.
    return {.CurrencyId = isGem ? CurrencyConfig::Gem : Config<CurrencyConfig>().CurrentCityCoin(),
            .Price = isGem ? rules.DonateCostByGem : rules.DonateCostByGold,
            .Reason = {"CurrencyDonate"},
            .Goods = isGem ? Goods(rules.DonateGetExpByGem, rules.DonateGetCoinByGem)
                           : Goods(rules.DonateGetExpByGold, rules.DonateGetCoinByGold),
            .Channel = Channel,
            .IsOffered = [type = _type] { return CountLeftOf(type) > 0; },
            .Mark = [type = _type] { CountDonation(type); }};
}

void CompCurrencyDonate::Initialize(GuildDonateType type, Paid paid) {
    // Set before Offer is called, which reads it to choose price and goods.
    _type = type;
    _paid = std::move(paid);
    const bool isGem = type == GuildDonateType::Gem;
    const Sale offer = Offer();
    Need("DonateTypeText")
        ->SetText(GetLocalizedText(isGem ? "GUILD_TITLE_GUILD_GEM_DONATE" : "GUILD_TITLE_GUILD_COIN_DONATE"));
    auto list = Need<UIList>("RewardList");
    list->ReturnAll();
    for (const Reward& reward : offer.Goods) {
        auto row = list->AddItem().As<UIComponent>();
        auto icon = row->Need<CommonRewardIconItem>("CompRewardIcon");
        icon->InitUI(row->Need<UIText>("CountText"));
        icon->SetData(reward.Id, RewardHelper::GetDisplayAmount(reward)).Detach();
    }
    auto button = Need("DonateBtn");
    button->SetIcon(Format("ui://CommonResIconPackage/icon_{0}", offer.CurrencyId));
    button->OnClick.Set(this, [this] { Donate(); });
    // The purse can also change outside this panel, and the price's colour depends on it.
    Messages().RegisterMessage(MessageKey::UserResources_CurrencyChange, this,
                               [this](CurrencyType, int, bool) { Refresh(); });
    if (isGem || offer.IsOffered())
        Profile<CurrencyProfile>()->CheckCurrencyNumById(offer.CurrencyId, offer.Price, true);
    Refresh();
}

void CompCurrencyDonate::Donate() {
    if (NetworkHelper::TellIfOffline()) return;  // the guild wouldn't hear of it
    const Sale offer = Offer();
    // Without rewards the callback isn't called, so nothing is animated. One offer serves both the
    // sale and the callback, so the currency shown is the one that was paid.
    if (auto rewards = Sell(offer)) _paid(offer.CurrencyId, std::move(*rewards), Need("DonateBtn/icon"));
    Refresh();
}

void CompCurrencyDonate::Refresh() {
    const Sale offer = Offer();
    const int left = CountLeftOf(_type);
    Need("PropDonateTimes")->SetText(GetLocalizedString("GUILD_DONATE_REMAINING_TIMES", left));
    auto button = Need<UIComponent>("DonateBtn");
    // Too little money changes only the colours; the button depends on the count alone. At a price
    // of 50 with 30 in the purse and 2 donations left, the price turns reddish and the button can
    // still be clicked. With none left it is disabled, however full the purse is.
    const bool isEnough = Profile<CurrencyProfile>()->CheckCurrencyNumById(offer.CurrencyId, offer.Price);
    auto price = button->Need<UIText>("title");
    price->SetText(std::to_string(offer.Price));
    price->SetTint(isEnough ? "#fff9f3" : "#ff9c8a");
    UITextEdge edge = price->Edge();
    edge.OutlineTint = edge.ShadowTint = *ReadHtmlColor(isEnough ? "#348116" : "#7e2c2c");
    price->SetEdge(edge);
    button->SetEnabled(left > 0);
}

// Boosters

void CompPropsDonate::Initialize(Given given) {
    _given = std::move(given);
    Need("DonateTypeText")->SetText(GetLocalizedText("GUILD_TITLE_GUILD_ITEM_DONATE"));
    Need("DonateBtn")->SetText(GetLocalizedString("GUILD_DONATE_SO_MANY", Config<GuildConfig>().DonateCostByProps));
    Need("DonateBtn")->OnClick.Set(this, [this] { DonateSelection(); });
    // Comes before the limit text, because the list selects its first booster and DonateBtn stays
    // disabled without a selection.
    LoadPropsList();
    UpdateDonateLimitText();
}

void CompPropsDonate::LoadPropsList() {
    const auto items = Config<ConsumablesConfig>().GetUnlockedAndDonatable();
    SelectPage("State", items.empty() ? "Empty" : "List");
    // Nothing gets selected then, so in a new panel DonateBtn stays disabled.
    if (items.empty()) return;
    auto list = Need<UIList>("PropsList/PropsList");
    list->RemoveAll(true);
    for (const ConsumablesEntry* item : items) {
        auto button = list->AddItem().As<UIComponent>();
        button->Need<CommonRewardIconItem>("CompRewardIcon")->SetData(item->Id).Detach();
        ShowCount(*item, button);
        // The pointer leads to the configuration's entry, which must outlive the button, as
        // _selected keeps it too.
        button->OnClick.Set(this, [this, item, row = Handle<UIComponent>(button)] { OnSelectProps(*item, row); });
    }
    // Selects the first booster through its own click handler, which is why the handlers are set
    // before. The list isn't empty here, so there is a first child.
    list->ChildAt(0)->FireClick();
}

void CompPropsDonate::ShowCount(const ConsumablesEntry& item, const Handle<UIComponent>& button) {
    const int count = Profile<ConsumablesProfile>()->GetCount(item.Id);
    button->SetText(std::to_string(count));
    // With a cost of 2, a count of 1 shows "No", yet the booster can still be selected.
    button->SelectPage("Enough", count >= Config<GuildConfig>().DonateCostByProps ? "Yes" : "No");
}

void CompPropsDonate::OnSelectProps(const ConsumablesEntry& item, const Handle<UIComponent>& button) {
    // Entry and button change together: later updates write the entry's count on this button, and
    // the animation starts from it.
    _selected = &item;
    _button = button;
    ShowCount(item, button);
    for (const Reward& gain : Goods(item.DonateForGuilldXp, item.DonateForGuilldCoins)) {
        // Told apart by id, not by order: experience goes to ExpReward, the guild's coins to
        // CurrencyReward.
        auto place = Need<UIComponent>(gain.Id == Boosters::GuildExperience ? "ExpReward" : "CurrencyReward");
        auto icon = place->Need<CommonRewardIconItem>("CompRewardIcon");
        icon->InitUI(place->Need<UIText>("CountText"));
        icon->SetData(gain).Detach();
    }
}

void CompPropsDonate::UpdateDonateLimitText() {
    const int left = CountLeftOf(GuildDonateType::Props);
    Need("PropDonateTimes")->SetText(GetLocalizedString("GUILD_DONATE_REMAINING_TIMES", left));
    // Whether there are enough boosters isn't asked here; DonateSelection answers that with a tip.
    Need("DonateBtn")->SetEnabled(left > 0 && _selected);
    if (_selected) ShowCount(*_selected, _button);
}

void CompPropsDonate::DonateSelection() {
    const int price = Config<GuildConfig>().DonateCostByProps;
    // Asked again although the button is disabled at 0, because the count may have changed since
    // it was last shown. In that case the panel is only brought up to date.
    if (!_selected || CountLeftOf(GuildDonateType::Props) < 1) return UpdateDonateLimitText();
    if (Profile<ConsumablesProfile>()->GetCount(_selected->Id) < price)
        return UIWindowHelper::ShowTips(GetLocalizedString("GUILD_DONATE_TOO_FEW", price));
    // The last check before something is taken, so each early return leaves boosters and count as
    // they were.
    if (NetworkHelper::TellIfOffline()) return;
    // Taking, counting and granting follow each other without a wait, so no second click can come
    // between them.
    Profile<ConsumablesProfile>()->ReduceConsumable(_selected->Id, price);
    CountDonation(GuildDonateType::Props);
    Granted rewards =
        RewardHelper::Grant(Goods(_selected->DonateForGuilldXp, _selected->DonateForGuilldCoins), Channel);
    // Count and limit are right before the callback starts its animation.
    UpdateDonateLimitText();
    _given(_selected->Id, std::move(rewards), _button->Need("CompRewardIcon"),
           {.Coins = Need("CurrencyReward/CompRewardIcon"), .Experience = Need("ExpReward/CompRewardIcon")});
}

}  // namespace Game
