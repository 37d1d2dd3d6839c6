#include "match/LegBeforeReview.h"
#include "data/BallEnums.h"
#include "data/CGameSettings_Decisions.h"
#include "data/CGameSettings_Files.h"
#include "data/CGameSettings_Innings.h"
#include "data/CQBModelPlayer.h"
#include "data/SerializedSave.h"
#include "flow/CGameFSM.h"
#include "foundation/CGenericDB.h"
#include "foundation/CUtilities_Text.h"
#include "foundation/ModeInfo.h"
#include "foundation/NumberAndNoun.h"
#include "match/AIControl.h"
#include "match/BookedBall.h"
#include "match/CGameModuleHandler.h"
#include "match/CHawkEye.h"
#include "scoring/CBallDataVO.h"
#include "scoring/CMatchData.h"
#include "scoring/CMatchDataVO.h"
#include "scoring/CMatchScoreManager.h"
#include "scoring/CTeamDataVO.h"

namespace S = CGameSettings;
using Wicket = CGameSettings_EWicketType;

// Only the side that suffers from the decision may review it: the batting side if the batsman is out, else the bowling side.
LegBeforeReview::Reviewer LegBeforeReview::WhoMayReview(const CBallDataVO& ball) {
    const auto& game = *CGameFSM::S_FSM;
    const bool isOut = ball.m_Wicket == Wicket::LBW, isUsers = S::IsPlayerBatting == isOut;
    const bool isRunOut = S::AfterBall.About == S::UmpireDecision::RunOut;
    if ((!isOut && ball.m_Wicket != Wicket::UMPIRE_NOT_OUT) || ball.m_BallType != S::EBallType::NORMAL_BALL || isRunOut ||
        CurrentMode().IsPractice || game.IsMultiplayerGame() || !S::m_userPlayedTutorial)
        return Reviewer::Nobody;
    const auto& score = *game.MatchScoreManager;
    const auto& side = *(isUsers ? score.m_UserMatchData : score.m_OpponentMatchData);
    if ((isOut ? side.BattingReview : side.BowlingReview) < 1) return Reviewer::Nobody;
    return isUsers && !AIControl::PlaysBothSides ? Reviewer::User : Reviewer::AI;
}

// A leg-before wicket is already in the score when the review begins. A lost review therefore adds none, and an overturned
// decision takes the wicket back.
void LegBeforeReview::ApplyReviewVerdictToScore(const Scorecard& card, CBallDataVO& ball, bool isOut) {
    auto& [batting, bowling, over, rowBefore] = card;
    const auto striker = batting.GetPlayerByID(ball.m_BatsmanId), bowler = bowling.GetPlayerByID(ball.m_BowlerId);
    const bool wasOut = ball.m_Wicket == Wicket::LBW;
    if (!over.empty()) over.back() = isOut ? "WK" : "0";
    if (isOut == wasOut) --(wasOut ? batting.BattingReview : bowling.BowlingReview); // an unsuccessful review is lost
    ball.m_Wicket = isOut ? Wicket::LBW : Wicket::NOT_OUT;
    const auto add = [&](int16_t& count) { count = static_cast<int16_t>(count + isOut - wasOut); };
    add(batting.m_TotalWickets);
    if (bowler) add(bowler->m_WicketsGained);
    if (isOut && striker) striker->m_WicketType = Wicket::LBW;
    if (isOut && !wasOut && striker && bowler)
        striker->m_WicketString = "lbw b " + CUtilities::ToUpper(bowler->m_ModelPlayer->m_strPlayerName);
    for (const int id : {batting.m_CurrentStrikerId, batting.m_CurrentNonStrikerId})
        if (const auto batsman = isOut ? nullptr : batting.GetPlayerByID(id)) {
            batsman->m_WicketType = Wicket::NOT_OUT;
            batsman->m_WicketString = "NOT OUT";
        }
    if (isOut != wasOut) CorrectHattrickAfterReview(bowling, rowBefore, ball);
}

static void ShowReviewVerdict(bool isOut, std::function<void()> then) {
    CGenericDB::ShowMessage("REVIEW", isOut ? "THE BALL WOULD HAVE HIT THE WICKET.\nOUT!" : "IT IS NO LEG BEFORE.\nNOT OUT!",
                            std::move(then));
}
bool LegBeforeReview::ResumeReview(std::shared_ptr<CMatchData> saved, std::function<void()> then) {
    const auto ball = saved->GetLastBallData();
    if (const auto isOut = std::exchange(saved->m_ReviewFoundOut, {})) {
        ShowReviewVerdict(*isOut, std::move(then));
        return true;
    }
    if (!saved->m_IsReviewOpen || !ball) return false;
    const bool wasOut = ball->m_Wicket == Wicket::LBW,
               isUserIn = saved->m_Current_BattingTeam_ID == saved->m_UserMatchData->m_TeamId;
    const auto &batting = isUserIn ? saved->m_UserMatchData : saved->m_OpponentMatchData,
               &bowling = isUserIn ? saved->m_OpponentMatchData : saved->m_UserMatchData;
    // saved at once, so that a user who has seen the result cannot take the answer back by closing the game
    const auto answer = [=](bool isTaken) {
        saved->m_IsReviewOpen = false;
        const bool isOut = isTaken ? CHawkEye::IsOut(*ball) : wasOut;
        if (isTaken) {
            ApplyReviewVerdictToScore({*batting, *bowling, *saved->m_CurrentOverData, saved->m_RowBefore}, *ball, isOut);
            if (saved->m_IsBallCounted) saved->m_WicketsByReview = isOut - wasOut;
        }
        SerializedSave::Save(S::GetMatchFileName(), *saved);
        if (!isTaken) return then();
        ShowReviewVerdict(isOut, then);
    };
    CGenericDB::AskToDecide(
        "REVIEW",
        std::string(wasOut ? "YOU WERE GIVEN OUT LEG BEFORE." : "YOUR LEG BEFORE WAS TURNED DOWN.") + "\nREVIEW IT? YOU HAVE " +
            NumberAndNoun(wasOut ? batting->BattingReview : bowling->BowlingReview, "REVIEW") + ".",
        [answer] { answer(true); }, [answer] { answer(false); });
    return true;
}
