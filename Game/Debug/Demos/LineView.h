// A plain view of a story's lines, on a canvas: a text that fades in and may be typed letter by letter, and a button
// that goes on. The game tells its stories in a window of its own; this one is for trying the script runner.
//
//     ./play --scene LineViewDemo --setting Play=FirstMorning
#pragma once

#include <functional>
#include <memory>

#include "Engine/Canvas/CanvasButton.h"
#include "Engine/Canvas/CanvasText.h"
#include "Engine/Core/Task.h"
#include "Engine/Script/ScriptRunner.h"
#include "Game/Engine.h"

namespace Game {

ENUM(ContinueActionType, None, KeyCode, InputSystemAction, InputSystemActionFromAsset)  // only the key has an effect

// Shared by whoever stops a motion and the motion itself.
struct InterruptionFlag {
    bool Interrupted = false;
    void Set() { Interrupted = true; }
    void Clear() { Interrupted = false; }
};

namespace Effects {
using Flag = std::shared_ptr<const InterruptionFlag>;  // null: nothing stops it
// Both jump to their end when they are stopped.
Task<> FadeAlpha(Handle<CanvasGroup> group, float from, float to, float seconds, Callback completed, Flag flag = {});
Task<> Typewriter(Handle<CanvasText> field, std::string text, float speed, Callback completed, Flag flag);
}  // namespace Effects

class LineView : public Component, public ScriptView {
public:
    Handle<CanvasGroup> canvasGroup;
    bool useFadeEffect = true;
    float fadeInTime = 0.25f, fadeOutTime = 0.05f;
    Handle<CanvasText> lineText, characterNameText;  // without the second, the line may begin with the name
    bool showCharacterNameInLineView = true;
    bool useTypewriterEffect = false;
    float typewriterEffectSpeed = 0;  // above 0: a letter takes 0.05 s, whatever the speed
    Handle<SceneObject> continueButton;
    ContinueActionType continueActionType = ContinueActionType::None;

    Handle<ScriptRunner> Runner;  // hears that the player wants the next line

    void RunLine(const ScriptLine& line, std::function<void()> onDialogueLineFinished) override;
    void OnLineStatusChanged(const ScriptLine& line) override;
    void DismissLine(std::function<void()> onDismissalComplete) override;
    void RunOptions(std::vector<ScriptOption> options, std::function<void(int)> onOptionSelected) override;
    void DialogueComplete() override {}
    void OnContinueClicked();

protected:
    void OnCreate() override;
    void OnUpdate() override;

private:
    void FadeComplete(const std::string& text, const Callback& finished);
    void ShowGroup(bool isShown);

    std::shared_ptr<InterruptionFlag> _interruptionFlag = std::make_shared<InterruptionFlag>();
    bool _hasLine = false;

    CLASS(LineView, Component, canvasGroup, useFadeEffect, fadeInTime, fadeOutTime, lineText, characterNameText,
          showCharacterNameInLineView, useTypewriterEffect, typewriterEffectSpeed, continueButton, continueActionType)
};

// Plays a scene of the game's own stories, without what else happens in it.
class LineViewDemo : public Component {
public:
    Handle<LineView> View;

protected:
    void OnStart() override { Play().Detach(); }

private:
    Task<> Play();
    std::unique_ptr<ScriptRunner> _runner;
    CLASS(LineViewDemo, Component, View)
};

}  // namespace Game
