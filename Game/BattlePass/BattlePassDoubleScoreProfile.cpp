/*
 * Runs a limited period in which season points count double: decides whether one may begin, stores
 * when it ends and tells whether it is still running. CheckOpenDoubleScore is the way in; it asks
 * MayOpen, counts the period and passes its length to EndIn, which writes EndTime and saves.
 * BattlePassProfile asks for a period after a lost level and clears this profile when the season's
 * data is cleared.
 */
#include "Game/BattlePass/BattlePassDoubleScoreProfile.h"

#include <algorithm>

#include "Game/Activity/ActivityManager.h"
#include "Game/BattlePass/BattlePassCustomizeConfig.h"
#include "Game/BattlePass/BattlePassProfile.h"
#include "Game/Common/DataConfiguration/GameConfig.h"
#include "Game/Common/Energy/EnergyManager.h"
#include "Game/Common/Persistence/GameSave.h"
#include "Game/Common/Prop/ConsumablesConfig.h"
#include "Game/Common/Prop/ConsumablesProfile.h"
#include "Game/Common/TimeCore/TimeKit.h"
#include "Game/Common/Utilities/DateTimeUtils.h"
#include "Game/Restaurant/Model/LevelInfo.h"
#include "Game/UserData/CurrencyProfile.h"

namespace Game {

REGISTER_CLASS(BattlePassDoubleScoreProfile);
REGISTER_CLASS(BattlePassCustomizeConfig);
REGISTER(GameActivity{[] { return Profile<BattlePassDoubleScoreProfile>(); }});

static double LongestSeconds() {
    return Config<BattlePassCustomizeConfig>().DoubleScoreDuration_Hours * 3600.0;
}

// Asking for the status can write: an end too far ahead is replaced and saved. With a duration of
// 24 hours, 86401 seconds left are still accepted, and more than that starts the period again at
// 86400. The write goes through the profile handle because this method is const.
ActivityStatus BattlePassDoubleScoreProfile::GetStatus() const {
    // Written by a clock that ran ahead: the period begins now.
    if (GetEndRemainTime() > LongestSeconds() + 1) Profile<BattlePassDoubleScoreProfile>()->EndIn(LongestSeconds());
    return GetEndRemainTime() > 0 ? ActivityStatus::IsActive : ActivityStatus::Unavailable;
}
bool BattlePassDoubleScoreProfile::CanDisplayMenu() const {
    return GetStatus() == ActivityStatus::IsActive && Profile<BattlePassProfile>()->CheckIsActiveStatus(true);
}
bool BattlePassDoubleScoreProfile::CanAutoOpenWindow() {
    return CanDisplayMenu() && ChosenLevel().GameResult == GameResult::Failed &&
           Profile<BattlePassProfile>()->CheckIsCanGetScore(ChosenLevel(), false);
}

void BattlePassDoubleScoreProfile::ClearProfileData() {
    BaseActivity::ClearProfileData();
    DoubleScoreTimes = 0;
    SaveToCache();
}

bool BattlePassDoubleScoreProfile::MayOpen() const {
    const auto& rules = Config<BattlePassCustomizeConfig>();
    // The interval counts from the end of the last period, not from its beginning. An empty
    // EndTime means there is no earlier period to rest from.
    const bool isResting =
        !EndTime.empty() && TimeKit::GetTimeSpanByDate(EndDateTime().AddDays(rules.DoubleScoreMinInterval_Day)) > 0;
    // One of the three is enough to refuse. Gems exactly at the limit don't count as too many, and
    // an item without a config row is passed over.
    const bool isWellOff =
        EnergyManager::Instance().IsUseSuperEnergy ||
        Profile<CurrencyProfile>()->GetCurrencyNumByType(CurrencyType::Gem) > rules.UnlockDoubleScoreMaxDiamonsAmount ||
        std::ranges::any_of(Profile<ConsumablesProfile>()->Entries, [](const auto& item) {
            const ConsumablesEntry* row = Config<ConsumablesConfig>().QueryById(item->Id);
            return item->Count > 0 && row && row->Type == ConsumableType::OneMoreChance;
        });
    return GetStatus() != ActivityStatus::IsActive && DoubleScoreTimes < rules.DoubleScoreMaxTimes && !isResting &&
           !isWellOff;
}

void BattlePassDoubleScoreProfile::CheckOpenDoubleScore() {
    if (!MayOpen()) return;
    // A period doesn't outlast the season. With no season time left, the method returns before the
    // count goes up, so no period is used up for nothing.
    const double seconds = std::min(Profile<BattlePassProfile>()->GetEndRemainTime(), LongestSeconds());
    if (seconds <= 0) return;
    ++DoubleScoreTimes;
    EndIn(seconds);
}

void BattlePassDoubleScoreProfile::EndIn(double seconds) {
    EndTime = DateTimeUtils::ToUnifiedString(TimeKit::GetServerTimeUtc().AddSeconds(seconds));
    SaveToCache();
}

}  // namespace Game
