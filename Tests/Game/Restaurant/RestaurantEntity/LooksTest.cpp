/*
 * Cooks food in a small test world and checks what the player would then see: the animation's name
 * and speed, the active object, the picture, the particle effect. Most tests fill in a component
 * by hand, change levels, steps, buffs or the level's status, and let time run with Pass. They
 * then call OnProductStateChanged, which picks the look anew, and compare the result. Pauses and
 * buffs are often checked without that call, because the looks must follow those changes by
 * themselves. The skeletons know just the listed names, so a wrongly built name cannot pass for
 * the right one.
 */
#include "Engine/Animation/SkeletonText.h"
#include "Game/Restaurant/RestaurantEntity/CookingAnimation.h"
#include "Game/Restaurant/RestaurantEntity/CookingParticles.h"
#include "Game/Restaurant/RestaurantEntity/IngredientChanges.h"
#include "Game/Restaurant/RestaurantEntity/Model/MultipleProductAnimations.h"
#include "Game/Restaurant/RestaurantEntity/Model/NoBurntPan.h"
#include "Tests/Game/Restaurant/RestaurantEntity/FoodWorld.h"

namespace Game {
namespace {

// Turns a list of names into a working skeleton and reads its playing speed back, so a test can
// state the names it expects in one string.
class LooksTest : public FoodWorld {
protected:
    // A skeleton that knows exactly these animations; each lasts a second.
    Handle<SkeletalAnimation> Dress(const Handle<SceneObject>& object, const std::string& animations) {
        // Indentation makes the nesting: the eight spaces put each name below "animations". "work
        // done" gives two lines, "work seconds=1" and "done seconds=1". Names are split at single
        // spaces, so a name cannot contain one.
        std::string text = "skeleton\n    animations\n";
        for (std::string_view name : SplitAt(animations, ' ')) text += "        " + std::string(name) + " seconds=1\n";
        TextTree tree = TextTree::Parse(text, "Test.skeleton");
        // GetOrAdd lets an object that already has a skeleton be dressed too. The data is set
        // before the SkeletalAnimation is fetched or added, so that one finds its animations from
        // the start.
        object->GetOrAdd<Skeleton>()->SetData(ReadSkeleton(tree));
        EXPECT_FALSE(tree.HasErrors());
        return object->GetOrAdd<SkeletalAnimation>();
    }
    // The time scale is a factor: 0 stands still, 1 is normal speed, 1.5 is half as fast again.
    static float SpeedOf(const Handle<SkeletalAnimation>& look) {
        return look->SkeletonAnimation()->Player().TimeScale();
    }
};

TEST_F(LooksTest, AnimationsAreNamedAfterStateAndLevels) {
    using By = ProductAnimation::AnimationType;
    // Two different levels show which number comes first in a name: with Meat at 2 and Pan at 3,
    // "work2_3" is the ingredient's level and then the device's.
    SetLevel(Meat, 2);
    SetLevel(Pan, 3);
    auto food = Cook();
    auto animation = food->GetObject().Add<ProductAnimationSkeleton>();
    animation->Entity = Dress(food->Owner(), "work2_3 work done2 done3 burn2_3");
    animation->IngredientId = Meat;
    animation->DeviceId = Pan;
    animation->UpgradableEntity = SceneObject::Create("IdlePan");
    auto playing = [&] {
        animation->OnProductStateChanged();  // before it has even started
        return animation->Entity->PlayingAnimation();
    };
    // While the food cooks, the look plays at the inverse of the device's rate. A rate of 0.8
    // would be played at 1.25.
    Level->LevelStatistics->UpdateDeviceSpeedRate(100);
    EXPECT_EQ(playing(), "work2_3");
    EXPECT_FLOAT_EQ(SpeedOf(animation->Entity), 1 / Level->DeviceSpeedRate());
    // The idle pan gives way to the cooking food, so that the two are not seen together.
    EXPECT_FALSE(animation->UpgradableEntity->IsActive());
    // Drops both levels from the working name alone; the burnt name further down still carries
    // them.
    animation->IsIgnoreWorkLevel = true;
    EXPECT_EQ(playing(), "work");

    // Nothing refreshes the look between the pause and the check, so the look itself has to react
    // to the status.
    Level->ChangeStatus(LevelStatus::Paused, true);
    EXPECT_EQ(SpeedOf(animation->Entity), 0);
    // True holds the food still and false lets it go on. Having been set during the pause, it must
    // outlast the return to Running, and a refresh by playing() must not start the animation again
    // either.
    food->SetProductRunningState(true);
    Level->ChangeStatus(LevelStatus::Running, true);
    EXPECT_EQ(SpeedOf(animation->Entity), 0) << "its device is off";
    playing();
    EXPECT_EQ(SpeedOf(animation->Entity), 0);
    food->SetProductRunningState(false);
    food->SpeedUp(1.5f);
    EXPECT_EQ(SpeedOf(animation->Entity), 1.5f);

    // After 6.1 seconds the food is done, and 10.1 more burn it. The done name has a single level:
    // the ingredient's 2 at first, then the device's 3 once DoneAniType is CtrByDevice. The burnt
    // name has both again.
    Pass(6.1);
    EXPECT_EQ(playing(), "done2");
    animation->DoneAniType = By::CtrByDevice;
    EXPECT_EQ(playing(), "done3");
    Pass(10.1);
    EXPECT_EQ(playing(), "burn2_3");
}

TEST_F(LooksTest, TheLastIngredientOnTopIsSeen) {
    auto food = Cook("BurningAppendProductStateMachine");
    auto animation = food->GetObject().Add<AppendProductAnimationSkeleton>();
    animation->IsIgnoreDoneLevel = true;
    // Each ingredient gets a part of its own below the food, and each part knows just "done". With
    // IsIgnoreDoneLevel set, that is the name asked for, whatever the level.
    for (int id : {Bun, Cheese})
        animation->SkeletonAnimList.push_back({id, Dress(SceneObject::Create("Part", food->Owner()), "done")});
    // This time the state machine calls the animation through its event, and the test does not
    // refresh it by hand.
    food->StateMachine.As<BurningAppendProductStateMachine>()->OnTransition.Add(
        animation.Get(), &AppendProductAnimationSkeleton::OnTransition);
    // The food has to be done before the trigger comes, as the parts have no working animation.
    // From Bun and Cheese the last id wins: Cheese plays "done" and the Bun's part is switched
    // off.
    Pass(6.1);
    food->FireTrigger(ProductIngredientTrigger({Bun, Cheese}));
    EXPECT_FALSE(animation->SkeletonAnimList[0].SkeletalAnimation->GetObject().IsActive());
    EXPECT_EQ(animation->SkeletonAnimList[1].SkeletalAnimation->PlayingAnimation(), "done");
}

TEST_F(LooksTest, AGroupShowsWhatIsOnThePlate) {
    auto plate = OnPan->GetObject().Add<ProductHolder>();
    plate->Ingredients = {Bun, Cheese};
    auto food = Cook();
    auto group = food->GetObject().Add<ProductAnimationProductGroup>();
    // Meat is missing from the plate and stands in the middle, so the group must pass over it and
    // still reach Cheese. The parts start inactive and without a sprite, so whatever is seen later
    // was put there by the group.
    for (int id : {Bun, Meat, Cheese}) {
        auto part = SceneObject::Create("Part", food->Owner());
        part->SetActive(false);
        auto member = part->Add<ProductAnimationSprite>();
        member->IngredientId = id;
        member->CookingAniType = ProductAnimation::AnimationType::CtrByIngredient;
        member->Render = part->Add<SpriteRenderer>();
        member->CookingSprites = {std::make_shared<Sprite>()};
        group->ProductGroup.push_back(member);
    }
    // One call to the group serves its members: those whose ingredient is on the plate are
    // switched on and get their picture, the others stay dark and empty.
    group->OnProductStateChanged();
    for (const auto& member : group->ProductGroup) {
        bool isThere = member->IngredientId != Meat;
        EXPECT_EQ(member->GetObject().IsActive(), isThere);
        EXPECT_EQ(member.As<ProductAnimationSprite>()->Render->Sprite != nullptr, isThere);
    }
}

TEST_F(LooksTest, EachStepHasItsEffect) {
    auto food = Cook("MultipleStepProductStateMachine");
    auto machine = food->StateMachine.As<ProductStepMachine>();
    auto effects = food->GetObject().Add<MultipleProductAnimationEffect>();
    effects->DefaultGo = SceneObject::Create("Default");
    auto steam = SceneObject::Create("Steam")->Add<ParticleSystem>();
    // Stopped by hand first, so that IsPlaying below proves that the step started it.
    steam->Stop();
    // Step n looks at entry n - 1. Step 1 finds a null entry and shows the default object. Step 2
    // finds the steam, plays it and hides the default. Step 3 is past the end of the list, and
    // there the default stays hidden, unlike with a null entry.
    effects->WorkEffects = {nullptr, steam};
    effects->OnProductStateChanged();
    EXPECT_TRUE(effects->DefaultGo->IsActive());
    machine->CurrentStep = 2;
    effects->OnProductStateChanged();
    EXPECT_FALSE(effects->DefaultGo->IsActive());
    EXPECT_TRUE(steam->IsPlaying());
    machine->CurrentStep = 3;
    effects->OnProductStateChanged();
    EXPECT_FALSE(effects->DefaultGo->IsActive()) << "there is no third one";
}

// What came at which step, and what is played in the steps from then on.
TEST_F(LooksTest, IngredientsInAnyOrderKeepTheirStep) {
    SetLevel(Cheese, 2);
    auto food = Cook("MultipleStepProductStateMachine");
    auto machine = food->StateMachine.As<ProductStepMachine>();
    // One entry for each step, as the test goes up to step 4.
    machine->StepFixedWorkTimes.resize(4);
    auto animation = food->GetObject().Add<MultipleProductAnimationSkeletonDisorder>();
    animation->IngredientId = Meat;
    animation->CookingAniType = animation->DoneAniType = ProductAnimation::AnimationType::CtrByIngredient;
    auto look = Dress(SceneObject::Create("Cheese", food->Owner()), "work2_s1 work2_s3 done2_s4 done_s4");
    look->GetObject().SetActive(false);
    animation->MultipleSkeletonAnimList = {{Cheese, look}};
    // Only Meat is in the machine's list so far, so the look that belongs to Cheese has to stay
    // off.
    animation->OnProductStateChanged();
    EXPECT_FALSE(look->GetObject().IsActive());
    EXPECT_EQ(machine->ingredients, std::vector{Meat}) << "the one that it began with";

    // Stands for Cheese arriving during the cooking. The look is chosen by the machine's list
    // together with the current step.
    machine->ingredients.push_back(Cheese);
    std::vector<std::string> played;
    // The skeleton has working animations for steps 1 and 3 only. Step 2 therefore shows
    // "work2_s1", step 3 its own "work2_s3", and step 4 is still seen with "work2_s3". The 2 is
    // the level of Cheese.
    for (int step : {2, 3, 4}) {
        machine->CurrentStep = step;
        animation->OnProductStateChanged();
        played.push_back(look->PlayingAnimation());
    }
    EXPECT_EQ(played, (std::vector<std::string>{"work2_s1", "work2_s3", "work2_s3"}));
    // The step is still 4 when the food is done, hence "done2_s4". Ignoring the level takes out
    // the 2 but keeps the step: "done_s4".
    Pass(6.1);
    animation->OnProductStateChanged();
    EXPECT_EQ(look->PlayingAnimation(), "done2_s4");
    animation->IsIgnoreDoneLevel = true;
    animation->OnProductStateChanged();
    EXPECT_EQ(look->PlayingAnimation(), "done_s4");
}

TEST_F(LooksTest, CombinationsHaveNumbersInTheirNames) {
    auto food = Cook("MultipleStepProductStateMachine");
    auto machine = food->StateMachine.As<ProductStepMachine>();
    machine->StepFixedWorkTimes.resize(2);
    auto animation = food->GetObject().Add<MultipleProductAnimationSkeletonFoodDrive>();
    // The first number is the device's level, 1. The second is the place of the first ingredient
    // in MultipleProductIdList, counted from 1, so Meat gives 2. From step 2 on, a last number
    // gives the place of the next ingredient in that entry's own list.
    animation->Entity = Dress(food->Owner(), "work1_2_s1 work1_2_s2_1 work1_-1_s2_-1 done1_4");
    animation->CookingAniType = animation->DoneAniType = ProductAnimation::AnimationType::CtrByDevice;
    animation->DeviceId = Pan;
    animation->IngredientId = Meat;
    animation->MultipleProductIdList = {{Bun, {}}, {Meat, {Cheese}}};
    // For done food the whole set has one number. It is listed as Cheese, Meat but found for Meat,
    // Cheese, so the order does not matter. Without the step the name is "done1_4".
    animation->CombinationProductIdList = {{{Cheese, Meat}, 4}};
    animation->IsIgnoreDoneSetp = true;
    auto playing = [&] {
        animation->OnProductStateChanged();
        return animation->Entity->PlayingAnimation();
    };
    EXPECT_EQ(playing(), "work1_2_s1");
    machine->CurrentStep = 2;
    // Cheese does not begin any entry, so its place is -1, and the place of what follows is -1 as
    // well. With Meat first, the second entry is found, and Cheese is number 1 in it:
    // "work1_2_s2_1".
    machine->ingredients = {Cheese, Bun};
    EXPECT_EQ(playing(), "work1_-1_s2_-1");
    machine->ingredients = {Meat, Cheese};
    EXPECT_EQ(playing(), "work1_2_s2_1");
    Pass(6.1);
    EXPECT_EQ(playing(), "done1_4");
}

TEST_F(LooksTest, ADeviceIsBusyWhileItsFoodCooks) {
    // A buff of 50 makes the speed 1 + 50 / 100 = 1.5, which the working animation must take over.
    AddBuff(EffectType::FlashPot, 50);
    SetLevel(Pan, 2);
    auto device = OnPan->GetObject().Add<CookingAnimationWithSkeleton>();
    device->LinkedId = Pan;
    device->WorkAni = Dress(OnPan->Owner(), "work2 idle2");
    device->OnProductStateChanged();
    EXPECT_EQ(device->WorkAni->PlayingAnimation(), "idle2");
    // The same call gives "idle2" before this and "work2" after it, so the choice depends on
    // whether there is food in the container.
    Cook();
    device->OnProductStateChanged();
    EXPECT_EQ(device->WorkAni->PlayingAnimation(), "work2");
    EXPECT_EQ(SpeedOf(device->WorkAni), 1.5f);
    Level->ChangeStatus(LevelStatus::Paused, true);
    EXPECT_EQ(SpeedOf(device->WorkAni), 0);
    Pass(0.1);
    // The device listened to the level's status. Once it is destroyed, a change of status must no
    // longer reach it, or an error would land in the log. The Pass gives the destruction time to
    // happen.
    device->Destroy();
    Pass(0.1);
    Level->ChangeStatus(LevelStatus::Running, true);
    EXPECT_EQ(Log.Count(LogLevel::Error), 0u);
}

TEST_F(LooksTest, ClipsTellTheirEndAtTheirSpeed) {
    auto object = Make(R"(
object Oven
    ClipPlayer PlayOnStart=no
        Clips Name=work1 Seconds=2
        Clips Name=idle1 Seconds=1
    ClipAnimation
    CookingParticleTimeScale
    object Steam
        ParticleSystem Duration=4
)");
    auto clips = object->Get<ClipAnimation>();
    std::string story;
    // At half speed the two seconds of "work1" take four.
    clips->SetTimeScale(0.5f);
    clips->PlayAnimation("work1", false, [&] { story += "a"; });
    Pass(1);
    // Starting the same clip again begins from the front and drops the first callback, so "a" is
    // not added. An unknown clip is logged, its callback is not called, and "work1" plays on.
    // Counted from the second start, 3.9 seconds are too early and 4.1 are enough.
    clips->PlayAnimation("work1", false, [&] { story += "b"; });
    clips->PlayAnimation("dance", false, [&] { story += "never"; });
    EXPECT_TRUE(Log.Has("播放动画错误 不存在动画 dance"));
    Pass(3.9);
    EXPECT_EQ(story, "");
    Pass(0.2);
    EXPECT_EQ(story, "b");

    AddBuff(EffectType::FlashPot, 100);
    // The booster of 100 doubles the speed, so the duration of 4 becomes 2. The second start must
    // not halve it again, which would leave 1.
    for (int i = 0; i < 2; ++i) clips->PlayAnimation("idle1", true);
    EXPECT_EQ(object->GetInChildren<ParticleSystem>()->Duration, 2);
}

TEST_F(LooksTest, ACoverLiesOnThePanWhileFoodCannotBurn) {
    auto pan = SceneObject::Create("Pan");
    auto cover = pan->Add<NoBurntPan>();
    cover->Entity = SceneObject::Create("Cover", pan)->Add<SpriteRenderer>();
    cover->EnterPos = {0, 2};
    for (int i = 0; i < 5; ++i) cover->Sprites.push_back(std::make_shared<Sprite>());
    // Level 6 would need a sixth picture, but there are five, so the last one, index 4, is shown.
    // Without the buff the cover stays hidden.
    cover->Initialize(6);
    EXPECT_FALSE(cover->Entity->GetObject().IsActive());
    AddBuff(EffectType::NoBurnt, 1, 1);
    EXPECT_TRUE(cover->Entity->GetObject().IsActive());
    EXPECT_EQ(cover->Entity->Sprite, cover->Sprites[4]);
    // By now the entrance is over: the cover has come from EnterPos to the pan's origin at its
    // full size.
    Pass(1.2);
    EXPECT_EQ(cover->Entity->GetObject().LocalPosition(), Vec3());
    EXPECT_EQ(cover->Entity->GetObject().LocalScale(), Vec3(1, 1, 1));
    // Using up the buff takes the cover away at once, with no call to the cover itself.
    Info->LevelBuffs.CostBuff(EffectType::NoBurnt, true);
    EXPECT_FALSE(cover->Entity->GetObject().IsActive());
}

TEST_F(LooksTest, SparksFollowTheDevicesLevel) {
    SetLevel(Pan, 3);
    auto object = SceneObject::Create("Sparks");
    auto particles = object->Add<ParticleSystem>();
    auto add = [&] {
        // The object is off while the component is added and filled in, so it reads its device,
        // speeds and target only when it is switched on.
        object->SetActive(false);
        auto speed = object->Add<CookingParticleSimulationSpeed>();
        speed->DeviceId = Pan;
        speed->SimulationSpeeds = {1, 2};
        speed->TargetParticle = object;
        object->SetActive(true);
    };
    add();
    // Pan is at level 3 but two speeds are given, so the last one, 2, counts.
    EXPECT_EQ(particles->SimulationSpeed, 2);
    AddBuff(EffectType::FlashPot, 100);
    // The object was switched on a moment ago inside add, so being inactive now is the new
    // component's doing.
    add();
    EXPECT_FALSE(object->IsActive()) << "nothing has to cook";
}

TEST_F(LooksTest, AnIngredientMakesRoomForAnotherOnce) {
    auto object = SceneObject::Create("Picture");
    auto place = object->Add<IngredientChangePos>();
    place->MoveTarget = object;
    place->OffsetDatas = {{.DependId = Cheese, .Offsets = {{1, 0}, {0, 2}}}, {.DependId = Bun, .Offsets = {}}};
    SetLevel(Cheese, 2);
    // Cheese is at level 2 and takes the second offset, (0, 2). Its second arrival adds nothing,
    // otherwise the result would be (0, 4). Bun has an empty list and Meat no entry, so neither
    // moves the picture.
    for (int id : {Cheese, Cheese, Bun, Meat}) place->ChangeGraph(id);
    EXPECT_EQ(object->LocalPosition(), Vec3(0, 2));

    auto look = object->Add<IngredientChangeSprites>();
    look->TargetSpriteRederer = object->Add<SpriteRenderer>();
    look->SelfId = Cheese;
    auto beside = std::make_shared<Sprite>();
    look->ChangeSpriteItems = {{.TargetId = Meat, .Sprites = {beside}}};
    // Bun is not among the targets, so the picture stays empty.
    look->ChangeSprites(Bun);
    EXPECT_EQ(look->TargetSpriteRederer->Sprite, nullptr);
    look->ChangeSprites(Meat);
    EXPECT_EQ(look->TargetSpriteRederer->Sprite, beside) << "a level without a picture of its own shows the last one";
}

}  // namespace
}  // namespace Game
