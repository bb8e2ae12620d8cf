/*
 * Checks how devices and ingredients show their level, how they move while in use, and how a new
 * level is revealed. The visuals get their pictures or skeleton from small helpers and are then
 * driven by hand through Initialize, ResetGraphBeforeUpgrade and the play methods. For an upgrade,
 * the order is to initialize the nodes, which puts the old look back, and then to play them, which
 * brings out the new one after some time. Levels, buffs and the log are shared with the world that
 * the fixture builds on.
 */
#include "Engine/Stage/SpriteRenderer.h"
#include "Game/Restaurant/RestaurantEntity/KitchenMessages.h"
#include "Game/Restaurant/RestaurantEntity/UpgradableEntityLocked.h"
#include "Game/Restaurant/RestaurantEntity/UpgradeAnimationEntity.h"
#include "Tests/Game/Restaurant/RestaurantEntity/KitchenWorld.h"

namespace Game {
namespace {

class UpgradesTest : public KitchenWorld {
protected:
    // The ingredient's level comes from _linkedId and the device's from DeviceId, so both have to
    // be set for a name such as "idle2_3".
    Handle<UpgradableEntitySkeleton> Dressed(const std::string& animations) {
        auto visual = SceneObject::Create("Device")->Add<UpgradableEntitySkeleton>();
        visual->_linkedId = Meat;
        visual->DeviceId = Pan;
        visual->Render = Dress(animations);
        return visual;
    }
    static float SpeedOf(const Handle<UpgradableEntitySkeleton>& visual) {
        return visual->Render->SkeletonAnimation()->Player().TimeScale();
    }
    // A picture for each of three levels; the visual stands on the picture's own object.
    Handle<UpgradableEntitySprite> Pictured(const std::string& name, int id, Handle<SceneObject> parent = nullptr) {
        auto visual = SceneObject::Create(name, parent)->Add<UpgradableEntitySprite>();
        visual->_linkedId = id;
        visual->Render = visual->GetObject().Add<SpriteRenderer>();
        for (int i = 0; i < 3; ++i) visual->Sprites.push_back(std::make_shared<Sprite>());
        return visual;
    }
    // Numbers the pictures from 1, like the levels. 0 means that none of them is shown, as with a
    // renderer that has no sprite yet.
    static int ShownBy(const Handle<UpgradableEntitySprite>& visual) {
        auto shown = std::ranges::find(visual->Sprites, visual->Render->Sprite);
        return shown == visual->Sprites.end() ? 0 : static_cast<int>(shown - visual->Sprites.begin()) + 1;
    }
};

TEST_F(UpgradesTest, EachVisualShowsItsOwnLevel) {
    SetLevel(Bun, 3);
    auto pan = Pictured("Pan", Pan);
    auto lid = Pictured("Lid", Bun, pan->Owner());
    auto hidden = Pictured("Hidden", Bun, pan->Owner());
    hidden->GetObject().SetActive(false);
    // The pan takes the level it is given, 2. Its child, the lid, is initialized along with it but
    // shows the level of its own id, 3. An inactive child is left alone.
    pan->Initialize(2);
    EXPECT_EQ(ShownBy(pan), 2);
    EXPECT_EQ(ShownBy(lid), 3);
    EXPECT_EQ(ShownBy(hidden), 0);
    // Goes back one level, from 2 to 1, so that the upgrade can start from the old look.
    pan->ResetGraphBeforeUpgrade();
    EXPECT_EQ(ShownBy(pan), 1);
    pan->Initialize(4);
    EXPECT_EQ(ShownBy(pan), 1) << "a level without a picture changes nothing";
    EXPECT_TRUE(Log.Has("SpirteWorkTableEntity ID 22000101 Level  Greater Than Sprites Length"));

    auto parts = SceneObject::Create("Parts")->Add<UpgradableEntityRendererEnabled>();
    parts->Renderers = {pan->Render, lid->Render};
    // Level n enables renderer n - 1 and disables the others. Before an upgrade from level 1 that
    // would be level 0, so none is enabled.
    parts->Initialize(1);
    EXPECT_TRUE(pan->Render->IsEnabled() && !lid->Render->IsEnabled());
    parts->ResetGraphBeforeUpgrade();
    EXPECT_FALSE(pan->Render->IsEnabled() || lid->Render->IsEnabled());

    auto cover = SceneObject::Create("Cover")->Add<DeviceCover>();
    cover->Renders = {pan->Render, lid->Render};
    // Works the other way round: the object of the given level is hidden and the others are shown.
    // The lid is a child of the pan and goes dark with it, so its own flag is asked.
    cover->Initialize(1);
    EXPECT_FALSE(pan->GetObject().IsActiveSelf());
    EXPECT_TRUE(lid->GetObject().IsActiveSelf());
}

TEST_F(UpgradesTest, ADeviceWorksAtTheSpeedOfTheBooster) {
    SetLevel(Meat, 2);
    SetLevel(Pan, 3);
    auto visual = Dressed("idle2_3 work2_3");
    visual->AnimType = UpgradableEntitySkeleton::AnimationType::CtrByIngredientAndDevice;
    visual->CanFlashWork = true;
    AddBuff(EffectType::FlashPot, 50);
    visual->Initialize(2);
    EXPECT_EQ(visual->Render->PlayingAnimation(), "idle2_3");
    // One second of "work2_3" at 1.5 times the speed ends after about 0.67 seconds. Pass(1) is
    // therefore enough to be back in "idle2_3", which runs at normal speed.
    visual->PlayUsingAnimation();
    EXPECT_EQ(visual->Render->PlayingAnimation(), "work2_3");
    EXPECT_EQ(SpeedOf(visual), 1.5f);
    Level->ChangeStatus(LevelStatus::Paused, true);
    EXPECT_EQ(SpeedOf(visual), 0);
    Level->ChangeStatus(LevelStatus::Running, true);
    EXPECT_EQ(SpeedOf(visual), 1.5f);
    Pass(1);
    EXPECT_EQ(visual->Render->PlayingAnimation(), "idle2_3");
    EXPECT_EQ(SpeedOf(visual), 1);

    // Clears the buff of 50 first, so that the 100 stands alone.
    Info->LevelBuffs.Reset();
    AddBuff(EffectType::FlashPot, 100);
    visual->PlayUsingAnimation();
    EXPECT_EQ(visual->Render->PlayingAnimation(), "idle2_3") << "it is done at once";
}

TEST_F(UpgradesTest, AStandInWaitsForTheLevel) {
    auto locked = SceneObject::Create("Covered")->Add<UpgradableEntityLocked>();
    locked->LinkedId = Pan;
    locked->Level = 3;
    locked->TapAnimation = Dress("work");
    SetLevel(Pan, 2);
    locked->UpdateEntity();
    EXPECT_TRUE(locked->GetObject().IsActive());
    // The tap plays "work", which lasts a second. Until it ends further taps are refused; 1.1
    // seconds later one is taken again.
    EXPECT_TRUE(locked->OnSingleTapped());
    EXPECT_FALSE(locked->OnDoubleTapped()) << "it still moves";
    Pass(1.1);
    EXPECT_TRUE(locked->OnDoubleTapped());
    SetLevel(Pan, 3);
    Messages().DispatchMessage(MessageKey::LevelManager_InitWorkTable);
    EXPECT_FALSE(locked->GetObject().IsActive());
}

TEST_F(UpgradesTest, ANewLevelIsRevealedTogetherWithWhatBelongsToIt) {
    SetLevel(Pan, 2);
    SetLevel(Bun, 2);
    auto node = [&](const std::string& name, int id, const Handle<UpgradableEntitySprite>& look) {
        auto upgrade = SceneObject::Create(name)->Add<UpgradeAnimationEntity>();
        upgrade->LinkedId = id;
        upgrade->_target = look->Owner();
        upgrade->_targetEntity = {look};
        // A scale other than 1 shows later that the animations return to the look's own size and
        // not just to 1.
        look->GetObject().SetLocalScale(2);
        look->Initialize(2);
        return upgrade;
    };
    auto pan = Pictured("Pan", Pan), lid = Pictured("Lid", Bun), spoon = Pictured("Spoon", Meat);
    auto first = node("First", Pan, pan), carried = node("Carried", Bun, lid),
         passenger = node("Passenger", Meat, spoon);
    auto base = SceneObject::Create("Base");
    // The passenger sits on the base but does not play an upgrade itself, so the base also carries
    // a node that stays out of the animation.
    passenger->GetObject().SetParent(base, KeepPlace::World);
    passenger->Initialize();
    passenger->PlayUpgrade = false;
    auto rider = SceneObject::Create("Rider", base)->Add<UpgradeAnimationEntity>();
    first->_baseNode = base;
    carried->_parentNode = first;
    // The looks were at level 2; Initialize puts them back to 1 until the reveal.
    first->Initialize();
    carried->Initialize();
    EXPECT_EQ(ShownBy(pan), 1);
    EXPECT_EQ(ShownBy(lid), 1);

    std::string story;
    carried->AddCompleteAnimEvent(Root.Life(), [&] { story += "complete"; });
    // Both are started before any time passes, and Detach lets them run on without being awaited.
    // At once the carried node and the rider from the base hang below the first node, so that they
    // move with it.
    first->PlayUpgradeAnimation().Detach();
    carried->PlayUpgradeAnimation().Detach();
    EXPECT_EQ(carried->GetObject().Parent(), first->Owner());
    EXPECT_EQ(rider->GetObject().Parent(), first->Owner());
    // At 0.7 seconds the old look is shrinking and the lid still shows level 1. At 0.95 both show
    // level 2, so the carried node waits for the first. By 1.45 the end is reported.
    Pass(0.7);
    EXPECT_FALSE(pan->GetObject().IsActive()) << "a copy shrinks in its place";
    EXPECT_EQ(ShownBy(lid), 1);
    Pass(0.25);
    EXPECT_EQ(ShownBy(pan), 2);
    EXPECT_EQ(ShownBy(lid), 2);
    EXPECT_EQ(story, "");
    Pass(0.5);
    EXPECT_EQ(story, "complete");
    EXPECT_EQ(pan->GetObject().LocalScale(), Vec3(2, 2, 2));
    EXPECT_EQ(pan->Render->Tint.A, 1);
    // Parents were changed only for the ride: the carried node is free again and the rider is back
    // on the base.
    EXPECT_FALSE(carried->GetObject().Parent());
    EXPECT_EQ(rider->GetObject().Parent(), base);
    // The bounce, too, has to end at the scale it began with, 2.
    pan->PlayElasticAnimation();
    Pass(0.3);
    EXPECT_EQ(pan->GetObject().LocalScale(), Vec3(2, 2, 2));
}

}  // namespace
}  // namespace Game
