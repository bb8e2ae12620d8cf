// The player's way through the tasks by which the homes are decorated. The tasks of a group come together; when all are
// done and their rewards taken, the next group comes. One that lies in the next room waits until all gifts of this room
// have been taken.
#pragma once

#include <memory>
#include <vector>

#include "Game/Common/DataConfiguration/DataCollection.h"
#include "Game/Common/Persistence/PersistentScriptableObject.h"

namespace Game {

struct DecorationTaskEntry;
struct StageRewardEntry;

ENUM(TaskStatus, None, Activated, Completed, Finished, Locked)  // completed: its reward waits

struct TaskData : DataEntry {
    int Progress = 0;  // steps that are done
    int Room = 0;
    TaskStatus Status = TaskStatus::Activated;

    const DecorationTaskEntry* Entry() const;  // null when the table has lost its row
    CLASS(TaskData, DataEntry, Progress, Room, Status)
};
using TaskRef = std::shared_ptr<TaskData>;

struct DecorationRoomData {
    int Room = 0;
    std::vector<int> ReceivedReward;  // bundles
    RECORD(DecorationRoomData, Room, ReceivedReward)
};

struct CityDecorationTaskData {
    int CityId = 0;
    int CurRoom = 0;  // that the tasks have reached
    std::vector<TaskRef> ActivatedTasks, FinishedTasks;
    std::vector<DecorationRoomData> RoomsData;

    std::vector<TaskRef> GetActivatedTasks() const;  // to be shown: the newest first, those with a reward last
    RECORD(CityDecorationTaskData, CityId, CurRoom, ActivatedTasks, FinishedTasks, RoomsData)
};

class DecorationTaskProfile : public PersistentScriptableObject {
public:
    std::vector<std::shared_ptr<CityDecorationTaskData>> CityDecorationTasks;

    CityDecorationTaskData& CurDecTaskEntry();         // of the player's home; begins its tasks when it is new
    TaskRef GetActivatedTasksEntry(int taskId) const;  // of the player's home; null when it isn't
    bool CheckIsCompleted(int taskId) const;
    bool CheckTaskFinished(int taskId) const;
    bool IsDone(int taskId) const { return CheckIsCompleted(taskId) || CheckTaskFinished(taskId); }
    int GetFinishedTaskCountByRoom(int room) const;
    int GetFinishedTaskCountOnCity() const;

    void AddTask(const DecorationTaskEntry& entry, bool saveToFile = true);
    // One step of it is done. Answers what will follow when it was the last one of all.
    const DecorationTaskEntry* CompletedTask(int taskId);
    bool FinishedTask(int taskId);  // its reward was taken; true when new tasks have come
    void UpgradeCurrentRoom(int roomId);
    void CheckActivatedTask();  // brings the next group when nothing is left to do

    bool IsReceived(int room, int bundleId) const;
    void GetGift(int room, int bundleId);
    bool CheckHasReceivedAllRewardOnRoom(int room) const;
    const StageRewardEntry* GetNeedShowEntry();  // the room whose gifts are not all taken, else the last one
    bool IsGiftDue(int room) const;              // enough has been done there for one that still waits

    bool CheckIsNeedShowRedPoint() const;  // a task can be done now, or a gift waits
    bool CheckAutoOpenTaskWindow() const;  // or a task's reward can be taken

    void Reset();  // as if none had been done; for the tutorial
    void ResetActivatedTask(int taskId);
    void DebugFinishedTask(int cityId, int roomId, int taskId);  // all up to it; 0: all of the room

    CLASS(DecorationTaskProfile, PersistentScriptableObject, CityDecorationTasks)

private:
    std::shared_ptr<CityDecorationTaskData> FindCity(int cityId) const;
    CityDecorationTaskData& CityOf(int cityId);  // made when there is none
    bool ActivateNext();                         // whether there are new ones
    bool CanBeDone(const TaskData& task) const;
};

}  // namespace Game
