#pragma once
#include "modes/BaseTrainingManager.h"
#include "modes/SkillMatchData.h"
#include "modes/TrainingData.h"

enum class CGameSettings_eBallPitchingRegion;
enum class CPlayerModel_EPlayerHandness;

// The drill with the ball: so many proper deliveries. A proper one passes every check that the record asks for.
class BasicBowlingTrainingManager : public BaseTrainingManager {
public:
    using Region = CGameSettings_eBallPitchingRegion;
    using Spin = BasicBowlingTrainingData_EBowlerSpinType;
    BasicBowlingTrainingData basicBowlingTrainingData;
    int16_t ballsCount = 0, m_TotalTaskCountForProperBowl = 0;
    std::optional<BowlingSideToCheck> m_CurrentBowlingSideToCheck; // none once all are done
    int m_CurrentBowlingSideIndex = 0, m_BowlingSideCount = 0;     // balls from the current side
    std::map<Region, int> deliveredPitchRegionCount;               // until its quota is met
    std::map<Spin, int> deliveredSpinTypeCount;
    std::vector<std::pair<float, float>> Lengths; // that are still asked for, from where to where on the pitch

    void InitializeTrainingData(const BasicBowlingTrainingData& record);
    void OnBallResetDone() override;
    bool IsTrainingFailed();
    bool IsTrainingSuccess();
    bool IsOutOfBowl() const { return ballsCount >= basicBowlingTrainingData.m_BallsCount; }
    int16_t GetTotalTaskCountForProperBowl() const;
    static Region GetPitchRegion(CQWBowlerType bowler, Vec3 bounce);
    void OnStrikerCreated();

protected:
    void Update() override;
    void OnDestroy() override;

private:
    int PointsOf(const CBallDataVO& ball);
    int CheckSide(const CBallDataVO& ball);
    void SetBatsmanHand(CPlayerModel_EPlayerHandness hand);
    void MarkLengths();
    std::vector<Ref<SceneObject>> Marks;
    bool IsMarked = false;
    int HearsOfStriker = 0;
};
