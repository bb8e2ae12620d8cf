/*
 * Reads indented text into a tree of lines in one pass and turns their values into numbers,
 * colours and the like when somebody asks. The lines share one Source with the root, so mistakes
 * of the text and of values asked for later end up in the same list. Asking for a key marks it,
 * which is why ReportUnused belongs after the last question to a line. A TextItem points into its
 * line, so the line must outlive it and stay in its place.
 */
#include "Engine/Data/TextTree.h"

#include "Engine/Core/Fields.h"
#include "Engine/Core/Log.h"
#include "Engine/Data/Colors.h"
#include "Engine/Data/Files.h"
#include "Engine/Data/Numbers.h"
#include "Engine/Data/Utf8.h"

namespace Engine {
namespace {

constexpr size_t MostErrors = 100;
// Counts the open levels with the root: 100 levels of lines are accepted, and a line on the 101st
// ends the reading.
constexpr size_t DeepestLine = 100;

bool IsBlank(char c) {
    return c == ' ' || c == '\t' || c == '\r';
}
bool IsKeyCharacter(char c) {
    return (c >= 'a' && c <= 'z') || (c >= 'A' && c <= 'Z') || (c >= '0' && c <= '9') || c == '_' || c == '.' ||
           c == '-';
}

// Reads numbers between commas or x: 1400x1100.
std::optional<std::vector<float>> ReadFloats(std::string_view text) {
    // Never empty on success, on which the callers' front() and back() rely. One part that is no
    // number makes the whole text unfit.
    std::vector<float> numbers;
    while (true) {
        size_t end = text.find_first_of(",x");
        auto number = ReadFloat(Trim(text.substr(0, end)));
        if (!number) return std::nullopt;
        numbers.push_back(*number);
        if (end == std::string_view::npos) return numbers;
        text.remove_prefix(end + 1);
    }
}

}  // namespace

// Shared by the root and the lines read under it, so that an error reported by any of them reaches
// the tree.
struct TextLine::Source {
    std::string Name;
    std::vector<std::string> Errors;
};

// Works on views into the caller's text, which must live until Read returns. The words and values
// are copied into the lines.
class TextReader {
public:
    TextReader(std::string_view text, TextLine& root) : _text(text), _root(root) {}

    void Read() {
        // The byte order mark, which takes 3 bytes in UTF-8.
        if (_text.starts_with("\uFEFF")) _text.remove_prefix(3);
        // The line read last and its ancestors, outermost first. The root's -1 is less than any
        // indent, so it is never popped.
        std::vector<Level> open{{-1, &_root}};
        while (NextLine()) {
            if (!IsReadable()) return;
            size_t indent = _line.find_first_not_of(' ');
            if (indent == std::string_view::npos) continue;
            if (_line[indent] == '\t') Report("is indented with a tab; use blanks");
            // Made before ReadWords, which may go on to further lines: a continued line keeps the
            // number of its first one.
            TextLine line = NewLine();
            _line.remove_prefix(indent);
            ReadWords(line);
            // Comments drop out here, so their indent doesn't matter.
            if (line.Words.empty() && line.Pairs.empty()) continue;

            int depth = static_cast<int>(indent);
            // After indents of 0, 4 and then 2, the line at 4 is popped and the one at 0 has
            // ChildIndent 4, so the 2 is reported. The line still becomes a child of the one at 0,
            // and a next line at 2 isn't reported again because former is no longer greater.
            int former = open.back().Indent;
            while (open.back().Indent >= depth) open.pop_back();
            // Back to a depth at which no line before began: nobody can tell whose child this is.
            if (former > depth && !open.back().Line->Children.empty() && open.back().ChildIndent != depth)
                Report("is indented less than the line before, but like no line above it");
            if (open.size() > DeepestLine) {
                Report("is nested too deeply");
                return;
            }
            Level& parent = open.back();
            if (parent.Line->Children.empty()) parent.ChildIndent = depth;
            parent.Line->Children.push_back(std::move(line));
            // Stays valid while its level is open: the parent's vector grows only for a sibling,
            // and by then this level has been popped.
            TextLine* added = &parent.Line->Children.back();
            open.push_back({depth, added});
        }
    }

private:
    struct Level {
        int Indent;
        TextLine* Line;
        int ChildIndent = 0;
    };

    TextLine NewLine() const {
        TextLine line;
        line.Number = _number;
        line._source = _root._source;
        return line;
    }
    // Borrows a fresh line for its number, so within a continued line the error names the line
    // being read and not the first.
    void Report(std::string_view sentence) const { NewLine().Report(sentence); }

    bool NextLine() {
        if (_text.empty()) return false;
        size_t end = _text.find('\n');
        _line = _text.substr(0, end);
        // A line break at the very end leaves nothing behind, so it begins no further line.
        _text.remove_prefix(end == std::string_view::npos ? _text.size() : end + 1);
        ++_number;
        // Must happen before IsReadable, which would take the \r of a Windows line end for a
        // control character.
        if (_line.ends_with('\r')) _line.remove_suffix(1);
        return true;
    }

    // A file that is no text at all deserves one error, not one for each line.
    bool IsReadable() const {
        for (char c : _line) {
            // The cast matters: where char is signed, the bytes of letters beyond ASCII are
            // negative and would count as control characters.
            if (static_cast<unsigned char>(c) >= 0x20 || c == '\t') continue;
            Report("holds a control character; is this a text file?");
            return false;
        }
        if (IsUtf8(_line)) return true;
        Report("is not UTF-8 text");
        return false;
    }

    // Eats _line from the front until it is empty or a comment begins, and fetches the next line
    // itself when one is continued.
    void ReadWords(TextLine& line) {
        while (true) {
            while (!_line.empty() && IsBlank(_line[0])) _line.remove_prefix(1);
            if (_line.empty()) return;
            // The blank after # is what tells a comment from a colour such as #ff4d2b, which is a
            // word.
            if (_line[0] == '#' && (_line.size() == 1 || IsBlank(_line[1]))) return;
            if (_line[0] == '\\' && Trim(_line) == "\\") {
                if (!NextLine() || !IsReadable()) return;
                continue;
            }
            size_t key = 0;
            while (key < _line.size() && IsKeyCharacter(_line[key])) ++key;
            // Just the first = divides: a=b=c has the key a and the value "b=c". Text that begins
            // with = or a quote is a word.
            if (key > 0 && key < _line.size() && _line[key] == '=') {
                std::string name(_line.substr(0, key));
                _line.remove_prefix(key + 1);
                // The second pair is kept as well, but operator[] finds the first.
                if (line.Has(name)) Report(name + " stands twice in one line");
                line.Pairs.push_back({std::move(name), ReadWord()});
            } else {
                line.Words.push_back(ReadWord());
            }
        }
    }

    // Quotes may open and close within a word and are dropped: a"b c"d gives "ab cd". An empty
    // pair of quotes gives an empty word, which still counts as one.
    std::string ReadWord() {
        std::string word;
        size_t at = 0;
        bool quoted = false;
        for (; at < _line.size() && (quoted || !IsBlank(_line[at])); ++at) {
            char c = _line[at];
            if (c == '"') {
                quoted = !quoted;
            } else if (c == '\\' && quoted && at + 1 < _line.size()) {
                char next = _line[++at];
                if (next == 'n')
                    word += '\n';
                else if (next == 't')
                    word += '\t';
                else if (next == '"' || next == '\\')
                    word += next;
                else
                    Report("has a \\ before \"" + std::string(1, next) + "\"; write \\\\ for a \\ in quotes");
            } else {
                word += c;
            }
        }
        // A quote can't reach into the next line; the word gets what there was up to the end.
        if (quoted) Report("opens a quote that is never closed");
        _line.remove_prefix(at);
        return word;
    }

    std::string_view _text;
    std::string_view _line;
    int _number = 0;
    TextLine& _root;
};

TextItem TextLine::operator[](std::string_view key) const {
    for (const Pair& pair : Pairs) {
        if (pair.Key != key) continue;
        // Asked is mutable, so that reading a constant line can note which keys were wanted.
        pair.Asked = true;
        return TextItem(*this, pair.Key, &pair.Value);
    }
    return TextItem(*this, std::string(key), nullptr);
}
TextItem TextLine::operator[](int word) const {
    // A negative number becomes a huge index and so an absent word. Errors count from 1: line[1]
    // is called "word 2".
    auto index = static_cast<size_t>(word);
    return TextItem(*this, "word " + std::to_string(word + 1), index < Words.size() ? &Words[index] : nullptr);
}
const std::string& TextLine::Word(size_t index) const {
    // Made with new and never deleted, so that the reference still holds while the program's
    // statics are destroyed.
    static const std::string& empty = *new std::string;
    return index < Words.size() ? Words[index] : empty;
}
// Doesn't mark the key as asked; ReportUnused still names it unless its value is fetched.
bool TextLine::Has(std::string_view key) const {
    for (const Pair& pair : Pairs)
        if (pair.Key == key) return true;
    return false;
}
const TextLine* TextLine::Child(std::string_view firstWord) const {
    for (const TextLine& child : Children)
        if (child.Is(firstWord)) return &child;
    return nullptr;
}

const std::string& TextLine::FileName() const {
    static const std::string& unknown = *new std::string("text");
    return _source ? _source->Name : unknown;
}
std::string TextLine::Place() const {
    // The root has number 0, so its errors name just the file.
    return Number > 0 ? FileName() + ":" + std::to_string(Number) : FileName();
}
void TextLine::Report(std::string_view sentence) const {
    std::string error = Place() + ": " + std::string(sentence);
    // A line that no tree has read has nowhere to keep errors, so they go straight to the log.
    if (!_source) {
        Log::Error(error);
    } else if (_source->Errors.size() < MostErrors) {
        _source->Errors.push_back(std::move(error));
    } else if (_source->Errors.size() == MostErrors) {
        _source->Errors.push_back(FileName() + ": has more errors than these");
    }
}
void TextLine::ReportUnused() const {
    // Looks at this line's pairs alone; children must be asked for themselves.
    for (const Pair& pair : Pairs)
        if (!pair.Asked) Report((Words.empty() ? "nothing here" : Word(0)) + " knows no " + pair.Key);
}

TextTree TextTree::Parse(std::string_view text, std::string_view name) {
    TextTree tree;
    // Must exist before Read, which copies the pointer into each new line.
    tree._root._source = std::make_shared<TextLine::Source>();
    tree._root._source->Name = name;
    TextReader(text, tree._root).Read();
    return tree;
}
TextTree TextTree::Load(const std::string& path) {
    std::optional<std::string> content = ReadFile(path);
    // An unreadable file becomes an empty tree with one error, so callers can go on as with any
    // other.
    TextTree tree = Parse(content.value_or(""), path);
    if (!content) tree._root.Report("cannot be read");
    return tree;
}
bool TextTree::HasErrors() const {
    return !Errors().empty();
}
const std::vector<std::string>& TextTree::Errors() const {
    static const auto& none = *new std::vector<std::string>;
    return _root._source ? _root._source->Errors : none;
}
void TextTree::LogErrors() const {
    for (const std::string& error : Errors()) Log::Error(error, "Content");
}

void TextItem::ReportUnfit(std::string_view expected) const {
    // The first two words tell which entry it is: "dish 24010007: price must be ...".
    std::string sentence = _line->Word(0);
    if (_line->Words.size() > 1) sentence += " " + _line->Word(1);
    if (!sentence.empty()) sentence += ": ";
    sentence += _name;
    if (_text)
        sentence += " must be " + std::string(expected) + ", not \"" + *_text + "\"";
    else
        sentence += " is missing; it must be " + std::string(expected);
    _line->Report(sentence);
}

template <class T, class Read>
T TextItem::Get(std::optional<T> other, std::string_view expected, Read read) const {
    // A fitting text wins. One that doesn't fit is reported even if there is a default, and an
    // absent one only if there is none. The result is then the default or T{}, such as 0.
    if (_text) {
        if (std::optional<T> value = read(std::string_view(*_text))) return *value;
    }
    if (_text || !other) ReportUnfit(expected);
    return other.value_or(T{});
}

// Writes both forms of a getter, without and with a default. The reader comes in as __VA_ARGS__
// because commas in a lambda's body would otherwise split it into several arguments.
#define GETTER(Result, Name, Default, expected, ...)              \
    Result TextItem::Name() const {                               \
        return Get<Result>(std::nullopt, expected, __VA_ARGS__);  \
    }                                                             \
    Result TextItem::Name(Default other) const {                  \
        return Get<Result>(Result(other), expected, __VA_ARGS__); \
    }

// Every text fits, so only a missing one is reported.
GETTER(std::string, AsText, std::string_view, "a text", [](auto text) { return std::optional(std::string(text)); })
GETTER(int, AsInt, int, "a whole number", ReadInt)
GETTER(int64_t, AsInt64, int64_t, "a whole number", ReadInt64)
GETTER(float, AsFloat, float, "a number", ReadFloat)
GETTER(double, AsDouble, double, "a number", ReadDouble)
GETTER(bool, AsBool, bool, "true or false", [](std::string_view text) -> std::optional<bool> {
    if (text == "true" || text == "yes" || text == "1") return true;
    if (text == "false" || text == "no" || text == "0") return false;
    return std::nullopt;
})
GETTER(Vec2, AsVec2, Vec2, "two numbers such as 300x120", [](std::string_view text) -> std::optional<Vec2> {
    auto n = ReadFloats(text);
    if (!n || n->size() > 2) return std::nullopt;
    // With a single number front and back are the same, so 5 becomes 5x5.
    return Vec2{n->front(), n->back()};
})
GETTER(Vec3, AsVec3, Vec3, "three numbers such as 1,2,3", [](std::string_view text) -> std::optional<Vec3> {
    auto n = ReadFloats(text);
    if (!n || n->size() < 2 || n->size() > 3) return std::nullopt;
    // 1,2 becomes 1,2,0.
    return Vec3{(*n)[0], (*n)[1], n->size() > 2 ? (*n)[2] : 0};
})
GETTER(Rect, AsRect, Rect, "x,y,width,height", [](std::string_view text) -> std::optional<Rect> {
    auto n = ReadFloats(text);
    if (!n || n->size() != 4) return std::nullopt;
    return Rect{(*n)[0], (*n)[1], (*n)[2], (*n)[3]};
})
GETTER(Color, AsColor, Color, "a colour such as #ff4d2b", ReadColor)
#undef GETTER

int64_t TextItem::AsEnum(const EnumType& type, std::optional<int64_t> other) const {
    auto value = _text ? type.ValueOf(*_text) : std::nullopt;
    if (value) return *value;
    // The same rule as in Get, but the names are gathered only when an error needs them.
    if (_text || !other) {
        std::string names;
        for (const auto& [name, number] : type.Values) names += (names.empty() ? "" : ", ") + name;
        ReportUnfit("one of " + names);
    }
    return other.value_or(0);
}

std::vector<TextItem> TextItem::Parts(char separator) const {
    std::vector<TextItem> parts;
    // Splitting an empty text would give one empty part. Between separators empty parts do count:
    // "a,,b" has three.
    if (!_text || _text->empty()) return parts;
    std::string_view rest = *_text;
    while (true) {
        size_t end = rest.find(separator);
        TextItem part(*_line, _name, nullptr);
        // The trimmed text has no place in the line, so the item owns it. As it lies on the heap,
        // _text stays right when the item is copied or the vector grows.
        part._part = std::make_shared<std::string>(Trim(rest.substr(0, end)));
        part._text = part._part.get();
        parts.push_back(std::move(part));
        if (end == std::string_view::npos) return parts;
        rest.remove_prefix(end + 1);
    }
}
std::vector<std::string> TextItem::AsTexts() const {
    std::vector<std::string> texts;
    for (const TextItem& part : Parts()) texts.push_back(*part._text);
    return texts;
}
std::vector<int> TextItem::AsInts() const {
    std::vector<int> numbers;
    // A part that doesn't fit is reported and becomes 0, so the others keep their positions. An
    // absent value gives an empty list without an error.
    for (const TextItem& part : Parts()) numbers.push_back(part.AsInt());
    return numbers;
}
std::vector<float> TextItem::AsFloats() const {
    std::vector<float> numbers;
    for (const TextItem& part : Parts()) numbers.push_back(part.AsFloat());
    return numbers;
}

}  // namespace Engine
