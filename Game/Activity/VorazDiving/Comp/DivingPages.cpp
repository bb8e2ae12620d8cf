/*
 * Drives the pages of the dive: start, game, octopus, claim and help. A page is filled first, then
 * shown by its transition, and reports the player's choice through the callbacks given to Init.
 * The start and octopus pages share a price button, which decides between free, advert, gems and
 * shop, and both set its price again when currency comes in. Amounts and levels are read from the
 * profile, which the pages here don't change themselves.
 */
#include "Game/Activity/VorazDiving/Comp/DivingPages.h"

#include "Engine/Toolkit/UIGraph.h"
#include "Engine/Toolkit/UITransition.h"
#include "Game/Activity/VorazDiving/Comp/DivingBars.h"
#include "Game/Activity/VorazDiving/Comp/DivingLids.h"
#include "Game/Activity/VorazDiving/Comp/DivingRewards.h"
#include "Game/Activity/VorazDiving/Comp/DivingSea.h"
#include "Game/Activity/VorazDiving/VorazDivingProfile.h"
#include "Game/Ads/AdsProvider.h"
#include "Game/Audio/SEManager.h"
#include "Game/Common/Animation/SkeletalAnimation.h"
#include "Game/Common/Message/MessageManager.h"
#include "Game/Common/Persistence/GameSave.h"
#include "Game/Common/RewardTips/CommonRewardTip.h"
#include "Game/Common/UI/UITouchController.h"
#include "Game/Common/UI/UIWindowHelper.h"
#include "Game/Common/Utilities/StringUtils.h"
#include "Game/UserData/CurrencyDisplayMessages.h"
#include "Game/UserData/CurrencyProfile.h"

namespace Game {

UI_CLASS(DivingPriceButton);
UI_CLASS(VorazDivingUICompStart);
UI_CLASS(VorazDivingUICompGame);
UI_CLASS(VorazDivingUICompOctopus);
UI_CLASS(VorazDivingUICompClaimRewards);
UI_CLASS(VorazDivingUICompHelp);

Task<> DivingPage::Show() {
    // Lives in the coroutine, so touch stays off until the transition has ended.
    TouchHold hold;
    SetVisible(true);
    co_await Transition("Show").PlayToEnd();
}

Task<> DivingPage::Hide() {
    TouchHold hold;
    co_await Transition("Hide").PlayToEnd();
    // Hidden only after the transition, or nothing of it would be seen.
    SetVisible(false);
}

// The price

static constexpr AdPlacement Placement = AdPlacement::VorazDivingFreePlay;

// The order of the checks is the order of preference. With a price and priceOfAdvert of 100, a
// ready advert wins even if the player has the gems. Without an advert, 100 gems are enough and 99
// are too few.
static DivingPriceButton::Offer OfferFor(int price, int priceOfAdvert) {
    using enum DivingPriceButton::Offer;
    if (price <= 0) return Free;
    if (price == priceOfAdvert && AdsProvider::Instance().IsRewardedAdReady(Placement)) return Movie;
    return Profile<CurrencyProfile>()->GetCurrencyNumById(CurrencyConfig::Gem) < price ? GemLess : Gem;
}

DivingPriceButton::Offer DivingPriceButton::SetPrice(int price, int priceOfAdvert, const Accept& accept) {
    const Offer offer = OfferFor(price, priceOfAdvert);
    if (offer == Offer::Movie) AdsProvider::TellOffered(Placement);
    // The offer's number picks the page, so the order of the enum must match the pages of
    // button_status.
    SelectPage("button_status", static_cast<int>(offer));
    Need("text_gem")->SetText(std::to_string(price));
    // The click acts on the offer as it was when the price was set, so it does what the button
    // shows. When gems or price change, SetPrice has to be called again.
    OnClick.Set(*this, [this, offer, accept](UIEvent&) {
        switch (offer) {
            case Offer::Free: accept(false); break;
            case Offer::Movie:
                // The button may be gone when the advert ends, so its handle is checked before
                // going on. The argument false means that no gems are to be taken.
                AdsProvider::Instance().ShowRewardedAd(Placement, [self = Handle<UIObject>(this), accept] {
                    if (self) accept(false);
                });
                break;
            case Offer::Gem: accept(true); break;
            // The dive doesn't go on from here; the player has to press again after the price was
            // refreshed.
            case Offer::GemLess: UIWindowHelper::OpenShopWindow().Detach(); break;
        }
    });
    return offer;
}

// What was paid here still flies while the old price stands.
static void RefreshWithGems(UIComponent* page, Callback refresh) {
    Messages().RegisterMessage(MessageKey::UserResources_CurrencyChange, LifeId(*page),
                               [page, refresh](CurrencyType, int change, bool) {
                                   // A change of -100 is a payment and leaves the page as it is;
                                   // +50 refreshes it. Hidden pages are skipped, as their Show
                                   // refreshes them anyway. The kind of currency isn't looked at.
                                   if (page->IsVisible() && change > 0) refresh();
                               });
}

// Above the sea

Task<> VorazDivingUICompStart::Init(Handle<VorazDivingProfile> profile, DivingPriceButton::Accept dive) {
    // Profile and callback are stored before the message is registered, because Refresh needs both
    // and may be called while the card still loads.
    _profile = profile;
    _dive = std::move(dive);
    RefreshWithGems(this, [this] { Refresh(); });
    _card = co_await PutInSea("Card", Need<UIGraph>("Card"));
}

void VorazDivingUICompStart::Refresh() {
    using enum DivingPriceButton::Offer;
    // Only a price equal to that of the day's first play can be replaced by an advert.
    const auto offer = Button()->SetPrice(_profile->GetPlayConsume(), _profile->FirstPlayInDayConsume, _dive);
    const bool isOver = _profile->IsOver();
    Button()->SetVisible(!isOver);
    // Stands in only for missing gems, and never once the event is over.
    Need("Alt")->SetVisible(offer == GemLess && !isOver);
    const char* line = offer == Free || offer == Movie ? "EVENT_DIVING_FIRST_FREE_PLAY" : "EVENT_DIVING_FAIL_TIPS";
    Need("Dialogue")->SetText(StringUtils::GetLocalizedString(isOver ? "EVENT_DIVING_OVER" : line));
}

Task<> VorazDivingUICompStart::Show() {
    // Price and text are brought up to date before the page becomes visible.
    Refresh();
    if (_card) _card->PlaySkeletonAnim("work", false, "idle", true);
    return DivingPage::Show();
}

// The dive

Handle<VorazDivingUICompBoxGroup> VorazDivingUICompGame::Chests() const {
    return Need<VorazDivingUICompBoxGroup>("Chests");
}
Handle<VorazDivingUICompRewardContainer> VorazDivingUICompGame::Found() const {
    return Need<VorazDivingUICompRewardContainer>("RewardContainer");
}
Handle<VorazDivingUICompLevelList> VorazDivingUICompGame::LevelBar() const {
    return Need<VorazDivingUICompLevelList>("LevelBar");
}
Handle<VorazDivingUICompShell> VorazDivingUICompGame::Shell() const {
    return Need<VorazDivingUICompShell>("Shell");
}

Task<> VorazDivingUICompGame::Init(Handle<VorazDivingProfile> profile,
                                   std::function<void(Handle<VorazDivingUICompBox>)> open, Callback collect) {
    _profile = profile;
    Shell()->Init(profile->FinalRewards);
    LevelBar()->OnClick.Set(*this, [this](UIEvent&) { ShowPrizes(); });
    Need("RewardContainer/ButtonCollect")->OnClick.Set(*this, [collect](UIEvent&) { collect(); });
    // The level bar and the chests load side by side, and the page is ready when both are.
    return All({LevelBar()->Init(profile), Chests()->InitChest(std::move(open))});
}

void VorazDivingUICompGame::SetLevel(int level) {
    // Whole division gives the phase. If a phase had 5 levels, level 7 would lie in phase 1.
    Chests()->ResetChests(level / Dive::LevelsOfPhase);
    LevelBar()->SetLevel(level);
    // A remainder of 0 marks the first level of a phase, where the possible prizes are shown
    // unasked. ShowPrizes reads the level from the profile and not from the argument, so the
    // profile must have moved on before SetLevel is called.
    if (level % Dive::LevelsOfPhase == 0) ShowPrizes();
    // Shown only at the deepest level, and not at level 0 even if that is the only one.
    Need("Report")->SetVisible(level > 0 && level == _profile->MaxLevel());
}

void VorazDivingUICompGame::ShowPrizes() {
    Need<CommonRewardTip>("RewardTip")->Show(_profile->GetRewardsByLevel(_profile->Dive.CurLevel));
}

Task<> VorazDivingUICompGame::ChestIn() {
    // The chests must be visible before their transition plays, or they would arrive unseen.
    Chests()->SetVisible(true);
    return Transition("ChestIn").PlayToEnd();
}

Task<> VorazDivingUICompGame::ChestOut() {
    return Transition("ChestOut").PlayToEnd();
}

Task<> VorazDivingUICompGame::ShowPhase() {
    return Transition("NextPhase").PlayToEnd();
}

// At the octopus

Handle<DivingRewardRows> VorazDivingUICompOctopus::Rows() const {
    return Need<DivingRewardRows>("Rows");
}

Task<> VorazDivingUICompOctopus::Init(Handle<VorazDivingProfile> profile, DivingPriceButton::Accept goOn,
                                      Callback quit) {
    _profile = profile;
    _goOn = std::move(goOn);
    Need("Quit")->OnClick.Set(*this, [quit](UIEvent&) { quit(); });
    // Registered after profile and callback are set, as an incoming payment may refresh the page
    // before the octopus has loaded.
    RefreshWithGems(this, [this] { Refresh(); });
    _octopus = co_await PutInSea("Octopus", Need<UIGraph>("Octopus"));
}

void VorazDivingUICompOctopus::Refresh() {
    const auto offer = Button()->SetPrice(_profile->GetOctopusConsume(), _profile->FirstPlayInDayConsume, _goOn);
    Need("Alt")->SetVisible(offer == DivingPriceButton::Offer::GemLess);
}

Task<> VorazDivingUICompOctopus::Show() {
    Refresh();
    PlaySound(SoundEffect::VorazDiving_OctopusPanel);
    // The entrance isn't awaited, so it runs along with the page's own transition.
    if (_octopus) _octopus->PlaySkeletonAnim("in", false, "idle", true);
    return DivingPage::Show();
}

Task<> VorazDivingUICompOctopus::Hide() {
    // The base class takes its hold only when its own part begins. This one also covers the
    // octopus leaving, when the buttons would otherwise still answer.
    TouchHold hold;
    co_await PlayAndWait(_octopus, "out2");
    co_await DivingPage::Hide();
}

// The way up

Handle<DivingRewardRows> VorazDivingUICompClaimRewards::Rows() const {
    return Need<DivingRewardRows>("Rows");
}

void VorazDivingUICompClaimRewards::Init(Callback goOn, Callback quit) {
    Need("BtnContinuePlay")->OnClick.Set(*this, [goOn](UIEvent&) { goOn(); });
    Need("BtnQuit")->OnClick.Set(*this, [quit](UIEvent&) { quit(); });
}

Task<> VorazDivingUICompClaimRewards::Show() {
    // The rows are counted here, so they must be filled before the page is shown.
    Need("Nothing")->SetVisible(Rows()->ChildCount() == 0);
    return DivingPage::Show();
}

// How it works

Task<> VorazDivingUICompHelp::Init(Handle<VorazDivingProfile> profile, Callback touch) {
    Need("TouchPad")->OnClick.Set(*this, [touch](UIEvent&) { touch(); });
    Need<VorazDivingUICompShell>("Shell")->Init(profile->FinalRewards);
    // One after the other: the octopus is requested only once the chest is in place, and the page
    // is ready after both.
    co_await PutInSea("Chest", Need<UIGraph>("Chest"), 90);
    co_await PutInSea("Octopus", Need<UIGraph>("Octopus"), 30);
}

}  // namespace Game
