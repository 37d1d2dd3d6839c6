#pragma once
#include "data/SavedMatchVariable.h"
#include "platform/core/Random.h"
#include "platform/maths/Maths.h"

class CBatsman;
class CBatsmanModuleHandler;
class CFielder;
enum class CGameSettings_BattingShotTimingRegion;
enum class CGameSettings_EShotStrategy;

enum class EBattingTactics { None, Defensive, Balanced, Aggressive };

// The AI's decisions for a batsman: whether to play at the ball, with which kind of shot, and where to. They are made once for
// each ball, at the bowler's release.
class CBattingAI {
public:
    using EShotStrategy = CGameSettings_EShotStrategy;
    // a gap between two fielders who are neighbours as seen by the striker
    struct Gap {
        Ref<CFielder> Fielder_0, Fielder_1;
        Vec3 m_Center{0};
        bool is_Last = false; // the gap between the last fielder and the first, which closes the circle
    };

    float m_m_ProbabilityForBallLeave = 40,
          m_m_ProbabilityForPerfectSpinHitBall = 10; // in per cent, as are the other probabilities here
    // Swing and Speed of the bowler count only above these limits
    float m_PerfectSpinAttributeLimit = 60, m_PerfectSpeedAttributeLimit = 60;
    double m_BalancedLoftShotProbability = 30, m_DefensiveLoftShotProbability = 5;
    float m_PlayShotInAnyDirectionProbability = 30;
    float m_MinAggressiveLoftShotProbability = 40, m_MaxAggressiveLoftShotProbability = 100;
    bool m_CanDefeanceBall = false; // the batsman only blocks the current ball
    Random random;

    CBattingAI();
    bool CanDefeanceBall();
    EShotStrategy GetShotStrategy();
    EBattingTactics GetBattingTactics() const;
    int GetShotTypeFor(EBattingTactics tactics); // returns a CGameSettings::EShotType
    Vec3 GetShotDirectionForAI();
    Vec3 GetShotDirectionByGrid(const std::string& grid);
    CGameSettings_BattingShotTimingRegion GetBattingShotTimingRegion();
    // These two are called when the AI's batsman begins the stroke.
    void SetDefensiveShotElevation();
    void SetEdgeCaseShotAffection(Vec3 shotDirection);

private:
    // how much risk the AI takes in this innings: 0.5 to 1.5 times the typical run rate
    float m_InningsRiskFactor = 1;
    const SavedMatchVariable SavedRiskFactor{"Daring", m_InningsRiskFactor};
    // Where the dangerous balls of a long match have pitched. The AI plays later balls to the same spots better.
    std::vector<Vec3> m_BouncePointsOfDangerousBalls;
    const SavedMatchVariable SavedBouncePointsOfDangerousBalls{"BallsSeen", m_BouncePointsOfDangerousBalls};

    float DesiredRunRate() const;
    float ShareOfMissedGoodBalls();
    bool ShouldMistimeLoft() const;
    using Players = std::vector<Ref<CFielder>>;
    static Ref<CBatsmanModuleHandler> Batting();
    static Ref<CBatsman> Striker();
    // Returns the fielder's angle as the striker sees it, in degrees clockwise from the angle `from`.
    static float AngleSeenByStriker(const CFielder& player, float from);
    static Players FieldingPlayers(bool withBowler); // includes the wicketkeeper
    // sorted by width, the widest gap first
    static std::vector<Gap> GapsBetween(Players players, bool isAllRound, float from = 0);
    static Vec3 DirectionThrough(const Gap& gap);
    static float DirectionOpenness(Vec3 way);
    static Vec3 FindOpenDirectionNear(Vec3 usual);
    Vec3 ChoosePreferredShotDirection();
    static Vec3 GetShotDirectionOf(float minimum, float maximum);
    int RandomPercent() { return random.Between(0, 100); }
};
