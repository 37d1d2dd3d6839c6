// The bowling module of a match: the bowler, the machine that moves him, the computer that thinks for him, and the path that the
// ball of this delivery takes. Each group of operations lives in the source named above it.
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
    using BallPath = std::map<float, CBallPositionNTime>;
    using Players = std::vector<std::shared_ptr<CTeamDataVO>>;

    // The bowler
    static Listeners<> OnBowlerDataLoaded; // somebody has been brought on
    Ref<CBowlingFSM> m_BowlerFSM;
    Ref<SceneObject> m_bowlerHolder, m_bowlerInstance;
    Ref<CBowler> CurrentBowlerRef;   // the last one brought on
    bool m_bBowlerFielding = false;  // after the release; his machine then stands still
    Vec3 m_bowlerDefaultPosition{0}; // of a new one
    Vec3 m_bowlerRunningStartPosition{0};
    std::vector<std::string> PlayerAssetPathsList;
    std::vector<CBowlingAnimData> m_bowlingAnimationData;   // every action
    std::optional<CBowlingAnimData> CurrentBowlingAnimData; // his; none for a type without one
    std::string itemXMLFile;                                // the text that the actions were read from

    // The delivery
    float m_minimumSpeed = 60, m_maximumSpeed = 140;                   // km/h; the second one as the last speed was chosen
    float m_currentSpeed = 80, m_maxDeviation = 3, m_maxAccuracy = 60; // of a bowler without attributes
    float m_MaxPitchDeviation = 1, m_MinPitchDeviation = 0.01f;        // at the lowest and the highest accuracy
    int m_noOfBouncersBowledInCurrentOver = 0;
    Vec3 m_WaistPositionStriker{0, 0.976043f, 0};
    PitchInfo m_PitchInfo;
    Random random{Random::Shared().Next()}; // for the scatter
    float m_PitchDevaition = 1;             // as reported
    bool m_ForcePitchDeviation = false, m_bSwingBothSides = true;

    // The computer's bowler
    std::shared_ptr<CBowlingAI> m_bowlingAI;
    Ref<CBowlingAIRegionData> m_BowlingAIRegionData;
    Ref<CBowlingMarkerHandler> m_BowlingMarkerHandler;
    std::vector<AiOversPaceProbabilityInfo> m_AiOversPaceProbabilityInfo; // read from its file when the scene has none
    std::string m_bowlingAIXMLFile, m_bowlingAIPitchingXMLFile;           // texts of the next two
    std::vector<CBowlingAIData> m_BowlingAIData;
    CBowlingAIBallPitchingData m_BallPitchingData;
    int m_MaxRow = 10, m_MaxCol = 7;
    float m_RunRateToTest = 7;

    // Tests of developers
    bool m_bOverriddingBallData = false; // the computer leaves the delivery as it is
    bool m_UseBallBounceObject = false;  // the ball always pitches at this object:
    Ref<SceneObject> m_BallBounceObject;
    bool m_bTestMinSpeed = false, m_bTestMinAngle = false;
    CBowlerGridData m_OverriddingBallData;
    int m_iOverriddingGridRow = 0, m_iOverriddingGridColumn = 0;

    // The path of the delivery, by the distance down the pitch and by the seconds since the release
    std::shared_ptr<BallPath> m_listOfBowlingTrajectoryPoints = std::make_shared<BallPath>();
    BallPath m_listOfBowlingTrajectoryPointsWithTime;
    BallPath::const_iterator BowlingTrajectoryPointsEnumerator;

    // CBowlingModuleHandler.cpp: its life, and the bowler's
    void Initialize() override;
    void OnStart() override;
    void OnStop() override;
    void OnGameUpdate(float a_fDeltaTime) override;
    void OnLateGameUpdate(float a_fDeltaTime) override;
    void OnFixGameUpdate(float a_fDeltaTime) override;
    void RevokeAllInvokes() override;
    void ChangeStateTo(CBowlingState_EStateEvents a_event); // not while the bowler fields
    std::shared_ptr<CBowlingAI> BowlingAI();
    Ref<CBowler> Bowler() const; // none before the first one has come

    // CBowlingModuleHandler_Bowler.cpp: who bowls, how well, and from where
    Routine SetupAvatar() override;
    Routine Resume_SetupAvatar() override;
    Routine SetupAvatarForNets() override;
    Routine LoadNewBowlerWithDelay(); // once the fielders are there
    void SetPathsInList() override { PlayerAssetPathsList = {"MainCharacters/bowler_generic"}; }
    std::vector<std::string> GetPathListForMultiplayer() override { return PlayerAssetPathsList; }
    bool IsAvatarSetUpCompletedForMultiplayer() override { return static_cast<bool>(m_bowlerInstance); }
    void DestroyAvatar() override;
    void DestroyBowler();
    void ChangeToNewBowler(); // whom the bowling side has named
    void TestFieldingChangeForAI(bool);
    void SetNewBowlerInstance(Ref<SceneObject> avatar);
    void SetAttributeOfBowler(std::optional<CPlayerAttributes::Bowling> attributes);
    void SetBowlerSide(EBowlingSide side);
    void SetBowlerPosition(); // at rest
    void ApplyShadowBasedOnTheStadiumMode(Ref<CBowler> bowler);

    // CBowlingModuleHandler_Types.cpp: what kind of bowler, and so which action
    static bool IsBowlerLegSpinner(EBowlerType type);
    static bool IsBowlerOffSpinner(EBowlerType type);
    static bool IsFastBowler(EBowlerType type);
    static bool IsMediumBowler(EBowlerType type);
    static bool IsSpinnerBowler(EBowlerType type) { return IsBowlerLegSpinner(type) || IsBowlerOffSpinner(type); }
    static bool IsBowlerFastOrMedium(EBowlerType type) { return IsFastBowler(type) || IsMediumBowler(type); }
    bool IsBowlerSpinner() const; // these three: the current one
    bool IsPaceBowler() const;
    bool IsCurrentBowlerIsFastBowler() const;                              // by his action: no style of his own
    BowlerAnimation ConvertToBowlingAnimationEnum(EBowlerType type) const; // in the current bowler's style
    static BowlerAnimation ConvertToBowlingAnimationEnum(EBowlerType family, EPlayerHandness hand);
    std::optional<CBowlingAnimData> GetBowlingAnimationData(BowlerAnimation action) const;
    static float GetBowlerAnimationTime(EBowlerType type); // of the run-up

    // CBowlingModuleHandler_Path.cpp: where the ball will be
    void SetBowlingTrajectoryPointsList(std::shared_ptr<BallPath> path);
    std::shared_ptr<BallPath> GetBowlingTrajectoryPointsList() const { return m_listOfBowlingTrajectoryPoints; }
    CBallPositionNTime GetBallPointInTrajectoryForZ(float z) const; // these: the first point from there on, else the last
    CBallPositionNTime GetBallPointInTrajectoryForTime(float time) const;
    Vec3 BallPlaceAt(float time) const; // also between two points
    Vec3 GetBallPositionAsPerBatingGrid(float z) const { return GetBallPointInTrajectoryForZ(z).m_position; }

    // CBowlingModuleHandler_Rules.cpp: speed, turn, scatter and length of a delivery
    static FloatMinMax GetSpeedRange(EBowlerType type); // km/h
    static FloatMinMax GetSpinRange(EBowlerType type);  // degrees
    float FastestPace() const;                          // km/h, of the current bowler
    float GetSwingToAngle(int swing, float direction) const;
    Vec3 GetFinalPitchPosition(int accuracy, Vec3 aimed);
    float GetRandomOf(float value); // or its negation
    float ProcessBounceAsPerThePitchType(float drop) const;
    void ProcessAngleAsPerThePitchType(CBowlingData& delivery) const;
    void CheckNoBallWaistLineFullToss(Vec3 ball);
    void SetBowlingDataExplicitly();
    eBallPitchingRegion GetPitchRegionNow(Vec3 bouncePoint) const; // for who is bowling
    eBallPitchingRegion GetPitchRegionForFastBowler(Vec3 bouncePoint) const;
    eBallPitchingRegion GetPitchRegionForSpinBowler(Vec3 bouncePoint) const;
    // The part of the pitch where that holds for a ball that lands there, from and to in metres.
    std::optional<std::pair<float, float>> PartOfPitch(const std::function<bool(Vec3 landing)>& holds) const;

    // CBowlingModuleHandler_Choice.cpp: who may bowl the next over
    static int OversForEach();                          // of an innings, at most
    static bool TestMaxOver(const CTeamDataVO& player); // he has bowled his share
    static bool SuperOverRulesCheck(const Players& side, const CTeamDataVO& player);
    static bool IsValidBowlerSelected(const CTeamDataVO& player, const CMatchDataVO& side);
    static void SortTeamByBowlingData(CMatchDataVO& side);
    Task<int> GetNewAiBowlerIdFromSelection();
    void SetNewAIBowler();

    // CBowlingModuleHandler_Computer.cpp: what the computer bowls
    void SetupAIBowlingData();
    bool GetPitchingGrid(CQBModelPlayer_EPlayerTier, EBowlerType type, EPlayerHandness striker, int row,
                         std::optional<CBowlerGridData>& cell) const;
    static EBowlerType GetBowlerTypeBasedOnBattingHand(EBowlerType type, EPlayerHandness striker);
    static void SetLineofBall(const std::vector<CBowlerGridData>& available, std::optional<CBowlerGridData>& cell,
                              EPlayerHandness striker);
    Rect GetRegionRect(int row, int column) const;

    // CBowlingModuleHandler_Files.cpp
    void LoadBowlingAIData();
    void LoadBowlingAnimationData();

    // Older names, which nothing here calls
    void ResetBowlerToZero();
    void SetBowlingSpeed(float input); // 0 to 1
    static float GetBowlingSpeedfromStats(float speed);
    float GetOutputAccuracyToUse() const;
    void SetFTUEForcedBall(Vec3 bouncePoint, float speed, float spin);
    void DisableFTUEForcedBall();
    eBallPitchingRegion GetPitchRegion(EBowlerType family, Vec3 bouncePoint) const;
    Vec2 GetPitchGridFromPosition(Vec3 bouncePoint) const; // row and column
    static Vec3 CalculationOfExpectedEndPoint(const CBowlingData& delivery);
    static Vec3 RotatedVector(Vec3 root, float angle, float distance);
};
