/*
 * Runs a series of matches from a published list, from the entry fee to the reward.
 * `InitializeMatchData` has to come first, because it creates the `m_SkillMatchConfig` on which
 * fees, goals and scripted matches depend. A paid fee is noted in the preferences until the match
 * itself has been saved. During a scripted match, callbacks report the result and the winner;
 * `OnMatchCompletedCutSceneExecuted` falls back on the score if no winner was set, then pays,
 * deletes the save and chooses the next phase. `m_CurrentMatchId` ties these steps together.
 */
#include "modes/LiveOpsChallengeManager.h"
#include "batting/CBatsmanModuleHandler.h"
#include "data/BallEnums.h"
#include "data/CGameSettings_Cards.h"
#include "data/CGameSettings_Files.h"
#include "data/CGameSettings_Innings.h"
#include "data/CGameSettings_Match.h"
#include "data/GameModeAssetName.h"
#include "data/SerializedSave.h"
#include "economy/Owed.h"
#include "economy/ZRTCurrency.h"
#include "flow/CGameFSM.h"
#include "flow/CSceneLoadingHandler.h"
#include "flow/MatchSetUp.h"
#include "foundation/CGenericDB.h"
#include "foundation/CatalogItemType.h"
#include "foundation/DebugUtils.h"
#include "foundation/EUIPageId.h"
#include "foundation/GameModes.h"
#include "foundation/ModeInfo.h"
#include "foundation/VQ_UIManager.h"
#include "liveops/SeriesOutcomes.h"
#include "match/BookedBall.h"
#include "match/CGameModuleHandler.h"
#include "match/CInGameFSM.h"
#include "match/CInGameStateEnums.h"
#include "menus/UnfinishedMatches.h"
#include "modes/CCareerModeMatchObjective.h"
#include "modes/ChallengeInstructionPage.h"
#include "modes/CheckCondition.h"
#include "modes/SkillMatchConfig.h"
#include "officials/OfficialsEnums.h"
#include "platform/assets/Assets.h"
#include "platform/core/Describe.h"
#include "platform/core/Scenes.h"
#include "platform/core/Time.h"
#include "platform/rendering/Rendering.h"
#include "platform/storage/Storage.h"
#include "platform/storage/WriteInBackground.h"
#include "presentation/CGameSoundManager.h"
#include "scoring/CMatchData.h"
#include "scoring/CMatchDataVO.h"
#include "scoring/CMatchScoreManager.h"
#include "services/LiveDocument.h"
#include "services/PlatformServices.h"
#include "services/PlayfabManager.h"
#include "tournaments/TournamentEnums.h"

namespace S = CGameSettings;
using Page = VQ_UIPage_EUIPageId;

namespace {
Ref<CGameFSM> Game() { return CGameFSM::S_FSM; }
// The callback holds a reference to the series and tests it when it is called, so that a result
// which arrives without a series is ignored.
auto MakeMatchEndCallback(Ref<LiveOpsChallengeManager> series) {
    return [series](CWorldTourTeam_EMatchStatus status) {
        if (series) series->OnMatchEnd(status);
    };
}
auto MakeWinnerSetterForCutScene(Ref<LiveOpsChallengeManager> series) {
    return [series](CutSceneState winner) {
        if (series) series->SetWinningTeamForCutscene(winner);
    };
}
} // namespace

LiveOpsChallengeManager::~LiveOpsChallengeManager() = default;

// --- The match list

void LiveOpsChallengeManager::Initialize(const std::string& matchList) { InitializeMatchData(matchList); }
void LiveOpsChallengeManager::InitializeMatchData(const std::string& matchList, std::string file) {
    if (matchList.empty()) return; // no list has been published
    m_SkillMatchConfig = nullptr;
    m_SkillMatchAiBowlerSequence = nullptr;
    if (matchList != LastMatchList) { // the menu passes the same list each time it opens, and phones take long to read it
        // The name handed to the reader comes from the asset key, else from the game mode, else
        // from the name of this object.
        if (file.empty()) file = m_MatchConfigAssetKey;
        if (const auto names = GameModeAssetName::Instance(); file.empty() && names)
            file = names->GetSkillMatchDataJsonName(m_GameMode);
        MatchListProblems problems;
        auto matches = ReadMatchList(matchList, file.empty() ? Object().Name : file, problems);
        for (const std::string& problem : problems) DebugUtils::Error(problem);
        if (!matches) return; // the text is no list of matches, so the previous list remains in use
        // The order matters beyond the display: `FetchMatchData` takes the first match that is
        // available. Matches with the same `DisplayOrder` keep their order in the text.
        std::ranges::stable_sort(*matches, {}, &SkillMatchData::DisplayOrder);
        m_ListOfSkillMatches = std::move(*matches);
        // Remembered only after the text was read successfully, so an unreadable text is tried
        // again at the next call.
        LastMatchList = matchList;
    }
    // Created anew even if the list has not changed, because the old config was dropped above.
    m_SkillMatchConfig = std::make_shared<SkillMatchConfig>(this, m_ListOfSkillMatches);
}
// Neither the given function nor `OnDownloadComplete` runs if the asset is missing or cannot be
// loaded. On success the list is passed to `Initialize` first, so both can already use it, the
// given function before the other.
void LiveOpsChallengeManager::DownloadMatchConfigJson(std::function<void()> onDownloadComplete) {
    if (!HasAssetWithKey(m_MatchConfigAssetKey)) return;
    Fetch<std::string>(m_MatchConfigAssetKey)
        .Then([self = Ref<LiveOpsChallengeManager>(this), onDownloadComplete](const Task<std::shared_ptr<std::string>>& text) {
            if (!self || !text.Result()) return;
            self->Initialize(*text.Result());
            if (onDownloadComplete) onDownloadComplete();
            self->OnDownloadComplete();
        });
}
// Returns the first match in display order that is open now, and publishes its id and end in the
// settings. If none is open, the id stays empty but `LiveChallenge_EndTime` keeps its earlier
// value, so test the id before using the time.
std::shared_ptr<SkillMatchData> LiveOpsChallengeManager::FetchMatchData() {
    S::LiveChallenge_Match_Id.clear();
    // server time, because the matches' start and end times are server times, too
    const DateTime now = Game()->GetCurrentServerTime();
    for (const auto& match : m_ListOfSkillMatches) {
        if (!match->IsAvailable(now)) continue;
        S::LiveChallenge_Match_Id = match->MatchId;
        S::LiveChallenge_EndTime = match->EndTimeUTC;
        return match;
    }
    return nullptr;
}
// Gives null for an unknown id. If two matches share an id, the one that is displayed first is
// found.
std::shared_ptr<SkillMatchData> LiveOpsChallengeManager::FindMatch(std::string_view matchId) const {
    const auto found = std::ranges::find(m_ListOfSkillMatches, matchId, [](const auto& match) { return match->MatchId; });
    return found == m_ListOfSkillMatches.end() ? nullptr : *found;
}

// --- Starting a match

void LiveOpsChallengeManager::SetUpSelectedMatch(const std::string& matchId) {
    const auto match = FindMatch(matchId);
    if (!match) return DebugUtils::Error("There is no match \"" + matchId + "\" in " + Object().Name);
    // A complete match begins with the toss, while a scripted one goes directly into its first
    // innings from a prepared score.
    if (match->MatchType == MatchType::CompleteMatch)
        SetupCompleteMatch(match, true, CGameState_StateEvents::TOSS_STATE);
    else
        SetupSkillMatch(match);
    Game()->PauseGame = false;
}
void LiveOpsChallengeManager::SetupSkillMatch(std::shared_ptr<SkillMatchData> match) {
    SetCurrentMode(m_GameMode);
    m_HasCustomGoal = false;
    m_CurrentMatchType = MatchType::SkillMatch;
    // `None` means that no condition has decided the match. A value left from the previous match
    // would keep `OnMatchCompletedCutSceneExecuted` from looking at the score.
    m_WinningTeamForCutscene = CutSceneState::None;
    m_MatchStatus = EMatchStatus::NotPlayed;
    m_CurrentMatchId = match->MatchId;
    std::shared_ptr<CMatchData> scenario;
    try {
        scenario = m_SkillMatchConfig->CreateAndGetMatchScenarioData(match, MakeMatchEndCallback(this),
                                                                     MakeWinnerSetterForCutScene(this));
    } catch (const std::runtime_error& wrong) {
        // The match cannot be played, so the user stays on the page on which it was selected.
        m_SkillMatchConfig->Clear();
        // Leaving here skips `ForgetPaidEntryFee`, so a fee that was paid stays noted and the
        // user's next entry is free.
        return DebugUtils::Error("The match \"" + match->MatchId + "\" cannot be played: " + wrong.what());
    }
    CGameModuleHandler::Instance()->m_matchdata = scenario;
    Game()->MatchScoreManager->ResumeMatch(scenario);
    S::ResumeMatch = true;
    // Saved before the first ball, because the user has already paid the entry fee.
    if (const std::string file = S::GetMatchFileName();
        !file.empty() && S::m_userPlayedTutorial && GetSoftCurrencyBet(match->MatchId) + GetCashCurrencyBet(match->MatchId) > 0) {
        // The ids go into a copy, so the match in play remains as the config made it.
        // `HasUnfinishedMatch` later compares `m_CurrentLiveOpsMatchID` with the match that the
        // user selects.
        CMatchData saved = *scenario;
        saved.m_CurrentLiveOpsMatchID = match->MatchId;
        saved.m_CurrentLiveOpsMatchType = NameOf(m_CurrentMatchType);
        SerializedSave::Save(file, saved);
        UnfinishedMatches::AddCurrentMatchToUnfinishedList();
    }
    // Has to follow the save: until then, the note in the preferences is the only local proof that
    // the user has paid.
    ForgetPaidEntryFee(m_CurrentMatchId);
    Game()->TransitionTo(CGameState_StateEvents::FIRST_INNING_ENTRY_STATE);
    m_CustomGoalIndex = 0;
}
// Makes the same resets as a new start but builds no scenario. Call it before
// `RestoreScriptedMatch`, which finds the match by `m_CurrentMatchId` and may set the result
// again.
void LiveOpsChallengeManager::PrepareMatchResume(const std::string& matchId) {
    m_CurrentMatchId = matchId;
    m_HasCustomGoal = false;
    m_WinningTeamForCutscene = CutSceneState::None;
    m_MatchStatus = EMatchStatus::NotPlayed;
}
void LiveOpsChallengeManager::RestoreScriptedMatch(const CMatchData& saved) {
    const auto match = IsSkillMatch() && m_SkillMatchConfig ? FindMatch(m_CurrentMatchId) : nullptr;
    if (!match) return;
    m_SkillMatchConfig->RestoreMatch(match, saved, MakeMatchEndCallback(this), MakeWinnerSetterForCutScene(this));
    if (!saved.m_IsWon) return;
    // `m_IsWon` tells whether the user won, but the cutscene needs the side. If the user was
    // fielding and lost, false equals false, so the batting team wins; if he was fielding and won,
    // the fielding team does.
    SetWinningTeamForCutscene(*saved.m_IsWon == S::IsPlayerBatting ? CutSceneState::BattingTeamWins
                                                                   : CutSceneState::FieldingTeamWins);
    // Puts the result back into `m_MatchStatus`, because with a winner set the score is no longer
    // asked at the end of the match.
    OnMatchEnd(*saved.m_IsWon ? EMatchStatus::WIN : EMatchStatus::LOSE);
}
void LiveOpsChallengeManager::CheckLastBallOfSavedMatch() {
    if (IsSkillMatch() && m_SkillMatchConfig) m_SkillMatchConfig->OnBallResetDone();
}
// More than a question: a save that belongs to another match, or that cannot be read, is deleted
// here. A save of the same match gives true even if it is already decided, so that its end can
// still be played and paid.
bool LiveOpsChallengeManager::HasUnfinishedMatch(const std::string& matchId) {
    // `addMatch` receives the file name but no match id, so the asked id stands in
    // `m_CurrentMatchId` while the name is made. The former id is put back directly afterwards.
    const std::string current = std::exchange(m_CurrentMatchId, matchId);
    const auto addMatch = ModeInfoOf(m_GameMode).SaveFileOfCurrentMatch;
    std::string file = S::GetMatchFileNameFromGameMode(m_GameMode);
    if (addMatch) file = addMatch(file);
    m_CurrentMatchId = current;
    const auto saved = LoadUnfinishedMatch(file);
    if (saved && saved->m_CurrentLiveOpsMatchID == matchId) return true;
    // The match of another day cannot be resumed. If it was still undecided, its fee counts for today's match.
    if (saved && !saved->m_IsWon) RememberPaidEntryFee(matchId);
    SerializedSave::DeleteFile(file); // also deletes a damaged save
    return false;
}
bool LiveOpsChallengeManager::OfferUnfinishedMatch(const std::string& matchId) {
    if (!HasUnfinishedMatch(matchId)) return false;
    // The mode and the match are changed only once a save is known to exist, and before the offer,
    // which takes no arguments and so has to find them elsewhere.
    SetCurrentMode(m_GameMode);
    m_CurrentMatchId = matchId;
    return UnfinishedMatches::Offer();
}
// Attaches no conditions to the match, unlike `SetupSkillMatch`, so its result normally comes from
// the score. With `canTransitToState` false, `StartMatch` gets no state to go to. A match without
// power play overs gets 0.
void LiveOpsChallengeManager::SetupCompleteMatch(std::shared_ptr<SkillMatchData> match, bool canTransitToState,
                                                 CGameState_StateEvents state) {
    m_CurrentMatchType = MatchType::CompleteMatch;
    m_HasCustomGoal = false;
    m_WinningTeamForCutscene = CutSceneState::None;
    m_MatchStatus = EMatchStatus::NotPlayed;
    m_CurrentMatchId = match->MatchId;
    MatchSetUp setUp;
    setUp.Mode = m_GameMode;
    setUp.UserTeamId = match->UserTeamId;
    setUp.OpponentTeamId = match->OpponentTeamId;
    setUp.Overs = {match->TotalOvers, match->PowerPlayOvers.value_or(0)};
    SkillMatchConfig::SetupStadiumScene(*match);
    setUp.StartMatch(canTransitToState ? std::optional(state) : std::nullopt);
}
void LiveOpsChallengeManager::ShowObjectivePopup() {
    if (m_InstructionPageId == Page::NONE_PAGE || !IsSkillMatch() || !m_SkillMatchConfig) return;
    // the objective describes the start of the match, so it is wrong later
    if (m_SkillMatchConfig->HasScoreChangedSinceStart(*Game()->MatchScoreManager)) return;
    const auto objective = m_SkillMatchConfig->GetObjective();
    const auto page = VQ_UIManager::Instance()->GetPage<ChallengeInstructionPage>(m_InstructionPageId);
    if (!objective || !page) return;
    // The page gets its data before it is shown, so that it does not open with an earlier
    // objective.
    page->SetData(objective);
    VQ_UIManager::Instance()->ShowPage(m_InstructionPageId);
}

// --- The AI's team

void LiveOpsChallengeManager::SetSkillMatchAIBowlerSequence(std::shared_ptr<std::vector<int>> players) {
    m_SkillMatchAiBowlerSequence = std::move(players);
    m_SkillMatchAiBowlerIndex = 0;
}
// The innings starts with the first bowler of the sequence, so each call first moves on to the next one.
int LiveOpsChallengeManager::GetNextAiIdBowlerForSkillMatch() {
    // With the bowlers 7, 4 and 9, the calls return 4, 9, 7 and then 4 again; a single bowler is
    // returned each time. The sequence must have been set and must not be empty, because `at`
    // throws for an empty one.
    const auto& bowlers = *m_SkillMatchAiBowlerSequence;
    m_SkillMatchAiBowlerIndex = m_SkillMatchAiBowlerIndex + 1 < std::ssize(bowlers) ? m_SkillMatchAiBowlerIndex + 1 : 0;
    return bowlers.at(static_cast<size_t>(m_SkillMatchAiBowlerIndex));
}
void LiveOpsChallengeManager::RemoveCurrentFieldingPresetType() {
    if (HasPresetTypes()) m_FieldingPreseTypes.erase(m_FieldingPreseTypes.begin());
}
void LiveOpsChallengeManager::InitAIFieldingIdsList() {
    const auto match = FindMatch(m_CurrentMatchId);
    m_AIFieldingIdList = match ? SkillMatchTexts::Numbers(match->AIFieldingIds) : std::vector<int>();
}
// Each call uses up one id: a list of 3 and 5 gives 3, then 5. The caller must not ask more often
// than there are ids, since `at` throws `std::out_of_range` on an empty list.
int LiveOpsChallengeManager::GetAIFieldingId() {
    const int id = m_AIFieldingIdList.at(0);
    m_AIFieldingIdList.erase(m_AIFieldingIdList.begin());
    return id;
}
void LiveOpsChallengeManager::InitAIBowlerBowlingSideSequenceList() {
    const auto match = FindMatch(m_CurrentMatchId);
    m_AIBowlerBowlingSideSequenceList =
        match ? SkillMatchTexts::Sides(match->AIBowlerBowlingSideSequence) : std::vector<CBowlingData_EBowlingSide>();
}
// Uses up the sides in order, like the fielding ids, but an empty list is allowed here: the result
// is then empty and the caller has to choose a side.
std::optional<CBowlingData_EBowlingSide> LiveOpsChallengeManager::GetAIBowlerBowlingSide() {
    if (m_AIBowlerBowlingSideSequenceList.empty()) return {};
    const auto side = m_AIBowlerBowlingSideSequenceList.front();
    m_AIBowlerBowlingSideSequenceList.erase(m_AIBowlerBowlingSideSequenceList.begin());
    return side;
}

// --- Goals

std::string LiveOpsChallengeManager::GetCustomGoalText() {
    const auto hub = CGameModuleHandler::Instance();
    // While a lost match is being closed, its data is already gone, but the score display still asks for the goal.
    if (!m_SkillMatchConfig || !hub || !hub->m_matchdata) return "";
    const auto& goals = m_SkillMatchConfig->GetCustomTargetConditionList();
    if (goals.empty()) return "";
    if (m_MatchStatus == EMatchStatus::WIN) return "Goal reached";
    // Each call also moves on to the next goal, so repeated calls show the goals in turn: with two
    // goals, index 1 returns the second and stores (1 + 1) % 2 = 0. An index left from a longer
    // list starts again at 0.
    const size_t index = static_cast<size_t>(m_CustomGoalIndex) < goals.size() ? static_cast<size_t>(m_CustomGoalIndex) : 0;
    m_CustomGoalIndex = static_cast<int16_t>((index + 1) % goals.size());
    return goals[index]->GetGoalText();
}
bool LiveOpsChallengeManager::HasMoreThenOneTarget() const {
    return m_HasCustomGoal && m_SkillMatchConfig && m_SkillMatchConfig->GetCustomTargetConditionList().size() > 1;
}
std::vector<std::string> LiveOpsChallengeManager::GetPlayerNames(const SkillMatchData& match) const {
    return SkillMatchConfig::GetPlayerNames(match);
}

// --- The end of a match

void LiveOpsChallengeManager::OnMatchEnd(EMatchStatus status) {
    m_MatchStatus = Game()->MatchScoreManager->MatchResult = status;
    // The progress exists only after `GetProgressData` has been called. Without it, or without an
    // entry for this match, the result is kept for the match but not written to the user's data.
    if (!m_ModeProgressData || m_ModeProgressData->empty()) return;
    const auto entry = std::ranges::find(*m_ModeProgressData, m_CurrentMatchId, &ModeProgressData::m_MatchId);
    if (entry == m_ModeProgressData->end()) return;
    if (status == EMatchStatus::WIN) entry->m_Completed = true; // stays true, even if the user loses a later try
    SetProgressData();
}
// Pays the daily match ahead of the closing cutscene. `IsDailyRewardPaid` tells
// `OnMatchCompletedCutSceneExecuted` not to pay again; it is set anew at each call, so a lost
// match or another kind of series clears it.
void LiveOpsChallengeManager::PayRewardOfDailyMatch() {
    IsDailyRewardPaid = HasNewMatchEveryDay() && HasUserWon(*Game()->MatchScoreManager);
    if (!IsDailyRewardPaid) return;
    PayRewardOnce();
    CGameModuleHandler::Instance()->SavingLogic(); // the save must contain the id under which the reward is paid
}
// In a scripted match, level scores are enough for a user who is fielding. A draw then becomes a
// win below, while a batting user keeps the draw and goes the way of a failure.
bool LiveOpsChallengeManager::IsWonByTie() const { return IsSkillMatch() && !S::IsPlayerBatting; }
void LiveOpsChallengeManager::OnMatchCompletedCutSceneExecuted() {
    if (m_WinningTeamForCutscene == CutSceneState::None) { // no condition has decided the match, so the score does
        const auto score = Game()->MatchScoreManager;
        score->SetMatchResult();
        OnMatchEnd(IsWonByTie() && score->MatchResult == EMatchStatus::DRAW ? EMatchStatus::WIN : score->MatchResult);
    }
    if (m_MatchStatus == EMatchStatus::WIN && !IsDailyRewardPaid) PayRewardOnce();
    // The save is deleted after the reward was handed over, so closing the game in between does
    // not lose it. It must be gone before the next phase, or the finished match would be offered
    // again.
    ClearLiveOpsChallengeProgressMatchData();
    VQ_UIManager::Instance()->HideAllpages();
    if (m_MatchStatus == EMatchStatus::WIN)
        OnChallengeComplete();
    else
        OnChallengeFail();
}
void LiveOpsChallengeManager::OnChallengeComplete() {
    if (m_StateToTransitOnComplete != CInGameState_StateEvents::None) ChangeMatchPhaseTo(m_StateToTransitOnComplete);
}
void LiveOpsChallengeManager::ChangeMatchPhaseTo(CInGameState_StateEvents phase) {
    if (CInGameFSM::InGameFSM()->GetStateByTransitionEvent(phase))
        return CGameModuleHandler::Instance()->InGameChangeStateTo(phase);
    DebugUtils::Error(Object().Name + " leads to a phase that does not exist: " + NameOf(phase));
    Exit(); // leaves the match, because otherwise the user would see an empty ground without any page
}
void LiveOpsChallengeManager::OnChallengeFail() {
    // Counts over several tries, because `Cleanup` does not reset it. With three entries, the
    // failures count 1, 2, 3 and then 1 again.
    ++m_FailCount;
    const auto& states = m_StateToTransitOnBasedOnFailCount;
    if (states.empty()) return;
    if (m_FailCount > std::ssize(states)) m_FailCount = 1;
    // Entries are found by their own `m_FailCount`, not by their position, so the numbers must run
    // from 1 to the number of entries without a gap.
    const auto next = std::ranges::find(states, m_FailCount, &StateToTransitOnBasedOnFailCount::m_FailCount);
    if (next == states.end())
        return DebugUtils::Error(Object().Name + " does not know what follows failure " + std::to_string(m_FailCount));
    ChangeMatchPhaseTo(next->m_StateToTransit);
}
// Leaves the series that the game currently runs, which need not be this object.
void LiveOpsChallengeManager::OnTaskAlreadyCompleted() {
    if (const auto series = Game()->m_CurrentLiveOpsChallengeManager) series->Exit();
}
void LiveOpsChallengeManager::ClearLiveOpsChallengeProgressMatchData() {
    if (const std::string file = S::GetMatchFileName(); !file.empty()) CGameModuleHandler::Instance()->DeleteMatchData(file);
}

void LiveOpsChallengeManager::LeaveMatch() {
    Game()->ScoreClickSkipCallback();
    Cleanup();
    if (const auto camera = Game()->MainCamera()) camera->SetEnabled(false);
}
void LiveOpsChallengeManager::Retry() {
    // Must be set before `LeaveMatch`, because `Cleanup` keeps the stadium scene loaded when it
    // sees this flag.
    Game()->m_isLiveopsRetry = true;
    LeaveMatch();
    // The new match is set up only after the old one has been left, since both use the same match
    // data and score manager. `m_CurrentMatchId` survives `Cleanup` and names the match to repeat.
    CSceneLoadingHandler::Instance()->RunAfterLeavingMatch([self = Ref(this)] {
        if (self) self->SetUpSelectedMatch(self->m_CurrentMatchId);
    });
}
// The scene loader opens the next page once the match has been left.
void LiveOpsChallengeManager::Exit() {
    LeaveMatch();
    SetAudioStatus();
}
void LiveOpsChallengeManager::Cleanup() {
    if (m_SkillMatchConfig) m_SkillMatchConfig->Clear();
    m_HasCustomGoal = false;
    m_SkillMatchAiBowlerSequence = nullptr;
    m_FieldingPreseTypes.clear();
    // The score manager outlives the match, so a callback that stayed here could still be called
    // for a later one.
    Game()->MatchScoreManager->QuickMatchResultCallback = nullptr;
    m_WinningTeamForCutscene = CutSceneState::None;
    if (!Game()->m_isLiveopsRetry) RemoveUnNecessaryScene(NameOf(S::m_SelectedStadiumScene));
    if (const auto batsmen = CGameModuleHandler::Instance()->BatsmanModuleHandler()) batsmen->m_ProvisionalRuns = 0;
}
void LiveOpsChallengeManager::SetAudioStatus() {
    if (CGameSoundManager::Instance) CGameSoundManager::Instance->SetAudioMute(false);
}
void LiveOpsChallengeManager::RemoveUnNecessaryScene(const std::string& scene) {
    if (Scenes::IsLoaded(scene)) Scenes::Unload(scene);
}

// --- Fees and rewards

int LiveOpsChallengeManager::GetSoftCurrencyBet(const std::string& matchId) {
    // Before a list has been read there is no config, and this and the three amounts below are 0.
    // Since 0 means a free entry, read the list before charging a fee.
    return m_SkillMatchConfig ? m_SkillMatchConfig->GetSoftCurrencyBet(matchId) : 0;
}
int LiveOpsChallengeManager::GetSoftCurrencyReward(const std::string& matchId) {
    return m_SkillMatchConfig ? m_SkillMatchConfig->GetSoftCurrencyReward(matchId) : 0;
}
int LiveOpsChallengeManager::GetCashCurrencyBet(const std::string& matchId) {
    return m_SkillMatchConfig ? m_SkillMatchConfig->GetCashCurrencyBet(matchId) : 0;
}
int LiveOpsChallengeManager::GetCashCurrencyReward(const std::string& matchId) {
    return m_SkillMatchConfig ? m_SkillMatchConfig->GetCashCurrencyReward(matchId) : 0;
}
// True means that the payment was started, not that it succeeded; `onPaid` tells that. Cash goes
// before coins: a match with 5 cash and 100 coins costs 5 cash. A free or already paid entry calls
// `onPaid` before this function returns. If the user has too little, a popup opens and the result
// is false.
bool LiveOpsChallengeManager::DeductBetAmountForSelectedMatchEntry(const std::string& matchId, std::function<void()> onPaid) {
    const int cash = GetCashCurrencyBet(matchId), coins = GetSoftCurrencyBet(matchId);
    const bool isInCash = cash >= 1, isFree = IsEntryFeePaid(matchId);
    const int fee = isFree ? 0 : isInCash ? cash : coins;
    if (fee > (isInCash ? S::GetUserPremiumCurrency() : S::GetUserCurrency())) {
        S::InvokeInsufficientCurrencyPopup(isInCash ? CatalogItemType::CASH : CatalogItemType::COINS);
        return false;
    }
    PayEntryFee(matchId, fee, isInCash, [mode = m_GameMode, matchId, onPaid, cash, coins, isFree](bool isPaid) {
        if (!isPaid) return CGenericDB::ShowMessage("ENTRY FEE", PlayfabManager::PaymentErrorText());
        SetCurrentMode(mode); // the reports name it
        if (!isFree) SeriesOutcomes::ReportPayment("c_debit_pc", cash, matchId, "entry_fee", "_entry_fee", false);
        if (!isFree && cash <= 0) SeriesOutcomes::ReportPayment("c_debit_gc", coins, matchId, "entry_fee", "_entry_fee", true);
        if (onPaid) onPaid();
    });
    return true;
}
std::string LiveOpsChallengeManager::PaidEntryFeeKey() const {
    // Contains the mode and the account, so that accounts on the same device do not use each
    // other's paid fees.
    return "PaidTry_" + NameOf(m_GameMode) + PlayfabManager::PlayfabId;
}
std::vector<std::string> LiveOpsChallengeManager::MatchesWithPaidEntryFee() const {
    if (const char* older = "FlashbackSuperOverPaid"; // older games kept them there for all accounts of the device
        m_GameMode == CGameFSM_EGameMode::FlashbackSuperOver && Preferences::Has(older)) {
        // Moves the old entries to the account that is logged in now. The old key is deleted
        // afterwards, so this happens once.
        Preferences::Set(PaidEntryFeeKey(), Preferences::Get(PaidEntryFeeKey(), "") + Preferences::Get(older, ""));
        Preferences::Delete(older);
    }
    // Each id is stored with a semicolon before it. The text ";a;b" therefore splits into an empty
    // part, "a" and "b", and the empty part is removed.
    auto matches = SkillMatchTexts::Split(Preferences::Get(PaidEntryFeeKey(), ""), ';');
    std::erase(matches, "");
    return matches;
}
bool LiveOpsChallengeManager::IsEntryFeePaid(const std::string& matchId) const {
    const auto paid = MatchesWithPaidEntryFee();
    // the day may have ended between the payment and the match
    return HasNewMatchEveryDay() ? !paid.empty() : std::ranges::count(paid, matchId) > 0;
}
void LiveOpsChallengeManager::RememberPaidEntryFee(const std::string& matchId) const {
    // An id is not noted twice. In a series with a new match every day, any noted id counts as
    // paid, so no second one is added.
    if (!IsEntryFeePaid(matchId)) Preferences::Set(PaidEntryFeeKey(), Preferences::Get(PaidEntryFeeKey(), "") + ';' + matchId);
}
void LiveOpsChallengeManager::ForgetPaidEntryFee(const std::string& matchId) const {
    // Returns early for free matches, which spares them the wait for the disk.
    if (!IsEntryFeePaid(matchId)) return;
    WaitForBackgroundWrites(); // the save must exist first, so that the user never has to pay twice
    // Forgetting "a" in ";a;b" leaves ";b". In a daily series `left` stays empty, so the whole key
    // goes, whatever day its id came from.
    std::string left;
    if (!HasNewMatchEveryDay())
        for (const std::string& other : MatchesWithPaidEntryFee())
            if (other != matchId) left += ';' + other;
    left.empty() ? Preferences::Delete(PaidEntryFeeKey()) : Preferences::Set(PaidEntryFeeKey(), left);
}
void LiveOpsChallengeManager::PayEntryFee(const std::string& matchId, int amount, bool isInCash, std::function<void(bool)> done) {
    // Nothing to pay counts as paid. `done` then runs immediately and no fee is noted.
    if (amount <= 0) return done(true);
    const auto answer = [self = Ref(this), matchId, done](bool isPaid) {
        if (!self) return;
        // this record of the paid fee is deleted once the match itself has been saved
        if (isPaid) self->RememberPaidEntryFee(matchId);
        done(isPaid);
    };
    isInCash ? S::DeductPremiumCurrency(amount, answer) : S::DeductUserCurrency(amount, answer);
}
void LiveOpsChallengeManager::PayReward() {
    SeriesOutcomes::ReportPayment("c_credit_gc", GetSoftCurrencyReward(m_CurrentMatchId), m_CurrentMatchId, "reward", "_reward",
                                  true);
    SeriesOutcomes::ReportPayment("c_credit_pc", GetCashCurrencyReward(m_CurrentMatchId), m_CurrentMatchId, "reward", "_reward",
                                  false);
    AddRewardAmountOnSelectedMatchComplete(m_CurrentMatchId);
}
void LiveOpsChallengeManager::AddRewardAmountOnSelectedMatchComplete(const std::string& matchId) {
    // `m_Once` identifies this match's payment. The currency is appended so that cash and coins
    // have different ids and one is not taken for a repetition of the other. Without match data
    // the id is empty.
    const auto played = Game()->MatchScoreManager->m_UserMatchData;
    for (const auto& [currency, amount] :
         {std::pair(ZRTCurrency::PC, GetCashCurrencyReward(matchId)), std::pair(ZRTCurrency::GC, GetSoftCurrencyReward(matchId))})
        if (amount > 0)
            Owed::AddAndPay({.Once = played ? played->m_Once + currency : "", .Currency = currency, .Amount = amount});
}

// --- The user's progress

std::vector<ModeProgressData>& LiveOpsChallengeManager::GetProgressData() {
    // Reads the stored data anew at each call and replaces the list, so unsaved changes are lost
    // and references from earlier calls become invalid.
    return m_ModeProgressData.emplace(LiveDocument::ReadUserData<std::vector<ModeProgressData>>(m_ProgressKey));
}
void LiveOpsChallengeManager::SetProgressData() {
    const auto services = PlatformServices::Instance();
    // Writes the whole list, not just the changed entry. If it was not read before, nothing is
    // written, so stored progress is not replaced by an empty list.
    if (services && m_ModeProgressData) services->SetUserData(m_ProgressKey, WriteJson(*m_ModeProgressData));
}

DESCRIBE(LiveOpsChallengeManager, m_MatchConfigAssetKey, m_ProgressKey, m_InstructionPageId, m_GameMode,
         m_StateToTransitOnComplete, m_StateToTransitOnBasedOnFailCount)
