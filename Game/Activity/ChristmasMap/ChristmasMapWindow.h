// The display over the road to the hut: what the town has in its corners, the way back, how far the player is and how
// long the road is open. Two brothers comment on it.
#pragma once

#include "Game/MainHud/MainMapWindow.h"
#include "Game/MainHud/SideMenus.h"

namespace Game {

class CommonRewardTip;

class ChristmasMapWindow : public MainMapWindow, public IClosableWindow {
public:
    Task<> Initialize() override;
    Handle<UIButton> BtnAlbum() const override { return nullptr; }
    std::vector<std::string> ButtonsToDress() const override;
    void CloseWindow() override;  // back to the town that the player came from
    void ShowPrize(Vec2 place);   // of the road: what waits in the hut, over it
    void LetHostsTalk();          // where there is something to say
    WINDOW(ChristmasMapWindow)

protected:
    void SetAllChildAlpha(float alpha) override;

private:
    Task<> Talk(std::string lines);
    Handle<UIComponent> _talk;
    Handle<CommonRewardTip> _prize;
};

// The town's events, but for the road itself.
class ChristmasMapRightMenu : public RightMenu {
protected:
    std::vector<Handle<IActivity>> Events() const override;
};

// Of the events below the town only those that go on here.
class ChristmasMapActivityMenu : public ActivityMenu {
protected:
    std::vector<Handle<IActivity>> Events() const override;
};

}  // namespace Game
