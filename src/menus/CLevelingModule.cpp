#include "menus/CLevelingModule.h"
#include "data/CGameSettings_Progress.h"
#include "foundation/DebugUtils.h"
#include "match/CGameModuleHandler.h"
#include "platform/assets/Assets.h"
#include "platform/core/Describe.h"

const std::vector<CXp>& CLevelingModule::Levels() const {
    static const std::vector<CXp> none;
    return m_XPData ? m_XPData->m_lstXpObjects : none;
}
void CLevelingModule::Awake() {
    CGameModuleHandler::m_LevelModule = this;
    CGameSettings::m_XpGained.Add(this, [this](int gained) {
        AddXP(gained);
        DebugUtils::Log("Checking Xp: " + std::to_string(m_iXP) + " Level: " + std::to_string(m_iLevel));
    });
    m_XPData = Load<CXpDataHolder>("Data/Levels");
    if (!m_XPData) DebugUtils::Log(" Reference of XP Data is not yet Set for : " + Object().Name);
}
void CLevelingModule::LoadGameXp() {
    m_iXP = CGameSettings::GetPlayerXp();
    SetupValues();
}
void CLevelingModule::AddXP(int amount) {
    m_iXP += amount;
    m_lstXPAdded.push_back(amount);
    CheckLevelUp();
}
int CLevelingModule::CheckLevelUp() {
    const int level = GetLevelForXP(m_iXP);
    if (level > m_iLevel) {
        m_iLevelUps += level - m_iLevel;
        m_iLevel = level;
    }
    return m_iLevelUps;
}
int CLevelingModule::GetLevelForXP(int xp) const {
    const auto& rows = Levels();
    if (rows.size() < 2) return 0;
    for (size_t i = 0; i + 1 < rows.size(); ++i)
        if (rows[i].m_iTotalXpToReachCurrentLevel <= xp && xp < rows[i + 1].m_iTotalXpToReachCurrentLevel)
            return static_cast<int>(i);
    return static_cast<int>(rows.size()) - 1;
}
int CLevelingModule::GetLevelToBeDisplayed() const {
    return Levels().empty() ? 0 : Levels().at(static_cast<size_t>(m_iLevel)).m_iLevel;
}
float CLevelingModule::GetProgressPercentage(int xp, int level) const {
    const auto& rows = Levels();
    if (rows.empty()) return 0;
    if (level + 1 >= static_cast<int>(rows.size())) return 100;
    const int from = rows[static_cast<size_t>(level)].m_iTotalXpToReachCurrentLevel;
    const int span = rows[static_cast<size_t>(level) + 1].m_iTotalXpToReachCurrentLevel - from;
    return span == 0 ? 0 : static_cast<float>(xp - from) / static_cast<float>(span) * 100;
}
const CXpLevelChange& CLevelingModule::GetChangeInValuesIfXPAdded(int amount) {
    const int level = GetLevelForXP(m_iXP + amount);
    return m_Change = {m_iLevel, level, GetProgressPercentage(), GetProgressPercentage(m_iXP + amount, level), m_iLevel < level};
}
int CLevelingModule::XpNeededForNextLevelUp() const {
    const auto& rows = Levels();
    if (m_iLevel + 1 >= static_cast<int>(rows.size())) return 0;
    return rows[static_cast<size_t>(m_iLevel) + 1].m_iTotalXpToReachCurrentLevel - m_iXP;
}
std::vector<int> CLevelingModule::GetListOfLastAddedXP(int count) const {
    if (count <= 0 || count >= static_cast<int>(m_lstXPAdded.size())) return m_lstXPAdded;
    return {m_lstXPAdded.end() - count, m_lstXPAdded.end()};
}

DESCRIBE(CXp, m_iLevel, m_iTotalXpToReachCurrentLevel, m_iAdditionalXpToSurpassCurrentLevel, m_iXpForLevel)
DESCRIBE(CXpDataHolder, m_lstXpObjects)
DESCRIBE(CLevelingModule)
