// What the achievements count of the player's deeds.
#include "Game/Achievement/AchievementsManager.h"
#include "Game/Common/Message/Deed.h"

namespace Game {

namespace {

using enum AchievementType;

void Count(AchievementType type, int count = 1) {
    AchievementsManager::Instance().RecordNum(type, count);
}

AchievementType EnthusiasmFor(int booster) {
    struct Range {
        int First, Last;
        AchievementType Type;
    };
    static constexpr Range Ranges[] = {
        {12010011, 12010011, ChocolateEnthusiast},
        {12010021, 12010021, CakeEnthusiast},
        {12020051, 12020051, NonStickPanEnthusiast},
        {12020041, 12020043, InstantCookingEnthusiast},
        {12020031, 12020035, OrganicFoodEnthusiast},
        {12020071, 12020071, ViolinEnthusiast},
        {12030111, 12030113, ControllerOfTime},
        {12030121, 12030123, Hospitality},
        {12050151, 12050151, PetFriend},
        {12050152, 12050152, PetCaringMaster},
        {12050153, 12050153, PetEnthusiast},
    };
    for (const Range& range : Ranges)
        if (booster >= range.First && booster <= range.Last) return range.Type;
    return Invalid;
}

void CountForAchievements(Deed deed, const DeedDetails& details) {
    AchievementsManager& achievements = AchievementsManager::Instance();
    switch (deed) {
        case Deed::LeftLevel:
        case Deed::GaveUpLevel:
            achievements.SetNum(SuperStarChef, 0);  // wins in a row
            return Count(TheLostPeople);
        case Deed::OpenedFirstRestaurant:
            if (achievements.GetRecordNum(RestaurantKing) == 0) achievements.SetNum(RestaurantKing, 1);
            return;
        case Deed::OpenedRestaurant: return Count(RestaurantKing);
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
            if (AchievementType own = EnthusiasmFor(details.Which); own != Invalid) Count(own);
            return;
        case Deed::CombinedBoosters: return Count(BoosterAlchemist, details.Count);
        case Deed::GotClothing: return Count(MasterOfDressing);
        case Deed::GotFurniture: return Count(MasterOfFurniture);
        case Deed::GotPet: return Count(PetLove);
        case Deed::GotPetPieces: return Count(MasterOfPetCardPiece, details.Count);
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
