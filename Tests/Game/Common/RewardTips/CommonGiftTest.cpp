/*
 * Checks the gift button: what a tap does in each state, how its rewards are claimed and when its
 * owner may go on. The fixture writes tips, claims and follow-up calls into one text, Story, so a
 * single comparison covers both what happened and in which order. An idle gift shows its contents,
 * either in its own tip or through a message to the window. A waiting one is claimed by a tap or
 * by ReceiveReward. A second fixture adds the real skeleton files to test the animated gift.
 */
#include "Game/Common/RewardTips/CommonGift.h"

#include "Engine/Animation/SkeletonText.h"
#include "Engine/Stage/Stage.h"
#include "Engine/Toolkit/UIHolder.h"
#include "Game/Common/Animation/SkeletalAnimation.h"
#include "Game/Common/CommonRewardUI/CommonRewardWindow.h"
#include "Game/Common/CommonRewardUI/RewardMessages.h"
#include "Game/Common/RewardTips/CommonRewardTip.h"
#include "Game/Common/UI/ToolkitUtils.h"
#include "Tests/Game/Common/CommonRewardUI/RewardWorld.h"
#include "Tests/Game/ContentWorld.h"

namespace Game {
namespace {

class Gift : public RewardWorld {
protected:
    Gift() {
        Messages().RegisterMessage(MessageKey::Reward_ShowRewardTip, &Store(),
                                   [this](const std::vector<Reward>& rewards, const Handle<UIObject>& target) {
                                       // A question mark in the story would mean that the tip was
                                       // asked for another object than this gift.
                                       Story += "tip" + std::to_string(rewards.size()) + (target == Box ? " " : "? ");
                                   });
    }
    void Make(GiftData data) {
        data.Rewards = {{Gem, 20}, {Chocolate, 3}};
        // Writes down the gems held at the moment of the call, which tells whether it came before
        // or after the granting.
        data.Callback = [this] { Story += "claimed" + std::to_string(Gems()) + " "; };
        Box = Show<CommonGift>("ui://CommonResUIPackage/CompGift", {900, 700});
        Box->Initialized(std::move(data));
    }
    int64_t Gems() { return Profile<CurrencyProfile>()->GetCurrencyNumById(Gem); }
    bool Shows(const char* part) { return Box->Need(part)->IsVisible(); }

    Handle<CommonGift> Box;
    std::string Story;
};

TEST_F(Gift, ATapShowsWhatIsInIt) {
    Make({.GiftType = GiftType::Blue, .GiftState = GiftState::Idle, .Value = 30, .UseTips = true});
    auto tip = Box->Need<CommonRewardTip>("RewardTip");
    Tap(Box);
    EXPECT_TRUE(tip->IsShow());
    Pass(0.5);
    Save("Gift");
    // The gift's own tip is a toggle, so the second tap hides it. No message goes out, and the
    // story stays empty.
    Tap(Box);
    EXPECT_TRUE(tip->IsHide());
    EXPECT_EQ(Box->Need("Value")->Text(), "30");
    EXPECT_EQ(Box->Need("Icon")->Icon(), "ui://CommonResIconPackage/gift_2");
    EXPECT_EQ(Story, "");

    Make({.GiftState = GiftState::Idle});
    Tap(Box);
    // Without UseTips each tap sends the message again; showing and hiding is then not the gift's
    // business.
    Tap(Box);
    EXPECT_EQ(Story, "tip2 tip2 ") << "without its own, the window shows one";
    EXPECT_EQ(Box->Need("Value")->Text(), "");
}

TEST_F(Gift, IsClaimedOnceByATapWhileItWaits) {
    Make({.GiftType = GiftType::Red, .GiftState = GiftState::WaitClaim});
    EXPECT_TRUE(Box->IsCanClaim());
    EXPECT_TRUE(Shows("Icon") && !Shows("Claimed"));
    Tap(Box);
    EXPECT_EQ(Story, "claimed0 ") << "before anything was granted";
    EXPECT_EQ(Gems(), 20);
    EXPECT_TRUE(!Shows("Icon") && Shows("Claimed"));
    Pass(0.1);
    EXPECT_TRUE(Windows().FindUIView<CommonRewardWindow>());

    // The gift is already claimed, so only the follow-up runs: no second callback and no further
    // 20 gems.
    Box->ReceiveReward([this] { Story += "next "; });
    EXPECT_EQ(Story, "claimed0 next ");
    EXPECT_EQ(Gems(), 20);
}

TEST_F(Gift, ItsOwnerGoesOnWhenTheRewardsWereSeen) {
    Make({.GiftState = GiftState::WaitClaim, .CanClickClaim = false});
    // With CanClickClaim off, a tap on a waiting gift only shows its contents, and claiming is
    // left to the owner.
    Tap(Box);
    EXPECT_EQ(Story, "tip2 ");
    Box->ReceiveReward([this] { Story += "next "; });
    Pass(3);
    // The callback ran at once, but the follow-up still waits after 3 seconds because the reward
    // window is open. The tap on the middle of the screen closes it.
    EXPECT_EQ(Story, "tip2 claimed0 ");
    Tap(Root.Size() / 2);
    Pass(3);
    EXPECT_EQ(Story, "tip2 claimed0 next ");
}

class LivingGift : public WithContent<RewardWorld> {
protected:
    LivingGift() {
        ToolkitUtils::InstallSources();
        std::string skeleton = "Assets/Game/Common/Skeleton/Gift/Gift.skeleton";
        std::string object = "Assets/Game/Common/Prefabs/NormalGiftBox.prefab";
        // The skeleton is kept as text and has to be converted to its binary form before it is
        // added as content; the prefab goes in as it is.
        TextTree drawing = TextTree::Parse(ReadFile("Content/" + skeleton).value(), skeleton);
        AddContent(skeleton, ReadSkeleton(drawing)->ToBytes());
        AddContent(object, ReadFile("Content/" + object).value());
    }
    // The animated gift puts objects on the stage, which must not be left to the next test.
    ~LivingGift() override { Stage::Clear(); }
};

TEST_F(LivingGift, JumpsInTheColourOfItsPicture) {
    auto gift = Show<CommonGift>("ui://CommonResUIPackage/CompGift", {900, 700});
    gift->Initialized({.GiftType = GiftType::Purple, .GiftState = GiftState::WaitClaim});
    // The skeleton is loaded by a detached task, so time has to pass before the holder has its
    // target.
    gift->ShowGiftSkeleton().Detach();
    Pass(0.36);
    Save("LivingGift");
    auto holder = gift->Need<UIGraph>("GraphGift")->Content().As<UIHolder>();
    ASSERT_TRUE(holder && holder->Target());
    // The animation name joins the gift's colour with the jump of a gift that waits to be claimed.
    EXPECT_EQ(holder->Target()->GetInChildren<SkeletalAnimation>(true)->PlayingAnimation(), "purple_jump");
    EXPECT_FALSE(gift->Need("Icon")->IsVisible());
}

}  // namespace
}  // namespace Game
