/*
 * Holds the conditions of an online match: ground, time of day, overs and pitch. A caller first
 * loads the grounds, then sets the index, then selects the entry, since each step uses the result
 * of the one before. One test decides whether the setters draw a value or take the received one.
 */
#include "multiplayer/MPPitchPanel.h"

#include "data/CGameSettings_Match.h"
#include "data/CGameSettings_Online.h"
#include "flow/CGameFSM.h"
#include "foundation/DebugUtils.h"
#include "foundation/GameModes.h"
#include "platform/core/Describe.h"
#include "platform/core/Random.h"
#include "presentation/ground/GroundPlan.h"
#include "presentation/ground/Grounds.h"
#include "services/LiveDocument.h"

bool MPPitchPanel::ShouldThisDeviceChooseConditions() {
    return CGameSettings::isMultiplayerMatchWithBot || CGameFSM::S_FSM->IsMultiplayerMasterGame();
}

void MPPitchPanel::Init() {
    m_ModeSettings =
        LiveDocument::Read<std::vector<ModeSettings>>("multiplayer_mode_settings").value_or(std::vector<ModeSettings>());
}
const ModeSettings& MPPitchPanel::Settings() const {
    // used if the settings are missing, because a match without overs would never start
    static const ModeSettings shortest{{}, 2, 1, PitchType::Green};
    // Takes the first entry for the current mode with 1 to 50 overs. An entry with 0 or 51 overs
    // is passed over, and if no other fits, the match has 2 overs and 1 power play over.
    const auto found = std::ranges::find_if(m_ModeSettings, [](const ModeSettings& mode) {
        return mode.m_TeamIDMode == CGameSettings::m_CurrentTeamIdMode && mode.m_Overs > 0 && mode.m_Overs <= 50;
    });
    return found == m_ModeSettings.end() ? shortest : *found;
}
void MPPitchPanel::LoadAllowedStadiums() {
    const bool isLeague = CGameFSM::S_FSM->CurrentGameMode == CGameFSM_EGameMode::VPLMultiplayer;
    m_StadiumDataInFocus = isLeague ? m_AllowedMultiplayerVPLStadiumData : m_AllowedMultiplayerStadiumData;
    // An empty list is replaced by all grounds, each using its one scene for the toss as well.
    if (!m_StadiumDataInFocus.empty()) return;
    for (const auto& ground : Grounds::All()) m_StadiumDataInFocus.push_back({ground->Scene, ground->Scene, ground->Name});
}
void MPPitchPanel::SetRandomOrReceivedStadium(int index) {
    m_IndexOfStadiumDataSelected =
        ShouldThisDeviceChooseConditions() ? Random::Shared().Between(0, static_cast<int>(m_StadiumDataInFocus.size())) : index;
}
// Half of the matches start in the afternoon, the others at night.
void MPPitchPanel::SetRandomOrReceivedDayMode(DayMode receivedDay) {
    // The draw gives 0 to 3, and 0 and 1 mean afternoon.
    m_DayMode = !ShouldThisDeviceChooseConditions()  ? receivedDay
                : Random::Shared().Between(0, 4) < 2 ? DayMode::Afternoon
                                                     : DayMode::Night;
}
void MPPitchPanel::SelectRandomStadiumData() {
    m_SelectedStadiumData = m_StadiumDataInFocus.at(static_cast<size_t>(m_IndexOfStadiumDataSelected));
}

DESCRIBE(AllowedMultiplayerStadiumData, m_GameScene, m_TossingScene, m_StadiumLocation)
DESCRIBE(ModeSettings, m_TeamIDMode, m_Overs, m_PowerPlayOvers, m_PitchType)
DESCRIBE(MPPitchPanel, m_AllowedMultiplayerStadiumData, m_AllowedMultiplayerVPLStadiumData)
