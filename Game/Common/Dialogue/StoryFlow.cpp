// The commands by which a story changes the game: what it gives, where it leads, and what the player does meanwhile.
#include <algorithm>

#include "Engine/Core/Frame.h"
#include "Engine/Core/Guard.h"
#include "Engine/Core/Log.h"
#include "Engine/Data/Format.h"
#include "Engine/Data/Numbers.h"
#include "Game/Album/AlbumAwardWindow.h"
#include "Game/Common/Album/AlbumConfig.h"
#include "Game/Common/Album/AlbumProfile.h"
#include "Game/Common/DataConfiguration/GameConfig.h"
#include "Game/Common/Dialogue/DialogueConfig.h"
#include "Game/Common/Dialogue/DialogueManager.h"
#include "Game/Common/Dialogue/DialogueProfile.h"
#include "Game/Common/Dialogue/DialogueWindowMessages.h"
#include "Game/Common/Dialogue/StoryInProgress.h"
#include "Game/Common/Message/MessageManager.h"
#include "Game/Common/Persistence/GameSave.h"
#include "Game/Common/SceneManagement/GoToScene.h"
#include "Game/Common/SceneManagement/SceneMessages.h"
#include "Game/Common/SystemUnlock/SystemUnlockConfig.h"
#include "Game/Common/UI/UISystem.h"
#include "Game/Common/Utilities/SharedConsts.h"
#include "Game/Decoration/DecorationMainWindow.h"
#include "Game/Decoration/DecorationMessages.h"
#include "Game/Decoration/DecorationTaskConfig.h"
#include "Game/Decoration/DecorationTaskProfile.h"
#include "Game/Dialogue/DialogueWindow.h"
#include "Game/DressUp/Model/SkinConfig.h"
#include "Game/MainHud/MainMapWindow.h"
#include "Game/PetHome/PetConfig.h"
#include "Game/PetHome/PetProfile.h"
#include "Game/UserData/PlayerProfile.h"

namespace Game {

static const DataEntry* FindRow(int id) {
    return PersistentObjectLocator::Get<GameConfig>().QueryById(id);
}

// What the player has seen and earned

void DialogueManager::SaveNode(int id) {
    if (_isDialogueRecaps) return;
    if (id == -1) id = DialogueId();
    const DialogueEntry* story = _dialogueConfig->QueryById(id);
    if (!story) return DebugLogError(Format("there is no story {0} to save", id));
    DebugLog(Format("保存剧情 saveId = {0}, triggerType = {1}", id, static_cast<int>(story->Trigger)));
    _dialogueProfile->Completed(id);
    if (id == _dialogueProfile->LeftDialogue) _dialogueProfile->SetLeft(0);
    PretreatmentAlbumAward(id);
    std::erase(_dialogueDic[story->Trigger], story);
}

void DialogueManager::PretreatmentAlbumAward(int dialogueId) {
    for (const AlbumEntry* entry : Config<AlbumConfig>().QueryEntriesByDialogueId(dialogueId)) entry->OnRewarded(1);
}

void DialogueManager::CheckAlbumRole(const std::string& displayName) {
    Profile<AlbumProfile>()->AddByRoleName(displayName);
}

void DialogueManager::RewardScore(int score, bool isHigher) {
    if (_story->IsOnBacking || _isDialogueRecaps) return;
    if (isHigher) _story->IsGetHigherScores = true;
    _dialogueProfile->AddScore(score);
}

void DialogueManager::Award(int rewardId, int) {
    if (_story->IsOnBacking || _isDialogueRecaps) return;
    const DataEntry* row = FindRow(rewardId);
    if (auto pet = dynamic_cast<const PetEntry*>(row)) {
        Handle<PetProfile> pets = Profile<PetProfile>();
        pets->AddFragment(rewardId, pet->UpgradeConsume.empty() ? 1 : pet->UpgradeConsume.front());
        pets->UpdatePetHomeShowedFragmentConut(rewardId);
        Profile<PlayerProfile>()->SetHomePetId(rewardId);
        Profile<PlayerProfile>()->SetLevelPetId(rewardId);
    } else if (auto album = dynamic_cast<const AlbumEntry*>(row)) {
        album->OnRewarded(1);
        _albumRewardIds.push_back(rewardId);
    } else if (dynamic_cast<const SystemUnlockEntry*>(row)) {
        _albumRewardIds.push_back(rewardId);
    }
}

void DialogueManager::AddDecorationTask(int taskId) {
    if (_story->IsOnBacking || _isDialogueRecaps) return;
    const DecorationTaskEntry* task = Config<DecorationTaskConfig>().QueryById(taskId);
    if (!task) return DebugLogError(Format("there is no decoration task {0}", taskId));
    Profile<DecorationTaskProfile>()->AddTask(*task, true);
    Messages().DispatchMessage(MessageKey::Decoration_ShowNotice, task, task->TargetType());
}

// The player's choice

Task<> DialogueManager::ChooseReward(std::string reward, bool immediateUse) {
    if (_story->IsOnBacking || _isDialogueRecaps) co_return;
    if (_dialogueProfile->HasGiftOf(DialogueId())) co_return;  // the game ended after the choice, and the story came back
    Handle<DialogueWindow> stage = co_await CheckOpenDialogueWindow();
    co_await CancelSkip(true);
    std::vector<int> all, offered;
    for (size_t begin = 0; begin <= reward.size();) {
        size_t end = std::min(reward.find('_', begin), reward.size());
        if (auto id = ReadInt(std::string_view(reward).substr(begin, end - begin))) all.push_back(*id);
        begin = end + 1;
    }
    std::ranges::copy_if(all, std::back_inserter(offered), [](int id) {
        auto clothing = dynamic_cast<const ClothingEntry*>(FindRow(id));
        return !clothing || !clothing->CheckIsOwned();
    });
    if (offered.empty()) offered = all;
    if (stage && !offered.empty()) co_await stage->ShowChooseRewardPanel(offered, immediateUse);
}

// Other places

Task<> DialogueManager::EnterHome(bool dialogueEnd) {
    if (_story->IsOnBacking || _isDialogueRecaps) co_return;
    if (dialogueEnd) {
        _story->TempData.IsNeedEnterHome = true;
        co_return;
    }
    co_await CancelSkip(false);
    if (IsInScene(SharedConsts::SceneNameHome)) co_return;
    _story->IsEnterHome = true;
    co_await GoToSceneNow(std::string(SharedConsts::SceneNameHome));
    co_await WaitDecorationMainWindowOpen();
}

Task<> DialogueManager::ExitHome(bool dialogueEnd) {
    if (_story->IsOnBacking || _isDialogueRecaps) co_return;
    if (dialogueEnd) {
        _story->TempData.IsNeedExitHome = true;
        co_return;
    }
    co_await CancelSkip(false);
    if (IsInScene(SharedConsts::SceneNameMainTown)) co_return;
    _story->IsEnterHome = false;
    co_await GoToSceneNow(std::string(SharedConsts::SceneNameMainTown));
    co_await WaitMainMapWindowOpen();
}

void DialogueManager::DialogueEndOpenWindow(std::string windowName) {
    if (!_isDialogueRecaps) _story->TempData.OpenOtherPanelName = windowName;
}

Task<> DialogueManager::DialogueEndJumpScene(std::string sceneName) {
    return JumpScene(std::move(sceneName), true);
}
Task<> DialogueManager::JumpSceneNow(std::string sceneName) {
    return JumpScene(std::move(sceneName), false);
}

Task<> DialogueManager::JumpScene(std::string sceneName, bool dialogueEnd) {
    if (_isDialogueRecaps) co_return;
    co_await CancelSkip(false);
    if (IsInScene(sceneName)) co_return;
    if (dialogueEnd) {
        _story->TempData.WaitingJumpSceneName = sceneName;
        co_return;
    }
    _complete = nullptr;  // whoever started the story goes with his scene
    co_await GoToSceneNow(sceneName);
    co_await WaitMainMapWindowOpen();
}

// The story goes on in the new scene; its window goes with the old one.
Task<> DialogueManager::GoToSceneNow(std::string sceneName) {
    _dialogueWindow = nullptr;
    _story->Typing = nullptr;
    auto arrived = std::make_shared<bool>(false);
    struct Arrival : Object {
    } arrival;
    Messages().RegisterMessage(MessageKey::SceneLoader_SceneLoadCompleted, LifeId(arrival),
                               [arrived] { *arrived = true; });
    if (IsInScene(SharedConsts::SceneNameDressUp))
        Messages().DispatchMessage(MessageKey::Dialogue_ExitDressUpScene, sceneName);  // saves her clothes first
    else
        GoToScene(sceneName);
    co_await Until([arrived] { return *arrived; });
}

// A scene whose display doesn't come, or that was left again, holds up no story.
template <class Display>
Task<> DialogueManager::WaitForDisplay(std::string_view scene) {
    constexpr double LongestWait = 10;
    const double end = Clock::UnscaledTime() + LongestWait;
    if (IsInScene(scene) && !Windows().FindUIView<Display>())
        co_await Until(
            [=] { return Windows().FindUIView<Display>() || !IsInScene(scene) || Clock::UnscaledTime() > end; });
}
Task<> DialogueManager::WaitDecorationMainWindowOpen() {
    return WaitForDisplay<DecorationMainWindow>(SharedConsts::SceneNameHome);
}
Task<> DialogueManager::WaitMainMapWindowOpen() {
    return WaitForDisplay<MainMapWindow>(SharedConsts::SceneNameMainTown);
}

Task<> DialogueManager::ExternalCheckDialogueAwardShow() {
    if (_inDialogue) co_return;
    _inDialogue = true;
    AtScopeEnd end([self = Handle<DialogueManager>(this)] {
        if (self) self->_inDialogue = false;
    });
    co_await CheckDialogueScoreEarned();
    co_await CheckAlbumAward();
}

}  // namespace Game
