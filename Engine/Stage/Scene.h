// The loaded scenes. While a scene's components are created the previous scene is still the active one; whoever loads
// it makes it active afterwards. Objects that are kept alive belong to a scene of their own that is never unloaded.
#pragma once

#include <functional>
#include <memory>
#include <string>
#include <string_view>
#include <vector>

#include "Engine/Core/Event.h"
#include "Engine/Core/Task.h"
#include "Engine/Stage/SceneObject.h"

namespace Engine {

class Scene {
public:
    // How far an asynchronous load or unload is; poll it once a frame or await its end.
    struct Progress {
        float Ratio = 0;
        bool IsDone = false;
        bool Failed = false;
        Task<> End;
    };
    using ProgressRef = std::shared_ptr<Progress>;

    // Where scene sources come from: name -> text of the scene; set by the asset manager or a test.
    static void SetSource(std::function<Task<std::string>(std::string name)> source);

    static ProgressRef Load(std::string name, bool additive);
    static ProgressRef Unload(std::string name);
    static Scene* Create(std::string name);  // an empty one
    static Scene* FindLoaded(std::string_view name);
    static std::vector<std::string> LoadedNames();  // in the order of their loading
    static Scene& Active();
    static void SetActive(Scene& scene);
    static Event<std::string>& Unloaded();

    const std::string& Name() const { return _name; }
    std::vector<Handle<SceneObject>> Roots() const;
    void Adopt(Handle<SceneObject> root);  // it goes when this scene goes

    ~Scene();

private:
    friend class SceneObject;
    friend class StageLoop;
    friend class ScenePainter;
    friend class Template;
    explicit Scene(std::string name, bool isLive = true);
    static Scene& KeptAlive();
    static Scene& Prototypes();  // what templates are cloned from; nothing in it ever runs
    static void ForEach(const std::function<bool(Scene&)>& visit);  // the loaded ones, then the kept-alive one
    static Task<> LoadNow(std::string name, bool additive, ProgressRef progress);
    static Task<> UnloadNow(std::string name, ProgressRef progress);
    static void Remove(Scene& scene);
    static void DestroyAll();
    void DestroyObjects();
    std::string _name;
    bool _isLive;  // its objects may be active
    std::vector<SceneObject*> _roots;
};

}  // namespace Engine
