#include "platform/online/Messages.h"

namespace Online {
namespace {
constexpr size_t MostValues = 4096;
constexpr int Deepest = 4;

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
    std::string_view Left;
    size_t Values = 0;
    bool IsBroken = false;

    template <class T> T Take() {
        T number{};
        if (Left.size() < sizeof number) {
            IsBroken = true;
            return number;
        }
        memcpy(&number, Left.data(), sizeof number);
        Left.remove_prefix(sizeof number);
        return number;
    }
    RelayValues List(int depth) {
        RelayValues values;
        const auto count = Take<uint32_t>();
        if (IsBroken || depth > Deepest || (Values += count) > MostValues || count > Left.size()) {
            IsBroken = true;
            return values;
        }
        values.reserve(count);
        for (uint32_t i = 0; i < count && !IsBroken; ++i) values.push_back(One(depth));
        return values;
    }
    RelayValue One(int depth) {
        switch (Take<uint8_t>()) {
        case 0: return {};
        case 1: {
            const auto truth = Take<uint8_t>();
            IsBroken |= truth > 1;
            return {truth == 1};
        }
        case 2: return {Take<uint8_t>()};
        case 3: return {Take<int32_t>()};
        case 4: {
            const auto number = Take<float>();
            IsBroken |= !std::isfinite(number);
            return {number};
        }
        case 5: {
            const auto size = Take<uint32_t>();
            if (IsBroken || size > Left.size()) break;
            const std::string text(Left.substr(0, size));
            Left.remove_prefix(size);
            return {text};
        }
        case 6: return {List(depth + 1)};
        }
        IsBroken = true;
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
    if (bytes.size() > LongestMessage) return {};
    Reader reader{bytes};
    RelayValues values = reader.List(0);
    if (reader.IsBroken || !reader.Left.empty()) return {};
    return values;
}
RelayValues ListOf(const RelayProperties& properties) {
    RelayValues list;
    for (const auto& [name, value] : properties) {
        list.push_back({name});
        list.push_back(value);
    }
    return list;
}
std::optional<RelayProperties> PropertiesIn(const RelayValues& list) {
    RelayProperties properties;
    if (list.size() % 2) return {};
    for (size_t i = 0; i < list.size(); i += 2) {
        const auto* name = std::get_if<std::string>(&list[i].Value);
        if (!name || name->empty() || name->size() > 100) return {};
        properties[*name] = list[i + 1];
    }
    return properties;
}
} // namespace Online
