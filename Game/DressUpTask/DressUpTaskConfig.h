// The clients who come to be styled, and what they say.
#pragma once

#include <string>
#include <vector>

#include "Game/Common/DataConfiguration/DataCollection.h"

namespace Game {

ENUM(DialogueType, Video = 1, Text)

struct DialogueText {
    DialogueType Type = DialogueType::Text;
    std::string Text;  // the key of a sentence, or the id of the story to play
    RECORD(DialogueText, Type, Text)
};

struct DressUpTaskEntry : DataEntry {
    int Flag = 0;  // -1: disabled
    std::vector<DialogueText> StartDialogueTexts;
    std::vector<DialogueText> EndDialogueTexts;
    CLASS(DressUpTaskEntry, DataEntry, Flag, StartDialogueTexts, EndDialogueTexts)
};

class DressUpTaskConfig : public DataCollection<DressUpTaskEntry> {
    CLASS(DressUpTaskConfig, DataCollection<DressUpTaskEntry>)
};

}  // namespace Game
