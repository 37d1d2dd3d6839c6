// Books each ball: runs, extras, wickets and experience points.
#include "batting/CBatsman.h"
#include "batting/CBatsmanModuleHandler.h"
#include "bowling/CBall.h"
#include "bowling/CBallModuleHandler.h"
#include "bowling/CBowler.h"
#include "bowling/CBowlingData.h"
#include "bowling/CBowlingModuleHandler.h"
#include "data/BallEnums.h"
#include "data/CGameSettings_Decisions.h"
#include "data/CGameSettings_Delivery.h"
#include "data/CGameSettings_Features.h"
#include "data/CGameSettings_Fielding.h"
#include "data/CGameSettings_Innings.h"
#include "data/CGameSettings_Preferences.h"
#include "data/CGameSettings_Running.h"
#include "data/CGameSettings_Screens.h"
#include "data/CGameSettings_Shot.h"
#include "data/CPlayerModel.h"
#include "data/CQBModelPlayer.h"
#include "data/ResettableVariables.h"
#include "fielding/CFieldingModuleHandler.h"
#include "fielding/CWicketKeeper.h"
#include "fielding/CWicketKeeperModuleHandler.h"
#include "flow/CGameFSM.h"
#include "foundation/CUtilities_Text.h"
#include "foundation/DebugUtils.h"
#include "foundation/ModeInfo.h"
#include "match/BookedBall.h"
#include "match/CGameModuleHandler.h"
#include "menus/UserProfileManager.h"
#include "platform/core/Describe.h"
#include "platform/storage/Storage.h"
#include "scoring/BallSymbol.h"
#include "scoring/CBallDataVO.h"
#include "scoring/CMatchDataVO.h"
#include "scoring/CMatchScoreManager.h"
#include "scoring/CPartnership.h"
#include "scoring/CTeamDataVO.h"
#include "scoring/ScoringEnums.h"

using Ball = CGameSettings_EBallType;
using Wicket = CGameSettings_EWicketType;

bool HasFreeHits() { return !CurrentMode().IsTestMatch; }

namespace {
void AddTo(int16_t& count, int more = 1) { count = static_cast<int16_t>(count + more); }

int IdOf(Ref<CQBPlayer> avatar, int otherwise) { return avatar && avatar->QBPlayer() ? avatar->QBPlayer()->m_iID : otherwise; }

// Cancels a wicket that a free hit, a no-ball or a wide rules out, and decides whether the next ball is a free hit.
void ApplyBallTypeRules(CBallDataVO& ball) {
    const bool isFreeHit = CGameSettings::m_bIsFreeHit;
    const bool isBowlers = IsBowlersWicket(ball.m_Wicket);
    switch (ball.m_BallType) {
    case Ball::NORMAL_BALL:
        if (isBowlers && isFreeHit)
            ball.m_Wicket = Wicket::NOT_OUT;
        else if (isBowlers)
            ball.m_RunsScored = 0;
        CGameSettings::m_bIsFreeHit = false;
        break;
    case Ball::NO_BALL:
        if (ball.m_Wicket == Wicket::STUMPING) ball.m_RunsScored = 0;
        if (isBowlers) ball.m_Wicket = Wicket::NOT_OUT;
        CGameSettings::m_bIsFreeHit = HasFreeHits();
        break;
    case Ball::WIDE_BALL: // a wide does not use up a free hit
        if (ball.m_Wicket == Wicket::STUMPING || ball.m_Wicket == Wicket::HIT_WICKET) {
            if (!isFreeHit) ball.m_RunsScored = 0;
        } else if (isBowlers)
            ball.m_Wicket = Wicket::NOT_OUT;
        break;
    case Ball::DEAD_BALL: break;
    }
}

std::shared_ptr<CBallPosition> ToBallPosition(Vec3 point) { return std::make_shared<CBallPosition>(point.x, point.y, point.z); }

void RecordShot(CBallDataVO& ball, CGameModuleHandler& hub) {
    namespace S = CGameSettings;
    const auto balls = hub.BallModuleHandler();
    if (balls && balls->m_ball) {
        ball.m_ShotElevation = balls->m_ball->m_ElevationAngle;
        ball.m_ShotStrength = balls->m_ball->m_Magnitude;
    }
    ball.m_vecStartPos = ToBallPosition(S::m_vecShotStartPos);
    ball.m_vecDirection = ToBallPosition(S::m_vecShotDirection);
    ball.m_ShotAngle = std::exchange(S::m_ShotAngle, 0);
    ball.m_fShotTime = S::m_flastballHitTime;
    ball.m_vDirectionalSwipe_X = S::m_vDirectionalSwipe.x;
    ball.m_vDirectionalSwipe_Y = S::m_vDirectionalSwipe.y;
    ball.m_vDirectionalSwipe_Z = S::m_vDirectionalSwipe.z;
    ball.m_ifieldsetID = S::m_ifieldsetID;
    ball.m_eThrowAt = S::m_eThrowAt;
    ball.replayTimingFeedback = S::TimingFeedback;
    ball.m_shotData = S::m_shotData;
    ball.m_BallHitTime = S::m_BallHitTime;
    ball.BallHitTheBatsman = S::m_bBallBodyHit;
    ball.ShotTrajectoryCategory = S::ShotTrajectoryCategory;
    ball.edgeType = S::m_eEdgeParam;
    ball.BatsmanAnimation = S::CurrentBatsmanAnimation;
    ball.batsamn_ballTime = S::ballTime;
    ball.batsamn_shotDepthTime = S::shotDepthTime;
    ball.m_BatsmanAnimationTargetSpeed = S::m_BatsmanAnimationTargetSpeed;
    ball.m_ReplicatedAnimationCountID = S::m_ReplicatedAnimationCountID;
    ball.m_ShotType = S::ShotType;
    ball.m_ShotStrategy = S::m_ShotStrategy;
    ball.a_AnimationHash = S::AnimationHash;
    ball.m_ShotAnimationWeight = S::ShotAnimationWeight;
    ball.BT_BlendTreeWeight = S::BlendTreeWeight;
    ball.strikersXPositionAlongCrease = S::StrikersXPositionAlongCrease;
    ball.BallCanBeHit = S::m_bBallHit;
    ball.m_CameraSettingName = Preferences::Get("PlayerHasSwitchedInGameCamera", 1);

    const bool isFour = S::m_EMajorShot == S::EMajorShot::FourHit, isSix = S::m_EMajorShot == S::EMajorShot::SixHit;
    if ((isFour || isSix) && !S::m_bBoundaryHit)
        DebugUtils::Log(std::string("CGameSettings.m_bBoundaryHit is false ") + (isFour ? "four" : "six"));
    else if (isFour || isSix)
        ball.m_CurrentBallBoundryType = isFour ? CBallDataVO::eBallBoundryType::four : CBallDataVO::eBallBoundryType::six;
}

void RecordDelivery(CBallDataVO& ball, CGameModuleHandler& hub) {
    const CBowlingData& delivery = *hub.BowlingData();
    ball.m_startPos = ToBallPosition(delivery.startPosition);
    ball.m_bouncePos = ToBallPosition(delivery.bouncePosition);
    ball.m_endPos = ToBallPosition(delivery.endPosition);
    ball.BowlingData_BowlingSide = delivery.bowlingSide;
    ball.BowlingData_SpinAngle = delivery.m_spinAngle;
    ball.BowlingData_Speed = delivery.bowlingAttributes.Speed;
    ball.BowlingData_Swing = delivery.bowlingAttributes.Swing;
    ball.BowlingData_Accuracy = delivery.bowlingAttributes.Accuracy;
    ball.BowlingData_Precision = delivery.bowlingAttributes.Precision;
    ball.BowlingData_xMappingFactor = delivery.xMappingFactor;
    ball.BowlingData_zMappingFactor = delivery.zMappingFactor;
    ball.BowlingData_isNoBall = delivery.isNoBall;
    ball.BowlingData_isInswing = delivery.isInswing;
    ball.m_BallSpeed = delivery.bowlingAttributes.Speed;

    const auto bowling = hub.BowlingModuleHandler();
    if (!bowling) return;
    ball.m_lstOfPoints = std::make_shared<std::vector<CBallPositionInVector3NTime>>();
    if (const auto path = bowling->GetBowlingTrajectoryPointsList())
        for (const auto& [z, point] : *path) {
            ball.m_lstOfPoints->emplace_back().setData(point);
            ball.m_lstOfPoints->back().m_key = z;
        }
}

void RecordFieldingAndRunning(CBallDataVO& ball, CGameModuleHandler& hub) {
    ball.setFieldingAIData(CGameSettings::m_FieldingAIData.get());
    if (const auto batsmen = hub.BatsmanModuleHandler())
        ball.m_ProvisionalRuns = static_cast<int16_t>(batsmen->m_ProvisionalRuns);
    ball.m_bBatsmanCrossOverDone = CGameSettings::m_bBatsmanCrossOverDone;
    ball.setRunData(std::exchange(CGameSettings::m_ListOfRunningAction, {}));
}

// A player who is not in the team gets a line that the scorecard does not show, so that the team's totals still count the ball.
std::shared_ptr<CTeamDataVO> ScorecardLineOf(const CMatchDataVO& side, int id) {
    if (const auto line = side.GetPlayerByID(id)) return line;
    DebugUtils::Error("The player " + std::to_string(id) + " is not in the side of " + side.m_TeamFullName);
    const auto nobody = std::make_shared<CTeamDataVO>();
    nobody->m_ModelPlayer = std::make_shared<CQBModelPlayer>();
    nobody->m_ModelPlayer->m_iID = id;
    return nobody;
}
std::string ScorecardNameOf(const CTeamDataVO& line) {
    std::string name = line.m_ModelPlayer->m_strPlayerName;
    name.erase(0, name.find_first_not_of(' '));
    name.erase(name.find_last_not_of(' ') + 1);
    return CUtilities::ToUpper(name);
}

struct InvolvedPlayers {
    std::shared_ptr<CTeamDataVO> Striker, NonStriker, Bowler, RunOut;
};
void BookWicket(const CBallDataVO& ball, const InvolvedPlayers& who, const CMatchDataVO& bowlingTeam) {
    if (!IsWicket(ball.m_Wicket)) return;
    const bool isRunOut = ball.m_Wicket == Wicket::RUNOUT;
    const auto out = isRunOut ? who.RunOut : who.Striker;
    if (!out) return;
    const int bowlerId = who.Bowler->m_ModelPlayer->m_iID;
    const std::string bowler = ScorecardNameOf(*who.Bowler);
    out->m_WicketType = ball.m_Wicket;
    if (!isRunOut) {
        out->m_WicketTakerBowlerId = bowlerId;
        out->m_WicketTakerBowlerName = bowler;
        AddTo(who.Bowler->m_WicketsGained);
    }
    const auto credit = [&](int fielderId) {
        const auto fielder = bowlingTeam.GetPlayerByID(fielderId);
        if (fielderId != -1) out->m_WicketTakerFielderId = fielderId;
        return out->m_WicketTakerFielderName = fielder ? ScorecardNameOf(*fielder) : bowler;
    };
    switch (ball.m_Wicket) {
    case Wicket::CATCH: {
        const std::string fielder = credit(CGameSettings::CurrentFielderId);
        out->m_WicketString = CGameSettings::CurrentFielderId == bowlerId ? "c & b " + bowler : "c " + fielder + " b " + bowler;
        break;
    }
    case Wicket::STUMPING: {
        const auto keeping = CGameModuleHandler::Instance()->WicketKeeperModuleHandler();
        const auto keeper = keeping ? keeping->m_WicketKeeperInstance : Ref<CWicketKeeper>();
        out->m_WicketString = "st " + credit(IdOf(keeper, bowlingTeam.GetWicketKeeperId())) + " b " + bowler;
        break;
    }
    case Wicket::RUNOUT: out->m_WicketString = "run out (" + credit(CGameSettings::CurrentFielderId) + ")"; break;
    case Wicket::BOWLED: out->m_WicketString = "b " + bowler; break;
    case Wicket::HIT_WICKET: out->m_WicketString = "hit wicket b " + bowler; break;
    case Wicket::LBW: out->m_WicketString = "lbw b " + bowler; break;
    case Wicket::NOT_OUT:
    case Wicket::UMPIRE_NOT_OUT: break;
    }
}

// How many balls in a row have brought this bowler a wicket.
int16_t& WicketsInARow(int bowler, CMatchDataVO& side) {
    auto& rows = *side.RawDataForHattricks;
    const auto row = std::ranges::find(rows, bowler, &CMatchDataVO::HattrickData::bowledId);
    return row != rows.end() ? row->noOfWickets : rows.emplace_back(bowler).noOfWickets;
}
void CountForHattrick(ScoreBook& book, const CBallDataVO& ball, CMatchDataVO& bowlingTeam) {
    if (ball.m_BallType != Ball::NORMAL_BALL && !(ball.m_BallType == Ball::WIDE_BALL && ball.m_Wicket == Wicket::STUMPING))
        return; // no-balls and most wides neither continue nor end a hat-trick
    auto& row = WicketsInARow(ball.m_BowlerId, bowlingTeam);
    book.m_WicketsInARowBeforeLastBall = row;
    row = IsBowlersWicket(ball.m_Wicket) ? static_cast<int16_t>(row + 1) : int16_t(0);
}

void BookRunsAndWicket(const CBallDataVO& ball, const InvolvedPlayers& who, CMatchDataVO& battingTeam,
                       CMatchDataVO& bowlingTeam) {
    const int runs = ball.m_RunsScored, penalty = ball.PenaltyRuns();
    switch (ball.m_BallType) {
    case Ball::NORMAL_BALL:
        AddTo(who.Bowler->m_BallsBowled);
        AddTo(bowlingTeam.m_BallsBowled);
        AddTo(who.Striker->m_BallsFaced);
        break;
    case Ball::WIDE_BALL: AddTo(who.Bowler->m_WideBall); break;
    case Ball::NO_BALL:
        AddTo(who.Bowler->m_NoBall);
        AddTo(who.Striker->m_BallsFaced);
        break;
    case Ball::DEAD_BALL: break;
    }
    if (CGameSettings::m_bBallHit) {
        AddTo(who.Striker->m_RunsScored, runs);
        if (CGameSettings::m_bBoundaryHit && runs == 6) AddTo(who.Striker->m_Sixes);
        if (CGameSettings::m_bBoundaryHit && runs == 4) AddTo(who.Striker->m_Fours);
    } else {
        AddTo(who.Bowler->m_ByeRuns, runs);
        AddTo(battingTeam.m_TotalExtras, runs);
    }
    AddTo(who.Bowler->m_RunsGiven, runs + penalty);
    AddTo(battingTeam.m_TotalExtras, penalty);
    AddTo(battingTeam.m_TotalScore, runs + penalty);
    who.Striker->m_bStillToBat = who.NonStriker->m_bStillToBat = false;
    BookWicket(ball, who, bowlingTeam);
    // A leg-before counts at once: the batsman is out until a review changes the decision.
    if (IsWicket(ball.m_Wicket)) AddTo(battingTeam.m_TotalWickets);
    battingTeam.m_CurrentStrikerId = who.Striker->m_ModelPlayer->m_iID;
    battingTeam.m_CurrentNonStrikerId = who.NonStriker->m_ModelPlayer->m_iID;
    bowlingTeam.m_CurrentBowlerId = who.Bowler->m_ModelPlayer->m_iID;
    bowlingTeam.isNextBowlerSelected = false;
}
InvolvedPlayers FindInvolvedPlayers(const CMatchDataVO& battingTeam, const CMatchDataVO& bowlingTeam, int striker, int nonStriker,
                                    int bowler) {
    return {ScorecardLineOf(battingTeam, striker ? striker : battingTeam.m_CurrentStrikerId),
            ScorecardLineOf(battingTeam, nonStriker ? nonStriker : battingTeam.m_CurrentNonStrikerId),
            ScorecardLineOf(bowlingTeam, bowler ? bowler : bowlingTeam.m_CurrentBowlerId), nullptr};
}
} // namespace

static CBallDataVO CurrentBallOutcome() {
    CBallDataVO ball;
    ball.m_RunsScored = CGameSettings::ScoreScored;
    ball.m_Wicket = CGameSettings::WicketType;
    ball.m_BallType = CGameSettings::m_EBallType;
    ApplyBallTypeRules(ball);
    return ball;
}
void CMatchScoreManager::SetCurrentBallData() {
    const CBallDataVO ball = CurrentBallOutcome();
    AddBallData(ball.m_RunsScored, ball.m_Wicket, ball.m_BallType);
}
void CMatchScoreManager::AddBallData(int a_RunsScored, EWicketType a_WicketType, EBallType a_BallType) {
    const auto machine = CGameFSM::S_FSM;
    if (machine->IsMultiplayerPeerGame()) return; // this device books the ball when the master's message arrives
    // The master's message has already booked this ball. If the master has left since, this device is no longer the peer.
    if (machine->IsMultiplayerOnlineGame() && m_NewBallDataAdded) return;
    if (!machine->IsMultiplayerMasterGame()) {
        InitiateAddBallData(a_RunsScored, a_WicketType, a_BallType, 0, 0, 0);
        return;
    }
    const Side batting = BattingSide(), bowling = BowlingSide();
    InitiateAddBallData(a_RunsScored, a_WicketType, a_BallType, batting->m_CurrentStrikerId, batting->m_CurrentNonStrikerId,
                        bowling->m_CurrentBowlerId);
    GameModuleHandler()->UpdateScore();
    SendBallDataToPeer(a_RunsScored, a_WicketType, a_BallType);
}

std::shared_ptr<CBallDataVO> CMatchScoreManager::BookIntoScorecards(int runs, EWicketType wicket, EBallType type, int strikerId,
                                                                    int nonStrikerId, int bowlerId) {
    CGameModuleHandler& hub = *GameModuleHandler();
    const bool isInNets = CurrentMode().IsPractice;
    const auto ball = std::make_shared<CBallDataVO>();
    ball->m_BallId = m_BallDataVO->empty() ? int16_t(0) : static_cast<int16_t>(m_BallDataVO->back()->m_BallId + 1);
    ball->m_RunsScored = static_cast<int16_t>(runs);
    ball->m_Wicket = wicket;
    ball->m_BallType = type;
    ball->m_eMatchInnings = CGameSettings::ECurrentInning;
    RecordShot(*ball, hub);
    RecordDelivery(*ball, hub);
    RecordFieldingAndRunning(*ball, hub);
    const Side batting = BattingSide();
    ball->m_BatsmanId = IdOf(hub.GetStriker(), batting ? batting->m_CurrentStrikerId : 0);
    ball->m_BowlerId = CurrentBowler();
    const int partner = IdOf(hub.GetNonStriker(), batting ? batting->m_CurrentNonStrikerId : 0);

    if (!isInNets) SetDataForBall(*ball, *batting, *BowlingSide(), false, strikerId, nonStrikerId, bowlerId);
    if (!m_BallDataVO->empty() && m_BallDataVO->back()->m_BowlerId != ball->m_BowlerId) m_BallDataVO->clear();
    SetLastOversData(*ball);
    m_BallDataVO->push_back(ball);
    if (!isInNets) SetPartnershipData(ball->m_BatsmanId, partner, *ball);
    return ball;
}

ScoreBook ScoreBook::DeepCopy() const {
    ScoreBook copy = *this;
    for (Side* side : {&copy.m_UserMatchData, &copy.m_OpponentMatchData}) {
        const CMatchDataVO& before = **side;
        *side = std::make_shared<CMatchDataVO>();
        (*side)->SetMatchData(before);
        (*side)->m_Century = std::make_shared<CMatchDataVO::Century>(*before.m_Century);
        (*side)->RawDataForHattricks = std::make_shared<std::vector<CMatchDataVO::HattrickData>>(*before.RawDataForHattricks);
    }
    copy.m_BallDataVO = std::make_shared<std::vector<std::shared_ptr<CBallDataVO>>>(*m_BallDataVO);
    copy.m_CurrentOverData = std::make_shared<BallSymbols>(*m_CurrentOverData);
    copy.m_lstOfPartnership = std::make_shared<std::vector<std::shared_ptr<CPartnership>>>();
    for (const auto& pair : *m_lstOfPartnership) copy.m_lstOfPartnership->push_back(std::make_shared<CPartnership>(*pair));
    return copy;
}

namespace {
// Restores the score book and the match's other variables at the end of a scope, so that balls booked meanwhile have no effect.
class ScopedScoreBookRestore {
public:
    explicit ScopedScoreBookRestore(ScoreBook& book) : Book(book), Before(book) { book = Before.DeepCopy(); }
    ~ScopedScoreBookRestore() { Book = Before; }
    ScopedScoreBookRestore(const ScopedScoreBookRestore&) = delete;
    ScopedScoreBookRestore& operator=(const ScopedScoreBookRestore&) = delete;

private:
    const ResettableVariables::ScopedVariablesBackup VariablesBackup;
    ScoreBook& Book;
    const ScoreBook Before;
};
} // namespace

// A ball that is decided, but still has to be shown, is already saved: closing the game must not undo it. The ball is therefore
// booked into a copy, and that copy is saved.
void CMatchScoreManager::SaveAsIfBallScored(const std::function<void()>& book, bool isCounted) {
    if (!m_BallDataVO || !m_UserMatchData || !m_OpponentMatchData || !m_lstOfPartnership) return;
    CGameModuleHandler& hub = *GameModuleHandler();
    {
        const ScopedScoreBookRestore all(*this);
        m_IsBallScoredOnlyForSaveFile = true;
        book();
        SaveMatchAfterBall(hub, isCounted);
    }
    hub.CopyScoreToMatchData();
}
void CMatchScoreManager::SaveUnbookedBall(Ref<CBatsman> runOut) {
    namespace S = CGameSettings;
    const bool wasOut = runOut && std::exchange(runOut->m_IsBatsmanOut, true);
    SaveAsIfBallScored(
        [&] {
            if (runOut) S::WicketType = Wicket::RUNOUT;
            if (CurrentMode().IsTestMatch && S::m_EBallType == Ball::NORMAL_BALL) ++S::t_DayBallsPlayedCount_TestMatch;
            const CBallDataVO outcome = CurrentBallOutcome();
            const auto ball = BookIntoScorecards(outcome.m_RunsScored, outcome.m_Wicket, outcome.m_BallType, 0, 0, 0);
            GameModuleHandler()->ApplyAIReview(*ball);
        },
        false);
    if (runOut) runOut->m_IsBatsmanOut = wasOut;
}

void CMatchScoreManager::InitiateAddBallData(int a_RunsScored, EWicketType a_WicketType, EBallType a_BallType,
                                             int currentStrikerID, int currentNonStrikerID, int currentBowlerID) {
    if (!m_BallDataVO) m_BallDataVO = std::make_shared<std::vector<std::shared_ptr<CBallDataVO>>>();
    DebugUtils::Log("a_WicketType = " + NameOf(a_WicketType) +
                    "\tReplayMode = " + (CGameSettings::ReplayMode ? "True" : "False"));

    const auto ball =
        BookIntoScorecards(a_RunsScored, a_WicketType, a_BallType, currentStrikerID, currentNonStrikerID, currentBowlerID);
    TriggerLastBallBiEvents(*ball);
    SetUserXp(*ball);
    SetUserProfileDataOnBallOutcome(*ball);
    m_NewBallDataAdded = true;
}

void CMatchScoreManager::SetDataForBall(const CBallDataVO& ballDataVO, CMatchDataVO& battingTeam, CMatchDataVO& bowlingTeam,
                                        bool autoSimulation, int currentStrikerID, int currentNonStrikerID, int currentBowlerID) {
    InvolvedPlayers who = FindInvolvedPlayers(battingTeam, bowlingTeam, currentStrikerID, currentNonStrikerID, currentBowlerID);
    const auto hub = GameModuleHandler();
    if (const auto striker = hub->GetStriker(); striker && striker->m_IsBatsmanOut)
        who.RunOut = who.Striker;
    else if (const auto nonStriker = hub->GetNonStriker(); nonStriker && nonStriker->m_IsBatsmanOut)
        who.RunOut = who.NonStriker;
    BookRunsAndWicket(ballDataVO, who, battingTeam, bowlingTeam);
    CountForHattrick(*this, ballDataVO, bowlingTeam);
}
void CMatchScoreManager::SetDataForBallSuperOver(const CBallDataVO& ballDataVO, CMatchDataVO& battingTeam,
                                                 CMatchDataVO& bowlingTeam, bool autoSimulation, bool isStrikerOut,
                                                 bool isNonStrikerOut) {
    InvolvedPlayers who = FindInvolvedPlayers(battingTeam, bowlingTeam, 0, 0, 0);
    who.RunOut = isStrikerOut ? who.Striker : isNonStrikerOut ? who.NonStriker : nullptr;
    BookRunsAndWicket(ballDataVO, who, battingTeam, bowlingTeam);
    CountForHattrick(*this, ballDataVO, bowlingTeam);
}

std::string BallSymbolOf(const CBallDataVO& ball) {
    const std::string runs = std::to_string(ball.m_RunsScored);
    const bool isWicket = IsWicket(ball.m_Wicket), hasRuns = ball.m_RunsScored > 0;
    if (isWicket && hasRuns) return "WK" + runs;
    const std::string begin = isWicket ? "WK" : "";
    switch (ball.m_BallType) {
    case Ball::WIDE_BALL: return (isWicket ? begin : runs) + "WD";
    case Ball::NO_BALL: return (hasRuns ? runs : begin) + "NB";
    case Ball::NORMAL_BALL: return isWicket ? begin : runs;
    case Ball::DEAD_BALL: return isWicket ? begin : " ";
    }
    return begin;
}
void CMatchScoreManager::SetLastOversData(const CBallDataVO& a_ballDataVO) {
    m_CurrentOverData->push_back(BallSymbolOf(a_ballDataVO));
    RunRateCalculations();
}

void CMatchScoreManager::SetPartnershipData(int m_BatsmanID1, int m_BatsmanID2, const CBallDataVO& m_data) {
    const auto found =
        std::ranges::find_if(m_lstOfPartnership->rbegin(), m_lstOfPartnership->rend(), [&](const auto& partnership) {
            return partnership->CheckForPartnershipObject(m_BatsmanID1, m_BatsmanID2);
        });
    std::shared_ptr<CPartnership> partnership;
    if (found != m_lstOfPartnership->rend()) {
        partnership = *found;
        const int runs = partnership->GetpartnershipRun();
        const auto grant = [](bool& isGranted, int xp) {
            if (!std::exchange(isGranted, true)) CGameSettings::AddXpLocally(xp);
        };
        if (CGameSettings::IsPlayerBatting && !m_IsBallScoredOnlyForSaveFile) {
            if (runs >= 100)
                grant(m_XpFlag100, 200);
            else if (runs >= 50)
                grant(m_XpFlag50, 100);
            else if (runs >= 25)
                grant(m_XpFlag25, 50);
        }
    } else {
        partnership = m_lstOfPartnership->emplace_back(std::make_shared<CPartnership>(m_BatsmanID1, m_BatsmanID2));
        m_XpFlag25 = m_XpFlag50 = m_XpFlag100 = false;
    }
    if (m_data.m_BallType != Ball::DEAD_BALL)
        partnership->SetpartnershipRun(m_data.m_RunsScored + m_data.PenaltyRuns(), m_data.m_BallType == Ball::WIDE_BALL ? 0 : 1);
}

// True if a wicket with this ball would be the bowler's third in a row. On a free hit the bowler cannot take a wicket.
bool CMatchScoreManager::IsGoingTobeHattrick() {
    if (CurrentMode().IsPractice || CGameSettings::ReplayMode || CGameSettings::m_bIsFreeHit ||
        CGameSettings::m_EBallType != Ball::NORMAL_BALL)
        return false;
    const Side bowling = BowlingSide();
    const int bowler = CurrentBowler();
    return bowling && std::ranges::any_of(*bowling->RawDataForHattricks, [bowler](const auto& tally) {
               return tally.bowledId == bowler && tally.noOfWickets == 2;
           });
}
bool CMatchScoreManager::HasCompletedHattrick(const CBallDataVO& booked) const {
    return booked.m_BallType == Ball::NORMAL_BALL && IsBowlersWicket(booked.m_Wicket) &&
           std::ranges::any_of(*BowlingSide()->RawDataForHattricks,
                               [&](const auto& tally) { return tally.bowledId == booked.m_BowlerId && tally.noOfWickets == 3; });
}
void CMatchScoreManager::HatrickTest() {
    // in a replay, the score already contains the ball's hat-trick
    const bool isShownAgain = CGameSettings::AfterBall.Now == CGameSettings::AfterBallStep::Replayed;
    CGameSettings::m_GotHatRick = !isShownAgain && IsBowlersWicket(CGameSettings::WicketType) && IsGoingTobeHattrick();
    if (CGameSettings::m_GotHatRick) AddTo(BowlingSide()->noOfHattricks);
}
void CorrectHattrickAfterReview(CMatchDataVO& bowling, int16_t wicketsInARowBefore, const CBallDataVO& ball) {
    if (ball.m_BallType != Ball::NORMAL_BALL) return;
    const bool isOut = IsBowlersWicket(ball.m_Wicket);
    WicketsInARow(ball.m_BowlerId, bowling) = isOut ? static_cast<int16_t>(wicketsInARowBefore + 1) : int16_t(0);
    if (wicketsInARowBefore == 2) AddTo(bowling.noOfHattricks, isOut ? 1 : -1);
}
int CMatchScoreManager::CurrentBowler() {
    const auto module = GameModuleHandler()->BowlingModuleHandler();
    const Side bowling = BowlingSide();
    return IdOf(module ? module->Bowler() : Ref<CBowler>(), bowling ? bowling->m_CurrentBowlerId : -1);
}
