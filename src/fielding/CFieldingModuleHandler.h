// The fielding module of a match: the fielders, the machine that moves them, the field that they stand in. Each group of
// operations lives in the source named above it.
#pragma once
#include "data/CGameSettings_Fielding.h"
#include "data/KeptFact.h"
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
struct RelayValue;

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
    using Message = std::vector<RelayValue>;
    static constexpr int FIFTYOVERMATCH = 50;

    Ref<CFieldingFSM> m_FieldingFSM;
    Ref<SceneObject> m_FielderHolder;
    Ref<CFieldingAI> m_fieldingAI;
    Ref<CFieldingAI> FieldingAI() const { return m_fieldingAI; }
    Fielders m_listOfFielders; // the decisions speak of them by their places
    Fielders& ListOfFielder() { return m_listOfFielders; }
    Decision m_FieldingAIData; // for the ball in play
    Decision FieldingAIData() const { return m_FieldingAIData; }
    std::shared_ptr<CMatchDataVO> teamData; // the fielding side's record
    Ref<SceneObject> dummyBall;
    std::vector<FielderBoundaryAnimation> m_fielderBoundaryAnimationArray; // the first one is played where no other fits

    // The field
    std::shared_ptr<CFielderSetting> m_fieldSetting;     // the match's own copy
    std::shared_ptr<CFielderSetting> FieldSettingBackUp; // as the game has it
    std::shared_ptr<CFielderSetting> FieldSetting() const { return m_fieldSetting; }
    int& m_ifieldsetID = CGameSettings::m_ifieldsetID;   // the one in use
    std::map<EBowlerType, int> m_AIBowlerTypeFieldCount; // which defensive field the computer's captain used last
    Ref<CNewBattingControlPage> m_CNewBattingControlPage;
    bool bResetFor4FielderSpreadOut = false, bResetFor5FielderSpreadOut = false; // done
    bool IsCustomFieldingEnabledForMP = false;
    const KeptFact TurnsAreKept{"AIBowlerTypeFieldCount", m_AIBowlerTypeFieldCount};
    const MatchFacts OfThisMatch{bResetFor4FielderSpreadOut, bResetFor5FielderSpreadOut};

    // Clips, speeds, and who goes to the stumps
    std::string itemXMLFile; // replaces the game's own table of clips
    std::vector<FielderAnimationsData> m_listOfFielderAnimations;
    float m_CatchTime = 0;               // seconds, of the clip for the ball in play
    float m_TransformInRunAnimation = 0; // metres
    float m_minimumRunningSpeed = 5.2f, m_maximumRunningSpeed = 8.5f, m_minimumRunningSpeedInStat = 30,
          m_maximumRunningSpeedInStat = 100;
    Ref<CFielder> m_FielderGoingToNonStrikerStumpsForStumping, m_FielderGoingToStrikerStumpsForStumping;
    float m_TimeForBallToReachNonStrikerEndFielder = 0, m_TimeForBallToReachStrikerEndFielder = 0;

    // CFieldingModuleHandler.cpp: its life, the fielders, what all of them do
    void Initialize() override;
    void OnStart() override;
    void OnStop() override;
    void OnGameUpdate(float a_fDeltaTime) override;
    void OnLateGameUpdate(float a_fDeltaTime) override;
    void OnFixGameUpdate(float a_fDeltaTime) override;
    Routine SetupAvatar() override;
    Routine Resume_SetupAvatar() override;
    Routine SetupAvatarForNets() override;
    void DestroyAvatar() override;
    void DestroyFielders();
    void RevokeAllInvokes() override;
    void PopulateAvatar(Ref<CFielder> fielder, std::shared_ptr<CTeamDataVO> player);
    static void ApplyShadowBasedOnTheStadiumMode(Ref<CFielder> fielder);
    void AddBowlerToFieldingList(Ref<CBowler> bowler);
    void LineUp(); // whoever has bowled among them: where each stands depends only on who bowls
    Ref<SceneObject> RemoveBowlerFromList(int playerId);
    void AddWicketKeeperToFieldingList();
    Ref<SceneObject> RemoveWicketKeeperFromList(int playerId);
    bool IsWicketKeeperFielding() const; // he runs after the hit ball
    Ref<CFielder> GetFielderByiID(int playerId) const;
    Ref<CFielder> FielderAt(int index) const; // none beyond the list
    std::vector<Ref<SceneObject>> getFieldersTransform() const;

    void ChangeStateTo(StateEvents a_event);
    void ChangeStateTo(StateEvents a_event, Decision decision);
    void SetFieldingAIData(Decision decision);
    void ScoreBoundary(bool fromRope, float seconds); // and show it after so long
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

    // CFieldingModuleHandler_Field.cpp: where they stand
    void SetfieldsetID(int index);
    int fieldsetID() const { return m_ifieldsetID; }
    void SetFielderPosition();    // everybody to his place of the current field
    void ResetFielderPositions(); // for the next ball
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
    void SetPowerPlayFielding(); // for the user's bowler
    void SetFieldingForTutorial();
    void CheckForFieldingUpdate(); // the computer's captain answers three like shots
    void SetFieldAgainst(Vec3 way, CQBModelPlayer_EBowlerType bowler);
    void SetFieldAgainst(Vec3 way, CQBModelPlayer_EBowlerType bowler, bool isMirrored);
    void OpenFieldAfterPowerPlay(int balls = 1); // the user's, who may choose another one; bowled since he was last asked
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
    void RPC_SendFieldingPresetToOtherPlayer(const Message& arguments);
    void RPC_UpdateMasterFieldSetId(const Message& arguments);

    // CFieldingModuleHandler_Throws.cpp: clips and speeds, where a throw goes, who waits for it
    void LoadFielderAnimationsData();
    void SetRunAnimationTransform();
    float RunTransform() const { return m_TransformInRunAnimation; }
    const FielderAnimationsData* AnimationData(FielderAnimation animation) const;
    int GetCatchFrame(FielderAnimation animation) const;
    Vec3 GetCatchFramePosition(FielderAnimation animation) const; // from his feet to the ball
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
    std::vector<std::shared_ptr<CTeamDataVO>> SideInOrder() const;
    void AddToList(Ref<CFielder> fielder);
    Ref<SceneObject> RemoveFromList(int playerId);
    void SetNetsField();
    void EndSlowBall();
    void EndForgottenBall();
    void GreetLateBoundary();
    void InvokeCalculateRunScored();
    bool IsKeeperWaiting() const; // for a throw
    void FaceStriker();
    void StandOn(const std::vector<EFieldingPositionName>& places);
    Ref<CFielder> FielderOn(EFieldingPositionName place) const;
    void StepField(int step, const std::function<bool(int)>& isAllowed);
    void StepFieldAsPerOver(int step);
    void SetField(const std::string& name);
    bool MaySet(const CFieldingPreset& field) const;
    void TakeToldField(int index);
    bool TakeReplayedField();
    void TakeScriptedField();
    void TakeTestMatchField();
    bool IsBoundaryScored = false; // of this ball
};
