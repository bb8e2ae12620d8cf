// How long a customer still waits: seconds, which its bubble shows as hearts. They run while the bubble is open and
// nobody holds them.
#pragma once

#include <memory>

#include "Game/Engine.h"

namespace Game {

class CustomerEntity;

class Patience {
public:
    static constexpr int HeartNormalNum = 5, HeartMaxNum = 10;

    float MaxMood = 0, Mood = 0;  // seconds
    float InitMoodRate = 1;       // the share of them that a visit begins with
    float ChangeRate = 1;         // the pace at which they run; what slows it ends with the visit
    float CardinalRate = 1;       // 0 while a dish is on its way by itself

    float MoodUnit() const;  // seconds for one heart
    float MoodRate() const { return MaxMood > 0 ? Mood / MaxMood : 0; }
    bool IsContent() const { return Mood >= MaxMood * 0.5f; }  // will like the place
    int HeartSumNum() const;
    int SettleHeartNum() const;  // hearts left, a begun one counts
    bool IsUpdateMood() const { return *_holds < 1; }

    void RecoverMood() { Mood = MaxMood; }
    void RelieveLimit() { RaiseMood(MaxMood / 5); }
    void ReduceMood(float hearts);
    void ModifyMood(float factor);
    void ChangeExtraRate(float percentage);

protected:
    void BeginToWait();  // for a new visit; who held the last one holds this one no more
    void EndHolds();
    void RaiseMood(float seconds);
    void RunDown(float seconds) { Mood -= seconds * ChangeRate * CardinalRate; }
    void SlowDown(float percentage);
    void SlowDownByLevel();  // what the level adds for everybody

private:
    friend class MoodHold;
    float _extraRate = 0;
    float _usualRate = 0;  // the pace of a visit that nothing slows; 0 before the first one
    std::shared_ptr<int> _holds = std::make_shared<int>(0);
};

// Keeps a customer's patience from running. It lets go at the end of its scope and counts for this visit only.
class MoodHold {
public:
    MoodHold() = default;
    explicit MoodHold(const Patience& patience);
    explicit MoodHold(const Handle<CustomerEntity>& customer);
    MoodHold(MoodHold&& other) noexcept = default;
    MoodHold& operator=(MoodHold&& other) noexcept;
    ~MoodHold() { Release(); }
    void Release();

private:
    std::shared_ptr<int> _holds;
};

}  // namespace Game
