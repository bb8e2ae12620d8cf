/*
 * Presents a story's lines one after the other. The runner calls RunLine, which fades the group
 * in, types the text if wanted and then reports that the line is finished; the continue button
 * asks the runner for the next line, and DismissLine fades the old one out. One interruption flag
 * is shared with the running effects, which jump to their end when it is set. LineViewDemo finds
 * the story that has the wanted scene and owns the runner that plays it.
 */
#include "Game/Debug/Demos/LineView.h"

#include "Engine/Assets/AssetPackage.h"
#include "Engine/Core/Frame.h"
#include "Engine/Core/Log.h"
#include "Engine/Data/Utf8.h"
#include "Engine/Platform/Input.h"
#include "Engine/Script/ScriptCommand.h"
#include "Engine/Script/ScriptProject.h"
#include "Game/Common/Resource/AssetsManager.h"
#include "Game/Common/Utilities/GameObjectExtensions.h"
#include "Game/Common/Utilities/Settings.h"

namespace Game {

REGISTER_CLASS(LineView);
REGISTER_CLASS(LineViewDemo);

// A group at alpha 0 must not catch touches meant for what lies below it.
static void Show(CanvasGroup& group, float alpha) {
    group.Alpha = alpha;
    group.Interactable = group.BlocksTouches = alpha != 0;
}

Task<> Effects::FadeAlpha(Handle<CanvasGroup> group, float from, float to, float seconds, Callback completed,
                          Flag flag) {
    // The group is tested each frame, as it may be destroyed during the wait; completed isn't
    // called then. From 0 to 1 in 0.25 s, the alpha is 0.2 after 0.05 s. With 0 seconds the loop
    // is skipped, so nothing is divided by zero.
    for (float passed = 0; group && passed < seconds && !(flag && flag->Interrupted);) {
        group->Alpha = from + (to - from) * passed / seconds;
        passed += static_cast<float>(Clock::DeltaTime());
        co_await NextFrame();
    }
    if (!group) co_return;
    Show(*group, to);
    if (completed) completed();
}

Task<> Effects::Typewriter(Handle<CanvasText> field, std::string text, float speed, Callback completed, Flag flag) {
    constexpr double SecondsPerLetter = 0.05;
    // Letters are appended to what the field holds, so it has to be empty at the start, as RunLine
    // leaves it. Whole characters are added, not bytes, so the text is valid UTF-8 at each step.
    // Ten letters take about half a second.
    if (speed > 0)
        for (char32_t letter : Characters(text)) {
            if (!field || (flag && flag->Interrupted)) break;
            AppendUtf8(field->Text, letter);
            co_await Seconds(SecondsPerLetter);
        }
    if (!field) co_return;
    // Completes a text that was interrupted or, at speed 0, never typed.
    field->Text = std::move(text);
    if (completed) completed();
}

void LineView::OnCreate() {
    if (!canvasGroup) canvasGroup = GetObject().GetInParents<CanvasGroup>();
    // Nothing is to be seen before the first line.
    if (canvasGroup) canvasGroup->Alpha = 0;
    if (auto button = continueButton ? continueButton->Get<CanvasButton>() : nullptr)
        button->OnClick.Add(*this, [this](const Value&) { OnContinueClicked(); });
}

void LineView::OnUpdate() {
    if (continueActionType == ContinueActionType::KeyCode && RawInput::OfFrame().IsPressed(Key::Back))
        OnContinueClicked();
}

void LineView::OnContinueClicked() {
    // Between two lines there is nothing to go on from, so a late click or key is dropped.
    if (_hasLine && Runner) Runner->RequestNextLine();
}

void LineView::RunLine(const ScriptLine& line, std::function<void()> onDialogueLineFinished) {
    _hasLine = true;
    TrySetActive(lineText, true);
    TrySetActive(canvasGroup, true);
    TrySetActive(continueButton, false);
    // The interruption of the line before would otherwise end this line's effects at once.
    _interruptionFlag->Clear();

    const std::string& name = line.ShownAs.empty() ? line.Speaker : line.ShownAs;
    std::string text = line.Text;
    // With a field of its own the name goes there. Otherwise it may lead the text, as in "Anna:
    // Hello".
    if (characterNameText)
        characterNameText->Text = name;
    else if (showCharacterNameInLineView && !name.empty())
        text = name + ": " + text;
    lineText->Text = useTypewriterEffect ? "" : text;
    if (!useFadeEffect) {
        ShowGroup(true);
        return FadeComplete(text, onDialogueLineFinished);
    }
    // The fade can outlast this view, so its callback holds a handle to test, and its own copies
    // of the text and the callback.
    Effects::FadeAlpha(
        canvasGroup, 0, 1, fadeInTime,
        [this, alive = Handle<LineView>(this), text, onDialogueLineFinished] {
            if (alive) FadeComplete(text, onDialogueLineFinished);
        },
        _interruptionFlag)
        .Detach();
}

void LineView::FadeComplete(const std::string& text, const Callback& finished) {
    // If the fade was interrupted the flag is still set here, so the typewriter stops before its
    // first letter and the whole text appears.
    if (useTypewriterEffect)
        Effects::Typewriter(lineText, text, typewriterEffectSpeed, finished, _interruptionFlag).Detach();
    else
        finished();
}

void LineView::ShowGroup(bool isShown) {
    if (canvasGroup) Show(*canvasGroup, isShown ? 1 : 0);
}

void LineView::OnLineStatusChanged(const ScriptLine& line) {
    if (line.Status == ScriptLineStatus::FinishedPresenting) TrySetActive(continueButton, true);
    if (line.Status == ScriptLineStatus::Interrupted) _interruptionFlag->Set();
}

void LineView::DismissLine(std::function<void()> onDismissalComplete) {
    _hasLine = false;
    if (useFadeEffect) {
        // Gets no flag: the one of an interrupted line is still set and would cut the fade short.
        Effects::FadeAlpha(canvasGroup, 1, 0, fadeOutTime, onDismissalComplete).Detach();
        return;
    }
    ShowGroup(false);
    onDismissalComplete();
}

// It can't ask, so the story takes its first way.
void LineView::RunOptions(std::vector<ScriptOption> options, std::function<void(int)> onOptionSelected) {
    // Needs at least one option, as front() of an empty list is undefined.
    onOptionSelected(options.front().DialogueOptionID);
}

// Without the commands, which want the game's own theatre.
static std::shared_ptr<ScriptProject> OnlyLines(const ScriptProject& project) {
    // Works on a copy, so the loaded project keeps its commands. A command is replaced in its
    // place and not removed, which keeps the step numbers that other steps aim at. Since i is
    // already raised, the command at index 0 becomes a step that goes on to 1.
    auto lines = std::make_shared<ScriptProject>(project);
    for (auto& [name, steps] : lines->Scenes)
        for (int i = 0; ScriptStep & step : steps) {
            ++i;
            if (step.Kind == ScriptStepKind::Command) step = {.Kind = ScriptStepKind::GoOn, .Targets = {i}};
        }
    return lines;
}

Task<> LineViewDemo::Play() {
    static const std::vector<ScriptCommand> none;
    const std::string scene = Settings::Get("Play", "FirstMorning");
    for (const std::string& address : AssetPackage::Default().AddressesBelow("Assets/Game/Dialogue/ScriptProject/")) {
        if (!address.ends_with(".scriptproject")) continue;
        auto project = co_await AssetsManager::Instance().LoadAssetAsync<ScriptProject>(address);
        // A project that can't be loaded or lacks the scene is passed over, and the first that has
        // it is played.
        if (!project || !project->Scenes.contains(scene)) continue;
        _runner = std::make_unique<ScriptRunner>(*View, none, *this);
        _runner->SetProject(OnlyLines(*project));
        // The view only refers to the runner. It is a member here because it must live on after
        // this coroutine has ended.
        View->Runner = _runner.get();
        co_return _runner->StartDialogue(scene);
    }
    Log::Warn("No story has the scene " + scene);
}

}  // namespace Game
