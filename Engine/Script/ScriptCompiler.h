// Reads stories as people write them. One file is one scene:
//
//     title: FirstMorning
//     # a comment
//     ShowBackground Bg_Street_01                 a command and its arguments; "quoted words" keep their blanks
//     Rosa (happy): There you are!                who speaks, how he looks and what he says
//     Grandma as Unknown caller: Don't salt it.   under another name
//     : The soup boils over.                      told by nobody
//     -> Open the window                          options follow one another; what belongs to one stands below it
//         set $window                             "set $dish soup" gives it another value than true
//     -> Taste it, {$Rud}
//         end
//     if $window                                  also "if not $window" and "if $dish soup"
//         Rud: It's cold.
//     else
//         Rud: It's warm.
//     jump TheBook                                another scene of the same folder
//
// A translation has only what is spoken, in the same order: "Rosa: …" and "-> …".
#pragma once

#include <string>
#include <string_view>
#include <vector>

#include "Engine/Script/ScriptCommand.h"
#include "Engine/Script/ScriptProject.h"

namespace Engine {

class ScriptCompiler {
public:
    ScriptCompiler(const std::vector<ScriptCommand>& commands, std::string projectName);

    // The file's name stands in the errors. Translations come after the scene itself.
    void AddScene(std::string_view text, const std::string& scene, const std::string& fileName);
    void AddTranslation(std::string_view text, const std::string& scene, const std::string& language,
                        const std::string& fileName);
    void CheckJumps();  // when all scenes are there

    const ScriptProject& Project() const { return _project; }
    // The scene again, without comments, each spoken line and option with its id: "Rosa: Hello #line:TheKey-12".
    std::string ReadableText(const std::string& scene) const;
    const std::vector<std::string>& Errors() const { return _errors; }

private:
    struct SourceLine {
        int Number = 0;
        size_t Depth = 0;  // levels of four spaces
        std::string_view Text;
    };
    struct Spoken {
        std::string Id;
        bool IsOption = false;
        int Number = 0;
    };
    using Lines = std::vector<SourceLine>;
    class Reader;

    const std::vector<ScriptCommand>& _commands;
    ScriptProject _project;
    std::map<std::string, std::vector<Spoken>> _spoken;  // by scene, in written order
    std::map<std::string, std::string> _fileNames, _readable;
    std::vector<std::string> _errors;
};

}  // namespace Engine
