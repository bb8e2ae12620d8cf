// Every booster, pet and wave skill, fired in every kitchen. Whatever leaves the table goes to a guest, portion by
// portion.
#include "Game/Activity/AmusementPark/ChallengeSkillMessages.h"
#include "Game/Activity/AmusementPark/Model/AmusementParkConfig.h"
#include "Game/Common/Prop/ConsumablesConfig.h"
#include "Game/Common/Prop/ConsumablesProfile.h"
#include "Game/Guide/GuideMessages.h"
#include "Game/PetHome/PetConfig.h"
#include "Game/Restaurant/Customer/CustomerMessages.h"
#include "Game/Restaurant/Customer/ExpenseMessages.h"
#include "Game/Restaurant/Model/ActivityLevelConfig.h"
#include "Game/Restaurant/Model/DeviceConfig.h"
#include "Game/Restaurant/Model/RestaurantConfig.h"
#include "Game/Restaurant/UI/GameTarget/GameTargetHud.h"
#include "Game/Restaurant/UI/ShortcutTool/ShortcutToolBar.h"
#include "Tests/Game/Restaurant/InKitchen.h"

namespace Game {
namespace {

// The fixture counts portions on the table and dishes handed to guests, fires one effect and
// compares both changes. Prepare() has to run after a level is entered and before the first
// Fire(), because refilled plates would upset the count.
class BoostersInKitchens : public InKitchen {
protected:
    using Places = std::vector<Handle<ProductContainer>>;

    // The message carries a number of dishes, so one paid order may add more than one to the
    // total.
    BoostersInKitchens() {
        Messages().RegisterMessage(MessageKey::OrderEntity_PayForTheOrder, LifeId(_listener),
                                   [this](int dishes) { _served += dishes; });
        // The last entry of the level table is marked as passed and all devices get their highest
        // level, before any kitchen is entered.
        Profile<RestaurantProfile>()->DebugChangePassedLevel(Config<LevelConfig>().AllEntries().back().Id);
        for (const DeviceEntry& device : Config<DeviceConfig>().AllEntries())
            Profile<RestaurantProfile>()->GetUpgradableEntryById(device.Id)->Level = device.MaxLevel;
    }

    // Any level of the town or of an event with all of the restaurant's dishes; 0: nobody cooks there.
    static int LastLevel(int region, LevelType& type) {
        // The type is a second result. It stays Normal if the region has ordinary levels;
        // otherwise it becomes Activity and the highest level id of that type is taken. A region
        // without either gives 0, which the caller must skip.
        type = LevelType::Normal;
        if (const int level = Config<LevelConfig>().GetMaxLevelIdByRegion(region); level > 0) return level;
        type = LevelType::Activity;
        int last = 0;
        for (const LevelEntry* level : Config<ActivityLevelConfig>().GetLevelsByRegion(region))
            if (level->LevelType == type) last = std::max(last, level->Id);
        return last;
    }

    // A level that goes on for as long as the test wants, where no device fills itself and only invited guests come.
    void Prepare() {
        Pass(1);
        Messages().DispatchMessage(MessageKey::CustomerManager_UpdatePresentStatus, false);
        // This is a reference to the level's own row, so the limits are changed in place for the
        // level that is running.
        LevelEntry& row = *Level()->LevelInfo()->LevelEntry();
        row.Limits.NoAwayVistors = row.Limits.NoBurn = row.Limits.NoTrash = false;
        Level()->LevelStatistics->AddExtraLimitTimer(10'000);
        Level()->LevelStatistics->AddExtraCustomer(1'000);
        // A device that refilled itself between the two counts of Fire() would hide a portion that
        // had left the table.
        for (const auto& device : Level()->WorkTable->GetAllInChildren<ContainerGroup>()) device->_autoFill = false;
    }

    // The list is made anew at each call, so places that have been switched on or off meanwhile
    // are taken into account.
    static Places GuestPlaces() {
        Places places = Level()->WorkTable->GetAllInChildren<ProductContainer>();
        std::erase_if(places,
                      [](const auto& place) { return !place->IsActiveAndEnabled() || !place->ServesCustomers(); });
        return places;
    }
    // A container for several touches counts its remaining portions; any other place counts as 1
    // when it holds something and 0 when it is empty.
    static int PortionsOn(const Handle<ProductContainer>& place) {
        auto board = place.As<MultipleTouchContainer>();
        return board ? board->PortionsLeft() : !place->IsEmpty();
    }
    static int OnTable() {
        int portions = 0;
        for (const auto& place : GuestPlaces()) portions += PortionsOn(place);
        return portions;
    }

    // Gives one ingredient a second until the press is ready. After 20 it stops, so a press that
    // can't be filled doesn't hang the test.
    void Feed(const Handle<EnergyStorageContainer>& press, int ingredient) {
        for (int i = 0; i < 20 && !press->IsReadyToServe(); ++i) {
            press->OnServed(BoxOf(ingredient), false);
            Pass(1);
        }
    }
    // A finished dish on each free place, and somebody for one of each device.
    void SetTable() {
        for (const auto& place : GuestPlaces()) {
            // Full places keep their dish, and reserved ones are left alone because a dish there
            // is already promised. Calling this again therefore only fills gaps.
            if (!place->IsEmpty() || place->IsBeReserved()) continue;
            // The device's upgrade entry names its dish group, and the first dish of that group
            // stands for the whole device.
            const int group =
                PersistentObjectLocator::Get<GameConfig>().QueryById<UpgradableEntry>(place->LinkedId())->DishGroup;
            const DishEntry& dish = *Config<DishConfig>().GetDishInfosByDishGroup(group).front();
            // A press gets ingredients until it is ready by itself, while other places receive the
            // finished dish directly.
            if (auto press = place.As<EnergyStorageContainer>())
                Feed(press, dish.Ingredients.front());
            else
                place->ForceReceivedDish(dish.Id);
        }
        auto areDone = [] {
            return std::ranges::all_of(GuestPlaces(), [](const auto& place) { return place->IsReadyToServe(); });
        };
        // Waits at most 40 times half a second, 20 seconds in all, and goes on even if some place
        // is still not ready.
        for (int i = 0; i < 40 && !areDone(); ++i) Pass(0.5);
        // Filling the table took time and patience. Moods are restored last, so that guests don't
        // walk out in the middle of the measurement.
        for (const auto& guest : Level()->CustomerManager->GetWaitingCustomers()) guest->Mood = guest->MaxMood;
        for (const Handle<Expense>& payment : SceneObject::FindComponents<Expense>())
            if (!payment->IsGet) payment->GetExpense(true);
    }
    // Orders are compared by ingredients, not by dish id. If a waiting guest already wants the
    // same food, nobody else is invited.
    static void Seat(int dish, float patience) {
        const std::vector<Food> wanted = WantedDishes();
        if (!Has(wanted, Config<DishConfig>().GetIngredients(dish)))
            Level()->CustomerManager->ForceCreateCustomer({dish}, patience, -1);
    }
    static void SeatGuests() {
        // The insertion succeeds just for the first place of a device, so a device with three
        // places still brings one guest at most.
        std::set<int> devices;
        for (const auto& place : GuestPlaces())
            if (devices.insert(place->LinkedId()).second) Seat(place->DishId(), -1);
    }

    // How many dishes guests have got meanwhile. Those that the booster brings itself come from no plate.
    int Fire(const std::string& what, const std::function<void()>& fire, double seconds = 2, int ownDishes = 0) {
        // The table has to be set first, because the guests order what lies on it. Both counts are
        // taken after that, so nothing done in preparation is measured.
        SetTable();
        SeatGuests();
        const int before = OnTable(), served = _served;
        // With an empty table the comparison below could hold although nothing had been tried.
        EXPECT_GT(before, 0) << what;
        fire();
        Pass(seconds);
        EXPECT_TRUE(Level() && Level()->IsRunning()) << what;
        // Portions gone must equal dishes served, less those the booster brought. If 6 portions
        // become 4 and guests got 3 dishes, one of them must be the booster's own: 6 - 4 = 3 - 1.
        EXPECT_EQ(before - OnTable(), _served - served - ownDishes) << what << " left the table with something else";
        return _served - served;
    }
    void FirePets() {
        for (const PetEntry* pet : Config<PetConfig>().QueryAllPets()) {
            // The pet is changed inside the fired action, after the table is set, and its skill is
            // then called by message without waiting for its usual moment.
            const int served = Fire("pet " + std::to_string(pet->Id), [pet] {
                Level()->TargetHud->PetManager->ChangePet(pet->Id);
                Messages().DispatchMessage(MessageKey::Guide_ForceShowPetSkill);
            });
            const bool serves = pet->QueryActiveSkill(true)->Effect == PetSkillType::AutomaticServing;
            // Checked both ways: a pet with automatic serving must serve somebody, and a pet with
            // another skill must serve nobody.
            EXPECT_EQ(served > 0, serves) << pet->Id;
        }
    }
    // The type decides how a booster is fired: by its button, as a level buff or through its
    // effect. Other types are passed over.
    void FireBoosters() {
        for (const ConsumablesEntry& booster : Config<ConsumablesConfig>().AllEntries()) {
            const std::string name = "booster " + std::to_string(booster.Id);
            if (booster.Type == ConsumableType::ShortcutTool) {
                // The comparison with UniversalFood is passed as a number: 1 dish that comes from
                // no plate for that effect, 0 for the others.
                for (const auto& tool : Level()->TargetHud->ToolBar->ToolItems())
                    if (tool->CheckPropId(booster.Id))
                        Fire(
                            name, [&] { tool->ItemBtn->Click(); }, 2, booster.Effect == EffectType::UniversalFood);
            } else if (booster.Type == ConsumableType::RestaurantTool) {
                const int served = Fire(name, [&] { Level()->LevelInfo()->LevelBuffs.AddBuff(booster.Id, true); });
                if (booster.Effect == EffectType::AutoServer) EXPECT_GT(served, 0);
            } else if (booster.Type == ConsumableType::OneMoreChance) {
                Fire(name, [&] { Config<ConsumablesConfig>().TakeEffect(booster.Id); });
            }
        }
    }

    // The run's first power is chosen at once; limits and skills come as the test wants.
    void EnterWaves(int restaurant) {
        // The shared table itself is overwritten, so whichever challenge is picked plays in this
        // restaurant. Whoever loops over the old list must hold a copy of it.
        for (const AmusementParkEntry& challenge : Config<AmusementParkConfig>().AllEntries())
            const_cast<AmusementParkEntry&>(challenge).Restaurants = {restaurant};
        ChosenLevel().LevelType = LevelType::HungerChallenge;
        // Windows left from the run before must be gone, or the touches below could meet them
        // instead of the new skill choice.
        Windows().DestroyAllWindows();
        Scene::Load("GameScene", false);
        TouchIn("SkillChooseWindow", "GListSkills");
        GameWindows::Tap(Find("SkillChooseWindow", "GListSkills").As<UIList>()->ItemAt(0));
        TouchIn("SkillChooseWindow", "BtnOk");
        for (int i = 0; i < 600 && !(Level() && Level()->IsRunning()); ++i) Frame::Step(Step);
    }
    static void Take(int skill) { Messages().DispatchMessage(MessageKey::Challenge_GetSkill, skill); }
    // A guest who is about to leave without this dish gets one portion of it.
    void ExpectSaved(int dish) {
        // Guests who already wait are sent off first; otherwise one of them could take the dish
        // and blur the count.
        Handle<CustomerManager> guests = Level()->CustomerManager;
        for (const auto& other : guests->GetWaitingCustomers()) other->OnGameOver();
        // An invitation may not bring a waiting guest at once, so it is repeated with a freshly
        // set table, up to 40 times.
        for (int i = 0; i < 40 && !guests->HaveWaitingCustomer(); ++i) {
            SetTable();
            Pass(0.5);
            guests->ForceCreateCustomer({dish}, -1, -1);
        }
        ASSERT_TRUE(guests->HaveWaitingCustomer());
        const int before = OnTable(), served = _served;
        // The skill's waiting time is cleared, since this method runs for one dish right after
        // another.
        Level()->LevelStatistics->CloseCallCd = 0;
        guests->GetWaitingCustomer()->ModifyMood(0.2f);
        Pass(2);
        EXPECT_EQ(_served - served, 1) << dish;
        EXPECT_EQ(before - OnTable(), 1) << dish;
    }

    // Runs on through the whole test and is not reset; users compare it with a value they noted
    // before.
    int _served = 0;
    Object _listener;
};

TEST_F(BoostersInKitchens, TakeNoMoreFromTheTableThanGuestsGet) {
    for (const ConsumablesEntry& booster : Config<ConsumablesConfig>().AllEntries()) {
        // A large stock keeps the boosters from running out across all kitchens, and the unlock
        // animation counts as already played.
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
    // Regions without levels are skipped silently, so this makes sure that the loop has really
    // visited kitchens.
    EXPECT_GT(kitchens, 30);
}

TEST_F(BoostersInKitchens, OfWavesServeOnePortionAtATime) {
    // The list is copied because EnterWaves() replaces the restaurants in the very table it comes
    // from.
    for (int restaurant : std::vector(Config<AmusementParkConfig>().AllEntries().front().Restaurants)) {
        SCOPED_TRACE(restaurant);
        EnterWaves(restaurant);
        ASSERT_TRUE(Level() && Level()->IsRunning());
        Prepare();
        int closeCall = 0;
        for (const AmusementParkSkillEntry& skill : Config<AmusementParkSkillConfig>().AllEntries()) {
            // The skill that rescues leaving guests is only noted here and taken last, so that it
            // can't serve during the measurements of the others.
            if (skill.BuffType == BuffType::CloseCall)
                closeCall = skill.Id;
            else if (skill.Group == SkillGroup::Growth || skill.Group == SkillGroup::Temporary)
                Fire(
                    "skill " + std::to_string(skill.Id), [&] { Take(skill.Id); }, 0.5);
        }
        Take(closeCall);
        std::set<int> dishes;
        SetTable();
        // Several places may hold the same dish; the set leaves one rescue for each different
        // dish.
        for (const auto& place : GuestPlaces()) dishes.insert(place->DishId());
        for (int dish : dishes) ExpectSaved(dish);
    }
}

}  // namespace
}  // namespace Game
