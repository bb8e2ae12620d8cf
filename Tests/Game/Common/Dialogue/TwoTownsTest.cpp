// The stories of Meadow Town and Mountain Town, lived through in their order: what is answered in one is heard in another,
// and whoever closes the game in the middle loses nothing and is told nothing twice.
#include <gtest/gtest.h>

#include <filesystem>
#include <map>

#include "Game/Common/Dialogue/DialogueConfig.h"
#include "Game/Common/Dialogue/DialogueProfile.h"
#include "Game/DressUp/Model/ClosetProfile.h"
#include "Game/Restaurant/Model/RestaurantProfile.h"
#include "Tests/Game/Common/Dialogue/StoryViewer.h"

namespace Game {
namespace {

using enum TriggerDialogueType;

// Story is what the test expects, while Level and When are what Meet sends. Level is not used for
// EnterCityScene.
struct Moment {
    int Story, Level;  // 0: no level, the town itself
    TriggerDialogueType When;
};
// The rows stand in the order in which they are lived. The feast test takes its story by index,
// Meadow[3], so a row put in before it would change that test.
constexpr Moment Meadow[] = {
    {3700021, 21006010, GameWinWindowClose}, {3700022, 21007001, OnClickLevelBtn},
    {3700023, 21007012, GameWinWindowClose}, {3700024, 21008008, GameWinWindowClose},
    {3700013, 21008012, GameWinWindowClose},
};
// The first two moments are the same trigger, sent twice: it has to give 3700015 first and 3700031
// after that.
constexpr Moment Mountain[] = {
    {3700015, 0, EnterCityScene},         {3700031, 0, EnterCityScene},
    {3700032, 21009005, GameWinWindowClose}, {3700033, 21010001, OnClickLevelBtn},
    {3700034, 21010012, GameWinWindowClose}, {3700035, 21011001, OnClickLevelBtn},
    {3700036, 21011008, GameWinWindowClose}, {3700037, 21011012, GameWinWindowClose},
};

class Traveller : public StoryViewer {
public:
    // Who has been told so many stories. The world itself begins with all of them seen.
    explicit Traveller(size_t told = 0, const std::string& saves = {}) : StoryViewer(saves) {
        // Shortening the list keeps the first entries and forgets those behind them. Reset follows
        // the change, so that the manager starts from the shortened list.
        Told->CompletedDialogues.resize(told);
        Stories->Reset();
    }

    // Tells whether a story was accepted. Any trigger type without a case of its own is sent as
    // GameWinWindowClose, so a new kind of moment needs a new case here.
    bool Meet(const Moment& moment) {
        switch (moment.When) {
            case EnterCityScene: return Stories->CheckDialogueTrigger<EnterCityScene>();
            case OnClickLevelBtn: return Stories->CheckDialogueTrigger<OnClickLevelBtn>(moment.Level);
            default: return Stories->CheckDialogueTrigger<GameWinWindowClose>(moment.Level);
        }
    }
    void Listen(int choice) {
        // The limit keeps a story that hangs from hanging the test: 2500 steps of 0.12 seconds are
        // 300 seconds of game time.
        for (int i = 0; i < 2500 && Stories->InDialogue(); ++i) {
            Touch({.Choice = choice});
            Pass(0.12);
        }
        EXPECT_FALSE(Stories->InDialogue()) << Stories->DialogueId() << " never ends";
    }

    Handle<DialogueProfile> Told = Profile<DialogueProfile>();
};

// Each moment is checked from both sides: its story is untold before and completed after. A failed
// ASSERT leaves only the lambda, so the journey goes on with the next moment, and the trace tells
// which story a failure belongs to.
void Travel(Traveller& cook, int choice) {
    auto live = [&](const Moment& moment) {
        SCOPED_TRACE(moment.Story);
        ASSERT_FALSE(cook.Told->IsCompleted(moment.Story)) << "too early";
        ASSERT_TRUE(cook.Meet(moment));
        ASSERT_EQ(cook.Stories->DialogueId(), moment.Story);
        cook.Listen(choice);
        EXPECT_TRUE(cook.Told->IsCompleted(moment.Story));
        // EnterCityScene is left out because the same trigger may rightly begin the next story, as
        // it does after 3700015.
        if (moment.When != EnterCityScene) EXPECT_FALSE(cook.Meet(moment)) << "told twice";
    };
    for (const Moment& moment : Meadow) live(moment);
    // The city has to change before the second list, because EnterCityScene is sent without saying
    // which city is meant.
    Profile<RestaurantProfile>()->SetCurCityId(34003);
    for (const Moment& moment : Mountain) live(moment);
}

TEST(TwoTowns, AnswersAreRememberedInLaterStories) {
    struct Case {
        int Choice;
        std::vector<const char*> Heard, Never;
    };
    // The two cases mirror each other: several words that must be heard after one choice must
    // never be heard after the other. Both begin with a fresh Traveller, so no answer is carried
    // from one case to the next.
    const Case cases[] = {
        {0,
         {"I've reviewed my plate", "You tasted it", "Everybody has", "I've kept the warm corner", "whether my fondue",
          "So much WOOD", "Is that a sock?", "Cheese is the best glue"},
         {"yesterday's pie", "THANK YOU, HENS", "Four minutes late", "P.S."}},
        {1,
         {"yesterday's pie", "THANK YOU, HENS", "Four minutes late", "since when my fondue", "Sock fourteen",
          "Three, two, one", "P.S."},
         {"I've reviewed my plate", "I've kept the warm corner", "So much WOOD", "Is that a sock?"}},
    };
    for (const Case& answers : cases) {
        SCOPED_TRACE(answers.Choice);
        Traveller cook;
        const int before = cook.Told->Score;
        Travel(cook, answers.Choice);
        // This makes 470 points, and nine and four are the thirteen stories of both towns. The
        // choice must not change the sum. Only the difference is compared, so points that the
        // world begins with do no harm.
        EXPECT_EQ(cook.Told->Score - before, 9 * 30 + 4 * 50);
        for (const char* words : answers.Heard) EXPECT_TRUE(cook.HasHeard(words)) << words;
        for (const char* words : answers.Never) EXPECT_FALSE(cook.HasHeard(words)) << words;
    }
}

// The feast with its gift, closed at each moment in which the disk has something new.
TEST(TwoTowns, AFeastIsWholeWheneverTheGameEnds) {
    constexpr Moment Feast = Meadow[3];
    // A second device whose folder holds the copies. It must outlive the first Traveller, because
    // the copies are opened after he is gone.
    FakeDevice safe;
    std::map<std::string, size_t> cuts;  // folders, and how much had been told
    int points = 0;
    size_t clothes = 0;
    {
        Traveller cook;
        points = cook.Told->Score;
        clothes = Profile<ClosetProfile>()->OwnedClothes.size();
        ASSERT_TRUE(cook.Meet(Feast));
        std::string last;
        for (int i = 0; i < 2500 && cook.Stories->InDialogue(); ++i) {
            cook.Touch({});
            cook.Pass(0.12);
            // The save is forced at every step, so the folder agrees with the values compared
            // below before it is copied.
            GameSave::StoreCacheFile(true);
            std::string disk = std::to_string(cook.Told->Score) + " " +
                               std::to_string(Profile<ClosetProfile>()->OwnedClothes.size()) + " " +
                               std::to_string(cook.Told->LeftDialogue) + " " +
                               std::to_string(cook.Told->Decisions.size());
            // A copy is made only when one of the four values has changed. The first step always
            // makes one, since last is still empty.
            if (std::exchange(last, disk) == disk) continue;
            const std::string cut = safe.PersistentFolder + "/" + std::to_string(cuts.size());
            std::filesystem::copy(cook.Phone.PersistentFolder, cut, std::filesystem::copy_options::recursive);
            // The number goes with the copy because the constructor of Traveller cuts the list of
            // told stories to the size it is given.
            cuts[cut] = cook.Told->CompletedDialogues.size();
        }
    }
    EXPECT_GE(cuts.size(), 3u) << "begun, answered, given";
    for (const auto& [cut, told] : cuts) {
        SCOPED_TRACE(cut);
        Traveller later(told, cut);
        // A LeftDialogue other than 0 means that the story was broken off. Entering the city has
        // to take it up again, although it was a won level that began it.
        if (later.Told->LeftDialogue != 0) {
            ASSERT_TRUE(later.Meet({Feast.Story, 0, EnterCityScene}));
            later.Listen(0);
        }
        // The sum is the same for every copy: 50 points and one piece of clothing, whether they
        // were given before the cut or after it. Anything more would be a gift given twice.
        EXPECT_EQ(later.Told->Score, points + 50);
        EXPECT_EQ(Profile<ClosetProfile>()->OwnedClothes.size(), clothes + 1);
        EXPECT_FALSE(later.Meet(Feast));
    }
}

}  // namespace
}  // namespace Game
