/*
 * Holds the list of loaded scenes and the active one, and carries out loading and unloading over
 * several frames. Load and Unload return a progress at once, which a coroutine then updates. A
 * load fetches the text from the source, parses it into a template, removes the old scenes unless
 * it is additive, and moves the content into a new scene. Two scenes stand outside the list: one
 * for objects that outlive loads, one for prototypes.
 */
#include "Engine/Stage/Scene.h"

#include "Engine/Core/Guard.h"
#include "Engine/Core/Log.h"
#include "Engine/Stage/StageLoop.h"
#include "Engine/Stage/Template.h"

namespace Engine {
namespace {

struct Scenes {
    std::vector<std::unique_ptr<Scene>> Loaded;
    Scene* Active = nullptr;
    std::function<Task<std::string>(std::string)> Source;
    Event<std::string> Unloaded;
    int Cleared = 0;  // times that all went; a scene that was on its way then must not arrive
};
Scenes& All() {
    static Scenes& scenes = *new Scenes;
    return scenes;
}

}  // namespace

Scene::Scene(std::string name, bool isLive) : _name(std::move(name)), _isLive(isLive) {}
Scene::~Scene() = default;

void Scene::SetSource(std::function<Task<std::string>(std::string name)> source) {
    All().Source = std::move(source);
}

Event<std::string>& Scene::Unloaded() {
    return All().Unloaded;
}

// Not in the list of loaded scenes, so a load leaves it alone; only DestroyAll empties it.
Scene& Scene::KeptAlive() {
    static Scene& scene = *new Scene("KeptAlive");
    return scene;
}
// Not live, and visited neither by ForEach nor by DestroyAll.
Scene& Scene::Prototypes() {
    static Scene& scene = *new Scene("Prototypes", false);
    return scene;
}

// The list owns the scene; the pointer holds until Remove.
Scene* Scene::Create(std::string name) {
    All().Loaded.push_back(std::unique_ptr<Scene>(new Scene(std::move(name))));
    return All().Loaded.back().get();
}

// Names need not be unique: of several scenes with one name, the one loaded first is found.
Scene* Scene::FindLoaded(std::string_view name) {
    for (const auto& scene : All().Loaded)
        if (scene->_name == name) return scene.get();
    return nullptr;
}

// What is made before any scene is loaded stands in one without a name.
std::vector<std::string> Scene::LoadedNames() {
    std::vector<std::string> names;
    for (const auto& scene : All().Loaded)
        if (!scene->_name.empty()) names.push_back(scene->_name);
    return names;
}

// Never without a result: the scene loaded last stands in when none is chosen, and a nameless one
// is made when none is loaded. The choice then stays until that scene is removed or another is
// set.
Scene& Scene::Active() {
    Scenes& scenes = All();
    if (!scenes.Active) scenes.Active = scenes.Loaded.empty() ? Create("") : scenes.Loaded.back().get();
    return *scenes.Active;
}
void Scene::SetActive(Scene& scene) {
    All().Active = &scene;
}

// The visitor must not load or remove scenes, as that changes the list under the loop. Returning
// false ends the visit and skips KeptAlive too.
void Scene::ForEach(const std::function<bool(Scene&)>& visit) {
    for (const auto& scene : All().Loaded)
        if (!visit(*scene)) return;
    visit(KeptAlive());
}

// A copy, so a caller may destroy or move roots while going through it.
std::vector<Handle<SceneObject>> Scene::Roots() const {
    return {_roots.begin(), _roots.end()};
}

void Scene::Adopt(Handle<SceneObject> root) {
    if (root->_parent) {
        Log::Error(PathOf(*root) + " can't move to the scene " + _name + ": only objects without a parent can");
        return;
    }
    if (root->_scene == this || root->_dying) return;
    root->TakeOut();
    root->PutInto(nullptr, *this);
    root->ActivityChanged();
}

Scene::ProgressRef Scene::Load(std::string name, bool additive) {
    auto progress = std::make_shared<Progress>();
    progress->End = LoadNow(std::move(name), additive, progress);
    return progress;
}

Scene::ProgressRef Scene::Unload(std::string name) {
    auto progress = std::make_shared<Progress>();
    progress->End = UnloadNow(std::move(name), progress);
    return progress;
}

Task<> Scene::LoadNow(std::string name, bool additive, ProgressRef progress) {
    std::shared_ptr<Template> content;
    // Remembered before the first wait and compared after the last one, to notice a DestroyAll in
    // between.
    const int cleared = All().Cleared;
    // Nothing has been removed yet, so a load that fails in here leaves the present scenes as they
    // were.
    try {
        if (!All().Source) throw std::runtime_error("nobody has said where scenes come from; see Scene::SetSource");
        std::string text = co_await All().Source(name);
        progress->Ratio = 0.3f;
        co_await NextFrame();
        content = Template::Read(text, name);
        progress->Ratio = 0.6f;
    } catch (...) {
        LogError("loading the scene " + name, std::current_exception());
        progress->Failed = progress->IsDone = true;
        co_return;
    }
    co_await NextFrame();
    if (cleared != All().Cleared) {
        progress->Failed = progress->IsDone = true;
        co_return;
    }
    // Asks the list anew each turn, because hooks run by Remove may create another scene.
    if (!additive) {
        while (!All().Loaded.empty()) Remove(*All().Loaded.back());
    }
    content->MoveInto(*Create(name));
    progress->Ratio = 1;
    progress->IsDone = true;
}

Task<> Scene::UnloadNow(std::string name, ProgressRef progress) {
    // Waits first, so that nothing is destroyed inside the hook that asked for it.
    co_await NextFrame();
    if (Scene* scene = FindLoaded(name)) {
        Remove(*scene);
    } else {
        Log::Error("The scene " + name + " can't be unloaded: it isn't loaded");
        progress->Failed = true;
    }
    progress->Ratio = 1;
    progress->IsDone = true;
}

// A hook may make new objects here; those go as well, unless that never ends.
void Scene::DestroyObjects() {
    for (int round = 0; round < 10 && !_roots.empty(); ++round) {
        // Goes through a copy and tests each handle, because destroying one root may destroy
        // others or add new ones.
        for (const Handle<SceneObject>& root : Roots())
            if (root) root->DestroyNow();
    }
}

void Scene::Remove(Scene& scene) {
    // Done while the scene is still in the list, so hooks can find it there. Its place is looked
    // up only afterwards, since they may have changed the list.
    scene.DestroyObjects();
    Scenes& scenes = All();
    auto place = std::ranges::find(scenes.Loaded, &scene, &std::unique_ptr<Scene>::get);
    // Keeps the scene alive past the erase; its name is still needed below.
    std::unique_ptr<Scene> keep = std::move(*place);
    scenes.Loaded.erase(place);
    // Chosen now: a scene that is loaded next must not become the active one by itself.
    if (scenes.Active == &scene) scenes.Active = scenes.Loaded.empty() ? nullptr : scenes.Loaded.back().get();
    // Told last, when the list and the active scene are already up to date. The nameless scene
    // goes without notice.
    if (!keep->_name.empty()) Guarded("telling that a scene is unloaded", [&] { scenes.Unloaded(keep->_name); });
}

void Scene::DestroyAll() {
    // Raised first, so that a load still waiting gives up instead of bringing its scene in later.
    ++All().Cleared;
    while (!All().Loaded.empty()) Remove(*All().Loaded.back());
    // Only the objects go; the scene itself remains usable.
    KeptAlive().DestroyObjects();
}

}  // namespace Engine
