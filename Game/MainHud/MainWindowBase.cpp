#include "Game/MainHud/MainWindowBase.h"

#include <algorithm>

#include "Engine/Toolkit/UIList.h"
#include "Game/Album/AlbumWindow.h"
#include "Game/Common/Avatar/CommonAvatarItem.h"
#include "Game/Common/BasicInformation/PlayerInformationMessages.h"
#include "Game/Common/CommonRewardUI/CommonRewardWindow.h"
#include "Game/Common/DataConfiguration/GameConfig.h"
#include "Game/Common/Dialogue/DialogueMessages.h"
#include "Game/Common/Download/DownloadMessages.h"
#include "Game/Common/Download/DownloadWindow.h"
#include "Game/Common/GameComponent/CommonTips/CommonBubbleTipsComponent.h"
#include "Game/Common/GameComponent/GameSetting/SettingWindow.h"
#include "Game/Common/GameComponent/HUD/CommonCurrencyHudComponent.h"
#include "Game/Common/GameComponent/HUD/CommonEnergyHudComponent.h"
#include "Game/Common/GameComponent/Shop/ShopWindow.h"
#include "Game/Common/Message/MessageManager.h"
#include "Game/Common/Persistence/GameSave.h"
#include "Game/Common/Prop/RewardHelper.h"
#include "Game/Common/RedPoint/RedPointEventSystem.h"
#include "Game/Common/RedPoint/RedPointEventUtil.h"
#include "Game/Common/SceneManagement/GoToScene.h"
#include "Game/Common/SystemUnlock/SystemUnlockConfig.h"
#include "Game/Common/SystemUnlock/SystemUnlockMessages.h"
#include "Game/Common/UI/UISystem.h"
#include "Game/Common/UI/UIWindowHelper.h"
#include "Game/Common/Utilities/SharedConsts.h"
#include "Game/Common/Utilities/StringUtils.h"
#include "Game/DailyTasks/DailyTasksWindow.h"
#include "Game/Decoration/DecorationTaskWindow.h"
#include "Game/DressUp/DressUpSceneController.h"
#include "Game/DressUp/Shop/DressUpShopWindow.h"
#include "Game/Guild/GuildCenterWindow.h"
#include "Game/HotUpdate/AssetUpdateHelper.h"
#include "Game/MailBox/MailWindow.h"
#include "Game/MainHud/IsBuilt.h"
#include "Game/MainHud/MainWindowPetHead.h"
#include "Game/MainTown/MainTownSceneController.h"
#include "Game/MainTown/TownMessages.h"
#include "Game/Restaurant/Model/LevelConfig.h"
#include "Game/Restaurant/Model/RestaurantProfile.h"
#include "Game/Server/NetworkHelper.h"
#include "Game/ServerEvent/GlobalRank/GlobalRankWindow.h"

namespace Game {

// Into place

Task<> MainWindowBase::Initialize() {
    _showEnd = false;
    _compBubbleTip = Content()->Need<CommonBubbleTipsComponent>("CompBubbleTip");
    _compTopLeft = Content()->Need<UIComponent>("CompTopLeft");
    _compTopRight = Content()->Need<UIComponent>("CompTopRight");
    _compLeft = Content()->Need<UIComponent>("CompLeft");
    _compCurrencyHud = _compTopRight->Need<CommonCurrencyHudComponent>("CompCurrencyHud");
    _compCurrencyHud->SetData(GetCurrencyHudData(), true);
    _compEnergyHud = _compTopLeft->Need<CommonEnergyHudComponent>("CompEnergyHud");
    InitButtons();
    co_await InitAvatar();
    ListenToMessages();
    RedPointHelper::CheckGuildShowRedPoint();
    co_await InitSystemButton();
    ShowSystemButtons();
}

void MainWindowBase::InitButtons() {
    _btnSet = _compTopRight->Need<UIButton>("ListBtn/BtnSet");
    _btnSet->SetVisible(IsBuilt<SettingWindow>);
    _btnSet->OnClick.Add(this, [this] { System().Open<SettingWindow>().Detach(); });
    _btnStore = _compTopRight->Need<UIButton>("ListBtn/BtnStore");
    _btnStore->SetVisible(IsBuilt<ShopWindow>);
    _btnStore->OnClick.Add(this, [] { UIWindowHelper::OpenShopWindow().Detach(); });
    _btnDownload = _compTopRight->Need<UIButton>("BtnDownload");
    _btnDownload->OnClick.Add(this, [this] { System().Open<DownloadWindow>().Detach(); });
    RefreshDownloadButton();
    AddRedPoint(RedPointEventType::CommunityReward, _btnSet, {-80, -41});
    AddRedPoint(RedPointEventType::MainShopBtn, _btnStore, {-192, 105}, RedPointType::BubbleTips,
                std::string("BUTTON_FREE"));

    _mainWindowPetHead = _compTopLeft->Need<MainWindowPetHead>("BtnPetHead");
    _mainWindowPetHead->OnClick.Add(this, &MainWindowBase::ClickPetHomeButton);
    OnTouchBegin.Add(this, [this] { _compBubbleTip->HideTips(); });
}

Task<> MainWindowBase::InitAvatar() {
    _btnHead = _compTopLeft->Need<UIButton>("BtnHead");
    _btnHead->OnClick.Add(this, &MainWindowBase::ClickHeadButton);
    AddRedPoint(RedPointEventType::Main_HeadIcon, _btnHead, {-110, 14});
    _commonAvatarItem = CommonAvatarItem::CreateInstance();
    if (!_commonAvatarItem) co_return;
    _commonAvatarItem->SetParent(_btnHead->Need("Head/Avatar"));
    _commonAvatarItem->SetMaskRadius(MainWindowPetHead::AvatarRadius);
    _commonAvatarItem->HideAvatarFrame();
    _commonAvatarItem->SetAvatarBg("", false);
    co_await _commonAvatarItem->SetSelfAvatar(true);
}

void MainWindowBase::RefreshAvatar() {
    if (_commonAvatarItem) _commonAvatarItem->SetSelfAvatar(true).Detach();
}

void MainWindowBase::RefreshDownloadButton() {
    _btnDownload->SetVisible(AssetUpdateHelper::Instance().IsHaveAssetDownloading());
}

void MainWindowBase::ListenToMessages() {
    Messages().RegisterMessage(MessageKey::MainMapWindow_ShowReward, this, &MainWindowBase::ShowReward);
    Messages().RegisterMessage(MessageKey::ChangeAvatar_SaveAvatar, this, &MainWindowBase::RefreshAvatar);
    Messages().RegisterMessage(MessageKey::DownLoad_StartDownload, this, &MainWindowBase::RefreshDownloadButton);
    Messages().RegisterMessage(MessageKey::DownLoad_EndDownload, this, &MainWindowBase::RefreshDownloadButton);
    Messages().RegisterMessage(MessageKey::SystemButon_ShowLockTips, this, &MainWindowBase::ShowButtonLockTips);
    Messages().RegisterMessage(MessageKey::Dialogue_End, this, &MainWindowBase::OnDialogueEnd);
}

// On and off the screen

void MainWindowBase::DoShowAnimation() {
    _showEnd = false;
    Window::DoShowAnimation();
    _mainWindowPetHead->Initialize();
}

void MainWindowBase::OnShown() {
    Window::OnShown();
    for (const auto& redPoint : _redPoints)
        if (redPoint) redPoint->Notify();
    _showEnd = true;
}

void MainWindowBase::DoHideAnimation() {
    _showEnd = false;
    Window::DoHideAnimation();
}

void MainWindowBase::SetAllChildAlpha(float alpha) {
    for (const auto& group : {_compTopLeft, _compTopRight, _compLeft}) FadeGroup(group, alpha);
}

// What can't be seen can't be touched either.
void MainWindowBase::FadeGroup(const Handle<UIObject>& group, float alpha) {
    group->SetAlpha(alpha);
    group->SetTouchable(alpha > 0);
}

void MainWindowBase::OnDialogueEnd() {
    _mainWindowPetHead->Initialize();
}

void MainWindowBase::CheckShowActivityGetScore() {
    if (_showEnd) Messages().DispatchMessage(MessageKey::MainMapWindow_CheckShowGetScoreAndKey);
}

// Features

Handle<SystemButton> MainWindowBase::AddSystemButton(const Feature& feature) {
    auto button = Content()->Need<SystemButton>(feature.Path);
    button->Initialize(feature.SystemId, [this, click = feature.Click] { (this->*click)(); });
    button->SetVisible(feature.IsBuilt);
    if (!feature.IsBuilt) return button;
    _systemButtons.push_back(button);
    if (feature.Badge != RedPointEventType::None) AddRedPoint(feature.Badge, button, feature.BadgeOffset);
    return button;
}

Handle<RedPointNodeBase> MainWindowBase::AddRedPoint(RedPointEventType type, const Handle<UIComponent>& parent,
                                                     Vec2 offset, RedPointType look, Value parameter) {
    _redPoints.push_back(
        RedPointEventSystem::Instance().Init(type, parent, look, offset.X, offset.Y, std::move(parameter)));
    return _redPoints.back();
}

// A locked button tells what opens it. Long before that it would only be in the way.
static bool IsNear(int systemId) {
    constexpr int LevelsAhead = 3;
    const LevelEntry* opener =
        Config<LevelConfig>().QueryById(Config<SystemUnlockConfig>().GetUnlockLevelUId(systemId));
    return opener && opener->TotalLvl <= Profile<RestaurantProfile>()->MaxPassLvl() + LevelsAhead;
}

void MainWindowBase::ShowSystemButtons() {
    for (const auto& button : _systemButtons) button->SetVisible(button->IsUnlock() || IsNear(button->SystemId()));
}

Task<> MainWindowBase::CheckUnlockSystemButton() {
    std::vector<Handle<SystemButton>> opening = _systemButtons;
    std::erase_if(opening, [](const auto& button) { return !button->IsCanUnlock(); });
    if (opening.empty()) co_return;
    ShowSystemButtons();
    for (const auto& button : opening) button->ShowUnlock();
    co_await Until([this] { return std::ranges::none_of(_systemButtons, &SystemButton::IsPlayingUnlockAnim); });
}

void MainWindowBase::ShowButtonLockTips(const std::string& tip, Handle<UIObject> target) {
    _compBubbleTip->Offset = {80, -110};
    _compBubbleTip->ShowTips(tip, target);
}

void MainWindowBase::ShowReward(const std::vector<Reward>& rewards, const std::shared_ptr<CommonRewardWindowData>& data,
                                const std::string& windowName) {
    data->CurrencyHud = _compCurrencyHud;
    data->EnergyHud = _compEnergyHud;
    RewardHelper::OnRewarded(rewards, data, windowName).Detach();
}

void MainWindowBase::ClickHeadButton() {
    if (IsBuilt<DressUpSceneController>)
        GoToScene(SharedConsts::SceneNameDressUp);
    else
        UIWindowHelper::ShowTips(StringUtils::GetLocalizedString("COMING_SOON"));
}
void MainWindowBase::ClickPetHomeButton() {
    UIWindowHelper::OpenPetHomeWindow();
}
void MainWindowBase::ClickAlbumButton() {
    System().Open<AlbumWindow>().Detach();
}
void MainWindowBase::ClickDailyTaskButton() {
    System().Open<DailyTasksWindow>().Detach();
}
void MainWindowBase::ClickGuildButton() {
    UIWindowHelper::OpenGuildWindow(GuildCenterPage::GuildCenterPage);
}
void MainWindowBase::ClickMailboxButton() {
    System().Open<MailWindow>().Detach();
}
void MainWindowBase::ClickMapButton() {
    if (AssetUpdateHelper::Instance().CheckExtendAssetIsLackAndDownload()) return;
    HideImmediately();
    GoToScene(SharedConsts::SceneNameWorldMap);
}
void MainWindowBase::ClickRankButton() {
    if (!NetworkHelper::CheckNetError(true)) System().Open<GlobalRankWindow>().Detach();
}
void MainWindowBase::ClickAmusementParkButton() {
    UIWindowHelper::OpenAmusementParkWindow();
}
void MainWindowBase::ClickDressUpShopButton() {
    System().Open<DressUpShopWindow>().Detach();
}
void MainWindowBase::ClickDressUpTaskButton() {
    UIWindowHelper::OpenDressUpTaskMainWindow();
}
void MainWindowBase::ClickHomeButton() {
    Messages().DispatchMessage(MessageKey::HomeBuilding_MoveToHomeScene);
}
void MainWindowBase::ClickMainTownButton() {
    MainTownSceneController::HomeBackActionType = HomeBackActionType::ActiveReturn;
    GoToScene(SharedConsts::SceneNameMainTown);
}
void MainWindowBase::ClickTaskButton() {
    System().Open<DecorationTaskWindow>().Detach();
}

}  // namespace Game
