/*
 * Adds a price, a currency and a waiting time to the common wheel. Everything hangs on
 * GetResetCountDown: at zero an activated wheel is free, otherwise QueryCost asks PriceOf. Turn
 * packs the price into a sale together with a Mark that writes the turn into the ActivityProfile,
 * from which the next countdown and price are read.
 */
#include "Game/Activity/Wheel/MagicActivityWheelDataController.h"

#include <algorithm>
#include <cmath>
#include <limits>

#include "Engine/Data/Format.h"
#include "Game/Activity/ActivityConfig.h"
#include "Game/Activity/ActivityProfile.h"
#include "Game/Common/CommonRewardUI/Sale.h"
#include "Game/Common/DataConfiguration/GameConfig.h"
#include "Game/Common/Persistence/GameSave.h"
#include "Game/Common/SystemUnlock/SystemUnlockConfig.h"
#include "Game/Common/SystemUnlock/Systems.h"
#include "Game/Common/TimeCore/TimeKit.h"
#include "Game/Common/Utilities/DateTimeUtils.h"
#include "Game/Restaurant/Model/LevelConfig.h"
#include "Game/UserData/CurrencyConfig.h"

namespace Game {

MagicActivityWheelDataController::MagicActivityWheelDataController(int eventId)
    : BaseWheelDataController(eventId), _activity(Config<ActivityConfig>().QueryById(eventId)) {}

bool MagicActivityWheelDataController::IsActivation() const {
    // A missing row counts as switched off, so IsFree can only be true when _activity is not null.
    return _activity && _activity->Flag != -1;
}
bool MagicActivityWheelDataController::CheckIsUnlock() const {
    return Config<SystemUnlockConfig>().CheckUnlock(Systems::Wheel);
}
int MagicActivityWheelDataController::GetUnlockLvl() const {
    return Config<LevelConfig>().GetCityLvlById(Config<SystemUnlockConfig>().GetUnlockLevelUId(Systems::Wheel));
}

bool MagicActivityWheelDataController::IsFree() const {
    return IsActivation() && GetResetCountDown() == 0;
}

// Takes the longest wait that the saved reset time or the remembered hours call for. Though const,
// it may write a corrected reset time to the profile.
int MagicActivityWheelDataController::GetResetCountDown() const {
    Handle<ActivityProfile> profile = Profile<ActivityProfile>();
    if (profile->MagicWheelResetTime.empty() || !_activity) return 0;
    const double wait = _activity->ResetTime * 3600.0;
    double left = TimeKit::GetTimeSpanByDate(DateTimeUtils::Convert2DateTime(profile->MagicWheelResetTime));
    if (left > wait + 1) {  // written by a clock that ran ahead: the wait begins now
        left = wait;
        profile->SetMagicWheelResetTime(DateTimeUtils::ToUnifiedString(TimeKit::GetServerTimeUtc().AddSeconds(wait)));
    }
    // The entries are hours since the Unix epoch. With a wait of 24 hours, an entry that began 2
    // hours ago gives ago = 7200 and keeps at least 86400 - 7200 = 79200 seconds on the countdown.
    // Entries a whole wait or more away, on either side of now, are passed over.
    for (int hour : profile->FreeTurnHours) {
        const double ago = static_cast<double>(TimeKit::GetServerUnixTime()) - hour * 3600.0;
        if (std::abs(ago) < wait) left = std::max(left, wait - ago);
    }
    return static_cast<int>(std::max(left, 0.0));
}
std::string MagicActivityWheelDataController::GetResetCountDownString() const {
    return TimeKit::GetLeftTimeText(GetResetCountDown());
}

// The price is consume * turns * 2^(turns - 1): with consume 10, turns 1, 2 and 3 cost 10, 40 and
// 120. A count or consume below 1 is taken as 1. The sum is done in double so that it can be
// capped at the largest int before the cast.
int MagicActivityWheelDataController::PriceOf(int turnsSinceFree, int consume) {
    const int turns = std::max(turnsSinceFree, 1);
    return static_cast<int>(std::min(std::ldexp(turns, turns - 1) * std::max(consume, 1),
                                     static_cast<double>(std::numeric_limits<int>::max())));
}

int MagicActivityWheelDataController::QueryCost() const {
    return IsFree() ? 0
                    : PriceOf(Profile<ActivityProfile>()->MagicWheelReceivedCount, _activity ? _activity->Consume : 0);
}
int MagicActivityWheelDataController::QueryCostCurrencyId() const {
    const auto& currencies = Config<CurrencyConfig>();
    const int id = _activity ? _activity->CurrencyType : CurrencyConfig::Gold;
    // Any city's coin in the table stands for city coins in general and is swapped for the one of
    // the highest unlocked city.
    return currencies.GetCurrencyType(id) == CurrencyType::CityCoin ? currencies.MaxUnlockedCityCoin() : id;
}
std::string MagicActivityWheelDataController::QueryCostCurrencyUrl() const {
    return Format("ui://CommonResIconPackage/icon_{0}", QueryCostCurrencyId());
}

std::vector<WheelActivityReward> MagicActivityWheelDataController::CreateRewardPool() const {
    std::vector<WheelActivityReward> pool;
    // Free or paid prizes are settled when the pool is filled, not when the wheel turns, so the
    // pool has to be filled again when a turn becomes free.
    for (const WheelActivityEntry* row : WheelDataList) pool.push_back(IsFree() ? row->Free : row->Pay);
    return pool;
}

Sale MagicActivityWheelDataController::Turn() {
    Sale turn{.CurrencyId = QueryCostCurrencyId(), .Price = QueryCost(), .Reason = {"ActivityWheel"}};
    // Whether the turn is free is captured along with the price: asked again after the reset time
    // is set, IsFree would say no. _activity needs no check in the free branch, since IsFree
    // requires a row.
    turn.Mark = [this, isFree = IsFree()] {
        Handle<ActivityProfile> profile = Profile<ActivityProfile>();
        if (isFree) {
            profile->SetMagicWheelResetTime(
                DateTimeUtils::ToUnifiedString(TimeKit::GetServerTimeUtc().AddSeconds(_activity->ResetTime * 3600.0)));
            profile->RememberFreeTurn();
        }
        profile->SetMagicWheelReceivedCount(1, !isFree);
    };
    return turn;
}

}  // namespace Game
