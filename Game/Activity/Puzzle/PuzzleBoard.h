// What lies on Grandma's table: the pieces of the photo and the biscuit tins beside them.
#pragma once

#include <memory>
#include <string>
#include <vector>

#include "Engine/Core/Task.h"
#include "Engine/Toolkit/UIComponent.h"
#include "Game/Common/Prop/Reward.h"
#include "Game/Engine.h"

namespace Game {

class Granted;
class PuzzleActivityProfile;
struct PuzzleTaskItem;

// What the task window says of a box.
struct TaskMessage {
    std::string TitleText, IntroduceText;
    int MaxProgress = 0, NowProgress = 0;
    std::vector<Reward> MessageRewards;
};

// "3", "3_grey" or "whole" of the photo that is torn this time.
std::string PhotoUrl(const PuzzleActivityProfile& profile, const std::string& part);

class PuzzleItem : public UIComponent {
public:
    void InitPuzzleItem(int puzzleIndex);
    void RefreshTask();  // lit while its task waits to be claimed
    const std::shared_ptr<PuzzleTaskItem>& GetTaskItem() const { return _taskItem; }
    bool CheckNeedUnLock() const;  // claimed, and not on the table yet
    Task<bool> Unlock();           // false when there is nothing to uncover

private:
    Handle<PuzzleActivityProfile> _profile;
    std::shared_ptr<PuzzleTaskItem> _taskItem;
};

class PuzzleBoxItem : public UIComponent {
public:
    void InitGiftBox(int box);
    void RefershBoxState();
    int GetBoxIndex() const { return _giftBoxIndex; }
    TaskMessage GetBoxMessageData() const;
    Task<> ShowReward(Granted reward);  // it jumps and opens; ends when the player has seen everything

private:
    Handle<PuzzleActivityProfile> _profile;
    int _giftBoxIndex = -1;
};

}  // namespace Game
