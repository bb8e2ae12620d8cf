/*
 * Checks how the words of a command line become StartOptions and which input those options play
 * back in a given frame. The local Parse splits a line at white space and passes the words on, so
 * a test reads like a command line. The last two tests then call AddInput frame by frame with a
 * fresh RawInput and compare the touches it adds.
 */
#include "Engine/Platform/StartOptions.h"

#include <gtest/gtest.h>

#include <sstream>
#include <stdexcept>

namespace Engine {
namespace {

StartOptions Parse(const std::string& line) {
    std::istringstream words(line);
    std::vector<std::string> arguments;
    // Splitting this way means that no argument in these tests can be empty or contain a space.
    for (std::string word; words >> word;) arguments.push_back(word);
    return StartOptions::Parse(arguments);
}

TEST(StartOptions, ReadWhatAHeadlessRunNeeds) {
    StartOptions options = Parse(
        "--headless --frames 90 --size 1663x768 --step 0.05 --png end.png --png-at 30:a:b.png --scene Gallery "
        "--setting address=http://x/?a=b --seed 7 --safe-area 80,0,40,20");
    EXPECT_TRUE(options.Headless);
    EXPECT_EQ(options.Frames, 90);
    EXPECT_EQ(options.Width, 1663);
    EXPECT_EQ(options.Height, 768);
    EXPECT_DOUBLE_EQ(options.Step, 0.05);
    ASSERT_EQ(options.Pictures.size(), 2u);
    // The first colon ends the frame number and later ones belong to the file name. In the same
    // way, the first equals sign ends the name of a setting.
    EXPECT_EQ(options.Pictures[1].Frame, 30);
    EXPECT_EQ(options.Pictures[1].File, "a:b.png");
    EXPECT_EQ(options.Scene, "Gallery");
    EXPECT_EQ(options.Seed, 7u);
    EXPECT_EQ(options.UnsafeEdges, (Vec4{80, 0, 40, 20}));
    EXPECT_EQ(options.Settings.at("address"), "http://x/?a=b");
}

TEST(StartOptions, AHeadlessRunLastsUntilEverythingHappened) {
    EXPECT_EQ(Parse("--headless").Frames, 60);
    // The drag starts at frame 150 and takes 100 frames, so it ends at 250, later than the picture
    // at 200. With nothing to wait for, a headless run lasts 60 frames.
    EXPECT_EQ(Parse("--headless --png-at 200:a.png --drag 150,0,0,9,9,100").Frames, 250);
    EXPECT_EQ(Parse("--tap 90,1,1").Frames, 0) << "a window stays open until the player leaves";
}

TEST(StartOptions, RefuseWhatTheyDoNotUnderstand) {
    // The cases cover unknown names, missing or surplus values, trailing letters and numbers out
    // of range. "nan" needs its own care, because comparing it with a limit is false either way.
    for (const char* line :
         {"--frame 3", "--frames", "--frames 0", "--frames 3x", "--size 100", "--size 0x5", "--size 9000x5", "--step 0",
          "--step -1", "--step nan", "--png-at a.png", "--png-at 0:a.png", "--tap 1,2", "--tap 1,2,3,4",
          "--drag 1,2,3,4,5", "--setting key", "--type 5"}) {
        EXPECT_THROW(Parse(line), std::invalid_argument) << line;
    }
}

TEST(StartOptions, ADragGoesDownMovesAndComesUp) {
    // The drag begins in frame 10 at (0,100) and reaches (40,100) 4 frames later, 10 pixels per
    // frame. Frame 14 holds both the last move and the release. The tap goes down in frame 12 and
    // up in frame 13.
    StartOptions options = Parse("--drag 10,0,100,40,100,4 --tap 12,7,8 --back 12");
    std::string story;
    for (int frame = 9; frame <= 15; ++frame) {
        RawInput input;
        options.AddInput(frame, 0, input);
        for (const Touch& touch : input.Touches) {
            // The names are picked by the numeric value of TouchPhase, so they must stand in the
            // order of that enum.
            const char* phases[] = {"down", "moved", "up", "cancelled"};
            // The tap is at height 8 and the drag stays at 100, which is enough to tell them
            // apart.
            story += std::to_string(frame) + (touch.Position.Y == 8 ? " tap " : " drag ") +
                     phases[static_cast<int>(touch.Phase)] + " " + std::to_string(static_cast<int>(touch.Position.X)) +
                     "\n";
        }
        EXPECT_EQ(input.IsPressed(Key::Back), frame == 12);
    }
    EXPECT_EQ(story,
              "10 drag down 0\n"
              "11 drag moved 10\n"
              "12 drag moved 20\n"
              "12 tap down 7\n"
              "13 drag moved 30\n"
              "13 tap up 7\n"
              "14 drag moved 40\n"
              "14 drag up 40\n");
}

TEST(StartOptions, OneFingerDoesWhatDoesNotOverlap) {
    // The drag lasts from frame 20 to 30, so the tap at 25 needs a second finger. The others
    // overlap nothing and share finger 0, whatever their order on the command line. Played fingers
    // have ids from 100 upwards, hence the subtraction below.
    StartOptions options = Parse("--drag 20,0,0,9,9,10 --tap 10,1,1 --tap 13,1,1 --tap 25,5,5 --tap 40,1,1");
    std::string downs;
    for (int frame = 1; frame < 50; ++frame) {
        RawInput input;
        options.AddInput(frame, 0, input);
        for (const Touch& touch : input.Touches)
            if (touch.Phase == TouchPhase::Down)
                downs += std::to_string(frame) + ":" + std::to_string(touch.Id - 100) + " ";
    }
    EXPECT_EQ(downs, "10:0 13:0 20:0 25:1 40:0 ");
}

}  // namespace
}  // namespace Engine
