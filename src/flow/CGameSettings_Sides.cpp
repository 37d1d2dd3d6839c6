#include "data/CGameSettings_Sides.h"
#include "data/CGameSettings_Match.h"
#include "data/CGameSettings_Online.h"
#include "flow/CGameFSM.h"
#include "foundation/ModeEnums.h"
#include "platform/storage/Storage.h"
#include "tournaments/CWorldTour.h"
#include "tournaments/Tournaments.h"

namespace {
// The preference in which the current mode saves a team's id; empty if the mode does not save the id.
const char* TeamIdKey(const char* quickMatch, const char* online) {
    if (CGameSettings::m_CurrentTeamIdMode == CGameSettings::TeamIdMode::QuickMatch) return quickMatch;
    return CGameSettings::IsMultiplayer() ? online : "";
}
constexpr const char* QuickMatchTeamKeys[] = {"UserTeamID", "OppoTeamID"};
std::string BackupKey(const char* teamKey) { return std::string(teamKey) + "BeforeChase"; } // once only for "Only Batting"
} // namespace

int CGameSettings::UserTeamID() {
    if (const char* key = TeamIdKey("UserTeamID", "MultiplayerMatchUserTeamId"); *key)
        m_UserTeamId = Preferences::Get(key, 40009);
    return m_UserTeamId;
}
int CGameSettings::QuickMatchTeamID() {
    const std::string aside = BackupKey("UserTeamID");
    const int id = Preferences::Get(Preferences::Has(aside) ? aside : "UserTeamID", 0);
    return id ? id : 40009;
}
void CGameSettings::SetUserTeamID(int teamId) {
    m_UserTeamId = teamId;
    if (const char* key = TeamIdKey("UserTeamID", "MultiplayerMatchUserTeamId"); *key) Preferences::Set(key, teamId);
}
int CGameSettings::OppoTeamID() {
    if (const char* key = TeamIdKey("OppoTeamID", "MultiplayerMatchOpponentTeamId"); *key)
        m_OpponentTeamId = Preferences::Get(key, CGameFSM::S_FSM ? CGameFSM::S_FSM->m_QMDefaultOpponentTeamId : 40011);
    return m_OpponentTeamId;
}
void CGameSettings::SetOppoTeamID(int teamId) {
    m_OpponentTeamId = teamId;
    if (const char* key = TeamIdKey("OppoTeamID", "MultiplayerMatchOpponentTeamId"); *key) Preferences::Set(key, teamId);
}
void CGameSettings::BackUpQuickMatchTeams() {
    for (const char* side : QuickMatchTeamKeys)
        if (!Preferences::Has(BackupKey(side))) Preferences::Set(BackupKey(side), Preferences::Get(side, 0));
}
void CGameSettings::RestoreQuickMatchTeams() {
    for (const char* side : QuickMatchTeamKeys) {
        if (!Preferences::Has(BackupKey(side))) continue;
        const int before = Preferences::Get(BackupKey(side), 0);
        before ? Preferences::Set(side, before) : Preferences::Delete(side);
        Preferences::Delete(BackupKey(side));
    }
}

CGameSettings::TeamsInMatch CGameSettings::TeamIdsInMatch() {
    const TeamsInMatch teams{UserTeamID(), OppoTeamID()};
    const bool isGuest = CGameFSM::S_FSM->IsMultiplayerGame() && !isUserPlayerOfMultiplayer;
    return isGuest ? TeamsInMatch{teams.Opponent, teams.User} : teams;
}
int CGameSettings::TrainedTeamID() {
    if (m_CurrentTeamIdMode == TeamIdMode::TestMatch) return UserTeamID();
    const auto* cup = Tournaments::CurrentCup();
    const auto tour = cup ? Tournaments::CurrentTour(*CGameFSM::S_FSM, *cup) : nullptr;
    return tour && tour->m_UserTeamId ? tour->m_UserTeamId : QuickMatchTeamID(); // 0 until he has chosen a team for this cup
}
