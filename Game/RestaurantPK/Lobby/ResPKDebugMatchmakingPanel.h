// Lets test players search and play, and shows once a second how they are doing. Closing it sends them home.
#pragma once

#include <memory>
#include <string>
#include <vector>

#include "Engine/Core/Task.h"
#include "Engine/Toolkit/UIComponent.h"
#include "Game/Engine.h"

namespace Game {

class ResPKDebugPlayerController;

class ResPKDebugMatchmakingPanel : public UIComponent {
public:
    // What a player's line says; null: none.
    static std::string Describe(const ResPKDebugPlayerController* player);

protected:
    void Constructed() override;

private:
    Task<> OnMatchmakingButtonClick();
    Task<> RefreshStatus();
    void ShowPlayers();
    void OnCloseButtonClick();
    std::string Summary() const;

    std::vector<std::unique_ptr<ResPKDebugPlayerController>> _pkPlayerData;
    size_t _totalMatchmakingCount = 0;
};

}  // namespace Game
