/*
 * Carries the player from the loading picture into the game. OnCreate hides the buttons and the
 * notice and fits the logo to the screen; later calls load the living background, let
 * ShowAnimation hand the view over to it, and put up the privacy notice and then the play button.
 * LoadAnimationSkeleton has to be through before ShowAnimation, which switches on what it loaded.
 * A tap on play checks the town's assets first and then leads to the opening story, the tutorial's
 * next scene or the town.
 */
#include "Game/GameStart/GameStartWindow.h"

#include "Engine/Core/Log.h"
#include "Engine/Toolkit/UIRoot.h"
#include "Game/Audio/SEManager.h"
#include "Game/Common/DataConfiguration/GameConfig.h"
#include "Game/Common/GameComponent/CommonTips/CommonTipsWindow.h"
#include "Game/Common/Login/LoginUtils.h"
#include "Game/Common/Message/Deed.h"
#include "Game/Common/Message/MessageManager.h"
#include "Game/Common/Persistence/GameSave.h"
#include "Game/Common/Resource/AssetsManager.h"
#include "Game/Common/SceneManagement/GoToScene.h"
#include "Game/Common/UI/ButtonExtensions.h"
#include "Game/Common/UI/UISystem.h"
#include "Game/Common/Utilities/GameObjectExtensions.h"
#include "Game/Common/Utilities/SharedConsts.h"
#include "Game/Common/Utilities/StringUtils.h"
#include "Game/DressUp/CharacterDressUpController.h"
#include "Game/DressUp/MainCharacterSpawnManager.h"
#include "Game/GameStart/BeginCGWindow.h"
#include "Game/GameStart/GameStartMessages.h"
#include "Game/Guide/GuideManager.h"
#include "Game/Guide/Lessons.h"
#include "Game/HotUpdate/AssetUpdateHelper.h"
#include "Game/HotUpdate/HotUpdaterConfigHelper.h"
#include "Game/Restaurant/Model/RestaurantProfile.h"
#include "Game/Server/NetworkHelper.h"
#include "Game/UserData/FirstProfile.h"
#include "Game/UserData/PlayerDataUploader.h"
#include "Game/WorldMap/CityConfig.h"

namespace Game {

REGISTER_CLASS(GameStartWindow);

static float AspectRatio() {
    Vec2 root = UIRoot::Get().Size();
    return root.X / root.Y;
}

void GameStartWindow::OnCreate() {
    TrySetActive(PlayButton, false);
    TrySetActive(LoginBtn, false);
    TrySetActive(StartWindowAnim, true);
    TrySetActive(PrivacyPolicy, false);
    ButtonExtensions::AddListener(
        PlayButton->OnClick, *this, [this] { OnPlayButtonClick().Detach(); }, SoundEffect::ClickButton);
    // From FitLogo's widest ratio upwards the fit is neutral, and logo and buttons keep the place
    // that their layout gives them.
    if (LogoFit fit = FitLogo(AspectRatio()); fit.Scale != 1 || fit.Rise != 0) {
        LogoSkeletonTrans->SetLocalScale(fit.Scale);
        LogoSkeletonTrans->SetLocalPosition({0, fit.Rise});
        ButtonParent->SetLocalScale(fit.Scale);
    }
}

GameStartWindow::LogoFit GameStartWindow::FitLogo(float aspect) {
    constexpr float Widest = 1750.0f / 960;
    if (aspect >= Widest) return {};
    float lacking = Widest - aspect;
    return {std::clamp(1 - 0.41f * lacking, 0.8f, 1.0f), std::clamp(120 * lacking, 0.0f, 60.0f)};
}

// Between about 2.165 and 2.441 the background keeps its size. A wider screen enlarges it in
// proportion, so 2.6 gives about 1.065; a narrower one shrinks it, so 16:9 gives about 0.845, and
// 4:3 ends at the lower bound of 0.67.
float GameStartWindow::FitBackground(float aspect) {
    constexpr float Widest = 625.0f / 256, Narrowest = 1663.0f / 768;
    if (aspect > Widest) return aspect / Widest;
    return aspect < Narrowest ? std::clamp(1 - 0.4f * (Narrowest - aspect), 0.67f, 1.0f) : 1;
}

void GameStartWindow::RefreshText() {
    VersionText->Text = Device::Current().Version;
    PlayButton->GetObject().Need<CanvasText>("Text")->Text = StringUtils::GetLocalizedString("BUTTON_PLAY");
}

Task<> GameStartWindow::LoadAnimationSkeleton() {
    // Once the background is there, another call keeps it instead of adding a second one.
    if (_animationSkeletonTrans) co_return;
    _animationSkeletonTrans = co_await AssetsManager::Instance().LoadAndInstanceAsync(
        "Assets/Game/GameStart/Prefab/GameStartAnimation_Iphone.prefab", Bottom);
    if (!_animationSkeletonTrans) co_return;  // the game can be started without it
    _animationSkeleton = _animationSkeletonTrans->Need<SkeletalAnimation>("Skeleton");
    _animationSkeletonTrans->SetLocalPosition({});
    _animationSkeletonTrans->SetLocalScale(FitBackground(AspectRatio()));
    // It stays hidden until ShowAnimation switches it on.
    _animationSkeletonTrans->SetActive(false);
}

// She waits before her restaurant, in the clothes that the player has chosen.
Task<> GameStartWindow::InviteHeroine() {
    auto manager = MainCharacterSpawnManager::Instance();
    Handle<SceneObject> heroine = co_await manager->Spawn(true);
    Handle<SceneObject> place = _animationSkeletonTrans->Find("Heroine");
    if (!heroine || !place) co_return;
    heroine->SetParent(place, KeepPlace::Local);
    heroine->SetLocalPosition({});
    manager->GetCharacterDressUpController()->PlayFirstCustomizationAnimation();
}

Task<> GameStartWindow::ShowAnimation() {
    // Keeping the world place lets the logo change its parent without a jump on the screen.
    LogoSkeletonTrans->SetParent(Bottom, KeepPlace::World);
    PlaySound(SoundEffect::LogoShow);
    StartWindowAnim->Play("StartWindowAnim");
    LogoSkeleton->PlaySkeletonAnim("hide", false);
    co_await Milliseconds(400);
    // She is placed while the background is still inactive, so that switching it on shows both
    // together.
    co_await InviteHeroine();
    _animationSkeletonTrans->SetActive(true);
    _animationSkeleton->PlaySkeletonAnim("idle", true);
    TrySetActive(StartWindowAnim, false);
    co_await Milliseconds(300);
    LogoSkeleton->PlaySkeletonAnim("Show", false, "idle", true);
    // Whoever awaits this task goes on only when the logo has had its time. The three waits add up
    // to 2.3 seconds, plus what the heroine's arrival takes.
    co_await Milliseconds(1600);
}

void GameStartWindow::CheckPFID() {
    if (!PFIDText) return;
    std::string id = LoginUtils::GetBackendId();
    Log::Info("检查显示 PFID  = " + id);
    TrySetActive(PFIDText, !id.empty());
    PFIDText->Text = "ID: " + id;
}

void GameStartWindow::CheckShowPrivacyPolicy() {
    // The mark is set in OnPlayButtonClick, so the notice comes back at each start until the
    // player has really gone on from here.
    bool isFirstStart = !Profile<FirstProfile>()->CheckFirstFinishedStatus(FirstType::FirstEnterGame);
    TrySetActive(PrivacyPolicy, isFirstStart);
    if (!isFirstStart) return;
    PrivacyPolicy->Need<CanvasText>("DescriptionText_1")->Text =
        StringUtils::GetLocalizedString("PRIVACY_TERMS_1", SharedConsts::MinAge);
    PrivacyPolicy->Need<CanvasText>("DescriptionText_2")->Text = StringUtils::GetLocalizedString("PRIVACY_TERMS_2");
}

void GameStartWindow::ShowPlayButton() {
    // The notice's own active flag decides, so CheckShowPrivacyPolicy must have run before; a
    // notice switched on later would find the button at height 0 instead of 100.
    bool hasNotice = PrivacyPolicy && PrivacyPolicy->IsActiveSelf();
    PlayButton->GetObject().SetLocalPosition({0, hasNotice ? 100.0f : 0.0f});
    ShowBtn(PlayButton);
}

void GameStartWindow::ShowBtn(const Handle<CanvasButton>& button) {
    if (!button) return;
    button->Interactable = true;
    button->GetObject().SetLocalScale(1);
    button->GetObject().SetActive(true);
}

void GameStartWindow::HideBtn(const Handle<CanvasButton>& button) {
    if (!button) return;
    button->Interactable = false;
    button->GetObject().SetActive(false);
}

Task<> GameStartWindow::OnPlayButtonClick() {
    // True means that the player has been asked about a download. The buttons are still up then,
    // so he can tap again.
    if (co_await CheckNecessaryAsset()) co_return;
    TrySetActive(PlayButton, false);
    TrySetActive(LoginBtn, false);
    Messages().DispatchMessage(MessageKey::GameStartWindow_PlayButtonTapped);
    // This has to be read before the mark is set further down, or a first start would never look
    // like one.
    bool hasPlayed = Profile<FirstProfile>()->CheckFirstFinishedStatus(FirstType::FirstEnterGame);
    // Both are needed to pass over the story: someone who has tapped play before but has not got
    // past FirstLook sees it again.
    if (hasPlayed && Guides().CheckForceGuideFinishedById(Lessons::FirstLook))
        CheckForceGuide();
    else
        ShowOpening().Detach();
    Profile<FirstProfile>()->SetFirstFinishedStatus(FirstType::FirstEnterGame);
    PlayerDataUploader::UpdateUserCurrencies();
    Did(Deed::StartedGame);
}

// Returns true when assets are missing and the tap must not lead on. What happens next is up to
// the callbacks of the question, not to the return value: confirming goes back to the start scene,
// quitting plays in the first town.
Task<bool> GameStartWindow::CheckNecessaryAsset() {
    if (!AssetUpdateHelper::Instance().IsAssetLack(HotUpdaterConfigHelper::GetTownAssetKeys())) co_return false;
    std::string town = Config<CityConfig>().GetCityNameById(Profile<RestaurantProfile>()->CurCityId());
    CommonTipsWindowData question{.Title = StringUtils::GetLocalizedString("SETTING_DOWNLOAD"),
                                  .Tips = StringUtils::GetLocalizedString("TIPS_NO_RESOURCE_DOWNLOAD", town),
                                  .ShowConfirmButton = true,
                                  .IsCloseImmediately = true,
                                  .ConfirmButtonTitle = StringUtils::GetLocalizedString("SETTING_DOWNLOAD")};
    question.ConfirmCallback = [] {
        if (!NetworkHelper::TellIfOffline()) GoToScene(SharedConsts::SceneNameGameStart);
    };
    // Without a network nobody must be kept out of the first town.
    if (!AssetUpdateHelper::Instance().IsAssetLack(
            {HotUpdaterConfigHelper::NecessaryAssetKey,
             HotUpdaterConfigHelper::CityLabel + std::to_string(Cities::First)})) {
        // This way out is offered only when the first town's own assets are complete.
        question.ShowQuitButton = true;
        question.QuitButtonTitle = Config<CityConfig>().GetCityNameById(Cities::First);
        // The window may be gone when the answer comes, hence the handle. The town is changed
        // before the tap is repeated, because the repeated tap runs the asset check again.
        question.QuitCallback = [self = Handle(this)] {
            Profile<RestaurantProfile>()->SetCurCityId(Cities::First);
            if (self) self->OnPlayButtonClick().Detach();
        };
    }
    co_await Windows().Open<CommonTipsWindow>(question);
    co_return true;
}

// A story that can't be shown must not keep anyone out of the game.
Task<> GameStartWindow::ShowOpening() {
    Handle<BeginCGWindow> opening;
    try {
        opening = co_await Windows().Open<BeginCGWindow>(Callback(CheckForceGuide));
    } catch (const std::exception&) {
        // The window system has logged it.
    }
    // An opened window has been given CheckForceGuide as its callback; without a window it has to
    // be called here, or the player would stay on a screen without buttons.
    if (!opening) CheckForceGuide();
}

// The tutorial knows where a new player has to go on; everyone else goes to the town.
void GameStartWindow::CheckForceGuide() {
    Log::Info("CheckForceGuide");
    // True means that the tutorial has already started a change of scene, and a second one must
    // not follow.
    if (!GuideManager::Instance().CheckAndPreSetForceGuideScene()) GoToScene(SharedConsts::SceneNameMainTown);
}

}  // namespace Game
