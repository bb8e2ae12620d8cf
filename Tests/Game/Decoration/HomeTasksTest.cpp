/*
 * Checks the rules of decoration tasks against small config tables written here, without loading a
 * scene. A task is first completed, step by step, and then finished, which takes its reward and
 * may bring the next group; gifts of a room and the unlocking of the next one stand between the
 * groups. Both profiles share the state of the running save, so the order of calls within a test
 * matters. Further tests cover furniture skins, a second home and saving.
 */
#include "Game/Decoration/DecorationConfig.h"
#include "Game/Decoration/DecorationItemBase.h"
#include "Game/Decoration/DecorationMessages.h"
#include "Game/Decoration/DecorationProfile.h"
#include "Game/Decoration/DecorationTaskConfig.h"
#include "Game/Decoration/DecorationTaskProfile.h"
#include "Game/Restaurant/Model/RestaurantProfile.h"
#include "Game/UserData/CurrencyConfig.h"
#include "Game/UserData/CurrencyProfile.h"
#include "Tests/Game/SaveWorld.h"

namespace Game {
namespace {

// Two rooms: rubbish and a floor, then wall and sofa, then the door to the second room with its bed.
class HomeTasks : public SaveWorld {
protected:
    // These ids match the rows of the tables below. A test that brings its own task table reuses
    // them, so there they may belong to another group.
    static constexpr int Rubbish = 19010011, Floor = 19010021, Sofa = 19010022, Door = 19020011, Bed = 19020021;
    static constexpr int Room1 = 20001, Room2 = 20002;

    // The save is started first and the tables are put in afterwards. A line beginning with each
    // gives values to the rows after it, and a row can override them: 150201001 belongs to city
    // 34002 although its table starts with 34001.
    HomeTasks() {
        Start();
        Use<CurrencyConfig>("1100200 Type=DecorateCoin");
        Use<DecorationConfig>(R"(
            each CityId=34001 AllowPress=yes Skins=0,10,20
            150101001 RoomId=20001
            150101002 RoomId=20001 DefDisplay=yes
            150101003 RoomId=20001
            150102001 RoomId=20002
            150201001 RoomId=20004 CityId=34002)");
        Use<DecorationTaskStageRewardConfig>(R"(
            each CityId=34001
            20001 Stages=1:1700001,2:1700002
            20002 Stages=1:1700003
            20005 Stages=1:1700004 CityId=34002)");
        Use<DecorationTaskConfig>(R"(
            each CityId=34001 RoomId=20001 Stars=2
            19010011 Group=1 NextGroup=2 Type=Remove Param=150101001
            19010021 Group=2 NextGroup=3 Type=Repair Param=150101002,150101003
            19010022 Group=2 NextGroup=3 Type=Unlock Param=150101003 UnlockLv=21001004
            each CityId=34001 RoomId=20002 Stars=5
            19020011 Group=3 NextGroup=4 Type=UnlockRoom
            19020021 Group=4 Type=Unlock Param=150102001
            each CityId=34002 RoomId=20005
            19040011 Group=1 Type=UnlockRoom)");
    }
    // Fetched anew each time, since a test may call Start() again and must then see the profile of
    // the new run.
    Handle<DecorationTaskProfile> Tasks() { return Profile<DecorationTaskProfile>(); }
    // Not a mere look: asking for the current entry also sets up the first tasks in a fresh save,
    // so some tests call this and ignore the result.
    std::vector<int> Waiting() {
        std::vector<int> ids;
        for (const TaskRef& task : Tasks()->CurDecTaskEntry().GetActivatedTasks()) ids.push_back(task->Id);
        return ids;
    }
    // What the story does between completing the door's task and finishing it: the current room
    // moves on, then the second room is unlocked.
    void GoThroughTheDoor() {
        Tasks()->UpgradeCurrentRoom(Room2);
        Profile<DecorationProfile>()->TryUnlockRoom(Room2);
    }
    // Takes one step only, so it fits tasks with a single Param. The floor of the usual table has
    // two and would stay incomplete.
    void Do(int task) {
        Tasks()->CompletedTask(task);
        if (task == Door) GoThroughTheDoor();
        Tasks()->FinishedTask(task);
    }
    using Ids = std::vector<int>;
};

TEST_F(HomeTasks, LeadFromGroupToGroupAndThroughAllGiftsToTheNextRoom) {
    EXPECT_EQ(Waiting(), Ids{Rubbish});
    EXPECT_EQ(Tasks()->CompletedTask(Rubbish)->Id, Floor) << "what follows is announced";
    // True here because a new group follows. Further down the answer is false although the reward
    // was taken, as nothing new could start yet.
    EXPECT_TRUE(Tasks()->FinishedTask(Rubbish));
    EXPECT_EQ(Waiting(), (Ids{Sofa, Floor}));

    // Param names two pieces of furniture, 150101002 and 150101003, and each call does one of
    // them.
    Tasks()->CompletedTask(Floor);
    EXPECT_FALSE(Tasks()->CheckIsCompleted(Floor)) << "one of two steps";
    Tasks()->CompletedTask(Floor);
    EXPECT_TRUE(Tasks()->CheckIsCompleted(Floor));
    EXPECT_EQ(Waiting(), (Ids{Sofa, Floor})) << "those with a reward come last";
    EXPECT_FALSE(Tasks()->FinishedTask(Floor)) << "the sofa is missing";
    Tasks()->CompletedTask(Sofa);
    EXPECT_FALSE(Tasks()->FinishedTask(Sofa)) << "the door waits for the gifts";
    Tasks()->CheckActivatedTask();
    EXPECT_EQ(Waiting(), Ids{});
    EXPECT_EQ(Tasks()->GetFinishedTaskCountByRoom(Room1), 3);
    EXPECT_TRUE(Tasks()->CheckAutoOpenTaskWindow()) << "the gifts wait";

    Tasks()->GetGift(Room1, 1700001);
    // The room has two gifts, so one of them is not enough to open the way.
    EXPECT_FALSE(Tasks()->CheckHasReceivedAllRewardOnRoom(Room1));
    Tasks()->GetGift(Room1, 1700002);
    EXPECT_TRUE(Tasks()->CheckHasReceivedAllRewardOnRoom(Room1));
    EXPECT_FALSE(Tasks()->CheckAutoOpenTaskWindow());
    // Taking the last gift does not bring the door by itself; the tasks have to be checked once
    // more.
    Tasks()->CheckActivatedTask();
    EXPECT_EQ(Waiting(), Ids{Door});
    EXPECT_EQ(Tasks()->GetNeedShowEntry()->Id, Room2);

    Tasks()->CompletedTask(Door);
    GoThroughTheDoor();
    EXPECT_TRUE(Tasks()->FinishedTask(Door));
    EXPECT_EQ(Waiting(), Ids{Bed});
    Tasks()->CompletedTask(Bed);
    // The bed's group has no NextGroup, so nothing follows and the list stays empty.
    EXPECT_FALSE(Tasks()->FinishedTask(Bed));
    EXPECT_EQ(Waiting(), Ids{});
}

TEST_F(HomeTasks, GoOnInTheNextRoomWhenAllGiftsWereTakenBefore) {
    Tasks()->DebugFinishedTask(34001, Room1, Floor);
    Tasks()->AddTask(*Config<DecorationTaskConfig>().QueryById(Sofa));
    // The gifts are taken while the sofa is still open. The check after them must not let the door
    // in early, and finishing the sofa must then bring it without another check.
    for (int gift : {1700001, 1700002}) Tasks()->GetGift(Room1, gift);
    Tasks()->CheckActivatedTask();
    EXPECT_EQ(Waiting(), Ids{Sofa});
    Tasks()->CompletedTask(Sofa);
    Tasks()->FinishedTask(Sofa);
    EXPECT_EQ(Waiting(), Ids{Door});

    Tasks()->Reset();
    Tasks()->CheckActivatedTask();
    EXPECT_EQ(Waiting(), Ids{Rubbish}) << "there is a way on after the tutorial's reset, too";
}

TEST_F(HomeTasks, OfOneGroupMayLieInSeveralRooms) {
    // Replaces the usual task table. The bed is in group 2 but lies in the second room, so groups
    // 3 and 4 pass before it can appear.
    Use<DecorationTaskConfig>(R"(
        each CityId=34001 Type=Unlock
        19010011 RoomId=20001 Group=1 NextGroup=2 Param=150101001
        19010021 RoomId=20001 Group=2 NextGroup=3 Param=150101002
        19020021 RoomId=20002 Group=2 NextGroup=3 Param=150102001
        19010022 RoomId=20001 Group=3 NextGroup=4 Param=150101003
        19020011 RoomId=20002 Group=4 Type=UnlockRoom)");
    Waiting();
    Do(Rubbish);
    EXPECT_EQ(Waiting(), Ids{Floor}) << "the bed's room is closed";
    Do(Floor);
    EXPECT_EQ(Waiting(), Ids{Sofa});
    Do(Sofa);
    for (int gift : {1700001, 1700002}) Tasks()->GetGift(Room1, gift);
    Tasks()->CheckActivatedTask();
    EXPECT_EQ(Waiting(), Ids{Door});
    Do(Door);
    EXPECT_EQ(Waiting(), Ids{Bed}) << "it has not been forgotten";
}

TEST_F(HomeTasks, CallThePlayerWhenOneCanBeDoneOrPaysOut) {
    EXPECT_FALSE(Tasks()->CheckIsNeedShowRedPoint());
    // Exactly the 2 stars that the first task costs; with an empty purse there was no red point.
    Profile<CurrencyProfile>()->AddCurrencyNumById(CurrencyConfig::DecorateCoin, 2);
    EXPECT_TRUE(Tasks()->CheckIsNeedShowRedPoint()) << "before the first visit";
    Waiting();
    EXPECT_TRUE(Tasks()->CheckIsNeedShowRedPoint());
    Tasks()->CompletedTask(Rubbish);
    // A completed task whose reward is waiting opens the window by itself but shows no red point.
    EXPECT_FALSE(Tasks()->CheckIsNeedShowRedPoint());
    EXPECT_TRUE(Tasks()->CheckAutoOpenTaskWindow());
    Tasks()->FinishedTask(Rubbish);
    Tasks()->CompletedTask(Floor);
    Tasks()->CompletedTask(Floor);
    Tasks()->FinishedTask(Floor);
    Tasks()->GetGift(Room1, 1700001);
    EXPECT_FALSE(Tasks()->CheckAutoOpenTaskWindow()) << "the sofa needs a higher level";
    // Reaching exactly the UnlockLv of the sofa is enough.
    Profile<RestaurantProfile>()->LevelId = 21001004;
    EXPECT_TRUE(Tasks()->CheckAutoOpenTaskWindow());
}

TEST_F(HomeTasks, WhatIsNotToBeDoneChangesNothing) {
    Waiting();
    // The task has one step, so the second call must not raise the progress to 2.
    for (int i = 0; i < 2; ++i) Tasks()->CompletedTask(Rubbish);
    EXPECT_EQ(Tasks()->GetActivatedTasksEntry(Rubbish)->Progress, 1);
    // The bed is not active yet: completing it gives null and finishing it gives false, and
    // neither throws.
    EXPECT_EQ(Tasks()->CompletedTask(Bed), nullptr);
    EXPECT_FALSE(Tasks()->FinishedTask(Bed));
    Tasks()->GetGift(Room1, 1700001);
    Tasks()->GetGift(Room1, 1700001);
    EXPECT_EQ(Tasks()->CurDecTaskEntry().RoomsData[0].ReceivedReward.size(), 1u);
    Tasks()->FinishedTask(Rubbish);
    // Adding a task that is already finished must be ignored, or the rubbish would be back in the
    // list.
    Tasks()->AddTask(*Config<DecorationTaskConfig>().QueryById(Rubbish));
    EXPECT_EQ(Waiting(), (Ids{Sofa, Floor})) << "a story that is seen again brings no task back";
}

TEST_F(HomeTasks, OfAnotherHomeLeaveThisOneAlone) {
    // Each home has its own entry with its own current room. The other home's comes first in the
    // list here, because nothing has asked for the current one before.
    Tasks()->DebugFinishedTask(34002, 20005, 0);
    EXPECT_EQ(Tasks()->CityDecorationTasks[0]->CurRoom, 20005);
    EXPECT_EQ(Tasks()->CurDecTaskEntry().CurRoom, Room1);
    EXPECT_EQ(Waiting(), Ids{Rubbish});
}

TEST_F(HomeTasks, SomeFurnitureChangesWithEachOfItsTasks) {
    auto piece = SceneObject::Create("Basket")->Add<DecorationItemBase>();
    EXPECT_EQ(piece->GetAnimSuffix(), "");
    // Without this list the suffix is empty. With it the number is one more than the tasks
    // completed: none gives _1, one gives _2 and both give _3.
    piece->SkinWithTask = {Rubbish, Sofa};
    Waiting();
    EXPECT_EQ(piece->GetAnimSuffix(), "_1");
    Tasks()->CompletedTask(Rubbish);
    EXPECT_EQ(piece->GetAnimSuffix(), "_2") << "before its reward is taken";
    Tasks()->FinishedTask(Rubbish);
    EXPECT_EQ(piece->GetAnimSuffix(), "_2");
    Tasks()->CompletedTask(Sofa);
    EXPECT_EQ(piece->GetAnimSuffix(), "_3");
    piece->GetObject().DestroyNow();
}

TEST_F(HomeTasks, FurnitureRemembersWhatItHasWorn) {
    constexpr int Piece = 150101002;
    // Counting starts before the first change, so that no message is missed.
    auto told = Count(MessageKey::Decoration_GetSkin);
    Handle<DecorationProfile> home = Profile<DecorationProfile>();
    EXPECT_FALSE(home->CheckHasSkin(Piece, 0));
    for (int skin : {0, 2, 2, SkinIndex::BrokenByStory}) home->UpdateDecorationItem(Piece, skin, true);
    // Skin 2 is put on twice but listed once, and the four updates send three messages in all.
    EXPECT_EQ(home->GetDecorationItemById(Piece)->SkinList, (Ids{-1, 0, 2, 20}));
    EXPECT_EQ(*told, 3);

    EXPECT_EQ(home->GetMaxUnlockedRoom(), Room1);
    EXPECT_TRUE(home->CheckRoomUnlock(Room1));
    EXPECT_FALSE(home->CheckRoomUnlock(Room2));
    home->TryUnlockRoom(Room2);
    EXPECT_EQ(home->GetMaxUnlockedRoom(), Room2);
    home->ResetProfile();
    EXPECT_FALSE(home->GetDecorationItemById(Piece));
    // Resetting forgets the furniture but not the rooms that were unlocked.
    EXPECT_TRUE(home->CheckRoomUnlock(Room2));
}

TEST_F(HomeTasks, AreKeptWithTheSave) {
    // Called for its effect, as the first tasks must be set up before one can be completed.
    Tasks()->CurDecTaskEntry();
    Tasks()->CompletedTask(Rubbish);
    Tasks()->GetGift(Room1, 1700001);
    Profile<DecorationProfile>()->UpdateDecorationItem(150101002, 2, true);
    Store().SaveFile();
    // Starting again after the file is written makes the checks below read what was stored and not
    // what was still in memory.
    Start();
    EXPECT_TRUE(Tasks()->CheckIsCompleted(Rubbish));
    EXPECT_TRUE(Tasks()->IsReceived(Room1, 1700001));
    EXPECT_TRUE(Profile<DecorationProfile>()->CheckHasSkin(150101002, 2));
}

}  // namespace
}  // namespace Game
