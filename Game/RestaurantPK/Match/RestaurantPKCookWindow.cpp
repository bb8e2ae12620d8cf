/*
 * Plays the introduction of a duel and charges for it. Initialize builds the two cards, then
 * OnShown starts Run once, which shows the panel with the cards, waits for the server, lets the
 * avatars fly and ends with the cook panel. OnLevelStart joins from outside: it sets _levelStart,
 * on which AwaitStart waits, and pays for the match. The detached flight reports through
 * _isFlyingAvatar, and Run waits for it before it closes the window.
 */
#include "Game/RestaurantPK/Match/RestaurantPKCookWindow.h"

#include <algorithm>

#include "Engine/Canvas/CanvasRect.h"
#include "Engine/Core/Frame.h"
#include "Engine/Core/Guard.h"
#include "Engine/Core/Random.h"
#include "Engine/Data/Format.h"
#include "Engine/Toolkit/UIGraph.h"
#include "Engine/Toolkit/UILoader.h"
#include "Engine/Toolkit/UIRoot.h"
#include "Engine/Toolkit/UITransition.h"
#include "Game/Common/CommonRewardUI/IconFlyHelper.h"
#include "Game/Common/Message/MessageManager.h"
#include "Game/Common/Persistence/GameSave.h"
#include "Game/Common/Prop/ConsumablesProfile.h"
#include "Game/Common/UI/ToolkitUtils.h"
#include "Game/Common/UI/UISystem.h"
#include "Game/Common/Utilities/StringUtils.h"
#include "Game/PetHome/PetProfile.h"
#include "Game/Restaurant/LevelBoosterMessages.h"
#include "Game/Restaurant/Model/LevelInfo.h"
#include "Game/RestaurantPK/DuelMessages.h"
#include "Game/RestaurantPK/Match/CookPlayerInfo.h"
#include "Game/RestaurantPK/Match/DuelTitle.h"
#include "Game/RestaurantPK/Restaurant/RestaurantPKLevelManager.h"
#include "Game/RestaurantPK/Restaurant/RestaurantPKTargetHud.h"
#include "Game/RestaurantPK/RestaurantPKEvent.h"
#include "Game/RestaurantPK/RestaurantPKManager.h"
#include "Game/RestaurantPK/RestaurantPKProfile.h"
#include "Game/RestaurantPK/RestaurantPKRuntimeData.h"
#include "Game/UserData/PlayerProfile.h"

namespace Game {

UI_CLASS(RestaurantPKCookWindow);

// The flight and the wait in FlyAvatars share this length, so that _isFlyingAvatar falls when the
// pictures land.
static constexpr float FlightSeconds = 0.8f;

void PayForDuel(const RestaurantPKRuntimeData& match) {
    const RestaurantPKMatchmakingWay way = RestaurantPKManager::Instance().MatchmakingWay;
    const LevelInfo& level = ChosenLevel();
    Profile<RestaurantPKProfile>()->AddMatchmakingCount(way);
    for (int booster : match.UsedProps) {
        if (Profile<ConsumablesProfile>()->UseConsumable(booster, BoosterUsedLocation::LevelStart))
            Messages().DispatchMessage(MessageKey::LevelManager_UsePropInLevel, level.LevelId(), booster);
    }
    // A PetId of 0 means that no pet comes along, so no energy is taken.
    if (match.PetId != 0) Profile<PetProfile>()->ConsumePetEnergy(match.PetId);
    Messages().DispatchMessage(MessageKey::RestaurantPK_GameStart, level.Region(), match.PetId, match.MatchmakingTime,
                               way != RestaurantPKMatchmakingWay::Free);
}

static std::string NameOf(const RestaurantPKRuntimeData& match, bool isSelf) {
    if (isSelf) {
        const std::string own = Profile<PlayerProfile>()->GetPlayerName();
        return own.empty() ? StringUtils::GetLocalizedString("GUILD_TITLE_YOU") : own;
    }
    const MatchmakingPlayer* opponent = match.QueryOpponentData();
    return opponent && !opponent->DisplayName.empty() ? opponent->DisplayName : "???";
}

Task<> RestaurantPKCookWindow::Initialize() {
    _match = RestaurantPKManager::Instance().RuntimeData();
    // An empty match takes the place of a missing one, because _match is used without a null check
    // from here on.
    if (!_match) _match = std::make_shared<RestaurantPKRuntimeData>();
    // Registered before the first co_await, because the server's start may come while the cards
    // are still loading; AwaitStart then finds _levelStart set and does not wait.
    Messages().RegisterMessage(MessageKey::RestaurantPK_ReceivedLevelStart, this,
                               &RestaurantPKCookWindow::OnLevelStart);
    _compVSPanel = Content()->Need<UIComponent>("CompVSPanel");
    _compVSPanel->SetVisible(false);
    _compCookPanel = Content()->Need<UIComponent>("CompCookPanel");
    _compCookPanel->Need<UILoader>("LoaderCook")->SetUrl(DuelTitle("RestaurantPKCookPackage", "cook"));
    auto put = [this](const char* name, const char* place, float scale) {
        return ToolkitUtils::CreateObjectToGGraph(Format("Assets/Game/RestaurantPK/Effects/{0}.prefab", name),
                                                  _compVSPanel->Need<UIGraph>(place), scale);
    };
    Task<Handle<SceneObject>> versus = put("ResPK_VS", "GraphVS", 100),
                              lightning = put("Effect_VSguang", "GraphTransitionLightningEffect", 300);
    Task<> self = _compVSPanel->Need<CookPlayerInfo>("CompLeft")->InitializeSelfUI(_match->PetId);
    co_await _compVSPanel->Need<CookPlayerInfo>("CompRight")->InitializeOpponentUI(_match->QueryOpponentData());
    co_await self;
    co_await versus;
    co_await lightning;
}

// Both cards stand side by side on the longest phones; shorter screens see them smaller.
void RestaurantPKCookWindow::CheckScreenAdaptation() {
    // The scale runs from 0.65 at a width of 2048 or less to 1 at 3000: a width of 2524 is
    // halfway, which gives 0.65 + 0.35 * 0.5 = 0.825. The panel is tested because its handle is
    // empty until Initialize has found it.
    constexpr float Narrow = 2048, Wide = 3000, Smallest = 0.65f;
    const float width = UIRoot::Get().Width();
    if (_compVSPanel && width <= Wide)
        _compVSPanel->SetScale(Lerp(Smallest, 1.0f, Clamp01((width - Narrow) / (Wide - Narrow))));
}

void RestaurantPKCookWindow::OnShown() {
    Window::OnShown();
    if (!std::exchange(_isBegun, true)) Run().Detach();  // it may have been covered for a while
}
void RestaurantPKCookWindow::OnHide() {
    Window::OnHide();
    // Undoes the alpha of 0 that ShowVSPanel sets, so that the modal layer does not stay
    // transparent.
    System().RestoreModalLayerAlpha();
}

// Whatever goes wrong with the show, the kitchen opens.
Task<> RestaurantPKCookWindow::Run() {
    try {
        co_await Seconds(0.3);
        co_await ShowVSPanel();
        co_await ShowCookPanel();
        // The avatars have been moved into Content by now and belong to this window, so it stays
        // until they land.
        co_await While([this] { return _isFlyingAvatar; });
    } catch (...) {
        LogError("introducing the cooks", std::current_exception());
    }
    Close();
    IsClose = true;
}

Task<> RestaurantPKCookWindow::ShowVSPanel() {
    _lightningSound.Play(SoundEffect::ResPKCookLightning, {.Delay = 0.3f, .IsLoop = true});
    PlaySound(SoundEffect::DUTaskVS, {.Delay = 0.366f});
    _compVSPanel->SetVisible(true);
    Shout(StringUtils::GetLocalizedString("DUEL_MEET", NameOf(*_match, true), NameOf(*_match, false)));
    UITransition& meeting = _compVSPanel->Transition("Show");
    meeting.OnLabel("breath", [this] {
        Shout(StringUtils::GetLocalizedString(Format("DUEL_BREATH_{0}", Random::Shared().Range(1, 4))));
    });
    co_await meeting.PlayToEnd();
    co_await Seconds(1);
    // The cards stay on the stage until the server starts the match or the connection is lost; the
    // lightning goes on sounding meanwhile.
    co_await AwaitStart();
    // Not awaited, so that the pictures fly while the panel hides.
    FlyAvatars().Detach();
    _lightningSound.Stop();
    Content()->Transition("HideStage").Play();
    co_await _compVSPanel->Transition("Hide").PlayToEnd();
    System().ChangeModalLayerAlpha(0);  // from here on the kitchen can be seen
    co_await Seconds(0.8);
}

void RestaurantPKCookWindow::Shout(const std::string& words) {
    _compVSPanel->Need("Shout/Words")->SetText(words);
    _compVSPanel->Transition("Shout").Play();
}

Task<> RestaurantPKCookWindow::AwaitStart() {
    RestaurantPKEvent& session = RestaurantPKManager::Instance().ResPKEvent();
    // Without a connection no start can arrive, so the show goes on at once; the loop below ends
    // for the same reason when the connection drops. If no start has come by then, nothing is
    // paid, since in this window only OnLevelStart pays.
    if (!session.IsConnectedToServer()) co_return;
    session.SendSceneReady();
    constexpr double Patience = 6;  // Marlo's, in seconds
    // Looks once a frame. With a start at second 100 the first reminder is due at 106 and the next
    // at 112: next moves on by Patience rather than from the current time, so late frames do not
    // add up.
    for (double next = Clock::Time() + Patience; !_levelStart && session.IsConnectedToServer(); co_await NextFrame()) {
        if (Clock::Time() < next) continue;
        Shout(StringUtils::GetLocalizedString("DUEL_WAIT", NameOf(*_match, false)));
        next += Patience;
    }
}

Task<> RestaurantPKCookWindow::ShowCookPanel() {
    PlaySound(SoundEffect::ResPKCookShow, {.Delay = 0.1f});
    co_await _compCookPanel->Transition("Show").PlayToEnd();
    co_await Seconds(0.3);
}

// The server may say it again.
void RestaurantPKCookWindow::OnLevelStart() {
    // The exchange lets only the first message pay, so a repeated one takes no second match,
    // boosters or energy.
    if (!std::exchange(_levelStart, true)) PayForDuel(*_match);
}

Task<> RestaurantPKCookWindow::FlyAvatars() {
    const auto level = RestaurantPKLevelManager::Duel();
    const auto display = level ? level->Display() : nullptr;
    if (!display) co_return;
    constexpr float Sideways = 150;
    _isFlyingAvatar = true;
    FlyAvatar(*_compVSPanel->Need<CookPlayerInfo>("CompLeft"), display->ScoreProgressBar->PlayerAvatar_Self, -Sideways);
    FlyAvatar(*_compVSPanel->Need<CookPlayerInfo>("CompRight"), display->ScoreProgressBar->PlayerAvatar_Opponent,
              Sideways);
    co_await Seconds(FlightSeconds);
    _isFlyingAvatar = false;
}

// It leaves the panel, which is about to go, and keeps the size that it has there.
void RestaurantPKCookWindow::FlyAvatar(CookPlayerInfo& card, Handle<RestaurantPKPlayerAvatar> place, float sideways) {
    Handle<UIObject> avatar = card.Need("CompAvatar");
    // The centre is taken in root coordinates while the avatar still hangs in the panel, because
    // Add changes what its position refers to. A centre of (500, 400) in Content and a size of 200
    // by 200 put it at (400, 300).
    const Vec2 half = avatar->Size() / 2, middle = avatar->ToRoot(half);
    Content()->Add(avatar);
    avatar->SetScale(_compVSPanel->Scale());
    avatar->SetPosition(Content()->FromRoot(middle) - half);

    const Handle<SceneObject> there = place->Owner();
    IconFlyConfig flight;
    flight.FlyTime = FlightSeconds;
    flight.TargetPos = Content()->FromRoot(UIRoot::Get().FromScene(there->Position().XY())) - half;
    flight.TweenMoveType = Ease::QuadIn;
    flight.Midpoint = {0.5f, 0.5f};
    flight.MidpointOffsetPos = {sideways, 0};
    flight.TweenToScale = there->Get<CanvasRect>()->Width() / avatar->Width();
    flight.IsShowTrailingEffect = false;
    flight.IsDestroyInFlyEnd = false;
    // Either handle may be empty by the time of landing, hence the tests. The flying picture is
    // hidden, not destroyed, and the display's own one takes over in the same moment.
    flight.LastFlightEndCallBack = [avatar, place] {
        if (avatar) avatar->SetVisible(false);
        if (place) place->ShowAvatar();
    };
    IconFlyHelper::PlaySpecifyObjectFlyingAnim(avatar, std::move(flight));
}

}  // namespace Game
