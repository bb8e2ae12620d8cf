// The daily sign-in: 28 days with a present each, and a box after every seventh. Only days on which the player comes
// count, so nobody loses anything by staying away. The day after the last box a new round begins.
#pragma once

#include <optional>
#include <string>
#include <vector>

#include "Game/Common/Persistence/PersistentScriptableObject.h"
#include "Game/Common/Prop/Reward.h"

namespace Game {

class DailySignProfile : public PersistentScriptableObject {
public:
    static constexpr int Days = 28, DaysForBox = 7;

    std::vector<Reward> Rewards;  // of this week; empty until it is drawn
    int CurSignDay = 0;           // days of this round that were signed
    std::string LastDate;         // when the last one was
    int SignBoxDay = 0;           // the day of the last box that was opened
    std::vector<int> PaidDays;    // the last ones, since 1970: a clock that is set to and fro brings none of them again

    // Days change at midnight UTC. They only look: a new round begins with its first day.
    bool IsSameDay() const;  // today is signed
    int GetSignDay() const;
    int GetSignBoxDay() const;
    bool CanSign() const { return !IsSameDay() && GetSignDay() < Days; }
    bool HasCanGetBox() const { return GetSignDay() - GetSignBoxDay() >= DaysForBox; }
    bool CanGetBox(int day) const { return GetSignBoxDay() < day && GetSignDay() >= day; }
    bool IsShowWindow() const;

    const std::vector<Reward>& GetRewardList();  // seven of them
    // These write down what they answer with. Grant it in the same step.
    std::optional<Reward> SetSignDay();
    std::optional<Reward> SetSignBoxDay();

    void FixErrorData() override;

    static int BoxBundle(int number);  // 1 to 4
    static Reward CityCoins();         // what a day of coins is worth now

    CLASS(DailySignProfile, PersistentScriptableObject, Rewards, CurSignDay, LastDate, SignBoxDay, PaidDays)

private:
    bool IsRoundOver() const { return CurSignDay >= Days && SignBoxDay >= Days && !IsSameDay(); }
    void ReportTask() const;
};

}  // namespace Game
