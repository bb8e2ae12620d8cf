// Every booster, pet and wave skill, fired in every kitchen. Whatever leaves the table goes to a guest, portion by portion.
#include "Game/Activity/AmusementPark/ChallengeSkillMessages.h"
#include "Game/Activity/AmusementPark/Model/AmusementParkConfig.h"
#include "Game/Activity/AmusementPark/Model/AmusementParkProfile.h"
#include "Game/Common/Prop/ConsumablesConfig.h"
#include "Game/Common/Prop/ConsumablesProfile.h"
#include "Game/Guide/GuideMessages.h"
#include "Game/PetHome/PetConfig.h"
#include "Game/Restaurant/Customer/ExpenseMessages.h"
#include "Game/Restaurant/Model/ActivityLevelConfig.h"
#include "Game/Restaurant/Model/RestaurantConfig.h"
#include "Game/Restaurant/UI/GameTarget/GameTargetHud.h"
#include "Game/Restaurant/UI/ShortcutTool/ShortcutToolBar.h"
#include "Tests/Game/Restaurant/InKitchen.h"

namespace Game {
namespace {

class BoostersInKitchens : public InKitchen {
protected:
    using Places = std::vector<Handle<ProductContainer>>;

    // Any level of the town or of an event with all of the restaurant's dishes; 0: nobody cooks there.
    static int LastLevel(int region, LevelType& type) {
        type = LevelType::Normal;
        if (const int level = Config<LevelConfig>().GetMaxLevelIdByRegion(region); level > 0) return level;
        type = LevelType::Activity;
        int last = 0;
        for (const LevelEntry* level : Config<ActivityLevelConfig>().GetLevelsByRegion(region))
            if (level->LevelType == type) last = std::max(last, level->Id);
        return last;
    }

    // A level that goes on for as long as the test wants, where no device fills itself.
    void Prepare() {
        Messages().RegisterMessage(MessageKey::OrderEntity_PayForTheOrder, LifeId(_listener),
                                   [this](int dishes) { _served += dishes; });
        LevelEntry& row = *Level()->LevelInfo()->LevelEntry();
        row.Limits.NoAwayVistors = row.Limits.NoBurn = row.Limits.NoTrash = false;
        Level()->LevelStatistics->AddExtraLimitTimer(10'000);
        Level()->LevelStatistics->AddExtraCustomer(1'000);
        for (const auto& device : Level()->WorkTable->GetAllInChildren<ContainerGroup>()) device->_autoFill = false;
    }

    static Places GuestPlaces() {
        Places places = Level()->WorkTable->GetAllInChildren<ProductContainer>();
        std::erase_if(places, [](const auto& place) { return !place->IsActiveAndEnabled() || !place->ServesCustomers(); });
        return places;
    }
    static int PortionsOn(const Handle<ProductContainer>& place) {
        auto board = place.As<MultipleTouchContainer>();
        return board ? board->PortionsLeft() : !place->IsEmpty();
    }
    static int OnTable() {
        int portions = 0;
        for (const auto& place : GuestPlaces()) portions += PortionsOn(place);
        return portions;
    }

    // A finished dish on each free place, and somebody for one of each device.
    void SetTable() {
        for (const auto& place : GuestPlaces()) {
            if (!place->IsEmpty() || place->IsBeReserved()) continue;
            const int group = PersistentObjectLocator::Get<GameConfig>().QueryById<UpgradableEntry>(place->LinkedId())->DishGroup;
            for (const DishEntry* dish : Config<DishConfig>().GetDishInfosByDishGroup(group))
                if (place->IsEmpty()) place->ForceReceivedDish(dish->Id);
        }
        auto areDone = [] {
            return std::ranges::all_of(GuestPlaces(), [](const auto& place) { return place->IsReadyToServe(); });
        };
        for (int i = 0; i < 40 && !areDone(); ++i) Pass(0.5);
        for (const Handle<Expense>& payment : SceneObject::FindComponents<Expense>())
            if (!payment->IsGet) payment->GetExpense(true);
    }
    static void Seat(int dish, float patience) {
        const std::vector<Food> wanted = WantedDishes();
        if (!Has(wanted, Config<DishConfig>().GetIngredients(dish)))
            Level()->CustomerManager->ForceCreateCustomer({dish}, patience, -1);
    }
    static void SeatGuests() {
        std::set<int> devices;
        for (const auto& place : GuestPlaces())
            if (devices.insert(place->LinkedId()).second) Seat(place->DishId(), -1);
    }

    // How many dishes guests have got meanwhile. Those that the booster brings itself come from no plate.
    int Fire(const std::string& what, const std::function<void()>& fire, double seconds = 2, int ownDishes = 0) {
        SetTable();
        SeatGuests();
        const int before = OnTable(), served = _served;
        EXPECT_GT(before, 0) << what;
        fire();
        Pass(seconds);
        EXPECT_TRUE(Level() && Level()->IsRunning()) << what;
        EXPECT_EQ(before - OnTable(), _served - served - ownDishes) << what << " left the table with something else";
        return _served - served;
    }
    void FirePets() {
        for (const PetEntry* pet : Config<PetConfig>().QueryAllPets()) {
            const int served = Fire("pet " + std::to_string(pet->Id), [pet] {
                Level()->TargetHud->PetManager->ChangePet(pet->Id);
                Messages().DispatchMessage(MessageKey::Guide_ForceShowPetSkill);
            });
            const bool serves = pet->QueryActiveSkill(true)->Effect == PetSkillType::AutomaticServing;
            EXPECT_EQ(served > 0, serves) << pet->Id;
        }
    }
    void FireBoosters() {
        for (const ConsumablesEntry& booster : Config<ConsumablesConfig>().AllEntries()) {
            const std::string name = "booster " + std::to_string(booster.Id);
            if (booster.Type == ConsumableType::ShortcutTool) {
                for (const auto& tool : Level()->TargetHud->ToolBar->ToolItems())
                    if (tool->CheckPropId(booster.Id))
                        Fire(name, [&] { tool->ItemBtn->Click(); }, 2, booster.Effect == EffectType::UniversalFood);
            } else if (booster.Type == ConsumableType::RestaurantTool) {
                const int served =
                    Fire(name, [&] { Level()->LevelInfo()->LevelBuffs.AddBuff(booster.Id, true); });
                if (booster.Effect == EffectType::AutoServer) EXPECT_GT(served, 0);
            } else if (booster.Type == ConsumableType::OneMoreChance) {
                Fire(name, [&] { Config<ConsumablesConfig>().TakeEffect(booster.Id); });
            }
        }
    }

    // The run's first power is chosen at once; limits and skills come as the test wants.
    void EnterWaves(int restaurant) {
        Profile<AmusementParkProfile>()->SetChallengeRestaurantIdByLevelType(LevelType::HungerChallenge, restaurant);
        ChosenLevel().LevelType = LevelType::HungerChallenge;
        Windows().DestroyAllWindows();
        Scene::Load("GameScene", false);
        TouchIn("SkillChooseWindow", "GListSkills");
        GameWindows::Tap(Find("SkillChooseWindow", "GListSkills").As<UIList>()->ItemAt(0));
        TouchIn("SkillChooseWindow", "BtnOk");
        for (int i = 0; i < 600 && !(Level() && Level()->IsRunning()); ++i) Frame::Step(Step);
    }
    static void Take(int skill) { Messages().DispatchMessage(MessageKey::Challenge_GetSkill, skill); }
    // Somebody is about to leave without his dish; answers how many have got theirs.
    int SaveImpatientGuest(int dish) {
        const Food food = Config<DishConfig>().GetIngredients(dish);
        return Fire("a close call", [&] {
            Level()->LevelStatistics->CloseCallCd = 0;
            for (const auto& guest : Level()->CustomerManager->GetWaitingCustomers())
                for (const OrderRef& order : guest->GetAllCanCompleteOrders())
                    if (order->Id == dish) return guest->ModifyMood(0.2f);
        });
    }

    int _served = 0;
    Object _listener;
};

TEST_F(BoostersInKitchens, TakeNoMoreFromTheTableThanGuestsGet) {
    Profile<RestaurantProfile>()->DebugChangePassedLevel(Config<LevelConfig>().AllEntries().back().Id);
    for (const ConsumablesEntry& booster : Config<ConsumablesConfig>().AllEntries()) {
        auto item = Profile<ConsumablesProfile>()->GetOrCreateEntry(booster.Id);
        item->Count = 1'000;
        item->PlayedUnlockAnim = true;
    }
    int kitchens = 0;
    for (const RestaurantDataEntry& restaurant : Config<RestaurantConfig>().AllEntries()) {
        LevelType type;
        const int level = LastLevel(restaurant.Region, type);
        if (level == 0) continue;
        SCOPED_TRACE(restaurant.Id);
        Enter(level, type);
        ASSERT_TRUE(Level() && Level()->IsRunning());
        Prepare();
        FirePets();
        FireBoosters();
        ++kitchens;
    }
    EXPECT_GT(kitchens, 30);
}

TEST_F(BoostersInKitchens, OfWavesServeOnePortionAtATime) {
    Profile<RestaurantProfile>()->DebugChangePassedLevel(Config<LevelConfig>().AllEntries().back().Id);
    for (int restaurant : Config<AmusementParkConfig>().AllEntries().front().Restaurants) {
        SCOPED_TRACE(restaurant);
        EnterWaves(restaurant);
        ASSERT_TRUE(Level() && Level()->IsRunning());
        Prepare();
        int closeCall = 0;
        for (const AmusementParkSkillEntry& skill : Config<AmusementParkSkillConfig>().AllEntries()) {
            if (skill.BuffType == BuffType::CloseCall) closeCall = skill.Id;
            else if (skill.Group == SkillGroup::Growth || skill.Group == SkillGroup::Temporary)
                Fire("skill " + std::to_string(skill.Id), [&] { Take(skill.Id); }, 0.5);
        }
        Take(closeCall);
        std::set<int> dishes;
        SetTable();
        for (const auto& place : GuestPlaces()) dishes.insert(place->DishId());
        int saved = 0;
        for (int dish : dishes) {
            const int served = SaveImpatientGuest(dish);
            EXPECT_LE(served, 1);
            saved += served;
        }
        EXPECT_GT(saved, 1);
    }
}

}  // namespace
}  // namespace Game
