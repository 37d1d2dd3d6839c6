/*
 * Builds the store tab table from JSON and hands the tabs to the running program. Loading goes
 * through the base class, which gets CreateFromJson to build a table. As with the promotions,
 * constructing from a document replaces what the program holds.
 */
#include "loading/StoreTabData.h"

#include "flow/GameProgram.h"
#include "foundation/DebugUtils.h"
#include "loading/CStoreUIValues.h"
#include "loading/DefaultTables.h"
#include "loading/VersionData.h"
#include "platform/assets/Assets.h"
#include "platform/core/Describe.h"

namespace {
std::shared_ptr<StoreTabData> CreateFromJson(const JSON& document) { return std::make_shared<StoreTabData>(document); }
} // namespace

StoreTabData::StoreTabData() { m_masterType = EMasterType::StoreTabData; }
StoreTabData::StoreTabData(const JSON& document) : StoreTabData() {
    // Read first, because it throws when the version is missing. The program then keeps its
    // current tabs.
    m_iVersion = ReadInteger(document, "ver");
    const auto values = std::make_shared<CStoreUIValues>();
    values->ReadFromJSONText(document);
    if (const auto program = GameProgram::Instance()) program->m_StoreUIValue = values;
    DebugUtils::Log("m_StoreUIValue.m_iVersion: " + std::to_string(m_iVersion));
}
void StoreTabData::LoadData() {
    Load<StoreTabData>(Shared(), VersionData::Instance().m_iStoreUIDataVersion, CreateFromJson);
    // Runs after Load, so the default table receives the instance that Load has left in place.
    if (const auto program = GameProgram::Instance(); program && program->m_DefaultStoreTabData)
        program->m_DefaultStoreTabData->setDefaultData(Instance());
}
void StoreTabData::LoadDataCallBack(std::string_view a_StrData) {
    LoadCallBack<StoreTabData>(a_StrData, Shared(), CreateFromJson);
}

DESCRIBE(StoreTabData, m_iVersion)
