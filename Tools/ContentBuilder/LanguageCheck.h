// What translations have wrong and what they lack: the game's texts, its stories, and what the town itself writes.
#pragma once

#include <functional>
#include <map>
#include <memory>
#include <string>
#include <string_view>
#include <vector>

#include "Engine/Data/TextTree.h"
#include "Tools/ContentBuilder/Languages.h"

class FontLetters;

class LanguageCheck {
public:
    LanguageCheck();  // of the sources in this folder
    ~LanguageCheck();

    // Sentences with file and line. Only languages that have begun lack something.
    std::vector<std::string> Mistakes, Missing;
    // What is left to translate into a language, as it would stand in its files, but in English.
    std::string WorkFor(const std::string& language) const;

private:
    using TextsByKey = std::map<std::string, Engine::TextLine>;
    // What the server writes to players: a letter, a notice, a cook's line, a guild.
    struct TownText {
        std::string Section, Name, Place;
        std::map<std::string, std::vector<std::string>> Words;  // by the language's code
        std::map<std::string, std::string> Places;              // of those that have a file of their own
    };
    void ReadTexts();
    void ReadTownTexts();
    void ReadTownTranslations(const std::string& language);
    void CheckTexts(const std::string& language);
    void CheckStories(const std::string& language);
    void CheckTownTexts(const std::string& language);
    void CheckLegalTexts(const std::string& language);
    void CompareMarks(const std::string& place, const std::string& name, const std::string& english,
                      const std::string& text);
    void CompareScene(const Languages::Scene& scene, const std::string& file);
    std::string FindScene(const std::string& name) const;
    bool IsTold(const std::string& scene, const std::string& language) const;

    std::map<std::string, TextsByKey> _texts;  // by language
    std::vector<std::string> _textFiles, _scenes;
    std::map<std::string, std::vector<std::string>> _told;  // scenes that stand in a language's own file
    std::vector<TownText> _town;
    std::unique_ptr<FontLetters> _letters;
};
