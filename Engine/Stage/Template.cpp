/*
 * Builds object trees from text and copies them. Read has a TemplateReader make the objects in the
 * scene of prototypes; from there Instantiate clones the first root, and MoveInto gives all roots
 * away to another scene. LoadInto instead lays the text over an object that exists already.
 * Cloning takes two passes: Copy makes bare objects and components and notes each one's copy in
 * the source, then CopyTree fills in the fields and uses these notes to point references into the
 * new tree. The notes are shared state, so one copy must be finished before the next begins.
 */
#include "Engine/Stage/Template.h"

#include "Engine/Core/Guard.h"
#include "Engine/Core/Log.h"
#include "Engine/Data/Json.h"
#include "Engine/Stage/DataObject.h"
#include "Engine/Stage/Layers.h"
#include "Engine/Stage/Scene.h"
#include "Engine/Stage/StageLoop.h"
#include "Engine/Stage/StageRenderer.h"
#include "Engine/Stage/TemplateReader.h"

namespace Engine {
namespace {

Template::Resolver& Assets() {
    static Template::Resolver& resolver = *new Template::Resolver;
    return resolver;
}

// A reference of a copied field, still to be pointed into the copy.
struct CopiedReference {
    const ReferenceType* Type;
    void* Handle;
    Object* Target;
};

void CopyRecord(const RecordType& type, const void* from, void* to, std::vector<CopiedReference>& references);

// Copies one value as its type description says; both sides must be of that type. References are
// only noted, and CopyTree sets them once all fields are done.
void CopyValue(const Type& type, const void* from, void* to, std::vector<CopiedReference>& references) {
    // The argument only names the type and is never read, so a null pointer will do.
    auto plain = [&]<class T>(T*) { *static_cast<T*>(to) = *static_cast<const T*>(from); };
    switch (type.TypeKind) {
        case Type::Kind::Bool: return plain(static_cast<bool*>(nullptr));
        case Type::Kind::Int32:
        case Type::Kind::Float: return plain(static_cast<int32_t*>(nullptr));
        case Type::Kind::Int64:
        case Type::Kind::Double: return plain(static_cast<int64_t*>(nullptr));
        case Type::Kind::String: return plain(static_cast<std::string*>(nullptr));
        case Type::Kind::Tree: return plain(static_cast<Json*>(nullptr));
        case Type::Kind::Floats:
            std::memcpy(to, from, sizeof(float) * static_cast<size_t>(static_cast<const FloatsType&>(type).Count));
            return;
        case Type::Kind::Enum: {
            const auto& names = static_cast<const EnumType&>(type);
            names.Set(to, names.Get(from));
            return;
        }
        case Type::Kind::Text: {
            // The two that every renderer has go without the way through a text.
            if (*type.Cpp == typeid(SortingLayer)) return plain(static_cast<SortingLayer*>(nullptr));
            if (*type.Cpp == typeid(LayerMask)) return plain(static_cast<LayerMask*>(nullptr));
            const auto& text = static_cast<const TextType&>(type);
            // Other types go through their printed form, so only what Print writes reaches the
            // copy.
            text.Read(to, text.Print(from));
            return;
        }
        case Type::Kind::Record: return CopyRecord(static_cast<const RecordType&>(type), from, to, references);
        case Type::Kind::Asset: {
            const auto& asset = static_cast<const AssetType&>(type);
            asset.Set(to, asset.Get(from));
            return;
        }
        case Type::Kind::Reference: {
            const auto& reference = static_cast<const ReferenceType&>(type);
            // An empty reference is cleared at once, so that a default value in the copy does not
            // survive.
            if (Object* target = reference.Get(from))
                references.push_back({&reference, to, target});
            else
                reference.Set(to, nullptr);
            return;
        }
        case Type::Kind::List: {
            const auto& list = static_cast<const ListType&>(type);
            size_t count = list.Count(from);
            list.Clear(to);
            // The list gets its full length before the first element is copied: noted references
            // keep the addresses of elements, which a growing list could move.
            for (size_t i = 0; i < count; ++i) list.Append(to);
            for (size_t i = 0; i < count; ++i)
                CopyValue(*list.Element, list.At(const_cast<void*>(from), i), list.At(to, i), references);
            return;
        }
        case Type::Kind::Map: {
            const auto& map = static_cast<const MapType&>(type);
            map.Clear(to);
            // Here too a noted reference keeps the address that Insert gives, so later inserts
            // must not move earlier values.
            map.Each(from, [&](const std::string& key, const void* value) {
                CopyValue(*map.Element, value, map.Insert(to, key), references);
            });
            return;
        }
        case Type::Kind::Optional: {
            const auto& optional = static_cast<const OptionalType&>(type);
            if (const void* value = optional.Get(from))
                CopyValue(*optional.Element, value, optional.Make(to), references);
            else
                optional.Clear(to);
            return;
        }
    }
}

void CopyRecord(const RecordType& type, const void* from, void* to, std::vector<CopiedReference>& references) {
    for (const Field& field : type.Fields) CopyValue(field.GetType(), field.In(from), field.In(to), references);
}

}  // namespace

// The asset that a line names; reported there when it is missing.
std::shared_ptr<Asset> FindAsset(const TextLine& line, const std::string& address, const std::type_info& type) {
    // Without a resolver every asset counts as missing, and the report says why.
    std::shared_ptr<Asset> asset = Assets() ? Assets()(address, type) : nullptr;
    if (!asset)
        line.Report("there is no asset " + address + (Assets() ? "" : "; nobody has said where assets come from"));
    return asset;
}

void Template::SetResolver(Resolver resolver) {
    Assets() = std::move(resolver);
}

std::shared_ptr<Template> Template::Read(std::string_view text, std::string address) {
    // The addresses being read at this moment, outermost first, since reading one template can
    // lead to reading another.
    static std::vector<std::string> reading;
    std::shared_ptr<Template> made(new Template);
    made->Address = address;
    made->_tree = TextTree::Parse(text, address);
    // If A holds B and B holds A, the inner A ends here: it comes back with an error and without
    // roots, instead of going round forever.
    if (std::ranges::find(reading, address) != reading.end()) {
        made->_errors.push_back(address + ": is a part of itself");
        Log::Error(made->_errors[0], "Content");
        return made;
    }
    reading.push_back(address);
    AtScopeEnd done([] { reading.pop_back(); });
    TemplateReader reader;
    made->_roots = reader.ReadObjects(made->_tree.Lines(), Scene::Prototypes());
    reader.Connect(made->_roots);
    made->_errors = made->_tree.Errors();
    made->_tree.LogErrors();
    return made;
}

Template::~Template() {
    // Roots that MoveInto has given away are no longer in this list and outlive the template.
    for (SceneObject* root : _roots) StageLoop::Get().DestroyNow(*root);
}

Handle<SceneObject> Template::Instantiate(Handle<SceneObject> parent) const {
    // Only the first root is cloned, even if the text holds several; without roots the result is
    // null.
    return _roots.empty() ? nullptr : _roots[0]->Clone(parent);
}

void Template::LoadInto(SceneObject& object) const {
    const TextLine* line = _tree.Lines().empty() ? nullptr : &_tree.Lines()[0];
    if (!line || !line->Is("object")) return;
    // Remembered so that later only the components that were here before hear of loaded fields.
    std::vector<Component*> old = object._components;
    TemplateReader reader;
    reader.ReadInto(*line, object);
    reader.Connect({&object});
    std::vector<SceneObject*> all;
    object.ForEachBelow(true, [&](const SceneObject& each) {
        all.push_back(const_cast<SceneObject*>(&each));
        return true;
    });
    StageLoop::Get().TreeChanged();
    std::vector<SceneObject*> changed;
    for (SceneObject* each : all) each->CollectChanged(changed);
    // All objects are settled, not just the gathered ones; where a component was already told its
    // present state, Settle does nothing.
    StageLoop::Get().Settle(all);
    for (Component* component : old) {
        // Hooks may have destroyed a component meanwhile. Its pointer can still be asked, because
        // the memory stays until FreeDead.
        if (component->IsAlive() && component->_created)
            Guarded("loading fields into a component", [&] { component->OnFieldsLoaded(); });
    }
    // The errors that Read found have been logged there; only those that came up during this
    // loading are new.
    for (const std::string& error : _tree.Errors())
        if (std::ranges::find(_errors, error) == _errors.end()) Log::Error(error, "Content");
}

void Template::MoveInto(Scene& scene) {
    // Empties the template's own list, so its destructor leaves these objects alone.
    std::vector<SceneObject*> roots = std::exchange(_roots, {});
    for (SceneObject* root : roots) root->PutInto(nullptr, scene);
    // Settling waits until all roots are in the scene, so the hooks of the first can already find
    // the last.
    std::vector<SceneObject*> changed;
    for (SceneObject* root : roots) root->CollectChanged(changed);
    StageLoop::Get().Settle(changed);
}

// Makes the tree without the components' fields, which still have their defaults afterwards. No
// hook is called here.
SceneObject* Template::Copy(const SceneObject& source, Scene& scene, bool looksOnly) {
    auto* copy = new SceneObject(source._name, scene);
    // Notes the copy in the source, for CopyTree to look up.
    source._copy = copy;
    copy->_tag = source._tag;
    copy->_layer = source._layer;
    copy->_active = source._active;
    copy->_position = source._position;
    copy->_rotation = source._rotation;
    copy->_scale = source._scale;
    copy->_components.reserve(source._components.size());
    for (const Component* component : source._components) {
        // For a look only renderers and groups are made. Whatever is left out keeps an empty note.
        if (looksOnly && !dynamic_cast<const StageRenderer*>(component) &&
            !dynamic_cast<const SortingGroup*>(component))
            continue;
        // The stored maker yields an object of the component's own class, and is handed on so that
        // the copy can be cloned in turn.
        auto* made = dynamic_cast<Component*>(component->_make());
        made->_make = component->_make;
        made->_object = copy;
        made->_enabled = component->_enabled;
        component->_copy = made;
        copy->_components.push_back(made);
    }
    copy->_children.reserve(source._children.size());
    for (const SceneObject* child : source._children) {
        SceneObject* added = Copy(*child, scene, looksOnly);
        added->_parent = copy;
        copy->_children.push_back(added);
    }
    return copy;
}

// All objects first, then the fields: one may refer to anything in the tree.
SceneObject* Template::CopyTree(const SceneObject& source, Scene& scene, bool looksOnly) {
    SceneObject* copy = Copy(source, scene, looksOnly);
    std::vector<CopiedReference> references;
    // Components without a note were left out of a look and have no fields to fill.
    source.ForEachBelow(true, [&](const SceneObject& object) {
        for (const Component* component : object._components)
            if (component->_copy)
                CopyRecord(component->GetType(), const_cast<Component*>(component)->Self(), component->_copy->Self(),
                           references);
        return true;
    });
    for (const CopiedReference& reference : references) {
        Object* target = reference.Target;
        if (auto* component = dynamic_cast<Component*>(target)) {
            // Asks the object, not the component: if the object was copied but the component left
            // out, the reference becomes null rather than pointing back into the source. Targets
            // outside the tree stay as they are.
            if (component->_object->_copy) target = component->_copy;
        } else if (auto* object = dynamic_cast<SceneObject*>(target)) {
            if (object->_copy) target = object->_copy;
        }
        reference.Type->Set(reference.Handle, target);
    }
    // A note left behind would make the copy of some other tree point its references into this
    // one.
    source.ForEachBelow(true, [](const SceneObject& object) {
        object._copy = nullptr;
        for (const Component* component : object._components) component->_copy = nullptr;
        return true;
    });
    return copy;
}

Handle<SceneObject> SceneObject::Clone(Handle<SceneObject> parent) const {
    return CloneInto(parent, false);
}
Handle<SceneObject> SceneObject::CloneLook(Handle<SceneObject> parent) const {
    return CloneInto(parent, true);
}
Handle<SceneObject> SceneObject::CloneInto(Handle<SceneObject> parent, bool looksOnly) const {
    // Without a parent the copy goes into the active scene.
    Scene& scene = parent ? *parent->_scene : Scene::Active();
    SceneObject* copy = Template::CopyTree(*this, scene, looksOnly);
    copy->_name += "(Clone)";
    copy->PutInto(parent.Get(), scene);
    // Comes last, when the copy has its fields, its name and its place in the tree.
    copy->ActivityChanged();
    return copy;
}

}  // namespace Engine
