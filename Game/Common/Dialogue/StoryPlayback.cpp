// A story from its start to its end: lines, options, skipping, and what follows.
#include "Engine/Assets/AssetPackage.h"
#include "Engine/Core/Frame.h"
#include "Engine/Core/Guard.h"
#include "Engine/Core/Log.h"
#include "Engine/Data/Format.h"
#include "Engine/Data/Packed.h"
#include "Engine/Data/Utf8.h"
#include "Engine/Script/ScriptProject.h"
#include "Engine/Stage/Scene.h"
#include "Game/Album/AlbumAwardWindow.h"
#include "Game/Audio/BGMManager.h"
#include "Game/Common/DataConfiguration/GameConfig.h"
#include "Game/Common/Dialogue/DialogueConfig.h"
#include "Game/Common/Dialogue/DialogueManager.h"
#include "Game/Common/Dialogue/DialogueMessages.h"
#include "Game/Common/Dialogue/DialogueProfile.h"
#include "Game/Common/Dialogue/DialogueScoreConfig.h"
#include "Game/Common/Dialogue/DialogueWindowMessages.h"
#include "Game/Common/Dialogue/StoryInProgress.h"
#include "Game/Common/GameComponent/GameSetting/GameSettingProfile.h"
#include "Game/Common/Message/Deed.h"
#include "Game/Common/Message/MessageManager.h"
#include "Game/Common/Persistence/GameSave.h"
#include "Game/Common/Resource/AssetsManager.h"
#include "Game/Common/SceneManagement/GoToScene.h"
#include "Game/Common/UI/UISystem.h"
#include "Game/Common/Utilities/Localization.h"
#include "Game/Common/Utilities/SharedConsts.h"
#include "Game/Decoration/DecorationTaskWindow.h"
#include "Game/Dialogue/DialogueScoreWindow.h"
#include "Game/Dialogue/DialogueWindow.h"
#include "Game/DressUp/Model/SkinConfig.h"
#include "Game/DressUp/Wardrobe/DressUpWindow.h"
#include "Game/Guide/GuideManager.h"
#include "Game/PetHome/PetProfile.h"
#include "Game/PetHome/Pets.h"
#include "Game/UserData/PlayerProfile.h"

namespace Game {

static constexpr const char* ScriptProjectPath = "Assets/Game/Dialogue/ScriptProject/{0}.scriptproject";
// Each language has its own, so that nobody loads what he can't read.
static std::string ProjectIn(const std::string& language, const std::string& name) {
    const std::string own = Format(ScriptProjectPath, language + "/" + name);
    return AssetPackage::Default().Has(own) ? own : Format(ScriptProjectPath, name);
}
static constexpr const char *Storage_RudKey = "$Rud", *Storage_DavuzKey = "$Davuz";
static constexpr float TypewriterMaxDuration = 3, TypewriterMaxInterval = 0.03f;
static constexpr double FastestTaps = 0.1, AutoPlaySeconds = 1;

static const AssetReader g_projects(typeid(ScriptProject),
                                    [](const std::string&, std::string bytes) -> std::shared_ptr<Asset> {
                                        auto project = std::make_shared<ScriptProject>();
                                        Unpack(bytes, *project);
                                        return project;
                                    });

static void FadeMusic(float volume) {
    if (BGMManager::IsPlaced()) BGMManager::Instance()->FadeChangeBaseVolume(volume, 0.5f);
}

// A step that fails must not keep the story from going on.
static Task<> Survive(std::string_view during, Task<> step) {
    try {
        co_await step;
    } catch (...) {
        LogError(during, std::current_exception());
    }
}

// The start

Task<> DialogueManager::StartDialogue(const DialogueEntry& entry) {
    DebugLog(Format("开始剧情 id = {0}", entry.Id));
    _inDialogue = true;
    _currentDialogue = &entry;
    _story = std::make_unique<StoryInProgress>();
    _skipped = nullptr;
    bool isThere = false;
    try {
        const bool isOnlyNow = entry.Trigger == TriggerDialogueType::GameWinWindowClose ||
                               entry.Trigger == TriggerDialogueType::CustomCondition;
        if (!_isDialogueRecaps && isOnlyNow) {
            SaveNode(-1);
            _dialogueProfile->SetLeft(entry.Id);  // its moment won't come again
        }
        TouchHold hold;
        CheckLanguage();
        ResetMemoryVariableStorage();
        // Never within the call that starts it: who started it first hears that it begins, then that it is over.
        const float delay = std::exchange(_dialogueStartDelay, 0.0f);
        co_await (delay > 0 ? Seconds(delay) : NextFrame());
        Messages().DispatchMessage(MessageKey::Dialogue_Start, entry.Id);
        FadeMusic(0.4f);
        auto project = co_await AssetsManager::Instance().LoadAssetAsync<ScriptProject>(
            ProjectIn(Localization::CurrentLanguage(), entry.ScriptProjectFileName));
        _runner->SetProject(project);
        isThere = project != nullptr;
    } catch (...) {
        LogError(Format("starting the story {0}", entry.Id), std::current_exception());
    }
    if (!isThere) co_return co_await GiveUp();
    bool isShort = _isDialogueRecaps && !entry.RecapsFileNode.empty();
    _runner->StartDialogue(isShort ? entry.RecapsFileNode : entry.FileNode);
}

// Nothing of it was seen, so nothing follows it; but whoever started it goes on.
Task<> DialogueManager::GiveUp() {
    if (!_isDialogueRecaps) _dialogueProfile->SetLeft(0);
    FadeMusic(1);
    co_await Survive("closing the story window", CloseDialogueWindow());
    ResetDialogue();
    if (Callback complete = std::exchange(_complete, nullptr)) Guarded("going on without a story", complete);
}

void DialogueManager::CheckLanguage() {
    static constexpr const char* Codes[] = {"zh-CN", "en", "es", "fr", "de", "ja", "ko", "pt", "en", "it", "zh-TW"};
    auto language = static_cast<size_t>(Profile<GameSettingProfile>()->GetLanguageType());
    _runner->TextLanguageCode = language < std::size(Codes) ? Codes[language] : "en";
}

void DialogueManager::ResetMemoryVariableStorage() {
    _runner->Variables = _dialogueProfile->Decisions;
    _runner->Variables[Storage_RudKey] = Profile<PlayerProfile>()->PlayerName;
    _runner->Variables[Storage_DavuzKey] = Profile<PetProfile>()->QueryPetNameById(Pets::First);
}

// Several commands may want it at once: they share the one that is being opened.
Task<Handle<DialogueWindow>> DialogueManager::CheckOpenDialogueWindow() {
    if (_dialogueWindow) co_return _dialogueWindow;
    if (_openingWindow.IsDone()) _openingWindow = Windows().Open<DialogueWindow>();
    Handle<DialogueWindow> window = co_await _openingWindow;
    if (window && !_inDialogue) window->CloseImmediately();  // the story was over first
    if (window && _inDialogue && !_dialogueWindow) {
        _dialogueWindow = window;
        window->SetAlwaysOnTop(true);
    }
    co_return _dialogueWindow;
}

// Lines

void DialogueManager::DialogueStarted() {
    DebugLog("对话开始");
}

void DialogueManager::RunLine(const ScriptLine& line, Callback onDialogueLineFinished) {
    DebugLog("运行一行 " + line.Text);
    if (_story->IsOnBacking) return;
    _story->CurrentDisplayTextLineId = line.Id;
    _story->InterruptTypewriter = false;
    _story->IsWaitingForTap = false;
    Guarded("looking for the speaker's card", [&] { CheckAlbumRole(GetActorName(line)); });
    if (_skipped) {
        _skipped->UpdateHighlightActor.reset();
        _skipped->LastLocalizedLine = line;
        return;
    }
    _story->OnDialogueLineFinished = std::move(onDialogueLineFinished);
    ShowLine(line).Detach();
}

Task<> DialogueManager::ShowLine(ScriptLine line) {
    const int turn = ++_turn;  // a skip may take the line away at any moment
    _story->IsRunLine = true;
    try {
        if (Handle<DialogueWindow> stage = co_await CheckOpenDialogueWindow(); stage && turn == _turn) {
            stage->SetDialogueText("");
            stage->SetContinueButtonActive(false);
            co_await stage->UpdateHighlightActorAndShowDialogue(line.Speaker, GetActorMood(line), GetActorName(line),
                                                                true);
            if (turn == _turn) co_await Typewriter(line.Text);
        }
    } catch (...) {
        LogError("showing a story's line", std::current_exception());
    }
    if (turn != _turn) co_return;
    _story->IsRunLine = false;
    OnDialogueLineFinished();
}

std::string DialogueManager::GetActorName(const ScriptLine& line) {
    return line.ShownAs.empty() ? line.Speaker : line.ShownAs;
}

Task<> DialogueManager::Typewriter(std::string text) {
    if (text.empty() || !_dialogueWindow) co_return;
    _dialogueWindow->SetDialogueText(text);
    if (_story->InterruptTypewriter) co_return;
    const auto letters = static_cast<float>(CharacterCount(text));
    _story->TypingAudio.Play(SoundEffect::DialogueTyping);
    _story->Typing = std::make_unique<UITextTyping>(_dialogueWindow->TextDialogue());
    co_await _story->Typing->Print(std::min(TypewriterMaxDuration / letters, TypewriterMaxInterval));
    _story->TypingAudio.Stop();
}

void DialogueManager::StopTyping() {
    _story->InterruptTypewriter = true;
    if (_story->Typing) _story->Typing->Cancel();
    _story->TypingAudio.Stop();
}

void DialogueManager::OnDialogueLineFinished() {
    if (Callback finished = std::exchange(_story->OnDialogueLineFinished, nullptr)) finished();
}

void DialogueManager::OnLineStatusChanged(const ScriptLine& line) {
    DebugLog(Format("当前行对话状态改变 Status = {0}，{1}", line.Status, line.Text));
    if (line.Status == ScriptLineStatus::Interrupted) StopTyping();
    if (line.Status != ScriptLineStatus::FinishedPresenting) return;
    _story->IsWaitingForTap = true;
    if (_dialogueWindow) _dialogueWindow->SetContinueButtonActive(true);
    CheckAutoPlay();
}

void DialogueManager::DismissLine(Callback onDismissalComplete) {
    DebugLog("当前行对话结束");
    _story->IsWaitingForTap = false;
    onDismissalComplete();
}

void DialogueManager::ContinueDialogue(bool isForce) {
    const double now = Clock::Time(), since = now - _story->LastClickContinueTime;
    if (!isForce && since <= FastestTaps)
        return DebugLog(Format("继续对话按钮点击间隔时间太短了，这次就不执行任何操作了 {0}", since));
    DebugLog("继续对话");
    Timer::Cancel(std::exchange(_story->AutoContinue, nullptr));
    _story->LastClickContinueTime = now;
    _runner->RequestNextLine();
}

// Nobody can tap on a window that went with its scene, or never came.
void DialogueManager::OnUpdate() {
    if (_inDialogue && _story->IsWaitingForTap && !_dialogueWindow) ContinueDialogue(true);
}

void DialogueManager::CheckAutoPlay() {
    if (!_story->IsAutoPlay) return;
    Timer::Cancel(_story->AutoContinue);
    _story->AutoContinue = Timer::Register(AutoPlaySeconds,
                                           [this] {
                                               if (_story->IsAutoPlay) ContinueDialogue(true);
                                           },
                                           {.LinkedObject = this});
}

void DialogueManager::SetAutoPlay(bool status) {
    _story->IsAutoPlay = status;
    if (!status)
        Timer::Cancel(std::exchange(_story->AutoContinue, nullptr));
    else if (!_story->IsRunLine)
        ContinueDialogue(true);
}

// Options

void DialogueManager::RunOptions(std::vector<ScriptOption> options, std::function<void(int)> onOptionSelected) {
    if (!options.empty()) _story->CurrentDisplayTextLineId = options.front().Line.Id;
    ShowOptions(std::move(options), std::move(onOptionSelected)).Detach();
}

// Who can't be asked takes the first one.
Task<> DialogueManager::ShowOptions(std::vector<ScriptOption> options, std::function<void(int)> onOptionSelected) {
    try {
        if (Handle<DialogueWindow> stage = co_await CheckOpenDialogueWindow()) {
            co_await CancelSkip(true);
            DebugLog(Format("运行选择 {0}", options.size()));
            stage->SetSkipButtonActive(false);
            std::vector<StoryOption> shown;
            for (const ScriptOption& option : options) shown.push_back({option.DialogueOptionID, option.Line.Text});
            stage->RunOptions(std::move(shown), [=, this](int id) {
                DebugLog(Format("做出选择 dialogueOptionID = {0}", id));
                for (const ScriptOption& option : options)
                    if (option.DialogueOptionID == id) _story->SelectedOptionLineIds.push_back(option.Line.Id);
                if (_dialogueWindow) _dialogueWindow->SetSkipButtonActive(true);
                onOptionSelected(id);
            });
            Guides().CheckGuideTrigger<TriggerGuideType::InDialogue>({std::to_string(DialogueId()), "DialogueOptions"});
            co_return;
        }
    } catch (...) {
        LogError("showing a story's options", std::current_exception());
    }
    onOptionSelected(options.front().DialogueOptionID);
}

// Skipping

void DialogueManager::SkipDialogue() {
    if (_skipped || !_inDialogue || _story->IsComplete) return;
    DebugLog("跳过剧情");
    _skipped = std::make_shared<SkippedStage>();
    ++_turn;
    StopTyping();
    _story->IsRunLine = false;
    OnDialogueLineFinished();
    KeepSkipping().Detach();
}

Task<> DialogueManager::KeepSkipping() {
    for (auto skip = _skipped; _skipped == skip; co_await NextFrame()) ContinueDialogue(true);
}

Task<> DialogueManager::CancelSkip(bool showSkipCache, std::string type) {
    auto stage = std::exchange(_skipped, nullptr);
    if (!stage) co_return;
    DebugLog("取消跳过剧情");
    if (showSkipCache) co_await Survive("showing the stage after a skip", ShowSkippedStage(stage, type));
}

Task<> DialogueManager::ShowSkippedStage(std::shared_ptr<SkippedStage> stage, std::string type) {
    TouchHold hold;
    if (type == "TakePhotos") {
        if (auto& room = stage->ShowBackground)
            co_await ShowBackgroundByShowSkipped(room->Name, room->IsOnlyRecapsShow);
        if (auto& picture = stage->ShowAnimation)
            co_await ShowAnimationByShowSkipped(picture->ObjectName, picture->AnimationName, picture->IsLoop, false);
        co_return;
    }
    if (auto& room = stage->ShowBackground) ShowBackground(room->Name, room->IsOnlyRecapsShow).Detach();
    if (auto& picture = stage->ShowAnimation)
        ShowAnimation(picture->ObjectName, picture->AnimationName, picture->IsLoop, "", true).Detach();
    if (auto& phone = stage->ShowPhoneBackground) ShowPhoneBackground(phone->Name, phone->LeftOrRight).Detach();
    if (!stage->ShowItemBubble.empty()) ShowItemBubble(stage->ShowItemBubble).Detach();
    if (!stage->ShowIllustration.empty()) ShowIllustration(stage->ShowIllustration).Detach();

    Handle<DialogueWindow> window = co_await CheckOpenDialogueWindow();
    if (!window) co_return;
    Task<> speaker;
    for (const ActorEnterData& actor : stage->ActorEnter) {
        Task<> entrance =
            window->ActorEnter(actor.ActorName, actor.LeftOrRight, actor.Mood, actor.SeatIndex, actor.SpecialParam);
        if (stage->LastLocalizedLine && actor.ActorName == stage->LastLocalizedLine->Speaker) speaker = entrance;
    }
    if (stage->LastLocalizedLine) {
        co_await Survive("bringing the speaker back", speaker);
        co_await ImmediatelyShowLocalozedLine(*stage->LastLocalizedLine);
    }
    if (stage->UpdateHighlightActor) UpdateHighlightActor(*stage->UpdateHighlightActor, "").Detach();
}

Task<> DialogueManager::ImmediatelyShowLocalozedLine(ScriptLine line) {
    Handle<DialogueWindow> window = _dialogueWindow;
    if (!window) co_return;
    window->SetContinueButtonActive(false);
    co_await window->UpdateHighlightActorAndShowDialogue(line.Speaker, GetActorMood(line), GetActorName(line), false);
    if (window) window->SetDialogueText(line.Text);
}

// The end

void DialogueManager::OnBack() {
    if (_inDialogue && !_story->IsOnBacking && !_story->IsComplete) Leave().Detach();
}

Task<> DialogueManager::Leave() {
    TouchHold hold;
    _story->OnDialogueLineFinished = nullptr;
    _story->IsOnBacking = true;
    ++_turn;
    StopTyping();
    ResetSound();
    SetAutoPlay(false);
    _runner->Clear();
    CloseTryItDressUpWindow().Detach();
    if (auto entering = _story->ActorsEntering; *entering > 0) co_await Until([entering] { return *entering <= 0; });
    Messages().DispatchMessage(MessageKey::DialogueRecaps_OnBack);
    Complete().Detach();
}

void DialogueManager::DialogueComplete() {
    Complete().Detach();
}

Task<> DialogueManager::Complete() {
    DebugLog("对话完成");
    _story->IsComplete = true;
    if (!_isDialogueRecaps) _dialogueProfile->SetLeft(0);
    co_await CancelSkip(false);
    if (_dialogueWindow) {
        _dialogueWindow->SetAlwaysOnTop(false);
        _dialogueWindow->HideDialogueRecaps();
    }
    FadeMusic(1);
    if (CheckJumpScene()) co_return;
    co_await Survive("closing the story window", CloseDialogueWindow());
    co_await Survive("showing the story's points", CheckDialogueScoreEarned());
    co_await Survive("showing what is new in the album", CheckAlbumAward());
    if (CheckEnterHome() || CheckExitHome()) co_return;
    co_await Survive("opening what follows the story", CheckOpenOtherPanel());
    DialogueEndEvent();
}

bool DialogueManager::IsInScene(std::string_view name) {
    return Scene::Active().Name().find(name) != std::string::npos;
}

bool DialogueManager::LeaveFor(std::string_view scene) {
    if (IsInScene(scene)) return false;
    ResetDialogue();
    _complete = nullptr;  // whoever waited for the story goes with his scene
    GoToScene(scene);
    return true;
}

// The wardrobe opens on what the player has just chosen.
bool DialogueManager::CheckJumpScene() {
    const CurrentDialogueTempData& wishes = _story->TempData;
    if (_isDialogueRecaps || wishes.WaitingJumpSceneName.empty()) return false;
    const std::string scene = wishes.WaitingJumpSceneName;
    if (scene == SharedConsts::SceneNameDressUp && CheckHaveDressUpReward()) {
        if (!DressUpWindow::InitShowData) DressUpWindow::InitShowData.emplace();
        DressUpWindow::InitShowData->SkinId = wishes.SelectedRewardId;
    }
    return LeaveFor(scene);
}
bool DialogueManager::CheckHaveDressUpReward() const {
    return SelectedRewardId() > 0 &&
           PersistentObjectLocator::Get<GameConfig>().QueryById<SkinEntry>(SelectedRewardId());
}
bool DialogueManager::CheckEnterHome() {
    return !_isDialogueRecaps && _story->TempData.IsNeedEnterHome && LeaveFor(SharedConsts::SceneNameHome);
}
bool DialogueManager::CheckExitHome() {
    return !_isDialogueRecaps && _story->TempData.IsNeedExitHome && LeaveFor(SharedConsts::SceneNameMainTown);
}

Task<> DialogueManager::CloseDialogueWindow() {
    Messages().DispatchMessage(MessageKey::Dialogue_CompleteAndCloseDialogueWindowStart, DialogueId());
    if (_dialogueWindow) {
        co_await Survive("clearing the stage", _dialogueWindow->HideAll(false));
        if (_dialogueWindow) _dialogueWindow->CloseImmediately();
        _dialogueWindow = nullptr;
    }
    Messages().DispatchMessage(MessageKey::Dialogue_CompleteAndCloseDialogueWindowFinished, DialogueId());
}

// Whoever has just arrived wants to cook: what the opening brings is shown with the next story's.
static bool HasOnlyArrived() {
    const std::vector<int>& seen = Profile<DialogueProfile>()->CompletedDialogues;
    const DialogueEntry* only = seen.size() == 1 ? Config<DialogueConfig>().QueryById(seen.front()) : nullptr;
    return only && only->Trigger == TriggerDialogueType::BeginCGEnd;
}

Task<> DialogueManager::CheckDialogueScoreEarned() {
    const int shown = _dialogueProfile->DisplayScore;
    if (_isDialogueRecaps || HasOnlyArrived() || shown >= _dialogueProfile->Score || Config<DialogueScoreConfig>().IsMax(shown)) co_return;
    if (auto window = co_await Windows().Open<DialogueScoreWindow>()) co_await window->WaitUntilClosed();
}

Task<> DialogueManager::CheckAlbumAward() {
    if (_isDialogueRecaps || _albumRewardIds.empty() || HasOnlyArrived()) co_return;
    Handle<AlbumAwardWindow> window = co_await Windows().Open<AlbumAwardWindow>({_albumRewardIds});
    if (!window) co_return;  // another time
    _albumRewardIds.clear();
    co_await window->WaitUntilClosed();
}

Task<> DialogueManager::CheckOpenOtherPanel() {
    if (!_isDialogueRecaps && _story->TempData.OpenOtherPanelName == DecorationTaskWindow::ClassViewName)
        co_await Windows().Open<DecorationTaskWindow>();
}

// A story that follows takes over whoever waits for this one.
void DialogueManager::DialogueEndEvent() {
    const bool isRecaps = _isDialogueRecaps, isAtHome = _story->IsEnterHome;
    const int id = DialogueId();
    ResetDialogue();
    if (isRecaps) return;
    Messages().DispatchMessage(MessageKey::Dialogue_End);
    Did(Deed::SawStory);
    if (CheckDialogueTrigger<TriggerDialogueType::DialogueComplete>(id, _complete)) return;
    Guides().CheckGuideTrigger<TriggerGuideType::FinishDialogue>(id);
    Callback complete = std::exchange(_complete, nullptr);
    if (complete && !isAtHome) Guarded("going on after a story", complete);
}

void DialogueManager::ResetDialogue() {
    ChangeGameStatus(false);
    ResetSound();
    Timer::Cancel(_story->AutoContinue);
    CurrentDialogueTempData wishes = _story->TempData;  // shops ask for the chosen item afterwards
    _story = std::make_unique<StoryInProgress>();
    _story->TempData = wishes;
    _skipped = nullptr;
    _dialogueWindow = nullptr;
    _inDialogue = _isDialogueRecaps = false;
    _dialogueStartDelay = 0;
}

void DialogueManager::ResetSound() {
    _story->TypingAudio.Stop();
    _story->Sounds.clear();
}

}  // namespace Game
