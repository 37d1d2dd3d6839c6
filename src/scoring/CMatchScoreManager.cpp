#include "scoring/CMatchScoreManager.h"

#include "bowling/CBowlingModuleHandler.h"
#include "data/BallEnums.h"
#include "data/CGameSettings_Innings.h"
#include "data/CGameSettings_Online.h"
#include "data/CQBModelPlayer.h"
#include "data/CQBModelPlayerEnums.h"
#include "flow/CGameFSM.h"
#include "match/CGameModuleHandler.h"
#include "multiplayer/MatchMakingController.h"
#include "platform/core/Describe.h"
#include "scoring/CMatchDataVO.h"
#include "scoring/CTeamDataVO.h"

CMatchScoreManager::CMatchScoreManager() : random(Random::Shared().Next()) {}
DESCRIBE(CMatchScoreManager)

Ref<CMatchScoreManager> CMatchScoreManager::GetMatchScoreManagerInstance() {
    return CGameFSM::S_FSM ? CGameFSM::S_FSM->MatchScoreManager : Ref<CMatchScoreManager>();
}
Ref<CGameModuleHandler> CMatchScoreManager::GameModuleHandler() { return CGameModuleHandler::Instance(); }
Ref<CGameFSM> CMatchScoreManager::GameFSM() { return CGameFSM::S_FSM; }

void CMatchScoreManager::OnStart() {
    CQBGameManager::OnStart();
    MatchMakingController::OnBallInputReceived = [keeper = Ref(this)](const BallDataInputsForMultiplayer& block) {
        if (keeper) keeper->OnBallDataInputReceived(block);
    };
}
void CMatchScoreManager::OnStop() {
    CQBGameManager::OnStop();
    MatchMakingController::OnBallInputReceived = nullptr;
}

// Online both devices keep the room's master in `m_UserMatchData`, so the batting team depends on who is the master.
CMatchScoreManager::Side CMatchScoreManager::GetMatchDataForMultiplayer(bool hasGameStarted,
                                                                        bool isBattingMatchDataNeeded) const {
    const bool isMaster = CGameSettings::isUserPlayerOfMultiplayer;
    const bool isFirst = hasGameStarted ? (isMaster == CGameSettings::IsPlayerBatting) == isBattingMatchDataNeeded : isMaster;
    return isFirst ? m_UserMatchData : m_OpponentMatchData;
}
CMatchScoreManager::Side CMatchScoreManager::BattingSide() const {
    if (CGameFSM::S_FSM && CGameFSM::S_FSM->IsMultiplayerGame()) return GetMatchDataForMultiplayer(true, true);
    return CGameSettings::IsPlayerBatting ? m_UserMatchData : m_OpponentMatchData;
}
CMatchScoreManager::Side CMatchScoreManager::BowlingSide() const {
    return BattingSide() == m_UserMatchData ? m_OpponentMatchData : m_UserMatchData;
}

void CMatchScoreManager::storeInningsData() {
    using enum CGameSettings_EMatchInnings;
    const auto copy = [](const Side& side) {
        const auto kept = std::make_shared<CMatchDataVO>();
        kept->SetMatchData(*side);
        return kept;
    };
    const auto innings = CGameSettings::ECurrentInning;
    const bool isDeclared = BattingSide()->isInningsDeclared;
    switch (innings) {
    case FirstInning:
    case SecondInning:
        if (innings == FirstInning) recIsFirstInningPlayerBatting = CGameSettings::IsPlayerBatting;
        (innings == FirstInning ? isFirstInningsDeclared : isSecondInningsDeclared) = isDeclared;
        rec_m_UserMatchData_1_2 = copy(m_UserMatchData);
        rec_m_OpponentMatchData_1_2 = copy(m_OpponentMatchData);
        break;
    case ThirdInning:
    case FourthInning:
        if (innings == ThirdInning) recIsThirdInningPlayerBatting = CGameSettings::IsPlayerBatting;
        if (innings == ThirdInning) isThirdInningsDeclared = isDeclared;
        rec_m_UserMatchData_3_4 = copy(m_UserMatchData);
        rec_m_OpponentMatchData_3_4 = copy(m_OpponentMatchData);
        break;
    case None: break;
    }
}
void CMatchScoreManager::ResetRecordsForThirdInnings() {
    for (Side* side : {&m_UserMatchData, &m_OpponentMatchData}) {
        const CMatchDataVO& before = **side;
        const auto now = std::make_shared<CMatchDataVO>();
        now->m_Once = before.m_Once;
        now->m_TeamId = before.m_TeamId;
        now->m_TeamFullName = before.m_TeamFullName;
        now->m_TeamName = before.m_TeamName;
        now->m_strDressName = before.m_strDressName;
        now->m_TeamOverAllStrength = before.m_TeamOverAllStrength;
        for (const auto& player : before.m_TeamData) {
            const auto line = now->m_TeamData.emplace_back(std::make_shared<CTeamDataVO>());
            line->m_ModelPlayer = player->m_ModelPlayer;
            line->m_BattingIndex = line->m_BowlingIndex = CTeamDataVO::IndexNotYetAssigned;
        }
        *side = now;
    }
    m_BallDataVO = std::make_shared<std::vector<std::shared_ptr<CBallDataVO>>>();
    m_lstOfPartnership = std::make_shared<std::vector<std::shared_ptr<CPartnership>>>();
    m_CurrentRunRate = "0";
}

int CMatchScoreManager::GetNextNormalBowler(const CMatchDataVO& matchdata, int currentBowlerID) {
    for (const auto& player : matchdata.m_TeamData)
        if (player->m_ModelPlayer->m_iID != currentBowlerID &&
            player->m_ModelPlayer->m_PlayerBowlerType != CQBModelPlayer::EBowlerType::None &&
            !CBowlingModuleHandler::TestMaxOver(*player))
            return player->m_ModelPlayer->m_iID;
    return -1;
}
int CMatchScoreManager::GetNextRandomBowler(const CMatchDataVO& matchdata, int currentBowlerID) {
    const int most = CBowlingModuleHandler::MaxOversPerBowler() * CGameSettings::m_ballsPerOver,
              left = CGameSettings::MaxBallToLoopAGame - matchdata.m_BallsBowled;
    int allowed = 0, urgent = -1; // how many balls the bowlers may still bowl; who has to bowl every second over from now on
    std::vector<int> candidates;
    for (const auto& player : matchdata.m_TeamData) {
        const auto type = player->m_ModelPlayer->PlayerType;
        if ((type != CQBModelPlayer::EPlayerType::Bowler && type != CQBModelPlayer::EPlayerType::AllRounder) ||
            CBowlingModuleHandler::TestMaxOver(*player))
            continue;
        allowed += most - player->m_BallsBowled;
        if (player->m_ModelPlayer->m_iID == currentBowlerID) continue;
        candidates.push_back(player->m_ModelPlayer->m_iID);
        if (2 * (most - player->m_BallsBowled) > left) urgent = candidates.back();
    }
    if (candidates.empty()) return GetNextNormalBowler(matchdata, currentBowlerID);
    const int picked = candidates[static_cast<size_t>(Random::Shared().Between(0, static_cast<int>(candidates.size())))];
    // If the bowlers have no over to spare, a batsman would have to bowl the last one.
    return allowed <= left && urgent != -1 ? urgent : picked;
}
int CMatchScoreManager::GetNextNotOutBatsman(const CMatchDataVO& matchdata) {
    for (const auto& player : matchdata.m_TeamData) { // a batsman who was out in a tied super over may not bat in the next one
        const int id = player->m_ModelPlayer->m_iID;
        if (player->m_bStillToBat && player->m_WicketType == EWicketType::NOT_OUT && id != matchdata.m_CurrentStrikerId &&
            id != matchdata.m_CurrentNonStrikerId)
            return id;
    }
    return -1;
}
bool CMatchScoreManager::IsBatsmanOut(const Players& a_TeamData, int a_iID) {
    return std::ranges::any_of(a_TeamData, [a_iID](const auto& player) {
        return player->m_ModelPlayer->m_iID == a_iID && player->m_WicketType != EWicketType::NOT_OUT;
    });
}
