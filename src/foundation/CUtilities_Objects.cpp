/*
 * Turns reflected objects into text and XML, and helps with enumerations, images, scene objects
 * and the device. The text side rests on `TypeInfo`: `FieldsList` and `WriteXmlElement` walk the
 * fields or items that a type describes and leave plain values to `ValueText`. The description has
 * to match the pointer passed with it, because addresses are cast without a check. The scene
 * helpers work directly on the objects they get; the one thing kept between calls is the sphere
 * mesh in `ShowSphereInSpace`.
 */
#include "foundation/CUtilities_Objects.h"

#include "platform/animation/Animator.h"
#include "platform/application/Application.h"
#include "platform/assets/Assets.h"
#include "platform/interface/Interface.h"
#include "platform/rendering/MeshBuilder.h"
#include "platform/storage/Storage.h"

std::string ValueText(const TypeInfo& type, const void* value) {
    if (type.ValueKind == TypeInfo::Kind::Text) return *static_cast<const std::string*>(value);
    if (type.ValueKind == TypeInfo::Kind::Enum) return Types::EnumName(type.Id, type.GetInteger(value));
    return WriteJsonAs(type, value);
}

// A value that reads `null` is left blank after the colon. `GetFieldAddress` wants a mutable
// pointer, hence the `const_cast`, but the object is only read here.
std::string ObjectExtension::FieldsList(const TypeInfo& type, const void* object) {
    std::string text = type.Name;
    for (const ReflectedFieldInfo& field : type.Fields) {
        const std::string value = ValueText(field.Type(), field.GetFieldAddress(const_cast<void*>(object)));
        text += "\n" + field.Name + ": " + (value == "null" ? "" : value);
    }
    return text;
}

namespace {
// Quotation marks are replaced as well because keys end up inside a quoted attribute.
std::string EscapeXml(std::string_view text) {
    std::string escaped;
    for (const char c : text)
        if (c == '&' || c == '<' || c == '"')
            escaped += c == '&' ? "&amp;" : c == '<' ? "&lt;" : "&quot;";
        else
            escaped += c;
    return escaped;
}
// Appends one element to `xml` and calls itself for nested values, so the elements nest as the
// types do.
void WriteXmlElement(std::string& xml, const std::string& name, const TypeInfo& type, const void* value,
                     std::string_view key = {}) {
    using Kind = TypeInfo::Kind;
    // references, assets and events have no data that could be written
    if (type.ValueKind == Kind::Reference || type.ValueKind == Kind::Asset || type.ValueKind == Kind::Event) return;
    // An optional gets no element of its own: the value it holds takes over the name and the key.
    if (type.ValueKind == Kind::Optional)
        return type.ForEachItem(value, [&](auto, const void* held) { WriteXmlElement(xml, name, type.ItemType(), held, key); });
    xml += "<" + name + (key.empty() ? "" : " Key=\"" + EscapeXml(key) + "\"") + ">";
    const auto numbers = [&](const float* all, size_t count) {
        for (size_t i = 0; i < count; ++i) xml += (i ? " " : "") + Describing::NumberToText(all[i]);
    };
    // Rotations are written as three Euler angles. They are a temporary that lives until `numbers`
    // returns, so its address must not be kept.
    if (type.ValueKind == Kind::Record)
        for (const ReflectedFieldInfo& field : type.Fields)
            WriteXmlElement(xml, field.Name, field.Type(), field.GetFieldAddress(const_cast<void*>(value)));
    else if (type.ValueKind == Kind::List || type.ValueKind == Kind::Map)
        type.ForEachItem(
            value, [&](std::string_view entry, const void* item) { WriteXmlElement(xml, "Item", type.ItemType(), item, entry); });
    else if (type.ValueKind == Kind::Rotation)
        numbers(&ToEuler(*static_cast<const Quat*>(value))[0], 3);
    else if (type.ValueKind == Kind::Floats)
        numbers(static_cast<const float*>(value), type.VectorComponentLetters.size());
    else
        xml += EscapeXml(ValueText(type, value));
    xml += "</" + name + ">";
}
} // namespace

namespace CUtilities {
// The root element is named after the type, or `Value` if the type has no name. A reference, asset
// or event as the root gives an empty text.
std::string SerializeObject(const TypeInfo& type, const void* pObject) {
    std::string xml;
    WriteXmlElement(xml, type.Name.empty() ? "Value" : type.Name, type, pObject);
    return xml;
}

// Without a match the name comes back unchanged, so that `ParseEnum` can fail with the text it was
// given.
std::string FindEnumNameIgnoringCase(const std::type_info& type, std::string_view name) {
    // `std::tolower` is undefined for negative values, which a plain `char` can have, hence the
    // casts.
    const auto isSame = [](char a, char b) {
        return std::tolower(static_cast<unsigned char>(a)) == std::tolower(static_cast<unsigned char>(b));
    };
    for (const std::string& member : Types::EnumNames(type))
        if (std::equal(member.begin(), member.end(), name.begin(), name.end(), isSame)) return member;
    return std::string(name);
}

void AssignTextureToImage(Picture& image, std::shared_ptr<const Texture> texture) {
    if (!texture) return DebugUtils::Error("Passed Texture is null");
    // The size has to be read before the next line moves `texture` away.
    const Rect whole{0, 0, static_cast<float>(texture->Width), static_cast<float>(texture->Height)};
    image.Shown = std::make_shared<Sprite>(Sprite{std::move(texture), whole});
}

Ref<SceneObject> ShowSphereInSpace(std::string aSphereName, Vec3 a_position, float aScale, Colour a_colour) {
    // Built on the first call and shared by all spheres. The radius of 0.5 makes the ball one unit
    // wide, so `aScale` is the diameter: 3 gives a sphere 3 units wide.
    static const std::shared_ptr<const Mesh> ball = [] {
        MeshBuilder builder;
        builder.Sphere(Vec3(0), 0.5f);
        return builder.Finish();
    }();
    const auto object = SceneObject::Create(std::move(aSphereName));
    object->SetPosition(a_position);
    object->SetLocalScale(Vec3(aScale));
    const auto renderer = object->Add<Renderer>();
    renderer->Shape = ball;
    // Each sphere gets its own material; with a shared one, a new colour would also repaint the
    // earlier spheres.
    const auto material = std::make_shared<Material>();
    material->Set("_Color", a_colour);
    renderer->Materials = {material};
    return object;
}

void ReleaseMemory() {
    DebugUtils::Error("GC clear Called");
    UnloadUnusedAssets();
}

// The prefix is part of the hashed text, so changing it would give each device a new identifier.
std::string GetUdid() { return Md5("device " + Device::Id()); }
std::string GetAndroidID() { return GetUdid(); }
} // namespace CUtilities

Ref<SceneObject> TransformExtenstions::FindInChildren(const SceneObject& go, std::string_view name) {
    // An inactive object ends the search for its whole branch. Otherwise the object itself is
    // compared first, then each child's branch in turn, and the first match wins.
    if (!go.IsActiveInScene()) return {};
    if (go.Name == name) return const_cast<SceneObject*>(&go);
    for (const auto& child : go.Children())
        if (const auto found = FindInChildren(*child, name)) return found;
    return {};
}

namespace ExtensionMethods {
void ResetLocalTransform(SceneObject& transform) {
    transform.SetLocalPosition(Vec3(0));
    transform.SetLocalRotation(Quat(1, 0, 0, 0));
    transform.SetLocalScale(Vec3(1));
}

void DestroyAllChilds(SceneObject& transform) {
    // Only direct children are passed to `Destroy`. The loop relies on `Children()` staying
    // unchanged while it runs.
    for (const auto& child : transform.Children()) Destroy(child);
}

Vec2 GetSnapToPositionToBringChildIntoView(ScrollView& instance, SceneObject& child) {
    // The layout has to be up to date before the child's position is read below.
    if (instance.Content) instance.Content->Relayout();
    const Vec3 window = instance.Window ? instance.Window->Object().LocalPosition() : Vec3(0);
    // The content must move against the child's offset: a window at (10, 0) and a child at (30,
    // -200) give (-40, 200).
    return -Vec2(window + child.LocalPosition());
}

void ResetAllAnimatorTriggers(Animator& animator) { animator.ResetTriggers(); }
} // namespace ExtensionMethods
