// The match hub, through which every part of a match reaches the others. Each group of operations lives in the source named above
// it.
#pragma once
#include "data/Facts.h"
#include "match/CBaseModuleHandler.h"

namespace QB {
class CFieldingAIData;
}
class BatsmanInputRPCModel;
class CBallModuleHandler;
class CBatsman;
class CBatsmanModuleHandler;
class CBatsmenRunningModuleHandler;
class CBeforeResetForNextBall;
class CBowlingData;
class CBowlingModuleHandler;
class CCameraModuleHandler;
class CFielder;
class CFieldingModuleHandler;
class CGameAssistModuleHandler;
class CInGameModuleHandler;
class CLevelingModule;
class CMatchData;
class CMatchScoreManager;
class CMultiplayerClientModuleHandler;
class CStadiumControl;
class CStumpsModuleHandler;
class CUmpireModuleHandler;
class CWicketKeeperModuleHandler;
class SuperOverManager;
enum class AnalyticsParameters_EMultiplayerMatchDisconnectionReasons;
enum class CAnimationEnums_BowlerAnimation;
enum class CAnimationEnums_FielderAnimation;
enum class CBallModuleHandler_eLBWStates;
enum class CBatsmanState_StateEvents;
enum class CFieldingState_StateEvents;
enum class CGameSettings_EWicketType;
enum class CInGameState_StateEvents;
enum class CUmpireState_StateEvents;
enum class EAutoPlayType;
struct CBallDataVO;
struct CBallPositionNTime;
struct CCameraBallHitData;
struct CMatchDataVO;
struct CProjectileDataWithDirectionElevation;
struct CWorldTourTeam;
struct RelayValue;
struct teamstats;

class CGameModuleHandler : public CObjectBehaviour {
public:
    using EModuleHandler = CBaseModuleHandler::EModuleHandler;
    using UmpireSignalled = std::function<void(CUmpireState_StateEvents)>; // the signal that has been given
    using Message = std::vector<RelayValue>;                               // from the other device
    using BallPath = std::map<float, CBallPositionNTime>;                  // by the distance down the pitch
    using TeamStats = std::vector<std::shared_ptr<teamstats>>;
    enum class MatchStates { MATCH_QUIT, MATCH_OVER, OVER_COMPLETE }; // when an advert may be shown

    static Ref<CGameModuleHandler> m_ModuleHandler;
    static Ref<CGameModuleHandler> Instance() { return m_ModuleHandler; }
    static Ref<CLevelingModule> m_LevelModule;
    static Ref<CLevelingModule> LevelModule() { return m_LevelModule; }

    std::vector<Ref<CBaseModuleHandler>> m_listOfModuleHandlers; // started, ticked and stopped in this order
    std::vector<Ref<CBaseModuleHandler>>& ModuleHandlersList() { return m_listOfModuleHandlers; }

    // The running match
    std::shared_ptr<CMatchData> m_matchdata, m_Tournamentmatchdata; // as saved; the first is filled after every ball
    const MatchFacts OfThisMatch{m_matchdata};
    std::shared_ptr<CBowlingData> m_bowlingData;
    std::shared_ptr<CBowlingData> BowlingData(); // the current delivery; one record for all
    std::shared_ptr<CMatchDataVO> bowlingTeam;   // as IsPowerPlayOn last saw it
    Ref<SuperOverManager> m_SuperOverManager;
    int m_TournamentMatchCost = 20000;
    Listeners<int, int> m_ReplaceBatsmanData; // the ids of who went and who came

    // The delivery
    static CProjectileDataWithDirectionElevation m_shot; // the last hit
    bool isGrounded = false;
    int m_BallDeliveryRestriction = 0;
    std::string edged; // which of two edges was picked: "1" or "2", kept for the replay
    std::string probability = "2", rpcDebugInfo;
    std::vector<float> groundShotPower, loftShotPower, groundShotAngle, loftShotAngle;
    Vec2 gLimit{0}, lLimit{0};
    bool m_BallHitByWKOrBowlerOnClientForMultiplayer = false; // keeper or bowler have touched the ball on the other device
    RoutineHandle CameraMovementAfterBatHit;

    // Between two balls
    Listeners<> OnBeforeBallResetDone, OnBallResetDone; // begin and end of every reset
    bool DRSCompleted = false, IsFirstReplay = false;
    bool IsVerdictKept = false;          // on disk, and in the player's figures, while it is still shown
    bool IsReviewAnswered = false;       // by the user, who is not asked again after a break
    std::optional<bool> ComputerReviews; // once it has thought about it
    int ReplayRemaining = 0;
    enum class Telling { None, Due, Begun };
    Telling ThirdUmpiresVerdict = Telling::None; // heard once everybody has seen the run out again
    int LastReplayKey = -1;                      // of the replay's camera; -1: none yet
    CUmpireState_StateEvents AfterDRSEvent{};
    UmpireSignalled CallBack;

    std::string Tutorial_skipId = "0"; // the lesson reached

    // CGameModuleHandler.cpp: the module handlers and their life
    template <class T> Ref<T> GetInstance() const { // the first of its type; one error line and nothing where the match has none
        for (const auto& handler : m_listOfModuleHandlers)
            if (Ref<T> found = handler.template As<T>()) return found;
        NotFound();
        return {};
    }
    Ref<CInGameModuleHandler> InGameModuleHandler();
    Ref<CCameraModuleHandler> CameraModuleHandler();
    Ref<CUmpireModuleHandler> UmpireModuleHandler();
    Ref<CFieldingModuleHandler> FieldingModuleHandler();
    Ref<CWicketKeeperModuleHandler> WicketKeeperModuleHandler();
    Ref<CBowlingModuleHandler> BowlingModuleHandler();
    Ref<CBallModuleHandler> BallModuleHandler();
    Ref<CBallModuleHandler> GetBallModuleHandler() { return BallModuleHandler(); }
    Ref<CBatsmanModuleHandler> BatsmanModuleHandler();
    Ref<CBatsmenRunningModuleHandler> BatsmenRunningModuleHandler();
    Ref<CStumpsModuleHandler> StumpsModuleHandler();
    Ref<CGameAssistModuleHandler> GameAssistModuleHandler();
    Ref<CMultiplayerClientModuleHandler> MultiplayerClientModuleHandler();
    template <class T = CBaseModuleHandler> Ref<T> GetModuleHandlerFromList(EModuleHandler kind) const {
        for (const auto& handler : m_listOfModuleHandlers)
            if (handler && handler->m_eModuleHandler == kind) return handler.template As<T>();
        return {};
    }
    static std::function<bool(const Ref<CBaseModuleHandler>&)> ByModuleType(const CBaseModuleHandler& example);
    void DestroyModuleHandler(EModuleHandler kind); // stops it
    void AddModuleHandlerToList(Ref<CBaseModuleHandler> handler) { m_listOfModuleHandlers.push_back(handler); }
    void RemoveModuleHandlerFromList(Ref<CBaseModuleHandler> handler) { std::erase(m_listOfModuleHandlers, handler); }
    void reassignindex(int) {}
    void OnStart() override;
    void OnStop() override;
    void OnGameUpdate(float a_fDeltaTime) override;
    void OnLateGameUpdate(float a_fDeltaTime) override;
    void OnFixGameUpdate(float a_fDeltaTime) override;
    Routine SetupAllModuleHandler(); // these four for the loading of a match, one handler after the other
    Routine SetupAllAvatar();
    Routine Resume_SetupAllAvatar();
    Routine SetupAllAvatarForNets();
    void SetAllPlayerInitialState();
    void LoadAllAssetsAsync();
    void SetupAnimationHashIDs() {}
    bool checkIfAnyMatchIsIncomplete();

    // CGameModuleHandler_Actors.cpp: handed on to the in-match states, the stadium, the batsmen and the camera
    void InGameChangeStateTo(CInGameState_StateEvents a_event);
    void GameplayLoadingComplete();
    void SimulateAutoPlay(EAutoPlayType type);
    void setBeforeResetForNextBall(Ref<CBeforeResetForNextBall> state);
    void SetStadium(Ref<CStadiumControl> stadium);
    void RemoveStadium() { SetStadium({}); }
    void OverComplete();
    void StrikerChangeStateTo(CBatsmanState_StateEvents a_event);
    void NonStrikerChangeStateTo(CBatsmanState_StateEvents a_event);
    Ref<CBatsman> GetStriker(); // none outside a match
    Ref<CBatsman> GetNonStriker();
    CBatsmanState_StateEvents GetStrikerFSMCurrentState();
    CBatsmanState_StateEvents GetNonStrikerFSMCurrentState();
    void OnStrikerNoneStateInitialization();
    void OnNonStrikerNoneStateInitialization();
    void OnNonStrikerIdleStateInitialization();
    void OnNonStrikerRunAlertStateInitialization();
    void OnNonStrikerRunReadyToRunStateInitialization();
    void OnNonStrikerRunReturnToCreaseStateInitialization();
    void OnNonStrikerEntry();
    void OnBatsmanEntry();
    void OnBatsmanExit();
    void OnBatsmanGameEntry();
    void SetDefaultResourceForBatsman();
    void LoadBattingAttributesIfTweaked() { SetDefaultResourceForBatsman(); }
    void ChangeBatsmanAttributes();
    void SetGroundShot(bool grounded);
    float GetStrikerStrength();
    float GetStrikerElevationAngle();
    void InitiateBattingAIShots();
    void SetNonStrikerPositionOppositeToBowlerBowlingSide();
    void setAttriubuteAfterBatsmanEntry();
    void ChangeStateForBatsmanEntry();
    void ChangeStateForBatsmanExit();
    void ResetCutscenes();
    void SetBallBatHitdata(const CProjectileDataWithDirectionElevation& shot);
    CProjectileDataWithDirectionElevation GetBallBatHitdata() const;
    static void RemoveElementsExceptFirst(std::vector<float>& list) { list.resize(std::min<size_t>(list.size(), 1)); }

    // CGameModuleHandler_Delivery.cpp: from the batsman who is ready to the ball that leaves the hand
    void OnBatsmanReadyEvent();
    void StartBowling();
    void CancelInvoke_StartBowling();
    void SetBowlingData();
    void StartBallDelivery();
    void SetBowlerSide();
    void ChangeBowlerSide() {}
    void SetBowlerPositionRegion(CAnimationEnums_BowlerAnimation animation, Vec3 bouncePoint);
    void ChangeToNewBowler();
    void SetBowlerExtermeSpeed(float& minimum, float& maximum);
    Vec3 GetBowlerFootPosition();
    CBallPositionNTime GetBallPointInTrajectoryForZ(float z);
    Vec3 GetBallPositionAsPerBatingGrid(float z);
    void SetBowlingTrajectoryPositions(std::shared_ptr<BallPath> path);
    void ResetBallParent();

    // CGameModuleHandler_Shot.cpp: whether and how the bat meets the ball
    void OnShotTappedForBatting(Vec3 ballPosition, Vec3 swipe, bool updateBallPositionInBattingGrid);
    void BallInBatZone(bool updateBallPositionInBattingGrid);
    void MeetByAngle(bool updateBallPositionInBattingGrid); // the player's shot
    void TimeComputersShot();
    void CalculateEdgeProbability();
    void PlayInLineShot();
    void PlayEdgeShot(float shotAffectPercentage);
    void PlayMissShot();
    static float GetReducedShotPowerBy(float value, float percentage) { return value - value * percentage / 100; }
    void UpdateBallPositionInBattingGrid();
    void SetBallTargetPosition();
    void CheckIfWideBall();
    Vec3 GetBatsmanPosition();
    void SetShotInline();
    void SetShotTrajectoryType();
    void SetShotTiming() {}
    void TriggerTimingPopup() {}

    // CGameModuleHandler_LegBefore.cpp
    void CheckForLBW();
    void DecideLBW(CBallModuleHandler_eLBWStates verdict);
    Routine WaitBeforeGameResetInLBWDecision();

    // CGameModuleHandler_RunOut.cpp
    void SetBallStrikerEndStumpsReachTime(float seconds);
    void SetBallNonStrikerEndStumpsReachTime(float seconds);
    void InvokeSetStumpsStrikerEndDirectHitState();
    void InvokeSetStumpsNonStrikerEndDirectHitState();
    void CheckIfBatsmanRunOutOrNot(bool strikerEnd);
    bool CheckIfBatsmanReachedCrease(bool strikerEnd);
    Ref<CBatsman> GetBatsmanNearTheDangerEnd(bool strikerEnd);
    bool CheckRunoutCrease(Ref<CBatsman> batsman, bool strikerEnd);
    bool UmpireConfusedCall(Ref<CBatsman> batsman, bool isOut, float shortfall);
    void CallThirdUmpireFor(CGameSettings_EWicketType wicket, bool isOut, Ref<CBatsman> batsman);
    void SetRunout(Ref<CBatsman> batsman);
    bool IsBatsmanRunOut(Ref<CBatsman> batsman, bool strikerEnd);

    // CGameModuleHandler_Fielding.cpp: the fielders' answer to a hit, boundaries, the power play, a new bowler
    void FieldingChangeStateTo(CFieldingState_StateEvents a_event);
    void FieldingChangeStateTo(CFieldingState_StateEvents a_event, std::shared_ptr<QB::CFieldingAIData> decision);
    std::shared_ptr<QB::CFieldingAIData> CheckIfBowlerIsFielding(std::shared_ptr<QB::CFieldingAIData> decision);
    void CalculateRunScored(bool fromRope);
    bool IsPowerPlayOn();
    Ref<SceneObject> SwapToNewBowler(int currentBowlerId, Ref<SceneObject> previousBowler);
    void CameraBallBatHit(std::optional<CCameraBallHitData> hit);
    Routine WaitForShiftingCameraFromBatsman(float seconds, std::optional<CCameraBallHitData> hit);
    void RemoveWicketKeeperFromFielderList();
    std::shared_ptr<QB::CFieldingAIData> GetFieldingAIData();
    float GetCatchTimeOfAnimation();
    std::vector<Ref<CFielder>> GetFieldersList();
    std::vector<Ref<SceneObject>> getFieldersTransform();
    Ref<SceneObject> getThrowTargetTransform();
    CFieldingState_StateEvents GetPreviousFieldingState();
    Vec3 GetCatchFramePosition(CAnimationEnums_FielderAnimation animation);
    int GetCatchFrame(CAnimationEnums_FielderAnimation animation);
    void GetBallValuesInSimulationForFieldingAI(const CProjectileDataWithDirectionElevation& shot);
    void GetBallValuesInSimulationForFieldingAIWhenWKMissTheBall();
    void CreateDummyBall();
    void SendBowlerToNonStrikerStumps(std::shared_ptr<QB::CFieldingAIData> decision);
    void SendFielderToStrikerStumps(std::shared_ptr<QB::CFieldingAIData> decision);
    void PutFieldersNotFieldingInIdleAndMakeThemLookAtTheBall(std::shared_ptr<QB::CFieldingAIData> decision);
    void SendStumpingFielderToIdle();
    void SetBallNonStrikerEndFielderReachTime(float seconds);
    void SetBallStrikerEndFielderReachTime(float seconds);
    void ResetFielderPositions();
    void StopFieldersLookAtBall();
    void ChangeFieldingPositions();
    void setThrowPosition(Ref<CFielder> fielder);
    void PlayFielderAnimation(CAnimationEnums_FielderAnimation animation, const std::vector<int>& fielders);
    void PlayFielderAnimationWithSpeed(CAnimationEnums_FielderAnimation animation, const std::vector<int>& fielders, float speed);
    void PlayFielderAnimationInAnimator(int hash, const std::vector<int>& fielders);
    float GetNormalisedFielderRunningSpeed(float speed);
    float GetNormalisedFielderRunningAnimationSpeed(float speed);
    void GetProjectileSpeedAndGravity(float distance, bool isRunOutThrow, float& speed, float& gravity);

    // CGameModuleHandler_SetUp.cpp: play opens, a new batsman comes in, the match is taken down
    void GamePlayStartHandler();
    void AskWhoComesInFor(int out);
    void CleanUpAfterMatch();
    void AssignStrikerAndNonStriker(int first, int second, bool isOpponentBatting);
    void InitBatsmanDataOnScoreBoard();
    void UpdateScore();
    void ResetScore();
    Ref<CMatchScoreManager> MatchScoreManager() const;
    void AddWicketKeeperToFieldingList();

    // CGameModuleHandler_Reset.cpp: the ball's action is over, everybody returns to rest
    void SetGameReadyForReset(bool a_StartCoroutine);
    void CheckScoreHUDAndShowUmpire();
    void EndWonMatch(); // with the ball in play, whose last run was the winning one
    Routine DelayResetOfBallBy(float a_Time);
    void PlayRunCommentary();
    void ResetGamePlayBall();
    void ResetGamePlayBall_ReplayState();
    void ResetGameSettingAllVariables();
    void AfterEveryBallWicketKeeperRest();
    void AfterEveryBallBowlerRest();
    void AfterEveryBall_BallRest();
    void AfterEveryBallBatsmanRest();
    void AfterEveryBallFielderRest();
    void AfterEveryBallUmpireRest();
    void AfterEveryBallStumpRest();
    void RemoveBowlerFromFielderList();
    void CalmStriker();
    void LetBatsmenStand();
    void AfterOverComplete_MoveToNextBallLogic();

    // CGameModuleHandler_NextBall.cpp: what comes after this ball
    void MoveToNextBallLogic();
    void SwapBatsmanLogic();
    void CheckCurrentOverEnd();
    void CheckBattingOrBowling();
    void CameraStateCheck();
    void showInterstitialAd(MatchStates type, int over);
    void showInterstitialAdForIronSource(const std::string& placement);

    // CGameModuleHandler_Ends.cpp: ends of overs, innings, days and matches
    void StartOverEndCutscene();
    void checkInningEnd();
    void InningEnd();
    void onInningsEnd(); // declared
    void checkDayEnd();
    void checkMatchEnd();
    Routine ExecuteOverEndCutscene();
    Routine ExecuteInningsendCutScene();
    Routine ExecuteDayEndCutScene();
    Routine ExecuteMatchendCutScene();
    void InningEndCalled();
    void DayEndCalled();
    void GameEndCalled();
    void DestroyAllAvatar();
    void PlayFabInningsEndEvent();

    // CGameModuleHandler_Saving.cpp: the running match is saved after every ball
    void KeepChoice(); // of the user, for the next ball
    void SavingLogic();
    void RefreshMatchData(); // m_matchdata, from the score keeper
    void SaveOnGoingMatchData(std::shared_ptr<CWorldTourTeam> fixture, TeamStats groupA, TeamStats groupB);
    void DeleteMatchData(const std::string& file);
    void DeleteQuickMatchData();
    void DeleteTournamentMatchData();

    // CGameModuleHandler_Messages.cpp: between the two devices of an online match
    Routine RegisterAllRPCs();
    void InitiateBowlingDataSetupForMultiplayerMaster(Vec3 pitchPosition, bool isBallCancelled);
    void InitiateBattingInput(bool isGroundShot, Vec3 swipe);
    void ProcessBatsmanInputData_Client(const BatsmanInputRPCModel& input);
    void CancelBall();
    void NoBall();
    void EnableCustomFieldingForMP();
    void TimerEnded_DisableCustomFielidng();
    void SetWaitingForBowlerTextAtBatsmanEnd(const std::string& text);
    void ForceDeclareWinnerOnMultiplayerDisconnection(AnalyticsParameters_EMultiplayerMatchDisconnectionReasons reason,
                                                      bool isOtherPlayerGone, bool isThisPlayerGone);
    void ProcessForceDeclareWinnerOnMultiplayerDisconnection(bool isWinnerPlayerA, const std::string& reason);
    void RPC_SetClientRunOutBool(const Message& arguments);
    void RPC_ForceDeclareWinnerOnMultiplayerDisconnection(const Message& arguments);
    void RPC_OnBatsmanReady(const Message& arguments);
    void RPC_InitiateBowlingDataSetupForMultiplayerMaster(const Message& arguments);
    void RPC_InitiateBowlerRunForClient(const Message& arguments);
    void RPC_EnableAllSyncTransforms(const Message& arguments);
    void RPC_CancelBall(const Message& arguments);
    void RPC_NoBall(const Message& arguments);
    void RPC_SetBatsmanRunOut(const Message& arguments);
    void RPC_EnableCustomFieldingTimer(const Message& arguments);
    void RPC_SetWaitingForBowlerText(const Message& arguments);

    // CGameModuleHandler_Tutorial.cpp: the first match is skipped or over
    void skipTutorial();
    void NavigateToMainmenuAfterskipTutorial();
    void NavigateToMainmenuAfterCompletingTutorial();
    void DisplayWelcomePopUp();

    // CGameModuleHandler_Reviews.cpp: what a replay or a review leads to
    void ShowReplay();
    void AfterReplayCompleted();
    void TellThirdUmpiresVerdict();
    void ShowCheerLeader();
    void KeepVerdict(); // of the review that is taken now
    bool DoesComputerReview(CBallDataVO& ball);
    void ReviewForComputer(CBallDataVO& ball); // on the card only
    void ForgetReview();                       // and what else was shown of the last ball
    void AfterDRSCompleted(std::shared_ptr<CBallDataVO> ball, const std::string& verdict);
    void UmpireAfterDRS(CUmpireState_StateEvents signal, UmpireSignalled callback);
    void UmpireWalkieTalkieCompletedCallback(CUmpireState_StateEvents);
    void UmpireRevokeLastDecisionCompletedCallback(CUmpireState_StateEvents);
    void UmpireAfterDRSFinalDecision();
    void AfterDRS_Out(CUmpireState_StateEvents) { ResetGamePlayBall(); }
    void AfterDRSNot_Out(CUmpireState_StateEvents) { ResetGamePlayBall(); }
    void AfterDRSCallback() { ResetGamePlayBall(); }
    void BattingTeamRefuseDRSCall();

    // Older names, which nothing here calls
    void InitModuleHandler(EModuleHandler kind);
    void setBallStateBeforeReset(int ballState);
    void SetBowlingSpeed(float speed);
    void BowlerPictchData(Vec3& from, Vec3& to); // the computer's pitching grid
    static Vec3 GetPositionByDirectionAndDistance(Vec3 start, Vec3 end, float distance);
    Vec3 GetVelocityAfterBounce(Vec3 start, Vec3 end, Vec3 velocity, float friction);
    static Vec3 CalculateLaunchVectorForSimulation(Vec3 start, Vec3 end, float speed);
    bool CheckForValidStumping();
    float GetTransformInRunAnimation(); // metres that a fielder runs in one round of the clip
    Ref<SceneObject> GetDummyBallInstance();
    void AssignGameCharacterInformation();
    void OnHawkeyeSkipClick();
    void CheckInningendtoDisableCutscenes(bool isInningsEnd, bool isMatchEnd);
    Routine CallBowlerRunupAtBowlingTeam(bool isBallCancelled, float delay);
    Routine ExecuteCutSceneStateafterBoundary();

protected:
    void Awake() override;

private:
    static void NotFound();
    template <class T> Ref<T> Known(Ref<T>& kept) const { return kept ? kept : kept = GetInstance<T>(); }
    Ref<CInGameModuleHandler> m_InGameModuleHandler;
    Ref<CCameraModuleHandler> m_CameraModuleHandler;
    Ref<CUmpireModuleHandler> m_UmpireModuleHandler;
    Ref<CFieldingModuleHandler> m_FieldingModuleHandler;
    Ref<CWicketKeeperModuleHandler> m_WicketKeeperModuleHandler;
    Ref<CBowlingModuleHandler> m_bowlingModuleHandler;
    Ref<CBallModuleHandler> m_ballModuleHandler;
    Ref<CBatsmanModuleHandler> m_batsmanModuleHandler;
    Ref<CBatsmenRunningModuleHandler> m_batsmenRunningModuleHandler;
    Ref<CStumpsModuleHandler> m_stumpsModuleHandler;
    Ref<CGameAssistModuleHandler> m_GameAssistModuleHandler;
    Ref<CMultiplayerClientModuleHandler> m_MultiplayerClientModuleHandler;
};
