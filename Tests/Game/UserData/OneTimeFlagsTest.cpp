/*
 * Checks two stores of lasting facts: flags that are set once and read back after a restart, and
 * state records that are created on first request and merely found afterwards.
 */
#include "Game/UserData/FirstProfile.h"
#include "Game/UserData/PersistentStateProfile.h"
#include "Tests/Game/SaveWorld.h"

namespace Game {
namespace {

using OneTimeFlags = SaveWorld;

TEST_F(OneTimeFlags, AFlagIsKeptOnceAndSurvivesARestart) {
    Start();
    Profile<FirstProfile>()->SetFirstFinishedStatus(FirstType::FirstEnterGame);
    Profile<FirstProfile>()->SetFirstFinishedStatus(FirstType::FirstEnterGame);
    Profile<FirstProfile>()->SetFirstFinishedStatus(FirstType::FirstPurchase);
    Profile<FirstProfile>()->SetFirstFinishedStatus(FirstType::FirstPurchase, false);
    // Start loads what was stored, so the flags must be written out first.
    GameSave::StoreCacheFile();
    Start();
    // Setting a flag twice adds one entry, and setting it to false takes its entry out again.
    EXPECT_EQ(Profile<FirstProfile>()->Entries, std::vector<int>{1});
    EXPECT_TRUE(Profile<FirstProfile>()->CheckFirstFinishedStatus(FirstType::FirstEnterGame));
    EXPECT_FALSE(Profile<FirstProfile>()->CheckFirstFinishedStatus(FirstType::FirstPurchase));
}

TEST_F(OneTimeFlags, AStateKeepsTheTimeThatItWasMadeWith) {
    auto states = Profile<PersistentStateProfile>();
    EXPECT_FALSE(states->QueryStateEntityById(5));
    auto state = states->FindOrCreateFileById(5, 100);
    states->FindOrCreateFileById(6);
    // The second call finds the record of id 5, so its 200 is ignored and the time stays 100.
    EXPECT_EQ(states->FindOrCreateFileById(5, 200), state);
    EXPECT_EQ(state->RecordTime, 100);
}

}  // namespace
}  // namespace Game
