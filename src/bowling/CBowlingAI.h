// The AI captain of a bowling side: chooses the bowler, the field, and the length, speed and spin of each ball.
#pragma once
#include "bowling/BowlingRecords.h"
#include "bowling/ScoringShotHistory.h"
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
    struct RegionSpecificData { // the allowed range of a value for one cell of the grid; "20" is row 2, column 0
        std::string m_RegionId = "00";
        FloatMinMax m_Limit;
    };
    using Regions = std::vector<RegionSpecificData>;

    CBowlerGridData aPitchingGridId; // the cell where the current delivery is aimed
    Random random{Random::Shared().Next()};
    int16_t m_BallsBowled = 0; // number of the ball that `CanDeliverNoBall` checked last
    int16_t m_NumberOfOversPerInning = 0;
    std::vector<int16_t> m_TotalNumberOfBalls; // the balls of the innings that are not planned as no-balls
    CUtilities::Weights<int16_t> probabiltyForTier;
    // For each cell of the grid: how far the ball may turn, in degrees.
    static const Regions m_OffSpinnerRH, m_LegSpinnerRH, m_FastOrMediumRH, m_OffSpinnerLH, m_LegSpinnerLH, m_FastOrMediumLH;
    static const Regions m_SpecificRegionSpeedLimit; // allowed speeds in km/h, for some cells of the grid

    void Init();
    void BeginInnings(); // draws at random which balls of the innings will be no-balls
    void SetAIFieldingSetting(const CMatchDataVO& user, const CMatchDataVO& opponent, float runRate = 0, int = 0);
    Task<int> GetAIBowlerSelection(std::shared_ptr<CMatchDataVO> side); // the id of the next bowler, also stored in `side`
    // The AI captain remembers shots for the whole innings of a long match, and moves fielders to where they went.
    void RecordShotDirection(Vec3 way, int runs);
    void SetFrequentShotDirection(Vec3 way, bool isMirrored = false); // called when the last three shots went the same way
    bool m_IsFieldSetForOver = false;                                 // true once the AI has chosen its field for this over
    const SavedMatchVariable SavedIsFieldSet{"IsFieldSet", m_IsFieldSetForOver};
    // changes the field at the start of a run-up, if `CanAISetFielding`; in the tutorial and in replays always
    void SetFielding();
    bool CanAISetFielding() const;
    std::vector<CFieldingPreset> GetFieldingPresetListCopy() const;
    void CalculateBowlerSideAI();
    void SetBowlingLength(const CMatchDataVO& user, const CMatchDataVO& opponent, CBowlerGridData& cell);
    void SetRowToRandomPitch(int& length);
    // the rows of the grid with the same kind of length as row `length`: yorkers, full, good or short balls
    static std::vector<int> SetRandomArray(int length);
    float GetSpeedToBowl(float rating);  // `rating` is the bowler's speed attribute; returns km/h
    float GetRandomSpinAngle(int swing); // `swing` is the bowler's swing attribute; returns degrees
    static const Regions* GetRegoinSpecificListOf(EBowlerType category);
    static const RegionSpecificData* GetRegionSpecificDataFor(const Regions* list, const CBowlerGridData& cell);
    const RegionSpecificData* GetRandomRegionSpecificData(const Regions* list);
    bool CanDeliverNoBall();
    static double GetPerOverNoballProbability(int overs); // the chance in per cent that a planned no-ball is really bowled
    static int GetTotalNumOfNoballsPerInning(int overs);
    void AddRandomNoBallsPerInnings();
    void RemoveDeliveredNoBallFromList();

private:
    ScoringShotHistory m_ScoringShotHistory;
    std::optional<Vec3> m_FrequentShotDirection;
    const SavedMatchVariable SavedFrequentShotDirection{"UsualStroke", m_FrequentShotDirection};
    static float ScoringRateRelativeToUsual();
    void CloseFieldGaps(bool isMirrored);
    static Ref<CBowlingModuleHandler> Bowling();
    int ChooseTutorialBowler(const CMatchDataVO& side) const;
    void SetFieldForOver(EBowlerType bowler, const CMatchDataVO& side);
};
