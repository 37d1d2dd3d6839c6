#include "scoring/CMatchData.h"
#include "bowling/CBowlingData.h"
#include "bowling/CBowlingModuleHandler.h"
#include "data/BallEnums.h"
#include "data/CGameSettings_Decisions.h"
#include "data/CGameSettings_Delivery.h"
#include "data/CGameSettings_Fielding.h"
#include "data/CGameSettings_Files.h"
#include "data/CGameSettings_Innings.h"
#include "data/CGameSettings_Match.h"
#include "data/CGameSettings_Preferences.h"
#include "data/CPlayerModel.h"
#include "data/CQBModelPlayer.h"
#include "data/SavedMatchVariable.h"
#include "fielding/CFielderSetting.h"
#include "fielding/CFieldingModuleHandler.h"
#include "flow/CGameFSM.h"
#include "flow/teamstats.h"
#include "foundation/ModeEnums.h"
#include "foundation/ModeInfo.h"
#include "match/BookedBall.h"
#include "match/CGameModuleHandler.h"
#include "match/CVectorPosition.h"
#include "match/Overs.h"
#include "match/SaveOnGoingMatchData.h"
#include "modes/LiveOpsChallengeManager.h"
#include "modes/SkillMatchConfig.h"
#include "officials/CCameraSetting.h"
#include "platform/core/Describe.h"
#include "platform/rendering/Rendering.h"
#include "platform/storage/Storage.h"
#include "presentation/StadiumEnums.h"
#include "scoring/CBallDataVO.h"
#include "scoring/CMatchDataVO.h"
#include "scoring/CMatchScoreManager.h"
#include "scoring/CPartnership.h"
#include "scoring/CTeamDataVO.h"
#include "tournaments/CWorldTour.h"
#include "tournaments/TournamentEnums.h"

namespace S = CGameSettings;

CMatchData::CMatchData()
    : MatchConditions{.m_SelectedStadium = CGameSettings_EGameScenes::GameScene_07_V1, .m_SelectedDayMode = DayMode::Afternoon},
      currentMatchInning(CGameSettings_EMatchInnings::None) {}

void CMatchData::setMatchData(const CMatchScoreManager& score) {
    m_UserMatchData = score.m_UserMatchData;
    m_OpponentMatchData = score.m_OpponentMatchData;
    m_BallDataVO = score.m_BallDataVO;
    m_CurrentOverData = score.m_CurrentOverData;
    m_CurrentRunRate = score.m_CurrentRunRate;
    m_TargetRunRate = score.m_TargetRunRate;
    m_lstOfPartnership = score.m_lstOfPartnership;
    MatchResult = score.MatchResult;
    MatchResultDescription = score.MatchResultDescription;
    m_FielderSetting_ID = S::m_ifieldsetID;
    m_CurrentBowlingSide = CBowlingData::bowlingSide;
    m_autoplay_Used = score.m_autoplay_Used;
    m_TieBefore = score.m_TiedMatchScores;
    m_OversBefore = score.m_TiedMatchOvers;
    m_EntryFee = S::m_LastConfirmedEntryFeeForTournament;
    m_RowBefore = score.m_WicketsInARowBeforeLastBall;
    m_OwnPart = UserMatchTotals::Capture();
    m_OwnFields = EditedFieldPresets::Capture();
    m_Facts = SavedMatchVariable::Capture();

    currentMatchInning = S::ECurrentInning;
    OverCount = static_cast<int16_t>(Overs::PerInnings());
    PowerPlayOvers = S::PowerPlayOvers;
    m_Current_BattingTeam_ID = (S::IsPlayerBatting ? m_UserMatchData : m_OpponentMatchData)->m_TeamId;
    m_Current_BowlingTeam_ID = (S::IsPlayerBatting ? m_OpponentMatchData : m_UserMatchData)->m_TeamId;
    CurrentStadiumID = S::CurrentStadiumID;
    m_SwitchInGameCamera = CCameraSetting::m_SwitchInGameCamera;
    MatchConditions::operator=(S::Conditions);
    m_NoBallsOnBall = S::m_NoBallsOnBall;
    m_LanguageType = S::GetSelectedCommentryLanguage();
    m_Commentator = S::GetSelectedCommentator();

    const auto& game = *CGameFSM::S_FSM;
    CurrentGameMod = game.CurrentGameMode;
    if (const auto series = game.m_CurrentLiveOpsChallengeManager; series && !S::GetMatchFileName().empty()) {
        m_CurrentLiveOpsMatchID = series->m_CurrentMatchId;
        m_CurrentLiveOpsMatchType = NameOf(series->m_CurrentMatchType);
        SaveGoalProgress(*series);
    }
    if (const auto hub = CGameModuleHandler::Instance())
        if (const auto bowling = hub->BowlingModuleHandler())
            NoOfBouncersInCurrentOver = bowling->m_noOfBouncersBowledInCurrentOver;

    m_EnviromentIntesityMultiplier = RenderingSettings::AmbientIntensity;
    const Colour light = RenderingSettings::SkyAmbient, fog = RenderingSettings::Fog;
    m_AmbientLightColorR = light.R, m_AmbientLightColorG = light.G, m_AmbientLightColorB = light.B,
    m_AmbientLightColorA = light.A;
    m_EnableFog = RenderingSettings::HasFog;
    m_FogColorR = fog.R, m_FogColorG = fog.G, m_FogColorB = fog.B, m_FogColorA = fog.A;
    m_FogStart = RenderingSettings::FogStart;
    m_FogEnd = RenderingSettings::FogEnd;
    if (CurrentMode().IsTestMatch) SetTestMatchData(score);
}
void CMatchData::SaveGoalProgress(const LiveOpsChallengeManager& series) {
    m_GoalCounts = series.m_SkillMatchConfig ? series.m_SkillMatchConfig->SavedCounters() : std::vector<int>();
    m_IsWon = IsScriptedGoalDecided() ? std::optional(series.m_MatchStatus == CWorldTourTeam_EMatchStatus::WIN) : std::nullopt;
}
CMatchData::UserMatchTotals CMatchData::UserMatchTotals::Capture() {
    return {S::MatchRuns,
            S::HundredCounter,
            S::MatchWicketsTaken,
            S::MatchRunsConcededByUser,
            S::IsHalfCentury,
            S::HasUserPlayedThisMatch,
            Preferences::Get("TotalMatchXp", 0)};
}
void CMatchData::UserMatchTotals::Restore() const {
    S::MatchRuns = Runs;
    S::HundredCounter = SinceHundred;
    S::MatchWicketsTaken = Wickets;
    S::MatchRunsConcededByUser = RunsGiven;
    S::IsHalfCentury = HasFifty;
    S::HasUserPlayedThisMatch = HasPlayed;
    Preferences::Set("TotalMatchXp", Experience);
}
namespace {
Ref<CFieldingModuleHandler> Fielding() {
    const auto hub = CGameModuleHandler::Instance();
    return hub ? hub->FieldingModuleHandler() : Ref<CFieldingModuleHandler>();
}
} // namespace
CMatchData::EditedFieldPresets CMatchData::EditedFieldPresets::Capture() {
    EditedFieldPresets own;
    const auto fielding = Fielding();
    if (!fielding || !fielding->m_fieldSetting || !fielding->FieldSettingBackUp) return own;
    const auto &fields = fielding->m_fieldSetting->GetListOfPresetFromGameMode(),
               &usual = fielding->FieldSettingBackUp->GetListOfPresetFromGameMode();
    for (size_t i = 0; i < std::min(fields.size(), usual.size()); ++i)
        if (fields[i].m_FieldersPosition != usual[i].m_FieldersPosition)
            own.Places[static_cast<int>(i)] = fields[i].m_FieldersPosition;
    return own;
}
void CMatchData::EditedFieldPresets::Restore() const {
    const auto fielding = Fielding();
    if (!fielding || !fielding->m_fieldSetting) return;
    // Discards edited fields when the fielding limits have changed. Called before the fields are restored, and even if there are
    // none: otherwise the first ball would discard a field that the user edits now.
    fielding->ResetCustomPresetOnPowerPlay();
    auto& fields = fielding->m_fieldSetting->GetListOfPresetFromGameMode();
    for (const auto& [field, places] : Places)
        if (field >= 0 && field < std::ssize(fields) &&
            places.size() == fields[static_cast<size_t>(field)].m_FieldersPosition.size())
            fields[static_cast<size_t>(field)].m_FieldersPosition = places;
}
void CMatchData::SetTestMatchData(const CMatchScoreManager& score) {
    if (!testMatchData) testMatchData = std::make_shared<TestMatchData>();
    TestMatchData& test = *testMatchData;
    test.recIsFirstInningPlayerBatting = score.recIsFirstInningPlayerBatting;
    test.recIsThirdInningPlayerBatting = score.recIsThirdInningPlayerBatting;
    test.recIsFollowOn = score.recIsFollowOn;
    test.isFollowOnDecided = score.isFollowOnDecided;
    test.isFirstInningsDeclared = score.isFirstInningsDeclared;
    test.isSecondInningsDeclared = score.isSecondInningsDeclared;
    test.isThirdInningsDeclared = score.isThirdInningsDeclared;
    test.rec_m_UserMatchData_1_2 = score.rec_m_UserMatchData_1_2;
    test.rec_m_OpponentMatchData_1_2 = score.rec_m_OpponentMatchData_1_2;
    test.rec_m_UserMatchData_3_4 = score.rec_m_UserMatchData_3_4;
    test.rec_m_OpponentMatchData_3_4 = score.rec_m_OpponentMatchData_3_4;
    test.matchDay = S::testMatchDay;
    test.t_DayBallsPlayedCount_TestMatch = S::t_DayBallsPlayedCount_TestMatch;
}
std::shared_ptr<CBallDataVO> CMatchData::GetLastBallData() const {
    return m_BallDataVO && !m_BallDataVO->empty() ? m_BallDataVO->back() : nullptr;
}
std::shared_ptr<CBallDataVO> CMatchData::ReplayedBall() {
    const auto& match = CGameModuleHandler::Instance()->m_matchdata;
    return CGameSettings::ReplayMode && match ? match->GetLastBallData() : nullptr;
}

// The format of the save file
DESCRIBE(CVectorPosition, m_Position_X, m_Position_Y, m_Position_Z)
DESCRIBE(CBallPosition, m_Position_X, m_Position_Y, m_Position_Z)
DESCRIBE(CBallPositionInVector3NTime, m_key, m_positionX, m_positionY, m_positionZ, m_time)
DESCRIBE(BatsmenInput, action, time)
DESCRIBE(CHitRegionInUse_ShotData, type, pyramidTime)
DESCRIBE(CBallDataVO, m_BallId, m_RunsScored, m_ShotTiming, m_ShotAngle, m_ShotStrength, m_ShotElevation, m_ShotInLine, m_Wicket,
         m_BallType, m_eMatchInnings, m_BallSpeed, m_TeamId, m_BatsmanId, m_BowlerId, m_FieldingName, m_CameraSettingName, m_row,
         m_colum, m_bouncePosition_X, m_bouncePosition_Y, m_bouncePosition_Z, m_speed, m_angle, m_CurrentBallBoundryType,
         m_startPos, m_bouncePos, m_endPos, m_lstOfPoints, BowlingData_BowlingSide, BowlingData_SpinAngle, BowlingData_Speed,
         BowlingData_Swing, BowlingData_Precision, BowlingData_Accuracy, BowlingData_xMappingFactor, BowlingData_zMappingFactor,
         BowlingData_isNoBall, BowlingData_isInswing, BatsmanAnimation, batsamn_ballTime, batsamn_shotDepthTime,
         m_ReplicatedAnimationCountID, m_ifieldsetID, strikersXPositionAlongCrease, m_BatsmanAnimationTargetSpeed, m_eThrowAt,
         m_vecCollisionPoint, m_fCollisionTime, m_iFielderID, m_CanBallBeFielded, m_RunningFielders, m_BoundaryRunType, m_IsCatch,
         m_IsBallComingInHand, m_BallFielderDistance, m_IsCatchProbability, m_IsSkidField, m_IsJumpCatch, m_IsBallRested,
         m_ShotType, m_ShotStrategy, m_ProvisionalRuns, m_bBatsmanCrossOverDone, m_ListOfRunningAction, BT_BlendTreeWeight,
         m_ShotAnimationWeight, a_AnimationHash, m_vecStartPos, m_vecDirection, replayTimingFeedback, m_fShotTime,
         m_vDirectionalSwipe_X, m_vDirectionalSwipe_Y, m_vDirectionalSwipe_Z, BallCanBeHit, m_shotData, m_BallHitTime,
         BallHitTheBatsman, ShotTrajectoryCategory, edgeType)
DESCRIBE(CPartnership, m_iBatsmanID1, m_iBatsmanID2, m_iBallFaced, m_iRunScored, m_userBatting)
DESCRIBE(CQBModelPlayer, m_iID, m_strPlayerName, m_strPlayerDisplayName, PlayerOrder, m_PlayerAttributes, m_PlayerBowlerType,
         m_eBattingTier, m_eBowlingTier, m_BowlingStyle, PlayerType, PerUPBat, PerUPBowl, PerUPField, ListOfBattingUpgrade,
         ListOfBowlingUpgrade, ListOfFieldingUpgrade, PlayerModelDetail, m_eBattingLevel, m_eBowlingLevel)
DESCRIBE(CTeamDataVO, m_ModelPlayer, m_WicketType, m_RunsScored, m_Fours, m_Sixes, m_bStillToBat, m_BallsFaced,
         m_WicketTakerFielderId, m_WicketTakerFielderName, m_WicketTakerBowlerId, m_WicketTakerBowlerName, m_WicketString,
         m_BallsBowled, m_WicketsGained, m_RunsGiven, m_NoBall, m_WideBall, m_ByeRuns, m_BattingIndex, m_BowlingIndex)
DESCRIBE(CMatchDataVO::Century, teamhalfcentury, teamcentury, teamdoublecentury, teamtripelcentury, Strikerquatercentury,
         Strikerhalfcentury, Strikercentury, Strikerdoublecentury, NonStrikerquatercentury, NonStrikerhalfcentury,
         NonStrikercentury, NonStrikerdoublecentury)
DESCRIBE(CMatchDataVO::HattrickData, bowledId, noOfWickets)
DESCRIBE(CMatchDataVO, m_Once, m_TeamId, m_TeamFullName, m_TeamName, m_bIsBatting, m_BallsBowled, m_BallsSimulated, m_TotalScore,
         m_Century, m_CurrentRunRate, m_RequiredRunRate, m_CurrentStrikerId, isNextBowlerSelected, m_CurrentNonStrikerId,
         m_CurrentBowlerId, m_TotalWickets, m_TotalExtras, m_TeamData, m_strDressName, m_FOW, m_TeamOverAllStrength,
         lastBattingIndex, lastBowlingIndex, BattingReview, BowlingReview, noOfMaidenOvers, noOfHattricks, isInningsDeclared,
         RawDataForHattricks)
DESCRIBE(SaveOnGoingMatchData, m_OngoingMatchFixtureData, m_GroupATeamStats, m_GroupBTeamStats)
DESCRIBE(CMatchData::TestMatchData, recIsFirstInningPlayerBatting, recIsThirdInningPlayerBatting, recIsFollowOn,
         isFollowOnDecided, paidDay, isFirstInningsDeclared, isSecondInningsDeclared, isThirdInningsDeclared,
         rec_m_UserMatchData_1_2, rec_m_OpponentMatchData_1_2, rec_m_UserMatchData_3_4, rec_m_OpponentMatchData_3_4, matchDay,
         t_DayBallsPlayedCount_TestMatch)
DESCRIBE(CMatchData::UserMatchTotals, Runs, SinceHundred, Wickets, RunsGiven, HasFifty, HasPlayed, Experience)
DESCRIBE(CMatchData::EditedFieldPresets, Places)
DESCRIBE(CMatchData, m_UserMatchData, m_OpponentMatchData, m_CurrentOverData, m_BallDataVO, testMatchData, m_CurrentRunRate,
         m_TargetRunRate, m_lstOfPartnership, m_ListHattrickCheck, MatchResult, MatchResultDescription, currentMatchInning,
         OverCount, PowerPlayOvers, m_FielderSetting_ID, m_CurrentBowlingSide, m_Current_BattingTeam_ID, m_Current_BowlingTeam_ID,
         CurrentStadiumID, CurrentGameMod, m_SwitchInGameCamera, MATCH_CONDITIONS, NoOfBouncersInCurrentOver, m_LanguageType,
         m_Commentator, m_EnviromentIntesityMultiplier, m_AmbientLightColorR, m_AmbientLightColorG, m_AmbientLightColorB,
         m_AmbientLightColorA, m_EnableFog, m_FogColorR, m_FogColorG, m_FogColorB, m_FogColorA, m_FogStart, m_FogEnd,
         m_Reward_Win_QuickMatch, m_Reward_Loss_QuickMatch, m_CurrentLiveOpsMatchID, m_CurrentLiveOpsMatchType, m_GoalCounts,
         m_IsWon, m_autoplay_Used, m_SaveOnGoingMatchData, m_NoBallsOnBall, m_IsBallShown, m_IsBallCounted, m_IsReviewOpen,
         m_ReviewFoundOut, m_WicketsByReview, m_RowBefore, m_TieBefore, m_OversBefore, m_EntryFee, m_OwnPart, m_OwnFields,
         m_Facts)
DESCRIBE_ELEMENT(CMatchData, m_SelectedStadiumScene, "m_SelectedStadium")
