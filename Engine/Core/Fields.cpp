/*
 * Builds and searches the run-time descriptions of enums and records, and keeps the registry of
 * classes by name. An enum's description is parsed from the text of its declaration. A record's is
 * filled while it is constructed: StartFrom copies the base's entries, then the record's own are
 * added behind them. The registry stores only pointers to descriptions, so these must outlive it.
 */
#include "Engine/Core/Fields.h"

#include <charconv>

#include "Engine/Core/Log.h"

namespace Engine {
namespace {

std::string_view Trimmed(std::string_view text) {
    while (!text.empty() && std::isspace(static_cast<unsigned char>(text.front()))) text.remove_prefix(1);
    while (!text.empty() && std::isspace(static_cast<unsigned char>(text.back()))) text.remove_suffix(1);
    return text;
}

std::map<std::string, ClassRegistry::Entry, std::less<>>& Classes() {
    // Classes register while static variables are initialised, in no fixed order between .cpp
    // files, so the map is made at first use. It is never deleted and stays usable during
    // shutdown.
    static auto& classes = *new std::map<std::string, ClassRegistry::Entry, std::less<>>;
    return classes;
}

}  // namespace

// The whole text must be the number: "12" is read, while "12a", " 12" and an empty text are not.
// After a failure the number may still have changed.
bool FieldParts::ReadNumberKey(std::string_view text, int64_t& number) {
    auto [end, error] = std::from_chars(text.data(), text.data() + text.size(), number);
    return error == std::errc() && end == text.data() + text.size() && !text.empty();
}

EnumType::EnumType(const std::type_info& cpp, std::string_view name, std::string_view list)
    : Type(Kind::Enum, cpp), Name(name) {
    // "Gem = 1, CityCoin, Other = Gem" gives Gem 1, CityCoin 2 and Other 1; a further name would
    // get 2.
    int64_t next = 0;
    while (!list.empty()) {
        size_t comma = list.find(',');
        std::string_view item = Trimmed(list.substr(0, comma));
        list.remove_prefix(comma == std::string_view::npos ? list.size() : comma + 1);
        if (item.empty()) continue;
        size_t equals = item.find('=');
        if (equals != std::string_view::npos) {
            std::string_view value = Trimmed(item.substr(equals + 1));
            item = Trimmed(item.substr(0, equals));
            bool hex = value.starts_with("0x");
            if (hex) value.remove_prefix(2);
            auto read = std::from_chars(value.data(), value.data() + value.size(), next, hex ? 16 : 10);
            // No digits, so it is the name of an earlier value, found among those read so far.
            if (read.ec != std::errc()) next = ValueOf(value).value_or(0);
        }
        Values.emplace_back(item, next++);
    }
}

EnumType::~EnumType() = default;

std::string EnumType::NameOf(int64_t value) const {
    // Where names share a number, the first declared one is printed.
    for (const auto& [name, number] : Values)
        if (number == value) return name;
    return std::to_string(value);
}

std::optional<int64_t> EnumType::ValueOf(std::string_view text) const {
    for (const auto& [name, number] : Values)
        if (name == text) return number;
    // Reads back what NameOf prints for a value without a name.
    int64_t number = 0;
    return FieldParts::ReadNumberKey(text, number) ? std::optional(number) : std::nullopt;
}

RecordType::RecordType(const std::type_info& cpp, std::string_view name, void (*fill)(RecordType& made))
    : Type(Kind::Record, cpp), Name(name) {
    if (fill) fill(*this);
}
RecordType::~RecordType() = default;

// Replaces both lists, so it must run before the first Add.
void RecordType::StartFrom(const RecordType& base, std::ptrdiff_t shift) {
    Base = &base;
    Fields = base.Fields;
    Operations = base.Operations;
    // Shifts add up over the levels: 8 bytes from A to its base and 16 from B to A make 24 for B.
    for (Field& field : Fields) field.Shift += shift;
    for (Operation& operation : Operations) operation.Shift += shift;
}
void RecordType::Add(const Field& field) {
    Fields.push_back(field);
}
void RecordType::Add(const Operation& operation) {
    Operations.push_back(operation);
}

const Field* RecordType::FindField(std::string_view name) const {
    // From the back, so that a derived field hides the base's field of the same name.
    for (size_t i = Fields.size(); i-- > 0;)
        if (Fields[i].Name == name) return &Fields[i];
    return nullptr;
}

const Operation* RecordType::FindOperation(std::string_view name) const {
    for (size_t i = Operations.size(); i-- > 0;)
        if (Operations[i].Name == name) return &Operations[i];
    return nullptr;
}

bool RecordType::Is(const RecordType& other) const {
    // Compares addresses, which works because DescribeRecord keeps a single description per class.
    for (const RecordType* type = this; type; type = type->Base)
        if (type == &other) return true;
    return false;
}

const ClassRegistry::Entry* ClassRegistry::Find(std::string_view simpleName) {
    auto found = Classes().find(simpleName);
    return found == Classes().end() ? nullptr : &found->second;
}

void ClassRegistry::Add(const RecordType& type, Reflected* (*create)()) {
    // An existing entry stays as it is; registering the same description again is silent.
    auto [entry, added] = Classes().try_emplace(type.Name, Entry{&type, create});
    if (!added && entry->second.Type != &type)
        Log::Error("Two classes are registered as " + type.Name + "; content that names it gets the first one");
}

// Sorted by name; includes the base itself if registered, and abstract classes, whose Create is
// null.
std::vector<const ClassRegistry::Entry*> ClassRegistry::AllOf(const RecordType& base) {
    std::vector<const Entry*> all;
    for (const auto& [name, entry] : Classes())
        if (entry.Type->Is(base)) all.push_back(&entry);
    return all;
}

}  // namespace Engine
