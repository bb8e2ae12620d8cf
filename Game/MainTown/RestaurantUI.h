// What stands at a restaurant's house: how far the player has come in it, the way to its upgrades, and its download
// while its content is still on the server. A restaurant that waits for keys has a bubble instead, which counts them, and
// then the levels still to win in the restaurant before.
#pragma once

#include "Engine/Canvas/CanvasButton.h"
#include "Engine/Canvas/CanvasText.h"
#include "Game/Common/Download/DownLoadItem.h"
#include "Game/Engine.h"

namespace Game {

class NewRestaurantBubble : public Component {
public:
    Handle<CanvasText> CountText;
    Handle<SceneObject> Key, Levels;  // the picture of what is counted

    void Show(int regionId);
    void Hide() { GetObject().SetActive(false); }
    void RefreshKeyCount();  // without keys that still fly towards it

private:
    int _regionId = 0;

    CLASS(NewRestaurantBubble, Component, CountText, Key, Levels)
};

class RestaurantUI : public Component {
public:
    Handle<SceneObject> UpgradeTrans, PlayNodeTrans;
    Handle<CanvasRect> RegionProgress, StarProgress, KeyProgress;  // bars, which end at their right anchor
    Handle<CanvasText> TextProgress, TextStarProgress, TextKeyProgress;
    Handle<CanvasButton> BtnUpgrade, BtnProgress, BtnNewRest;
    Handle<Game::DownLoadItem> DownLoadItem;
    Handle<Game::NewRestaurantBubble> NewRestaurantBubble;

    void InitializeUI();                              // nothing shows yet
    void Initialize(int restaurantId, int regionId);  // of an open restaurant; once
    void ShowNewRestaurantBubble(int restaurantId, int regionId);
    void HideNewRestaurantBubble();

protected:
    void OnCreate() override;
    void OnDestroy() override;

private:
    void RefreshUI();
    void RefreshUpgradeUI();
    void RefreshNewRestaurantUI();
    bool CheckHideUpgradeButton();
    void OpenUpgrades();
    void TouchProgress();
    void TouchBubble();
    static void ShowBar(const Handle<CanvasRect>& bar, const Handle<CanvasText>& text, int value, int maximum);

    int _restaurantId = 0, _regionId = 0;
    bool _initialized = false;

    CLASS(RestaurantUI, Component, UpgradeTrans, PlayNodeTrans, RegionProgress, StarProgress, KeyProgress, TextProgress,
          TextStarProgress, TextKeyProgress, BtnUpgrade, BtnProgress, BtnNewRest, DownLoadItem, NewRestaurantBubble)
};

}  // namespace Game
