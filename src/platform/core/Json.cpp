/*
 * Turns JSON text into C++ values and back, guided by the `TypeInfo` of each type. `Read` and
 * `Write` choose by `ValueKind` and reach themselves again through records, lists, maps and
 * optionals, down to single numbers and texts. Reading accepts several spellings of a value and
 * throws `WrongValue` for one that does not fit. `ReadJsonAs` turns that exception into false and
 * a message, `ReadJsonArray` into a message for the item concerned.
 */
#include "platform/core/Describe.h"
#include "platform/core/JsonText.h"

#include <charconv>
#include <nlohmann/json.hpp>

using Json = nlohmann::ordered_json;
using Kind = TypeInfo::Kind;

namespace {
// Thrown when the JSON is well formed but does not fit the type. It is separate from the library's
// exceptions, so that `ReadRecord` can add field names to it.
struct WrongValue : std::runtime_error {
    using std::runtime_error::runtime_error;
};
[[noreturn]] void ThrowWrongValue(const Json& json, const char* wanted) {
    throw WrongValue(std::string(wanted) + " expected, not " + json.dump().substr(0, 60));
}

double NumberFrom(const Json& json) {
    if (json.is_number()) return json.get<double>();
    if (json.is_boolean()) return json.get<bool>();
    if (json.is_string()) { // some files have numbers in quotes
        const auto& text = json.get_ref<const std::string&>();
        double value = 0;
        const auto [end, error] = std::from_chars(text.data(), text.data() + text.size(), value);
        // The whole text must be a number: "12" is accepted, "12px" and "" are not.
        if (error == std::errc() && end == text.data() + text.size()) return value;
    }
    ThrowWrongValue(json, "a number");
}

// Anything but the four spellings below goes through `NumberFrom`, so 1, "1" and true give true, 0
// gives false, and "yes" throws.
bool BoolFrom(const Json& json) {
    if (json.is_string()) {
        const auto& text = json.get_ref<const std::string&>();
        if (text == "true" || text == "True") return true;
        if (text == "false" || text == "False") return false;
    }
    return NumberFrom(json) != 0;
}

void SetInteger(const TypeInfo& type, void* value, const Json& json) {
    // Whole JSON numbers skip the detour through double, which would round large ones:
    // 9007199254740993 would become 9007199254740992.
    const bool isWhole = json.is_number_integer();
    const double number = isWhole ? 0 : NumberFrom(json);
    // 3.0 and "3" pass, 2.5 does not. The limit lies just below the largest `int64_t`, about
    // 9.22e18, so the cast below cannot overflow. Infinity and NaN fail this test too.
    if (!isWhole && (std::trunc(number) != number || std::abs(number) > 9e18)) ThrowWrongValue(json, "a whole number");
    // `SetInteger` of the type returns false if it cannot take the number.
    if (!type.SetInteger(value, isWhole ? json.get<int64_t>() : static_cast<int64_t>(number)))
        ThrowWrongValue(json, "a smaller number");
}

void Read(const TypeInfo& type, void* value, const Json& json);

void ReadEnum(const TypeInfo& type, void* value, const Json& json) { // the JSON text has either the member's name or its number
    // A string that is no member's name may still be a number in quotes, so it goes on to
    // `SetInteger`, which throws if it is not.
    const auto member = json.is_string() ? Types::EnumValue(type.Id, json.get_ref<const std::string&>()) : std::nullopt;
    if (member)
        type.SetInteger(value, *member);
    else
        SetInteger(type, value, json);
}

std::string TextFrom(const Json& json) {
    if (json.is_null()) return {};
    return json.is_string() ? json.get<std::string>() : json.dump(); // any other JSON value is stored as its JSON text
}

// Fields that the JSON lacks keep the values they had, and JSON keys without a field are ignored.
// If a field throws, those before it have already been changed and `AfterLoad` is not called.
void ReadRecord(const TypeInfo& type, void* value, const Json& json) {
    if (!json.is_object()) ThrowWrongValue(json, "an object");
    for (const ReflectedFieldInfo& field : type.Fields) {
        auto found = json.find(field.Name);
        if (found == json.end() && !field.AlternativeNameInFiles.empty()) found = json.find(field.AlternativeNameInFiles);
        if (found == json.end()) continue;
        try {
            // Each record on the way out puts its field in front, so a bad value deep inside is
            // reported with its path, such as "Size: x: a number expected, not ...".
            Read(field.Type(), field.GetFieldAddress(value), *found);
        } catch (const WrongValue& problem) { throw WrongValue(field.Name + ": " + problem.what()); }
    }
    // Runs after all fields are read. Records inside this one have had their own `AfterLoad` by
    // then.
    if (type.AfterLoad) type.AfterLoad(value);
}

void Read(const TypeInfo& type, void* value, const Json& json) {
    switch (type.ValueKind) {
    case Kind::Bool: type.SetInteger(value, BoolFrom(json)); break;
    case Kind::Integer: SetInteger(type, value, json); break;
    case Kind::Float: type.SetFloat(value, NumberFrom(json)); break;
    case Kind::Enum: ReadEnum(type, value, json); break;
    case Kind::Text: *static_cast<std::string*>(value) = TextFrom(json); break;
    case Kind::Floats:
    case Kind::Rotation: {
        if (!json.is_object()) ThrowWrongValue(json, "an object");
        auto* floats = static_cast<float*>(value);
        // The position of a letter in `VectorComponentLetters` is the position of its float in
        // memory. With the letters "xyz", {"y":2} sets only the second float and leaves the others
        // alone.
        for (size_t i = 0; i < type.VectorComponentLetters.size(); ++i)
            if (const auto found = json.find(std::string(1, type.VectorComponentLetters[i])); found != json.end())
                floats[i] = static_cast<float>(NumberFrom(*found));
        break;
    }
    case Kind::Record: ReadRecord(type, value, json); break;
    case Kind::List: {
        if (!json.is_array()) ThrowWrongValue(json, "a list");
        // Not every list type has `Clear`. Items are put in under their index as text: "0", "1"
        // and so on.
        if (type.Clear) type.Clear(value);
        size_t index = 0;
        for (const Json& item : json)
            type.PutItem(value, std::to_string(index++), [&](void* made) { Read(type.ItemType(), made, item); });
        break;
    }
    case Kind::Map:
        if (!json.is_object()) ThrowWrongValue(json, "an object");
        type.Clear(value);
        // `PutItem` returns false for a key that the map's key type cannot take. This ends the
        // reading, with the items before it already in the map.
        for (const auto& [key, item] : json.items())
            if (!type.PutItem(value, key, [&](void* made) { Read(type.ItemType(), made, item); }))
                throw WrongValue("the key \"" + key + "\" cannot be");
        break;
    // Null empties the optional; any other value is read into its one item, which needs no key.
    case Kind::Optional:
        if (json.is_null())
            type.Clear(value);
        else
            type.PutItem(value, {}, [&](void* made) { Read(type.ItemType(), made, json); });
        break;
    case Kind::Reference:
    case Kind::Asset:
    case Kind::Event: break; // only scenes and layouts can refer to objects, assets and actions
    }
}

void WriteJsonString(std::string& out, std::string_view text) {
    // Plain ASCII text is copied as it is, which spares building a JSON value. Bytes from 128 up
    // fail the test whether `char` is signed or not. In the slow path, `replace` puts a substitute
    // character for invalid UTF-8, where the default would throw.
    const bool isPlain =
        std::ranges::all_of(text, [](char letter) { return letter >= ' ' && letter < 127 && letter != '"' && letter != '\\'; });
    if (!isPlain) {
        out += Json(text).dump(-1, ' ', false, Json::error_handler_t::replace);
        return;
    }
    out += '"';
    out += text;
    out += '"';
}

void Write(const TypeInfo& type, const void* value, std::string& out);

void WriteRecord(const TypeInfo& type, const void* value, std::string& out) {
    out += '{';
    bool isFirst = true;
    for (const ReflectedFieldInfo& field : type.Fields) {
        const TypeInfo& inner = field.Type();
        // This must come before the comma is written: if the first field is a reference, the next
        // one still counts as first and the text stays valid.
        if (inner.ValueKind == Kind::Reference || inner.ValueKind == Kind::Asset || inner.ValueKind == Kind::Event) continue;
        if (!std::exchange(isFirst, false)) out += ',';
        out += '"';
        // these names are C++ identifiers, so they need no escaping
        out += field.AlternativeNameInFiles.empty() ? field.Name : field.AlternativeNameInFiles;
        out += "\":";
        Write(inner, field.GetFieldAddress(const_cast<void*>(value)), out);
    }
    out += '}';
}

void WriteItemsAsJson(const TypeInfo& type, const void* value, std::string& out) {
    const bool isMap = type.ValueKind == Kind::Map;
    out += isMap ? '{' : '[';
    bool isFirst = true;
    type.ForEachItem(value, [&](std::string_view key, const void* item) {
        if (!std::exchange(isFirst, false)) out += ',';
        if (isMap) {
            WriteJsonString(out, key);
            out += ':';
        }
        Write(type.ItemType(), item, out);
    });
    out += isMap ? '}' : ']';
}

void Write(const TypeInfo& type, const void* value, std::string& out) {
    switch (type.ValueKind) {
    case Kind::Bool: out += type.GetInteger(value) ? "true" : "false"; break;
    case Kind::Integer:
    case Kind::Enum: out += std::to_string(type.GetInteger(value)); break;
    case Kind::Float: out += Describing::NumberToText(type.GetFloat(value)); break;
    case Kind::Text: WriteJsonString(out, *static_cast<const std::string*>(value)); break;
    case Kind::Floats:
    case Kind::Rotation:
        for (size_t i = 0; i < type.VectorComponentLetters.size(); ++i) {
            // The first letter opens the object and later ones add a comma: {"x":1,"y":2}.
            out += i ? ",\"" : "{\"";
            out += type.VectorComponentLetters[i];
            out += "\":" + Describing::NumberToText(static_cast<const float*>(value)[i]);
        }
        out += '}';
        break;
    case Kind::Record: WriteRecord(type, value, out); break;
    case Kind::List:
    case Kind::Map: WriteItemsAsJson(type, value, out); break;
    // An optional calls back only if it holds a value, so `isHeld` tells whether null must be
    // written instead.
    case Kind::Optional: {
        bool isHeld = false;
        type.ForEachItem(value, [&](std::string_view, const void* held) {
            isHeld = true;
            Write(type.ItemType(), held, out);
        });
        if (!isHeld) out += "null";
        break;
    }
    case Kind::Reference:
    case Kind::Asset:
    // `WriteRecord` leaves such fields out, so this serves items of lists, maps and optionals,
    // where something must stand in the item's place.
    case Kind::Event: out += "null"; break;
    }
}
} // namespace

// Text that cannot be parsed leaves `value` untouched, because parsing ends before `Read` begins.
// A `WrongValue` from `Read` may leave it partly filled. `error` may be null.
bool ReadJsonAs(const TypeInfo& type, void* value, std::string_view text, std::string* error) {
    try {
        if (IsJsonTooComplex(text)) throw WrongValue("it is nested too deeply");
        Read(type, value, Json::parse(text));
        return true;
    } catch (const WrongValue& problem) {
        if (error) *error = problem.what();
    } catch (const Json::exception& problem) {
        if (error) *error = problem.what();
    }
    return false;
}

void AppendJsonAs(const TypeInfo& type, const void* value, std::string& text) { Write(type, value, text); }

std::string WriteJsonAs(const TypeInfo& type, const void* value) {
    std::string out;
    Write(type, value, out);
    return out;
}

// Returns each item as JSON text of its own: [1,{"a":2}] gives "1" and "{"a":2}". Text that is too
// deep, malformed or not an array gives an empty list.
std::vector<std::string> JsonItems(std::string_view array) {
    std::vector<std::string> items;
    const Json json = IsJsonTooComplex(array) ? Json() : Json::parse(array, nullptr, false);
    if (json.is_array())
        for (const Json& item : json) items.push_back(item.dump(-1, ' ', false, Json::error_handler_t::replace));
    return items;
}

// For each item, `next` supplies the address to fill and `after` gets the error, or an empty text
// if there was none. A bad item does not stop those after it, so true means only that the text was
// an array. Otherwise neither function is called.
bool ReadJsonArray(const TypeInfo& type, std::string_view array, const std::function<void*()>& next,
                   const std::function<void(const std::string&)>& after) {
    const Json json = IsJsonTooComplex(array) ? Json() : Json::parse(array, nullptr, false);
    if (!json.is_array()) return false;
    for (const Json& item : json) {
        std::string wrong;
        try {
            Read(type, next(), item);
        } catch (const WrongValue& problem) { wrong = problem.what(); }
        after(wrong);
    }
    return true;
}
