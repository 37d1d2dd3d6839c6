#pragma once
#include "batting/BattingRecords.h"
#include "match/CBaseModuleHandler.h"

class CBatsman;
class CBattingAI;
class CNonStrikerFSM;
class CStrikerFSM;
enum class CBatsmanState_StateEvents;
enum class CGameSettings_EConnectedBallType;
enum class CPlayerModel_EPlayerHandness;
enum class OutfieldType;
struct CMatchDataVO;

// The batting module of a match: both batsmen, their state machines and data, and the striker's shots.
class CBatsmanModuleHandler : public CBaseModuleHandler {
public:
    using StateEvents = CBatsmanState_StateEvents;
    using StrikerAnimationForStateCompleted = std::function<void(StateEvents)>;
    using EConnectedBallType = CGameSettings_EConnectedBallType;
    using GridData = CBatsmanRangeScriptableObject::GridData;

    Ref<CStrikerFSM> m_StrikerFSM;
    Ref<CNonStrikerFSM> m_NonStrikerFSM;
    Ref<SceneObject> m_BatsmanHolder; // parent of both avatars
    float m_Power = 46;
    std::vector<float> TweakValuesForTiming;
    Ref<CBatsman> m_NonStriker, m_Striker;
    float m_EdgeStrength = 0, m_EdgeElevation = 0;
    // raised in the nets only, as soon as the striker's avatar has been created
    Listeners<> OnStrikerCreated;
    bool m_EnableBattingEdge = false;

    // The tables, and the XML or JSON texts from which they are read. A text that is set in the scene replaces the file that
    // comes with the game.
    std::string m_BattingHitRegionXMLFile, m_BattingDifficultyXMLFile, m_BattingPerfectRegionXMLFile, itemXMLFile;
    std::string m_BattingAIXMLFile, m_BattingRegionXMLFile, m_BattingAIHitRegionXMLFile;
    std::vector<CBatsmanBattingHitRegionData> m_BatsmanHitRegionData;
    std::vector<CBatsnmanDifficultyData> m_BatsmanDifficultyData;
    std::shared_ptr<CPerfectRegionAnimationValues> m_PerfectRegionData;
    std::vector<CBatsmanAnimationData> m_LstOfAnimations;
    std::vector<CBattingAIData> m_BattingAIData;
    std::vector<CBatsmanRegionData> m_BattingRegionData;
    std::vector<CBatsmanBattingAIHitRegionData> m_BattingAIHitRegionData;
    std::shared_ptr<CBatsmanRangeScriptableObject> m_BatsmanRangeData;

    std::vector<std::string> PlayerAssetPathsList; // resources to load before an online match
    float m_BallTravelTime = 0;                    // seconds from the user's tap until bat and ball meet
    float m_SingleRunTime = 0;
    int m_ProvisionalRuns = 0; // runs completed off the current ball that have not been added to the score yet
    // A shot within a certain range of angles has no edge. For the best batsman this range is wider by this many degrees at
    // each end.
    float m_InlineOffset = 30;
    int m_batsmanIdleAnimRandomRange = 4;
    float randomval = 2;
    StrikerAnimationForStateCompleted CallBack;

    Ref<CBatsman> NonStriker() const { return m_NonStriker; }
    Ref<CBatsman> Striker() const { return m_Striker; }
    CBattingAI& m_BattingAI();

    // Defined in CBatsmanModuleHandler.cpp: start and end of the module, and its state machines
    void Initialize() override;
    bool IsValid() override;
    void OnStart() override;
    void OnStop() override;
    void OnGameUpdate(float a_fDeltaTime) override;
    void OnFixGameUpdate(float a_fDeltaTime) override;
    void RevokeAllInvokes() override;
    void CleanupBatsmanModule();
    void SetPathsInList() override;
    std::vector<std::string> GetPathListForMultiplayer() override { return PlayerAssetPathsList; }
    void StrikerChangeStateTo(StateEvents a_event);
    void NonStrikerChangeStateTo(StateEvents a_event);
    StateEvents GetStrikerState() const;
    StateEvents GetNonStrikerState() const;
    void ChangeState(StateEvents a_event, StrikerAnimationForStateCompleted aCallbackOnAnimationCompleted);
    void BatsmanDanceAnimationCompleted(StateEvents a_event);
    void OnBatsmanEntry();
    void OnBatsmanExit();
    void OnNonStrikerEntry();
    void OnStrikerNoneStateInitialization();
    void OnNonStrikerNoneStateInitialization();
    void OnNonStrikerIdleStateInitialization();
    void OnNonStrikerRunAlertStateInitialization();
    void OnNonStrikerRunReadyToRunStateInitialization();
    void OnNonStrikerRunReturnToCreaseStateInitialization();
    Routine ResetStrikerAfterOneFrame();
    Routine ResetNonStrikerAfterOneFrame();
    Routine RegisterAllRPCCallbacks();
    // changes the state on the other device of an online match, not on this one
    void SetStrikerStateToAlert();
    void RPC_SetBatsmanInAlertState();

    // Defined in CBatsmanModuleHandler_Batsmen.cpp: roles, positions and attributes of the batsmen
    void SwapBatsmans();
    void SetNonStrikerPositionOppositeToBowlerBowlingSide();
    void SetDefaultResourceForBatsman();
    float GetStrikerStrength();
    float GetStrikerElevationAngle();
    // 1 for a fresh batsman, less for a tired one; scales running speed and power
    static float StaminaOf(const CBatsman& batsman);
    void CalculateRunningBetweenWicketsTime();
    static void SortTeamByBattingData(CMatchDataVO& a_match); // sorts the players into their batting order

    // Defined in CBatsmanModuleHandler_Data.cpp: loads the module's tables
    void LoadBattingAIData();
    void LoadBattingRegionData();
    void LoadBattingPerfectRegionData();
    void LoadBattingDifficultyData();
    void LoadBattingRegionWiseDifficultyData();
    void LoadAnimationsData();
    void LoadBattingAIHitRegionData();

    // Defined in CBatsmanModuleHandler_SetUp.cpp: the avatars and their bats
    Routine SetupAvatar() override;
    Routine ProcessAvatarSetup(bool striker, bool nonStriker);
    Routine SetupMultiplayerAvatar(bool isStriker, Ref<SceneObject> batsman);
    bool IsAvatarSetUpCompletedForMultiplayer() override { return m_Striker && m_NonStriker; }
    Routine Resume_SetupAvatar() override;
    Routine SetupAvatarForNets() override;
    Routine CreateBat(Ref<CBatsman> batsman);
    void AttachBat(Ref<CBatsman> batsman); // puts the bat into the hand that the batsman bats with
    void MoveBatToHand(Ref<CBatsman> batsman, Ref<SceneObject> hand);
    void SwipeBatHandForLeftyRelaxAnimation(Ref<CBatsman> batsman);
    bool ChangeBatsmanHandness(Ref<CBatsman> batsman, CPlayerModel_EPlayerHandness hand);
    void ApplyShadowBasedOnTheStadiumMode(Ref<CBatsman> batsman);
    void DestroyBatsman(bool isStriker);
    void DestroyAvatar() override;
    void DestroyBothBatsman();

    // Defined in CBatsmanModuleHandler_Shot.cpp: direction and timing of the shot, and whether the bat meets the ball
    void SetShotDirection(Vec3 a_vDirectionalSwipe);
    float GetShotAngleInDegree(Vec3 m_ShotDirection);
    int GetRegionNumber(float m_ShotAngleInDegree);
    int GetRegionNumber(Vec3 shotDirection, CPlayerModel_EPlayerHandness batsmanHandness);
    std::string GridToHit();
    std::string GridHeight();
    Vec3 GetBallTargetPosition();
    void SetBallTargetPosition(Vec3 position);
    void SetGroundShot(bool a_isGrounded);
    void InitiateBattingAIShots();
    const GridData* GetGridData(const std::string& m_SelectedGrid);
    float GetNormalisedClampedMaxAngle(float m_Angle);
    float GetNormalisedClampedMinAngle(float m_Angle);
    EConnectedBallType GetConnectedBallType(const std::string& m_SelectedGrid, float m_Angle, float& m_ShotAffectPercentage);
    void ChangeBatsmanAttributes();
    void CalculateAndHitTheShot(Vec3 a_BalltapPoint);
    // Returns the seconds from the bowler's release until the AI strikes.
    float GetAIBatsmanShotTiming();
    void SlideBatsmanTillXContactPosition(float a_BallTravelTime);
    void StrikeNotPlayedTheShotAndMissed();

    // Obsolete: the game no longer calls these functions. They are only kept for compatibility. Defined in src/older.
    Ref<SceneObject> GetStrikerTransform();
    int NormaliseBattingAttributes(int value);
    float ProcessAsPerTheOutfield(float shotPower, OutfieldType outfield);
    void StartOnNewAvatar();
    const PerfectRegionAnimationElement* PerfectRegionDataForBallVisibility();

private:
    std::shared_ptr<CBattingAI> battingAI;
    bool IsWaitingForAvatars() const; // true while an online match has not yet created both avatars
    Routine SetUpBatsman(Ref<CBatsman> batsman, std::shared_ptr<CMatchDataVO> side, int playerId);
};
