// The stories that the player has seen, and what he has earned and decided in them.
#pragma once

#include <map>
#include <string>
#include <vector>

#include "Game/Common/Dialogue/Stories.h"
#include "Game/Common/Persistence/PersistentScriptableObject.h"

namespace Game {

class DialogueProfile : public PersistentScriptableObject {
public:
    int Score = 0;
    int DisplayScore = 0;  // how much of it the player has been shown
    std::vector<int> CompletedDialogues;
    std::vector<int> NeedSaveToFileDialogueId{Stories::TheKey};  // these reach the disk at once
    std::vector<int> GiftDialogues;                              // whose gift is chosen, though they may not be over
    int LeftDialogue = 0;                                        // counts as seen, but the game ended before it did
    std::map<std::string, std::string> Decisions;                // what later stories remember: "$$contract" is "boat"

    bool IsCompleted(int id) const;
    void Completed(int id);
    void SetLeft(int id);  // 0: none
    bool HasGiftOf(int id) const;
    void SetGift(int id);
    void AddScore(int addScore);
    void SetDisplayScore(int score);
    void DebugSetScore(int score);
    void Decide(const std::string& name, const std::string& value);

    CLASS(DialogueProfile, PersistentScriptableObject, Score, DisplayScore, CompletedDialogues,
          NeedSaveToFileDialogueId, GiftDialogues, LeftDialogue, Decisions)
};

}  // namespace Game
