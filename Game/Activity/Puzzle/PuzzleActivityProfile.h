// The jigsaw quest: a photo torn into twelve pieces, four in a row. A task uncovers each of them; complete columns and
// rows open seven boxes.
#pragma once

#include <memory>
#include <string>
#include <vector>

#include "Game/Activity/BaseActivity.h"
#include "Game/Activity/Puzzle/PuzzleTaskType.h"
#include "Game/Common/DataConfiguration/DataCollection.h"
#include "Game/Common/Prop/Granted.h"
#include "Game/DailyTasks/TaskList.h"
#include "Game/Server/DataModels/SeasonalEvents.h"

namespace Game {

enum class AdPlacement : int;
enum class AdType : int;
enum class SetValueMethod : int;

struct TaskItem {
    PuzzleTaskType TaskType = PuzzleTaskType::Invalid;
    int Progress = 0;
    int LastProgress = 0;  // that the player has seen
    RECORD(TaskItem, TaskType, Progress, LastProgress)
};

struct PuzzleTaskItem : DataEntry {   // its id is the row's in the table of tasks
    std::vector<TaskItem> TaskItems;  // one for each condition
    TaskState State = TaskState::OnGoing;
    int PuzzleIndex = 0;  // the piece, from 1

    bool CheckTaskType(PuzzleTaskType type) const;
    CLASS(PuzzleTaskItem, DataEntry, TaskItems, State, PuzzleIndex)
};
using PuzzleTaskRef = std::shared_ptr<PuzzleTaskItem>;

struct PuzzleInfo {
    std::vector<PuzzleTaskRef> TaskList;
    std::vector<int> UnlockPuzzles;  // pieces that lie on the table, in that order
    std::vector<int> ClaimedChests;  // boxes, from 1
    std::string LastLoginTime;       // the last day that counted, as dates are saved
    bool HaveBoxCamClaim = false;    // a box was being opened
    RECORD(PuzzleInfo, TaskList, UnlockPuzzles, ClaimedChests, LastLoginTime, HaveBoxCamClaim)
};

class PuzzleActivityProfile : public ServerActivity, public IMessageReceiver {
public:
    static constexpr int PuzzleCount = 12, BoxCount = 7, PuzzleHorizontalQuantity = 4, PuzzleVerticalQuantity = 3;
    static constexpr int Introduction = 3220935;  // the lesson after which the window may open by itself

    PuzzleActivityProfile() { ActivityName = "general_jigsaw_quest"; }

    std::shared_ptr<PuzzleConfig> EventConfig;  // none until the server has sent it
    PuzzleInfo EventParameters;

    ActivityStatus GetStatus() const override;
    bool CanAutoOpenWindow() override;
    std::vector<std::string> GetAssetLabels() const override { return {"Label_Puzzle"}; }
    RedPointEventType GetRedPointEventType() const override;

    // Tasks
    PuzzleTaskRef GetTaskByIndex(int puzzleIndex) const;
    PuzzleTaskRef GetTaskByType(PuzzleTaskType type) const;
    void CheckLastLoginTime();                                               // counts each day once
    int CalculateTaskProgress(const PuzzleTaskRef& task, bool isOld) const;  // old: as the player last saw it
    int GetTargetProgress(const PuzzleTaskRef& task) const;
    void SetTaskLastProgress(const PuzzleTaskRef& task);
    bool HasClaimableTask() const;
    Granted ClaimTask(const PuzzleTaskRef& task, const std::string& channel);  // nothing when it isn't finished
    static void ToDoTask(PuzzleTaskType type);                                 // leads to where it is done

    // The board
    bool CheckPuzzleUnlocked(int puzzleIndex) const;  // still has to be uncovered
    void AddUnlockPuzzle(int puzzleIndex);
    static std::vector<int> PiecesOfBox(int box);  // 1 to 4 are columns, 5 to 7 rows from the lowest
    int FinishedPiecesOfBox(int box) const;
    bool CheckGiftBoxIsClaimed(int box) const;
    bool CheckBoxCanClaim(int box) const;
    std::vector<Reward> GetBoxRewards(int box) const;
    Granted ClaimBox(int box, const std::string& channel);
    void SetBoxClaimTag(bool isClaiming);
    bool CheckIsAllClear() const;
    std::vector<Reward> TakeUncollected() override;

    void RegisterMessages() override;
    void RemoveMessages() override;

    CLASS(PuzzleActivityProfile, ServerActivity, EventConfig, EventParameters)

protected:
    void UpdateLocalData(const InGameEvent& event) override;
    void ClearProfileData() override;

private:
    void CheckTaskProgress(PuzzleTaskType type, int value, SetValueMethod method);
    void OnAdsCompleted(AdType type, AdPlacement placement);
    void Keep();
};

}  // namespace Game
