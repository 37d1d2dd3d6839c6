#include "scoring/MatchSides.h"
#include "data/CQBModelPlayer.h"
#include "data/CQBModelPlayerEnums.h"
#include "economy/PlayerCard.h"
#include "flow/CGameFSM.h"
#include "scoring/CMatchDataVO.h"
#include "scoring/CMatchScoreManager.h"
#include "scoring/CTeamDataVO.h"

std::shared_ptr<CMatchDataVO> MatchSides::Own() {
    const auto& game = *CGameFSM::S_FSM;
    const auto& score = *game.MatchScoreManager;
    return game.IsMultiplayerGame() ? score.GetMatchDataForMultiplayer(false, false) : score.m_UserMatchData;
}
std::shared_ptr<CMatchDataVO> MatchSides::Other() {
    const auto& score = *CGameFSM::S_FSM->MatchScoreManager;
    return Own() == score.m_UserMatchData ? score.m_OpponentMatchData : score.m_UserMatchData;
}

void MatchSides::ChooseWicketKeeper(const std::vector<std::shared_ptr<CTeamDataVO>>& players,
                                    const CGameSettings::PlayerCards& cards, int bowlerId) {
    using Type = CQBModelPlayer::EPlayerType;
    const auto isKeeper = [](const auto& line) { return line->m_ModelPlayer->PlayerType == Type::WicketKeeper; };
    const auto hasRoleOnCard = [&](const auto& line, Type role) {
        return cards && std::ranges::any_of(*cards, [&](const PlayerCard& card) {
                   return card.m_PlayerId == line->m_ModelPlayer->m_iID && card.m_playerType == role;
               });
    };
    auto free = players;
    std::erase_if(free, [=](const auto& line) { return line->m_ModelPlayer->m_iID == bowlerId; });
    auto found = std::ranges::find_if(free, [&](const auto& line) { return hasRoleOnCard(line, Type::WicketKeeper); });
    if (found == free.end()) found = std::ranges::find_if(free, isKeeper);
    const auto keeper = found == free.end() ? CMatchScoreManager::GetWicketKeeperFromTheList(free) : *found;
    for (const auto& line : players)
        if (line == keeper)
            line->m_ModelPlayer->PlayerType = Type::WicketKeeper;
        else if (isKeeper(line)) // if the user has replaced him as wicketkeeper, his card says that he is a batsman now
            line->m_ModelPlayer->PlayerType = hasRoleOnCard(line, Type::Batsman) ? Type::Batsman : Type::Bowler;
}
