// When to ask the player for a rating in the store. Each occasion counts wins in a row and asks once; who has rated, or
// wants no more questions, is never asked again.
#pragma once

#include <vector>

#include "Engine/Core/Fields.h"
#include "Game/Engine.h"

namespace Game {

ENUM(RateType, TwelfthLevel, Weekly, SecondMap, ThirdMap)

struct RateUsSaveInfo {
    bool IsOpened = false;  // the player has been asked
    RateType OpenRateType = RateType::TwelfthLevel;
    int WinTimes = 0;
    RECORD(RateUsSaveInfo, IsOpened, OpenRateType, WinTimes)
};

// Part of PlayerBehaviorProfile, whose operations also save.
struct RateUsData {
    bool IsRateUs = false;
    bool NotPromptAgain = false;
    std::vector<RateUsSaveInfo> RateUsSaveInfoList;
    bool IsReceivedReward = false;

    void SetOpenRateUsTag(RateType kind) { InfoOf(kind).IsOpened = true; }
    bool GetOpenRateUsTag(RateType kind) const;
    void SetWinTimes(RateType kind) { ++InfoOf(kind).WinTimes; }
    int GetWinTimes(RateType kind) const;
    void ClearWinTimes();
    void SetRateUs(bool isRateUs) { IsRateUs = isRateUs; }
    static int GetTargetTimes(RateType kind) { return kind == RateType::TwelfthLevel ? 1 : 3; }
    bool CheckAutoOpenRateUs(RateType& kind) const;  // whether to ask now, and for which occasion

    RECORD(RateUsData, IsRateUs, NotPromptAgain, RateUsSaveInfoList, IsReceivedReward)

private:
    const RateUsSaveInfo* Find(RateType kind) const;
    RateUsSaveInfo& InfoOf(RateType kind);
};

}  // namespace Game
