// A kitchen that works: boxes of buns, meat and cheese, a pan with two places and a counter with two, and guests who
// eat what they want as soon as they are offered it.
#pragma once

#include "Engine/Animation/SkeletonText.h"
#include "Game/Common/Animation/SkeletalAnimation.h"
#include "Game/Restaurant/Manager/CustomerManager.h"
#include "Game/Restaurant/RestaurantEntity/Base/IngredientContainer.h"
#include "Tests/Game/Restaurant/RestaurantEntity/FoodWorld.h"

namespace Game {

// Food goes from a box to its target: buns and cheese straight to the counter, meat to the pan and
// from there to the counter, which serves the guests. Tests tap by path and look at what lies on a
// place or what was eaten.
class KitchenWorld : public FoodWorld {
protected:
    static constexpr int PlainBun = 24000101, Burger = 24000102, CheeseBun = 24000103, Cheeseburger = 24000104;

    class Guests : public CustomerManager {
    public:
        std::vector<int> Wanted, Eaten;
        // Accepts a place or a box as the source and takes the dish from it. One matching wish is
        // struck off per serving, so a dish wanted twice can be eaten twice. Without a wish the
        // answer is false, and nothing is recorded.
        bool OnServed(Handle<IServeSource> source, bool) override {
            auto place = source.As<ProductContainer>();
            auto box = source.As<IngredientContainer>();
            int dish = place ? place->DishId() : box->ProductHolder->DishId;
            auto wish = std::find(Wanted.begin(), Wanted.end(), dish);
            if (wish == Wanted.end()) return false;
            Wanted.erase(wish);
            Eaten.push_back(dish);
            return true;
        }

    protected:
        // Keeps the usual running of customers out, so that guests change only when they are
        // served.
        void OnUpdate() override {}
    };

    KitchenWorld() {
        Level->SetEnabled(false);  // without customers it would soon be lost
        Use<DeviceConfig>(R"(
            22000101 Region=1 MaxLevel=3 DishGroup=25001001 CookTime=6 OverCook=10 Portions=2
            22000102 Region=1 MaxLevel=3 DishGroup=25001001 CookTime=0 OverCook=0 Portions=2,2,1)");
        Use<IngredientConfig>(R"(
            23000101 Region=1 MaxLevel=3 DishGroup=25001001 Step=1
            23000102 Region=1 MaxLevel=3 DishGroup=25001001 Step=2
            23000103 Region=1 MaxLevel=3 DishGroup=25001001 Step=2)");
        // The four dishes are the bun alone and with either or both of meat and cheese, so any mix
        // on top of a bun is a dish.
        Use<DishConfig>(R"(
            24000101 DishGroup=25001001 Ingredients=23000101
            24000102 DishGroup=25001001 Ingredients=23000101,23000102
            24000103 DishGroup=25001001 Ingredients=23000101,23000103
            24000104 DishGroup=25001001 Ingredients=23000101,23000102,23000103)");
        Use<DishGroupConfig>("25001001 Dishes=24000101,24000102,24000103,24000104");
        // The prototypes sit under an inactive object, so they don't take part in the kitchen
        // themselves. The pan's places carry no UseSprite, while the counter's do. A backslash
        // carries a line on to the next.
        Root = Make(R"(
object Restaurant
    ProductManager ProductHolder=Prototypes/Holder ProductEntities=Prototypes/Food
        IngredientEntities Prototypes/Bun Prototypes/Meat Prototypes/Cheese
    object Buns
        IngredientContainer _ingredients=23000101 _target=Counter
    object Meat
        IngredientContainer _ingredients=23000102 _target=Pan
    object Cheese
        IngredientContainer _ingredients=23000103 _target=Counter
    object Pan
        ContainerGroup _linkedId=22000101 _target=Counter _acceptIngredients=23000102
            ProductContainers Pan/Place1 Pan/Place2
        object Place1 position=1,0
            ProductContainer ContainerIndex=1
        object Place2 position=2,0
            ProductContainer ContainerIndex=2
    object Counter
        ContainerGroup _linkedId=22000102
            ProductContainers Counter/Place1 Counter/Place2
        object Place1 position=1,-3
            ProductContainer ContainerIndex=1 UseSprite=yes
        object Place2 position=2,-3
            ProductContainer ContainerIndex=2 UseSprite=yes
    object Prototypes active=no
        object Holder
            ProductHolder
        object Bun
            ProductIngredient LinkedId=23000101
        object Meat
            ProductIngredient LinkedId=23000102
        object Cheese
            ProductIngredient LinkedId=23000103
        object Food
            ProductCooking LinkedId=22000101 StateMachine=. CookingTimer=.
            CookerTimer
            DefaultProductStateMachine _initialState=Cooking ReadyToServeStates=Cooked,Burning CookingStates=Cooking \
                ThrowToTrashStates=Burnt
                OnEnterCooking .:ProductCooking OnEnterCooking
                OnExitCooking .:ProductCooking OnExitCooking
                OnEnterCooked .:ProductCooking OnEnterCooked
                OnEnterBurning .:ProductCooking OnEnterBurning
                OnEnterBurnt .:ProductCooking OnEnterBurnt
                OnStateChanged .:ProductCooking OnChangeState
)");
        // The guests are added in code once the text has been built, so the counter's target can't
        // be written in the text and is set here, before the devices are initialised.
        Diners = Root->Add<Guests>();
        Level->ProductManager = Root->Get<ProductManager>();
        Level->CustomerManager = Diners;
        Device("Counter")->_target = {Diners};
        InitDevices();
    }

    void InitDevices() {
        for (const auto& device : Root->GetAllInChildren<ContainerGroup>()) device->Init();
    }
    // These helpers use what they find without a check, so the path must exist under Root and
    // carry the component.
    Handle<ContainerGroup> Device(const std::string& name) { return Root->Find(name)->Get<ContainerGroup>(); }
    Handle<IngredientContainer> Box(const std::string& name) { return Root->Find(name)->Get<IngredientContainer>(); }
    Handle<ProductContainer> At(const std::string& path) { return Root->Find(path)->Get<ProductContainer>(); }
    bool Tap(const std::string& path) { return Root->Find(path)->Get<ITapResponder>()->OnSingleTapped(); }
    bool TapTwice(const std::string& path) { return Root->Find(path)->Get<ITapResponder>()->OnDoubleTapped(); }
    std::vector<int> On(const std::string& path) { return At(path)->Ingredients(); }
    // Food that is already there, as a lesson puts it.
    void Put(const std::string& path, const std::vector<int>& ids) {
        // An empty list leaves the place as it is; it doesn't clear it.
        if (!ids.empty()) At(path)->ForceReceivedIngredients(ids);
    }

    // Another kind of component at a place or box; `set` fills it in before it wakes up.
    template <class Kind, class Usual>
    Handle<Kind> Replace(const std::string& path, std::function<void(Kind&)> set) {
        Handle<SceneObject> object = Root->Find(path);
        // While the object is inactive the new component doesn't wake, so `set` can fill in its
        // fields first.
        object->SetActive(false);
        if (auto usual = object->Get<Usual>()) usual->Destroy();
        // Gives the destroyed component a frame to go before its successor arrives.
        Pass(0.02);
        auto special = object->Add<Kind>();
        set(*special);
        object->SetActive(true);
        return special;
    }
    template <class Kind>
    Handle<Kind> ReplacePlace(const std::string& path, std::function<void(Kind&)> set = [](Kind&) {}) {
        // Found before the swap, because the group's list still has to be mended after it.
        auto device = Root->Find(path)->GetInParents<ContainerGroup>();
        auto place = Replace<Kind, ProductContainer>(path, set);
        // The handle to the destroyed place now reads as empty, and the new one takes its slot, so
        // the order of places stays the same. Any other empty slot would be filled too.
        for (auto& each : device->ProductContainers)
            if (!each) each = place;
        // The group has to be initialised again to take in the new place.
        device->Init();
        Pass(0.02);
        return place;
    }
    // A skeleton that knows exactly these animations; each lasts a second.
    static Handle<SkeletalAnimation> Dress(const std::string& animations) {
        // `idle work` becomes two lines with seconds=1 each, which is why tests wait 1.1 seconds
        // to get past one animation.
        std::string text = "skeleton\n    animations\n";
        for (std::string_view name : SplitAt(animations, ' ')) text += "        " + std::string(name) + " seconds=1\n";
        TextTree tree = TextTree::Parse(text, "Test.skeleton");
        auto object = SceneObject::Create("Skeleton");
        object->Add<Skeleton>()->SetData(ReadSkeleton(tree));
        // Checked after ReadSkeleton has gone through the tree, so that errors noted while reading
        // count as well.
        EXPECT_FALSE(tree.HasErrors());
        return object->Add<SkeletalAnimation>();
    }

    // The kitchen's root object; the paths given to Tap, At, Box and Device start below it.
    Handle<SceneObject> Root;
    Handle<Guests> Diners;
};

}  // namespace Game
