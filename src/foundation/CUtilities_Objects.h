// Helper functions for lists, enumerations, scene objects and the device
#pragma once
#include "foundation/DebugUtils.h"
#include "platform/core/Describe.h"

// The functions below take these two by reference, for which a declaration is enough.
class Picture;
class ScrollView;

// A value as text for debugging: texts unchanged, enum values by name, everything else as JSON
std::string ValueText(const TypeInfo& type, const void* value);
// Takes the description from the static type, so description and address fit together.
template <class T> std::string ValueText(const T& value) { return ValueText(TypeOf<T>(), &value); }

namespace ListExtension {
// Returns the same list, so calls can be chained. `std::type_identity_t` keeps `item` out of the
// deduction of `T`, so a string literal can be added to a list of `std::string`.
template <class T> std::vector<T>& AddElement(std::vector<T>& list, std::type_identity_t<T> item) {
    list.push_back(std::move(item));
    return list;
}
// The item is constructed by the caller even if the condition is false and it is dropped.
template <class T> std::vector<T>& AddElementIf(std::vector<T>& list, bool condition, std::type_identity_t<T> item) {
    if (condition) list.push_back(std::move(item));
    return list;
}
// `items` must not be `list` itself, because `insert` does not allow iterators into the vector
// that it changes.
template <class T> std::vector<T>& AddElementRange(std::vector<T>& list, const std::vector<T>& items) {
    list.insert(list.end(), items.begin(), items.end());
    return list;
}
template <class T> std::vector<T>& AddElementRangeIf(std::vector<T>& list, bool condition, const std::vector<T>& items) {
    return condition ? AddElementRange(list, items) : list;
}
// Copies the objects, not just the pointers, and keeps null entries in their places. The copy is
// made as a `T`, so an element of a derived class loses its derived part. An object that is in the
// list twice becomes two separate objects.
template <class T> std::vector<std::shared_ptr<T>> CloneMe(const std::vector<std::shared_ptr<T>>& list) {
    std::vector<std::shared_ptr<T>> clones;
    for (const auto& element : list) clones.push_back(element ? std::make_shared<T>(*element) : nullptr);
    return clones;
}
template <class T> std::string ToText(const std::vector<T>& list) { // such as "List:int,Count :2\n0:7\n1:9\n"
    // Each element brings its own leading line break, so an empty list of `int` gives
    // "List:int,Count :0" and one final line break.
    std::string text = "List:" + TypeNameOf(typeid(T)) + ",Count :" + std::to_string(list.size());
    for (size_t i = 0; i < list.size(); ++i) text += "\n" + std::to_string(i) + ":" + ValueText(list[i]);
    return text + "\n";
}
} // namespace ListExtension

namespace ArrayUtility {
// Works on its own copy and leaves the caller's array as it was, unlike
// `ListExtension::AddElement`, which changes the list in place.
template <class T> std::vector<T> AddItemToArray(std::vector<T> array, std::type_identity_t<T> itemToAdd) {
    array.push_back(std::move(itemToAdd));
    return array;
}
template <class T> std::string ToText(const std::vector<T>& array) { // such as "Count :2\n0:7\n1:9\t"
    std::string text = "Count :" + std::to_string(array.size()) + "\n";
    // The line breaks follow the indices 0, 3, 6 and so on. The first element therefore stands
    // alone on its line, and later lines hold three: 1 to 3, then 4 to 6.
    for (size_t i = 0; i < array.size(); ++i) text += std::to_string(i) + ":" + ValueText(array[i]) + (i % 3 == 0 ? "\n" : "\t");
    return text;
}
} // namespace ArrayUtility

namespace ArrayExtensions {
template <class T> std::string ToStringCustom(const std::vector<T>& elements) { // such as "1 :: a ,\t2 :: b ,\t3 :: c ,\n"
    std::string text;
    // Counting from 1 puts the break after the third, sixth and ninth element, so full lines hold
    // three elements from the start.
    for (size_t k = 1; k <= elements.size(); ++k)
        text += std::to_string(k) + " :: " + ValueText(elements[k - 1]) + " ," + (k % 3 == 0 ? "\n" : "\t");
    return text;
}
// Null and an empty vector both give an empty text; only null also logs a warning.
template <class T> std::string ToStringCustom(const std::vector<T>* elements) {
    if (elements) return ToStringCustom(*elements);
    DebugUtils::Warning("Null array passed");
    return {};
}
} // namespace ArrayExtensions

namespace DictionaryExtension {
// The first line names the map's type. The entries follow in the order of their keys, as
// `std::map` keeps them sorted.
template <class T> std::string ToText(const std::map<std::string, T>& dictionary) {
    std::string text = TypeNameOf(typeid(dictionary)) + "\n";
    for (const auto& [key, value] : dictionary) text += "Key = " + key + ", Value = " + ValueText(value);
    return text;
}
} // namespace DictionaryExtension

namespace EnumExtensions {
template <class E> int ToInt(E value) { return static_cast<int>(value); }
} // namespace EnumExtensions

namespace ObjectExtension {
std::string FieldsList(const TypeInfo& type, const void* object);
template <class T> std::string FieldsList(const T& object) { return FieldsList(TypeOf<T>(), &object); } // one line for each field
} // namespace ObjectExtension

namespace tAvmo::Foundation::Utils {
template <class T> void Swap(T& a, T& b) { std::swap(a, b); }
} // namespace tAvmo::Foundation::Utils

namespace CUtilities {
// `pObject` has to point to an object of exactly the described type. The template below ensures
// this by deriving both from its argument.
std::string SerializeObject(const TypeInfo& type, const void* pObject);
template <class T> std::string SerializeObject(const T& pObject) { return SerializeObject(TypeOf<T>(), &pObject); } // returns XML
// throws `std::invalid_argument` if the text does not describe a `T`
template <class T> T DeserializeObject(std::string_view pXmlizedString) {
    // `ReadXml` fills an existing object, so `T` needs a default constructor.
    T object{};
    // The reader's own description of the problem becomes the message of the exception, and the
    // partly filled object is discarded.
    if (std::string problem; !ReadXml(pXmlizedString, object, &problem)) throw std::invalid_argument(problem);
    return object;
}
// As with `AddElementRange`, `additions` must not be the list itself.
template <class T> void AddMultipleItemsToList(std::vector<T>& list, const std::vector<T>& additions) {
    list.insert(list.end(), additions.begin(), additions.end());
}
// Throws `std::invalid_argument` with the text and the enumeration's name if no member fits.
template <class E> E ConvertStringToEnum(std::string_view value) {
    if (const auto member = EnumMemberNamed<E>(value)) return *member;
    throw std::invalid_argument("'" + std::string(value) + "' is no member of the enumeration " + TypeNameOf(typeid(E)));
}
std::string FindEnumNameIgnoringCase(const std::type_info& type, std::string_view name);
// First replaces the text with the declared spelling, then converts it: for a member `Red`, "RED"
// becomes "Red". An unknown text passes through the first step unchanged and makes
// `ConvertStringToEnum` throw.
template <class E> E ParseEnum(std::string_view value) {
    return ConvertStringToEnum<E>(FindEnumNameIgnoringCase(typeid(E), value));
}

// Returns the first component in the order of `InChildren` whose object has this name, or an empty
// `Ref`. The cast goes to a reference, so a component that is no `Behaviour` throws
// `std::bad_cast` instead of being skipped.
template <class T> Ref<T> FindComponentOnNamedChild(const SceneObject& object, std::string_view name, Search search) {
    for (const auto& component : object.InChildren<T>(search))
        if (dynamic_cast<Behaviour&>(*component).Object().Name == name) return component;
    return {};
}
// Considers active objects only. A failed search is logged and returns an empty `Ref`, so callers
// have to check the result.
template <class T> Ref<T> FindComponentsInChildren(const SceneObject& aObject, std::string_view a_strGOName) {
    const auto found = FindComponentOnNamedChild<T>(aObject, a_strGOName, Search::Active);
    if (!found)
        DebugUtils::Log("Could not find component " + TypeNameOf(typeid(T)) + " with the name " + std::string(a_strGOName) +
                        " in the hierarchy");
    return found;
}
void AssignTextureToImage(Picture& image, std::shared_ptr<const Texture> texture);
Ref<SceneObject> ShowSphereInSpace(std::string aSphereName, Vec3 a_position, float aScale, Colour a_colour);
void ReleaseMemory();
std::string GetUdid(); // identifies this installation; it is public and gives no access to an account
std::string GetAndroidID();
} // namespace CUtilities

namespace TransformExtenstions {
// searches only active objects, including `go` itself
Ref<SceneObject> FindInChildren(const SceneObject& go, std::string_view name);
// searches inactive objects, too
template <class T> Ref<T> FindComponentsInChildren(const SceneObject& aGo, std::string_view a_strGoName) {
    // The function of the same name in `CUtilities` passes `Search::Active` here, so the namespace
    // decides whether inactive objects are found.
    const auto found = CUtilities::FindComponentOnNamedChild<T>(aGo, a_strGoName, Search::All);
    if (!found)
        DebugUtils::Log("FindComponentsInChildren::Could not find component in hierarchy name = " + std::string(a_strGoName));
    return found;
}
} // namespace TransformExtenstions

namespace ExtensionMethods {
void ResetLocalTransform(SceneObject& transform);
void DestroyAllChilds(SceneObject& transform);
Vec2 GetSnapToPositionToBringChildIntoView(ScrollView& instance, SceneObject& child);
void ResetAllAnimatorTriggers(Animator& animator);
} // namespace ExtensionMethods
