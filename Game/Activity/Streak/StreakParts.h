// The parts of a streak event's window: the bar over all its stages, a gift for each, and the final reward.
#pragma once

#include <span>

#include "Engine/Core/Task.h"
#include "Engine/Toolkit/UIButton.h"
#include "Engine/Toolkit/UIComponent.h"
#include "Game/Engine.h"

namespace Game {

class CommonRewardTip;
class StreakProfile;
struct Reward;

// Where a stage begins and ends on the bar, in percent.
struct StageRange {
    int Start, End;
};
float BarShareOf(const StreakProfile& run, std::span<const StageRange> ranges, int score);

class StreakProgressBar : public UIComponent {
public:
    void Init(Handle<StreakProfile> run, std::span<const StageRange> ranges);
    Task<> SetScore(int score, float seconds);

private:
    Handle<StreakProfile> _run;
    std::span<const StageRange> _ranges;
};

// A touch on it while it is closed tells what it holds.
class StreakGiftBox : public UIButton {
public:
    void Init(Handle<StreakProfile> run, int stage, Handle<CommonRewardTip> tip);
    void SetOpen(bool isOpen);

private:
    void ShowTip();

    Handle<StreakProfile> _run;
    Handle<CommonRewardTip> _tip;
    int _stage = 0;
};

class FinalRewardShowItem : public UIComponent {
public:
    Task<> Init(Reward reward);
};

}  // namespace Game
