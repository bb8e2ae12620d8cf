/*
 * Searches the story rows by start scene or by city, and checks their triggers and conditions when
 * content is built. The queries hand out pointers into Entries, so they stay valid only as long as
 * the table's rows do.
 */
#include "Game/Common/Dialogue/DialogueConfig.h"

#include <algorithm>

#include "Engine/Data/Numbers.h"
#include "Game/Common/DataConfiguration/TableCheck.h"

namespace Game {

REGISTER_CLASS(DialogueConfig);

const DialogueEntry* DialogueConfig::QueryByFileNode(const std::string& fileNode) const {
    auto found = std::ranges::find(Entries, fileNode, &DialogueEntry::FileNode);
    return found == Entries.end() ? nullptr : &*found;
}

std::vector<const DialogueEntry*> DialogueConfig::QueryRecapsDialogueByCityId(int cityId) const {
    std::vector<const DialogueEntry*> stories;
    for (const DialogueEntry& story : Entries)
        if (story.IsActive() && story.CityId == cityId && story.AllowRecaps) stories.push_back(&story);
    return stories;
}

void DialogueConfig::Check(TableCheck& check) const {
    using Is = DialogueConditionType;
    for (const DialogueEntry& story : Entries) {
        check.At(story);
        // Zero is what a row without a Trigger keeps.
        check.That(static_cast<int>(story.Trigger) > 0, "needs a Trigger");
        for (const std::string& condition : story.Conditions) {
            // "CurrencyEnough_1100100_500" splits at 14 and 22: the kind is "CurrencyEnough" and
            // the number read is "1100100". Without a second underscore the rest of the text is
            // read.
            size_t end = condition.find('_');
            std::string kind = condition.substr(0, end);
            bool isKnown = false;
            for (const char* known : {Is::IncompleteForcedGuide, Is::PassLevel, Is::CompletedDecorationTask,
                                      Is::IncompleteDialogue, Is::CompletedDialogue, Is::CurrencyEnough})
                isKnown |= kind == known;
            check.That(isKnown && end != std::string::npos &&
                           ReadInt(condition.substr(end + 1, condition.find('_', end + 1) - end - 1)),
                       "has the condition " + condition + ", which nobody understands");
            // These two name another story, which must have a row; an unreadable number is looked
            // up as id 0.
            if (kind == Is::IncompleteDialogue || kind == Is::CompletedDialogue)
                check.Needs<DialogueConfig>("Conditions", ReadInt(condition.substr(end + 1)).value_or(0));
        }
    }
}

}  // namespace Game
