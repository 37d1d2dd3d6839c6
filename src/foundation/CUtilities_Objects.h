// Small helpers for lists, enumerations, scene objects and the device.
#pragma once
#include "foundation/DebugUtils.h"
#include "platform/core/Describe.h"

class Picture;
class ScrollView;

namespace ListExtension {
template <class T> std::vector<T>& AddElement(std::vector<T>& list, std::type_identity_t<T> item) {
    list.push_back(std::move(item));
    return list;
}
template <class T> std::vector<T>& AddElementIf(std::vector<T>& list, bool condition, std::type_identity_t<T> item) {
    if (condition) list.push_back(std::move(item));
    return list;
}
template <class T> std::vector<T>& AddElementRange(std::vector<T>& list, const std::vector<T>& items) {
    list.insert(list.end(), items.begin(), items.end());
    return list;
}
template <class T> std::vector<T>& AddElementRangeIf(std::vector<T>& list, bool condition, const std::vector<T>& items) {
    return condition ? AddElementRange(list, items) : list;
}
} // namespace ListExtension

namespace ArrayExtensions {
std::string ToStringCustom(const std::vector<std::string>& elements); // "1 :: a ,\t2 :: b ,\t3 :: c ,\n"
} // namespace ArrayExtensions

namespace CUtilities {
template <class E> E ConvertStringToEnum(std::string_view value) {
    if (const auto member = MemberNamed<E>(value)) return *member;
    throw std::invalid_argument("'" + std::string(value) + "' is no member of the enumeration");
}
std::string MemberIgnoringCase(const std::type_info& type, std::string_view name);
template <class E> E ParseEnum(std::string_view value) { return ConvertStringToEnum<E>(MemberIgnoringCase(typeid(E), value)); }

template <class T>
Ref<T> FindComponentsInChildren(const SceneObject& aObject, std::string_view a_strGOName, Search search = Search::Active) {
    for (const auto& component : aObject.InChildren<T>(search))
        if (dynamic_cast<Behaviour&>(*component).Object().Name == a_strGOName) return component;
    DebugUtils::Log("Could not find component with the name " + std::string(a_strGOName) + " in the hierarchy");
    return {};
}
void AssignTextureToImage(Picture& image, std::shared_ptr<const Texture> texture);
Ref<SceneObject> ShowSphereInSpace(std::string aSphereName, Vec3 a_position, float aScale, Colour a_colour);
void ReleaseMemory();
std::string GetUdid(); // a public name of this installation; it opens no account
} // namespace CUtilities

namespace TransformExtenstions {
Ref<SceneObject> FindInChildren(const SceneObject& go, std::string_view name);
template <class T> Ref<T> FindComponentsInChildren(const SceneObject& aGo, std::string_view a_strGoName) {
    return CUtilities::FindComponentsInChildren<T>(aGo, a_strGoName, Search::All);
}
} // namespace TransformExtenstions

namespace ExtensionMethods {
void ResetLocalTransform(SceneObject& transform);
void DestroyAllChilds(SceneObject& transform);
Vec2 GetSnapToPositionToBringChildIntoView(ScrollView& instance, SceneObject& child);
void ResetAllAnimatorTriggers(Animator& animator);
} // namespace ExtensionMethods
