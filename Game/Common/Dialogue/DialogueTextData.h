// A story as a text to read, for those who see it again.
#pragma once

#include <string>
#include <vector>

namespace Game {

struct DialogueTextItem {
    std::string LineId;
    std::string Name;  // as the player knows the speaker; may be empty
    std::string Text;
    bool IsOption = false;
    std::string OptionLineId;  // of the option above it in the same scene, or its own; empty before the first
    int OptionGroup = 0;       // the scene, counted from 1
    bool IsCurrentDisplayLine = false;
    bool IsSelectedOption = false;

    bool IsOptionText() const { return !OptionLineId.empty(); }
};

struct DialogueTextData {
    int DialogueId = 0;
    std::vector<DialogueTextItem> TextItems;
};

}  // namespace Game
