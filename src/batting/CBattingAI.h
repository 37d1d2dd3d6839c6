#pragma once
#include "data/KeptFact.h"
#include "platform/core/Random.h"
#include "platform/maths/Maths.h"

class CBatsman;
class CBatsmanModuleHandler;
class CFielder;
enum class CGameSettings_BattingShotTimingRegion;
enum class CGameSettings_EShotStrategy;

enum class EBattingTactics { None, Defensive, Balanced, Aggressive };

// Decides for the computer's batsman, once for each ball as it leaves the hand: whether he plays at it, how and where to.
class CBattingAI {
public:
    using EShotStrategy = CGameSettings_EShotStrategy;
    struct Gap { // between two players of the field, neighbours as the striker sees them
        Ref<CFielder> Fielder_0, Fielder_1;
        Vec3 m_Center{0};
        bool is_Last = false; // behind his back, from the last one to the first
    };

    float m_m_ProbabilityForBallLeave = 40, m_m_ProbabilityForPerfectSpinHitBall = 10; // per cent
    float m_PerfectSpinAttributeLimit = 60, m_PerfectSpeedAttributeLimit = 60;         // what the bowler must exceed
    double m_BalancedLoftShotProbability = 30, m_DefensiveLoftShotProbability = 5;
    float m_PlayShotInAnyDirectionProbability = 30;
    float m_AggressiveLoftShotLimitMin = 40, m_AggressiveLoftShotLimitMax = 100;
    bool m_CanDefeanceBall = false; // he blocks this one
    Random random;

    CBattingAI();
    bool CanDefeanceBall();
    EShotStrategy GetShotStrategy();
    EBattingTactics GetBattingTactics() const;
    int GetShotTypeFor(EBattingTactics tactics); // a CGameSettings::EShotType
    Vec3 GetShotDirectionForAI();
    Vec3 GetShotDirectionByGrid(const std::string& grid);
    CGameSettings_BattingShotTimingRegion GetBattingShotTimingRegion();
    // When the bat meets the ball
    void SetDefensiveShotElevation();
    void SetEdgeCaseShotAffection(Vec3 shotDirection);

private:
    float m_Daring = 1; // on some days he risks more than on others
    const KeptFact DaringIsKept{"Daring", m_Daring};
    std::vector<Vec3> m_BallsSeen; // where the good ones of a long match pitched
    const KeptFact BallsSeenAreKept{"BallsSeen", m_BallsSeen};

    float WantedRate() const;
    float Carelessness();
    bool MistimesLoft() const;
    using Players = std::vector<Ref<CFielder>>;
    static Ref<CBatsmanModuleHandler> Batting();
    static Ref<CBatsman> Striker();
    static float AngleAt(const CFielder& player, float from); // degrees clockwise from there, as the striker sees him
    static Players Field(bool withBowler);                    // the keeper belongs to it
    static std::vector<Gap> GapsBetween(Players players, bool isAllRound, float from = 0); // the widest first
    static Vec3 AimAt(const Gap& gap);
    static float OpennessOf(Vec3 way);
    static Vec3 OpenWayNear(Vec3 usual);
    Vec3 UsualWay();
    static Vec3 GetShotDirectionOf(float minimum, float maximum);
    int Draw() { return random.Between(0, 100); }
};
