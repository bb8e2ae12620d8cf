// The boosters on a duel's display. A match allows only a few of them, so that hands decide and not stores.
#pragma once

#include "Game/Restaurant/UI/ShortcutTool/ShortcutToolBar.h"

namespace Game {

class RestaurantPKShortcutToolItem : public ShortcutToolItem {
public:
    void OnClick() override;
    void ToGrey();  // for the rest of the match

    CLASS(RestaurantPKShortcutToolItem, ShortcutToolItem)
};

// Says beside them that there were enough.
class RestaurantPKPropUseCountLimitTips : public Component {
public:
    void Show();

private:
    Task<> ShowUI();
    Tween ScaleTo(float to, Ease ease);
    float _remainShowTime = 0;  // seconds

    CLASS(RestaurantPKPropUseCountLimitTips, Component)
};

}  // namespace Game
