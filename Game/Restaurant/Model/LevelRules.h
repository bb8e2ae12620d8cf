// What each kind of level does in its own way. Code asks for the rule that it needs, never for the kind:
//
//     if (Level()->Rules().CombosPay) ...          // the level that is played
//     if (ChosenLevel().Rules().CostsHeart) ...    // the one that the player has chosen
//
// A new kind is a member of LevelType and a row in LevelRules.cpp. What isn't said there doesn't happen.
#pragma once

#include <memory>
#include <string>
#include <vector>

namespace Game {

enum class Deed : int;
enum class LevelType : int;
struct LevelEntry;
struct LevelInfo;
struct Reward;

// Whose devices stand in the kitchen.
enum class KitchenLevels { OfPlayer, Recommended, Best };

struct LevelRules {
    // Where its levels are. Without FindLevel somebody else makes the row.
    std::shared_ptr<LevelEntry> (*FindLevel)(int id) = nullptr;
    int (*FindRestaurant)(const LevelInfo& level) = nullptr;  // null: by the number in the level's row
    std::string (*Title)(const LevelInfo& level) = nullptr;   // of the start window

    // Before it starts.
    bool (*IsOver)(int levelId) = nullptr;  // its event has ended, and none begins any more
    bool CostsHeart = false;
    bool FollowsTown = false;      // its restaurant must be open; stories, tutorials and music of its own come along
    bool OffersUpgrades = false;   // in the start window
    bool CanBeReplayed = false;    // after a win
    bool CanBeTriedAgain = false;  // after a loss
    const char* StartPage = "Extra";
    const char* Music = "";  // begins the names of its three tracks; empty: as the restaurant plays

    // The kitchen and its guests.
    KitchenLevels Kitchen = KitchenLevels::OfPlayer;
    bool HasAllDishes = false;  // and devices, whatever the player has unlocked
    bool OnlyCouriersCome = false;
    bool OnlySpecialGuestsCome = false;
    bool GuestsTalk = false;
    float GuestsStartMood = 1;         // share of their patience
    const char* FirstGuestGuide = "";  // the moment that the tutorial knows
    bool ShowsMusicAtGuests = false;
    bool HasWaves = false;              // one made-up level after the other, with hit points instead of a goal
    bool DisplayAppliesSkills = false;  // boosters and skills take effect when their icon arrives
    bool CombosPay = false;             // on their own, with a coin that flies
    int ComboLayer = 0;                 // 0: as authored

    // What it counts for.
    bool ShowsGoal = false;         // before the start; its icons then fly to the display
    bool HasStars = false;          // kept with the best result; each new one pays
    bool IsDrawnForPlayer = false;  // the restaurant draws the next, harder after a win; it pays a part of the coins
    bool PaysCityCoins = false;
    bool HelpsPlayer = false;  // easier after many failures; the tutorial offers a booster in the last second
    bool CountsForLevelTasks = false;
    bool CountsForEvents = false;  // guests carry the badges of a running event
    bool FillsPiggyBank = false;
    bool LiesOnEventMap = false;                      // where the player then returns, and where its win counts
    std::vector<Reward> (*EventRewards)() = nullptr;  // instead of what levels pay; shown by a win of its own
    Deed DeedWhenPassed{};                            // of a run of waves
    const char* WinTitle = "GameWinNormalTitle";
};

const LevelRules& RulesOf(LevelType kind);

}  // namespace Game
