/*
 * Holds the translations against the English originals and sorts what it finds into Mistakes,
 * which are wrong, and Missing, which is still to be done. The constructor does all of the
 * checking: it first gathers texts, scenes and the town's words from the sources, then goes
 * through the languages that have texts and compares them with what was gathered. Letters are
 * looked up in the delivered fonts for all three kinds. WorkFor uses the gathered data but reads
 * the source files once more for their order and comments, so the current folder must still be the
 * one with the sources. A static rule at the end makes the check part of the content's other
 * rules.
 */
#include "Tools/ContentBuilder/LanguageCheck.h"

#include <hb.h>

#include <algorithm>
#include <filesystem>
#include <set>

#include "Engine/Animation/Keys.h"
#include "Engine/Data/Files.h"
#include "Engine/Data/Format.h"
#include "Engine/Data/Numbers.h"
#include "Engine/Data/Utf8.h"
#include "Engine/Script/ScriptCompiler.h"
#include "Game/Common/Dialogue/DialogueManager.h"
#include "Game/Common/GameComponent/GameSetting/GameSettingProfile.h"
#include "Game/Common/Utilities/Localization.h"
#include "Tools/ContentBuilder/ContentCheck.h"
#include "Tools/ContentBuilder/Languages.h"
#include "Tools/ContentBuilder/Recipe.h"

using namespace Engine;
using Game::Localization::CodeOf;

// Which letters the delivered fonts have for the readers of a language.
class FontLetters {
public:
    // A line with "names" is passed over; the others each give one set of letters, read from the
    // font file's own table of characters. Face and blob can be released at once, since the set
    // doesn't depend on them; the set itself lives until the destructor.
    FontLetters() {
        TextTree fonts = TextTree::Parse(ReadFile("Font/Fonts.font").value_or(""), "Font/Fonts.font");
        for (const TextLine& line : fonts.Lines()) {
            if (line.Has("names")) continue;
            hb_blob_t* file = hb_blob_create_from_file(line["file"].AsText().c_str());
            hb_face_t* face = hb_face_create(file, static_cast<unsigned>(line["face"].AsInt(0)));
            hb_set_t* letters = hb_set_create();
            hb_face_collect_unicodes(face, letters);
            _fonts.push_back({line["language"].AsText(""), letters});
            hb_face_destroy(face);
            hb_blob_destroy(file);
        }
    }
    ~FontLetters() {
        for (const Font& font : _fonts) hb_set_destroy(font.Letters);
    }
    // Empty when all is well. A letter of an alphabet that only a second font has would look foreign in its word.
    std::string MistakeIn(const std::string& text, const std::string& language) const {
        // Below 0x2000 a letter must be in the first font that Fonts.font lists, so the order of
        // that file matters. From there up to 0x1F000 it may come from any font that is for
        // everybody or for this language: "é" (0xE9) needs the main font, "中" (0x4E2D) doesn't.
        constexpr char32_t EndOfAlphabets = 0x2000, FirstPicture = 0x1F000;
        // Without fonts there is nothing to compare with, and front() below needs at least one.
        if (_fonts.empty()) return "";
        for (char32_t letter : Characters(text)) {
            if (letter < 0x80 || letter >= FirstPicture) continue;
            std::string shown;
            AppendUtf8(shown, letter);
            if (letter < EndOfAlphabets && !hb_set_has(_fonts.front().Letters, letter))
                return "the game's main font has no " + shown;
            if (std::ranges::none_of(_fonts, [&](const Font& font) {
                    return (font.Language.empty() || font.Language == language) && hb_set_has(font.Letters, letter);
                }))
                return "no font of this language has " + shown;
        }
        return "";
    }

private:
    struct Font {
        std::string Language;  // empty: everybody has it
        hb_set_t* Letters;
    };
    std::vector<Font> _fonts;
};

namespace {

// Relative to the folder of the sources, which must be the current one while a check runs.
constexpr const char* Server = "../GameServer/";

std::string Listed(const std::vector<std::string>& names) {
    std::string list;
    for (const std::string& name : names) list += (list.empty() ? "" : ", ") + name;
    return list;
}

// "{0}" and "[/color]", sorted; a number may be used more than once, as words around it need it.
std::vector<std::string> MarksIn(std::string_view text) {
    // Gaps go into a set, so "{0} and {0}" counts once. Tags go into the list each time they
    // occur, so a translation must have as many of them as the English text.
    std::set<std::string> gaps;
    std::vector<std::string> marks;
    for (size_t at = 0; at < text.size(); ++at) {
        const char open = text[at];
        if (open != '{' && open != '[' && open != '<') continue;
        // A doubled brace is a written brace, not a gap; both characters are skipped, and "{{0}}"
        // gives no mark.
        if (text.substr(at).starts_with("{{")) {
            ++at;
            continue;
        }
        // The search goes on right behind the opening character, not behind the closing one, so
        // "[color={0}]" gives both "[color={0}]" and "{0}". What follows ":" or "," in a gap is
        // cut off: "{0:N0}" counts as "{0}". A gap that is never closed is still noted, a tag that
        // is never closed isn't. Tags beginning with "br" don't count, so line breaks may differ
        // between languages.
        const size_t end = text.find(open == '{' ? '}' : open == '[' ? ']' : '>', at);
        const std::string inside(text.substr(at + 1, end == text.npos ? end : end - at - 1));
        if (open == '{')
            gaps.insert("{" + inside.substr(0, inside.find_first_of(":,")) + "}");
        else if (end != text.npos && !inside.starts_with("br") && (inside[0] == '/' || std::isalpha(inside[0])))
            marks.emplace_back(text.substr(at, end + 1 - at));
    }
    marks.insert(marks.end(), gaps.begin(), gaps.end());
    // CompareMarks uses set_difference, which needs both lists sorted.
    std::ranges::sort(marks);
    return marks;
}

// The lines are copied because the views from SplitAt point into text, which ends with this
// function. Line n of the file is at index n - 1.
std::vector<std::string> LinesOf(const std::string& path) {
    const std::string text = ReadFile(path).value_or("");
    std::vector<std::string> lines;
    for (std::string_view line : SplitAt(text, '\n')) lines.emplace_back(line);
    return lines;
}

}  // namespace

// Both readers must be done before the loop, as the checks only look at what they have gathered.
// The loop takes its languages from _texts, so one without a single text of the game isn't asked
// for everything else.
LanguageCheck::LanguageCheck() : _letters(std::make_unique<FontLetters>()) {
    ReadTexts();
    ReadTownTexts();
    for (const auto& [language, texts] : _texts) {
        if (language == "English") continue;
        CheckTexts(language);
        CheckStories(language);
        CheckTownTexts(language);
        CheckLegalTexts(language);
    }
}
// Defined here because the header only declares FontLetters, and the unique_ptr needs the whole
// class to delete it.
LanguageCheck::~LanguageCheck() = default;

void LanguageCheck::ReadTexts() {
    const std::vector<std::string> sources = SourcesIn(".");
    // The English scenes are collected in a pass of their own: CompareScene looks for the original
    // in _scenes, and a translation may come before it in the list of sources.
    for (const std::string& path : sources)
        if (path.starts_with(Languages::Stories) && Languages::Of(path) == "English") _scenes.push_back(path);
    for (const std::string& path : sources) {
        const std::string language = Languages::Of(path);
        if (path.starts_with(Languages::Texts) && path.ends_with(".txt")) {
            const TextTree tree = TextTree::Parse(ReadFile(path).value_or(""), "Content/" + path);
            // The first line with a key stays, and a later English one is reported with the place
            // of the first.
            for (const Languages::Text& text : Languages::TextsIn(tree))
                if (auto [first, isNew] = _texts[text.Language].emplace(text.Key, text.Line); !isNew && text.Language == "English")
                    text.Line.Report(text.Key + " stands in " + first->second.Place() + ", too");
            // Taken only after the loop, so that what TextsIn and the loop report is among the
            // errors.
            Mistakes.insert(Mistakes.end(), tree.Errors().begin(), tree.Errors().end());
            _textFiles.push_back(path);
        } else if (path.starts_with(Languages::Stories)) {
            // A language tells its stories in one file, such as French.script, with many scenes,
            // or in a file for each, such as TheKey.fr.script, whose scene is named by what stands
            // before the first dot. Both ways end in _told.
            const std::string name = path.substr(path.rfind('/') + 1);
            if (name == language + ".script") {
                for (const Languages::Scene& scene : Languages::ScenesOf(ReadFile(path).value_or(""))) {
                    _told[language].push_back(scene.Name);
                    CompareScene(scene, "Content/" + path);
                }
            } else if (language != "English") {
                _told[language].push_back(name.substr(0, name.find('.')));
            }
        }
    }
}

// Who speaks when.
void LanguageCheck::CompareScene(const Languages::Scene& scene, const std::string& file) {
    const std::string original = FindScene(scene.Name);
    ScriptCompiler compiler(Game::DialogueManager::Commands(), scene.Name);
    if (original.empty()) {
        Mistakes.push_back(Format("{0}:{1}: there is no story {2}", file, scene.Text.find_first_not_of('\n') + 1, scene.Name));
        return;
    }
    compiler.AddScene(ReadFile(original).value_or(""), scene.Name, "Content/" + original);
    compiler.AddTranslation(scene.Text, scene.Name, "", file);
    // The compiler has errors of both files; those of the English scene aren't the translation's
    // and are left out.
    for (const std::string& error : compiler.Errors())
        if (error.starts_with(file)) Mistakes.push_back(error);
}
std::string LanguageCheck::FindScene(const std::string& name) const {
    // The slash makes the whole file name count: "Soup" must not find "ColdSoup.script".
    auto scene = std::ranges::find_if(_scenes, [&](const std::string& path) { return path.ends_with("/" + name + ".script"); });
    return scene == _scenes.end() ? "" : *scene;
}

bool LanguageCheck::IsTold(const std::string& scene, const std::string& language) const {
    // Takes a path from _scenes and cuts it down to the name that ReadTexts put into _told:
    // ".../TheKey.script" becomes "TheKey".
    const std::string name = scene.substr(scene.rfind('/') + 1);
    auto told = _told.find(language);
    return told != _told.end() && std::ranges::count(told->second, name.substr(0, name.find('.'))) > 0;
}

void LanguageCheck::CompareMarks(const std::string& place, const std::string& name, const std::string& english,
                                 const std::string& text) {
    // Only which marks there are and how often is compared, not their order, because languages
    // order their words differently. With "[b]" twice in English and once in the translation, one
    // "[b]" is lost.
    const std::vector<std::string> wanted = MarksIn(english), found = MarksIn(text);
    std::vector<std::string> lost, added;
    std::ranges::set_difference(wanted, found, std::back_inserter(lost));
    std::ranges::set_difference(found, wanted, std::back_inserter(added));
    if (!lost.empty()) Mistakes.push_back(place + ": " + name + " lacks " + Listed(lost) + ", which the English text has");
    if (!added.empty()) Mistakes.push_back(place + ": " + name + " has " + Listed(added) + ", unlike the English text");
}

void LanguageCheck::CheckTexts(const std::string& language) {
    const TextsByKey &english = _texts["English"], &own = _texts[language];
    for (const auto& [key, line] : own) {
        // Word(1) is the text in both: an English line begins with the key, a translation with its
        // language. The call of at() finds the key because TextsIn gives the English text before
        // any translation of the same line.
        CompareMarks(line.Place(), key, english.at(key).Word(1), line.Word(1));
        if (std::string mistake = _letters->MistakeIn(line.Word(1), language); !mistake.empty())
            Mistakes.push_back(line.Place() + ": " + mistake);
    }
    for (const auto& [key, line] : english)
        if (!own.contains(key) && !line.FileName().ends_with("/Names.txt"))
            Missing.push_back(line.Place() + ": " + language + " lacks " + key);
}

void LanguageCheck::CheckStories(const std::string& language) {
    for (const std::string& scene : _scenes)
        if (!IsTold(scene, language)) Missing.push_back("Content/" + scene + ": " + language + " lacks this story");
    for (const std::string& path : SourcesIn(".")) {
        if (!path.starts_with(Languages::Stories) || Languages::Of(path) != language) continue;
        int number = 0;
        for (const std::string& line : LinesOf(path))
            if (++number; !line.starts_with('#'))
                if (std::string mistake = _letters->MistakeIn(line, language); !mistake.empty())
                    Mistakes.push_back(Format("Content/{0}:{1}: {2}", path, number, mistake));
    }
}

void LanguageCheck::CheckLegalTexts(const std::string& language) {
    // The files are numbered by the value of the language in LanguageType, the same number that
    // Languages::Of reads back. The name must be one of that enum, since the result is used
    // without asking whether there is one.
    const std::string ending =
        "_" + std::to_string(static_cast<int>(*EnumValue<Game::LanguageType>(language))) + ".txt";
    for (const char* name : {"PrivacyPolicy", "TermsOfService"}) {
        const std::string start = std::string(Languages::Legal) + name;
        // A document counts as lacking only if the one numbered 1 exists to be translated.
        if (ReadFile(start + "_1.txt") && !ReadFile(start + ending))
            Missing.push_back("Content/" + start + "_1.txt: " + language + " lacks it: " + name + ending);
    }
}

// The town's own words: the server's files have them in English and perhaps others; each language may have them in a
// file of its own, Translations.French.txt.
void LanguageCheck::ReadTownTexts() {
    for (const char* section : {"Letters", "Notices", "Neighbours", "Guilds"}) {
        const std::string file = std::string(section) + ".txt";
        TextTree tree = TextTree::Parse(ReadFile(Server + file).value_or(""), "GameServer/" + file);
        for (const TextLine& line : tree.Lines()) {
            if (line.Is("rules")) continue;
            TownText text{.Section = section, .Name = line.Word(0), .Place = line.Place()};
            for (const TextLine& child : line.Children) {
                // Words are written in two ways. Under Says, Name and Motto each pair is a code
                // and one text, and they add up in the order of the lines: a guild with Name and
                // then Motto has two texts for a code. Other children, but for Emblem, begin with
                // the code and have all its texts behind it.
                if (child.Is("Says") || child.Is("Name") || child.Is("Motto"))
                    for (const auto& [code, words, asked] : child.Pairs) text.Words[code].push_back(words);
                else if (!child.Is("Emblem"))
                    text.Words[child.Word(0)].assign(child.Words.begin() + 1, child.Words.end());
            }
            // Asking with [] leaves an empty "EN" entry where there was none. CheckTownTexts and
            // WorkFor count on it, as they use at("EN").
            if (text.Words["EN"].empty())
                Mistakes.push_back(line.Place() + ": everybody may read it, so it must be written in English (EN), too");
            else if (line.Is("guild"))
                text.Name = text.Words["EN"][0];
            _town.push_back(std::move(text));
        }
    }
    // Only now are all sections in _town, where the translations look for their originals.
    for (const std::string& language : Game::Localization::AllLanguages()) ReadTownTranslations(language);
}

void LanguageCheck::ReadTownTranslations(const std::string& language) {
    const std::string file = "Translations." + language + ".txt";
    TextTree tree = TextTree::Parse(ReadFile(Server + file).value_or(""), "GameServer/" + file);
    for (const TextLine& section : tree.Lines())
        for (const TextLine& line : section.Children) {
            // The section must fit as well, since two sections may use the same name.
            auto text = std::ranges::find_if(_town, [&](const TownText& each) {
                return each.Section == section.Word(0) && each.Name == line.Word(0);
            });
            if (text == _town.end()) {
                line.Report("GameServer/" + section.Word(0) + ".txt has no " + line.Word(0));
                continue;
            }
            // Replaces what the server's own file may have had in this language. The place is kept
            // so that CheckTownTexts can point to the file where the words really stand.
            text->Words[CodeOf(language)].assign(line.Words.begin() + 1, line.Words.end());
            text->Places[CodeOf(language)] = line.Place();
        }
    Mistakes.insert(Mistakes.end(), tree.Errors().begin(), tree.Errors().end());
}

void LanguageCheck::CheckTownTexts(const std::string& language) {
    for (const TownText& text : _town) {
        const std::string name = text.Name;
        auto own = text.Words.find(CodeOf(language));
        auto file = text.Places.find(CodeOf(language));
        // A mistake is told where the translation stands: in the language's own file if it has one
        // for this text, otherwise in the server's.
        const std::string& place = file == text.Places.end() ? text.Place : file->second;
        if (own == text.Words.end()) {
            Missing.push_back(text.Place + ": " + language + " lacks " + text.Name);
            continue;
        }
        const std::vector<std::string>& english = text.Words.at("EN");
        // The texts are compared by their position, so their number must be the same before any of
        // them is looked at.
        if (own->second.size() != english.size()) {
            Mistakes.push_back(place + ": " + name + Format(" must have {0} texts", english.size()));
            continue;
        }
        for (size_t i = 0; i < english.size(); ++i) {
            CompareMarks(place, name, english[i], own->second[i]);
            if (std::string mistake = _letters->MistakeIn(own->second[i], language); !mistake.empty())
                Mistakes.push_back(place + ": " + name + ": " + mistake);
        }
    }
}

std::string LanguageCheck::WorkFor(const std::string& language) const {
    std::string work;
    auto begin = [&](const std::string& file) { work += "\n==== " + file + "\n"; };
    // May be the end: a language without any text yet lacks all of them.
    auto own = _texts.find(language);
    begin("Texts of the game");
    for (const std::string& file : _textFiles) {
        if (file.ends_with("/Names.txt")) continue;
        // The file is read again because _texts is sorted by key and has no comments, while a
        // translator needs both the file's order and its remarks.
        TextTree tree = TextTree::Parse(ReadFile(file).value_or(""), file);
        std::map<int, const TextLine*> lacking;  // by line
        for (const TextLine& line : tree.Lines())
            if (own == _texts.end() || !own->second.contains(line.Word(0))) lacking[line.Number] = &line;
        if (lacking.empty()) continue;
        work += "\n# " + file.substr(file.rfind('/') + 1) + "\n";
        // A comment is for all that follows it up to the next one.
        std::string comment;
        bool isInComment = false;
        int number = 0;
        for (const std::string& line : LinesOf(file)) {
            ++number;
            if (line.starts_with('#')) {
                // Only the first line of a block of comments clears the one before; the next lines
                // are added to it. Any other line, even an empty one, ends the block.
                if (!std::exchange(isInComment, true)) comment.clear();
                comment += line + "\n";
                continue;
            }
            isInComment = false;
            // The comment is written before the first lacking text below it and then emptied. If
            // it stands above A, B and C and only A is translated, it appears once, before B.
            if (auto text = lacking.find(number); text != lacking.end())
                work += std::exchange(comment, "") + text->second->Word(0) + " " + Languages::Quoted(text->second->Word(1)) + "\n";
        }
    }

    begin("Content/" + std::string(Languages::Stories) + language + ".script");
    for (const std::string& scene : _scenes) {
        if (IsTold(scene, language)) continue;
        const std::string name = std::filesystem::path(scene).stem();
        const std::string source = ReadFile(scene).value_or("");
        ScriptCompiler compiler(Game::DialogueManager::Commands(), name);
        compiler.AddScene(source, name, scene);
        work += "\ntitle: " + name + "\n";
        int number = 0;
        for (const std::string& line : LinesOf(scene)) {
            ++number;
            if (line.starts_with('#') || compiler.Project().Texts.contains(Format("line:{0}-{1}", name, number)))
                work.append(Trim(line)) += "\n";
        }
    }

    begin("GameServer/Translations." + language + ".txt");
    std::string section;
    for (const TownText& text : _town) {
        if (text.Words.contains(CodeOf(language))) continue;
        // The exchange remembers the new section and gives back the last one, so the heading is
        // written only when it changes. Each appears once, because _town was filled one section
        // after the other.
        if (std::exchange(section, text.Section) != text.Section) work += text.Section + "\n";
        // A name with a space needs quotes to be read back as one word by ReadTownTranslations.
        work += "    " + (text.Name.find(' ') == std::string::npos ? text.Name : Languages::Quoted(text.Name));
        for (const std::string& words : text.Words.at("EN")) work += " " + Languages::Quoted(words);
        work += "\n";
    }
    return work;
}

// Mistakes join those that keep the content from being packed; what is missing only becomes a
// note, so an unfinished translation doesn't stop a build.
static const ContentCheck::Rule g_languages([](const ContentCheck& content, std::vector<std::string>& mistakes) {
    LanguageCheck check;
    mistakes.insert(mistakes.end(), check.Mistakes.begin(), check.Mistakes.end());
    for (const std::string& sentence : check.Missing) content.Note(sentence);
});
