/*
 * Builds the promotion table from JSON and hands the campaigns in it to the running program.
 * LoadData and LoadDataCallBack leave the loading to the base class and give it CreateFromJson to
 * turn a document into a table. Building from a document has a side effect, because the
 * constructor replaces the campaigns in GameProgram.
 */
#include "loading/PromotionData.h"

#include "economy/CPromotionalPopupValues.h"
#include "flow/GameProgram.h"
#include "foundation/DebugUtils.h"
#include "loading/VersionData.h"
#include "platform/assets/Assets.h"
#include "platform/core/Describe.h"

namespace {
std::shared_ptr<PromotionData> CreateFromJson(const JSON& document) { return std::make_shared<PromotionData>(document); }
} // namespace

PromotionData::PromotionData() {
    m_masterType = EMasterType::PromotionMaster;
    m_iVersion = -1;
}
PromotionData::PromotionData(const JSON& document) : PromotionData() {
    const auto values = std::make_shared<CPromotionalPopupValues>();
    values->ReadFromJSONText(document);
    // If there is no program yet, the parsed campaigns are dropped with this constructor's local
    // pointer.
    if (const auto program = GameProgram::Instance()) program->m_promotionalValues = values;
    DebugUtils::Log("m_objPromotionData.m_iVersion: " + std::to_string(m_iVersion));
}
void PromotionData::LoadData() { Load<PromotionData>(Shared(), VersionData::Instance().m_iPromotionDataVersion, CreateFromJson); }
void PromotionData::LoadDataCallBack(std::string_view a_StrData) {
    LoadCallBack<PromotionData>(a_StrData, Shared(), CreateFromJson);
}

DESCRIBE(PromotionData, m_iVersion)
