// What the achievements count of the player's deeds.
#include "Game/Achievement/AchievementsManager.h"
#include "Game/Common/Message/Deed.h"
#include "Game/Common/Prop/Boosters.h"

namespace Game {

namespace {

using enum AchievementType;

void Count(AchievementType type, int count = 1) {
    AchievementsManager::Instance().RecordNum(type, count);
}

// Answers the achievement of the first range that holds the booster, both ends included; a booster
// with a single id has it as First and Last. Boosters outside the ranges give Invalid, and the
// caller then counts nothing but BoosterEnthusiast for them.
AchievementType EnthusiasmFor(int booster) {
    struct Range {
        int First, Last;
        AchievementType Type;
    };
    static constexpr Range Ranges[] = {
        {Boosters::Chocolate, Boosters::Chocolate, ChocolateEnthusiast},
        {Boosters::Cake, Boosters::Cake, CakeEnthusiast},
        {Boosters::SafePan, Boosters::SafePan, NonStickPanEnthusiast},
        {Boosters::QuickFlame, Boosters::BestQuickFlame, InstantCookingEnthusiast},
        {Boosters::OrganicFood, Boosters::BestOrganicFood, OrganicFoodEnthusiast},
        {Boosters::Violin, Boosters::Violin, ViolinEnthusiast},
        {Boosters::Hourglass, Boosters::BestHourglass, ControllerOfTime},
        {Boosters::Doorbell, Boosters::BestDoorbell, Hospitality},
        {Boosters::Biscuit, Boosters::Biscuit, PetFriend},
        {Boosters::Sausage, Boosters::Sausage, PetCaringMaster},
        {Boosters::Feast, Boosters::Feast, PetEnthusiast},
    };
    for (const Range& range : Ranges)
        if (booster >= range.First && booster <= range.Last) return range.Type;
    return Invalid;
}

// Turns a deed into changes of the counters. Count adds to a counter and SetNum replaces it, so
// each case has to know whether its number is an increase or a total. Cases that leave out
// details.Count add one for each call.
void CountForAchievements(Deed deed, const DeedDetails& details) {
    AchievementsManager& achievements = AchievementsManager::Instance();
    switch (deed) {
        case Deed::LeftLevel:
        case Deed::GaveUpLevel:
            // Only the running number falls to 0; the record's Best stays. After four wins in a
            // row Num goes from 4 to 0, but a tier with a target of 3 can still be claimed.
            achievements.SetNum(SuperStarChef, 0);  // wins in a row
            return Count(TheLostPeople);
        case Deed::OpenedFirstRestaurant:
            // Lifts the counter from 0 to 1 and leaves a higher one alone, so hearing of the first
            // restaurant again doesn't count it twice.
            if (achievements.GetRecordNum(RestaurantKing) == 0) achievements.SetNum(RestaurantKing, 1);
            return;
        case Deed::OpenedRestaurant: return Count(RestaurantKing);
        // The count is the whole number of dishes here, not an increase, so it replaces the old
        // one.
        case Deed::LearntDishes: return achievements.SetNum(DishesExpert, details.Count);
        case Deed::UpgradedDevice:
        case Deed::GotBetterDevice: return Count(EquipmentMaster, details.Count);
        case Deed::UpgradedIngredient:
        case Deed::GotBetterIngredient: return Count(FoodMaster, details.Count);
        case Deed::PerfectedDevice: return Count(StarRestaurant);
        case Deed::PerfectedIngredient: return Count(PremiumFood);
        case Deed::SpentHearts:
        case Deed::LostHeartInLevel: return Count(WarmHeart);
        case Deed::UsedBooster:
        case Deed::UsedBoosterInLevel:
            Count(BoosterEnthusiast);
            // A booster can count twice: once for boosters in general, and once for the
            // achievement of its own kind.
            if (AchievementType own = EnthusiasmFor(details.Which); own != Invalid) Count(own);
            return;
        case Deed::CombinedBoosters: return Count(BoosterAlchemist, details.Count);
        case Deed::GotClothing: return Count(MasterOfDressing);
        case Deed::GotFurniture: return Count(MasterOfFurniture);
        case Deed::GotPet: return Count(PetLove);
        case Deed::GotPetPieces: return Count(MasterOfPetCardPiece, details.Count);
        case Deed::CollectedSmiles: return Count(SmileyCollector, details.Count);
        case Deed::StartedGame:
            achievements.RecordLogin();
            achievements.RemoveDisableAchievement();
            return;
        default: return;
    }
}
REGISTER(DeedCounter{4, CountForAchievements});

}  // namespace

}  // namespace Game
