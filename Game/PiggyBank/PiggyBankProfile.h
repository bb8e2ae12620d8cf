// A bank that fills with gems while the player wins, and that money opens. Each of its stages has a product of its own;
// the last stage is all that it holds.
#pragma once

#include <memory>
#include <optional>
#include <string>
#include <vector>

#include "Game/Activity/BaseActivity.h"
#include "Game/Server/DataModels/Offers.h"

namespace Game {

struct PackOrder;

class PiggyBankProfile : public ServerActivity, public ISideMenuScore {
public:
    PiggyBankProfile() { ActivityName = "piggy_bank"; }

    int CurrentDiamondCount = 0;
    int LastDiamondCount = 0;                                // as its window last showed it
    bool NeedAutoOpenWindow = false;                         // another event has begun
    std::shared_ptr<Game::PiggyBankConfig> PiggyBankConfig;  // none until the server has sent it

    // The gems at which its stages begin; the first is 0.
    std::vector<int> GetStageDiamondCounts() const;
    int MaxStageDiamondCount() const { return GetStageDiamondCounts().back(); }
    int GetCurStageByScore(int gems) const;  // 1 below the first product's gems
    bool IsFull() const { return CurrentDiamondCount >= MaxStageDiamondCount(); }
    bool IsBreakable() const;          // there is enough in it for the first product
    std::string GetProductId() const;  // that opens it now; empty without products

    // For the window of a won level: nothing when the bank has no part in it.
    struct Win {
        int Before = 0, Gems = 0;
        bool WasFull = false;
    };
    std::optional<Win> LastWin() const { return _lastWin; }
    void OnLevelWon(int difficulty, int stars);
    static int GetGoldByDiff(int difficulty, int stars);

    void UpdateLastDiamondCount();
    void OnOpenWindow();
    bool CheckIsPopPiggyBank();  // a full bank shows itself once
    PackOrder Order() const;     // all that is in it
    void SetCurrentDiamond(int gems);  // for developers
    void OnBroken(const PackOrder& order);

    std::vector<Reward> TakeUncollected() override { return {}; }  // only money opens it

    std::string GetPigIdleAnimation() const { return IsFull() ? "idle_finish" : "idle_undone"; }
    std::string GetMenuIconAnimation() const override { return GetPigIdleAnimation(); }
    std::vector<std::string> GetAssetLabels() const override { return {"Label_PiggyBank"}; }

    bool BubbleEnabled() const override { return true; }
    std::string ShowBubbleText() const override;
    std::string ShowBubbleIconUrl() const override { return IsFull() ? "" : ServerActivity::ShowBubbleIconUrl(); }
    bool BubbleNumberGrowEnabled() const override { return _addScore > 0; }
    int ScoreId() const override;
    std::optional<int> CheckShowGetScore() override;
    bool CheckNeedShowGetScore() const override { return _addScore > 0; }

    CLASS(PiggyBankProfile, ServerActivity, CurrentDiamondCount, LastDiamondCount, NeedAutoOpenWindow, PiggyBankConfig)

protected:
    void UpdateLocalData(const InGameEvent& event) override;

private:
    bool FillsNow() const;
    int _addScore = 0;  // won, and not yet told in the town
    bool _popTag = true;
    std::optional<Win> _lastWin;
};

}  // namespace Game
