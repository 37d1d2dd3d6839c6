#include <filesystem>

#include "match/WholeMatch.h"

#include "GameTest.h"
#include "batting/CBatsman.h"
#include "batting/CBatsmanModuleHandler.h"
#include "batting/CBattingAI.h"
#include "batting/CHitRegionInUse.h"
#include "batting/CNewBattingControlPage.h"
#include "bowling/BowlingEnums.h"
#include "bowling/CBall.h"
#include "bowling/CBallFSM.h"
#include "bowling/CBallModuleHandler.h"
#include "bowling/CBowler.h"
#include "bowling/CBowlingAI.h"
#include "bowling/CBowlingData.h"
#include "bowling/CBowlingFSM.h"
#include "bowling/CBowlingInput_DPad.h"
#include "bowling/CBowlingModuleHandler.h"
#include "bowling/CBowlingPrecisionMeter.h"
#include "bowling/CBowlingStates.h"
#include "bowling/CNewBowlingControlPage.h"
#include "data/BallEnums.h"
#include "data/BattingEnums.h"
#include "data/CGameSettings_Cards.h"
#include "data/CGameSettings_CutScenes.h"
#include "data/CGameSettings_Decisions.h"
#include "data/CGameSettings_Delivery.h"
#include "data/CGameSettings_Files.h"
#include "data/CGameSettings_Innings.h"
#include "data/CGameSettings_Match.h"
#include "data/CGameSettings_Preferences.h"
#include "data/CGameSettings_Progress.h"
#include "data/CGameSettings_Running.h"
#include "data/CGameSettings_Shot.h"
#include "data/CQBModelPlayer.h"
#include "data/CQBModelPlayerEnums.h"
#include "data/CQBTeamManagement.h"
#include "data/DataManager.h"
#include "data/ResettableVariables.h"
#include "data/SerializedSave.h"
#include "devtools/BareMatch.h"
#include "fielding/CFielder.h"
#include "fielding/CFielderSetting.h"
#include "fielding/CFieldingAIData.h"
#include "fielding/CFieldingFSM.h"
#include "fielding/CFieldingModuleHandler.h"
#include "fielding/CWicketKeeper.h"
#include "fielding/CWicketKeeperModuleHandler.h"
#include "fielding/FieldEditorWidgets.h"
#include "fielding/FieldingEnums.h"
#include "flow/CGameFSM.h"
#include "flow/CGameFSMEnums.h"
#include "flow/CSceneLoadingHandler.h"
#include "foundation/CDebugSettings.h"
#include "foundation/CUtilities_Text.h"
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
#include "match/CStadiumControl.h"
#include "match/GameplayManager.h"
#include "match_screens/CAutoPlayPage.h"
#include "match_screens/CNewIngameEventPopups.h"
#include "match_screens/CNewPauseButtonPage.h"
#include "match_screens/CNewPauseMenuPage.h"
#include "match_screens/CNewTossPage.h"
#include "match_screens/CNewWinLosePage.h"
#include "modes/CGameAssistModuleHandler.h"
#include "officials/CCameraSetting.h"
#include "officials/OfficialsEnums.h"
#include "platform/application/Application.h"
#include "platform/assets/Assets.h"
#include "platform/audio/Audio.h"
#include "platform/core/Describe.h"
#include "platform/core/Engine.h"
#include "platform/core/Random.h"
#include "platform/input/Input.h"
#include "platform/interface/Interface.h"
#include "platform/interface/Layout.h"
#include "platform/rendering/Rendering.h"
#include "platform/services/Backend.h"
#include "platform/services/LocalServices.h"
#include "platform/services/Service.h"
#include "platform/services/ServiceRequestQueue.h"
#include "platform/services/Services.h"
#include "platform/storage/Storage.h"
#include "platform/storage/WriteInBackground.h"
#include "presentation/CCommentary.h"
#include "presentation/Commentary.h"
#include "presentation/CommentaryManager.h"
#include "presentation/SoundEnums.h"
#include "presentation/StadiumEnums.h"
#include "scoring/AutoplayConfigs.h"
#include "scoring/CBallDataVO.h"
#include "scoring/CMatchData.h"
#include "scoring/CMatchDataVO.h"
#include "scoring/CMatchScoreManager.h"
#include "scoring/CPartnership.h"
#include "scoring/CTeamDataVO.h"
#include "scoring/DRSPages.h"
#include "scoring/ScoringEnums.h"
#include "tournaments/CTournamentModeSelection.h"
#include "tournaments/CupPlan.h"
#include "tournaments/TournamentEnums.h"
#include "tournaments/Tournaments.h"

// steps from a match to the page with the prices of simulated overs
static const std::string OpenSimulation =
    "pause 1\ntap Pause\nwait \"SIMULATE\"\ntap \"SIMULATE\"\nwait \"LET THE COMPUTER PLAY\"\n";

Ref<VQ_UIPage> WholeMatch::Shown(Page page) { return BareMatch::FindOpenPage(page); }
void WholeMatch::SetUp() {
    GameTest::SetUp();
    LaunchToMainMenu(true);
}
void WholeMatch::LaunchToMainMenu(bool isNewPlayer) {
    Preferences::Set("IsGDPRTermsAccepted", true);
    if (isNewPlayer) Preferences::Set("UserTeamID", UserTeamId);
    OpenScene("SplashScene");
    if (isNewPlayer) CarryOutSteps("wait \"PLAY AS GUEST\"\ntap \"PLAY AS GUEST\"");
    ASSERT_TRUE(WaitUntil([] { return static_cast<bool>(Shown(Page::MAIN_MENU_PAGE)); }, 90));
    Game = CGameFSM::S_FSM;
    Score = Game->MatchScoreManager;
    ASSERT_TRUE(WaitUntil([this] { return Game->IsCurrentState(CGameState_StateEvents::MAINMENU_STATE); }));
    AdvanceTime(1);
    if (!isNewPlayer) return;
    Preferences::Set("CoinsBefore", S::GetUserCurrency());
    Preferences::Set("CashBefore", S::GetUserPremiumCurrency());
}
std::string WholeMatch::OwnTeamName() const { return CUtilities::ToUpper(CQBTeamManagement::NameOfTeam(UserTeamId)); }
int WholeMatch::Coins() { return S::GetUserCurrency() - Preferences::Get("CoinsBefore", 0); }
int WholeMatch::Cash() { return S::GetUserPremiumCurrency() - Preferences::Get("CashBefore", 0); }
void WholeMatch::SetUpQuickMatch() {
    Log::IsEnabled = true; // the released game turns its log off, which would hide the errors of the match
    ASSERT_TRUE(BareMatch::LoadTeams(CGameFSM::EGameMode::QuickMatch));
    BareMatch::SetUpMatch(UserTeamId, OpponentTeamId, 1);
    S::SetShouldShowGameAssistIntro(false);
    CGameAssistModuleHandler::SetHasShownBowlingIntro(true);
    ASSERT_TRUE(WaitUntil(BareMatch::IsReadyForToss));
}
void WholeMatch::CallRuns() {
    if (SimulatedUser) SimulatedUser->CallRuns();
}
void WholeMatch::Bat() {
    if (SimulatedUser) return SimulatedUser->Bat();
    const auto ball = CGameModuleHandler::Instance()->BallModuleHandler()->Ball();
    const auto flight = CBallFSM::Instance() ? CBallFSM::Instance()->CurrentState() : Ref<CBallState>();
    const bool isBowled = ball && flight && flight->m_stateEvent == CBallState_StateEvents::BowlingProjectile;
    if (!isBowled) HasPlayedStroke = false;
    if (!isBowled || HasPlayedStroke || ball->Object().Position().z < 3) return;
    HasPlayedStroke = true;
    Shown(Page::BATTING_CONTROL_PAGE).As<CNewBattingControlPage>()->OnStrokeButtonClicked();
}
void WholeMatch::Bowl() {
    if (SimulatedUser) return SimulatedUser->Bowl();
    const auto bowler = CBowlingFSM::Instance()->m_currentState;
    if (bowler && bowler->m_stateEvent == CBowlingState_EStateEvents::BowlingIdleState)
        CBowlingInput_DPad::OnInputComplete({0, 0, 6}, 0, 0.7f); // position where the ball pitches, swing, speed
}
void WholeMatch::ChooseToBatFirst() {
    ASSERT_TRUE(WaitUntil(
        [] {
            const auto toss = Shown(Page::TossResult_PAGE).As<CNewTossPage>();
            return toss && toss->m_IsFadeOutEffectCompleted && BareMatch::IsReadyForToss();
        },
        90));
    Game->TossPlayerSelectedBattingCallback();
}
void WholeMatch::PlayUntil(const std::function<bool()>& holds) {
    constexpr int Patience = 60 * 60 * 60; // frames that may pass without a new ball
    int played = 0;
    for (int frame = 0, since = 0; since < Patience; ++frame, ++since) {
        AdvanceFrames(1);
        if (holds()) return;
        if (const int now = Score->GetTotalBalls(); now != played) played = now, since = 0;
        if (Shown(Page::BATTING_CONTROL_PAGE) && !AIControl::PlaysBothSides) Bat();
        if (!AIControl::PlaysBothSides) CallRuns();
        // skips every scene after at most half a second
        if (SimulatedUser && frame % 30 == 0 && Shown(Page::SKIP_PAGE)) Game->OnSkipButtonClick();
        if (frame % 60) continue;
        if (Shown(Page::BOWLING_CONTROL_PAGE) && !AIControl::PlaysBothSides) Bowl();
        if (const auto question = Shown(Page::DRS_POPUP); question && !S::AICallForDRS())
            question.As<CDRSPopup>()->OnDRS_YesClick();
        if (Shown(Page::SCORE_CARD_PAGE) && S::bMatchEnded)
            // If a super over ends in a tie, too, the game offers another one. The test declines.
            BareMatch::PressButton(Page::GENERIC_DB, "Panel/Buttons/No");
        BareMatch::PressContinueButtons();
        if (!Shown(Page::RESULT_PAGE)) continue;
        BallsBowled = Score->m_UserMatchData->m_BallsBowled + Score->m_OpponentMatchData->m_BallsBowled;
        for (const char* button : {"Reward/Won/Collect", "Reward/Lost/Collect", "Reward/Cup/Collect", "Next"})
            BareMatch::PressButton(Page::RESULT_PAGE, button);
    }
    FAIL() << "the match hangs in " << BareMatch::CurrentMatchPhaseName();
}
void WholeMatch::PlayUntilAIChase() {
    PlayUntil([] { return S::ECurrentInning == S::EMatchInnings::SecondInning && Shown(Page::BOWLING_CONTROL_PAGE); });
}
void WholeMatch::ChooseWorldCup() {
    const auto& cup = *Tournaments::FindCupByKey("WC_2019");
    S::SetData(cup.Key, true);
    Game->ChangeStateToTournamentSelection();
    const auto page = Shown(Page::TOURNAMENT_SELECTION_PAGE).As<CTournamentModeSelection>();
    page->OnClicked(cup.Teams);
    page->OnPlayButtonClicked();
}
void WholeMatch::PlayToTheEnd() {
    BallsBowled = 0;
    PlayUntil([] { return static_cast<bool>(Shown(Page::MAIN_MENU_PAGE)); });
    EXPECT_GT(BallsBowled, S::m_ballsPerOver) << "nobody batted second";
    EXPECT_NE(Score->MatchResult, CWorldTourTeam_EMatchStatus::NotPlayed);
}
bool WholeMatch::IsBallDue() { return Shown(Page::BATTING_CONTROL_PAGE) || Shown(Page::BOWLING_CONTROL_PAGE); }
void WholeMatch::EndInningsByRunOut() {
    PlayUntil(IsBallDue);
    Score->BattingSide()->m_TotalWickets = 9;
    const auto hub = CGameModuleHandler::Instance();
    hub->CallThirdUmpireFor(CGameSettings_EWicketType::RUNOUT, true, hub->GetNonStriker());
    hub->SetGameReadyForReset(false);
}
void WholeMatch::EndInTie() {
    PlayUntil([] { return S::ECurrentInning == S::EMatchInnings::SecondInning && IsBallDue(); });
    const int16_t runs = std::max<int16_t>(5, Score->BowlingSide()->m_TotalScore);
    Score->BowlingSide()->m_TotalScore = Score->BattingSide()->m_TotalScore = runs;
    EndInningsByRunOut();
    PlayUntil([] { return S::bMatchEnded; });
}
bool WholeMatch::AreSoundsMuted() { // true while the game is paused or an advert is shown
    return std::ranges::any_of(FindAllInScenes<AudioSource>(Search::Active), [](const auto& source) { return source->IsMuted; });
}
void WholeMatch::CheckReviewOfLastBall(Page control, CGameSettings_EWicketType decision) {
    const auto hub = CGameModuleHandler::Instance();
    PlayUntil([&] { return hub->m_matchdata && hub->m_matchdata->GetLastBallData() && Shown(control) && !HasPlayedStroke; });
    const auto ball = hub->m_matchdata->GetLastBallData();
    ball->m_BallType = S::EBallType::NORMAL_BALL;
    ball->m_BoundaryRunType = QB::BOUNDARY_RUN_TYPE::NONE;
    ball->m_Wicket = decision;
    const auto batting = Score->BattingSide(), fielding = Score->BowlingSide();
    const int wickets = batting->m_TotalWickets, reviews = batting->BattingReview + fielding->BowlingReview;
    // as if the commentary on an earlier six was still waiting for its replay
    CommentaryManager::nextReplayCommentaryType = CGameSoundManager_CommentaryType::six;
    CommentaryManager::lastplayed = {};
    hub->InGameModuleHandler()->BeforeResetForNextBallstate()->ShowReplay();
    ASSERT_TRUE(CInGameFSM::InGameFSM()->IsCurrentState(CInGameState_StateEvents::DRSState));
    EXPECT_FALSE(Shown(Page::PAUSE_BUTTON_PAGE)) << "he is asked";
    // the button was pressed just before the question about the review appeared
    VQ_UIManager::Instance()->GetPage<CNewPauseButtonPage>(Page::PAUSE_BUTTON_PAGE)->OnPauseButtonClicked();
    EXPECT_FALSE(Game->PauseGame || AreSoundsMuted()) << "nothing would end it";
    // the umpire's decision in two saves of the match: the first made during the review, the second during the umpire's
    // announcement
    std::vector<CGameSettings_EWicketType> kept;
    PlayUntil([&] {
        if ((kept.empty() && S::ReplayMode) || (kept.size() == 1 && ball->m_Wicket != decision)) {
            WaitForBackgroundWrites();
            kept.push_back(LoadSavedMatch()->GetLastBallData()->m_Wicket);
        }
        const auto line = S::ReplayMode ? CommentaryManager::lastplayed : Ref<CCommentary>();
        if (line) EXPECT_EQ(line->Object().Name.find("_six_"), std::string::npos) << "he tells of another ball";
        return static_cast<bool>(Shown(control));
    });
    EXPECT_FALSE(S::TakeDRS()) << "the umpires would change ends one ball late";
    EXPECT_FALSE(S::IsDRSCutscene()) << "the next scene would be played as a review";
    using W = CGameSettings_EWicketType;
    ASSERT_FALSE(kept.empty());
    for (const W wicket : kept) EXPECT_EQ(wicket, ball->m_Wicket) << "a break would bring the old decision back";
    const int more = (ball->m_Wicket == W::LBW) - (decision == W::LBW);
    EXPECT_EQ(batting->m_TotalWickets - wickets, more);
    EXPECT_EQ(reviews - batting->BattingReview - fielding->BowlingReview, more == 0) << "who was right keeps his review";
    batting->BattingReview = fielding->BowlingReview = 0;
    ball->m_Wicket = decision;
    hub->InGameModuleHandler()->BeforeResetForNextBallstate()->ShowReplay();
    EXPECT_FALSE(CInGameFSM::InGameFSM()->IsCurrentState(CInGameState_StateEvents::DRSState)) << "none is left";
    PlayUntil([&] { return static_cast<bool>(Shown(control)); });
    ExpectPlayersInFullSize();
}
void WholeMatch::ExpectPlayersInFullSize() {
    const auto hub = CGameModuleHandler::Instance();
    const auto size = [](const auto& who) { return glm::length(Vec3(who->Object().LocalToWorld()[0])); };
    EXPECT_NEAR(size(hub->BallModuleHandler()->Ball()), 1, 0.01) << "the ball";
    EXPECT_NEAR(size(hub->BowlingModuleHandler()->Bowler()), 1, 0.2) << "the bowler";
    EXPECT_NEAR(size(hub->GetStriker()), 1, 0.2) << "the striker";
}
bool WholeMatch::IsInPhase(CInGameState_StateEvents phase) {
    const auto phases = CInGameFSM::InGameFSM();
    return phases && phases->m_currentInGameState && phases->IsCurrentState(phase);
}
int WholeMatch::Striker() { return CGameModuleHandler::Instance()->GetStriker()->QBPlayer()->m_iID; }
void WholeMatch::FlushSaves() {
    Preferences::Flush();
    WaitForBackgroundWrites();
}
std::shared_ptr<CMatchData> WholeMatch::LoadSavedMatch() {
    std::shared_ptr<CMatchData> saved;
    SerializedSave::Load(S::GetMatchFileName(), saved);
    return saved;
}

// In a replay, the ball may take another path than the original one. If the replay dismissed a batsman, the wrong one would be
// replaced.
TEST_F(WholeMatch, AReplaySendsNobodyOff) {
    SetUpQuickMatch();
    Game->TossPlayerSelectedBattingCallback();
    PlayUntil([] { return IsBallDue(); });
    const auto hub = CGameModuleHandler::Instance();
    S::ReplayMode = true;
    GameplayManager::Instance()->OnStumpsBowledState();
    hub->DecideLBW(CBallModuleHandler_eLBWStates::Out);
    EXPECT_FALSE(hub->GetStriker()->m_IsBatsmanOut);
}

// Measures how fair quick matches are:
// HAND="Mixed Varied 0.045" [OVERS=2] [TRIES=8] [SEED=1] build/tests --gtest_filter=WholeMatch.Measure
// With an even SEED the simulated player bats first in the first match, and then in every second one. SIDES=40009,40011 sets its
// team and the AI's. With SIMULATES=bowling or SIMULATES=batting the game simulates that innings.
TEST_F(WholeMatch, Measure) {
    SimulatedUser = SimulatedPlayer::FromEnvironment();
    if (!SimulatedUser) GTEST_SKIP() << "for whoever changes the game";
    const auto number = [](const char* name, int otherwise) {
        return std::getenv(name) ? std::atoi(std::getenv(name)) : otherwise;
    };
    const int overs = number("OVERS", 2), tries = number("TRIES", 8), seed = number("SEED", 1);
    const std::string simulates = std::getenv("SIMULATES") ? std::getenv("SIMULATES") : "";
    const char* sides = std::getenv("SIDES");
    std::sscanf(sides ? sides : "40009,40011", "%d,%d", &UserTeamId, &OpponentTeamId);
    Random::Shared().Seed(static_cast<uint32_t>(seed));
    struct Half {
        int Played = 0, Won = 0, Lost = 0, Runs = 0, Out = 0, Given = 0, Taken = 0;
    };
    std::array<Half, 2> halves; // index 0: matches in which the simulated player bowled first; 1: batted first
    std::map<std::string, int> brings, wickets;
    std::shared_ptr<CBallDataVO> last;
    const auto count = [&] { // counts runs of the balls that the simulated player has faced, and dismissals on both sides
        const auto& balls = Score->m_BallDataVO;
        if (!balls || balls->empty() || balls->back() == last) return;
        last = balls->back();
        if (IsWicket(last->m_Wicket)) ++wickets[(S::IsPlayerBatting ? "own " : "theirs ") + NameOf(last->m_Wicket)];
        if (!S::IsPlayerBatting) return;
        const bool isOverTheRope = last->m_CurrentBallBoundryType != CBallDataVO_eBallBoundryType::none;
        ++brings[std::to_string(last->m_RunsScored) + (last->m_RunsScored == 4 && !isOverTheRope ? " run" : "")];
    };
    Layout::UndrawnFramesPerLayoutUpdate = 30;
    // prevents the menu's questions between the matches
    Preferences::Set("MenuLastAsked", DateTime::Utc().Format("dd-MM-yyyy HH:mm:ss"));
    for (int i = 0; i < tries; ++i) {
        SetUpQuickMatch();
        S::MaxBallToLoopAGame = static_cast<int16_t>(overs * S::m_ballsPerOver);
        S::PowerPlayOvers = overs <= 2 ? 1 : overs <= 5 ? 2 : overs <= 10 ? 3 : overs <= 20 ? 6 : 10;
        Log::IsEnabled = false;
        S::SetShouldAssistGame(false);
        const bool batsFirst = (seed + i) % 2 == 0;
        batsFirst ? Game->TossPlayerSelectedBattingCallback() : Game->TossPlayerSelectedBowlingCallback();
        if (!simulates.empty()) {
            const int price = DataManager::Instance()->GetAutoplayCostConfig(overs)->GC_Full_Inning_Cost;
            Service<Backend>().ChangeCurrency("GC", price, {Md5(std::to_string(seed + i)), {}});
            const auto control = simulates == "batting" ? Page::BATTING_CONTROL_PAGE : Page::BOWLING_CONTROL_PAGE;
            PlayUntil([&] {
                count();
                return Shown(control) || Shown(Page::RESULT_PAGE);
            });
            CarryOutSteps(OpenSimulation + "tap \"" + std::to_string(price) +
                          "\"\nwait \"SKIP\"\ntap \"SKIP\"\nwait \"GO ON\"\ntap \"GO ON\"");
        }
        PlayUntil([&] {
            count();
            return static_cast<bool>(Shown(Page::RESULT_PAGE));
        });
        const auto &own = *Score->m_UserMatchData, &theirs = *Score->m_OpponentMatchData;
        std::cout << (batsFirst ? "batting first " : "bowling first ") << NameOf(Score->MatchResult) << " " << own.m_TotalScore
                  << "-" << own.m_TotalWickets << " against " << theirs.m_TotalScore << "-" << theirs.m_TotalWickets << std::endl;
        Half& half = halves[batsFirst];
        ++half.Played;
        half.Won += Score->MatchResult == CWorldTourTeam_EMatchStatus::WIN;
        half.Lost += Score->MatchResult == CWorldTourTeam_EMatchStatus::LOSE;
        half.Runs += own.m_TotalScore, half.Out += own.m_TotalWickets;
        half.Given += theirs.m_TotalScore, half.Taken += theirs.m_TotalWickets;
        PlayUntil([] { return Shown(Page::MAIN_MENU_PAGE) || Shown(Page::GENERIC_DB); });
        if (Shown(Page::GENERIC_DB)) CarryOutSteps("tap \"NO\"");
        PlayUntil([] { return static_cast<bool>(Shown(Page::MAIN_MENU_PAGE)); });
        AdvanceTime(1);
    }
    for (const size_t first : {0u, 1u}) {
        const auto& [played, won, lost, runs, out, given, taken] = halves[first];
        if (played)
            std::cout << std::getenv("HAND") << (first ? ", batting" : ", bowling") << " first: won " << won << ", lost " << lost
                      << " of " << played << ", " << runs / played << "-" << out / played << " against " << given / played << "-"
                      << taken / played << std::endl;
    }
    std::cout << "balls that bring";
    for (const auto& [runs, balls] : brings) std::cout << "  " << runs << ": " << balls;
    std::cout << "\nwickets:";
    for (const auto& [how, times] : wickets) std::cout << "  " << how << " " << times;
    std::cout << std::endl;
}

// Replays and late celebrations after a ball must not move a fielder for the next one.
TEST_F(WholeMatch, WhatFollowsABallLeavesTheFieldAsItIs) {
    SetUpQuickMatch();
    Game->TossPlayerSelectedBattingCallback();
    PlayUntil([&] { return Score->GetTotalBalls() > 0 && IsBallDue(); });
    S::MaxBallToLoopAGame = static_cast<int16_t>(20 * S::m_ballsPerOver);
    S::PowerPlayOvers = 0;
    const auto hub = CGameModuleHandler::Instance();
    const auto captain = hub->BowlingModuleHandler()->BowlingAI();
    const auto fielding = hub->FieldingModuleHandler();
    const auto places = [&] {
        std::vector<Vec3> found;
        for (const auto& fielder : fielding->ListOfFielder()) found.push_back(fielder->Object().Position());
        return found;
    };
    const auto setField = [&] { captain->SetAIFieldingSetting(*Score->BattingSide(), *Score->BowlingSide()); };
    Score->BattingSide()->m_TotalScore = 100; // with this score the AI captain closes gaps in the field
    setField();
    const auto before = places();
    Score->m_BallDataVO->back()->m_ifieldsetID = fielding->m_ifieldsetID;
    for (int i = 0; i < 30; ++i) captain->RecordShotDirection({1, 0, -0.2f}, 4);
    S::ReplayMode = true;
    setField();
    S::ReplayMode = false;
    EXPECT_EQ(places(), before);
    hub->FieldingChangeStateTo(CFieldingState_StateEvents::FielderCelebrationState);
    hub->FieldingChangeStateTo(CFieldingState_StateEvents::FielderIdleState);
    AdvanceFrames(120);
    const auto after = places();
    for (size_t i = 0; i < before.size(); ++i) EXPECT_LT(glm::distance(after[i], before[i]), 0.5f) << i;
    setField();
    EXPECT_NE(places(), before) << "now he answers";
    S::currentExecutingcutscene = CutSceneState::BowlerOverEnds;
    hub->BowlingModuleHandler()->ChangeStateTo(CBowlingState_EStateEvents::BowlerCutSceneState);
    hub->BowlingModuleHandler()->ChangeStateTo(CBowlingState_EStateEvents::BowlingIdleState); // the cut-scene is skipped
    AdvanceFrames(240);
    EXPECT_FALSE(S::m_SetBallPositionInRightHand) << "he may bowl with the left one";
}

// In long matches the AI captain covers the user's usual stroke, which would otherwise find the same gap in each over. Against a
// low score the captain attacks, which leaves more gaps.
TEST_F(WholeMatch, InALongOneTheCaptainKnowsTheUsualStrokeAndTheScore) {
    SetUpQuickMatch();
    Game->TossPlayerSelectedBattingCallback();
    PlayUntil([] { return IsBallDue(); });
    S::PowerPlayOvers = 0;
    const auto hub = CGameModuleHandler::Instance();
    const auto captain = hub->BowlingModuleHandler()->BowlingAI();
    const auto fields = [&](int overs) { // the number of different fields at the start of six overs
        S::MaxBallToLoopAGame = static_cast<int16_t>(overs * S::m_ballsPerOver);
        std::set<int> seen;
        for (int i = 0; i < 6; ++i) {
            captain->SetAIFieldingSetting(*Score->BattingSide(), *Score->BowlingSide());
            seen.insert(hub->FieldingModuleHandler()->m_ifieldsetID);
        }
        return seen.size();
    };
    EXPECT_GT(fields(20), 1u) << "he takes them in turn";
    captain->SetFrequentShotDirection({0, 0, -1});
    EXPECT_EQ(fields(20), 1u);
    using enum CFielderSetting_EFieldingBehavior;
    Score->BowlingSide()->m_BallsBowled = 60;
    for (const auto& [runs, behaviour] : {std::pair(60, Attacking), {90, Defensive}}) {
        Score->BattingSide()->m_TotalScore = static_cast<int16_t>(runs);
        EXPECT_EQ(fields(20) > 1, behaviour == Attacking) << runs;
        const auto& setting = *hub->FieldingModuleHandler()->m_fieldSetting;
        EXPECT_EQ(setting.GetPresetForFieldSetID(hub->FieldingModuleHandler()->m_ifieldsetID).m_FieldingBehavior, behaviour);
    }
    EXPECT_GT(fields(5), 1u);
}

// The AI batsmen avoid the user's fielders. Otherwise the user could place them where the AI usually hits, and win nearly every
// match.
TEST_F(WholeMatch, TheBatsmenReadAFieldOfHisOwn) {
    SetUpQuickMatch();
    S::MaxBallToLoopAGame = static_cast<int16_t>(20 * S::m_ballsPerOver);
    Game->TossPlayerSelectedBowlingCallback();
    PlayUntil([] { return static_cast<bool>(Shown(Page::BOWLING_CONTROL_PAGE)); });
    const auto hub = CGameModuleHandler::Instance();
    const auto fielding = hub->FieldingModuleHandler();
    auto& mind = hub->BatsmanModuleHandler()->m_BattingAI();
    hub->GetStriker()->m_Grid = "B2";
    S::ShotType = CGameSettings_EShotType::Lofted;
    const Vec3 wicket = hub->GetStriker()->Object().Position(), usual = mind.GetShotDirectionForAI();
    auto places = fielding->m_fieldSetting->m_ListOfFielderPosition;
    std::erase_if(places, [](const auto& place) { return place.m_Yard == ERulesOfYards::Inside30yards; });
    std::ranges::sort(places, {}, [&](const auto& place) { return Angle(place.m_Position - wicket, usual); });
    CFieldingPreset fence;
    for (size_t i = 0; i < fence.m_FieldersPosition.size(); ++i) fence.m_FieldersPosition[i] = places[i].m_FieldingPresetName;
    fielding->m_fieldSetting->ReplaceAndInsertWithCustomPreset(fielding->m_ifieldsetID, fence);
    fielding->SetFielderPosition();
    const Vec3 way = mind.GetShotDirectionForAI();
    for (const auto& man : fielding->ListOfFielder())
        EXPECT_GT(Angle(man->Object().Position() - wicket, way), 14) << NameOf(man->m_PositionName);
}

TEST_F(WholeMatch, WhoBowlsWellBeatsTheBat) {
    SetUpQuickMatch();
    Game->TossPlayerSelectedBowlingCallback();
    PlayUntil([] { return static_cast<bool>(Shown(Page::BOWLING_CONTROL_PAGE)); });
    const auto hub = CGameModuleHandler::Instance();
    auto& skills = hub->BowlingModuleHandler()->Bowler()->m_QBPlayer->m_PlayerAttributes.m_Bowling;
    hub->GetStriker()->m_QBPlayer->m_PlayerAttributes.m_Batting.Timing = 80;
    S::CurrentBowlerType = CQBModelPlayer_EBowlerType::Fast_RH;
    S::m_MaxWickets = 10;
    using Length = CGameSettings_eBallPitchingRegion;
    const struct {
        float Release; // precision of the release, in percent
        Length Pitched;
        int16_t Swing;
        // Of a hundred balls, how many beat the batsman. In long matches there are fewer, because a team would otherwise be
        // dismissed too early.
        int BallsBeatingBatsmanPercent;
        int Overs = 2;
    } cases[] = {{95, Length::Good, 80, 26}, {95, Length::Good, 80, 11, 20}, {95, Length::Yorker, 100, 32},
                 {70, Length::Good, 80, 0},  {95, Length::Short, 80, 0},     {95, Length::Full, 60, 0}};
    const auto beats = [&](bool isNewMatch = true) {
        int count = 0;
        for (int i = 0; i < 2000; ++i) {
            if (isNewMatch) ResettableVariables::ResetForNextMatch(); // resets what the batsman has learned about the bowler
            count += hub->BatsmanModuleHandler()->m_BattingAI().GetShotStrategy() == CGameSettings_EShotStrategy::PerfectSpinBall;
        }
        return static_cast<float>(count) / 20;
    };
    for (const auto& [release, pitched, swing, beaten, overs] : cases) {
        S::MaxBallToLoopAGame = static_cast<int16_t>(overs * S::m_ballsPerOver);
        S::SweetSpotPct_BowlingPrecisionMeter = release;
        S::CurrentBallPitchingRegion = pitched;
        skills.Swing = swing;
        EXPECT_NEAR(beats(), beaten, 4) << release << " " << NameOf(pitched) << " " << swing << " " << overs;
    }
    S::MaxBallToLoopAGame = static_cast<int16_t>(20 * S::m_ballsPerOver);
    S::SweetSpotPct_BowlingPrecisionMeter = 95;
    S::CurrentBallPitchingRegion = Length::Good;
    skills.Swing = 80;
    EXPECT_LT(beats(false), 3) << "always the same ball";

    // In a test match wickets have to last longer, unless a day has very few overs. In the last innings the pitch favours the
    // bowler.
    const auto mode = std::exchange(Game->CurrentGameMode, CGameFSM::EGameMode::TestMatch);
    using enum S::EMatchInnings;
    for (const auto& [overs, innings, beaten] :
         {std::tuple(10, FirstInning, 26), {50, FirstInning, 13}, {50, FourthInning, 16}}) {
        S::MaxBallToLoopAGame = static_cast<int16_t>(overs * S::m_ballsPerOver);
        S::ECurrentInning = innings;
        EXPECT_NEAR(beats(), beaten, 3) << overs << " " << NameOf(innings);
    }
    S::ECurrentInning = FirstInning;
    Game->CurrentGameMode = mode;

    // A green pitch increases the ball's turn.
    const auto page = Shown(Page::BOWLING_CONTROL_PAGE).As<CNewBowlingControlPage>();
    S::BowlingControlType = BowlingControlType::D_Pad;
    page->DragHorizontal = 1;
    page->BowlingAttributes.Swing = 100;
    const auto turn = [&](PitchType pitch, float release) {
        S::PitchType = pitch;
        S::SweetSpotPct_BowlingPrecisionMeter = release;
        page->UpdateAttributeBasedOnPrecisionMeter(100, 0, 0, 100);
        return hub->BowlingData()->SpinAngle();
    };
    const float plain = turn(PitchType::Hard, 100);
    EXPECT_GT(plain, 0);
    EXPECT_NEAR(turn(PitchType::Green, 100), plain * 1.05f, 0.001f);
    EXPECT_EQ(turn(PitchType::Green, 0), plain);
    page->UpdateAttributeBasedOnPrecisionMeter(40, 0, 0, 100);
    EXPECT_LT(hub->BowlingData()->SpinAngle(), plain * 0.9f) << "a bad release turns as much";
}

TEST_F(WholeMatch, AReleaseInTheRedIsANoBall) {
    SetUpQuickMatch();
    Game->TossPlayerSelectedBowlingCallback();
    PlayUntil([] { return static_cast<bool>(Shown(Page::BOWLING_CONTROL_PAGE)); });
    const auto page = Shown(Page::BOWLING_CONTROL_PAGE).As<CNewBowlingControlPage>();
    page->ApproxPitchPosition = {0, 0, 6};
    CBowlingPrecisionMeter::OnPrecisionPointerStop(100, BowlingPrecisionRegion::NoBall);
    PlayUntil([this] { return !Score->m_BallDataVO->empty(); });
    EXPECT_EQ(Score->m_BallDataVO->front()->m_BallType, S::EBallType::NO_BALL);
}

TEST_F(WholeMatch, TheOpenersWalkInWithTheirNames) {
    SetUpQuickMatch();
    Game->TossPlayerSelectedBattingCallback();
    PlayUntil([] { return static_cast<bool>(Shown(Page::BatsmanGameEntry)); });
    for (const auto& [opener, card] : {std::pair(Game->GetStriker(), "Striker"), {Game->GetNonStriker(), "Partner"}})
        CarryOutSteps("expect " + std::string(card) + "/Name \"" + opener->QBPlayer()->m_strPlayerName + "\"");
    PlayUntil([] { return static_cast<bool>(Shown(Page::BATTING_CONTROL_PAGE)); });
    EXPECT_FALSE(Shown(Page::BatsmanGameEntry)) << "lies over the match";
}

// A ball must be in the saved match as soon as it is in the score, also if it is the first ball of the match.
TEST_F(WholeMatch, RemembersItsFirstBall) {
    SetUpQuickMatch();
    Game->TossPlayerSelectedBattingCallback();
    PlayUntil([] { return IsInPhase(CInGameState_StateEvents::BeforeResetForNextBall); });
    const int first = Striker();
    S::ScoreScored = 1;
    S::m_EMajorShot = S::EMajorShot::None;
    S::m_EBallType = S::EBallType::NORMAL_BALL;
    S::WicketType = S::TempWicketType = CGameSettings_EWicketType::NOT_OUT;
    S::AfterBall.About = S::UmpireDecision::None;
    PlayUntil([this] { return Score->m_OpponentMatchData->m_BallsBowled == 1; });
    ASSERT_TRUE(SerializedSave::FileExist(S::GetMatchFileName()));
    const int next = LoadSavedMatch()->m_UserMatchData->m_CurrentStrikerId;
    EXPECT_NE(next, first);
    EXPECT_EQ(LoadSavedMatch()->m_UserMatchData->m_TotalScore, 1);
    PlayUntil([] {
        return static_cast<bool>(Shown(Page::BATTING_CONTROL_PAGE)) && IsInPhase(CInGameState_StateEvents::BattingControlState);
    });
    EXPECT_EQ(Striker(), next);
}

TEST_F(WholeMatch, ATapGoesOnWhileTheBallOnlyComesBack) {
    Random::Shared().Seed(1); // with this seed throws pass other fielders and come near the pitch
    SetUpQuickMatch();
    Game->TossPlayerSelectedBowlingCallback();
    const Vec2 grass = Device::ScreenSize() * Vec2(0.5f, 0.6f);
    int thrown = 0, shortened = 0, runs = 0;
    std::optional<Vec3> look; // direction of the camera after a tap has ended the wait for the throw
    const auto looks = [this] { return Game->m_mainCamera->Object().Rotation() * Vec3(0, 0, 1); };
    PlayUntil([&] {
        const bool isThrown =
            CBallFSM::Instance() && CBallFSM::Instance()->IsInState(CBallState_StateEvents::Throw) && !S::ReplayMode;
        if (thrown == 20) { // 20 frames after the throw
            QueueTouch({TouchEvent::Phase::Released, 0, grass});
            const bool hasEnded = IsInPhase(CInGameState_StateEvents::BeforeResetForNextBall);
            shortened += hasEnded;
            if (hasEnded) EXPECT_EQ(S::ScoreScored, CGameModuleHandler::Instance()->BatsmanModuleHandler()->m_ProvisionalRuns);
        }
        // 10 frames later the camera has finished the turn that it was making
        if (thrown == 30 && IsInPhase(CInGameState_StateEvents::BeforeResetForNextBall)) look = looks();
        if (!IsInPhase(CInGameState_StateEvents::BeforeResetForNextBall) || S::ReplayMode) look.reset();
        if (look) EXPECT_LT(glm::degrees(std::acos(std::min(1.0f, glm::dot(*look, looks())))), 5) << "it swings over empty lawn";
        thrown = isThrown || thrown == 19 ? thrown + 1 : 0;
        if (thrown == 19) QueueTouch({TouchEvent::Phase::Pressed, 0, grass});
        if (S::ECurrentInning == S::EMatchInnings::FirstInning) runs = Score->m_OpponentMatchData->m_TotalScore;
        return S::ECurrentInning == S::EMatchInnings::SecondInning;
    });
    EXPECT_GT(shortened, 0);
    EXPECT_GT(runs, 0);
}

TEST_F(WholeMatch, AFiftyIsShownWithItsBatsmen) {
    Random::Shared().Seed(8); // with this seed the user hits boundaries, and the computer runs
    SetUpQuickMatch();
    Game->TossPlayerSelectedBattingCallback();
    std::set<std::pair<bool, bool>> fifties; // whether the ball had crossed the rope, and whether a batsman was in the picture
    PlayUntil([&] {
        const auto striker = Score->BattingSide()->GetPlayerByID(Score->BattingSide()->m_CurrentStrikerId);
        if (striker && !S::m_IsBallDetached) striker->m_RunsScored = 49;
        S::m_SwitchCameraToUmpire = S::m_EMajorShot != S::EMajorShot::None;
        const auto banner = Shown(Page::INGAME_EVENT_POPUPS_PAGE).As<CNewIngameEventPopups>();
        if (banner && banner->m_CurrentPopUp == CNewIngameEventPopups::eInGamePopUp::Runs50) {
            const auto hub = CGameModuleHandler::Instance();
            const auto isVisible = [this](const auto& batsman) {
                const Vec3 place = Game->m_mainCamera->ToViewport(batsman->Object().Position());
                return place.z > 0 && std::abs(place.x - 0.5f) < 0.5f;
            };
            fifties.emplace(S::m_EMajorShot != S::EMajorShot::None,
                            isVisible(hub->GetStriker()) || isVisible(hub->GetNonStriker()));
        }
        return static_cast<bool>(Shown(Page::RESULT_PAGE));
    });
    EXPECT_EQ(fifties, (std::set<std::pair<bool, bool>>{{false, true}, {true, true}}));
}

TEST_F(WholeMatch, TheGroundTurnsAfterAnOver) {
    SetUpQuickMatch();
    Game->TossPlayerSelectedBowlingCallback();
    PlayUntil([this] { return Score->m_UserMatchData->m_BallsBowled == 1; });
    const auto ground = FindFirstInScenes<CStadiumControl>();
    const auto entrance = [] {
        return StadiumBasedPositionAndRotation::ForSelectedStadium({{{}, Vec3(-30, 0, 66), Vec3(0)}})->m_Position;
    };
    const Vec3 before = entrance();
    PlayUntil([&] { return !ground || std::abs(ToEuler(ground->Object().LocalRotation()).y) > 179; });
    EXPECT_TRUE(ground);
    EXPECT_EQ(Score->m_UserMatchData->m_BallsBowled, 6);
    EXPECT_LT(glm::distance(entrance(), -before), 0.01f) << "batsmen come from the other side now";
}

TEST_F(WholeMatch, AsksWhoBowlsAlsoWhenTheOverEndedWithAWicket) {
    SetUpQuickMatch();
    Game->TossPlayerSelectedBowlingCallback();
    PlayUntil([] { return static_cast<bool>(Shown(Page::BOWLING_CONTROL_PAGE)); });
    for (const bool isSkipped : {true, false}) {
        S::OverComplete = true;
        CGameModuleHandler::Instance()->InGameChangeStateTo(CInGameState_StateEvents::BatsmanEntry);
        AdvanceTime(0.7f);
        if (isSkipped) Game->OnSkipButtonClick();
        EXPECT_TRUE(WaitUntil([] { return !IsInPhase(CInGameState_StateEvents::BatsmanEntry); }, 10));
        AdvanceTime(4);
        EXPECT_TRUE(IsInPhase(CInGameState_StateEvents::BowlingSelectionState));
    }
}

TEST_F(WholeMatch, APauseDoesNotSaveABatsman) {
    SetUpQuickMatch();
    Game->TossPlayerSelectedBattingCallback();
    PlayUntil([] { return static_cast<bool>(Shown(Page::BATTING_CONTROL_PAGE)); });
    const auto hub = CGameModuleHandler::Instance();
    hub->CallThirdUmpireFor(CGameSettings_EWicketType::RUNOUT, true, hub->GetNonStriker());
    hub->SetGameReadyForReset(false);
    AdvanceTime(1);
    GameplayManager::Instance()->OnPauseButtonClicked();
    ASSERT_TRUE(IsInPhase(CInGameState_StateEvents::PauseState));
    CarryOutSteps("wait \"RESUME\"\ntap \"RESUME\"");
    PlayUntil([this] { return Score->m_OpponentMatchData->m_BallsBowled == 1; });
    EXPECT_EQ(Score->GetTotalWickets(), 1);
    PlayUntil([] { return IsInPhase(CInGameState_StateEvents::BatsmanExit) && Shown(Page::SKIP_PAGE); });
    Game->OnSkipButtonClick();
    PlayUntil([] { return static_cast<bool>(Shown(Page::BATTING_ORDER_SELECTION_PAGE)); });
    EXPECT_FALSE(Shown(Page::SKIP_PAGE)) << "it lies over the choice of the next batsman";
}

TEST_F(WholeMatch, ABallThatEndsInTheMomentOfAPauseIsToldAsAnyOther) {
    SetUpQuickMatch();
    Game->TossPlayerSelectedBattingCallback();
    PlayUntil([] { return static_cast<bool>(Shown(Page::BATTING_CONTROL_PAGE)); });
    const auto& side = *Score->BowlingSide();
    *side.RawDataForHattricks = {{side.m_CurrentBowlerId, 2}};
    const auto hub = CGameModuleHandler::Instance();
    hub->GetStriker()->m_IsBatsmanOut = true;
    S::WicketType = CGameSettings_EWicketType::BOWLED;
    GameplayManager::Instance()->OnPauseButtonClicked();
    ASSERT_TRUE(IsInPhase(CInGameState_StateEvents::PauseState));
    hub->SetGameReadyForReset(false);
    EXPECT_EQ(side.noOfHattricks, 1) << "the third wicket in a row";
    AdvanceTime(0.5f);
    CarryOutSteps("wait \"RESUME\"\ntap \"RESUME\"");
    PlayUntil([this] { return Score->m_OpponentMatchData->m_BallsBowled == 1; });
    EXPECT_EQ(side.noOfHattricks, 1) << "it counts once";
}

TEST_F(WholeMatch, TellsThatTheThirdUmpireIsAskedAndWhatHeDecided) {
    SetUpQuickMatch();
    Game->TossPlayerSelectedBattingCallback();
    PlayUntil([] { return static_cast<bool>(Shown(Page::BATTING_CONTROL_PAGE)); });
    const auto hub = CGameModuleHandler::Instance();
    for (const bool isSkipped : {false, true}) {
        GameplayManager::Instance()->autoTapToContinueOn = false; // keeps the match from going on to the next ball by itself
        hub->CallThirdUmpireFor(CGameSettings_EWicketType::RUNOUT, true, hub->GetNonStriker());
        if (!isSkipped) S::m_EBallType = S::EBallType::NO_BALL;
        hub->SetGameReadyForReset(false);
        CarryOutSteps("wait \"THIRD UMPIRE\" 10");
        auto& said = CommentaryManager::nextReplayCommentaryType;
        said = CGameSoundManager_CommentaryType::four;
        EXPECT_FALSE(S::ReplayMode);
        ASSERT_TRUE(WaitUntil([] { return S::ReplayMode; }, 5));
        AdvanceTime(isSkipped ? 1 : 2);
        EXPECT_EQ(said, CGameSoundManager_CommentaryType::four) << "it is known too early";
        if (isSkipped) Game->OnSkipButtonClick();
        CarryOutSteps("wait \"RUN OUT\" 30");
        EXPECT_EQ(said, CGameSoundManager_CommentaryType::runout);
        if (!isSkipped) CarryOutSteps("wait \"FREE HIT\" 5");
        EXPECT_TRUE(S::ReplayMode) << "and then the match goes on";
        ASSERT_TRUE(WaitUntil([] { return !S::ReplayMode; }, 5));
        if (!isSkipped) PlayUntil([] { return static_cast<bool>(Shown(Page::BATTING_CONTROL_PAGE)); });
    }
}

TEST_F(WholeMatch, WhoIsCaughtOnTheRopeHasNotHitASix) {
    SetUpQuickMatch();
    Game->TossPlayerSelectedBowlingCallback();
    PlayUntil([] { return static_cast<bool>(Shown(Page::BOWLING_CONTROL_PAGE)); });
    const auto fielding = CGameModuleHandler::Instance()->FieldingModuleHandler();
    for (const bool isOut : {true, false}) {
        fielding->ChangeStateTo(CFieldingState_StateEvents::FielderFieldingState);
        fielding->SetFieldingAIData(std::make_shared<QB::CFieldingAIData>());
        S::m_bBallHit = true;
        S::WicketType = isOut ? CGameSettings_EWicketType::CATCH : CGameSettings_EWicketType::NOT_OUT;
        CommentaryManager::lastplayed = {};
        fielding->ScoreBoundary(true, 1); // the fielder has caught the ball, but it is beyond the rope
        EXPECT_EQ(!CommentaryManager::lastplayed, isOut);
    }
}

TEST_F(WholeMatch, AFiftyIsAnnounced) {
    SetUpQuickMatch();
    Game->TossPlayerSelectedBattingCallback();
    PlayUntil([] { return static_cast<bool>(Shown(Page::BATTING_CONTROL_PAGE)); });
    const auto side = Score->BattingSide();
    side->GetPlayerByID(side->m_CurrentStrikerId)->m_RunsScored = 48;
    S::m_EBallType = S::EBallType::NORMAL_BALL;
    S::m_bBallHit = S::m_bBoundaryHit = true;
    S::m_EMajorShot = S::EMajorShot::FourHit;
    S::ScoreScored = 4;
    CGameModuleHandler::Instance()->SetGameReadyForReset(false);
    CarryOutSteps("wait \"FOUR\"\nwait \"FIFTY\"");
}

TEST_F(WholeMatch, NobodyIsPromisedAFreeHitAfterTheLastWicket) {
    SetUpQuickMatch();
    Game->TossPlayerSelectedBattingCallback();
    PlayUntil([] { return static_cast<bool>(Shown(Page::BATTING_CONTROL_PAGE)); });
    const auto hub = CGameModuleHandler::Instance();
    Score->BattingSide()->m_TotalWickets = 9;
    S::m_EBallType = S::EBallType::NO_BALL;
    S::WicketType = S::TempWicketType = CGameSettings_EWicketType::RUNOUT;
    hub->GetNonStriker()->m_IsBatsmanOut = true;
    hub->SetGameReadyForReset(false);
    PlayUntil([] {
        const auto banner = Shown(Page::INGAME_EVENT_POPUPS_PAGE).As<CNewIngameEventPopups>();
        EXPECT_FALSE(banner && banner->m_CurrentPopUp == CNewIngameEventPopups_eInGamePopUp::FreeHit);
        return S::ECurrentInning == S::EMatchInnings::SecondInning;
    });
}

TEST_F(WholeMatch, OnlyLimitedOversHaveFreeHits) {
    for (const auto mode : {CGameFSM::EGameMode::QuickMatch, CGameFSM::EGameMode::TestMatch}) {
        const bool isLimited = mode == CGameFSM::EGameMode::QuickMatch;
        SetUpQuickMatch();
        Game->TossPlayerSelectedBattingCallback();
        PlayUntil([] { return static_cast<bool>(Shown(Page::BATTING_CONTROL_PAGE)); });
        Game->CurrentGameMode = mode;
        S::m_EBallType = S::EBallType::NO_BALL;
        CGameModuleHandler::Instance()->SetGameReadyForReset(false);
        bool isPromised = false;
        PlayUntil([&] {
            const auto banner = Shown(Page::INGAME_EVENT_POPUPS_PAGE).As<CNewIngameEventPopups>();
            isPromised = isPromised || (banner && banner->m_CurrentPopUp == CNewIngameEventPopups_eInGamePopUp::FreeHit);
            return Score->BattingSide()->m_TotalExtras == 1 && IsBallDue();
        });
        EXPECT_EQ(isPromised, isLimited);
        EXPECT_EQ(S::m_bIsFreeHit, isLimited);
        Game->CurrentGameMode = CGameFSM::EGameMode::QuickMatch;
        Game->SetupMatchExit();
        PlayUntil([] { return static_cast<bool>(Shown(Page::MAIN_MENU_PAGE)); });
        AdvanceTime(1);
    }
}

// The umpire signals only that the batsman is not out or that another free hit follows. So the commentator has to call the runs.
TEST_F(WholeMatch, TheCommentatorTellsWhatAFreeHitBrings) {
    using Wicket = CGameSettings_EWicketType;
    const struct {
        S::EBallType Ball;
        int16_t Runs;
        Wicket DismissalPreventedByFreeHit;
        std::string ExpectedCommentaryClipName;
    } cases[] = {{S::EBallType::NORMAL_BALL, 1, Wicket::CATCH, "onerun"},
                 {S::EBallType::WIDE_BALL, 0, Wicket::NOT_OUT, "wideball"},
                 {S::EBallType::WIDE_BALL, 1, Wicket::NOT_OUT, "byerun"}};
    SetUpQuickMatch();
    Game->TossPlayerSelectedBattingCallback();
    for (const auto& [ball, runs, savedFrom, words] : cases) {
        PlayUntil([] { return static_cast<bool>(Shown(Page::BATTING_CONTROL_PAGE)); });
        S::m_bIsFreeHit = true;
        S::m_EBallType = ball;
        S::m_bBallHit = savedFrom != Wicket::NOT_OUT;
        S::ScoreScored = runs;
        S::TempWicketType = savedFrom;
        const size_t before = Score->m_BallDataVO->size();
        CommentaryManager::lastplayed = {};
        CGameModuleHandler::Instance()->SetGameReadyForReset(false);
        bool isTold = false;
        PlayUntil([&] {
            const auto line = CommentaryManager::lastplayed;
            isTold = isTold || (line && line->Object().Name.find("_" + words + "_") != std::string::npos);
            return Score->m_BallDataVO->size() > before;
        });
        EXPECT_TRUE(isTold) << words;
    }
}

TEST_F(WholeMatch, AWideCompletesAPartnership) {
    SetUpQuickMatch();
    Game->TossPlayerSelectedBattingCallback();
    PlayUntil([] { return static_cast<bool>(Shown(Page::BATTING_CONTROL_PAGE)); });
    const auto side = Score->BattingSide();
    const auto pair = std::make_shared<CPartnership>(side->m_CurrentStrikerId, side->m_CurrentNonStrikerId);
    pair->SetpartnershipRun(49, 30);
    Score->m_lstOfPartnership->assign({pair});
    S::m_EBallType = S::EBallType::WIDE_BALL;
    CGameModuleHandler::Instance()->SetGameReadyForReset(false);
    CarryOutSteps("wait \"WIDE\"\nwait \"FIFTY TOGETHER\"");
}

TEST_F(WholeMatch, WhoSkipsTheUmpireStillHearsWhatHeDecided) {
    SetUpQuickMatch();
    Game->TossPlayerSelectedBattingCallback();
    PlayUntil([] { return static_cast<bool>(Shown(Page::BATTING_CONTROL_PAGE)); });
    const auto hub = CGameModuleHandler::Instance();
    S::m_EBallType = S::EBallType::NORMAL_BALL;
    S::WicketType = CGameSettings_EWicketType::STUMPING;
    hub->GetStriker()->m_IsBatsmanOut = true;
    hub->SetGameReadyForReset(false);
    AdvanceTime(0.8f);
    Game->OnSkipButtonClick();
    AdvanceTime(0.3f);
    CarryOutSteps("expect \"OUT\"");
    ASSERT_TRUE(WaitUntil([] { return S::ReplayMode; }, 10));
    EXPECT_EQ(Score->GetTotalWickets(), 1);
}

TEST_F(WholeMatch, APauseThatComesWithTheNextBallDoesNotFreezeIt) {
    SetUpQuickMatch();
    Game->TossPlayerSelectedBattingCallback();
    PlayUntil([this] {
        return Score->m_OpponentMatchData->m_BallsBowled == 1 && IsInPhase(CInGameState_StateEvents::BattingControlState);
    });
    Shown(Page::PAUSE_BUTTON_PAGE).As<CNewPauseButtonPage>()->OnPauseButtonClicked();
    ASSERT_TRUE(IsInPhase(CInGameState_StateEvents::PauseState) && AreSoundsMuted());
    CGameModuleHandler::Instance()->ResetGamePlayBall(); // the reset was due in the same frame as the pause
    EXPECT_FALSE(Shown(Page::PAUSE_PAGE) || AreSoundsMuted());
    PlayUntil([this] { return Score->m_OpponentMatchData->m_BallsBowled == 2; });
}

TEST_F(WholeMatch, ABallMayEndInTheMomentOfThePause) {
    SetUpQuickMatch();
    Game->TossPlayerSelectedBattingCallback();
    PlayUntil([] { return CBallFSM::Instance()->IsInState(CBallState_StateEvents::BowlingProjectile); });
    Shown(Page::PAUSE_BUTTON_PAGE).As<CNewPauseButtonPage>()->OnPauseButtonClicked();
    CGameModuleHandler::Instance()->SetGameReadyForReset(false); // the end of the ball was due in the same frame as the pause
    CarryOutSteps("pause 0.3\ntap \"RESUME\"\npause 0.3");
    EXPECT_FALSE(Shown(Page::PAUSE_PAGE));
    EXPECT_TRUE(IsInPhase(CInGameState_StateEvents::BeforeResetForNextBall));
    PlayUntil([this] { return Score->m_OpponentMatchData->m_BallsBowled == 1 && IsBallDue(); });
}

TEST_F(WholeMatch, TheCommentatorGoesOnAfterAPause) {
    SetUpQuickMatch();
    Game->TossPlayerSelectedBattingCallback();
    PlayUntil([] { return static_cast<bool>(Shown(Page::BATTING_CONTROL_PAGE)); });
    S::WicketType = CGameSettings_EWicketType::BOWLED;
    CGameModuleHandler::Instance()->GetStriker()->m_IsBatsmanOut = true;
    CGameModuleHandler::Instance()->SetGameReadyForReset(false);
    AdvanceTime(0.5f);
    const auto line = CommentaryManager::lastplayed;
    const auto voice = Commentary::Manager()->GetAudioSource();
    ASSERT_TRUE(voice->IsPlaying());
    GameplayManager::Instance()->OnPauseButtonClicked(); // as if the user had switched to another program
    CarryOutSteps("wait \"RESUME\"\npause 0.3\ntap \"RESUME\"\npause 0.2");
    EXPECT_EQ(CommentaryManager::lastplayed, line) << "he tells the wicket once more";
    EXPECT_TRUE(voice->IsPlaying() && voice->Position() > 0.5f);
    GameplayManager::Instance()->OnPauseButtonClicked();
    S::SetCanPlayCommentary(false);
    CarryOutSteps("wait \"RESUME\"\npause 0.3\ntap \"RESUME\"\npause 0.2");
    EXPECT_FALSE(voice->IsPlaying());
}

TEST_F(WholeMatch, NothingCanBeBowledBehindABallThatIsAway) {
    SetUpQuickMatch();
    Game->TossPlayerSelectedBowlingCallback();
    const auto isIn = [](CBowlingState_EStateEvents state) {
        const auto bowler = CBowlingFSM::Instance() ? CBowlingFSM::Instance()->m_currentState : Ref<CBowlingState>();
        return bowler && bowler->m_stateEvent == state && IsInPhase(CInGameState_StateEvents::BowlingControlState);
    };
    PlayUntil([&] { return isIn(CBowlingState_EStateEvents::BowlerReturnAfterBowling); });
    CarryOutSteps("tap Pause\nwait \"SCORECARD\"\ntap \"SCORECARD\"\npause 0.5\ntap Card/Back\nwait \"RESUME\"\ntap \"RESUME\"");
    EXPECT_FALSE(Shown(Page::BOWLING_CONTROL_PAGE));
    const int bowled = Score->m_UserMatchData->m_BallsBowled;
    PlayUntil([&] { return isIn(CBowlingState_EStateEvents::BowlingIdleState) && Shown(Page::BOWLING_CONTROL_PAGE); });
    EXPECT_LE(Score->m_UserMatchData->m_BallsBowled, bowled + 1);
}

TEST_F(WholeMatch, ABallIsBowledOnceHoweverOftenItIsPaused) {
    SetUpQuickMatch();
    Game->TossPlayerSelectedBattingCallback();
    PlayUntil([] { return static_cast<bool>(Shown(Page::BATTING_CONTROL_PAGE)); });
    const auto runUp = [] { return CBowlingFSM::Instance()->m_currentState.As<CBowlerBowlingState>(); };
    const auto controls = Shown(Page::BATTING_CONTROL_PAGE).As<CNewBattingControlPage>();
    const std::string pause = "tap Pause\nwait \"RESUME\"\npause 0.3\ntap \"RESUME\"", touch = "\ntap Swipes";
    EXPECT_TRUE(WaitUntil([&] { return controls->m_UserClickOnArrow; }));
    CarryOutSteps(pause + touch);
    CarryOutSteps(pause);
    EXPECT_TRUE(WaitUntil([&] { return runUp() && !runUp()->IsRunUpWaitingForBatsman(); }));
    CarryOutSteps("tap Swipes"); // the user puts a thumb on the controls
    CarryOutSteps(pause + touch);
    int starts = 0;
    for (bool wasWaiting = false; !CBallFSM::Instance()->IsInState(CBallState_StateEvents::BowlingProjectile) && starts < 2;
         AdvanceFrames(1))
        starts += runUp() && runUp()->IsRunUpWaitingForBatsman() && !std::exchange(wasWaiting, true);
    CarryOutSteps("tap \"LOFT\"");
    EXPECT_TRUE(S::loftOn);
    AdvanceTime(2.5f);
    EXPECT_EQ(starts, 0) << "he had begun to run";
    EXPECT_FALSE(runUp() && runUp()->IsRunUpWaitingForBatsman());
}

TEST_F(WholeMatch, APauseBringsNoSecondStroke) {
    SetUpQuickMatch();
    S::BattingControlType = BattingControlType::Touch;
    Game->TossPlayerSelectedBattingCallback();
    PlayUntil([] { return CBallFSM::Instance()->IsInState(CBallState_StateEvents::BowlingProjectile); });
    CarryOutSteps("swipe Swipes 0 -200");
    const Vec3 played = S::m_vecShotDirection;
    ASSERT_NE(played, Vec3(0));
    GameplayManager::Instance()->OnPauseButtonClicked();
    CarryOutSteps("wait \"RESUME\"\ntap \"RESUME\"");
    ASSERT_TRUE(CBallFSM::Instance()->IsInState(CBallState_StateEvents::BowlingProjectile));
    CarryOutSteps("swipe Swipes 200 0");
    EXPECT_EQ(S::m_vecShotDirection, played);
    const auto isStruck = [] { return Shown(Page::BATTING_CONTROL_PAGE).As<CNewBattingControlPage>()->swipeDone; };
    EXPECT_TRUE(isStruck());
    // Another pause begins in the same frame as the next ball.
    PlayUntil([] { return IsInPhase(CInGameState_StateEvents::BeforeResetForNextBall) && Shown(Page::PAUSE_BUTTON_PAGE); });
    GameplayManager::Instance()->OnPauseButtonClicked();
    ASSERT_TRUE(Game->PauseGame);
    CGameModuleHandler::Instance()->ResetGamePlayBall();
    PlayUntil(IsBallDue);
    EXPECT_FALSE(isStruck()) << "the next ball is a new one";
}

// After a pause the ball is bowled again, because the user has lost sight of it. It must reach the batsman at normal speed: slow
// balls are easier to hit, and pauses within each ball would be an advantage.
TEST_F(WholeMatch, AfterAPauseTheWholeBallComesAgain) {
    SetUpQuickMatch();
    S::SetShouldAssistGame(false);
    Game->TossPlayerSelectedBattingCallback();
    const auto& green = CHitRegionInUse::Instance().m_RegionPerfect;
    const auto depth = [] { return CGameModuleHandler::Instance()->BallModuleHandler()->Ball()->Object().Position().z; };
    const auto isComing = [] {
        return !S::ReplayMode && CBallFSM::Instance()->IsInState(CBallState_StateEvents::BowlingProjectile);
    };
    const auto bowlersPlace = [] {
        return CGameModuleHandler::Instance()->BowlingModuleHandler()->Bowler()->Object().Position();
    };
    enum PauseMoment { Early, EarlyAndAgain, AfterStroke, Late };
    for (const PauseMoment when : {Early, EarlyAndAgain, AfterStroke, Late}) {
        SCOPED_TRACE(when);
        PlayUntil(isComing);
        const Vec3 release = bowlersPlace();
        const float hand = depth(), from = when == Late ? green.m_ZMax : green.m_ZMin - 3;
        const auto pause = [&] {
            while (depth() < from) AdvanceFrames(1);
            const float before = depth();
            GameplayManager::Instance()->OnPauseButtonClicked();
            CarryOutSteps("wait \"RESUME\"\npause 0.3\ntap \"RESUME\"");
            return before;
        };
        if (when == AfterStroke) {
            while (depth() < from) AdvanceFrames(1);
            Shown(Page::BATTING_CONTROL_PAGE).As<CNewBattingControlPage>()->OnStrokeButtonClicked();
        }
        if (when == EarlyAndAgain) pause();
        const float before = pause();
        if (when == AfterStroke || when == Late) {
            EXPECT_GE(depth(), before);
        } else {
            EXPECT_LT(depth(), hand + 1);
            EXPECT_LT(glm::distance(bowlersPlace(), release), 0.2f) << "the ball hangs over his head";
            const double then = Time::RealNow();
            while (depth() < green.m_ZMin) AdvanceFrames(1);
            EXPECT_GT(Time::RealNow() - then, 0.9);
            EXPECT_FLOAT_EQ(Time::Delta(), Time::RealDelta());
        }
        PlayUntil([&] { return !isComing(); });
    }
}

TEST_F(WholeMatch, WaitsForWhoLooksElsewhere) {
    SetUpQuickMatch();
    Game->TossPlayerSelectedBattingCallback();
    PlayUntil([] { return CBallFSM::Instance()->IsInState(CBallState_StateEvents::BowlingProjectile); });
    Engine::NotifyAppFocused(false);
    AdvanceFrames(2);
    ASSERT_TRUE(Game->PauseGame && Shown(Page::PAUSE_PAGE));
    EXPECT_TRUE(AreSoundsMuted());
    Engine::NotifyAppFocused(true);
    CarryOutSteps("wait \"RESUME\"\npause 0.3\ntap \"RESUME\"");
    EXPECT_FALSE(AreSoundsMuted());
    const double then = Time::Now();
    AdvanceTime(0.5f); // the game runs slowly at first, so that the user's thumb can return to the controls
    EXPECT_LT(Time::Now() - then, 0.2);
    EXPECT_TRUE(CBallFSM::Instance()->IsInState(CBallState_StateEvents::BowlingProjectile));
    PlayUntil([] { return IsInPhase(CInGameState_StateEvents::BeforeResetForNextBall); });
    Engine::NotifyAppFocused(false);
    AdvanceFrames(2);
    EXPECT_FALSE(Game->PauseGame) << "he is told what it was";
    EXPECT_TRUE(WaitUntil([this] { return Game->PauseGame; }, 30));
    EXPECT_LE(Score->m_OpponentMatchData->m_BallsBowled, 1);
}

TEST_F(WholeMatch, APauseKeepsTheLoftForASwipe) {
    S::BattingControlType = BattingControlType::Touch;
    SetUpQuickMatch();
    Game->TossPlayerSelectedBattingCallback();
    const auto page = [] { return Shown(Page::BATTING_CONTROL_PAGE).As<CNewBattingControlPage>(); };
    PlayUntil([&] { return page() && page()->m_NormalLoftImage->IsActive(); });
    page()->OnLoftButtonClicked();
    for (const bool isRunningUp : {false, true}) { // before the bowler runs up, and while he does
        if (isRunningUp)
            PlayUntil([] { return CBowlingFSM::Instance()->IsInState(CBowlingState_EStateEvents::BowlingRunupState); });
        CarryOutSteps("tap Pause\nwait \"RESUME\"\npause 0.3\ntap \"RESUME\"\npause 0.2");
        EXPECT_TRUE(S::loftOn) << isRunningUp;
    }
    EXPECT_TRUE(page()->m_PressLoftImage->IsActive());
    PlayUntil([] { return IsInPhase(CInGameState_StateEvents::BeforeResetForNextBall); });
    PlayUntil([&] { return page() && page()->m_NormalLoftImage->IsActive(); });
    EXPECT_FALSE(S::loftOn) << "the next ball";
}

TEST_F(WholeMatch, ABallThatTheComputerLeavesIsLeftInTheReplayToo) {
    if (!CDebugSettings::Instance) SceneObject::Create("Switches")->Add<CDebugSettings>();
    CDebugSettings::Instance->m_WeakAI = true; // leaves every ball
    SetUpQuickMatch();
    Game->TossPlayerSelectedBowlingCallback();
    bool isReplayed = false;
    PlayUntil([&] {
        const auto does = CGameModuleHandler::Instance()->GetStrikerFSMCurrentState();
        EXPECT_NE(does, CBatsmanState_StateEvents::ShotHit) << S::ReplayMode;
        isReplayed |= S::ReplayMode && does == CBatsmanState_StateEvents::LeaveTheBall;
        return Score->GetTotalWickets() == 2 || HasFailure();
    });
    EXPECT_TRUE(isReplayed);
}

TEST_F(WholeMatch, ABallThatTheUserLeavesIsLeftInTheReplayToo) {
    SetUpQuickMatch();
    Game->TossPlayerSelectedBattingCallback();
    PlayUntil([this] { return Score->GetTotalBalls() == 1 && IsBallDue(); }); // the user plays a stroke at the first ball only
    bool isReplayed = false;
    PlayUntil([&] {
        HasPlayedStroke = true;
        const auto does = CGameModuleHandler::Instance()->GetStrikerFSMCurrentState();
        EXPECT_NE(does, CBatsmanState_StateEvents::ShotHit) << S::ReplayMode;
        isReplayed |= S::ReplayMode && CBallFSM::Instance()->IsInState(CBallState_StateEvents::BowlingProjectile);
        return Score->GetTotalWickets() == 2 || S::ECurrentInning == S::EMatchInnings::SecondInning || HasFailure();
    });
    EXPECT_TRUE(isReplayed);
}

TEST_F(WholeMatch, LeadsFromTheTossToTheMenuAgainAndAgain) {
    SetUpQuickMatch();
    Game->TossPlayerSelectedBattingCallback();
    PlayToTheEnd();
    SetUpQuickMatch();
    Game->TossPlayerSelectedBowlingCallback();
    PlayToTheEnd();
}

TEST_F(WholeMatch, PaysAWinBeforeItIsCollected) {
    SetUpQuickMatch();
    Game->TossPlayerSelectedBattingCallback();
    PlayUntilAIChase();
    Score->m_UserMatchData->m_TotalScore = 200;
    const int coins = S::GetUserCurrency();
    PlayUntil([] { return static_cast<bool>(Shown(Page::RESULT_PAGE)); });
    EXPECT_TRUE(WaitUntil([&] { return S::GetUserCurrency() > coins; }, 2));
    EXPECT_TRUE(WaitUntil([] { return !SerializedSave::FileExist(S::GetMatchFileName()); }, 2)) << "it could be won again";
    const int paid = S::GetUserCurrency();
    CarryOutSteps("wait \"COLLECT\"\ntap \"COLLECT\"\nwait \"NEXT\"");
    EXPECT_EQ(S::GetUserCurrency(), paid);
}

TEST_F(WholeMatch, AWinBringsMoreThanADefeat) {
    SetUpQuickMatch();
    for (const int overs : {2, 5, 10, 20, 50})
        EXPECT_NE(CNewWinLosePage::GetRemoteWinRewardItemForQuickMatch(overs),
                  CNewWinLosePage::GetRemoteLooseRewardItemForQuickMatch(overs));
    S::IsPlayerBatting = true;
    S::ECurrentInning = S::EMatchInnings::SecondInning;
    Score->m_OpponentMatchData->m_TotalScore = 10;
    S::ResetMatchXpToZero();
    for (const auto& [runs, xp] : {std::pair(9, 0), {11, 50}}) {
        Score->m_UserMatchData->m_TotalScore = static_cast<int16_t>(runs);
        const int before = S::GetPlayerXp();
        S::IsMatchCompleted = false;
        for (int i = 0; i < 2; ++i) Score->SetMatchResult(); // as in a match of the day
        EXPECT_EQ(S::GetPlayerXp() - before, xp) << runs;
    }
}

TEST_F(WholeMatch, GoesOnWithASuperOverAfterATie) {
    SetUpQuickMatch();
    S::MaxBallToLoopAGame = 12;
    Game->TossPlayerSelectedBattingCallback();
    PlayUntil([] { return S::ECurrentInning == S::EMatchInnings::SecondInning && S::bMatchEnded; });
    Score->m_UserMatchData->m_TotalScore = Score->m_OpponentMatchData->m_TotalScore;
    EXPECT_EQ(S::m_MaxWickets, 10);
    PlayUntil([] { return static_cast<bool>(Shown(Page::RESULT_PAGE)); });
    CarryOutSteps("wait \"NEXT\"\ntap \"NEXT\"\nwait \"MATCH TIED\"\ntap \"YES\"");
    PlayUntil([] { return static_cast<bool>(Shown(Page::BATTING_CONTROL_PAGE)); });
    EXPECT_EQ(Score->GetTotalScore() + Score->GetTotalBalls(), 0);
    PlayUntil([this] { return Score->GetTotalBalls() == 2; });
    EXPECT_EQ(S::m_MaxWickets, 2);
    PlayUntilAIChase();
    Score->m_UserMatchData->m_TotalScore = 100; // the AI cannot reach this total, so no further super over follows
    PlayUntil([] { return static_cast<bool>(Shown(Page::RESULT_PAGE)); });
    EXPECT_NE(Score->MatchResultDescription.find("The match was a tie: "), std::string::npos) << Score->MatchResultDescription;
    PlayToTheEnd();
}

TEST_F(WholeMatch, KeepsTheFieldThatThePlayerSets) {
    SetUpQuickMatch();
    Game->TossPlayerSelectedBowlingCallback();
    PlayUntil([] { return static_cast<bool>(Shown(Page::BOWLING_CONTROL_PAGE)); });
    const auto controls = Shown(Page::BOWLING_CONTROL_PAGE).As<CNewBowlingControlPage>();
    EXPECT_TRUE(WaitUntil([] { return static_cast<bool>(Shown(Page::INGAME_EVENT_POPUPS_PAGE)); }, 2)) << "POWER PLAY";
    controls->ToggleCustomFielding();
    const auto editor = controls->GetCustomFieldingPage();
    ASSERT_TRUE(editor->Object().IsActive());
    EXPECT_FALSE(Shown(Page::INGAME_EVENT_POPUPS_PAGE)) << "hides the first fielders";
    GameplayManager::Instance()->OnPauseButtonClicked(); // as if the user had switched to another program
    CarryOutSteps("wait \"RESUME\"\ntap \"RESUME\"\npause 0.5");
    EXPECT_FALSE(Shown(Page::PAUSE_BUTTON_PAGE) || Shown(Page::INGAME_SCORE_HUD_PAGE)) << "lies over the field that is being set";
    const auto dot = editor->m_SpawnedFieldersFromPreset.at(0);
    const auto fielder = dot->m_FielderObj;
    dot->m_Button->Click();
    ASSERT_FALSE(editor->m_AvailableFielderSlotsForSwapping.empty());
    EXPECT_EQ(editor->projectionUI->m_MiniPitchGround->Object().Children().size(),
              editor->m_SpawnedFieldersFromPreset.size() + editor->m_AvailableFielderSlotsForSwapping.size())
        << "the quarters show everybody, and what is free";
    const auto slot = editor->m_AvailableFielderSlotsForSwapping.back();
    const auto place = slot->m_FieldingPositionName;
    ASSERT_NE(fielder->m_PositionName, place);
    slot->m_Button->Click();
    EXPECT_EQ(fielder->m_PositionName, place);
    editor->OnClickContinue();
    PlayUntil([this] { return Score->m_UserMatchData->m_BallsBowled == 1 && Shown(Page::BOWLING_CONTROL_PAGE); });
    EXPECT_EQ(fielder->m_PositionName, place) << "for the next ball too";
    EXPECT_TRUE(Shown(Page::PAUSE_BUTTON_PAGE) && Shown(Page::INGAME_SCORE_HUD_PAGE));
    CarryOutSteps(
        "tap Pause\nwait \"QUIT MATCH\"\npause 0.3\ntap \"QUIT MATCH\"\nwait \"STAY\"\npause 0.3\ntap \"QUIT\"\nwait \"QUICK "
        "MATCH\"\npause 1\ntap \"QUICK MATCH\"\nwait \"GO ON\"\npause 0.5\ntap \"GO ON\"");
    PlayUntil(IsBallDue);
    EXPECT_TRUE(std::ranges::count(CGameModuleHandler::Instance()->FieldingModuleHandler()->ListOfFielder(), place,
                                   [](const auto& man) { return man->m_PositionName; }))
        << "and after a break";
}

TEST_F(WholeMatch, GoesOnAfterTheFieldersAskForAReview) {
    SetUpQuickMatch();
    Game->TossPlayerSelectedBowlingCallback();
    PlayUntil(IsBallDue);
    const auto hub = CGameModuleHandler::Instance();
    hub->CallThirdUmpireFor(CGameSettings_EWicketType::RUNOUT, false, hub->GetNonStriker());
    S::m_EBallType = S::EBallType::NO_BALL; // it has no replay, so this run-out must not be taken for that of a later ball
    hub->SetGameReadyForReset(false);
    CheckReviewOfLastBall(Page::BOWLING_CONTROL_PAGE, CGameSettings_EWicketType::UMPIRE_NOT_OUT);
    const auto told = std::ranges::find(LoggedAnalyticsEvents, "c_drs", &std::pair<std::string, Texts>::first);
    ASSERT_NE(told, LoggedAnalyticsEvents.end());
    for (const auto& [name, value] : told->second)
        if (name != "match_id") EXPECT_NE(value, "") << name;
}
TEST_F(WholeMatch, GoesOnAfterTheBatsmenAskForAReview) {
    SetUpQuickMatch();
    Game->TossPlayerSelectedBattingCallback();
    CheckReviewOfLastBall(Page::BATTING_CONTROL_PAGE, CGameSettings_EWicketType::LBW);
}

TEST_F(WholeMatch, ASkippedReviewIsDecidedAndItsBallCountsOnce) {
    SetUpQuickMatch();
    Game->TossPlayerSelectedBattingCallback();
    const auto hub = CGameModuleHandler::Instance();
    const auto count = [this] { return Score->m_OpponentMatchData->m_BallsBowled + Score->m_UserMatchData->m_TotalExtras; };
    for (const float later : {0.0f, 1.0f, 3.0f}) {
        SCOPED_TRACE(later);
        PlayUntil([&] {
            return hub->m_matchdata && hub->m_matchdata->GetLastBallData() && Shown(Page::BATTING_CONTROL_PAGE) &&
                   !HasPlayedStroke;
        });
        const auto ball = hub->m_matchdata->GetLastBallData();
        ball->m_BallType = S::EBallType::NORMAL_BALL;
        ball->m_BoundaryRunType = QB::BOUNDARY_RUN_TYPE::NONE;
        ball->m_Wicket = CGameSettings_EWicketType::LBW;
        Score->m_UserMatchData->BattingReview = 1;
        LoggedAnalyticsEvents.clear();
        hub->InGameModuleHandler()->BeforeResetForNextBallstate()->ShowReplay();
        const int bowled = count();
        PlayUntil([] { return S::ReplayMode && CBallFSM::Instance()->IsInState(CBallState_StateEvents::BowlingProjectile); });
        AdvanceTime(later);
        Game->OnSkipButtonClick();
        PlayUntil([] { return static_cast<bool>(Shown(Page::BATTING_CONTROL_PAGE)); });
        EXPECT_EQ(count(), bowled);
        EXPECT_TRUE(std::ranges::count(LoggedAnalyticsEvents, "c_drs", &std::pair<std::string, Texts>::first))
            << "it was not decided";
    }
}

TEST_F(WholeMatch, ASkippedReplayEndsOnce) {
    SetUpQuickMatch();
    Game->TossPlayerSelectedBattingCallback();
    const auto hub = CGameModuleHandler::Instance();
    PlayUntil([&] {
        return hub->m_matchdata && hub->m_matchdata->GetLastBallData() && Shown(Page::BATTING_CONTROL_PAGE) && !HasPlayedStroke;
    });
    const auto ball = hub->m_matchdata->GetLastBallData();
    ball->m_BallType = S::EBallType::NORMAL_BALL;
    ball->m_BoundaryRunType = QB::BOUNDARY_RUN_TYPE::FOUR;
    ball->BallHitTheBatsman = true;
    hub->InGameModuleHandler()->BeforeResetForNextBallstate()->ShowReplay();
    ASSERT_TRUE(S::ReplayMode);
    int ends = 0;
    hub->OnBallResetDone.Add([&] { ++ends; });
    // The next two calls would end a ball, too: the wicketkeeper has finished a stumping, and the ball has hit the pads.
    hub->WicketKeeperModuleHandler()->m_WicketKeeperInstance->AnimEventOnStumpingCompleted();
    hub->CheckForLBW();
    Game->OnSkipButtonClick();
    AdvanceTime(4);
    EXPECT_EQ(ends, 1);
    EXPECT_TRUE(IsInPhase(CInGameState_StateEvents::BattingControlState));
}

TEST_F(WholeMatch, LetsTheComputerPlayTheRestOfEachInnings) {
    SetUpQuickMatch();
    S::MaxBallToLoopAGame = static_cast<int16_t>(5 * S::m_ballsPerOver);
    Game->TossPlayerSelectedBattingCallback();
    const int coins = S::GetUserCurrency();
    const auto simulate = [this](const std::string& price) {
        CarryOutSteps(OpenSimulation + "tap \"" + price + "\"\nwait \"SKIP\"\ntap \"SKIP\"\nwait \"GO ON\"\ntap \"GO ON\"");
    };
    PlayUntil([this] {
        return Score->m_OpponentMatchData->m_BallsBowled == 1 && Shown(Page::BATTING_CONTROL_PAGE) && !HasPlayedStroke;
    });
    simulate("300");
    PlayUntil([] { return static_cast<bool>(Shown(Page::BOWLING_CONTROL_PAGE)); });
    EXPECT_TRUE(Score->m_OpponentMatchData->m_BallsBowled == 30 || Score->m_UserMatchData->m_TotalWickets == 10);
    // As if the user had paid for the second simulation, and had then closed the game in the middle of it: starting it again must
    // cost nothing.
    Preferences::Set("PaidBalls" + S::GetMatchFileName(), "30 in 2 of " + Score->m_UserMatchData->m_Once);
    const auto mode = std::exchange(Game->CurrentGameMode, CGameFSM::EGameMode::QPLTournament);
    Preferences::Set("PaidBalls" + S::GetMatchFileName(), "30 in 1 of a cup"); // which was simulated meanwhile
    Game->CurrentGameMode = mode;
    simulate("PAID");
    EXPECT_EQ(S::GetUserCurrency(), coins - 300);
    EXPECT_FALSE(Shown(Page::INGAME_EVENT_POPUPS_PAGE)) << "a curtain, and below it the field of a ball that nobody bowled";
    PlayToTheEnd();
}

void WholeMatch::BatInMatchOf(int overs) {
    SetUpQuickMatch();
    S::MaxBallToLoopAGame = static_cast<int16_t>(overs * S::m_ballsPerOver);
    Game->TossPlayerSelectedBattingCallback();
    PlayUntil(IsBallDue);
}
void WholeMatch::PayForSimulationUnheard(const std::string& button) {
    SimulatedBackendFault = [](std::string_view name) -> std::optional<std::string> {
        if (name == "ChangeCurrency") return "ResponseLost";
        return std::nullopt;
    };
    CarryOutSteps(OpenSimulation + "tap " + button +
                  "\nwait \"NOT PAID\"\npause 1\ntap GENERIC_DB/Ok\npause 0.5\ntap Simulate/Panel/Back\npause 0.5\n"
                  "tap \"SIMULATE\"\npause 0.5");
    SimulatedBackendFault = nullptr;
}
// The user has exactly the price. The account takes it before the first ball.
TEST_F(WholeMatch, ASimulationThatWasPaidUnheardStaysPaid) {
    SetUpQuickMatch();
    S::MaxBallToLoopAGame = static_cast<int16_t>(5 * S::m_ballsPerOver);
    S::DeductUserCurrency(S::GetUserCurrency() - 300);
    Game->TossPlayerSelectedBattingCallback();
    PlayUntil(IsBallDue);
    PayForSimulationUnheard("\"300\"");
    CarryOutSteps("tap \"300\"\nwait \"SKIP\"");
    EXPECT_EQ(S::GetUserCurrency(), 0);
}

TEST_F(WholeMatch, ASimulationThatWasPaidUnheardComesBackIfAnotherIsChosen) {
    BatInMatchOf(10);
    const int coins = S::GetUserCurrency();
    SimulatedBackendFault = [](std::string_view name) {
        return std::optional<std::string>(name == "ChangeCurrency" ? "ResponseLost" : "Unavailable");
    };
    CarryOutSteps(OpenSimulation + "tap \"600\"\nwait \"NOT PAID\"\npause 0.5\ntap GENERIC_DB/Ok\npause 0.3");
    SimulatedBackendFault = nullptr;
    CarryOutSteps("tap \"300\"\nwait \"SKIP\"\npause 15");
    EXPECT_EQ(S::GetUserCurrency(), coins - 300);
}

// The connection breaks with the payment, and comes back later.
TEST_F(WholeMatch, ASimulationThatWasPaidUnheardComesBackWithTheConnection) {
    BatInMatchOf(5);
    const int coins = S::GetUserCurrency();
    SimulatedBackendFault = [](std::string_view name) {
        return std::optional<std::string>(name == "ChangeCurrency" ? "ResponseLost" : "Unavailable");
    };
    CarryOutSteps(OpenSimulation + "tap \"300\"\nwait \"NOT PAID\"");
    SimulatedBackendFault = nullptr;
    AdvanceTime(25);
    EXPECT_EQ(S::GetUserCurrency(), coins);
}

// The connection is back at once, but the user has read that he has not paid, and plays on himself.
TEST_F(WholeMatch, ASimulationThatWasPaidUnheardAndNeverUsedComesBack) {
    BatInMatchOf(5);
    const int coins = S::GetUserCurrency();
    PayForSimulationUnheard("\"300\"");
    AdvanceTime(10);
    EXPECT_EQ(S::GetUserCurrency(), coins);
}

TEST_F(WholeMatch, ASimulationThatWasPaidUnheardComesBackWhenTheNextInningsIsSimulated) {
    BatInMatchOf(5);
    const int coins = S::GetUserCurrency();
    PayForSimulationUnheard("\"300\"");
    CarryOutSteps("tap Simulate/Panel/Back\npause 0.5\ntap \"RESUME\"");
    PlayUntil([] { return S::ECurrentInning == S::EMatchInnings::SecondInning && IsBallDue(); });
    CarryOutSteps(OpenSimulation + "tap \"300\"\nwait \"SKIP\"\npause 5");
    EXPECT_EQ(S::GetUserCurrency(), coins - 300);
}

TEST_F(WholeMatch, FiveOversAndAnInningsThatWerePaidUnheardBothComeBack) {
    BatInMatchOf(10);
    const int coins = S::GetUserCurrency();
    const std::string back = "tap Simulate/Panel/Back\npause 0.5\ntap \"RESUME\"\npause 0.5";
    PayForSimulationUnheard("Overs/Pay");
    CarryOutSteps(back);
    PayForSimulationUnheard("Innings/Pay");
    CarryOutSteps(back);
    EndInningsByRunOut();
    PlayUntil([] { return S::ECurrentInning == S::EMatchInnings::SecondInning && IsBallDue(); });
    CarryOutSteps(OpenSimulation + "tap \"600\"\nwait \"SKIP\"\npause 5");
    EXPECT_EQ(S::GetUserCurrency(), coins - 600);
}

// On a breaking line the user tries the whole innings, then five overs, and then the innings again.
TEST_F(WholeMatch, AnInningsThatWasPaidInTwoPartsIsNotPaidOnceMore) {
    BatInMatchOf(10);
    const int coins = S::GetUserCurrency();
    const auto tryToPay = [this](const std::string& steps, const std::string& button, const char* others) {
        SimulatedBackendFault = [others](std::string_view name) -> std::optional<std::string> {
            return name == "ChangeCurrency" ? "ResponseLost" : others ? std::optional<std::string>(others) : std::nullopt;
        };
        CarryOutSteps(steps + "tap " + button + "\nwait \"NOT PAID\"\npause 0.3\ntap GENERIC_DB/Ok\npause 0.5");
    };
    tryToPay(OpenSimulation, "Innings/Pay", "Unavailable");
    tryToPay("", "Overs/Pay", nullptr);
    SimulatedBackendFault = nullptr;
    CarryOutSteps("tap Innings/Pay\nwait \"SKIP\"\npause 20");
    EXPECT_EQ(S::GetUserCurrency(), coins - 600);
}

TEST_F(WholeMatch, AnotherMatchKnowsNothingOfSimulatedOvers) {
    BatInMatchOf(10);
    const int coins = S::GetUserCurrency();
    CarryOutSteps(OpenSimulation + "tap \"300\"\nwait \"SKIP\"");
    ASSERT_TRUE(WaitUntil([this] { return Score->BowlingSide()->m_BallsSimulated > 0; }, 5));
    BatInMatchOf(10); // he has left the match, and given it up
    CarryOutSteps(OpenSimulation + "expect Overs/Pay \"300\"");
    AdvanceTime(10);
    EXPECT_EQ(S::GetUserCurrency(), coins - 300);
}

// He has closed the game during five overs, and then not heard that he has paid for the rest of the innings.
TEST_F(WholeMatch, OnlyTheRestOfFiveOversIsSimulatedAfterABreak) {
    BatInMatchOf(5);
    const int coins = S::GetUserCurrency();
    Preferences::Set("PaidBalls" + S::GetMatchFileName(), "8 in 1 of " + Score->m_UserMatchData->m_Once);
    PayForSimulationUnheard("Innings/Pay");
    CarryOutSteps("tap \"PAID\"\nwait \"SKIP\"\ntap \"SKIP\"\nwait \"GO ON\"\ntap \"GO ON\"");
    EXPECT_EQ(Score->BowlingSide()->m_BallsBowled, 8);
    PlayUntil(IsBallDue);
    CarryOutSteps(OpenSimulation + "expect Innings/Pay \"300\"");
    EXPECT_TRUE(WaitUntil([&] { return S::GetUserCurrency() == coins; }, 10));
}

// Only the device knows what is paid. On a full disk the overs would be lost when the game is closed.
TEST_F(WholeMatch, AFullDiskSellsNoSimulation) {
    BatInMatchOf(5);
    const int coins = S::GetUserCurrency();
    std::filesystem::create_directory(Folder + "/preferences.json.new"); // prevents the preferences from being written
    CarryOutSteps(OpenSimulation + "tap \"300\"\nwait \"NOT PAID\"");
    EXPECT_EQ(S::GetUserCurrency(), coins);
}

static void ResumeOlderMatch(const Texts& facts) { // what was saved with the match
    CMatchData saved;
    saved.m_Facts = facts;
    CAutoPlayPage::TakeOverOlderPayment(saved);
}
// An older version kept one payment for all matches. Whoever updates the game in the middle of his five overs has paid for them.
TEST_F(WholeMatch, FiveOversThatWerePaidInAnOlderGameStayPaid) {
    SetUpQuickMatch();
    S::MaxBallToLoopAGame = static_cast<int16_t>(10 * S::m_ballsPerOver);
    Game->TossPlayerSelectedBattingCallback();
    PlayUntil([this] {
        return Score->GetTotalBalls() == 1 && IsBallDue() && IsInPhase(CInGameState_StateEvents::BattingControlState);
    });
    Preferences::Set("PaidSimulation", "older");
    ResumeOlderMatch({{"PaidOvers", "\"older\""}});
    const auto bowling = Score->BowlingSide();
    bowling->GetPlayerByID(bowling->m_CurrentBowlerId)->m_BallsBowled = 18; // this is his last over
    const int coins = S::GetUserCurrency();
    CarryOutSteps(OpenSimulation + "tap \"PAID\"\nwait \"SKIP\"\ntap \"SKIP\"\nwait \"GO ON\"");
    Score->m_BallDataVO->back()->m_RunsScored = 1; // as if a single had ended the simulation, in mid-over
    const int striker = Score->BattingSide()->m_CurrentStrikerId;
    CarryOutSteps("tap \"GO ON\"");
    PlayUntil(IsBallDue);
    const auto hub = CGameModuleHandler::Instance();
    EXPECT_EQ(hub->GetStriker()->QBPlayer()->m_iID, striker) << "they have changed ends already";
    EXPECT_EQ(hub->BowlingModuleHandler()->Bowler()->PlayerId(), bowling->m_CurrentBowlerId) << "another man bowls";
    EXPECT_EQ(S::GetUserCurrency(), coins);
    EXPECT_FALSE(Preferences::Has("PaidSimulation")) << "the next five overs would be free, too";
}

// In the account, the version before kept only the last payment of all matches.
TEST_F(WholeMatch, ASimulationThatAnOlderGameFindsPaidInTheAccountStaysPaid) {
    BatInMatchOf(5);
    Preferences::Set("PaidSimulation" + S::GetMatchFileName(), "older");
    S::SetData("PaidSimulation", "older Inning 1");
    ResumeOlderMatch({});
    CarryOutSteps(OpenSimulation + "expect \"PAID\"");
}

// The version before kept what was paid in the saved match, and until the first simulated ball in the account, too.
TEST_F(WholeMatch, WhatWasPaidForSimulationInAnOlderGameIsNeitherLostNorReturnedAsWell) {
    BatInMatchOf(10);
    const int coins = S::GetUserCurrency();
    const std::string key = "PaidSimulation" + S::GetMatchFileName();
    const auto resume = [&](const std::string& paid, const Texts& facts) {
        Preferences::Set(key, "older");
        S::SetData(key, "older " + paid + " for 300");
        ResumeOlderMatch(facts);
        AdvanceTime(5);
    };
    resume("Overs_5 0", {{"PaidInnings", "0"}, {"PaidOvers", "\"\""}});
    EXPECT_EQ(CAutoPlayPage::CountPaidBalls(), 0);
    EXPECT_EQ(S::GetUserCurrency(), coins + 300) << "the match does not know of this payment";
    resume("Overs_5 0", {{"PaidInnings", "0"}, {"PaidOvers", "\"older\""}});
    EXPECT_EQ(CAutoPlayPage::CountPaidBalls(), 30);
    resume("Inning 1", {{"PaidInnings", "1"}, {"PaidOvers", "\"\""}});
    EXPECT_GT(CAutoPlayPage::CountPaidBalls(), 60);
    EXPECT_EQ(S::GetUserCurrency(), coins + 300) << "he has the overs, and their price as well";
}

TEST_F(WholeMatch, TheComputerLeavesNoBallOut) {
    SetUpQuickMatch();
    S::MaxBallToLoopAGame = static_cast<int16_t>(5 * S::m_ballsPerOver);
    Game->TossPlayerSelectedBattingCallback();
    const auto isOffered = [] { return Shown(Page::PAUSE_PAGE).As<CNewPauseMenuPage>()->_autoplayButton->IsUsable; };
    PlayUntil([] { return IsInPhase(CInGameState_StateEvents::BeforeResetForNextBall) && Shown(Page::PAUSE_BUTTON_PAGE); });
    CarryOutSteps("tap Pause\nwait \"RESUME\"");
    EXPECT_FALSE(isOffered()) << "the last ball is not booked yet";
    CarryOutSteps("pause 0.3\ntap \"RESUME\"");
    PlayUntil([] { return IsBallDue() && IsInPhase(CInGameState_StateEvents::BattingControlState); });
    CarryOutSteps("tap Pause\nwait \"RESUME\"");
    EXPECT_TRUE(isOffered());
}

TEST_F(WholeMatch, WhoBowlsWhileTheOthersStillCelebrateLetsGoOfTheBall) {
    SetUpQuickMatch();
    Game->TossPlayerSelectedBowlingCallback();
    PlayUntil([] { return Shown(Page::BOWLING_CONTROL_PAGE) && IsBallDue(); });
    const auto hub = CGameModuleHandler::Instance();
    const auto bowler = hub->BowlingModuleHandler()->Bowler();
    hub->FieldingModuleHandler()->AddBowlerToFieldingList(bowler); // the bowler was among the fielders when the wicket fell
    hub->FieldingChangeStateTo(CFieldingState_StateEvents::FielderCelebrationState);
    hub->FieldingModuleHandler()->RemoveBowlerFromList(bowler->PlayerId());
    CBowlingInput_DPad::OnInputComplete({0, 0, 6}, 0, 0.7f);
    EXPECT_TRUE(WaitUntil([] { return CBallFSM::Instance()->IsInState(CBallState_StateEvents::BowlingProjectile); }, 10));
}

namespace {
class PhaseThatPreparesNextBall : public CInGameState {
public:
    void OnEnter() override {
        CInGameState::OnEnter();
        S::m_BattingAIRuns = 3; // the runs that the AI plans for the next ball
        CGameModuleHandler::Instance()->FieldingChangeStateTo(CFieldingState_StateEvents::FielderAlertState);
    }
};
} // namespace
DESCRIBE(PhaseThatPreparesNextBall)
TEST_F(WholeMatch, WhatAPhaseSetsForTheNextBallLasts) {
    SetUpQuickMatch();
    Game->TossPlayerSelectedBattingCallback();
    PlayUntil([this] { return Score->GetTotalBalls() == 1 && Shown(Page::BATTING_CONTROL_PAGE); });
    const auto planner = SceneObject::Create("planner")->Add<PhaseThatPreparesNextBall>();
    for (auto& [id, phase] : CInGameFSM::InGameFSM()->m_DictGameStates)
        if (id == CInGameState_StateEvents::BattingControlState || id == CInGameState_StateEvents::BatsmanExit) phase = planner;
    S::m_BattingAIRuns = 1; // the runs that the AI planned for the last ball
    CGameModuleHandler::Instance()->ResetGamePlayBall();
    EXPECT_EQ(S::m_BattingAIRuns, 3);
    EXPECT_TRUE(CFieldingFSM::Instance()->IsInState(CFieldingState_StateEvents::FielderAlertState));
}

TEST_F(WholeMatch, BehindItsLastBallNoFreeHitIsPromised) {
    for (const bool isStillRun : {false, true}) { // isStillRun: the winning run is completed only while the no-ball is signalled
        SCOPED_TRACE(isStillRun);
        SetUpQuickMatch();
        Game->TossPlayerSelectedBowlingCallback();
        PlayUntil([] { return S::ECurrentInning == S::EMatchInnings::SecondInning && Shown(Page::BATTING_CONTROL_PAGE); });
        Score->BowlingSide()->m_TotalScore = 20;
        Score->BattingSide()->m_TotalScore = 19; // the batting side needs two runs to win
        S::m_EBallType = S::EBallType::NO_BALL;
        S::m_bBallHit = true;
        S::ScoreScored = !isStillRun;
        CGameModuleHandler::Instance()->SetGameReadyForReset(false);
        AdvanceTime(0.1f);
        if (isStillRun) Game->CalculateRunScored();
        EXPECT_EQ(S::ScoreScored, 1);
        PlayUntil([] {
            const auto banner = Shown(Page::INGAME_EVENT_POPUPS_PAGE).As<CNewIngameEventPopups>();
            if (banner) EXPECT_NE(banner->m_CurrentPopUp, CNewIngameEventPopups_eInGamePopUp::FreeHit);
            return S::bMatchEnded;
        });
        PlayUntil([] { return static_cast<bool>(Shown(Page::MAIN_MENU_PAGE)); });
        AdvanceTime(1);
    }
}

TEST_F(WholeMatch, CanBeLeft) {
    SetUpQuickMatch();
    Game->TossPlayerSelectedBattingCallback();
    S::SetCanPlaySfx(false); // switches off the sound effects, but not the music
    CarryOutSteps("wait \"PLAY\"\ntap \"PLAY\"\nwait Strokes\npause 1\ntap Pause\nwait \"RESUME\"\ntap \"RESUME\"\nwait Strokes");
    EXPECT_FALSE(AreSoundsMuted()) << "the menu would be without music";
    S::SetCanPlaySfx(true);
    CarryOutSteps("tap Pause\nwait \"QUIT MATCH\"\ntap \"QUIT MATCH\"\nwait \"STAY\"\ntap \"QUIT\"");
    Engine::NotifyAppPaused(true); // the user leaves the game as well, before the menu has opened
    AdvanceFrames(1);
    Engine::NotifyAppPaused(false);
    CarryOutSteps("wait \"QUICK MATCH\"");
    EXPECT_FALSE(Game->PauseGame);
    SetUpQuickMatch();
    Game->TossPlayerSelectedBattingCallback();
    PlayToTheEnd();
}

TEST_F(WholeMatch, TheMenuIsSilentBelowAnAdvert) {
    struct LongAdvert : Adverts {
        bool IsClosed = false;
        Task<bool> Load(Advert) override { co_return true; }
        bool IsReady(Advert kind) override { return kind == Advert::Interstitial; }
        Task<bool> Show(Advert, std::string) override {
            while (!IsClosed) co_await NextFrame();
            co_return true;
        }
        void ShowBanner(std::string) override {}
        void HideBanner() override {}
    };
    SetUpQuickMatch();
    Game->TossPlayerSelectedBattingCallback();
    CarryOutSteps("wait \"PLAY\"\ntap \"PLAY\"\nwait Strokes\npause 1\ntap Pause\nwait \"QUIT MATCH\"");
    const auto advert = std::make_shared<LongAdvert>();
    ServiceSlot<Adverts>() = advert;
    CarryOutSteps("tap \"QUIT MATCH\"\nwait \"STAY\"\ntap \"QUIT\"\nwait \"QUICK MATCH\"");
    EXPECT_TRUE(AreSoundsMuted());
    advert->IsClosed = true;
    AdvanceTime(0.5f);
    EXPECT_FALSE(AreSoundsMuted());
}

TEST_F(WholeMatch, GoesOnWhereItWasLeft) {
    SetUpQuickMatch();
    Game->TossPlayerSelectedBattingCallback();
    PlayUntil([this] {
        return Score->m_OpponentMatchData->m_BallsBowled == 2 && Shown(Page::BATTING_CONTROL_PAGE) && !HasPlayedStroke;
    });
    const int runs = Score->GetTotalScore();
    CarryOutSteps("wait Strokes\ntap Pause\nwait \"QUIT MATCH\"\ntap \"QUIT MATCH\"\nwait \"STAY\"\ntap \"QUIT\"\nwait \"QUICK "
                  "MATCH\"\npause 1\n"
                  "tap \"QUICK MATCH\"\nwait \"GO ON\"\ntap \"GO ON\"\nwait Strokes");
    EXPECT_EQ(Score->m_OpponentMatchData->m_BallsBowled, 2);
    EXPECT_EQ(Score->GetTotalScore(), runs);
    PlayToTheEnd();
    CarryOutSteps(
        "wait \"QUICK MATCH\"\npause 1\ntap \"QUICK MATCH\"\nwait \"AGAINST\""); // the finished match can no longer be resumed
}
