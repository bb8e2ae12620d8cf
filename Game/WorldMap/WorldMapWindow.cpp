/*
 * Shows the list of cities over the world map and the way back to the main town. Initialize fills
 * the list from CityConfig, and each item works out its look from the config and the saved
 * profiles. A tap on a city only sends WorldMap_CityOnClick with its id, so travelling is decided
 * elsewhere. An unlock animation passes from the window through the list to the matching item.
 * Initialize has to run before the list is folded or animated, because it sets the handles that
 * both use.
 */
#include "Game/WorldMap/WorldMapWindow.h"

#include "Engine/Data/Format.h"
#include "Engine/Motion/Tween.h"
#include "Engine/Toolkit/UIProgressBar.h"
#include "Game/Common/DataConfiguration/GameConfig.h"
#include "Game/Common/Message/MessageManager.h"
#include "Game/Common/Persistence/GameSave.h"
#include "Game/Common/SceneManagement/GoToScene.h"
#include "Game/Common/Utilities/SharedConsts.h"
#include "Game/Restaurant/Model/LevelConfig.h"
#include "Game/Restaurant/Model/RestaurantProfile.h"
#include "Game/WorldMap/CityConfig.h"
#include "Game/WorldMap/CityProfile.h"
#include "Game/WorldMap/WorldMapMessages.h"

namespace Game {

UI_CLASS(WorldMapWindow);
UI_CLASS(CityList);
UI_CLASS(CityItem);

// Added to the list's X when it is folded away.
static constexpr float FoldedBy = 413;

// A city in the list

void CityItem::Initialize(int cityId) {
    _cityId = cityId;
    Refresh();
}

void CityItem::Refresh() {
    const auto& cities = Config<CityConfig>();
    CityState state = Profile<CityProfile>()->GetCityStateById(_cityId);
    bool isBuilt = cities.GetCityFlag(_cityId) != -1;
    // The entity is looked up for built cities alone, since && stops at a flag of -1.
    bool isOpen = isBuilt && Profile<CityProfile>()->GetCityEntityById(_cityId)->ShowedUnlockAnimation;
    isOpen |= state == CityState::Unlock;
    bool isCurrent = Profile<RestaurantProfile>()->CurCityId() == _cityId;
    bool isSoon = !isOpen && !isBuilt;
    SelectPage("LockType", isOpen ? isCurrent ? "CurCity" : "Unlock" : isSoon ? "ComeSoon" : "Lock");
    // A locked city still takes taps, so that the player can be told what it waits for. One that
    // is neither open nor built takes none.
    SetTouchable(!isSoon);
    Need(isOpen ? "Icon" : "IconLock")->SetIcon(Format("atlas://Assets/Game/WorldMap/Textures/City_{0}.png", _cityId));
    Need(isOpen ? "TextName" : "TextLockName")->SetText(cities.GetCityNameById(_cityId));
    auto progress = Need<UIProgressBar>("Progress");
    // At least 1, so that a city without levels doesn't give the bar an empty range.
    progress->SetMax(std::max(Config<LevelConfig>().GetMaxCityLvlByCityId(_cityId), 1));
    progress->SetValue(state == CityState::Unlock ? Profile<CityProfile>()->GetCityPassedLv(_cityId) : 0);
}

void CityItem::PlayUnlockAnimation() {
    // The item may still show the locked page from when the list was filled.
    Refresh();
    auto grow = [this](float from, float to, float seconds) {
        return Tween::FromTo<float>(this, from, to, seconds, [this](float now) { SetScale(now); });
    };
    // It swells to 1.1, shrinks to 0.9 and settles at 1, in 0.8 seconds altogether. The fade below
    // runs beside the first 0.2 of them.
    Sequence(this).Append(grow(0, 1.1f, 0.6f)).Append(grow(1.1f, 0.9f, 0.1f)).Append(grow(0.9f, 1, 0.1f)).Start();
    Tween::FromTo<float>(this, 0.4f, 1, 0.2f, [this](float now) { SetAlpha(now); });
}

// The list

void CityList::Initialize() {
    _list = Need<UIList>("GListCities");
    for (const CityEntry& city : Config<CityConfig>().AllEntries()) {
        if (city.CityType != CityType::Normal) continue;
        auto item = _list->AddItem().As<CityItem>();
        item->Initialize(city.Id);
        item->OnClick.Add(this, [id = city.Id] { Messages().DispatchMessage(MessageKey::WorldMap_CityOnClick, id); });
    }
}

void CityList::PlayUnlockAnimation(int cityId) {
    for (int i = 0; i < _list->Count(); ++i) {
        auto item = _list->ItemAt(i).As<CityItem>();
        if (item->CityId() != cityId) continue;
        // Scrolls first, so that the animation plays where the player sees it.
        _list->ScrollToItem(i, true);
        item->PlayUnlockAnimation();
    }
}

// The window

Task<> WorldMapWindow::Initialize() {
    // Closes the window alone. CloseWindow would go to the main town as well.
    Messages().RegisterMessage(MessageKey::WorldMap_ExitWorldMapScene, LifeId(this), [this] { CloseImmediately(); });
    _cities = Content()->Need<CityList>("CompCities");
    // The unfolded place, read before anything moves the list. Both ends of the fold are reckoned
    // from it, so repeated taps can't make the list drift.
    _listX = _cities->X();
    _cities->Initialize();
    _cities->Need("BtnHide")->OnClick.Add(this, &WorldMapWindow::ChangeCityListState);
    CloseWith(Content()->Need<UIButton>("BtnBack"));
    return {};
}

void WorldMapWindow::OnShown() {
    Window::OnShown();
    _hasShown = true;
}

void WorldMapWindow::CloseWindow() {
    CloseImmediately();
    GoToScene(SharedConsts::SceneNameMainTown);
}

void WorldMapWindow::ChangeCityListState() {
    _isHideList = !_isHideList;
    _cities->Need("arrow")->SetScale({_isHideList ? -1.0f : 1.0f, 1});
    // Starts from where the list is now, which may be halfway. With _listX at 100 it goes to 513
    // when folding and back to 100 when unfolding.
    Tween::FromTo<float>(_cities.Life(), _cities->X(), _listX + (_isHideList ? FoldedBy : 0), 0.1f,
                         [list = _cities](float x) { list->SetX(x); });
}

}  // namespace Game
