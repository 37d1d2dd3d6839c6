#include "scoring/CMatchDataVO.h"

#include "data/CQBModelPlayer.h"
#include "data/CQBModelPlayerEnums.h"
#include "fielding/CFielder.h"
#include "fielding/CFieldingModuleHandler.h"
#include "match/CGameModuleHandler.h"
#include "platform/storage/Storage.h"
#include "scoring/CTeamDataVO.h"

std::string CMatchDataVO::NewIdempotencyKey() { return Md5(RandomBytes(16)); }
void CMatchDataVO::SetMatchData(const CMatchDataVO& data) {
    *this = CMatchDataVO(data);
    for (auto& player : m_TeamData) {
        const auto original = std::exchange(player, std::make_shared<CTeamDataVO>());
        player->setData(*original);
    }
}

std::shared_ptr<CTeamDataVO> CMatchDataVO::GetPlayerByID(int aID) const {
    const auto found = std::ranges::find_if(
        m_TeamData, [aID](const auto& player) { return player->m_ModelPlayer && player->m_ModelPlayer->m_iID == aID; });
    return found == m_TeamData.end() ? nullptr : *found;
}

void CMatchDataVO::StartBatting(int batsmanID) {
    const auto player = GetPlayerByID(batsmanID);
    if (!player) return;
    player->m_bStillToBat = false;
    player->m_WicketString = "NOT OUT";
    if (player->m_BattingIndex == CTeamDataVO::IndexNotYetAssigned) SetBattingIndex(batsmanID);
}
void CMatchDataVO::SetBattingIndex(int batsmanID) {
    for (const auto& player : m_TeamData)
        if (player->m_ModelPlayer->m_iID == batsmanID) player->m_BattingIndex = lastBattingIndex;
    ++lastBattingIndex;
}
void CMatchDataVO::SetBowlingIndex(int bowlerID) {
    for (const auto& player : m_TeamData)
        if (player->m_ModelPlayer->m_iID == bowlerID) player->m_BowlingIndex = lastBowlingIndex;
    ++lastBowlingIndex;
}

int CMatchDataVO::GetWicketKeeperId() const {
    using Type = CQBModelPlayer::EPlayerType;
    const auto first = [this](Type type, const auto& fits) {
        for (const auto& player : m_TeamData)
            if (player->m_ModelPlayer->PlayerType == type && fits(player->m_ModelPlayer->m_iID))
                return player->m_ModelPlayer->m_iID;
        return -1;
    };
    const int keeper = first(Type::WicketKeeper, [](int) { return true; });
    if (keeper != -1) return keeper;

    std::set<int> fielding;
    if (const auto hub = CGameModuleHandler::Instance())
        if (const auto module = hub->FieldingModuleHandler())
            for (const auto& fielder : module->ListOfFielder())
                if (fielder && fielder->QBPlayer()) fielding.insert(fielder->QBPlayer()->m_iID);
    return first(Type::AllRounder, [&](int id) { return !fielding.contains(id); });
}
void CMatchDataVO::SortBySquadOrder() {
    std::ranges::stable_sort(m_TeamData, {}, [](const auto& player) { return player->m_ModelPlayer->PlayerOrder; });
}

void CMatchDataVO::SetPlayerData(Ref<CQBPlayer> a_instance, bool a_bUserteam, bool isForMultiplayerBattingTeam) const {
    const auto player = a_instance->QBPlayer();
    const auto line = player ? GetPlayerByID(player->m_iID) : nullptr;
    if (!line) return;
    const CQBModelPlayer& model = *line->m_ModelPlayer;
    player->m_strPlayerName = model.m_strPlayerName;
    player->m_strPlayerDisplayName = model.m_strPlayerDisplayName;
    player->SetBodyEnums(model.PlayerModelDetail);
    player->SetPlayerAttributes(model.m_PlayerAttributes, model.m_iID, a_bUserteam, isForMultiplayerBattingTeam);
    player->SetTierData(model);
}
void CMatchDataVO::SetBatsmanData(Ref<CQBPlayer> a_instance, bool a_bUserteam) const {
    SetPlayerData(a_instance, a_bUserteam, true);
    a_instance->MakeBatsman(m_strDressName, a_instance->QBPlayer()->BattingTier(), a_bUserteam);
    ChackForAttributeOverridden(a_instance);
}
void CMatchDataVO::SetFielderData(Ref<CQBPlayer> a_instance, bool a_bUserteam) const {
    SetPlayerData(a_instance, a_bUserteam, false);
    a_instance->MakeFielderPlayer(m_strDressName, a_instance->QBPlayer()->BowlingTier(), a_bUserteam);
}
void CMatchDataVO::SetWicketkeeperData(Ref<CQBPlayer> a_instance, bool a_bUserteam) const {
    SetPlayerData(a_instance, a_bUserteam, false);
    a_instance->MakeWicketKeeper(m_strDressName, a_instance->QBPlayer()->BattingTier(), a_bUserteam);
}
