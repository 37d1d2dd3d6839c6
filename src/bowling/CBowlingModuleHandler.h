// The bowling module of a match: the bowler, the bowler's state machine, the AI that decides for the bowling side, and the path
// of the current delivery. Each group of functions is defined in the source file named above it.
#pragma once
#include "bowling/BallPath.h"
#include "bowling/BowlingRecords.h"
#include "data/CPlayerAttributes.h"
#include "match/CBaseModuleHandler.h"
#include "platform/core/Random.h"

class CBowler;
class CBowlingAI;
class CBowlingAIRegionData;
class CBowlingData;
class CBowlingFSM;
class CBowlingMarkerHandler;
enum class CBowlingData_EBowlingSide;
enum class CBowlingState_EStateEvents;
enum class CGameSettings_eBallPitchingRegion;
enum class CPlayerModel_EPlayerHandness;
enum class CQBModelPlayer_EBowlerType;
enum class CQBModelPlayer_EPlayerTier;
struct CMatchDataVO;
struct CTeamDataVO;
struct FloatMinMax;

class CBowlingModuleHandler : public CBaseModuleHandler {
public:
    using EBowlerType = CQBModelPlayer_EBowlerType;
    using EBowlingSide = CBowlingData_EBowlingSide;
    using EPlayerHandness = CPlayerModel_EPlayerHandness;
    using BowlerAnimation = CAnimationEnums_BowlerAnimation;
    using eBallPitchingRegion = CGameSettings_eBallPitchingRegion;
    using BallPathByZ = std::map<float, CBallPositionNTime>;
    using Players = std::vector<std::shared_ptr<CTeamDataVO>>;

    // The current bowler, and the bowling actions
    static Listeners<> OnBowlerDataLoaded; // raised when the bowler of the next over is on the field
    Ref<CBowlingFSM> m_BowlerFSM;
    Ref<SceneObject> m_bowlerHolder, m_bowlerInstance;
    Ref<CBowler> CurrentBowlerRef;   // the bowler who was brought on last
    bool m_bBowlerFielding = false;  // true from the release until the next ball; `ChangeStateTo` is ignored meanwhile
    Vec3 m_bowlerDefaultPosition{0}; // where a new bowler's character model is first placed
    Vec3 m_bowlerRunningStartPosition{0};
    std::vector<std::string> PlayerAssetPathsList;
    std::vector<CBowlingAnimData> m_bowlingAnimationData;   // one entry for each bowling action of the data file
    std::optional<CBowlingAnimData> CurrentBowlingAnimData; // the current bowler's action; empty if the data file has none
    std::string itemXMLFile;                                // text of the data file of bowling actions

    // Limits for the speed of a ball in km/h. `m_maximumSpeed` also scales the bounce curves of `CBowlingSimulation`.
    float m_minimumSpeed = 60, m_maximumSpeed = 140;
    // speed, swing and accuracy of a bowler who has no attributes
    float m_currentSpeed = 80, m_maxDeviation = 3, m_maxAccuracy = 60;
    // Only for the obsolete `GetOutputAccuracyToUse`: metres by which the least and the most accurate ball misses its marker.
    float m_MaxPitchDeviation = 1, m_MinPitchDeviation = 0.01f;
    int m_noOfBouncersBowledInCurrentOver = 0;
    Vec3 m_WaistPositionStriker{0, 0.976043f, 0};
    PitchInfo m_PitchInfo;
    Random random{Random::Shared().Next()}; // decides on which sides of its marker an inaccurate ball lands
    float m_PitchDevaition = 1;
    bool m_ForcePitchDeviation = false, m_bSwingBothSides = true;

    // Data of the AI that bowls
    std::shared_ptr<CBowlingAI> m_bowlingAI;
    Ref<CBowlingAIRegionData> m_BowlingAIRegionData;
    Ref<CBowlingMarkerHandler> m_BowlingMarkerHandler;
    std::vector<AiOversPaceProbabilityInfo> m_AiOversPaceProbabilityInfo; // read from a JSON file if the scene defines none
    // texts that `m_BowlingAIData` and `m_BallPitchingData` are parsed from
    std::string m_bowlingAIXMLFile, m_bowlingAIPitchingXMLFile;
    std::vector<CBowlingAIData> m_BowlingAIData;
    CBowlingAIBallPitchingData m_BallPitchingData;
    int m_MaxRow = 10, m_MaxCol = 7;
    float m_RunRateToTest = 7;

    // Switches for testing
    bool m_bOverriddingBallData = false; // the AI chooses no delivery, so the values that a test has set are bowled
    bool m_UseBallBounceObject = false;  // every ball lands at `m_BallBounceObject`
    Ref<SceneObject> m_BallBounceObject;
    bool m_bTestMinSpeed = false, m_bTestMinAngle = false;
    CBowlerGridData m_OverriddingBallData;
    int m_iOverriddingGridRow = 0, m_iOverriddingGridColumn = 0;

    // The path of the delivery: once keyed by z in metres (down the pitch), once by the seconds since the release
    std::shared_ptr<BallPathByZ> m_listOfBowlingTrajectoryPoints = std::make_shared<BallPathByZ>();
    BallPathByZ m_listOfBowlingTrajectoryPointsWithTime;
    BallPathByZ::const_iterator BowlingTrajectoryPointsEnumerator;

    // Defined in CBowlingModuleHandler.cpp: start, stop and updates
    void Initialize() override;
    void OnStart() override;
    void OnStop() override;
    void OnGameUpdate(float a_fDeltaTime) override;
    void OnLateGameUpdate(float a_fDeltaTime) override;
    void OnFixGameUpdate(float a_fDeltaTime) override;
    void ChangeStateTo(CBowlingState_EStateEvents a_event); // ignored while the bowler fields (after the release)
    std::shared_ptr<CBowlingAI> BowlingAI();
    Ref<CBowler> Bowler() const; // empty until the first bowler has been created

    // Defined in CBowlingModuleHandler_Bowler.cpp: creates the bowler, with attributes and start position
    Routine SetupAvatar() override;
    Routine Resume_SetupAvatar() override;
    Routine SetupAvatarForNets() override;
    Routine LoadNewBowlerWithDelay(); // creates the bowler once there are ten fielders
    void SetPathsInList() override { PlayerAssetPathsList = {"MainCharacters/bowler_generic"}; }
    std::vector<std::string> GetPathListForMultiplayer() override { return PlayerAssetPathsList; }
    bool IsAvatarSetUpCompletedForMultiplayer() override { return static_cast<bool>(m_bowlerInstance); }
    void DestroyAvatar() override;
    void DestroyBowler();
    void ChangeToNewBowler(); // the player with the bowling team's `m_CurrentBowlerId` becomes the bowler
    void TestFieldingChangeForAI(bool);
    void SetNewBowlerInstance(Ref<SceneObject> avatar);
    void SetAttributeOfBowler(std::optional<CPlayerAttributes::Bowling> attributes);
    void SetBowlerSide(EBowlingSide side);
    void SetBowlerPosition(); // moves the bowler to the start of the run-up
    void ApplyShadowBasedOnTheStadiumMode(Ref<CBowler> bowler);

    // Defined in CBowlingModuleHandler_Types.cpp: types of bowlers and their bowling actions
    static bool IsBowlerLegSpinner(EBowlerType type);
    static bool IsBowlerOffSpinner(EBowlerType type);
    static bool IsFastBowler(EBowlerType type);
    static bool IsMediumBowler(EBowlerType type);
    static bool IsSpinnerBowler(EBowlerType type) { return IsBowlerLegSpinner(type) || IsBowlerOffSpinner(type); }
    static bool IsBowlerFastOrMedium(EBowlerType type) { return IsFastBowler(type) || IsMediumBowler(type); }
    bool IsBowlerSpinner() const; // `IsBowlerSpinner`, `IsPaceBowler` and `IsCurrentBowlerIsFastBowler` test the current bowler
    bool IsPaceBowler() const;
    bool IsCurrentBowlerIsFastBowler() const; // true for the standard fast and medium actions, not for individual ones
    BowlerAnimation ConvertToBowlingAnimationEnum(EBowlerType type) const; // chooses the action by the current bowler's style
    static BowlerAnimation ConvertToBowlingAnimationEnum(EBowlerType family, EPlayerHandness hand);
    std::optional<CBowlingAnimData> GetBowlingAnimationData(BowlerAnimation action) const;
    static float GetBowlerAnimationTime(EBowlerType type); // seconds from the start of the run-up to the release

    // Defined in CBowlingModuleHandler_Path.cpp: positions of the ball on its path
    void SetBowlingTrajectoryPointsList(std::shared_ptr<BallPathByZ> path);
    std::shared_ptr<BallPathByZ> GetBowlingTrajectoryPointsList() const { return m_listOfBowlingTrajectoryPoints; }
    // the first stored point at or after `z` (or `time`), or the last point of the path
    CBallPositionNTime GetBallPointInTrajectoryForZ(float z) const;
    CBallPositionNTime GetBallPointInTrajectoryForTime(float time) const;
    Vec3 BallPositionAt(float time) const; // interpolates between the stored points
    Vec3 GetBallPositionAsPerBatingGrid(float z) const { return GetBallPointInTrajectoryForZ(z).m_position; }

    // Defined in CBowlingModuleHandler_Rules.cpp: speed, swing and spin, accuracy and length of a delivery
    static FloatMinMax GetSpeedRange(EBowlerType type); // the slowest and the fastest ball of such a bowler, in km/h
    static FloatMinMax GetSpinRange(EBowlerType type);  // the smallest and the largest turn at the bounce, in degrees
    float MaxDeliverySpeed() const;                     // km/h, for the current bowler; harder levels add to the AI's speed
    float GetSwingToAngle(int swing, float direction) const;
    Vec3 GetFinalPitchPosition(int accuracy, Vec3 aimed);
    float GetRandomOf(float value); // `value` or `-value`, at random
    float ProcessBounceAsPerThePitchType(float drop) const;
    void ProcessAngleAsPerThePitchType(CBowlingData& delivery) const;
    void CheckNoBallWaistLineFullToss(Vec3 ball);
    void SetBowlingDataExplicitly();
    eBallPitchingRegion GetPitchRegionForCurrentBowler(Vec3 bouncePoint) const; // the delivery's length, such as a yorker
    eBallPitchingRegion GetPitchRegionForFastBowler(Vec3 bouncePoint) const;
    eBallPitchingRegion GetPitchRegionForSpinBowler(Vec3 bouncePoint) const;
    // The range of z in metres where `holds` is true for a ball that lands there; empty if it is true nowhere.
    std::optional<std::pair<float, float>> FindPitchRange(const std::function<bool(Vec3 landing)>& holds) const;

    // Defined in CBowlingModuleHandler_Choice.cpp: choice of the bowler for the next over
    static int MaxOversPerBowler();
    static bool TestMaxOver(const CTeamDataVO& player); // true if the player has bowled all overs that one bowler may bowl
    static bool SuperOverRulesCheck(const Players& side, const CTeamDataVO& player);
    static bool IsValidBowlerSelected(const CTeamDataVO& player, const CMatchDataVO& side);
    static void SortTeamByBowlingData(CMatchDataVO& side);
    Task<int> GetNewAiBowlerIdFromSelection();
    void SetNewAIBowler();

    // Defined in CBowlingModuleHandler_Computer.cpp: the AI's choice of a delivery
    void SetupAIBowlingData();
    bool GetPitchingGrid(CQBModelPlayer_EPlayerTier, EBowlerType type, EPlayerHandness striker, int row,
                         std::optional<CBowlerGridData>& cell) const;
    static EBowlerType GetBowlerTypeBasedOnBattingHand(EBowlerType type, EPlayerHandness striker);
    static void SetLineofBall(const std::vector<CBowlerGridData>& available, std::optional<CBowlerGridData>& cell,
                              EPlayerHandness striker);
    Rect GetRegionRect(int row, int column) const;

    // Defined in CBowlingModuleHandler_Files.cpp: loads the data files
    void LoadBowlingAIData();
    void LoadBowlingAnimationData();

    // Obsolete: the game no longer calls these functions. They are only kept for compatibility. Defined in src/older.
    void ResetBowlerToZero();
    void SetBowlingSpeed(float input); // `input` from 0 to 1
    static float GetBowlingSpeedfromStats(float speed);
    float GetOutputAccuracyToUse() const;
    void SetFTUEForcedBall(Vec3 bouncePoint, float speed, float spin);
    void DisableFTUEForcedBall();
    eBallPitchingRegion GetPitchRegion(EBowlerType family, Vec3 bouncePoint) const;
    Vec2 GetPitchGridFromPosition(Vec3 bouncePoint) const; // x is the row and y the column of the AI's grid
    static Vec3 CalculationOfExpectedEndPoint(const CBowlingData& delivery);
    static Vec3 RotatedVector(Vec3 root, float angle, float distance);
};
