/*
 * Builds plates, pictures and cooking food from templates in a kitchen written as text, and checks
 * which template is chosen and what the plate then answers. PlateTest loads the dishes, makes the
 * ProductManager from that text and hands it to the level, so the tests and the code under test
 * share one set of templates. Ingredients on a plate have two sides: the data that decides its
 * dish, and the pictures that are seen. Orders and flying food are checked as finished objects,
 * with their size, place and end.
 */
#include "Engine/Canvas/CanvasRect.h"
#include "Game/Restaurant/RestaurantEntity/Model/ProductIngredient.h"
#include "Game/Restaurant/RestaurantEntity/Model/ProductTransition.h"
#include "Tests/Game/Restaurant/RestaurantEntity/FoodWorld.h"

namespace Game {
namespace {

// The order in the entity lists matters, because the first template that fits is taken. Those with
// conditions stand before the plain one with the same LinkedId: LastBun and RichBun before Bun,
// Meat before MeatOnBread, Toaster before Grill. The other way round, the plain one would hide
// them. The templates lie below an inactive object, so they are not active in the scene
// themselves.
constexpr const char* Kitchen = R"(
object Restaurant
    ProductManager ProductHolder=Prototypes/Holder OrderNode=Prototypes/OrderNode
        IngredientEntities Prototypes/LastBun Prototypes/RichBun Prototypes/Bun Prototypes/Meat Prototypes/MeatOnBread
        ProductEntities Prototypes/Toaster Prototypes/Grill
        PlateEntities Prototypes/Plate
    object Prototypes active=no
        object Holder position=3,3
            ProductHolder
        object OrderNode
            CanvasRect Size=120,110
            SortingGroup
        object Plate
            UpgradablePlateEntity _linkedId=22000101 DishGroupId=25001001
        object LastBun
            ProductIngredient LinkedId=23000101 DependIndex=2
        object RichBun
            ProductIngredient LinkedId=23000101
                Dependencies Id=22000101 Level=3
        object Bun
            ProductIngredient LinkedId=23000101 Render=. RepulsionSeries=23000103
            SpriteRenderer
        object Meat
            ProductIngredient LinkedId=23000102
                Dependencies Id=23000103 IgnoreLevel=yes
        object MeatOnBread
            ProductIngredient LinkedId=23000102
        object Toaster
            ProductCooking LinkedId=22000101 StateMachine=. CookingTimer=.
                Dependencies Id=23000101 IgnoreLevel=yes
            CookerTimer
            DefaultProductStateMachine
        object Grill
            ProductCooking LinkedId=22000101 StateMachine=. CookingTimer=.
            CookerTimer
            SameIngredientMultipleStepProductStateMachine ReadyToServeStates=Cooked
)";

// Keeps the templates in one place for the tests; NewPlate makes a fresh plate from them below the
// pan's object.
class PlateTest : public FoodWorld {
protected:
    PlateTest() {
        Use<DishConfig>(R"(
            24000101 DishGroup=25001001 Ingredients=23000101,23000102
            24000102 DishGroup=25001001 Ingredients=23000102,23000101,23000103
            24000103 DishGroup=25001001 Ingredients=23000103,23000103)");
        Use<DishGroupConfig>("25001001 Dishes=24000101,24000102,24000103");
        Templates = Make(Kitchen)->Get<ProductManager>();
        Templates->OrderLayout = std::make_shared<OrderLayout>();
        // The values differ from those of the templates, so the order test can tell that the
        // layout was applied.
        Templates->OrderLayout->Entries = {{.Id = 25001001, .Height = 80, .Scale = 2, .Offset = {1, 5}}};
        Level->ProductManager = Templates;
    }
    Handle<ProductHolder> NewPlate(int index = 0) {
        return Templates->CreateProductHolder(25001001, OnPan->Owner(), index);
    }
    // An empty name stands for "no template fits", so a missing one can be compared like the
    // others.
    std::string NameOf(const Handle<ProductIngredient>& found) { return found ? found->Name() : ""; }

    Handle<ProductManager> Templates;
};

TEST_F(PlateTest, IngredientsMakeADish) {
    struct Case {
        std::vector<int> On;
        int Dish;
    };
    // The order on the plate does not matter: Meat, Bun makes 24000101, which lists Bun first.
    // With Cheese added, the longer dish 24000102 is found and not the shorter one it contains. -1
    // means no dish.
    for (const Case& c : {Case{{Meat}, -1}, Case{{Meat, Bun}, 24000101}, Case{{Bun, Cheese, Meat}, 24000102},
                          Case{{Bun, Meat, Meat}, -1}, Case{{Cheese, Meat}, 24000103}}) {
        auto plate = NewPlate();
        // The Holder template stands at (3, 3), but a new plate has to lie at its parent's origin.
        EXPECT_EQ(plate->GetObject().LocalPosition(), Vec3());
        plate->AddIngredientsData(c.On);
        EXPECT_EQ(plate->DishId, c.Dish);
        EXPECT_EQ(plate->IsFinishedDish(), c.Dish != -1);
        // One Bun would not do, since Meat and Bun are a dish, and so are Cheese, Meat and Bun.
        // With two more, no case is left with a dish.
        plate->AddIngredient(Bun);
        plate->AddIngredient(Bun);
        EXPECT_FALSE(plate->IsFinishedDish());
    }
}

TEST_F(PlateTest, TheFirstPictureThatFitsIsTaken) {
    auto find = [&](std::vector<int> on, int id, int slot, int device) {
        return NameOf(Templates->GetIngredientTemplate(on, id, slot, device));
    };
    // LastBun wants slot 2, so in slot 1 the search goes on. RichBun wants Pan at level 3, which
    // it has not reached yet, and the plain Bun is left.
    EXPECT_EQ(find({}, Bun, 2, Pan), "LastBun");
    EXPECT_EQ(find({}, Bun, 1, Pan), "Bun");
    EXPECT_EQ(find({}, Bun, 1, -1), "Bun");
    SetLevel(Pan, 3);
    EXPECT_EQ(find({}, Bun, 1, Pan), "RichBun");
    EXPECT_EQ(find({}, Bun, 1, -1), "RichBun") << "in a bubble the device's level is enough";
    // RichBun asks for the pan in particular. On another device its level does not help, and Bun
    // is taken.
    EXPECT_EQ(find({}, Bun, 1, Pan + 1), "Bun");
    // The Meat template needs Cheese on the plate. With just a Bun there it is passed over for
    // MeatOnBread, which has no condition.
    EXPECT_EQ(find({Bun}, Meat, 0, Pan), "MeatOnBread");
    EXPECT_EQ(find({Cheese}, Meat, 0, Pan), "Meat");
    EXPECT_EQ(find({}, Cheese, 0, Pan), "");
    EXPECT_TRUE(Templates->GetPlateTemplate(12345, 25001001)) << "the only plate of a group serves all its dishes";
    EXPECT_FALSE(Templates->GetPlateTemplate(24000101, 1));
}

TEST_F(PlateTest, PicturesLieOnThePlateAndMakeRoom) {
    auto plate = NewPlate();
    // The data comes first, then the pictures, as AddIngredientsData makes the dish and
    // AddIngredients what is seen of it.
    plate->AddIngredientsData({Bun, Meat});
    plate->AddIngredients({Bun, Meat}, false, Pan);
    auto pictures = plate->GetObject().GetAllInChildren<ProductIngredient>();
    ASSERT_EQ(pictures.size(), 2u);
    std::vector<int> others;
    pictures[0]->OnAddIngredient.Add(pictures[0].Life(), [&](const Value& id) { others.push_back(id.Or(0)); });
    // The listener hears of Meat, the other ingredient on the plate, but not of the picture's own
    // Bun or the Cheese passed in. Cheese is the Bun's RepulsionSeries, so the Bun hides.
    pictures[0]->AddIngredient(Cheese);
    EXPECT_EQ(others, std::vector{Meat});
    EXPECT_FALSE(pictures[0]->GetObject().IsActive()) << "cheese covers the bun";
}

TEST_F(PlateTest, ThePictureFollowsBothLevels) {
    using Type = ProductIngredient::ProductSpriteType;
    auto picture = SceneObject::Create("Picture")->Add<ProductIngredient>();
    for (int i = 0; i < 9; ++i) picture->Sprites.push_back(std::make_shared<Sprite>());
    struct Case {
        Type By;
        int Level, DeviceLevel;
        size_t Shown;
    };
    // Level n shows index n - 1. With both levels there are three pictures for each ingredient
    // level: (2 - 1) * 3 + (3 - 1) = 5. Level 20 stops at the last index, 8, and device level 0 at
    // the first.
    for (const Case& c : {Case{Type::CtrByIngredient, 2, 3, 1}, Case{Type::CtrByDevice, 2, 3, 2},
                          Case{Type::CtrByIngredientAndDevice, 2, 3, 5}, Case{Type::CtrByIngredient, 20, 3, 8},
                          Case{Type::CtrByDevice, 2, 0, 0}}) {
        picture->ProductSprType = c.By;
        picture->Level = c.Level;
        picture->DeviceLevel = c.DeviceLevel;
        EXPECT_EQ(picture->GetSprite(), picture->Sprites[c.Shown]);
    }
    picture->Sprites.clear();
    EXPECT_EQ(picture->GetSprite(), nullptr);
}

TEST_F(PlateTest, CookingFoodAnswersForItsPlate) {
    auto plate = NewPlate();
    // With no cooking food on it, the plate is ready and a tap does nothing.
    EXPECT_TRUE(plate->IsReadyToServe());
    EXPECT_FALSE(plate->OnSingleTapped());
    plate->AddIngredientsData({Meat});
    plate->AddCooking(OnPan, Pan);
    ASSERT_TRUE(plate->ProductCooking);
    EXPECT_EQ(plate->ProductCooking->Name(), "Grill(Clone)") << "the toaster wants bread";
    // The Grill serves only in the state Cooked, and the plate passes on that answer while the
    // food is still raw.
    EXPECT_FALSE(plate->IsReadyToServe());

    // What waits further on may decide, too.
    auto next = SceneObject::Create("Next")->Add<ProductContainer>();
    next->ProductHolder = NewPlate();
    next->ProductHolder->AddIngredient(Bun);
    OnPan->_targets = {next};
    // Lets the search for a template count the ingredients of the containers that OnPan points to.
    // The second plate has only Meat, but the Bun waiting in the next one satisfies the Toaster.
    OnPan->TransferDependencies = true;
    auto second = NewPlate();
    second->AddIngredient(Meat);
    second->AddCooking(OnPan, Pan);
    if (!OnPan->Targets().empty()) EXPECT_EQ(second->ProductCooking->Name(), "Toaster(Clone)");
    plate->Dispose();
    Pass(0.04);
    EXPECT_FALSE(plate);
}

TEST_F(PlateTest, AnOrderIsAPlateInAFrame) {
    Handle<SceneObject> frame = Templates->CreateOrder(24000101, 2, OnPan->Owner());
    EXPECT_EQ(frame->Get<SortingGroup>()->SortingOrder, 103);
    // The width of 120 is the template's own; the height of 110 gives way to the layout's 80.
    EXPECT_EQ(frame->Get<CanvasRect>()->Size, Vec2(120, 80));
    auto plate = frame->GetInChildren<ProductHolder>();
    EXPECT_EQ(plate->DishId, 24000101);
    EXPECT_EQ(plate->GetObject().LocalScale(), Vec3(2, 2, 2));
    EXPECT_EQ(plate->GetObject().LocalPosition(), Vec3(1, 5));
    // Dish 24000101 consists of Bun and Meat, so two pictures are made without any being added by
    // hand.
    EXPECT_EQ(plate->GetObject().GetAllInChildren<ProductIngredient>().size(), 2u);
    EXPECT_TRUE(plate->GetObject().GetInChildren<UpgradablePlateEntity>());
}

TEST_F(PlateTest, FoodIsSeenOnItsWay) {
    auto flight = OnPan->GetObject().Add<ProductTransition>();
    OnPan->GetObject().Add<SpriteRenderer>();
    auto target = SceneObject::Create("Target");
    target->SetPosition({10, 0});
    // Without a target there is nothing to wait for, and the task ends at once.
    Task<> nowhere = flight->Transit(nullptr);
    EXPECT_TRUE(nowhere.IsDone());
    Task<> way = flight->Transit(target);
    // Transit makes the copy before it first waits, so it can be found right after the call, with
    // no time passed.
    auto copy = SceneObject::FindActive("Kitchen(Clone)");
    Pass(0.06);
    ASSERT_TRUE(copy);
    EXPECT_GT(copy->Position().X, 1);
    EXPECT_FALSE(copy->Get<ProductContainer>()) << "only its look flies";
    EXPECT_FALSE(way.IsDone());
    // In all 0.14 seconds have passed. The copy has to be gone as soon as the task is done, or it
    // would stay lying on the target.
    Pass(0.08);
    EXPECT_TRUE(way.IsDone());
    EXPECT_FALSE(copy);
}

}  // namespace
}  // namespace Game
