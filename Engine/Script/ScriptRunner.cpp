/*
 * Runs a story as one coroutine that reads steps from the project and waits wherever the view or a
 * command has to finish first. StartDialogue creates the run object that this coroutine is tied
 * to, and Play then hands each step to Say, Offer, Do or Holds. A shown line is shared between the
 * runner and the view's callbacks, and RequestNextLine moves it on until its dismissal wakes Say.
 * View calls and the variable hook can stop or restart the runner from inside, so state is changed
 * before the view is told, and Play checks its own run again before each step.
 */
#include "Engine/Script/ScriptRunner.h"

#include <stdexcept>

#include "Engine/Core/Guard.h"
#include "Engine/Core/Log.h"
#include "Engine/Data/Format.h"
#include "Engine/Script/ScriptCommand.h"
#include "Engine/Script/ScriptProject.h"

namespace Engine {

static constexpr int MostStepsAtOnce = 10000;  // more is a story that runs in circles without a word

std::string ScriptProject::PlaceOf(const std::string& scene, const ScriptStep& step) const {
    return Format("{0}/{1}.script:{2}", Name, scene, step.SourceLine);
}

// One shown line with the signal that it has been dismissed. It is shared because the view's
// callbacks may still hold it after the runner has moved on to another line.
struct ScriptRunner::Current {
    ScriptLine Line;
    TaskSource<> Gone;
};

ScriptRunner::ScriptRunner(ScriptView& view, const std::vector<ScriptCommand>& commands, Object& owner)
    : _view(view), _commands(commands), _owner(owner) {}
ScriptRunner::~ScriptRunner() {
    Stop();  // before the line that is being shown goes: whoever waits for it would tell the next one
}

void ScriptRunner::SetProject(std::shared_ptr<const ScriptProject> project) {
    Stop();
    _project = std::move(project);
}
void ScriptRunner::Stop() {
    _run.reset();
    _line.reset();
}
void ScriptRunner::Clear() {
    SetProject(nullptr);
}

void ScriptRunner::StartDialogue(const std::string& scene) {
    Stop();
    _run = std::make_unique<Object>();
    StopsWith(*_run, [&] { return Play(scene); }).Detach();
}

Task<> ScriptRunner::Play(std::string scene) {
    // Names this very run. Testing _run for null would not do, since a StartDialogue from within a
    // step puts a new object there.
    const LifeId run(*_run);
    // Holds the project for the whole story, so the step reference below stays valid even if a
    // callback sets another project.
    const auto project = _project;
    try {
        // Thrown inside the try, so the view still hears DialogueComplete, though DialogueStarted
        // was never called.
        if (!project) throw std::runtime_error("no project is set");
        _view.DialogueStarted();
        int stepsAtOnce = 0;
        for (size_t next = 0;;) {
            if (!run.IsAlive()) co_return;
            auto found = project->Scenes.find(scene);
            if (found == project->Scenes.end()) throw std::runtime_error("there is no scene " + scene);
            // Running past the last step ends the story just as an End step does.
            if (next >= found->second.size()) break;
            const ScriptStep& step = found->second[next++];
            // Only a line or a choice sets the count back. Commands, variables and jumps add up,
            // so the 10001st of them in a row ends the story.
            if (++stepsAtOnce > MostStepsAtOnce) throw std::runtime_error("the story runs in circles");

            if (step.Kind == ScriptStepKind::End) break;
            switch (step.Kind) {
                case ScriptStepKind::Line:
                    co_await Say(step.Words.at(0));
                    stepsAtOnce = 0;
                    break;
                case ScriptStepKind::Options:
                    // The chosen index picks the target, and a target is an index into the steps
                    // of the same scene. A missing one throws and ends the story.
                    next = static_cast<size_t>(step.Targets.at(static_cast<size_t>(co_await Offer(step))));
                    stepsAtOnce = 0;
                    break;
                case ScriptStepKind::Command: co_await Do(project->PlaceOf(scene, step), step.Words); break;
                case ScriptStepKind::Set:
                    Variables[step.Words.at(0)] = step.Words.at(1);
                    if (OnVariableSet) OnVariableSet(step.Words[0], step.Words[1]);
                    break;
                case ScriptStepKind::If:
                case ScriptStepKind::IfNot:
                    // Going on means entering the branch. If with a condition that fails, or IfNot
                    // with one that holds, takes the target instead.
                    if (Holds(step) != (step.Kind == ScriptStepKind::If))
                        next = static_cast<size_t>(step.Targets.at(0));
                    break;
                case ScriptStepKind::GoOn: next = static_cast<size_t>(step.Targets.at(0)); break;
                case ScriptStepKind::Jump:
                    scene = step.Words.at(0);
                    next = 0;
                    break;
                case ScriptStepKind::End: break;
            }
        }
    } catch (...) {
        LogError("playing the scene " + scene, std::current_exception());
    }
    // A stopped run ends without a word to the view, and must not touch the run that may have
    // replaced it.
    if (!run.IsAlive()) co_return;
    // Comes before DialogueComplete, so that the view can start the next dialogue from there
    // without having it stopped here.
    Stop();
    _view.DialogueComplete();
}

Task<> ScriptRunner::Say(const std::string& id) {
    auto current = std::make_shared<Current>(Current{GetLocalizedLine(id), {}});
    _line = current;
    _view.RunLine(current->Line, [this, current] {
        // A late call for an earlier line, or for one already finished or dismissed, changes
        // nothing.
        if (_line == current && current->Line.Status < ScriptLineStatus::FinishedPresenting)
            SetStatus(ScriptLineStatus::FinishedPresenting);
    });
    // Taken through the local pointer, as RunLine may already have led to the line being dismissed
    // and _line emptied.
    Task<> gone = current->Gone.GetTask();
    current.reset();  // else the line would wait for itself when the story is dropped
    co_await gone;
}

// Needs a line. The view gets a copy, because its reaction may drop the line that a reference
// would point into.
void ScriptRunner::SetStatus(ScriptLineStatus status) {
    _line->Line.Status = status;
    _view.OnLineStatusChanged(ScriptLine(_line->Line));
}

void ScriptRunner::RequestNextLine() {
    if (!_line) return;
    if (_line->Line.Status == ScriptLineStatus::Running) return SetStatus(ScriptLineStatus::Interrupted);
    // Keeps the line alive until the view reports the dismissal done. _line is emptied before the
    // view is asked, so a further request meanwhile does nothing, and a next line begun from the
    // callback isn't wiped out.
    auto dismissed = _line;
    SetStatus(ScriptLineStatus::Dismissed);
    _line.reset();
    _view.DismissLine([dismissed] { dismissed->Gone.Set(); });
}

Task<int> ScriptRunner::Offer(const ScriptStep& step) {
    std::vector<ScriptOption> options;
    for (const std::string& id : step.Words)
        options.push_back({static_cast<int>(options.size()), GetLocalizedLine(id)});
    Task<int> answer;
    {
        TaskSource<int> chosen;  // a view that goes without an answer leaves it at the first option
        answer = chosen.GetTask();
        // Counted before the options are moved away. With three options the answers 0 to 2 are
        // taken; -1 or 3 is ignored and the story keeps waiting.
        const int count = static_cast<int>(options.size());
        _view.RunOptions(std::move(options), [chosen, count](int option) {
            if (option >= 0 && option < count) chosen.Set(option);
        });
    }
    co_return co_await answer;
}

// What is wrong with the command itself ends the story, a failure in it doesn't.
Task<> ScriptRunner::Do(std::string place, std::vector<std::string> words) {
    const ScriptCommand* command = ScriptCommand::Find(_commands, words.at(0));
    if (!command) throw std::runtime_error(Format("{0}: there is no command {1}", place, words[0]));
    std::string all;
    for (const std::string& word : words) all += word + " ";
    _view.CommandStarted(all);
    // From here on the words are the arguments only. They are this coroutine's own copy, so the
    // project stays as it is.
    words.erase(words.begin());
    if (std::string refusal = command->Refusal(words); !refusal.empty())
        throw std::runtime_error(Format("{0}: {1} {2}", place, command->Name, refusal));
    try {
        // Tied to the run, so stopping the story ends the command too.
        Task<> task = StopsWith(*_run, [&] { return command->Run(_owner, words); });
        // A waiting command that is done at once still takes a frame, so the next step doesn't
        // follow in the same one.
        if (command->Waits && task.IsDone()) co_await NextFrame();
        co_await task;
    } catch (...) {
        LogError(place + ": " + command->Name, std::current_exception());
    }
}

bool ScriptRunner::Holds(const ScriptStep& step) const {
    auto variable = Variables.find(step.Words.at(0));
    const std::string value = variable == Variables.end() ? "" : variable->second;
    const std::string& wanted = step.Words.at(1);
    // Without a wanted value the variable only has to be set to something other than "false", so
    // "0" holds too. Otherwise the texts must be equal.
    return wanted.empty() ? !value.empty() && value != "false" : value == wanted;
}

// "zh-CN", then "zh", then English.
static const std::string* FindText(const std::map<std::string, std::string>& texts, const std::string& language) {
    // A code without a dash stays whole, since find then gives npos; "en" is simply looked up
    // again.
    for (const std::string& code : {language, language.substr(0, language.find('-')), std::string("en")})
        if (auto found = texts.find(code); found != texts.end()) return &found->second;
    return nullptr;
}

ScriptLine ScriptRunner::GetLocalizedLine(const std::string& id) const {
    ScriptLine line{.Id = id};
    // An unknown id is no error: the line comes back with its id alone.
    if (!_project) return line;
    auto found = _project->Texts.find(id);
    if (found == _project->Texts.end()) return line;
    const ScriptProject::Text& text = found->second;
    line.Speaker = text.Speaker;
    line.Mood = text.Mood;
    line.ShownAs = text.ShownAs;
    if (const std::string* words = FindText(text.ByLanguage, TextLanguageCode)) line.Text = WithVariables(*words);
    return line;
}

std::string ScriptRunner::WithVariables(std::string_view text) const {
    std::string filled;
    for (size_t begin; (begin = text.find("{$")) != std::string_view::npos;) {
        size_t end = text.find('}', begin);
        if (end == std::string_view::npos) break;
        filled += text.substr(0, begin);
        // The dollar sign is part of the name. In "Hi {$Rud}!" begin is 3 and end is 8, so the key
        // is "$Rud" and "!" is left to search. An unknown variable leaves nothing behind, an
        // unclosed brace stays as written, and inserted values are not searched again.
        auto variable = Variables.find(std::string(text.substr(begin + 1, end - begin - 1)));
        if (variable != Variables.end()) filled += variable->second;
        text.remove_prefix(end + 1);
    }
    return filled.append(text);
}

}  // namespace Engine
