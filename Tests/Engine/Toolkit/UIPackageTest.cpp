/*
 * Checks how compiled UI packages are loaded, addressed, bound to C++ classes and built, and how a
 * loader shows what a url leads to. A small layout is compiled in the fixture, and its bytes reach
 * the package code either through a fake source that answers a frame later or directly through
 * AddBytes. The package source, the bindings and the loaded package are static state, so the
 * fixture's destructor takes them back. The loader tests build on the same fixture and hold the
 * answers to sprite requests themselves, which lets them answer late or out of order.
 */
#include "Engine/Toolkit/UIPackage.h"

#include <gmock/gmock.h>

#include "Engine/Core/Log.h"
#include "Engine/Core/Random.h"
#include "Engine/Toolkit/UILayout.h"
#include "Engine/Toolkit/UILoader.h"
#include "Tests/Engine/Toolkit/UIStageTest.h"

namespace Engine {
namespace {

const char* const Shop = R"(
package Shop id=shop0001
picture Coin circle 32x32 fill=#fc0
component Row 300x100 id=row1
    text Name
    button BtnBuy
component Window 800x600
    list Rows fill cell=Row
    image Sign center icon=Coin
    controller c pages=a,b
    when c=a hide Sign
    transition Show pop Sign
)";

class ShopRow : public UIComponent {
public:
    // Stays at -1 if Constructed never runs; 2 shows that the children from the layout were
    // already there when it ran.
    int ChildrenAtStart = -1;
    void Constructed() override { ChildrenAtStart = ChildCount(); }
};
class OtherRow : public ShopRow {};
UI_CLASS(OtherRow);

class UIPackageTest : public UIStageTest {
protected:
    // Compiles the layout but does not add it, so a test can still look at the state before
    // loading. The source captures this fixture and must not outlive it.
    UIPackageTest() : shop(CompileLayout(Shop, "Shop.txt")) {
        UIPackage::SetSource({[this](std::string address) { return Answer(address); }, {}});
    }
    ~UIPackageTest() override {
        UIPackage::SetSource({});
        UIPackage::ClearBindings();
        UIPackage::Remove("Shop");
    }
    // On the root, which disposes it after the test.
    template <class T = UIObject>
    Handle<T> Create(std::string_view url) {
        // A refused url gives an empty handle, which is passed on without touching the root.
        Handle<T> made = UIPackage::Create<T>(url);
        if (made) root.Add(made);
        return made;
    }
    // The address is taken by value because the coroutine still reads it after the wait. It is
    // noted before the wait, so asked holds the order of the requests, not of the answers. The
    // bytes are read from shop afterwards, so a test may put another package there first.
    Task<std::string> Answer(std::string address) {
        asked.push_back(address);
        co_await NextFrame();
        co_return address == "UI/Shop_ui.bytes" ? shop.Bytes : "";
    }

    UICompiledPackage shop;
    std::vector<std::string> asked;
    LogCapture log;
};

TEST_F(UIPackageTest, TwoRequestsAtOnceLoadOnce) {
    // All three requests start before any frame has passed, so the second one for Shop finds the
    // first still under way and has to join it.
    auto first = UIPackage::Add("UI/", "Shop"), second = UIPackage::Add("UI/", "Shop"),
         none = UIPackage::Add("UI/", "Nowhere");
    Pass(0.2);
    ASSERT_TRUE(first.IsDone() && second.IsDone() && none.IsDone());
    EXPECT_THAT(asked, testing::ElementsAre("UI/Shop_ui.bytes", "UI/Nowhere_ui.bytes"));
    // await_resume reads a task's result outside a coroutine, which is why the assertion that all
    // are done comes first.
    EXPECT_EQ(first.await_resume(), second.await_resume());
    EXPECT_FALSE(none.await_resume());
    EXPECT_TRUE(log.Has("UI/Nowhere_ui.bytes"));
    // A package that is already loaded is returned at once, with no frame in between.
    EXPECT_TRUE(UIPackage::Add("UI/", "Shop").IsDone());
}

TEST_F(UIPackageTest, AnItemOfALargeCollectionBringsOnlyWhatItShows) {
    shop = CompileLayout(R"(
package Shop
picture Sea circle 400x400 fill=#08f
picture Hill circle 400x400 fill=#8f0
picture Boat circle 300x300 fill=#f80
component Scene 400x400
    image Back icon=Sea
    image Front icon=Boat
)",
                         "Shop.txt");
    // With three atlases for three pictures, the number of textures asked for tells which pictures
    // were brought.
    ASSERT_EQ(shop.Atlases.size(), 3);
    std::vector<std::string> pictures;
    UIPackage::SetSource({[this](std::string address) { return Answer(address); },
                          [&](std::string address) -> Task<std::shared_ptr<Texture>> {
                              pictures.push_back(address);
                              co_await NextFrame();
                              co_return Texture::From(Image::Blank(4, 4));
                          }});
    // Scene needs Sea and Boat, and Sea is also asked for by itself. Sharing that load makes two
    // textures; without it there would be three.
    Task<> first = UIPackage::AddItem("UI/", "Shop", "Scene"), second = UIPackage::AddItem("UI/", "Shop", "Sea");
    Pass(0.2);
    ASSERT_TRUE(first.IsDone() && second.IsDone());
    EXPECT_EQ(pictures.size(), 2);
    EXPECT_TRUE(UIPackage::Picture("ui://Shop/Boat")->Picture);
    // Asking for a picture that is not there yet starts its load: the first answer has no texture,
    // and a tenth of a second later it has.
    EXPECT_FALSE(UIPackage::Picture("ui://Shop/Hill")->Picture) << "but now it comes";
    Pass(0.1);
    EXPECT_TRUE(UIPackage::Picture("ui://Shop/Hill")->Picture);
    EXPECT_EQ(pictures.size(), 3);
}

TEST_F(UIPackageTest, ItemsAreFoundByNameAndById) {
    EXPECT_FALSE(UIPackage::Exists("ui://Shop/Row"));
    UIPackage::AddBytes(shop.Bytes, "UI/Shop");
    for (const char* url : {"ui://Shop/Row", "ui://shop0001row1"}) {
        EXPECT_EQ(UIPackage::SizeOf(url), (Vec2{300, 100}));
        EXPECT_EQ(UIPackage::NormalUrl(url), "ui://Shop/Row");
        EXPECT_EQ(Create(url)->Url(), "ui://Shop/Row");
    }
    // Names are case-sensitive, and an address needs both the package and the item, whether by
    // name or by id.
    for (const char* url : {"", "ui://", "ui://Shop", "ui://Shop/", "ui://Shop/row", "Row", "ui://shop0001"})
        EXPECT_FALSE(Create(url)) << url;
    // The item exists but is no UILoader, so the typed Create gives an empty handle.
    EXPECT_FALSE(Create<UILoader>("ui://Shop/Row"));
}

TEST_F(UIPackageTest, TheLastBindingBuildsTheComponent) {
    // Bound by id but created by name below: both addresses must lead to the same binding, even
    // one made before the package could resolve them.
    UIPackage::Bind<OtherRow>("ui://shop0001row1");  // before the package is there
    UIPackage::AddBytes(shop.Bytes, "UI/Shop");
    EXPECT_TRUE(Create<OtherRow>("ui://Shop/Row"));
    UIPackage::Bind<ShopRow>("ui://Shop/Row");
    auto row = Create<ShopRow>("ui://Shop/Row");
    ASSERT_TRUE(row);
    // OtherRow derives from ShopRow, so the Create above would also succeed with the old binding.
    // Only this check shows that the later one replaced it.
    EXPECT_FALSE(row.As<OtherRow>());
    EXPECT_EQ(row->ChildrenAtStart, 2);
    EXPECT_TRUE(UIPackage::Bind("ui://Shop/Row", "OtherRow"));
    // A refused Bind leaves the earlier binding in place, as the next line shows.
    EXPECT_FALSE(UIPackage::Bind("ui://Shop/Row", "NobodyRow"));
    EXPECT_TRUE(Create<OtherRow>("ui://Shop/Row"));
}

// Whatever the bytes are: a clear error or a package that can be used.
TEST_F(UIPackageTest, DamagedDescriptionsNeverCrash) {
    // Recomputes the 32 bit checksum over everything from byte 8 on and stores it in bytes 4 to 7,
    // lowest byte first. Without it, damage would be stopped at the checksum and not reach the
    // reading code behind it.
    auto digest = [](std::string& bytes) {
        uint32_t sum = 2166136261u;
        for (size_t i = 8; i < bytes.size(); ++i) sum = (sum ^ static_cast<unsigned char>(bytes[i])) * 16777619u;
        for (int i = 0; i < 4; ++i) bytes[4 + i] = static_cast<char>(sum >> (8 * i));
    };
    Random random(7);
    int refused = 0, accepted = 0;
    for (int round = 0; round < 4000; ++round) {
        std::string bytes = shop.Bytes;
        // Of every four rounds, one cuts the bytes short and three overwrite a few. Odd rounds
        // then get a matching checksum, so 2000 of the 4000 carry damage that the checksum cannot
        // reveal.
        if (round % 4 == 0)
            bytes.resize(static_cast<size_t>(random.Range(0, static_cast<int>(bytes.size()))));
        else
            for (int i = random.Range(1, 4); i > 0; --i)
                bytes[static_cast<size_t>(random.Range(0, static_cast<int>(bytes.size())))] =
                    static_cast<char>(random.Next());
        if (round % 2 && bytes.size() > 8) digest(bytes);
        try {
            auto package = UIPackage::AddBytes(bytes, "UI/Shop");
            ++accepted;
            // The name is taken from the package because the damage may have changed it, and it is
            // copied because the package is removed below.
            std::string name = package->Name();
            // Building each item reaches damage that shows up only when an object is made.
            for (const std::string& item : package->ItemNames())
                if (auto made = UIPackage::Create(name, item)) made->Dispose();
            UIPackage::Remove(name);
            if (round % 64 == 1) Frame::Step(0);
        } catch (const UIBlockError& error) {
            ++refused;
            // Other kinds of exception are not caught here and fail the test; an expected one must
            // also say where in the bytes it arose.
            EXPECT_THAT(error.what(), testing::HasSubstr("(at b"));
        }
    }
    EXPECT_GT(refused, 1000);
    EXPECT_GT(accepted, 100);
}

class UILoaderTest : public UIPackageTest {
protected:
    // Each request is kept with an open TaskSource, so answers[n] is the nth url asked for and the
    // test decides when it is answered.
    UILoaderTest() {
        UIPackage::AddBytes(shop.Bytes, "UI/Shop");
        UILoader::SetSource([this](std::string url) {
            answers.emplace_back(url, TaskSource<std::shared_ptr<Sprite>>());
            return answers.back().second.GetTask();
        });
    }
    ~UILoaderTest() override { UILoader::SetSource({}); }
    std::vector<std::pair<std::string, TaskSource<std::shared_ptr<Sprite>>>> answers;
};

TEST_F(UILoaderTest, OnlyTheAnswerToTheLatestUrlShows) {
    auto* loader = Make<UILoader>(root, "Icon", {0, 0, 100, 100});
    auto first = Sprite::Whole(Texture::From(Image::Blank(4, 4))),
         second = Sprite::Whole(Texture::From(Image::Blank(8, 8)));
    loader->SetUrl("atlas://a");
    loader->SetUrl("atlas://b");
    // The newer url is answered first; the late answer for the older one must not replace its
    // sprite.
    answers[1].second.Set(second);
    answers[0].second.Set(first);
    EXPECT_EQ(loader->GetSprite(), second);
    loader->SetUrl("atlas://gone");
    // The old sprite goes as soon as the url changes, before any answer.
    EXPECT_FALSE(loader->GetSprite());
    // Starts as true so that only a call reporting failure can turn it false.
    bool shows = true;
    loader->OnLoaded.Add(loader, [&](bool loaded) { shows = loaded; });
    answers[2].second.Set(nullptr);
    EXPECT_FALSE(shows);
    loader->SetUrl("atlas://c");
    loader->Dispose();
    answers[3].second.Set(first);  // nobody is there to show it
}

TEST_F(UILoaderTest, AComponentShowsWithItsChildrenAndTakesTouches) {
    auto* loader = Make<UILoader>(root, "Icon", {100, 100, 600, 200});
    loader->SetUrl("ui://Shop/Row");
    ASSERT_TRUE(loader->Component());
    auto button = loader->Component()->Need("BtnBuy");
    button->OnClick.Add(*loader, Note("bought"));
    // The point is converted through ToRoot, so the tap hits the button however the loader places
    // or scales the 300x100 row in its 600x200 box.
    Tap(button->ToRoot(button->Size() / 2));
    EXPECT_EQ(story, "bought ");
    loader->SetUrl("ui://Shop/Nothing");
    EXPECT_FALSE(loader->Component());
}

}  // namespace
}  // namespace Engine
