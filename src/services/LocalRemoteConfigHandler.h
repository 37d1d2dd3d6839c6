#pragma once

enum class RemoteConfig_ValueType { String, Number, Boolean, Json };

// Holds the remote-configuration document: from the backend's title data, or else the one that comes with the game.
class LocalRemoteConfigHandler : public Behaviour {
public:
    using ValueType = RemoteConfig_ValueType;
    struct DefaultValue {
        std::optional<std::string> value;
        bool useInAppDefault = false;
    };
    struct Parameter {
        std::string description;
        std::optional<DefaultValue> defaultValue;
        ValueType valueType = ValueType::String;
    };
    struct NamedParameter {
        std::string Key;
        Parameter Value;
    };
    struct GroupParameter {
        std::string Key, description;
        std::vector<NamedParameter> parameters; // in the document's order
    };
    struct User {
        std::string email;
    };
    struct Version {
        std::string versionNumber, updateTime, updateOrigin, updateType;
        User updateUser;
    };
    struct RemoteConfigData {
        std::vector<NamedParameter> parameters;
        std::vector<GroupParameter> parameterGroups;
        Version version;
        bool HasParameters = false;
    };

    static constexpr const char* keyRemoteConfigData = "RemoteConfigData";
    static Listeners<> OnRemoteConfigDataLoaded; // after a failed load too
    std::string localRemoteConfigFile;           // the built-in document's asset
    std::optional<RemoteConfigData> localData;
    bool canDebug = false;
    std::string debug_Key;
    std::optional<NamedParameter> debug_Data;

    static int Register_OnRemoteConfigDataLoaded(Ref<Behaviour> owner, std::function<void()> callback);
    static void Remove_OnRemoteConfigDataLoaded(int registration);
    void DeserializeJson(); // loads the document
    std::string GetValue(const std::string& key) const { return Find(key).value_or(""); }
    std::optional<std::string> Find(const std::string& key) const; // nothing where the value itself is missing
    void FindData();
    void LoadJsonDataIntoSerializedData() const; // writes every parameter to the log

protected:
    void Awake() override;

private:
    const NamedParameter* Look(const std::string& key) const;
};
