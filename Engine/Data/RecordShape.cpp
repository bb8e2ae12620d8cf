/*
 * Turns a record's field list into a table with each name already spelled for JSON, and finds
 * fields in it by name. Each thread builds a record's table at its first request and keeps it.
 */
#include "Engine/Data/RecordShape.h"

#include "Engine/Data/Records.h"
#include "Engine/Data/Utf8.h"

namespace Engine::RecordParts {

std::string StartSmall(std::string_view name) {
    std::string small(name);
    if (!small.empty()) small[0] = ToLowerAscii(small[0]);
    return small;
}

const Shape::Member* Shape::Find(std::string_view name, size_t& expected) const {
    for (size_t i = 0; i < Members.size(); ++i) {
        // After a match on the last member, expected equals the count, and the remainder wraps it
        // to 0. Without members the loop never gets here.
        size_t at = (expected + i) % Members.size();
        if (!SameIgnoringCase(Members[at].Declared->Name, name)) continue;
        expected = at + 1;
        return &Members[at];
    }
    return nullptr;
}

const Shape& ShapeOf(const RecordType& record) {
    static thread_local std::unordered_map<const RecordType*, std::unique_ptr<Shape>> shapes;
    // Nested records add their shapes while an outer one is in use; elements of this map don't
    // move, so its reference holds.
    std::unique_ptr<Shape>& shape = shapes[&record];
    if (!shape) {
        shape = std::make_unique<Shape>();
        for (const Field& field : record.Fields) {
            // A field that repeats a name of the base hides the base's.
            if (record.FindField(field.Name) != &field) continue;
            const Type& type = field.GetType();
            std::string key, wire;
            Json::AppendQuoted(key, field.Name);
            Json::AppendQuoted(wire, StartSmall(field.Name));
            shape->Members.push_back({&field, &type, !IsLink(type), key + ":", wire + ":"});
        }
    }
    return *shape;
}

}  // namespace Engine::RecordParts
