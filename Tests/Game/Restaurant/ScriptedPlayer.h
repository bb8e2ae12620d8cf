// Plays a level as a person would: it looks at the kitchen and the orders, and all it does is touch the screen.
#pragma once

#include <algorithm>
#include <map>

#include "Engine/Stage/Collider.h"
#include "Game/Common/DataConfiguration/GameConfig.h"
#include "Game/Common/Utilities/ListExtensions.h"
#include "Game/Restaurant/Customer/Expense.h"
#include "Game/Restaurant/Manager/CustomerManager.h"
#include "Game/Restaurant/Model/DishConfig.h"
#include "Game/Restaurant/Model/LevelConfig.h"
#include "Game/Restaurant/Model/RestaurantProfile.h"
#include "Game/Restaurant/RestaurantEntity/Base/ContainerGroup.h"
#include "Game/Restaurant/RestaurantEntity/Base/IngredientContainer.h"
#include "Game/Restaurant/RestaurantEntity/ChargingProductContainer.h"
#include "Game/Restaurant/RestaurantEntity/ControllableProductContainer.h"
#include "Game/Restaurant/RestaurantEntity/DeviceTrigger.h"
#include "Game/Restaurant/RestaurantEntity/EnergyStorageContainer.h"
#include "Game/Restaurant/RestaurantEntity/FireWoodProductContainer.h"
#include "Game/Restaurant/RestaurantEntity/Model/ProductHolder.h"
#include "Game/Restaurant/RestaurantEntity/MultipleChoiceContainer.h"
#include "Game/Restaurant/RestaurantEntity/MultipleTouchContainer.h"
#include "Game/Restaurant/UI/WorkTableUpgrade/UpgradePurchase.h"
#include "Game/UserData/CurrencyProfile.h"
#include "Tests/Game/GameWindows.h"

namespace Game {

class ScriptedPlayer : public GameWindows {
public:
    using GameWindows::GameWindows;
    using Food = std::vector<int>;

    // How fast the fingers are; 0: as fast as the kitchen follows. What is seen is understood at once.
    double TouchesPerMinute = 0;

    // Spends these coins as the game recommends, for somebody who is about to play that level. Deliveries have arrived.
    void BuyUpgrades(int coins, int levelId) {
        Handle<RestaurantProfile> restaurants = Profile<RestaurantProfile>();
        int region = Config<LevelConfig>().GetRegionById(levelId);
        auto restaurant = restaurants->GetRestaurantEntryByRegionId(region);
        auto purse = Profile<CurrencyProfile>()->GetCurrencyData(Config<CurrencyConfig>().CurrentCityCoin());
        purse->Amount += coins;
        auto buy = [&](SlotType kind) {
            auto thing = restaurants->GetUpgradableEntryById(restaurant->GetRecItem(kind, levelId));
            const UpgradePrice price = PriceOfUpgrade(*thing);
            if (price.Gems > 0 || price.OwnedCoins < price.Coins || BuyUpgrade(thing->Id) == UpgradeResult::Impossible)
                return false;
            if (thing->IsUpgrading) thing->SpeedUpOverTime();
            thing->TryReceiving();
            return true;
        };
        SlotType lowest;
        do lowest = restaurants->GetLowestLevelTypeInRestaurant(region);
        while (buy(lowest) || buy(lowest == SlotType::Device ? SlotType::Ingredient : SlotType::Device));
    }
    // One of the boosters that came as a gift, for levels that are marked as hard.
    void UseBooster(const LevelEntry& level) {
        constexpr int herbs = 12020031, flame = 12020041;
        if (level.Diff > 0)
            ChosenLevel().LevelBuffs.AddBuff(level.LevelGoal() == LevelGoal::Gold ? herbs : flame, true);
    }

    // Until the level has a result, or the seconds are over.
    void PlayOn(double seconds) {
        for (double end = Clock::Time() + seconds; Clock::Time() < end && Level() && !HasResult();) {
            if (!IsHandFree()) {
                Frame::Step(Step);
                continue;
            }
            if (!Act()) Pass(0.1);
            Pass(0.1);
        }
    }
    void Wait(double seconds) {
        for (; seconds > 0 && Level() && !HasResult(); seconds -= Step) Frame::Step(Step);
    }
    static bool HasResult() { return Level()->Result() != LevelResult::Unknown; }

    // One touch that brings an order further; false when there is nothing to do but wait.
    bool Act() {
        if (TurnSwitches()) return true;
        std::vector<Food> wanted = WantedDishes();
        std::vector<Handle<ProductContainer>> places = Level()->WorkTable->GetAllInChildren<ProductContainer>();
        std::erase_if(places, [](const auto& place) { return place->IsBeReserved(); });
        struct Plate {
            Food Laid;  // half or fully
            bool Melts;
        };
        std::vector<Plate> plates;
        Handle<DeviceTrigger> bell;
        size_t gathered = 0;  // dishes that wait for it
        const bool wantsThree = Level()->LevelInfo()->LevelGoal() == LevelGoal::Combo && Level()->CurComboLv() == 0;
        Handle<ProductContainer> held;  // the last of those that wait for a combo
        for (const auto& place : places) {
            if (place->IsBurnt()) return TouchTwice(place->Owner());
            if (!place->ServesCustomers() || place->IsEmpty()) continue;
            if (place->IsReadyToServe() && Has(wanted, On(place))) {
                if (auto serves = BellOf(place))
                    bell = serves, ++gathered;
                else if (wantsThree)
                    held = place, gathered += Portions(place, wanted);
                else if (Touch(place->Owner()))
                    return true;
            }
            plates.push_back({On(place), place->ProductHolder && place->ProductHolder->ProductCooking});
        }
        // A combo begins with three at once; nobody waits for the third until a guest has had enough.
        const bool isUrgent =
            std::ranges::any_of(Level()->CustomerManager->GetWaitingCustomers(),
                                [&](const auto& guest) { return guest->MoodRate() < (wantsThree ? 0.3f : 0.55f); });
        if (bell && (isUrgent || gathered >= (wantsThree ? 3 : std::min<size_t>(2, wanted.size()))) &&
            Touch(bell->Owner(), 1))
            return true;
        if (held && (isUrgent || gathered >= 3) && Touch(held->Owner())) return true;
        if (KeepDevicesGoing(places)) return true;

        // Each order gets the fullest plate that can still become it, or an empty one, and what already cooks for it.
        std::erase_if(places, [](const auto& place) { return place->ServesCustomers() || place->IsEmpty(); });
        std::ranges::stable_sort(wanted, [](const Food& a, const Food& b) { return a.size() < b.size(); });
        struct Step {
            Food Missing;
            bool IsNew, Melts;
            Handle<ProductContainer> Pan;  // holds what comes next
        };
        std::vector<Step> steps;
        for (const Food& dish : wanted) {
            auto plate = std::ranges::max_element(plates, {}, [&](const Plate& each) {
                return IsPartOf(each.Laid, dish) ? static_cast<int>(each.Laid.size()) : -1;
            });
            Plate laid{};
            if (plate != plates.end() && IsPartOf(plate->Laid, dish)) {
                laid = *plate;
                plates.erase(plate);
            }
            Step step{.Missing = Missing(laid.Laid, dish), .IsNew = laid.Laid.empty(), .Melts = laid.Melts};
            if (step.Missing.empty()) continue;
            auto pan = std::ranges::find_if(places, [&](const auto& each) {
                return IsPartOf(On(each), step.Missing) && Has(On(each), step.Missing[0]);
            });
            if (pan != places.end()) {
                step.Pan = *pan;
                places.erase(pan);
            }
            steps.push_back(std::move(step));
        }
        // What is done comes off the fire first, also when nobody waits for it any more; new food comes last.
        for (const Step& step : steps)
            if (step.Pan && CanGoOn(step.Pan) &&
                (Fill(step.Pan, step.Missing) || Touch(step.Pan->Owner())))
                return true;
        for (const Step& step : steps)
            if (step.Melts && Fetch(step.Missing, false)) return true;
        for (const Handle<Expense>& payment : SceneObject::FindComponents<Expense>())
            if (!payment->IsGet && Touch(payment->Owner(), 1)) return true;
        for (const Step& step : steps)
            if (step.Pan ? Fill(step.Pan, step.Missing) : Fetch(step.Missing, step.IsNew)) return true;
        if (bell && !wantsThree && Touch(bell->Owner(), 1)) return true;
        return std::ranges::any_of(places,
                                   [this](const auto& pan) {
                                       return pan->ProductHolder->ProductCooking && pan->IsReadyToServe() &&
                                              Touch(pan->Owner(), 5);
                                   });
    }

    // How many guests it serves in a row.
    static size_t Portions(const Handle<ProductContainer>& place, const std::vector<Food>& wanted) {
        auto board = place.As<MultipleTouchContainer>();
        const auto guests = std::ranges::count_if(wanted, [&](const Food& dish) { return Same(dish, On(place)); });
        return board ? static_cast<size_t>(std::min<int>(board->PortionsLeft(), static_cast<int>(guests))) : 1;
    }
    // Done, and there is room where it goes.
    static bool CanGoOn(const Handle<ProductContainer>& pan) {
        return pan->IsReadyToServe() && std::ranges::any_of(pan->Targets(), [&](const auto& target) {
                   auto device = target.template As<ContainerGroup>();
                   return !device || std::ranges::any_of(device->ProductContainers, [&](const auto& place) {
                       return place->IsActiveAndEnabled() && place->CanAccept(pan);
                   });
               });
    }
    // What serves a place whose own touch serves nobody.
    static Handle<DeviceTrigger> BellOf(const Handle<ProductContainer>& place) {
        if (place->ContainerGroup->_linkedSourceNum <= static_cast<int>(On(place).size())) return nullptr;
        for (const auto& bell : Level()->WorkTable->GetAllInChildren<DeviceTrigger>())
            for (const ProductGroup& group : bell->ProductContainers)
                if (std::ranges::find(group.productItems, place) != group.productItems.end()) return bell;
        return nullptr;
    }

    static std::vector<Food> WantedDishes() {
        std::vector<Food> wanted;
        for (const Handle<CustomerEntity>& customer : Level()->CustomerManager->GetWaitingCustomers())
            for (const OrderRef& order : customer->GetAllCanCompleteOrders())
                wanted.push_back(Config<DishConfig>().GetIngredients(order->IsUniversal ? SimplestDish() : order->Id));
        return wanted;
    }

    static int SimplestDish() {
        const auto& table = Config<DishConfig>();
        const LevelInfo& level = *Level()->LevelInfo();
        std::vector<int> dishes = table.DishesForRegionAndLevel(level.Region(), level.LevelId());
        return std::ranges::min(dishes, {}, [&](int dish) { return table.GetIngredients(dish).size(); });
    }

    // The first of these ingredients from its box, when there is room for it.
    bool Fetch(const Food& missing, bool isForNewPlate) {
        if (BoxOf<IngredientContainerRandomTarget>(missing[0])) return Call(missing);
        Handle<IngredientContainer> box = BoxOf(missing[0]);
        if (!box) return false;
        auto device = box->_target.As<ContainerGroup>();
        bool needsRoom = device && (isForNewPlate || !device->ProductContainers[0]->ServesCustomers());
        // What goes onto cooking food waits until that takes it.
        if (device && std::ranges::none_of(device->ProductContainers, [&](const auto& place) {
                return place->IsActiveAndEnabled() && (place->IsEmpty() || !needsRoom) && place->CanAccept(box);
            }))
            return false;
        // What goes along with it is chosen first.
        if (box->NeedExteraIngredients)
            for (int ingredient : missing)
                if (auto choice = BoxOf(ingredient); choice && !choice->_target && !IsChosen(choice))
                    return Touch(choice->Owner());
        return Touch(box->Owner());
    }
    // Somebody throws them to one of several devices: one that still fits there. What nobody ordered makes room, if that
    // is allowed.
    bool Call(const Food& missing) {
        std::vector<Handle<ProductContainer>> places;
        for (const auto& target : BoxOf<IngredientContainerRandomTarget>(missing[0])->_targets)
            for (const auto& place : target.As<ContainerGroup>()->ProductContainers)
                if (place->IsActiveAndEnabled()) places.push_back(place);
        for (int ingredient : missing) {
            auto box = BoxOf<IngredientContainerRandomTarget>(ingredient);
            if (std::ranges::any_of(places, [&](const auto& place) { return place->CanAccept(box); }))
                return Touch(box->Owner());
        }
        if (Level()->LevelInfo()->NoTrash()) return false;
        const std::vector<Food> wanted = WantedDishes();
        auto useless = std::ranges::find_if(places, [&](const auto& place) {
            return std::ranges::none_of(wanted, [&](const Food& dish) { return IsPartOf(On(place), dish); });
        });
        return useless != places.end() && TouchTwice((*useless)->Owner());
    }
    // What is half baked and waits for more.
    bool Fill(const Handle<ProductContainer>& pan, const Food& dish) {
        const Food missing = Missing(On(pan), dish);
        Handle<IngredientContainer> box = missing.empty() ? nullptr : BoxOf(missing[0]);
        return box && box->_target == pan->ContainerGroup && pan->CanAccept(box) && Touch(box->Owner());
    }
    static bool IsChosen(const Handle<IngredientContainer>& box) {
        for (const auto& menu : Level()->WorkTable->GetAllInChildren<MultipleChoiceContainer>())
            for (size_t i = 0; i < menu->SelectItems.size() && i < menu->MultipleChoiceStates.size(); ++i)
                if (menu->SelectItems[i] == box) return menu->MultipleChoiceStates[i].SelectedObj->IsActive();
        return false;
    }
    template <class Box = IngredientContainer>
    static Handle<Box> BoxOf(int ingredient) {
        for (const Handle<Box>& box : Level()->WorkTable->GetAllInChildren<Box>())
            if (Has(box->_ingredients, ingredient) && box->GetObject().template Get<Collider>()) return box;
        return nullptr;
    }
    // What is done and has nowhere to go, or must not burn, rests while its device is off, until all is gone.
    bool TurnSwitches() {
        for (const auto& lever : Level()->WorkTable->GetAllInChildren<ControllableTrigger>()) {
            std::vector<Handle<ControllableProductContainer>> pans = lever->ControllableProductContainerList;
            std::erase_if(pans, [](const auto& pan) { return !pan->IsActiveAndEnabled(); });
            const auto done = std::ranges::count_if(pans, [](const auto& pan) { return pan->IsReadyToServe(); });
            const bool mayWait = Level()->LevelInfo()->NoBurn() || std::ranges::none_of(pans, CanGoOn);
            if (pans.empty() || (pans[0]->WorkFlag ? done < std::ssize(pans) || !mayWait : done > 0)) continue;
            if (Touch(lever->Owner(), 1)) return true;
        }
        return false;
    }
    // Wood for the fires, beans for the coffee machine, the other oranges for the glass; and fish wants to be turned.
    bool KeepDevicesGoing(const std::vector<Handle<ProductContainer>>& places) {
        for (const auto& place : places) {
            auto food = place->ProductHolder ? place->ProductHolder->ProductCooking : nullptr;
            const bool waits = food && food->CurrentState() == ProductState::WaitNext && !place->IsAccepting();
            if (waits && Touch(place->Owner())) return true;
            int wanted = 0;
            if (auto oven = place.As<FireWoodProductContainer>(); oven && !oven->IsFireBurning() && !oven->IsEmpty())
                wanted = oven->TimeCtrDeviceId;
            if (auto machine = place.As<ChargingProductContainer>();
                machine && machine->WorkProgress() >= machine->ProgressLimit)
                wanted = machine->ChargingID;
            if (auto press = place.As<EnergyStorageContainer>(); press && !press->IsEmpty() && !press->IsReadyToServe())
                wanted = On(place)[0];
            if (auto supply = BoxOf(wanted); supply && Touch(supply->Owner(), 1.2)) return true;
        }
        return false;
    }

    static Food On(const Handle<ProductContainer>& place) {
        return place->ProductHolder ? place->ProductHolder->Ingredients : Food();
    }
    static bool Has(const Food& food, int ingredient) { return std::ranges::find(food, ingredient) != food.end(); }
    static bool Has(const std::vector<Food>& dishes, const Food& food) {
        return std::ranges::any_of(dishes, [&](const Food& dish) { return Same(dish, food); });
    }
    static bool Same(const Food& a, const Food& b) { return ListExtensions::SameAs(a, b); }
    static bool IsPartOf(const Food& part, const Food& dish) { return ListExtensions::IsTrueContainsAll(dish, part); }
    static Food Missing(const Food& laid, Food dish) {
        for (int ingredient : laid)
            if (auto found = std::ranges::find(dish, ingredient); found != dish.end()) dish.erase(found);
        return dish;
    }

    // Not again at once: two quick taps throw food away.
    bool Touch(const Handle<SceneObject>& object, double pause = 0.45) {
        double& last = _lastTouch.try_emplace(object.Life(), -10).first->second;
        if (!IsHandFree() || Clock::Time() - last < pause) return false;
        last = Clock::Time();
        _handFree = last + SecondsPerTouch();
        Tap(*object);
        return true;
    }
    bool TouchTwice(const Handle<SceneObject>& object) {
        if (!Touch(object)) return false;
        _handFree += SecondsPerTouch();
        if (object) Tap(*object);
        return true;
    }

private:
    bool IsHandFree() const { return Clock::Time() >= _handFree; }
    double SecondsPerTouch() const { return TouchesPerMinute > 0 ? 60 / TouchesPerMinute : 0; }

    double _handFree = 0;
    std::map<LifeId, double> _lastTouch;
};

}  // namespace Game
