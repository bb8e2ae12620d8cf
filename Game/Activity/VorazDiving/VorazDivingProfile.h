// The diving event: Voraz looks under the lids of a sunken picnic, one on each level. What he finds is the player's
// once he brings it up, or has reached the bottom; under some lids sits an octopus, who keeps it all until he is paid.
//
// Each step of a dive is paid, drawn and kept before anything moves. So a game that ends in the middle of it goes on
// where it was, and nobody gets another lid by leaving.
#pragma once

#include <string>
#include <vector>

#include "Game/Activity/BaseActivity.h"
#include "Game/Common/Prop/Granted.h"
#include "Game/Server/DataModels/MiniGames.h"

namespace Game {

struct Dive {
    static constexpr int LevelsOfPhase = 10;

    int EventId = -1;  // -1: none is under way
    int CurLevel = 0;
    int MeetOctopusCount = 0;  // times that the player went on after him
    int RelativeDepth = 1;     // levels since the surface or the last octopus
    bool IsHeld = false;       // by the octopus
    std::vector<Reward> Rewards;
    int CurPhase() const { return CurLevel / LevelsOfPhase; }
    RECORD(Dive, EventId, CurLevel, MeetOctopusCount, RelativeDepth, IsHeld, Rewards)
};

// What the last lid brings: the event's own prize, and everything that was found on the way.
struct SunkenTreasure {
    Granted Final, Found;
};

class VorazDivingProfile : public ServerActivity {
public:
    VorazDivingProfile() { ActivityName = "voraz_diving"; }

    int PlayCount = 0;  // dives in this event
    int PlayCountInDay = 0;
    int MeetOctopusCountInEvent = 0;  // times that the player went on after him
    DateTime LastPlayTime;
    std::vector<DivingReward> DivingRewards;  // a table for each phase
    std::vector<Reward> FinalRewards;
    int FirstPlayInEventConsume = 0, FirstPlayInDayConsume = 0, FirstOctopusInEventConsume = 0,
        FirstOctopusInActivityConsume = 0;
    std::vector<int> PlayConsume{0}, OctopusConsume{0};
    Game::Dive Dive;

    ActivityStatus GetStatus() const override;
    bool CanDisplayMenu() const override;
    bool CanAutoOpenWindow() override;
    MenuCaption GetMenuCaption() const override;
    std::vector<std::string> GetAssetLabels() const override { return {"Lable_VorazDiving"}; }  // so it is published
    void Join();
    void CheckDay();  // counts the day's dives anew

    // Prices in gems. One that equals FirstPlayInDayConsume may be paid with an advert.
    int GetPlayConsume() const;
    int GetOctopusConsume() const;

    // The dive
    bool IsDiving() const { return EventId >= 0 && Dive.EventId == EventId; }
    bool IsOver() const { return GetEndRemainTime() <= 0; }  // no other dive begins
    int MaxLevel() const;
    std::vector<RangedReward> GetRewardsByLevel(int level) const;
    bool BeginDive(bool isConsume);  // false when the gems are short; without isConsume nothing is paid
    bool IsMeetOctopus() const;      // under the lid that is opened now
    float GetOctopusWeight() const;  // how likely that is
    Reward GetRandomReward(int level) const;
    void MeetOctopus();
    bool GoOnAfterOctopus(bool isConsume);
    SunkenTreasure Find(const Reward& reward);    // and on to the next level; empty but for the last one
    Granted EndDive(const std::string& channel);  // with what was found, unless the octopus has it

    std::vector<Reward> TakeUncollected() override;
    void OnServerDataFetched(const InGameEvent* event) override;

    void FixErrorData() override;
    CLASS(VorazDivingProfile, PersistentScriptableObject, Dive)  // the rest has a file of its own on this device

protected:
    void UpdateLocalData(const InGameEvent& event) override;
    void ClearProfileData() override;

private:
    template <class Visit>
    void ForEachStored(Visit visit);
    int GetProtectionCount() const;
    const DivingReward* Table(int level) const;
    bool Pay(int price, bool isConsume);
    void Keep();
};

}  // namespace Game
