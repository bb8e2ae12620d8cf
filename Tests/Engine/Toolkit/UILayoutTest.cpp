/*
 * Compiles short layout texts and checks what comes out: the places of children, the pages of
 * controllers, inherited components, generated pictures and the wording of mistakes. Build takes a
 * text through the compiler, registers the bytes and atlases as a package and adds one component
 * to the root; Mistakes stops after compiling and returns the errors. Both share the fixture's
 * resources, so a test that needs series or further layout files sets those callbacks first. The
 * last test instead walks through the ready Theme package.
 */
#include "Engine/Toolkit/UILayout.h"

#include <gmock/gmock.h>

#include "Engine/Toolkit/UIButton.h"
#include "Engine/Toolkit/UIController.h"
#include "Engine/Toolkit/UIList.h"
#include "Engine/Toolkit/UIPackage.h"
#include "Engine/Toolkit/UIText.h"
#include "Engine/Toolkit/UITransition.h"
#include "Tests/Engine/Toolkit/UIStageTest.h"

namespace Engine {
namespace {

using testing::ElementsAre;
using testing::HasSubstr;

class UILayoutTest : public UIStageTest {
protected:
    // Build registers its package under this one name, outside the fixture, so it is removed here
    // to keep it from reaching the next test.
    ~UILayoutTest() override { UIPackage::Remove("Kitchen"); }

    // Any compile error fails the test, but building goes on as long as there are bytes; without
    // them the result is null. The atlas images are moved out of the compiled result, which is not
    // used for them again.
    Handle<UIComponent> Build(const std::string& lines, const std::string& component = "Window") {
        auto compiled = CompileLayout("package Kitchen\n" + lines, "Kitchen.txt", resources);
        EXPECT_THAT(compiled.Errors, ElementsAre());
        if (compiled.Bytes.empty()) return nullptr;
        std::vector<std::shared_ptr<Texture>> atlases;
        for (auto& atlas : compiled.Atlases) atlases.push_back(Texture::From(std::move(atlas.Content)));
        UIPackage::AddBytes(compiled.Bytes, atlases);
        return root.Add(UIPackage::Create<UIComponent>("ui://Kitchen/" + component)).As<UIComponent>();
    }
    std::vector<std::string> Mistakes(const std::string& lines) {
        return CompileLayout("package Kitchen\n" + lines, "Kitchen.txt", resources).Errors;
    }
    // The place is relative to the child's own parent, not to the root, which matters for paths
    // that lead into a part.
    static Rect PlaceOf(UIComponent& window, std::string_view path) {
        auto child = window.Need(path);
        return {child->X(), child->Y(), child->Width(), child->Height()};
    }

    UILayoutResources resources;
};

TEST_F(UILayoutTest, NamesAreKeptAsWrittenAndWordsBecomePlaces) {
    auto window = Build(R"(
component Window 1000x600
    graph Area center 600x400
    text "Text_Progress " bottom in Area 200x50 text="1/3"
    image Left left 100x100 margin=0
    image Next after Left 50x50 gap=10
    graph Box{1..3} row top 100x100 gap=50 data={a,b,c}
)");
    // Area is centred: (1000 - 600) / 2 = 200 and (600 - 400) / 2 = 100. The text sits on Area's
    // bottom edge, at 200 + (600 - 200) / 2 = 400 and 100 + 400 - 50 = 450. The space at the end
    // of its name is part of the name.
    EXPECT_EQ(PlaceOf(*window, "Area"), (Rect{200, 100, 600, 400}));
    EXPECT_EQ(PlaceOf(*window, "Text_Progress "), (Rect{400, 450, 200, 50}));
    // Left ends at 100 and has its middle at 300, so Next begins at 100 + 10 and at 300 - 25.
    EXPECT_EQ(PlaceOf(*window, "Next"), (Rect{110, 275, 50, 50}));
    // Three boxes of 100 with two gaps of 50 take 400, centred from 300 to 700. Box2 therefore has
    // its middle at 500, and neighbours begin 150 apart.
    EXPECT_EQ(PlaceOf(*window, "Box2").Center().X, 500);
    EXPECT_EQ(PlaceOf(*window, "Box3").X - PlaceOf(*window, "Box2").X, 150);
    EXPECT_EQ(window->Need("Box3")->DataText, "c");
}

TEST_F(UILayoutTest, PlacesFollowWhenTheComponentGrows) {
    auto window = Build(R"(
component Window 1000x600
    panel.plain Panel center 600x400
    image Corner bottomright 100x100 margin=0
    image Sign topleft in Panel 100x100 outer
    text Line wide top 60x60 margin=0
)");
    // The window grows by 200 both ways. What is centred moves by half of that, what is at the
    // bottom right by all of it, and the wide line takes the new width. Sign goes with the panel
    // it is tied to.
    window->SetSize({1200, 800});
    EXPECT_EQ(PlaceOf(*window, "Panel"), (Rect{300, 200, 600, 400}));
    EXPECT_EQ(PlaceOf(*window, "Corner"), (Rect{1100, 700, 100, 100}));
    EXPECT_EQ(PlaceOf(*window, "Sign"), (Rect{300, 200, 100, 100}));
    EXPECT_EQ(PlaceOf(*window, "Line"), (Rect{0, 0, 1200, 60}));
}

TEST_F(UILayoutTest, WhatHasNoPlaceIsArrangedInsideThePanelWithoutOverlapping) {
    auto window = Build(R"(
component Window full
    panel Panel
    text Title
    button BtnClose
    text Des
    loader Icon
    list Rows
    button BtnOk
    button BtnCancel
)");
    Rect panel = PlaceOf(*window, "Panel");
    std::vector<Rect> inside;
    for (const char* name : {"Des", "Icon", "Rows", "BtnOk", "BtnCancel"}) {
        Rect place = PlaceOf(*window, name);
        // A place that equals its intersection with the panel lies wholly inside it. Comparing it
        // with the places kept so far covers every pair once.
        EXPECT_EQ(place.Intersect(panel), place) << name;
        for (const Rect& other : inside) EXPECT_FALSE(place.Overlaps(other)) << name;
        inside.push_back(place);
    }
    // The text asks for neither the Show transition nor this data on BtnClose; both have to come
    // without being written.
    EXPECT_FALSE(window->Transition("Show").IsEmpty());
    EXPECT_EQ(window->Need("BtnClose")->DataText, "ClickButton2");
}

TEST_F(UILayoutTest, AWindowPopsOutOfItsMiddleWhileOtherFullPartsKeepTheirCorner) {
    const std::string layout = "component Window full\n    window\ncomponent Hud full\n";
    auto window = Build(layout);
    Vec2 middle = window->Size() / 2;
    window->SetScale({0.1f, 0.1f});
    // Were the window scaled about its corner, its middle would move to a tenth of the way;
    // staying put shows that it scales about the middle.
    EXPECT_EQ(window->ToRoot(middle), middle);

    auto hud = Build(layout, "Hud");
    // Growing a part that scales about its middle could shift its corner, so Hud is widened to see
    // that it stays at zero.
    hud->SetSize(hud->Size() + Vec2{400, 0});
    EXPECT_EQ(hud->Position(), Vec2{});
}

TEST_F(UILayoutTest, AComponentBeginsWithWhatItsOwnLineSays) {
    auto window = Build(R"(
component Stamp 100x100 untouchable rotation=-8 alpha=0.7
component Window 1000x600
    Stamp First at=0,0
    Stamp Second at=200,0 rotation=5
)");
    EXPECT_FALSE(window->Need("First")->IsTouchable());
    EXPECT_EQ(window->Need("First")->Rotation(), -8);
    // Second gives a rotation of its own, which replaces the -8, but says nothing of alpha and so
    // keeps the 0.7 of Stamp's line.
    EXPECT_FLOAT_EQ(window->Need("Second")->Alpha(), 0.7f);
    EXPECT_EQ(window->Need("Second")->Rotation(), 5);
    EXPECT_EQ(PlaceOf(*window, "Second"), (Rect{200, 0, 100, 100}));
}

TEST_F(UILayoutTest, PagesChangeChildren) {
    auto window = Build(R"(
component Row 300x100
    text Name
    controller state pages=free,sold
    when state=sold Name text="Sold out"
component Window 1000x600
    list Rows fill cell=Row
    text Empty center
    Row First center
    button Tab page=status=empty
    controller status pages=list,empty,broken start=broken
    when status=empty hide Rows
    when status=broken hide Rows
    when status=list,broken hide Empty
    when status=empty First page=state=sold
)");
    auto looks = [&] { return std::pair(window->Need("Rows")->IsVisible(), window->Need("Empty")->IsVisible()); };
    // The start page is broken, for which both Rows and Empty are hidden.
    EXPECT_EQ(looks(), std::pair(false, false));
    window->SelectPage("status", "list");
    EXPECT_EQ(looks(), std::pair(true, false));
    window->Need("Tab")->FireClick();
    EXPECT_EQ(window->Page("status"), "empty");
    EXPECT_EQ(looks(), std::pair(false, true));
    // The page reaches down a level: empty on the window turns First's own controller to sold, and
    // that controller's rule changes the text of Name.
    EXPECT_EQ(window->Need("First/Name")->Text(), "Sold out");
    EXPECT_EQ(window->Need<UIList>("Rows")->AddItem()->Url(), "ui://Kitchen/Row");
}

TEST_F(UILayoutTest, PagesReachPartsOfPartsAndSeveralControllersOfOnePart) {
    auto window = Build(R"(
component Card 300x100
    text Name text=Blue
    text Mark
    controller state pages=free,sold
    controller kind pages=single,team
    when state=sold hide Mark
    when kind=team Mark text=Team
component Window 1000x600
    Card First center
    controller rarity pages=common,rare
    controller state pages=free,sold
    controller kind pages=single,team
    when rarity=rare First/Name text=Gold
    tie state First
    tie kind First
)");
    window->SelectPage("rarity", "rare");
    EXPECT_EQ(window->Need("First/Name")->Text(), "Gold");
    // Leaving the page must bring back the text from Card's own definition, although the change
    // was made from the window outside it.
    window->SelectPage("rarity", "common");
    EXPECT_EQ(window->Need("First/Name")->Text(), "Blue");
    window->SelectPage("state", "sold");
    window->SelectPage("kind", "team");
    // The ties pass the window's pages on to First's controllers of the same names. Both rules
    // then hold at once: sold hides Mark, and team changes its text even though it is hidden.
    EXPECT_FALSE(window->Need("First/Mark")->IsVisible());
    EXPECT_EQ(window->Need("First/Mark")->Text(), "Team");
}

TEST_F(UILayoutTest, AListOfTabsAndItsPagesGoTogether) {
    auto window = Build(R"(
component Window 1000x600
    list Tabs top 900x130 layout=row cell=button.tab tabs=page
        item text=Daily
        item text=Weekly
    controller page pages=daily,weekly start=weekly
)");
    auto tabs = window->Need<UIList>("Tabs");
    // The list takes its selection from the start page, although the controller is written below
    // it.
    EXPECT_EQ(tabs->SelectedIndex(), 1);
    // The link is tried both ways: a tap on the first tab changes the page, then a page chosen by
    // code changes the selected tab.
    Tap(tabs->ItemAt(0)->ToRoot(Vec2{50, 50}));
    EXPECT_EQ(window->Page("page"), "daily");
    window->SelectPage("page", "weekly");
    EXPECT_EQ(tabs->SelectedIndex(), 1);
}

TEST_F(UILayoutTest, ComponentsTakeOverWhatTheyAreLikeAndChangeSingleChildren) {
    auto window = Build(R"(
component Card 300x400
    image Back fill icon=Theme/Row
    text Name top text=Nobody
component BigCard 600x400 like Card
    set Name text=Chef
    text Rank bottom
component Window full
    BigCard One
        set Rank text=1
    panel Two
        text Inside center text=Hello
)");
    // BigCard keeps its own size of 600 over Card's 300, yet has Card's Name with a new text. Rank
    // is set for this one instance, from the lines below it.
    EXPECT_EQ(window->Need("One")->Width(), 600);
    EXPECT_EQ(window->Need("One/Name")->Text(), "Chef");
    EXPECT_EQ(window->Need("One/Rank")->Text(), "1");
    EXPECT_EQ(window->Need("Two/Inside")->Text(), "Hello");
}

TEST_F(UILayoutTest, PicturesForWholeTablesComeFromSeries) {
    resources.Series = [](const std::string& name) {
        return name == "Dish" ? std::vector<std::string>{"24010001", "24010007"} : std::vector<std::string>{};
    };
    // The first line makes a picture for each name in the series. The second names one of those
    // again with 32x32, and the more particular line wins instead of counting as a duplicate.
    Build(
        "picture icon_{Dish} letter 64x64 of={#} fill=#f80\n"
        "picture icon_24010007 letter 32x32 of=S fill=#f80\ncomponent Window 10x10\n");
    EXPECT_EQ(UIPackage::Picture("ui://Kitchen/icon_24010001")->FullSize(), (Vec2{64, 64}));
    EXPECT_EQ(UIPackage::Picture("ui://Kitchen/icon_24010007")->FullSize(), (Vec2{32, 32})) << "it has its own line";
    EXPECT_FALSE(UIPackage::Exists("ui://Kitchen/icon_1"));
}

TEST_F(UILayoutTest, ALargePackageLiesInSeveralFiles) {
    resources.Layout = [](const std::string& name) -> std::optional<std::string> {
        if (name != "Pans") return std::nullopt;
        return "part Kitchen\ncomponent Pan 100x50\n    text Name text=Pan\n    nonsense X";
    };
    EXPECT_THAT(Mistakes("parts Pans Pots\ncomponent Window 800x600\n    Pan First at=10,20"),
                ElementsAre(HasSubstr("Kitchen.txt:2"), HasSubstr("Pans.ui:4")));
    resources.Layout = [](const std::string&) { return "part Kitchen\ncomponent Pan 100x50"; };
    EXPECT_EQ(PlaceOf(*Build("parts Pans\ncomponent Window 800x600\n    Pan First at=10,20"), "First").X, 10);
}

TEST_F(UILayoutTest, AllMistakesAreReportedAtOnceWithTheirLine) {
    // Each entry holds lines for inside a component, indented to suit, and a piece of the message
    // expected for them.
    const std::pair<const char*, const char*> cases[] = {
        {"    image A icon=Nowhere", "there is no item Nowhere"},
        {"    text A\n    text A", "two children are named \"A\""},
        {"    list A cell=Nobody", "there is no component Nobody"},
        {"    knob A", "there is no kind or component \"knob\""},
        {"    text A somewhere", "nobody knows the word \"somewhere\""},
        {"    text A colour=red", "colour"},
        {"    text A below B", "there is nothing named B"},
        {"    text A below B\n    text B below A", "depends on itself"},
        {"    text A\n    controller c pages=x\n    when c=y hide A", "has no page y"},
        {"    text A\n    when d=y hide A", "there is no controller d"},
        {"    transition Show hop", "there is no ready transition"},
        {"    transition Show\n        at 0.2 B scale 1", "there is no child B"},
        {"    button A page=c=x", "there is no controller c"},
        {"    text A style=nice", "there is no text style nice"},
        {"    text A like=Window", "like"},
    };
    std::string all = "component Window 100x100\n";
    for (const auto& [lines, expected] : cases) {
        auto errors = Mistakes("component Window 100x100\n" + std::string(lines));
        ASSERT_FALSE(errors.empty()) << lines;
        EXPECT_THAT(errors, testing::Contains(HasSubstr(expected))) << lines;
        EXPECT_THAT(errors[0], testing::StartsWith("Kitchen.txt:")) << lines;
    }
    EXPECT_THAT(Mistakes("component Window 100x100\n    knob A\n    knob B\n"),
                ElementsAre(HasSubstr("Kitchen.txt:3"), HasSubstr("Kitchen.txt:4")));
    EXPECT_THAT(Mistakes("component A like B\ncomponent B like A\n"), testing::Contains(HasSubstr("like itself")));
}

TEST_F(UILayoutTest, TheThemeHasNoMistakesAndEveryPartOfItCanBeBuilt) {
    auto theme = UIPackage::Find("Theme");
    ASSERT_TRUE(theme);
    for (const std::string& name : theme->ItemNames()) {
        auto part = UIPackage::Create("Theme", name);
        ASSERT_TRUE(part) << name;
        EXPECT_GT(part->Width(), 0) << name;
        // The part was never added to a parent that could dispose of it, so the test does so
        // before building the next.
        part->Dispose();
    }
}

}  // namespace
}  // namespace Engine
