#include <charconv>

#include "platform/application/Application.h"
#include "platform/core/ClassInfo.h"
#include "platform/core/Describe.h"
#include "platform/core/NamedEnum.h"

namespace {
struct EnumInfo {
    std::vector<std::pair<std::string, int64_t>> Members;
};
struct Registry {
    std::unordered_map<std::type_index, std::unique_ptr<TypeInfo>> TypesById;
    std::map<std::string, const TypeInfo*, std::less<>> TypesByName;
    std::unordered_map<std::type_index, EnumInfo> Enums;
    std::unordered_map<std::type_index, std::map<std::string, Action, std::less<>>> Actions;
    // caches what `ClassesOf` returns for each component class
    std::unordered_map<std::type_index, std::vector<const TypeInfo*>> ClassesByComponent;
    // element names whose type is not described yet; `Types::Add` applies them
    std::vector<std::tuple<std::type_index, std::string, std::string>> PendingElementNames;
};
Registry& GetTypeRegistry() { // created on first use, because static variables in many source files register types
    static Registry registry;
    return registry;
}

void Rename(TypeInfo& type, std::string_view field, std::string_view element) {
    for (ReflectedFieldInfo& candidate : type.Fields)
        if (candidate.Name == field) candidate.AlternativeNameInFiles = element;
}

TypeInfo MakeVectorTypeInfo(const std::type_info& id, std::string_view letters) {
    TypeInfo type;
    type.ValueKind = TypeInfo::Kind::Floats;
    type.Id = id;
    type.VectorComponentLetters = letters;
    return type;
}
template <class T> TypeInfo MakeCopyableVectorTypeInfo(std::string_view letters) {
    TypeInfo type = MakeVectorTypeInfo(typeid(T), letters);
    type.Copy = [](void* to, const void* from) { *static_cast<T*>(to) = *static_cast<const T*>(from); };
    return type;
}
} // namespace

template <> const TypeInfo& TypeOf<Vec2>() {
    static const TypeInfo type = MakeCopyableVectorTypeInfo<Vec2>("xy");
    return type;
}
template <> const TypeInfo& TypeOf<Vec3>() {
    static const TypeInfo type = MakeCopyableVectorTypeInfo<Vec3>("xyz");
    return type;
}
template <> const TypeInfo& TypeOf<Vec4>() {
    static const TypeInfo type = MakeCopyableVectorTypeInfo<Vec4>("xyzw");
    return type;
}
template <> const TypeInfo& TypeOf<Colour>() {
    static const TypeInfo type = MakeCopyableVectorTypeInfo<Colour>("rgba");
    return type;
}
template <> const TypeInfo& TypeOf<Rect>() {
    static const TypeInfo type = MakeCopyableVectorTypeInfo<Rect>("xywh");
    return type;
}
template <> const TypeInfo& TypeOf<Quat>() {
    static const TypeInfo type = [] {
        TypeInfo turn = MakeCopyableVectorTypeInfo<Quat>("xyzw");
        turn.ValueKind = TypeInfo::Kind::Rotation;
        return turn;
    }();
    return type;
}

std::string Describing::NumberToText(double value) {
    if (!std::isfinite(value)) return "0";
    char text[64];
    // The shortest text that reads back as the same float, because most numbers in records are floats and not doubles.
    const auto asFloat = static_cast<float>(value);
    const auto end = static_cast<double>(asFloat) == value && std::abs(value) < 1e15
                         ? std::to_chars(text, text + sizeof text, asFloat, std::chars_format::fixed).ptr
                         : std::to_chars(text, text + sizeof text, value).ptr;
    return {text, end};
}

namespace Types {
TypeInfo& Add(TypeInfo type) {
    Registry& all = GetTypeRegistry();
    auto kept = std::make_unique<TypeInfo>(std::move(type));
    TypeInfo& added = *kept;
    for (const auto& [owner, field, element] : all.PendingElementNames)
        if (owner == added.Id) Rename(added, field, element);
    all.TypesByName.insert_or_assign(added.Name, &added);
    all.TypesById.insert_or_assign(added.Id, std::move(kept));
    return added;
}

const TypeInfo& Get(std::type_index type) {
    const auto found = GetTypeRegistry().TypesById.find(type);
    if (found == GetTypeRegistry().TypesById.end())
        throw std::logic_error(std::string("nobody described the type ") + type.name());
    return *found->second;
}

const TypeInfo* FindType(std::string_view name) {
    const auto found = GetTypeRegistry().TypesByName.find(name);
    return found == GetTypeRegistry().TypesByName.end() ? nullptr : found->second;
}

bool AddEnumMember(const std::type_info& type, std::string_view name, int64_t value) {
    auto& members = GetTypeRegistry().Enums[type].Members;
    for (const auto& [known, taken] : members)
        if (taken == value && known != name && value >= FirstHashedValue)
            throw std::logic_error(known + " and " + std::string(name) + " have the same value: rename the newer one");
    if (std::find(members.begin(), members.end(), std::pair(std::string(name), value)) == members.end())
        members.emplace_back(name, value);
    return true;
}

bool AddEnum(const std::type_info& type, std::string_view names, std::vector<int64_t> values) {
    size_t from = 0;
    for (const int64_t value : values) {
        const size_t first = names.find_first_not_of(" \t\r\n,", from);
        const size_t end = std::min(names.find_first_of(" \t\r\n,", first), names.size());
        AddEnumMember(type, names.substr(first, end - first), value);
        from = end;
    }
    return true;
}

bool AddEnum(const std::type_info& type, std::string_view members) {
    int64_t value = 0;
    while (!members.empty()) {
        const std::string_view member = members.substr(0, members.find(','));
        members.remove_prefix(std::min(member.size() + 1, members.size()));
        const size_t first = member.find_first_not_of(' '), given = member.find('=');
        if (first == std::string_view::npos) continue;
        if (given != std::string_view::npos) value = std::strtoll(std::string(member.substr(given + 1)).c_str(), nullptr, 10);
        AddEnumMember(type, member.substr(first, member.find_first_of(" =", first) - first), value++);
    }
    return true;
}

std::string EnumName(std::type_index type, int64_t value) {
    if (const auto found = GetTypeRegistry().Enums.find(type); found != GetTypeRegistry().Enums.end())
        for (const auto& [name, member] : found->second.Members)
            if (member == value) return name;
    return std::to_string(value);
}

std::vector<std::string> EnumNames(std::type_index type) {
    std::vector<std::string> names;
    if (const auto found = GetTypeRegistry().Enums.find(type); found != GetTypeRegistry().Enums.end())
        for (const auto& [name, value] : found->second.Members) names.push_back(name);
    return names;
}

std::optional<int64_t> EnumValue(std::type_index type, std::string_view name) {
    if (const auto found = GetTypeRegistry().Enums.find(type); found != GetTypeRegistry().Enums.end())
        for (const auto& [member, value] : found->second.Members)
            if (member == name) return value;
    return {};
}

bool AddAction(const std::type_info& owner, std::string_view name, Action action) {
    GetTypeRegistry().Actions[owner].insert_or_assign(std::string(name), std::move(action));
    return true;
}

bool SetFieldNameInFiles(const std::type_info& owner, std::string_view field, std::string_view element) {
    if (const auto found = GetTypeRegistry().TypesById.find(owner); found != GetTypeRegistry().TypesById.end())
        Rename(*found->second, field, element);
    else
        GetTypeRegistry().PendingElementNames.emplace_back(owner, field, element);
    return true;
}

static void AddWithBases(const std::type_info& type, std::vector<const TypeInfo*>& found) {
    const auto known = GetTypeRegistry().TypesById.find(type);
    if (known != GetTypeRegistry().TypesById.end() && known->second->CastComponent &&
        std::ranges::find(found, known->second.get()) == found.end())
        found.push_back(known->second.get());
    if (const auto* single = dynamic_cast<const abi::__si_class_type_info*>(&type))
        AddWithBases(*single->__base_type, found);
    else if (const auto* several = dynamic_cast<const abi::__vmi_class_type_info*>(&type))
        for (unsigned i = 0; i < several->__base_count; ++i) AddWithBases(*several->__base_info[i].__base_type, found);
}
const std::vector<const TypeInfo*>& ClassesOf(Behaviour& component) {
    const auto [entry, isNew] = GetTypeRegistry().ClassesByComponent.try_emplace(typeid(component));
    if (isNew) AddWithBases(typeid(component), entry->second);
    return entry->second;
}

bool CallAction(Behaviour& component, std::string_view action, const ActionArguments& call) {
    const Registry& all = GetTypeRegistry();
    const auto tryClass = [&](std::type_index type) {
        const auto actions = all.Actions.find(type);
        if (actions == all.Actions.end()) return false;
        const auto found = actions->second.find(action);
        if (found == actions->second.end()) return false;
        found->second(component, call);
        return true;
    };
    if (tryClass(typeid(component))) return true;
    for (const TypeInfo* type : ClassesOf(component))
        if (type->Id != typeid(component) && tryClass(type->Id)) return true;
    return false;
}

bool HasAction(std::string_view owner, std::string_view action) {
    const TypeInfo* type = FindType(owner);
    if (!type) return false;
    const auto actions = GetTypeRegistry().Actions.find(type->Id);
    return actions != GetTypeRegistry().Actions.end() && actions->second.contains(action);
}

bool CallActionHereOrAbove(SceneObject& widget, std::string_view action, const ActionArguments& call) {
    const size_t dot = action.find('.');
    const std::string_view owner = dot == std::string_view::npos ? std::string_view() : action.substr(0, dot);
    const std::string_view name = dot == std::string_view::npos ? action : action.substr(dot + 1);
    const TypeInfo* type = owner.empty() ? nullptr : FindType(owner);
    if (!owner.empty() && !type) return false;
    for (Ref<SceneObject> object = &widget; object; object = object->Parent())
        for (const auto& component : object->AllComponents())
            if ((!type || (type->CastComponent && type->CastComponent(*component))) && CallAction(*component, name, call))
                return true;
    return false;
}
} // namespace Types

namespace {
void CallBound(Behaviour& widget, std::string_view action, ActionArguments call) {
    call.Widget = &widget.Object();
    try {
        if (Types::CallActionHereOrAbove(widget.Object(), action, call)) return;
    } catch (...) {
        RememberThrowingFunction(action);
        throw;
    }
    Log::Write(LogLevel::Error, "\"" + widget.Object().Name + "\" calls " + std::string(action) + ", which nothing above it has");
}
} // namespace
void CallBoundAction(Behaviour& widget, std::string_view action) { CallBound(widget, action, {}); }
void CallBoundAction(Behaviour& widget, std::string_view action, bool value) { CallBound(widget, action, {value, {}}); }
void CallBoundAction(Behaviour& widget, std::string_view action, int value) { CallBound(widget, action, {value, {}}); }
void CallBoundAction(Behaviour& widget, std::string_view action, float value) { CallBound(widget, action, {value, {}}); }
void CallBoundAction(Behaviour& widget, std::string_view action, const std::string& value) {
    CallBound(widget, action, {value, {}});
}

DESCRIBE(CurveKey, Time, Value, Slope)
DESCRIBE(Curve, Keys, Repeats)
DESCRIBE(DateTime, Seconds)
