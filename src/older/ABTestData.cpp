#include "older/ABTestData.h"
#include "foundation/CUtilities_Text.h"
#include "foundation/CUtility.h"
#include "foundation/DebugUtils.h"
#include "loading/StorageManager.h"
#include "loading/VersionData.h"
#include "platform/assets/Assets.h"
#include "platform/core/Describe.h"
#include "services/NetworkManager.h"
#include "services/RemoteConfigController.h"
#include <nlohmann/json.hpp>

void ABTestData::LoadData() {
    DebugUtils::Log("CurrentMaster: " + ResourceName());
    QB::CUtility::Assert(UserManager::Instance().IsLoggedin(), "Trying to Intiatialize ABTestData without login");
    // keeps this table alive, because `SetInstance` may replace it below
    const auto self = Shared();
    std::shared_ptr<ABTestData> saved;
    SerializedSave::Load(ResourceName(), saved);
    if (saved) {
        SetInstance(saved);
        StorageManager::Log("LOAD ABTestData. CALLBACK: Loading from serializeSave");
    }
    if (Instance().m_strCurrentRunningTest != VersionData::Instance().m_strActiveABTests) return GetABTestData();
    m_bABTestCheckComplete = true;
    PostLoadData();
}
void ABTestData::GetABTestData() {
    std::string& active = VersionData::Instance().m_strActiveABTests;
    DebugUtils::Log("ActiveABTests: " + active);
    if (active.find("NEW_USER_TEST") != std::string::npos && !UserManager::Instance().IsNewUser()) active.clear();
    Instance().m_strCurrentRunningTest = active;
    if (!active.empty()) return; // a test is running: `LoadDataCallBack` receives the user's variant
    m_dicABTestInfo.clear();
    SaveLocally();
    PostLoadData();
}
void ABTestData::SaveLocally() const { SerializedSave::Save(ResourceName(), Instance()); }

void ABTestData::LoadDataCallBack(std::string_view answer) {
    QB::CUtility::Assert(!answer.empty(), "Malformed callback in ABTestData.LoadDataCallBack()");
    const std::string& test = Instance().m_strCurrentRunningTest;
    const CUtilities::JsonNode document = CUtilities::ParseJSON(answer);
    const auto* assigned = document.Find(test);
    if (!assigned) {
        DebugUtils::Log("Has not been assigned Variant for currentTest: \"" + test + "\" => Assigning Variant ");
        return ABTestManager::Instance().GetABTestData(VersionData::Instance().m_strActiveABTests);
    }
    m_dicABTestInfo.clear();
    if (const auto* details = assigned->Find("variantDetails"))
        for (size_t i = 0; i < details->Keys.size(); ++i) m_dicABTestInfo[details->Keys[i]] = details->Items[i].Text;
    SaveLocally();
    PostLoadData();
}
void ABTestData::LoadDataCallBack(const std::string& test, const std::string& variant, std::string_view details) {
    nlohmann::ordered_json record{{"uid", UserManager::Instance().UserName()}};
    record[test] = {{"variantName", variant}, {"variantDetails", nlohmann::ordered_json::parse(details, nullptr, false)}};
    LoadDataCallBack(record.dump());
}
std::string ABTestData::GetVariantNameFor(const std::string& variable, bool) const {
    const auto value = m_dicABTestInfo.find(variable);
    DebugUtils::Log((value == m_dicABTestInfo.end() ? "GetVariantNameFor() did not contain key => " : "GetVariantNameFor() => ") +
                    variable);
    return value == m_dicABTestInfo.end() ? variable : value->second;
}

DESCRIBE(ABTestData, m_strCurrentRunningTest, m_bABTestCheckComplete, m_dicABTestInfo)
