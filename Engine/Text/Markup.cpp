/*
 * Walks once through a text and gives each character that remains the index of the look that holds
 * there. Reader keeps a stack of open tags with their full looks; entering or leaving one makes
 * the innermost look current, and Add refers to the last entry of Looks. Links and pictures are
 * gathered in lists of their own. Tags that aren't understood stay in the text as ordinary
 * letters.
 */
#include "Engine/Text/Markup.h"

#include <charconv>

#include "Engine/Data/Colors.h"
#include "Engine/Data/Utf8.h"

namespace Engine {
namespace {

constexpr float LargestSize = 1000;

std::optional<float> ReadSize(std::string_view text) {
    float size = 0;
    const auto [end, error] = std::from_chars(text.data(), text.data() + text.size(), size);
    // The whole text has to be a number: 36px gives nothing, while 5000 gives 1000. Written as
    // !(size > 0), the test turns away NaN along with zero and negative sizes.
    if (error != std::errc() || end != text.data() + text.size() || !(size > 0)) return std::nullopt;
    return std::min(size, LargestSize);
}

std::string_view WithoutQuotes(std::string_view text) {
    const bool isQuoted = text.size() >= 2 && (text[0] == '\'' || text[0] == '"') && text.back() == text[0];
    return isQuoted ? text.substr(1, text.size() - 2) : text;
}

// The value of name='value' in a tag.
std::string_view Attribute(std::string_view tag, std::string_view name) {
    for (size_t at = tag.find(name); at != std::string_view::npos; at = tag.find(name, at + 1)) {
        const size_t equals = at + name.size();
        // The name counts only after a blank and right before an equals sign, so src isn't found
        // in data-src.
        if (at == 0 || tag[at - 1] != ' ' || equals + 1 >= tag.size() || tag[equals] != '=') continue;
        const char quote = tag[equals + 1];
        const bool isQuoted = quote == '\'' || quote == '"';
        const size_t start = equals + 1 + isQuoted;
        // Without quotes the value ends at a blank or a slash, so a closing slash isn't taken in;
        // an address with slashes needs quotes.
        return tag.substr(start, tag.find_first_of(isQuoted ? std::string_view(&quote, 1) : " /", start) - start);
    }
    return {};
}

// Reader and EscapeMarkup both ask this; if they differed, escaped text wouldn't read back as
// itself.
bool IsEscapable(char c) {
    return c == '[' || c == '<' || c == '\\';
}

class Reader {
public:
    Reader(std::string_view text, const TextStyle& style) : _text(text) {
        // The lowest entry has no tag and carries the style itself. Leave doesn't remove it, so
        // there is a look to return to at all times.
        _open.push_back({"", {style.Size, style.Tint, style.BottomTint.value_or(style.Tint), style.Bold, style.Italic,
                              style.Underline}});
        _result.Looks.push_back(_open.back().Look);
        _result.Characters.reserve(text.size());
    }

    MarkedText Read(bool markup) {
        for (size_t at = 0; at < _text.size();) {
            const char c = _text[at];
            if (markup && (c == '[' || c == '<')) {
                // A bracket that is never closed, or whose tag is refused, falls through and is
                // shown as a letter.
                const size_t end = _text.find(c == '[' ? ']' : '>', at);
                if (end != std::string_view::npos) {
                    const std::string_view tag = _text.substr(at + 1, end - at - 1);
                    if (c == '[' ? ReadSquareTag(tag) : ReadAngleTag(tag)) {
                        at = end + 1;
                        continue;
                    }
                }
            }
            // Steps over the backslash, so that the bracket behind it is read as a letter. Before
            // other characters the backslash itself is shown.
            if (markup && c == '\\' && at + 1 < _text.size() && IsEscapable(_text[at + 1])) ++at;
            const char32_t letter = DecodeUtf8(_text, at);
            // Without carriage returns, CR LF makes a single line break.
            if (letter != '\r') Add(letter);
        }
        return std::move(_result);
    }

private:
    struct Open {
        std::string_view Tag;
        TextLook Look;  // what holds inside it
    };

    void Add(char32_t letter, int picture = -1) {
        _result.Characters.push_back({letter, static_cast<uint32_t>(_result.Looks.size() - 1), picture});
    }
    void Enter(std::string_view tag, const TextLook& look) {
        _open.push_back({tag, look});
        UseLook();
    }
    void UseLook() {
        // Compares with the last entry only: a[b]x[/b]c gives three looks, plain, bold and plain
        // again.
        if (_result.Looks.back() != _open.back().Look) _result.Looks.push_back(_open.back().Look);
    }
    // Ends the innermost tag of that name and whatever was left open inside it.
    bool Leave(std::string_view tag) {
        // Stops above entry 0. In [b][i]x[/b]y the search finds b and drops i with it, so y is
        // plain. A closing tag that finds nothing to end still vanishes from the text.
        for (size_t i = _open.size(); i-- > 1;) {
            if (!SameIgnoringCase(_open[i].Tag, tag)) continue;
            _open.resize(i, _open.front());
            UseLook();
            break;
        }
        return true;
    }

    bool ReadSquareTag(std::string_view tag) {
        const bool closes = tag.starts_with('/');
        if (closes) tag.remove_prefix(1);
        const size_t equals = tag.find('=');
        const std::string_view name = tag.substr(0, equals);
        const std::string_view value = equals == std::string_view::npos ? "" : WithoutQuotes(tag.substr(equals + 1));
        const auto is = [&](std::string_view known) { return SameIgnoringCase(name, known); };
        const bool isSwitch = is("b") || is("i") || is("u");
        if (!isSwitch && !is("color") && !is("size") && !is("url")) return false;
        // A bare [color] ends the colour, as [/color] does.
        if (closes || (is("color") && equals == std::string_view::npos)) return Leave(name);

        // Starts from the surrounding look, so that nested tags add up.
        TextLook look = _open.back().Look;
        if (is("b")) look.Bold = true;
        if (is("i")) look.Italic = true;
        if (is("u")) look.Underline = true;
        if (is("size")) look.Size = ReadSize(value).value_or(look.Size);
        if (is("url")) look.Link = AddLink(value);
        if (is("color")) {
            // An unreadable colour keeps the one before.
            const size_t comma = value.find(',');
            const auto top = ReadColor(Trim(value.substr(0, comma)));
            // A single colour fills both ends; two with a comma between them make a gradient.
            const auto bottom = comma == std::string_view::npos ? top : ReadColor(Trim(value.substr(comma + 1)));
            if (top) look.Top = *top;
            if (bottom) look.Bottom = *bottom;
        }
        Enter(name, look);
        return true;
    }

    bool ReadAngleTag(std::string_view tag) {
        // The search begins at 1, so the slash of /a stays in the name, while br/ becomes br.
        const std::string_view name = tag.substr(0, tag.find_first_of(" /", 1));
        if (SameIgnoringCase(name, "br")) {
            Add('\n');
        } else if (SameIgnoringCase(name, "/a")) {
            Leave("a");
        } else if (SameIgnoringCase(name, "a")) {
            TextLook look = _open.back().Look;
            look.Link = AddLink(Attribute(tag, "href"));
            Enter(name, look);
        } else if (SameIgnoringCase(name, "img")) {
            const float size = _open.back().Look.Size;
            const Vec2 room{ReadSize(Attribute(tag, "width")).value_or(size),
                            ReadSize(Attribute(tag, "height")).value_or(size)};
            _result.Pictures.push_back({std::string(Attribute(tag, "src")), room});
            // One object replacement character stands for the picture, so the layout can place and
            // wrap it like a letter.
            Add(0xFFFC, static_cast<int>(_result.Pictures.size()) - 1);
        } else {
            return false;
        }
        return true;
    }

    int AddLink(std::string_view target) {
        _result.Links.emplace_back(target);
        return static_cast<int>(_result.Links.size()) - 1;
    }

    std::string_view _text;
    std::vector<Open> _open;
    MarkedText _result;
};

}  // namespace

MarkedText ReadMarkup(std::string_view text, const TextStyle& style, bool markup) {
    return Reader(text, style).Read(markup);
}

std::string EscapeMarkup(std::string_view text) {
    std::string safe;
    safe.reserve(text.size());
    for (char c : text) {
        if (IsEscapable(c)) safe += '\\';
        safe += c;
    }
    return safe;
}

}  // namespace Engine
