// What lies over the world map: the way back, and a list of all cities that folds away to the right.
#pragma once

#include "Engine/Toolkit/UIButton.h"
#include "Engine/Toolkit/UIList.h"
#include "Game/Common/UI/UIWindowView.h"

namespace Game {

class CityItem : public UIButton {
public:
    void Initialize(int cityId);
    void PlayUnlockAnimation();  // it has opened on the map meanwhile
    int CityId() const { return _cityId; }

private:
    void Refresh();
    int _cityId = 0;
};

class CityList : public UIComponent {
public:
    void Initialize();
    void PlayUnlockAnimation(int cityId);

private:
    Handle<UIList> _list;
};

class WorldMapWindow : public Window<>, public IClosableWindow {
public:
    Task<> Initialize() override;
    void CloseWindow() override;
    void PlayUnlockAnimation(int cityId) { _cities->PlayUnlockAnimation(cityId); }
    bool ShowEnd() const { return _hasShown; }
    WINDOW(WorldMapWindow)

protected:
    void OnShown() override;

private:
    void ChangeCityListState();
    Handle<CityList> _cities;
    float _listX = 0;
    bool _isHideList = false, _hasShown = false;
};

}  // namespace Game
