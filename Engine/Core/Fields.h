// One field list per record, written once beside the record. Saves, tables, wire JSON, deep copies and the authored
// settings of components all come from it:
//
//     struct Reward {
//         int Id = 0;
//         int Amount = 0;
//         RECORD(Reward, Id, Amount)
//     };
//
// CLASS(Self, Base, ...) does the same for a class that is used through its base; the list adds to the base's own.
// ENUM(Mood, Happy, Angry = 3) declares an enum whose names can be read and printed. The names are a contract with
// content and saves: never correct their spelling.
//
// The descriptions are plain run-time data (Type, Field), so that readers and writers are written once, in .cpp files.
// Templates in headers ask for T::SimpleName where the name is enough: a description compiles anew in every file that
// asks for it, with those of all its fields.
#pragma once

#include <array>
#include <concepts>
#include <cstddef>
#include <cstdint>
#include <functional>
#include <map>
#include <memory>
#include <optional>
#include <string>
#include <string_view>
#include <type_traits>
#include <typeinfo>
#include <unordered_map>
#include <utility>
#include <vector>

#include "Engine/Core/Handle.h"
#include "Engine/Core/Math.h"
#include "Engine/Core/Value.h"

namespace Engine {

struct Type {
    enum class Kind {
        Bool, Int32, Int64, Float, Double, String,
        Floats,     // Vec2, Vec3, Vec4, Color, Rect: a row of floats
        Enum, Record, List, Map,
        Optional,   // std::optional, or a std::shared_ptr to a record: may be absent
        Reference,  // a Handle to a scene object, component or interface
        Asset,      // a std::shared_ptr to something that is loaded by address
        Text,       // anything that turns into a text and back, such as a date
        Tree        // a raw Json member
    };
    Type(Kind kind, const std::type_info& cpp) : TypeKind(kind), Cpp(&cpp) {}
    virtual ~Type() = default;
    Kind TypeKind;
    const std::type_info* Cpp;
};

template <class T>
const Type& TypeOf();

struct FloatsType : Type {
    FloatsType(const std::type_info& cpp, int count) : Type(Kind::Floats, cpp), Count(count) {}
    int Count;
};

struct EnumType : Type {
    // names is the enum's own list as written: "Gem = 1, CityCoin, Other = Gem".
    EnumType(const std::type_info& cpp, std::string_view name, std::string_view list);
    ~EnumType() override;
    std::string Name;
    std::vector<std::pair<std::string, int64_t>> Values;  // in declared order
    int64_t (*Get)(const void* value) = nullptr;
    void (*Set)(void* value, int64_t number) = nullptr;

    std::string NameOf(int64_t value) const;                    // its number when it has no name
    std::optional<int64_t> ValueOf(std::string_view text) const;  // an exact name or a decimal number
};

struct ListType : Type {
    ListType(const std::type_info& cpp) : Type(Kind::List, cpp) {}
    const Type* Element = nullptr;
    size_t (*Count)(const void* list) = nullptr;
    void* (*At)(void* list, size_t index) = nullptr;
    void* (*Append)(void* list) = nullptr;
    void (*Clear)(void* list) = nullptr;
};

// Keys are texts or whole numbers.
struct MapType : Type {
    MapType(const std::type_info& cpp) : Type(Kind::Map, cpp) {}
    const Type* Key = nullptr;
    const Type* Element = nullptr;
    void (*Each)(const void* map, const std::function<void(const std::string& key, const void* value)>& visit) = nullptr;
    void* (*Insert)(void* map, std::string_view key) = nullptr;  // null when the text is no key
    void (*Clear)(void* map) = nullptr;
};

struct OptionalType : Type {
    OptionalType(const std::type_info& cpp) : Type(Kind::Optional, cpp) {}
    const Type* Element = nullptr;
    const void* (*Get)(const void* optional) = nullptr;  // null when absent
    void* (*Make)(void* optional) = nullptr;             // present from now on, with its default content
    void (*Clear)(void* optional) = nullptr;
    bool Shares = false;  // a shared_ptr: a copy of the owner refers to the same record unless it is copied deeply
};

struct ReferenceType : Type {
    ReferenceType(const std::type_info& cpp) : Type(Kind::Reference, cpp) {}
    const std::type_info* Target = nullptr;
    Object* (*Get)(const void* handle) = nullptr;
    bool (*Set)(void* handle, Object* target) = nullptr;  // false when the target is of no fitting class
};

// The base of everything that is loaded by address. Whoever uses an asset shares it, so a cache that lets go of it
// never takes it from anyone.
class Asset {
public:
    virtual ~Asset() = default;
    std::string Address;
};

struct AssetType : Type {
    AssetType(const std::type_info& cpp) : Type(Kind::Asset, cpp) {}
    const std::type_info* Target = nullptr;
    std::shared_ptr<Asset> (*Get)(const void* pointer) = nullptr;
    bool (*Set)(void* pointer, std::shared_ptr<Asset> asset) = nullptr;  // false when it is of another class
};

struct TextType : Type {
    TextType(const std::type_info& cpp) : Type(Kind::Text, cpp) {}
    std::string (*Print)(const void* value) = nullptr;
    bool (*Read)(void* value, std::string_view text) = nullptr;
};

struct Field {
    std::string_view Name;
    const Type& (*GetType)();
    void* (*Address)(void* declaring);
    std::ptrdiff_t Shift = 0;  // from the record to the base that declares the field

    void* In(void* record) const { return Address(static_cast<char*>(record) + Shift); }
    const void* In(const void* record) const { return In(const_cast<void*>(record)); }
};

// An operation that content can call by name: "OnSingleTapped". It takes no argument or one.
struct Operation {
    std::string_view Name;
    const std::type_info* Argument;  // null when it takes none
    void (*Function)(void* declaring, const Value& argument);
    std::ptrdiff_t Shift = 0;

    void Call(void* object, const Value& argument = {}) const {
        Function(static_cast<char*>(object) + Shift, argument);
    }
};

struct RecordType : Type {
    RecordType(const std::type_info& cpp, std::string_view name, void (*fill)(RecordType& made) = nullptr);
    ~RecordType() override;
    // The base begins so many bytes behind the derived record.
    void StartFrom(const RecordType& base, std::ptrdiff_t shift);
    void Add(const Field& field);
    void Add(const Operation& operation);

    std::string Name;  // the simple class name
    const RecordType* Base = nullptr;
    std::vector<Field> Fields;          // the base's first
    std::vector<Operation> Operations;  // the base's first

    const Field* FindField(std::string_view name) const;  // the most derived one of that name
    const Operation* FindOperation(std::string_view name) const;
    bool Is(const RecordType& other) const;
};

// The base of classes whose run-time type matters: components, table rows, profiles, assets of data.
class Reflected {
public:
    virtual ~Reflected() = default;
    virtual const RecordType& GetType() const = 0;
    const std::string& ClassName() const { return GetType().Name; }
    // Where the described fields are: the object as its most derived class.
    virtual void* Self() = 0;
    const void* Self() const { return const_cast<Reflected*>(this)->Self(); }
};

// Classes that content names by text. Registering is one line in the class's .cpp file: REGISTER_CLASS(Customer);
// Two features may own classes of the same name: the first one keeps it, the clash is reported.
class ClassRegistry {
public:
    struct Entry {
        const RecordType* Type;
        Reflected* (*Create)();  // null for abstract classes
    };
    static const Entry* Find(std::string_view simpleName);
    static void Add(const RecordType& type, Reflected* (*create)());
    static std::vector<const Entry*> AllOf(const RecordType& base);
};

namespace FieldParts {

template <class T>
struct IsVector : std::false_type {};
template <class T>
struct IsVector<std::vector<T>> : std::true_type {};
template <class T>
struct IsMap : std::false_type {};
template <class K, class T>
struct IsMap<std::map<K, T>> : std::true_type {};
template <class K, class T>
struct IsMap<std::unordered_map<K, T>> : std::true_type {};
template <class T>
struct IsOptional : std::false_type {};
template <class T>
struct IsOptional<std::optional<T>> : std::true_type {};
template <class T>
struct IsShared : std::false_type {};
template <class T>
struct IsShared<std::shared_ptr<T>> : std::true_type {};
template <class T>
struct IsHandle : std::false_type {};
template <class T>
struct IsHandle<Handle<T>> : std::true_type {};

template <class T>
concept HasFields = requires { T::DescribeRecord(); };
template <class T>
concept HasEnumNames = std::is_enum_v<T> && requires(T* none) { DescribeEnum(none); };

template <class K>
std::string KeyText(const K& key) {
    if constexpr (std::is_same_v<K, std::string>) return key;
    else return std::to_string(static_cast<int64_t>(key));
}
bool ReadNumberKey(std::string_view text, int64_t& number);

template <class T>
const Type& MakeList() {
    static const ListType type = [] {
        using E = typename T::value_type;
        static_assert(!std::is_same_v<E, bool>, "a list of bool has no addressable elements; use int");
        ListType list(typeid(T));
        list.Element = &TypeOf<E>();
        list.Count = [](const void* l) { return static_cast<const T*>(l)->size(); };
        list.At = [](void* l, size_t i) -> void* { return &(*static_cast<T*>(l))[i]; };
        list.Append = [](void* l) -> void* { return &static_cast<T*>(l)->emplace_back(); };
        list.Clear = [](void* l) { static_cast<T*>(l)->clear(); };
        return list;
    }();
    return type;
}

template <class T>
const Type& MakeMap() {
    static const MapType type = [] {
        using K = typename T::key_type;
        MapType map(typeid(T));
        map.Key = &TypeOf<K>();
        map.Element = &TypeOf<typename T::mapped_type>();
        map.Each = [](const void* m, const std::function<void(const std::string&, const void*)>& visit) {
            for (const auto& [key, value] : *static_cast<const T*>(m)) visit(KeyText(key), &value);
        };
        map.Insert = [](void* m, std::string_view key) -> void* {
            if constexpr (std::is_same_v<K, std::string>) {
                return &(*static_cast<T*>(m))[std::string(key)];
            } else {
                int64_t number = 0;
                if (!ReadNumberKey(key, number)) return nullptr;
                return &(*static_cast<T*>(m))[static_cast<K>(number)];
            }
        };
        map.Clear = [](void* m) { static_cast<T*>(m)->clear(); };
        return map;
    }();
    return type;
}

template <class T, class E>
const Type& MakeOptional() {
    static const OptionalType type = [] {
        OptionalType optional(typeid(T));
        optional.Element = &TypeOf<E>();
        optional.Get = [](const void* o) -> const void* {
            const T& value = *static_cast<const T*>(o);
            return value ? &*value : nullptr;
        };
        optional.Make = [](void* o) -> void* {
            T& value = *static_cast<T*>(o);
            if constexpr (IsShared<T>::value) value = std::make_shared<E>();
            else value.emplace();
            return &*value;
        };
        optional.Clear = [](void* o) { static_cast<T*>(o)->reset(); };
        optional.Shares = IsShared<T>::value;
        return optional;
    }();
    return type;
}

template <class T>
const Type& MakeReference() {
    static const ReferenceType type = [] {
        using Target = typename T::Target;
        ReferenceType reference(typeid(T));
        reference.Target = &typeid(Target);
        reference.Get = [](const void* h) -> Object* {
            auto* target = static_cast<const T*>(h)->Get();
            if constexpr (std::derived_from<Target, Object>) return target;
            else return dynamic_cast<Object*>(target);
        };
        reference.Set = [](void* h, Object* target) {
            auto* fitting = dynamic_cast<Target*>(target);
            *static_cast<T*>(h) = fitting;
            return fitting != nullptr || target == nullptr;
        };
        return reference;
    }();
    return type;
}

template <class T>
const Type& MakeAsset() {
    static const AssetType type = [] {
        using Target = typename T::element_type;
        AssetType asset(typeid(T));
        asset.Target = &typeid(Target);
        asset.Get = [](const void* p) -> std::shared_ptr<Asset> { return *static_cast<const T*>(p); };
        asset.Set = [](void* p, std::shared_ptr<Asset> value) {
            bool absent = !value;
            auto fitting = std::dynamic_pointer_cast<Target>(std::move(value));
            *static_cast<T*>(p) = fitting;
            return fitting || absent;
        };
        return asset;
    }();
    return type;
}

template <class T>
EnumType MakeEnum(std::string_view name, std::string_view list) {
    EnumType type(typeid(T), name, list);
    type.Get = [](const void* v) { return static_cast<int64_t>(*static_cast<const T*>(v)); };
    type.Set = [](void* v, int64_t number) { *static_cast<T*>(v) = static_cast<T>(number); };
    return type;
}

template <class Member>
struct MemberOf;
template <class Owner, class T>
struct MemberOf<T Owner::*> {
    using Type = T;
};

// The record type under construction.
template <class Self>
struct List {
    RecordType& Record;

    template <auto Member>
    void Add(std::string_view name) {
        using T = typename MemberOf<decltype(Member)>::Type;
        Record.Add(Field{name, &TypeOf<T>, [](void* record) -> void* {
                             return &(static_cast<Self*>(record)->*Member);
                         }});
    }
    template <auto Method>
    void AddOperation(std::string_view name) {
        Record.Add(Describe<Method>(name, Method));
    }

private:
    template <auto Method, class Owner, class Result>
    static Operation Describe(std::string_view name, Result (Owner::*)()) {
        return {name, nullptr, [](void* object, const Value&) { (static_cast<Self*>(object)->*Method)(); }};
    }
    template <auto Method, class Owner, class Result, class Argument>
    static Operation Describe(std::string_view name, Result (Owner::*)(Argument)) {
        using Plain = std::remove_cvref_t<Argument>;
        return {name, &typeid(Plain), [](void* object, const Value& argument) {
                    const Plain* value = argument.template As<Plain>();
                    (static_cast<Self*>(object)->*Method)(value ? *value : Plain{});
                }};
    }
};

template <class Self, class Base>
void StartFrom(RecordType& type) {
    if constexpr (HasFields<Base>) {
        // A base need not lie at the beginning of the derived object. The address is never read.
        Self* self = reinterpret_cast<Self*>(uintptr_t{1} << 16);
        type.StartFrom(Base::DescribeRecord(),
                       reinterpret_cast<char*>(static_cast<Base*>(self)) - reinterpret_cast<char*>(self));
    }
}

template <class Self>
void AddOwnOperations(List<Self>& list) {
    if constexpr (requires { typename Self::OperationsOf; }) {
        if constexpr (std::is_same_v<typename Self::OperationsOf, Self>) Self::AddOperations(list);
    }
}

}  // namespace FieldParts

// Specialise for further types: struct DescribeType<DateTime> { static const Type& Get(); };
template <class T>
struct DescribeType {
    static const Type& Get() {
        using namespace FieldParts;
        if constexpr (HasFields<T>) {
            return T::DescribeRecord();
        } else if constexpr (HasEnumNames<T>) {
            return DescribeEnum(static_cast<T*>(nullptr));
        } else if constexpr (std::is_enum_v<T>) {
            static_assert(HasEnumNames<T>, "declare the enum with ENUM");
        } else if constexpr (IsVector<T>::value) {
            return MakeList<T>();
        } else if constexpr (IsMap<T>::value) {
            return MakeMap<T>();
        } else if constexpr (IsOptional<T>::value) {
            return MakeOptional<T, typename T::value_type>();
        } else if constexpr (IsShared<T>::value) {
            if constexpr (std::derived_from<typename T::element_type, Asset>) return MakeAsset<T>();
            else return MakeOptional<T, typename T::element_type>();
        } else if constexpr (IsHandle<T>::value) {
            return MakeReference<T>();
        } else if constexpr (std::is_same_v<T, Vec2> || std::is_same_v<T, Vec3> || std::is_same_v<T, Vec4> ||
                             std::is_same_v<T, Color> || std::is_same_v<T, Rect>) {
            static const FloatsType type(typeid(T), sizeof(T) / sizeof(float));
            return type;
        } else {
            constexpr Type::Kind kind = std::is_same_v<T, bool>          ? Type::Kind::Bool
                                        : std::is_same_v<T, int32_t>     ? Type::Kind::Int32
                                        : std::is_same_v<T, int64_t>     ? Type::Kind::Int64
                                        : std::is_same_v<T, float>       ? Type::Kind::Float
                                        : std::is_same_v<T, double>      ? Type::Kind::Double
                                        : std::is_same_v<T, std::string> ? Type::Kind::String
                                                                         : Type::Kind::Record;
            static_assert(kind != Type::Kind::Record, "give this type a field list: RECORD(Name, Fields...)");
            static const Type type(kind, typeid(T));
            return type;
        }
    }
};

template <class T>
const Type& TypeOf() {
    return DescribeType<T>::Get();
}
template <FieldParts::HasFields T>
const RecordType& RecordOf() {
    return T::DescribeRecord();
}

template <class E>
    requires FieldParts::HasEnumNames<E>
std::string EnumName(E value) {
    return DescribeEnum(static_cast<E*>(nullptr)).NameOf(static_cast<int64_t>(value));
}
template <class E>
    requires FieldParts::HasEnumNames<E>
std::optional<E> EnumValue(std::string_view text) {
    auto value = DescribeEnum(static_cast<E*>(nullptr)).ValueOf(text);
    return value ? std::optional<E>(static_cast<E>(*value)) : std::nullopt;
}
template <class E>
    requires FieldParts::HasEnumNames<E>
std::vector<E> EnumValues() {
    std::vector<E> values;
    for (const auto& [name, value] : DescribeEnum(static_cast<E*>(nullptr)).Values)
        values.push_back(static_cast<E>(value));
    return values;
}

}  // namespace Engine

// The preprocessor's way to do something for each name of a list, up to 256 of them.
#define ENGINE_PARENS ()
#define ENGINE_EXPAND(...) ENGINE_EXPAND4(ENGINE_EXPAND4(ENGINE_EXPAND4(ENGINE_EXPAND4(__VA_ARGS__))))
#define ENGINE_EXPAND4(...) ENGINE_EXPAND3(ENGINE_EXPAND3(ENGINE_EXPAND3(ENGINE_EXPAND3(__VA_ARGS__))))
#define ENGINE_EXPAND3(...) ENGINE_EXPAND2(ENGINE_EXPAND2(ENGINE_EXPAND2(ENGINE_EXPAND2(__VA_ARGS__))))
#define ENGINE_EXPAND2(...) ENGINE_EXPAND1(ENGINE_EXPAND1(ENGINE_EXPAND1(ENGINE_EXPAND1(__VA_ARGS__))))
#define ENGINE_EXPAND1(...) __VA_ARGS__
#define ENGINE_EACH(macro, ...) __VA_OPT__(ENGINE_EXPAND(ENGINE_EACH_NEXT(macro, __VA_ARGS__)))
#define ENGINE_EACH_NEXT(macro, first, ...) \
    macro(first) __VA_OPT__(ENGINE_EACH_AGAIN ENGINE_PARENS(macro, __VA_ARGS__))
#define ENGINE_EACH_AGAIN() ENGINE_EACH_NEXT

#define ENGINE_ADD_FIELD(name) list.template Add<&Described::name>(#name);
#define ENGINE_ADD_OPERATION(name) list.template AddOperation<&Described::name>(#name);

#define ENGINE_DESCRIBE(Name, Base, ...)                                                                    \
    static constexpr ::std::string_view SimpleName = #Name;                                                 \
    static const ::Engine::RecordType& DescribeRecord() {                                                   \
        static const ::Engine::RecordType type(typeid(Name), SimpleName, [](::Engine::RecordType& made) {   \
            [[maybe_unused]] typedef Name Described;                                                        \
            ::Engine::FieldParts::StartFrom<Name, Base>(made);                                              \
            [[maybe_unused]] ::Engine::FieldParts::List<Name> list{made};                                   \
            ENGINE_EACH(ENGINE_ADD_FIELD, __VA_ARGS__)                                                      \
            ::Engine::FieldParts::AddOwnOperations(list);                                                   \
        });                                                                                                 \
        return type;                                                                                        \
    }

// A plain record. Stands last in the struct.
#define RECORD(Name, ...) ENGINE_DESCRIBE(Name, void, __VA_ARGS__)
// A plain record that adds to another one's fields.
#define RECORD_FROM(Name, Base, ...) ENGINE_DESCRIBE(Name, Base, __VA_ARGS__)
// A class that is known at run time; Base derives from Reflected. Leaves the access public.
#define CLASS(Name, Base, ...)                                                             \
public:                                                                                    \
    ENGINE_DESCRIBE(Name, Base, __VA_ARGS__)                                               \
    const ::Engine::RecordType& GetType() const override { return DescribeRecord(); }      \
    void* Self() override { return this; }

// Beside CLASS: the operations that content may call by name.
#define OPERATIONS(Name, ...)                                              \
public:                                                                    \
    using OperationsOf = Name;                                             \
    template <class Described>                                             \
    static void AddOperations(::Engine::FieldParts::List<Described>& list) { \
        ENGINE_EACH(ENGINE_ADD_OPERATION, __VA_ARGS__)                     \
    }

#define ENUM(Name, ...)                                                                      \
    enum class Name : int { __VA_ARGS__ };                                                   \
    [[maybe_unused]] inline const ::Engine::EnumType& DescribeEnum(Name*) {                  \
        static const ::Engine::EnumType type = ::Engine::FieldParts::MakeEnum<Name>(#Name, #__VA_ARGS__); \
        return type;                                                                         \
    }
// The same inside a class.
#define ENUM_IN_CLASS(Name, ...)                                                             \
    enum class Name : int { __VA_ARGS__ };                                                   \
    [[maybe_unused]] friend const ::Engine::EnumType& DescribeEnum(Name*) {                  \
        static const ::Engine::EnumType type = ::Engine::FieldParts::MakeEnum<Name>(#Name, #__VA_ARGS__); \
        return type;                                                                         \
    }

#define ENGINE_JOIN2(a, b) a##b
#define ENGINE_JOIN(a, b) ENGINE_JOIN2(a, b)
// In a .cpp file: content and saves can name the class.
#define REGISTER_CLASS(Name)                                                                       \
    [[maybe_unused]] static const bool ENGINE_JOIN(g_registered, __COUNTER__) = [] {               \
        ::Engine::Reflected* (*create)() = nullptr;                                                \
        if constexpr (std::is_default_constructible_v<Name>)                                       \
            create = []() -> ::Engine::Reflected* { return new Name; };                            \
        ::Engine::ClassRegistry::Add(Name::DescribeRecord(), create);                              \
        return true;                                                                               \
    }()
