// A wave challenge of two waves in a restaurant without a kitchen.
#pragma once

#include "Engine/Stage/Stage.h"
#include "Game/Activity/AmusementPark/Model/AmusementParkConfig.h"
#include "Game/Activity/AmusementPark/Model/AmusementParkProfile.h"
#include "Game/Activity/AmusementPark/Model/ChallengeRunTimeData.h"
#include "Game/Common/Message/LevelPause.h"
#include "Game/Common/Message/MessageManager.h"
#include "Game/Common/SceneManagement/GoToScene.h"
#include "Game/Common/UI/UISystem.h"
#include "Game/Restaurant/Manager/AmusementParkManager.h"
#include "Game/Restaurant/Manager/CustomerManager.h"
#include "Game/Restaurant/Manager/ExpenseManager.h"
#include "Game/Restaurant/Manager/ProductManager.h"
#include "Game/Restaurant/Model/CustomerConfig.h"
#include "Game/Restaurant/Model/DishGroupConfig.h"
#include "Game/Restaurant/Model/LevelInfo.h"
#include "Game/Restaurant/Model/RestaurantConfig.h"
#include "Game/Restaurant/RestaurantEntity/Model/ProductHolder.h"
#include "Game/Restaurant/UI/GameFail/GameFailReason.h"
#include "Game/Restaurant/UI/GameTarget/ChallengeTargetHud.h"
#include "Tests/Game/ContentWorld.h"
#include "Tests/Game/EconomyWorld.h"

namespace Game {

// Puts up the tables and the level data that a challenge is played with, without starting a run.
// The skill ids in the enum, the rows of the skill table and the shared Info belong together: a
// test names a skill by the enum and changes the level through Info, which is the same object that
// is registered with the locator. WaveLevel builds the running level on top of this.
class ChallengeWorld : public WithContent<EconomyWorld> {
protected:
    static constexpr int Event = 480001;
    // The enumerators count up from 1 and must stay in step with the row ids of the skill table
    // below, so Loss is 11 (DoNotLostAnyCustomer) and Wrong is 17 (DoNotServeWrong). A row put in
    // the middle needs its enumerator at the same place, or the later names point at other skills.
    enum Skill {
        Shield30 = 1,
        Double,
        Excite,
        Important,
        MoreShield,
        Drink,
        RallyOnce,
        Kind,
        Hurry,
        MoreHp,
        Loss,
        Burn,
        Hormones,
        MuchMoreHp,
        NoBurn,
        NoThrow,
        Wrong
    };

    ChallengeWorld() {
        // The debuffs 11 and 12 are rows of the skill table below, Loss and Burn in the enum. In
        // the evaluation the lower and upper bounds are equal, 10, 20 and 30, so there is one
        // exact value to expect and no range.
        Use<AmusementParkConfig>(R"(
            480001 InitialHp=100 WaveNumber=2 ResurrectValue=40 Restaurants=35001,35002,35003 Debuffs=11,12
                Rewards ItemId=1100100 PassRewardId=12010011
                StandardForEvaluation LostHpMin=10 LostHpMax=10 PerfectMin=20 PerfectMax=20 ConsecutivePerfectMin=30 ConsecutivePerfectMax=30)");
        // The third row belongs to event 480002 though it shares the region. It is there to be
        // left out: event 480001 has two waves, as its WaveNumber says.
        Use<AmusementParkLevelConfig>(R"(
            1 EventId=480001 Region=35001 Number=1
                WaveData WaveNum=1 WaveOrder=3
            2 EventId=480001 Region=35001 Number=2
                WaveData WaveNum=2 WaveOrder=3
            3 EventId=480002 Region=35001 Number=3
                WaveData WaveNum=1 WaveOrder=3)");
        Use<AmusementParkSkillConfig>(R"(
            1 BuffType=Shield BuffValue=30 TriggerType=Stacking LimitTimes=2
            2 BuffType=DoubleDeduction
            3 BuffType=Excited BuffValue=10
            4 BuffType=ImportantCustomers BuffValue=50
            5 BuffType=Shield BuffValue=5 TriggerType=Stacking LimitTimes=2
            6 BuffType=EnergyDrink BuffValue=20
            7 BuffType=Rally BuffValue=35
            8 BuffType=KindCustomers BuffValue=2
            9 BuffType=LastResort BuffValue=5 BuffValue2=10
            10 BuffType=IncreaseMaxHp BuffValue=50
            11 BuffType=DoNotLostAnyCustomer
            12 BuffType=DoNotBurnAnything
            13 BuffType=EnergyHormones
            14 BuffType=IncreaseMaxHp BuffValue=1000
            15 BuffType=NoBurnt Group=Temporary BuffValue=2
            16 BuffType=NoThrowAway Group=Temporary BuffValue=1
            17 BuffType=DoNotServeWrong)");
        // With 10 points for this guest and 100 health at the start, the sums in a test stay easy
        // to follow.
        Use<CustomerConfig>("27000001 DeductPoints=10");
        Use<DishGroupConfig>("25001004 Type=4");
        // The test keeps its own pointer to the registered object, so a change through Info is
        // what the game reads from the locator.
        Info = std::make_shared<LevelInfo>();
        Info->LevelType = LevelType::DeliveryChallenge;
        PersistentObjectLocator::Register(Info);
        PersistentObjectLocator::Register(std::make_shared<UISystem>());
    }
    // The body runs before Info is released, so the stage is emptied while the level data still
    // exists.
    ~ChallengeWorld() override { Stage::Clear(); }

    std::shared_ptr<LevelInfo> Info;
};

// A run with its real display, from the choice of a restaurant to the last wave; customers come and go as the test
// says.
class WaveLevel : public ChallengeWorld {
protected:
    // The order matters here: the profile has its tries and its restaurant, and the managers, work
    // table and display are in place, before Initialize starts. Later fixtures run their own
    // constructors after this one, when the run is already under way.
    WaveLevel() {
        Template::SetResolver(FindSource);
        Use<RestaurantConfig>("35001 Region=1 CityId=34001");
        Profile<AmusementParkProfile>()->QueryByEventId(Event)->LeftTimes = 3;
        Profile<AmusementParkProfile>()->SetChallengeRestaurantIdByLevelType(Info->LevelType, 35001);
        Handle<SceneObject> scene = SceneObject::Create("SceneController");
        Handle<SceneObject> managers = SceneObject::Create("ManagerRoot", scene);
        Level = scene->Add<AmusementParkManager>();
        Level->ProductManager = managers->Add<ProductManager>();
        Level->ExpenseManager = managers->Add<ExpenseManager>();
        Level->CustomerManager = managers->Add<CustomerManager>();
        Level->WorkTable = SceneObject::Create("WorkTable", scene);
        std::string display = "Assets/Game/Restaurants/Common/Prefabs/Target/ChallengeTargetHud.txt";
        Hud = std::dynamic_pointer_cast<Template>(FindSource(display, typeid(Template)))
                  ->Instantiate()
                  ->Get<ChallengeTargetHud>();
        Level->TargetHud = Hud;
        scene->Add<GameFailReason>();
        // The name of the scene that is asked for is kept, so that a test can compare it.
        OnGoToScene(LifeId(*Level), [this](const std::string& name) { Scene = name; });
        // There are no dishes, so nobody would come.
        OnLevelPause(LifeId(*Level), [this](bool stands) {
            // Three guests are set when the callback brings false. FinishWave copies this number,
            // so the wave then counts three guests gone out of three.
            if (!stands) Info->CustomerNum = 3;
        });
        // The start is not awaited. The three seconds that follow let it get done before a test
        // begins.
        Level->Initialize().Detach();
        Pass(3);
        // Switched off after the start, so that the manager does not interfere with the numbers of
        // guests that a test sets.
        Level->CustomerManager->SetEnabled(false);
    }
    // Ends a wave by arithmetic: the guests who left are made equal to the guests expected, and a
    // short while passes in which the level can notice it. CustomerNum must be set by then.
    void FinishWave() {
        Level->LevelStatistics->LeftCustomerCount = Info->CustomerNum;
        Pass(0.1);
    }

    Handle<AmusementParkManager> Level;
    Handle<ChallengeTargetHud> Hud;
    std::string Scene;
};

}  // namespace Game
