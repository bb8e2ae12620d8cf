/*
 * Checks the words of a script against the parameters of an operation and then calls it with them.
 * The constructor template records the parameters through AddParameter; Refusal judges the words,
 * and Run relies on that judgement, fills in defaults and hands over to the stored call. The
 * conversions behind that call don't report errors: an unreadable word becomes false or 0, so
 * Refusal has to come first.
 */
#include "Engine/Script/ScriptCommand.h"

#include <algorithm>

#include "Engine/Data/Format.h"
#include "Engine/Data/Numbers.h"
#include "Engine/Data/Utf8.h"

namespace Engine {

// Keeps "neither" apart from "no", which Refusal needs and IsYes drops.
static std::optional<bool> ReadYesNo(std::string_view word) {
    for (std::string_view yes : {"true", "yes", "1"})
        if (SameIgnoringCase(word, yes)) return true;
    for (std::string_view no : {"false", "no", "0"})
        if (SameIgnoringCase(word, no)) return false;
    return std::nullopt;
}

bool ScriptCommand::IsYes(std::string_view word) {
    return ReadYesNo(word).value_or(false);
}
double ScriptCommand::NumberOf(std::string_view word) {
    return ReadDouble(word).value_or(0);
}

void ScriptCommand::AddParameter(Kind type, const std::vector<std::string_view>& parameters) {
    // Called once for each argument of the operation, in order, so the number of parameters so far
    // is the index of the next name. With too few names, at() throws.
    std::string_view text = parameters.at(Parameters.size());
    size_t equals = text.find('=');
    Parameter& parameter = Parameters.emplace_back(Parameter{std::string(text.substr(0, equals)), type, {}});
    // "caller" gets no default and is required; "name=" gets an empty one, which still counts as a
    // default.
    if (equals != std::string_view::npos) parameter.Default = text.substr(equals + 1);
}

std::string ScriptCommand::Refusal(const Words& arguments) const {
    if (arguments.size() > Parameters.size())
        return Format("takes at most {0} words, not {1}", Parameters.size(), arguments.size());
    for (size_t i = 0; i < Parameters.size(); ++i) {
        const Parameter& parameter = Parameters[i];
        if (i >= arguments.size()) {
            // With the parameters "caller" and "name=", no words at all give "lacks its caller",
            // while one word is enough.
            if (!parameter.Default) return "lacks its " + parameter.Name;
            continue;
        }
        const std::string& word = arguments[i];
        if (parameter.Type == Kind::WholeNumber && !ReadInt(word))
            return Format("wants a whole number as its {0}, not {1}", parameter.Name, word);
        if (parameter.Type == Kind::Number && !ReadFloat(word))
            return Format("wants a number as its {0}, not {1}", parameter.Name, word);
        if (parameter.Type == Kind::YesNo && !ReadYesNo(word))
            return Format("wants yes or no as its {0}, not {1}", parameter.Name, word);
    }
    return "";
}

Task<> ScriptCommand::Run(Object& owner, Words arguments) const {
    // Throws if a parameter without a default is missing. The words are taken by value because
    // they are extended here; they are gone once Run returns, even if the task still waits, so the
    // stored call converts them into values of their own first.
    for (size_t i = arguments.size(); i < Parameters.size(); ++i) arguments.push_back(Parameters[i].Default.value());
    return _run(owner, arguments);
}

const ScriptCommand* ScriptCommand::Find(const std::vector<ScriptCommand>& commands, std::string_view name) {
    // The pointer leads into the given vector and holds as long as that isn't changed.
    auto found = std::ranges::find(commands, name, &ScriptCommand::Name);
    return found == commands.end() ? nullptr : &*found;
}

}  // namespace Engine
