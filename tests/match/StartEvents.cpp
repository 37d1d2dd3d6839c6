// The events that analytics receives at the start of a match, for each game mode.
#include "data/CGameSettings_Innings.h"
#include "data/CGameSettings_Match.h"
#include "data/CGameSettings_Online.h"
#include "flow/CGameFSM.h"
#include "flow/CGameFSMEnums.h"
#include "foundation/GameModes.h"
#include "foundation/ModeEnums.h"
#include "match/InningEntryStates.h"
#include "match/WholeMatch.h"
#include "platform/core/Describe.h"
#include "platform/services/LocalServices.h"

class MatchStartAnalyticsTest : public WholeMatch {};

TEST_F(MatchStartAnalyticsTest, TellTheirModeAndWhatBelongsToIt) {
    using enum CGameState_StateEvents;
    using Mode = CGameFSM_EGameMode;
    using Series = CGameSettings_TeamIdMode;
    S::m_SelectedStadiumLocation = "Harbour";
    S::Quick_Match_Id = "Q1";
    S::Tournament_Match_Id = "T1";
    S::Multiplayer_Match_Id = "M1";
    S::Match_Of_The_Day_Match_Id = "D1";
    S::LiveChallenge_Match_Id = "L1";
    S::MaxBallToLoopAGame = 30;
    S::IsPlayerBatting = true;
    S::isUserPlayerOfMultiplayer = S::isMultiplayerMatchWithBot = true;
    const struct {
        CGameState_StateEvents Innings;
        Mode Plays;
        Series Of;
        std::string Event;
        Texts ExpectedEventValues; // only those values of the event that the test compares
    } cases[]{
        {FIRST_INNING_ENTRY_STATE,
         Mode::QuickMatch,
         Series::QuickMatch,
         "c_quickmatch_start",
         {{"match_id", "Q1"}, {"stadium", "harbour"}, {"role", "bat"}, {"selected_overs", "5"}}},
        {FIRST_INNING_ENTRY_STATE,
         Mode::QPLTournament,
         Series::WorldCup2019RR,
         "c_tournament_match_start",
         {{"match_id", "T1"}, {"sr_no", "1"}}},
        {FIRST_INNING_ENTRY_STATE,
         Mode::MatchOfTheDay,
         Series::MatchOfTheDay,
         "c_zrt_live_challenge_start",
         {{"match_id", "D1"}, {"entry_fee_gc", "0"}}},
        {FIRST_INNING_ENTRY_STATE,
         Mode::FlashbackSuperOver,
         Series::FlashbackSuperOver,
         "c_superover_flashback_match_start",
         {{"match_id", "L1"}, {"role", "bat"}}},
        {FIRST_INNING_ENTRY_STATE,
         Mode::CustomSuperOver,
         Series::CustomSuperOver,
         "c_superover_custom_match_start",
         {{"match_id", "L1"}}},
        {FIRST_INNING_ENTRY_STATE, Mode::LiveChallenge, Series::LiveChallenge, "", {}},
        {THIRD_INNING_ENTRY_STATE,
         Mode::LiveChallenge,
         Series::LiveChallenge,
         "c_zrt_live_challenge_turningpoint_start",
         {{"match_id", "L1"}, {"type", "1"}}},
        {FIRST_INNING_ENTRY_STATE,
         Mode::Multiplayer,
         Series::Multiplayer,
         "c_multiplayer_start",
         {{"match_id", "M1"}, {"opponent", "bot"}}},
        {FIRST_INNING_ENTRY_STATE, Mode::VPLMultiplayer, Series::VPLMultiplayer, "c_multiplayer_vpl_start", {{"match_id", "M1"}}},
        {THIRD_INNING_ENTRY_STATE, Mode::TestMatch, Series::TestMatch, "", {}}};
    for (const auto& c : cases) {
        SCOPED_TRACE(c.Event + " " + NameOf(c.Plays));
        Game->CurrentGameMode = c.Plays;
        S::m_CurrentTeamIdMode = c.Of;
        LoggedAnalyticsEvents.clear();
        Game->GetStateByTransitionEvent<CFirstOrThirdInningEntryState>(c.Innings)->SendModeStartAnalytics();
        ASSERT_EQ(LoggedAnalyticsEvents.size(), c.Event.empty() ? 0u : 1u);
        if (c.Event.empty()) continue;
        EXPECT_EQ(LoggedAnalyticsEvents[0].first, c.Event);
        for (const auto& [key, value] : c.ExpectedEventValues) EXPECT_EQ(LoggedAnalyticsEvents[0].second[key], value) << key;
    }
    Game->CurrentGameMode = Mode::None;
}

TEST_F(MatchStartAnalyticsTest, WhoBowlsFirstTellsTheStartOfAnyMatch) {
    SetUpQuickMatch();
    S::IsPlayerBatting = false;
    LoggedAnalyticsEvents.clear();
    Game->GetStateByTransitionEvent<CFirstOrThirdInningEntryState>(CGameState_StateEvents::FIRST_INNING_ENTRY_STATE)
        ->OnBowlingSelectionPageCreated();
    ASSERT_EQ(LoggedAnalyticsEvents.size(), 2u);
    EXPECT_EQ(LoggedAnalyticsEvents[0].first, "game_start");
    EXPECT_EQ(LoggedAnalyticsEvents[0].second["game_mode"], "QuickMatch");
    EXPECT_EQ(LoggedAnalyticsEvents[0].second["selected_overs"], "1");
    EXPECT_EQ(LoggedAnalyticsEvents[1].first, "c_quickmatch_start");
}
