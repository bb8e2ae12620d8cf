// Turns authored lines into objects, components and field values; for this folder only.
#pragma once

#include <vector>

#include "Engine/Core/Fields.h"
#include "Engine/Data/TextTree.h"
#include "Engine/Stage/EventBinding.h"

namespace Engine {

class TemplateReader {
public:
    // New objects of the lines, none of them active yet.
    std::vector<SceneObject*> ReadObjects(const std::vector<TextLine>& lines, Scene& scene);
    // The line's fields, components and children into an object that exists; it may be active.
    void ReadInto(const TextLine& line, SceneObject& object);
    // All pairs and children of a line are fields, apart from a pair that means something else. Without an owner they
    // can refer to assets only.
    void ReadFields(const TextLine& line, const RecordType& type, void* self, SceneObject* owner = nullptr,
                    std::string_view besides = {});
    // Finds what the fields refer to, once all objects exist.
    void Connect(const std::vector<SceneObject*>& roots);

private:
    struct Reference {
        const ReferenceType* Type;
        void* Handle;
        std::string Path;
        SceneObject* Owner;
        const TextLine* Line;
        std::string Field;
    };
    struct Binding {
        EventBinding::Call* Call;
        SceneObject* Owner;
        const TextLine* Line;
    };

    SceneObject* NewObject(const TextLine& line, Scene& scene);
    void ReadObject(const TextLine& line, SceneObject& object);
    void ReadComponent(const TextLine& line, SceneObject& object, int earlierOnes);
    void ReadLines(const std::vector<const TextLine*>& lines, const Type& type, void* value, const std::string& name,
                   SceneObject* owner, size_t firstWord = 1);
    void ReadItem(const TextLine& line, const TextItem& item, const Type& type, void* value, const std::string& name,
                  SceneObject* owner);
    void ReadBindings(const std::vector<const TextLine*>& lines, EventBinding& binding, SceneObject* owner);
    SceneObject* FindObject(std::string_view path, SceneObject& owner) const;
    void Connect(const Reference& reference);

    std::vector<Reference> _references;
    std::vector<Binding> _bindings;
    std::vector<SceneObject*> _roots;
};

}  // namespace Engine
