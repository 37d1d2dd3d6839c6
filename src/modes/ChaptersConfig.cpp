/*
 * Holds the logic for the career's chapters and the user's progress, and lists the fields by which
 * both are described as data. A node carries the settings of every kind of batting drill side by
 * side, and its mode tells which of them counts. Progress is a list of chapters, each with its own
 * matches, and both levels have a status that the lookups compare with `Unlocked`.
 */
#include "modes/ChaptersConfig.h"
#include "foundation/DebugUtils.h"
#include "platform/core/Describe.h"

// Returns the settings that fit the node's mode, or null if the node is no batting drill or has no
// mode. The pointer leads into the node itself, so it is valid only as long as the node exists and
// stays in place. Callers get the base type and must go by the mode to reach the fields of a
// special drill.
const BasicBattingTrainingData* Node::GetBattingDrill() const {
    if (m_MatchType != NodeType::BattingTraining) return nullptr;
    switch (m_BattingTrainingMode) {
    case TrainingModeType::ObjectHit: return &m_ObjectHitTrainingData;
    case TrainingModeType::BoundryHit: return &m_BoundryTrainingData;
    case TrainingModeType::ShotInDirection: return &m_RegionShotTrainingData;
    case TrainingModeType::StrikeTheBall: return &m_BallStrikeTrainingData;
    case TrainingModeType::RunningTraining: return &m_RunningTrainingData;
    case TrainingModeType::CancelRunTraining: return &m_CancelRunTrainingData;
    case TrainingModeType::CollectRunsInRegion: return &m_ColectRunsInRegionData;
    case TrainingModeType::MoveBatsmanAlongPitchMarker: return &m_MoveAlongPitchmarkerTrainingData;
    case TrainingModeType::None: break;
    }
    return nullptr;
}
// Narrower than `GetBattingDrill`: it knows two modes only and returns null for the rest. It does
// not look at the match type, so a node of another type with one of these modes still yields a
// pointer.
const BasicBattingTrainingData* ChaptersConfig::GetTrainingDataFromNode(const Node& node) {
    const bool isKnown = node.m_BattingTrainingMode == TrainingModeType::StrikeTheBall ||
                         node.m_BattingTrainingMode == TrainingModeType::BoundryHit;
    if (!isKnown) return nullptr;
    return node.m_BattingTrainingMode == TrainingModeType::BoundryHit ? &node.m_BoundryTrainingData
                                                                      : &node.m_BallStrikeTrainingData;
}
void ChaptersConfig::SaveChaptersConfig() const { DebugUtils::Log("Save"); }

// A new user starts with chapter 0 and its match 0 unlocked. Other chapters have no entry at all,
// and the lookups below treat a missing entry as not unlocked.
CMProgressData CMProgressData::CreateForNewUser() {
    return {{{0, Career::Status::Unlocked, {{0, 0, Career::Status::Unlocked}}}}};
}
// Asks for exactly `Unlocked`, so a completed chapter gives false, just like a locked one.
bool CMProgressData::IsUnlocked(int chapter) const {
    return std::ranges::any_of(
        chapters, [&](const auto& entry) { return entry.Id == chapter && entry.status == Career::Status::Unlocked; });
}
// Both levels must be unlocked: match 2 in chapter 1 gives false while chapter 1 is locked or
// completed, whatever the status of the match. The match must also name the same chapter as the
// entry that holds it.
bool CMProgressData::IsUnlocked(int chapter, int match) const {
    return std::ranges::any_of(chapters, [&](const auto& entry) {
        return entry.Id == chapter && entry.status == Career::Status::Unlocked &&
               std::ranges::any_of(entry.matches, [&](const auto& step) {
                   return step.Id == match && step.ChapterId == chapter && step.status == Career::Status::Unlocked;
               });
    });
}

// All fields of a batting drill. `DESCRIBE` needs them for every kind of drill, because it does not add inherited fields.
#define BATTING_DRILL_FIELDS                                                                                                     \
    m_BallsCount, m_TargetStrikeCount, m_BowlerHanded, m_BatsmanHanded, m_BowlerType, m_BatsmanTier, m_BowlerTier,               \
        m_BowlingSide, m_BowlingSpeed, m_EnableFielders, fieldingData, m_UseBowlerPitchPosition, m_PitchPosition,                \
        m_UseRandomSpinAngle, m_SpinAngle, m_ResetBallTime, m_ShotType, m_AllowCameraMovement, m_UseFrontCamera
// A new field that all batting drills share belongs in the macro above, which each drill type
// below repeats before its own fields. If it were added to `BasicBattingTrainingData` alone, the
// descriptions of the special drills would lack it. `HitObjectData` and the bowling drill do not
// use the macro and list their own fields.
DESCRIBE_ENUM(TrainingModeType, ObjectHit, BoundryHit, ShotInDirection, StrikeTheBall, RunningTraining, CancelRunTraining,
              CollectRunsInRegion, MoveBatsmanAlongPitchMarker, None)
DESCRIBE_ENUM(ShotType, None, Grounded, Lofted)
DESCRIBE_ENUM(NodeType, BattingTraining, BowlingTraining, CompleteMatch, SkillMatch, None)
DESCRIBE(RegionType, R0, R1, R2, R3, R4, R5, R6, R7, R8, R9, R10, R11)
DESCRIBE(BasicFieldingData, m_NoOfFielders, m_FieldersPosition)
DESCRIBE(BasicBattingTrainingData, BATTING_DRILL_FIELDS)
DESCRIBE(BoundryTrainingData, BATTING_DRILL_FIELDS, m_BoundryType, m_TargetBoundryCount)
DESCRIBE(RegionShotTrainingData, BATTING_DRILL_FIELDS, m_RegionsToCheck, m_BoundryType)
DESCRIBE(ColectRunsInRegionData, BATTING_DRILL_FIELDS, m_RegionsToCheck, m_RunsToCollect)
DESCRIBE(CancelRunTrainingData, BATTING_DRILL_FIELDS, m_CancelRunCount)
DESCRIBE(RunningTrainingData, BATTING_DRILL_FIELDS, m_RunsOnOneBall, m_GoalCount)
DESCRIBE(HitObjectData, m_ObjectToHit, m_Position, m_HitCount, m_BallsCount)
DESCRIBE(ObjectHitTrainingData, BATTING_DRILL_FIELDS, m_HitObjectData)
DESCRIBE(BasicBowlingTrainingData, m_BowlerHanded, m_BowlerTier, m_BowlerType, m_EnableBatsman, m_BatsmanHanded, m_BatsmanTier,
         m_EnableWicketKeeper, m_EnableFielders, fieldingData, m_CheckFieldingBehavior, m_FieldingBehavior, m_BallsCount,
         m_TaskCount, m_PitchRegionsToCheck, m_CheckWicket, m_WicketType, m_BowlingSidesToCheck, m_SpinTypesToCheck,
         m_ResetBallTime, m_AllowCameraMovement)
DESCRIBE(Node, m_Title, m_TitleDescription, m_ObjectiveDescription, m_RewardDescription, m_HowTo, m_TeamLevel, m_IsUserBatting,
         m_MatchType, m_CompleteMatchConfig, m_SkillMatchId, m_BattingTrainingMode, m_BoundryTrainingData,
         m_BallStrikeTrainingData, m_RegionShotTrainingData, m_ObjectHitTrainingData, m_RunningTrainingData,
         m_CancelRunTrainingData, m_ColectRunsInRegionData, m_MoveAlongPitchmarkerTrainingData, m_BasicBowlingTrainingData)
DESCRIBE(Chapter, m_Id, m_Name, m_Nodes)
DESCRIBE(ChaptersConfig, m_Chapters)
DESCRIBE_ENUM(Career::Status, Locked, Unlocked, Completed)
DESCRIBE(Career::MatchData, Id, ChapterId, status)
DESCRIBE(Career::ChapterData, Id, status, matches)
DESCRIBE(CMProgressData, chapters)
