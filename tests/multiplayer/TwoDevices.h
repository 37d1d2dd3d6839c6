// Two games play one match on two devices, each in its own process. SEED=3 plays another match. PICTURES=FOLDER saves screenshots
// of both devices, taken at the same moments.
#pragma once
#include <sys/wait.h>
#include <unistd.h>

#include <chrono>
#include <csignal>
#include <filesystem>
#include <fstream>
#include <random>
#include <sstream>
#include <thread>

#include "batting/CBat.h"
#include "batting/CBatsman.h"
#include "batting/CNewBattingControlPage.h"
#include "batting/CNewRunningControlPage.h"
#include "bowling/BowlingEnums.h"
#include "bowling/CBall.h"
#include "bowling/CBallFSM.h"
#include "bowling/CBallModuleHandler.h"
#include "bowling/CBowler.h"
#include "bowling/CBowlingFSM.h"
#include "bowling/CBowlingInput_DPad.h"
#include "bowling/CBowlingModuleHandler.h"
#include "bowling/CNewBowlingControlPage.h"
#include "data/BallEnums.h"
#include "data/BattingEnums.h"
#include "data/CGameSettings_Innings.h"
#include "data/CGameSettings_Match.h"
#include "data/CGameSettings_Online.h"
#include "data/CGameSettings_Sides.h"
#include "data/CQBModelPlayer.h"
#include "data/DataManager.h"
#include "data/SerializedSave.h"
#include "devtools/BareMatch.h"
#include "fielding/CFielder.h"
#include "fielding/CWicketKeeperFSM.h"
#include "fielding/FieldEditorWidgets.h"
#include "fielding/FieldingEnums.h"
#include "flow/CGameFSM.h"
#include "flow/CGameFSMEnums.h"
#include "flow/CGameState.h"
#include "flow/CSceneLoadingHandler.h"
#include "foundation/EUIPageId.h"
#include "foundation/GameModes.h"
#include "foundation/ModeEnums.h"
#include "foundation/VQ_UIManager.h"
#include "match/AIControl.h"
#include "match/CBeforeResetForNextBall.h"
#include "match/CGameModuleHandler.h"
#include "match/CInGameFSM.h"
#include "match/CInGameModuleHandler.h"
#include "match/CInGameStateEnums.h"
#include "match/FieldWatch.h"
#include "match/GameplayManager.h"
#include "match/WholeMatch.h"
#include "match_screens/CNewTossPage.h"
#include "modes/CGameAssistModuleHandler.h"
#include "multiplayer/TwoProcesses.h"
#include "platform/application/Application.h"
#include "platform/application/ScriptedInput.h"
#include "platform/application/Window.h"
#include "platform/core/Describe.h"
#include "platform/core/Engine.h"
#include "platform/interface/Interface.h"
#include "platform/online/Servers.h"
#include "platform/services/Backend.h"
#include "platform/services/Service.h"
#include "platform/storage/Storage.h"
#include "presentation/StadiumEnums.h"
#include "scoring/CBallDataVO.h"
#include "scoring/CMatchData.h"
#include "scoring/CMatchDataVO.h"
#include "scoring/CMatchScoreManager.h"
#include "scoring/CTeamDataVO.h"
#include "scoring/DRSPages.h"
#include "scoring/ScoringEnums.h"
#include "tournaments/TournamentEnums.h"

class MatchOnTwoDevices : public WholeMatch, protected TwoProcesses {
protected:
    std::unique_ptr<TestServers> Server;
    float ShotTriggerZ = 3;
    std::shared_ptr<CBallDataVO> LastBall;
    bool WasLastBallHit = false;
    bool IsScoreChecked = true; // whether the score must agree with what happens on the field
    std::string Field;          // the fielders' positions when the ball was bowled
    std::mt19937 Random;        // random numbers for what this simulated user does
    std::optional<Task<std::optional<std::string>>> PendingGesture;
    float RandomFloat(float from, float to) { return std::uniform_real_distribution(from, to)(Random); }

    // Runs in the process that only watches the two devices; each device sets up its own game.
    void SetUp() override {
        ClocksInSharedMemory = AllocateSharedMemory<Clocks>();
        Server = std::make_unique<TestServers>();
        FolderOfBothDevices = Server->Folder;
    }
    void TearDown() override { Server.reset(); }

    void Start(const std::function<void()>& play) {
        for (size_t device : {0, 1}) Start(device, play);
    }
    void Start(size_t device, const std::function<void()>& play,
               // `earlierProcess` is the id of an earlier process, whose saves this one continues with.
               int before = 0) {
        Launch(device, [&] { RunDevice(play, before); });
    }
    void RunDevice(const std::function<void()>& play, int earlierProcess) {
        Random.seed(Seed * 2 + static_cast<int>(ThisDevice));
        if (std::getenv("PICTURES")) {
            Options options = Application::Arguments();
            options.IsOffscreen = true;
            options.ScreenshotFile = "kept"; // keeps each frame readable after it has been shown
            Application::SetArguments(options);
            ASSERT_TRUE(Window::Open());
            Window::DrawOnDemand();
            options.IsOffscreen = false; // an offscreen game would run no faster than real time
            Application::SetArguments(options);
        }
        try {
            GameTest::SetUp();
            Connect();
            if (earlierProcess) {
                std::filesystem::copy(SaveFolder(earlierProcess), Folder,
                                      std::filesystem::copy_options::recursive |
                                          std::filesystem::copy_options::overwrite_existing);
                std::filesystem::remove_all(SaveFolder(earlierProcess)); // the killed process could not remove its folder itself
            }
            LaunchToMainMenu(!earlierProcess);
            if (IsScoreChecked) FieldWatch::StartCheckingScore();
            if (!HasFailure()) play();
        } catch (const std::exception& error) { ADD_FAILURE() << error.what(); }
        ClocksInSharedMemory->Now[ThisDevice] = INFINITY; // the other device need not wait while this one cleans up
        for (const std::string& line : LogLines)
            if (IsScoreChecked && (line.find("Nobody ended the ball") != std::string::npos || line.ends_with("nobody can") ||
                                   line.ends_with("that its receiver does not take")))
                ADD_FAILURE() << line;
        WholeMatch::TearDown();
    }
    static std::string SaveFolder(int process) {
        return (std::filesystem::temp_directory_path() / ("cricket-test-" + std::to_string(process))).string();
    }
    virtual void Connect() {} // overridden by tests that use a simulated network
    virtual void Load() {}    // overridden by tests that simulate slow loading

    // --- What the simulated users do

    void FindOpponent(const char* mode = "ONE AGAINST ONE", bool isSameSide = false, bool getsReady = true) {
        Log::IsEnabled = true;
        ChooseRandomControls();
        Preferences::Set("OnlineTeam", ThisDevice && !isSameSide ? 40010 : 40009);
        CarryOutSteps("tap \"CAREER AND MORE\"\npause 1\ntap \"MULTIPLAYER\"\nwait \"ONE AGAINST ONE\"\ntap \"" +
                      std::string(mode) + "\"\ntap \"NEXT\"\nwait \"FIND OPPONENT\"\npause 1");
        ClocksInSharedMemory->Pace = 1; // the time limits of a search are in game time, but the server answers in real time
        CarryOutSteps("tap \"FIND OPPONENT\"");
        ASSERT_TRUE(WaitUntil([] { return static_cast<bool>(Shown(Page::MP_MATCH_START_PAGE)); }, 90));
        ClocksInSharedMemory->Pace = 5;
        CarryOutSteps("wait \"GET READY\"" + std::string(getsReady ? "\ntap \"GET READY\"" : ""));
        ASSERT_FALSE(S::isMultiplayerMatchWithBot) << "nobody was found";
        // 15 times as fast as real time; at a faster pace, messages would arrive too late on a busy machine
        ClocksInSharedMemory->Pace = 15;
    }
    static void Press(Page page, const char* button) { BareMatch::PressButton(page, button); }
    void MakeTossChoices() {
        const auto toss = Shown(Page::TossResult_PAGE).As<CNewTossPage>();
        if (!toss) return;
        if (toss->selectHeadTailPanel->Object().IsActive()) toss->OnClickHeadTail();
        if (toss->userWonPanel->IsActive()) toss->OnClickBatting();
    }
    template <class Machine> static void LogStateChange(const char* what, const Machine& machine, std::string& last) {
        const std::string now = machine && machine->m_currentState ? NameOf(machine->m_currentState->m_stateEvent) : "-";
        if (std::exchange(last, now) != now) std::fprintf(stderr, "%.2f %s: %s\n", Time::RealNow(), what, now.c_str());
    }
    void RecordFielderPositions() { Field = DescribeFielderPositions() + (IsEitherPlacingFielders ? " and moves it" : ""); }
    // Listens to the ball's states, because a ball that is hit onto the stumps may be in flight for less than a frame.
    void SubscribeToBallHit() {
        static Ref<CBallState> known;
        const auto ball = CBallFSM::Instance();
        if (!ball || !ball->m_DictBallStates.contains(CBallState_StateEvents::ThirdProjectile)) return;
        const auto flight = ball->m_DictBallStates.at(CBallState_StateEvents::ThirdProjectile);
        if (std::exchange(known, flight) == flight) return;
        flight->OnStateEnter.Add([this](CBallState_StateEvents) { WasLastBallHit = true; });
        ball->m_DictBallStates.at(CBallState_StateEvents::BowlingProjectile)
            ->OnStateEnter.Add([this, ball](CBallState_StateEvents) {
                if (ball->m_previousState == known) ADD_FAILURE() << "what was hit is bowled once more";
                if (!IsInPhase(CInGameState_StateEvents::BeforeResetForNextBall)) RecordFielderPositions();
            });
    }
    void LogMatchChanges() {
        static std::string phase, ball, keeper, bowler, state; // the last states, whose changes are logged to explain failures
        const auto phases = CInGameFSM::InGameFSM();
        const std::string now =
            NameOf(Game->CurrentState->TransitionEvent()) + " " +
            (phases && phases->m_currentInGameState ? NameOf(phases->m_currentInGameState->m_stateEvent) : "-");
        if (std::exchange(phase, now) != now) {
            std::fprintf(stderr, "%.2f phase: %s\n", Time::RealNow(), now.c_str());
            if (phase.starts_with("LOADING_STATE")) Load();
        }
        LogStateChange("ball", CBallFSM::Instance(), ball);
        LogStateChange("keeper", CWicketKeeperFSM::Instance(), keeper);
        const std::string did = bowler;
        LogStateChange("bowler", CBowlingFSM::Instance(), bowler);
        // On a poor connection, the ball's outcome may arrive together with the run-up.
        const bool isHeard = ball != "InHand";
        if (bowler != did && bowler == "BowlingRunupState" && !isHeard) RecordFielderPositions();
        SubscribeToBallHit();
        LogBallResultsAndFieldChanges();
        const auto& balls = Score->m_BallDataVO;
        if (!balls || balls->empty() || balls->back() == LastBall) return;
        LastBall = balls->back();
        const auto in = Score->BattingSide(), out = Score->BowlingSide();
        MatchLog << static_cast<int>(S::ECurrentInning) << ": " << out->m_BallsBowled << " balls, " << in->m_TotalScore << "-"
                 << in->m_TotalWickets << ", " << LastBall->m_BowlerId << " to " << LastBall->m_BatsmanId << ": "
                 << NameOf(LastBall->m_BallType) << " " << LastBall->m_RunsScored << " " << NameOf(LastBall->m_Wicket)
                 << ", field" << Field
                 << (std::exchange(WasLastBallHit, false) && ClocksInSharedMemory->IsServerReal
                         ? ", hit"
                         : "") /* frozen devices may miss it */
                 << std::endl;
        ChooseRandomControls();
    }
    // Saves two screenshots a second while the ball is in play or batsmen walk in or out, otherwise one in 2.5 seconds.
    void SaveScreenshotIfDue() {
        static const char* folder = std::getenv("PICTURES");
        static int last = 0;
        if (!folder) return;
        using enum CInGameState_StateEvents;
        const auto ball = CBallFSM::Instance();
        if (Game->IsMultiplayerMasterGame())
            ClocksInSharedMemory->ShouldSaveFrequentScreenshots =
                IsInPhase(BatsmanEntry) || IsInPhase(BatsmanExit) ||
                (IsInPhase(BattingControlState) && ball && !ball->IsInState(CBallState_StateEvents::Idle) &&
                 !ball->IsInState(CBallState_StateEvents::InHand));
        const int moment = static_cast<int>(ClocksInSharedMemory->Now[ThisDevice] * 2);
        if (std::exchange(last, moment) != moment && (ClocksInSharedMemory->ShouldSaveFrequentScreenshots || moment % 5 == 0))
            Window::SaveScreenshot(std::string(folder) + "/" + std::to_string(10000 + moment) + "-" + std::to_string(ThisDevice) +
                                   ".png");
    }
    void LogConditionsAndTeams() {
        MatchLog << NameOf(S::m_SelectedStadiumScene) << " " << static_cast<int>(S::m_SelectedDayMode) << " "
                 << NameOf(S::PitchType) << " " << S::MaxBallToLoopAGame << " " << S::UserTeamID() << " " << S::OppoTeamID()
                 << "\n";
        for (const auto& side : {Score->m_UserMatchData, Score->m_OpponentMatchData}) {
            std::map<int, std::string> players;
            for (const auto& player : side->m_TeamData) {
                const auto& skill = player->m_ModelPlayer->m_PlayerAttributes;
                players[player->m_ModelPlayer->m_iID] = player->m_ModelPlayer->m_strPlayerName + " " +
                                                        std::to_string(skill.m_Batting.GetOverAllBatting()) + " " +
                                                        std::to_string(skill.m_Bowling.GetOverAllBowling());
            }
            for (const auto& [id, player] : players) MatchLog << id << " " << player << "\n";
        }
        for (const auto& batsman : {Game->GetStriker(), Game->GetNonStriker()})
            MatchLog << batsman->Object().Name
                     << (batsman->Object().InChildren<CBat>().empty() ? " without a bat" : " with his bat") << "\n";
        MatchLog << std::flush;
    }
    void LogScoreCards() {
        for (const auto& side : {Score->m_UserMatchData, Score->m_OpponentMatchData}) {
            std::map<int, std::string> lines;
            for (const auto& player : side->m_TeamData)
                lines[player->m_ModelPlayer->m_iID] = std::to_string(player->m_RunsScored) + " (" +
                                                      std::to_string(player->m_BallsFaced) + ") " + player->m_WicketString +
                                                      ", " + std::to_string(player->m_WicketsGained) + "-" +
                                                      std::to_string(player->m_RunsGiven);
            MatchLog << side->m_TeamFullName << " " << side->m_TotalScore << "-" << side->m_TotalWickets << "\n";
            for (const auto& [id, line] : lines) MatchLog << id << " " << line << "\n";
        }
        MatchLog << Score->MatchResultDescription << std::endl;
    }
    // --- What is implemented in SimulatedUser.cpp

    // If not set, the user always takes the first controls, the first bowler and the first field.
    bool DoesUserChooseRandomly = true;
    // `LetsFieldTimerRunOut`: this bowler lets the time for placing fielders run out. `IsEitherPlacingFielders`: this user or the
    // opponent is placing fielders now.
    bool LetsFieldTimerRunOut = false, IsEitherPlacingFielders = false;
    bool IsGestureFinished() const { return !PendingGesture || PendingGesture->IsDone(); }
    template <class List> auto& RandomItem(List& list);
    void ChooseRandomControls();
    virtual void PlayShot();
    virtual void RunBetweenWickets();
    virtual void PressExtraButtons() {}                                  // called in every frame
    virtual float SidewaysSwipeLength() { return RandomFloat(-50, 50); } // sideways length of the aiming swipe, in layout units
    void BowlBall();
    bool PlaceFieldersAtRandom();
    void ChooseBowler();
    std::string DescribeFielderPositions() const; // the positions that the fielders have taken
    // Logs how the game classifies each ball, and when the bowler begins and ends placing fielders.
    void LogBallResultsAndFieldChanges();

    Amounts LeaveResultsAndReadStatistics();
    void PlayOnlineUntil(const std::function<bool()>& holds, int mostSecondsForABall = 200) {
        for (int frame = 0, last = 0; frame - last < 60 * mostSecondsForABall; ++frame) {
            AdvanceFrames(1);
            const auto ball = LastBall;
            LogMatchChanges();
            SaveScreenshotIfDue();
            if (ball != LastBall) last = frame;
            if (holds()) return;
            PressExtraButtons();
            if (Shown(Page::PAUSE_PAGE)) continue; // the pause page covers all controls
            if (Shown(Page::BATTING_CONTROL_PAGE)) PlayShot();
            if (frame % 20 == 0) RunBetweenWickets();
            if (frame % 60) continue;
            MakeTossChoices();
            ChooseBowler();
            if (Shown(Page::BOWLING_CONTROL_PAGE)) BowlBall();
            for (const Page page : {Page::BattingSelection_PAGE, Page::BowlingSelection_PAGE, Page::BATTING_ORDER_SELECTION_PAGE,
                                    Page::BOWLING_ORDER_SELECTION_PAGE})
                Press(page, "Play");
        }
        const auto phase = CInGameFSM::InGameFSM() ? CInGameFSM::InGameFSM()->m_currentInGameState : Ref<CInGameState>();
        FAIL() << "the match hangs in " << NameOf(Game->CurrentState->TransitionEvent()) << ", "
               << (phase ? NameOf(phase->m_stateEvent) : "no phase");
    }
    // Plays to the result page, and logs the teams, the balls and the scorecards: they must be the same on both devices.
    void PlayToTheEnd() {
        PlayOnlineUntil(IsBallDue);
        LogConditionsAndTeams();
        PlayOnlineUntil([] { return static_cast<bool>(Shown(Page::RESULT_PAGE)); });
        LogScoreCards();
    }
};
