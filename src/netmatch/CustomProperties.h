// Typed access to the properties that a room and its players share through the relay.
#pragma once

// Wraps the relay's untyped key and value store in named, typed accessors. PunCustomProperties
// does the conversion for one target, and its two virtual methods, TryGet and the Set that takes a
// RelayValue, carry all the traffic. RoomProperties and PlayerProperties add the keys and the
// pairs of share and read methods. A reader has to use the type with which the key was written,
// because the getters throw on a mismatch.
struct RelayValue;

class PunCustomProperties {
public:
    explicit PunCustomProperties(std::string target) : Target(std::move(target)) {}
    virtual ~PunCustomProperties() = default;
    virtual bool TryGet(const std::string& key, RelayValue& value) const;
    virtual void Set(const std::string& key, const RelayValue& value);
    // Throws for values above 2,147,483,647, because the relay only has signed integers.
    void Set(const std::string& key, uint32_t value);
    // Text must arrive here as a std::string. A bare char pointer would pick this overload, since
    // pointer to bool is a built-in conversion and beats the one to std::string.
    void Set(const std::string& key, bool value);
    void Set(const std::string& key, const std::string& value);
    void Set(const std::string& key, const std::vector<RelayValue>& value);
    // Moves no values: later calls simply read and write the properties of the new target.
    // GetOrCreate searches by Target, so a cached player object would from then on be found under
    // the new id.
    void ChangeTarget(std::string changedTarget) { Target = std::move(changedTarget); }

    uint32_t Get_uint(const std::string& key, uint32_t otherwise) const;
    bool Get_bool(const std::string& key, bool otherwise) const;
    std::optional<std::vector<RelayValue>> Get_object(const std::string& key) const;
    std::optional<std::string> Get_string(const std::string& key, std::optional<std::string> otherwise = {}) const;

    std::string Target; // a player's id; empty for the room itself
};

class RoomProperties : public PunCustomProperties {
public:
    struct Keys {
        static constexpr const char *BallDataInput = "BallDataInput", *BallTrajectoryParams = "BallTrajectoryParams",
                                    *BallCollisionParams = "BallCollisionParams";
    };
    static RoomProperties& Get(); // properties of the room that this device is in
    using PunCustomProperties::PunCustomProperties;
    std::optional<std::vector<RelayValue>> BallDataInput() const;
    void ShareBallDataInput(const std::vector<RelayValue>& values);
    std::optional<std::vector<RelayValue>> BallTrajectoryParams() const;
    // The fallback argument covers a missing key and value_or covers a stored value without
    // content, so callers can't tell these cases apart.
    std::string BallCollisionParams() const { return Get_string(Keys::BallCollisionParams, "").value_or(""); }
    void ShareBallCollisionParams(const std::string& text) { Set(Keys::BallCollisionParams, text); }
};

class PlayerProperties : public PunCustomProperties {
public:
    struct Keys {
        static constexpr const char *UserName = "UserName", *TeamId = "team-id", *IsBatting = "is-batting",
                                    *PrefabName = "prefab-name", *BallDataInput = "BallDataInput";
    };
    static constexpr int MaxPlayers = 2;
    static PlayerProperties& GetOrCreate(const std::string& player);
    using PunCustomProperties::PunCustomProperties;
    std::optional<std::string> UserName() const { return Get_string(Keys::UserName); }
    void ShareUserName(const std::string& name) { Set(Keys::UserName, name); }
    // Gives 0 until an id has been shared, so 0 can't be told from "not shared yet".
    uint32_t TeamId() const { return Get_uint(Keys::TeamId, 0); }
    void ShareTeamId(uint32_t id) { Set(Keys::TeamId, id); }
    // False means either that this player bowls or that no role has been shared yet.
    bool IsBatting() const { return Get_bool(Keys::IsBatting, false); }
    void ShareIsBatting(bool isBatting) { Set(Keys::IsBatting, isBatting); }
    std::optional<std::string> PrefabName() const { return Get_string(Keys::PrefabName); }
    void SharePrefabName(const std::string& name) { Set(Keys::PrefabName, name); }
    // The room uses the same key text for a list of values, whereas here it holds a string. The
    // two don't clash, because each is stored under its own target.
    std::optional<std::string> BallDataInput() const { return Get_string(Keys::BallDataInput); }
    void ShareBallDataInput(const std::string& text) { Set(Keys::BallDataInput, text); }
};

struct PhotonUtils {
    static void AssertIsMaster(); // throws if this device is not the room's master
};
