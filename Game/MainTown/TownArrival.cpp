// What happens between the player's arrival in the town and the moment in which he is left alone in it.
#include <algorithm>
#include <optional>

#include "Engine/Core/Answered.h"
#include "Engine/Core/Frame.h"
#include "Engine/Core/Guard.h"
#include "Game/Ads/AdsProvider.h"
#include "Game/Common/DataConfiguration/GameConfig.h"
#include "Game/Common/Energy/EnergyManager.h"
#include "Game/Common/Message/MessageManager.h"
#include "Game/Common/Persistence/GameSave.h"
#include "Game/Common/SceneManagement/GoToScene.h"
#include "Game/Common/SystemUnlock/SystemProfile.h"
#include "Game/Common/SystemUnlock/SystemUnlockConfig.h"
#include "Game/Common/SystemUnlock/Systems.h"
#include "Game/Common/TimeCore/TimeKit.h"
#include "Game/Common/UI/GoToManager.h"
#include "Game/Common/UI/UISystem.h"
#include "Game/Common/UI/UITouchController.h"
#include "Game/Common/Utilities/SharedConsts.h"
#include "Game/Guide/GuideManager.h"
#include "Game/Guide/Lessons.h"
#include "Game/MainHud/MainMapWindow.h"
#include "Game/MainHud/RestaurantKeyFlyItem.h"
#include "Game/MainTown/Camera/CameraController.h"
#include "Game/MainTown/MainTownSceneController.h"
#include "Game/MainTown/RestaurantUI.h"
#include "Game/MainTown/RestingView.h"
#include "Game/MainTown/TownController.h"
#include "Game/MainTown/TownPopups.h"
#include "Game/MainTown/TownVisit.h"
#include "Game/MainTown/TownWindowMessages.h"
#include "Game/PetHome/PetConfig.h"
#include "Game/PetHome/PetProfile.h"
#include "Game/PetHome/Pets.h"
#include "Game/Restaurant/Model/LevelInfo.h"
#include "Game/Restaurant/Model/Places.h"
#include "Game/Restaurant/Model/RestaurantConfig.h"
#include "Game/Restaurant/Model/RestaurantProfile.h"
#include "Game/Restaurant/UI/UnlockReward/RestaurantUnlockRewardWindow.h"
#include "Game/UserData/PlayerDataUploader.h"
#include "Game/UserData/PlayerProfile.h"
#include "Game/WorldMap/CityConfig.h"

namespace Game {

static constexpr float PollSeconds = 5;

Task<> TownVisit::Run(Moment moment) {
    for (const TownVisit& visit : Registered<TownVisit>::All()) {
        if (visit.At != moment) continue;
        // Some aren't tasks themselves and fail before they give one.
        auto act = [&visit](KeepCaptures) -> Task<> { co_await visit.Act(); };
        if (auto error = co_await ErrorOf(StartTask(act))) LogError("coming to the town", error);
    }
}

// Whoever has come so far has met him, whatever an older version of the game has saved.
static void RepairFirstPet() {
    Handle<PetProfile> pets = Profile<PetProfile>();
    int pet = Pets::First;
    const PetEntry* row = Config<PetConfig>().QueryById(pet);
    if (Profile<RestaurantProfile>()->LevelId < Levels::Numbered(1, 10) || pets->CheckContainsPet(pet) || !row) return;
    pets->AddFragment(pet, row->UpgradeConsume.empty() ? 1 : row->UpgradeConsume.front());
    pets->UpdatePetHomeShowedFragmentConut(pet);
    Profile<PlayerProfile>()->SetHomePetId(pet);
    Profile<PlayerProfile>()->SetLevelPetId(pet);
}

static bool IsBusy() {
    return DialogueManager::Instance()->InDialogue() || Guides().IsInGuide();
}

static bool IsAdvertShown() {
    return AdsProvider::Instance().IsShowing();
}

static constexpr float WholeTown = 6;  // half the height of what the player sees

Task<> MainTownSceneController::Arrive() {
    std::optional<TouchHold> hold(std::in_place);
    _arrival = TimeKit::GetServerTimeUtc();
    Guarded("looking after the first pet", RepairFirstPet);
    Guarded("telling the server how far the player is", PlayerDataUploader::UploadChangedPlayerData);
    // A window that somebody opens here wants to be closed.
    for (Task<> greeting = TownVisit::Run(TownVisit::Arrived); !greeting.IsDone() || IsAdvertShown();
         co_await NextFrame())
        if (Windows().GetTopWindow())
            hold.reset();
        else if (!hold)
            hold.emplace();
    if (!hold) hold.emplace();
    if (IsLeaving()) co_return;
    CheckPlayTownBgm();
    Task<> keys;
    bool isTold = false;
    if (Profile<RestaurantProfile>()->GetNewKeyCount() > 0) {
        keys = RestaurantKeyFlyItem::Fly();
    } else if (!Errand && HomeBackActionType == HomeBackActionType::None) {
        isTold = co_await PlayStory<TriggerDialogueType::EnterCityScene>(&hold);  // the journey comes before the town
        if (IsLeaving()) co_return;
        if (!hold) hold.emplace();
    }
    co_await StartCameraPan();
    hold.reset();
    _display = co_await Windows().Open<MainMapWindow>();
    _popups = std::make_unique<ModalWindowTrigger>();
    co_await FinishRunningStory();
    if (Callback errand = std::exchange(Errand, {})) co_return errand();
    if (HomeBackActionType != HomeBackActionType::None && co_await DoWhatWasAskedFor())
        co_return CheckAutoOpenReceivingWindow();

    co_await keys;
    co_await While(IsAdvertShown);
    if (!isTold && !co_await PlayStory<TriggerDialogueType::EnterCityScene>())
        co_await PlayStory<TriggerDialogueType::PassLevelEnterCityScene>();
    if (IsLeaving()) co_return;
    if (_display) _display->CheckShowActivityGetScore();
    co_await WaitForQuiet();
    co_await _popups->InitializeWindowQueue_DialogueEnd();
    co_await ShowPopups();

    if (_display) co_await _display->CheckUnlockSystemButton();
    if (DialogueManager::Instance()->InDialogue()) co_return;
    co_await WaitForQuiet();  // the player may have opened something meanwhile
    if (Handle<TownBuilding> earned = _town ? _town->GetCanUnlockBuilding() : nullptr) co_await UnlockBuilding(earned);
    if (int restaurant = _town ? _town->FindWaitingGift() : 0) co_await CelebrateRestaurant(restaurant);

    co_await WaitForQuiet();
    GiveLessons();
    co_await TownVisit::Run(TownVisit::Lessons);
    Messages().DispatchMessage(MessageKey::MainTown_StartCheckActivityGuide);
    CheckAutoOpenReceivingWindow();
    co_await Until([] { return !IsBusy() && UITouchController::IsEnabled(); });
    if (IsLeaving()) co_return;

    co_await _popups->InitializeWindowQueue_GuideEnd();
    if (!_popups->HasOffered()) TellWhatFollowsTheLevel();
    co_await ShowPopups();
    co_await WaitForQuiet();  // for ever, when the last one has led him on
    co_await TownVisit::Run(TownVisit::Settled);
}

Vec3 MainTownSceneController::ViewOf(Vec3 place) const {
    const CityEntry* city = Config<CityConfig>().QueryById(_cityId);
    if (!city || city->Boundary.size() != 4) return place;
    const CameraRig::Edges edges{city->Boundary[0], city->Boundary[1], city->Boundary[2], city->Boundary[3]};
    Handle<RestaurantBuilding> next = _town ? _town->GetNextUnlockRestaurantBuilding() : nullptr;
    return RestingView(place, edges, WholeTown, next ? next->RestaurantUI : nullptr);
}

Task<> MainTownSceneController::StartCameraPan() {
    constexpr float Moving = 0.5f;
    co_await Milliseconds(200);
    if (Handle<CameraController> camera = CameraController::Instance()) {
        camera->UpdateScreenSize(WholeTown, Moving);
        if (Handle<SceneObject> focus = camera->GetTargetTransform())
            camera->MoveToTarget(ViewOf(focus->Position()), Moving, 0, true);
    }
    co_await Seconds(Moving);
}

Task<> MainTownSceneController::WaitForDisplay() {
    if (_display && !_display->ShowEnd()) co_await Until([this] { return !_display || _display->ShowEnd(); });
}

Task<> MainTownSceneController::WaitForQuiet() {
    if (!IsQuiet()) co_await Until([this] { return IsQuiet(); });
}

// The queue goes on when a window has closed. What lay over the town when it asked may have gone without a word.
Task<> MainTownSceneController::ShowPopups() {
    constexpr double Patience = 1;
    if (_popups->PopupWindowsCount() == 0) co_return;
    double busy = Clock::UnscaledTime();
    for (Task<> all = _popups->ShowAll(); !all.IsDone(); co_await NextFrame()) {
        const double now = Clock::UnscaledTime();
        if (IsQuiet() && now - busy < Patience) continue;
        if (IsQuiet()) _popups->Trigger().Detach();
        busy = now;
    }
}

// One that came along from another scene.
Task<> MainTownSceneController::FinishRunningStory() {
    Handle<DialogueManager> stories = DialogueManager::Instance();
    if (!stories->InDialogue()) co_return co_await stories->ExternalCheckDialogueAwardShow();
    if (_display) _display->HideByDialogue();
    co_await While([stories] { return stories->InDialogue(); });
}

template <TriggerDialogueType Moment>
Task<bool> MainTownSceneController::PlayStory(std::optional<TouchHold>* hold) {
    bool isTold = false;
    co_await Answered([&](TaskSource<> over) {
        isTold = DialogueManager::Instance()->CheckDialogueTrigger<Moment>({}, [over] { over.Set(); });
        if (isTold && hold) hold->reset();  // it wants to be touched
        if (isTold && _display) _display->HideByDialogue();
    });
    co_return isTold;
}

Task<bool> MainTownSceneController::DoWhatWasAskedFor() {
    co_await PlayStory<TriggerDialogueType::HomeFirstReturnCityScene>();
    co_await WaitForDisplay();
    if (_display) co_await _display->CheckUnlockSystemButton();
    Guides().CheckGuideTrigger<TriggerGuideType::FirstInPanel>({"MainMapWindow", "BackFromHome"});
    auto wish = std::exchange(HomeBackActionType, HomeBackActionType::None);
    if (Guides().IsInGuide()) co_return true;
    switch (wish) {
        case HomeBackActionType::OpenLevelSelectWindow: GoToManager::OpenCurMaxLevel(); break;
        case HomeBackActionType::OpenLevelsWithStars: GoToManager::GotoStars(); break;
        case HomeBackActionType::OpenWorkTableUpgradeWindow: GoToManager::OpenCurDeviceUpgradePanel(); break;
        case HomeBackActionType::OpenPropUpgradeWindow: GoToManager::GotoCompound(); break;
        default: co_return false;
    }
    co_return true;
}

Task<> MainTownSceneController::UnlockBuilding(Handle<TownBuilding> building) {
    constexpr float WayThere = 2;
    {
        TouchHold hold;
        if (Handle<CameraController> camera = CameraController::Instance(); camera && building->Center()) {
            camera->MoveToTarget(ViewOf(building->Center()->Position()), WayThere, 0, true);
            co_await Seconds(WayThere);
        }
        co_await building->ExecuteUnlockBuilding();
    }
    _town->RefreshNewRestaurantTips();
}

// Also after a visit that ended before the player had taken it.
Task<> MainTownSceneController::CelebrateRestaurant(int id) {
    _hasCelebratedRestaurant = true;
    if (auto celebration = co_await Windows().Open<RestaurantUnlockRewardWindow>(RestaurantUnlockParam{id}))
        co_await celebration->WaitUntilClosed();
    Profile<BuildingProfile>()->TakeGift(id);
}

// The first one that begins keeps the others out.
void MainTownSceneController::GiveLessons() {
    auto offer = [](std::vector<std::string> where) {
        Guides().CheckGuideTrigger<TriggerGuideType::FirstInPanel>(std::move(where));
    };
    auto offerFor = [](std::vector<std::string> what) {
        Guides().CheckGuideTrigger<TriggerGuideType::CustomCondition>(std::move(what));
    };
    const std::string town = "MainMapWindow";
    std::string level = std::to_string(Profile<RestaurantProfile>()->LevelId);
    EnergyManager& hearts = EnergyManager::Instance();
    GameResult result = ChosenLevel().GameResult;

    offer({town, "BackFromHome"});
    offer({town});
    if (result == GameResult::Win) offer({town, "GameWin", level});
    if ((result == GameResult::Failed || result == GameResult::Exit) && !hearts.IsSuperHeartTime()) {
        offer({town, "GameFailed", level});
        if (!hearts.IsNone()) offerFor({"LostHeart"});
    }
    offer({town, level});
    Guides().CheckGuideTrigger<TriggerGuideType::PassedGuide>(Lessons::Wardrobe);
    if (hearts.IsNone()) offerFor({"LostAllHeart"});
    if (Profile<SystemProfile>()->QuerySystemIsUnlockById(Systems::Album) &&
        Guides().CheckGuideComplete(Lessons::Album))
        offerFor({"AlbumBtn", "DialogueRecaps"});
    if (Guides().CheckGuideIsPlayingById(Lessons::ClothingShopDoor)) MoveToTargetBuilding(Systems::ClothingShop, {});
}

// After a won level the player finds the next one, and what his coins buy before it.
void MainTownSceneController::TellWhatFollowsTheLevel() {
    Handle<RestaurantProfile> progress = Profile<RestaurantProfile>();
    const LevelInfo& last = ChosenLevel();
    bool hasWon = last.Rules().PaysCityCoins && last.LevelId() > 0 && progress->LastGameWin;
    LevelParam next{progress->GetNextLevelId(false), LevelType::Normal};
    if (hasWon) {
        if (last.Rules().IsDrawnForPlayer || progress->IsPassedAllLevelOnCurrentCity())
            next = {progress->GetExtraLevelOnRegion(last.Region()), LevelType::Extra};
        Messages().DispatchMessage(MessageKey::MainTown_AfterGameWinCheckOpenWindow, next, last.LevelId());
    } else if (_hasCelebratedRestaurant) {
        Messages().DispatchMessage(MessageKey::MainTown_AfterGameWinCheckOpenWindow, next, -1);
    }
    _hasCelebratedRestaurant = false;
}

// A new day's present, tasks and events come with an arrival, also for a phone that slept in the town.
Task<> MainTownSceneController::WakeUp() {
    co_await NextFrame();  // the clock has slept too
    if (IsQuiet() && !TimeKit::IsSameDay(_arrival, TimeKit::GetServerTimeUtc()))
        GoToScene(SharedConsts::SceneNameMainTown);
}

// Deliveries

bool MainTownSceneController::IsQuiet() const {
    Handle<UIWindowView> top = Windows().GetTopWindow();
    return !IsLeaving() && !IsBusy() && UITouchController::IsEnabled() && (!_display || _display->ShowEnd()) &&
           !Windows().IsOpening() && (!top || top == _display);
}

void MainTownSceneController::CheckAutoOpenReceivingWindow() {
    if (_checkReceivingTimer || !Profile<RestaurantProfile>()->CheckNeedEnableTimer()) return;
    _checkReceivingTimer = Timer::Register(PollSeconds, [this] { ShowDeliveries(); },
                                           {.IsLooped = true, .UsesRealTime = true, .LinkedObject = this});
}

void MainTownSceneController::ShowDeliveries() {
    if (!IsQuiet() || !_popups || !Profile<RestaurantProfile>()->CheckCanReceivingByCurCityId()) return;
    Timer::Cancel(std::exchange(_checkReceivingTimer, nullptr));
    StartTask([popups = Handle<ModalWindowTrigger>(_popups.get())](KeepCaptures) -> Task<> {
        co_await popups->InitializeWindowQueue_GuideEnd();
        if (popups) co_await popups->Trigger();
    }).Detach();
}

}  // namespace Game
