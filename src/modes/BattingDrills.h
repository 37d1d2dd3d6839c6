// The eight batting drills of the career.
#pragma once
#include "modes/BaseTrainingManager.h"
#include "modes/TrainingData.h"

class CHitObject;
enum class CPlayerModel_EPlayerHandness;

// Base class of all batting drills except `ObjectHitTrainingManager`. Counts balls and successes; each drill decides what a
// success is.
class BattingTrainingManager : public BaseTrainingManager {
public:
    int16_t ballsBowled = 0, successes = 0;
    void OnBallResetDone() override;

protected:
    void StartDrill(const BasicBattingTrainingData& record, int target);
    virtual int SuccessesOfBall(const CBallDataVO& ball) = 0;
    // The drill fails before its last ball once the remaining balls cannot bring enough successes.
    virtual int MaxSuccessesPerBall() const { return 1; }
    virtual bool CanDrillFailEarly() const { return true; }

private:
    int BallsInDrill = 0, Target = 0;
};

class BoundryTrainingManager : public BattingTrainingManager {
public:
    void InitializeTrainingData(const BoundryTrainingData& record);

protected:
    int SuccessesOfBall(const CBallDataVO& ball) override;
    BoundryTrainingData boundryTrainingData;
};
class BallStrikeTrainingManager : public BattingTrainingManager {
public:
    void InitializeTrainingData(const BasicBattingTrainingData& record) { StartDrill(record, record.m_TargetStrikeCount); }

protected:
    int SuccessesOfBall(const CBallDataVO& ball) override;
    // this drill never ends before its last ball, because each ball is practice
    bool CanDrillFailEarly() const override { return false; }
};
class MoveBatsManTrainingManager : public BattingTrainingManager {
public:
    // A ball is a success if its line passes the middle of the bat within this distance, in metres.
    static constexpr float MaxDistanceFromBatToBallLine = 0.2f;
    void InitializeTrainingData(const BasicBattingTrainingData& record) { StartDrill(record, record.m_TargetStrikeCount); }
    void OnBallResetDone() override;
    std::string GetHintAfterFailedBall() const override;

protected:
    int SuccessesOfBall(const CBallDataVO& ball) override;
    void Update() override;

private:
    std::optional<float> BatXAtBallArrival; // x of the bat when the ball reached the batsman, in metres
};

class RegionTrainingManager : public BattingTrainingManager {
public:
    static constexpr Vec3 StrikerPosition{0, 0, 9};
    std::vector<int16_t> regionidList;
    std::vector<float> RegionMiddleAngles; // middle of each region, in degrees from the direction towards the wicketkeeper
    static std::vector<int16_t> RegionIdsOf(const RegionType& regions, CPlayerModel_EPlayerHandness hand);

protected:
    void SetRegionIdList(const RegionType& regions, CPlayerModel_EPlayerHandness hand);
    bool IsHitIntoRegion(const CBallDataVO& ball) const;

private:
    CPlayerModel_EPlayerHandness BatsmanHand{};
};
class RegionShotTrainingManager : public RegionTrainingManager {
public:
    void InitializeTrainingData(const RegionShotTrainingData& record);

protected:
    int SuccessesOfBall(const CBallDataVO& ball) override;
    RegionShotTrainingData m_RegionShotTrainingData;
};

class BaseRunningTrainingManager : public RegionTrainingManager { // base of the drills about running between the wickets
protected:
    static int CountCancelledRuns(const CBallDataVO& ball);
};
class CollectRunsInRegionTrainingManager : public BaseRunningTrainingManager {
public:
    void InitializeTrainingData(const ColectRunsInRegionData& record);

protected:
    int SuccessesOfBall(const CBallDataVO& ball) override;
    int MaxSuccessesPerBall() const override { return 6; }
};
class CancelRunTrainingManager : public BaseRunningTrainingManager {
public:
    void InitializeTrainingData(const CancelRunTrainingData& record) { StartDrill(record, record.m_CancelRunCount); }

protected:
    int SuccessesOfBall(const CBallDataVO& ball) override;
};
class RunnningTrainingmanager : public BaseRunningTrainingManager {
public:
    void InitializeTrainingData(const RunningTrainingData& record);

protected:
    int SuccessesOfBall(const CBallDataVO& ball) override;

private:
    int RequiredRunsPerBall = 1;
};

class ObjectHitTrainingManager : public BaseTrainingManager {
public:
    int Availableballs = 0;
    std::vector<Ref<CHitObject>> m_HitObjectsList;
    void InitializeTrainingData(const ObjectHitTrainingData& record);
    void GenerateHitObjects();
    void OnBallResetDone() override;

protected:
    void OnDestroy() override;
    ObjectHitTrainingData objectHitTrainingData;
};
class CHitObject : public Behaviour { // a target on the field that the ball has to hit
public:
    static constexpr int ballLayerID = 9;
    int hit = 0, hitLimit = 1, ballLimit = 0;
    void SetData(Ref<ObjectHitTrainingManager> drill, const HitObjectData& data);

protected:
    void OnTriggerEnter(Collider& other) override;
    void Update() override;

private:
    // After each stroke, the ball can count as one hit only, and bounce off only once. Both flags are reset before the next ball.
    bool IsHitCounted = false, HasBallBouncedOffTarget = false;
    std::optional<Vec3> PreviousBallPosition;
    void CountHit(const std::string& ball);
    void BounceBall(Vec3 place, float side);
};
