/*
 * Checks that objects, components and data objects are built correctly from template text, and
 * that clones and event bindings refer to the right things. Pan carries one field of nearly every
 * supported kind, and its OnCreate() notes what was already set at that moment. The fixture
 * answers asset requests from its Assets map, which must therefore be filled before a text that
 * names them is read. Reading collects errors and Instantiate() then makes the objects from
 * whatever was sound.
 */
#include "Engine/Core/Random.h"
#include "Engine/Motion/Tween.h"
#include "Engine/Stage/DataObject.h"
#include "Engine/Stage/EventBinding.h"
#include "Engine/Stage/SpriteRenderer.h"
#include "Tests/Engine/Stage/StageTest.h"

namespace Engine {
namespace {

class ServeSource {
public:
    virtual ~ServeSource() = default;
    virtual std::string Serves() const = 0;
};

// A record inside a component: it holds a list and a reference of its own, so reading and cloning
// have to reach into nested values.
struct Price {
    int Id = 0;
    std::vector<float> Steps;
    Handle<SceneObject> Sign;
    RECORD(Price, Id, Steps, Sign)
};

ENUM(Heat, Cold, Warm, Hot)

class Pan : public Component, public ServeSource {
public:
    std::string Food;
    Heat Now = Heat::Cold;
    Vec2 Size;
    Color Glow;
    std::vector<int> Amounts;
    std::vector<Price> Prices;
    std::map<std::string, int> Stock;
    std::optional<Price> Special;
    Curve Steam;
    // Refers to an interface, not to a class. The text gives only the path of an object, and the
    // component there that implements ServeSource is taken.
    Handle<ServeSource> Next;
    std::vector<Handle<Component>> Friends;
    std::shared_ptr<Sprite> Picture;
    EventBinding OnServe;

    std::string Serves() const override { return Food; }
    void Burn() { Food = "burnt"; }
    void Fill(int amount) { Amounts.push_back(amount); }
    void Hide(Handle<SceneObject> object) { object->SetActive(false); }
    // Not listed in CLASS, so no template can set it and only OnCreate() fills it.
    std::string FoodAtCreation;
    // Only operations named here can be called by name from an event binding; Sing, which is not,
    // is reported as an error.
    OPERATIONS(Pan, Burn, Fill, Hide)

protected:
    // Reaches into another component, which works only if all objects exist and all references are
    // set before the first hook. For the stove it gives "Steak+Soup".
    void OnCreate() override { FoodAtCreation = Food + (Next ? "+" + Next->Serves() : ""); }

    CLASS(Pan, Component, Food, Now, Size, Glow, Amounts, Prices, Stock, Special, Steam, Next, Friends, Picture,
          OnServe)
};
REGISTER_CLASS(Pan);

struct Hook {
    std::string Tool;
    RECORD(Hook, Tool)
};

class KitchenSettings : public DataObject {
public:
    float BurnSeconds = 1;
    std::vector<int> Prices;
    std::vector<std::shared_ptr<Hook>> Hooks;
    int Enabled = 0;

protected:
    // Takes the number of prices, so it would stay 0 if the hook ran before the fields were set.
    void OnEnable() override { Enabled = static_cast<int>(Prices.size()); }
    CLASS(KitchenSettings, DataObject, BurnSeconds, Prices, Hooks)
};
REGISTER_CLASS(KitchenSettings);

class Templates : public StageTest {
protected:
    Templates() {
        // For an unknown address the map hands out an empty pointer, which the reader reports as a
        // missing asset.
        Template::SetResolver([this](const std::string& address, const std::type_info&) { return Assets[address]; });
    }
    // The resolver holds this fixture's pointer and must be gone before Assets is.
    ~Templates() override { Template::SetResolver({}); }
    std::map<std::string, std::shared_ptr<Asset>> Assets;
};

// In a raw string the backslash at the end of a line stays in the text, and the template reader
// itself joins the two lines. A repeated Prices, Friends or OnServe entry adds to its list. A dot
// means the object itself, and ../.. leads from Pot over Rack back to Stove.
constexpr const char* Stove = R"(
object Stove tag=Tool layer=Kitchen position=1,2 scale=2
    Pan Food=Steak Now=Hot Size=3x4 Glow=#ff0000 Amounts=1,2,3 Next=Rack/Pot Picture=Steak.png \
            Steam=0:0,0.5:1,1:0
        Prices Id=5 Sign=Rack
            Steps 1 2.5
        Prices Id=6
        Stock Salt=3 Pepper=4
        Special Id=9
        Friends . Rack/Pot:Pan
        OnServe Rack/Pot:Pan Fill 12
        OnServe . Hide Rack
    object Rack rotation=90
        object Pot active=yes
            Pan Food=Soup Next=../..
)";

TEST_F(Templates, EveryKindOfFieldIsSetBeforeCreation) {
    Assets["Steak.png"] = std::make_shared<Sprite>();
    auto stove = Template::Read(Stove, "Stove.txt");
    // The message is evaluated only when the check fails, so the first error is not asked for in
    // an empty list.
    ASSERT_TRUE(stove->Errors().empty()) << stove->Errors()[0];
    auto object = stove->Instantiate();
    EXPECT_EQ(object->Name(), "Stove(Clone)");
    EXPECT_EQ(object->Tag(), "Tool");
    EXPECT_EQ(object->Find("Rack/Pot")->Layer(), object->Layer()) << "what says nothing has its parent's layer";
    EXPECT_NE(object->Layer(), 0);
    EXPECT_EQ(object->LocalScale(), Vec3(2, 2, 2));
    EXPECT_EQ(object->Find("Rack")->LocalRotation(), Vec3(0, 0, 90));

    auto pan = object->Get<Pan>();
    auto pot = object->Find("Rack/Pot")->Get<Pan>();
    EXPECT_EQ(pan->FoodAtCreation, "Steak+Soup") << "all objects and fields exist when the first hook runs";
    EXPECT_EQ(pan->Now, Heat::Hot);
    EXPECT_EQ(pan->Size, Vec2(3, 4));
    EXPECT_EQ(pan->Glow, (Color{1, 0, 0, 1}));
    EXPECT_EQ(pan->Amounts, (std::vector{1, 2, 3}));
    ASSERT_EQ(pan->Prices.size(), 2u);
    EXPECT_EQ(pan->Prices[0].Steps, (std::vector{1.0f, 2.5f}));
    EXPECT_EQ(pan->Prices[0].Sign, object->Find("Rack"));
    EXPECT_EQ(pan->Stock.at("Pepper"), 4);
    EXPECT_EQ(pan->Special->Id, 9);
    EXPECT_EQ(pan->Steam.At(0.5f), 1);
    EXPECT_EQ(pan->Picture, Assets["Steak.png"]);
    ASSERT_EQ(pan->Friends.size(), 2u);
    EXPECT_EQ(pan->Friends[1], pot);
    EXPECT_EQ(pot->Next->Serves(), "Steak") << "an interface is found at an object by its path";

    // The second stove hangs below the first, and its references must still lead to its own pot
    // and not to the one made before.
    auto second = stove->Instantiate(object);
    EXPECT_EQ(second->Parent(), object);
    EXPECT_EQ(second->Get<Pan>()->Friends[1], second->Find("Rack/Pot")->Get<Pan>());
}

TEST_F(Templates, EverythingWrongIsReportedAtOnceAndTheRestStands) {
    LogCapture log;
    auto made = Template::Read(R"(
object Stove
    Pan Food=Steak Heat=3 Now=Boiling Next=Shelf Picture=None.png
        Spices 1 2
        OnServe . Sing
        OnServe . Fill much
    Oven
    object Lid from=Lid.txt
)",
                               "Stove.txt");
    std::string all;
    for (const std::string& error : made->Errors()) all += error + "\n";
    for (const char* part :
         {"Stove.txt:3: Pan has no field Heat", "Stove.txt:3: Pan: Now must be one of Cold, Warm, Hot",
          "Stove.txt:3: Next refers to Shelf, which is no object here", "Stove.txt:3: there is no asset None.png",
          "Stove.txt:4: Pan has no field Spices", "Stove.txt:5: Pan has no operation Sing",
          "Stove.txt:6: Fill takes a int, not \"much\"", "Stove.txt:7: no component class is registered as Oven",
          "Stove.txt:8: there is no asset Lid.txt"})
        EXPECT_NE(all.find(part), std::string::npos) << part << "\nis missing in\n" << all;
    // The exact number makes sure that one mistake is not reported twice or followed by errors
    // that only result from it.
    EXPECT_EQ(made->Errors().size(), 9u) << all;
    EXPECT_EQ(log.Count(LogLevel::Error), 9u);
    EXPECT_EQ(made->Instantiate()->Get<Pan>()->Food, "Steak");
}

TEST_F(Templates, ATemplateMayStandInAnotherWithSomeFieldsChanged) {
    // The inner template has to be in Assets first, because from= is resolved while the outer text
    // is read.
    Assets["Pot.txt"] = Template::Read(R"(
object Pot
    Pan Food=Soup Size=1x1 Next=Lid
    object Lid
        Pan Food=Steam
)",
                                       "Pot.txt");
    auto kitchen = Template::Read(R"(
object Kitchen
    object Pot from=Pot.txt position=4,0
        Pan Food=Stew
        object Lid
            Pan Now=Warm
        object Spoon
    object Other from=Pot.txt
)",
                                  "Kitchen.txt");
    ASSERT_TRUE(kitchen->Errors().empty()) << kitchen->Errors()[0];
    auto object = kitchen->Instantiate();
    auto pot = object->Find("Pot")->Get<Pan>();
    // Naming a component that the inner template already has changes only the fields given: Food
    // is replaced, while Size and Next stay. Lid is matched by its name in the same way, and
    // Spoon, which has no match, is added.
    EXPECT_EQ(pot->Food, "Stew");
    EXPECT_EQ(pot->Size, Vec2(1, 1));
    EXPECT_EQ(pot->Next->Serves(), "Steam");
    EXPECT_EQ(object->Find("Pot/Lid")->Get<Pan>()->Now, Heat::Warm);
    EXPECT_TRUE(object->Find("Pot/Spoon"));
    // Pot's changes must not leak into the shared template, from which Other is made as well.
    EXPECT_EQ(object->Find("Other")->Get<Pan>()->Food, "Soup");
    EXPECT_EQ(object->Find("Other/Lid")->Get<Pan>()->Now, Heat::Cold);
}

TEST_F(Templates, FieldsLoadedIntoALivingObjectLeaveItTheSame) {
    auto object = SceneObject::Create("Stove");
    auto witness = AddWitness(object, "A");
    witness->Number = 5;
    Story();
    // The first Witness entry meets the component that is already there and sets its Number. The
    // second finds no partner left and becomes a new component B, and Shelf with C is new too.
    Template::Read(
        "object X position=2,0\n    Witness Number=8\n    Witness As=B\n    object Shelf\n        Witness As=C",
        "X.txt")
        ->LoadInto(*object);
    EXPECT_EQ(object->Get<Witness>(), witness);
    EXPECT_EQ(witness->Number, 8);
    EXPECT_EQ(witness->As, "A");
    EXPECT_EQ(object->Position().X, 2);
    // A is neither created nor enabled again. It only hears that its fields were loaded, after the
    // new components are up.
    EXPECT_EQ(Story(), "B.create B.enable C.create C.enable A.loaded ");
}

TEST_F(Templates, ACloneStandsOnItsOwnFeet) {
    auto object = SceneObject::Create("ProductHolder");
    auto plate = SceneObject::Create("Plate", object);
    auto outside = SceneObject::Create("Outside");
    auto pan = object->Add<Pan>();
    // One sign lies inside the tree that is cloned and one outside. Only the first may be
    // redirected.
    pan->Prices = {{1, {}, plate}, {2, {}, outside}};
    pan->OnServe.Calls.push_back({plate->Add<Pan>(), "Burn", "", {}});
    int heard = 0;
    pan->OnServe.Add(*object, [&](const Value&) { ++heard; });
    plate->Add<SpriteRenderer>()->SortingOrder = 4;

    auto copy = object->Clone();
    EXPECT_EQ(copy->Name(), "ProductHolder(Clone)");
    auto copied = copy->Get<Pan>();
    EXPECT_EQ(copied->Prices[0].Sign, copy->Find("Plate")) << "references inside the tree point into the copy";
    EXPECT_EQ(copied->Prices[1].Sign, outside);
    copied->OnServe.Raise();
    // The target of a call is redirected like any other reference, so the copy burns its own plate
    // and the original's food stays empty.
    EXPECT_EQ(copy->Find("Plate")->Get<Pan>()->Food, "burnt");
    EXPECT_EQ(plate->Get<Pan>()->Food, "");
    EXPECT_EQ(heard, 0) << "listeners that code has added are not copied";

    auto look = object->CloneLook();
    // A copy of the look leaves out components such as Pan, even on inactive objects, but keeps
    // the renderers with their settings.
    EXPECT_FALSE(look->GetInChildren<Pan>(true));
    EXPECT_EQ(look->Find("Plate")->Get<SpriteRenderer>()->SortingOrder, 4);
}

TEST_F(Templates, EventsRunTheirCallsWithTheArgumentThatFits) {
    auto object = SceneObject::Create("Pan");
    auto other = SceneObject::Create("Other");
    auto pan = object->Add<Pan>();
    EventBinding event;
    event.Raise();
    EXPECT_FALSE(event.IsBound());
    // A call holds its target, the operation, an argument as text and an argument as object.
    event.Calls = {{other->Add<Pan>(), "Burn", "", {}}, {pan, "Fill", "12", {}}, {pan, "Hide", "", other}};
    EXPECT_TRUE(event.IsBound());
    // The first call has lost its target. Raising must pass over it and still run the other two.
    other->DestroyNow();
    auto third = SceneObject::Create("Third");
    event.Calls[2].Object = third;
    event.Raise();
    event.Raise(3);
    event.Raise(std::string("3"));
    // Without a value Fill uses its own 12, the raised 3 fits its int and takes the place of that,
    // and the string "3" does not fit, so 12 is used again.
    EXPECT_EQ(pan->Amounts, (std::vector{12, 3, 12}));
    EXPECT_FALSE(third->IsActiveSelf());
    object->DestroyNow();
    // All three calls are still listed, but a call whose target is gone does not count as bound.
    EXPECT_FALSE(event.IsBound());
    int sum = 0;
    event.Add(*third, [&](const Value& value) { sum += value.Or(100); });
    event.Raise(5);
    EXPECT_EQ(sum, 5);
}

TEST_F(Templates, ADataObjectIsTheSameForEveryone) {
    auto settings = DataObject::Read(
        "KitchenSettings BurnSeconds=4\n    Prices 1 2 3\n    Hooks Tool=Ladle\n    Hooks Tool=Whisk", "Kitchen.txt");
    ASSERT_TRUE(settings);
    // The name decides: the object already read is returned and the new text is not even looked
    // at.
    EXPECT_EQ(DataObject::Read("whatever", "Kitchen.txt"), settings);
    auto kitchen = std::dynamic_pointer_cast<KitchenSettings>(settings);
    EXPECT_EQ(kitchen->BurnSeconds, 4);
    ASSERT_EQ(kitchen->Hooks.size(), 2u);
    EXPECT_EQ(kitchen->Hooks[1]->Tool, "Whisk");
    EXPECT_EQ(kitchen->Enabled, 3) << "it is enabled after its fields are set";
    LogCapture log;
    // Pan is registered, but as a component. That gives an empty result and an error with the
    // line, not an object of the wrong kind.
    EXPECT_FALSE(DataObject::Read("Pan Food=Steak", "Wrong.txt"));
    EXPECT_TRUE(log.Has("Wrong.txt:1"));
}

TEST_F(Templates, DamagedTextNeverBringsDownTheReader) {
    LogCapture log;
    // The fixed seed gives the same damaged texts in every run, so a failure can be repeated.
    Random random(7);
    std::string whole = Stove;
    for (int i = 0; i < 400; ++i) {
        std::string text = whole;
        for (int change = 0; change < 4; ++change) {
            // Erasing and inserting both accept a position up to the very end of the text. Four
            // cuts of some thirty characters cannot use up the template.
            auto at = static_cast<size_t>(random.Range(0, static_cast<int>(text.size())));
            if (random.Coin())
                text.erase(at, static_cast<size_t>(random.Range(1, 30)));
            else
                text.insert(at, std::string(1, static_cast<char>(random.Range(0, 256))));
        }
        auto made = Template::Read(text, "Damaged.txt");
        // Damage to the first line may leave no object at all. What is made is destroyed at once,
        // so that 400 trees do not pile up on the stage.
        if (auto object = made->Instantiate()) object->DestroyNow();
    }
    EXPECT_GT(log.Count(LogLevel::Error), 0u);
}

}  // namespace
}  // namespace Engine
