/*
 * Fills a typed value from an authored line by walking the type's description and the text side by
 * side. FromText makes a reader for one call, and ReadLine spreads a line's words, pairs and child
 * lines over a record, list or map, calling itself for the lines below. Single texts end in
 * ReadItem, which also unpacks lists, maps and records written within one text. Mistakes are
 * reported on the line or item and reading goes on where it can, so one pass may show several.
 */
#include "Engine/Data/Json.h"
#include "Engine/Data/RecordShape.h"
#include "Engine/Data/Records.h"
#include "Engine/Data/TextTree.h"

namespace Engine {
namespace {

using namespace RecordParts;

// Reads authored lines. A value may come as one text, or as the rest of a line with the lines below it.
class AuthoredReader {
public:
    explicit AuthoredReader(const FindLink& find) : _find(find) {}

    // firstWord is the index where the value begins: 1 below a record or map, where word 0 is the
    // field or key, and 0 for a list element, which has no name. An optional makes its element and
    // reads the same line again into it.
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
                // The first word has been read by now, so a line with too much on it is reported
                // but its value stays.
                if (line.Words.size() > firstWord + 1 || !line.Pairs.empty() || !line.Children.empty())
                    line.Report(line.Word(0) + " takes just one value");
        }
    }

private:
    // Words fill the fields by position, pairs and child lines by name. With firstWord 1, the line
    // "size 3 4" puts 3 into the first member and 4 into the second. Fields that aren't mentioned
    // keep what they hold.
    void ReadRecordLine(const TextLine& line, size_t firstWord, const RecordType& type, void* value) const {
        const Shape& shape = ShapeOf(type);
        for (size_t i = firstWord; i < line.Words.size(); ++i) {
            // One report covers all surplus words, and the words before them stay read.
            if (i - firstWord >= shape.Members.size()) {
                line.Report(type.Name + " has no field for the word \"" + line.Words[i] + "\"");
                break;
            }
            const auto& member = shape.Members[i - firstWord];
            ReadItem(line[static_cast<int>(i)], line, *member.Content, member.Declared->In(value));
        }
        size_t expected = 0;
        for (const TextLine::Pair& pair : line.Pairs) {
            // Noted before the pair is looked up and marked below: a pair someone has already
            // asked for belongs to them, so it is no unknown field here.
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

    // Words come first, then child lines. "tags a b" with firstWord 1 and two children makes four
    // elements: the words take 0 and 1, the children 2 and 3.
    void ReadListLine(const TextLine& line, size_t firstWord, const ListType& list, void* value) const {
        if (!line.Pairs.empty()) line.Report("give each element of " + line.Word(0) + " a line of its own below it");
        // The smaller of the two keeps this unsigned subtraction from wrapping round when the line
        // is shorter than firstWord.
        size_t words = line.Words.size() - std::min(firstWord, line.Words.size());
        Resize(list, value, words + line.Children.size());
        for (size_t i = 0; i < words; ++i)
            ReadItem(line[static_cast<int>(firstWord + i)], line, *list.Element, list.At(value, i));
        for (size_t i = 0; i < line.Children.size(); ++i)
            ReadLine(line.Children[i], 0, *list.Element, list.At(value, words + i));
    }

    // The line replaces the whole map. Stray words are reported and passed over, while the pairs
    // and child lines are still read; a child's word 0 is its key and its value starts at word 1.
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

    // Numbers, truth values and enums hand their present content to the conversion, so value must
    // point to a living object of this type. A missing item is reported and leaves it untouched.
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
                // The sample in the report is whatever value holds after the refused read.
                if (!As<TextType>(type).Read(value, item.AsText()))
                    item.ReportUnfit("a text such as " + As<TextType>(type).Print(value));
                break;
            case Kind::Tree:
                // Parsed aside and moved in only on success, so bad JSON leaves the former tree in
                // place.
                if (auto json = Json::TryParse(item.AsText()))
                    In<Json>(value) = std::move(*json);
                else
                    item.ReportUnfit("JSON");
                break;
            case Kind::Reference:
            case Kind::Asset:
                // Without a find function no link can be resolved, and each one is reported.
                // Testing it first keeps an empty one from being called.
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
                    // "hp:5" gives the key hp and the value 5. A part with no colon or with two is
                    // reported and skipped, and the next part is still read.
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
                // Too many parts refuse the whole text before any field is touched, unlike a line,
                // which keeps the words that fit. Too few are fine: "3:4" sets the first two
                // fields and leaves the others.
                if (parts.size() > shape.Members.size()) return item.ReportUnfit("shorter");
                for (size_t i = 0; i < parts.size(); ++i)
                    ReadItem(parts[i], line, *shape.Members[i].Content, shape.Members[i].Declared->In(value));
                break;
            }
        }
    }

    // The exact C++ type chooses the form. Whatever isn't named here is written as a Vec4, so
    // another type of floats needs its own branch ahead of that one.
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
        // Clearing first makes the text replace the list instead of adding to it.
        list.Clear(value);
        for (size_t i = 0; i < count; ++i) list.Append(value);
    }

    // Null means the map refused the key. It is reported here, so callers just skip the entry's
    // value.
    static void* Insert(const TextLine& line, const MapType& map, void* value, const std::string& key) {
        void* element = map.Insert(value, key);
        if (!element) line.Report("the key \"" + key + "\" must be a whole number");
        return element;
    }

    // Only a reference: the function must outlive the reader.
    const FindLink& _find;
};

}  // namespace

// The reader lives just for this call, so holding find by reference is enough.
void FromText(const TextLine& line, size_t firstWord, const Type& type, void* value, const FindLink& find) {
    AuthoredReader(find).ReadLine(line, firstWord, type, value);
}

}  // namespace Engine
