/*
 * Leads the player through a dive and shows what the profile has decided. _page is the page in
 * view, and TurnTo exchanges it together with the title and Voraz. StartDive leads to the first
 * lids, and from there Pick and Descend alternate until the last lid, the octopus or the player
 * ends it; Surface then goes back to the start page. Steps ask the profile first and animate
 * afterwards, so an animation that is cut short changes no result. A TouchHold keeps taps away
 * while things move.
 */
#include "Game/Activity/VorazDiving/VorazDivingWindow.h"

#include "Engine/Core/Answered.h"
#include "Engine/Core/Random.h"
#include "Engine/Motion/Tween.h"
#include "Engine/Stage/SceneObject.h"
#include "Engine/Toolkit/UIGraph.h"
#include "Engine/Toolkit/UILoader.h"
#include "Engine/Toolkit/UITransition.h"
#include "Game/Activity/VorazDiving/Comp/DivingBars.h"
#include "Game/Activity/VorazDiving/Comp/DivingLids.h"
#include "Game/Activity/VorazDiving/Comp/DivingPages.h"
#include "Game/Activity/VorazDiving/Comp/DivingRewards.h"
#include "Game/Activity/VorazDiving/Comp/DivingSea.h"
#include "Game/Activity/VorazDiving/DivingMessages.h"
#include "Game/Activity/VorazDiving/VorazDivingProfile.h"
#include "Game/Audio/BGMManager.h"
#include "Game/Audio/MusicMessages.h"
#include "Game/Common/Animation/SkeletalAnimation.h"
#include "Game/Common/CommonRewardUI/CommonRewardIconItem.h"
#include "Game/Common/CommonRewardUI/CommonRewardWindow.h"
#include "Game/Common/CommonRewardUI/IconFlyHelper.h"
#include "Game/Common/CommonRewardUI/Sale.h"
#include "Game/Common/GameComponent/HUD/CommonCurrencyHudComponent.h"
#include "Game/Common/Message/MessageManager.h"
#include "Game/Common/Persistence/GameSave.h"
#include "Game/Common/Prop/RewardHelper.h"
#include "Game/Common/UI/UISystem.h"
#include "Game/Common/UI/UITouchController.h"
#include "Game/Common/Utilities/StringUtils.h"
#include "Game/Guide/GuideManager.h"
#include "Game/UserData/CurrencyConfig.h"

namespace Game {

UI_CLASS(VorazDivingWindow);

static Task<> Fly(Handle<UIObject> icon, Handle<UIObject> target, IconFlyConfig flight) {
    // Turns the callback of the last landing into a task that can be awaited. It takes the place
    // of any LastFlightEndCallBack already in the flight.
    return Answered([&](TaskSource<> landed) {
        flight.LastFlightEndCallBack = [landed] { landed.Set(); };
        IconFlyHelper::PlayIconFlyingAnim(icon, target, std::move(flight));
    });
}

// The music holds its breath while a lid moves.
class Hush {
public:
    Hush() { SetMusic(0.1f); }
    ~Hush() { SetMusic(1); }

private:
    static void SetMusic(float volume) {
        // A Hush lives inside coroutines and may end late, when there is no music manager left to
        // ask.
        if (BGMManager::IsPlaced()) BGMManager::Instance()->FadeChangeBaseVolume(volume, 0.2f);
    }
};

// What Voraz does
static constexpr const char *Sinking = "idle1", *Found = "idle2", *Waiting = "idle4", *Frightened = "idle5";

Task<> VorazDivingWindow::Initialize() {
    _profile = Profile<VorazDivingProfile>();
    // The day's count is put right before the pages get the profile.
    _profile->CheckDay();
    _sea = Content()->Need<VorazDivingUICompBg>("Background");
    _title = Content()->Need<VorazDivingUICompTitle>("Title");
    _start = Content()->Need<VorazDivingUICompStart>("Start");
    _game = Content()->Need<VorazDivingUICompGame>("Activity");
    _octopus = Content()->Need<VorazDivingUICompOctopus>("Octopus");
    _claim = Content()->Need<VorazDivingUICompClaimRewards>("Collect");
    _help = Content()->Need<VorazDivingUICompHelp>("Help");

    _gems = Content()->Need<CommonCurrencyHudComponent>("CurrencyHud");
    _gems->SetData(std::vector{CurrencyConfig::Gem});
    _gems->HideAddButton();
    _title->SetY(-_title->Height());
    _title->Init([this] { CloseWindow(); }, [this] { TurnTo(_help).Detach(); });
    _claim->Init([this] { TurnTo(_game).Detach(); }, [this] { TakeUp().Detach(); });
    auto goOn = [this](bool isConsume) { GoOnAfterOctopus(isConsume).Detach(); };
    auto begin = [this](bool isConsume) { StartDive(isConsume).Detach(); };
    auto open = [this](Handle<VorazDivingUICompBox> lid) { Pick(lid).Detach(); };
    return All({InitVoraz(), _sea->Init(), _start->Init(_profile, begin),
                _game->Init(_profile, open, [this] { TurnTo(_claim).Detach(); }),
                _octopus->Init(_profile, goOn, [this] { Surface().Detach(); }),
                _help->Init(_profile, [this] { BackFromHelp().Detach(); })});
}

void VorazDivingWindow::OnShown() {
    UIWindowView::OnShown();
    // The rest runs just once. A second pass would start the music again and add the finds of a
    // dive to the displays a second time.
    if (std::exchange(_hasBegun, true)) {  // it comes back when a window that covered it has closed
        _start->Refresh();
        _octopus->Refresh();
        return;
    }
    BGMSwitcher::FadeOutAndFadeIn(Bgm::VorazDiving);
    Guides().CheckGuideTrigger<TriggerGuideType::FirstInPanel>({ClassViewName});
    if (!_profile->IsDiving()) return TurnTo(_start).Detach();
    // A dive that was under way is rebuilt from the profile without sinking again: finds, darkness
    // and the lids of its level. One that the octopus holds goes on at his page.
    for (const Reward& reward : _profile->Dive.Rewards) AddDisplayReward(reward);
    _sea->SetDepth(_profile->Dive.CurLevel);
    _game->SetLevel(_profile->Dive.CurLevel);
    _game->Chests()->SetVisible(true);
    TurnTo(_profile->Dive.IsHeld ? Handle<DivingPage>(_octopus) : Handle<DivingPage>(_game)).Detach();
}

// The pages

// Voraz is there on each of them but the octopus's, and the title while there is something to close.
Task<> VorazDivingWindow::TurnTo(Handle<DivingPage> page) {
    if (page == _page) co_return;
    TouchHold hold;
    // The new page is entered before the first wait, so whoever asks for _page meanwhile gets the
    // page to come. After Surface there is none to hide.
    if (const Handle<DivingPage> before = std::exchange(_page, page))
        co_await All({before->Hide(), _title->Hide(), VorazMoveOut()});
    std::vector<Task<>> coming{page->Show()};
    if (page == _start || page == _game) coming.push_back(_title->Show());
    if (page != _octopus && page != _help) coming.push_back(VorazMoveIn(page == _claim));
    co_await All(std::move(coming));
}

Task<> VorazDivingWindow::BackFromHelp() {
    // Help opens from the title, which is there on the start and game pages, so whether a dive is
    // under way tells which of them to return to.
    return TurnTo(_profile->IsDiving() ? Handle<DivingPage>(_game) : Handle<DivingPage>(_start));
}

void VorazDivingWindow::CloseWindow() {
    // While a step is running, closing is ignored. Otherwise it leads one page back: from the game
    // to the claim page, from there up with the finds, from the octopus up without them. The
    // window itself closes from the start page.
    if (!UITouchController::IsEnabled()) return;
    if (_page == _game) return TurnTo(_claim).Detach();
    if (_page == _claim) return TakeUp().Detach();
    if (_page == _octopus) return Surface().Detach();
    if (_page == _help) return BackFromHelp().Detach();
    Messages().DispatchMessage(MessageKey::BgMusic_RestoreNormal);
    Close();
}

// Down

Task<> VorazDivingWindow::StartDive(bool isConsume) {
    TouchHold hold;
    // The price is read first, because BeginDive raises PlayCount and GetPlayConsume would then
    // name the price of the next dive.
    const int price = isConsume ? _profile->GetPlayConsume() : 0;
    if (!_profile->BeginDive(isConsume)) {
        _start->Refresh();
        co_return;
    }
    if (price > 0) co_await FlyCoinToConsume(_start->Button()->GemIcon(), price);
    // The lids stay hidden until Descend has set the level and brings them in.
    _game->Chests()->SetVisible(false);
    _game->Shell()->Reset();
    // TurnTo would send the title and Voraz away and fetch them again. Both belong to the start
    // page and the game page alike, so the pages are exchanged by hand.
    _page = _game;
    co_await _start->Hide();
    co_await _game->Show();
    co_await Descend(false);
    Guides().CheckGuideTrigger<TriggerGuideType::CustomCondition>({"VorazDivingFirstPlay"});
}

// The old dishes stay above, and new ones come up to meet him.
Task<> VorazDivingWindow::Descend(bool isNewPhase) {
    _sea->StartScroll();
    _bubbling.Play(SoundEffect::VorazDiving_Diving);
    VorazPlays(Sinking);
    // He sinks while the old dishes leave and the phase is announced; the wait further down makes
    // sure that he is out of the way before the level changes.
    Task<> down = Content()->Transition("VorazDown").PlayToEnd();
    co_await _game->ChestOut();
    if (isNewPhase) co_await _game->ShowPhase();
    co_await down;
    // The profile is already on the new level. The lids change over here, after the old ones have
    // gone and before the new ones come in.
    _game->SetLevel(_profile->Dive.CurLevel);
    VorazPlays(Waiting);
    co_await All({_game->ChestIn(), Content()->Transition("VorazUp").PlayToEnd()});
    // The sea goes on moving until the new dishes have arrived, so they seem to be reached by
    // sinking.
    _sea->EndScroll();
    _bubbling.Stop();
}

Task<> VorazDivingWindow::Pick(Handle<VorazDivingUICompBox> lid) {
    // A lid that is open already, or a tap after the dive has ended, does nothing.
    if (!lid->IsClosed() || !_profile->IsDiving()) co_return;
    TouchHold hold;
    // Find moves the dive on, so the level of this lid is noted before. The table for the other
    // lids and the depth in the messages, which counts from 1, depend on it.
    const int level = _profile->Dive.CurLevel;
    if (_profile->IsMeetOctopus()) {
        _profile->MeetOctopus();
        Messages().DispatchMessage(MessageKey::VorazDiving_Octopus, _profile->EventId, level + 1, _profile->PlayCount,
                                   lid);
        co_await MeetOctopus(lid);
        co_return;
    }
    const Reward reward = _profile->GetRandomReward(level);
    // From here on the find is saved; what follows just shows it.
    const SunkenTreasure treasure = _profile->Find(reward);
    co_await ShowFind(lid, reward, level);
    Messages().DispatchMessage(MessageKey::VorazDiving_NextLevel, _profile->EventId, level + 1, _profile->PlayCount);
    // Find ends the dive at the last lid, so a dive still under way means there is a next level.
    // That level is at least 1 here, and a remainder of 0 means a new phase, as at level 10 or 20.
    if (_profile->IsDiving()) {
        co_await Descend(_profile->Dive.CurLevel % Dive::LevelsOfPhase == 0);
        co_return;
    }
    hold.Release();  // the prizes are tapped away
    co_await ShowTreasure(treasure);
}

// A find

Task<> VorazDivingWindow::ShowFind(Handle<VorazDivingUICompBox> lid, Reward reward, int level) {
    if (_diving) _diving->PlaySkeletonAnim(Found, false, Waiting, true);
    {
        Hush hush;
        co_await lid->Open(reward, true);
    }
    co_await ShowOthers(lid, level);
    Handle<VorazDivingUICompRewardItem> item = lid->Item();
    // The cell has to be in place before the icon sets off. It stays unseen if it is new, until
    // AddDisplayReward fills it after the landing.
    Handle<VorazDivingUICompRewardItem> cell = co_await _game->Found()->ScrollToShowItem(reward.Id);
    co_await Fly(item->ItemIcon(), cell->ItemIcon(),
                 {.IsTweenToTargetSize = true, .OnShowCallBack = [item] { item->SetVisible(false); }});
    AddDisplayReward(reward);
    _canMeetOctopus = true;
}

// Every other lid of the level lifts, too, and under one of them sits he who wasn't met.
Task<> VorazDivingWindow::ShowOthers(Handle<VorazDivingUICompBox> lid, int level) {
    std::vector<Handle<VorazDivingUICompBox>> others = _game->Chests()->Chests();
    // Besides the picked lid this leaves out those that are open already, such as the one the
    // octopus came out of before he was paid.
    std::erase_if(others, [&](const auto& other) { return other == lid || !other->IsClosed(); });
    // Without an octopus the index is -1, which matches no lid.
    const int octopus = _canMeetOctopus ? Random::Shared().Range(0, static_cast<int>(others.size())) : -1;
    std::vector<Task<>> opening;
    for (int i = 0; i < static_cast<int>(others.size()); ++i) {
        const auto& other = others[static_cast<size_t>(i)];
        if (i == octopus)
            opening.push_back(other->OpenOnOctopus(false));
        else
            opening.push_back(other->Open(_profile->GetRandomReward(level), false));
    }
    return All(std::move(opening));
}

void VorazDivingWindow::AddDisplayReward(const Reward& reward) {
    // The strip and the rows of both pages show the same finds. A display added here has to be
    // emptied in ClearFinds too, or the next dive starts with old finds in it.
    _game->Found()->AddReward(reward);
    _claim->Rows()->AddReward(reward);
    _octopus->Rows()->AddReward(reward);
}

void VorazDivingWindow::ClearFinds() {
    _game->Found()->Clear();
    _claim->Rows()->Clear();
    _octopus->Rows()->Clear();
}

// The octopus

Task<> VorazDivingWindow::MeetOctopus(Handle<VorazDivingUICompBox> lid) {
    VorazPlays(Frightened);
    PlaySound(SoundEffect::VorazDiving_Octopus);
    // The octopus comes out of this lid, so it is moved above its neighbours.
    _game->Chests()->MoveToTop(*lid);
    {
        // The block ends the hush when the lid is open, so the music is back before the octopus
        // goes.
        Hush hush;
        co_await lid->OpenOnOctopus(true);
    }
    co_await lid->LetOctopusGo();
    co_await TurnTo(_octopus);
}

Task<> VorazDivingWindow::GoOnAfterOctopus(bool isConsume) {
    TouchHold hold;
    // As in StartDive, the price is read before the profile counts the payment and moves on to the
    // next one.
    const int price = isConsume ? _profile->GetOctopusConsume() : 0;
    if (!_profile->GoOnAfterOctopus(isConsume)) {
        _octopus->Refresh();
        co_return;
    }
    if (price > 0) co_await FlyCoinToConsume(_octopus->Button()->GemIcon(), price);
    // The player returns to the level whose octopus has just been met, so ShowOthers must not put
    // a second one there. The next find allows him again.
    _canMeetOctopus = false;
    co_await TurnTo(_game);
}

// The last lid. All of it is the player's already.

static Task<> ShowUntilClosed(Granted granted, std::string subtitle = {}) {
    // With nothing granted there is no window to close, and the caller goes on at once.
    if (granted.IsEmpty()) return {};
    return Answered([&](TaskSource<> closed) {
        auto look = std::make_shared<CommonRewardWindowData>();
        look->Subtitle = std::move(subtitle);
        look->CloseCallBack = [closed] { closed.Set(); };
        RewardHelper::Show(std::move(granted), std::move(look)).Detach();
    });
}

Task<> VorazDivingWindow::ShowTreasure(SunkenTreasure treasure) {
    TouchHold hold;
    // Two windows follow one another, the event's prize and then the finds. The hold is let go for
    // each of them, so that it can be closed, and taken again for the bubble in between.
    for (const char* done : {"Chests", "Report"}) _game->Need(done)->SetVisible(false);
    PlaySound(SoundEffect::VorazDiving_FinalReward);
    co_await _game->Transition("Completed").PlayToEnd();
    hold.Release();
    co_await ShowUntilClosed(treasure.Final, StringUtils::GetLocalizedString("EVENT_DIVING_ALL_FOUND"));
    hold = TouchHold();
    co_await FillBubble();
    hold.Release();
    co_await ShowUntilClosed(treasure.Found);
    co_await Surface();
}

// What was found on the way gathers in a bubble, and that bursts. A few finds stand for all of them.
Task<> VorazDivingWindow::FillBubble() {
    constexpr size_t MostFlying = 4;
    Handle<SkeletalAnimation> bubble =
        co_await PutInSea("RewardBubble", _game->Need<UIGraph>("GrandPrizeBubble/Graph"));
    if (bubble) {  // its drops stay unseen until it bursts
        // Played and paused at once, the animation stands still at its beginning. The bubble may
        // have failed to load, and then the rest runs without it.
        bubble->PlaySkeletonAnim("animation", false);
        bubble->PauseAnimation();
    }
    PlaySound(SoundEffect::VorazDiving_BubbleAppear);
    co_await _game->Transition("BubbleIn").PlayToEnd();
    // Finds scrolled out of view would start from nowhere, so only those in view fly. With seven
    // in view, the first four go.
    std::vector<Handle<VorazDivingUICompRewardItem>> finds = _game->Found()->GetShowingReward();
    if (finds.size() > MostFlying) finds.resize(MostFlying);
    std::vector<Task<>> flying;
    for (const Handle<VorazDivingUICompRewardItem>& cell : finds) {
        co_await Seconds(0.1f);
        // The first find to land has a transition of its own; the list of flights is empty just
        // for that one.
        const char* landing = flying.empty() ? "FirstFindIn" : "NextFindIn";
        // The landing comes after this turn of the loop, so the lambda keeps its own handle to the
        // page and tests it.
        auto land = [game = _game, landing] {
            if (game) game->Transition(landing).Play();
        };
        flying.push_back(Fly(cell->ItemIcon(), _game->Need("GrandPrizeBubble/RewardHeap"),
                             {.FlyTime = 1.5f, .TrailingEffectScale = 2, .EveryFlightEndCallBack = land}));
        cell->SetAlpha(0);
    }
    _game->Found()->Clear();
    co_await All(std::move(flying));
    PlaySound(SoundEffect::VorazDiving_BubbleBlow);
    if (bubble) bubble->PlaySkeletonAnim("animation", false);
    co_await _game->Transition("BubbleOut").PlayToEnd();
}

// Up

Task<> VorazDivingWindow::TakeUp() {
    // EndDive has granted and saved the finds before the window with them appears. Closing that
    // window just continues the way up.
    co_await ShowUntilClosed(_profile->EndDive(ClassViewName));
    co_await Surface();
}

Task<> VorazDivingWindow::Surface() {
    TouchHold hold;
    // After TakeUp or ShowTreasure the dive is over already. One still under way comes from the
    // octopus's page, where EndDive grants nothing, so its result can be dropped.
    if (_profile->IsDiving()) _profile->EndDive(ClassViewName);  // the octopus keeps it
    if (const Handle<DivingPage> before = std::exchange(_page, nullptr))
        co_await All({before->Hide(), _title->Hide(), VorazMoveOut()});
    // The pages are hidden by now, so the finds don't vanish before the player's eyes.
    ClearFinds();
    co_await _sea->ScrollToTop();
    co_await TurnTo(_start);
}

// Voraz

Task<> VorazDivingWindow::InitVoraz() {
    _diving = co_await PutInSea("VozuDiving", Content()->Need<UIGraph>("Voraz/Diving"));
    _standing = co_await PutInSea("VozuSuspend", Content()->Need<UIGraph>("Voraz/Standing"));
    // VorazPlays reaches only the diving figure, so the standing one gets its single animation
    // here. Either may be missing, and the window works without it.
    if (_standing) _standing->PlaySkeletonAnim("idle2", true);
    VorazPlays(Waiting);
    Content()->Need("Voraz")->SetVisible(false);
}

void VorazDivingWindow::VorazPlays(const char* animation) {
    if (_diving) _diving->PlaySkeletonAnim(animation, true);
}

Task<> VorazDivingWindow::VorazMoveIn(bool isStanding) {
    // The page chosen here is also the record of his posture: VorazMoveOut reads it to play the
    // matching exit.
    Content()->SelectPage("Posture", isStanding ? "Stand" : "Diving");
    Content()->Need("Voraz")->SetVisible(true);
    if (!isStanding) VorazPlays(Waiting);
    return Content()->Transition(isStanding ? "VorazSuspendShow" : "VorazDivingShow").PlayToEnd();
}

Task<> VorazDivingWindow::VorazMoveOut() {
    Handle<UIObject> voraz = Content()->Need("Voraz");
    // On the pages of the octopus and of help he is hidden already, and no exit is played.
    if (!voraz->IsVisible()) co_return;
    const bool isStanding = Content()->Page("Posture") == "Stand";
    co_await Content()->Transition(isStanding ? "VorazSuspendHide" : "VorazDivingHide").PlayToEnd();
    voraz->SetVisible(false);
}

// The price is paid already. The purse comes with what was in it before.
Task<> VorazDivingWindow::FlyCoinToConsume(Handle<UIObject> target, int price) {
    _gems->TemporarySetToValue(CurrencyConfig::Gem, -price, false, false);
    co_await Content()->Transition("HudShow").PlayToEnd();
    // The display is let down to the real sum while the gems fly to the button.
    _gems->TemporarySetToValue(CurrencyConfig::Gem, 0, false, true);
    co_await FlyMoney(CurrencyConfig::Gem, _gems, target, 1);
    // Nobody waits for the purse to leave, so the dive goes on while it does.
    Content()->Transition("HudHide").Play();
}

}  // namespace Game
