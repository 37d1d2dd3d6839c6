/*
 * Reads and writes shared values through the relay service, so no value is kept in these objects.
 * The typed getters go through TryGet and the typed setters wrap their argument in a RelayValue
 * and hand it to one common Set. Target decides whose properties are meant. The room has one
 * static object, while player objects are created on first request and then reused.
 */
#include "netmatch/CustomProperties.h"

#include <deque>

#include "platform/services/Relay.h"
#include "platform/services/Service.h"

bool PunCustomProperties::TryGet(const std::string& key, RelayValue& value) const {
    const auto properties = Service<Relay>().Properties(Target);
    const auto found = properties.find(key);
    // When the key is missing, `value` keeps what it held, so callers must look at the returned
    // bool first.
    if (found != properties.end()) value = found->second;
    return found != properties.end();
}
void PunCustomProperties::Set(const std::string& key, const RelayValue& value) {
    Service<Relay>().SetProperties({{key, value}}, Target);
}
void PunCustomProperties::Set(const std::string& key, uint32_t value) {
    // Within this limit the cast to int32_t and the cast back in Get_uint give the same number.
    // 2147483648 would be stored as a negative one.
    if (value > INT32_MAX) throw std::runtime_error("Photon only supports int(s). So uint must be <= 2147483647");
    Set(key, RelayValue{static_cast<int32_t>(value)});
}
// Stored as the integer 1 or 0, which is why Get_bool reads an int32_t and takes only 1 as true.
void PunCustomProperties::Set(const std::string& key, bool value) { Set(key, RelayValue{value ? 1 : 0}); }
void PunCustomProperties::Set(const std::string& key, const std::string& value) { Set(key, RelayValue{value}); }
void PunCustomProperties::Set(const std::string& key, const RelayValues& value) { Set(key, RelayValue{value}); }

// All `Get_..` functions throw if the stored property has another type.
uint32_t PunCustomProperties::Get_uint(const std::string& key, uint32_t otherwise) const {
    RelayValue value;
    return TryGet(key, value) ? static_cast<uint32_t>(std::get<int32_t>(value.Value)) : otherwise;
}
bool PunCustomProperties::Get_bool(const std::string& key, bool otherwise) const {
    RelayValue value;
    return TryGet(key, value) ? std::get<int32_t>(value.Value) == 1 : otherwise;
}
std::optional<RelayValues> PunCustomProperties::Get_object(const std::string& key) const {
    RelayValue value;
    if (!TryGet(key, value) || value.Value.index() == 0) return {};
    return std::get<RelayValues>(value.Value);
}
std::optional<std::string> PunCustomProperties::Get_string(const std::string& key, std::optional<std::string> otherwise) const {
    RelayValue value;
    if (!TryGet(key, value)) return otherwise;
    // A stored value without content gives no string at all, even if the caller passed
    // `otherwise`. That fallback is only for a missing key.
    if (value.Value.index() == 0) return {};
    return std::get<std::string>(value.Value);
}

RoomProperties& RoomProperties::Get() {
    static RoomProperties room("");
    return room;
}
std::optional<RelayValues> RoomProperties::BallDataInput() const { return Get_object(Keys::BallDataInput); }
void RoomProperties::ShareBallDataInput(const RelayValues& values) { Set(Keys::BallDataInput, values); }
std::optional<RelayValues> RoomProperties::BallTrajectoryParams() const { return Get_object(Keys::BallTrajectoryParams); }

PlayerProperties& PlayerProperties::GetOrCreate(const std::string& player) {
    // A deque leaves references to its elements valid when emplace_back adds another, so
    // references returned earlier can be kept.
    static std::deque<PlayerProperties> m_Cached;
    if (player.empty()) throw std::runtime_error("Cannot get or create player properties for null!");
    const auto known = std::ranges::find(m_Cached, player, &PlayerProperties::Target);
    return known == m_Cached.end() ? m_Cached.emplace_back(player) : *known;
}

void PhotonUtils::AssertIsMaster() {
    if (!Service<Relay>().IsMaster())
        throw std::runtime_error("Not the master client! This is something that should only happen on the master client.");
}
