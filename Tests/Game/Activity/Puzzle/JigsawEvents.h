// The jigsaw quest as the game's own server announces it.
#pragma once

#include <algorithm>

#include "Engine/Data/Records.h"
#include "Game/Activity/Puzzle/PuzzleActivityProfile.h"
#include "Game/Activity/Puzzle/PuzzleMessages.h"
#include "Game/Common/Message/MessageManager.h"
#include "Game/Common/Persistence/GameSave.h"
#include "Game/Common/TimeCore/TimeKit.h"
#include "Game/DailyTasks/DailyTaskType.h"
#include "Game/Server/DataModels/InGameEvent.h"

namespace Game {

// Box n brings 10 to the power of n-1 gems.
inline PuzzleConfig SevenTins(const char* photo = "evening") {
    PuzzleConfig config{.EventType = photo};
    // Boxes are numbered from 1 but sent with an index from 0. As each brings ten times the one
    // before, the digits of a sum tell which were paid and how often: 11000 is boxes 4 and 5, once
    // each.
    for (int i = 0, gems = 1; i < PuzzleActivityProfile::BoxCount; ++i, gems *= 10)
        config.PuzzleChests.push_back({{{1100100, gems}}, i});
    return config;
}

// What the tins have brought once the first pieces lie on the table.
inline int64_t GemsOfTins(int pieces) {
    int64_t gems = 0, inTin = 1;
    // Pieces are taken to lie in order from 1, so a box is full once its highest piece lies. For 0
    // or less no box is full and the sum is 0.
    for (int box = 1; box <= PuzzleActivityProfile::BoxCount; ++box, inTin *= 10)
        if (std::ranges::max(PuzzleActivityProfile::PiecesOfBox(box)) <= pieces) gems += inTin;
    return gems;
}

// Takes the contents as text, so that a test can send unreadable ones too. The same id continues
// the running quest; a new id starts another.
inline void AnnounceJigsaw(const std::string& config, int id = 1, double hours = 7 * 24) {
    const int64_t now = TimeKit::GetServerUnixTime();
    const InGameEvent event{"general_jigsaw_quest",
                            "general_jigsaw_quest",
                            id,
                            now - 60,
                            now + static_cast<int64_t>(hours * 3600),
                            Json::Parse(config),
                            {}};
    Profile<PuzzleActivityProfile>()->OnServerDataFetched(&event);
}
inline void AnnounceJigsaw(const PuzzleConfig& config, int id = 1, double hours = 7 * 24) {
    AnnounceJigsaw(ToJsonText(config, FieldNames::Wire), id, hours);
}

// Goes through the message that the game itself sends, so the profile decides which tasks it
// concerns.
inline void CountForJigsaw(PuzzleTaskType type, int count = 1) {
    Messages().DispatchMessage(MessageKey::Puzzle_CheckTasks, type, count, SetValueMethod::Add);
}

// Does all that a piece asks for.
inline PuzzleTaskRef FinishPiece(int piece) {
    const PuzzleTaskRef task = Profile<PuzzleActivityProfile>()->GetTaskByIndex(piece);
    // 1000 is more than the tests' tasks want. It is set past the profile, which doesn't notice;
    // the message with a count of 0 then adds nothing but makes it look at the task again.
    for (TaskItem& item : task->TaskItems) item.Progress = 1000;
    CountForJigsaw(task->TaskItems.front().TaskType, 0);
    return task;
}

}  // namespace Game
