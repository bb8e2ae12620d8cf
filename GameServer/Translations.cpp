#include "GameServer/Translations.h"

#include <filesystem>

#include "Game/Common/Utilities/Localization.h"
#include "GameServer/Service.h"

namespace GameServer {

std::map<std::string, Engine::TextLine> TranslationsOf(const std::string& heading, const std::string& name) {
    using namespace Game::Localization;
    static const std::map<std::string, Engine::TextTree> files = [] {
        std::map<std::string, Engine::TextTree> read;
        for (const std::string& language : AllLanguages())
            if (const std::string path = BesideProgram("Translations." + language + ".txt"); std::filesystem::exists(path))
                read.emplace(CodeOf(language), Engine::TextTree::Load(path)).first->second.LogErrors();
        return read;
    }();
    std::map<std::string, Engine::TextLine> found;
    for (const auto& [code, file] : files)
        for (const Engine::TextLine& section : file.Lines())
            if (const Engine::TextLine* line = section.Is(heading) ? section.Child(name) : nullptr) found[code] = *line;
    return found;
}

}  // namespace GameServer
