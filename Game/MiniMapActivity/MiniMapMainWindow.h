// The feast's landscape with its music. In front of it lies the map of all kitchens or the ladder of one. Whoever comes
// back from a level finds that level's ladder.
#pragma once

#include <string>

#include "Game/Common/UI/UIWindowView.h"

namespace Game {

class MiniMapMainWindow : public Window<>, public IClosableWindow {
public:
    Task<> Initialize() override;
    void CloseWindow() override;
    WINDOW(MiniMapMainWindow)

protected:
    void OnShown() override;

private:
    void ShowMiniMapMainPanel();
    void ShowMiniMapRestaurantPanel(int region);
    void ChangeTitleText(const std::string& title);
    void LookAt(float side);

    bool _hasArrived = false;  // windows that cover this one leave it where it was
};

}  // namespace Game
