/*
 * Runs a series of chases, from the list of opponents to the coins for a victory. Steps builds the
 * list anew from the country settings, and the page, the resumed match and the reward all look up
 * their step in such a list. StartChase hands the chosen step to CGameFSM, whose opponent level
 * later tells SaveResultAndReward which step was won. That function must run before
 * FinishSeriesIfWon, which reads the win flag it sets, and OpenPageAfterMatch comes last because
 * it reads the team that FinishSeriesIfWon may clear. The page polls the state machine and
 * rebuilds its tiles whenever the view changes.
 */
#include "tournaments/OnlyBatting.h"

#include "data/BallEnums.h"
#include "data/CGameSettings_Match.h"
#include "data/CGameSettings_Sides.h"
#include "data/DataManager.h"
#include "economy/Owed.h"
#include "economy/ZRTCurrency.h"
#include "flow/CGameFSM.h"
#include "flow/CGameFSMEnums.h"
#include "flow/CGameState.h"
#include "flow/CSceneLoadingHandler.h"
#include "flow/MatchSetUp.h"
#include "foundation/CGenericDB.h"
#include "foundation/CUtilities_Text.h"
#include "foundation/EUIPageId.h"
#include "foundation/GameModes.h"
#include "foundation/ModeEnums.h"
#include "foundation/ModeInfo.h"
#include "foundation/NumberAndNoun.h"
#include "foundation/VQ_UIManager.h"
#include "match_screens/MatchPages.h"
#include "menus/SquadPages.h"
#include "menus/UnfinishedMatches.h"
#include "platform/core/Describe.h"
#include "platform/interface/Interface.h"
#include "platform/storage/Storage.h"
#include "presentation/MenuSounds.h"
#include "scoring/CMatchData.h"
#include "scoring/CMatchDataVO.h"
#include "scoring/CMatchScoreManager.h"
#include "tournaments/COnlyBatsCountrySettings.h"
#include "tournaments/TournamentEnums.h"

namespace S = CGameSettings;
using MatchPages::WriteText;
using Mode = CGameFSM_EGameMode;
using enum CGameState_StateEvents;

namespace OnlyBatting {
namespace {
constexpr int SouthAfricaTeamId = 40012, CoinsPerRewardPoint = 10;
constexpr const char* RewardedMatchKey = "OnlyBattingRewardedMatch";
bool LoadAllQuickMatchTeams() { return MatchSetUp::LoadTeams(Mode::QuickMatch); }
} // namespace

int Step::Overs() const {
    // Runs per over: `First`, and `Harder` more for each level. More than `Most` would be too difficult for a long innings.
    constexpr float First = 8, Harder = 0.35f, Most = 12;
    // With Target 100 and Level 4 the rate is 8 + 4 * 0.35 = 9.4 runs per over, and 100 / 9.4 =
    // 10.6 gives 11 overs. From level 12 on the sum would be 12.2 or more, so the rate stays at
    // 12.
    return static_cast<int>(Round(static_cast<float>(Target) / std::min(First + Harder * static_cast<float>(Level), Most)));
}

// The game has no teams for Scotland and Zimbabwe, so their steps are left out. Nepal (40019) replaces the Emirates, and Jamaica
// (40018) the West Indies.
std::vector<Step> Steps(int ownTeam) {
    const COnlyBatsCountrySettings s;
    // Keep the steps in ascending order of level: HighestUnlockedLevel takes the first one that is
    // high enough and treats the last one as the top. IsStepWon is a copy, so a victory saved
    // later shows up only in a new list.
    std::vector<Step> steps{
        {40019, s.UAE_TARGET, s.Uae_Level, s.Uae_reward, s.Uae_replayreward, "uae_won", s.UAE_WON == 1},
        {40013, s.IRELAND_TARGET, s.Ireland_Level, s.Ireland_reward, s.Ireland_replayreward, "ireland_won", s.IRELAND_WON == 1},
        {40017, s.AFGHANISTAN_TARGET, s.Afghanistan_Level, s.Afghanistan_reward, s.Afghanistan_replayreward, "afghanistan_won",
         s.AFGHANISTAN_WON == 1},
        {40016, s.BANGLADESH_TARGET, s.Bangladesh_Level, s.Bangladesh_reward, s.Bangladesh_replayreward, "bangladesh_won",
         s.BANGLADESH_WON == 1},
        {40018, s.WESTINDIES_TARGET, s.WestIndies_Level, s.WestIndies_reward, s.WestIndies_replayreward, "westindies_won",
         s.WESTINDIES_WON == 1},
        {40089, s.NEWZEALAND_TARGET, s.Newzealand_Level, s.Newzealand_reward, s.Newzealand_replayreward, "newzealand_won",
         s.NEWZEALAND_WON == 1},
        {40014, s.PAKISTAN_TARGET, s.Pakistan_Level, s.Pakistan_reward, s.Pakistan_replayreward, "pakistan_won",
         s.PAKISTAN_WON == 1},
        {40011, s.ENGLAND_TARGET, s.England_Level, s.England_reward, s.England_replayreward, "england_won", s.ENGLAND_WON == 1},
        {40015, s.SHRILANKA_TARGET, s.Shrilanka_Level, s.Srilanka_reward, s.Shrilanka_replayreward, "shrilanka_won",
         s.SHRILANKA_WON == 1},
        {40009, s.INDIA_TARGET, s.India_Level, s.India_reward, s.India_replayreward, "india_won", s.INDIA_WON == 1},
        {40010, s.AUSTRALIA_TARGET, s.Australia_Level, s.Australia_reward, s.Australia_replayreward, "australia_won",
         s.AUSTRALIA_WON == 1},
        {SouthAfricaTeamId, s.SOUTHAFRICA_TARGET, s.SouthAfrica_Level, s.SouthAfrica_reward, s.SouthAfrica_replayreward,
         "southafrica_won", s.SOUTHAFRICA_WON == 1}};
    for (Step& step : steps) { // makes the rewards about half as high as in other modes
        // The settings count in reward points: 30 points become 300 coins. From here on all code
        // works with coins.
        step.Reward *= CoinsPerRewardPoint;
        step.ReplayReward *= CoinsPerRewardPoint;
    }
    // With ownTeam 0 nothing is removed, because no step has that id; callers use this to search
    // all twelve countries.
    std::erase_if(steps, [ownTeam](const Step& step) { return step.Team == ownTeam; });
    return steps;
}
// The result is always the level of a step in the list, even if the saved number is not: with
// steps of levels 3 and 5 and a saved 4, it returns 5. The list must not be empty, because back()
// needs an element.
int HighestUnlockedLevel(const std::vector<Step>& steps) {
    const int level = Preferences::Get("OnlyBattingLevel", 0);
    for (const Step& step : steps)
        if (step.Level >= level) return step.Level; // skips the levels of countries without a team
    return steps.back().Level;
}
// Steps leaves out the user's own team, so a user who bats for South Africa has no step at level
// 13 and finishes at 12.
bool IsLastLevel(int level, int ownTeam) { return level == 13 || (level == 12 && ownTeam == SouthAfricaTeamId); }

namespace {
// Waits until the opponents have all eleven players and the page for choosing the batsmen exists,
// and only then reports the choice to bat. The state at the start is remembered to notice whether
// the user has left meanwhile.
Routine StartMatchWhenLoaded() {
    const auto game = CGameFSM::S_FSM;
    const auto screen = game->CurrentState;
    CSceneLoadingHandler::Instance()->LoadGameplayUIScene();
    co_await Until([game] {
        return game->MatchScoreManager->m_OpponentMatchData->m_TeamData.size() == 11 &&
               VQ_UIManager::Instance()->GetPagebyID(VQ_UIPage_EUIPageId::BattingSelection_PAGE);
    });
    if (game->CurrentState != screen) co_return; // the user has left the page during the load
    game->TossPlayerSelectedBattingCallback();   // there is no toss: the user always bats
}
} // namespace
void StartChase(const Step& step, int ownTeam) {
    const auto game = CGameFSM::S_FSM;
    SetCurrentMode(Mode::OnlyBatting);
    LoadAllQuickMatchTeams();
    S::m_SelectedStadiumScene = S::EGameScenes::GameScene_07_V1;
    // Mode, teams and stadium are set before this call, so that they are in place when the game
    // prepares the match.
    game->OnlyBattingPlayClicked(step.Level, step.Target, ownTeam, step.Team, step.Overs());
    // Must follow OnlyBattingPlayClicked: the routine remembers the current state when it starts,
    // and a state change made by that call would otherwise look as if the user had left. It runs
    // on the game object, not on the page.
    game->Run(StartMatchWhenLoaded());
}

GoOnObstacle GoOn(const UnfinishedMatch& match) {
    if (!LoadAllQuickMatchTeams()) return GoOnObstacle::NotLoaded;
    const auto steps = Steps(0); // the save does not contain level and target, so the opponent's team tells them
    const auto step = std::ranges::find(steps, match.SavedMatch->m_OpponentMatchData->m_TeamId, &Step::Team);
    // If no step has this opponent, level and target keep their present values and the match is
    // resumed all the same.
    if (step != steps.end()) {
        CGameFSM::S_FSM->OnlyBattingOpponentTeamLevel = step->Level;
        CGameFSM::S_FSM->OnlyBattingTargetScore = step->Target;
    }
    UnfinishedMatches::Resume(match);
    return GoOnObstacle::None;
}

void SaveResultAndReward() {
    auto& game = *CGameFSM::S_FSM;
    // Also written after a defeat, so that FinishSeriesIfWon does not see the victory of an
    // earlier match.
    game.m_onlybattingmatchwin = game.MatchScoreManager->MatchResult == CMatchScoreManager::EMatchStatus::WIN;
    if (!game.m_onlybattingmatchwin) return;
    const auto steps = Steps(0);
    const auto step = std::ranges::find(steps, game.OnlyBattingOpponentTeamLevel, &Step::Level);
    if (step == steps.end()) return;
    // Saved together with the victory and its reward: if the game is closed before the match is deleted, it is won once more.
    const std::string& match = game.MatchScoreManager->m_UserMatchData->m_Once;
    // The key holds only the id of the last rewarded match. That is enough to make a second call
    // for the same match do nothing, while the next match has another id and replaces it.
    if (Preferences::Get(RewardedMatchKey, "") == match) return;
    Preferences::Set(RewardedMatchKey, match);
    Preferences::Set(step->WonPreferenceKey, 1);
    // IsStepWon was copied when Steps built the list, so the preference set just above does not
    // turn a first victory into a replay. The coins are only noted as owed here.
    Owed::Add({.Once = match,
               .Currency = ZRTCurrency::GC,
               .Amount = step->IsStepWon ? step->ReplayReward : step->Reward,
               .Teller = "OnlyBatting"});
}
Routine PayReward() {
    const Owed::OwedRewardsPayoutResult paid = co_await Owed::Pay("OnlyBatting");
    // If nothing was owed, the amount is 0 and no message appears.
    if (paid.Amount > 0) CGenericDB::ShowMessage("TARGET PASSED", "You win " + std::to_string(paid.Amount) + " coins.");
}
// Resets team and level both in the game object and in the preferences as far as each is kept
// there. The keys of the won countries are not touched here.
bool FinishSeriesIfWon() {
    auto& game = *CGameFSM::S_FSM;
    if (!game.m_onlybattingmatchwin || !IsLastLevel(game.OnlyBattingOpponentTeamLevel, game.UserOnlyBatsFavTeamsId()))
        return false;
    game.m_UserOnlyBatsFavTeamsId = 0;
    Preferences::Set("UserOnlyBatsFavTeamsId", 0);
    Preferences::Set("OnlyBattingLevel", 0);
    return true;
}
void OpenPageAfterMatch(CGameFSM& game) {
    // A saved team of 0 means that the series is over or no team has been chosen, which leads to
    // the main menu.
    game.TransitionTo(Preferences::Get("UserOnlyBatsFavTeamsId", 0) ? ONLY_BATTING_TOURNAMENT_MAP_STATE : MAINMENU_STATE);
}
} // namespace OnlyBatting

// --- The page with its two views

void COnlyBattingTile::OnClick() {
    MenuSounds::PlayClick();
    if (Page) Page->Choose(Team);
}

void COnlyBattingPage::Update() {
    const auto game = CGameFSM::S_FSM;
    const View look = !game                                                     ? View::None
                      : game->IsCurrentState(FAV_TEAM_SELECTION_STATE)          ? View::Sides
                      : game->IsCurrentState(ONLY_BATTING_TOURNAMENT_MAP_STATE) ? View::Steps
                                                                                : View::None;
    // Show destroys and rebuilds all tiles, so it runs only when the view changes and not on every
    // update.
    if (look != ShownView) Show(look);
}
void COnlyBattingPage::Show(View look) {
    // Set before the tiles are built: ShowOpponents calls Choose, which would take the opponent
    // for the user's own team if ShownView were still Sides.
    ShownView = look;
    Body->SetActive(look != View::None);
    if (look == View::None) return;
    S::RestoreQuickMatchTeams();
    OnlyBatting::LoadAllQuickMatchTeams();
    MatchPages::Show(Foot, look == View::Steps);
    look == View::Sides ? ShowTeamChoice() : ShowOpponents();
}
Ref<COnlyBattingTile> COnlyBattingPage::AddTile(int team, const Ref<SceneObject>& from) {
    const auto tile = MatchPages::AddRow<COnlyBattingTile>(from, Tiles);
    tile->Page = this;
    tile->Team = team;
    const auto side = DataManager::Instance()->GetTeamDataByID(team, S::TeamIdMode::DefaultMode);
    // A team without data gets an empty name instead of stopping the page.
    tile->Object().Name = side ? side->Name : "";
    WriteText(tile->Name, CUtilities::ToUpper(tile->Object().Name));
    MatchPages::ShowFlag(tile->Flag, team);
    return tile;
}
void COnlyBattingPage::ShowTeamChoice() {
    // Both views put their tiles into the same parent, so those of the other view must go first.
    SquadPages::DestroyChildren(Tiles);
    WriteText(Title, "WHOM DO YOU BAT FOR?");
    for (const auto& side : DataManager::Instance()->teamsData) {
        const auto tile = AddTile(side->ID, Side);
        for (const auto& object : {tile->Coin, tile->Lock, tile->Done, tile->Chosen}) MatchPages::Show(object, false);
    }
}
void COnlyBattingPage::ShowOpponents() {
    auto& game = *CGameFSM::S_FSM;
    if (const auto state = game.GetStateByTransitionEvent<COnlyBattingTournamentMapState>(ONLY_BATTING_TOURNAMENT_MAP_STATE))
        state->OnPageLoaded({});
    // The handle prevents a second payout routine while one is already held.
    if (!RewardPayoutRoutine) RewardPayoutRoutine = Run(OnlyBatting::PayReward());
    const int own = game.UserOnlyBatsFavTeamsId();
    StepsAgainstAllCountries = OnlyBatting::Steps(own);
    const int reached = OnlyBatting::HighestUnlockedLevel(StepsAgainstAllCountries);
    // Stores the level actually found, so a saved level that has no step is replaced by the next
    // one that has.
    Preferences::Set("OnlyBattingLevel", game.m_OnlyBattingLevel = reached);
    SquadPages::DestroyChildren(Tiles);
    for (const auto& step : StepsAgainstAllCountries) {
        const auto tile = AddTile(step.Team, Tile);
        // The target must be passed, not equalled: for Target 100 the tile asks for 101.
        WriteText(tile->Goal, std::to_string(step.Target + 1) + " in " + NumberAndNoun(step.Overs(), "over"));
        WriteText(tile->Reward, step.IsStepWon ? step.ReplayReward : step.Reward);
        MatchPages::Show(tile->Lock, step.Level > reached);
        MatchPages::Show(tile->Done, step.IsStepWon);
    }
    WriteText(Title, "ONLY BATTING");
    // Kept aside because the next Choose overwrites ChosenTeam.
    const int chosen = ChosenTeam;
    // The search cannot fail, because reached is the level of a step in this same list.
    Choose(std::ranges::find(StepsAgainstAllCountries, reached, &OnlyBatting::Step::Level)->Team);
    // If the earlier choice is 0, locked or now the user's own team, Choose ignores it and the
    // highest unlocked step stays chosen.
    if (HasUserComeBack()) Choose(chosen);
}
void COnlyBattingPage::Choose(int team) {
    // A tile means something different in each view: here it is the team to bat for, below it is
    // an opponent.
    if (ShownView == View::Sides) return CGameFSM::S_FSM->OnlyBatsTeamSelected(team);
    const auto step = std::ranges::find(StepsAgainstAllCountries, team, &OnlyBatting::Step::Team);
    if (step == StepsAgainstAllCountries.end() || step->Level > OnlyBatting::HighestUnlockedLevel(StepsAgainstAllCountries))
        return;
    ChosenTeam = team;
    for (const auto& tile : Tiles->InChildren<COnlyBattingTile>()) MatchPages::Show(tile->Chosen, tile->Team == team);
    WriteText(Line, "They made " + std::to_string(step->Target) + ". Score " + std::to_string(step->Target + 1) + " in " +
                        NumberAndNoun(step->Overs(), "over") + ".");
}
void COnlyBattingPage::OnPlayClicked() {
    MenuSounds::PlayClick();
    auto& game = *CGameFSM::S_FSM;
    SetCurrentMode(Mode::OnlyBatting);
    // When the offer of an unfinished match is made, no new chase may begin behind it.
    if (UnfinishedMatches::Offer()) return;
    const auto step = std::ranges::find(StepsAgainstAllCountries, ChosenTeam, &OnlyBatting::Step::Team);
    // Without a valid choice, such as the initial 0, nothing starts.
    if (step != StepsAgainstAllCountries.end()) OnlyBatting::StartChase(*step, game.UserOnlyBatsFavTeamsId());
}
void COnlyBattingPage::OnOtherSideClicked() {
    MenuSounds::PlayClick();
    // Only the state changes here; Update notices it and shows the choice of teams.
    CGameFSM::S_FSM->TransitionTo(FAV_TEAM_SELECTION_STATE);
}

DESCRIBE(COnlyBattingTile, Flag, Name, Goal, Reward, Lock, Done, Chosen, Coin)
DESCRIBE_ACTIONS(COnlyBattingTile, OnClick)
DESCRIBE(COnlyBattingPage, Body, Tile, Side, Tiles, Foot, Title, Line)
DESCRIBE_ACTIONS(COnlyBattingPage, OnPlayClicked, OnOtherSideClicked)
