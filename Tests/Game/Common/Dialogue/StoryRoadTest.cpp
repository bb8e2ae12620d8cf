// The stories from Meadow Town to the last page, lived through in their order: what is answered in one is heard in
// another, and whoever closes the game in the middle loses nothing and is told nothing twice.
#include <gtest/gtest.h>

#include <climits>
#include <filesystem>
#include <map>
#include <set>

#include "Game/Common/Dialogue/DialogueConfig.h"
#include "Game/Common/Dialogue/DialogueProfile.h"
#include "Game/DressUp/Model/ClosetProfile.h"
#include "Game/Restaurant/Model/LevelConfig.h"
#include "Game/Restaurant/Model/RestaurantProfile.h"
#include "Game/WorldMap/CityConfig.h"
#include "Tests/Game/Common/Dialogue/StoryViewer.h"

namespace Game {
namespace {

using enum TriggerDialogueType;

// One story with the event that should start it. Level is passed on only for the two level events;
// entering the town has none.
struct Moment {
    int Story, Level;  // 0: no level, the town itself
    TriggerDialogueType When;
};
// The order within these arrays is the order in which Travel lives them, and other tests pick
// single moments by index, such as Meadow[3] or Island[6], so an inserted row shifts those too.
constexpr Moment Meadow[] = {
    {3700021, 21006010, GameWinWindowClose}, {3700022, 21007001, OnClickLevelBtn},
    {3700023, 21007012, GameWinWindowClose}, {3700024, 21008008, GameWinWindowClose},
    {3700013, 21008012, GameWinWindowClose},
};
constexpr Moment Mountain[] = {
    {3700015, 0, EnterCityScene},
    {3700031, 0, EnterCityScene},
    {3700032, 21009005, GameWinWindowClose},
    {3700033, 21010001, OnClickLevelBtn},
    {3700034, 21010012, GameWinWindowClose},
    {3700035, 21011001, OnClickLevelBtn},
    {3700036, 21011008, GameWinWindowClose},
    {3700037, 21011012, GameWinWindowClose},
};
constexpr Moment Desert[] = {
    {3700041, 0, EnterCityScene},
    {3700042, 21012005, GameWinWindowClose},
    {3700043, 21013001, OnClickLevelBtn},
    {3700044, 21013012, GameWinWindowClose},
    {3700045, 21014001, OnClickLevelBtn},
    {3700046, 21014008, GameWinWindowClose},
    {3700047, 21014012, GameWinWindowClose},
};
constexpr Moment Island[] = {
    {3700051, 0, EnterCityScene},
    {3700052, 21015012, GameWinWindowClose},
    {3700053, 21016001, OnClickLevelBtn},
    {3700054, 21016005, GameWinWindowClose},
    {3700055, 21016012, GameWinWindowClose},
    {3700056, 21017005, GameWinWindowClose},
    {3700057, 21017012, GameWinWindowClose},
};

class Traveller : public StoryViewer {
public:
    // Who has been told so many stories. The world itself begins with all of them seen.
    explicit Traveller(size_t told = 0, const std::string& saves = {}) : StoryViewer(saves) {
        // Keeps the first told entries of the list, and 0 leaves it empty. A traveller who comes
        // back from a save passes the length that the list had then. Reset follows, so that the
        // manager works with the shortened list.
        Told->CompletedDialogues.resize(told);
        Stories->Reset();
    }

    // Reports the event and returns whether a story began. It is no mere question: on success the
    // dialogue is running and has to be listened to before the next moment.
    bool Meet(const Moment& moment) {
        switch (moment.When) {
            case EnterCityScene: return Stories->CheckDialogueTrigger<EnterCityScene>();
            case OnClickLevelBtn: return Stories->CheckDialogueTrigger<OnClickLevelBtn>(moment.Level);
            default: return Stories->CheckDialogueTrigger<GameWinWindowClose>(moment.Level);
        }
    }
    void Listen(int choice) {
        // At most 2500 touches of 0.12 seconds, so 300 seconds of game time, before the story
        // counts as hanging.
        for (int i = 0; i < 2500 && Stories->InDialogue(); ++i) {
            Touch({.Choice = choice});
            Pass(0.12);
        }
        EXPECT_FALSE(Stories->InDialogue()) << Stories->DialogueId() << " never ends";
    }

    Handle<DialogueProfile> Told = Profile<DialogueProfile>();
};

void Travel(Traveller& cook, int choice) {
    // Each moment must find its story untold, start exactly that one and leave it completed. The
    // ASSERT macros leave only this lambda, so after a failure the journey goes on with the next
    // moment.
    auto live = [&](const Moment& moment) {
        SCOPED_TRACE(moment.Story);
        ASSERT_FALSE(cook.Told->IsCompleted(moment.Story)) << "too early";
        ASSERT_TRUE(cook.Meet(moment));
        ASSERT_EQ(cook.Stories->DialogueId(), moment.Story);
        cook.Listen(choice);
        EXPECT_TRUE(cook.Told->IsCompleted(moment.Story));
        // Entering the town is left out, because a second visit may rightly start the next story:
        // 3700015 and 3700031 both wait for the first steps into the same town.
        if (moment.When != EnterCityScene) EXPECT_FALSE(cook.Meet(moment)) << "told twice";
    };
    for (const Moment& moment : Meadow) live(moment);
    // Entering a town carries no id of its own, so the current city has to be set before the
    // stories of the next region.
    Profile<RestaurantProfile>()->SetCurCityId(34003);
    for (const Moment& moment : Mountain) live(moment);
    Profile<RestaurantProfile>()->SetCurCityId(34004);
    for (const Moment& moment : Desert) live(moment);
    // Same town as the desert stories: 3700048 belongs here but must stay silent until the island
    // has been lived through. It is told at the very end, after the return to 34004.
    EXPECT_FALSE(cook.Meet({0, 0, EnterCityScene})) << "before the last page nobody has heard the end";
    Profile<RestaurantProfile>()->SetCurCityId(34005);
    for (const Moment& moment : Island) live(moment);
    EXPECT_FALSE(cook.Meet({0, 0, EnterCityScene})) << "after the last page";
    Profile<RestaurantProfile>()->SetCurCityId(34004);
    live({3700048, 0, EnterCityScene});
}

TEST(StoryRoad, AnswersAreRememberedInLaterStories) {
    struct Case {
        int Choice;
        std::vector<const char*> Heard, Never;
    };
    // Heard must all have been said and Never not once. Many words stand in Heard for one answer
    // and in Never for the other, which shows that the later lines follow the choice and are not
    // simply spoken to everybody.
    const Case cases[] = {
        {0,
         {"I've reviewed my plate", "You tasted it", "Everybody has", "I've kept the warm corner", "whether my fondue",
          "So much WOOD", "Is that a sock?", "Cheese is the best glue", "The cheese from the meadow", "from your note",
          "My scales are still trembling", "tea towel sticking out", "You cooked for me", "in the blanket",
          "a button in it", "no line", "In the pocket is", "Somebody drank my tea"},
         {"yesterday's pie", "THANK YOU, HENS", "Four minutes late", "P.S.", "from your drawing", "on Thursdays",
          "curtain sticking out", "With a SNAIL", "You kept my tea warm"}},
        {1,
         {"yesterday's pie", "THANK YOU, HENS", "Four minutes late", "since when my fondue", "Sock fourteen",
          "Three, two, one", "P.S.", "The cheese from the meadow", "from your drawing",
          "for the man who carries my lamps", "He washes up on Thursdays", "curtain sticking out", "Today I stir first",
          "with the spoon from the mountain", "The dog tastes first", "the fourth sausage",
          "one dumpling. We made it again", "With a SNAIL", "You kept my tea warm"},
         {"I've reviewed my plate", "I've kept the warm corner", "So much WOOD", "Is that a sock?", "from your note",
          "tea towel sticking out", "in the blanket", "Somebody drank my tea"}},
    };
    for (const Case& answers : cases) {
        SCOPED_TRACE(answers.Choice);
        // A new traveller for each answer, so that neither decisions nor heard words carry over.
        Traveller cook;
        const int before = cook.Told->Score;
        Travel(cook, answers.Choice);
        // The road has 5 + 8 + 7 + 7 stories and 3700048, 28 in all: twenty give 30 points and
        // eight give 50, which makes 1000 whichever answer is chosen.
        EXPECT_EQ(cook.Told->Score - before, 20 * 30 + 8 * 50);
        for (const char* words : answers.Heard) EXPECT_TRUE(cook.HasHeard(words)) << words;
        for (const char* words : answers.Never) EXPECT_FALSE(cook.HasHeard(words)) << words;
    }
}

TEST(StoryRoad, TheLongPriceIsPaidWithWhatReallyHappened) {
    Traveller cook;
    // The decisions are written in directly instead of being made in earlier stories, so this one
    // story can be tested alone. Each value has to come back in its words, as "boat" does in
    // "became a boat".
    cook.Told->Decisions = {
        {"$$window", "true"}, {"$$contract", "boat"}, {"$$dough", "story"}, {"$$word", "kind"}, {"$$price", "dragon"}};
    ASSERT_TRUE(cook.Meet(Desert[5]));
    cook.Listen(0);
    for (const char* words :
         {"I opened a window", "became a boat", "I told a dough a story", "made it kinder", "Thursdays"})
        EXPECT_TRUE(cook.HasHeard(words)) << words;
}

// From the first morning to the last page, level by level. In each story he closes the game once, after so many lines,
// or already over the result that would have told it; then he comes back through the town.
class Journey {
public:
    Journey(int choice, int closesAfter) : _choice(choice), _closesAfter(closesAfter) {}

    // Goes through all levels in the order of the table and returns the ids of the stories in the
    // order in which they were finished.
    std::vector<int> Make() {
        Live([this] { return _cook->Stories->CheckDialogueTrigger<BeginCGEnd>(); });
        // The ids are copied first, because closing the game in the loop replaces the whole world,
        // and the table with it.
        std::vector<int> levels;
        for (const LevelEntry& level : Config<LevelConfig>().AllEntries()) levels.push_back(level.Id);
        for (int level : levels) {
            Profile<RestaurantProfile>()->SetCurCityId(Config<LevelConfig>().GetCityId(level));
            VisitTown();
            Live([this, level] { return _cook->Stories->CheckDialogueTrigger<OnClickLevelBtn>(level); });
            Profile<RestaurantProfile>()->SetLastLevelId(level);
            // The win is recorded before its story is asked for, so a game closed right here
            // already has the level as passed.
            Profile<RestaurantProfile>()->UpdatePassedLevel(level, 1, 1, 1);
            Profile<RestaurantProfile>()->SetGameResult(true);
            // Only asks whether a story is due, without starting it, and closes the game over the
            // result. The story then has to be told by the town after the return.
            if (_closesAfter == 0 &&
                _cook->Stories->CheckDialogueIsNotComplete(GameWinWindowClose, std::to_string(level)))
                CloseAndReturn();
            else
                Live([this, level] { return _cook->Stories->CheckDialogueTrigger<GameWinWindowClose>(level); });
        }
        VisitTown();
        return _told;
    }

private:
    void VisitTown() {
        // Entering is repeated until it tells nothing more, since several stories can wait for the
        // same town.
        while (Live([this] { return _cook->Stories->CheckDialogueTrigger<EnterCityScene>(); })) {
        }
        Live([this] { return _cook->Stories->CheckDialogueTrigger<PassLevelEnterCityScene>(); });
        const int won = Profile<RestaurantProfile>()->LevelId;
        if (won >= 21001005) Live([this] { return _cook->Stories->CheckDialogueTrigger<EnterDressUpScene>(); });
        if (won >= 21002003)
            Live([this] {  // a system opens only once
                // The exchange returns the old value and sets the flag, so the event is sent at
                // the first call and not again. The flag belongs to the journey and therefore
                // outlasts each closing of the game.
                return !std::exchange(_hasClients, true) &&
                       _cook->Stories->CheckDialogueTrigger<CustomCondition>("DressUpTaskUnlock");
            });
    }

    // Tells the story that the moment starts and returns whether there was one. If it is broken
    // off on the way, the game is closed and reopened, and the moment is tried once more.
    bool Live(const std::function<bool()>& moment) {
        if (!moment()) return false;
        const int story = _cook->Stories->DialogueId();
        const int end = _closesAfter > 0 && _closed.insert(story).second ? _cook->Lines + _closesAfter : INT_MAX;
        for (int i = 0; i < 2500 && _cook->Stories->InDialogue() && _cook->Lines < end; ++i) {
            _cook->Touch({.Choice = _choice});
            _cook->Pass(0.12);
        }
        // Entered only when finished, so a broken-off telling leaves no trace in the result. A
        // story shorter than the limit ends here as well.
        if (!_cook->Stories->InDialogue()) {
            _told.push_back(story);
            return true;
        }
        // Without a line limit, only running out of rounds leads here.
        if (end == INT_MAX) throw std::runtime_error(std::to_string(story) + " never ends");
        CloseAndReturn();
        // If the town has already told the rest, this starts nothing; otherwise the story gets its
        // second chance here, now without a limit.
        Live(moment);
        return true;
    }

    void CloseAndReturn() {
        // The save is written, copied to a folder that outlives the traveller and only then
        // reopened. Each closing gets a numbered folder of its own, so no copy meets files of an
        // earlier one.
        GameSave::StoreCacheFile(true);
        const std::string saves = _safe.PersistentFolder + "/" + std::to_string(++_visits);
        std::filesystem::copy(_cook->Phone.PersistentFolder, saves, std::filesystem::copy_options::recursive);
        const size_t told = _cook->Told->CompletedDialogues.size();
        // The old world has to be gone before the next one is built; the assignment alone would
        // have both alive for a moment.
        _cook.reset();
        _cook = std::make_unique<Traveller>(told, saves);
        VisitTown();
    }

    int _choice, _closesAfter, _visits = 0;
    bool _hasClients = false;
    // Declared before the traveller and so destroyed after him, which keeps the copied saves for
    // as long as he may need them.
    FakeDevice _safe;
    std::unique_ptr<Traveller> _cook = std::make_unique<Traveller>();
    std::set<int> _closed;
    std::vector<int> _told;
};

TEST(StoryRoad, EveryStoryIsToldOnceAndInItsOrderHoweverOftenTheGameEnds) {
    // The first journey answers 0 and closes over the results, the second answers 1 and closes
    // after three lines of each story.
    for (auto [choice, closesAfter] : {std::pair{0, 0}, {1, 3}}) {
        SCOPED_TRACE(closesAfter);
        std::vector<int> told = Journey(choice, closesAfter).Make();
        std::vector<int> expected;
        {
            // The journey has taken its world with it, so the tables are read in a new one, which
            // ends with this block. The expected order is that of the cities and, within each,
            // that of its recaps.
            Traveller reader;
            for (const CityEntry& city : Config<CityConfig>().AllEntries())
                for (const DialogueEntry* story : Config<DialogueConfig>().QueryRecapsDialogueByCityId(city.Id))
                    if (story->Id != 3700048) expected.push_back(story->Id);  // waits in a town that he has left
        }
        EXPECT_EQ(told, expected);
    }
}

// Closed at each moment in which the disk has something new.
void ExpectWholeWheneverTheGameEnds(const Moment& story, size_t gifts) {
    // Outlives the traveller below, whose folder is copied into it at each change.
    FakeDevice safe;
    std::map<std::string, size_t> cuts;  // folders, and how much had been told
    int points = 0;
    size_t clothes = 0;
    {
        Traveller cook;
        points = cook.Told->Score;
        clothes = Profile<ClosetProfile>()->OwnedClothes.size();
        ASSERT_TRUE(cook.Meet(story));
        std::string last;
        for (int i = 0; i < 2500 && cook.Stories->InDialogue(); ++i) {
            cook.Touch({});
            cook.Pass(0.12);
            // Saves after each touch, so that the copy holds the state which is summed up next.
            GameSave::StoreCacheFile(true);
            std::string disk =
                std::to_string(cook.Told->Score) + " " + std::to_string(Profile<ClosetProfile>()->OwnedClothes.size()) +
                " " + std::to_string(cook.Told->LeftDialogue) + " " + std::to_string(cook.Told->Decisions.size());
            // The exchange keeps the new summary and returns the one before, so rounds that
            // changed nothing make no copy. The first round always makes one, as the text starts
            // out empty.
            if (std::exchange(last, disk) == disk) continue;
            const std::string cut = safe.PersistentFolder + "/" + std::to_string(cuts.size());
            std::filesystem::copy(cook.Phone.PersistentFolder, cut, std::filesystem::copy_options::recursive);
            // The number of told stories is noted with the folder, because the later traveller
            // needs it to cut his list to the same length.
            cuts[cut] = cook.Told->CompletedDialogues.size();
        }
    }
    EXPECT_GE(cuts.size(), 3u) << "begun, answered, given";
    for (const auto& [cut, told] : cuts) {
        SCOPED_TRACE(cut);
        Traveller later(told, cut);
        // Zero means that nothing was left open at this cut; otherwise the town must take the
        // story up again.
        if (later.Told->LeftDialogue != 0) {
            ASSERT_TRUE(later.Meet({story.Story, 0, EnterCityScene}));
            later.Listen(0);
        }
        // From each cut the sums must be the same: 50 points and the gifts exactly once, neither
        // lost by the closing nor given again by the second telling.
        EXPECT_EQ(later.Told->Score, points + 50);
        EXPECT_EQ(Profile<ClosetProfile>()->OwnedClothes.size(), clothes + gifts);
        EXPECT_FALSE(later.Meet(story));
    }
}
TEST(StoryRoad, AFeastIsWholeWheneverTheGameEnds) {
    ExpectWholeWheneverTheGameEnds(Meadow[3], 1);
}
TEST(StoryRoad, TheLastPageIsWholeWheneverTheGameEnds) {
    ExpectWholeWheneverTheGameEnds(Island[6], 1);
}

}  // namespace
}  // namespace Game
