/*
 * Counts wins for each occasion and finds the one that is due for a question. An occasion gets its
 * entry when it is first written to; until then it reads as not asked and without wins.
 */
#include "Game/Common/BasicInformation/RateUsData.h"

#include <algorithm>

namespace Game {

const RateUsSaveInfo* RateUsData::Find(RateType kind) const {
    auto found = std::ranges::find(RateUsSaveInfoList, kind, &RateUsSaveInfo::OpenRateType);
    return found == RateUsSaveInfoList.end() ? nullptr : &*found;
}
RateUsSaveInfo& RateUsData::InfoOf(RateType kind) {
    if (!Find(kind)) RateUsSaveInfoList.push_back({.OpenRateType = kind});
    // The cast is allowed because the entry lies in this object's own list, which isn't const
    // here. Use the reference at once: the next added entry may move the list.
    return const_cast<RateUsSaveInfo&>(*Find(kind));
}

bool RateUsData::GetOpenRateUsTag(RateType kind) const {
    const RateUsSaveInfo* info = Find(kind);
    return info && info->IsOpened;
}
int RateUsData::GetWinTimes(RateType kind) const {
    const RateUsSaveInfo* info = Find(kind);
    return info ? info->WinTimes : 0;
}
void RateUsData::ClearWinTimes() {
    for (RateUsSaveInfo& info : RateUsSaveInfoList) info.WinTimes = 0;
}

bool RateUsData::CheckAutoOpenRateUs(RateType& kind) const {
    kind = RateType::TwelfthLevel;
    if (NotPromptAgain || IsRateUs) return false;
    // The order of the enum decides when several are due: with 3 wins each for Weekly and
    // SecondMap, Weekly is reported. The caller's kind is written even when the answer is false,
    // so it means something only after true.
    for (RateType each : EnumValues<RateType>()) {
        kind = each;
        if (!GetOpenRateUsTag(each) && GetWinTimes(each) >= GetTargetTimes(each)) return true;
    }
    return false;
}

}  // namespace Game
