#include "platform/online/Messages.h"

namespace Online {
namespace {
constexpr size_t MaxValuesPerMessage = 4096;
constexpr int MaxNestingOfRelayValues = 4;

template <class T> void Put(std::string& bytes, T number) { bytes.append(reinterpret_cast<const char*>(&number), sizeof number); }
void Put(std::string& bytes, const RelayValues& values);
void Put(std::string& bytes, const std::string& text) {
    Put(bytes, static_cast<uint32_t>(text.size()));
    bytes += text;
}
void Put(std::string& bytes, std::monostate) {}
void Put(std::string& bytes, const RelayValues& values) {
    Put(bytes, static_cast<uint32_t>(values.size()));
    for (const RelayValue& value : values) {
        bytes += static_cast<char>(value.Value.index());
        std::visit([&](const auto& held) { Put(bytes, held); }, value.Value);
    }
}

struct Reader {
    std::string_view Remaining;
    size_t Values = 0;
    bool IsInputInvalid = false;

    template <class T> T Take() {
        T number{};
        if (Remaining.size() < sizeof number) {
            IsInputInvalid = true;
            return number;
        }
        memcpy(&number, Remaining.data(), sizeof number);
        Remaining.remove_prefix(sizeof number);
        return number;
    }
    RelayValues ReadList(int depth) {
        RelayValues values;
        const auto count = Take<uint32_t>();
        if (IsInputInvalid || depth > MaxNestingOfRelayValues || (Values += count) > MaxValuesPerMessage ||
            count > Remaining.size()) {
            IsInputInvalid = true;
            return values;
        }
        values.reserve(count);
        for (uint32_t i = 0; i < count && !IsInputInvalid; ++i) values.push_back(ReadValue(depth));
        return values;
    }
    RelayValue ReadValue(int depth) {
        switch (Take<uint8_t>()) {
        case 0: return {};
        case 1: {
            const auto truth = Take<uint8_t>();
            IsInputInvalid |= truth > 1;
            return {truth == 1};
        }
        case 2: return {Take<uint8_t>()};
        case 3: return {Take<int32_t>()};
        case 4: {
            const auto number = Take<float>();
            IsInputInvalid |= !std::isfinite(number);
            return {number};
        }
        case 5: {
            const auto size = Take<uint32_t>();
            if (IsInputInvalid || size > Remaining.size()) break;
            const std::string text(Remaining.substr(0, size));
            Remaining.remove_prefix(size);
            return {text};
        }
        case 6: return {ReadList(depth + 1)};
        }
        IsInputInvalid = true;
        return {};
    }
};
} // namespace

std::string ToBytes(const RelayValues& values) {
    std::string bytes;
    Put(bytes, values);
    return bytes;
}
std::optional<RelayValues> FromBytes(std::string_view bytes) {
    if (bytes.size() > MaxMessageSize) return {};
    Reader reader{bytes};
    RelayValues values = reader.ReadList(0);
    if (reader.IsInputInvalid || !reader.Remaining.empty()) return {};
    return values;
}
RelayValues ToNameValueList(const RelayProperties& properties) {
    RelayValues list;
    for (const auto& [name, value] : properties) {
        list.push_back({name});
        list.push_back(value);
    }
    return list;
}
std::optional<RelayProperties> ToProperties(const RelayValues& list) {
    RelayProperties properties;
    if (list.size() % 2 || list.size() > 2 * MaxProperties) return {};
    for (size_t i = 0; i < list.size(); i += 2) {
        const auto* name = std::get_if<std::string>(&list[i].Value);
        if (!name || name->empty() || name->size() > 100) return {};
        properties[*name] = list[i + 1];
    }
    return properties;
}
} // namespace Online
