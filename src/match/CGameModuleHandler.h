// The hub of a match, through which all its modules reach each other. Each group of functions below names the source file that
// defines it.
#pragma once
#include "data/ResettableVariables.h"
#include "match/CBaseModuleHandler.h"
#include <source_location>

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
    // called with the signal that the umpire has just finished
    using UmpireSignalFinishedCallback = std::function<void(CUmpireState_StateEvents)>;
    using Message = std::vector<RelayValue>; // values that the other device has sent
    // path of the ball: its position and time at each distance down the pitch
    using BallPathByZ = std::map<float, CBallPositionNTime>;
    using TeamStats = std::vector<std::shared_ptr<teamstats>>;
    enum class MatchStates { MATCH_QUIT, MATCH_OVER, OVER_COMPLETE }; // moments of a match at which an advert may be shown

    static Ref<CGameModuleHandler> m_ModuleHandler;
    static Ref<CGameModuleHandler> Instance() { return m_ModuleHandler; }
    static Ref<CLevelingModule> m_LevelModule;
    static Ref<CLevelingModule> LevelModule() { return m_LevelModule; }

    std::vector<Ref<CBaseModuleHandler>> m_listOfModuleHandlers; // started, updated and stopped in this order
    std::vector<Ref<CBaseModuleHandler>>& ModuleHandlersList() { return m_listOfModuleHandlers; }

    // `m_matchdata` is the running match as it is saved, updated after every ball. `m_Tournamentmatchdata` is an unfinished
    // tournament match that can be resumed.
    std::shared_ptr<CMatchData> m_matchdata, m_Tournamentmatchdata;
    const PerMatchVariables ResetForEachMatch{m_matchdata};
    std::shared_ptr<CBowlingData> m_bowlingData;
    std::shared_ptr<CBowlingData> BowlingData(); // the current delivery; all modules share this record
    std::shared_ptr<CMatchDataVO> bowlingTeam;   // the fielding side, set by `IsPowerPlayOn`
    Ref<SuperOverManager> m_SuperOverManager;
    int m_TournamentMatchCost = 20000;
    Listeners<int, int> m_ReplaceBatsmanData; // called with the ids of the dismissed and of the new batsman

    // State of the current delivery and shot
    static CProjectileDataWithDirectionElevation m_shot; // the last hit ball, as it left the bat
    bool isGrounded = false;
    int m_BallDeliveryRestriction = 0;
    std::string edged; // which edge of the bat was drawn at random, "1" or "2"; a replay shows the same one
    std::string probability = "2", rpcDebugInfo;
    std::vector<float> groundShotPower, loftShotPower, groundShotAngle, loftShotAngle;
    Vec2 gLimit{0}, lLimit{0};
    // Online: the other device has ended this ball. In spite of the name, it does not matter who touched the ball last.
    bool m_BallHitByWKOrBowlerOnClientForMultiplayer = false;

    // State between two balls, for the reset, replays and reviews
    Listeners<> OnBeforeBallResetDone, OnBallResetDone; // called at the beginning and at the end of every reset for the next ball
    // index of the camera that showed the last replay, so that the next replay uses another; -1 if there was none
    int LastReplayKey = -1;
    CUmpireState_StateEvents AfterDRSEvent{};
    UmpireSignalFinishedCallback CallBack;

    std::string Tutorial_skipId = "0"; // the lesson that the user has reached, for analytics

    // Returns the first module handler of a type. If there is none, logs an error and returns null.
    template <class T> Ref<T> GetInstance() const {
        for (const auto& handler : m_listOfModuleHandlers)
            if (Ref<T> found = handler.template As<T>()) return found;
        LogModuleHandlerNotFound();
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
    void DestroyModuleHandler(EModuleHandler kind); // in spite of its name, only stops the module handler
    void AddModuleHandlerToList(Ref<CBaseModuleHandler> handler) { m_listOfModuleHandlers.push_back(handler); }
    void RemoveModuleHandlerFromList(Ref<CBaseModuleHandler> handler) { std::erase(m_listOfModuleHandlers, handler); }
    void reassignindex(int) {}
    void OnStart() override;
    void OnStop() override;
    void OnGameUpdate(float a_fDeltaTime) override;
    void OnLateGameUpdate(float a_fDeltaTime) override;
    void OnFixGameUpdate(float a_fDeltaTime) override;
    // The next four functions run while a match is loaded. They handle one module a frame, so that the loading screen keeps
    // moving.
    Routine SetupAllModuleHandler();
    Routine SetupAllAvatar();
    Routine Resume_SetupAllAvatar();
    Routine SetupAllAvatarForNets();
    void SetAllPlayerInitialState();
    void LoadAllAssetsAsync();
    void SetupAnimationHashIDs() {}
    bool checkIfAnyMatchIsIncomplete();

    // CGameModuleHandler_Actors.cpp: forwards calls to the match phases, the stadium, the batsmen and the camera
    void InGameChangeStateTo(CInGameState_StateEvents a_event);
    void GameplayLoadingComplete();
    void SimulateAutoPlay(EAutoPlayType type);
    void setBeforeResetForNextBall(Ref<CBeforeResetForNextBall> state);
    void SetStadium(Ref<CStadiumControl> stadium);
    void RemoveStadium() { SetStadium({}); }
    void OverComplete();
    void StrikerChangeStateTo(CBatsmanState_StateEvents a_event);
    void NonStrikerChangeStateTo(CBatsmanState_StateEvents a_event);
    Ref<CBatsman> GetStriker(); // null outside a match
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
    void SetBallBatHitdata(const CProjectileDataWithDirectionElevation& shot); // in CGameModuleHandler.cpp
    CProjectileDataWithDirectionElevation GetBallBatHitdata() const;           // in CGameModuleHandler.cpp
    static void RemoveElementsExceptFirst(std::vector<float>& list) { list.resize(std::min<size_t>(list.size(), 1)); }

    // CGameModuleHandler_Delivery.cpp: from the batsman's readiness to the release of the ball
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
    void SetBowlingTrajectoryPositions(std::shared_ptr<BallPathByZ> path);
    void ResetBallParent();

    // CGameModuleHandler_Shot.cpp: whether and how the bat meets the ball
    void InitiateBattingInput(bool isGroundShot, Vec3 swipe); // the user has pressed a stroke button
    // Begins the stroke of a user, of the AI or of a replay.
    void OnShotTappedForBatting(Vec3 ballPosition, Vec3 swipe, bool updateBallPositionInBattingGrid);
    // Decides, as the stroke begins, whether the bat will meet the ball. The ball is only hit when the bat comes down, in
    // `CBallModuleHandler::BallInBatZone`.
    void BallInBatZone(bool updateBallPositionInBattingGrid);
    // for shots of the user: bat and ball only meet well if the direction suits the ball
    void DecideContactByShotAngle(bool updateBallPositionInBattingGrid);
    void DecideAIContactByShotTiming();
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

    // CGameModuleHandler_LegBefore.cpp: leg-before decisions
    void CheckForLBW();
    void DecideLBW(CBallModuleHandler_eLBWStates verdict);
    Routine WaitBeforeGameResetInLBWDecision();

    // CGameModuleHandler_RunOut.cpp: throws at the stumps and run outs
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

    // CGameModuleHandler_Fielding.cpp: the fielders' reaction to a hit, boundaries, the power play, a new bowler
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

    // CGameModuleHandler_SetUp.cpp: the start of play, a new batsman, the end of the match
    void GamePlayStartHandler();
    void ResumeBatsmanSelection(int dismissedId);
    void CleanUpAfterMatch();
    void AssignStrikerAndNonStriker(int first, int second, bool isOpponentBatting);
    void InitBatsmanDataOnScoreBoard();
    void UpdateScore();
    void ResetScore();
    Ref<CMatchScoreManager> MatchScoreManager() const;
    void AddWicketKeeperToFieldingList();

    // CGameModuleHandler_Reset.cpp: ends the ball and returns all players to their positions
    // the log names the caller who has ended the ball
    void SetGameReadyForReset(bool a_StartCoroutine, std::source_location caller = std::source_location::current());
    void EndTimersOfBall();
    void CheckScoreHUDAndShowUmpire();
    void EndBallAfterWinningRun();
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
    void ResetStriker();
    void ResetBatsmen();
    void AfterOverComplete_MoveToNextBallLogic();

    // CGameModuleHandler_NextBall.cpp: decides what follows a ball
    void MoveToNextBallLogic();
    void SwapBatsmanLogic();
    void CheckCurrentOverEnd();
    void CheckBattingOrBowling();
    void CameraStateCheck();
    void showInterstitialAd(MatchStates type, int over);
    void showInterstitialAdForIronSource(const std::string& placement);

    // CGameModuleHandler_Ends.cpp: the ends of overs, innings, days and matches
    void StartOverEndCutscene();
    void checkInningEnd();
    void InningEnd();
    void onInningsEnd(); // the user declares the innings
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
    void PlayFabInningsEndEvent(); // in CGameModuleHandler_InningsEvent.cpp

    // CGameModuleHandler_Saving.cpp: saves the running match after every ball
    void SaveChoiceBetweenBalls(); // saves a choice that the user has made between two balls, such as a new bowler
    void SavingLogic();
    void CopyScoreToMatchData(); // copies the state of `CMatchScoreManager` into `m_matchdata`
    void SaveOnGoingMatchData(std::shared_ptr<CWorldTourTeam> fixture, TeamStats groupA, TeamStats groupB);
    void DeleteMatchData(const std::string& file);
    void DeleteQuickMatchData();
    void DeleteTournamentMatchData();

    // CGameModuleHandler_Messages.cpp: messages between the two devices of an online match
    Routine RegisterAllRPCs();
    void InitiateBowlingDataSetupForMultiplayerMaster(Vec3 pitchPosition, bool isBallCancelled);
    void ProcessBatsmanInputData_Client(const BatsmanInputRPCModel& input);
    void CancelBall();
    void NoBall();
    void EnableCustomFieldingForMP();
    void TimerEnded_DisableCustomFielidng();
    void SetWaitingForBowlerTextAtBatsmanEnd(const std::string& text);
    void ForceDeclareWinnerOnMultiplayerDisconnection(AnalyticsParameters_EMultiplayerMatchDisconnectionReasons reason,
                                                      bool isOtherPlayerGone, bool isThisPlayerGone);
    void ProcessForceDeclareWinnerOnMultiplayerDisconnection(bool isWinnerPlayerA, const std::string& reason);
    void RPC_SetClientRunOutBool(bool isHit);
    void RPC_ForceDeclareWinnerOnMultiplayerDisconnection(bool isWinnerPlayerA, const std::string& reason);
    void RPC_OnBatsmanReady();
    void RPC_InitiateBowlingDataSetupForMultiplayerMaster(const Message& arguments);
    void RPC_InitiateBowlerRunForClient(bool isBallCancelled);
    void RPC_EnableAllSyncTransforms();
    void RPC_CancelBall();
    void RPC_NoBall();
    void RPC_SetBatsmanRunOut(bool isStriker, bool isCloseCall, bool isRunOut, bool isInCloseCallRange);
    void RPC_EnableCustomFieldingTimer();
    void RPC_SetWaitingForBowlerText(const std::string& text);

    // CGameModuleHandler_Tutorial.cpp: the end of a new user's first match
    void skipTutorial();
    void NavigateToMainmenuAfterskipTutorial();
    void NavigateToMainmenuAfterCompletingTutorial();
    void DisplayWelcomePopUp();

    // CGameModuleHandler_Reviews.cpp: what follows a replay or a review
    void ShowReplay();
    void AfterReplayCompleted();
    void AnnounceThirdUmpireVerdict();
    void ContinueAfterReplay();
    // these names read `CGameSettings::AfterBall`
    static bool DRSCompleted(), IsFirstReplay();
    static int ReplayRemaining();
    void ShowCheerLeader();
    void SaveReviewVerdict(); // saves the result of the current review before it is shown
    bool DoesAIReview(CBallDataVO& ball);
    void ApplyAIReview(CBallDataVO& ball); // changes only the scorecard; nothing is shown
    void AfterDRSCompleted(std::shared_ptr<CBallDataVO> ball, const std::string& verdict);
    void UmpireAfterDRS(CUmpireState_StateEvents signal, UmpireSignalFinishedCallback callback);
    void UmpireWalkieTalkieCompletedCallback(CUmpireState_StateEvents);
    void UmpireRevokeLastDecisionCompletedCallback(CUmpireState_StateEvents);
    void UmpireAfterDRSFinalDecision();
    void AfterDRS_Out(CUmpireState_StateEvents) { ResetGamePlayBall(); }
    void AfterDRSNot_Out(CUmpireState_StateEvents) { ResetGamePlayBall(); }
    void AfterDRSCallback() { ResetGamePlayBall(); }
    void BattingTeamRefuseDRSCall();

    // Obsolete functions, which the game itself no longer calls.
    void InitModuleHandler(EModuleHandler kind);
    void setBallStateBeforeReset(int ballState);
    void SetBowlingSpeed(float speed);
    void BowlerPictchData(Vec3& from, Vec3& to); // returns two opposite corners of the area in which the AI's balls pitch
    static Vec3 GetPositionByDirectionAndDistance(Vec3 start, Vec3 end, float distance);
    Vec3 GetVelocityAfterBounce(Vec3 start, Vec3 end, Vec3 velocity, float friction);
    static Vec3 CalculateLaunchVectorForSimulation(Vec3 start, Vec3 end, float speed);
    bool CheckForValidStumping();
    float GetTransformInRunAnimation(); // metres that a fielder covers in one cycle of the running clip
    Ref<SceneObject> GetDummyBallInstance();
    void AssignGameCharacterInformation();
    void OnHawkeyeSkipClick();
    void CheckInningendtoDisableCutscenes(bool isInningsEnd, bool isMatchEnd);
    Routine CallBowlerRunupAtBowlingTeam(bool isBallCancelled, float delay);
    Routine ExecuteCutSceneStateafterBoundary();

protected:
    void Awake() override;

private:
    static void LogModuleHandlerNotFound();
    template <class T> Ref<T> GetCachedModuleHandler(Ref<T>& kept) const { return kept ? kept : kept = GetInstance<T>(); }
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
