/*
 * Keeps scene objects in a tree and derives from it what depends on the ancestors: the world
 * placement and whether an object is active. Moves within the tree go through TakeOut and PutInto,
 * which keep parent, child list and scene in step and report to StageLoop; ActivityChanged has to
 * follow, so that the flags fit the new ancestors. Setters of the place only mark the subtree as
 * old, and World computes it again when asked. World also refreshes the two cached depth fields,
 * so these may be read only after calling it. Changes of activity, new components and destruction
 * are handed on to StageLoop.
 */
#include "Engine/Stage/SceneObject.h"

#include "Engine/Core/Log.h"
#include "Engine/Core/Names.h"
#include "Engine/Stage/Scene.h"
#include "Engine/Stage/StageLoop.h"

namespace Engine {
namespace {

// A path's first part and the rest; the rest is empty after the last one.
std::pair<std::string_view, std::string_view> SplitPath(std::string_view path) {
    size_t slash = path.find('/');
    // Without this return npos + 1 would wrap to 0 and the rest would be the whole path again. A
    // trailing slash leaves the rest empty, so "a/" means the same as "a".
    if (slash == std::string_view::npos) return {path, {}};
    return {path.substr(0, slash), path.substr(slash + 1)};
}

}  // namespace

SceneObject::SceneObject(std::string name, Scene& scene) : _name(std::move(name)), _scene(&scene) {}
SceneObject::~SceneObject() = default;

// A child joins its parent's scene even when another scene is active. The object starts with
// _activeInTree false, so ActivityChanged switches it on once it is linked, provided that its
// parent is active or, for a root, that its scene is live.
Handle<SceneObject> SceneObject::Create(std::string name, Handle<SceneObject> parent) {
    Scene& scene = parent ? *parent->_scene : Scene::Active();
    auto* object = new SceneObject(std::move(name), scene);
    object->PutInto(parent.Get(), scene);
    object->ActivityChanged();
    return object;
}

// The tree

void SceneObject::PutInto(SceneObject* parent, Scene& scene) {
    _parent = parent;
    (parent ? parent->_children : scene._roots).push_back(this);
    // Everything below moves along, inactive objects included, because an object always shares its
    // parent's scene. A newly created object already has the right scene and skips the walk.
    if (_scene != &scene) {
        ForEachBelow(true, [&](const SceneObject& each) {
            const_cast<SceneObject&>(each)._scene = &scene;
            return true;
        });
    }
    StageLoop::Get().TreeChanged();
}

// Leaves the object in no list at all, so PutInto has to follow if it is to live on. _scene keeps
// its old value, by which PutInto sees whether the scene changes.
void SceneObject::TakeOut() {
    std::erase(_parent ? _parent->_children : _scene->_roots, this);
    _parent = nullptr;
    StageLoop::Get().TreeChanged();
}

void SceneObject::SetParent(Handle<SceneObject> parent, KeepPlace keep) {
    if (_dying || parent == _parent) return;
    // IsChildOf counts the object itself, so this also refuses to make it its own parent. Either
    // case would close a loop that the walks up and down the tree never leave.
    if (parent && parent->IsChildOf(*this)) {
        Log::Error(PathOf(*this) + " can't become a child of " + PathOf(*parent) + ", which lies below it");
        return;
    }
    // All three are taken while the old ancestors still apply. World comes first because it brings
    // _worldDepth up to date.
    Affine world = World();
    float depth = _worldDepth;
    Vec3 lossyScale = LossyScale();
    TakeOut();
    PutInto(parent.Get(), parent ? *parent->_scene : Scene::Active());
    // The mark is needed even if no local value changes, since the ancestors are different now.
    // PlaceAt can't be relied on for it: its setters return early when a value stays the same.
    PlaceChanged();
    if (keep == KeepPlace::World) PlaceAt(world, depth, lossyScale);
    // Comes last, so that whatever reacts to the activity finds the object at its final place.
    ActivityChanged();
}

Handle<SceneObject> SceneObject::Child(int index) const {
    return index >= 0 && index < ChildCount() ? _children[static_cast<size_t>(index)] : nullptr;
}

std::vector<Handle<SceneObject>> SceneObject::Children() const {
    return {_children.begin(), _children.end()};
}

int SceneObject::SiblingIndex() const {
    const auto& siblings = _parent ? _parent->_children : _scene->_roots;
    return static_cast<int>(std::ranges::find(siblings, this) - siblings.begin());
}

void SceneObject::SetSiblingIndex(int index) {
    auto& siblings = _parent ? _parent->_children : _scene->_roots;
    // The object is in the list itself, so the upper limit is at least 0, as clamp requires.
    index = std::clamp(index, 0, static_cast<int>(siblings.size()) - 1);
    int old = SiblingIndex();
    if (index == old) return;
    // The index counts in the finished list: moving a to 2 in a, b, c, d first leaves b, c, d and
    // then gives b, c, a, d.
    siblings.erase(siblings.begin() + old);
    siblings.insert(siblings.begin() + index, this);
    StageLoop::Get().TreeChanged();
}

bool SceneObject::IsChildOf(const SceneObject& other) const {
    for (const SceneObject* object = this; object; object = object->_parent)
        if (object == &other) return true;
    return false;
}

bool SceneObject::ForEachBelow(bool inactiveToo, const std::function<bool(const SceneObject&)>& visit) const {
    // True means "go on": a skipped subtree must not end the walk over its siblings.
    if (!inactiveToo && !_activeInTree) return true;
    if (!visit(*this)) return false;
    for (const SceneObject* child : _children)
        if (!child->ForEachBelow(inactiveToo, visit)) return false;
    return true;
}

void SceneObject::ForEachRoot(const std::function<bool(const SceneObject&)>& visit) {
    Scene::ForEach(
        [&](Scene& scene) { return std::ranges::all_of(scene._roots, [&](auto* root) { return visit(*root); }); });
}

// Finding

Handle<SceneObject> SceneObject::Find(std::string_view path) const {
    auto [name, rest] = SplitPath(path);
    for (SceneObject* child : _children) {
        if (child->_name != name) continue;
        if (rest.empty()) return child;
        // Siblings may share a name, so a dead end is no failure yet. With two children "a" of
        // which only the second has a "b", "a/b" is found through the second.
        if (auto found = child->Find(rest)) return found;
    }
    return nullptr;
}

void SceneObject::ReportMissing(std::string_view path, const std::type_info& type) const {
    Log::Error(PathOf(*this) + " has no " + ReadableName(type) + " at " + std::string(path));
}

// The first part of the path may match an active object at any depth, not just a root; the
// remaining parts must then follow directly below it. A leading slash makes no difference.
Handle<SceneObject> SceneObject::FindActive(std::string_view nameOrPath) {
    if (nameOrPath.starts_with('/')) nameOrPath.remove_prefix(1);
    auto [name, rest] = SplitPath(nameOrPath);
    Handle<SceneObject> found;
    ForEachRoot([&, name = name, rest = rest](const SceneObject& root) {
        return root.ForEachBelow(false, [&](const SceneObject& each) {
            if (each._name != name) return true;
            found = rest.empty() ? Handle(const_cast<SceneObject*>(&each)) : each.Find(rest);
            // Find also returns inactive objects. Such a hit is dropped and the search goes on, as
            // an active one may follow elsewhere.
            if (found && !found->IsActive()) found = nullptr;
            return !found;
        });
    });
    return found;
}

// Activity

void SceneObject::SetActive(bool active) {
    if (active == _active) return;
    _active = active;
    ActivityChanged();
}

// Sets the flags of the whole subtree before any hook runs, so that every hook sees the tree as it is going to be.
void SceneObject::ActivityChanged() {
    std::vector<SceneObject*> changed;
    CollectChanged(changed);
    if (changed.empty()) return;
    StageLoop::Get().TreeChanged();
    StageLoop::Get().Settle(changed);
}

void SceneObject::CollectChanged(std::vector<SceneObject*>& changed) {
    bool active = _active && !_dying && (_parent ? _parent->_activeInTree : _scene->_isLive);
    // The flags below depend on this one and on their own objects, so where it stays the same the
    // subtree can be left out. Parents land in the list before their children.
    if (active == _activeInTree) return;
    _activeInTree = active;
    changed.push_back(this);
    for (SceneObject* child : _children) child->CollectChanged(changed);
}

// Objects that are added below later don't take over the layer. The tree needn't be reported as
// changed, because ScenePainter reads the layer each time it draws.
void SceneObject::SetLayer(int layer, bool wholeSubtree) {
    _layer = layer;
    if (!wholeSubtree) return;
    for (SceneObject* child : _children) child->SetLayer(layer);
}

void SceneObject::SetHosted(bool hosted) {
    _hosted = hosted;
    StageLoop::Get().TreeChanged();
}

// Place. Whatever lies below an object with an old placement has an old one too, so marking stops at the first of them.

void SceneObject::PlaceChanged() const {
    if (_worldIsOld) return;
    _worldIsOld = true;
    for (const SceneObject* child : _children) child->PlaceChanged();
}

void SceneObject::SetLocalPosition(Vec3 position) {
    if (position == _position) return;
    _position = position;
    PlaceChanged();
}
void SceneObject::SetLocalRotation(Vec3 rotation) {
    if (rotation == _rotation) return;
    _rotation = rotation;
    PlaceChanged();
}
void SceneObject::SetLocalScale(Vec3 scale) {
    if (scale == _scale) return;
    _scale = scale;
    PlaceChanged();
}

Affine SceneObject::LocalPlace() const {
    Affine place = Affine::From(_position.XY(), _rotation.Z, _scale.XY());
    if (_rotation.X == 0 && _rotation.Y == 0) return place;
    // What is left of the turned picture when one looks along z: the turn around x comes first, then that around y.
    float cx = std::cos(Radians(_rotation.X)), sx = std::sin(Radians(_rotation.X));
    float cy = std::cos(Radians(_rotation.Y)), sy = std::sin(Radians(_rotation.Y));
    // A and B are where the x axis goes, C and D where the y axis goes. A turn of 180 around y
    // alone has cy = -1 and sx = 0, which negates A and C and so mirrors the picture; one of 60
    // around x halves B and D.
    Affine turned{cy * place.A + sy * sx * place.B, cx * place.B, cy * place.C + sy * sx * place.D, cx * place.D};
    turned.X = _position.X;
    turned.Y = _position.Y;
    return turned;
}

void SceneObject::Settle() const {
    if (_parent) {
        // This call must come before the parent's depth fields are read, as it settles the parent,
        // and through it all old ancestors, first.
        const Affine& above = _parent->World();
        _world = above * LocalPlace();
        // Depth follows only z positions and z scales, not rotations. Below a parent at depth 10
        // with depth scale 2, a z of 3 gives 16.
        _worldDepth = _parent->_worldDepth + _parent->_depthScale * _position.Z;
        _depthScale = _parent->_depthScale * _scale.Z;
    } else {
        _world = LocalPlace();
        _worldDepth = _position.Z;
        _depthScale = _scale.Z;
    }
    _worldIsOld = false;
}

// The reference points to the cached value, which a later change of place overwrites after the
// next call; copy it to keep it, as SetParent does.
const Affine& SceneObject::World() const {
    if (_worldIsOld) Settle();
    return _world;
}

Vec3 SceneObject::Position() const {
    const Affine& world = World();
    return {world.X, world.Y, _worldDepth};
}

void SceneObject::SetPosition(Vec3 position) {
    if (!_parent) return SetLocalPosition(position);
    Vec2 local = _parent->World().Inverse() * position.XY();
    float scale = _parent->_depthScale;
    // The reverse of Settle: depth 16 below a parent at 10 with scale 2 gives z = 3. With a scale
    // of 0 every z ends at the parent's depth, so the old one is kept instead of dividing by zero.
    SetLocalPosition({local, scale == 0 ? _position.Z : (position.Z - _parent->_worldDepth) / scale});
}

// Multiplies the scales axis by axis and ignores rotations, so below a turned parent it is only an
// approximation of the size seen in the world.
Vec3 SceneObject::LossyScale() const {
    Vec3 scale = _scale;
    for (const SceneObject* object = _parent; object; object = object->_parent) scale = scale * object->_scale;
    return scale;
}

Vec3 SceneObject::ToWorld(Vec3 local) const {
    Vec2 world = World() * local.XY();
    return {world, _worldDepth + _depthScale * local.Z};
}

Vec3 SceneObject::ToLocal(Vec3 world) const {
    Vec2 local = World().Inverse() * world.XY();
    return {local, _depthScale == 0 ? 0 : (world.Z - _worldDepth) / _depthScale};
}

// Finds the local values that give a placement in the world. Where the parents only move and scale, rotation and signs
// stay as the game has set them: it reads them back to know which way something looks.
void SceneObject::PlaceAt(const Affine& world, float depth, Vec3 lossyScale) {
    SetPosition({world.X, world.Y, depth});
    Affine above = _parent ? _parent->World() : Affine{};
    Vec3 scaleAbove = _parent ? _parent->LossyScale() : Vec3{1, 1, 1};
    auto share = [](float whole, float part) { return part == 0 ? 0 : whole / part; };
    Vec3 scale{share(lossyScale.X, scaleAbove.X), share(lossyScale.Y, scaleAbove.Y), share(lossyScale.Z, scaleAbove.Z)};
    if (scaleAbove.Z == 0) scale.Z = _scale.Z;
    SetLocalScale(scale);
    // Compares only the turned and scaled axes, relative to their size; the position was already
    // set and doesn't depend on the object's own rotation or scale.
    auto fits = [&] {
        const Affine& now = World();
        float error = std::abs(now.A - world.A) + std::abs(now.B - world.B) + std::abs(now.C - world.C) +
                      std::abs(now.D - world.D);
        return error <= 1e-4f * (std::abs(world.A) + std::abs(world.B) + std::abs(world.C) + std::abs(world.D));
    };
    if (fits()) return;
    Affine local = above.Inverse() * world;
    // A mirrored x axis can be read as a negative width or as a half turn; the sign of the scale
    // decides. For local A = -2, D = 3 and a negative scale.X the width is -2, the angle 0 and the
    // height -6 / -2 = 3, rather than width 2 turned by 180. A skew can't be expressed this way
    // and is lost.
    float sign = scale.X < 0 ? -1.0f : 1.0f;
    float width = sign * Vec2{local.A, local.B}.Length();
    SetLocalRotation({0, 0, Degrees(std::atan2(sign * local.B, sign * local.A))});
    SetLocalScale({width, share(local.Determinant(), width), scale.Z});
}

// Components

Component* SceneObject::Attach(Component* component) {
    component->_object = this;
    _components.push_back(component);
    // Only groups and renderers enter the painter's list, so other components leave it valid.
    if (component->_part != Component::Part::Other) StageLoop::Get().TreeChanged();
    StageLoop::Get().Settle(*component);
    return component;
}

Handle<Component> SceneObject::Add(std::string_view className) {
    const ClassRegistry::Entry* entry = ClassRegistry::Find(className);
    Reflected* made = entry && entry->Create ? entry->Create() : nullptr;
    auto* component = dynamic_cast<Component*>(made);
    if (!component) {
        // The class may be registered without being a component; then the instance just made has
        // to go. When nothing was made, deleting null does nothing.
        delete made;
        Log::Error("Nothing was added to " + PathOf(*this) + ": no component class is registered as " +
                   std::string(className));
        return nullptr;
    }
    component->_make = entry->Create;
    return Attach(component);
}

// The end

void SceneObject::Destroy() {
    // Repeated calls hand the object to Doom only once.
    if (_destroying) return;
    _destroying = true;
    StageLoop::Get().Doom(*this);
}
void SceneObject::DestroyAfter(float seconds) {
    StageLoop::Get().DoomAfter(*this, seconds);
}
void SceneObject::DestroyNow() {
    StageLoop::Get().DestroyNow(*this);
}
void SceneObject::DestroyChildren() {
    // Runs over the copy that Children returns, so the loop doesn't depend on _children staying
    // unchanged.
    for (const Handle<SceneObject>& child : Children()) child->Destroy();
}

void SceneObject::KeepAlive() {
    // Moving a child on its own would give it another scene than its parent, which the tree
    // doesn't allow.
    if (_parent) {
        Log::Error(PathOf(*this) + " can't be kept alive: only objects without a parent can");
        return;
    }
    Scene::KeptAlive().Adopt(this);
}

}  // namespace Engine
