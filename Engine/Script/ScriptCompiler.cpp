/*
 * Compiles scenes into flat lists of steps and matches translations with them line by line.
 * Reader::Split cuts a text into numbered lines with a depth, and a Reader descends through them,
 * turning nested blocks into steps whose targets are indices in the same list. On the way it
 * enters each text in the project and, in written order, in _spoken, by which AddScene writes the
 * readable text and AddTranslation finds the original of a line. Mistakes are collected as
 * sentences instead of thrown, so one run can show several. Scenes must come before their
 * translations, and CheckJumps after the last scene.
 */
#include "Engine/Script/ScriptCompiler.h"

#include <optional>

#include "Engine/Data/Format.h"
#include "Engine/Data/Utf8.h"

namespace Engine {

namespace {

// "Rosa (happy) as A voice: There you are!"
struct Saying {
    std::string Speaker, Mood, ShownAs;
    std::string_view Text;
};
std::optional<Saying> ReadSaying(std::string_view line) {
    // The first colon ends the head, so what is said may contain more of them.
    size_t colon = line.find(':');
    if (colon == std::string_view::npos) return std::nullopt;
    Saying saying{.Text = Trim(line.substr(colon + 1))};
    std::string_view head = Trim(line.substr(0, colon));
    // The other name is cut off before the mood is looked for, because the mood must end the head.
    // In the example above "A voice" goes first, which leaves "Rosa (happy)", then "happy", which
    // leaves "Rosa".
    if (size_t as = head.find(" as "); as != std::string_view::npos) {
        saying.ShownAs = Trim(head.substr(as + 4));
        head = Trim(head.substr(0, as));
    }
    if (size_t open = head.find('('); open != std::string_view::npos && head.ends_with(')')) {
        saying.Mood = Trim(head.substr(open + 1, head.size() - open - 2));
        head = Trim(head.substr(0, open));
    }
    saying.Speaker = head;
    return saying;
}

std::vector<std::string> WordsOf(std::string_view line) {
    std::vector<std::string> words;
    for (line = Trim(line); !line.empty(); line = Trim(line)) {
        // A quote without a partner is an ordinary character of its word.
        bool isQuoted = line[0] == '"' && line.find('"', 1) != std::string_view::npos;
        size_t end = isQuoted ? line.find('"', 1) : std::min(line.find(' '), line.size());
        // isQuoted counts as 0 or 1 here and skips the quotes. For "a b" in quotes, end is 4:
        // three characters from index 1 are taken and five removed.
        words.emplace_back(line.substr(isQuoted, end - isQuoted));
        line.remove_prefix(std::min(end + isQuoted, line.size()));
    }
    return words;
}

bool IsOption(std::string_view line) {
    return line.starts_with("->");
}

}  // namespace

// Turns the lines of one scene into steps; a branch ends where the lines are no longer deeper.
class ScriptCompiler::Reader {
public:
    Reader(ScriptCompiler& compiler, std::string scene, std::string fileName)
        : _compiler(compiler), _scene(std::move(scene)), _fileName(std::move(fileName)) {}

    // The lines are views into the text, which must outlive them. Blank lines and comments are
    // dropped but still counted, so the numbers match the file.
    static Lines Split(std::string_view text) {
        Lines lines;
        int number = 0;
        while (!text.empty()) {
            std::string_view line = text.substr(0, text.find('\n'));
            text.remove_prefix(std::min(line.size() + 1, text.size()));
            ++number;
            std::string_view words = Trim(line);
            if (words.empty() || words[0] == '#') continue;
            // Rounds down: six spaces are depth 1, three are depth 0. The search finds something,
            // because blank lines are already out.
            lines.push_back({number, line.find_first_not_of(' ') / 4, words});
        }
        return lines;
    }

    std::vector<ScriptStep> Read(const Lines& lines) {
        _lines = lines;
        // A wrong first line is reported but not skipped; it is then read like any other.
        if (_lines.empty() || _lines[0].Text != "title: " + _scene)
            Report(_lines.empty() ? 1 : _lines[0].Number,
                   "the scene begins with \"title: " + _scene + "\", like its file");
        else
            ++_next;
        // No depth is below 0, so this reads to the last line.
        ReadBlock(0);
        return std::move(_steps);
    }

private:
    bool IsAt(size_t depth) const { return _next < _lines.size() && _lines[_next].Depth == depth; }
    void Report(int number, const std::string& sentence) {
        _compiler._errors.push_back(Format("{0}:{1}: {2}", _fileName, number, sentence));
    }
    // Returns an index and not a reference, because later steps may move the vector's contents.
    size_t Add(ScriptStepKind kind, int number, std::vector<std::string> words = {}) {
        _steps.push_back({kind, std::move(words), {}, number});
        return _steps.size() - 1;
    }
    // The index that the next step will get. As a target at the end of a scene it lies one past
    // the last step.
    int Here() const { return static_cast<int>(_steps.size()); }

    // Each round uses up at least one line, and a shallower line is left to the caller.
    void ReadBlock(size_t depth) {
        while (_next < _lines.size() && _lines[_next].Depth >= depth) {
            const SourceLine& line = _lines[_next];
            if (line.Depth > depth) {
                Report(line.Number, "only what belongs to an option or a condition stands further right");
                ++_next;
            } else if (IsOption(line.Text)) {
                ReadOptions(depth);
            } else {
                ReadLine(depth);
            }
        }
    }

    void ReadOptions(size_t depth) {
        size_t options = Add(ScriptStepKind::Options, _lines[_next].Number);
        std::vector<size_t> ends;
        while (IsAt(depth) && IsOption(_lines[_next].Text)) {
            const SourceLine& line = _lines[_next++];
            std::string_view text = Trim(line.Text.substr(2));
            if (text.empty()) Report(line.Number, "the option has no text");
            _steps[options].Words.push_back(AddText(line.Number, true, {.Text = text}));
            _steps[options].Targets.push_back(Here());
            ReadBlock(depth + 1);
            // Without this step the story would run on into the branch of the next option. Its
            // target is known once all options are read.
            ends.push_back(Add(ScriptStepKind::GoOn, line.Number));
        }
        for (size_t end : ends) _steps[end].Targets = {Here()};
    }

    void ReadLine(size_t depth) {
        const SourceLine& line = _lines[_next++];
        std::vector<std::string> words = WordsOf(line.Text);
        const std::string& first = words[0];
        if (first == "if") return ReadCondition(depth, line.Number, words);
        // An else that belongs to a condition is consumed by ReadCondition and doesn't get here.
        if (first == "else") return Report(line.Number, "no condition stands above this else");
        if (first == "end") {
            Add(ScriptStepKind::End, line.Number);
        } else if (first == "jump") {
            if (words.size() != 2) return Report(line.Number, "jump wants the name of a scene");
            Add(ScriptStepKind::Jump, line.Number, {words[1]});
        } else if (first == "set") {
            if (words.size() < 2 || words.size() > 3 || words[1][0] != '$')
                return Report(line.Number, "set wants a $name and perhaps a value");
            Add(ScriptStepKind::Set, line.Number, {words[1], words.size() > 2 ? words[2] : "true"});
        } else if (const ScriptCommand* command = ScriptCommand::Find(_compiler._commands, first)) {
            std::string refusal = command->Refusal({words.begin() + 1, words.end()});
            if (!refusal.empty()) return Report(line.Number, first + " " + refusal);
            // The step keeps the command's name as its first word, while Refusal got just the
            // arguments. Omitted ones aren't filled in here; ScriptCommand::Run does that.
            Add(ScriptStepKind::Command, line.Number, std::move(words));
        } else if (auto saying = ReadSaying(line.Text)) {
            if (saying->Text.empty()) return Report(line.Number, "nothing is said here");
            Add(ScriptStepKind::Line, line.Number, {AddText(line.Number, false, *saying)});
        } else {
            Report(line.Number, "there is no command " + first + ", and nobody speaks here (\"Rosa: …\")");
        }
    }

    void ReadCondition(size_t depth, int number, std::vector<std::string>& words) {
        bool isNot = words.size() > 1 && words[1] == "not";
        if (isNot) words.erase(words.begin() + 1);
        if (words.size() < 2 || words.size() > 3 || words[1][0] != '$')
            Report(number, "if wants a $name and perhaps a value");
        // Goes on after a mistake, so that the lines below are still read as a block. This makes
        // both words exist even after a bare "if"; a missing value becomes empty.
        words.resize(3);
        size_t condition = Add(isNot ? ScriptStepKind::IfNot : ScriptStepKind::If, number, {words[1], words[2]});
        if (!IsAt(depth + 1)) Report(number, "nothing stands below this condition");
        ReadBlock(depth + 1);
        if (IsAt(depth) && _lines[_next].Text == "else") {
            size_t end = Add(ScriptStepKind::GoOn, _lines[_next++].Number);
            _steps[condition].Targets = {Here()};
            ReadBlock(depth + 1);
            _steps[end].Targets = {Here()};
        } else {
            _steps[condition].Targets = {Here()};
        }
    }

    std::string AddText(int number, bool isOption, const Saying& saying) {
        // Unique within the scene, because a line yields at most one text. The number is that of
        // the source line, so inserting a line above changes the id.
        std::string id = Format("line:{0}-{1}", _scene, number);
        _compiler._project.Texts[id] = {
            saying.Speaker, saying.Mood, saying.ShownAs, {{"en", std::string(saying.Text)}}};
        _compiler._spoken[_scene].push_back({id, isOption, number});
        return id;
    }

    ScriptCompiler& _compiler;
    std::string _scene, _fileName;
    Lines _lines;
    size_t _next = 0;
    std::vector<ScriptStep> _steps;
};

// The commands are kept by reference and must outlive the compiler.
ScriptCompiler::ScriptCompiler(const std::vector<ScriptCommand>& commands, std::string projectName)
    : _commands(commands) {
    _project.Name = std::move(projectName);
}

void ScriptCompiler::AddScene(std::string_view text, const std::string& scene, const std::string& fileName) {
    _fileNames[scene] = fileName;
    const Lines lines = Reader::Split(text);
    _project.Scenes[scene] = Reader(*this, scene, fileName).Read(lines);

    std::string& readable = _readable[scene];
    // Both lists run in the order of the file, so one pass is enough: the iterator moves on when
    // its line number comes up. Indentation is written anew from the depth, so six spaces become
    // four.
    auto spoken = _spoken[scene].begin();
    for (const SourceLine& line : lines) {
        readable.append(line.Depth * 4, ' ').append(line.Text);
        if (spoken != _spoken[scene].end() && spoken->Number == line.Number) readable += " #" + spoken++->Id;
        readable += '\n';
    }
}

std::string ScriptCompiler::ReadableText(const std::string& scene) const {
    auto found = _readable.find(scene);
    return found == _readable.end() ? "" : found->second;
}

// One mistake shifts all lines behind it, so only the first is reported.
void ScriptCompiler::AddTranslation(std::string_view text, const std::string& scene, const std::string& language,
                                    const std::string& fileName) {
    auto report = [&](int number, const std::string& sentence) {
        _errors.push_back(Format("{0}:{1}: {2}", fileName, number, sentence));
    };
    // The scene must be known, since its spoken lines are what the translation is compared with.
    if (!_fileNames.contains(scene)) return report(1, "there is no scene " + scene + " to translate");
    const std::vector<Spoken>& spoken = _spoken[scene];
    size_t next = 0;
    int number = 1;
    for (const SourceLine& line : Reader::Split(text)) {
        number = line.Number;
        // Title lines aren't spoken and have no counterpart to match.
        if (line.Text.starts_with("title:")) continue;
        if (next == spoken.size()) return report(number, "this line is one too many");
        const Spoken& original = spoken[next++];
        ScriptProject::Text& into = _project.Texts[original.Id];
        const std::string place = Format("{0}:{1}", _fileNames[scene], original.Number);
        std::string_view words;
        // The nth line here belongs to the nth spoken one. Kind and speaker are compared to notice
        // a shift; the depth isn't.
        if (IsOption(line.Text) != original.IsOption)
            return report(number,
                          (original.IsOption ? "an option should stand here, as in " : "no option stands in ") + place);
        if (original.IsOption) {
            words = Trim(line.Text.substr(2));
        } else {
            auto saying = ReadSaying(line.Text);
            if (!saying || saying->Speaker != into.Speaker)
                return report(number, Format("{0} should speak here, as in {1}",
                                             into.Speaker.empty() ? "nobody" : into.Speaker, place));
            words = saying->Text;
        }
        // Doesn't return, unlike the other mistakes, because an empty text shifts nothing behind
        // it.
        if (words.empty()) report(number, "the text is missing");
        into.ByLanguage[language] = words;
    }
    if (next < spoken.size())
        report(number, Format("the translation of {0}:{1} is missing", _fileNames[scene], spoken[next].Number));
}

// A scene may jump to one that is added later, so this can't be checked while reading.
void ScriptCompiler::CheckJumps() {
    for (const auto& [scene, steps] : _project.Scenes)
        for (const ScriptStep& step : steps)
            if (step.Kind == ScriptStepKind::Jump && !_project.Scenes.contains(step.Words[0]))
                _errors.push_back(Format("{0}:{1}: there is no scene {2} to jump to", _fileNames[scene],
                                         step.SourceLine, step.Words[0]));
}

}  // namespace Engine
