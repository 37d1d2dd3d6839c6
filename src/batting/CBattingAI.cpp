#include "batting/CBattingAI.h"
#include "batting/CBatsman.h"
#include "batting/CBatsmanModuleHandler.h"
#include "bowling/BowlingEnums.h"
#include "bowling/CBowler.h"
#include "bowling/CBowlingData.h"
#include "bowling/CBowlingModuleHandler.h"
#include "bowling/StrokesSeen.h"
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
#include "flow/ModePlan.h"
#include "foundation/CDebugSettings.h"
#include "foundation/CUtilities_Chance.h"
#include "foundation/CUtilities_Ranges.h"
#include "foundation/DebugUtils.h"
#include "match/CGameModuleHandler.h"
#include "match/Overs.h"
#include "match/WhoDecides.h"
#include "match/WholeMatches.h"
#include "platform/core/Describe.h"
#include "scoring/CMatchDataVO.h"
#include "scoring/CMatchScoreManager.h"

using Length = CGameSettings::eBallPitchingRegion;
using Region = CGameSettings::BattingShotTimingRegion;

namespace {
using Config = GameplayConstants::Config;
constexpr float FastestRate = 36;         // runs an over: a six from every ball
constexpr float HarderByMovement = 0.33f; // to time, for each point by which the bowler moves the ball better than most

bool HasTarget() { // in a test match only who bats last
    using enum CGameSettings::EMatchInnings;
    return CGameSettings::ECurrentInning == (Playing().HasDays ? FourthInning : SecondInning);
}
float NeededRate() { return CGameFSM::S_FSM->MatchScoreManager->GetTargetRunRateForAI(); }
int BallsBowled() { return CGameFSM::S_FSM->MatchScoreManager->BowlingSide()->m_BallsBowled; }
// A single over, situations and drills have the rule of run rates below.
bool HasOwnRates() { return IsWholeMatch() && !Playing().IsSuperOver && Overs::OfInnings() >= 2; }
int BallsLeft() { return Overs::Usual() - BallsBowled(); }
// Runs an over that a side goes for: the fewer balls each of its wickets has to last, the more.
float UsualRate() {
    constexpr float Fastest = 18, Half = 11; // with so many balls for each wicket it is half of that
    const float slowest = IsLongMatch() ? 6.5f : 0;
    const int wickets = CGameSettings::m_MaxWickets - CGameFSM::S_FSM->MatchScoreManager->GetTotalWickets();
    const float balls = static_cast<float>(std::max(BallsLeft(), 1)) / static_cast<float>(std::max(wickets, 1)) / Half;
    return std::max(slowest, Fastest / (1 + balls * balls));
}
bool IsLofted() { return CGameSettings::ShotType == CGameSettings::EShotType::Lofted; }
bool IsLoftOfWholeMatch() { return IsLofted() && HasOwnRates(); }
bool IsWeak() { return CDebugSettings::IsOn(&CDebugSettings::m_WeakAI); }
float Percent() { return Random::Shared().Between(0.0f, 100.0f); }
bool IsPaceOn() { return CBowlingModuleHandler::IsBowlerFastOrMedium(CGameSettings::CurrentBowlerType); }
// The player has bowled full or on a length, and let go at the right moment.
bool IsWellBowled() {
    constexpr float NearTheGreen = 90;
    const auto length = CGameSettings::CurrentBallPitchingRegion;
    return !WhoDecides::ComputerBowls() && CGameSettings::SweetSpotPct_BowlingPrecisionMeter >= NearTheGreen &&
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

// A target changes little: he wants somewhat less where less will do, and more where it must be. On a timid day, too, he tries.
// In a long match he does not throw his wicket away for what is out of reach.
float CBattingAI::WantedRate() const {
    constexpr float Least = 0.75f, Boldest = 1.5f, Most = 22; // shares of the usual; runs an over
    const float usual = UsualRate(), most = IsLongMatch() ? std::min(Most, usual * Boldest) : Most;
    // In a test match time is short, and he risks more for it. Whoever bats last has lost when it is up: he is never timid.
    const bool isTest = Playing().HasDays;
    if (!HasTarget()) return m_Daring * usual * (isTest ? 1.25f : 1);
    return std::max(m_Daring, isTest ? 1 : Least) * std::clamp(NeededRate(), usual * Least, most);
}
// How many of the balls that could beat him do. In a long match a wicket has to last: the more balls, the more careful he is.
// And he knows a ball that has come again and again. In a test match the ball moves for longer, most of all on the worn pitch of
// the last innings.
float CBattingAI::Carelessness() {
    if (!IsLongMatch()) return 1;
    constexpr float Careless = 12, Most = 1; // runs an over, a share
    const bool isTest = Playing().HasDays;
    const float least = isTest ? 0.5f : 0.32f, worn = isTest && HasTarget() ? 1.25f : 1;
    constexpr float Alike = 0.6f, Learnt = 20; // metres; after so many like balls he is beaten half as often
    const Vec3 pitched = CGameModuleHandler::Instance()->BowlingData()->BouncePosition();
    const auto known = std::ranges::count_if(m_BallsSeen, [&](Vec3 ball) { return glm::distance(ball, pitched) < Alike; });
    m_BallsSeen.push_back(pitched);
    const float hurry = UsualRate() / Careless;
    return worn * std::clamp(hurry * hurry * hurry, least, Most) / (1 + static_cast<float>(known) / Learnt);
}
EBattingTactics CBattingAI::GetBattingTactics() const {
    if (HasOwnRates()) return EBattingTactics::Aggressive;
    const auto& [slow, fast] = Config::TargetRunRateRange;
    if (!HasTarget())
        return CGameFSM::S_FSM->MatchScoreManager->BattingSide()->m_CurrentRunRate < fast ? EBattingTactics::Aggressive
                                                                                          : EBattingTactics::Defensive;
    const float rate = NeededRate();
    if (rate > fast) return EBattingTactics::Aggressive;
    return rate < slow ? EBattingTactics::Defensive : EBattingTactics::Balanced;
}

// Full and fast at the stumps: he only keeps it out.
bool CBattingAI::CanDefeanceBall() {
    m_CanDefeanceBall = false;
    if (IsWeak() || GetBattingTactics() == EBattingTactics::Aggressive) return false;
    const auto length = CGameSettings::CurrentBallPitchingRegion;
    if (Striker()->m_Grid == "B3" && (length == Length::Full_Toss || length == Length::Yorker) &&
        BowlersSkills().Speed > m_PerfectSpeedAttributeLimit)
        m_CanDefeanceBall = IsPaceOn();
    return m_CanDefeanceBall;
}
CGameSettings_EShotStrategy CBattingAI::GetShotStrategy() {
    if (IsWeak()) return EShotStrategy::LeaveBall;
    const auto length = CGameSettings::CurrentBallPitchingRegion;
    if (Percent() < m_m_ProbabilityForPerfectSpinHitBall && BowlersSkills().Swing > m_PerfectSpinAttributeLimit &&
        CBowlingModuleHandler::IsSpinnerBowler(CGameSettings::CurrentBowlerType) && length == Length::Full)
        return CGameSettings::m_ShotStrategy = EShotStrategy::PerfectSpinBall;
    const float movement = IsWellBowled() ? BowlersSkills().Swing - m_PerfectSpinAttributeLimit : 0;
    const auto timing = static_cast<float>(Draw());
    const float safe = Striker()->GetStrikerTiming() - movement * HarderByMovement;
    if (movement > 0 && timing - safe > (100 - safe) * (1 - Carelessness()))
        return CGameSettings::m_ShotStrategy = EShotStrategy::PerfectSpinBall;
    if (timing <= Striker()->GetStrikerTiming()) return EShotStrategy::PlayBall;
    const std::string& cell = Striker()->m_Grid;
    const auto pace = CGameSettings::m_BowlingSpeed;
    const bool isBouncer = (length == Length::Short || length == Length::Very_Short) && (cell == "B1" || cell == "C1") &&
                           IsPaceOn() && (pace == EBowlingSpeed::Thunder_Bolt || pace == EBowlingSpeed::Lightning_Fast);
    return Percent() < m_m_ProbabilityForBallLeave && isBouncer ? EShotStrategy::LeaveBall : EShotStrategy::PlayBall;
}

int CBattingAI::GetShotTypeFor(EBattingTactics tactics) {
    if (tactics == EBattingTactics::None) tactics = GetBattingTactics();
    double lofted = tactics == EBattingTactics::Balanced ? m_BalancedLoftShotProbability : m_DefensiveLoftShotProbability;
    if (tactics == EBattingTactics::Aggressive) {
        lofted = m_AggressiveLoftShotLimitMin;
        if (HasOwnRates()) {
            if (BallsBowled() == 0) m_Daring = random.Between(0.5f, 1.5f); // for this innings
            lofted = CUtilities::NormaliseInRange(WantedRate(), 7, 21, m_DefensiveLoftShotProbability,
                                                  95); // what strokes and lofts bring
        } else if (HasTarget()) {
            lofted = CUtilities::NormaliseInRange(std::min(NeededRate(), FastestRate), Config::TargetRunRateRange.Max,
                                                  FastestRate, m_AggressiveLoftShotLimitMin, m_AggressiveLoftShotLimitMax);
            // Whoever is no hitter waits until the second half of the innings.
            const auto& skills = Striker()->m_QBPlayer->m_PlayerAttributes.m_Batting;
            const int hitting = (skills.Power + skills.Elevation) / 2;
            if (Draw() > hitting && BallsBowled() <= CGameSettings::MaxBallToLoopAGame / 2) lofted = hitting;
        }
    }
    CUtilities::Weights<int> shots{{0, 100 - lofted}, {1, lofted}};
    return CUtilities::ProbabilityGenerator(shots);
}
// The worse he times and the more he wants, the more of his lofts fail. Who has to last is out of practice, and a chase makes
// him nervous, unless fifty overs are left for it; but there is time to choose the ball.
bool CBattingAI::MistimesLoft() const {
    if (!IsLoftOfWholeMatch()) return false;
    const bool isLong = IsLongMatch(), isLongChase = isLong && HasTarget();
    const auto overs = static_cast<float>(Overs::OfInnings());
    const float nervous = isLongChase ? std::min(7.5f, 150 / overs) : 0; // per cent
    const float unpractised = isLong ? std::max(19.0f, overs / 2) : 0;
    const float mistimed = 100 - Striker()->GetStrikerTiming() + unpractised + nervous;
    const float forTwiceTheUsual = isLongChase ? 20 : 60;
    return Percent() < mistimed + forTwiceTheUsual * std::max(0.0f, WantedRate() / UsualRate() - 1);
}
CGameSettings_BattingShotTimingRegion CBattingAI::GetBattingShotTimingRegion() {
    static constexpr std::array beaten{Region::EarlyMiss, Region::TooEarly, Region::Early},
        careful{Region::Early, Region::Perfect, Region::Late};
    static constexpr std::array mistimed{Region::Early, Region::Late};
    const auto oneOf = [](const auto& regions) { return regions[static_cast<size_t>(CUtilities::RandomIndex(regions.size()))]; };
    switch (CGameSettings::m_ShotStrategy) {
    case EShotStrategy::PlayBall: return MistimesLoft() ? oneOf(mistimed) : Region::Perfect;
    case EShotStrategy::PerfectSpinBall: return oneOf(beaten);
    default: return oneOf(careful);
    }
}

// Where to: through the widest gap, now and then anywhere, as a rule among those whom he can hit past in line.
float CBattingAI::AngleAt(const CFielder& player, float from) {
    const Vec3 way = player.Object().Position() - Striker()->Object().Position();
    const float turn = std::fmod(glm::degrees(std::atan2(way.x, way.z)) + 180 - from, 360.0f);
    return turn < 0 ? turn + 360 : turn;
}
CBattingAI::Players CBattingAI::Field(bool withBowler) {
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
    const auto angle = [from](const Ref<CFielder>& player) { return AngleAt(*player, from); };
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
Vec3 CBattingAI::AimAt(const Gap& gap) { return Normalised(gap.m_Center - Striker()->Object().Position()); }

// 1 for a way that is open. Over the ring that is one where nobody waits at the rope, along the ground one that brings a run,
// however hard the stroke.
float CBattingAI::OpennessOf(Vec3 way) {
    constexpr std::array<float, 3> Hard{0.4f, 0.6f, 0.8f}; // shares of his power
    constexpr float Deep = 45, Wide = 20;                  // metres, degrees
    const Vec3 striker = Striker()->Object().Position();
    float gap = Wide;
    std::array<float, 3> runs{1, 1, 1};
    for (const auto& player : Field(true)) {
        const Vec3 place = VectorUtils::OnGround(player->Object().Position());
        if (glm::distance(place, striker) >= Deep) gap = std::min(gap, Angle(way, place - striker));
        for (size_t i = 0; i < Hard.size() && !IsLofted(); ++i)
            runs[i] = std::min(runs[i], StrokesSeen::RunsPast(place, way, Hard[i]));
    }
    return IsLofted() ? gap / Wide : (runs[0] + runs[1] + runs[2]) / 3;
}
Vec3 CBattingAI::OpenWayNear(Vec3 usual) { // what lies far from the ball's line costs power
    constexpr float Farthest = 80, Step = 10;
    std::vector<Vec3> ways{usual};
    for (float turn = -Farthest; turn <= Farthest; turn += Step)
        ways.push_back({std::sin(glm::radians(turn)), 0, -std::cos(glm::radians(turn))});
    std::ranges::stable_sort(ways, {}, [&](Vec3 way) { return Angle(way, usual); });
    return *std::ranges::max_element(ways, {}, &CBattingAI::OpennessOf);
}
// The widest gap may still be closed. In a whole match he takes the nearest way that is open, or whoever steps to another field,
// or sets his men against the usual strokes, has the whole side out for nothing.
Vec3 CBattingAI::GetShotDirectionForAI() {
    const Vec3 usual = UsualWay();
    return IsWholeMatch() ? OpenWayNear(usual) : usual;
}
Vec3 CBattingAI::UsualWay() {
    if (IsLoftOfWholeMatch()) return GetShotDirectionByGrid(Striker()->m_Grid); // that needs all his power, so he hits in line
    auto gaps = GapsBetween(Field(false), true);
    if (IsLongMatch()) // behind him there is nothing but a touch, which seldom brings a run
        std::erase_if(gaps, [](const Gap& gap) { return AimAt(gap).z > 0; });
    if (!gaps.empty() && static_cast<float>(Draw()) <= m_PlayShotInAnyDirectionProbability) return AimAt(gaps.front());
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
    if (Striker()->IsLeftHanded()) std::tie(minimum, maximum) = std::pair(-maximum, -minimum); // his off side is the other one
    const Vec3 from = CUtilities::GetDirectionVectorFrom(minimum), to = CUtilities::GetDirectionVectorFrom(maximum);
    constexpr float Deep = 45; // metres
    Players everybody = Field(true);
    if (IsLoftOfWholeMatch()) // only those at the rope can catch it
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
            if (gap.Fielder_0 == inRange.front() || gap.Fielder_1 == inRange.front()) return AimAt(gap);
    const auto gaps = GapsBetween(inRange, false, minimum);
    return gaps.empty() ? Normalised((from + to) * 0.5f) : AimAt(gaps.front());
}

void CBattingAI::SetDefensiveShotElevation() {
    Striker()->m_Elevation.NormalizedElevation = Config::Batting::GroundShotElevationAngle.Min;
}
namespace {
// Along the ground he often only pushes the ball for a single; what goes over the ring goes high. In a long match he looks for
// runs all the time, but spares himself: many of his lofts bounce before the rope.
void VaryStroke(CBatsman& striker) {
    const bool isLong = IsLongMatch();
    const float softest = IsLofted() ? 0.92f : isLong ? 0.4f : 0.2f; // a share of his power
    constexpr float Low = 31, High = 45;                             // degrees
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
    if (IsWholeMatch() && !Playing().IsSuperOver && !CGameSettings::ReplayMode) VaryStroke(*striker);
    CGameSettings::BallAndShotInSameRegion = contact == CGameSettings::EConnectedBallType::InLine;
}
