/*
 * Checks what moves a face in a story, from bare numbers to painted pixels: the easing curves, the
 * tweener that runs a value over several frames, and the renderer that turns one texture into
 * another. Time is moved by hand with Frame::Step, so the value after a given number of frames is
 * known beforehand. The transitions are also drawn on an offscreen device and read back, to be
 * compared with a plain crossfade.
 */
#include <gtest/gtest.h>

#include "Engine/Core/Frame.h"
#include "Engine/Stage/SceneObject.h"
#include "Game/Common/Dialogue/Transition/TransitionalTextureRenderer.h"
#include "Tests/Engine/Graphics/OffscreenDevice.h"

namespace Game {

TEST(StoryEasing, CurvesRunAsTheirTableSays) {
    struct Case {
        EasingType Type;
        float At, Expected;
    };
    using enum EasingType;
    // Time past the end is held there, so Linear at 1.5 gives 1. SmoothStep is t * t * (3 - 2t),
    // at 0.25 that is 0.0625 * 2.5 = 0.15625. The exponential curves do not quite touch their
    // ends: EaseInExpo starts at 2^-10 = 0.0009765625, and EaseOutExpo stops as far short of 1.
    const Case cases[] = {{Linear, 1.5f, 1},
                          {SmoothStep, 0.25f, 0.15625f},
                          {EaseInQuad, 0.5f, 0.25f},
                          {EaseOutQuad, 0.5f, 0.75f},
                          {EaseInOutCubic, 0.25f, 0.0625f},
                          {EaseOutQuart, 0.5f, 0.9375f},
                          {EaseInOutQuint, 0.75f, 0.984375f},
                          {EaseInExpo, 0, 0.0009765625f},
                          {EaseOutExpo, 1, 0.9990234f},
                          {EaseInOutCirc, 0.5f, 0.5f},
                          {EaseOutBounce, 0.5f, 0.765625f},
                          {EaseInBounce, 0.5f, 0.234375f},
                          {EaseInBack, 0.5f, -0.0876975f},
                          {EaseOutBack, 0.5f, 1.0876975f},
                          {EaseInOutBack, 0.25f, -0.0996818f},
                          {EaseInElastic, 0, 0},
                          {EaseInElastic, 1, 1},
                          {EaseOutElastic, 0.5f, 1.015625f},
                          {Spring, 0, 0},
                          {EaseOutSine, 1, 1}};
    for (const Case& each : cases)
        EXPECT_NEAR(EasingFunctions::Tween(each.Type, 0, 1, each.At), each.Expected, 2e-6) << EnumName(each.Type);
    // The curve gives 0.75 at half time, so 10 + 0.75 * 10 = 17.5.
    EXPECT_FLOAT_EQ(EasingFunctions::Tween(EaseOutQuad, 10, 20, 0.5f), 17.5f);
    for (int type : {-1, 33}) {
        try {
            EasingFunctions::Tween(static_cast<EasingType>(type), 0, 1, 0.5f);
            ADD_FAILURE() << type;
        } catch (const std::invalid_argument& error) {
            EXPECT_EQ(std::string(error.what()), "Unsupported easing type: " + std::to_string(type));
        }
    }
}

// Values records what the tween sets, in order, and Completed counts the runs that the tweener
// reports as completed.
struct StoryTweener : testing::Test {
    std::vector<float> Values;
    int Completed = 0;
    Tweener<FloatTween> Moving{[this] { ++Completed; }};
    FloatTween Over(float seconds) {
        return {0, 1, seconds, [this](float value) { Values.push_back(value); }};
    }
    // RunAsync takes its first step inside the call, with the length of the latest frame; this
    // frame makes that 0.25 for each test.
    void SetUp() override { Frame::Step(0.25); }
};

TEST_F(StoryTweener, StepsBeginInTheCallAndEndAtTheTarget) {
    Task<> run = Moving.RunAsync(Over(1));
    EXPECT_EQ(Values, (std::vector<float>{0.25f}));
    for (int i = 0; i < 8; ++i) Frame::Step(0.25);
    // 0.25 came in the call, then 0.5, 0.75 and 1 with the frames, and the target once more as the
    // closing value. The frames left over add nothing.
    EXPECT_EQ(Values, (std::vector<float>{0.25f, 0.5f, 0.75f, 1, 1}));
    EXPECT_TRUE(run.IsDone());
    EXPECT_EQ(Completed, 1);

    EXPECT_TRUE(Moving.RunAsync(Over(0)).IsDone());
    EXPECT_EQ(Values.size(), 6u);
    EXPECT_EQ(Completed, 2);
}

TEST_F(StoryTweener, ANewRunCompletesTheOldOneAndAStoppedOneStaysWhereItIs) {
    // Starting the second run completes the first, so one completion is counted before a frame has
    // passed.
    Task<> first = Moving.RunAsync(Over(1)), second = Moving.RunAsync(Over(10));
    EXPECT_EQ(Completed, 1);
    Frame::Step(0.25);
    EXPECT_TRUE(first.IsDone());
    EXPECT_FALSE(second.IsDone());
    // Stopping is no completion: the task ends by the next frame, no value is added and the count
    // stays at 1.
    Moving.Stop();
    const size_t count = Values.size();
    Frame::Step(0.25);
    EXPECT_TRUE(second.IsDone());
    EXPECT_EQ(Values.size(), count);
    EXPECT_EQ(Completed, 1);
}

TEST_F(StoryTweener, CancellingStopsAtOnceOrJumpsToTheEnd) {
    CancelSource now, lazily;
    // Cancelled through this source, the run ends where it is and without a completion. The
    // tweener still calls itself running, hence the Stop before the next run.
    Task<> left = Moving.RunAsync(Over(1), CancellationToken(now));
    now.Cancel();
    Frame::Step(0.25);
    EXPECT_TRUE(left.IsDone());
    EXPECT_TRUE(Moving.Running());
    EXPECT_EQ(Completed, 0);

    Moving.Stop();
    // As the second source of the token it asks for the end instead: the target is set and the run
    // counts as completed.
    Task<> finished = Moving.RunAsync(Over(1), CancellationToken({}, lazily));
    lazily.Cancel();
    Frame::Step(0.25);
    EXPECT_TRUE(finished.IsDone());
    EXPECT_EQ(Values.back(), 1);
    EXPECT_EQ(Completed, 1);
}

struct StoryFace : testing::Test {
    // Declared before Face, which is added to it: members are initialised in the order of their
    // declaration.
    Handle<SceneObject> Object = SceneObject::Create("Face");
    Handle<TransitionalTextureRenderer> Face = Object->Add<TransitionalTextureRenderer>();
    std::shared_ptr<Texture> Smile = Texture::Target(8, 8), Frown = Texture::Target(8, 8), Yawn = Texture::Target(8, 8);
    ~StoryFace() override { Object->Destroy(); }
};

TEST_F(StoryFace, ANewMoodStartsFromTheOneThatWasComing) {
    EXPECT_TRUE(Face->TransitionToAsync(Smile, 0).IsDone());
    EXPECT_EQ(Face->Look.MainTexture, Smile);
    Face->TransitionToAsync(Frown, 1).Detach();
    Frame::Step(0.1);
    EXPECT_EQ(Face->Look.TransitionTexture, Frown);
    // Comes 0.1 into the change to Frown, which becomes the main picture at once, so the blend to
    // Yawn does not start from Smile.
    Face->TransitionToAsync(Yawn, 1).Detach();
    Frame::Step(0.1);
    EXPECT_EQ(Face->Look.MainTexture, Frown);
    EXPECT_EQ(Face->Look.TransitionTexture, Yawn);
    for (int i = 0; i < 15; ++i) Frame::Step(0.1);
    EXPECT_EQ(Face->Look.MainTexture, Yawn);
    EXPECT_EQ(Face->Look.TransitionTexture, nullptr);
}

// Each begins with the first picture, ends with the second, and is no crossfade on its way.
TEST_F(StoryFace, TurnsIntoAnotherInTwentyThreeWays) {
    constexpr int Side = 96;
    OffscreenDevice device(Side, Side);
    auto painted = [](int red, int blue) {
        Image image = Image::Blank(Side, Side);
        for (int y = 0; y < Side; ++y)
            for (int x = 0; x < Side; ++x) {
                // Squares of 12 pixels and a green ramp, up to 2 * 95 = 190, show shifts and turns
                // that an even colour would hide. At (13, 0) the sum 1 + 0 is odd, so red 250
                // becomes 125.
                const bool isLight = (x / 12 + y / 12) % 2 == 0;
                uint8_t* pixel = image.At(x, y);
                pixel[0] = static_cast<uint8_t>(isLight ? red : red / 2);
                pixel[1] = static_cast<uint8_t>(2 * x);
                pixel[2] = static_cast<uint8_t>(isLight ? blue : blue / 2);
                pixel[3] = 255;
            }
        return Texture::From(std::move(image));
    };
    auto first = painted(250, 20), second = painted(20, 250);
    Face->RenderTexture = Texture::Target(Side, Side);
    // Holds a transition at one point and reads the result back. The fixed seed makes random
    // effects look alike in each call. The frame lets the face paint into its RenderTexture, which
    // is then drawn to the window.
    auto look = [&](const char* name, float progress) {
        Face->Look.MainTexture = first;
        Face->Look.TransitionTexture = second;
        Face->Look.Apply({.Name = name});
        Face->Look.TransitionProgress = progress;
        Face->Look.RandomSeed = {0.3f, 0.7f};
        Frame::Step(0.1);
        DrawList list;
        list.Quad(Face->RenderTexture.get(), nullptr, {}, {-0.5f, -0.5f, 1, 1}, {0, 0, 1, 1}, White);
        Renderer::Clear(Black);
        Renderer::Draw(list, {{0, 0}, {1, 1}, true});
        return Renderer::ReadWindow();
    };
    // Mean distance per byte, from 0 to 255. The two painted pictures differ in red and blue by
    // 230 on light squares and 115 on dark ones; over four channels that makes 115 and 57.5, about
    // 86 in all.
    auto difference = [](const Image& a, const Image& b) {
        double sum = 0;
        for (size_t i = 0; i < a.Pixels.size(); ++i) sum += std::abs(a.Pixels[i] - b.Pixels[i]);
        return sum / static_cast<double>(a.Pixels.size());
    };
    const Image before = look("Crossfade", 0), half = look("Crossfade", 0.5f), after = look("Crossfade", 1);
    ASSERT_GT(difference(before, after), 30);
    for (const char* name :
         {"BandedSwirl", "Blinds", "CircleReveal", "CircleStretch", "CloudReveal", "Crumble", "Dissolve", "DropFade",
          "LineReveal", "Pixelate", "RadialBlur", "RadialWiggle", "RandomCircleReveal", "Ripple", "RotateCrumble",
          "Saturate", "Shrink", "SlideIn", "SwirlGrid", "Swirl", "Water", "Waterfall", "Wave"}) {
        EXPECT_LT(difference(look(name, 0), before), 1) << name;
        EXPECT_LT(difference(look(name, 1), after), 1) << name;
        const Image middle = look(name, 0.5f);
        OffscreenDevice::Save(middle, std::string("Transition") + name);
        // A name that quietly fell back to a crossfade would pass the checks of both ends; this
        // one catches it.
        EXPECT_GT(difference(middle, half), 2) << name;
        EXPECT_GT(difference(middle, before), 5) << name;
        EXPECT_GT(difference(middle, after), 5) << name;
    }
}

TEST_F(StoryFace, PicturesKeepTheirShape) {
    struct Case {
        Vec2 Target, Picture, Offset, Scale;
    };
    // The offset centres the picture: (1 - 2) / 2 = -0.5. The one of 1024 by 2048 fills the height
    // and half the width, hence scale 2 across. The one of 256 is not enlarged, so it gets 2 both
    // ways.
    const Case cases[] = {{{512, 512}, {512, 512}, {0, 0}, {1, 1}},
                          {{512, 512}, {1024, 2048}, {-0.5f, 0}, {2, 1}},
                          {{512, 512}, {2048, 1024}, {0, -0.5f}, {1, 2}},
                          {{512, 512}, {256, 256}, {-0.5f, -0.5f}, {2, 2}}};
    for (const Case& each : cases) {
        auto [offset, scale] = Face->GetUVModifiers(each.Target, each.Picture);
        EXPECT_EQ(offset, each.Offset);
        EXPECT_EQ(scale, each.Scale);
    }
    Face->RenderRectangle = {0.5f, 0, 0.5f, 1};
    auto [offset, scale] = Face->GetUVModifiers({512, 512}, {512, 512});
    EXPECT_EQ(offset, (Vec2{1, 0}));
    EXPECT_EQ(scale, (Vec2{2, 1}));
}

TEST_F(StoryFace, TurnsOnceToTheSideThatIsAsked) {
    using enum ActorLookDirection;
    Face->SetLookDirection(Right, Left);
    // The same request again must not turn the face back: the flip follows from the two sides and
    // is not toggled.
    Face->SetLookDirection(Right, Left);
    EXPECT_TRUE(Face->FlipX);
    EXPECT_EQ(Face->GetLookDirection(Left), Right);
    Face->SetLookDirection(Center, Left);
    EXPECT_FALSE(Face->FlipX);
    Face->SetLookDirection(Right, Center);
    EXPECT_FALSE(Face->FlipX);
}

TEST_F(StoryFace, FadingAndTintingEndWhereTheyShould) {
    Face->Look.TintColor = {1, 0.5f, 0.2f, 1};
    Face->FadeToAsync(0.5f, 0).Detach();
    EXPECT_EQ(Face->Look.TintColor, (Color{1, 0.5f, 0.2f, 0.5f}));
    Face->TintToAsync(White, 0.2f).Detach();
    for (int i = 0; i < 5; ++i) Frame::Step(0.1);
    EXPECT_EQ(Face->Look.TintColor, White);
    Transition dissolve{.Name = "Dissolve"};
    EXPECT_EQ(dissolve.Parameters(), (Vec4{99999}));
    // Enabling a transition takes out the one enabled before, leaves foreign keywords in place and
    // appends its own in capitals. A crossfade adds no keyword, so GREY remains alone.
    std::vector<std::string> keywords{"DIALOGUE_TRANSITION_SWIRL", "GREY"};
    TransitionUtils::EnableKeyword(keywords, "BandedSwirl");
    EXPECT_EQ(keywords, (std::vector<std::string>{"GREY", "DIALOGUE_TRANSITION_BANDEDSWIRL"}));
    TransitionUtils::EnableKeyword(keywords, "crossfade");
    EXPECT_EQ(keywords, std::vector<std::string>{"GREY"});
}

}  // namespace Game
