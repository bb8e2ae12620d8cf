// The scenes of one folder and all that is said in them, as the content builder made them. How they are written stands
// in ScriptCompiler.h.
#pragma once

#include <map>
#include <string>
#include <vector>

#include "Engine/Core/Fields.h"

namespace Engine {

// What a step does with its words and targets, which are steps of the same scene:
//     Line      its id
//     Options   their ids; where each goes on
//     Command   its name and arguments
//     Set       a variable, its value
//     If, IfNot a variable, the value that it must have or nothing; where it goes on otherwise
//     GoOn      where
//     Jump      another scene
ENUM(ScriptStepKind, Line, Options, Command, Set, If, IfNot, GoOn, Jump, End)

struct ScriptStep {
    ScriptStepKind Kind = ScriptStepKind::End;
    std::vector<std::string> Words;
    std::vector<int> Targets;
    int SourceLine = 0;
    RECORD(ScriptStep, Kind, Words, Targets, SourceLine)
};

struct ScriptProject : Asset {
    struct Text {
        std::string Speaker, Mood, ShownAs;
        std::map<std::string, std::string> ByLanguage;  // "en", "de", "zh"
        RECORD(Text, Speaker, Mood, ShownAs, ByLanguage)
    };
    std::string Name;
    std::map<std::string, std::vector<ScriptStep>> Scenes;
    std::map<std::string, Text> Texts;  // by line id
    RECORD(ScriptProject, Name, Scenes, Texts)

    // "TheKey.script:12", for whoever has to mend it.
    std::string PlaceOf(const std::string& scene, const ScriptStep& step) const;
};

}  // namespace Engine
