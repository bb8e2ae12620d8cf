/*
 * Drives the UI helpers from outside, as a player would: objects are put on the root, touches are
 * fed in, time is passed by hand, and the test then reads scale, text, scroll position or log.
 * Nothing moves between two calls of Pass, so expected values follow from the seconds passed so
 * far. Tests of scene buttons go through PointerTarget instead of the root and destroy their
 * object at the end. Those that need a player's data call Start before they touch a profile.
 */
#include "Game/Common/UI/ToolkitUtils.h"

#include "Engine/Toolkit/UIButton.h"
#include "Engine/Toolkit/UIGraph.h"
#include "Engine/Toolkit/UILoader.h"
#include "Engine/Toolkit/UIScrollPane.h"
#include "Engine/Toolkit/UIText.h"
#include "Game/Common/BasicInformation/TextFieldUitls.h"
#include "Game/Common/Login/LoginUtils.h"
#include "Game/Common/UI/ButtonExtensions.h"
#include "Game/Common/UI/GLoaderExtensions.h"
#include "Game/Server/DataModels/UserProfile.h"
#include "Game/UserData/CurrencyProfile.h"
#include "Game/UserData/PlayerProfile.h"
#include "Tests/Game/WindowWorld.h"

namespace Game {
namespace {

class ToolkitUtilsTest : public WindowWorld {
protected:
    // With the defaults the object covers (0, 0) to (100, 100), so a touch at (50, 50) hits it and
    // one at (900, 900) doesn't.
    template <class T = UIObject>
    Handle<T> Put(Vec2 at = {}, Vec2 size = {100, 100}) {
        auto* made = new T;
        made->SetSize(size);
        made->SetPosition(at);
        Root.Add(made);
        return made;
    }
    void Touch(TouchPhase phase, Vec2 at) { Root.Feed({.Phase = phase, .Position = at}); }
};

TEST_F(ToolkitUtilsTest, AFingerMakesItsTargetSmallerUntilItLifts) {
    auto target = Put();
    int others = 0;
    target->OnTouchBegin.Add(target.Life(), [&] { ++others; });
    target->SetScale(1.5f);
    // While the finger is down the scale is 0.8 of what it was: 1.5 becomes 1.2. The listener
    // added above is dropped by this call, which is why others stays 0.
    ToolkitUtils::AddClickEffect(target);
    Touch(TouchPhase::Down, {50, 50});
    EXPECT_FLOAT_EQ(target->Scale().X, 1.2f);
    // The finger lifts far outside the target, and the size must come back all the same.
    Touch(TouchPhase::Up, {900, 900});
    EXPECT_FLOAT_EQ(target->Scale().X, 1.5f);
    // With false the effect is taken off again, so the next touch leaves the scale alone.
    ToolkitUtils::AddClickEffect(target, false);
    Touch(TouchPhase::Down, {50, 50});
    EXPECT_FLOAT_EQ(target->Scale().X, 1.5f);
    EXPECT_EQ(others, 0) << "the effect is the only listener";
}

TEST_F(ToolkitUtilsTest, APunchEndsAtItsOwnSize) {
    auto target = Put();
    target->SetScale(3);
    int done = 0;
    ToolkitUtils::DOShakeScale(target, 2, 1);
    Pass(0.2);
    // Cuts off the first punch after 0.2 of its 1 second. The end is scale 1, not the 3 from
    // before.
    ToolkitUtils::DOShakeScale(target, 1.2f, 1, [&] { ++done; });
    // These are steps, so the scale is read at 0.5, 0.8 and 0.93 seconds: out to the full 1.2,
    // back at 1, then a smaller swing to about 1.06. The last step below goes past the end at 1
    // second.
    for (auto [seconds, scale] : {std::pair{0.5, 1.2f}, {0.3, 1.0f}, {0.13, 1.06f}}) {
        Pass(seconds);
        EXPECT_NEAR(target->Scale().X, scale, 0.03f);
    }
    Pass(0.2);
    EXPECT_EQ(target->Scale(), (Vec2{1, 1}));
    EXPECT_EQ(done, 1);
}

TEST_F(ToolkitUtilsTest, KnowsWhatTheFingerTouchedUpToAHundredLevels) {
    // Level 0 is the outermost and level 100 the innermost, which the finger hits. Going up from
    // there, level 1 is 99 steps away and still found, while level 0 is 100 steps away and no
    // longer is.
    std::vector<Handle<UIComponent>> levels{Put<UIComponent>()};
    for (int i = 0; i < 100; ++i) {
        auto* inner = new UIComponent;
        inner->SetSize({100, 100});
        inner->SetOpaque(true);
        levels.back()->Add(inner);
        levels.push_back(inner);
    }
    EXPECT_FALSE(ToolkitUtils::CheckTouchTarget(levels[0]));
    Touch(TouchPhase::Down, {50, 50});
    EXPECT_TRUE(ToolkitUtils::CheckTouchTarget(levels[100]));
    EXPECT_TRUE(ToolkitUtils::CheckTouchTarget(levels[1]));
    EXPECT_FALSE(ToolkitUtils::CheckTouchTarget(levels[0]));
    EXPECT_FALSE(ToolkitUtils::CheckTouchTarget(Put({500, 0})));
}

TEST_F(ToolkitUtilsTest, ScrollsToAShareOfTheWidth) {
    auto panel = Put<UIComponent>();
    panel->MakeScroll(true, false);
    auto* content = new UIObject;
    content->SetSize({500, 100});
    panel->Add(content);
    // The content is 500 wide in a view of 100, so a share of 1 means position 400. After 0.26 of
    // 0.5 seconds a linear scroll is at 0.52 * 400 = 208, within the tolerance around 200.
    ToolkitUtils::ScrollViewTo(panel, 1, 0.5f, Ease::Linear);
    Pass(0.26);
    EXPECT_NEAR(panel->Scroll()->Position().X, 200, 40);
    Pass(0.3);
    EXPECT_FLOAT_EQ(panel->Scroll()->Position().X, 400);
}

TEST_F(ToolkitUtilsTest, MissingContentIsToldAndNothingMore) {
    auto graph = Put<UIGraph>();
    // The result is taken without passing time, so a missing package has to be reported at once.
    EXPECT_FALSE(ToolkitUtils::AddPackage("UI/", "Nowhere").await_resume());
    EXPECT_TRUE(Log.Has("无法加载Nowhere包"));
    EXPECT_FALSE(ToolkitUtils::CreateObjectToGGraph("Nothing.prefab", graph, 1).await_resume());
    EXPECT_TRUE(Log.Has("Nothing.prefab"));
    // These have no result to check; they must merely get through with a package that was never
    // loaded.
    ToolkitUtils::UnloadAssets("Nowhere");
    ToolkitUtils::ReloadAssets("Nowhere");
    ToolkitUtils::RemovePackage("Nowhere");

    auto loader = Put<UILoader>();
    for (const char* url : {"ui://Nowhere/Coin", "ui://nowhere0coin", "", "tex://Coin.png"}) {
        GLoaderExtensions::SetUrlAsync(loader, url).Detach();
        // The loader keeps the address it was given even if nothing can be loaded from it.
        EXPECT_EQ(loader->ContentUrl(), url);
    }
    EXPECT_TRUE(Log.Has("异步设置url 加载资源包 packagePath = UI/Common/Nowhere"));
}

TEST_F(ToolkitUtilsTest, AButtonOfASceneGivesWayAndSwingsBack) {
    auto object = SceneObject::Create("Play");
    object->SetLocalScale(2);
    auto button = object->Add<CanvasButton>();
    object->Add<BtnAni>();
    int clicks = 0;
    ButtonExtensions::AddListener(
        button->OnClick, object.Life(), [&] { ++clicks; }, SoundEffect::ClickButton);
    auto finger = object->Get<PointerTarget>();
    // Pressing shrinks the object to 0.9 of its own scale, from 2 to 1.8. After the release it
    // swings beyond 2 and then rests at exactly 2, which a fixed end scale of 1 would miss.
    finger->Down({});
    Pass(0.4);
    EXPECT_NEAR(object->LocalScale().X, 1.8f, 0.001f);
    finger->Up({});
    // Down and Up alone raise no click here, so the one that is counted comes from this call.
    button->Click();
    Pass(0.3);
    EXPECT_GT(object->LocalScale().X, 2.1f);
    Pass(0.2);
    EXPECT_EQ(object->LocalScale().X, 2);
    EXPECT_EQ(clicks, 1);
    object->Destroy();
}

TEST_F(ToolkitUtilsTest, AFingerOnAWindowCantUseTheButtonBehindIt) {
    auto object = SceneObject::Create("Play");
    auto button = object->Add<CanvasButton>();
    object->Add<ShieldToolkitBtn>();
    int clicks = 0;
    EngineEventExtensions::TryAddListener(&button->OnClick, object.Life(), [&] { ++clicks; });
    // A null event is accepted, and its listener never runs.
    EngineEventExtensions::TryAddListener(nullptr, object.Life(), [&] { ++clicks; });
    Put();
    // The click falls between Down and Up because the button is blocked just while the finger is
    // down. The pointer wants screen coordinates, hence the conversion from those of the root.
    auto press = [&](Vec2 onRoot) {
        Pointer pointer{.Screen = Root.RootToScreen(onRoot)};
        object->Get<PointerTarget>()->Down(pointer);
        button->Click();
        object->Get<PointerTarget>()->Up(pointer);
    };
    press({50, 50});
    EXPECT_EQ(clicks, 0);
    press({500, 500});
    EXPECT_EQ(clicks, 1);
    // Up may give back only what Down took: a button that was off before the press must not be
    // switched on by the release.
    button->Interactable = false;
    press({50, 50});
    EXPECT_FALSE(button->Interactable) << "it was off before";
    object->Destroy();
}

TEST_F(ToolkitUtilsTest, ACostIsRedWhenThePlayerCantPayIt) {
    Start();
    // Holding 20, the player can just pay 20 but not 20.5. The second call must also remove the
    // outline and shadow that the first one set.
    Profile<CurrencyProfile>()->GetCurrencyData(1100100)->Amount = 20;
    auto text = Put<UIText>();
    TextFieldUitls::SetEnoughStyleText(text, 20);
    EXPECT_EQ(text->Text(), "20");
    EXPECT_EQ(text->Tint(), White);
    EXPECT_EQ(text->Edge().OutlineWidth, 3);
    EXPECT_EQ(text->Edge().ShadowOffset, (Vec2{3, 3}));
    TextFieldUitls::SetEnoughStyleText(text, 20.5);
    EXPECT_EQ(text->Text(), "20.5");
    EXPECT_EQ(text->Tint(), *ReadHtmlColor("#ff4d2b"));
    EXPECT_EQ(text->Edge().OutlineWidth, 0);
    EXPECT_EQ(text->Edge().ShadowOffset, Vec2{});
}

TEST_F(ToolkitUtilsTest, NamesOfPlayersWithAFrameAreGolden) {
    Start();
    Profile<PlayerProfile>()->PlayerName = "Ada";
    auto text = Put<UIText>();
    text->SetEdge({.OutlineWidth = 5, .OutlineTint = White});
    // Made while the outline is 5 wide, the width that returns once the golden look with its 3 is
    // gone.
    GTextFieldProfile style(text);
    UserProfile guest{.UserId = "p2", .DisplayName = "[b]Bo[/b]", .AvatarFrame = 7};
    TextFieldUitls::CheckSetPlayerGoldName(text, &guest, style);
    EXPECT_EQ(text->Text(), "[color=#fef134,#febd11]" + EscapeMarkup("[b]Bo[/b]") + "[/color]") << "a name has no tags";
    EXPECT_EQ(text->Edge().OutlineWidth, 3);
    guest.AvatarFrame = 0;
    // A name given as the last argument goes before the record's DisplayName.
    TextFieldUitls::CheckSetPlayerGoldName(text, &guest, style, "Bob");
    EXPECT_EQ(text->Text(), "Bob");
    EXPECT_FALSE(text->HasMarkup());
    EXPECT_EQ(text->Edge().OutlineWidth, 5);

    UserProfile self{.UserId = LoginUtils::GetBackendId(), .DisplayName = "Old", .AvatarFrame = 7};
    // No record at all and a record with the player's own id both mean the player, whose name
    // comes from PlayerProfile. Neither "Old" nor "Other" may win over it.
    for (const UserProfile* record :
         {static_cast<const UserProfile*>(nullptr), static_cast<const UserProfile*>(&self)}) {
        TextFieldUitls::CheckSetPlayerGoldName(text, record, style, "Other");
        EXPECT_EQ(text->Text(), "Ada");
    }
}

}  // namespace
}  // namespace Game
