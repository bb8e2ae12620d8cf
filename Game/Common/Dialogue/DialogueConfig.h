// The stories: where each is written, when it begins and where it is found again afterwards.
#pragma once

#include <string>
#include <vector>

#include "Game/Common/DataConfiguration/DataCollection.h"
#include "Game/Common/Dialogue/TriggerDialogueType.h"

namespace Game {

// How a condition begins; numbers follow it: "PassLevel_21001008", "CurrencyEnough_1100100_500".
struct DialogueConditionType {
    static constexpr const char *IncompleteForcedGuide = "IncompleteForcedGuide", *PassLevel = "PassLevel",
                                *CompletedDecorationTask = "CompletedDecorationTask",
                                *IncompleteDialogue = "IncompleteDialogue", *CompletedDialogue = "CompletedDialogue",
                                *CurrencyEnough = "CurrencyEnough";
};

struct DialogueEntry : DataEntry {
    int Flag = 0;  // -1: never begins by itself
    TriggerDialogueType Trigger{};
    std::vector<std::string> TriggerParams, Conditions;
    std::string ScriptProjectFileName;  // its scenes' folder
    std::string FileNode;               // the scene with which it begins
    std::string ThemeNameId;            // of the style that the try-on window asks for
    bool AllowRecaps = false;           // the player may see it again
    std::string RecapsFileNode;         // begins here then; empty: as always
    std::string RecapsTitle;
    int CityId = 0, RestaurantId = 0, DisplayOrder = 0;  // where it stands among the others
    int TriggerLevelId = 0;                              // from this level on it is listed, seen or not

    bool IsActive() const { return Flag != -1; }

    CLASS(DialogueEntry, DataEntry, Flag, Trigger, TriggerParams, Conditions, ScriptProjectFileName, FileNode,
          ThemeNameId, AllowRecaps, RecapsFileNode, RecapsTitle, CityId, RestaurantId, DisplayOrder, TriggerLevelId)
};

class DialogueConfig : public DataCollection<DialogueEntry> {
public:
    const DialogueEntry* QueryByFileNode(const std::string& fileNode) const;
    std::vector<const DialogueEntry*> QueryRecapsDialogueByCityId(int cityId) const;
    void Check(TableCheck& check) const override;

    CLASS(DialogueConfig, DataCollection<DialogueEntry>)
};

}  // namespace Game
