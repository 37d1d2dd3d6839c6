// Starts the game and goes straight to the toss of a quick match, or to the pages of a match in which some overs were played:
// ./play --scene tests/scenes/Match, ./play --scene tests/scenes/MatchPages
// tests/scenes/MatchViews shows every camera view for 2 s, then every cut-scene and every cinematic.
// tests/scenes/MatchHits shows three hits and their outcome, tests/scenes/MatchDance the cheerleaders.
#include "batting/CBatsman.h"
#include "batting/CBatsmanModuleHandler.h"
#include "bowling/BowlingEnums.h"
#include "bowling/CBall.h"
#include "bowling/CBallModuleHandler.h"
#include "bowling/CBowler.h"
#include "bowling/CBowlingModuleHandler.h"
#include "data/BallEnums.h"
#include "data/CGameSettings_CutScenes.h"
#include "data/CGameSettings_Innings.h"
#include "data/CGameSettings_Match.h"
#include "data/CGameSettings_Preferences.h"
#include "data/CGameSettings_Running.h"
#include "data/CGameSettings_Shot.h"
#include "data/CQBModelPlayer.h"
#include "data/DataManager.h"
#include "data/PlayerAttributeDifficultyConfig.h"
#include "fielding/CFieldingModuleHandler.h"
#include "fielding/CFieldingSetting.h"
#include "fielding/FieldingEnums.h"
#include "flow/CGameFSM.h"
#include "flow/CGameFSMEnums.h"
#include "flow/CGamePlayState.h"
#include "flow/CSceneLoadingHandler.h"
#include "foundation/CActiveObject.h"
#include "foundation/DebugUtils.h"
#include "foundation/EUIPageId.h"
#include "foundation/GameModes.h"
#include "foundation/ModeEnums.h"
#include "foundation/ModeInfo.h"
#include "foundation/VQ_UIManager.h"
#include "match/CGameModuleHandler.h"
#include "match/CInGameStateEnums.h"
#include "match/COverCompleteIndicatorState.h"
#include "match_screens/CNewBatsmanPopups.h"
#include "match_screens/CNewInGameScoreHud.h"
#include "match_screens/CNewOverCompleteIndicator.h"
#include "modes/CGameAssistModuleHandler.h"
#include "officials/CCameraModuleHandler.h"
#include "officials/CCutSceneModuleHandler.h"
#include "officials/CinematicHandler.h"
#include "platform/application/Application.h"
#include "platform/assets/Assets.h"
#include "platform/core/Describe.h"
#include "platform/core/Scenes.h"
#include "platform/core/Time.h"
#include "scoring/CMatchDataVO.h"
#include "scoring/CMatchScoreManager.h"
#include "scoring/CTeamDataVO.h"

namespace S = CGameSettings;
using Page = VQ_UIPage_EUIPageId;
using Event = CGameState_StateEvents;

// Drives the game from its splash screen into a quick match without a user, and then branches by
// its flags. `StartMatch` waits for the main menu, sets the teams and the length of the match, and
// ends at the toss, at a series of pages or in `ShowCameraViews`. The pages draw on the numbers
// that `FillInExampleScores` puts into the shared score manager and batsman handler, so that call
// has to come before `Show`. `ShowCameraViews` loads the ground and steps through views, shots and
// cinematics, or forces strokes through `PlayShot`.
class MatchScene : public Behaviour {
public:
    int Overs = 5, UserTeam = 40009, OtherTeam = 40010;
    bool IsUnderWay = false; // shows six pages of a match in progress, three seconds each, instead of the toss
    // `ShowsViews` loads the ground and shows all camera views, camera shots and cinematics. With `ShowsHits`, the scene shows
    // three strokes instead. `ShowsDance` only shows the cheerleaders.
    bool ShowsViews = false, ShowsHits = false, ShowsDance = false;

protected:
    void Start() override {
        // `StartMatch` loads other scenes while it runs. Without this, the object and its routine
        // would go away with the scene that they started in.
        Object().KeepAcrossScenes();
        Run(StartMatch());
    }

private:
    // A batsman for the pages alone. The empty `Awake` keeps the set-up of `CBatsman` from running
    // when one is added to a bare scene object.
    class Batsman : public CBatsman {
    protected:
        void Awake() override {}
    };
    Routine StartMatch() {
        Scenes::Load("SplashScene");
        // The state machine may not exist yet in the first frames, so the pointer is tested before
        // the state.
        co_await Until([] { return CGameFSM::S_FSM && CGameFSM::S_FSM->IsCurrentState(Event::MAINMENU_STATE); });
        co_await Seconds(1);
        Log::IsEnabled = true; // builds for players switch the log off when they start
        const auto game = CGameFSM::S_FSM;
        // The mode has to be set before the next call, which loads the teams and players for
        // `CurrentGameMode`.
        SetCurrentMode(CGameFSM::EGameMode::QuickMatch);
        DataManager::Instance()->LoadTeamDataAndPlayerDataForGameModeService(game->CurrentGameMode);
        game->SetAllPlayerAndTeamData();
        game->SetUserTeamID(UserTeam);
        game->SetOppositionTeamID(OtherTeam);
        // These three settings mark the tutorial and the introductions as already seen, so that
        // they don't interrupt the scene.
        S::m_userPlayedTutorial = true;
        S::SetShouldShowGameAssistIntro(false);
        CGameAssistModuleHandler::SetHasShownBowlingIntro(true);
        // The length of a match is kept in balls: with six balls to an over, 5 overs give 30. The
        // product has to fit into 16 bits.
        S::MaxBallToLoopAGame = static_cast<int16_t>(Overs * S::m_ballsPerOver);
        const auto score = game->MatchScoreManager;
        score->InitialiseTeams();
        // `FillInExampleScores` and `ShowCameraViews` take the bowler from place 9 of this list,
        // so nothing goes on before the list has its 11 players. Any other size keeps the routine
        // waiting.
        co_await Until([score] { return score->m_OpponentMatchData->m_TeamData.size() == 11; });
        // These two flags take precedence over `IsUnderWay`. `ShowsHits` isn't tested here: it is
        // read in `ShowCameraViews` and so has an effect only together with `ShowsViews`.
        if (ShowsViews || ShowsDance) {
            Run(ShowCameraViews());
            co_return;
        }
        if (!IsUnderWay) {
            game->TransitionTo(Event::TOSS_STATE);
            co_return;
        }
        VQ_UIManager::Instance()->HideAllpages();
        CSceneLoadingHandler::Instance()->LoadGameplayUIScene();
        Scenes::Load(NameOf(S::m_SelectedStadiumScene), true);
        co_await Seconds(1);
        // Has to precede the loop, since `Show` uses the striker and the list of the current over
        // that are set here.
        FillInExampleScores();
        for (const Page page :
             {Page::INGAME_SCORE_HUD_PAGE, Page::BATSMAN_EXIT_PAGE, Page::BATSMAN_ENTRY_PAGE, Page::OVER_COMPLETE_INDICATOR_PAGE,
              Page::BATTING_ORDER_SELECTION_PAGE, Page::BOWLING_ORDER_SELECTION_PAGE}) {
            Show(page);
            co_await Seconds(3);
            // Each page is hidden before the next one appears, so that they are seen one at a time
            // and not on top of each other.
            VQ_UIManager::Instance()->HidePage(page);
        }
    }
    Routine ShowCameraViews() {
        const auto game = CGameFSM::S_FSM;
        const auto hub = CGameModuleHandler::Instance();
        VQ_UIManager::Instance()->HideAllpages();
        CSceneLoadingHandler::Instance()->LoadGameplayUIScene();
        // The user's team bats first. The openers are places 0 and 1 of its list and the bowler is
        // place 9 of the other team, all set before the ground is loaded.
        S::IsPlayerBatting = true;
        S::ECurrentInning = S::EMatchInnings::FirstInning;
        auto &batting = *game->MatchScoreManager->m_UserMatchData, &bowling = *game->MatchScoreManager->m_OpponentMatchData;
        batting.m_CurrentStrikerId = batting.m_TeamData[0]->m_ModelPlayer->m_iID;
        batting.m_CurrentNonStrikerId = batting.m_TeamData[1]->m_ModelPlayer->m_iID;
        bowling.m_CurrentBowlerId = bowling.m_TeamData[9]->m_ModelPlayer->m_iID;
        // Runs the loading of the play state directly and waits for it, without a transition of
        // the game to that state.
        co_await game->GetStateByTransitionEvent<CGamePlayState>(Event::GAMEPLAY_STATE)->ExecuteLoading();
        const auto cameras = hub->CameraModuleHandler();
        cameras->CinematicHandler_->ResetCinematics();
        hub->InGameChangeStateTo(CInGameState_StateEvents::Idle);
        if (ShowsDance) {
            // The match and the camera have separate state machines, so both have to be sent to
            // the cheerleaders. The routine ends here and leaves them on show.
            hub->InGameChangeStateTo(CInGameState_StateEvents::CheerleadersState);
            cameras->ChangeStateTo(CCameraState_StateEvents::CameraCheerLeaderState);
            co_return;
        }
        if (ShowsHits) {
            hub->GamePlayStartHandler();
            // Each entry holds a direction, an elevation and a speed: one stroke along the ground
            // and two in the air. The type of the list comes from the first entry, which is why
            // only that one names the tuple.
            for (const auto& [way, elevation, speed] : {std::tuple(Vec3(-0.9f, 0, 0.3f), 4.0f, 22.0f),
                                                        {Vec3(0.5f, 0, -1), 42.0f, 38.0f},
                                                        {Vec3(-1, 0, -0.6f), 38.0f, 23.0f}}) {
                // A stroke can be forced only while the match waits for the batsman. The second
                // wait, at the end of the loop, lets the match leave this state first. Without it,
                // the next round would take the same ball for a new one.
                co_await Until(
                    [] { return CInGameFSM::InGameFSM()->IsCurrentState(CInGameState_StateEvents::BattingControlState); });
                co_await Seconds(1);
                // Drops the delayed calls that the hub still has pending, so that they don't cut
                // into the forced stroke.
                hub->CancelInvokes();
                // Directions in the list needn't have length 1. The first, (-0.9, 0, 0.3), is
                // about 0.95 long and becomes (-0.95, 0, 0.32), so that the speed alone decides
                // how fast the ball goes.
                PlayShot({{0.3f, 0.6f, 8.3f}, Normalised(way), elevation, speed});
                co_await Until(
                    [] { return !CInGameFSM::InGameFSM()->IsCurrentState(CInGameState_StateEvents::BattingControlState); });
            }
            co_return;
        }
        using enum CCameraState_StateEvents;
        for (const auto view : {CameraIdleState, CameraUserBattingState, CameraUmpireState, CameraBowlerFollowState,
                                CameraStaticBallBatHitState, CameraBatsmanEntryState, CameraBatsmanExitState}) {
            // Called before every change, so that no view starts from the parent that the one
            // before it gave the camera.
            cameras->ReParent();
            cameras->ChangeStateTo(view);
            co_await Seconds(2);
        }
        const auto shots =
            CInGameFSM::InGameFSM()->GetStateByTransitionEvent<CCutSceneModuleHandler>(CInGameState_StateEvents::CCutSceneState);
        // Taken by reference, so the changed probability stays in the handler's own list for as
        // long as that list lives.
        for (auto& shot : shots->cutSceneSequences) {
            DebugUtils::Log("shot " + NameOf(shot.cutSceneState));
            // With 100 per cent, the shot isn't left out by chance, and the wait below gets its
            // end.
            shot.probabilityofPlayingCutScene = 100;
            // A list of one replaces what was to be played, so each round shows just the shot that
            // was logged.
            shots->arrayOfCutScenesToExecute = {shot.cutSceneState};
            // Has to be cleared before the start. The flag is still true from the previous shot,
            // and the wait would end at once.
            S::CutSceneStateExecuted = false;
            shots->StartCutSceneExecution();
            co_await Until([] { return S::CutSceneStateExecuted; });
        }
        // Goes through the values of the enumeration by number, from 1 up to and including
        // `BowlingTeamEntry`. Value 0 is left out, and a cinematic added after the last one needs
        // a new limit here.
        for (int scene = 1; scene <= static_cast<int>(CinematicScene::BowlingTeamEntry); ++scene) {
            DebugUtils::Log("cinematic " + NameOf(static_cast<CinematicScene>(scene)));
            // The flag is shared between the callback and the wait, as the handler may keep the
            // callback after this round of the loop has ended. A plain local variable would then
            // be gone.
            const auto isOver = std::make_shared<bool>(false);
            cameras->CinematicHandler_->PlayCinematics(static_cast<CinematicScene>(scene), [isOver] { *isOver = true; });
            co_await Until([isOver] { return *isOver; });
        }
    }
    // Puts the match into the situation just after a hit, without a swing of the bat. Ball,
    // fielders and camera each have their own state machine or call, and all get the same stroke.
    void PlayShot(const CProjectileDataWithDirectionElevation& shot) {
        const auto hub = CGameModuleHandler::Instance();
        const auto bowling = hub->BowlingModuleHandler();
        // After the hit the bowler fields as well, so he joins the list before the fielders start.
        // `m_bBowlerFielding` below records the same fact.
        hub->FieldingModuleHandler()->AddBowlerToFieldingList(bowling->Bowler());
        bowling->m_bBowlerFielding = S::m_bIsShotHit = S::m_bBallHit = true;
        const auto balls = hub->BallModuleHandler();
        balls->Reparent();
        balls->Ball()->Object().SetPosition(shot.m_vecStartPos);
        // The data of the stroke is stored before the ball changes to the state in which it flies.
        hub->SetBallBatHitdata(shot);
        balls->ChangeStateTo(CBallState_StateEvents::ThirdProjectile);
        hub->FieldingChangeStateTo(CFieldingState_StateEvents::FielderFieldingState);
        hub->CameraBallBatHit({});
        // The time is noted just before the simulation for the fielders is asked for, so that it
        // marks the start of that calculation.
        CFieldingSetting::m_AICalculationTime = Time::SinceSceneLoad();
        hub->GetBallValuesInSimulationForFieldingAI(shot);
    }
    void FillInExampleScores() {
        const auto score = CGameFSM::S_FSM->MatchScoreManager;
        auto &batting = *score->m_UserMatchData, &bowling = *score->m_OpponentMatchData;
        S::IsPlayerBatting = true;
        S::ECurrentInning = S::EMatchInnings::FirstInning;
        // Fills in the record at `place` of the batting team and returns a batsman tied to it.
        // Runs and balls differ between the two, while the fours and sixes are the same.
        const auto batsman = [&](size_t place, int runs, int balls) {
            auto& player = *batting.m_TeamData[place];
            player.m_bStillToBat = false;
            player.m_RunsScored = static_cast<int16_t>(runs);
            player.m_BallsFaced = static_cast<int16_t>(balls);
            player.m_Fours = 3;
            player.m_Sixes = 1;
            // The ground has no batsmen at this point, but pages such as the one for a dismissal
            // reach the player through the handler's batsman. A bare object with the player's data
            // is enough for them.
            const auto avatar = SceneObject::Create("Batsman")->Add<Batsman>();
            avatar->SetQBPlayer(player.m_ModelPlayer);
            return avatar;
        };
        const auto hub = CGameModuleHandler::Instance()->BatsmanModuleHandler();
        hub->m_Striker = batsman(0, 37, 25);
        hub->m_NonStriker = batsman(1, 12, 9);
        // The ids have to name the same two players as the batsmen above, since the match data
        // refers to them by id and the handler by object.
        batting.m_CurrentStrikerId = batting.m_TeamData[0]->m_ModelPlayer->m_iID;
        batting.m_CurrentNonStrikerId = batting.m_TeamData[1]->m_ModelPlayer->m_iID;
        batting.m_TotalScore = 87;
        batting.m_TotalWickets = 3;
        // With six balls to an over, 16 balls are 2 overs and 4 balls, which agrees with the 4
        // balls of the bowler below.
        bowling.m_BallsBowled = 16;
        auto& bowler = *bowling.m_TeamData[9];
        bowler.m_BallsBowled = 4;
        bowler.m_RunsGiven = 14;
        bowler.m_WicketsGained = 1;
        bowling.m_CurrentBowlerId = bowler.m_ModelPlayer->m_iID;
        *score->m_CurrentOverData = {"0", "4", "1WD", "WK", "6", "1", "NB", "2", "0", "4"};
    }
    void Show(Page id) {
        const auto pages = VQ_UIManager::Instance();
        const auto hub = CGameModuleHandler::Instance();
        const auto batsmen = hub->BatsmanModuleHandler();
        // The page is shown first and filled afterwards. The type of the page then selects the
        // branch, and a page of none of the four types, such as those for the batting and bowling
        // order, stays as it is.
        pages->ShowPage(id);
        if (const auto board = pages->GetPage<CNewInGameScoreHud>(id)) {
            board->InitBatsmanInformation();
            board->UpdateInGameScoreHUD();
            board->UpdateMatchDescription();
        } else if (const auto out = pages->GetPage<CNewBatsmanExitPage>(id)) {
            // The dismissal is written to the batsman and to his record before `SetCallBack`, so
            // that the page finds both. Place 0 is the striker from `FillInExampleScores`.
            batsmen->m_Striker->m_IsBatsmanOut = true;
            CGameFSM::S_FSM->MatchScoreManager->m_UserMatchData->m_TeamData[0]->m_WicketString = "c SMITH b JONES";
            out->SetCallBack();
        } else if (const auto in = pages->GetPage<CNewBatsmanEntryPage>(id)) {
            S::m_IsStrikerOutOnLastBall = true;
            in->SetCallBack();
        } else if (const auto over = pages->GetPage<CNewOverCompleteIndicator>(id)) {
            over->SetValues({}, 3, "A. Player", "Right Arm Fast", 11, 1, 1, 1, "B. Player", "Left Arm Leg Spin", 13, 0, 64, 71);
            // Uses the example over from `FillInExampleScores`, which also contains a wide, a
            // no-ball and a wicket.
            over->UpdatePreviousOverContentHUD(*CGameFSM::S_FSM->MatchScoreManager->m_CurrentOverData);
        }
    }
};
DESCRIBE(MatchScene, Overs, UserTeam, OtherTeam, IsUnderWay, ShowsViews, ShowsHits, ShowsDance)
