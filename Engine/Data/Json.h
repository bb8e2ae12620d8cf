// A JSON value that keeps the order of its members. Reading never fails on a missing key or another kind: it answers
// the absent value or the default, so a peer's answer can be walked without a test at every step:
//
//     int64_t coins = reply["data"]["coins"].AsInt();
//
// Records are rarely filled by hand from it: see Engine/Data/Records.h.
#pragma once

#include <cstddef>
#include <cstdint>
#include <initializer_list>
#include <optional>
#include <stdexcept>
#include <string>
#include <string_view>
#include <type_traits>
#include <utility>
#include <variant>
#include <vector>

namespace Engine {

struct Type;
template <class T>
struct DescribeType;

class JsonError : public std::runtime_error {
public:
    JsonError(const std::string& reason, int line, int column);  // "line 3, column 7: a comma is missing"
    int Line, Column;
};

class Json {
public:
    struct Member;
    using List = std::vector<Json>;
    using Members = std::vector<Member>;

    Json() noexcept;
    Json(std::nullptr_t) noexcept;  // NOLINT: converts
    template <class T>
    requires std::is_arithmetic_v<T> Json(T value);  // NOLINT: converts
    Json(std::string text);                          // NOLINT: converts
    Json(std::string_view text);                     // NOLINT: converts
    Json(const char* text);                          // NOLINT: converts
    Json(const Json& other);
    Json(Json&& other) noexcept;
    Json& operator=(const Json& other);
    Json& operator=(Json&& other) noexcept;
    ~Json();

    static Json Array(std::initializer_list<Json> items = {});
    static Json Object(std::initializer_list<Member> members = {});

    // Throws JsonError. Text after the value is an error, and so is a nesting deeper than MaxDepth.
    static Json Parse(std::string_view text);
    // The same without a throw; the reason goes to error.
    static std::optional<Json> TryParse(std::string_view text, std::string* error = nullptr);
    static constexpr int MaxDepth = 200;

    // Equal content gives equal bytes. A number that JSON cannot hold (NaN, infinity) is written as null.
    std::string ToText() const;
    void AppendTo(std::string& text) const;
    static void AppendQuoted(std::string& out, std::string_view text);

    // The members of an object with their values as they stand in the text. Throws like Parse.
    static std::vector<std::pair<std::string, std::string_view>> Split(std::string_view text);
    static bool IsValid(std::string_view text);

    bool IsNull() const { return Holds<std::monostate>(); }
    bool IsBool() const { return Holds<bool>(); }
    bool IsInt() const { return Holds<int64_t>(); }
    bool IsNumber() const { return Holds<int64_t>() || Holds<double>(); }
    bool IsText() const { return Holds<std::string>(); }
    bool IsArray() const { return Holds<List>(); }
    bool IsObject() const { return Holds<Members>(); }

    // The default stands for any other kind. Numbers turn into one another; a fraction is cut off, and what an int64
    // cannot hold becomes its nearest end.
    bool AsBool(bool other = false) const;
    int64_t AsInt(int64_t other = 0) const;
    double AsDouble(double other = 0) const;
    const std::string& AsText() const;  // empty for any other kind
    std::string AsText(std::string_view other) const;

    // Arrays; any other kind counts as an empty one.
    const List& Items() const;
    const Json& operator[](size_t index) const;  // null beyond the end
    Json& Add(Json item);                        // turns any other kind into an array first

    // Objects. When a text repeats a key, the last one counts.
    const Members& Entries() const;
    const Json& operator[](std::string_view key) const;  // null when absent
    const Json& operator[](const char* key) const { return (*this)[std::string_view(key)]; }
    const Json& operator[](int index) const { return (*this)[static_cast<size_t>(index)]; }
    const Json* Find(std::string_view key) const;
    Json* Find(std::string_view key);
    Json& Set(std::string_view key, Json value);  // turns any other kind into an object first
    bool Remove(std::string_view key);

    size_t Size() const;                       // of items or members
    bool operator==(const Json& other) const;  // 1 equals 1.0; the order of members counts

private:
    template <class T>
    bool Holds() const {
        return std::holds_alternative<T>(_value);
    }
    void Hold(bool value);
    void Hold(int64_t value);
    void Hold(double value);
    friend class JsonReader;
    // Copied, moved and destroyed in the .cpp file only: half of the game sees this class, and each file would compile
    // that anew.
    std::variant<std::monostate, bool, int64_t, double, std::string, List, Members> _value;
};

struct Json::Member {
    std::string Key;
    Json Value;
    bool operator==(const Member&) const = default;
};

template <class T>
requires std::is_arithmetic_v<T> Json::Json(T value) {
    if constexpr (std::is_same_v<T, bool>)
        Hold(value);
    else if constexpr (std::is_integral_v<T>)
        Hold(static_cast<int64_t>(value));
    else
        Hold(static_cast<double>(value));
}

// A record may carry a raw tree among its fields.
template <>
struct DescribeType<Json> {
    static const Type& Get();
};

}  // namespace Engine
