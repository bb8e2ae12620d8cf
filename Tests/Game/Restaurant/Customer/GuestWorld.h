// A dining room with four seats, and a level that runs for as long as the test wants. Customers wait 20 seconds, and
// there is a new one every 5 seconds. Two dishes: soup for 30, cake for 50.
#pragma once

#include "Engine/Core/Random.h"
#include "Engine/Stage/Stage.h"
#include "Game/Activity/ActivityManager.h"
#include "Game/Restaurant/Manager/CustomerManager.h"
#include "Game/Restaurant/Manager/LevelController.h"
#include "Game/Restaurant/Manager/LevelManager.h"
#include "Game/Restaurant/Model/CustomerConfig.h"
#include "Game/Restaurant/Model/DishConfig.h"
#include "Game/Restaurant/Model/IngredientConfig.h"
#include "Game/Restaurant/Model/LevelConfig.h"
#include "Game/Restaurant/Model/LevelInfo.h"
#include "Game/Restaurant/Model/RestaurantConfig.h"
#include "Game/Restaurant/RestaurantEntity/Base/ProductContainer.h"
#include "Game/Restaurant/RestaurantEntity/Model/ProductHolder.h"
#include "Tests/Game/ContentWorld.h"

namespace Game {

// Builds the tables in the constructor and the scene in Open, so a test can still change Row, Info
// or BubbleKind in between. After Open it seats guests and serves them through the manager.
class GuestWorld : public ContentWorld {
protected:
    // Tea needs both ingredients and is not in the default order, so it can serve as a dish nobody
    // asked for.
    static constexpr int Soup = 24000101, Cake = 24000102, Tea = 24000103;
    static constexpr int Ann = 28001, Ben = 28002, Cat = 28003, Courier = 28104, Thief = 28105, Wolf = 28106;

    GuestWorld() {
        // A fixed seed makes the random choices repeat from run to run.
        Random::Shared().Seed(3);
        Use<CustomerConfig>(R"(
            28001
            28002
            28003
            28104 Type=DelivererMan Probability=1
            28105 Type=ToothGirl Probability=1
            28106 Type=Violinist Probability=1)");
        Use<RestaurantConfig>("35001 Region=1 Customer=28001,28002,28003,28104,28105,28106");
        Use<IngredientConfig>(R"(
            23000101 MaxLevel=1 Gold=30
            23000102 MaxLevel=1 Gold=50)");
        Use<DishConfig>(R"(
            24000101 DishGroup=25001001 Region=1 Ingredients=23000101
            24000102 DishGroup=25001001 Region=1 Ingredients=23000102
            24000103 DishGroup=25001001 Region=1 Ingredients=23000101,23000102)");
        PersistentObjectLocator::Register(std::make_shared<ActivityManager>());
        Info = std::make_shared<LevelInfo>();
        PersistentObjectLocator::Register(Info);
        Row = std::make_shared<LevelEntry>();
        Row->Id = 21001001;
        Row->Region = 1;
        // The goal is far above what dishes of 30 and 50 bring in here, so a level is not won by
        // accident.
        Row->Goal = {LevelGoal::Gold, {100000}};
        Row->TipsEnabled = true;
    }
    // Runs before the members are destroyed, so scene objects go while Info and Row are still
    // there.
    ~GuestWorld() override { Stage::Clear(); }

    // Writes the template of one customer with its bubble. The text in more lands one level below
    // the component, as a line of its own data; left empty, it adds just a blank line.
    void AddCustomer(int id, const std::string& kind, const std::string& more = "") {
        // Special customers have ids above 28100 and live in another folder than the ordinary
        // 28001 to 28003.
        std::string folder =
            id > 28100 ? "SpecialCustomer/Prefabs/Customer/" : "Assets/Game/Restaurants/Customer/Prefabs/";
        AddContent(folder + "Customer_" + std::to_string(id), "object Guest\n    " + kind + R"( Menu=./Menu
        )" + more + R"(
    object Menu
        )" + BubbleKind + R"( Root=./Root OrderRoot=./Root/Orders LikeGo=./Root/Like HeartGo=./Root LoadBar=./Root/Bar \
            ImgWarning=./Root/Warning BuffListLeft=./Root BuffListRight=./Root UniversalDishGo=Any
        object Root
            object Like
            object Warning active=no
                CanvasImage
            object Bar
                CanvasSlider
            object Orders
)");
    }

    // Everybody orders the same.
    void Open(const std::vector<int>& order = {Soup, Cake}) {
        // Content is added on the first call alone and survives clearing the stage, so Open can be
        // repeated. A BubbleKind set after that first call has no effect on these templates.
        if (!std::exchange(_hasContent, true)) {
            AddContent("Any", "object Any\n    object Picture\n");
            for (std::string skill : {"PauseCustomerMood", "AddTips"})
                AddContent("Assets/Game/Effect/RestaurantEffect/prefab/PetSkill/Effect_UI_PetSkillIcon_" + skill,
                           "object Icon\n    object Root\n");
            for (int id : {Ann, Ben, Cat}) AddCustomer(id, "CustomerEntity");
            AddCustomer(Courier, "DeliveryMan LastOrderTypes=1", "DeliveryManConfig Times=2 Weight=1");
            AddCustomer(Thief, "MagicThief MinHeartNum=1");
            AddCustomer(Wolf, "Werewolf");
        }
        Info->SetLevelEntry(Row);
        Info->CustomerNum = 1000;
        auto numbers = std::make_shared<LevelController>(Row, 0.0f, false);
        // These numbers are the base of the sums in the tests: with a rate of 0.3, orders worth 80
        // bring a full tip of 24.
        numbers->WaitTime = 20;
        numbers->Spawn = 5;
        numbers->TipsRate = 0.3f;
        numbers->SetOrders({order});
        Info->LevelController = numbers;

        Level = SceneObject::Create("Level")->Add<LevelManager>();
        Level->LevelStatistics = std::make_shared<LevelStatistics>();
        Level->LevelStatistics->Initialize();
        auto written = Template::Read(R"(
object Restaurant
    ProductManager ProductHolder=Prototypes/Holder OrderNode=Prototypes/Frame
    CustomerManager Root=Room ProductManager=.
        InitialPosition -14,0 14,0
        SeatInfo
            EmptySeats Room/Seat1 Room/Seat2 Room/Seat3 Room/Seat4
    object Room
        object Seat1
            CustomerSeat Index=1 Pos=-6,0
        object Seat2
            CustomerSeat Index=2 Pos=-2,0
        object Seat3
            CustomerSeat Index=3 Pos=2,0
        object Seat4
            CustomerSeat Index=4 Pos=6,0
    object Kitchen
        ProductContainer
    object Prototypes active=no
        object Holder
            ProductHolder
        object Frame
            CanvasRect Size=100,100
)",
                                      "Test.txt");
        // ASSERT_TRUE returns from the function it stands in without a value, so Open has to be
        // void.
        ASSERT_TRUE(written->Errors().empty()) << written->Errors()[0];
        Restaurant = written->Instantiate();
        Guests = Restaurant->Get<CustomerManager>();
        Level->ProductManager = Restaurant->Get<ProductManager>();
        Level->CustomerManager = Guests;
        // Initialization runs on by itself, so a little time passes before it is checked. The
        // level is set running after that, when its managers are in place.
        Guests->Initialize().Detach();
        Pass(0.1);
        ASSERT_TRUE(Guests->IsInitialized);
        Level->ChangeStatus(LevelStatus::Running);
    }

    // Somebody who sits already, with an open bubble.
    Handle<CustomerEntity> Seat(const std::vector<int>& order = {}, float patience = -1, int position = -1) {
        // The new guest is the last in the list. A patience of -1 leaves it full, and without an
        // order of its own the guest takes the level's.
        Guests->ForceCreateCustomer(order, patience, position);
        return Guests->ActivatedCustomers().back();
    }
    template <class Kind = CustomerEntity>
    Handle<Kind> Find(int id) {
        // Returns the first active customer with this id as the asked kind, or an empty handle if
        // there is none.
        for (const auto& each : Guests->ActivatedCustomers())
            if (each->Id == id) return each.As<Kind>();
        return nullptr;
    }

    Handle<ProductHolder> Plate(int dish) {
        auto plate = SceneObject::Create("Plate", Restaurant->Find("Kitchen"))->Add<ProductHolder>();
        plate->SetDishId(dish);
        return plate;
    }
    // As a tap on a finished plate does.
    bool Serve(int dish) {
        // Each call puts a fresh plate into the one container and returns whether a customer took
        // it. The container is emptied either way, so a refused dish is not in the way of the
        // next.
        auto place = Restaurant->Find("Kitchen")->Get<ProductContainer>();
        place->ProductHolder = Plate(dish);
        bool isTaken = Guests->OnServed(place, false);
        place->RemoveProduct();
        return isTaken;
    }

    template <class... Types, class Function>
    void On(Message<Types...> key, Function listener) {
        // The listener lives as long as the restaurant, so this can be called after Open and has
        // to be called again when the stage was cleared.
        Messages().RegisterMessage(key, Restaurant.Life(), listener);
    }

    std::string BubbleKind = "OrderEntity";  // of all customers
    std::shared_ptr<LevelInfo> Info;
    std::shared_ptr<LevelEntry> Row;
    Handle<LevelManager> Level;
    Handle<SceneObject> Restaurant;
    Handle<CustomerManager> Guests;

private:
    bool _hasContent = false;
};

}  // namespace Game
