/*
 * Leads the player from the first frame of the start scene to the play button. BuildScene prepares
 * the start window and logs in while the bar fills; CompleteLoading then settles which progress
 * counts, fetches lacking content, sets up the main character and shows the logo, the notices and
 * the buttons. Announcements are fetched alongside into _announcements, which
 * ShowAnnouncementsIfAny empties later. An error in CompleteLoading is logged and still ends at
 * the play button.
 */
#include "Game/GameStart/GameStartSceneController.h"

#include <algorithm>

#include "Engine/Core/Answered.h"
#include "Engine/Core/Log.h"
#include "Game/Audio/BGMManager.h"
#include "Game/Common/Avatar/AvatarHelper.h"
#include "Game/Common/Download/DownLoader.h"
#include "Game/Common/GameComponent/GameSetting/GameSettingProfile.h"
#include "Game/Common/Login/LoginUtils.h"
#include "Game/Common/Login/SaveFileSynchronizer.h"
#include "Game/Common/Login/UserLogin.h"
#include "Game/Common/Message/MessageManager.h"
#include "Game/Common/Persistence/GameSave.h"
#include "Game/Common/UI/UISystem.h"
#include "Game/Common/Utilities/Localization.h"
#include "Game/Common/Utilities/MathUtils.h"
#include "Game/Common/Utilities/Settings.h"
#include "Game/DressUp/MainCharacterSpawnManager.h"
#include "Game/GameStart/GameStartMessages.h"
#include "Game/HotUpdate/AssetUpdateHelper.h"
#include "Game/MailBox/AnnouncementWindow.h"
#include "Game/PersistentScene/PersistentObjectsLoader.h"
#include "Game/Server/DataModels/Announcement.h"
#include "Game/Server/NetOffLineWindow.h"
#include "Game/Server/NetworkHelper.h"
#include "Game/UserData/PlayerProfile.h"

namespace Game {

SCENE_CONTROLLER(GameStartSceneController, "GameStart");

void GameStartSceneController::OnCreate() {
    if (ScreenAdapterColtroller) ScreenAdapterColtroller->CheckActivate();
    SceneController::OnCreate();
}

void GameStartSceneController::OnStart() {
    if (IsLoadingByLoadingScene()) LoadWindow->HideWindow();  // the loading screen has a bar of its own
}

Task<> GameStartSceneController::BuildScene() {
    GameStartWindow->RefreshText();
    LoadWindow->RefreshText();
    UpdateLoadWindowProBar(0.3f);
    co_await GameStartWindow->LoadAnimationSkeleton();
    UpdateLoadWindowProBar(0.5f);
    co_await Login();
    UpdateLoadWindowProBar(0.9f);
    DispatchSceneEntered();
}

// A login that takes longer goes on beside the game, which asks then which progress counts.
Task<> GameStartSceneController::Login() {
    constexpr float Interval = 0.5f;
    // With the default of 2 there are at most four waits of 0.5, and the bar goes 0.55, 0.6, 0.65,
    // 0.7. The cap of 0.75 matters for longer settings and keeps the bar below the 0.9 that
    // BuildScene sets next.
    double longestWait = Settings::GetNumber("LoginWaitSeconds", 2);
    // Only started here and asked with IsDone, not awaited, so a slow login can't hold the scene
    // back.
    Task<> login = LoginBackend();
    float progress = 0.5f;
    for (double waited = 0; !login.IsDone() && waited < longestWait; waited += Interval) {
        co_await Seconds(Interval);
        progress = std::min(progress + 0.05f, 0.75f);
        UpdateLoadWindowProBar(progress);
    }
    GameStartWindow->CheckPFID();
    Messages().DispatchMessage(MessageKey::GameStartSceneController_Login);
}

Task<> GameStartSceneController::LoginBackend() {
    Handle<UserLogin> login = UserLogin::Instance();
    if (!login->IsBackendLoggedIn()) co_await login->Login();
    Log::Info("GameStartSceneController.LoginBackend() 结束");
}

Task<> GameStartSceneController::CompleteLoading() {
    try {
        FetchAnnouncements().Detach();  // those that are here when the logo stands are shown
        // The progress is settled first, since the steps after it work with the player's data.
        co_await ShowProgressSelectionIfNeeded();
        co_await CheckAssetsUpdate();
        co_await MainCharacterSpawnManager::Instance()->Initialize();
        // Her first picture has just been taken, after the login.
        if (!Profile<PlayerProfile>()->UploadAvatarSuccess) AvatarHelper::UploadAvatar().Detach();
        co_await ShowAnimation();
    } catch (const std::exception& error) {
        Log::Error(std::string("OnLoadingCompleted ex is : ") + error.what());
        // Whatever went wrong, the player can go on; the play button looks after missing content again.
        LoadWindow->HideWindow();
        GameStartWindow->ShowPlayButton();
    }
}

Task<> GameStartSceneController::FetchAnnouncements() {
    GetAnnouncementRequest request;
    request.UserId = LoginUtils::GetBackendId();
    request.Lang = Localization::CodeOf(Profile<GameSettingProfile>()->CurLanguage());
    Log::Info("UserId is : " + request.UserId + ", Lang is " + request.Lang);
    auto result = co_await ServerHttpApi::GetAnnouncements(request);
    // A failed request leaves an empty list, so the start goes on without notices.
    _announcements = result ? result->Announcements : std::vector<Announcement>();
    // Lower numbers come first, and notices of equal priority keep the order in which they were
    // received.
    std::ranges::stable_sort(_announcements, {}, &Announcement::Priority);
}

Task<> GameStartSceneController::ShowProgressSelectionIfNeeded() {
    if (!SaveFileSynchronizer::Instance().NeedToShowProgressWindow) co_return;
    // Turns the window's callback into something to wait for: the start stands still until closed
    // is set.
    co_await Answered([](TaskSource<> closed) {
        SaveFileSynchronizer::Instance().OpenProgressReplaceWindow([closed] { closed.Set(); }, true).Detach();
    });
    GameStartWindow->RefreshText();
}

Task<> GameStartSceneController::CheckAssetsUpdate() {
    AssetUpdateHelper& updates = AssetUpdateHelper::Instance();
    // This first answer decides whether to download at all; the same question is put again at the
    // end, to see whether anything is still lacking.
    bool isLacking = updates.CheckGameStartUpdateAssetLack();
    UpdateLoadWindowProBar(1);
    co_await Milliseconds(500);
    if (!isLacking || !NetworkHelper::CheckConnections()) co_return;  // the play button looks after what it needs
    co_await updates.CheckGameStartUpdateAsset();
    std::shared_ptr<DownLoader> downLoader = updates.GetDownLoader();
    if (!downLoader) co_return;  // the player doesn't want to spend mobile data on it

    LoadWindow->ShowWindow();
    while (downLoader->IsUpdating()) {
        LoadWindow->UpdateDownLoadProBar(*downLoader);
        co_await NextFrame();
    }
    co_await Milliseconds(300);
    // Done after the download, so that these references can find the content that has just come.
    co_await PersistentObjectsLoader::Instance()->InitializeDynamicPersistentSOReferences();
    // Detached, so the window doesn't keep the start from reaching the play button.
    if (updates.CheckGameStartUpdateAssetLack()) Windows().Open<NetOffLineWindow>().Detach();
}

Task<> GameStartSceneController::ShowAnimation() {
    LoadWindow->HideWindow();
    if (BGMManager::IsPlaced()) BGMManager::Instance()->Play(Bgm::GameStartLoop).Detach();
    co_await GameStartWindow->ShowAnimation();
    // Awaited, so the notices are closed before the policy, the login button and the play button
    // have their turn.
    co_await ShowAnnouncementsIfAny();
    GameStartWindow->CheckShowPrivacyPolicy();
    GameStartWindow->CheckShowLoginBtn();
    GameStartWindow->ShowPlayButton();
}

Task<> GameStartSceneController::ShowAnnouncementsIfAny() {
    // Only the first notice about an update counts, and only for older versions of the game.
    auto update = std::ranges::find(_announcements, AnnouncementTypes::Update, &Announcement::Type);
    if (update != _announcements.end() && !update->Config.MaxClientVersion.empty() &&
        MathUtils::CheckVersion(update->Config.MaxClientVersion) < 0)
        co_await Show(*update);
    // Takes the list out before the first wait, so a server answer that comes while a window is
    // open can't change what is being looped over.
    for (const Announcement& announcement : std::exchange(_announcements, {}))
        if (announcement.Type == AnnouncementTypes::Normal) co_await Show(announcement);
}

// The notice is passed by value, because the list it came from may be replaced while its window is
// open.
Task<> GameStartSceneController::Show(Announcement announcement) {
    Handle<AnnouncementWindow> window = co_await UISystem().Open<AnnouncementWindow>(announcement);
    if (window) co_await window->WaitUntilClosed();
}

}  // namespace Game
