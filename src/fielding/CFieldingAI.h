// Decides, as the ball leaves the bat, which fielder will meet it, where and how: follows the ball's path in fixed steps until a
// fielder can be there.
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
    struct FielderAttributes { // the fielders' skills, one record for each entry of `m_listOfFielders`, in the same order
        Ref<SceneObject> m_Transform;
        float dexterity = 0, runningspeed = 0, catchProbability = 0;
        bool IsCatch = false; // a random draw has decided that this fielder would hold a catch
        float catchRandomNo = 0;
        bool isBowler = false;
    };

    float m_Time = 0; // seconds since the shot
    Vec3 m_vecBallPositionAtT{0}, m_PreviousPosition{1};
    float m_BallFielderDistance = 0; // metres from the ball to the fielder who was examined last
    std::vector<FielderAttributes> a_arrFielderAttributes;
    // The index of each fielder who can reach the ball in time, and the distance in metres.
    std::vector<std::pair<int, float>> m_dictFieldingFielders;
    CProjectileDataWithDirectionElevation m_Shot;
    CPredictProjectile m_PredictProjectile;
    bool m_CanBallBeFielded = false; // true when the search is over, even if the ball goes to the boundary
    bool isBallRested = false, m_ISGroundShot = false, m_IsBallCatched = false, m_IsBallComingInHand = false;
    bool m_IsSkid = false, m_IsJumpcatch = false, m_IsCatchProbability = false;
    float m_AIFieldingDelay = 0; // seconds after the shot in which no fielder can reach the ball
    bool m_WKMissedBall = false; // true if the ball is a delivery that has passed the wicketkeeper, not a shot

    void StartAICalculations(const CProjectileDataWithDirectionElevation* shot, float delay, bool keeperMissed);
    // Called before the shot is played. Also true if the fielder would drop the catch.
    bool WouldBeCaught(const CProjectileDataWithDirectionElevation& shot);
    void ResetAIParameters();
    void GetFielderAttributes();
    void FindNearestFielder();
    void MoveUmpiresFromBallPath();
    int GetClosestFielder() const;
    int FindSecondNearestFielder(Vec3 ball, int chosen) const;
    int FindNearestBoundaryFielder(Vec3 ball) const;
    static bool IsBallAheadOfMe(Vec3 ball, Vec3 fielder);
    static bool IsBallInRangeForSlide(Vec3 ball);
    void FieldingChangeStateToAfterFilderFound(StateEvents state, Decision decision);

private:
    bool FindFielderOrDetectBoundary();
    void AddFielderIfInReach(size_t index);
    int NearestOutfielderExcept(Vec3 ball, int chosen) const;
    void SendFieldersToBall(bool isBoundary);
};
