// For developers who tune a level: what its row asks for, what the game makes of that for this player, and the levels
// of its devices. What is changed holds for the chosen level until one is chosen anew; a level that runs stands still
// meanwhile and goes on with the new numbers. Windows get no touches while it is open.
#pragma once

#include <string>
#include <vector>

#include "Engine/Core/Task.h"
#include "Engine/Toolkit/UIComponent.h"
#include "Game/Engine.h"

namespace Game {

struct RestaurantEntry;
struct UpgradableEntityEntry;

class LevelDebugDialog : public UIComponent {
public:
    static Task<Handle<LevelDebugDialog>> Open(bool isAutoHide);  // or it stays after the changes were taken over
    static bool IsOpen();
    static void CloseNow();

    void Initialize();  // with the chosen level, else with the player's next one

protected:
    void Constructed() override;
    void OnDispose() override;

private:
    void ShowLevel();
    void ShowKitchen();
    void SetInfo();
    void ImportLevelInfo();
    void ClearInfo();
    void Show(const std::string& field, const std::string& text);
    int ReadWhole(const std::string& field, const UIComponent& in);
    double ReadDecimal(const std::string& field);
    std::vector<int> ReadGoals();

    Handle<UIComponent> _body;
    std::string _trouble;  // the first field that couldn't be read
    bool _isAutoHide = false, _hasPaused = false;
};

}  // namespace Game
