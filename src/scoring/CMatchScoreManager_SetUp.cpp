// Sets up both teams of a match, from the databases of teams and players.
#include "bowling/CBowlingData.h"
#include "data/CGameSettings_Cards.h"
#include "data/CGameSettings_Innings.h"
#include "data/CGameSettings_Match.h"
#include "data/CGameSettings_Sides.h"
#include "data/CPlayerModel.h"
#include "data/CPlayerModelEnums.h"
#include "data/CQBModelPlayer.h"
#include "data/CQBModelPlayerEnums.h"
#include "data/CQBPlayerManagement.h"
#include "data/CQBTeam.h"
#include "data/CQBTeamManagement.h"
#include "data/PlayerProgress.h"
#include "data/ResettableVariables.h"
#include "economy/PlayerCard.h"
#include "flow/CGameFSM.h"
#include "foundation/DebugUtils.h"
#include "foundation/GameModes.h"
#include "match/CGameModuleHandler.h"
#include "presentation/figure/Kits.h"
#include "scoring/CMatchData.h"
#include "scoring/CMatchDataVO.h"
#include "scoring/CMatchScoreManager.h"
#include "scoring/CTeamDataVO.h"
#include "scoring/MatchSides.h"
#include "tournaments/TournamentEnums.h"

namespace {
using Type = CQBModelPlayer::EPlayerType;
using Bowling = CQBModelPlayer::EBowlerType;
constexpr size_t TeamSize = 11;

std::shared_ptr<CQBModelPlayer> FindPlayerInDatabase(int id) {
    if (const auto& players = CGameFSM::S_FSM->PlayerData)
        for (const auto& player : players->ListOfPlayers())
            if (player->m_iID == id) return player;
    DebugUtils::Error("The player " + std::to_string(id) + " is unknown and does not play");
    return nullptr;
}

// Selects the eleven players of a team: first those that the team's player cards put into the eleven, in the order of the cards,
// then others of the squad until the team is complete.
class TeamSelection {
public:
    explicit TeamSelection(CMatchDataVO& side) : Side(side) {}
    void Add(const CGameSettings::PlayerCards& cards, const CQBTeam* team) {
        if (cards)
            for (const PlayerCard& card : *cards)
                if (Seen.insert(card.m_PlayerId).second && card.m_IsInPlaying11) Add(card.m_PlayerId, card.m_PlayerOrder);
        Seen.clear();
        for (const auto& player : Side.m_TeamData) Seen.insert(player->m_ModelPlayer->m_iID);
        if (team)
            for (const int id : team->Players())
                if (Seen.insert(id).second) Add(id, {});
        MatchSides::ChooseWicketKeeper(Side.m_TeamData, cards);
    }

private:
    void Add(int id, std::optional<int> order) {
        const auto known = Side.m_TeamData.size() < TeamSize ? FindPlayerInDatabase(id) : nullptr;
        if (!known) return;
        const auto player = std::make_shared<CQBModelPlayer>(*known);
        if (order) player->PlayerOrder = *order;
        const auto line = std::make_shared<CTeamDataVO>();
        line->m_ModelPlayer = player;
        line->m_BattingIndex = line->m_BowlingIndex = CTeamDataVO::IndexNotYetAssigned;
        Side.m_TeamData.push_back(line);
    }
    CMatchDataVO& Side;
    std::set<int> Seen;
};
// Gives each player a type of bowling, because a user may choose anyone to bowl.
void GiveEveryoneBowlingType(CMatchDataVO& side) {
    for (const auto& player : side.m_TeamData) {
        CQBModelPlayer& model = *player->m_ModelPlayer;
        if (model.m_PlayerBowlerType == Bowling::None)
            model.m_PlayerBowlerType = model.PlayerModelDetail->BowlingHand == CPlayerModel::EPlayerHandness::Left
                                           ? Bowling::Medium_LH
                                           : Bowling::Medium_RH;
    }
}
} // namespace

void CMatchScoreManager::ResetRecords() {
    ResettableVariables::ResetForNextMatch();
    m_BallDataVO = std::make_shared<std::vector<std::shared_ptr<CBallDataVO>>>();
    m_UserMatchData = std::make_shared<CMatchDataVO>();
    m_OpponentMatchData = std::make_shared<CMatchDataVO>();
    // the same key for both, because a resumed match may swap the two records
    m_OpponentMatchData->m_Once = m_UserMatchData->m_Once;
    m_lstOfPartnership = std::make_shared<std::vector<std::shared_ptr<CPartnership>>>();
    CMatchData::UserMatchTotals().Restore();
}
void CMatchScoreManager::InitialiseTeams() {
    ResetRecords();
    StartTeamSetUp([this] {
        AssignTierDataForPlayers();
        setTeamStrengthData();
        SetQuickMatchPlayerData();
    });
}
void CMatchScoreManager::InitialiseTeamsForTournament() {
    ResetRecords();
    StartTeamSetUp([this] {
        AssignTierDataForPlayers();
        setTeamStrengthData();
        SetTournamentPlayerData();
    });
}

void CMatchScoreManager::StartTeamSetUp(std::function<void()> done) {
    Stop(std::exchange(TeamSetUpRoutine, {}));
    TeamSetUpRoutine = Run(SetUpTeams(std::move(done)));
}
Routine CMatchScoreManager::SetUpTeams(std::function<void()> done) {
    const Side userSide = m_UserMatchData, opponentSide = m_OpponentMatchData;
    CMatchDataVO &user = *userSide, &opponent = *opponentSide;
    const auto& machine = *CGameFSM::S_FSM;
    const auto userTeam = CQBTeamManagement::FindTeam(machine.UserTeamID());
    user.m_TeamId = machine.UserTeamID();
    if (userTeam) {
        const std::string& name = userTeam->TeamName();
        if (!name.empty()) {
            user.m_TeamFullName = name;
            user.m_strDressName =
                machine.CurrentGameMode == CGameFSM::EGameMode::WorldTour ? "user1" : userTeam->AssetExtension();
        }
        const std::string& shortName = userTeam->ScroeBoardName();
        user.m_TeamName = shortName.empty() && machine.IsMultiplayerGame() ? user.m_TeamFullName : shortName;
    }
    user.m_bIsBatting = CGameSettings::IsPlayerBatting;
    user.m_BallsBowled = 0;
    user.m_TeamData.clear();
    TeamSelection(user).Add(co_await CGameSettings::GetPlayerCardsFromServer(CGameSettings::UserTeamID()), userTeam.get());
    for (const auto& player : user.m_TeamData)
        player->m_ModelPlayer->m_PlayerAttributes = PlayerProgress::Attributes(*player->m_ModelPlayer);
    GiveEveryoneBowlingType(user);
    if (user.m_TeamData.size() == TeamSize && OnPlayerCardsSelected) OnPlayerCardsSelected(user.m_TeamData, user.m_TeamId);

    const auto opponentTeam = CQBTeamManagement::FindTeam(machine.OppositionTeamID());
    opponent.m_TeamId = machine.OppositionTeamID();
    if (opponentTeam) {
        opponent.m_TeamFullName = opponentTeam->TeamName();
        opponent.m_TeamName = opponentTeam->ScroeBoardName();
        opponent.m_strDressName = ChooseKitAgainst(opponentTeam->AssetExtension(), user.m_strDressName);
    }
    opponent.m_bIsBatting = !CGameSettings::IsPlayerBatting;
    opponent.m_BallsBowled = 0;
    opponent.m_TeamData.clear();
    TeamSelection(opponent).Add(co_await CGameSettings::GetPlayerCardsFromServer(opponent.m_TeamId), opponentTeam.get());
    if (machine.IsMultiplayerOnlineGame()) GiveEveryoneBowlingType(opponent);
    if (done) done();
}

std::shared_ptr<CTeamDataVO> CMatchScoreManager::GetWicketKeeperFromTheList(const Players& a_TeamData) {
    const auto worst = [&](bool onlyBatsmen) { // a team without a wicketkeeper can best spare the batsman who bowls worst
        std::shared_ptr<CTeamDataVO> found;
        for (const auto& player : a_TeamData)
            if ((!onlyBatsmen || player->m_ModelPlayer->PlayerType == Type::Batsman) &&
                (!found || player->m_ModelPlayer->CurrentBowlingLevel() < found->m_ModelPlayer->CurrentBowlingLevel()))
                found = player;
        return found;
    };
    const auto batsman = worst(true);
    return batsman ? batsman : worst(false);
}

void CMatchScoreManager::AssignTierDataForPlayers() {
    const bool isOnline = CGameFSM::S_FSM->IsMultiplayerGame();
    const auto assign = [](const Side& side, bool withId, bool isUserTeam, bool isOnlineBattingTeam) {
        for (const auto& player : side->m_TeamData) {
            CQBModelPlayer& model = *player->m_ModelPlayer;
            model.SetPlayerAttributes(CPlayerAttributes(model.m_PlayerAttributes), withId ? model.m_iID : 0, isUserTeam,
                                      isOnlineBattingTeam);
        }
    };
    assign(isOnline ? BattingSide() : m_UserMatchData, true, true, isOnline);
    assign(isOnline ? BowlingSide() : m_OpponentMatchData, isOnline, isOnline, false);
}

void CMatchScoreManager::setTeamStrengthData() {
    const auto strength = [](const Side& side) {
        int sum = 0;
        for (const auto& player : side->m_TeamData)
            sum += static_cast<int>(player->m_ModelPlayer->m_PlayerAttributes.overallScore);
        return sum;
    };
    CGameSettings::totalTeamStrength = strength(m_UserMatchData);
    CGameSettings::OpptotalTeamStrength = strength(m_OpponentMatchData);
    CGameSettings::m_MyTeamStrengthBeforeBoost = CGameSettings::totalTeamStrength;
}
void CMatchScoreManager::SetQuickMatchPlayerData() {
    float sum = 0;
    for (const auto& player : m_OpponentMatchData->m_TeamData) sum += player->m_ModelPlayer->m_PlayerAttributes.overallScore;
    m_OpponentMatchData->m_TeamOverAllStrength = static_cast<int>(Round(sum / TeamSize));
}
