// The tree of a scene. A SceneObject has a name, a place and components; what it does is in those. Destroy takes effect
// near the end of the frame: until then the object works and is found, afterwards every handle to it is absent.
#pragma once

#include <functional>
#include <string>
#include <string_view>
#include <vector>

#include "Engine/Core/Fields.h"
#include "Engine/Core/Handle.h"
#include "Engine/Core/Math.h"

namespace Engine {

class Component;
class Scene;

enum class KeepPlace { Local, World };

class SceneObject final : public Object {
public:
    // Without a parent it belongs to the active scene.
    static Handle<SceneObject> Create(std::string name, Handle<SceneObject> parent = nullptr);

    const std::string& Name() const { return _name; }
    void SetName(std::string name) { _name = std::move(name); }
    const std::string& Tag() const { return _tag; }
    void SetTag(std::string tag) { _tag = std::move(tag); }
    // The engine layer decides which cameras see the object: "Default", "UI", "Charater" …
    int Layer() const { return _layer; }
    void SetLayer(int layer, bool wholeSubtree = true);

    bool IsActiveSelf() const { return _active; }
    bool IsActive() const { return _activeInTree; }  // with all ancestors
    void SetActive(bool active);

    // Place. Rotation is in degrees around each axis; turns around x and y flatten the picture, 180 mirrors it.
    Vec3 LocalPosition() const { return _position; }
    Vec3 LocalRotation() const { return _rotation; }
    Vec3 LocalScale() const { return _scale; }
    void SetLocalPosition(Vec3 position);
    void SetLocalRotation(Vec3 rotation);
    void SetLocalScale(Vec3 scale);
    void SetLocalScale(float scale) { SetLocalScale(Vec3{scale, scale, scale}); }
    Vec3 Position() const;
    void SetPosition(Vec3 position);
    Vec3 LossyScale() const;
    const Affine& World() const;  // places local points in the world, depth apart
    Vec3 ToWorld(Vec3 local) const;
    Vec3 ToLocal(Vec3 world) const;

    Handle<SceneObject> Parent() const { return _parent; }
    void SetParent(Handle<SceneObject> parent, KeepPlace keep);
    int ChildCount() const { return static_cast<int>(_children.size()); }
    Handle<SceneObject> Child(int index) const;
    std::vector<Handle<SceneObject>> Children() const;  // a snapshot
    int SiblingIndex() const;
    void SetSiblingIndex(int index);  // clamped; the last one is drawn on top
    Scene& GetScene() const { return *_scene; }
    bool IsChildOf(const SceneObject& other) const;  // at any depth, itself included

    // A child by name or path "a/b/c", inactive ones included.
    Handle<SceneObject> Find(std::string_view path) const;

    // Components, T being a class or an interface. They answer in the order in which they were added.
    template <class T>
    Handle<T> Add();
    Handle<Component> Add(std::string_view className);  // absent and logged when no such class is registered
    template <class T>
    Handle<T> Get() const;
    template <class T>
    Handle<T> GetOrAdd();
    template <class T>
    std::vector<Handle<T>> GetAll() const;
    template <class T>
    Handle<T> GetInChildren(bool inactiveToo = false) const;  // this object first, then depth first
    template <class T>
    std::vector<Handle<T>> GetAllInChildren(bool inactiveToo = false) const;
    template <class T>
    Handle<T> GetInParents() const;  // this object first
    // The component of the child at a path. Absent, and logged, when there is no such child or component.
    template <class T>
    Handle<T> Need(std::string_view path) const;
    const std::vector<Component*>& Components() const { return _components; }

    // A copy with the present children. References inside the tree point into the copy; what runs is not copied. The
    // copy's name ends in "(Clone)". A look has the renderers only, so that nothing in it starts to work.
    Handle<SceneObject> Clone(Handle<SceneObject> parent = nullptr) const;
    Handle<SceneObject> CloneLook(Handle<SceneObject> parent = nullptr) const;

    void Destroy();
    void DestroyAfter(float seconds);
    void DestroyNow();
    void DestroyChildren();
    bool IsDestroying() const { return _destroying; }
    void KeepAlive();  // survives every scene change; for root objects

    // A window draws it at a place of its own (see DrawSubtree), so cameras and taps pass it by. It lives on as before.
    void SetHosted(bool hosted);
    bool IsHosted() const { return _hosted; }

    // In all loaded scenes, active objects only.
    static Handle<SceneObject> FindActive(std::string_view nameOrPath);
    template <class T>
    static Handle<T> FindComponent();
    template <class T>
    static std::vector<Handle<T>> FindComponents();

private:
    friend class Scene;
    friend class Component;
    friend class StageLoop;
    friend class Template;
    friend class TemplateReader;
    friend class ScenePainter;
    SceneObject(std::string name, Scene& scene);
    ~SceneObject() override;
    void ReportMissing(std::string_view path, const std::type_info& type) const;
    // Visits this object, then depth first; false stops. An inactive one is passed over with all below it.
    bool ForEachBelow(bool inactiveToo, const std::function<bool(const SceneObject&)>& visit) const;
    static void ForEachRoot(const std::function<bool(const SceneObject&)>& visit);
    void PlaceChanged() const;
    void Settle() const;
    Affine LocalPlace() const;
    void PlaceAt(const Affine& world, float depth, Vec3 lossyScale);
    Component* Attach(Component* component);
    Handle<SceneObject> CloneInto(Handle<SceneObject> parent, bool looksOnly) const;
    void PutInto(SceneObject* parent, Scene& scene);
    void TakeOut();
    void ActivityChanged();
    void CollectChanged(std::vector<SceneObject*>& changed);

    std::string _name, _tag;
    int _layer = 0;
    bool _active = true, _activeInTree = false;
    bool _destroying = false, _dying = false, _hosted = false;
    Vec3 _position, _rotation, _scale{1, 1, 1};
    SceneObject* _parent = nullptr;
    Scene* _scene = nullptr;
    std::vector<SceneObject*> _children;
    std::vector<Component*> _components;
    mutable SceneObject* _copy = nullptr;  // while it is being cloned
    mutable Affine _world;
    mutable float _worldDepth = 0, _depthScale = 1;
    mutable bool _worldIsOld = true;
};

}  // namespace Engine

#include "Engine/Stage/Component.h"
