// Stories. All scenes of a folder become one project, and each scene once more a text to read in the album. What they
// name is checked when all other content is there.
#include <algorithm>
#include <set>

#include "Engine/Animation/SkeletonData.h"
#include "Engine/Data/Format.h"
#include "Engine/Data/Numbers.h"
#include "Engine/Data/Packed.h"
#include "Engine/Script/ScriptCompiler.h"
#include "Game/Audio/SoundEffect.h"
#include "Game/Common/DataConfiguration/GameConfig.h"
#include "Game/Common/Dialogue/DialogueActorConfig.h"
#include "Game/Common/Dialogue/DialogueConfig.h"
#include "Game/Common/Dialogue/DialogueManager.h"
#include "Game/Common/Utilities/Localization.h"
#include "Game/Decoration/DecorationTaskConfig.h"
#include "Game/DressUp/Model/SkinConfig.h"
#include "Tools/ContentBuilder/ContentCheck.h"
#include "Tools/ContentBuilder/Languages.h"
#include "Tools/ContentBuilder/Recipe.h"

using namespace Engine;

namespace {

// One project for each language that tells some of it, with English where it doesn't.
void AddProjects(const ScriptProject& all, const std::string& name, Cooking& to) {
    // English is in from the start, so an English project is made even for a folder without texts.
    // The other codes come from the texts themselves, so a language with no words in this folder
    // gets no project.
    std::set<std::string> codes{"en"};
    for (const auto& [id, text] : all.Texts)
        for (const auto& [code, words] : text.ByLanguage) codes.insert(code);
    for (const std::string& code : codes) {
        ScriptProject one = all;
        for (auto& [id, text] : one.Texts) {
            // A text told in English and "de" keeps only its "de" words in the "de" copy, and one
            // told in English alone keeps the English. The fallback counts on an English entry.
            // The braces copy the found pair before the assignment empties the map that the
            // iterator points into.
            auto words = text.ByLanguage.find(code);
            if (words == text.ByLanguage.end()) words = text.ByLanguage.find("en");
            text.ByLanguage = {*words};
        }
        // English projects lie directly in the projects folder, others in a folder named after the
        // language whose story code matches. StoryCheck tells them apart from other projects by
        // file name alone, so the name after the last slash has to be the same in every language.
        std::string folder(Languages::Projects);
        for (const std::string& language : Game::Localization::AllLanguages())
            if (code != "en" && Languages::StoryCode(language) == code) folder += language + "/";
        to.Add({.Address = folder + name + ".scriptproject", .Bytes = Pack(one)});
    }
}

// A language's own file, Scripts/French.script, tells scenes of all folders.
struct Translation {
    // Points into the vector that the recipe was given, and is kept so that a scene nobody claims
    // can still be reported on the file that told it.
    Cooking* File;
    Languages::Scene Scene;
};

// Scripts/City_1/MainHarbour/TheKey.script and TheKey.de.script
const FolderRecipe g_stories(Languages::Stories, [](std::vector<Cooking>& files) {
    // Sorted by folder, and each entry is made by its first push_back, so no list in it is empty
    // and scenes.front() below is valid. The pointers hold because the vector of files doesn't
    // grow here.
    std::map<std::string, std::vector<Cooking*>> folders;
    std::vector<Translation> translations;
    for (Cooking& file : files) {
        if (file.Folder() != Languages::Stories) {
            folders[file.Folder()].push_back(&file);
            continue;
        }
        for (Languages::Scene& scene : Languages::ScenesOf(file.Source()))
            translations.push_back({&file, std::move(scene)});
    }
    for (auto& [folder, scenes] : folders) {
        // Folder names end in a slash, which is cut off here so that rfind further down finds the
        // one before the last part.
        const std::string path = folder.substr(0, folder.size() - 1);
        ScriptCompiler compiler(Game::DialogueManager::Commands(), "Content/" + path);
        auto isTranslation = [](const Cooking* file) { return file->Stem().find('.') != std::string::npos; };
        // Translations go behind the scenes they translate. By name alone TheKey.de.script would
        // come before TheKey.script, and its scene wouldn't be in the compiler yet. Within both
        // groups the order stays as it was.
        std::ranges::stable_partition(scenes, [&](const Cooking* file) { return !isTranslation(file); });
        for (Cooking* file : scenes) {
            // The stem "TheKey.de" has its dot at 6, which gives the scene "TheKey" and, from 7
            // on, the code "de". Without a dot find returns npos, and the scene is the whole stem.
            const std::string stem = file->Stem(), scene = stem.substr(0, stem.find('.'));
            if (isTranslation(file)) {
                compiler.AddTranslation(file->Source(), scene, stem.substr(scene.size() + 1), file->ErrorName());
            } else {
                compiler.AddScene(file->Source(), scene, file->ErrorName());
                // Taken before any translation reaches the compiler, since those of this folder
                // are sorted behind and those of the language files are added after this loop.
                file->Add({.Address = file->Path(), .Bytes = compiler.ReadableText(scene)});
            }
        }
        // The predicate also does the work: a scene that this folder knows is handed to its
        // compiler and leaves the list, so a later folder with a scene of the same name no longer
        // gets it. What is left after the last folder belongs to no story.
        std::erase_if(translations, [&](const Translation& translation) {
            if (!compiler.Project().Scenes.contains(translation.Scene.Name)) return false;
            compiler.AddTranslation(translation.Scene.Text, translation.Scene.Name,
                                    Languages::StoryCode(translation.File->Stem()), translation.File->ErrorName());
            return true;
        });
        // Jumps may lead to any scene of the folder, so they are checked once all are added, and
        // the errors are read only after that. They belong to the compiler of the whole folder,
        // and its first file takes them, as it takes the projects.
        compiler.CheckJumps();
        for (const std::string& error : compiler.Errors()) scenes.front()->Fail(error);
        // "Scripts/City_1/MainHarbour" becomes "MainHarbour", the name by which a row of
        // DialogueConfig finds its project.
        const std::string name = path.substr(path.rfind('/') + 1);
        AddProjects(compiler.Project(), name, *scenes.front());
    }
    for (const auto& [file, scene] : translations)
        file->Fail(Format("{0}:{1}: there is no story {2}", file->ErrorName(), scene.Text.find_first_not_of('\n') + 1,
                          scene.Name));
});

// Checks the finished projects against the tables, pictures, skeletons and other content that
// their steps name. Run first unpacks the projects and joins their languages, then marks the
// scenes that can be reached and gathers the variables that are kept, and only then walks through
// the steps, because those checks need both sets complete. Mistakes are appended to the caller's
// list, and the check goes on after each of them.
class StoryCheck {
public:
    StoryCheck(const ContentCheck& content, std::vector<std::string>& mistakes)
        : _content(content), _mistakes(mistakes), _commands(Game::DialogueManager::Commands()) {}

    void Run() {
        // The same project lies there once per language, and all its copies share one entry in
        // _projects, so that a step is checked and reported once and not once per language.
        for (const std::string& address : _content.AddressesThatEndWith(".scriptproject")) {
            const std::string name = address.substr(address.rfind('/') + 1);
            ScriptProject project, &known = _projects[name.substr(0, name.rfind('.'))];
            Unpack(_content.BytesOf(address), project);
            // Each copy holds one language per text. merge moves over only the languages that the
            // new copy lacks, so a text with "de" here and "en" from before ends up with both, and
            // an English fallback that is there twice stays single.
            for (auto& [id, text] : known.Texts) project.Texts[id].ByLanguage.merge(text.ByLanguage);
            known = std::move(project);
        }
        // Without any story each row of the table that names a scene would count as a mistake.
        if (_projects.empty()) return;
        // Has to come before CheckProject, since it fills _reached.
        CheckTable();
        // A variable whose name begins with "$$" may be set in one project and read in another, so
        // those of all projects are gathered before the first is checked.
        for (const auto& [name, project] : _projects)
            for (const auto& [scene, steps] : project.Scenes)
                for (const ScriptStep& step : steps)
                    if (step.Kind == ScriptStepKind::Set && step.Words[0].starts_with("$$"))
                        _kept.insert(step.Words[0]);
        for (const auto& [name, project] : _projects) CheckProject(name, project);
    }

private:
    // Takes the place from _project and _scene, so it can only be called once CheckProject has set
    // both. CheckTable runs earlier and writes its mistakes itself.
    void Report(const ScriptStep& step, const std::string& sentence) {
        _mistakes.push_back(_project->PlaceOf(_scene, step) + ": " + sentence);
    }

    void CheckTable() {
        for (const Game::DialogueEntry& story : Game::Config<Game::DialogueConfig>().AllEntries()) {
            auto project = _projects.find(story.ScriptProjectFileName);
            // A story can begin at either node, so both are starting points for Reach. An empty
            // one means that the story has none.
            for (const std::string& scene : {story.FileNode, story.RecapsFileNode}) {
                if (scene.empty()) continue;
                if (project == _projects.end() || !project->second.Scenes.contains(scene))
                    _mistakes.push_back(
                        Format("Content/Assets/Game/Config/DialogueConfig.txt: story {0} begins with "
                               "the scene {1} of {2}, which nobody has written",
                               story.Id, scene, story.ScriptProjectFileName));
                else
                    Reach(project->first, project->second, scene);
            }
        }
    }
    // Follows jumps depth first within one project. The scene is marked before its jumps are
    // followed, which ends loops: if A jumps to B and B back to A, the second visit to A finds its
    // mark and returns. A scene that doesn't exist is passed over.
    void Reach(const std::string& name, const ScriptProject& project, const std::string& scene) {
        auto found = project.Scenes.find(scene);
        if (found == project.Scenes.end() || !_reached.emplace(name, scene).second) return;
        for (const ScriptStep& step : found->second)
            if (step.Kind == ScriptStepKind::Jump) Reach(name, project, step.Words[0]);
    }

    void CheckProject(const std::string& name, const ScriptProject& project) {
        _project = &project;
        std::set<std::string> known{"$Rud", "$Davuz"};
        known.insert(_kept.begin(), _kept.end());
        // A variable counts as known if any scene of the project sets it, wherever that is.
        // Whether it is set before it is read isn't checked.
        for (const auto& [scene, steps] : project.Scenes)
            for (const ScriptStep& step : steps)
                if (step.Kind == ScriptStepKind::Set) known.insert(step.Words[0]);
        for (const auto& [scene, steps] : project.Scenes) {
            _scene = scene;
            // An empty scene has no step whose place could be reported, so it is let through.
            if (!_reached.contains({name, scene}) && !steps.empty())
                Report(steps.front(), "no story begins here, and none jumps here");
            for (const ScriptStep& step : steps) CheckStep(step, known);
        }
    }

    // Without a single actor there is no stage yet, and nothing that could stand on it.
    static bool HasStage() { return Game::Config<Game::DialogueActorConfig>().Count() > 0; }

    void CheckStep(const ScriptStep& step, const std::set<std::string>& known) {
        auto checkVariable = [&](const std::string& name) {
            if (!known.contains(name)) Report(step, "nobody sets " + name);
        };
        switch (step.Kind) {
            case ScriptStepKind::If:
            case ScriptStepKind::IfNot: checkVariable(step.Words[0]); break;
            case ScriptStepKind::Line:
            case ScriptStepKind::Options:
                for (const std::string& id : step.Words) {
                    // The words of these steps are ids of texts, not the texts themselves, and at
                    // throws if one is missing.
                    const ScriptProject::Text& said = _project->Texts.at(id);
                    if (HasStage() && !said.Speaker.empty()) CheckActor(step, said.Speaker, said.Mood);
                    // Goes through the words of every language, as a translation may misspell a
                    // variable that the English has right. In "Hi {$Rud}!" the brace is at 3 and
                    // its end at 8, so 4 characters from 4 on are taken: "$Rud".
                    for (const auto& [language, text] : said.ByLanguage)
                        for (size_t at = text.find("{$"); at != std::string::npos; at = text.find("{$", at + 1))
                            checkVariable(text.substr(at + 1, text.find('}', at) - at - 1));
                }
                break;
            case ScriptStepKind::Command:
                if (HasStage()) CheckCommand(step);
                break;
            default: break;
        }
    }

    void CheckCommand(const ScriptStep& step) {
        // Word 0 is the command and word i belongs to parameter i - 1. The compiler was given the
        // same commands, so the name is expected to be found. Checks are chosen by the parameter's
        // name: if a parameter is renamed there and not here, its words are no longer checked.
        const auto& parameters = ScriptCommand::Find(_commands, step.Words[0])->Parameters;
        // Remembers the last actor named in this step for a mood that follows, so a command has to
        // list its actor before the mood.
        std::string actor;
        for (size_t i = 1; i < step.Words.size(); ++i) {
            const std::string &meaning = parameters[i - 1].Name, &word = step.Words[i];
            // An empty word is a parameter that was left out.
            if (word.empty()) continue;
            if (meaning == "actor") CheckActor(step, actor = word, "");
            if (meaning == "mood") CheckActor(step, actor, word);
            if (meaning == "side" && word != "Left" && word != "Right")
                Report(step, "a side is Left or Right, not " + word);
            if (meaning == "sound" && !EnumValue<Game::SoundEffect>(word)) Report(step, "there is no sound " + word);
            if (meaning == "picture" || meaning == "background") CheckPicture(step, word);
            if (meaning == "caller" && !HasPicture("UI/DialoguePackage", "Phone_avatar_" + word))
                Report(step, "the phone has no picture of " + word);
            if (meaning == "animated" && !_content.Has("Dialogue/Prefabs/Animations/" + word + ".prefab"))
                Report(step, "there is no animation Content/Dialogue/Prefabs/Animations/" + word + ".prefab");
            if (meaning == "timeline" && !_content.Has(Format("Assets/Game/Dialogue/Timelines/BindingsAsset/"
                                                              "Cinematics_{0}_bindings.txt",
                                                              word)))
                Report(step, "there is no cut-scene " + word);
            // "-1" is accepted without a row in the table.
            if (meaning == "story" && word != "-1") CheckRow<Game::DialogueConfig>(step, word);
            if (meaning == "task") CheckRow<Game::DecorationTaskConfig>(step, word);
            if (meaning == "award" || meaning == "items") CheckItems(step, word);
            if (meaning == "scene" && !_content.Has("Scenes/" + word + ".scene"))
                Report(step, "there is no scene " + word);
            if (meaning == "window" && word != "DecorationTaskWindow")
                Report(step, "only DecorationTaskWindow can follow a story, not " + word);
            if (meaning == "group" && !EnumValue<Game::ClothingSkinGroup>(word))
                Report(step, "there is no group of clothes " + word);
        }
    }

    // Several are joined by underscores.
    void CheckItems(const ScriptStep& step, const std::string& ids) {
        // "12_7" gives "12" from 0 to 2, then "7" from 3 to 4, and begin becomes 5, past the size
        // of 4. Because of <=, an underscore at the end still yields an empty id, which is looked
        // up too.
        for (size_t begin = 0; begin <= ids.size();) {
            size_t end = std::min(ids.find('_', begin), ids.size());
            const std::string id = ids.substr(begin, end - begin);
            // What can't be read as a number is looked up as 0.
            if (!Game::PersistentObjectLocator::Get<Game::GameConfig>().QueryById(ReadInt(id).value_or(0)))
                Report(step, "no table has " + id);
            begin = end + 1;
        }
    }
    template <class Table>
    void CheckRow(const ScriptStep& step, const std::string& id) {
        const Table& table = Game::Config<Table>();
        // An empty table lets every id pass, so stories can be built before the table has rows.
        if (table.Count() > 0 && !table.QueryById(ReadInt(id).value_or(0)))
            Report(step, "no " + table.ClassName() + " has " + id);
    }

    // An actor is in his table, and each mood is an animation of his or, where he is painted, a picture.
    void CheckActor(const ScriptStep& step, const std::string& name, const std::string& mood) {
        const auto& actors = Game::Config<Game::DialogueActorConfig>();
        auto actor = std::ranges::find(actors.AllEntries(), name, &Game::ActorEntry::Name);
        if (actor == actors.AllEntries().end()) return Report(step, "nobody is called " + name);
        // The actor has to exist even without a mood. "Default" needs no animation or picture of
        // its own.
        if (mood.empty() || mood == "Default") return;
        const std::string& asset = actor->ActorAssetName.empty() ? name : actor->ActorAssetName;
        // Pictures are looked for under the actor's name, animations under his asset, which is the
        // name only where the table gives no other.
        if (actor->ActorType == Game::ActorType::Sprite) {
            if (!_content.Has("Dialogue/Prefabs/RoleTexture/" + name + "/" + mood + ".png"))
                Report(step, name + " has no picture for " + mood);
        } else if (!MoodsOf(asset).contains(mood)) {
            Report(step, name + " can't look " + mood);
        }
    }
    // The heroine's are told apart by her pose: "happy_zhanli". Her rival in a contest is drawn like her.
    const std::set<std::string>& MoodsOf(const std::string& asset) {
        // The empty set goes in first and is filled below, so each skeleton is read at most once,
        // and one that is missing is remembered as having no moods. References into a std::map
        // stay valid when more is added, so the result can be returned by reference.
        auto [known, isNew] = _moods.emplace(asset, std::set<std::string>());
        if (!isNew) return known->second;
        std::string address = "Dialogue/Prefabs/Roles/" + asset + ".skeleton";
        if (asset == "Rud" || asset == "DUDailyTaskNpc") address = "Assets/Game/DressUp/Role/MainCharacter.skeleton";
        // Names are cut at the first underscore, so "happy_zhanli" counts as "happy", and one
        // without an underscore stays whole.
        if (_content.Has(address))
            for (const std::string& animation :
                 SkeletonData::FromBytes(_content.BytesOf(address), address)->AnimationNames())
                known->second.insert(animation.substr(0, animation.find('_')));
        return known->second;
    }

    void CheckPicture(const ScriptStep& step, const std::string& name) {
        // Names with these beginnings are accepted without looking for a picture.
        if (name.starts_with("RestaurantBG_") || name.starts_with("DUShopBg")) return;
        std::string package;
        try {
            package = Game::DialogueManager::GetPackageName(name);
        } catch (const std::exception& error) {
            // A name that gives no package ends up as a mistake at this step, and the exception
            // doesn't stop the other checks.
            return Report(step, error.what());
        }
        if (!HasPicture("UI/" + package, name))
            Report(step, Format("Content/UI/{0}.ui has no picture {1}", package, name));
    }
    bool HasPicture(const std::string& package, const std::string& name) {
        // Null means that there is no such package, which counts as having no picture.
        const std::vector<std::string>* known = _content.ItemsOf(package);
        return known && std::ranges::count(*known, name) > 0;
    }

    const ContentCheck& _content;
    std::vector<std::string>& _mistakes;
    const std::vector<ScriptCommand>& _commands;
    // By file name without folder and ending, with the languages joined.
    std::map<std::string, ScriptProject> _projects;
    std::set<std::pair<std::string, std::string>> _reached;  // project and scene
    std::set<std::string> _kept;                             // variables that the save remembers
    // By asset name, filled by MoodsOf on first use.
    std::map<std::string, std::set<std::string>> _moods;
    // With _scene the place that Report names. Null until CheckProject sets it.
    const ScriptProject* _project = nullptr;
    std::string _scene;
};

const ContentCheck::Rule g_names([](const ContentCheck& content, std::vector<std::string>& mistakes) {
    StoryCheck(content, mistakes).Run();
});

}  // namespace
