/*
 * Fills values into text patterns. FormatAll copies the plain text and passes each braced item to
 * Fill, which picks the argument, has FormatArgument::ToText write it by its form and pads the
 * result. Numbers go on to FormatAny, which turns them into decimal digits and chooses between
 * Fixed, Scientific, General and Custom. Working on those digits makes 1.005 with two places 1.01,
 * although its double lies slightly below. The one state that calls share is the flag set by
 * Plural::SetOneBelowTwo, which matters to forms with a bar.
 */
#include "Engine/Data/Format.h"

#include <algorithm>
#include <charconv>
#include <cmath>
#include <optional>

#include "Engine/Core/Log.h"
#include "Engine/Data/Numbers.h"
#include "Engine/Data/Plural.h"
#include "Engine/Data/Utf8.h"

namespace Engine {
namespace {

// A form with a larger count is read as a custom pattern.
constexpr int MostPlaces = 99;
bool g_isOneBelowTwo = false;

// With the flag set, 0, 1.5 and -1 count as one too; without it only 1 does.
bool IsOne(double number) {
    return g_isOneBelowTwo ? std::abs(number) < 2 : number == 1;
}

// A number as it is written in decimal: 0.digits times ten to the point. All rounding happens on these digits.
struct Decimal {
    bool Negative = false;
    std::string Digits;  // without zeros at either end; empty for 0
    // 1234.5 is held as 12345 with Point 4, and 0.05 as 5 with Point -1.
    int Point = 0;

    explicit Decimal(int64_t number) { Set(std::to_string(number), 0); }
    template <class T>
    requires std::is_floating_point_v<T>
    explicit Decimal(T number) {
        // to_chars gives the shortest text that reads back as the same number, so 0.1 arrives as
        // 1e-01 without the tail of its binary value.
        char buffer[64];
        auto written = std::to_chars(buffer, buffer + sizeof(buffer), number, std::chars_format::scientific);
        std::string_view text(buffer, written.ptr);
        size_t exponent = text.find('e');
        int power = 0;
        std::string_view tail = text.substr(exponent + 1);
        // from_chars accepts a minus but no plus.
        if (tail.starts_with('+')) tail.remove_prefix(1);
        std::from_chars(tail.data(), tail.data() + tail.size(), power);
        Set(text.substr(0, exponent), power);
    }

    bool IsZero() const { return Digits.empty(); }

    // Keeps this many digits, counted from the first one that is not 0.
    void Keep(int count) {
        if (count >= static_cast<int>(Digits.size())) return;
        // The first dropped digit decides alone. 0.007 to two places keeps no digit, yet its 7
        // rounds up to 0.01. A negative count means that even the first digit lies too far down,
        // and leaves 0.
        bool up = count >= 0 && Digits[static_cast<size_t>(count)] >= '5';
        Digits.resize(static_cast<size_t>(std::max(count, 0)));
        if (up) {
            while (!Digits.empty() && Digits.back() == '9') Digits.pop_back();
            // Nines that are rounded up become zeros, which aren't stored. If only nines were
            // kept, as for 9.96 to one place, a 1 remains and the point moves: 10.
            if (Digits.empty()) {
                Digits = "1";
                ++Point;
            } else {
                ++Digits.back();
            }
        }
        Clean();
    }
    void Round(int places) { Keep(Point + places); }

    std::string Whole(int atLeast) const {
        // Places beyond the stored digits read as 0, so 12 with Point 4 gives 1200. With atLeast
        // 0, a number below 1 gives an empty text.
        std::string whole(static_cast<size_t>(std::max(atLeast - std::max(Point, 0), 0)), '0');
        for (int i = 0; i < Point; ++i) whole += At(i);
        return whole;
    }
    std::string Fraction(int atLeast, int atMost) const {
        std::string fraction;
        // The index may be negative: 0.05 has Point -1, so the first place reads as 0 and the
        // second as 5.
        for (int i = 0; i < atMost && (i < atLeast || Point + i < static_cast<int>(Digits.size())); ++i)
            fraction += At(Point + i);
        return fraction;
    }

private:
    char At(int index) const {
        return index >= 0 && index < static_cast<int>(Digits.size()) ? Digits[static_cast<size_t>(index)] : '0';
    }
    void Set(std::string_view text, int power) {
        Negative = text.starts_with('-');
        if (Negative) text.remove_prefix(1);
        size_t dot = std::min(text.find('.'), text.size());
        // Without a dot the whole length counts, so 1200 gets Point 4 before Clean shortens its
        // digits to 12.
        Point = static_cast<int>(dot) + power;
        for (char c : text)
            if (c != '.') Digits += c;
        Clean();
    }
    void Clean() {
        size_t zeros = std::min(Digits.find_first_not_of('0'), Digits.size());
        Digits.erase(0, zeros);
        Point -= static_cast<int>(zeros);
        while (!Digits.empty() && Digits.back() == '0') Digits.pop_back();
        // Negative stays as it is when rounding leaves nothing, which is why Fixed and Custom ask
        // IsZero before they write a minus.
        if (Digits.empty()) Point = 0;
    }
};

std::string Grouped(std::string whole) {
    // Goes from the right and expects digits only; with its minus in front, -123 would become
    // -,123.
    for (size_t i = whole.size(); i > 3; i -= 3) whole.insert(i - 3, ",");
    return whole;
}

std::string Fixed(Decimal number, int places, bool grouped) {
    // Rounding comes before the sign, or -0.001 with two places would show as -0.00.
    number.Round(places);
    std::string whole = number.Whole(1);
    std::string text = number.Negative && !number.IsZero() ? "-" : "";
    text += grouped ? Grouped(whole) : whole;
    if (places > 0) text += "." + number.Fraction(places, places);
    return text;
}

std::string Scientific(Decimal number, int atLeast, int atMost, size_t exponentDigits, char letter) {
    // One digit stands before the point, hence one more than the decimals. The power is taken
    // afterwards because rounding can carry: 9.996 with two decimals becomes 1.00 with power 1.
    number.Keep(atMost + 1);
    std::string text = number.Negative ? "-" : "";
    int power = number.IsZero() ? 0 : number.Point - 1;
    if (!number.IsZero()) number.Point = 1;
    text += number.Whole(1);
    std::string fraction = number.Fraction(atLeast, atMost);
    if (!fraction.empty()) text += "." + fraction;
    std::string exponent = std::to_string(std::abs(power));
    if (exponent.size() < exponentDigits) exponent.insert(0, exponentDigits - exponent.size(), '0');
    return text + letter + (power < 0 ? "-" : "+") + exponent;
}

std::string General(Decimal number, int digits, char letter) {
    if (digits > 0) number.Keep(digits);
    int limit = digits > 0 ? digits : 15;
    // 0.0001 has Point -3 and is written out; 0.00001 has -4 and becomes 1E-05. Without a count,
    // 10^14 is the largest power of ten written out.
    if (!number.IsZero() && (number.Point > limit || number.Point < -3)) return Scientific(number, 0, 30, 2, letter);
    std::string fraction = number.Fraction(0, 400);
    return (number.Negative && !number.IsZero() ? "-" : "") + number.Whole(1) +
           (fraction.empty() ? "" : "." + fraction);
}

// The part of a pattern for this number: positive;negative;zero. Semicolons in quotes do not part.
std::string_view SectionFor(std::string_view pattern, const Decimal& number, bool& ownNegative) {
    std::vector<std::string_view> sections;
    char quote = 0;
    size_t start = 0;
    for (size_t i = 0; i < pattern.size(); ++i) {
        char c = pattern[i];
        if (quote) {
            if (c == quote) quote = 0;
        } else if (c == '\'' || c == '"') {
            quote = c;
        } else if (c == '\\') {
            ++i;
        } else if (c == ';') {
            sections.push_back(pattern.substr(start, i - start));
            start = i + 1;
        }
    }
    sections.push_back(pattern.substr(std::min(start, pattern.size())));
    // An empty section counts as absent, and the first one steps in. The choice falls before
    // rounding, so -0.001 takes the negative section even if it shows as 0.0.
    if (number.IsZero() && sections.size() > 2 && !sections[2].empty()) return sections[2];
    // The negative section brings its own sign, brackets for example, so Custom must not add a
    // minus.
    ownNegative = number.Negative && sections.size() > 1 && !sections[1].empty();
    return ownNegative ? sections[1] : sections[0];
}

std::string Custom(Decimal number, std::string_view pattern) {
    bool ownNegative = false;
    std::string_view section = SectionFor(pattern, number, ownNegative);

    // First the digits that the pattern asks for, then its text around them.
    struct Mark {
        char Kind;  // 0 # . or t for text
        char Text;
    };
    std::vector<Mark> marks;
    int whole = 0, wholeZeros = 0, places = 0, placeZeros = 0;
    bool point = false, grouped = false, commaWaits = false;
    for (size_t i = 0; i < section.size(); ++i) {
        char c = section[i];
        if (c == '\'' || c == '"') {
            while (++i < section.size() && section[i] != c) marks.push_back({'t', section[i]});
        } else if (c == '\\') {
            if (++i < section.size()) marks.push_back({'t', section[i]});
        } else if (c == '0' || c == '#') {
            // A comma groups only with digit places on both sides of it before the point, as in
            // #,##0.
            grouped |= commaWaits && !point;
            marks.push_back({c, c});
            if (point) {
                ++places;
                // The last 0 behind the point sets the fewest decimals: 0.0# shows 2 as 2.0 and
                // 2.57 in full.
                if (c == '0') placeZeros = places;
            } else {
                ++whole;
                // From the first 0 on, each place is filled, so #0# writes 5 as 05.
                if (c == '0' || wholeZeros > 0) ++wholeZeros;
            }
        } else if (c == '.') {
            if (!point) marks.push_back({'.', c});
            point = true;
        } else if (c == ',') {
            commaWaits = whole > 0;
        } else {
            // The shift has to precede the rounding below: 0.256 with 0% gives 26%, and rounded
            // first it would give 0%.
            if (c == '%') number.Point += number.IsZero() ? 0 : 2;
            marks.push_back({'t', c});
        }
    }
    number.Round(places);
    std::string digits = number.Whole(wholeZeros);
    if (grouped) digits = Grouped(std::move(digits));
    std::string fraction = number.Fraction(placeZeros, places);

    std::string text = number.Negative && !number.IsZero() && !ownNegative ? "-" : "";
    // A pattern such as .00 has no place for whole digits, so they go in front: 12.5 gives 12.50.
    if (whole == 0 && point) text += digits;
    size_t passed = 0, shown = 0;
    int seen = 0;
    bool afterPoint = false;
    for (auto [kind, c] : marks) {
        if (kind == 't') {
            text += c;
        } else if (kind == '.') {
            afterPoint = true;
            if (!fraction.empty()) text += '.';
        } else if (afterPoint) {
            if (shown < fraction.size()) text += fraction[shown++];
        } else {
            // The first place takes all digits that have no place of their own; the last one the rest.
            ++seen;
            // rest counts the places still to come, each of which needs one digit. For 1234567 in
            // #,##0 the digits are 1,234,567, 9 characters long. The first place has rest 3 and
            // one separator, so until is 5 and it writes 1,234; the others add ,5 then 6 then 7.
            size_t rest = static_cast<size_t>(whole - seen);
            size_t separators = 0;
            if (grouped) separators = rest / 3;
            size_t until = digits.size() > rest + separators ? digits.size() - rest - separators : 0;
            if (until > passed) text.append(digits, passed, until - passed);
            passed = std::max(passed, until);
        }
    }
    return text;
}

template <class T>
std::string FormatAny(T number, std::string_view form) {
    if constexpr (std::is_floating_point_v<T>) {
        // NaN and infinity have no digits and no exponent that Decimal could read.
        if (std::isnan(number)) return "NaN";
        if (std::isinf(number)) return number > 0 ? "Infinity" : "-Infinity";
    }
    Decimal decimal(number);
    if (form.empty()) return General(decimal, 0, 'E');
    char letter = form[0];
    char kind = static_cast<char>(letter & ~0x20);
    // -1 stands for a form without a count, which lets each case below put in its own default.
    auto digits = form.size() > 1 ? ReadInt(form.substr(1)) : std::optional(-1);
    // The second character must be a digit, so a sign, as in D-5, makes the form a custom pattern.
    bool standard = ((letter >= 'a' && letter <= 'z') || (letter >= 'A' && letter <= 'Z')) && digits &&
                    (form.size() == 1 || (form[1] >= '0' && form[1] <= '9')) && *digits <= MostPlaces;
    if (!standard) return Custom(decimal, form);
    int count = *digits;
    switch (kind) {
        case 'F': return Fixed(decimal, count < 0 ? 2 : count, false);
        case 'N': return Fixed(decimal, count < 0 ? 2 : count, true);
        case 'G': return General(decimal, std::max(count, 0), letter == 'g' ? 'e' : 'E');
        case 'R': return General(decimal, 0, 'E');
        case 'E': return Scientific(decimal, count < 0 ? 6 : count, count < 0 ? 6 : count, 3, letter);
        case 'P':
            // Moving the point multiplies by 100 without a binary error: 0.256 becomes 25.60 %.
            if (!decimal.IsZero()) decimal.Point += 2;
            return Fixed(decimal, count < 0 ? 2 : count, true) + " %";
        case 'D': decimal.Round(0); return (decimal.Negative ? "-" : "") + decimal.Whole(std::max(count, 1));
        case 'X': {
            char buffer[32];
            auto bits = static_cast<uint64_t>(TowardZero64(static_cast<double>(number)));
            // Whole numbers give their 64 bits directly, since a double is sure to hold them
            // exactly only up to 2^53. -1 becomes sixteen times f.
            if constexpr (std::is_integral_v<T>) bits = static_cast<uint64_t>(number);
            std::string text(buffer, std::to_chars(buffer, buffer + sizeof(buffer), bits, 16).ptr);
            if (static_cast<int>(text.size()) < count) text.insert(0, static_cast<size_t>(count) - text.size(), '0');
            return letter == 'X' ? ToUpper(text) : text;
        }
        default: return Custom(decimal, form);
    }
}

// Fills one {index,width:form}, with pattern standing behind the opening brace. False when it is no such thing.
bool Fill(std::string_view& pattern, std::span<const FormatArgument> arguments, std::string& text) {
    // The first closing brace ends the item, so a form cannot contain one, not even in quotes.
    size_t end = pattern.find('}');
    if (end == std::string_view::npos) return false;
    std::string_view item = pattern.substr(0, end);
    pattern.remove_prefix(end + 1);
    // Cutting at the first colon leaves a form such as HH:mm whole. The comma is sought only
    // before it, so the one in #,##0 isn't taken for a width.
    size_t colon = std::min(item.find(':'), item.size());
    std::string_view form = item.substr(std::min(colon + 1, item.size()));
    item = item.substr(0, colon);
    size_t comma = std::min(item.find(','), item.size());
    int width = 0;
    if (comma < item.size()) {
        auto read = ReadInt(Trim(item.substr(comma + 1)));
        if (!read || std::abs(*read) > 1000) return false;
        width = *read;
    }
    auto index = ReadInt(Trim(item.substr(0, comma)));
    if (!index || *index < 0 || static_cast<size_t>(*index) >= arguments.size()) return false;

    std::string value = arguments[static_cast<size_t>(*index)].ToText(form);
    size_t count = CharacterCount(value), wanted = static_cast<size_t>(std::abs(width));
    std::string blanks(wanted > count ? wanted - count : 0, ' ');
    // A positive width puts the blanks in front, a negative one behind; a longer value is not cut.
    text += width > 0 ? blanks + value : value + blanks;
    return true;
}

}  // namespace

void Plural::SetOneBelowTwo(bool isOne) {
    g_isOneBelowTwo = isOne;
}

std::string FormatArgument::ToText(std::string_view form) const {
    if (const size_t bar = form.find('|'); bar != form.npos) {
        // The empty form has no bar, so this call goes straight to the value. With "# day|# days",
        // 1 gives "1 day" and 3 gives "3 days". A value that doesn't read as a number counts as 2
        // and takes the words behind the bar.
        const std::string number = ToText("");
        std::string words(IsOne(ReadDouble(number).value_or(2)) ? form.substr(0, bar) : form.substr(bar + 1));
        if (const size_t place = words.find('#'); place != words.npos) words.replace(place, 1, number);
        return words;
    }
    if (auto* integer = std::get_if<int64_t>(&_value)) return FormatAny(*integer, form);
    // Kept apart from double: once widened, 0.1f would show as 0.10000000149011612.
    if (auto* small = std::get_if<float>(&_value)) return FormatAny(*small, form);
    if (auto* number = std::get_if<double>(&_value)) return FormatAny(*number, form);
    if (auto* time = std::get_if<DateTime>(&_value)) return form.empty() ? time->ToText() : time->ToText(form);
    return std::get<std::string>(_value);
}

std::string FormatAll(std::string_view pattern, std::span<const FormatArgument> arguments) {
    std::string text;
    std::string_view rest = pattern;
    while (!rest.empty()) {
        size_t brace = std::min(rest.find_first_of("{}"), rest.size());
        text += rest.substr(0, brace);
        rest.remove_prefix(brace);
        if (rest.empty()) break;
        // Pairs are taken before items, so {{{0,4}}} reads as a brace, an item and a brace.
        bool doubled = rest.size() > 1 && rest[1] == rest[0];
        if (doubled) {
            text += rest[0];
            rest.remove_prefix(2);
            continue;
        }
        bool opens = rest[0] == '{';
        rest.remove_prefix(1);
        // A lone closing brace spoils the pattern just as a bad item does. What has been filled so
        // far is dropped with it.
        if (!opens || !Fill(rest, arguments, text)) {
            Log::Warn("The text \"" + std::string(pattern) + "\" cannot be filled with " +
                      std::to_string(arguments.size()) + " values; check its braces");
            return std::string(pattern);
        }
    }
    return text;
}

std::string FormatNumber(double number, std::string_view form) {
    return FormatAny(number, form);
}
// Has its own overload because a detour through double could change digits beyond 2^53.
std::string FormatNumber(int64_t number, std::string_view form) {
    return FormatAny(number, form);
}

}  // namespace Engine
