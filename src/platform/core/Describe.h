// Type descriptions (reflection): the fields of records and components, the names of enum members, and the actions that layouts
// can call by name. JSON, XML, scenes and copies of objects use them. A type is described in the .cpp file that has the bodies of
// its functions:
//
//   DESCRIBE(QWTeamData, TeamID, ShortName, Players)       public fields; DESCRIBE(CTossState) for a type without fields
//   DESCRIBE_ENUM(EGameMode, None, QuickMatch, ...)
//   DESCRIBE_ACTIONS(CMainMenu, OnClickQuickMatch)         for buttons in layouts, events of animation clips and messages
//   DESCRIBE_ELEMENT(ShotTable, Entries, "shot")           another name for the field in files
//
// A component also has the fields and actions of its described base classes. For a record, DESCRIBE must list inherited fields.
#pragma once
#include <typeindex>

#include "platform/core/Macros.h"

struct AnimationController;
struct AudioClip;
struct Clip;
class Material;
struct Mesh;
struct Sprite;
struct Texture;

namespace Assets {
std::shared_ptr<void> Find(std::type_index type, std::string_view path, bool isKey);
}

struct TypeInfo;
struct ReflectedFieldInfo {
    std::string Name;
    const TypeInfo& (*Type)() = nullptr;
    void* (*GetFieldAddress)(void* owner) = nullptr;
    std::string AlternativeNameInFiles; // an alternative name in files, set by DESCRIBE_ELEMENT
};

using FillItem = std::function<void(void*)>;
using VisitItem = std::function<void(std::string_view key, const void* value)>;

// How the engine reads, writes and copies values of one type at run time. Functions that do not apply to the type are null.
struct TypeInfo {
    enum class Kind { Bool, Integer, Float, Text, Enum, Floats, Rotation, Record, List, Map, Optional, Reference, Asset, Event };
    Kind ValueKind = Kind::Record;
    std::string Name;
    std::type_index Id = typeid(void);

    int64_t (*GetInteger)(const void*) = nullptr; // only for numbers, bools and enums
    bool (*SetInteger)(void*, int64_t) = nullptr; // returns false if the number does not fit into the type
    double (*GetFloat)(const void*) = nullptr;
    void (*SetFloat)(void*, double) = nullptr;
    // only for vectors, colours and rotations: a letter for each component, such as "xyz"
    std::string_view VectorComponentLetters;
    void (*Copy)(void* to, const void* from) = nullptr;

    const TypeInfo& (*ItemType)() = nullptr; // type of the elements; only for lists, maps and optional values
    void (*Clear)(void*) = nullptr;
    bool (*PutItem)(void* into, std::string_view key, const FillItem& fill) = nullptr; // returns false if the key is not valid
    void (*ForEachItem)(const void* container, const VisitItem& visit) = nullptr;

    // returns false if the object has no component of the right type
    bool (*ReferToObject)(void* reference, SceneObject* target) = nullptr;
    RefTarget* (*GetTarget)(const void* reference) = nullptr;
    void (*SetTarget)(void* reference, RefTarget* target) = nullptr;

    bool (*LoadAsset)(void* asset, std::string_view path) = nullptr;

    void (*BindAction)(void* listeners, Behaviour& widget, std::string_view action) = nullptr;
    std::string (*GetBoundAction)(const void* listeners) = nullptr;

    std::vector<ReflectedFieldInfo> Fields; // only for records and components
    void (*AfterLoad)(void*) = nullptr;
    std::shared_ptr<void> (*CreateRecord)() = nullptr;

    std::unique_ptr<Behaviour> (*CreateComponent)() = nullptr; // only for component classes, which scenes create by name
    void* (*CastComponent)(Behaviour&) = nullptr;              // casts a component to this class; null if it is of another class
};

// What a widget, such as a slider, passes to the action that it calls: its new value and itself.
struct ActionArguments {
    std::variant<std::monostate, bool, int, float, std::string> Value;
    Ref<SceneObject> Widget;
};
using Action = std::function<void(Behaviour&, const ActionArguments&)>;

namespace Types {
TypeInfo& Add(TypeInfo type);
const TypeInfo& Get(std::type_index type);       // throws if the type has no description
const TypeInfo* FindType(std::string_view name); // finds a described record or component; null if none has this name
bool AddEnum(const std::type_info& type, std::string_view names, std::vector<int64_t> values);
std::string EnumName(std::type_index type, int64_t value); // returns the number as text if no member has this value
std::vector<std::string> EnumNames(std::type_index type);
std::optional<int64_t> EnumValue(std::type_index type, std::string_view name);
bool AddAction(const std::type_info& owner, std::string_view name, Action action);
bool SetFieldNameInFiles(const std::type_info& owner, std::string_view field, std::string_view element);
// Returns the component's class and its base classes, as far as they are described.
const std::vector<const TypeInfo*>& ClassesOf(Behaviour& component);
// Calls an action by name on a component; returns false if none of the component's classes has it.
bool CallAction(Behaviour& component, std::string_view action, const ActionArguments& call = {});
bool HasAction(std::string_view owner, std::string_view action);
// Calls an action such as "CMainMenu.OnClickQuickMatch" on the nearest component of that class, from the widget upwards. Returns
// false if there is none.
bool CallActionHereOrAbove(SceneObject& widget, std::string_view action, const ActionArguments& call = {});
} // namespace Types

template <class E> std::string NameOf(E member) { return Types::EnumName(typeid(E), static_cast<int64_t>(member)); }
template <class E> std::optional<E> EnumMemberNamed(std::string_view name) {
    const auto value = Types::EnumValue(typeid(E), name);
    return value ? std::optional<E>(static_cast<E>(*value)) : std::nullopt;
}

namespace Describing {
template <class T> struct IsRef : std::false_type {};
template <class T> struct IsRef<Ref<T>> : std::true_type {
    using Target = T;
};
template <class T> struct IsListeners : std::false_type {};
template <class... A> struct IsListeners<Listeners<A...>> : std::true_type {};
template <class T> struct IsSharedPointer : std::false_type {};
template <class T> struct IsSharedPointer<std::shared_ptr<T>> : std::true_type {
    using Target = T;
};
template <class T> struct IsOptional : std::false_type {};
template <class T> struct IsOptional<std::optional<T>> : std::true_type {};
template <class T>
concept IsMap = requires {
    typename T::key_type;
    typename T::mapped_type;
};
template <class T>
concept IsList = requires(T t) {
    typename T::value_type;
    t.begin();
    t.end();
} && !IsMap<T> && !std::same_as<T, std::string>;
template <class T>
concept IsFixed = IsList<T> && requires { std::tuple_size<T>::value; };
// Shared pointers to these types are assets, which files name by their path. All other shared pointers are optional records.
template <class T> inline constexpr bool IsAssetType = false;
template <> inline constexpr bool IsAssetType<Texture> = true;
template <> inline constexpr bool IsAssetType<Sprite> = true;
template <> inline constexpr bool IsAssetType<Mesh> = true;
template <> inline constexpr bool IsAssetType<Material> = true;
template <> inline constexpr bool IsAssetType<AudioClip> = true;
template <> inline constexpr bool IsAssetType<Clip> = true;
template <> inline constexpr bool IsAssetType<AnimationController> = true;

template <class K> std::optional<K> ParseKey(std::string_view text) {
    if constexpr (std::same_as<K, std::string>)
        return std::string(text);
    else if constexpr (std::is_enum_v<K>) {
        if (auto member = EnumMemberNamed<K>(text)) return member;
        const auto number = ParseKey<int>(text);
        return number ? std::optional<K>(static_cast<K>(*number)) : std::nullopt;
    } else {
        char* end = nullptr;
        const std::string copy(text);
        const double value = std::strtod(copy.c_str(), &end);
        return end == copy.c_str() || *end ? std::nullopt : std::optional<K>(static_cast<K>(value));
    }
}
std::string NumberToText(double value);
template <class K> std::string StringOrNumberToText(const K& key) {
    if constexpr (std::same_as<K, std::string>)
        return key;
    else
        return NumberToText(static_cast<double>(key));
}

template <class T> TypeInfo Make();
} // namespace Describing

template <class T> const TypeInfo& TypeOf() {
    if constexpr (std::is_class_v<T> && !Describing::IsRef<T>::value && !Describing::IsListeners<T>::value &&
                  !Describing::IsSharedPointer<T>::value && !Describing::IsOptional<T>::value && !Describing::IsMap<T> &&
                  !Describing::IsList<T> && !std::same_as<T, std::string> && !std::same_as<T, Colour> && !std::same_as<T, Rect>) {
        static const TypeInfo& type = Types::Get(typeid(T));
        return type;
    } else {
        static const TypeInfo type = Describing::Make<T>();
        return type;
    }
}
template <> const TypeInfo& TypeOf<Vec2>();
template <> const TypeInfo& TypeOf<Vec3>();
template <> const TypeInfo& TypeOf<Vec4>();
template <> const TypeInfo& TypeOf<Quat>();
template <> const TypeInfo& TypeOf<Colour>();
template <> const TypeInfo& TypeOf<Rect>();

namespace Describing {
template <class T> void DescribeNumber(TypeInfo& type) { // also used for bool and enum types
    using Kind = TypeInfo::Kind;
    type.ValueKind = std::same_as<T, bool>         ? Kind::Bool
                     : std::is_enum_v<T>           ? Kind::Enum
                     : std::is_floating_point_v<T> ? Kind::Float
                                                   : Kind::Integer;
    type.GetInteger = [](const void* value) { return static_cast<int64_t>(*static_cast<const T*>(value)); };
    type.SetInteger = [](void* value, int64_t number) {
        *static_cast<T*>(value) = static_cast<T>(number);
        return static_cast<int64_t>(*static_cast<T*>(value)) == number;
    };
    type.GetFloat = [](const void* value) { return static_cast<double>(*static_cast<const T*>(value)); };
    type.SetFloat = [](void* value, double number) { *static_cast<T*>(value) = static_cast<T>(number); };
}

template <class T> void DescribeReference(TypeInfo& type) {
    using Target = typename IsRef<T>::Target;
    type.ValueKind = TypeInfo::Kind::Reference;
    type.ReferToObject = [](void* reference, SceneObject* object) {
        if constexpr (std::same_as<Target, SceneObject>)
            *static_cast<T*>(reference) = object;
        else
            *static_cast<T*>(reference) = object ? object->Get<Target>() : T();
        return static_cast<bool>(*static_cast<T*>(reference));
    };
    type.GetTarget = [](const void* reference) -> RefTarget* {
        return dynamic_cast<RefTarget*>(static_cast<const T*>(reference)->Get());
    };
    type.SetTarget = [](void* reference, RefTarget* target) { *static_cast<T*>(reference) = T(dynamic_cast<Target*>(target)); };
}

template <class T> void DescribeEvent(TypeInfo& type) {
    type.ValueKind = TypeInfo::Kind::Event;
    type.BindAction = [](void* listeners, Behaviour& widget, std::string_view action) {
        static_cast<T*>(listeners)->Bind(widget, action);
    };
    type.GetBoundAction = [](const void* listeners) { return static_cast<const T*>(listeners)->Action; };
}

template <class T> void DescribeAsset(TypeInfo& type) {
    using Plain = std::remove_const_t<typename IsSharedPointer<T>::Target>;
    type.ValueKind = TypeInfo::Kind::Asset;
    type.LoadAsset = [](void* asset, std::string_view path) {
        *static_cast<T*>(asset) = std::static_pointer_cast<Plain>(Assets::Find(typeid(Plain), path, false));
        return *static_cast<T*>(asset) != nullptr;
    };
}

template <class T> void DescribeOptional(TypeInfo& type) { // for std::optional, and for shared pointers to records
    using Item = std::remove_const_t<std::remove_reference_t<decltype(*std::declval<T&>())>>;
    type.ValueKind = TypeInfo::Kind::Optional;
    type.ItemType = []() -> const TypeInfo& { return TypeOf<Item>(); };
    type.Clear = [](void* optional) { static_cast<T*>(optional)->reset(); };
    type.PutItem = [](void* optional, std::string_view, const FillItem& fill) {
        if constexpr (IsSharedPointer<T>::value) {
            auto made = std::make_shared<Item>();
            fill(made.get());
            *static_cast<T*>(optional) = made;
        } else {
            Item item{};
            fill(&item);
            *static_cast<T*>(optional) = std::move(item);
        }
        return true;
    };
    type.ForEachItem = [](const void* optional, const VisitItem& visit) {
        if (const auto& held = *static_cast<const T*>(optional)) visit({}, &*held);
    };
}

template <class T> void DescribeMap(TypeInfo& type) {
    type.ValueKind = TypeInfo::Kind::Map;
    type.ItemType = []() -> const TypeInfo& { return TypeOf<typename T::mapped_type>(); };
    type.Clear = [](void* map) { static_cast<T*>(map)->clear(); };
    type.PutItem = [](void* map, std::string_view text, const FillItem& fill) {
        const auto key = ParseKey<typename T::key_type>(text);
        if (!key) return false;
        typename T::mapped_type value{};
        fill(&value);
        static_cast<T*>(map)->insert_or_assign(*key, std::move(value));
        return true;
    };
    type.ForEachItem = [](const void* map, const VisitItem& visit) {
        for (const auto& [key, value] : *static_cast<const T*>(map)) visit(StringOrNumberToText(key), &value);
    };
}

template <class T> void DescribeList(TypeInfo& type) {
    using Item = typename T::value_type;
    type.ValueKind = TypeInfo::Kind::List;
    type.ItemType = []() -> const TypeInfo& { return TypeOf<Item>(); };
    type.ForEachItem = [](const void* list, const VisitItem& visit) {
        for (const auto& entry : *static_cast<const T*>(list)) {
            const Item& item = entry;
            visit({}, &item);
        }
    };
    if constexpr (IsFixed<T>) {
        type.PutItem = [](void* list, std::string_view index, const FillItem& fill) { // `index`: the position, as text
            const auto place = ParseKey<size_t>(index);
            if (!place || *place >= std::tuple_size<T>::value) return false;
            fill(&(*static_cast<T*>(list))[*place]);
            return true;
        };
    } else {
        type.Clear = [](void* list) { static_cast<T*>(list)->clear(); };
        type.PutItem = [](void* list, std::string_view, const FillItem& fill) {
            Item item{};
            fill(&item);
            static_cast<T*>(list)->insert(static_cast<T*>(list)->end(), std::move(item));
            return true;
        };
    }
}

template <class T>
concept IsAsset = IsSharedPointer<T>::value && IsAssetType<std::remove_const_t<typename T::element_type>>;

template <class T> TypeInfo Make() {
    TypeInfo type;
    type.Id = typeid(T);
    if constexpr (std::is_copy_assignable_v<T>)
        type.Copy = [](void* to, const void* from) { *static_cast<T*>(to) = *static_cast<const T*>(from); };
    if constexpr (std::is_arithmetic_v<T> || std::is_enum_v<T>)
        DescribeNumber<T>(type);
    else if constexpr (std::same_as<T, std::string>)
        type.ValueKind = TypeInfo::Kind::Text;
    else if constexpr (IsRef<T>::value)
        DescribeReference<T>(type);
    else if constexpr (IsListeners<T>::value)
        DescribeEvent<T>(type);
    else if constexpr (IsAsset<T>)
        DescribeAsset<T>(type);
    else if constexpr (IsSharedPointer<T>::value || IsOptional<T>::value)
        DescribeOptional<T>(type);
    else if constexpr (IsMap<T>)
        DescribeMap<T>(type);
    else if constexpr (IsList<T>)
        DescribeList<T>(type);
    else
        static_assert(std::is_class_v<T>, "this type cannot be described");
    return type;
}

template <class Owner, auto Member> ReflectedFieldInfo MakeField(std::string_view name) {
    using Value = std::remove_reference_t<decltype(std::declval<Owner&>().*Member)>;
    return {std::string(name), &TypeOf<Value>, [](void* owner) -> void* { return &(static_cast<Owner*>(owner)->*Member); }, {}};
}

template <class T> bool AddType(std::string_view name, std::vector<ReflectedFieldInfo> fields) {
    TypeInfo type;
    type.Name = name;
    type.Id = typeid(T);
    type.Fields = std::move(fields);
    if constexpr (std::is_copy_assignable_v<T>)
        type.Copy = [](void* to, const void* from) { *static_cast<T*>(to) = *static_cast<const T*>(from); };
    if constexpr (requires(T& record) { record.AfterLoad(); })
        type.AfterLoad = [](void* record) { static_cast<T*>(record)->AfterLoad(); };
    if constexpr (std::is_default_constructible_v<T> && !std::is_base_of_v<Behaviour, T>)
        type.CreateRecord = []() -> std::shared_ptr<void> { return std::make_shared<T>(); };
    if constexpr (std::is_base_of_v<Behaviour, T>) {
        type.CastComponent = [](Behaviour& component) -> void* { return dynamic_cast<T*>(&component); };
        if constexpr (!std::is_abstract_v<T> && std::is_default_constructible_v<T>)
            type.CreateComponent = []() -> std::unique_ptr<Behaviour> { return std::make_unique<T>(); };
    }
    Types::Add(std::move(type));
    return true;
}

template <class V> V ConvertArgument(const ActionArguments& call) {
    if constexpr (std::same_as<V, Ref<SceneObject>>)
        return call.Widget;
    else if constexpr (IsRef<V>::value)
        return call.Widget ? call.Widget->template InParents<typename IsRef<V>::Target>() : V();
    else
        return std::visit(
            [](const auto& value) -> V {
                using Given = std::decay_t<decltype(value)>;
                if constexpr (std::same_as<Given, std::monostate>)
                    return V{};
                else if constexpr (std::same_as<V, std::string>) {
                    if constexpr (std::same_as<Given, std::string>)
                        return value;
                    else
                        return NumberToText(static_cast<double>(value));
                } else if constexpr (std::same_as<Given, std::string>)
                    return ParseKey<V>(value).value_or(V{});
                else
                    return static_cast<V>(value);
            },
            call.Value);
}
template <class C, class R, class... A> Action MakeAction(R (C::*call)(A...)) {
    static_assert(sizeof...(A) <= 1, "an action takes the new value, the component at the widget, or nothing");
    return [call](Behaviour& component, const ActionArguments& given) {
        (dynamic_cast<C&>(component).*call)(ConvertArgument<std::decay_t<A>>(given)...);
    };
}
} // namespace Describing

#define DESCRIBE_FIELD(Type, Member) Describing::MakeField<Type, &Type::Member>(#Member),
#define DESCRIBE(Type, ...)                                                                                                      \
    [[maybe_unused]] static const bool PASTE(Described, __COUNTER__) =                                                           \
        Describing::AddType<Type>(#Type, {FOR_EACH(DESCRIBE_FIELD, Type __VA_OPT__(, ) __VA_ARGS__)});
#define DESCRIBE_ENUM(Type, ...)                                                                                                 \
    [[maybe_unused]] static const bool PASTE(Described, __COUNTER__) = [] {                                                      \
        using enum Type;                                                                                                         \
        std::vector<int64_t> values;                                                                                             \
        for (const Type member : {__VA_ARGS__}) values.push_back(static_cast<int64_t>(member));                                  \
        return Types::AddEnum(typeid(Type), #__VA_ARGS__, std::move(values));                                                    \
    }();
#define DESCRIBE_ACTION(Type, Member) Types::AddAction(typeid(Type), #Member, Describing::MakeAction(&Type::Member)),
#define DESCRIBE_ACTIONS(Type, ...)                                                                                              \
    [[maybe_unused]] static const bool PASTE(Described, __COUNTER__) =                                                           \
        std::initializer_list<bool>{FOR_EACH(DESCRIBE_ACTION, Type __VA_OPT__(, ) __VA_ARGS__)}.size() > 0;
#define DESCRIBE_ELEMENT(Type, Member, Element)                                                                                  \
    [[maybe_unused]] static const bool PASTE(Described, __COUNTER__) = Types::SetFieldNameInFiles(typeid(Type), #Member, Element);

// Each JSON member sets the field of exactly the same name. Unknown members are skipped, and fields without a member keep their
// values. If the text is not valid, ReadJson and ReadXml return false and leave the record unchanged.
bool ReadJsonAs(const TypeInfo& type, void* value, std::string_view text, std::string* error);
std::string WriteJsonAs(const TypeInfo& type, const void* value);
bool ReadXmlAs(const TypeInfo& type, void* value, std::string_view text, std::string* error);
// Splits a JSON array into the texts of its items. For arrays in which some items may be invalid.
std::vector<std::string> JsonItems(std::string_view array);
// Reads a JSON array item by item into the records that `next` returns. After each item, `after` gets the error message, or "" if
// there was none. Returns false if the text is not an array.
bool ReadJsonArray(const TypeInfo& type, std::string_view array, const std::function<void*()>& next,
                   const std::function<void(const std::string&)>& after);

template <class T> bool ReadJson(std::string_view text, T& record, std::string* error = nullptr) {
    T copy = record;
    if (!ReadJsonAs(TypeOf<T>(), &copy, text, error)) return false;
    record = std::move(copy);
    return true;
}
template <class T> std::string WriteJson(const T& record) { return WriteJsonAs(TypeOf<T>(), &record); }
template <class T> bool ReadXml(std::string_view text, T& record, std::string* error = nullptr) {
    T copy = record;
    if (!ReadXmlAs(TypeOf<T>(), &copy, text, error)) return false;
    record = std::move(copy);
    return true;
}
