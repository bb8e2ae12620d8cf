// The stories of a city, by restaurant. A tap on one plays it again.
#pragma once

#include <vector>

#include "Game/Common/UI/UIWindowView.h"

namespace Engine {
class UIList;
}

namespace Game {

struct DialogueEntry;
struct RestaurantDataEntry;

struct DialogueRecapsNavigationWindowData {
    int CityId = 0;
};

class DialogueRecapsNavigationWindow : public Window<DialogueRecapsNavigationWindowData>, public IClosableWindow {
public:
    Task<> Initialize(DialogueRecapsNavigationWindowData data) override;
    void CloseWindow() override { Close(); }
    WINDOW(DialogueRecapsNavigationWindow)

private:
    void ShowRestaurant(int index, UIComponent& item);
    void ShowDialogue(int index, UIComponent& item);
    void GoToRestaurant(int restaurantId);
    void SelectRestaurant(int restaurantId);
    void FollowScrolling();

    std::vector<const RestaurantDataEntry*> _restaurants;
    std::vector<const DialogueEntry*> _dialogueEntries;  // a last null stands for those to come
    int _currentSelectedRestaurantId = 0;
    Handle<UIList> _listRestaurant, _listDialogue;
};

}  // namespace Game
