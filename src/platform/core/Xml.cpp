#include "platform/core/Xml.h"

#include <charconv>

using Kind = TypeInfo::Kind;

// The two lookup functions are created on first use, because another source file sets them before `main`.
std::function<std::optional<Colour>(std::string_view)>& ColourLookup() {
    static std::function<std::optional<Colour>(std::string_view)> named;
    return named;
}
std::function<std::optional<float>(std::string_view)>& ThemeSizeLookup() {
    static std::function<std::optional<float>(std::string_view)> named;
    return named;
}

std::shared_ptr<XmlFile> XmlFile::Parse(std::string name, std::string text, std::string* error) {
    auto file = std::make_shared<XmlFile>();
    file->Name = std::move(name);
    file->Text = std::move(text);
    const auto result = file->Document.load_buffer(file->Text.data(), file->Text.size());
    if (result) return file;
    if (error) {
        const auto line =
            1 + std::count(file->Text.begin(), file->Text.begin() + std::min<ptrdiff_t>(result.offset, file->Text.size()), '\n');
        *error = file->Name + ":" + std::to_string(line) + ": " + result.description();
    }
    return nullptr;
}

std::string XmlFile::LocationOf(pugi::xml_node node) const {
    const auto offset = std::clamp<ptrdiff_t>(node.offset_debug(), 0, static_cast<ptrdiff_t>(Text.size()));
    return Name + ":" + std::to_string(1 + std::count(Text.begin(), Text.begin() + offset, '\n'));
}

namespace {
std::vector<std::string_view> Split(std::string_view text, std::string_view separators) {
    std::vector<std::string_view> words;
    for (size_t from = 0; (from = text.find_first_not_of(separators, from)) != std::string_view::npos;) {
        const size_t end = std::min(text.find_first_of(separators, from), text.size());
        words.push_back(text.substr(from, end - from));
        from = end;
    }
    return words;
}
std::string_view Trimmed(std::string_view text) {
    const size_t from = text.find_first_not_of(" \t\r\n");
    if (from == std::string_view::npos) return {};
    return text.substr(from, text.find_last_not_of(" \t\r\n") - from + 1);
}
std::optional<double> ParseNumber(std::string_view text) {
    text = Trimmed(text);
    if (text.starts_with('+')) text.remove_prefix(1);
    double value = 0;
    const auto [end, error] = std::from_chars(text.data(), text.data() + text.size(), value);
    return error == std::errc() && end == text.data() + text.size() ? std::optional(value) : std::nullopt;
}

// Returns the element name for one entry of a list: the list `States` has <State> elements.
std::string SingularElementName(std::string_view name) {
    if (name.starts_with("m_")) name.remove_prefix(2);
    if (name.ends_with("ies")) return std::string(name.substr(0, name.size() - 3)) + "y";
    if (name.ends_with("ches") || name.ends_with("shes") || name.ends_with("sses"))
        return std::string(name.substr(0, name.size() - 2));
    if (name.ends_with("s")) return std::string(name.substr(0, name.size() - 1));
    return std::string(name);
}

bool IsContainer(const TypeInfo& type) { return type.ValueKind == Kind::List || type.ValueKind == Kind::Map; }
bool IsSimpleValue(const TypeInfo& type) {
    return !IsContainer(type) && type.ValueKind != Kind::Record && type.ValueKind != Kind::Optional;
}

void ReadElement(const TypeInfo& type, void* value, pugi::xml_node node, XmlReadContext& context) {
    if (type.ValueKind == Kind::Optional)
        type.PutItem(value, {}, [&](void* made) { ReadElement(type.ItemType(), made, node, context); });
    else if (type.ValueKind == Kind::Record)
        ReadXmlFields({{&type, value}}, node, context);
    else if (IsContainer(type)) {
        if (type.Clear) type.Clear(value);
        size_t index = 0;
        for (const pugi::xml_node item : node.children()) {
            if (item.type() != pugi::node_element) continue;
            const char* key = item.attribute("Key").as_string(nullptr);
            if (!type.PutItem(value, key ? key : std::to_string(index),
                              [&](void* made) { ReadElement(type.ItemType(), made, item, context); }))
                context.ReportProblem(item, "this entry has no place in the list");
            ++index;
        }
        if (index == 0 && *node.text().get()) ReadXmlText(type, value, node.text().get(), node, context);
    } else
        ReadXmlText(type, value, node.text().get(), node, context);
}
} // namespace

// `ReadBool`, `ReadInteger`, `ReadNamedColour` and `ReadFloats` return false if the text has the wrong format.
static bool ReadBool(const TypeInfo& type, void* value, std::string_view word) {
    const bool isTrue = word == "true" || word == "True" || word == "1";
    if (!isTrue && word != "false" && word != "False" && word != "0") return false;
    type.SetInteger(value, isTrue);
    return true;
}
static bool ReadInteger(const TypeInfo& type, void* value, std::string_view text) {
    const auto number = ParseNumber(text);
    constexpr double beyond = 9223372036854775808.0; // 2^63, the first number that is too large for int64_t
    return number && std::trunc(*number) == *number && std::abs(*number) < beyond &&
           type.SetInteger(value, static_cast<int64_t>(*number));
}
static bool ReadNamedColour(Colour& colour, std::string_view word) {
    std::optional<Colour> named;
    if (word.starts_with('#'))
        named = ColourFromHtml(word);
    else if (ColourLookup())
        named = ColourLookup()(word);
    if (named) colour = *named;
    return named.has_value();
}
// Reads a vector or a colour: a number for each component, or a single number for all. A colour may leave out its alpha. A
// rotation is three angles in degrees.
static bool ReadFloats(const TypeInfo& type, void* value, std::string_view text) {
    const auto words = Split(text, " ,\t\r\n");
    std::vector<float> numbers;
    for (const auto word : words)
        if (const auto number = ParseNumber(word)) numbers.push_back(static_cast<float>(*number));
    if (numbers.size() != words.size() || numbers.empty()) return false;
    if (type.ValueKind == Kind::Rotation) { // files give rotations as three angles in degrees
        if (numbers.size() != 3) return false;
        *static_cast<Quat*>(value) = FromEuler({numbers[0], numbers[1], numbers[2]});
        return true;
    }
    const size_t count = type.VectorComponentLetters.size();
    const bool isWithoutAlpha = type.Id == typeid(Colour) && numbers.size() == 3;
    if (numbers.size() == 1) numbers.resize(count, numbers[0]);
    if (numbers.size() != count && !isWithoutAlpha) return false;
    std::ranges::copy(numbers, static_cast<float*>(value));
    return true;
}

void ReadXmlText(const TypeInfo& type, void* value, std::string_view text, pugi::xml_node node, XmlReadContext& context) {
    const auto expect = [&](const char* wanted, bool isRead) {
        if (!isRead) context.ReportProblem(node, std::string(wanted) + " expected, not \"" + std::string(text) + "\"");
    };
    switch (type.ValueKind) {
    case Kind::Text: *static_cast<std::string*>(value) = text; break;
    case Kind::Bool: expect("true or false", ReadBool(type, value, Trimmed(text))); break;
    case Kind::Enum:
        if (const auto member = Types::EnumValue(type.Id, Trimmed(text)))
            type.SetInteger(value, *member);
        else
            expect("a known name", ReadInteger(type, value, text));
        break;
    case Kind::Integer: expect("a whole number", ReadInteger(type, value, text)); break;
    case Kind::Float:
        if (const auto number = ParseNumber(text))
            type.SetFloat(value, *number);
        else if (const auto named = ThemeSizeLookup() ? ThemeSizeLookup()(Trimmed(text)) : std::nullopt)
            type.SetFloat(value, *named);
        else
            expect("a number", false);
        break;
    case Kind::Rotation: expect("three angles", ReadFloats(type, value, text)); break;
    case Kind::Floats:
        if (type.Id == typeid(Colour))
            expect("a colour", ReadNamedColour(*static_cast<Colour*>(value), Trimmed(text)) || ReadFloats(type, value, text));
        else
            expect("numbers", ReadFloats(type, value, text));
        break;
    case Kind::List: {
        if (type.Clear) type.Clear(value);
        const Kind item = type.ItemType().ValueKind;
        const bool isWords = item == Kind::Text || item == Kind::Reference || item == Kind::Asset;
        // semicolons separate points, as in "0 0; 10 20"
        const bool isPoints = item == Kind::Floats && text.find(';') != std::string_view::npos;
        size_t index = 0;
        for (const auto word : Split(text, isPoints ? ";" : isWords ? ",;" : " ,;\t\r\n"))
            type.PutItem(value, std::to_string(index++),
                         [&](void* made) { ReadXmlText(type.ItemType(), made, Trimmed(word), node, context); });
        break;
    }
    case Kind::Optional:
        if (IsSimpleValue(type.ItemType()))
            type.PutItem(value, {}, [&](void* made) { ReadXmlText(type.ItemType(), made, text, node, context); });
        else
            expect("an element", false);
        break;
    case Kind::Reference: context.ResolveReference(type, value, Trimmed(text), node); break;
    case Kind::Asset:
        if (!text.empty() && !type.LoadAsset(value, Trimmed(text)))
            context.ReportProblem(node, "there is no asset \"" + std::string(text) + "\"");
        break;
    case Kind::Event: context.BindAction(type, value, Trimmed(text), node); break;
    case Kind::Record:
    case Kind::Map: expect("an element", false); break;
    }
}

void ReadXmlFields(const std::vector<std::pair<const TypeInfo*, void*>>& parts, pugi::xml_node node, XmlReadContext& context,
                   const std::function<bool(std::string_view)>& isOther) {
    const auto eachField = [&](const auto& visit) {
        for (const auto& [type, owner] : parts)
            for (const ReflectedFieldInfo& field : type->Fields)
                if (visit(field, owner)) return true;
        return false;
    };
    const auto isCalled = [](const ReflectedFieldInfo& field, std::string_view name) {
        return field.Name == name || field.AlternativeNameInFiles == name;
    };

    for (const pugi::xml_attribute attribute : node.attributes()) {
        const std::string_view name = attribute.name();
        if (isOther && isOther(name)) continue;
        const bool isKnown = eachField([&](const ReflectedFieldInfo& field, void* owner) {
            if (!isCalled(field, name)) return false;
            ReadXmlText(field.Type(), field.GetFieldAddress(owner), attribute.value(), node, context);
            return true;
        });
        if (!isKnown && name != "Key")
            context.ReportProblem(node, "<" + std::string(node.name()) + "> has no field " + std::string(name));
    }

    // Lists that already have an entry from this node. The first entry replaces the default content of its list.
    std::set<const void*> begun;
    for (const pugi::xml_node child : node.children()) {
        if (child.type() != pugi::node_element) continue;
        const std::string_view name = child.name();
        if (isOther && isOther(name)) continue;
        const bool isWhole = eachField([&](const ReflectedFieldInfo& field, void* owner) {
            const TypeInfo& type = field.Type();
            // For lists and maps, the name from DESCRIBE_ELEMENT means a single entry; for other types, the whole field.
            if (field.Name != name && (field.AlternativeNameInFiles != name || IsContainer(type))) return false;
            ReadElement(type, field.GetFieldAddress(owner), child, context);
            return true;
        });
        if (isWhole) continue;
        const bool isEntry = eachField([&](const ReflectedFieldInfo& field, void* owner) {
            const TypeInfo& type = field.Type();
            if (!IsContainer(type) || (field.AlternativeNameInFiles.empty() ? SingularElementName(field.Name) != name
                                                                            : field.AlternativeNameInFiles != name))
                return false;
            void* list = field.GetFieldAddress(owner);
            if (begun.insert(list).second && type.Clear) type.Clear(list);
            const char* key = child.attribute("Key").as_string(nullptr);
            type.PutItem(list, key ? key : "0", [&](void* made) { ReadElement(type.ItemType(), made, child, context); });
            return true;
        });
        if (!isEntry) context.ReportProblem(child, "<" + std::string(node.name()) + "> has no field " + std::string(name));
    }
    for (const auto& [type, owner] : parts)
        if (type->AfterLoad) type->AfterLoad(owner);
}

bool ReadXmlAs(const TypeInfo& type, void* value, std::string_view text, std::string* error) {
    struct FirstProblemRecorder : XmlReadContext {
        std::shared_ptr<XmlFile> File;
        std::string First;
        void ReportProblem(pugi::xml_node node, const std::string& text) override {
            if (First.empty()) First = File->LocationOf(node) + ": " + text;
        }
    } context;
    context.File = XmlFile::Parse("xml", std::string(text), error);
    if (!context.File) return false;
    ReadElement(type, value, context.File->Document.document_element(), context);
    if (context.First.empty()) return true;
    if (error) *error = context.First;
    return false;
}
