/*
 * Turns parsed template lines into scene objects, components and field values in two phases.
 * Reading makes the objects, lets components be found or created, and writes each value according
 * to the type that the reflection data gives for its field. References to objects and event
 * bindings can't be settled then, because their targets may stand further down, so they are queued
 * with raw pointers to the place that waits for them. Connect fills these places once the whole
 * tree exists. Until then neither the lines nor the objects and their field storage may move or go
 * away. Mistakes are reported on their line and reading goes on.
 */
#include "Engine/Stage/TemplateReader.h"

#include <set>

#include "Engine/Data/Json.h"
#include "Engine/Data/Numbers.h"
#include "Engine/Motion/Tween.h"
#include "Engine/Stage/DataObject.h"
#include "Engine/Stage/Layers.h"
#include "Engine/Stage/Scene.h"
#include "Engine/Stage/StageLoop.h"
#include "Engine/Stage/Template.h"

namespace Engine {

std::shared_ptr<Asset> FindAsset(const TextLine& line, const std::string& address, const std::type_info& type);

namespace {

// One number counts for all three axes where `even` says so, else for the last one: a turn in the plane of the picture.
Vec3 ReadAxes(const TextItem& item, Vec3 other, bool even) {
    // With `even`, scale=2 gives 2,2,2; without it, rotation=90 gives 0,0,90. Two numbers keep the
    // old depth: 0,1.5 over a Z of 5 gives 0,1.5,5.
    std::vector<float> n = item.AsFloats();
    if (n.size() == 1) return even ? Vec3{n[0], n[0], n[0]} : Vec3{0, 0, n[0]};
    if (n.size() == 2) return {n[0], n[1], other.Z};
    if (n.size() == 3) return {n[0], n[1], n[2]};
    // An attribute that isn't written keeps `other` without a word; only one that is written with
    // a wrong count of numbers is reported.
    if (item) item.ReportUnfit("one to three numbers such as 1,2,3");
    return other;
}

bool IsRecord(const Type& type, const RecordType& record) {
    // Compares addresses, not contents, so it relies on a single description object for each
    // record type.
    return &type == &record;
}

// "0:0,0.4:1.2,1:1": values at times, with a smooth line through them.
void ReadCurve(const TextItem& item, Curve& curve) {
    auto& keys = curve.Keys;
    keys.clear();
    for (const std::string& part : item.AsTexts()) {
        size_t colon = part.find(':');
        auto time = ReadFloat(part.substr(0, colon));
        // A part without a colon has no value and is reported like a malformed number.
        auto value = colon == std::string::npos ? std::nullopt : ReadFloat(part.substr(colon + 1));
        // Times must grow strictly, since the slopes below divide by the difference between the
        // times of two keys.
        if (!time || !value || (!keys.empty() && *time <= keys.back().Time)) {
            item.ReportUnfit("values at growing times such as 0:0,0.4:1.2,1:1");
            return;
        }
        keys.push_back({*time, *value, 0, 0});
    }
    // Each slope runs from the key before to the key after, and at the ends from or to the key
    // itself. For 0:0,0.4:1.2,1:1 that gives 1.2/0.4 = 3 at the start, 1/1 = 1 in the middle and
    // -0.2/0.6, about -0.33, at the end. A single key has no neighbour and would divide zero by
    // zero, so the loop leaves it with slope 0.
    for (size_t i = 0; i < keys.size() && keys.size() > 1; ++i) {
        const Curve::Key &before = keys[i ? i - 1 : 0], &after = keys[std::min(i + 1, keys.size() - 1)];
        keys[i].InSlope = keys[i].OutSlope = (after.Value - before.Value) / (after.Time - before.Time);
    }
}

}  // namespace

// Gives back the top objects in the order of their lines. Their references are still queued, so
// Connect has to follow with the roots of the finished tree.
std::vector<SceneObject*> TemplateReader::ReadObjects(const std::vector<TextLine>& lines, Scene& scene) {
    std::vector<SceneObject*> roots;
    for (const TextLine& line : lines) {
        if (line.Is("object")) {
            roots.push_back(NewObject(line, scene));
        } else if (line.Is("data")) {
            // Such a line adds no root: its address is looked up as a DataObject and the result
            // isn't kept here.
            FindAsset(line, line[1].AsText(), typeid(DataObject));
        } else {
            line.Report("\"" + line.Word(0) + "\" can't stand at the top; begin with an object");
        }
    }
    return roots;
}

// The copy of another template comes first and the line's own fields are read over it, so whatever
// the line doesn't mention stays as the other template has it. Without a usable template an empty
// object takes its place, and the children and components below the line are still read.
SceneObject* TemplateReader::NewObject(const TextLine& line, Scene& scene) {
    SceneObject* object = nullptr;
    if (TextItem from = line["from"]) {
        auto other = std::dynamic_pointer_cast<Template>(FindAsset(line, from.AsText(), typeid(Template)));
        if (other && !other->_roots.empty()) object = Template::CopyTree(*other->_roots[0], scene, false);
    }
    if (!object) object = new SceneObject("Object", scene);
    // A line without a name leaves the copied root its own name, or "Object" for a new one.
    if (line.Words.size() > 1) object->_name = line.Word(1);
    ReadObject(line, *object);
    return object;
}

// What it reads may queue references and bindings just as ReadObjects does, so Connect is needed
// afterwards here too.
void TemplateReader::ReadInto(const TextLine& line, SceneObject& object) {
    ReadObject(line, object);
}

// Works on new, copied and existing objects alike: every attribute takes the present value as its
// default, so one that isn't written changes nothing. Then come the child lines, which are either
// objects, read recursively, or components.
void TemplateReader::ReadObject(const TextLine& line, SceneObject& object) {
    object._tag = line["tag"].AsText(object._tag);
    if (TextItem layer = line["layer"]) object.SetLayer(Layers::Number(layer.AsText()));
    object.SetLocalPosition(ReadAxes(line["position"], object._position, true));
    object.SetLocalRotation(ReadAxes(line["rotation"], object._rotation, false));
    object.SetLocalScale(ReadAxes(line["scale"], object._scale, true));
    object._active = line["active"].AsBool(object._active);  // the hooks run when everything is read
    line.ReportUnused();

    std::map<std::string_view, int> seen;  // the second line of a class means its second component
    for (const TextLine& child : line.Children) {
        if (!child.Is("object")) {
            // The counter is passed before it grows: the first SpriteRenderer line gets 0 and the
            // second gets 1, each class counting for itself.
            ReadComponent(child, object, seen[child.Word(0)]++);
            continue;
        }
        // A child of the same name is changed in place, which is how a template that builds on
        // another one reaches into the copied tree. With "from" the line always makes a further
        // object, even if the name is taken.
        auto known = std::ranges::find(object._children, child.Word(1), &SceneObject::_name);
        if (known != object._children.end() && !child.Has("from")) {
            child["from"];
            ReadObject(child, **known);
            continue;
        }
        SceneObject* added = NewObject(child, *object._scene);
        // The parent is set only after the child's whole subtree has been read. Paths with ".."
        // could not be followed during reading, which is one more reason to leave them to Connect.
        added->_parent = &object;
        // A new child takes over its parent's layer unless its line names one or the copied
        // template has already put it on a layer other than 0.
        if (!child.Has("layer") && added->_layer == 0) added->SetLayer(object._layer);
        object._children.push_back(added);
    }
}

void TemplateReader::ReadComponent(const TextLine& line, SceneObject& object, int earlierOnes) {
    Component* component = nullptr;
    // Passes over as many components of the class as earlier lines have used. With earlierOnes at
    // 1, the first match lowers it to 0, the second is taken, and the negative count then keeps
    // later ones from matching.
    for (Component* each : object._components) {
        if (each->ClassName() == line.Word(0) && earlierOnes-- == 0) component = each;
    }
    if (!component) {
        const ClassRegistry::Entry* entry = ClassRegistry::Find(line.Word(0));
        Reflected* made = entry && entry->Create ? entry->Create() : nullptr;
        component = dynamic_cast<Component*>(made);
        // The registry can also hold classes that are no components. Such an object is thrown away
        // again; if nothing was made, deleting null does nothing.
        if (!component) {
            delete made;
            line.Report("no component class is registered as " + line.Word(0));
            return;
        }
        component->_make = entry->Create;
        component->_object = &object;
        object._components.push_back(component);
    }
    // A component that exists keeps its state unless the line says otherwise. The word is no field
    // of the class, so ReadFields is told below to pass over it.
    if (TextItem enabled = line["enabled"]) component->_enabled = enabled.AsBool();
    ReadFields(line, component->GetType(), component->Self(), &object, "enabled");
}

// Reads the pairs on the line first and the deeper lines after them, so a field written both ways
// ends with what the deeper lines say. Fields that aren't mentioned keep their values.
void TemplateReader::ReadFields(const TextLine& line, const RecordType& type, void* self, SceneObject* owner,
                                std::string_view besides) {
    for (const TextLine::Pair& pair : line.Pairs) {
        if (pair.Key == besides) continue;
        // "Look.Size=3" reaches into a record.
        const RecordType* record = &type;
        void* inside = self;
        std::string_view name = pair.Key;
        const Field* field = nullptr;
        // For "Look.Size" the first round finds Look, moves `inside` to that record and leaves
        // "Size" as the name; the second round finds no dot and stops with the field. If Look is
        // no record, the loop ends with `field` null and the pair is reported as unknown.
        while (record) {
            size_t dot = name.find('.');
            field = record->FindField(name.substr(0, dot));
            if (!field || dot == std::string_view::npos) break;
            name.remove_prefix(dot + 1);
            inside = field->In(inside);
            record = dynamic_cast<const RecordType*>(&field->GetType());
            field = nullptr;
        }
        TextItem item = line[pair.Key];
        if (field)
            ReadItem(line, item, field->GetType(), field->In(inside), pair.Key, owner);
        else
            line.Report(type.Name + " has no field " + pair.Key);
    }
    std::set<std::string_view> done;
    for (const TextLine& child : line.Children) {
        const std::string& name = child.Word(0);
        // The first line of a name collects all its sisters and reads them in one go. Reading them
        // one by one would empty a list each time and leave only the last line's elements.
        if (!done.insert(name).second) continue;
        const Field* field = type.FindField(name);
        if (!field) {
            child.Report(type.Name + " has no field " + name);
            continue;
        }
        std::vector<const TextLine*> lines;
        for (const TextLine& other : line.Children)
            if (other.Is(name)) lines.push_back(&other);
        ReadLines(lines, field->GetType(), field->In(self), name, owner);
    }
}

// A field with lines of its own. Only lists and events have more than one; all their elements are made before any is
// read, because references remember where they go.
void TemplateReader::ReadLines(const std::vector<const TextLine*>& lines, const Type& type, void* value,
                               const std::string& name, SceneObject* owner, size_t firstWord) {
    const TextLine& line = *lines[0];
    // Has to come before the switch on the kind, which would take an event for an ordinary record
    // and look for fields on its line.
    if (IsRecord(type, RecordOf<EventBinding>())) {
        ReadBindings(lines, *static_cast<EventBinding*>(value), owner);
        return;
    }
    if (type.TypeKind == Type::Kind::List) {
        const auto& list = static_cast<const ListType&>(type);
        const auto* shared = dynamic_cast<const OptionalType*>(list.Element);
        // Decides how lines become elements. Records, also those behind an optional, take one line
        // each; anything else takes one word each, so "Prices 10 12 15" makes three elements and
        // two Rewards lines make two.
        bool records = (shared ? shared->Element : list.Element)->TypeKind == Type::Kind::Record;
        list.Clear(value);
        for (const TextLine* each : lines) {
            for (size_t i = 0, count = records ? 1 : each->Words.size() - firstWord; i < count; ++i) list.Append(value);
        }
        size_t next = 0;
        for (const TextLine* each : lines) {
            if (records) {
                // Goes through this method again with a single line, so that an optional element
                // is made first and its record filled afterwards.
                ReadLines({each}, *list.Element, list.At(value, next++), name, owner, firstWord);
                continue;
            }
            for (size_t word = firstWord; word < each->Words.size(); ++word)
                ReadItem(*each, (*each)[static_cast<int>(word)], *list.Element, list.At(value, next++), name, owner);
        }
        return;
    }
    // Only reports the surplus; the first line is still read.
    if (lines.size() > 1 && type.TypeKind != Type::Kind::Map)
        lines[1]->Report(name + " is no list; it stands here twice");
    switch (type.TypeKind) {
        case Type::Kind::Record: ReadFields(line, static_cast<const RecordType&>(type), value, owner); break;
        case Type::Kind::Optional: {
            const auto& optional = static_cast<const OptionalType&>(type);
            // Make provides the place for the element inside the optional, and the same lines are
            // then read as if the field had the element's type.
            ReadLines(lines, *optional.Element, optional.Make(value), name, owner, firstWord);
            break;
        }
        case Type::Kind::Map: {
            const auto& map = static_cast<const MapType&>(type);
            // Written entries replace the old ones as a whole; nothing is merged with what the map
            // held before.
            map.Clear(value);
            for (const TextLine* each : lines) {
                // Elements with parts take a line each, with the key as its first word after the
                // name. "Levels 3 10 20" for a map of lists puts 10 and 20 under the key 3, hence
                // firstWord + 1. Simple elements are written as pairs instead, with several of
                // them on a line.
                if (map.Element->TypeKind == Type::Kind::Record || map.Element->TypeKind == Type::Kind::List) {
                    void* element = map.Insert(value, each->Word(firstWord));
                    if (element)
                        ReadLines({each}, *map.Element, element, name, owner, firstWord + 1);
                    else
                        each->Report(name + " needs a number as its key, not \"" + each->Word(firstWord) + "\"");
                    continue;
                }
                for (const TextLine::Pair& pair : each->Pairs) {
                    void* element = map.Insert(value, pair.Key);
                    if (element)
                        ReadItem(*each, (*each)[pair.Key], *map.Element, element, pair.Key, owner);
                    else
                        each->Report(name + " needs a number as its key, not \"" + pair.Key + "\"");
                }
            }
            break;
        }
        default: ReadItem(line, line[static_cast<int>(firstWord)], type, value, name, owner);
    }
}

// Writes a single value into raw storage. The kind decides the cast, so `value` must really point
// to a field of the type described by `type`.
void TemplateReader::ReadItem(const TextLine& line, const TextItem& item, const Type& type, void* value,
                              const std::string& name, SceneObject* owner) {
    switch (type.TypeKind) {
        case Type::Kind::Bool: *static_cast<bool*>(value) = item.AsBool(); break;
        case Type::Kind::Int32: *static_cast<int32_t*>(value) = item.AsInt(); break;
        case Type::Kind::Int64: *static_cast<int64_t*>(value) = item.AsInt64(); break;
        case Type::Kind::Float: *static_cast<float*>(value) = item.AsFloat(); break;
        case Type::Kind::Double: *static_cast<double*>(value) = item.AsDouble(); break;
        case Type::Kind::String: *static_cast<std::string*>(value) = item.AsText(); break;
        case Type::Kind::Floats: {
            // One kind covers all types made of floats. The four known ones have readers of their
            // own; others need exactly Count numbers, which are copied one after another into the
            // value, and with another count the value stays as it is.
            if (*type.Cpp == typeid(Color)) {
                *static_cast<Color*>(value) = item.AsColor();
            } else if (*type.Cpp == typeid(Vec2)) {
                *static_cast<Vec2*>(value) = item.AsVec2();
            } else if (*type.Cpp == typeid(Vec3)) {
                *static_cast<Vec3*>(value) = item.AsVec3();
            } else if (*type.Cpp == typeid(Rect)) {
                *static_cast<Rect*>(value) = item.AsRect();
            } else {
                std::vector<float> numbers = item.AsFloats();
                auto count = static_cast<size_t>(static_cast<const FloatsType&>(type).Count);
                if (numbers.size() == count)
                    std::ranges::copy(numbers, static_cast<float*>(value));
                else
                    item.ReportUnfit(std::to_string(count) + " numbers between commas");
            }
            break;
        }
        case Type::Kind::Enum: {
            const auto& names = static_cast<const EnumType&>(type);
            names.Set(value, item.AsEnum(names, std::nullopt));
            break;
        }
        case Type::Kind::Text:
            if (!static_cast<const TextType&>(type).Read(value, item.AsText())) item.ReportUnfit("a known value");
            break;
        case Type::Kind::Reference:
            // Nothing is written to the field yet. The queue keeps the address of the value, which
            // is why lists are grown to full size before their elements are read.
            if (owner)
                _references.push_back(
                    {&static_cast<const ReferenceType&>(type), value, item.AsText(), owner, &line, name});
            else
                line.Report(name + " refers to a scene object, and there is none outside scenes and templates");
            break;
        case Type::Kind::Asset: {
            const auto& asset = static_cast<const AssetType&>(type);
            std::string address = item.AsText();
            // An empty address clears the field, while an address where nothing is found leaves
            // the old value in place.
            if (address.empty())
                asset.Set(value, nullptr);
            else if (auto found = FindAsset(line, address, *asset.Target); found && !asset.Set(value, found))
                line.Report(name + " can't use " + address + ": it is something else");
            break;
        }
        case Type::Kind::List: {
            const auto& list = static_cast<const ListType&>(type);
            std::vector<TextItem> parts = item.Parts();
            list.Clear(value);
            // Two loops for the same reason as in ReadLines: growing the list after an element was
            // read could move the place that a queued reference points to.
            for (size_t i = 0; i < parts.size(); ++i) list.Append(value);
            for (size_t i = 0; i < parts.size(); ++i)
                ReadItem(line, parts[i], *list.Element, list.At(value, i), name, owner);
            break;
        }
        case Type::Kind::Optional: {
            const auto& optional = static_cast<const OptionalType&>(type);
            ReadItem(line, item, *optional.Element, optional.Make(value), name, owner);
            break;
        }
        case Type::Kind::Tree: {
            std::string error;
            // The old tree is replaced only when the whole text can be parsed.
            if (auto json = Json::TryParse(item.AsText(), &error))
                *static_cast<Json*>(value) = std::move(*json);
            else
                line.Report(name + " is no JSON: " + error);
            break;
        }
        case Type::Kind::Record:
            // A curve is the one record that can be written as a single value. Other records fall
            // through to the report for maps.
            if (IsRecord(type, RecordOf<Curve>())) return ReadCurve(item, *static_cast<Curve*>(value));
            [[fallthrough]];
        case Type::Kind::Map: line.Report(name + " has parts of its own; write it on a deeper line"); break;
    }
}

void TemplateReader::ReadBindings(const std::vector<const TextLine*>& lines, EventBinding& binding,
                                  SceneObject* owner) {
    // All calls are made at once, because the addresses of a call and of its target are queued
    // below; adding calls later could move them. A line that is refused leaves an empty call in
    // its slot.
    binding.Calls.assign(lines.size(), {});
    for (size_t i = 0; i < lines.size(); ++i) {
        const TextLine& line = *lines[i];
        if (line.Words.size() < 3 || line.Words.size() > 4 || !owner) {
            line.Report(line.Word(0) + " needs a component, the name of its operation and perhaps an argument");
            continue;
        }
        EventBinding::Call& call = binding.Calls[i];
        call.Operation = line.Word(2);
        call.Argument = line.Word(3);
        line.ReportUnused();
        // "OnServe Steam:Animated Play idle" queues Steam:Animated as a reference to be written
        // into call.Target. Play and idle are kept as text until Connect can ask the target's type
        // about them.
        ReadItem(line, line[1], TypeOf<Handle<Component>>(), &call.Target, line.Word(0), owner);
        _bindings.push_back({&call, owner, &line});
    }
}

// Follows a path from the owner if it begins with a dot, else from the roots, and gives null when
// it leads nowhere. "../Plate" goes up to the parent and then looks for Plate from there; "."
// alone is the owner.
SceneObject* TemplateReader::FindObject(std::string_view path, SceneObject& owner) const {
    SceneObject* from = &owner;
    bool relative = path.starts_with('.');
    while (relative && !path.empty()) {
        std::string_view step = path.substr(0, path.find('/'));
        if (step == "..")
            from = from->_parent;
        else if (step != ".")
            return from->Find(path).Get();
        if (!from) return nullptr;
        // The last step has no slash behind it, so the length is capped at what is left of the
        // path.
        path.remove_prefix(std::min(path.size(), step.size() + 1));
    }
    if (relative) return from;
    if (path == "/") return _roots.size() == 1 ? _roots[0] : nullptr;
    // With a single root its name can be left out: "Body/Head" is first looked for from inside the
    // root. If that fails, or if there are several roots, the first step must be a root's name.
    // Among roots of the same name the search goes on until one of them has the rest of the path.
    if (_roots.size() == 1)
        if (auto found = _roots[0]->Find(path)) return found.Get();
    std::string_view first = path.substr(0, path.find('/'));
    for (SceneObject* root : _roots) {
        if (root->_name != first) continue;
        if (first.size() == path.size()) return root;
        if (auto found = root->Find(path.substr(first.size() + 1))) return found.Get();
    }
    return nullptr;
}

void TemplateReader::Connect(const Reference& reference) {
    // An empty path means no reference, and the field keeps its value.
    if (reference.Path.empty()) return;
    std::string_view path = reference.Path, className;
    if (size_t colon = path.rfind(':'); colon != std::string_view::npos) {
        className = path.substr(colon + 1);
        path = path.substr(0, colon);
    }
    // ":Animated" has a class but no path, which means a component of the owner itself.
    SceneObject* object = FindObject(path.empty() ? "." : path, *reference.Owner);
    if (!object) {
        reference.Line->Report(reference.Field + " refers to " + std::string(path) + ", which is no object here");
        return;
    }
    // Set answers whether the target fits the field. Without a class the object itself is tried
    // first, then its components in their order until one is accepted; with a class only
    // components of that name are tried.
    if (className.empty() && reference.Type->Set(reference.Handle, object)) return;
    for (Component* component : object->_components) {
        if (!className.empty() && component->ClassName() != className) continue;
        if (reference.Type->Set(reference.Handle, component)) return;
    }
    reference.Line->Report(reference.Field + " refers to " + reference.Path + ", which has no component that fits");
}

// References go first, since a binding can be checked only when its target has been filled in.
void TemplateReader::Connect(const std::vector<SceneObject*>& roots) {
    _roots = roots;
    for (const Reference& reference : _references) Connect(reference);
    for (const Binding& binding : _bindings) {
        EventBinding::Call& call = *binding.Call;
        if (!call.Target) continue;  // reported already
        const Operation* operation = call.Target->GetType().FindOperation(call.Operation);
        // An argument is taken as a path only where the operation wants an object or a component;
        // otherwise it stays text. This has to happen before the check below, which is given the
        // finished call.
        if (operation && operation->Argument && !call.Argument.empty() &&
            (*operation->Argument == typeid(Handle<SceneObject>) ||
             *operation->Argument == typeid(Handle<Component>))) {
            call.Object = FindObject(call.Argument, *binding.Owner);
        }
        if (std::string problem = EventBinding::Problem(call); !problem.empty()) binding.Line->Report(problem);
    }
    // The queued pointers lead into lines and objects that needn't live any longer after this, and
    // a second Connect must not go through them again.
    _references.clear();
    _bindings.clear();
}

}  // namespace Engine
