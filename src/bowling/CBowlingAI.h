// Decides for the computer's bowling side: who bowls, to which field, and what.
#pragma once
#include "bowling/BowlingRecords.h"
#include "bowling/StrokesSeen.h"
#include "data/FloatMinMax.h"
#include "foundation/CUtilities_Chance.h"
#include "platform/core/Random.h"

class CBowlingModuleHandler;
enum class CQBModelPlayer_EBowlerType;
struct CFieldingPreset;
struct CMatchDataVO;

class CBowlingAI {
public:
    enum class PitchingLength {
        Random = -2,
        SameLength,
        Yorker1,
        Yorker2,
        Full1,
        Full2,
        Full3,
        Full4,
        Good1,
        Good2,
        Short1,
        Short2
    };
    using EBowlerType = CQBModelPlayer_EBowlerType;
    struct RegionSpecificData { // of a cell of the grid, named by row and column
        std::string m_RegionId = "00";
        FloatMinMax m_Limit;
    };
    using Regions = std::vector<RegionSpecificData>;

    CBowlerGridData aPitchingGridId; // where this delivery will pitch
    Random random{Random::Shared().Next()};
    int16_t m_BallsBowled = 0; // last tested for a no-ball
    int16_t m_NumberOfOversPerInning = 0;
    std::vector<int16_t> m_TotalNumberOfBalls; // of the innings, but for the planned no-balls
    CUtilities::Weights<int16_t> probabiltyForTier;
    static const Regions m_OffSpinnerRH, m_LegSpinnerRH, m_FastOrMediumRH, m_OffSpinnerLH, m_LegSpinnerLH,
        m_FastOrMediumLH;                            // degrees
    static const Regions m_SpecificRegionSpeedLimit; // km/h

    void Init();
    void BeginInnings(); // plans its no-balls
    void SetAIFieldingSetting(const CMatchDataVO& user, const CMatchDataVO& opponent, float runRate = 0, int = 0);
    Task<int> GetAIBowlerSelection(std::shared_ptr<CMatchDataVO> side); // who bowls next; his id is also noted there
    // In a long match the captain does not forget with each over what he has seen.
    void SeeStroke(Vec3 way, int runs);
    void SeeUsualStroke(Vec3 way, bool isMirrored = false); // the last three were alike
    bool m_IsFieldSet = false;                              // for this over
    const KeptFact IsFieldSetIsKept{"IsFieldSet", m_IsFieldSet};
    void SetFielding(); // as the run-up begins
    bool CanAISetFielding() const;
    std::vector<CFieldingPreset> GetFieldingPresetListCopy() const;
    void CalculateBowlerSideAI();
    void SetBowlingLength(const CMatchDataVO& user, const CMatchDataVO& opponent, CBowlerGridData& cell);
    void SetRowToRandomPitch(int& length);
    static std::vector<int> SetRandomArray(int length); // its family: yorkers, full, good or short balls
    float GetSpeedToBowl(float rating);                 // km/h
    float GetRandomSpinAngle(int swing);                // degrees
    static const Regions* GetRegoinSpecificListOf(EBowlerType category);
    static const RegionSpecificData* GetRegionSpecificDataFor(const Regions* list, const CBowlerGridData& cell);
    const RegionSpecificData* GetRandomRegionSpecificData(const Regions* list);
    bool CanDeliverNoBall();
    static double GetPerOverNoballProbability(int overs); // per cent, for each planned one
    static int GetTotalNumOfNoballsPerInning(int overs);
    void AddRandomNoBallsPerInnings();
    void RemoveDeliveredNoBallFromList();

private:
    StrokesSeen m_StrokesSeen;
    std::optional<Vec3> m_UsualStroke;
    const KeptFact UsualStrokeIsKept{"UsualStroke", m_UsualStroke};
    static float RunsToExpected();
    void CloseGaps(bool isMirrored);
    static Ref<CBowlingModuleHandler> Bowling();
    int TutorialBowler(const CMatchDataVO& side) const;
    void SetOverwiseField(EBowlerType bowler, const CMatchDataVO& side);
};
