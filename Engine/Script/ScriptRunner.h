// Plays the scenes of a project, one step after the other, and outlives whatever the game does meanwhile.
//
//     ScriptRunner runner(view, commands, theatre);
//     runner.SetProject(project);
//     runner.StartDialogue("TheKey");
//
// The view shows; the runner waits. A line is over once the view has asked for the next one twice, or once when the
// line had been presented: the first wish only completes it. What a story can't do is logged and ends the story, never
// more; a command that fails is logged and the story goes on.
#pragma once

#include <functional>
#include <map>
#include <memory>
#include <string>
#include <string_view>
#include <vector>

#include "Engine/Core/Handle.h"
#include "Engine/Core/Task.h"
#include "Engine/Script/ScriptLine.h"

namespace Engine {

class ScriptCommand;
struct ScriptProject;
struct ScriptStep;

class ScriptView {
public:
    virtual void DialogueStarted() {}
    virtual void RunLine(const ScriptLine& line, std::function<void()> onDialogueLineFinished) = 0;
    virtual void OnLineStatusChanged(const ScriptLine&) {}
    virtual void DismissLine(std::function<void()> onDismissalComplete) { onDismissalComplete(); }
    virtual void RunOptions(std::vector<ScriptOption> options, std::function<void(int)> onOptionSelected) = 0;
    virtual void CommandStarted(const std::string& /*words*/) {}
    virtual void DialogueComplete() = 0;

protected:
    ~ScriptView() = default;
};

class ScriptRunner : public Object {
public:
    // The commands are operations of the owner, who lives as long as the runner.
    ScriptRunner(ScriptView& view, const std::vector<ScriptCommand>& commands, Object& owner);
    ~ScriptRunner() override;

    void SetProject(std::shared_ptr<const ScriptProject> project);
    void StartDialogue(const std::string& scene);
    void Stop();   // silently; commands that still wait end as well
    void Clear();  // forgets the project, too
    void RequestNextLine();  // without a line, nothing

    // The line with that id in TextLanguageCode, else in that language's main form, else in English.
    ScriptLine GetLocalizedLine(const std::string& id) const;
    std::string TextLanguageCode = "en";  // "zh-CN"

    std::map<std::string, std::string> Variables;                                          // "$Rud"; lines say {$Rud}
    std::function<void(const std::string& name, const std::string& value)> OnVariableSet;  // by the story

private:
    Task<> Play(std::string scene);
    Task<> Say(const std::string& id);
    Task<int> Offer(const ScriptStep& step);
    Task<> Do(std::string place, std::vector<std::string> words);
    bool Holds(const ScriptStep& step) const;
    void SetStatus(ScriptLineStatus status);
    std::string WithVariables(std::string_view text) const;

    ScriptView& _view;
    const std::vector<ScriptCommand>& _commands;
    Object& _owner;
    std::shared_ptr<const ScriptProject> _project;
    std::unique_ptr<Object> _run;  // lives until the story ends or is stopped
    struct Current;
    std::shared_ptr<Current> _line;  // being shown
};

}  // namespace Engine
