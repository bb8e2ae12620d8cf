// The display over the town: the way to the next level, the features, and the events of these days. What is still far
// away for a new player isn't there, so it begins with little and grows with him.
#pragma once

#include "Game/MainHud/MainWindowBase.h"

namespace Game {

class ActivityMenu;
class LeftSystemButtonMenu;
class RightMenu;

class MainMapWindow : public MainWindowBase {
public:
    Task<> Initialize() override;
    bool ShowEnd() const override;  // also no entry of an event may be collecting its score
    Handle<UIButton> BtnAlbum() const override;
    std::vector<std::string> ButtonsToDress() const override;
    Task<> CheckUnlockSystemButton() override;
    Handle<UIButton> PlaceOfKeys() const;  // where a key goes that no restaurant waits for: the map, or the way there
    WINDOW(MainMapWindow)

protected:
    std::vector<int> GetCurrencyHudData() const override;
    void SetAllChildAlpha(float alpha) override;
    void ShowSystemButtons() override;
    void OnShown() override;

private:
    void InitBadges();
    void Unfold(bool isOpen);  // the list of features
    Task<> InitActivityEntry();
    void RefreshLevelButton();
    void OnLevelSkipped();  // by a developer

    Handle<RightMenu> _rightMenu;
    Handle<ActivityMenu> _activityMenu;
    Handle<UIComponent> _compBottomRight;
    Handle<UIButton> _btnLevel, _btnCollect;
    Handle<LeftSystemButtonMenu> _leftSystemButtonMenu;
    Handle<RedPointNodeBase> _menuBadge;
};

}  // namespace Game
