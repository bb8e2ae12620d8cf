#include "Game/MainHud/MainMapWindow.h"

#include <algorithm>

#include "Game/Common/DataConfiguration/GameConfig.h"
#include "Game/Common/Download/DownloadWindow.h"
#include "Game/Common/Message/MessageManager.h"
#include "Game/Common/Persistence/GameSave.h"
#include "Game/Common/RedPoint/RedPointEventSystem.h"
#include "Game/Common/Resource/AssetsManager.h"
#include "Game/Common/SceneManagement/GoToScene.h"
#include "Game/Common/UI/UISystem.h"
#include "Game/Common/UI/UIWindowHelper.h"
#include "Game/Common/Utilities/SharedConsts.h"
#include "Game/Common/Utilities/StringUtils.h"
#include "Game/HotUpdate/AssetUpdateHelper.h"
#include "Game/HotUpdate/HotUpdaterConfigHelper.h"
#include "Game/MainHud/LeftSystemButtonMenu.h"
#include "Game/MainHud/SideMenus.h"
#include "Game/MainTown/NewModuleUnlockWindow.h"
#include "Game/MainTown/RestaurantDoors.h"
#include "Game/MainTown/TownDisplayMessages.h"
#include "Game/Restaurant/Model/LevelConfig.h"
#include "Game/Restaurant/Model/RestaurantConfig.h"
#include "Game/Restaurant/Model/RestaurantProfile.h"
#include "Game/Restaurant/UI/LevelScore/LevelScoreWindow.h"
#include "Game/UserData/CurrencyConfig.h"
#include "Game/WorldMap/CityConfig.h"
#include "Game/WorldMap/CityProfile.h"

namespace Game {

UI_CLASS(MainMapWindow);

Task<> MainMapWindow::Initialize() {
    _compBottomRight = Content()->Need<UIComponent>("CompBottomRight");
    _leftSystemButtonMenu = Content()->Need<LeftSystemButtonMenu>("CompLeft/CompLeftListButton");
    _btnCollect = Content()->Need<UIButton>("CompLeft/BtnCollect");
    _btnCollect->OnClick.Add(this, [this] { _leftSystemButtonMenu->CheckShowOrHide(); });
    co_await MainWindowBase::Initialize();
    InitBadges();

    _btnLevel = _compBottomRight->Need<UIButton>("BtnLevel");
    _btnLevel->OnClick.Add(this, [this] { ClickLevelButton().Detach(); });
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
    return button->IsVisible() ? button : nullptr;
}

std::vector<std::string> MainMapWindow::ButtonsToDress() const {
    return {"CompTopLeft/BtnHead", "CompTopRight/ListBtn/BtnSet", "CompLeft/BtnHome", "CompBottomRight/BtnLevel"};
}

Handle<UIButton> MainMapWindow::PlaceOfKeys() const {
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
    auto menu = AddRedPoint(RedPointEventType::None, _btnCollect);
    for (const auto& feature : _leftSystemButtonMenu->Features())
        for (const auto& redPoint : feature->ChildrenOf<RedPointNodeBase>()) {
            menu->AddChild(redPoint);
            redPoint->SetParent(menu);
        }
}

// The button that unfolds a list goes with the list's last feature.
void MainMapWindow::ShowSystemButtons() {
    MainWindowBase::ShowSystemButtons();
    _btnCollect->SetVisible(std::ranges::any_of(_leftSystemButtonMenu->Features(), &SystemButton::IsVisible));
}

// What is celebrated must be seen.
Task<> MainMapWindow::CheckUnlockSystemButton() {
    auto isOpening = [](const auto& button) { return button->IsVisible() && button->IsCanUnlock(); };
    if (std::ranges::any_of(_leftSystemButtonMenu->Features(), isOpening)) _leftSystemButtonMenu->Show(true);
    return MainWindowBase::CheckUnlockSystemButton();
}

void MainMapWindow::OnLevelSkipped() {
    RefreshLevelButton();
    ShowSystemButtons();
    CheckUnlockSystemButton().Detach();
}

// On and off the screen

void MainMapWindow::OnShown() {
    MainWindowBase::OnShown();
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

// The way to the next level

// The level that the player wins next in this city; null when none is left, or its restaurant is still to be built.
static const LevelEntry* FindNextLevel() {
    Handle<RestaurantProfile> progress = Profile<RestaurantProfile>();
    if (progress->IsPassedAllLevelOnCurrentCity()) return nullptr;
    const LevelEntry* next = Config<LevelConfig>().QueryById(progress->GetNextLevelId(false));
    int restaurant = next ? Config<RestaurantConfig>().GetIdByRegionId(next->Region) : 0;
    return RestaurantDoors::HasKitchen(restaurant) ? next : nullptr;
}

// The same with cities: one without a single kitchen would be a dead end.
static const CityEntry* FindNextCity() {
    const auto& cities = Config<CityConfig>();
    const CityEntry* next = cities.QueryById(cities.GetNextCityId(Profile<RestaurantProfile>()->CurCityId()));
    bool isOffered = next && cities.IsInvaildCityId(next->Id);
    return isOffered && RestaurantDoors::HasKitchen(cities.GetFirstRestaurantId(next->Id)) ? next : nullptr;
}

static int FindLastKitchen(int cityId) {  // its restaurant's number
    int last = 0;
    for (int region : Config<CityConfig>().GetRestaurantById(cityId))
        if (RestaurantDoors::HasKitchen(Config<RestaurantConfig>().GetIdByRegionId(region))) last = region;
    return last;
}

void MainMapWindow::RefreshLevelButton() {
    bool isLastCity = Profile<RestaurantProfile>()->CurCityId() == SharedConsts::UnlockedCity;
    const LevelEntry* next = FindNextLevel();
    _btnLevel->SelectPage("LeadsTo", next ? "level" : isLastCity ? "restaurants" : "city");
    _btnLevel->SelectPage("DiffBtn", next ? next->Diff : 0);
    _btnLevel->Need("TextLevel")
        ->SetText(next ? std::to_string(next->CityLvl) : StringUtils::GetLocalizedString("BUTTON_PLAY"));
}

Task<> MainMapWindow::ClickLevelButton() {
    if (const LevelEntry* next = FindNextLevel()) {
        UIWindowHelper::OpenLevelSelectWindow(next->Id);
        co_return;
    }
    Handle<RestaurantProfile> progress = Profile<RestaurantProfile>();
    int city = progress->CurCityId(), lastRegion = FindLastKitchen(city);
    if (city == SharedConsts::UnlockedCity) {
        co_await System().Open<LevelScoreWindow>(LevelScoreWindowData{lastRegion});
        co_return;
    }
    const CityEntry* next = FindNextCity();
    if (!next) {
        UIWindowHelper::ShowTips(StringUtils::GetLocalizedString("COMING_SOON"));
        co_return;
    }
    if (progress->QueryKeyCountByCityId(city) >= next->UnLockKey) co_return co_await GoToNextCity(next->Id);
    co_await System().Open<NewModuleUnlockWindow>(NewModuleUnlockWindowData{
        next->Id, NewModuleType::City, [lastRegion] { UIWindowHelper::OpenLackKeyLevelScoreWindow(lastRegion); }});
}

Task<> MainMapWindow::GoToNextCity(int cityId) {
    Profile<CityProfile>()->OpenCity(cityId);
    std::vector<std::string> labels = HotUpdaterConfigHelper::GetCityAssetKeys(cityId, false);
    if (!AssetsManager::Instance().CheckAssetNeedDownload(labels)) {
        Profile<RestaurantProfile>()->SetCurCityId(cityId);
        GoToScene(SharedConsts::SceneNameMainTown);
        co_return;
    }
    co_await AssetUpdateHelper::Instance().CheckUpdateAsset(labels);
    co_await System().Open<DownloadWindow>(DownloadWindowData{labels});
}

}  // namespace Game
