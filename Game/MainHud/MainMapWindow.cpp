/*
 * Adds to the common display the folding feature list, the level button and the two activity
 * menus. Initialize finds the folding list before it runs the base, because the base calls back
 * into overrides that use it; badges and activity entries follow. Unlocking and skipping levels
 * pass through the same overrides, which keep the fold button in step with the features behind it.
 * The display counts as fully shown only when neither activity menu is playing an animation.
 */
#include "Game/MainHud/MainMapWindow.h"

#include <algorithm>

#include "Game/Common/DataConfiguration/GameConfig.h"
#include "Game/Common/Message/MessageManager.h"
#include "Game/Common/RedPoint/RedPointEventSystem.h"
#include "Game/Common/Utilities/StringUtils.h"
#include "Game/MainHud/LeftSystemButtonMenu.h"
#include "Game/MainHud/SideMenus.h"
#include "Game/MainTown/Road.h"
#include "Game/MainTown/TownDisplayMessages.h"
#include "Game/Restaurant/Model/LevelConfig.h"
#include "Game/UserData/CurrencyConfig.h"

namespace Game {

UI_CLASS(MainMapWindow);

Task<> MainMapWindow::Initialize() {
    _compBottomRight = Content()->Need<UIComponent>("CompBottomRight");
    _leftSystemButtonMenu = Content()->Need<LeftSystemButtonMenu>("CompLeft/CompLeftListButton");
    _btnCollect = Content()->Need<UIButton>("CompLeft/BtnCollect");
    _btnCollect->OnClick.Add(this, [this] { Unfold(!_leftSystemButtonMenu->IsShow()); });
    // The base calls the virtual ShowSystemButtons, which reads _leftSystemButtonMenu and
    // _btnCollect, so both are set above. InitBadges comes after it, because the base creates the
    // badges that are gathered there.
    co_await MainWindowBase::Initialize();
    InitBadges();

    _btnLevel = _compBottomRight->Need<UIButton>("BtnLevel");
    _btnLevel->OnClick.Add(this, [] { Road::GoOn().Detach(); });
    RefreshLevelButton();
    RedPointEventSystem::Instance().NotifySubject(SubjectType::ENET_CommunityReward);
    Messages().RegisterMessage(MessageKey::MainWindow_SkipLevel, this, &MainMapWindow::OnLevelSkipped);
    co_await InitActivityEntry();
}

Task<> MainMapWindow::InitActivityEntry() {
    _rightMenu = Content()->Need<RightMenu>("CompRight");
    _activityMenu = Content()->Need<ActivityMenu>("CompBottomLeft");
    return All({_rightMenu->Initialize(), _activityMenu->Initialize()});
}

Handle<UIButton> MainMapWindow::BtnAlbum() const {
    auto button = Content()->Need<UIButton>("CompLeft/LeftBottomListBtn/BtnAlbum");
    // A hidden button is given back as null, so callers have to check.
    return button->IsVisible() ? button : nullptr;
}

std::vector<std::string> MainMapWindow::ButtonsToDress() const {
    return {"CompTopLeft/BtnHead", "CompTopRight/ListBtn/BtnSet", "CompLeft/BtnHome", "CompBottomRight/BtnLevel"};
}

Handle<UIButton> MainMapWindow::PlaceOfKeys() const {
    // Without the fold button there is no way to the map, so the level button is the target.
    // Otherwise it is the map if the list is open and the map visible, and else the fold button.
    if (!_btnCollect->IsVisible()) return _btnLevel;
    auto map = _leftSystemButtonMenu->Need<UIButton>("LeftListBtn/BtnMap");
    return _leftSystemButtonMenu->IsShow() && map->IsVisible() ? map : _btnCollect;
}

std::vector<int> MainMapWindow::GetCurrencyHudData() const {
    return {Config<CurrencyConfig>().CurrentCityCoin(), CurrencyConfig::Gem};
}

// Features

// The button of the folded list is lit for whatever lies in there.
void MainMapWindow::InitBadges() {
    // This badge has no event type of its own; it depends on the children linked below. The link
    // is made in both directions, child to parent and parent to child.
    _menuBadge = AddRedPoint(RedPointEventType::None, _btnCollect);
    for (const auto& feature : _leftSystemButtonMenu->Features())
        for (const auto& redPoint : feature->ChildrenOf<RedPointNodeBase>()) {
            _menuBadge->AddChild(redPoint);
            redPoint->SetParent(_menuBadge);
        }
}

// What lies open speaks for itself.
void MainMapWindow::Unfold(bool isOpen) {
    isOpen ? _leftSystemButtonMenu->Show(true) : _leftSystemButtonMenu->Hide(true);
    // The fold button can be clicked while Initialize is still waiting, before InitBadges has made
    // the badge.
    if (_menuBadge) _menuBadge->SetVisible(!isOpen);
}

// The button that unfolds a list goes with the list's last feature.
void MainMapWindow::ShowSystemButtons() {
    // The base decides the visibility of each feature, and the next line reads it, so the order
    // matters.
    MainWindowBase::ShowSystemButtons();
    _btnCollect->SetVisible(std::ranges::any_of(_leftSystemButtonMenu->Features(), &SystemButton::IsVisible));
}

// What is celebrated must be seen.
Task<> MainMapWindow::CheckUnlockSystemButton() {
    // A feature that could unlock but is hidden does not open the list. Unfolding comes before the
    // base call, which starts the unlock animations.
    auto isOpening = [](const auto& button) { return button->IsVisible() && button->IsCanUnlock(); };
    if (std::ranges::any_of(_leftSystemButtonMenu->Features(), isOpening)) Unfold(true);
    return MainWindowBase::CheckUnlockSystemButton();
}

void MainMapWindow::OnLevelSkipped() {
    RefreshLevelButton();
    // Visibility is renewed first, because the unlock check below considers only visible features
    // when it decides to unfold the list.
    ShowSystemButtons();
    CheckUnlockSystemButton().Detach();
}

// On and off the screen

void MainMapWindow::OnShown() {
    MainWindowBase::OnShown();
    // Sent after the base has set _showEnd, and the activity entries answer it by checking for
    // collected score.
    Messages().DispatchMessage(MessageKey::MainMapWindow_ShowEnd);
}

bool MainMapWindow::ShowEnd() const {
    return MainWindowBase::ShowEnd() && !_activityMenu->IsPlayingAnimation() && !_rightMenu->IsPlayingAnimation();
}

void MainMapWindow::SetAllChildAlpha(float alpha) {
    MainWindowBase::SetAllChildAlpha(alpha);
    for (const Handle<UIObject>& group :
         {Handle<UIObject>(_rightMenu), Handle<UIObject>(_activityMenu), Handle<UIObject>(_compBottomRight)})
        FadeGroup(group, alpha);
}

void MainMapWindow::RefreshLevelButton() {
    const LevelEntry* next = Road::NextLevel();
    // A next level wins over a next city, and without either the button leads to the restaurants.
    // Without a level the difficulty page falls back to 0, and the text to the play label instead
    // of a number.
    _btnLevel->SelectPage("LeadsTo", next ? "level" : Road::NextCity() ? "city" : "restaurants");
    _btnLevel->SelectPage("DiffBtn", next ? next->Diff : 0);
    _btnLevel->Need("TextLevel")
        ->SetText(next ? std::to_string(next->CityLvl) : StringUtils::GetLocalizedString("BUTTON_PLAY"));
}

}  // namespace Game
