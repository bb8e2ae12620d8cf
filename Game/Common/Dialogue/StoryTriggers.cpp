// Which story begins when something has happened: the first one in the table's order that hasn't been seen, waits for
// just this and whose conditions hold.
#include <algorithm>
#include <stdexcept>

#include "Engine/Core/Log.h"
#include "Engine/Data/Numbers.h"
#include "Game/Common/DataConfiguration/GameConfig.h"
#include "Game/Common/Dialogue/DialogueConfig.h"
#include "Game/Common/Dialogue/DialogueManager.h"
#include "Game/Common/Dialogue/DialogueProfile.h"
#include "Game/Common/Dialogue/Stories.h"
#include "Game/Common/Persistence/GameSave.h"
#include "Game/Common/SceneManagement/SceneController.h"
#include "Game/Common/Utilities/StringUtils.h"
#include "Game/Decoration/DecorationTaskProfile.h"
#include "Game/Guide/GuideManager.h"
#include "Game/Restaurant/Manager/LevelManager.h"
#include "Game/Restaurant/Model/LevelInfo.h"
#include "Game/Restaurant/Model/Places.h"
#include "Game/Restaurant/Model/RestaurantProfile.h"
#include "Game/UserData/CurrencyProfile.h"

namespace Game {

void DialogueManager::Initialize() {
    // The config pointer also tells the other methods whether this has run, so a second call
    // changes nothing.
    if (_dialogueConfig) return;
    DebugLog("剧情初始化开始");
    _dialogueConfig = &Config<DialogueConfig>();
    _dialogueProfile = Profile<DialogueProfile>();
    InitData();
    DebugLog("剧情初始化完成");
}

void DialogueManager::Reset() {
    if (_dialogueConfig) InitData();
}

// Sorts the open stories by trigger. The lists point into the config's entries and keep the
// table's order, which decides who comes first in FindDue. Completion is looked up here and not
// again in FindDue.
void DialogueManager::InitData() {
    _dialogueDic.clear();
    for (const DialogueEntry& story : _dialogueConfig->AllEntries())
        if (story.IsActive() && !_dialogueProfile->IsCompleted(story.Id)) _dialogueDic[story.Trigger].push_back(&story);
}

std::vector<const DialogueEntry*> DialogueManager::TryGetNotCompleteDialogueEntries(TriggerDialogueType trigger) const {
    auto found = _dialogueDic.find(trigger);
    return found == _dialogueDic.end() ? std::vector<const DialogueEntry*>() : found->second;
}

// Matches one word against all of a story's parameters and leaves its conditions out, so a yes
// doesn't promise that the story would begin now.
bool DialogueManager::CheckDialogueIsNotComplete(TriggerDialogueType trigger, const std::string& param) const {
    return std::ranges::any_of(TryGetNotCompleteDialogueEntries(trigger), [&](const DialogueEntry* story) {
        return std::ranges::count(story->TriggerParams, param) > 0;
    });
}

bool DialogueManager::MayBegin() const {
    return !_inDialogue && !SceneController::IsOnTheWay();
}

// True means that a story has been started and that complete is kept for it. After false, complete
// has been dropped uncalled, and the caller must go on by itself.
bool DialogueManager::CheckDialogueTrigger(TriggerDialogueType trigger, Value param, Callback complete,
                                           float startDelay) {
    if (!_dialogueConfig) {
        DebugLogError("出错了，剧情为空，检查初始化");
        return false;
    }
    // A level opens behind the loading screen, in the scene that comes.
    if (trigger == TriggerDialogueType::EnterGameScene ? _inDialogue : !MayBegin()) return false;
    const DialogueEntry* story = FindDue(trigger, param);
    if (!story) return false;
    // These fields are set before StartDialogue, which is handed nothing but the entry.
    _isDialogueRecaps = false;
    _complete = std::move(complete);
    _dialogueStartDelay = startDelay;
    StartDialogue(*story).Detach();
    if (trigger == TriggerDialogueType::EnterGameScene) ChangeGameStatus(true);
    return true;
}

// What the moment's one word is; a list has its own rule.
static std::string WordOf(TriggerDialogueType trigger, const Value& param) {
    using enum TriggerDialogueType;
    // For the first five moments the word comes from the player's progress or the open level, and
    // whatever the caller passed is ignored.
    switch (trigger) {
        case PassLevelEnterCityScene:
        case EnterHome:
        case EnterDressUpScene: return std::to_string(Profile<RestaurantProfile>()->LevelId);
        case EnterCityScene: return std::to_string(Profile<RestaurantProfile>()->CurCityId());
        case EnterGameScene: {
            Handle<LevelManager> level = LevelManager::Instance();
            return level ? std::to_string(level->LevelInfo()->LevelId()) : "";
        }
        // A number is written out, so 12 matches the parameter "12"; a value that is neither
        // number nor text becomes the empty word.
        default: return param.Is<int>() ? std::to_string(*param.As<int>()) : param.Or<std::string>("");
    }
}

const DialogueEntry* DialogueManager::FindDue(TriggerDialogueType trigger, const Value& param) const {
    using enum TriggerDialogueType;
    // On entering the city, a story that was left goes first, whatever its parameters and
    // conditions. Then the result of a won last level is looked up under its own trigger; that
    // inner call can't come back here, since its trigger is another one. Only then do the city's
    // own stories have their turn.
    if (trigger == EnterCityScene) {
        if (const DialogueEntry* left = _dialogueConfig->QueryById(_dialogueProfile->LeftDialogue)) return left;
        // The game may have ended over the result of the last level.
        if (Handle<RestaurantProfile> progress = Profile<RestaurantProfile>(); progress->LastGameWin)
            if (const DialogueEntry* missed = FindDue(GameWinWindowClose, Value(progress->LastLevelId))) return missed;
    }
    auto waiting = _dialogueDic.find(trigger);
    if (waiting == _dialogueDic.end()) return nullptr;
    const std::string word = WordOf(trigger, param);
    // Null unless the caller passed a list; the list rule below checks for that.
    const std::vector<std::string> none, *words = param.As<std::vector<std::string>>();

    for (const DialogueEntry* story : waiting->second) {
        const std::vector<std::string>& wanted = story->TriggerParams;
        // A story with several parameters never fits by a single word.
        const bool isWord = wanted.size() == 1 && wanted[0] == word;
        bool fits = false;
        switch (trigger) {
            // These moments have no word to compare, so only a story without parameters fits.
            case BeginCGEnd:
            case HomeFirstReturnCityScene: fits = wanted.empty(); break;
            case EnterHome:
                // This leaves the whole search, not just this story: from the second city on,
                // stories behind it in the list aren't looked at either.
                if (story->Id == Stories::OldHouse && Profile<RestaurantProfile>()->CurCityId() >= Cities::Second)
                    return nullptr;
                fits = wanted.empty() || isWord;
                break;
            case EnterDressUpScene: fits = wanted.empty() || isWord; break;
            case FirstEnterPanel:
            case OnButtonClick:
                // The order of the words is free: a story that wants "A" and "B" fits the list
                // "B", "A", but not "A" alone, because the sizes must agree.
                fits = words && words->size() == wanted.size() && std::ranges::all_of(wanted, [&](const auto& one) {
                           return std::ranges::count(*words, one) > 0;
                       });
                break;
            case GameWinWindowClose:
                // At this one level the story begins without a look at its parameters or
                // conditions.
                if (story->Id == Stories::TheKey && word == std::to_string(Levels::Numbered(1, 8))) return story;
                fits = isWord;
                break;
            default: fits = isWord; break;
        }
        // Conditions are read last, only for a story that already fits, so a faulty condition is
        // reported only when its story's moment has come.
        if (fits && CheckDialogueCondition(story)) return story;
    }
    return nullptr;
}

// "CurrencyEnough_1100100_500"
bool DialogueManager::CheckDialogueCondition(const DialogueEntry* entry) const {
    using Is = DialogueConditionType;
    if (!entry) return false;
    auto holds = [&](const std::string& condition) {
        // In "CurrencyEnough_1100100_500", number(1) starts at 15, behind the first underscore,
        // and reads up to the next one: 1100100. number(2) starts at 23 and finds no further
        // underscore, so it reads to the end: 500.
        auto number = [&](int place) {  // behind that many underscores
            size_t begin = 0;
            while (place-- > 0) {
                begin = condition.find('_', begin) + 1;
                // A failed find gives npos, and adding 1 wraps it to 0, which no found underscore
                // can give.
                if (begin == 0) throw std::invalid_argument(condition + " lacks a number");
            }
            if (auto value = ReadInt(condition.substr(begin, condition.find('_', begin) - begin))) return *value;
            throw std::invalid_argument(condition + " has no number where one belongs");
        };
        auto begins = [&](const char* kind) { return condition.starts_with(kind); };
        // Kinds are told apart by how the text begins. A new kind whose name starts with that of
        // another must be tested before it.
        if (begins(Is::IncompleteForcedGuide)) return !Guides().CheckForceGuideFinishedById(number(1));
        if (begins(Is::PassLevel)) return Profile<RestaurantProfile>()->LevelId >= number(1);
        if (begins(Is::CompletedDecorationTask)) {
            Handle<DecorationTaskProfile> tasks = Profile<DecorationTaskProfile>();
            std::shared_ptr<TaskData> task = tasks->GetActivatedTasksEntry(number(1));
            // A task counts as done while it is still among the activated ones with the status
            // Completed, and also once it is finished. There may be no activated entry, hence the
            // test for null.
            return (task && task->Status == TaskStatus::Completed) || tasks->CheckTaskFinished(number(1));
        }
        if (begins(Is::CurrencyEnough)) return Profile<CurrencyProfile>()->CheckCurrencyNumById(number(1), number(2));
        if (begins(Is::IncompleteDialogue)) return !_dialogueProfile->IsCompleted(number(1));
        if (begins(Is::CompletedDialogue)) return _dialogueProfile->IsCompleted(number(1));
        // A condition of any other kind counts as met and doesn't hold the story back.
        return true;
    };
    try {
        // An entry without conditions passes. The first condition that fails ends the check, so a
        // malformed one behind it isn't read. If one throws, only this story is refused and
        // FindDue goes on with the next.
        return std::ranges::all_of(entry->Conditions, holds);
    } catch (const std::exception& error) {
        DebugLogError(Format("解析剧情条件出错了，请检查配表 Id = {0}, error = {1}", entry->Id, error.what()));
        return false;
    }
}

// Starts a story by its id, without regard to trigger, conditions or whether it has been seen.
// While MayBegin says no, nothing happens and complete isn't called.
void DialogueManager::PlayDialogue(int dialogueId, Callback complete) {
    const DialogueEntry* story = _dialogueConfig ? _dialogueConfig->QueryById(dialogueId) : nullptr;
    if (!MayBegin()) return;
    if (!story) {  // whoever asked has nothing to wait for
        DebugLogError(Format("there is no story {0}", dialogueId));
        if (complete) complete();
        return;
    }
    _complete = std::move(complete);
    _isDialogueRecaps = false;
    _dialogueStartDelay = 0;
    StartDialogue(*story).Detach();
}

void DialogueManager::DialogueRecaps(int dialogueId) {
    const DialogueEntry* story = _dialogueConfig ? _dialogueConfig->QueryById(dialogueId) : nullptr;
    if (!MayBegin() || !story) return;
    // A callback left from an earlier story must not be called for a mere recap.
    _complete = nullptr;
    _isDialogueRecaps = true;
    _dialogueStartDelay = 0;
    StartDialogue(*story).Detach();
}

void DialogueManager::DialogueTest(const std::string& nodeName) {
    const DialogueEntry* story = _dialogueConfig ? _dialogueConfig->QueryByFileNode(nodeName) : nullptr;
    if (story) PlayDialogue(story->Id);
}

// A level that hasn't begun can't be paused, and must not begin because a story is over.
void DialogueManager::ChangeGameStatus(bool pause) {
    Handle<LevelManager> level = LevelManager::Instance();
    // The flag remembers whether the pause succeeded, so that only a level paused here is set
    // running again. The exchange stands before the test of the level and clears the flag even if
    // the level is gone.
    if (pause)
        _hasPausedLevel = level && level->ChangeStatus(LevelStatus::Paused);
    else if (std::exchange(_hasPausedLevel, false) && level)
        level->ChangeStatus(LevelStatus::Running);
}

}  // namespace Game
