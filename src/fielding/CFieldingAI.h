// Decides, as the ball leaves the bat, who will meet it, where and how: it walks the ball's way in small steps until somebody can
// be there.
#pragma once
#include "bowling/BallPath.h"
#include "bowling/CPredictProjectile.h"
#include "foundation/CObjectBehaviour.h"

enum class CFieldingState_StateEvents;
namespace QB {
class CFieldingAIData;
}

class CFieldingAI : public CObjectBehaviour {
public:
    using StateEvents = CFieldingState_StateEvents;
    using Decision = std::shared_ptr<QB::CFieldingAIData>;
    struct FielderAttributes { // one for each of the fielding module's list, in its order
        Ref<SceneObject> m_Transform;
        float dexterity = 0, runningspeed = 0, catchProbability = 0;
        bool IsCatch = false; // he would hold it
        float catchRandomNo = 0;
        bool isBowler = false;
    };

    float m_Time = 0; // seconds since the shot
    Vec3 m_vecBallPositionAtT{0}, m_PreviousPosition{1};
    float m_BallFielderDistance = 0; // of the last fielder looked at
    std::vector<FielderAttributes> a_arrFielderAttributes;
    std::vector<std::pair<int, float>> m_dictFieldingFielders; // who can be there, and how far he stands
    CProjectileDataWithDirectionElevation m_Shot;
    CPredictProjectile m_PredictProjectile;
    bool m_CanBallBeFielded = false; // the search is over
    bool isBallRested = false, m_ISGroundShot = false, m_IsBallCatched = false, m_IsBallComingInHand = false;
    bool m_IsSkid = false, m_IsJumpcatch = false, m_IsCatchProbability = false;
    float m_AIFieldingDelay = 0; // nobody is chosen before
    bool m_WKMissedBall = false; // the ball is a delivery that passed the keeper

    void StartAICalculations(const CProjectileDataWithDirectionElevation* shot, float delay, bool keeperMissed);
    bool WouldBeCaught(const CProjectileDataWithDirectionElevation& shot); // or dropped; asked before it is struck
    void ResetAIParameters();
    void GetFielderAttributes();
    void FindNearestFielder();
    void WarnUmpires();
    int GetClosestFielder() const;
    int FindSecondNearestFielder(Vec3 ball, int chosen) const;
    int FindNearestBoundaryFielder(Vec3 ball) const;
    static bool IsBallAheadOfMe(Vec3 ball, Vec3 fielder);
    static bool IsBallInRangeForSlide(Vec3 ball);
    void FieldingChangeStateToAfterFilderFound(StateEvents state, Decision decision);

private:
    bool FollowBall();
    void Examine(size_t index);
    int NearestBut(Vec3 ball, int chosen) const;
    void Decide(bool isBoundary);
};
