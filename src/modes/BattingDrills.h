// The eight drills with the bat.
#pragma once
#include "modes/BaseTrainingManager.h"
#include "modes/TrainingData.h"

class CHitObject;
enum class CPlayerModel_EPlayerHandness;

// Counts balls and successes; each drill says what a success is.
class BattingTrainingManager : public BaseTrainingManager {
public:
    int16_t ballsBowled = 0, successes = 0;
    void OnBallResetDone() override;

protected:
    void Begin(const BasicBattingTrainingData& record, int target);
    virtual int Judge(const CBallDataVO& ball) = 0; // how many successes it was
    virtual int MostOfOneBall() const { return 1; } // what cannot be reached any more ends the drill early
    virtual bool EndsEarly() const { return true; }

private:
    int Balls = 0, Target = 0;
};

class BoundryTrainingManager : public BattingTrainingManager {
public:
    void InitializeTrainingData(const BoundryTrainingData& record);

protected:
    int Judge(const CBallDataVO& ball) override;
    BoundryTrainingData boundryTrainingData;
};
class BallStrikeTrainingManager : public BattingTrainingManager {
public:
    void InitializeTrainingData(const BasicBattingTrainingData& record) { Begin(record, record.m_TargetStrikeCount); }

protected:
    int Judge(const CBallDataVO& ball) override;
    bool EndsEarly() const override { return false; } // every ball is practice
};
class MoveBatsManTrainingManager : public BattingTrainingManager {
public:
    static constexpr float Near = 0.2f; // metres between the ball's bounce and the middle of his bat's reach
    void InitializeTrainingData(const BasicBattingTrainingData& record) { Begin(record, record.m_TargetStrikeCount); }
    void OnBallResetDone() override;
    std::string Advice() const override;

protected:
    int Judge(const CBallDataVO& ball) override;
    void Update() override;

private:
    std::optional<float> Bat; // where he held it when the ball came to him
};

class RegionTrainingManager : public BattingTrainingManager {
public:
    static constexpr Vec3 Striker{0, 0, 9};
    std::vector<int16_t> regionidList;
    std::vector<float> Turns; // the middle of each, in degrees from the way to the keeper
    static std::vector<int16_t> IdsOf(const RegionType& regions, CPlayerModel_EPlayerHandness hand);

protected:
    void SetRegionIdList(const RegionType& regions, CPlayerModel_EPlayerHandness hand);
    bool IsInRegion(const CBallDataVO& ball) const;

private:
    CPlayerModel_EPlayerHandness Hand{};
};
class RegionShotTrainingManager : public RegionTrainingManager {
public:
    void InitializeTrainingData(const RegionShotTrainingData& record);

protected:
    int Judge(const CBallDataVO& ball) override;
    RegionShotTrainingData m_RegionShotTrainingData;
};

class RunsTrainingManager : public RegionTrainingManager { // the drills with running
protected:
    static int Cancelled(const CBallDataVO& ball); // runs that were called off
};
class CollectRunsInRegionTrainingManager : public RunsTrainingManager {
public:
    void InitializeTrainingData(const ColectRunsInRegionData& record);

protected:
    int Judge(const CBallDataVO& ball) override;
    int MostOfOneBall() const override { return 6; }
};
class CancelRunTrainingManager : public RunsTrainingManager {
public:
    void InitializeTrainingData(const CancelRunTrainingData& record) { Begin(record, record.m_CancelRunCount); }

protected:
    int Judge(const CBallDataVO& ball) override;
};
class RunnningTrainingmanager : public RunsTrainingManager {
public:
    void InitializeTrainingData(const RunningTrainingData& record);

protected:
    int Judge(const CBallDataVO& ball) override;

private:
    int RunsOnOneBall = 1;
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
class CHitObject : public Behaviour { // something on the field that the ball has to strike
public:
    static constexpr int ballLayerID = 9;
    int hit = 0, hitLimit = 1, ballLimit = 0;
    void SetData(Ref<ObjectHitTrainingManager> drill, const HitObjectData& data);

protected:
    void OnTriggerEnter(Collider& other) override;
    void Update() override;

private:
    bool IsStruck = false, IsSentBack = false; // by the ball under way; the ball by it
    std::optional<Vec3> BallBefore;
    void Count(const std::string& ball);
    void Stop(Vec3 place, float side); // the ball that has struck it
};
