#include "batting/CBattingAI.h"
#include "batting/CBatsman.h"
#include "batting/CBatsmanModuleHandler.h"
#include "bowling/BowlingEnums.h"
#include "bowling/CBowler.h"
#include "bowling/CBowlingData.h"
#include "bowling/CBowlingModuleHandler.h"
#include "bowling/ScoringShotHistory.h"
#include "data/BallEnums.h"
#include "data/CGameSettings_Decisions.h"
#include "data/CGameSettings_Delivery.h"
#include "data/CGameSettings_Innings.h"
#include "data/CGameSettings_Shot.h"
#include "data/CQBModelPlayer.h"
#include "data/GameplayConstants.h"
#include "fielding/CFieldingModuleHandler.h"
#include "fielding/CWicketKeeper.h"
#include "fielding/CWicketKeeperModuleHandler.h"
#include "flow/CGameFSM.h"
#include "foundation/CDebugSettings.h"
#include "foundation/CUtilities_Chance.h"
#include "foundation/CUtilities_Ranges.h"
#include "foundation/DebugUtils.h"
#include "foundation/ModeInfo.h"
#include "match/AIControl.h"
#include "match/CGameModuleHandler.h"
#include "match/Overs.h"
#include "match/WholeMatches.h"
#include "platform/core/Describe.h"
#include "scoring/CMatchDataVO.h"
#include "scoring/CMatchScoreManager.h"

using Length = CGameSettings::eBallPitchingRegion;
using Region = CGameSettings::BattingShotTimingRegion;

namespace {
using Config = GameplayConstants::Config;
constexpr float MaxPossibleRunRate = 36; // runs per over: a six from every ball
// per cent of timing that a batsman loses for each point by which the bowler's Swing exceeds m_PerfectSpinAttributeLimit
constexpr float TimingLossPerSwingPoint = 0.33f;

// in a test match only the fourth innings has a target
bool IsChasingTarget() {
    using enum CGameSettings::EMatchInnings;
    return CGameSettings::ECurrentInning == (CurrentMode().IsTestMatch ? FourthInning : SecondInning);
}
float RequiredRunRate() { return CGameFSM::S_FSM->MatchScoreManager->GetTargetRunRateForAI(); }
int BallsBowled() { return CGameFSM::S_FSM->MatchScoreManager->BowlingSide()->m_BallsBowled; }
// Super overs, scripted situations, drills and single overs use Config::TargetRunRateRange instead of DesiredRunRate.
bool UsesDesiredRunRate() { return IsWholeMatch() && !CurrentMode().IsSuperOver && Overs::PerInnings() >= 2; }
int BallsLeft() { return Overs::ExpectedBallsPerInnings() - BallsBowled(); }
// Runs per over that a team normally tries for: the fewer balls each remaining wicket has to last, the more.
float TypicalRunRateForWicketsLeft() {
    // `Fastest`: the most runs per over. `Half`: balls that each remaining wicket has to last for, at which a team aims for half
    // of `Fastest`.
    constexpr float Fastest = 18, Half = 11;
    const float slowest = IsLongMatch() ? 6.5f : 0;
    const int wickets = CGameSettings::m_MaxWickets - CGameFSM::S_FSM->MatchScoreManager->GetTotalWickets();
    const float balls = static_cast<float>(std::max(BallsLeft(), 1)) / static_cast<float>(std::max(wickets, 1)) / Half;
    return std::max(slowest, Fastest / (1 + balls * balls));
}
bool IsLofted() { return CGameSettings::ShotType == CGameSettings::EShotType::Lofted; }
bool IsLoftedInFullMatch() { return IsLofted() && UsesDesiredRunRate(); }
bool IsWeakAI() { return CDebugSettings::IsOn(&CDebugSettings::m_WeakAI); }
float RollPercent() { return Random::Shared().Between(0.0f, 100.0f); }
bool IsPaceBowler() { return CBowlingModuleHandler::IsBowlerFastOrMedium(CGameSettings::CurrentBowlerType); }
// True if the user has bowled a full or good length, and released the ball at the right moment.
bool IsWellBowledByUser() {
    constexpr float NearTheGreen = 90;
    const auto length = CGameSettings::CurrentBallPitchingRegion;
    return !AIControl::IsBowling() && CGameSettings::SweetSpotPct_BowlingPrecisionMeter >= NearTheGreen &&
           (length == Length::Good || length == Length::Full || length == Length::Yorker);
}
CPlayerAttributes::Bowling BowlersSkills() {
    const auto bowler = CGameModuleHandler::Instance()->BowlingModuleHandler()->Bowler();
    return bowler && bowler->m_QBPlayer ? bowler->m_QBPlayer->m_PlayerAttributes.m_Bowling : CPlayerAttributes::Bowling();
}
} // namespace

CBattingAI::CBattingAI() : random(Random::Shared().Next()) {}
Ref<CBatsmanModuleHandler> CBattingAI::Batting() { return CGameModuleHandler::Instance()->BatsmanModuleHandler(); }
Ref<CBatsman> CBattingAI::Striker() { return Batting()->m_Striker; }

// The run rate that the AI tries for. A target changes it only within limits: below the typical rate if few runs are needed,
// above it if many are. In a long match the AI does not risk wickets for a target that is out of reach.
float CBattingAI::DesiredRunRate() const {
    // `Least` and `Boldest` are multiples of the typical run rate; `Most` is in runs per over.
    constexpr float Least = 0.75f, Boldest = 1.5f, Most = 22;
    const float usual = TypicalRunRateForWicketsLeft(), most = IsLongMatch() ? std::min(Most, usual * Boldest) : Most;
    // In a test match time is short, so the AI risks more. The team that bats last may lose if the time runs out, so it is
    // never cautious.
    const bool isTest = CurrentMode().IsTestMatch;
    if (!IsChasingTarget()) return m_InningsRiskFactor * usual * (isTest ? 1.25f : 1);
    // Ones and twos are enough: nobody slogs with 3 runs to get off 30 balls.
    if (!isTest && RequiredRunRate() < Config::TargetRunRateRange.Min) return RequiredRunRate();
    return std::max(m_InningsRiskFactor, isTest ? 1 : Least) * std::clamp(RequiredRunRate(), usual * Least, most);
}
// The share of good balls that actually beat the batsman. In a long match he is more careful if each wicket has to last for
// more balls, and he gets used to balls that pitch at the same spot. In a test match good balls are more dangerous, most of all
// on the worn pitch of the last innings.
float CBattingAI::ShareOfMissedGoodBalls() {
    if (!IsLongMatch()) return 1;
    // `Careless`: runs per over at which the batsman takes no care at all. `Most`: the greatest share of balls that beat him
    constexpr float Careless = 12, Most = 1;
    const bool isTest = CurrentMode().IsTestMatch;
    const float least = isTest ? 0.5f : 0.32f, worn = isTest && IsChasingTarget() ? 1.25f : 1;
    // Balls that pitch within 0.6 metres of each other count as alike. After twenty such balls the batsman is beaten half as
    // often.
    constexpr float Alike = 0.6f, Learnt = 20;
    const Vec3 pitched = CGameModuleHandler::Instance()->BowlingData()->BouncePosition();
    const auto known =
        std::ranges::count_if(m_BouncePointsOfDangerousBalls, [&](Vec3 ball) { return glm::distance(ball, pitched) < Alike; });
    m_BouncePointsOfDangerousBalls.push_back(pitched);
    const float hurry = TypicalRunRateForWicketsLeft() / Careless;
    return worn * std::clamp(hurry * hurry * hurry, least, Most) / (1 + static_cast<float>(known) / Learnt);
}
EBattingTactics CBattingAI::GetBattingTactics() const {
    if (UsesDesiredRunRate()) return EBattingTactics::Aggressive;
    const auto& [slow, fast] = Config::TargetRunRateRange;
    if (!IsChasingTarget())
        return CGameFSM::S_FSM->MatchScoreManager->BattingSide()->m_CurrentRunRate < fast ? EBattingTactics::Aggressive
                                                                                          : EBattingTactics::Defensive;
    const float rate = RequiredRunRate();
    if (rate > fast) return EBattingTactics::Aggressive;
    return rate < slow ? EBattingTactics::Defensive : EBattingTactics::Balanced;
}

// Decides whether the batsman only blocks the ball: a full ball at the stumps from a fast bowler, unless the batsman attacks.
bool CBattingAI::CanDefeanceBall() {
    m_CanDefeanceBall = false;
    if (IsWeakAI() || GetBattingTactics() == EBattingTactics::Aggressive) return false;
    const auto length = CGameSettings::CurrentBallPitchingRegion;
    if (Striker()->m_Grid == "B3" && (length == Length::Full_Toss || length == Length::Yorker) &&
        BowlersSkills().Speed > m_PerfectSpeedAttributeLimit)
        m_CanDefeanceBall = IsPaceBowler();
    return m_CanDefeanceBall;
}
CGameSettings_EShotStrategy CBattingAI::GetShotStrategy() {
    if (IsWeakAI()) return EShotStrategy::LeaveBall;
    const auto length = CGameSettings::CurrentBallPitchingRegion;
    if (RollPercent() < m_m_ProbabilityForPerfectSpinHitBall && BowlersSkills().Swing > m_PerfectSpinAttributeLimit &&
        CBowlingModuleHandler::IsSpinnerBowler(CGameSettings::CurrentBowlerType) && length == Length::Full)
        return CGameSettings::m_ShotStrategy = EShotStrategy::PerfectSpinBall;
    const float movement = IsWellBowledByUser() ? BowlersSkills().Swing - m_PerfectSpinAttributeLimit : 0;
    const auto timing = static_cast<float>(RandomPercent());
    const float safe = Striker()->GetStrikerTiming() - movement * TimingLossPerSwingPoint;
    if (movement > 0 && timing - safe > (100 - safe) * (1 - ShareOfMissedGoodBalls()))
        return CGameSettings::m_ShotStrategy = EShotStrategy::PerfectSpinBall;
    if (timing <= Striker()->GetStrikerTiming()) return EShotStrategy::PlayBall;
    const std::string& cell = Striker()->m_Grid;
    const auto pace = CGameSettings::m_BowlingSpeed;
    const bool isBouncer = (length == Length::Short || length == Length::Very_Short) && (cell == "B1" || cell == "C1") &&
                           IsPaceBowler() && (pace == EBowlingSpeed::Thunder_Bolt || pace == EBowlingSpeed::Lightning_Fast);
    return RollPercent() < m_m_ProbabilityForBallLeave && isBouncer ? EShotStrategy::LeaveBall : EShotStrategy::PlayBall;
}

int CBattingAI::GetShotTypeFor(EBattingTactics tactics) {
    if (tactics == EBattingTactics::None) tactics = GetBattingTactics();
    double lofted = tactics == EBattingTactics::Balanced ? m_BalancedLoftShotProbability : m_DefensiveLoftShotProbability;
    if (tactics == EBattingTactics::Aggressive) {
        lofted = m_MinAggressiveLoftShotProbability;
        if (UsesDesiredRunRate()) {
            if (BallsBowled() == 0) m_InningsRiskFactor = random.Between(0.5f, 1.5f); // a new value for each innings
            // An innings with only grounded shots brings 7 runs per over, an innings with only lofted shots 21.
            lofted = CUtilities::NormaliseInRange(DesiredRunRate(), 7, 21, m_DefensiveLoftShotProbability, 95);
        } else if (IsChasingTarget()) {
            lofted = CUtilities::NormaliseInRange(std::min(RequiredRunRate(), MaxPossibleRunRate), Config::TargetRunRateRange.Max,
                                                  MaxPossibleRunRate, m_MinAggressiveLoftShotProbability,
                                                  m_MaxAggressiveLoftShotProbability);
            // A batsman with little power and elevation plays fewer lofted shots in the first half of the innings.
            const auto& skills = Striker()->m_QBPlayer->m_PlayerAttributes.m_Batting;
            const int hitting = (skills.Power + skills.Elevation) / 2;
            if (RandomPercent() > hitting && BallsBowled() <= CGameSettings::MaxBallToLoopAGame / 2) lofted = hitting;
        }
    }
    CUtilities::Weights<int> shots{{0, 100 - lofted}, {1, lofted}};
    return CUtilities::ProbabilityGenerator(shots);
}
// Decides at random whether a lofted shot is mistimed. The chance is higher for a batsman with low timing, if more runs are
// needed than a team normally scores, and in long matches. The pressure of a chase adds to it, but less in a longer innings.
bool CBattingAI::ShouldMistimeLoft() const {
    if (!IsLoftedInFullMatch()) return false;
    const bool isLong = IsLongMatch(), isLongChase = isLong && IsChasingTarget();
    const auto overs = static_cast<float>(Overs::PerInnings());
    // per cent of lofted shots that fail because of a chase
    const float nervous = isLongChase ? std::min(7.5f, 150 / overs) : 0;
    const float unpractised = isLong ? std::max(19.0f, overs / 2) : 0;
    const float mistimed = 100 - Striker()->GetStrikerTiming() + unpractised + nervous;
    const float forTwiceTheUsual = isLongChase ? 20 : 60;
    return RollPercent() < mistimed + forTwiceTheUsual * std::max(0.0f, DesiredRunRate() / TypicalRunRateForWicketsLeft() - 1);
}
CGameSettings_BattingShotTimingRegion CBattingAI::GetBattingShotTimingRegion() {
    static constexpr std::array beaten{Region::EarlyMiss, Region::TooEarly, Region::Early},
        careful{Region::Early, Region::Perfect, Region::Late};
    static constexpr std::array mistimed{Region::Early, Region::Late};
    const auto oneOf = [](const auto& regions) { return regions[static_cast<size_t>(CUtilities::RandomIndex(regions.size()))]; };
    switch (CGameSettings::m_ShotStrategy) {
    case EShotStrategy::PlayBall: return ShouldMistimeLoft() ? oneOf(mistimed) : Region::Perfect;
    case EShotStrategy::PerfectSpinBall: return oneOf(beaten);
    default: return oneOf(careful);
    }
}

float CBattingAI::AngleSeenByStriker(const CFielder& player, float from) {
    const Vec3 way = player.Object().Position() - Striker()->Object().Position();
    const float turn = std::fmod(glm::degrees(std::atan2(way.x, way.z)) + 180 - from, 360.0f);
    return turn < 0 ? turn + 360 : turn;
}
CBattingAI::Players CBattingAI::FieldingPlayers(bool withBowler) {
    const auto hub = CGameModuleHandler::Instance();
    Players players;
    const auto add = [&players](Ref<CFielder> player) {
        if (player && std::find(players.begin(), players.end(), player) == players.end()) players.push_back(player);
    };
    if (const auto fielders = hub->FieldingModuleHandler())
        for (const auto& fielder : fielders->ListOfFielder()) add(fielder);
    if (withBowler) add(hub->BowlingModuleHandler()->Bowler());
    if (const auto keepers = hub->WicketKeeperModuleHandler()) add(keepers->m_WicketKeeperInstance);
    return players;
}
std::vector<CBattingAI::Gap> CBattingAI::GapsBetween(Players players, bool isAllRound, float from) {
    const auto angle = [from](const Ref<CFielder>& player) { return AngleSeenByStriker(*player, from); };
    std::ranges::stable_sort(players, {}, angle);
    std::vector<std::pair<float, Gap>> gaps;
    for (size_t i = 0; i < players.size(); ++i) {
        const bool isLast = i + 1 == players.size();
        if (isLast && !isAllRound) break;
        const auto &first = players[i], &next = players[(i + 1) % players.size()];
        gaps.push_back({angle(next) - angle(first) + (isLast ? 360 : 0),
                        {first, next, (first->Object().Position() + next->Object().Position()) * 0.5f, isLast}});
    }
    std::ranges::stable_sort(gaps, std::greater(), [](const auto& gap) { return gap.first; });
    std::vector<Gap> sorted;
    for (const auto& gap : gaps) sorted.push_back(gap.second);
    return sorted;
}
Vec3 CBattingAI::DirectionThrough(const Gap& gap) { return Normalised(gap.m_Center - Striker()->Object().Position()); }

// From 0 to 1, how open a direction is. For a lofted shot, 1 means that no fielder waits at the boundary there; for a grounded
// one, that it brings a run at any strength.
float CBattingAI::DirectionOpenness(Vec3 way) {
    // shares of the batsman's full power with which the direction is tested
    constexpr std::array<float, 3> Hard{0.4f, 0.6f, 0.8f};
    // Fielders at least `Deep` metres from the striker are at the boundary. Each of them covers `Wide` degrees to either side.
    constexpr float Deep = 45, Wide = 20;
    const Vec3 striker = Striker()->Object().Position();
    float gap = Wide;
    std::array<float, 3> runs{1, 1, 1};
    for (const auto& player : FieldingPlayers(true)) {
        const Vec3 place = VectorUtils::OnGround(player->Object().Position());
        if (glm::distance(place, striker) >= Deep) gap = std::min(gap, Angle(way, place - striker));
        for (size_t i = 0; i < Hard.size() && !IsLofted(); ++i)
            runs[i] = std::min(runs[i], ScoringShotHistory::RunsConceded(place, way, Hard[i]));
    }
    return IsLofted() ? gap / Wide : (runs[0] + runs[1] + runs[2]) / 3;
}
// the nearest direction wins among equally open ones, because a shot far from the ball's line loses power
Vec3 CBattingAI::FindOpenDirectionNear(Vec3 usual) {
    constexpr float Farthest = 80, Step = 10;
    std::vector<Vec3> ways{usual};
    for (float turn = -Farthest; turn <= Farthest; turn += Step)
        ways.push_back({std::sin(glm::radians(turn)), 0, -std::cos(glm::radians(turn))});
    std::ranges::stable_sort(ways, {}, [&](Vec3 way) { return Angle(way, usual); });
    return *std::ranges::max_element(ways, {}, &CBattingAI::DirectionOpenness);
}
// Even the widest gap may be covered. In a whole match the AI looks for the nearest open direction, because otherwise a user who
// sets the field against its usual shots would get the whole team out easily.
Vec3 CBattingAI::GetShotDirectionForAI() {
    const Vec3 usual = ChoosePreferredShotDirection();
    return IsWholeMatch() ? FindOpenDirectionNear(usual) : usual;
}
// Mostly a direction in which the batsman can hit this ball without an edge; now and then the widest gap in the whole field.
Vec3 CBattingAI::ChoosePreferredShotDirection() {
    // a lofted shot needs full power, so the AI hits in line with the ball
    if (IsLoftedInFullMatch()) return GetShotDirectionByGrid(Striker()->m_Grid);
    auto gaps = GapsBetween(FieldingPlayers(false), true);
    // leaves out the gaps behind the batsman: only light touches go there, which seldom bring a run
    if (IsLongMatch()) std::erase_if(gaps, [](const Gap& gap) { return DirectionThrough(gap).z > 0; });
    if (!gaps.empty() && static_cast<float>(RandomPercent()) <= m_PlayShotInAnyDirectionProbability)
        return DirectionThrough(gaps.front());
    return GetShotDirectionByGrid(Striker()->m_Grid);
}
Vec3 CBattingAI::GetShotDirectionByGrid(const std::string& grid) {
    const auto cell = Batting()->GetGridData(grid);
    const Vec3 direction =
        cell ? GetShotDirectionOf(Batting()->GetNormalisedClampedMinAngle(cell->m_InLineShotAngleLimit.m_MinAngle),
                                  Batting()->GetNormalisedClampedMaxAngle(cell->m_InLineShotAngleLimit.m_MaxAngle))
             : Normalised(Striker()->m_BallTargetPosition - Striker()->Object().Position());
    DebugUtils::Log("120::: " + NameOf(CGameSettings::m_ShotStrategy) + " :: " + grid +
                    " :: ShotDirection: " + CUtilities::GetPositionOfObject(direction.x, direction.y, direction.z));
    return direction;
}
Vec3 CBattingAI::GetShotDirectionOf(float minimum, float maximum) {
    // The angles are those for a right-hander. A left-hander's off side is on the other side, so the angles are mirrored.
    if (Striker()->IsLeftHanded()) std::tie(minimum, maximum) = std::pair(-maximum, -minimum);
    const Vec3 from = CUtilities::GetDirectionVectorFrom(minimum), to = CUtilities::GetDirectionVectorFrom(maximum);
    // metres from the striker; fielders farther away are at the boundary
    constexpr float Deep = 45;
    Players everybody = FieldingPlayers(true);
    if (IsLoftedInFullMatch()) // only fielders near the boundary can catch a lofted shot
        std::erase_if(everybody, [](const auto& player) {
            return glm::distance(player->Object().Position(), Striker()->Object().Position()) < Deep;
        });
    Players inRange;
    for (const auto& player : everybody) {
        const Vec3 way = player->Object().Position() - Striker()->Object().Position();
        if (CUtilities::Cross(from, way) > 0 && CUtilities::Cross(way, to) > 0) inRange.push_back(player);
    }
    if (inRange.size() == 1)
        for (const auto& gap : GapsBetween(everybody, true))
            if (gap.Fielder_0 == inRange.front() || gap.Fielder_1 == inRange.front()) return DirectionThrough(gap);
    const auto gaps = GapsBetween(inRange, false, minimum);
    return gaps.empty() ? Normalised((from + to) * 0.5f) : DirectionThrough(gaps.front());
}

void CBattingAI::SetDefensiveShotElevation() {
    Striker()->m_Elevation.NormalizedElevation = Config::Batting::GroundShotElevationAngle.Min;
}
namespace {
// Varies power and elevation at random. Grounded shots are often soft, for a single; lofted ones go high over the inner fielders.
// In a long match the AI tries for runs more often, but with less power, so that many lofted shots bounce before the boundary.
void RandomisePowerAndElevation(CBatsman& striker) {
    const bool isLong = IsLongMatch();
    // the least share of the batsman's power that the AI uses
    const float softest = IsLofted() ? 0.92f : isLong ? 0.4f : 0.2f;
    constexpr float Low = 31, High = 45; // the range of the ball's elevation in degrees
    if (isLong || !IsLofted()) striker.m_Power.NormalizedPower *= Random::Shared().Between(softest, 1.0f);
    if (IsLofted())
        striker.m_Elevation.NormalizedElevation =
            std::max(striker.m_Elevation.NormalizedElevation, Random::Shared().Between(Low, High));
}
} // namespace
void CBattingAI::SetEdgeCaseShotAffection(Vec3 shotDirection) {
    float share = 0;
    const auto striker = Striker();
    const auto contact = Batting()->GetConnectedBallType(striker->m_Grid, Batting()->GetShotAngleInDegree(shotDirection), share);
    if (contact == CGameSettings::EConnectedBallType::Edge)
        striker->m_Power.NormalizedPower = CGameModuleHandler::GetReducedShotPowerBy(striker->m_Power.NormalizedPower, share);
    if (IsWholeMatch() && !CurrentMode().IsSuperOver && !CGameSettings::ReplayMode) RandomisePowerAndElevation(*striker);
    CGameSettings::BallAndShotInSameRegion = contact == CGameSettings::EConnectedBallType::InLine;
}
