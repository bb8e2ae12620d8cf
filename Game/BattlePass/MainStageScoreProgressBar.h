// The points of the season pass: how much of the stage in progress is done, and how many times wins count now.
#pragma once

#include "Engine/Core/Task.h"
#include "Engine/Toolkit/UIComponent.h"
#include "Game/BattlePass/SeasonStages.h"
#include "Game/Engine.h"

namespace Game {

class MainStageScoreProgressBar : public UIComponent {
public:
    void RefreshUI();
    Task<> PlayScoreChangeAnimation();  // from what it shows to the points that are there now
    Handle<UIObject> StageBadge() const { return Need("BtnBuyScore/Badge"); }
    Handle<UIObject> LoaderScoreIcon() const { return Need("BtnScoreHelp/LoaderScoreIcon"); }

private:
    Task<> CountStages(int from, int to);
    StageData _currentShowStageData;
};

}  // namespace Game
