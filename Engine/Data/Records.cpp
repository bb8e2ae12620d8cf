#include "Engine/Data/Records.h"

#include <algorithm>
#include <charconv>
#include <cmath>
#include <cstring>

#include "Engine/Data/Numbers.h"
#include "Engine/Data/TextTree.h"
#include "Engine/Data/Utf8.h"

namespace Engine {
namespace {

using Kind = Type::Kind;

template <class T>
const T& As(const Type& type) {
    return static_cast<const T&>(type);
}
template <class T>
T& In(void* value) {
    return *static_cast<T*>(value);
}
template <class T>
const T& In(const void* value) {
    return *static_cast<const T*>(value);
}

std::string StartSmall(std::string_view name) {
    std::string small(name);
    if (!small.empty()) small[0] = ToLowerAscii(small[0]);
    return small;
}

// What readers and writers need of a record type, worked out once.
struct Shape {
    struct Member {
        const Field* Declared;
        const Type* Content;
        bool Saved;
        std::string Key, WireKey;  // as they stand in JSON: "Name":
    };
    std::vector<Member> Members;

    // Most texts hold the fields in their declared order, so the search begins where the last one ended.
    const Member* Find(std::string_view name, size_t& expected) const {
        for (size_t i = 0; i < Members.size(); ++i) {
            size_t at = (expected + i) % Members.size();
            if (!SameIgnoringCase(Members[at].Declared->Name, name)) continue;
            expected = at + 1;
            return &Members[at];
        }
        return nullptr;
    }
};

const Shape& ShapeOf(const RecordType& record) {
    static thread_local std::unordered_map<const RecordType*, std::unique_ptr<Shape>> shapes;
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

void CheckDepth(int depth) {
    if (depth > Json::MaxDepth) throw RecordError("the record is nested too deeply or contains itself");
}

template <class T>
void AppendNumber(std::string& out, T number) {
    char buffer[32];
    out.append(buffer, std::to_chars(buffer, buffer + sizeof(buffer), number).ptr);
}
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

    void WriteMap(const MapType& map, const void* value, int depth) {
        std::vector<std::pair<std::string, const void*>> entries;
        map.Each(value, [&](const std::string& key, const void* element) { entries.emplace_back(key, element); });
        // An unordered map gives another order each time; the text must not show it.
        bool numbers = map.Key->TypeKind != Kind::String;
        std::sort(entries.begin(), entries.end(), [&](const auto& a, const auto& b) {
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
    size_t Index = 0;

    std::string Text() const {
        std::string before = Parent ? Parent->Text() : "";
        if (Name.empty()) return Parent ? before + "[" + std::to_string(Index) + "]" : before;
        return before.empty() ? std::string(Name) : before + "." + std::string(Name);
    }
    [[noreturn]] void Fail(std::string_view expected) const {
        std::string text = Text();
        throw RecordError((text.empty() ? "the value" : text) + " must be " + std::string(expected));
    }
};

template <class Int>
Int ReadWhole(const Json& json, const Place& place) {
    std::optional<int64_t> number;
    if (json.IsInt()) {
        number = json.AsInt();
    } else if (json.IsNumber()) {
        if (std::fabs(json.AsDouble()) < 9.2e18) number = json.AsInt();
    } else if (json.IsText()) {
        number = ReadInt64(json.AsText());
    } else if (json.IsBool()) {
        number = json.AsBool();
    }
    if (!number) place.Fail("a whole number");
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

bool ReadTruth(const Json& json, const Place& place) {
    if (json.IsBool()) return json.AsBool();
    if (json.IsNumber()) return json.AsDouble() != 0;
    if (SameIgnoringCase(json.AsText(), "true")) return true;
    if (!SameIgnoringCase(json.AsText(), "false")) place.Fail("true or false");
    return false;
}

void Read(const Json& json, const Type& type, void* value, const Place& place);

void ReadRecord(const Json& json, const RecordType& type, void* value, const Place& place) {
    if (!json.IsObject()) place.Fail("an object");
    const Shape& shape = ShapeOf(type);
    size_t expected = 0;
    for (const auto& [key, content] : json.Entries()) {
        const Shape::Member* member = shape.Find(key, expected);
        if (member && member->Saved)
            Read(content, *member->Content, member->Declared->In(value), {&place, member->Declared->Name});
    }
}

void ReadNull(const Type& type, void* value) {
    switch (type.TypeKind) {
        case Kind::String: In<std::string>(value).clear(); break;
        case Kind::List: As<ListType>(type).Clear(value); break;
        case Kind::Map: As<MapType>(type).Clear(value); break;
        case Kind::Optional: As<OptionalType>(type).Clear(value); break;
        case Kind::Tree: In<Json>(value) = nullptr; break;
        default: break;
    }
}

void Read(const Json& json, const Type& type, void* value, const Place& place) {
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
            if (json.Items().size() != count) place.Fail("a list of " + std::to_string(count) + " numbers");
            for (size_t i = 0; i < count; ++i)
                static_cast<float*>(value)[i] = static_cast<float>(ReadNumber(json[i], {&place, {}, i}));
            break;
        }
        case Kind::Optional:
            Read(json, *As<OptionalType>(type).Element, As<OptionalType>(type).Make(value), place);
            break;
        case Kind::List: {
            if (!json.IsArray()) place.Fail("a list");
            const auto& list = As<ListType>(type);
            list.Clear(value);
            size_t index = 0;
            for (const Json& item : json.Items()) Read(item, *list.Element, list.Append(value), {&place, {}, index++});
            break;
        }
        case Kind::Map: {
            if (!json.IsObject()) place.Fail("an object");
            const auto& map = As<MapType>(type);
            map.Clear(value);
            for (const auto& [key, content] : json.Entries()) {
                Place inner{&place, key};
                void* element = map.Insert(value, key);
                if (!element) inner.Fail("under a whole number");
                Read(content, *map.Element, element, inner);
            }
            break;
        }
        case Kind::Record: ReadRecord(json, As<RecordType>(type), value, place); break;
    }
}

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
            for (const Field& field : As<RecordType>(type).Fields)
                Copy(field.GetType(), field.In(from), field.In(to), depth + 1);
            break;
    }
}

// Reads authored lines. A value may come as one text, or as the rest of a line with the lines below it.
class AuthoredReader {
public:
    explicit AuthoredReader(const FindLink& find) : _find(find) {}

    void ReadLine(const TextLine& line, size_t firstWord, const Type& type, void* value) const {
        switch (type.TypeKind) {
            case Kind::Record: ReadRecordLine(line, firstWord, As<RecordType>(type), value); break;
            case Kind::List: ReadListLine(line, firstWord, As<ListType>(type), value); break;
            case Kind::Map: ReadMapLine(line, firstWord, As<MapType>(type), value); break;
            case Kind::Optional: {
                const auto& optional = As<OptionalType>(type);
                ReadLine(line, firstWord, *optional.Element, optional.Make(value));
                break;
            }
            default:
                ReadItem(line[static_cast<int>(firstWord)], line, type, value);
                if (line.Words.size() > firstWord + 1 || !line.Pairs.empty() || !line.Children.empty())
                    line.Report(line.Word(0) + " takes just one value");
        }
    }

private:
    void ReadRecordLine(const TextLine& line, size_t firstWord, const RecordType& type, void* value) const {
        const Shape& shape = ShapeOf(type);
        for (size_t i = firstWord; i < line.Words.size(); ++i) {
            if (i - firstWord >= shape.Members.size()) {
                line.Report(type.Name + " has no field for the word \"" + line.Words[i] + "\"");
                break;
            }
            const auto& member = shape.Members[i - firstWord];
            ReadItem(line[static_cast<int>(i)], line, *member.Content, member.Declared->In(value));
        }
        size_t expected = 0;
        for (const TextLine::Pair& pair : line.Pairs) {
            bool ownOfCaller = pair.Asked;
            if (const auto* member = shape.Find(pair.Key, expected))
                ReadItem(line[pair.Key], line, *member->Content, member->Declared->In(value));
            else if (!ownOfCaller)
                line.Report(type.Name + " has no field " + pair.Key);
            pair.Asked = true;
        }
        for (const TextLine& child : line.Children) {
            if (const auto* member = shape.Find(child.Word(0), expected))
                ReadLine(child, 1, *member->Content, member->Declared->In(value));
            else
                child.Report(type.Name + " has no field " + child.Word(0));
        }
    }

    void ReadListLine(const TextLine& line, size_t firstWord, const ListType& list, void* value) const {
        if (!line.Pairs.empty()) line.Report("give each element of " + line.Word(0) + " a line of its own below it");
        size_t words = line.Words.size() - std::min(firstWord, line.Words.size());
        Resize(list, value, words + line.Children.size());
        for (size_t i = 0; i < words; ++i)
            ReadItem(line[static_cast<int>(firstWord + i)], line, *list.Element, list.At(value, i));
        for (size_t i = 0; i < line.Children.size(); ++i)
            ReadLine(line.Children[i], 0, *list.Element, list.At(value, words + i));
    }

    void ReadMapLine(const TextLine& line, size_t firstWord, const MapType& map, void* value) const {
        if (line.Words.size() > firstWord) line.Report("the entries of " + line.Word(0) + " are written key=value");
        map.Clear(value);
        for (const TextLine::Pair& pair : line.Pairs) {
            if (void* element = Insert(line, map, value, pair.Key))
                ReadItem(line[pair.Key], line, *map.Element, element);
        }
        for (const TextLine& child : line.Children) {
            if (void* element = Insert(child, map, value, child.Word(0))) ReadLine(child, 1, *map.Element, element);
        }
    }

    void ReadItem(const TextItem& item, const TextLine& line, const Type& type, void* value) const {
        if (!item) return item.ReportUnfit("a value");
        switch (type.TypeKind) {
            case Kind::Bool: In<bool>(value) = item.AsBool(In<bool>(value)); break;
            case Kind::Int32: In<int32_t>(value) = item.AsInt(In<int32_t>(value)); break;
            case Kind::Int64: In<int64_t>(value) = item.AsInt64(In<int64_t>(value)); break;
            case Kind::Float: In<float>(value) = item.AsFloat(In<float>(value)); break;
            case Kind::Double: In<double>(value) = item.AsDouble(In<double>(value)); break;
            case Kind::String: In<std::string>(value) = item.AsText(); break;
            case Kind::Floats: ReadFloats(item, type, value); break;
            case Kind::Enum: {
                const auto& names = As<EnumType>(type);
                names.Set(value, item.AsEnum(names, names.Get(value)));
                break;
            }
            case Kind::Text:
                if (!As<TextType>(type).Read(value, item.AsText()))
                    item.ReportUnfit("a text such as " + As<TextType>(type).Print(value));
                break;
            case Kind::Tree:
                if (auto json = Json::TryParse(item.AsText()))
                    In<Json>(value) = std::move(*json);
                else
                    item.ReportUnfit("JSON");
                break;
            case Kind::Reference:
            case Kind::Asset:
                if (!_find || !_find(type, value, item.AsText(), line))
                    item.ReportUnfit("the name of something that exists");
                break;
            case Kind::Optional: {
                const auto& optional = As<OptionalType>(type);
                ReadItem(item, line, *optional.Element, optional.Make(value));
                break;
            }
            case Kind::List: {
                const auto& list = As<ListType>(type);
                auto parts = item.Parts();
                Resize(list, value, parts.size());
                for (size_t i = 0; i < parts.size(); ++i) ReadItem(parts[i], line, *list.Element, list.At(value, i));
                break;
            }
            case Kind::Map: {
                const auto& map = As<MapType>(type);
                map.Clear(value);
                for (const TextItem& part : item.Parts()) {
                    auto entry = part.Parts(':');
                    if (entry.size() != 2)
                        part.ReportUnfit("written key:value");
                    else if (void* element = Insert(line, map, value, entry[0].AsText()))
                        ReadItem(entry[1], line, *map.Element, element);
                }
                break;
            }
            case Kind::Record: {
                const Shape& shape = ShapeOf(As<RecordType>(type));
                auto parts = item.Parts(':');
                if (parts.size() > shape.Members.size()) return item.ReportUnfit("shorter");
                for (size_t i = 0; i < parts.size(); ++i)
                    ReadItem(parts[i], line, *shape.Members[i].Content, shape.Members[i].Declared->In(value));
                break;
            }
        }
    }

    static void ReadFloats(const TextItem& item, const Type& type, void* value) {
        if (*type.Cpp == typeid(Color))
            In<Color>(value) = item.AsColor(In<Color>(value));
        else if (*type.Cpp == typeid(Vec2))
            In<Vec2>(value) = item.AsVec2(In<Vec2>(value));
        else if (*type.Cpp == typeid(Vec3))
            In<Vec3>(value) = item.AsVec3(In<Vec3>(value));
        else if (*type.Cpp == typeid(Rect))
            In<Rect>(value) = item.AsRect(In<Rect>(value));
        else if (auto four = item.AsFloats(); four.size() == 4)
            In<Vec4>(value) = {four[0], four[1], four[2], four[3]};
        else
            item.ReportUnfit("four numbers such as 1,2,3,4");
    }

    // All elements stand before the first one is read, because a link may be filled in later, where its element is now.
    static void Resize(const ListType& list, void* value, size_t count) {
        list.Clear(value);
        for (size_t i = 0; i < count; ++i) list.Append(value);
    }

    static void* Insert(const TextLine& line, const MapType& map, void* value, const std::string& key) {
        void* element = map.Insert(value, key);
        if (!element) line.Report("the key \"" + key + "\" must be a whole number");
        return element;
    }

    const FindLink& _find;
};

}  // namespace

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
    if (!json) throw RecordError("the text is no JSON: " + reason);
    Read(*json, type, value, {});
}

void CopyFields(const Type& type, const void* from, void* to) {
    Copy(type, from, to, 0);
}

void FromText(const TextLine& line, size_t firstWord, const Type& type, void* value, const FindLink& find) {
    AuthoredReader(find).ReadLine(line, firstWord, type, value);
}

}  // namespace Engine
