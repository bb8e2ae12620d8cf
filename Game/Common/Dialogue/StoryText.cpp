// Stories as texts to read, and the names under which the player knows the speakers.
#include <algorithm>

#include "Engine/Assets/AssetPackage.h"
#include "Engine/Core/Log.h"
#include "Engine/Data/Format.h"
#include "Engine/Data/Utf8.h"
#include "Game/Common/Dialogue/DialogueConfig.h"
#include "Game/Common/Dialogue/DialogueManager.h"
#include "Game/Common/Dialogue/StoryInProgress.h"
#include "Game/Common/Persistence/GameSave.h"
#include "Game/Common/Resource/AssetsManager.h"
#include "Game/Common/Utilities/Localization.h"
#include "Game/Common/Utilities/SharedConsts.h"
#include "Game/DressUpTask/DressUpTaskProfile.h"
#include "Game/Guide/GuideManager.h"
#include "Game/Guide/Lessons.h"
#include "Game/PetHome/PetProfile.h"
#include "Game/PetHome/Pets.h"
#include "Game/UserData/PlayerProfile.h"

namespace Game {

// Three speakers get their names from the player's profiles. The others are looked up as "ROLE_"
// and the name in capitals, so "Anna" asks for "ROLE_ANNA"; where that text is missing or empty,
// the name itself is shown.
std::string DialogueManager::CheckActorDisplayName(const std::string& name) const {
    if (name.empty()) return name;
    if (name == "Rud")  // nobody knows her name before she has chosen it
        return Guides().CheckForceGuideFinishedById(Lessons::FirstName) ? Profile<PlayerProfile>()->PlayerName : "";
    if (name == "Davuz") return Profile<PetProfile>()->QueryPetNameById(Pets::First);
    if (name == "DUDailyTaskNpc") return Profile<DressUpTaskProfile>()->QueryDailyTaskNpcName();
    const std::string* text = Localization::Find("ROLE_" + ToUpper(name));
    return text && !text->empty() ? *text : name;
}

// Only the main stories can be read.
std::string DialogueManager::QueryScriptFilePath() const {
    // An empty path tells QueryCurrentDialogueTextData that there is nothing to load.
    if (!_currentDialogue || _currentDialogue->ScriptProjectFileName.find("Main") == std::string::npos) return "";
    const DialogueEntry& story = *_currentDialogue;
    const bool isShort = _isDialogueRecaps && !story.RecapsFileNode.empty();
    // Only the last three digits of the city's id count: 1002 leads to the folder City_2.
    return Format("Assets/Game/Dialogue/ScriptProject/Scripts/City_{0}/{1}/{2}.script", story.CityId % 1000,
                  story.ScriptProjectFileName, isShort ? story.RecapsFileNode : story.FileNode);
}

Task<std::shared_ptr<DialogueTextData>> DialogueManager::QueryCurrentDialogueTextData() {
    // The text is kept with the running story and built again only when the dialogue's id has
    // changed.
    if (!_story->TextData || _story->TextData->DialogueId != DialogueId()) {
        auto text = std::make_shared<DialogueTextData>(DialogueTextData{DialogueId(), {}});
        // Stored before the wait, so that a second call for the same story finds this object and
        // doesn't load the file again. It stays empty until the file has been parsed.
        _story->TextData = text;
        const std::string path = QueryScriptFilePath();
        if (path.empty()) {
            DebugLogError(Format("剧情回看没有找到剧情文件地址 DialogueId = {0}", DialogueId()));
            co_return text;
        }
        auto source = co_await AssetsManager::Instance().LoadAssetAsync<BytesAsset>(path);
        if (!source) DebugLogError("剧情回看没有加载到指定文件 path = " + path);
        // The story may have moved on during the wait. ParseDialogueFile writes into whatever
        // _story->TextData is by then, so it may run only if that is still the object made here.
        if (source && _story->TextData == text) ParseDialogueFile(source->Bytes);
    }
    // Done on every call, for a kept text too, because the current line and the chosen options
    // change while the story runs.
    CheckDialogueTextData();
    co_return _story->TextData;
}

// Lines that are said and options end with "#line:" and their id.
void DialogueManager::ParseDialogueFile(std::string_view source) {
    int scene = 0;
    std::string option;
    while (!source.empty()) {
        std::string_view line = source.substr(0, source.find('\n'));
        // The last line may lack its line break: with "ab" left, 3 is limited to 2. This must come
        // before Trim, which changes the length.
        source.remove_prefix(std::min(line.size() + 1, source.size()));
        line = Trim(line);
        if (line.starts_with("title:")) {
            ++scene;
            option.clear();
        }
        // The last '#' counts, so one within the spoken text does no harm.
        size_t tag = line.rfind('#');
        if (tag == std::string_view::npos || !line.substr(tag).starts_with("#line:")) continue;
        // The id keeps its "line:" and loses only the '#': "#line:0a1" is asked for as "line:0a1".
        const ScriptLine said = _runner->GetLocalizedLine(std::string(line.substr(tag + 1)));
        const bool isOption = line.starts_with("->");
        // Lines after an option carry its id until the next option or title; those before the
        // first option of a scene carry none.
        if (isOption) option = said.Id;
        _story->TextData->TextItems.push_back({.LineId = said.Id,
                                               .Name = CheckActorDisplayName(GetActorName(said)),
                                               .Text = said.Text,
                                               .IsOption = isOption,
                                               .OptionLineId = option,
                                               .OptionGroup = scene});
    }
}

void DialogueManager::CheckDialogueTextData() {
    if (!_story->TextData) return;
    for (DialogueTextItem& item : _story->TextData->TextItems) {
        item.IsCurrentDisplayLine = item.LineId == _story->CurrentDisplayTextLineId;
        item.IsSelectedOption = item.IsOption && std::ranges::count(_story->SelectedOptionLineIds, item.LineId) > 0;
    }
}

void DialogueManager::SetCurrentDisplayTextLineId(const std::string& lineId) {
    _story->CurrentDisplayTextLineId = lineId;
}

}  // namespace Game
