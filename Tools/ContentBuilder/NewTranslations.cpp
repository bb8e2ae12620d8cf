#include "Tools/ContentBuilder/NewTranslations.h"

#include <map>

#include "Engine/Data/Files.h"
#include "Engine/Data/TextTree.h"
#include "Tools/ContentBuilder/Languages.h"
#include "Tools/ContentBuilder/Recipe.h"

using namespace Engine;

std::vector<std::string> AddTranslations(const std::string& language, const std::string& file) {
    const TextTree written = TextTree::Parse(ReadFile(file).value_or(""), file);
    std::map<std::string, const TextLine*> texts;
    for (const TextLine& line : written.Lines()) {
        if (line.Words.size() != 2 || !line.Pairs.empty() || !line.Children.empty())
            line.Report("write a key and its text in quotes");
        texts[line.Word(0)] = &line;
    }

    std::map<std::string, std::string> changed;  // files
    for (const std::string& path : SourcesIn(".")) {
        if (!path.starts_with(Languages::Texts)) continue;
        const std::string source = ReadFile(path).value_or("");
        const TextTree tree = TextTree::Parse(source, path);
        std::map<int, std::string> replaced, added;  // by the number of a line: instead of it, or behind it
        for (const TextLine& line : tree.Lines()) {
            auto text = texts.find(line.Word(0));
            if (text == texts.end()) continue;
            const std::string own = "    " + language + " " + Languages::Quoted(text->second->Word(1)) + "\n";
            texts.erase(text);
            const TextLine* before = line.Child(language);
            if (before)
                replaced[before->Number] = own;
            else
                added[line.Children.empty() ? line.Number : line.Children.back().Number] = own;
        }
        if (replaced.empty() && added.empty()) continue;
        int number = 0;
        for (size_t at = 0; at < source.size();) {
            const size_t end = std::min(source.find('\n', at), source.size() - 1) + 1;
            ++number;
            changed[path] += replaced.contains(number) ? replaced[number] : source.substr(at, end - at);
            if (added.contains(number)) changed[path] += added[number];
            at = end;
        }
    }
    for (const auto& [key, line] : texts) line->Report("there is no English text " + key);
    if (written.HasErrors()) return written.Errors();
    for (const auto& [path, text] : changed) WriteFile(path, text);
    return {};
}
