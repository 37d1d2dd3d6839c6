#pragma once

enum class RemoteConfig_ValueType { String, Number, Boolean, Json };

// Loads the remote configuration: the document in the backend's title data, or else the one that is installed with the game.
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
    struct NamedConfigParameter {
        std::string Key;
        Parameter Value;
    };
    struct GroupParameter {
        std::string Key, description;
        std::vector<NamedConfigParameter> parameters; // in the same order as in the document
    };
    struct User {
        std::string email;
    };
    struct Version {
        std::string versionNumber, updateTime, updateOrigin, updateType;
        User updateUser;
    };
    struct RemoteConfigData {
        std::vector<NamedConfigParameter> parameters;
        std::vector<GroupParameter> parameterGroups;
        Version version;
        bool HasParameters = false;
    };

    static constexpr const char* keyRemoteConfigData = "RemoteConfigData";
    static Listeners<> OnRemoteConfigDataLoaded; // also called if the document could not be loaded
    std::string localRemoteConfigFile;           // asset with the document that is installed with the game
    std::optional<RemoteConfigData> localData;
    bool canDebug = false;
    std::string debug_Key;
    std::optional<NamedConfigParameter> debug_Data;

    static int Register_OnRemoteConfigDataLoaded(Ref<Behaviour> owner, std::function<void()> callback);
    static void Remove_OnRemoteConfigDataLoaded(int registration);
    void DeserializeJson();
    std::string GetValue(const std::string& key) const { return Find(key).value_or(""); }
    // Returns nothing for a parameter without a text, and "" if the document has no such parameter.
    std::optional<std::string> Find(const std::string& key) const;
    void FindData();
    void LoadJsonDataIntoSerializedData() const;

protected:
    void Awake() override;

private:
    const NamedConfigParameter* FindParameter(const std::string& key) const;
};
