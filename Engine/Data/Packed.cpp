// The bytes begin with a list of the record types in them, the first one wrapping the value itself. A type is written
// as a text: i l f d b s for plain values, 3 for three floats, [ ? { before what a list, an optional or a map holds,
// and a record as its number between brackets, such as "[(2)".

#include "Engine/Data/Packed.h"

#include <algorithm>
#include <cstring>

#include "Engine/Data/Json.h"
#include "Engine/Data/Records.h"

namespace Engine {
namespace {

using Kind = Type::Kind;

constexpr char FirstByte = 'P';

template <class T>
const T& As(const Type& type) {
    return static_cast<const T&>(type);
}

// Of fields that share a name, only the one that FindField answers is packed, since Unpacker looks
// fields up by name again. The description and the content both use this one list, so they agree
// on the order.
std::vector<const Field*> PackedFields(const RecordType& record) {
    std::vector<const Field*> fields;
    for (const Field& field : record.Fields)
        if (record.FindField(field.Name) == &field && !IsLink(field.GetType())) fields.push_back(&field);
    return fields;
}

// Writes the content with no type marks in it; only the codes at the front say how to read it.
// Records are numbered in the order in which CodeOf or Write first meets them, and _records keeps
// those numbers, so one Packer serves one value.
class Packer {
public:
    // The content is written before the descriptions, because Write may meet records that need
    // one, and is put behind them at the end. A list of the int32 values 1 and -1 becomes eight
    // bytes: 'P', 2, '[', 'i', 0 for no records, then 2 for the count, 2 and 1.
    std::string Pack(const Type& type, const void* value) {
        std::string code = CodeOf(type);
        std::string content = std::exchange(_out, {});
        Write(type, value, 0);
        content = std::exchange(_out, {});
        // More record types come to light while the known ones are described.
        std::string described;
        size_t count = 0;
        for (; count < _records.size(); ++count) {
            // A copy, because CodeOf may add a record and move the contents of _records during the
            // loop.
            auto fields = _records[count].Fields;
            Number(fields.size());
            for (const Field* field : fields) {
                Text(field->Name);
                Text(CodeOf(field->GetType()));
            }
            described += std::exchange(_out, {});
        }
        _out = FirstByte;
        Text(code);
        Number(count);
        return _out + described + content;
    }

private:
    struct Record {
        const RecordType* Type;
        std::vector<const Field*> Fields;
    };

    // Types are told apart by address. A new one goes to the end, so numbers given before stay
    // valid, but references into _records may not.
    size_t IndexOf(const RecordType& type) {
        for (size_t i = 0; i < _records.size(); ++i)
            if (_records[i].Type == &type) return i;
        _records.push_back({&type, PackedFields(type)});
        return _records.size() - 1;
    }

    // A record gives only its number, which ends the recursion for records that contain
    // themselves. Kinds that share a letter are written alike, so a field can change from int32 to
    // int64 and old bytes still fill it.
    std::string CodeOf(const Type& type) {
        switch (type.TypeKind) {
            case Kind::Bool: return "b";
            case Kind::Int32:
            case Kind::Int64:
            case Kind::Enum: return "i";
            case Kind::Float: return "f";
            case Kind::Double: return "d";
            case Kind::String:
            case Kind::Text:
            case Kind::Tree: return "s";
            // Unpacker reads a single digit, so a row may hold 1 to 9 floats.
            case Kind::Floats: return std::to_string(As<FloatsType>(type).Count);
            case Kind::List: return "[" + CodeOf(*As<ListType>(type).Element);
            case Kind::Optional: return "?" + CodeOf(*As<OptionalType>(type).Element);
            case Kind::Map: return "{" + CodeOf(*As<MapType>(type).Element);
            case Kind::Record: return "(" + std::to_string(IndexOf(As<RecordType>(type))) + ")";
            default: return "";
        }
    }

    // Seven bits to a byte, the lowest first; the high bit says that more follow. 300 becomes AC
    // 02: 300 | 0x80 cut to a byte is AC, and 300 >> 7 is 2.
    void Number(uint64_t number) {
        for (; number >= 0x80; number >>= 7) _out += static_cast<char>(number | 0x80);
        _out += static_cast<char>(number);
    }
    // Turns 0, -1, 1, -2 into 0, 1, 2, 3: the sign moves to the lowest bit. The left shift is done
    // unsigned, so large numbers do not overflow.
    void Signed(int64_t number) {  // small ones stay short on both sides of 0
        Number(static_cast<uint64_t>(number) << 1 ^ static_cast<uint64_t>(number >> 63));
    }
    void Text(std::string_view text) {
        Number(text.size());
        _out += text;
    }
    // Copies memory as it stands, so the byte order is that of the machine.
    void Bytes(const void* value, size_t count) { _out.append(static_cast<const char*>(value), count); }

    // Must keep to the layout that CodeOf names, since Read has nothing else to go by. Each list,
    // optional, map or record adds one level; depth 200 still passes and 201 throws, before a
    // value that contains itself can exhaust the stack.
    void Write(const Type& type, const void* value, int depth) {
        if (depth > Json::MaxDepth) throw RecordError("the record is nested too deeply or contains itself");
        switch (type.TypeKind) {
            case Kind::Bool: _out += *static_cast<const bool*>(value) ? '\1' : '\0'; break;
            case Kind::Int32: Signed(*static_cast<const int32_t*>(value)); break;
            case Kind::Int64: Signed(*static_cast<const int64_t*>(value)); break;
            case Kind::Enum: Signed(As<EnumType>(type).Get(value)); break;
            case Kind::Float: Bytes(value, sizeof(float)); break;
            case Kind::Double: Bytes(value, sizeof(double)); break;
            case Kind::Floats: Bytes(value, sizeof(float) * static_cast<size_t>(As<FloatsType>(type).Count)); break;
            case Kind::String: Text(*static_cast<const std::string*>(value)); break;
            case Kind::Text: Text(As<TextType>(type).Print(value)); break;
            case Kind::Tree: Text(static_cast<const Json*>(value)->ToText()); break;
            case Kind::List: {
                const auto& list = As<ListType>(type);
                size_t count = list.Count(value);
                Number(count);
                for (size_t i = 0; i < count; ++i)
                    Write(*list.Element, list.At(const_cast<void*>(value), i), depth + 1);
                break;
            }
            case Kind::Optional: {
                const auto& optional = As<OptionalType>(type);
                const void* content = optional.Get(value);
                _out += content ? '\1' : '\0';
                if (content) Write(*optional.Element, content, depth + 1);
                break;
            }
            case Kind::Map: {
                const auto& map = As<MapType>(type);
                std::vector<std::pair<std::string, const void*>> entries;
                map.Each(value,
                         [&](const std::string& key, const void* element) { entries.emplace_back(key, element); });
                // Sorted by key, so equal maps give equal bytes whatever order Each walks in.
                std::sort(entries.begin(), entries.end());
                Number(entries.size());
                for (const auto& [key, element] : entries) {
                    Text(key);
                    Write(*map.Element, element, depth + 1);
                }
                break;
            }
            case Kind::Record:
                _out += '\0';  // so that even a record without fields takes room
                // Works with the index, not a reference, because a nested Write can add records
                // and move the vector's contents.
                for (size_t index = IndexOf(As<RecordType>(type)), i = 0; i < _records[index].Fields.size(); ++i) {
                    const Field& field = *_records[index].Fields[i];
                    Write(field.GetType(), field.In(value), depth + 1);
                }
                break;
            default: break;
        }
    }

    std::string _out;
    std::vector<Record> _records;
};

// Reads the descriptions, pairs them with the program's own types as a graph of shapes, and then
// lets the shapes guide the reading. What the bytes hold but the program lacks, or has as another
// kind, is read over; fields that the bytes lack are left as they were. The views in _records
// point into the bytes, which must outlive the reading.
class Unpacker {
public:
    explicit Unpacker(std::string_view bytes) : _at(bytes.data()), _end(bytes.data() + bytes.size()) {}

    // All descriptions are read before the first shape is made, because a code may name a record
    // described later. The value is filled while reading, so an error can leave it half changed.
    void Unpack(const Type& type, void* value) {
        if (Byte() != FirstByte) Fail();
        std::string code(Text());
        _records.resize(Count());
        for (Record& record : _records) {
            record.Members.resize(Count());
            for (Member& member : record.Members) {
                member.Name = Text();
                member.Code = Text();
            }
        }
        std::string_view rest = code;
        const Shape* shape = ShapeOf(rest, &type);
        Read(*shape, value, 0);
        if (_at != _end) Fail();
    }

private:
    // What stands in the bytes, and the program's own type for it; null when there is none and the value is skipped.
    struct Shape {
        char Code = 0;
        size_t Size = 0;  // in bytes, for a row of floats
        const Type* Own = nullptr;
        const Shape* Element = nullptr;
        size_t Record = 0;
        // Own is null when the program has no such field or one of another kind; Content is still
        // needed to find where the field ends.
        struct Place {
            const Shape* Content;
            const Field* Own;
        };
        std::vector<Place> Fields;
    };
    struct Member {
        std::string_view Name, Code;
    };
    struct Record {
        std::vector<Member> Members;
        std::vector<std::pair<const Type*, const Shape*>> Shapes;  // by the program's own type
    };

    [[noreturn]] static void Fail() { throw RecordError("the packed records are damaged"); }

    // Takes one whole type off the front of code. For "[(2)" it takes "[" here and calls itself
    // with "(2)" and the own element type. Once own is null, everything below is null as well and
    // gets skipped. The shapes live behind unique_ptr in _shapes, so pointers to them hold while
    // it grows.
    const Shape* ShapeOf(std::string_view& code, const Type* own) {
        if (code.empty()) Fail();
        auto made = std::make_unique<Shape>();
        Shape& shape = *made;
        shape.Code = code[0];
        code.remove_prefix(1);
        // The own type counts only if its kind is written the same way. For an int that has become
        // a string, Own stays null and the field is read over.
        auto keepIf = [&](std::initializer_list<Kind> kinds) {
            if (own && std::find(kinds.begin(), kinds.end(), own->TypeKind) != kinds.end()) shape.Own = own;
        };
        switch (shape.Code) {
            case 'b': keepIf({Kind::Bool}); break;
            case 'i': keepIf({Kind::Int32, Kind::Int64, Kind::Enum}); break;
            case 'f': keepIf({Kind::Float}); break;
            case 'd': keepIf({Kind::Double}); break;
            case 's': keepIf({Kind::String, Kind::Text, Kind::Tree}); break;
            case '[':
                keepIf({Kind::List});
                shape.Element = ShapeOf(code, shape.Own ? As<ListType>(*own).Element : nullptr);
                break;
            case '?':
                keepIf({Kind::Optional});
                shape.Element = ShapeOf(code, shape.Own ? As<OptionalType>(*own).Element : nullptr);
                break;
            case '{':
                keepIf({Kind::Map});
                shape.Element = ShapeOf(code, shape.Own ? As<MapType>(*own).Element : nullptr);
                break;
            case '(': {
                size_t end = code.find(')');
                int64_t index = 0;
                if (end == code.npos || !FieldParts::ReadNumberKey(code.substr(0, end), index) || index < 0 ||
                    static_cast<size_t>(index) >= _records.size())
                    Fail();
                code.remove_prefix(end + 1);
                keepIf({Kind::Record});
                return ShapeOfRecord(static_cast<size_t>(index), std::move(made));
            }
            default:
                if (shape.Code < '1' || shape.Code > '9') Fail();
                shape.Size = static_cast<size_t>(shape.Code - '0') * sizeof(float);
                keepIf({Kind::Floats});
                if (shape.Own && As<FloatsType>(*own).Count != shape.Code - '0') shape.Own = nullptr;
                // From here on '3' stands for a row of any length, and Size tells how long it is:
                // 8 bytes for two floats, 12 for three.
                shape.Code = '3';
        }
        return _shapes.emplace_back(std::move(made)).get();
    }

    const Shape* ShapeOfRecord(size_t index, std::unique_ptr<Shape> made) {
        // Also finds a shape whose fields are still being filled, which ends the recursion for a
        // record that contains itself.
        for (const auto& [own, shape] : _records[index].Shapes)
            if (own == made->Own) return shape;
        Shape& shape = *_shapes.emplace_back(std::move(made));
        _records[index].Shapes.emplace_back(shape.Own, &shape);  // before its fields, which may lead back to it
        for (const Member& member : _records[index].Members) {
            const Field* field = shape.Own ? As<RecordType>(*shape.Own).FindField(member.Name) : nullptr;
            std::string_view code = member.Code;
            const Shape* content = ShapeOf(code, field ? &field->GetType() : nullptr);
            shape.Fields.push_back({content, content->Own ? field : nullptr});
        }
        return &shape;
    }

    char Byte() {
        if (_at == _end) Fail();
        return *_at++;
    }
    // Puts the groups of seven bits together again: AC 02 gives 0x2C + (2 << 7) = 300. At most ten
    // bytes are read; if the tenth still asks for more, the bytes are damaged.
    uint64_t Number() {
        uint64_t number = 0;
        for (int shift = 0; shift < 64; shift += 7) {
            auto byte = static_cast<unsigned char>(Byte());
            number |= uint64_t{byte & 0x7Fu} << shift;
            if (byte < 0x80) return number;
        }
        Fail();
    }
    // 3 gives 1 with all bits turned over, which is -2; an even number is just halved.
    int64_t Signed() {
        uint64_t number = Number();
        return static_cast<int64_t>(number >> 1 ^ (0 - (number & 1)));
    }
    // A damaged count fails here before memory is taken for it. This works only while Packer
    // spends at least a byte on each item, hence the zero before each record.
    size_t Count() {  // of things that take at least a byte each
        uint64_t count = Number();
        if (count > static_cast<uint64_t>(_end - _at)) Fail();
        return static_cast<size_t>(count);
    }
    std::string_view Text() {
        size_t count = Count();
        return {std::exchange(_at, _at + count), count};
    }
    void Bytes(void* value, size_t count) {
        // Compares with what is left, as moving _at past the end first would already be undefined.
        if (count > static_cast<size_t>(_end - _at)) Fail();
        if (value) std::memcpy(value, _at, count);
        _at += count;
    }

    // A null value means skipping: the same bytes are consumed and nothing is stored, all the way
    // down. The depth is counted as in Write, so this limit refuses nothing that Packer let
    // through, while damaged bytes cannot nest without end.
    void Read(const Shape& shape, void* value, int depth) {
        if (depth > Json::MaxDepth) Fail();
        const Type* own = value ? shape.Own : nullptr;
        switch (shape.Code) {
            case 'b': {
                bool truth = Byte() != 0;
                if (own) *static_cast<bool*>(value) = truth;
                break;
            }
            case 'i': {
                int64_t number = Signed();
                if (!own) break;
                if (own->TypeKind == Kind::Int32)
                    *static_cast<int32_t*>(value) = static_cast<int32_t>(number);
                else if (own->TypeKind == Kind::Int64)
                    *static_cast<int64_t*>(value) = number;
                else
                    As<EnumType>(*own).Set(value, number);
                break;
            }
            case 'f': Bytes(own ? value : nullptr, sizeof(float)); break;
            case 'd': Bytes(own ? value : nullptr, sizeof(double)); break;
            case '3': Bytes(own ? value : nullptr, shape.Size); break;
            case 's': {
                std::string_view text = Text();
                if (!own) break;
                if (own->TypeKind == Kind::String)
                    *static_cast<std::string*>(value) = text;
                else if (own->TypeKind == Kind::Tree)
                    *static_cast<Json*>(value) = Json::Parse(text);
                else if (!As<TextType>(*own).Read(value, text))
                    Fail();
                break;
            }
            case '[': {
                size_t count = Count();
                const ListType* list = own ? &As<ListType>(*own) : nullptr;
                if (list) list->Clear(value);
                // First all elements, then their content: what a growing list would move is still empty.
                for (size_t i = 0; list && i < count; ++i) list->Append(value);
                for (size_t i = 0; i < count; ++i) Read(*shape.Element, list ? list->At(value, i) : nullptr, depth + 1);
                break;
            }
            case '?': {
                bool isPresent = Byte() != 0;
                const OptionalType* optional = own ? &As<OptionalType>(*own) : nullptr;
                // An absent value must also empty what the optional held before.
                if (optional) optional->Clear(value);
                if (isPresent) Read(*shape.Element, optional ? optional->Make(value) : nullptr, depth + 1);
                break;
            }
            case '{': {
                const MapType* map = own ? &As<MapType>(*own) : nullptr;
                if (map) map->Clear(value);
                for (size_t left = Count(); left > 0; --left) {
                    std::string_view key = Text();
                    Read(*shape.Element, map ? map->Insert(value, key) : nullptr, depth + 1);
                }
                break;
            }
            default:
                Byte();
                // Follows the order of the description in the bytes; the own type may order its
                // fields otherwise, as they were matched by name.
                for (const Shape::Place& field : shape.Fields)
                    Read(*field.Content, own && field.Own ? field.Own->In(value) : nullptr, depth + 1);
        }
    }

    const char* _at;
    const char* _end;
    std::vector<Record> _records;
    std::vector<std::unique_ptr<Shape>> _shapes;
};

}  // namespace

std::string Pack(const Type& type, const void* value) {
    return Packer().Pack(type, value);
}
void Unpack(std::string_view bytes, const Type& type, void* value) {
    Unpacker(bytes).Unpack(type, value);
}

}  // namespace Engine
