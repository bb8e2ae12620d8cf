// A level that runs, and one place of a pan in it: cooks 6 seconds, burns after 10 more.
#pragma once

#include "Engine/Stage/Stage.h"
#include "Engine/Stage/Template.h"
#include "Game/Restaurant/Manager/LevelManager.h"
#include "Game/Restaurant/Manager/ProductManager.h"
#include "Game/Restaurant/Model/DeviceConfig.h"
#include "Game/Restaurant/Model/DishConfig.h"
#include "Game/Restaurant/Model/DishGroupConfig.h"
#include "Game/Restaurant/Model/IngredientConfig.h"
#include "Game/Restaurant/Model/LevelInfo.h"
#include "Game/Restaurant/Model/RestaurantProfile.h"
#include "Game/Restaurant/RestaurantEntity/Base/ContainerGroup.h"
#include "Game/Restaurant/RestaurantEntity/Model/ProductHolder.h"
#include "Game/Restaurant/RestaurantEntity/Model/ProductStepMachines.h"
#include "Tests/Game/SaveWorld.h"

namespace Game {

// Sets up the smallest surroundings food can cook in. Tests call Cook for a piece of food on
// OnPan, let time pass and read what the place wrote down.
class FoodWorld : public SaveWorld {
protected:
    static constexpr int Pan = 22000101, Bun = 23000101, Meat = 23000102, Cheese = 23000103;

    // Writes down what the food reports.
    class Place : public ProductContainer {
    public:
        // Words are added in the order of the calls, each with a space after it, so one string
        // comparison checks both what happened and when.
        std::string Story;
        void OnEnterCooking() override { Story += "cooking "; }
        // One hook reports two moments, told apart by its argument.
        void OnCooked(bool isIntoCooked) override { Story += isIntoCooked ? "cooked " : "burning "; }
        void OnEnterBurnt() override { Story += "burnt "; }
        // Left empty so that a change of state sets off nothing from the base class and leaves no
        // word in the story.
        void OnProductStateChanged() override {}
    };

    FoodWorld() {
        Start();
        Use<DeviceConfig>("22000101 Region=1 MaxLevel=3 CookTime=6 OverCook=10 Portions=4");
        Use<IngredientConfig>(R"(
            23000101 Region=1 MaxLevel=3
            23000102 Region=1 MaxLevel=3
            23000103 Region=1 MaxLevel=3)");
        Info = std::make_shared<LevelInfo>();
        PersistentObjectLocator::Register(Info);
        Level = SceneObject::Create("Level")->Add<LevelManager>();
        Level->LevelStatistics = std::make_shared<LevelStatistics>();
        Level->ChangeStatus(LevelStatus::Running, true);
        Handle<SceneObject> kitchen = SceneObject::Create("Kitchen");
        OnPan = kitchen->Add<Place>();
        // No Init is called on this group, so the times are set by hand to the same 6 and 10 as in
        // the config row.
        OnPan->ContainerGroup = kitchen->Add<ContainerGroup>();
        OnPan->ContainerGroup->CookTime = 6;
        OnPan->ContainerGroup->OverCookTime = 10;
    }
    // Runs before the members go, so Info still exists while the stage is cleared.
    ~FoodWorld() override { Stage::Clear(); }

    // The id must have an entry in the profile; the result is used without a check.
    static void SetLevel(int id, int level) { Profile<RestaurantProfile>()->GetUpgradableEntryById(id)->Level = level; }
    // The first number handed on is fixed at 1, and the order differs here: the effect comes
    // before the strength.
    void AddBuff(EffectType effect, float strength, int uses = -1) {
        Info->LevelBuffs.AddBuff(1, strength, effect, uses);
    }

    // The message after the check is only built when it fails, so the first error is not read from
    // an empty list.
    static Handle<SceneObject> Make(const std::string& text, Handle<SceneObject> parent = nullptr) {
        auto written = Template::Read(text, "Test.txt");
        EXPECT_TRUE(written->Errors().empty()) << written->Errors()[0];
        return written->Instantiate(parent);
    }
    // Food with the machine and, in lines of their own, whatever else stands on its object. It begins to cook.
    Handle<ProductCooking> Cook(const std::string& machine = "DefaultProductStateMachine", const std::string& food = "",
                                const std::string& others = "") {
        // The text depends on indentation. `food` continues the ProductCooking line, `machine`
        // begins its own line after four spaces, and `others` must bring its indentation along.
        // The machine's events go to the ProductCooking on the same object, which `.` stands for.
        Handle<SceneObject> made = Make(
            R"(
object Food
    ProductCooking LinkedId=22000101 StateMachine=. CookingTimer=./Timer )" +
                food + R"(
)" + others + R"(
    )" + machine +
                R"( _initialState=Cooking ReadyToServeStates=Cooked,Burning CookingStates=Cooking ThrowToTrashStates=Burnt
        OnEnterCooking .:ProductCooking OnEnterCooking
        OnExitCooking .:ProductCooking OnExitCooking
        OnEnterCooked .:ProductCooking OnEnterCooked
        OnEnterBurning .:ProductCooking OnEnterBurning
        OnEnterBurnt .:ProductCooking OnEnterBurnt
        OnStateChanged .:ProductCooking OnChangeState
    object Timer
        CookerTimer WorkNode=./Work WorkingLoadBar=./Work BurntNode=./Burn BurningLoadBar=./Burn BurnBg=./Burn
        object Work
            CanvasImage
        object Burn
            CanvasImage
)",
            OnPan->Owner());
        auto product = made->Get<ProductCooking>();
        // The food needs its place before it can report anything. The short step after that sets
        // it cooking, so it is already 0.02 seconds along when a test gets it.
        product->Initialize(OnPan);
        Pass(0.02);
        return product;
    }

    std::shared_ptr<LevelInfo> Info;
    Handle<LevelManager> Level;
    Handle<Place> OnPan;
};

}  // namespace Game
