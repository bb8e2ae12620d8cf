/*
 * Builds what the displays have in common: head, currencies, energy, settings, store, downloads,
 * and the feature buttons found in the layout. Initialize wires the fixed buttons, then matches
 * each SystemButton by name with a registered HudFeature, decides which are visible, and finally
 * runs the registered openings. Badges made through AddRedPoint are collected in _redPoints, so
 * that they can be notified together when the window is shown or a feature unlocks. _showEnd is
 * true from OnShown until the next show or hide animation begins, and the score check depends on
 * it. Derived displays hook in through virtual methods that are called during Initialize.
 */
#include "Game/MainHud/MainWindowBase.h"

#include <algorithm>

#include "Engine/Core/Guard.h"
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
#include "Game/Common/SceneManagement/GoToScene.h"
#include "Game/Common/SystemUnlock/SystemUnlockConfig.h"
#include "Game/Common/SystemUnlock/SystemUnlockMessages.h"
#include "Game/Common/UI/UISystem.h"
#include "Game/Common/UI/UIWindowHelper.h"
#include "Game/Common/Utilities/SharedConsts.h"
#include "Game/Common/Utilities/StringUtils.h"
#include "Game/DressUp/DressUpSceneController.h"
#include "Game/HotUpdate/AssetUpdateHelper.h"
#include "Game/MainHud/HudFeature.h"
#include "Game/MainHud/MainWindowPetHead.h"
#include "Game/MainTown/TownDisplayMessages.h"
#include "Game/Restaurant/Model/LevelConfig.h"
#include "Game/Restaurant/Model/RestaurantProfile.h"

namespace Game {

// Into place

Task<> MainWindowBase::Initialize() {
    _showEnd = false;
    _compBubbleTip = Content()->Need<CommonBubbleTipsComponent>("CompBubbleTip");
    _compTopLeft = Content()->Need<UIComponent>("CompTopLeft");
    _compTopRight = Content()->Need<UIComponent>("CompTopRight");
    _compLeft = Content()->Need<UIComponent>("CompLeft");
    _compCurrencyHud = _compTopRight->Need<CommonCurrencyHudComponent>("CompCurrencyHud");
    // GetCurrencyHudData is virtual and called during Initialize, so a derived display must be
    // able to answer it before its own set-up is complete.
    _compCurrencyHud->SetData(GetCurrencyHudData(), true);
    _compEnergyHud = _compTopLeft->Need<CommonEnergyHudComponent>("CompEnergyHud");
    InitButtons();
    co_await InitAvatar();
    ListenToMessages();
    // Fills _systemButtons, which ShowSystemButtons then goes through; the other way round, no
    // button would be judged.
    InitSystemButtons(*Content());
    ShowSystemButtons();
    // The openings come last, so they find the buttons, badges and listeners in place. Each runs
    // in a guard of its own.
    for (const HudOpening& opening : Registered<HudOpening>::All())
        Guarded("opening a display", [&] { opening.Act(*this); });
}

void MainWindowBase::InitButtons() {
    auto settings = _compTopRight->Need<UIButton>("ListBtn/BtnSet");
    settings->OnClick.Add(this, [this] { System().Open<SettingWindow>().Detach(); });
    AddRedPoint(RedPointEventType::CommunityReward, settings);
    auto store = _compTopRight->Need<UIButton>("ListBtn/BtnStore");
    store->OnClick.Add(this, [] { UIWindowHelper::OpenShopWindow().Detach(); });
    AddRedPoint(RedPointEventType::MainShopBtn, store, {-100, 150}, RedPointType::BubbleTips,
                std::string("BUTTON_FREE"));
    _btnDownload = _compTopRight->Need<UIButton>("BtnDownload");
    _btnDownload->OnClick.Add(this, [this] { System().Open<DownloadWindow>().Detach(); });
    // A download may have begun before this display was built, and its start message would then
    // have been missed.
    RefreshDownloadButton();

    _mainWindowPetHead = _compTopLeft->Need<MainWindowPetHead>("BtnPetHead");
    _mainWindowPetHead->OnClick.Add(this, [] { UIWindowHelper::OpenPetHomeWindow(); });
    OnTouchBegin.Add(this, [this] { _compBubbleTip->HideTips(); });
}

Task<> MainWindowBase::InitAvatar() {
    _btnHead = _compTopLeft->Need<UIButton>("BtnHead");
    _btnHead->OnClick.Add(this, &MainWindowBase::ClickHeadButton);
    AddRedPoint(RedPointEventType::Main_HeadIcon, _btnHead);
    _commonAvatarItem = CommonAvatarItem::CreateInstance();
    // Without an avatar item the head button still works, and RefreshAvatar does nothing.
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
    // Cleared before the animation starts, so nothing takes the display for fully shown until
    // OnShown sets it again.
    _showEnd = false;
    Window::DoShowAnimation();
    _mainWindowPetHead->Initialize();
}

void MainWindowBase::OnShown() {
    Window::OnShown();
    // Badges are notified on each showing, because what they stand for may have changed while the
    // window was away.
    RefreshRedPoints();
    _showEnd = true;
}

void MainWindowBase::RefreshRedPoints() {
    for (const auto& redPoint : _redPoints)
        if (redPoint) redPoint->Notify();
}

void MainWindowBase::DoHideAnimation() {
    _showEnd = false;
    Window::DoHideAnimation();
}

void MainWindowBase::SetAllChildAlpha(float alpha) {
    for (const auto& group : {_compTopLeft, _compTopRight, _compLeft}) FadeGroup(group, alpha);
    _compBubbleTip->HideTips();
}

// What can't be seen can't be touched either.
void MainWindowBase::FadeGroup(const Handle<UIObject>& group, float alpha) {
    // Any alpha above zero keeps the group touchable: 0.1 can still be tapped, 0 cannot.
    group->SetAlpha(alpha);
    group->SetTouchable(alpha > 0);
}

void MainWindowBase::OnDialogueEnd() {
    _mainWindowPetHead->Initialize();
}

void MainWindowBase::CheckShowActivityGetScore() {
    // While the display is not fully shown, the request is dropped and not kept for later.
    if (_showEnd) Messages().DispatchMessage(MessageKey::MainMapWindow_CheckShowGetScoreAndKey);
}

// Features

static const HudFeature* FindFeature(const std::string& button) {
    // Names are compared exactly, and the first match wins if two features name the same button.
    // Null means that nothing is registered under that name.
    for (const HudFeature& feature : Registered<HudFeature>::All())
        if (feature.Button == button) return &feature;
    return nullptr;
}

static std::string WhatOpens(int systemId) {
    const auto& systems = Config<SystemUnlockConfig>();
    // A level of zero or less means that no level opens the system, so the tip stays empty.
    // Otherwise it names the level by its number in the city, not by its id.
    int level = systems.GetUnlockLevelUId(systemId);
    return level <= 0
               ? ""
               : StringUtils::GetLocalizedString("UNLOCK_FEATURES_TIPS", Config<LevelConfig>().GetCityLvlById(level),
                                                 systems.GetSystemName(systemId));
}

void MainWindowBase::InitSystemButtons(const UIComponent& part) {
    for (const Handle<UIComponent>& child : part.ChildrenOf<UIComponent>()) {
        auto button = child.As<SystemButton>();
        if (!button) {
            // Anything that is not a feature button may hold some further down, so the search goes
            // on inside it. It does not go into a feature button.
            InitSystemButtons(*child);
            continue;
        }
        const HudFeature* feature = FindFeature(button->Name());
        // A button without a registered feature is hidden and left out of _systemButtons, so
        // ShowSystemButtons does not bring it back.
        button->SetVisible(feature);
        if (!feature) continue;
        button->Initialize(feature->SystemId, feature->Open, feature->OpensAtOnce, WhatOpens(feature->SystemId));
        _systemButtons.push_back(button);
        if (feature->Badge != RedPointEventType::None) AddRedPoint(feature->Badge, button);
        // The second badge counts down to the feature's EndOfEvent, so a feature that sets
        // EventBadge should set that as well. The scale is applied only if a badge was really
        // created.
        if (feature->EventBadge != RedPointEventType::None)
            if (auto countdown = AddRedPoint(feature->EventBadge, button, {-122, -58}, RedPointType::Countdown,
                                             RedPointNodeTimer::GetEndTime(feature->EndOfEvent)))
                countdown->SetScale(1.35f);
        // Runs after both badges have been added, so that it covers them: none of them speaks
        // while its button is locked.
        for (const auto& badge : button->ChildrenOf<RedPointNodeBase>())
            badge->OnlyWhile([button] { return button->IsUnlock(); });
    }
}

Handle<RedPointNodeBase> MainWindowBase::AddRedPoint(RedPointEventType type, const Handle<UIComponent>& parent,
                                                     Vec2 offset, RedPointType look, Value parameter) {
    // The result is stored and returned even if it is empty, which is why RefreshRedPoints and the
    // countdown above check it first.
    _redPoints.push_back(
        RedPointEventSystem::Instance().Init(type, parent, look, offset.X, offset.Y, std::move(parameter)));
    return _redPoints.back();
}

// A locked button tells what opens it. Long before that it would only be in the way.
static bool IsNear(int systemId) {
    constexpr int LevelsAhead = 3;
    const LevelEntry* opener =
        Config<LevelConfig>().QueryById(Config<SystemUnlockConfig>().GetUnlockLevelUId(systemId));
    // Compares total level numbers: with level 10 passed, a feature opened by level 13 is near,
    // and one opened by level 14 is not. A system whose opening level is not found is never near.
    return opener && opener->TotalLvl <= Profile<RestaurantProfile>()->MaxPassLvl() + LevelsAhead;
}

// An unlocked feature is visible in any case. A locked one needs both: it has to be a button that
// shows its lock, and its level has to be near.
void MainWindowBase::ShowSystemButtons() {
    for (const auto& button : _systemButtons)
        button->SetVisible(button->IsUnlock() || (button->ShowsItsLock() && IsNear(button->SystemId())));
}

Task<> MainWindowBase::CheckUnlockSystemButton() {
    // Works on a copy, since the filter below removes entries and _systemButtons has to stay
    // complete.
    std::vector<Handle<SystemButton>> opening = _systemButtons;
    std::erase_if(opening, [](const auto& button) { return !button->IsCanUnlock(); });
    if (opening.empty()) co_return;
    // The opening buttons may still be hidden, so visibility is renewed before their animation
    // starts.
    ShowSystemButtons();
    for (const auto& button : opening) button->ShowUnlock();
    // Waits for every feature button and not just those opened here, so an animation started by an
    // earlier call is waited for too. The badges are notified after that, because they stay silent
    // while their button is locked.
    co_await Until([this] { return std::ranges::none_of(_systemButtons, &SystemButton::IsPlayingUnlockAnim); });
    RefreshRedPoints();
    _mainWindowPetHead->Initialize();  // the pets may be among them
}

void MainWindowBase::ShowButtonLockTips(const std::string& tip, Handle<UIObject> target) {
    _compBubbleTip->Offset = {80, -110};
    _compBubbleTip->ShowTips(tip, target);
}

void MainWindowBase::ShowReward(const std::vector<Reward>& rewards, const std::shared_ptr<CommonRewardWindowData>& data,
                                const std::string& windowName) {
    // The display puts its own currency and energy bars into the caller's data before handing it
    // on. The object is shared, so the caller sees that change, and data must not be null.
    data->CurrencyHud = _compCurrencyHud;
    data->EnergyHud = _compEnergyHud;
    RewardHelper::OnRewarded(rewards, data, windowName).Detach();
}

void MainWindowBase::ClickHeadButton() {
    GoToScene(SharedConsts::SceneNameDressUp);
}

}  // namespace Game
