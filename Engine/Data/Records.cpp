/*
 * Writes described values as JSON text, fills them from JSON and copies them, in three walks that
 * switch on the kind of a type and call themselves for its content. Reading hands a Place down the
 * stack, which names the way to a wrong value and, through its root, decides what an error does.
 * Without a list for notes the RecordError reaches the caller, as in FromJson and FromJsonText.
 * With one, as in FromJsonTextWhatFits, it is noted at the nearest record field, list element or
 * map entry, and reading goes on with the next.
 */
#include "Engine/Data/Records.h"

#include <algorithm>
#include <charconv>
#include <cmath>
#include <cstring>

#include "Engine/Data/FittingRecords.h"
#include "Engine/Data/Numbers.h"
#include "Engine/Data/RecordShape.h"
#include "Engine/Data/Utf8.h"

namespace Engine {
namespace {

using namespace RecordParts;

// Write and Copy count the depth from 0 at the root, and each optional, list, map or record adds
// one. A value that contains itself thus ends in an error instead of using up the stack.
void CheckDepth(int depth) {
    if (depth > Json::MaxDepth) throw RecordError("the record is nested too deeply or contains itself");
}

template <class T>
void AppendNumber(std::string& out, T number) {
    // The shortest form that reads back as the same double takes at most 24 characters, as in
    // -1.7976931348623157e+308, so 32 are enough and the result needs no check.
    char buffer[32];
    out.append(buffer, std::to_chars(buffer, buffer + sizeof(buffer), number).ptr);
}
// JSON has no infinity and no NaN. The null written for them leaves a number as it was when it is
// read back.
void AppendFloat(std::string& out, double number) {
    if (std::isfinite(number))
        AppendNumber(out, number);
    else
        out += "null";
}

class Writer {
public:
    Writer(std::string& out, FieldNames names) : _out(out), _wire(names == FieldNames::Wire) {}

    void Write(const Type& type, const void* value, int depth) {
        CheckDepth(depth);
        switch (type.TypeKind) {
            case Kind::Bool: _out += In<bool>(value) ? "true" : "false"; break;
            case Kind::Int32: AppendNumber(_out, In<int32_t>(value)); break;
            case Kind::Int64: AppendNumber(_out, In<int64_t>(value)); break;
            case Kind::Float: AppendFloat(_out, Widen(In<float>(value))); break;
            case Kind::Double: AppendFloat(_out, In<double>(value)); break;
            case Kind::String: Json::AppendQuoted(_out, In<std::string>(value)); break;
            case Kind::Enum: AppendNumber(_out, As<EnumType>(type).Get(value)); break;
            case Kind::Text: Json::AppendQuoted(_out, As<TextType>(type).Print(value)); break;
            case Kind::Tree: In<Json>(value).AppendTo(_out); break;
            // Records skip their links by Saved, so this is reached only when the value handed in
            // is itself a link, or a list, map or optional of them.
            case Kind::Reference:
            case Kind::Asset: _out += "null"; break;
            case Kind::Floats:
                Sequence('[', ']', static_cast<size_t>(As<FloatsType>(type).Count),
                         [&](size_t i) { AppendFloat(_out, Widen(static_cast<const float*>(value)[i])); });
                break;
            case Kind::Optional: {
                const auto& optional = As<OptionalType>(type);
                const void* content = optional.Get(value);
                if (content)
                    Write(*optional.Element, content, depth + 1);
                else
                    _out += "null";
                break;
            }
            case Kind::List: {
                const auto& list = As<ListType>(type);
                Sequence('[', ']', list.Count(value),
                         [&](size_t i) { Write(*list.Element, list.At(const_cast<void*>(value), i), depth + 1); });
                break;
            }
            case Kind::Map: WriteMap(As<MapType>(type), value, depth); break;
            case Kind::Record: {
                // The brace opens the record before the first saved field and turns into a comma
                // for the later ones. If no field is saved it is still a brace at the end and is
                // written there, which gives {}.
                char separator = '{';
                for (const auto& member : ShapeOf(As<RecordType>(type)).Members) {
                    if (!member.Saved) continue;
                    _out += std::exchange(separator, ',');
                    _out += _wire ? member.WireKey : member.Key;
                    Write(*member.Content, member.Declared->In(value), depth + 1);
                }
                if (separator == '{') _out += '{';
                _out += '}';
            }
        }
    }

private:
    template <class Each>
    void Sequence(char open, char close, size_t count, Each each) {
        _out += open;
        for (size_t i = 0; i < count; ++i) {
            if (i > 0) _out += ',';
            each(i);
        }
        _out += close;
    }

    // Entries are gathered first, as keys with pointers to the elements in the map, then sorted
    // and written. The small first letter comes only after sorting, so the order is the same for
    // both kinds of names.
    void WriteMap(const MapType& map, const void* value, int depth) {
        std::vector<std::pair<std::string, const void*>> entries;
        map.Each(value, [&](const std::string& key, const void* element) { entries.emplace_back(key, element); });
        // An unordered map gives another order each time; the text must not show it.
        bool numbers = map.Key->TypeKind != Kind::String;
        std::sort(entries.begin(), entries.end(), [&](const auto& a, const auto& b) {
            // Numbers are compared by value, which puts 9 before 10; as texts they would stand the
            // other way round.
            if (numbers) return ReadInt64(a.first).value_or(0) < ReadInt64(b.first).value_or(0);
            return a.first < b.first;
        });
        Sequence('{', '}', entries.size(), [&](size_t i) {
            Json::AppendQuoted(_out, _wire ? StartSmall(entries[i].first) : entries[i].first);
            _out += ':';
            Write(*map.Element, entries[i].second, depth + 1);
        });
    }

    std::string& _out;
    bool _wire;
};

// The way to a value, for the sentence when it is wrong. Lives on the stack while the value is read.
struct Place {
    const Place* Parent = nullptr;
    std::string_view Name = {};
    // Counts only while Name is empty and there is a parent.
    size_t Index = 0;
    std::vector<std::string>* Unfitting = nullptr;  // at the root: where what is of the wrong kind is noted

    // Builds the way from the root down. For the amount of the third reward the steps give "",
    // "rewards", "rewards[2]" and "rewards[2].amount". The root alone gives an empty text, which
    // Fail replaces by "the value".
    std::string Text() const {
        std::string before = Parent ? Parent->Text() : "";
        if (Name.empty()) return Parent ? before + "[" + std::to_string(Index) + "]" : before;
        return before.empty() ? std::string(Name) : before + "." + std::string(Name);
    }
    [[noreturn]] void Fail(std::string_view expected) const {
        std::string text = Text();
        throw RecordError((text.empty() ? "the value" : text) + " must be " + std::string(expected));
    }
    // The list hangs at the root only, so every place below finds the same one. Null means that
    // errors are to be thrown on.
    std::vector<std::string>* Notes() const { return Parent ? Parent->Notes() : Unfitting; }
};

// Also takes a number written as text and a truth value, true being 1. Anything else, such as a
// list, leaves number empty and fails.
template <class Int>
Int ReadWhole(const Json& json, const Place& place) {
    std::optional<int64_t> number;
    if (json.IsInt()) {
        number = json.AsInt();
    } else if (json.IsNumber()) {
        // An int64_t ends just above 9.22e18, so a double below this limit can be converted. NaN
        // fails the comparison too and is refused.
        if (std::fabs(json.AsDouble()) < 9.2e18) number = json.AsInt();
    } else if (json.IsText()) {
        number = ReadInt64(json.AsText());
    } else if (json.IsBool()) {
        number = json.AsBool();
    }
    if (!number) place.Fail("a whole number");
    // With int32_t, 3000000000 is a whole number and gets this far, but is above 2147483647 and
    // refused here rather than cut off.
    if (*number < std::numeric_limits<Int>::min() || *number > std::numeric_limits<Int>::max())
        place.Fail("a smaller number");
    return static_cast<Int>(*number);
}

double ReadNumber(const Json& json, const Place& place) {
    if (json.IsNumber()) return json.AsDouble();
    auto number = ReadDouble(json.AsText());
    if (!number) place.Fail("a number");
    return *number;
}

// Any number but 0 is true. Of texts only the two words count, in any case, so the text "1" is
// refused although the number 1 is not.
bool ReadTruth(const Json& json, const Place& place) {
    if (json.IsBool()) return json.AsBool();
    if (json.IsNumber()) return json.AsDouble() != 0;
    if (SameIgnoringCase(json.AsText(), "true")) return true;
    if (!SameIgnoringCase(json.AsText(), "false")) place.Fail("true or false");
    return false;
}

void Read(const Json& json, const Type& type, void* value, const Place& place);

// A part of something larger, which can do without it if its reader wants that.
bool ReadPart(const Json& json, const Type& type, void* value, const Place& place) {
    try {
        Read(json, type, value, place);
        return true;
    } catch (const RecordError& error) {
        // The innermost part that fails takes the note. If rewards[2].amount is wrong, only that
        // field is noted; the reward itself has then been read, and the list keeps it with its
        // other fields.
        if (!place.Notes()) throw;
        place.Notes()->push_back(error.what());
        return false;
    }
}

void ReadRecord(const Json& json, const RecordType& type, void* value, const Place& place) {
    if (!json.IsObject()) place.Fail("an object");
    const Shape& shape = ShapeOf(type);
    size_t expected = 0;
    // A repeated name is found again because the search goes all the way round, so the later entry
    // overwrites the earlier.
    for (const auto& [key, content] : json.Entries()) {
        const Shape::Member* member = shape.Find(key, expected);
        if (member && member->Saved)
            ReadPart(content, *member->Content, member->Declared->In(value), {&place, member->Declared->Name});
    }
}

// A null where lists and maps hold records: nobody expects one there. Only an optional may be absent.
bool IsHole(const Json& json, const Type& element) {
    // In a list of numbers a null is no hole: [1,null,3] gives three elements, and the middle one
    // keeps what it was appended with.
    return json.IsNull() && (element.TypeKind == Kind::Record ||
                             (element.TypeKind == Kind::Optional && As<OptionalType>(element).Shares));
}

// A list can't give its last element back, so what doesn't fit is left out by beginning again.
void ReadList(const Json& json, const ListType& list, void* value, const Place& place) {
    // This check comes before the clearing, so a value that is no list leaves the old elements in
    // place.
    if (!json.IsArray()) place.Fail("a list");
    list.Clear(value);
    // Filled in rising order, as the binary search below needs. The indices are those of the text,
    // in which holes count too.
    std::vector<size_t> left;
    for (size_t i = 0; i < json.Items().size(); ++i)
        if (!IsHole(json[i], *list.Element) && !ReadPart(json[i], *list.Element, list.Append(value), {&place, {}, i}))
            left.push_back(i);
    if (left.empty()) return;
    std::vector<std::string> known;
    // The second pass meets the same mistakes inside the elements that are kept. They are noted
    // already, so they go into a list that is dropped; without one they would be thrown. For the
    // numbers [1,"x",3], the first pass leaves three elements and left holds 1; the second appends
    // just 1 and 3.
    Place again{.Unfitting = &known};
    list.Clear(value);
    for (size_t i = 0; i < json.Items().size(); ++i)
        if (!IsHole(json[i], *list.Element) && !std::ranges::binary_search(left, i))
            Read(json[i], *list.Element, list.Append(value), again);
}

void ReadMap(const Json& json, const MapType& map, void* value, const Place& place) {
    if (!json.IsObject()) place.Fail("an object");
    map.Clear(value);
    std::vector<std::string_view> left;
    // Both passes share this. It does without ReadPart because a key may fail before there is an
    // element to read into: "abc" in a map with whole numbers as keys gives "prices.abc must be
    // under a whole number".
    auto read = [&](const std::string& key, const Json& content, const Place& inner) {
        if (IsHole(content, *map.Element)) return;
        void* element = map.Insert(value, key);
        if (!element) inner.Fail("under a whole number");
        Read(content, *map.Element, element, inner);
    };
    for (const auto& [key, content] : json.Entries()) {
        try {
            read(key, content, {&place, key});
        } catch (const RecordError& error) {
            if (!place.Notes()) throw;
            place.Notes()->push_back(error.what());
            left.push_back(key);
        }
    }
    if (left.empty()) return;
    std::vector<std::string> known;
    // An entry that failed while its content was read is in the map already, half filled. Starting
    // again without the keys in left removes it, and known takes the repeated notes as in
    // ReadList.
    map.Clear(value);
    for (const auto& [key, content] : json.Entries())
        if (std::ranges::find(left, key) == left.end()) read(key, content, {.Unfitting = &known});
}

void ReadNull(const Type& type, void* value) {
    switch (type.TypeKind) {
        case Kind::String: In<std::string>(value).clear(); break;
        case Kind::List: As<ListType>(type).Clear(value); break;
        case Kind::Map: As<MapType>(type).Clear(value); break;
        case Kind::Optional: As<OptionalType>(type).Clear(value); break;
        // For a tree null is content like any other, so it replaces what was there.
        case Kind::Tree: In<Json>(value) = nullptr; break;
        default: break;
    }
}

void Read(const Json& json, const Type& type, void* value, const Place& place) {
    // Comes before the switch, so no case below sees a null, and an optional isn't made only to be
    // emptied again.
    if (json.IsNull()) return ReadNull(type, value);
    switch (type.TypeKind) {
        case Kind::Bool: In<bool>(value) = ReadTruth(json, place); break;
        case Kind::Int32: In<int32_t>(value) = ReadWhole<int32_t>(json, place); break;
        case Kind::Int64: In<int64_t>(value) = ReadWhole<int64_t>(json, place); break;
        case Kind::Float: In<float>(value) = static_cast<float>(ReadNumber(json, place)); break;
        case Kind::Double: In<double>(value) = ReadNumber(json, place); break;
        case Kind::String:
            if (json.IsText())
                In<std::string>(value) = json.AsText();
            else if (json.IsNumber() || json.IsBool())
                In<std::string>(value) = json.ToText();
            else
                place.Fail("a text");
            break;
        case Kind::Enum: {
            const auto& names = As<EnumType>(type);
            // Names come first, then numbers, so the text "3" works as well as 3. An unknown name
            // ends up in ReadWhole and is reported as no whole number.
            auto named = json.IsText() ? names.ValueOf(json.AsText()) : std::nullopt;
            names.Set(value, named ? *named : ReadWhole<int32_t>(json, place));
            break;
        }
        case Kind::Text:
            if (!json.IsText() || !As<TextType>(type).Read(value, json.AsText()))
                place.Fail("a text such as " + As<TextType>(type).Print(value));
            break;
        case Kind::Tree: In<Json>(value) = json; break;
        case Kind::Reference:
        case Kind::Asset: break;
        case Kind::Floats: {
            auto count = static_cast<size_t>(As<FloatsType>(type).Count);
            // A wrong count changes nothing. A wrong number further on leaves the floats before it
            // already replaced.
            if (json.Items().size() != count) place.Fail("a list of " + std::to_string(count) + " numbers");
            for (size_t i = 0; i < count; ++i)
                static_cast<float*>(value)[i] = static_cast<float>(ReadNumber(json[i], {&place, {}, i}));
            break;
        }
        case Kind::Optional:
            try {
                Read(json, *As<OptionalType>(type).Element, As<OptionalType>(type).Make(value), place);
            } catch (const RecordError&) {
                // Make comes before the reading, so a failure would leave half-read content that
                // looks present. Clearing makes the optional absent, and the error goes on to
                // whoever notes it. The place is passed unchanged, as an optional adds no step to
                // the way.
                As<OptionalType>(type).Clear(value);
                throw;
            }
            break;
        case Kind::List: ReadList(json, As<ListType>(type), value, place); break;
        case Kind::Map: ReadMap(json, As<MapType>(type), value, place); break;
        case Kind::Record: ReadRecord(json, As<RecordType>(type), value, place); break;
    }
}

// The two values must be different objects: lists and maps of the target are cleared before those
// of the source are gone through.
void Copy(const Type& type, const void* from, void* to, int depth) {
    CheckDepth(depth);
    switch (type.TypeKind) {
        case Kind::Bool: In<bool>(to) = In<bool>(from); break;
        case Kind::Int32: In<int32_t>(to) = In<int32_t>(from); break;
        case Kind::Int64: In<int64_t>(to) = In<int64_t>(from); break;
        case Kind::Float: In<float>(to) = In<float>(from); break;
        case Kind::Double: In<double>(to) = In<double>(from); break;
        case Kind::String: In<std::string>(to) = In<std::string>(from); break;
        case Kind::Floats:
            std::memcpy(to, from, static_cast<size_t>(As<FloatsType>(type).Count) * sizeof(float));
            break;
        case Kind::Enum: As<EnumType>(type).Set(to, As<EnumType>(type).Get(from)); break;
        // Text types are copied through their printed form, so a copy holds just what Print writes
        // and Read understands.
        case Kind::Text: As<TextType>(type).Read(to, As<TextType>(type).Print(from)); break;
        case Kind::Tree: In<Json>(to) = In<Json>(from); break;
        case Kind::Reference: As<ReferenceType>(type).Set(to, As<ReferenceType>(type).Get(from)); break;
        case Kind::Asset: As<AssetType>(type).Set(to, As<AssetType>(type).Get(from)); break;
        case Kind::Optional: {
            const auto& optional = As<OptionalType>(type);
            const void* content = optional.Get(from);
            if (content)
                Copy(*optional.Element, content, optional.Make(to), depth + 1);
            else
                optional.Clear(to);
            break;
        }
        case Kind::List: {
            const auto& list = As<ListType>(type);
            list.Clear(to);
            for (size_t i = 0; i < list.Count(from); ++i)
                Copy(*list.Element, list.At(const_cast<void*>(from), i), list.Append(to), depth + 1);
            break;
        }
        case Kind::Map: {
            const auto& map = As<MapType>(type);
            map.Clear(to);
            map.Each(from, [&](const std::string& key, const void* element) {
                Copy(*map.Element, element, map.Insert(to, key), depth + 1);
            });
            break;
        }
        case Kind::Record:
            // Goes through the declared fields and not the Shape, so links are copied too, and so
            // are fields that a repeated name hides.
            for (const Field& field : As<RecordType>(type).Fields)
                Copy(field.GetType(), field.In(from), field.In(to), depth + 1);
            break;
    }
}

}  // namespace

// Looks through lists, maps and optionals, so a list of optional assets is a link. A record never
// is, even if it holds nothing but links; its own fields are then left out one by one. ShapeOf
// sets Saved by this.
bool IsLink(const Type& type) {
    switch (type.TypeKind) {
        case Kind::Reference:
        case Kind::Asset: return true;
        case Kind::List: return IsLink(*As<ListType>(type).Element);
        case Kind::Map: return IsLink(*As<MapType>(type).Element);
        case Kind::Optional: return IsLink(*As<OptionalType>(type).Element);
        default: return false;
    }
}

std::string ToJsonText(const Type& type, const void* value, FieldNames names) {
    std::string text;
    Writer(text, names).Write(type, value, 0);
    return text;
}

void FromJson(const Json& json, const Type& type, void* value) {
    Read(json, type, value, {});
}
void FromJsonText(std::string_view text, const Type& type, void* value) {
    std::string reason;
    auto json = Json::TryParse(text, &reason);
    // Parsing is finished before anything is read, so a text that is no JSON leaves the value
    // untouched.
    if (!json) throw RecordError("the text is no JSON: " + reason);
    Read(*json, type, value, {});
}

// Returns one sentence for each part that was left out, and an empty list when everything fitted.
// For {"id":3,"amount":"x"} with whole numbers, id becomes 3, amount keeps its value and the list
// holds "amount must be a whole number". The root goes through ReadPart too, so a value that is
// wrong as a whole is also noted and not thrown.
std::vector<std::string> FromJsonTextWhatFits(std::string_view text, const Type& type, void* value) {
    std::vector<std::string> unfitting;
    std::string reason;
    if (auto json = Json::TryParse(text, &reason))
        ReadPart(*json, type, value, {.Unfitting = &unfitting});
    else
        unfitting.push_back("the text is no JSON: " + reason);
    return unfitting;
}

void CopyFields(const Type& type, const void* from, void* to) {
    Copy(type, from, to, 0);
}

}  // namespace Engine
