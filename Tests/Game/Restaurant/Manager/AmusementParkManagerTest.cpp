#include "Game/Restaurant/Manager/AmusementParkManager.h"

#include "Game/Restaurant/Manager/CustomerManager.h"
#include "Game/Restaurant/Manager/ExclusivePropManager.h"
#include "Game/Restaurant/Manager/ExpenseManager.h"
#include "Game/Restaurant/Manager/ProductManager.h"
#include "Game/Restaurant/Model/ExclusivePropConfig.h"
#include "Game/Restaurant/UI/GameFail/GameFailReason.h"
#include "Game/Restaurant/UI/GameTarget/ChallengeTargetHud.h"
#include "Tests/Game/Activity/AmusementPark/ChallengeWorld.h"

namespace Game {

class EmptyDisplay : public ChallengeTargetHud {
    void Initialize() override {}
};

// From the choice of a restaurant to the last wave; customers come and go as the test says.
class WaveLevel : public ChallengeWorld {
protected:
    WaveLevel() {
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
        Level->TargetHud = scene->Add<EmptyDisplay>();
        Level->TargetHud->PetManager = scene->Add<PetManager>();
        scene->Add<GameFailReason>();
        MessageManager::Instance().RegisterMessage<MessageKey::SceneController_JumpScene>(
            LifeId(*Level), [this](const std::string& name) { Scene = name; });
        // There are no dishes, so nobody would come.
        MessageManager::Instance().RegisterMessage<MessageKey::LevelManager_GameRunning>(
            LifeId(*Level), [this] { Info->CustomerNum = 3; });
        Level->Initialize().Detach();
        Pass(3);
        Level->CustomerManager->SetEnabled(false);
    }
    void FinishWave() {
        Level->LevelStatistics->LeftCustomerCount = Info->CustomerNum;
        Pass(0.1);
    }

    Handle<AmusementParkManager> Level;
    std::string Scene;
};

TEST_F(WaveLevel, GoesFromWaveToWaveAndPaysAtTheEnd) {
    EXPECT_EQ(Level->Status(), LevelStatus::Running);
    EXPECT_EQ(Profile<AmusementParkProfile>()->QueryByEventId(Event)->LeftTimes, 2);
    FinishWave();
    EXPECT_EQ(Level->CurWave(), 1);
    EXPECT_EQ(Level->Status(), LevelStatus::Finish);
    Pass(5);
    EXPECT_EQ(Level->Status(), LevelStatus::Running);
    EXPECT_EQ(Info->LevelId(), 2);

    int64_t gems = Balance(Gem);
    FinishWave();
    Pass(1);
    EXPECT_TRUE(Level->IsPassLevel());
    EXPECT_EQ(Balance(Gem), gems + 20 + 30) << "a perfect wave, and another one right after it";
    EXPECT_EQ(Held(Chocolate), 1) << "for all waves";
    EXPECT_EQ(Scene, "MainTown");
}

TEST_F(WaveLevel, LostCustomersCostHitPointsUntilARallyOrTheEnd) {
    Tell<MessageKey::Challenge_GetSkill>(static_cast<int>(Kind));
    Tell<MessageKey::Challenge_GetSkill>(static_cast<int>(RallyOnce));
    auto lose = [](int times) {
        while (times-- > 0) Tell<MessageKey::CustomerEntity_FailToLeave>(27000001, 1, Handle<SceneObject>());
    };
    lose(2);
    EXPECT_TRUE(Level->IsFullBlood()) << "kind customers forgive";
    Tell<MessageKey::LevelManager_ServeWrongDish>(Handle<ProductHolder>(), 1, Handle<SceneObject>());
    EXPECT_TRUE(Level->IsFullBlood()) << "nothing forbids it";
    lose(10);
    Pass(0.1);
    EXPECT_EQ(Level->Status(), LevelStatus::Paused);
    Pass(3);
    EXPECT_EQ(Level->Status(), LevelStatus::Running) << "the rally";
    lose(4);
    Pass(1);
    EXPECT_EQ(Level->Result(), LevelResult::LostAllHp);
    EXPECT_EQ(Level->Status(), LevelStatus::Finish);
    EXPECT_EQ(Scene, "MainTown");
}

TEST_F(WaveLevel, LostHitPointsMakeDevicesFaster) {
    Tell<MessageKey::Challenge_GetSkill>(static_cast<int>(Hurry));
    struct Case {
        int Hp;
        float Faster;
    };
    for (Case each : {Case{100, 0}, {70, 0.15f}, {45, 0.275f}, {30, 0.45f}}) {
        Tell<MessageKey::ConsumablesData_ChallengeToken>();
        Tell<MessageKey::ConsumablesData_ChallengeToken>();
        Tell<MessageKey::Challenge_TriggerSuperDiningCar>(static_cast<float>(100 - each.Hp));
        float percentage = 0;
        EXPECT_EQ(Level->CheckBaseDevicesSpeedUp(percentage), each.Faster > 0);
        EXPECT_NEAR(percentage, each.Faster, 1e-4) << each.Hp;
    }
}

TEST_F(WaveLevel, TheGreatPowerChargesWithOrdersAndWaitsForCustomers) {
    Use<ExclusivePropConfig>("1 EventId=480001 Type=EnergyHormones Duration=5 MaxEnergy=20");
    Config<ExclusivePropConfig>().AddValue = 8;
    Config<ExclusivePropConfig>().ComboRate = {1, 2};
    auto power = SceneObject::Create("Power")->Add<ExclusivePropManager>();
    power->ClickBtn = power->GetObject().Add<CanvasButton>();
    power->Initialize(Event);
    Tell<MessageKey::OrderEntity_CompleteOrder>(Vec3());
    EXPECT_EQ(power->CurrentState(), ExclusivePropManager::State::None) << "none was chosen yet";
    Tell<MessageKey::Challenge_ChooseExclusiveProps>(static_cast<int>(Hormones));
    for (int i = 0; i < 3; ++i) {
        EXPECT_EQ(power->CurrentState(), ExclusivePropManager::State::Charge);
        Tell<MessageKey::OrderEntity_CompleteOrder>(Vec3());
    }
    EXPECT_EQ(power->CurrentState(), ExclusivePropManager::State::Standby);
    power->ClickBtn->Click();
    EXPECT_EQ(power->CurrentState(), ExclusivePropManager::State::Standby) << "nobody is there";
}

}  // namespace Game
