/*
 * Keeps a moment as a count of ticks since the start of year 1 and turns it into calendar parts
 * and text, and back. FromTicks holds the count between year 1 and the end of 9999, and the rest
 * of the arithmetic relies on that. ToText and the Read with a pattern both cut the pattern up
 * with NextPiece, so they understand the same letters. The readers gather numbers in Parts, whose
 * Get refuses impossible dates. A time carries no zone: the caller must know whether it is UTC or
 * local.
 */
#include "Engine/Data/DateTime.h"

#include <algorithm>
#include <chrono>
#include <clocale>
#include <cmath>
#include <ctime>

#include "Engine/Core/Fields.h"
#include "Engine/Data/Utf8.h"

namespace Engine {
namespace {

// A tick is 100 nanoseconds.
constexpr int64_t SecondTicks = 10'000'000;
constexpr int64_t DayTicks = 86400 * SecondTicks;
constexpr std::string_view Months[] = {"January", "February", "March",     "April",   "May",      "June",
                                       "July",    "August",   "September", "October", "November", "December"};
constexpr std::string_view Weekdays[] = {"Sunday", "Monday", "Tuesday", "Wednesday", "Thursday", "Friday", "Saturday"};

using Calendar = std::chrono::year_month_day;
constexpr std::chrono::sys_days FirstDay(std::chrono::year{1} / 1 / 1);
constexpr std::chrono::sys_days LastDay(std::chrono::year{9999} / 12 / 31);
// The first day lies 719162 days before 1970, so its count is negative and the sign is turned to
// get the ticks from year 1 to 1970.
constexpr int64_t UnixStart = -static_cast<int64_t>(FirstDay.time_since_epoch().count()) * DayTicks;
// The whole of the last day counts, less one tick: the last moment before year 10000.
constexpr int64_t LastTick = (static_cast<int64_t>((LastDay - FirstDay).count()) + 1) * DayTicks - 1;

Calendar CalendarOf(const DateTime& time) {
    // The division drops the time of day. Ticks are never negative, so it can't round up into the
    // next day.
    return Calendar(FirstDay + std::chrono::days(time.Ticks() / DayTicks));
}

// Fills up but never cuts: 7 at width 2 gives "07", 2024 at width 2 stays "2024".
void AppendPadded(std::string& out, int64_t number, size_t width) {
    std::string digits = std::to_string(number);
    if (digits.size() < width) out.append(width - digits.size(), '0');
    out += digits;
}

// Takes the next piece of a pattern: a run of one letter, or text that stands for itself.
struct Piece {
    char Letter = 0;  // 0: the text
    size_t Count = 0;
    // Points into the pattern, which must outlive the piece.
    std::string_view Text;
};
// The pattern must not be empty. Each call takes at least one character off it, which is what ends
// the callers' loops. "dd 'of' MMMM" comes as two d, a space, "of", a space and four M.
Piece NextPiece(std::string_view& pattern) {
    char c = pattern[0];
    Piece piece;
    if (c == '\'' || c == '"') {
        // Without a closing quote, the rest of the pattern is text.
        size_t end = std::min(pattern.find(c, 1), pattern.size());
        piece.Text = pattern.substr(1, end - 1);
        pattern.remove_prefix(std::min(end + 1, pattern.size()));
    } else if (c == '\\' && pattern.size() > 1) {
        // The character after a backslash stands for itself, even a pattern letter. A backslash at
        // the very end falls through to the last branch and is plain text.
        piece.Text = pattern.substr(1, 1);
        pattern.remove_prefix(2);
    } else if (std::string_view("yMdHhmsft").find(c) != std::string_view::npos) {
        piece.Letter = c;
        piece.Count = std::min(pattern.find_first_not_of(c), pattern.size());
        pattern.remove_prefix(piece.Count);
    } else {
        piece.Text = pattern.substr(0, 1);
        pattern.remove_prefix(1);
    }
    return piece;
}

// What a reader has gathered so far. Parts the text doesn't give keep these values, so a time
// alone falls on the first of January of year 1.
struct Parts {
    int Year = 1, Month = 1, Day = 1, Hour = 0, Minute = 0, Second = 0;
    int64_t Fraction = 0;
    bool HasHalf = false, Afternoon = false;

    std::optional<DateTime> Get() const {
        // 12 % 12 is 0, so 12 AM becomes 0 and 12 PM becomes 12, while 3 PM becomes 15.
        int hour = HasHalf ? Hour % 12 + (Afternoon ? 12 : 0) : Hour;
        // Checked here because the constructor would roll 31 April over into 1 May. The month is
        // tested before DaysInMonth, which needs one from 1 to 12.
        if (Year < 1 || Year > 9999 || Month < 1 || Month > 12 || Day < 1 || Day > DateTime::DaysInMonth(Year, Month) ||
            (HasHalf && (Hour < 1 || Hour > 12)) || hour > 23 || Minute > 59 || Second > 59)
            return std::nullopt;
        return DateTime::FromTicks(DateTime(Year, Month, Day, hour, Minute, Second).Ticks() + Fraction);
    }
};

// Takes at most longest digits off the front: from "20240131" with 4 it takes 2024 and leaves
// "0131". Without a digit it fails and number is 0.
bool TakeNumber(std::string_view& text, size_t longest, int& number) {
    size_t count = 0;
    number = 0;
    while (count < longest && count < text.size() && text[count] >= '0' && text[count] <= '9')
        number = number * 10 + (text[count++] - '0');
    text.remove_prefix(count);
    return count > 0;
}

template <size_t N>
bool TakeName(std::string_view& text, const std::string_view (&names)[N], size_t length, int& index) {
    // Names are compared by their first length letters, so 3 reads "Jan" and 99 asks for the full
    // name. On failure both text and index stay as they were.
    for (size_t i = 0; i < N; ++i) {
        std::string_view name = names[i].substr(0, length);
        if (!SameIgnoringCase(text.substr(0, name.size()), name)) continue;
        text.remove_prefix(name.size());
        index = static_cast<int>(i);
        return true;
    }
    return false;
}

bool TakeFraction(std::string_view& text, int64_t& fraction) {
    // The first digit counts tenths: "25" gives 2 * 1,000,000 + 5 * 100,000 = 2,500,000 ticks.
    // After seven digits the unit is 0, so further ones are taken off the text but add nothing.
    int64_t unit = SecondTicks / 10;
    size_t count = 0;
    for (; count < text.size() && text[count] >= '0' && text[count] <= '9'; ++count, unit /= 10)
        fraction += (text[count] - '0') * unit;
    text.remove_prefix(count);
    return count > 0;
}

// "Z", "+02:00", "-0530": how far the text's time is ahead of UTC.
bool TakeZone(std::string_view& text, int& minutes) {
    if (text.starts_with('Z') || text.starts_with('z')) {
        text.remove_prefix(1);
        return true;
    }
    // Having no zone is fine and leaves minutes alone. Other text stays in place, for the caller
    // to refuse.
    if (!text.starts_with('+') && !text.starts_with('-')) return true;
    int sign = text[0] == '-' ? -1 : 1, hour = 0, minute = 0;
    text.remove_prefix(1);
    if (!TakeNumber(text, 2, hour)) return false;
    if (text.starts_with(':')) text.remove_prefix(1);
    if (!text.empty() && !TakeNumber(text, 2, minute)) return false;
    // "-0530" gives hour 5 and minute 30, so -330. "+02" alone is also enough and gives 120.
    minutes = sign * (hour * 60 + minute);
    return hour < 24 && minute < 60;
}

}  // namespace

// Parts beyond their range roll over: month 13 of 2023 gives 2023 * 12 + 12 = 24288 months, which
// is January 2024, and day 0 is the last day of the month before.
DateTime::DateTime(int year, int month, int day, int hour, int minute, int second) {
    int64_t months = int64_t{year} * 12 + month - 1;
    // Kept within what the calendar type can hold, yet one year beyond either end, so that a year
    // out of range still lands outside and is cut to the first or last moment.
    int64_t wholeYear = std::clamp<int64_t>(months >= 0 ? months / 12 : -1, 0, 10000);
    auto start =
        std::chrono::sys_days(std::chrono::year(static_cast<int>(wholeYear)) /
                              std::chrono::month(static_cast<unsigned>(months >= 0 ? months % 12 + 1 : 1)) / 1);
    int64_t days = (start - FirstDay).count() + day - 1;
    // In seconds nothing overflows, whatever the parts are.
    int64_t seconds = days * 86400 + int64_t{hour} * 3600 + int64_t{minute} * 60 + second;
    *this = FromTicks(std::clamp<int64_t>(seconds, 0, LastTick / SecondTicks + 1) * SecondTicks);
}
// Cuts to the nearest end instead of failing, so a sum that goes too far gives the first or last
// moment.
DateTime DateTime::FromTicks(int64_t ticks) {
    DateTime time;
    time._ticks = std::clamp<int64_t>(ticks, 0, LastTick);
    return time;
}
DateTime DateTime::Latest() {
    return FromTicks(LastTick);
}
DateTime DateTime::FromUnix(int64_t seconds) {
    // Cut while still in seconds, because multiplying a huge count by the ticks would overflow.
    return FromTicks(UnixStart + std::clamp(seconds, -UnixStart / SecondTicks, LastTick / SecondTicks) * SecondTicks);
}
DateTime DateTime::UtcNow() {
    auto now = std::chrono::system_clock::now().time_since_epoch();
    return FromTicks(UnixStart + std::chrono::duration_cast<std::chrono::nanoseconds>(now).count() / 100);
}
DateTime DateTime::LocalNow() {
    DateTime utc = UtcNow();
    auto seconds = static_cast<std::time_t>(utc.UnixSeconds());
    std::tm local{};
    // localtime_r needn't look at the zone setting by itself, so this call takes in a change made
    // while the program runs.
    tzset();
    localtime_r(&seconds, &local);
    // The offset is in seconds east of UTC: 7200 at two hours ahead. The result's ticks are local,
    // so its UnixSeconds would be shifted by as much.
    return FromTicks(utc._ticks + local.tm_gmtoff * SecondTicks);
}

int DateTime::Year() const {
    return static_cast<int>(CalendarOf(*this).year());
}
int DateTime::Month() const {
    return static_cast<int>(static_cast<unsigned>(CalendarOf(*this).month()));
}
int DateTime::Day() const {
    return static_cast<int>(static_cast<unsigned>(CalendarOf(*this).day()));
}
int DateTime::Hour() const {
    return static_cast<int>(_ticks / SecondTicks / 3600 % 24);
}
int DateTime::Minute() const {
    return static_cast<int>(_ticks / SecondTicks / 60 % 60);
}
int DateTime::Second() const {
    return static_cast<int>(_ticks / SecondTicks % 60);
}
int DateTime::DayOfWeek() const {
    // Sunday is 0. The first day of year 1 is a Monday, hence the 1 added: day 0 gives 1.
    return static_cast<int>((_ticks / DayTicks + 1) % 7);
}
DateTime DateTime::Date() const {
    return FromTicks(_ticks / DayTicks * DayTicks);
}
// The month must be from 1 to 12; leap years are taken into account.
int DateTime::DaysInMonth(int year, int month) {
    using namespace std::chrono;
    return static_cast<int>(static_cast<unsigned>(
        year_month_day_last(std::chrono::year(year) / std::chrono::month(static_cast<unsigned>(month)) / last).day()));
}

DateTime DateTime::AddSeconds(double seconds) const {
    // Rounded to the nearest tick, as a fraction such as 0.1 has no exact double.
    double ticks = std::nearbyint(seconds * static_cast<double>(SecondTicks));
    double most = static_cast<double>(LastTick);
    // Must come before the cast: clamping lets NaN through, and turning it into an integer is
    // undefined.
    if (std::isnan(ticks)) return *this;
    // With the step held to the length of the whole range, the sum still fits into 64 bits and
    // FromTicks can cut it.
    return FromTicks(_ticks + static_cast<int64_t>(std::clamp(ticks, -most, most)));
}
DateTime DateTime::AddMonths(int months) const {
    // Months counted from year 0, so January of year 1 is 12 and anything less lies before the
    // range.
    int64_t month = int64_t{Year()} * 12 + Month() - 1 + months;
    if (month < 12) return {};
    if (month >= 10000 * 12) return Latest();
    int year = static_cast<int>(month / 12), inYear = static_cast<int>(month % 12) + 1;
    // The day is cut to the month's length: 31 January 2024 plus one month gives 29 February.
    // Adding a month again gives 29 March, not the 31st.
    DateTime start(year, inYear, std::min(Day(), DaysInMonth(year, inYear)));
    return FromTicks(start._ticks + _ticks % DayTicks);
}
double DateTime::operator-(DateTime other) const {
    // Subtracted as integers first, so close times keep their exact difference, which doubles of
    // this size would lose.
    return static_cast<double>(_ticks - other._ticks) / static_cast<double>(SecondTicks);
}
int64_t DateTime::UnixSeconds() const {
    // Rounds towards zero, so half a second before 1970 gives 0.
    return (_ticks - UnixStart) / SecondTicks;
}

std::string DateTime::ToText(std::string_view pattern) const {
    std::string text;
    while (!pattern.empty()) {
        Piece piece = NextPiece(pattern);
        size_t count = piece.Count;
        // Pads to two digits at most: "M" writes 3, "MM" and longer forms write 03.
        auto number = [&](int value) { AppendPadded(text, value, std::min<size_t>(count, 2)); };
        switch (piece.Letter) {
            case 0: text += piece.Text; break;
            // One or two letters give the year within its century: 2005 is "5" with y and "05"
            // with yy. Longer runs give the full year, padded to the run's length.
            case 'y': AppendPadded(text, count <= 2 ? Year() % 100 : Year(), count); break;
            case 'M':
                if (count <= 2)
                    number(Month());
                else
                    text += Months[Month() - 1].substr(0, count == 3 ? 3 : std::string_view::npos);
                break;
            case 'd':
                if (count <= 2)
                    number(Day());
                else
                    text += Weekdays[DayOfWeek()].substr(0, count == 3 ? 3 : std::string_view::npos);
                break;
            case 'H': number(Hour()); break;
            // Hours 0 and 12 both give 12, and 13 gives (13 + 11) % 12 + 1 = 1.
            case 'h': number((Hour() + 11) % 12 + 1); break;
            case 'm': number(Minute()); break;
            case 's': number(Second()); break;
            case 't': text += std::string_view(Hour() < 12 ? "AM" : "PM").substr(0, count); break;
            case 'f': {
                std::string fraction;
                // Padded to all seven digits before it is cut, so a quarter second is "2500000"
                // and ff writes "25". It is cut, not rounded.
                AppendPadded(fraction, _ticks % SecondTicks, 7);
                text += fraction.substr(0, count);
                break;
            }
        }
    }
    return text;
}
std::string DateTime::ToIso() const {
    std::string text = ToText("yyyy-MM-ddTHH:mm:ss");
    // Whole seconds get no point. Otherwise some digit isn't zero, so stripping the zeros at the
    // end stops before the point: a quarter second ends in ".25".
    if (int64_t fraction = _ticks % SecondTicks) {
        text += '.';
        AppendPadded(text, fraction, 7);
        while (text.back() == '0') text.pop_back();
    }
    return text;
}

// Each piece of the pattern takes its share off the front of the text, and the first that doesn't
// fit ends the reading. Nothing may be left over, not even a space.
std::optional<DateTime> DateTime::Read(std::string_view text, std::string_view pattern) {
    Parts parts;
    int index = 0;
    while (!pattern.empty()) {
        Piece piece = NextPiece(pattern);
        bool read = true;
        switch (piece.Letter) {
            case 0:
                read = text.starts_with(piece.Text);
                if (read) text.remove_prefix(piece.Text.size());
                break;
            case 'y':
                read = TakeNumber(text, std::max<size_t>(piece.Count, 2), parts.Year);
                // Two-digit years below 50 belong to the 2000s: 49 is 2049 and 50 is 1950.
                if (piece.Count <= 2) parts.Year += parts.Year < 50 ? 2000 : 1900;
                break;
            case 'M':
                if (piece.Count <= 2) {
                    read = TakeNumber(text, 2, parts.Month);
                } else {
                    read = TakeName(text, Months, piece.Count == 3 ? 3 : 99, index);
                    parts.Month = index + 1;
                }
                break;
            case 'd':
                if (piece.Count <= 2)
                    read = TakeNumber(text, 2, parts.Day);
                else
                    read = TakeName(text, Weekdays, piece.Count == 3 ? 3 : 99, index);
                break;
            case 'H': read = TakeNumber(text, 2, parts.Hour); break;
            // Having read an h, Get wants an hour from 1 to 12. Without a t in the pattern it
            // counts as morning, so 12 is midnight.
            case 'h': read = parts.HasHalf = TakeNumber(text, 2, parts.Hour); break;
            case 'm': read = TakeNumber(text, 2, parts.Minute); break;
            case 's': read = TakeNumber(text, 2, parts.Second); break;
            case 'f': read = TakeFraction(text, parts.Fraction); break;
            case 't': {
                static constexpr std::string_view Halves[] = {"AM", "PM"};
                read = TakeName(text, Halves, piece.Count, index);
                parts.Afternoon = index == 1;
                break;
            }
        }
        if (!read) return std::nullopt;
    }
    return text.empty() ? parts.Get() : std::nullopt;
}

// Takes 2024-01-31 or 1/31/2024, month first, alone or followed by a time with either AM or PM or
// a zone. With a zone the result is UTC; without one it is the time as written.
std::optional<DateTime> DateTime::Read(std::string_view text) {
    text = Trim(text);
    Parts parts;
    int first = 0;
    size_t length = text.size();
    // The shortest rest, such as "-1-1", has four characters, so text[0] below exists.
    if (!TakeNumber(text, 4, first) || text.size() < 4) return std::nullopt;
    // Four leading digits mean a year; fewer mean a month.
    bool yearFirst = length - text.size() == 4;
    char separator = text[0];
    if (separator != '/' && separator != '-') return std::nullopt;
    text.remove_prefix(1);
    int second = 0, third = 0;
    if (!TakeNumber(text, 2, second) || !text.starts_with(separator)) return std::nullopt;
    text.remove_prefix(1);
    if (!TakeNumber(text, 4, third)) return std::nullopt;
    if (yearFirst)
        parts.Year = first, parts.Month = second, parts.Day = third;
    else
        parts.Month = first, parts.Day = second, parts.Year = third;

    int zone = 0;
    if (!text.empty()) {
        if (text[0] != 'T' && text[0] != ' ') return std::nullopt;
        text.remove_prefix(1);
        if (!TakeNumber(text, 2, parts.Hour) || !text.starts_with(':')) return std::nullopt;
        text.remove_prefix(1);
        if (!TakeNumber(text, 2, parts.Minute)) return std::nullopt;
        if (text.starts_with(':')) {
            text.remove_prefix(1);
            if (!TakeNumber(text, 2, parts.Second)) return std::nullopt;
            if (text.starts_with('.')) {
                text.remove_prefix(1);
                if (!TakeFraction(text, parts.Fraction)) return std::nullopt;
            }
        }
        text = Trim(text);
        // Compared with the whole rest, so no zone can follow AM or PM.
        if (SameIgnoringCase(text, "AM") || SameIgnoringCase(text, "PM")) {
            parts.HasHalf = true;
            parts.Afternoon = ToLowerAscii(text[0]) == 'p';
            text = {};
        }
        if (!TakeZone(text, zone) || !text.empty()) return std::nullopt;
    }
    auto time = parts.Get();
    // The zone tells how far the text is ahead, so it is taken off: 10:00+02:00 becomes 08:00.
    if (time && zone != 0) time = time->AddMinutes(-zone);
    return time;
}

std::optional<DateTime> DateTime::ReadDeviceForm(std::string_view text) {
    // Made once from the device's own settings and kept for as long as the program runs.
    static const locale_t device = newlocale(LC_TIME_MASK, "", nullptr);
    if (!device) return std::nullopt;
    // A copy, because strptime_l needs a terminating zero, which a view needn't have.
    std::string whole(Trim(text));
    for (const char* pattern : {"%x %X", "%x %H:%M:%S", "%x %H:%M", "%x"}) {
        // Cleared for each pattern, as a failed one may leave some parts filled in.
        std::tm time{};
        const char* end = strptime_l(whole.c_str(), pattern, &time, device);
        // A pattern counts only if it uses up the text, so "%x" can't accept a date and drop the
        // time after it. The C library counts years from 1900 and months from 0, while Parts wants
        // them as written.
        if (end && *end == '\0')
            return Parts{time.tm_year + 1900, time.tm_mon + 1, time.tm_mday, time.tm_hour, time.tm_min, time.tm_sec}
                .Get();
    }
    return std::nullopt;
}

// Lets authored records hold times as text, written as ToIso does and read by the Read without a
// pattern. A refused text leaves the value alone, so the sample in ReadItem's report is the time
// it already held.
const Type& DescribeType<DateTime>::Get() {
    static const TextType type = [] {
        TextType text(typeid(DateTime));
        text.Print = [](const void* value) { return static_cast<const DateTime*>(value)->ToIso(); };
        text.Read = [](void* value, std::string_view written) {
            auto time = DateTime::Read(written);
            if (time) *static_cast<DateTime*>(value) = *time;
            return time.has_value();
        };
        return text;
    }();
    return type;
}

}  // namespace Engine
