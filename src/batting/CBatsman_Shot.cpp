// Chooses the striker's stroke for a ball, and finds the moment when the bat meets it.
#include "batting/CBatsman.h"
#include "batting/CBatsmanModuleHandler.h"
#include "batting/CBattingAI.h"
#include "batting/ExtensionMethods_Batting.h"
#include "bowling/BallPath.h"
#include "bowling/CBallModuleHandler.h"
#include "data/BallEnums.h"
#include "data/CGameSettings_CutScenes.h"
#include "data/CGameSettings_Decisions.h"
#include "data/CGameSettings_Delivery.h"
#include "data/CGameSettings_Innings.h"
#include "data/CGameSettings_Players.h"
#include "data/CGameSettings_Shot.h"
#include "data/CQBModelPlayer.h"
#include "flow/CGameFSM.h"
#include "foundation/DebugUtils.h"
#include "match/CGameModuleHandler.h"
#include "platform/animation/Animator.h"
#include "platform/core/Describe.h"
#include "platform/core/Time.h"
#include "presentation/CAnimationEnums.h"
#include "presentation/figure/ClipPositions.h"
#include "scoring/CBallDataVO.h"
#include "scoring/CMatchData.h"

using Shot = CAnimationEnums::BatsmanAnimation;
using enum Shot;

namespace {
// Most strokes are blended from two clips: one for a ball far on the leg side, one for a ball far on the off side.
const std::map<Shot, std::pair<Shot, Shot>> BlendedClips{
    {H3_CoverDrive, {h3_r3_o1_el_c3_frontfoot_coverdrive_vb, h3_r3_o1_er_a3_frontfoot_coverdrive_vb}},
    {H3_StraightDrive, {h3_r1_o1_el_c3_frontfoot_straightdrive_vb, h3_r1_o1_er_a3_frontfoot_straightdrive_vb}},
    {H3_OnDrive, {h3_r9_o2_el_c3_ondrive, h3_r9_o2_er_a3_ondrive}},
    {H3_FrontfootFlick, {h3_r9_o3_el_c3_frontfoot_flick, h3_r9_o3_er_a3_frontfoot_flick}},
    {H3_SquareCut, {h3_r4_o1_el_c3_on_knee_squarecut, h3_r4_o1_er_a3_on_knee_squarecut}},
    {H3_ThirdMan, {h3_r6_o1_el_c3_deflect_towards_thirdman, h3_r6_o1_er_a3_deflect_towards_thirdman}},
    {H3_LegGlance, {h3_r7_o2_el_c3_legglance, h3_r7_o2_er_a3_legglance}},
    {H3_Sweep, {h3_r8_o2_el_c3_sweep, h3_r8_o2_er_a3_sweep}},
    {H2_BackfootStraightDrive, {h2_r1_o1_el_c2_backfoot_straightdrive, h2_r1_o1_er_a2_backfoot_straightdrive}},
    {H2_Backfoot_CoverShot, {h2_r2_o2_el_c2_backfoot_covershot_hb, h2_r2_o2_er_a2_backfoot_covershot_hb}},
    {H2_FrontfootSquareCut, {h2_r5_o1_el_c2_frontfoot_squarecut_hb, h2_r5_o1_er_a2_frontfoot_squarecut_hb}},
    {H2_LateCut, {h2_r6_o1_el_c2_latecut, h2_r6_o1_er_a2_latecut}},
    {H2_BackfootLegGlance, {h2_r7_o4_el_c2_backfoot_legglance, h2_r7_o4_er_a2_backfoot_legglance}},
    {H2_FrontfootPull, {h2_r9_o1_el_c2_frontfoot_pull, h2_r9_o1_er_a2_frontfoot_pull}},
    {H2_SlogShotOnDrive, {h2_r10_o1_el_c2_slog_hb, h2_r10_o1_er_a2_slog_hb}},
    {H1_FrontfootStraightDrive, {h1_r1_o1_el_c1_frontfoot_straightshot_hb, h1_r1_o1_er_a1_frontfoot_straightshot_hb}},
    {H1_BackfootStraightCoverDrive, {h1_r1_o2_el_c1_backfoot_covershot_hb, h1_r1_o2_er_a1_backfoot_covershot_hb}},
    {H1_FrontfootStraightSquareCut, {h1_r4_o1_el_c1_frontfoot_squarecut_hb, h1_r4_o1_er_a1_frontfoot_squarecut_hb}},
    {H1_Uppercut, {h1_r6_o1_el_c1_uppercut, h1_r6_o1_er_a1_uppercut}},
    {H1_Uppercut_2, {h1_r6_o1_el_c1_uppercut, h1_r6_o1_er_a1_uppercut}},
    {H1_FrontfootPull, {h1_r7_o2_el_c1_front_foot_pull, h1_r7_o2_er_a1_front_foot_pull}},
    {H1_BackfootPull, {h1_r11_o1_el_c1_backfoot_pull, h1_r11_o1_er_a1_backfoot_pull}},
    {H3_StraightShot_Loft, {h3_r1_o2_el_c3_straightshot_hb_loft, h3_r1_o2_er_a3_straightshot_hb_loft}},
    {H3_CoverShot_Loft, {h3_r3_o2_el_c3_covershot_hb_loft, h3_r3_o2_er_a3_covershot_hb_loft}},
    {H3_Sweep_Loft, {h3_r9_o2_el_c3_sweep_loft, h3_r9_o2_er_a3_sweep_loft}},
    {H3_Paddlesweep_Ground, {h3_r9_o3_el_c3_paddlesweep_ground, h3_r9_o3_er_a3_paddlesweep_ground}},
    {H3_Slog_Onside_Loft, {h3_r9_o2_el_c3_slog_onside_loft, h3_r9_o2_er_a3_slog_onside_loft}},
    {H2_FrontFoot_StraightShot_Loft,
     {h2_r1_o1_el_c2_frontfoot_straightshot_hb_loft, h2_r1_o1_er_a2_frontfoot_straightshot_hb_loft}},
    {H2_BackFoot_CoverDrive_Ground, {h2_r3_o2_el_c2_backfoot_coverdrive_ground, h2_r3_o2_er_a2_backfoot_coverdrive_ground}},
    {H2_Vintage_SquareDrive_Ground, {h2_r5_o2_el_c2_vintage_squaredrive_ground, h2_r5_o2_er_a2_vintage_squaredrive_ground}},
    {H2_BackFoot_Pull_Ground, {h2_r9_o2_el_c2_backfoot_pull_ground, h2_r9_o2_er_a2_backfoot_pull_ground}},
    {H2_BackFoot_OnDrive_Ground, {h2_r9_o6_el_c2_backfoot_ondrive_ground, h2_r9_o6_er_a2_backfoot_ondrive_ground}},
    {H1_FrontFoot_CoverShot_Loft, {h1_r1_o1_el_c1_frontfoot_covershot_hb_loft, h1_r1_o1_er_a1_frontfoot_covershot_hb_loft}},
    {H2_FrontFootOndrive, {h2_r9_o5_el_c2_frontfoot_ondrive, h2_r9_o5_er_a2_frontfoot_ondrive}}};

std::shared_ptr<CBallDataVO> LastBall() {
    const auto hub = CGameModuleHandler::Instance();
    return hub && hub->m_matchdata ? hub->m_matchdata->GetLastBallData() : nullptr;
}
} // namespace

void CBatsman::SetSelectedRegion(int region) {
    m_RegionSeleted = region;
    m_RegionType = static_cast<CHitRegionTypes_RegionType>(region);
}

// Finds the cell of the batting grid that the ball comes to: the column leads from the batsman's legs (C) outwards to the off
// side (A), the row is the ball's height.
void CBatsman::SetGridAndRegionCalculations() {
    m_Grid = CGameSettings::m_ExpectedBattingGridName = GetBallHitGridIdBy(m_BallTargetPosition, false);
    m_Height = GetBallHitGridIdBy(m_BallTargetPosition, true);
    DebugUtils::Warning("BattingGrindName " + m_Grid + " GridHeight " + m_Height);
}
void CBatsman::SetHeightGridAndRegionCalculations_Multiplayer(const std::string& gridName, const std::string& height) {
    if (gridName.empty()) DebugUtils::Error("GridName is empty!!!");
    if (height.empty()) DebugUtils::Error("Height is empty!!!");
    m_Grid = CGameSettings::m_ExpectedBattingGridName = gridName;
    m_Height = height;
    DebugUtils::Warning("BattingGrindName " + m_Grid + " GridHeight " + m_Height);
}
std::string CBatsman::GetBallHitGridIdBy(Vec3 m_BallPosition, bool m_HeightCheck) const {
    const char row = static_cast<char>('0' + GetHeightIndex(m_BallPosition.y, a_CellHeight));
    if (m_HeightCheck) return {'H', row};
    constexpr float a = 0.895f, b = 0.512f, c = 0.356f; // widths of the columns A, B and C in metres
    const float legs = c * 2 / 3, feet = -c / 3;
    const float side = m_BallPosition.x - Object().Position().x;
    const float x = IsLeftHanded() ? -side : side;
    char column = 'D'; // the ball is out of reach
    if (!IsBallAboveHightLimit(m_BallPosition)) {
        if (x > feet && x <= legs)
            column = 'C';
        else if (x > feet - b && x <= feet)
            column = 'B';
        else if (x > feet - b - a && x <= feet - b)
            column = 'A';
    }
    return {column, row};
}
int CBatsman::GetHeightIndex(float a_YPos, float height) {
    if (a_YPos >= 0 && a_YPos < height) return 3;
    return a_YPos >= height && a_YPos < 2 * height ? 2 : 1;
}

void CBatsman::ReceiveShotDirection(Vec3 aDirection) {
    m_ShotDirection = aDirection;
    m_currentShotData = GetAnimationFor(aDirection, m_Height);
    if (!m_currentShotData) return;
    const Vec3 contact = m_currentShotData->m_HitPosition;
    CGameSettings::m_ShotLocalContactPoint = Vec3(Object().LocalToWorld() * Vec4(contact, 1));
    CGameSettings::m_ShotWorldContactPoint = contact;
    AssignAnimationEdgeCatogory();
}
std::shared_ptr<CBatsmanAnimationData> CBatsman::GetAnimationFor(Vec3 direction, const std::string& height) {
    const auto batting = BatsmanModuleHandler();
    const int region = batting->GetRegionNumber(batting->GetShotAngleInDegree(direction));
    SetSelectedRegion(region);
    DebugUtils::Log("REGION:: " + std::to_string(region));
    const bool isLofted = CGameSettings::ShotType == CGameSettings::EShotType::Lofted;
    const int column = height == "H1" ? 0 : height == "H2" ? 2 : height == "H3" ? 4 : -1;
    _animName = GetAnimationNameOf(m_QBPlayer ? CGameSettings::GetPlayerSH(m_QBPlayer->m_iID) : 0, region,
                                   column < 0 ? 0 : column + (isLofted ? 1 : 0));
    DebugUtils::Log("Animation Selected : " + _animName);

    aLst.clear();
    for (const auto& stroke : batting->m_LstOfAnimations)
        if (!stroke.m_LstRegion.empty() && NameOf(stroke.m_Animation) == _animName) aLst.push_back(stroke);
    if (aLst.empty()) return nullptr;
    CGameSettings::BallCanBeHit = true;
    const auto fitting = std::find_if(aLst.begin(), aLst.end(), [isLofted](const auto& stroke) {
        return stroke.m_LstShotType.size() == 2 && stroke.m_LstShotType[isLofted ? 1 : 0];
    });
    const auto shot = std::make_shared<CBatsmanAnimationData>(fitting == aLst.end() ? aLst.front() : *fitting);
    BlendTreeContactPointCalculation(*shot);
    if (IsLeftHanded()) shot->m_HitPosition.x *= -1;
    return shot;
}
std::string CBatsman::GetAnimationNameOf(int ePlayerTier, int region, int grid) const {
    DebugUtils::Log("REGION:" + std::to_string(region) + " GRID:" + std::to_string(grid));
    DebugUtils::Log("PlayerTYpe:" + NameOf(static_cast<CQBModelPlayer_EPlayerTier>(ePlayerTier)));
    using Tables = Batsman_Constants::AnimationData;
    static constexpr std::array tables{&Tables::BronzeAnimData, &Tables::SilverAnimData, &Tables::GoldAnimData,
                                       &Tables::PlatinumAnimData};
    const auto& table =
        0 <= ePlayerTier && ePlayerTier < 4 ? *tables[static_cast<size_t>(ePlayerTier)] : Tables::LegendaryAnimData;
    return table.at(static_cast<size_t>(region)).at(static_cast<size_t>(grid));
}

// Blends the two clips of the stroke so that the bat meets the ball's path: the nearer the ball is to the contact point of one
// clip, the more weight that clip has.
void CBatsman::BlendTreeContactPointCalculation(CBatsmanAnimationData& a_Shot) {
    m_ShotAnimationWeight = 0;
    const auto extremes = BlendedClips.find(a_Shot.m_Animation);
    if (extremes == BlendedClips.end()) return;
    const auto [leftClip, rightClip] = extremes->second;
    Vec3 left(0), right(0);
    int found = 0;
    for (const auto& stroke : BatsmanModuleHandler()->m_LstOfAnimations) {
        if (found == 2) break;
        if (stroke.m_Animation != leftClip && stroke.m_Animation != rightClip) continue;
        ((stroke.m_Animation == leftClip) != IsLeftHanded() ? left : right) = GetContactPosition(stroke.m_HitPosition);
        ++found;
    }
    const Vec3 ball = GameModuleHandler()->GetBallPositionAsPerBatingGrid((left.z + right.z) / 2);
    a_Shot.m_HitPosition = ball;
    const float width = left.x == right.x ? 0.001f : std::abs(left.x - right.x);
    m_ShotAnimationWeight = CGameSettings::m_eMissedProbability && !CGameSettings::BallAndShotInSameRegion
                                ? 0.5f
                                : std::clamp(1 - std::abs(right.x - ball.x) / width, 0.0f, 1.0f);
}
Vec3 CBatsman::GetContactPosition(Vec3 a_HitPosition) const {
    if (IsLeftHanded()) a_HitPosition.x *= -1;
    return Vec3(Object().LocalToWorld() * Vec4(a_HitPosition, 1));
}

void CBatsman::AssignAnimationEdgeCatogory() {
    SetAnimationEdgeType(ExtensionMethods::ToEdgeType(m_currentShotData->m_Animation, CGameSettings::m_edgeCategory));
}
void CBatsman::SetAnimationEdgeType(CGameSettings_EdgeCategory edgeCategory) {
    if (!CGameSettings::ReplayMode)
        CGameSettings::m_edgeCategory = edgeCategory;
    else if (const auto ball = LastBall())
        CGameSettings::m_eEdgeParam = ball->edgeType;
    CGameSettings::m_eEdgeParamBackup = CGameSettings::m_eEdgeParam;
}

void CBatsman::PlayShotAnimation() {
    if (!m_currentShotData) return;
    const auto shot = m_currentShotData->m_Animation;
    CGameSettings::m_bShotAnimationPlayed = true;
    CGameSettings::CurrentBatsmanAnimation = shot;
    PlayAnimation(shot, true);
    if (NameOf(shot).find("Frontfoot") != std::string::npos) CGameSettings::isFrontFootAnimation = true;
}
int CBatsman::GetAnimationIndexForCurrentShotForVisibility() const {
    const auto timings = BatsmanModuleHandler()->m_PerfectRegionData;
    if (!m_currentShotData || !timings) return -1;
    for (size_t i = 0; i < timings->m_lstAnimations.size(); ++i)
        if (timings->m_lstAnimations[i].m_BatsmanAnimations == m_currentShotData->m_Animation) return static_cast<int>(i);
    return -1;
}

void CBatsman::InitiateBattingAIShots() {
    auto& mind = BatsmanModuleHandler()->m_BattingAI();
    using Strategy = CGameSettings::EShotStrategy;
    const bool blocks = CGameSettings::PlayCutsceneforDefenseShots = mind.CanDefeanceBall();
    if (const auto ball = CGameSettings::ReplayMode ? LastBall() : nullptr) {
        CGameSettings::m_ShotStrategy = ball->m_ShotStrategy;
        CGameSettings::ShotType = ball->m_ShotType;
        m_ShotDirection = CGameSettings::m_vecShotDirection;
    } else {
        const auto strategy = CGameSettings::m_ShotStrategy = blocks ? Strategy::DefeanceBall : mind.GetShotStrategy();
        CGameSettings::ShotType = static_cast<CGameSettings::EShotType>(
            mind.GetShotTypeFor(blocks ? EBattingTactics::Defensive : EBattingTactics::None));
        m_ShotDirection = strategy == Strategy::PlayBall ? mind.GetShotDirectionForAI() : mind.GetShotDirectionByGrid(m_Grid);
        CGameSettings::m_vecShotDirection = m_ShotDirection;
    }
    if (CGameSettings::m_ShotStrategy == Strategy::LeaveBall || CGameSettings::m_ShotStrategy == Strategy::PerfectSpinBall)
        GameModuleHandler()->StrikerChangeStateTo(CBatsmanState_StateEvents::LeaveTheBall);
    ReceiveShotDirection(m_ShotDirection);
}

void CBatsman::SlideBatsmanTillXContactPosition(float a_BallTravelTime) {
    const float ball = GameModuleHandler()->GetBallPointInTrajectoryForZ(CGameSettings::m_ShotWorldContactPoint.z).m_position.x;
    const float way = ball - CGameSettings::m_ShotLocalContactPoint.x, x = Object().Position().x;
    Run(SlideBatsmanXDirection(a_BallTravelTime, CGameSettings::m_ShotWorldContactPoint.x <= x ? x + way : x - std::abs(way)));
}
Routine CBatsman::SlideBatsmanXDirection(float a_BallTravelTime, float a_FinalX) {
    const float from = Object().Position().x;
    for (float time = 0; time < a_BallTravelTime; time += Time::FixedStep) {
        Vec3 place = Object().Position();
        place.x = Lerp(from, a_FinalX, time / a_BallTravelTime);
        Object().SetPosition(place);
        co_await NextFrame();
    }
}

// A well-timed stroke may be sped up enough to meet even the fastest ball before it reaches the stumps. A late stroke may not, so
// that the batsman can be bowled.
float ExtensionMethods::MaxStrokeAnimationSpeed() {
    using Feedback = CGameSettings::ETimingFeedback;
    const bool isTimed =
        CGameSettings::TimingFeedback == Feedback::Well_Timed || CGameSettings::TimingFeedback == Feedback::Perfectly_Timed;
    return isTimed ? 9 : 4;
}
// Adapts the clip's speed so that the bat comes down when the ball arrives. If the stroke was early, the batsman waits with the
// bat raised; if it was late, the whole clip runs faster.
void CBatsman::SynchroniseStrokeWithBall() {
    // `swing`: seconds of the clip in which the bat comes down; `slowest`: the lowest speed of the clip, as a share of its normal
    // speed
    constexpr float swing = 0.2f, slowest = 0.2f;
    const auto ahead = SecondsToContact();
    const float speed = m_Animator ? m_Animator->Speed : 0;
    const auto left = ahead && speed > 0 ? m_Animator->TimeUntilEvent("BallInBatZone") : std::nullopt;
    if (!left) return;
    const float clip = *left * speed, ball = std::max(*ahead, 0.001f);
    const bool canWait = clip > swing && ball > clip;
    SetAnimatorSpeed(std::clamp(canWait ? (clip - swing) / (ball - swing) : clip / ball, slowest,
                                ExtensionMethods::MaxStrokeAnimationSpeed()));
}
std::optional<float> CBatsman::SecondsToContact() const {
    if (ShotPlayed || !CGameSettings::BallCanBeHit || m_ExpectedContactTime <= 0) return {};
    return static_cast<float>(m_ExpectedContactTime - Time::Now());
}
Vec3 CBatsman::SweetSpot() const {
    const auto bat = m_BatBoneTip ? m_BatBoneTip->Parent() : Ref<SceneObject>();
    return bat ? bat->Position() + bat->Rotation() * ::SweetSpot : Object().Position();
}

void CBatsman::AnimEventBallInBatZone() {
    if (!CGameFSM::S_FSM || ShotPlayed) return;
    SetAnimatorSpeed(1);
    ShotPlayed = true;
    m_ShotPlayedTime = Time::Now();
    const auto hub = GameModuleHandler();
    if (CGameSettings::m_userPlayedTutorial || !CGameSettings::IsPlayerBatting) {
        hub->CheckIfWideBall();
        if (CGameSettings::m_GoingToBeWideBall || !CGameSettings::BallCanBeHit) return;
    } else { // in the tutorial the user's strokes always hit the ball perfectly
        const auto ball = CGameSettings::ReplayMode ? LastBall() : nullptr;
        CGameSettings::BallCanBeHit = true;
        CGameSettings::TimingFeedback = ball ? ball->replayTimingFeedback : CGameSettings::ETimingFeedback::Perfectly_Timed;
        CGameSettings::ShotProbability = CGameSettings::BattingShotProbability::Perfect_Shot_Selection;
    }
    hub->BallModuleHandler()->BallInBatZone();
}

DESCRIBE_ACTIONS(CBatsman, BallInBatZone)
