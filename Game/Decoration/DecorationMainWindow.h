// The display over the home: the player's stars and gems, the list of tasks, the album, and the way back to the town.
// While it lives, the player is at home.
#pragma once

#include "Game/MainHud/MainWindowBase.h"

namespace Game {

struct DecorationTaskEntry;

class DecorationMainWindow : public MainWindowBase, public IClosableWindow {
public:
    Task<> Initialize() override;
    void CloseWindow() override;  // back to the town
    Handle<UIButton> BtnAlbum() const override;
    std::vector<std::string> ButtonsToDress() const override;
    Task<> LetNightPass();  // over everything; ends in the morning
    WINDOW(DecorationMainWindow)

protected:
    std::vector<int> GetCurrencyHudData() const override;
    void SetAllChildAlpha(float alpha) override;
    void OnDialogueEnd() override;
    void OnShown() override;
    void OnHide() override;

private:
    Task<> ShowNewTaskTips(const DecorationTaskEntry* task);
    Handle<UIComponent> _compNewTaskTip;
    int _tips = 0;  // a newer one takes the place of the older
};

}  // namespace Game
