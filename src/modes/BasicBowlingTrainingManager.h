#pragma once
#include "modes/BaseTrainingManager.h"
#include "modes/SkillMatchData.h"
#include "modes/TrainingData.h"

enum class CGameSettings_eBallPitchingRegion;
enum class CPlayerModel_EPlayerHandness;

// The bowling drill: the user has to bowl a number of proper deliveries. A proper delivery passes every check that the drill's
// data lists.
class BasicBowlingTrainingManager : public BaseTrainingManager {
public:
    using Region = CGameSettings_eBallPitchingRegion;
    using Spin = BasicBowlingTrainingData_EBowlerSpinType;
    BasicBowlingTrainingData basicBowlingTrainingData;
    int16_t ballsCount = 0, m_TotalTaskCountForProperBowl = 0;
    // the side of the wicket from which the drill wants the next balls; empty once all its sides are done
    std::optional<BowlingSideToCheck> m_CurrentBowlingSideToCheck;
    int m_CurrentBowlingSideIndex = 0, m_BowlingSideCount = 0; // `m_BowlingSideCount`: deliveries so far from the required side
    // deliveries in each required region; a region is removed once its quota is met
    std::map<Region, int> deliveredPitchRegionCount;
    std::map<Spin, int> deliveredSpinTypeCount;
    // the start and the end of each length that the user still has to bowl, in metres along the pitch
    std::vector<std::pair<float, float>> LengthRangesLeftToBowl;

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
    int CountPassedChecks(const CBallDataVO& ball);
    int CountDeliveryTowardsSideQuota(const CBallDataVO& ball);
    void SetBatsmanHand(CPlayerModel_EPlayerHandness hand);
    void MarkRequiredPitchLengths();
    std::vector<Ref<SceneObject>> PitchLengthMarkers;
    bool AreRequiredLengthsMarked = false;
    int StrikerCreatedSubscription = 0;
};
