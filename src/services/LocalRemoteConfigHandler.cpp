#include "services/LocalRemoteConfigHandler.h"
#include "foundation/CUtilities_Text.h"
#include "foundation/DebugUtils.h"
#include "platform/assets/Assets.h"
#include "platform/core/Describe.h"
#include "services/PlatformServices.h"
#include <nlohmann/json.hpp>

Listeners<> LocalRemoteConfigHandler::OnRemoteConfigDataLoaded;

namespace {
using Json = nlohmann::ordered_json;
using Handler = LocalRemoteConfigHandler;

std::string ReadText(const Json& object, const char* key) {
    const auto found = object.find(key);
    return found != object.end() && found->is_string() ? found->get<std::string>() : "";
}
Handler::Parameter ReadParameter(const Json& json) {
    Handler::Parameter parameter{ReadText(json, "description"), {}, {}};
    const auto type = json.find("valueType");
    if (type != json.end() && type->is_number_integer())
        parameter.valueType = static_cast<Handler::ValueType>(std::clamp(type->get<int>(), 0, 3));
    else
        for (const auto& [name, value] : {std::pair("NUMBER", Handler::ValueType::Number),
                                          {"BOOLEAN", Handler::ValueType::Boolean},
                                          {"JSON", Handler::ValueType::Json}})
            if (CUtilities::ToUpper(ReadText(json, "valueType")) == name) parameter.valueType = value;
    const auto value = json.find("defaultValue");
    if (value == json.end() || !value->is_object()) return parameter;
    Handler::DefaultValue given;
    if (const auto text = value->find("value"); text != value->end() && !text->is_null())
        given.value = text->is_string() ? text->get<std::string>() : text->dump();
    const auto own = value->find("useInAppDefault");
    given.useInAppDefault = own != value->end() && own->is_boolean() && own->get<bool>();
    parameter.defaultValue = given;
    return parameter;
}
std::vector<Handler::NamedConfigParameter> ReadRemoteConfigParameters(const Json& parent) {
    std::vector<Handler::NamedConfigParameter> parameters;
    const auto found = parent.find("parameters");
    if (found == parent.end() || !found->is_object()) return parameters;
    for (const auto& [key, value] : found->items())
        if (value.is_object()) parameters.push_back({key, ReadParameter(value)});
    return parameters;
}
std::optional<Handler::RemoteConfigData> Parse(const std::string& text) {
    const Json json = Json::parse(text, nullptr, false);
    if (!json.is_object()) return {};
    Handler::RemoteConfigData data;
    data.HasParameters = json.contains("parameters") && json["parameters"].is_object();
    data.parameters = ReadRemoteConfigParameters(json);
    if (json.contains("parameterGroups") && json["parameterGroups"].is_object())
        for (const auto& [key, group] : json["parameterGroups"].items())
            if (group.is_object())
                data.parameterGroups.push_back({key, ReadText(group, "description"), ReadRemoteConfigParameters(group)});
    if (json.contains("version") && json["version"].is_object()) {
        const Json& version = json["version"];
        data.version = {ReadText(version, "versionNumber"),
                        ReadText(version, "updateTime"),
                        ReadText(version, "updateOrigin"),
                        ReadText(version, "updateType"),
                        {version.contains("updateUser") ? ReadText(version["updateUser"], "email") : ""}};
    }
    return data;
}
const Handler::NamedConfigParameter* FindRemoteConfigParameter(const std::vector<Handler::NamedConfigParameter>& parameters,
                                                               const std::string& key) {
    const auto found = std::ranges::find(parameters, key, &Handler::NamedConfigParameter::Key);
    return found == parameters.end() ? nullptr : &*found;
}
} // namespace

void LocalRemoteConfigHandler::Awake() {
    PlatformServices::Instance()->RegisterAllServicesInitializedCallback(this, &LocalRemoteConfigHandler::DeserializeJson);
}
int LocalRemoteConfigHandler::Register_OnRemoteConfigDataLoaded(Ref<Behaviour> owner, std::function<void()> callback) {
    return OnRemoteConfigDataLoaded.Add(owner, std::move(callback));
}
void LocalRemoteConfigHandler::Remove_OnRemoteConfigDataLoaded(int registration) {
    OnRemoteConfigDataLoaded.Remove(registration);
}

void LocalRemoteConfigHandler::DeserializeJson() {
    std::string text = PlatformServices::TitleDataText(keyRemoteConfigData);
    if (text.empty()) {
        DebugUtils::Log("Remote Data : the built-in document is used");
        const auto builtIn = localRemoteConfigFile.empty() ? nullptr : Load<std::string>(localRemoteConfigFile);
        text = builtIn ? *builtIn : "";
    } else
        DebugUtils::Log("Remote Data : the document of the title data is used");
    localData = Parse(text);
    if (!localData || !localData->HasParameters)
        DebugUtils::Error("Remote Data : failed to load the local remote config file");
    else
        DebugUtils::Log("Remote Data : Remote Config Data loaded successfully , total count :" +
                        std::to_string(localData->parameterGroups.size()) + "," + std::to_string(localData->parameters.size()));
    if (canDebug) LoadJsonDataIntoSerializedData();
    OnRemoteConfigDataLoaded();
}

const LocalRemoteConfigHandler::NamedConfigParameter* LocalRemoteConfigHandler::FindParameter(const std::string& key) const {
    if (const auto* found = FindRemoteConfigParameter(localData->parameters, key)) return found;
    for (const GroupParameter& group : localData->parameterGroups)
        if (const auto* found = FindRemoteConfigParameter(group.parameters, key)) return found;
    return nullptr;
}
std::optional<std::string> LocalRemoteConfigHandler::Find(const std::string& key) const {
    if (!localData) {
        DebugUtils::Error("Remote Data : LocalData object not Instantiated yet");
        return "";
    }
    const NamedConfigParameter* const found = FindParameter(key);
    if (!found || !found->Value.defaultValue) {
        DebugUtils::Error("local RemoteConfig : Didnt Find this parameter in our local Remote Config File, key =" + key);
        return "";
    }
    const DefaultValue& value = *found->Value.defaultValue;
    if (value.useInAppDefault) {
        DebugUtils::Log("local RemoteConfig : Default value supposed to  used, key =" + key);
        return "";
    }
    DebugUtils::Log("local RemoteConfig : We found the value in localRemoteConfig, key =" + key +
                    " value=" + value.value.value_or(""));
    return value.value;
}
void LocalRemoteConfigHandler::FindData() {
    debug_Data.reset();
    if (!localData || !localData->HasParameters) return DebugUtils::Error("Remote Data : First Load local data");
    if (const auto* found = FindParameter(debug_Key)) debug_Data = *found;
}
void LocalRemoteConfigHandler::LoadJsonDataIntoSerializedData() const {
    if (!localData) return;
    const auto print = [](const NamedConfigParameter& parameter, const std::string& before) {
        const auto& value = parameter.Value.defaultValue;
        DebugUtils::Log(before + parameter.Key + " = " + NameOf(parameter.Value.valueType) + " ," +
                        (value ? value->value.value_or("") : ""));
    };
    for (const NamedConfigParameter& parameter : localData->parameters) print(parameter, "");
    for (const GroupParameter& group : localData->parameterGroups)
        for (const NamedConfigParameter& parameter : group.parameters) print(parameter, "Remote Data : ");
}

DESCRIBE_ENUM(RemoteConfig_ValueType, String, Number, Boolean, Json)
DESCRIBE(LocalRemoteConfigHandler, localRemoteConfigFile, canDebug, debug_Key)
DESCRIBE_ACTIONS(LocalRemoteConfigHandler, DeserializeJson, FindData)
