// The fielding module of a match: the fielders, their state machine, and the field preset they stand in. Each group of functions
// is defined in the source file named above it.
#pragma once
#include "data/CGameSettings_Fielding.h"
#include "data/SavedMatchVariable.h"
#include "fielding/FielderRecords.h"
#include "match/CBaseModuleHandler.h"

class CBowler;
class CFielder;
class CFielderSetting;
class CFieldingAI;
class CFieldingFSM;
class CNewBattingControlPage;
enum class CAnimationEnums_FielderAnimation;
enum class CFieldingState_StateEvents;
namespace QB {
class CFieldingAIData;
}
enum class CFielderSetting_EFieldingBehavior;
enum class CFielderSetting_EFieldingPositionName;
enum class CGameSettings_EFielderThrowAtEnd;
enum class CQBModelPlayer_EBowlerType;
struct CFieldingPreset;
struct CMatchDataVO;
struct CProjectileDataWithDirectionElevation;
struct CTeamDataVO;

class CFieldingModuleHandler : public CBaseModuleHandler {
public:
    using StateEvents = CFieldingState_StateEvents;
    using EStumpingPosition = CFieldingModuleHandler_EStumpingPosition;
    using EFielderThrowAtEnd = CGameSettings_EFielderThrowAtEnd;
    using EFieldingPositionName = CFielderSetting_EFieldingPositionName;
    using EBowlerType = CQBModelPlayer_EBowlerType;
    using FielderAnimation = CAnimationEnums_FielderAnimation;
    using Decision = std::shared_ptr<QB::CFieldingAIData>;
    using Fielders = std::vector<Ref<CFielder>>;
    static constexpr int FIFTYOVERMATCH = 50;

    Ref<CFieldingFSM> m_FieldingFSM;
    Ref<SceneObject> m_FielderHolder;
    Ref<CFieldingAI> m_fieldingAI;
    Ref<CFieldingAI> FieldingAI() const { return m_fieldingAI; }
    Fielders m_listOfFielders; // decisions refer to fielders by their index in this list
    Fielders& ListOfFielder() { return m_listOfFielders; }
    Decision m_FieldingAIData; // the decision for the ball in play
    Decision FieldingAIData() const { return m_FieldingAIData; }
    std::shared_ptr<CMatchDataVO> teamData; // the fielding side's score record
    Ref<SceneObject> dummyBall;
    // reactions to a boundary; the first one is the default
    std::vector<FielderBoundaryAnimation> m_fielderBoundaryAnimationArray;

    std::shared_ptr<CFielderSetting> m_fieldSetting;     // this match's own copy, which edits change
    std::shared_ptr<CFielderSetting> FieldSettingBackUp; // the original, to restore `m_fieldSetting` from
    std::shared_ptr<CFielderSetting> FieldSetting() const { return m_fieldSetting; }
    int& m_ifieldsetID = CGameSettings::m_ifieldsetID; // index of the preset in use
    // For each type of bowler, the index of the defensive preset that the AI captain used last.
    std::map<EBowlerType, int> m_AIBowlerTypeFieldCount;
    Ref<CNewBattingControlPage> m_CNewBattingControlPage;
    // Set once the user's own field was discarded because four or five deep fielders are allowed from now on.
    bool bResetFor4FielderSpreadOut = false, bResetFor5FielderSpreadOut = false;
    bool IsCustomFieldingEnabledForMP = false;
    const SavedMatchVariable SavedAIFieldIndices{"AIBowlerTypeFieldCount", m_AIBowlerTypeFieldCount};
    const PerMatchVariables ResetForEachMatch{bResetFor4FielderSpreadOut, bResetFor5FielderSpreadOut};

    // Animation clips, speeds, and the fielders who run to the stumps
    std::string itemXMLFile; // XML text; while it is empty, the game's own table of clips is loaded
    std::vector<FielderAnimationsData> m_listOfFielderAnimations;
    float m_CatchTime = 0;               // seconds from the clip's start to the catch, for the ball in play
    float m_TransformInRunAnimation = 0; // metres that one cycle of the running clip covers
    float m_minimumRunningSpeed = 5.2f, m_maximumRunningSpeed = 8.5f, m_minimumRunningSpeedInStat = 30,
          m_maximumRunningSpeedInStat = 100;
    Ref<CFielder> m_FielderGoingToNonStrikerStumpsForStumping, m_FielderGoingToStrikerStumpsForStumping;
    float m_TimeForBallToReachNonStrikerEndFielder = 0, m_TimeForBallToReachStrikerEndFielder = 0;

    // Defined in CFieldingModuleHandler.cpp: setup, the list of fielders, and what all fielders do
    void Initialize() override;
    void OnStart() override;
    void OnGameUpdate(float a_fDeltaTime) override;
    void OnLateGameUpdate(float a_fDeltaTime) override;
    void OnFixGameUpdate(float a_fDeltaTime) override;
    Routine SetupAvatar() override;
    Routine Resume_SetupAvatar() override;
    Routine SetupAvatarForNets() override;
    void DestroyAvatar() override;
    void DestroyFielders();
    void PopulateAvatar(Ref<CFielder> fielder, std::shared_ptr<CTeamDataVO> player);
    static void ApplyShadowBasedOnTheStadiumMode(Ref<CFielder> fielder);
    void AddBowlerToFieldingList(Ref<CBowler> bowler);
    // Sorts fielders in the team's order, so that their positions depend only on who bowls now, not on who bowled before.
    void SortFieldersInTeamOrder();
    Ref<SceneObject> RemoveBowlerFromList(int playerId);
    void AddWicketKeeperToFieldingList();
    Ref<SceneObject> RemoveWicketKeeperFromList(int playerId);
    bool IsWicketKeeperFielding() const; // true if the wicketkeeper was chosen to run after the hit ball
    Ref<CFielder> GetFielderByiID(int playerId) const;
    Ref<CFielder> FielderAt(int index) const; // empty if the index is out of range
    std::vector<Ref<SceneObject>> getFieldersTransform() const;

    void ChangeStateTo(StateEvents a_event);
    void ChangeStateTo(StateEvents a_event, Decision decision);
    void SetFieldingAIData(Decision decision);
    void ScoreBoundary(bool fromRope,
                       float secondsUntilUmpireSignals); // adds the boundary to the score now, and shows it after `seconds`
    static bool IsBallInWKRange(const QB::CFieldingAIData& decision);
    StateEvents GetPreviousFieldingState() const;
    void GetBallValuesInSimulationForFieldingAI(const CProjectileDataWithDirectionElevation& shot);
    void GetBallValuesInSimulationForFieldingAIWhenWKMissTheBall();
    Ref<SceneObject> CreateDummyBall();

    Fielders GetFieldersNotInvolvedInFieldingOrStumping(const QB::CFieldingAIData& decision) const;
    void PutFieldersNotFieldingInIdleAndMakeThemLookAtTheBall(const QB::CFieldingAIData& decision);
    void StopFieldersLookAtBall();
    void SendFieldersToIdleStateAfterMissBall();
    void PlayFielderAnimation(FielderAnimation animation, const std::vector<int>& fielders, float speed = 1);
    void PlayFielderAnimationInAnimator(int stateHash, const std::vector<int>& fielders);

    // Defined in CFieldingModuleHandler_Field.cpp: the field preset in use, and where fielders stand
    void SetfieldsetID(int index);
    int fieldsetID() const { return m_ifieldsetID; }
    void SetFielderPosition(); // moves all fielders to their positions in the current preset
    void ResetFielderPositions();
    void SetFielderPositionFromCustomFielding(const CFieldingPreset& preset);
    static bool IsFielderInsideCircle(Vec3 place);
    bool IsPowerPlayFielding(int index) const;
    void SetNextFieldingPosition();
    void SetPreviouseFieldingPosition();
    void SetNextFieldingPositionAsPerOver();
    void SetPreviouseFieldingPositionAsPerOver();
    void SetFieldSettingForPowerPlay(EBowlerType bowler);
    void SetFieldSettingToDefence(EBowlerType bowler);
    void SetFieldSettingToAttacking(EBowlerType bowler);
    void SetFieldSetting(EBowlerType bowler, CFielderSetting_EFieldingBehavior behaviour);
    void SetPowerPlayFielding(); // outside a power play this sets an attacking field
    void SetFieldingForTutorial();
    void CheckForFieldingUpdate(); // the AI captain changes the field after three shots in one direction
    void ChooseFieldForShotDirection(Vec3 way, CQBModelPlayer_EBowlerType bowler);
    void ChooseFieldForShotDirection(Vec3 way, CQBModelPlayer_EBowlerType bowler, bool isMirrored);
    // Spreads the fielders after the last ball of the power play, unless the user has moved one.
    void SpreadFieldAfterPowerPlay();
    static bool IsShotInSameDirection(Vec3 a, Vec3 b);
    void ResetCustomPresetOnPowerPlay();
    void ResetForOverBasedMatch();
    void ResetFieldSetWithBackUp();
    void SetEditedFieldersPosition(EFieldingPositionName fielder, Vec3 place, EFieldingPositionName name);
    void SwapFieldersPositionEachOther(EFieldingPositionName a, EFieldingPositionName b);
    void SendFieldingPresetToOtherPlayer();
    Routine RegisterMessages();
    void ResetUnsavedChangesForMP(const CFieldingPreset& preset);
    void DisplayFieldSetOnUI();
    void RPC_SendFieldingPresetToOtherPlayer(const std::string& field, int index);
    void RPC_UpdateMasterFieldSetId(int index);

    // Defined in CFieldingModuleHandler_Throws.cpp: clips and speeds, the target of a throw, fielders at the stumps
    void LoadFielderAnimationsData();
    void SetRunAnimationTransform();
    float RunTransform() const { return m_TransformInRunAnimation; }
    const FielderAnimationsData* AnimationData(FielderAnimation animation) const;
    int GetCatchFrame(FielderAnimation animation) const;
    Vec3 GetCatchFramePosition(FielderAnimation animation) const; // metres from the fielder's feet to the ball
    void SetCatchTimeOfAnimationFromXML();
    float GetCatchTimeOfAnimation() const { return m_CatchTime; }
    float GetNormalisedFielderRunningSpeed(float attribute) const;
    float GetNormalisedFielderRunningAnimationSpeed(float speed) const;
    void setThrowPosition(Ref<CFielder> fielder);
    EFielderThrowAtEnd getThrowPosition(Ref<CFielder> fielder) const;
    bool GetIsDirectHitThrow() const;
    Ref<SceneObject> getThrowTargetTransform() const;
    void SendBowlerToNonStrikerStumps(const QB::CFieldingAIData& decision);
    void SendFielderToStrikerStumps(const QB::CFieldingAIData& decision);
    Ref<CFielder> GetFielderNearToStrikerStumps() const;
    bool IsFielderInvolvedInFielding(const Ref<CFielder>& fielder) const;
    void SetBallThrowTimeToReachNonStrikerEndFielder(float seconds);
    void SetBallThrowTimeToReachStrikerEndFielder(float seconds);
    void InvokePlayFielderNonStrikerStumpingAnimation();
    void InvokePlayFielderStrikerEndStumpingAnimation();
    void CancelNonStrikerStumpingInvokes();
    void SendStumpingFielderToIdle();

private:
    std::shared_ptr<CMatchDataVO> FieldingSide() const;
    std::vector<std::shared_ptr<CTeamDataVO>> PlayersInFieldingOrder() const;
    void AddFielder(Ref<CFielder> fielder);
    Ref<SceneObject> RemoveFielder(int playerId);
    void SetNetsField();
    void OnBallTimeout();
    void ForceEndOfBall();
    void AnnounceUnexpectedBoundary();
    void InvokeCalculateRunScored();
    bool CanKeeperTakeThrow() const; // true if the wicketkeeper is at the stumps and can take a throw
    void TurnFieldersToStriker();
    void PlaceFielders(const std::vector<EFieldingPositionName>& places);
    Ref<CFielder> FielderAtPosition(EFieldingPositionName place) const;
    void CycleFieldPreset(int step, const std::function<bool(int)>& isAllowed);
    void CycleFieldPresetForOver(int step);
    void SelectFieldPreset(const std::string& name);
    bool IsFieldAllowed(const CFieldingPreset& field) const;
    void ApplyReceivedField(int index);
    bool UseFieldOfReplayedBall();
    void UseScriptedField();
    void UseTestMatchField();
    bool IsBoundaryScored = false; // true once the boundary of this ball has been added to the score
};
