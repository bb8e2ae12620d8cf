/*
 * Checks small helpers for devices, versions, mails, git, lists, maths, JSON and copying, mostly
 * by giving them inputs whose results can be worked out by hand. Tests that depend on the phone
 * run in a fixture that installs a fake device and captures the log: they set fields on the fake,
 * call the helper, then read the result, the fake or the log. The remaining tests pass everything
 * in as arguments.
 */
#include <gtest/gtest.h>

#include "Engine/Core/Log.h"
#include "Game/Common/Login/SocialUtils.h"
#include "Game/Common/Utilities/DeviceUtility.h"
#include "Game/Common/Utilities/JsonUtils.h"
#include "Game/Common/Utilities/ListExtensions.h"
#include "Game/Common/Utilities/MathUtils.h"

namespace Game {
namespace {

class Phone : public testing::Test {
protected:
    Phone() { Device::Use(&Fake); }
    // This body runs before the member Fake is destroyed, so the global device is unset while its
    // target still exists.
    ~Phone() override { Device::Use(nullptr); }
    FakeDevice Fake;
    LogCapture Log;
};

TEST_F(Phone, AWeakOneDrawsEverySecondFrame) {
    // Four cores are enough for Low despite 8000 MB, and 2000 MB is the first value that leaves
    // it. All rows share one Fake, so the third also proves that an earlier limit of 30 is set
    // back to -1.
    for (auto [cores, memory, level, frameRate] : {std::tuple{4, 8000, DevicePerformanceLevel::Low, 30},
                                                   {8, 1999, DevicePerformanceLevel::Low, 30},
                                                   {8, 2000, DevicePerformanceLevel::Mid, -1},
                                                   {8, 4000, DevicePerformanceLevel::High, -1}}) {
        Fake.ProcessorCores = cores;
        Fake.MemoryMegabytes = memory;
        DevicePerformanceUtil::ModifySettingsBasedOnPerformance();
        EXPECT_EQ(DevicePerformanceUtil::QualityLevel, level);
        EXPECT_EQ(Fake.FrameRate, frameRate);
    }
}

TEST_F(Phone, VersionsAreComparedByNumbers) {
    Fake.Version = "1.10.0";
    // The sign tells how the running version relates to the argument. As text "1.10.0" would sort
    // before "1.9.5"; as numbers 10 beats 9.
    EXPECT_GT(MathUtils::CheckVersion("1.9.5"), 0);
    EXPECT_EQ(MathUtils::CheckVersion("1.10.0"), 0);
    EXPECT_LT(MathUtils::CheckVersion("1.10.1"), 0);

    EXPECT_TRUE(DeviceUtility::CompareVersion("1.10.0", "1.9.5"));
    EXPECT_FALSE(DeviceUtility::CompareVersion("1.2.3+45", "1.2.3"));
    EXPECT_FALSE(DeviceUtility::CompareVersion("", "1.2.3"));
    EXPECT_EQ(Log.Lines().size(), 0u);

    // Neither "newest" nor the two-part "2.0" can be read, and each logs one error. The -1 has the
    // same sign as the result for an older version, so the sign alone does not reveal the failure.
    EXPECT_EQ(MathUtils::CheckVersion("newest"), -1);
    EXPECT_FALSE(DeviceUtility::CompareVersion("2.0", "1.2.3"));
    EXPECT_EQ(Log.Count(LogLevel::Error), 2u);
}

TEST_F(Phone, TheFeedbackMailDoesNotGiveTheLoginAway) {
    Fake.ProductName = "Soup & Co";
    Fake.Version = "1.2.3";
    SocialUtils::SendMail("help@example.com");
    ASSERT_EQ(Fake.OpenedAddresses.size(), 1u);
    const std::string& mail = Fake.OpenedAddresses[0];
    // An unescaped "&" in the product name would end the subject early, hence %26.
    EXPECT_TRUE(mail.starts_with(
        "mailto:help@example.com?subject=%5bSoup%20%26%20Co%5d%20Feedback%20for%20Version%3a1.2.3&body=Please%20"));
    EXPECT_NE(mail.find("FBID%3a0%0a%3cbr%3ePFID%3a0%0a%3cbr%3eModel%3aFake%20Phone"), std::string::npos);
    EXPECT_EQ(mail.find(Fake.UniqueId), std::string::npos);
}

TEST_F(Phone, AFailingGitSaysWhy) {
    EXPECT_TRUE(DeviceUtility::RunGitCommand({"--version"}).starts_with("git version"));
    try {
        DeviceUtility::RunGitCommand({"no-such-command"});
        FAIL();
    } catch (const std::runtime_error& error) {
        EXPECT_TRUE(std::string(error.what()).starts_with("Command: git no-such-command Failed\n"));
    }
}

TEST(ListExtensions, DuplicatesCountWhereTheNameSaysTrue) {
    using namespace ListExtensions;
    using Numbers = std::vector<int>;
    // The plain check asks whether each value occurs at all; the "True" one also wants it often
    // enough, and a single 1 cannot cover two.
    EXPECT_TRUE(IsContainsAll<int>({1, 2}, {1, 1}));
    EXPECT_FALSE(IsTrueContainsAll<int>({1, 2}, {1, 1}));
    EXPECT_TRUE(IsTrueContainsAll<int>({1, 1, 2}, {1, 1}));
    EXPECT_TRUE(SameAs({1, 2, 2}, Numbers{2, 1, 2}));
    EXPECT_FALSE(SameAs({1, 2}, Numbers{1, 2, 2}));
    EXPECT_TRUE(SameAs({12, -3}, std::vector<std::string>{"-3", "12"}));
    EXPECT_FALSE(SameAs({12}, std::vector<std::string>{"012"}));

    // True means that the index lies inside the list, here 0 to 2 for three items.
    for (int index : {-1, 3}) EXPECT_FALSE(IsInvalidIndex<int>({7, 8, 9}, index));
    for (int index : {0, 2}) EXPECT_TRUE(IsInvalidIndex<int>({7, 8, 9}, index));

    Numbers sorted = RandomSort<int>({1, 2, 3, 4, 5, 6});
    EXPECT_TRUE(SameAs(sorted, Numbers{1, 2, 3, 4, 5, 6}));
}

TEST(MathUtils, AnglesLevelsAndRanges) {
    using namespace MathUtils;
    // Whole turns are taken off or added: 540 - 360 = 180, -190 + 360 = 170, 725 - 720 = 5. Both
    // ends, -180 and 180, are allowed.
    for (auto [angle, clamped] : {std::pair{540.0f, 180.0f}, {-190, 170}, {-180, -180}, {90, 90}, {725, 5}})
        EXPECT_EQ(ClampAngle(angle), clamped);
    // At this size a float no longer changes when 360 is subtracted, so repeated subtraction would
    // never finish.
    EXPECT_LE(std::abs(ClampAngle(1e20f)), 180);
    EXPECT_EQ(LinearToDecibel(1), 0);
    EXPECT_EQ(LinearToDecibel(0), -144);
    EXPECT_FLOAT_EQ(DecibelToLinear(LinearToDecibel(0.5f)), 0.5f);
    EXPECT_EQ(ReMapNumber(15, 10, 20, 100, 0), 50);
    EXPECT_EQ(ToNearestEven(7, 7), 7);
    EXPECT_EQ(ToNearestEven(5, 7), 6);
    // A negative border shrinks the rectangle on each side: the corner moves by 1 and the width
    // falls by 2, from 4 to 2.
    EXPECT_EQ(Crop({1, 1, 4, 4}, -1), (Rect{2, 2, 2, 2}));
    EXPECT_EQ(MaxScaleKeepAspect({400, 100}, {100, 50}), 2);
}

struct Spice {
    int GramsLeft = 0;
    std::vector<std::string> Names;
    RECORD(Spice, GramsLeft, Names)
};

TEST(JsonUtils, ServersGetSmallFirstLetters) {
    EXPECT_EQ(JsonUtils::SerializeObject(Spice{3, {"Salt"}}), R"({"gramsLeft":3,"names":["Salt"]})");
}

TEST(CopyUtils, ACopySharesNothing) {
    auto row = std::make_shared<Spice>(Spice{3, {"Salt"}});
    auto copy = CopyUtils::DeepCopyByBin(row);
    copy->Names[0] = "Pepper";
    EXPECT_EQ(row->Names[0], "Salt");
    EXPECT_EQ(copy->GramsLeft, 3);
}

}  // namespace
}  // namespace Game
