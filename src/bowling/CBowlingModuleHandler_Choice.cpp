// Choice of the bowler for the next over.
#include "bowling/CBowlingAI.h"
#include "bowling/CBowlingModuleHandler.h"
#include "data/CGameSettings_Cards.h"
#include "data/CGameSettings_Features.h"
#include "data/CGameSettings_Innings.h"
#include "data/CGameSettings_Match.h"
#include "data/CGameSettings_Sides.h"
#include "data/CQBModelPlayer.h"
#include "data/CQBModelPlayerEnums.h"
#include "economy/PlayerCard.h"
#include "flow/CGameFSM.h"
#include "foundation/DebugUtils.h"
#include "foundation/ModeInfo.h"
#include "match/AIControl.h"
#include "match/CInGameStateEnums.h"
#include "match/COverCompleteIndicatorState.h"
#include "match/Overs.h"
#include "modes/SuperOverManager.h"
#include "platform/assets/Assets.h"
#include "platform/core/Describe.h"
#include "scoring/CMatchDataVO.h"
#include "scoring/CMatchScoreManager.h"
#include "scoring/CTeamDataVO.h"

int CBowlingModuleHandler::MaxOversPerBowler() {
    if (CurrentMode().IsTestMatch) return Overs::PerInnings();
    static const std::map<int, int> shares{{5, 1}, {10, 3}, {15, 3}, {20, 4}, {50, 10}, {90, 90}};
    const auto share = shares.find(Overs::PerInnings());
    return share == shares.end() ? 1 : share->second;
}
bool CBowlingModuleHandler::TestMaxOver(const CTeamDataVO& player) {
    return player.m_BallsBowled >= MaxOversPerBowler() * Overs::BallsPerOver();
}
bool CBowlingModuleHandler::SuperOverRulesCheck(const Players& side, const CTeamDataVO& player) {
    // a player may bowl only one over in a series of super overs
    const auto series = CGameFSM::S_FSM->GetCurrentSuperOverManager();
    if (!series) return true;
    for (size_t i = 0; i < side.size(); ++i)
        if (side[i]->m_ModelPlayer->m_iID == player.m_ModelPlayer->m_iID &&
            std::ranges::count(series->m_Team2BowledList, static_cast<int>(i)))
            return false;
    return true;
}
bool CBowlingModuleHandler::IsValidBowlerSelected(const CTeamDataVO& player, const CMatchDataVO& side) {
    return player.m_ModelPlayer->PlayerType != CQBModelPlayer::EPlayerType::WicketKeeper && !TestMaxOver(player) &&
           player.m_ModelPlayer->m_iID != side.m_CurrentBowlerId;
}
void CBowlingModuleHandler::SortTeamByBowlingData(CMatchDataVO& side) {
    std::ranges::stable_sort(side.m_TeamData, std::greater(), [](const std::shared_ptr<CTeamDataVO>& member) {
        const auto& player = *member->m_ModelPlayer;
        const auto& skill = player.m_PlayerAttributes.m_Bowling;
        return CGameSettings::m_UsePredefinedPlayerOrder ? static_cast<int>(player.PlayerOrder)
                                                         : skill.Swing + skill.Accuracy + skill.Speed;
    });
}

// A test match's innings may last until every bowler has bowled the maximum: then the one with the fewest balls continues.
static int LeastUsedOtherBowlerId(const CMatchDataVO& side) {
    const CTeamDataVO* rested = nullptr;
    for (const auto& member : side.m_TeamData)
        if (member->m_ModelPlayer->m_PlayerBowlerType != CQBModelPlayer::EBowlerType::None &&
            member->m_ModelPlayer->m_iID != side.m_CurrentBowlerId && (!rested || member->m_BallsBowled < rested->m_BallsBowled))
            rested = member.get();
    return rested ? rested->m_ModelPlayer->m_iID : side.m_CurrentBowlerId;
}

// Chooses pace or spin at random, by the probabilities for this over, and then the best bowler of that kind who may bowl.
Task<int> CBowlingModuleHandler::GetNewAiBowlerIdFromSelection() {
    const auto& scores = *CGameFSM::S_FSM->MatchScoreManager;
    const auto side = AIControl::PlaysBothSides ? scores.BowlingSide() : scores.m_OpponentMatchData;
    const auto series = CGameFSM::S_FSM->m_CurrentLiveOpsChallengeManager;
    if (side == scores.m_OpponentMatchData && series && series->HasSkillMatchBowlerSequence()) {
        side->isNextBowlerSelected = true;
        co_return series->GetNextAiIdBowlerForSkillMatch();
    }
    if (m_AiOversPaceProbabilityInfo.empty()) {
        constexpr const char* path = "BowlingAIData/Json/AiBowlerProbabilityInfo";
        std::string error;
        const auto text = Load<std::string>(path);
        if (!text || !ReadJson(*text, m_AiOversPaceProbabilityInfo, &error)) DebugUtils::Error(std::string(path) + ": " + error);
    }
    const auto row =
        std::ranges::find(m_AiOversPaceProbabilityInfo, static_cast<size_t>(Overs::PerInnings()),
                          [](const AiOversPaceProbabilityInfo& info) { return info.fastBowlerProbabilities.size(); });
    const auto stored = co_await CGameSettings::GetPlayerCardsFromServer(
        side == scores.m_UserMatchData ? CGameSettings::UserTeamID() : CGameSettings::OppoTeamID());
    side->isNextBowlerSelected = true; // set after the wait: a match that is saved during the wait has no next bowler yet
    const auto anybody = [&](const std::function<bool(const CQBModelPlayer&)>& test) {
        for (const auto& member : side->m_TeamData)
            if (IsValidBowlerSelected(*member, *side) && SuperOverRulesCheck(side->m_TeamData, *member) &&
                member->m_ModelPlayer->m_PlayerBowlerType != EBowlerType::None && test(*member->m_ModelPlayer))
                return member->m_ModelPlayer->m_iID;
        return LeastUsedOtherBowlerId(*side);
    };
    if (row == m_AiOversPaceProbabilityInfo.end()) co_return anybody([](auto&) { return true; });
    // the table has one chance for each over; a test match's innings may be longer, and starts the table again
    const auto& odds = row->fastBowlerProbabilities;
    const auto over = static_cast<size_t>(Overs::CompletedIn(side->m_BallsBowled)) % odds.size();
    const bool wantsPace = odds[over] >= BowlingAI()->random.Between(1, 101);
    auto cards = stored ? *stored : std::vector<PlayerCard>();
    std::erase_if(cards, [](const PlayerCard& card) { return !card.m_IsInPlaying11; });
    // in a test match each over lowers a bowler's score, because otherwise the best one would bowl all day
    const auto freshness = [&](const PlayerCard& card) {
        const auto member = CurrentMode().IsTestMatch ? side->GetPlayerByID(card.m_PlayerId) : nullptr;
        return card.GetBowlingScore() - (member ? Overs::CompletedIn(member->m_BallsBowled) : 0);
    };
    std::ranges::stable_sort(cards, std::greater(), freshness);
    for (const auto& card : cards)
        if (const auto member = side->GetPlayerByID(card.m_PlayerId)) {
            const auto type = member->m_ModelPlayer->m_PlayerBowlerType;
            if ((wantsPace ? IsBowlerFastOrMedium(type) : IsSpinnerBowler(type)) && IsValidBowlerSelected(*member, *side) &&
                SuperOverRulesCheck(side->m_TeamData, *member))
                co_return card.m_PlayerId;
        }
    const auto plays = [&](const CQBModelPlayer& player) {
        return cards.empty() || std::ranges::count(cards, player.m_iID, &PlayerCard::m_PlayerId);
    };
    co_return anybody(plays);
}

static Task<> BringOnNextBowler(Ref<CBowlingModuleHandler> module, std::shared_ptr<CMatchDataVO> side) {
    const auto summary = CInGameFSM::InGameFSM()
                             ? CInGameFSM::InGameFSM()->GetStateByTransitionEvent<COverCompleteIndicatorState>(
                                   CInGameState_StateEvents::OverCompleteIndicator)
                             : Ref<COverCompleteIndicatorState>();
    if (summary) summary->SetOldBowlerData(module->Bowler());
    co_await module->BowlingAI()->GetAIBowlerSelection(side);
    if (!module) co_return;
    module->ChangeToNewBowler();
    if (summary) summary->SetNewBowlerData(module->Bowler());
}
void CBowlingModuleHandler::SetNewAIBowler() { BringOnNextBowler(this, CGameFSM::S_FSM->MatchScoreManager->BowlingSide()); }
