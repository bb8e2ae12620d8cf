// Plays the stories: one at a time, each when its moment has come. A feature says what has happened; the story's row in
// DialogueConfig says whether it begins.
//
//     DialogueManager::Instance()->CheckDialogueTrigger<TriggerDialogueType::OnClickLevelBtn>(levelId, open);
//
// It reads the script and tells DialogueWindow what to show, one command after the other. Whatever fails on the way, a
// story comes to its end: the window goes, fingers and music are free again, and whoever started it goes on.
#pragma once

#include <memory>
#include <string>
#include <vector>

#include "Engine/Core/Value.h"
#include "Engine/Script/ScriptRunner.h"
#include "Game/Common/Dialogue/TriggerDialogueType.h"
#include "Game/Common/Utilities/MonoSingleton.h"

namespace Game {

class DialogueConfig;
class DialogueProfile;
class DialogueWindow;
class TryItDressUpWindow;
struct ActorEnterData;
struct DialogueEntry;
struct DialogueTextData;
struct DressUpData;
struct SkippedStage;
struct StoryInProgress;

class DialogueManager : public MonoSingleton<DialogueManager>, public ScriptView {
public:
    DialogueManager();
    ~DialogueManager() override;

    bool IsDebugLog = false;
    bool IsEnableSkipFunction = true;

    void Initialize();  // once, when the save is loaded
    void Reset();       // the save was replaced by another

    // Starting a story

    // True when a story begins; complete is called at its end, or at that of the stories that follow it, but not when
    // it leaves the scene. False when none is due; complete is then never called.
    template <TriggerDialogueType Type>
    bool CheckDialogueTrigger(typename StoryParameterOf<Type>::Is what = {}, Callback complete = {},
                              float startDelay = 0) {
        if constexpr (std::is_same_v<decltype(what), std::monostate>)
            return CheckDialogueTrigger(Type, Value(), std::move(complete), startDelay);
        else
            return CheckDialogueTrigger(Type, Value(std::move(what)), std::move(complete), startDelay);
    }
    // Whatever its row asks for. Nothing happens while another one plays, or on the way to another scene.
    void PlayDialogue(int dialogueId, Callback complete = {});
    void DialogueRecaps(int dialogueId);  // once more, without consequences
    void DialogueTest(const std::string& nodeName);
    void DialogueTest(int dialogueId) { PlayDialogue(dialogueId); }

    bool CheckDialogueCondition(const DialogueEntry* entry) const;
    std::vector<const DialogueEntry*> TryGetNotCompleteDialogueEntries(TriggerDialogueType trigger) const;
    bool CheckDialogueIsNotComplete(TriggerDialogueType trigger, const std::string& param) const;

    // The story that plays

    bool InDialogue() const { return _inDialogue; }
    int DialogueId() const;  // also of the last one; 0 before the first
    const DialogueEntry* CurrentDialogue() const { return _currentDialogue; }
    bool IsDialogueRecaps() const { return _isDialogueRecaps; }  // it is seen again from the album
    bool IsExecuteSkip() const { return _skipped != nullptr; }
    bool IsAutoPlay() const;
    bool IsGetHigherScores() const;
    bool ShowDialogueWindow() const { return static_cast<bool>(_dialogueWindow); }
    int SelectedRewardId() const;                           // what the player has chosen in it; 0: nothing
    std::shared_ptr<DressUpData> TryItDressUpData() const;  // what the heroine tries on in it; null: her own clothes

    // What the story window's buttons do
    void ContinueDialogue(bool isForce);
    void SkipDialogue();
    void SetAutoPlay(bool status);
    void OnBack();  // leaves a story that is seen again
    Task<> SetSelectedRewardId(int rewardId, bool immediateUse);

    std::string CheckActorDisplayName(const std::string& name) const;
    // Loads the package that a story's picture lies in: Bg_Home_01 in DialogueExtendHome_01Package. Gives its address.
    Task<std::string> CreateAsset(std::string assetName);
    static std::string GetPackageName(const std::string& assetName);  // throws when the name has no two parts
    Task<std::shared_ptr<DialogueTextData>> QueryCurrentDialogueTextData();
    void SetCurrentDisplayTextLineId(const std::string& lineId);

    // Shows what stories have earned that could not be shown at their end.
    Task<> ExternalCheckDialogueAwardShow();

    void DebugLog(const std::string& message) const;
    void DebugLogError(const std::string& message) const;

    // The script's side; nobody else calls these.
    void DialogueStarted() override;
    void RunLine(const ScriptLine& line, Callback onDialogueLineFinished) override;
    void OnLineStatusChanged(const ScriptLine& line) override;
    void DismissLine(Callback onDismissalComplete) override;
    void RunOptions(std::vector<ScriptOption> options, std::function<void(int)> onOptionSelected) override;
    void DialogueComplete() override;

    void CommandStarted(const std::string& words) override { DebugLog(words); }

    static const std::vector<ScriptCommand>& Commands();  // StoryCommands.cpp

protected:
    void Init() override;
    void OnUpdate() override;

private:
    // StoryTriggers.cpp
    void InitData();
    bool MayBegin() const;
    bool CheckDialogueTrigger(TriggerDialogueType trigger, Value param, Callback complete, float startDelay);
    const DialogueEntry* FindDue(TriggerDialogueType trigger, const Value& param) const;
    void ChangeGameStatus(bool pause);

    // StoryPlayback.cpp
    Task<> StartDialogue(const DialogueEntry& entry);
    Task<> GiveUp();
    Task<Handle<DialogueWindow>>
    CheckOpenDialogueWindow();  // the one that is open, or a new one; absent when it can't be had
    Task<> ShowLine(ScriptLine line);
    Task<> ShowOptions(std::vector<ScriptOption> options, std::function<void(int)> onOptionSelected);
    static std::string GetActorName(const ScriptLine& line);
    static std::string GetActorMood(const ScriptLine& line) { return line.Mood; }
    Task<> Typewriter(std::string text);
    void StopTyping();
    void OnDialogueLineFinished();
    void CheckAutoPlay();
    Task<> KeepSkipping();
    Task<> CancelSkip(bool showSkipCache, std::string type = "");
    Task<> ShowSkippedStage(std::shared_ptr<SkippedStage> stage, std::string type);
    Task<> ImmediatelyShowLocalozedLine(ScriptLine line);
    Task<> Leave();
    Task<> Complete();
    static bool IsInScene(std::string_view name);
    bool LeaveFor(std::string_view scene);
    bool CheckJumpScene();
    bool CheckHaveDressUpReward() const;
    bool CheckEnterHome();
    bool CheckExitHome();
    Task<> CloseDialogueWindow();
    Task<> CheckDialogueScoreEarned();
    Task<> CheckAlbumAward();
    Task<> CheckOpenOtherPanel();
    void DialogueEndEvent();
    void ResetDialogue();
    void ResetSound();
    void CheckLanguage();
    void ResetMemoryVariableStorage();

    // StoryText.cpp
    std::string QueryScriptFilePath() const;
    void ParseDialogueFile(std::string_view source);
    void CheckDialogueTextData();

    // StoryStaging.cpp: the commands that show something
    Task<> ActorEnter(std::string actorName, std::string leftOrRight, std::string mood, int seatIndex,
                      std::string specialParam);
    Task<> AllActorExit();
    Task<> ActorExit(std::string actorName);
    Task<> ChangeActorMood(std::string actorName, std::string mood);
    void ChangeActorOrientation(std::string actorName, std::string leftOrRight);
    void SetDialogueCanSkip(bool isCanSkip);
    Task<> HideDialogueBox();
    Task<> UpdateHighlightActor(std::string actorName, std::string mood);
    Task<> ChangeDirection(std::string actorName, std::string leftOrRight);
    Task<> HideAll(bool canClickOtherWindow);
    Task<> ShowLetterBox();
    Task<> HideLetterBox();
    Task<> ShowBackground(std::string name, bool isOnlyRecapsShow);
    Task<> ShowBackgroundByShowSkipped(std::string name, bool isOnlyRecapsShow);
    void HideBackground();
    Task<> ShowIllustration(std::string illustrationName);
    void HideIllustration();
    Task<> ShowAnimation(std::string objectName, std::string animationName, bool isLoop, std::string nextAnimationName,
                         bool nextIsLoop);
    Task<> ShowAnimationByShowSkipped(std::string objectName, std::string animationName, bool isLoop,
                                      bool isShowLetterBox);
    void HideAnimation();
    Task<> ShowItemBubble(std::string name);
    void HideItemBubble();
    Task<> ShowPhoneBackground(std::string phoneBgName, std::string leftOrRight);
    void HidePhoneBackground();
    Task<> ShowPhone(std::string phoneAvatarName, std::string displayName, std::string specialParam);
    void HidePhone();
    Task<> PlaySound(std::string soundName, bool isLoop);
    void StopSound(std::string soundName);
    Task<> ShowBlackCurtain(std::string title);
    Task<> HideBlackCurtain();
    Task<> ShowTimeLine(int id, bool awaitPlayComplete);
    Task<> MoveCameraToTargetById(int id);
    Task<> MoveCameraToTargetByName(std::string name);
    Task<> MoveCameraToPosition(float x, float y);
    Task<> MoveCamera(Vec3 target);
    Task<> ChangeCameraSize(float size);
    Task<> SkippableWait(float waitTime);

    // StoryFlow.cpp: the commands that change the game
    void SaveNode(int id);
    void PretreatmentAlbumAward(int dialogueId);
    void AddDecorationTask(int taskId);
    Task<> ChooseReward(std::string reward, bool immediateUse);
    void RewardScore(int score, bool isHigher);
    void Award(int rewardId, int count);
    Task<> OpenTryItDressUpWindow(bool isInitShowCharacter, std::string defaultDisplayGroup);
    void StartTryItDressUp();
    Task<> WaitClickTryItContinue();
    Task<> CloseTryItDressUpWindow();
    void TryItDressUpClickTheContinueButtonToTakePhotos();
    Task<> TryItDressUpTakePhotosNow();
    Task<> EnterHome(bool dialogueEnd);
    Task<> ExitHome(bool dialogueEnd);
    Task<> TakePhotos();
    Task<> OpenDressUpShopWindow(bool isInitShowCharacter, std::string defaultDisplayGroup, bool immediateUseChooseSkin,
                                 bool waitShow);
    void DressUpWindowInitDisplay(bool activeContinueButton, std::string group, bool forceShowDressUpWindow);
    Task<> WaitClickDressUpWindowContinue();
    void DialogueEndOpenWindow(std::string windowName);
    Task<> DialogueEndJumpScene(std::string sceneName);
    Task<> JumpSceneNow(std::string sceneName);
    Task<> JumpScene(std::string sceneName, bool dialogueEnd);
    Task<> GoToSceneNow(std::string sceneName);
    template <class Display>
    static Task<> WaitForDisplay(std::string_view scene);
    Task<> WaitDecorationMainWindowOpen();
    Task<> WaitMainMapWindowOpen();
    void CheckAlbumRole(const std::string& displayName);

    std::unique_ptr<ScriptRunner> _runner;
    DialogueConfig* _dialogueConfig = nullptr;
    Handle<DialogueProfile> _dialogueProfile;
    std::map<TriggerDialogueType, std::vector<const DialogueEntry*>> _dialogueDic;  // not seen yet

    bool _inDialogue = false, _isDialogueRecaps = false, _hasPausedLevel = false;
    const DialogueEntry* _currentDialogue = nullptr;  // also after its end
    Callback _complete;
    float _dialogueStartDelay = 0;
    Handle<DialogueWindow> _dialogueWindow;
    Task<Handle<DialogueWindow>> _openingWindow;
    Handle<TryItDressUpWindow> _tryItDressUpWindow;
    std::unique_ptr<StoryInProgress> _story;  // made anew for each; never null
    int _turn = 0;                            // of the line that is being shown
    std::shared_ptr<SkippedStage> _skipped;   // while the player skips: what would stand on the stage
    std::vector<int> _albumRewardIds;         // not shown yet

    CLASS(DialogueManager, Component, IsDebugLog, IsEnableSkipFunction)
};

}  // namespace Game
