/*
 * Reads skeletons from text, plays them with exact time steps and checks the events told, the
 * pose, the pictures shown and the vertices drawn. Most player tests share the pot skeleton and a
 * fixture whose listeners write events and completions into one string, so that their order can be
 * compared too. Further tests take a skeleton through its byte form and back, damage those bytes,
 * and hold the reader to its error messages. The last one puts a skeleton into a scene, where the
 * object's active state decides whether time goes on.
 */
#include "Engine/Animation/Skeleton.h"

#include "Engine/Animation/PackedSkin.h"
#include "Engine/Animation/SkeletonText.h"
#include "Engine/Data/Digest.h"
#include "Tests/Engine/Stage/StageTest.h"

namespace Engine {
namespace {

std::shared_ptr<SkeletonData> Read(std::string_view text) {
    // The reader adds its complaints to the tree, so the errors are looked at after ReadSkeleton
    // and not straight after parsing.
    TextTree tree = TextTree::Parse(text, "Test.txt");
    auto data = ReadSkeleton(tree);
    for (const std::string& error : tree.Errors()) ADD_FAILURE() << error;
    return data;
}

std::shared_ptr<Sprite> Picture(int width, int height, Color color = White) {
    return Sprite::Whole(Texture::From(Image::Blank(width, height, color)));
}

// A pot that cooks for 1 s, cheers for half a second and has a lid to lift.
constexpr std::string_view Pot = R"(
skeleton scale=0.01
    picture Pot
    bone lid at=0,50
        slot lid
            picture closed Lid
            picture open LidOpen
    animations
        work
            turn lid 0:0:Linear 1:90
            event 0 sound text=Start
            event 0.5 sound text=Bubble int=3
        done
            show lid 0:closed 0.25:open 0.5:open
        rest still seconds=2
    skin red
        slot lid
            picture closed RedLid
)";

struct SkeletonTest : StageTest {
    SkeletonPlayer Player{Read(Pot)};
    // Collects what the listeners heard since the last call of After, each entry followed by a
    // space.
    std::string Told;

    SkeletonTest() {
        Player.Completed().Add(Listener<>::Lasting([this] { Told += "completed "; }));
        Player.Triggered().Add(
            Listener<const SkeletonEvent&>::Lasting([this](const SkeletonEvent& event) { Told += event.Text + " "; }));
    }
    std::string After(float seconds) {
        Player.Advance(seconds);
        // Taking the text also empties it, so each call returns just what its own step has told.
        return std::exchange(Told, {});
    }
    std::string Lid() const {
        AttachmentRef shown = Player.ShownIn(Player.Data()->FindSlot("lid"));
        return shown ? shown->PictureName : "nothing";
    }
    float LidTurn() const {
        // A and B are the x axis of the bone after its turn, so their arctangent is the angle.
        // Results lie between -180 and 180 degrees.
        Affine place = Player.BonePlace(Player.Data()->FindBone("lid"));
        return Degrees(std::atan2(place.B, place.A));
    }
};

TEST_F(SkeletonTest, AnimationsHaveTheirWrittenOrderAndLength) {
    EXPECT_EQ(Player.Data()->AnimationNames(), (std::vector<std::string>{"work", "done", "rest"}));
    // The second key of the open lid changes no picture, but it lies at 0.5 s and so gives the
    // animation its length.
    EXPECT_EQ(Player.Play("done", false), 0.5f);
    EXPECT_EQ(Player.Data()->Length("rest"), 2);
    EXPECT_EQ(Player.Data()->Length("burn"), 0);
}

TEST_F(SkeletonTest, ALoopTellsItsEventsAndEndInEachPass) {
    Player.Play("work", true);
    // A step of no length tells nothing, not even the event at time 0. That one comes with the
    // first real step.
    EXPECT_EQ(After(0), "");
    EXPECT_EQ(After(0.25f), "Start ");
    // The lid turns 90 degrees in 1 s, so 0.25 s gives 22.5.
    EXPECT_NEAR(LidTurn(), 22.5f, 0.01f);
    EXPECT_EQ(After(0.5f), "Bubble ");
    // The step goes from 0.75 to 1.25 s, over the end and into the next pass. Events are told
    // before the completion, even the one that belongs to the new pass.
    EXPECT_EQ(After(0.5f), "Start completed ");
    EXPECT_NEAR(LidTurn(), 22.5f, 0.01f) << "the pass goes on where the step ends";
    // However many passes a step covers, each event and the completion are told once.
    EXPECT_EQ(After(1000), "Bubble Start completed ") << "a long step doesn't pour out a thousand sounds";
}

TEST_F(SkeletonTest, AOneShotEndsOnceAndHoldsItsLastPose) {
    Player.Play("work", false);
    EXPECT_EQ(After(1), "Start Bubble completed ");
    // Once the end is told, further time brings neither events nor a second completion.
    EXPECT_EQ(After(5), "");
    EXPECT_NEAR(LidTurn(), 90, 0.01f);
    EXPECT_TRUE(Player.IsAtEnd());
}

TEST_F(SkeletonTest, WhatIsQueuedFollowsWithoutLosingTime) {
    Player.Play("done", false);
    Player.Queue("work", true);
    // The first animation uses 0.5 s of the step and the remaining 0.25 s goes to the queued one,
    // which therefore tells its event at 0 in the same step.
    EXPECT_EQ(After(0.75f), "Start completed ");
    EXPECT_EQ(Player.Playing(), "work");
    EXPECT_NEAR(Player.Time(), 0.25f, 1e-5f);
    // Behind a loop, at the end of its present pass.
    Player.Queue("rest", false);
    EXPECT_EQ(After(0.5f), "Bubble ");
    // The loop reaches 1 s within this step and gives way there. It begins no further pass, so
    // Start isn't told again.
    EXPECT_EQ(After(0.5f), "completed ");
    EXPECT_EQ(Player.Playing(), "rest");
}

TEST_F(SkeletonTest, AnUnknownNameChangesNothing) {
    Player.Play("work", true);
    After(0.25f);
    EXPECT_FALSE(Player.Play("burn", true));
    EXPECT_FALSE(Player.Queue("burn", true));
    EXPECT_EQ(Player.Playing(), "work");
    EXPECT_NEAR(Player.Time(), 0.25f, 1e-5f);
}

TEST_F(SkeletonTest, AListenerMayStartTheNextPlayAndTheReplacedOneIsSilent) {
    int ends = 0;
    Player.Completed().Set(Listener<>::Lasting([&] {
        ++ends;
        Player.Play("done", false);
        // The listener replaces itself while it is being called. The new one must wait for the end
        // of the next animation: had it been called in the same step, the count would be 11 too
        // early.
        Player.Completed().Set(Listener<>::Lasting([&] { ends += 10; }));
    }));
    Player.Play("work", false);
    Player.Advance(1);
    EXPECT_EQ(ends, 1);
    EXPECT_EQ(Player.Playing(), "done");
    Player.Advance(0.5f);
    EXPECT_EQ(ends, 11);

    Player.Completed().Clear();
    Player.Triggered().Set(
        Listener<const SkeletonEvent&>::Lasting([&](const SkeletonEvent&) { Player.Play("done", false); }));
    Player.Completed().Set(Listener<>::Lasting([&] { ends = -1; }));
    Player.Play("work", false);
    // The event at 0 starts the other animation in the middle of this step. The rest of the second
    // isn't spent on the new animation either, as its 0.5 s would then be over and the count -1.
    Player.Advance(1);
    EXPECT_EQ(ends, 11) << "replaced by its first event, it never completes";
}

TEST_F(SkeletonTest, TimeScaleFreezesAndHurries) {
    Player.Play("work", true);
    Player.SetTimeScale(0);
    EXPECT_EQ(After(3), "");
    Player.SetTimeScale(2);
    // Half a second at double speed is exactly one pass. The 3 s spent at scale 0 left no time
    // behind to catch up on.
    EXPECT_EQ(After(0.5f), "Start Bubble completed ");
}

TEST_F(SkeletonTest, EachAnimationStartsFromTheSetupPoseUnlessMixed) {
    Player.Play("work", false);
    After(1);
    Player.Play("rest", true);
    After(0);
    // The second animation has no keys for the lid, which goes back to its setup pose and doesn't
    // stay at 90.
    EXPECT_NEAR(LidTurn(), 0, 0.01f);

    Player.SetMix(0.5f);
    Player.Play("work", false);
    After(2);
    Player.Play("rest", true);
    After(0.25f);
    // 0.25 s into a mix of 0.5 s the pose is halfway between 90 and 0.
    EXPECT_NEAR(LidTurn(), 45, 0.01f);
    After(0.5f);
    EXPECT_NEAR(LidTurn(), 0, 0.01f);
}

TEST_F(SkeletonTest, SkinsDressSlotsAndFallBackOnTheCommonOne) {
    EXPECT_EQ(Lid(), "Lid");
    EXPECT_TRUE(Player.SetSkin("red"));
    // An unknown skin is refused and the red one stays on, as the next check shows.
    EXPECT_FALSE(Player.SetSkin("blue"));
    After(0);
    EXPECT_EQ(Lid(), "RedLid");
    Player.Play("done", false);
    After(0.3f);
    // The red skin has no open lid, so that picture comes from the common skin.
    EXPECT_EQ(Lid(), "LidOpen");

    // A skin of one's own, changed while it is worn, leaves the shared one alone.
    Player.Clear();
    auto own = Player.Data()->FindSkin("red")->Clone("own");
    Player.SetSkin(own);
    int slot = Player.Data()->FindSlot("lid");
    auto sprite = Picture(40, 20);
    sprite->Address = "Gift";
    // OnSprite gives an attachment with another picture, which goes by the sprite's address from
    // then on. The one it was made from keeps its own.
    own->Set(slot, "closed", own->Get(slot, "closed")->OnSprite(sprite));
    After(0);
    EXPECT_EQ(Lid(), "Gift");
    EXPECT_EQ(Player.Data()->FindSkin("red")->Get(slot, "closed")->PictureName, "RedLid");
    // With its entry removed, the skin no longer covers the common one and the plain lid shows
    // again.
    own->Remove(slot, "closed");
    After(0);
    EXPECT_EQ(Lid(), "Lid");
    // An empty name takes the picture out of the slot altogether, and no skin fills it again.
    Player.SetAttachment("lid", "");
    After(0);
    EXPECT_EQ(Lid(), "nothing");
}

TEST_F(SkeletonTest, PicturesStandAroundTheirPivotInWorldUnitsAndMirror) {
    auto data = Read(R"(
skeleton scale=0.1
    picture Flag at=30,0
)");
    auto sprite = Picture(20, 10);
    sprite->UntrimmedSize = {40, 10};  // the right half was cut off
    data->BindPictures([&](const std::string&) { return sprite; });
    SkeletonPlayer player(data);
    // The whole picture is 40 wide around x = 30, from 10 to 50. Its left half remains, from 10 to
    // 30, and at scale 0.1 that is 1 to 3.
    EXPECT_EQ(player.Bounds(), (Rect{1, -0.5f, 2, 1}));
    player.SetMirrored(true);
    EXPECT_EQ(player.Bounds(), (Rect{-3, -0.5f, 2, 1}));
}

TEST_F(SkeletonTest, TheSamePictureMayStandTwice) {
    auto data = Read("skeleton\n    picture Wheel at=-30,0\n    picture Wheel at=30,0 z=-1\n");
    data->BindPictures([](const std::string&) { return Picture(20, 20); });
    // Slots are kept in drawing order, lowest first. The second wheel has z=-1 and comes first,
    // and its name gets a number because slot names must differ.
    EXPECT_EQ(data->Slots[0].Name, "Wheel2") << "it lies below";
    // The wheels reach from -40 to 40, and 80 at the scale of 0.01 that serves when none is
    // written makes 0.8.
    EXPECT_NEAR(SkeletonPlayer(data).Bounds().Width, 0.8f, 1e-5f);
}

TEST_F(SkeletonTest, AGridBendsAlsoWithAnotherPicture) {
    auto data = Read(R"(
skeleton scale=1
    picture Flag size=10x10 grid=1x1
    animations
        blow
            deform Flag 0:0 1:0,0,4,0,0,0,0,0
)");
    data->BindPictures([](const std::string&) { return Picture(10, 10); });
    SkeletonPlayer player(data);
    player.Play("blow", false);
    player.Advance(1);
    DrawList list;
    player.Draw(list, {}, White);
    ASSERT_EQ(list.Vertices().size(), 4u);
    // The numbers of the key at 1 s are x,y pairs, one for each corner. The second pair, 4,0,
    // moves the corner at 5,5 to 9,5, and the others stay.
    EXPECT_EQ(list.Vertices()[1].Position, (Vec2{9, 5}));
    EXPECT_EQ(list.Vertices()[0].Position, (Vec2{-5, 5}));

    auto skin = std::make_shared<Skin>();
    skin->Set(0, "Flag", data->Skins[0]->Get(0, "Flag")->OnSprite(Picture(64, 64)));
    player.SetSkin(skin);
    player.Advance(0);
    // Drawing adds to the list, so without this the old vertices would be looked at again.
    list.Clear();
    player.Draw(list, {}, White);
    // The grid keeps its written size of 10x10 under a picture of 64x64, so the same offsets still
    // fit.
    EXPECT_EQ(list.Vertices()[1].Position, (Vec2{9, 5}));
}

TEST_F(SkeletonTest, APackedSkinLooksTheSameOnOneTexture) {
    auto data = Player.Data();
    auto skin = data->Skins[0]->Clone("all");
    int slot = data->FindSlot("lid");
    skin->Set(slot, "closed", skin->Get(slot, "closed")->OnSprite(Picture(30, 20, {1, 0, 0, 1})));
    skin->Set(slot, "open", skin->Get(slot, "open")->OnSprite(Picture(10, 40, {0, 1, 0, 1})));
    PackedSkin packed = PackedSkin::Of(*skin, "packed", 128);
    ASSERT_TRUE(packed.Texture);
    for (const char* name : {"closed", "open"}) {
        AttachmentRef before = skin->Get(slot, name), after = packed.Skin->Get(slot, name);
        EXPECT_EQ(after->Picture->Picture, packed.Texture);
        EXPECT_EQ(after->Surface, packed.Material);
        EXPECT_EQ(after->Bounds(), before->Bounds());
        Image page = packed.Texture->Read();
        Vec2 middle = after->Picture->Region.Center();
        // Closed is painted red and open green, so the pixel in the middle of each region tells
        // whether the right picture was copied there.
        EXPECT_EQ(page.At(static_cast<int>(middle.X), static_cast<int>(middle.Y))[name[0] == 'c' ? 0 : 1], 255);
    }
}

TEST(SkeletonBytes, TheyPlayAsTheTextDoes) {
    auto data = Read("skeleton\n    character hair=bob wears=glasses\n    picture Dish on=armR\n");
    auto copy = SkeletonData::FromBytes(data->ToBytes(), "copy");
    EXPECT_EQ(copy->PictureNames(), std::vector<std::string>{"Dish"});
    EXPECT_EQ(copy->AnimationNames(), data->AnimationNames());
    SkeletonPlayer before(data), after(copy);
    for (SkeletonPlayer* player : {&before, &after}) {
        player->Play("Veryhappy", true);
        player->Advance(0.3f);
    }
    DrawList a, b;
    before.Draw(a, {}, White);
    after.Draw(b, {}, White);
    // The comparison means something only if the character was really drawn.
    ASSERT_GT(a.Vertices().size(), 1000u);
    EXPECT_TRUE(std::ranges::equal(a.Vertices(), b.Vertices(), [](const Vertex& x, const Vertex& y) {
        return x.Position == y.Position && x.Tint == y.Tint;
    }));
}

TEST(SkeletonBytes, CharactersComeAsTheirTextWithPartsInTheirColours) {
    const std::string text = R"(skeleton
    character top=#ff0000 width=1.2
        drawing pocket on=torso
            box at=0,40 size=20 color=$top
            box at=0,40 size=20 $top*
        animations
            Standby breathe
                show mouth 0:joyful
)";
    auto data = SkeletonData::FromBytes(text, "guest");
    // FromBytes takes plain text as well as packed bytes, and keeps the text as it came.
    EXPECT_EQ(data->Text, text);
    AttachmentRef pocket = data->Skins[0]->Get(data->FindSlot("pocket"), "pocket");
    // The first box has the plain colour of the character's top, so its first point is pure red.
    EXPECT_EQ(pocket->PointTints.at(0), (Color{1, 0, 0, 1}.Packed()));
    EXPECT_NE(pocket->PointTints.back(), pocket->PointTints.front()) << "shade and outline are darker";
    SkeletonPlayer player(data);
    player.Play("Standby", true);
    player.Advance(0.1f);
    EXPECT_EQ(player.ShownIn(data->FindSlot("mouth"))->Name, "joyful") << "its own way to stand there";
    EXPECT_THROW(SkeletonData::FromBytes("skeleton\n    character hair=mohawk", "guest"), std::runtime_error);
}

TEST(SkeletonBytes, DamageIsOneClearErrorWhateverItIs) {
    // Behind the mark they are packed; the damage must reach what is inside.
    const std::string bytes = Read(Pot)->ToBytes(), mark = bytes.substr(0, 5);
    const std::string whole = *Inflate(std::string_view(bytes).substr(5));
    for (size_t length = 0; length < bytes.size(); ++length)
        EXPECT_THROW(SkeletonData::FromBytes(bytes.substr(0, length), "Pot.bytes"), std::runtime_error);
    // Packs damaged content anew behind the mark, so that unpacking succeeds and the reader itself
    // has to cope with it. True means that it was read and every animation played. A refusal must
    // be a runtime_error naming the file, as another kind of exception would end the test.
    auto opens = [&](const std::string& content) {
        try {
            SkeletonPlayer player(SkeletonData::FromBytes(mark + Deflate(content), "Pot.bytes"));
            for (const std::string& name : player.Data()->AnimationNames()) {
                player.Play(name, true);
                player.Advance(0.4f);
                player.SetSkin("red");
            }
            return true;
        } catch (const std::runtime_error& error) {
            EXPECT_NE(std::string(error.what()).find("Pot.bytes"), std::string::npos) << error.what();
            return false;
        }
    };
    EXPECT_TRUE(opens(whole));
    for (size_t length = 0; length < whole.size(); ++length) EXPECT_FALSE(opens(whole.substr(0, length))) << length;
    int refused = 0;
    for (size_t i = 0; i < whole.size(); ++i) {
        // One low bit, the highest bit and all bits of the byte are turned in turn, which gives
        // both slight and gross changes.
        for (int change : {0x01, 0x80, 0xff}) {
            std::string damaged = whole;
            damaged[i] = static_cast<char>(damaged[i] ^ change);
            // Not each change can be noticed, for instance another letter in a name. Such content
            // counts as opened, but it must still play without trouble, so only the number of
            // refusals is checked.
            refused += !opens(damaged);
        }
    }
    EXPECT_GT(refused, 280);
}

TEST(SkeletonText, MistakesAreToldWithTheirLine) {
    struct {
        std::string Text, Error;
    } cases[] = {
        {"skeleton\n    pitcure Pot", "Test.txt:2: \"pitcure\" is no part of a skeleton"},
        {"skeleton\n    picture Pot\n    animations\n        work shkae", "Test.txt:4: \"shkae\" is no motion"},
        {"skeleton\n    picture Pot\n    animations\n        work\n            turn lid 0:0",
         "Test.txt:5: there is no bone \"lid\""},
        {"skeleton\n    picture Pot\n    animations\n        work\n            turn body 1:0 0.5:3",
         "Test.txt:5: \"0.5:3\" does not come after"},
        {"skeleton\n    picture Pot sise=3", "Test.txt:2: "},
        {"skeleton\n    character hair=mohawk", "Test.txt:2: there is no hair \"mohawk\""},
        {"skeleton\n    character\n        drawing hat on=head\n            ellipse size=9 $hut*",
         "Test.txt:4: a character has no colour $hut"},
        {"object Pot", "Test.txt:1: a skeleton's file begins with the word skeleton"},
    };
    for (const auto& [text, error] : cases) {
        TextTree tree = TextTree::Parse(text, "Test.txt");
        EXPECT_EQ(ReadSkeleton(tree), nullptr) << text;
        ASSERT_FALSE(tree.Errors().empty()) << text;
        // Only the beginning of the first error is compared, so a case may give just the file and
        // line and leave the wording free.
        EXPECT_EQ(tree.Errors()[0].substr(0, error.size()), error);
    }
}

TEST_F(SkeletonTest, InTheSceneItMovesWhileItsObjectIsActive) {
    auto object = SceneObject::Create("Pot");
    auto skeleton = object->Add<Skeleton>();
    skeleton->SetData(Read(Pot));
    EXPECT_EQ(skeleton->Play("work", true), 1);
    Step(0.25);
    // This hides the skeleton but leaves its object active, and the time goes on by another 0.25
    // s.
    skeleton->ForcedOff = true;
    Step(0.25);
    EXPECT_NEAR(skeleton->Player().Time(), 0.5f, 1e-4f) << "unseen, but active";
    object->SetActive(false);
    Step(0.25);
    EXPECT_NEAR(skeleton->Player().Time(), 0.5f, 1e-4f);

    object->SetActive(true);
    skeleton->Wear(skeleton->Data->FindSkin("red")->Clone("own"));
    auto clone = object->Clone()->Get<Skeleton>();
    EXPECT_EQ(clone->Player().Playing(), "work");
    // Slot 1 is the lid, after the pot itself. The clone wears the changed skin at once, without a
    // step.
    EXPECT_EQ(clone->Player().ShownIn(1)->PictureName, "RedLid");

    // The listener destroys the very object whose player is calling it, and the step has to
    // survive that. It happens at 1 s, in the second of the three steps.
    skeleton->Player().Completed().Add(Listener<>::Lasting([&] { object->DestroyNow(); }));
    Step(0.25);
    Step(0.25);
    Step(0.25);
    EXPECT_FALSE(skeleton);
    // The clone plays the same animation but began it at 0, so three steps bring it to 0.75 s.
    EXPECT_NEAR(clone->Player().Time(), 0.75f, 1e-4f);
}

}  // namespace
}  // namespace Engine
