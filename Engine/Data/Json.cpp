/*
 * Holds a JSON value as one of null, truth value, whole number, floating number, text, list or
 * members, and turns it into text and back. JsonReader walks once through the text by recursive
 * descent and throws a JsonError with line and column at the first mistake; Parse lets it through,
 * while TryParse and IsValid catch it. Split builds only the keys and leaves the values as pieces
 * of the source. Reading a value as the wrong kind does not fail but gives a fallback, so lookups
 * can be chained. Add and Set turn a value of another kind into a list or an object.
 */
#include "Engine/Data/Json.h"

#include <charconv>
#include <cmath>
#include <cstdlib>

#include "Engine/Core/Fields.h"
#include "Engine/Data/Numbers.h"
#include "Engine/Data/Utf8.h"

namespace Engine {
namespace {

// Static objects may still read values when this file's own ones are gone.
const Json& Absent() {
    static const Json& absent = *new Json;
    return absent;
}

// Writes the shortest form that reads back as the same number, whatever the locale. A double of
// 1.0 becomes 1 and is read back as a whole number, which operator== allows for. The longest
// int64_t takes 20 characters and the longest double 24, so 32 are enough.
template <class T>
void AppendNumber(std::string& out, T value) {
    char buffer[32];
    out.append(buffer, std::to_chars(buffer, buffer + sizeof(buffer), value).ptr);
}

}  // namespace

Json::Json() noexcept = default;
Json::Json(std::nullptr_t) noexcept {}
Json::Json(const Json& other) = default;
Json::Json(Json&& other) noexcept = default;
Json& Json::operator=(const Json& other) = default;
Json& Json::operator=(Json&& other) noexcept = default;
Json::~Json() = default;
Json::Json(std::string text) : _value(std::move(text)) {}
Json::Json(std::string_view text) : _value(std::string(text)) {}
Json::Json(const char* text) : _value(std::string(text)) {}
void Json::Hold(bool value) {
    _value = value;
}
void Json::Hold(int64_t value) {
    _value = value;
}
void Json::Hold(double value) {
    _value = value;
}

// Reads one text from the first to the last byte.
class JsonReader {
public:
    explicit JsonReader(std::string_view text) : _begin(text.data()), _at(text.data()), _end(_begin + text.size()) {
        if (text.starts_with("\uFEFF")) _at += 3;
    }

    Json ReadAll() {
        Json value;
        Read(value, 0);
        SkipBlanks();
        if (_at != _end) Fail("something follows the end of the value");
        return value;
    }

    // From {"a": [1, 2], "b": 3} come a with [1, 2] and b with 3, without the blanks around them.
    // The views point into the source text, which must outlive them. Duplicate keys stay, in their
    // order.
    std::vector<std::pair<std::string, std::string_view>> Split() {
        std::vector<std::pair<std::string, std::string_view>> members;
        if (!Take('{')) Fail("an object must begin here");
        if (!Take('}')) {
            do {
                std::string key;
                ReadKey(key);
                SkipBlanks();
                const char* start = _at;
                // The values lie one level inside the object, so the depth limit falls where it
                // does in ReadAll.
                Skip(1);
                members.emplace_back(std::move(key), std::string_view(start, static_cast<size_t>(_at - start)));
            } while (Take(','));
            if (!Take('}')) Fail("a comma or } is missing");
        }
        SkipBlanks();
        if (_at != _end) Fail("something follows the end of the value");
        return members;
    }

    void SkipAll() {
        Skip(0);
        SkipBlanks();
        if (_at != _end) Fail("something follows the end of the value");
    }

private:
    // Counts the position only now, so that reading stays free of it. Continuation bytes of UTF-8
    // do not count, so a column is a character. At the end of the text the reason is replaced,
    // which is why some callers pass an empty one.
    [[noreturn]] void Fail(const char* reason) const {
        int line = 1, column = 1;
        for (const char* c = _begin; c != _at; ++c) {
            if (*c == '\n') {
                ++line;
                column = 1;
            } else if ((*c & 0xC0) != 0x80) {
                ++column;
            }
        }
        throw JsonError(_at == _end ? "the text ends too early" : reason, line, column);
    }

    void SkipBlanks() {
        while (_at != _end && (*_at == ' ' || *_at == '\n' || *_at == '\r' || *_at == '\t')) ++_at;
    }
    // Blanks are consumed even when the answer is false; the other character stays.
    bool Take(char c) {
        SkipBlanks();
        if (_at == _end || *_at != c) return false;
        ++_at;
        return true;
    }

    // The value must still be null when it comes in, because the word null assigns nothing.
    void Read(Json& value, int depth) {
        SkipBlanks();
        if (_at == _end) Fail("");
        switch (*_at) {
            case '{': ReadObject(value, depth); break;
            case '[': ReadArray(value, depth); break;
            case '"': ReadText(value._value.emplace<std::string>()); break;
            case 't': ReadWord("true"), value._value = true; break;
            case 'f': ReadWord("false"), value._value = false; break;
            case 'n': ReadWord("null"); break;
            default: ReadNumber(value);
        }
    }

    void ReadObject(Json& value, int depth) {
        // The outermost value has depth 0, so at most MaxDepth objects and lists lie within each
        // other. This bounds the recursion and with it the stack.
        if (depth >= Json::MaxDepth) Fail("the values are nested too deeply");
        ++_at;
        auto& members = value._value.emplace<Json::Members>();
        if (Take('}')) return;
        do {
            auto& member = members.emplace_back();
            ReadKey(member.Key);
            Read(member.Value, depth + 1);
        } while (Take(','));
        if (!Take('}')) Fail("a comma or } is missing");
    }

    void ReadArray(Json& value, int depth) {
        if (depth >= Json::MaxDepth) Fail("the values are nested too deeply");
        ++_at;
        auto& items = value._value.emplace<Json::List>();
        if (Take(']')) return;
        do {
            Read(items.emplace_back(), depth + 1);
        } while (Take(','));
        if (!Take(']')) Fail("a comma or ] is missing");
    }

    void ReadKey(std::string& key) {
        SkipBlanks();
        if (_at == _end || *_at != '"') Fail("a name in quotes is missing");
        ReadText(key);
        if (!Take(':')) Fail("a colon is missing");
    }

    // Checks a value without building it.
    void Skip(int depth) {
        SkipBlanks();
        if (_at == _end) Fail("");
        // One buffer serves all skipped texts and keeps its memory. ReadText appends, so it must
        // be emptied each time.
        _skipped.clear();
        if (*_at == '"') {
            ReadText(_skipped);
        } else if (*_at == '{' || *_at == '[') {
            if (depth >= Json::MaxDepth) Fail("the values are nested too deeply");
            bool object = *_at++ == '{';
            char end = object ? '}' : ']';
            if (Take(end)) return;
            do {
                _skipped.clear();
                if (object) ReadKey(_skipped);
                Skip(depth + 1);
            } while (Take(','));
            if (!Take(end)) Fail("a comma or the closing bracket is missing");
        } else {
            // Only numbers and words get here, so nothing large is built and the rules are those
            // of Read.
            Json simple;
            Read(simple, depth);
        }
    }

    // Compares only the beginning. In nullx the word is taken and the x is refused by the caller,
    // which expects a comma, a bracket or the end.
    void ReadWord(std::string_view word) {
        if (!std::string_view(_at, static_cast<size_t>(_end - _at)).starts_with(word)) Fail("this is no value");
        _at += word.size();
    }

    // Works on a copy of _at, so that a mistake is reported at the beginning of the number.
    void ReadNumber(Json& value) {
        const char* start = _at;
        const char* at = _at;
        auto digits = [&] {
            const char* first = at;
            while (at != _end && *at >= '0' && *at <= '9') ++at;
            return at - first;
        };
        if (*at == '-') ++at;
        const char* whole = at;
        if (digits() == 0) Fail("this is no value");
        if (at - whole > 1 && *whole == '0') Fail("a number begins with a needless 0");
        bool isWhole = true;
        if (at != _end && *at == '.') {
            isWhole = false;
            ++at;
            if (digits() == 0) Fail("a digit is missing after the point");
        }
        if (at != _end && (*at == 'e' || *at == 'E')) {
            isWhole = false;
            ++at;
            if (at != _end && (*at == '+' || *at == '-')) ++at;
            if (digits() == 0) Fail("a digit is missing in the exponent");
        }
        int64_t integer = 0;
        // A double also takes what an integer cannot hold: -0, which would lose its sign, and
        // whole numbers out of range, such as 9223372036854775808.
        if (isWhole && !(*start == '-' && *whole == '0') && std::from_chars(start, at, integer).ec == std::errc()) {
            value._value = integer;
        } else {
            double number = 0;
            // Too small and too large look alike here; the slower function tells them apart.
            if (std::from_chars(start, at, number).ec != std::errc())
                number = std::strtod(std::string(start, at).c_str(), nullptr);
            // 1e-400 has become 0 by now and is accepted; 1e400 has become infinite and is
            // refused.
            if (!std::isfinite(number)) Fail("this number is too large");
            value._value = number;
        }
        _at = at;
    }

    // Appends whole runs between escapes instead of single characters. from marks the beginning of
    // the run that is not copied yet and is set anew behind each escape.
    void ReadText(std::string& text) {
        const char* from = ++_at;
        while (true) {
            while (_at != _end && *_at != '"' && *_at != '\\' && static_cast<unsigned char>(*_at) >= 0x20) ++_at;
            text.append(from, _at);
            if (_at == _end) Fail("");
            if (*_at == '"') break;
            if (*_at != '\\') Fail("a text holds a line break or another control character");
            if (++_at == _end) Fail("");
            switch (*_at++) {
                case '"': text += '"'; break;
                case '\\': text += '\\'; break;
                case '/': text += '/'; break;
                case 'b': text += '\b'; break;
                case 'f': text += '\f'; break;
                case 'n': text += '\n'; break;
                case 'r': text += '\r'; break;
                case 't': text += '\t'; break;
                case 'u': ReadCodePoint(text); break;
                // Steps back so that the position names the letter itself, also when it is the
                // last one in the text.
                default: --_at, Fail("a \\ stands before a letter that has no meaning there");
            }
            from = _at;
        }
        ++_at;
    }

    uint32_t ReadHex() {
        uint32_t unit = 0;
        if (_end - _at < 4) _at = _end, Fail("");
        auto [end, error] = std::from_chars(_at, _at + 4, unit, 16);
        // from_chars stops quietly at the first character that is no digit, as at the G in 12G4,
        // so the end is checked too.
        if (error != std::errc() || end != _at + 4) Fail("\\u needs four hexadecimal digits");
        _at += 4;
        return unit;
    }

    void ReadCodePoint(std::string& text) {
        uint32_t code = ReadHex();
        if (code >= 0xD800 && code < 0xDC00 && _end - _at >= 6 && _at[0] == '\\' && _at[1] == 'u') {
            const char* back = _at;
            _at += 2;
            uint32_t low = ReadHex();
            if (low >= 0xDC00 && low < 0xE000)
                code = 0x10000 + ((code - 0xD800) << 10) + (low - 0xDC00);
            else
                _at = back;
        }
        AppendUtf8(text, code);  // half of a pair becomes the replacement character
    }

    const char* _begin;
    const char* _at;
    const char* _end;
    std::string _skipped;
};

JsonError::JsonError(const std::string& reason, int line, int column)
    : std::runtime_error("line " + std::to_string(line) + ", column " + std::to_string(column) + ": " + reason),
      Line(line),
      Column(column) {}

Json Json::Array(std::initializer_list<Json> items) {
    Json json;
    json._value = List(items);
    return json;
}
Json Json::Object(std::initializer_list<Member> members) {
    Json json;
    json._value = Members(members);
    return json;
}

Json Json::Parse(std::string_view text) {
    return JsonReader(text).ReadAll();
}
// error may be null, and it is left alone when the text is read successfully.
std::optional<Json> Json::TryParse(std::string_view text, std::string* error) {
    try {
        return Parse(text);
    } catch (const JsonError& failure) {
        if (error) *error = failure.what();
        return std::nullopt;
    }
}

std::vector<std::pair<std::string, std::string_view>> Json::Split(std::string_view text) {
    return JsonReader(text).Split();
}
bool Json::IsValid(std::string_view text) {
    try {
        JsonReader(text).SkipAll();
        return true;
    } catch (const JsonError&) {
        return false;
    }
}

std::string Json::ToText() const {
    std::string text;
    AppendTo(text);
    return text;
}

void Json::AppendTo(std::string& text) const {
    char separator = 0;
    auto separate = [&] {
        if (separator) text += separator;
        separator = ',';
    };
    if (IsObject()) {
        text += '{';
        for (const auto& [key, member] : Entries()) {
            separate();
            AppendQuoted(text, key);
            text += ':';
            member.AppendTo(text);
        }
        text += '}';
    } else if (IsArray()) {
        text += '[';
        for (const Json& item : Items()) {
            separate();
            item.AppendTo(text);
        }
        text += ']';
    } else if (IsText()) {
        AppendQuoted(text, AsText());
    } else if (IsInt()) {
        // Asked before the doubles, since a whole number beyond 2^53 could lose digits on the way
        // through AsDouble.
        AppendNumber(text, AsInt());
    } else if (IsNumber() && std::isfinite(AsDouble())) {
        // JSON has no infinity and no NaN; they fall through to null.
        AppendNumber(text, AsDouble());
    } else if (IsBool()) {
        text += AsBool() ? "true" : "false";
    } else {
        text += "null";
    }
}

// Copies runs as ReadText does: from is the first byte not yet written, and i runs ahead until
// something must be replaced.
void Json::AppendQuoted(std::string& out, std::string_view text) {
    out += '"';
    size_t from = 0;
    for (size_t i = 0; i < text.size();) {
        auto c = static_cast<unsigned char>(text[i]);
        if (c >= 0x20 && c != '"' && c != '\\' && c < 0x80) {
            ++i;
            continue;
        }
        if (c >= 0x80) {  // a broken character would make the whole text unreadable for others
            size_t next = i;
            // A real U+FFFD in the text decodes to the same value as a broken character, so its
            // bytes are compared to let it stay.
            if (DecodeUtf8(text, next) != ReplacementCharacter || text.substr(i, next - i) == "\uFFFD") {
                i = next;
                continue;
            }
            out.append(text, from, i - from);
            out += "\uFFFD";
            from = i = next;
            continue;
        }
        out.append(text, from, i - from);
        from = ++i;
        switch (c) {
            case '"': out += "\\\""; break;
            case '\\': out += "\\\\"; break;
            case '\n': out += "\\n"; break;
            case '\r': out += "\\r"; break;
            case '\t': out += "\\t"; break;
            default:
                out += "\\u00";
                out += static_cast<char>('0' + (c >> 4));
                out += "0123456789abcdef"[c & 15];
        }
    }
    out.append(text, from);
    out += '"';
}

// Nothing is converted: the number 1 gives the fallback, not true.
bool Json::AsBool(bool other) const {
    const bool* value = std::get_if<bool>(&_value);
    return value ? *value : other;
}
int64_t Json::AsInt(int64_t other) const {
    if (auto* value = std::get_if<int64_t>(&_value)) return *value;
    if (auto* value = std::get_if<double>(&_value)) return TowardZero64(*value);
    return other;
}
double Json::AsDouble(double other) const {
    if (auto* value = std::get_if<double>(&_value)) return *value;
    if (auto* value = std::get_if<int64_t>(&_value)) return static_cast<double>(*value);
    return other;
}
// The reference points into this value or to a shared empty text. The version with a fallback
// returns a copy, because its argument may be gone soon.
const std::string& Json::AsText() const {
    static const std::string empty;
    auto* value = std::get_if<std::string>(&_value);
    return value ? *value : empty;
}
std::string Json::AsText(std::string_view other) const {
    return IsText() ? AsText() : std::string(other);
}

const Json::List& Json::Items() const {
    static const List empty;
    auto* items = std::get_if<List>(&_value);
    return items ? *items : empty;
}
// An index past the end, or a value that is no list, gives the shared null, so json[3]["name"]
// needs no check in between.
const Json& Json::operator[](size_t index) const {
    const List& items = Items();
    return index < items.size() ? items[index] : Absent();
}
// Anything that is not a list is discarded first, so a null can be filled directly.
Json& Json::Add(Json item) {
    if (!IsArray()) _value = List();
    return std::get<List>(_value).emplace_back(std::move(item));
}

const Json::Members& Json::Entries() const {
    static const Members empty;
    auto* members = std::get_if<Members>(&_value);
    return members ? *members : empty;
}
const Json& Json::operator[](std::string_view key) const {
    const Json* found = Find(key);
    return found ? *found : Absent();
}
// Searches from the back, so the last of several equal keys wins: {"a":1,"a":2} gives 2.
const Json* Json::Find(std::string_view key) const {
    const Members& members = Entries();
    for (size_t i = members.size(); i-- > 0;)
        if (members[i].Key == key) return &members[i].Value;
    return nullptr;
}
Json* Json::Find(std::string_view key) {
    return const_cast<Json*>(std::as_const(*this).Find(key));
}
// A present key keeps its place and gets the new value; with duplicates it is the last one, which
// Find returns. A new key goes to the end, and a value that is no object loses its content.
Json& Json::Set(std::string_view key, Json value) {
    if (Json* found = Find(key)) return *found = std::move(value);
    if (!IsObject()) _value = Members();
    return std::get<Members>(_value).emplace_back(std::string(key), std::move(value)).Value;
}
// Takes out all duplicates, or Find would bring up an earlier one.
bool Json::Remove(std::string_view key) {
    auto* members = std::get_if<Members>(&_value);
    return members && std::erase_if(*members, [&](const Member& member) { return member.Key == key; }) > 0;
}

// A text, a number or null has size 0, because Entries is empty for them.
size_t Json::Size() const {
    return IsArray() ? Items().size() : Entries().size();
}

bool Json::operator==(const Json& other) const {
    // Only a whole number against a double is compared as doubles, so 1 equals 1.0. Two whole
    // numbers are compared exactly below. Members are compared in their order, so the same keys in
    // another order are not equal.
    if (IsNumber() && other.IsNumber() && IsInt() != other.IsInt()) return AsDouble() == other.AsDouble();
    return _value == other._value;
}

const Type& DescribeType<Json>::Get() {
    static const Type type(Type::Kind::Tree, typeid(Json));
    return type;
}

}  // namespace Engine
