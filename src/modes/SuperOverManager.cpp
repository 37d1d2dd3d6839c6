#include "modes/SuperOverManager.h"
#include "batting/CBatsman.h"
#include "data/BallEnums.h"
#include "data/CGameSettings_Cards.h"
#include "data/CGameSettings_Files.h"
#include "data/CGameSettings_Innings.h"
#include "data/CGameSettings_Match.h"
#include "data/CGameSettings_Preferences.h"
#include "data/CGameSettings_Progress.h"
#include "data/CQBModelPlayer.h"
#include "data/CQBTeamManagement.h"
#include "data/GameModeAssetName.h"
#include "data/SerializedSave.h"
#include "economy/Catalog.h"
#include "economy/Owed.h"
#include "flow/CGameFSM.h"
#include "flow/CGameFSMEnums.h"
#include "flow/CGameState.h"
#include "flow/CSceneLoadingHandler.h"
#include "flow/MatchSetUp.h"
#include "foundation/DebugUtils.h"
#include "foundation/GameModes.h"
#include "foundation/ModeEnums.h"
#include "foundation/ModeInfo.h"
#include "foundation/VQ_UIManager.h"
#include "foundation/WaitingCover.h"
#include "match/CCheckPointData.h"
#include "match/CGameModuleHandler.h"
#include "match/Overs.h"
#include "menus/UnfinishedMatches.h"
#include "officials/OfficialsEnums.h"
#include "platform/core/Describe.h"
#include "platform/rendering/Rendering.h"
#include "platform/storage/Storage.h"
#include "scoring/CBallDataVO.h"
#include "scoring/CMatchData.h"
#include "scoring/CMatchDataVO.h"
#include "scoring/CMatchScoreManager.h"
#include "scoring/CTeamDataVO.h"
#include "services/GenericAnalyticsEvents.h"
#include "services/PlatformServices.h"
#include "tournaments/TournamentEnums.h"

namespace S = CGameSettings;
using Mode = CGameFSM_EGameMode;
using enum CGameState_StateEvents;
using enum eSkillMatchInning;

namespace {
constexpr const char *UserTeamKey = "FlashbackSuperOverUserTeamID", *OpponentTeamKey = "FlashbackSuperOverOppoTeamID";
Ref<CGameFSM> Game() { return CGameFSM::S_FSM; }
// The name of the mode is part of each key, because each super over mode stores its own match.
std::string KeyForCurrentMode(const char* name) { return NameOf(Game()->CurrentGameMode) + name; }
void ShowMainCamera(bool isOn) {
    if (const auto camera = Game()->MainCamera()) camera->SetEnabled(isOn);
}
std::vector<std::pair<const char*, std::vector<int> SuperOverManager::*>> ExcludedPlayerLists() {
    return {{"SuperOverTeam1BattedList", &SuperOverManager::m_Team1BattedList},
            {"SuperOverTeam1BowledList", &SuperOverManager::m_Team1BowledList},
            {"SuperOverTeam2BattedList", &SuperOverManager::m_Team2BattedList},
            {"SuperOverTeam2BowledList", &SuperOverManager::m_Team2BowledList}};
}
} // namespace

// --- Starting the match

void SuperOverManager::Initialize(const std::string& matchList) {
    LiveOpsChallengeManager::Initialize(matchList);
    m_LoadingSuperOverMatch = false;
    for (const auto& [key, list] : ExcludedPlayerLists()) (this->*list).clear();
    SubscribeToBalls(true);
}
void SuperOverManager::SubscribeToBalls(bool isOn) {
    const auto hub = CGameModuleHandler::Instance();
    if (!hub) return;
    // removes an older subscription, because the mode may have been opened before
    hub->OnBeforeBallResetDone.Remove(BallResetSubscription);
    BallResetSubscription = isOn ? hub->OnBeforeBallResetDone.Add(this, [this] { OnBallResetDone(); }) : 0;
}
void SuperOverManager::OnSetupButtonClicked(const std::string& index) {
    int place = 0;
    if (Game()->IsLiveOpsModeMatchSetupBasedOnDisplayOrder()) {
        const auto found = std::ranges::find(m_ListOfSkillMatches, index, [](const auto& match) { return match->MatchId; });
        place = static_cast<int>(found - m_ListOfSkillMatches.begin());
    } else if (const auto parts = SkillMatchTexts::Split(index, '_'); parts.size() > 2) {
        place = std::atoi(parts[2].c_str()) - 1;
    }
    SetUpCurrentSuperOver(place);
    if (m_currentSuperOverMatchData) Game()->ChangeStateToSuperOverScoreCard();
}
void SuperOverManager::SetUpCurrentSuperOver(int index) {
    m_IsMatchDraw = m_IsTeam01Batting = false;
    if (m_ListOfSkillMatches.empty()) return;
    if (index < 0 || index >= std::ssize(m_ListOfSkillMatches))
        return DebugUtils::Error(Object().Name + " has no match " + std::to_string(index));
    m_currentSuperOverMatchData = m_ListOfSkillMatches[static_cast<size_t>(index)];
    S::LiveChallenge_Match_Id = m_currentSuperOverMatchData->MatchId;
}
void SuperOverManager::ResetUserTeamID(int myID, int OPPId) {
    // a copy, because the list of matches is kept, with the scorecards of the sides as they were
    m_currentSuperOverMatchData = std::make_shared<SkillMatchData>(*m_currentSuperOverMatchData);
    auto& match = *m_currentSuperOverMatchData;
    match.UserTeamId = myID;
    match.OpponentTeamId = OPPId;
    if (match.Inning == FirstInning_UserBowling || match.Inning == SecondInning_UserBatting)
        match.Inning = FirstInning_UserBatting;
    else if (match.Inning)
        match.Inning = FirstInning_UserBowling;
}
// The team that batted second in the tied match bats first in the super over. The same rule applies to each further super over.
void SuperOverManager::SetMatchRuleOne() {
    if (!std::exchange(m_IsMatchDraw, false) && m_currentSuperOverMatchData && m_currentSuperOverMatchData->Inning) {
        const auto innings = *m_currentSuperOverMatchData->Inning;
        m_IsTeam01Batting = innings == FirstInning_UserBatting || innings == SecondInning_UserBowling;
    }
    m_IsTeam01Batting = S::IsPlayerBatting = !m_IsTeam01Batting;
    Preferences::Set(KeyForCurrentMode("SuperOverFirst"), m_IsTeam01Batting);
}

void SuperOverManager::OnNextButtonClicked() {
    if (m_LoadingSuperOverMatch || !m_currentSuperOverMatchData) return;
    SetupCompleteMatch(m_currentSuperOverMatchData, false, TOSS_STATE);
    Preferences::Set(KeyForCurrentMode("SuperOverMatch"), m_currentSuperOverMatchData->MatchId);
    m_LoadingSuperOverMatch = true;
    // covered, because who went back now would leave the ground loaded, and the next match would load it a second time
    CSceneLoadingHandler::Instance()->LoadGamePlayForSuperover([self = Ref(this), cover = WaitingCover::Hold(1)] {
        if (!self) return;
        self->m_LoadingSuperOverMatch = false;
        ShowMainCamera(true);
        self->SetMatchRuleOne();
        self->StartMatch(S::IsPlayerBatting);
    });
}
// Each over uses up one letter. A single letter is doubled, because the AI's team may bowl first or second.
void SuperOverManager::SetFieldPresets() {
    auto letters = SkillMatchTexts::Split(m_currentSuperOverMatchData->FieldingPresetList);
    if (letters.size() == 1) letters.push_back(letters.front());
    SetFieldingPresetTypeList(std::move(letters));
}
void SuperOverManager::StartMatch(bool isUserBatting) {
    SubscribeToBalls(true);
    SetFieldPresets();
    Run(StartOnceTeamsAreLoaded(isUserBatting));
}
Routine SuperOverManager::StartOnceTeamsAreLoaded(bool isUserBatting) {
    const auto score = Game()->MatchScoreManager;
    const auto screen = Game()->CurrentState;
    co_await Until([score] {
        return score->m_UserMatchData->m_TeamData.size() == 11 && score->m_OpponentMatchData->m_TeamData.size() == 11;
    });
    if (Game()->CurrentState != screen) co_return; // the user has left the page during the load
    VQ_UIManager::Instance()->HideAllpages();
    isUserBatting ? Game()->TossPlayerSelectedBattingCallback() : Game()->TossPlayerSelectedBowlingCallback();
}

// --- Players who cannot take part again

void SuperOverManager::OnBallResetDone() {
    if (Game()->GetCurrentSuperOverManager().Get() != this) return; // the current match belongs to another mode
    const auto hub = CGameModuleHandler::Instance();
    const auto striker = hub->GetStriker(), nonStriker = hub->GetNonStriker();
    const auto out = striker && striker->m_IsBatsmanOut         ? striker
                     : nonStriker && nonStriker->m_IsBatsmanOut ? nonStriker
                                                                : Ref<CBatsman>();
    if (out && out->QBPlayer()) ExcludeBatsman(out->QBPlayer()->m_iID);
    ExcludeOpponentBowler();
}
void SuperOverManager::CheckLastBallOfSavedMatch() {
    const auto side = Game()->MatchScoreManager->BattingSide()->m_TeamData;
    for (const auto& player : side)
        if (IsWicket(player->m_WicketType)) ExcludeBatsman(player->m_ModelPlayer->m_iID);
    ExcludeOpponentBowler();
}
void SuperOverManager::ExcludeBatsman(int batsman) {
    const auto& side = *Game()->MatchScoreManager->BattingSide();
    if (S::IsPlayerBatting)
        ExcludeFromLaterSuperOvers(side, batsman, m_Team1BattedList, "SuperOverTeam1BattedList");
    else
        ExcludeFromLaterSuperOvers(side, batsman, m_Team2BattedList, "SuperOverTeam2BattedList");
}
void SuperOverManager::ExcludeOpponentBowler() {
    const auto& side = *Game()->MatchScoreManager->BowlingSide();
    if (S::IsPlayerBatting)
        ExcludeFromLaterSuperOvers(side, side.m_CurrentBowlerId, m_Team2BowledList, "SuperOverTeam2BowledList");
}
void SuperOverManager::ExcludeFromLaterSuperOvers(const CMatchDataVO& side, int player, std::vector<int>& list,
                                                  const char* name) {
    const auto found = std::ranges::find(side.m_TeamData, player, [](const auto& line) { return line->m_ModelPlayer->m_iID; });
    const int place = static_cast<int>(found - side.m_TeamData.begin());
    if (found == side.m_TeamData.end() || std::ranges::count(list, place)) return;
    list.push_back(place);
    const std::string key = KeyForCurrentMode(name);
    Preferences::Set(key, Preferences::Get(key, "") + "_" + std::to_string(place));
}
void SuperOverManager::ClearAllBatingAndBowlingList() {
    for (const auto& [key, list] : ExcludedPlayerLists()) {
        (this->*list).clear();
        // The saved lists are cleared, too, because a resumed match would exclude these players again.
        Preferences::Set(KeyForCurrentMode(key), "");
    }
}
void SuperOverManager::ClearAllPlayerPrefList() {
    for (const auto& [key, list] : ExcludedPlayerLists()) Preferences::Set(KeyForCurrentMode(key), "");
    if (Game()->CurrentGameMode != Mode::FlashbackSuperOver) return; // an unfinished flashback match still needs its teams
    for (const char* key : {UserTeamKey, OpponentTeamKey}) Preferences::Set(key, 0);
}
void SuperOverManager::LoadExcludedPlayers() {
    for (const auto& [key, list] : ExcludedPlayerLists()) {
        (this->*list).clear();
        for (const std::string& place : SkillMatchTexts::Split(Preferences::Get(KeyForCurrentMode(key), ""), '_'))
            if (!place.empty()) (this->*list).push_back(std::atoi(place.c_str()));
    }
}
void SuperOverManager::SaveStateAfterTie() {
    Preferences::Set(KeyForCurrentMode("SuperOverTie"), Game()->MatchScoreManager->m_UserMatchData->m_Once);
    Preferences::Set(KeyForCurrentMode("SuperOverTieFirst"), m_IsTeam01Batting);
    for (const auto& [key, list] : ExcludedPlayerLists())
        Preferences::Set(KeyForCurrentMode(key) + "OfTie", Preferences::Get(KeyForCurrentMode(key), ""));
}
void SuperOverManager::RestoreStateAfterTie(const CMatchData& saved) {
    if (saved.m_UserMatchData->m_Once != Preferences::Get(KeyForCurrentMode("SuperOverTie"), "")) return;
    Preferences::Set(KeyForCurrentMode("SuperOverFirst"), Preferences::Get(KeyForCurrentMode("SuperOverTieFirst"), false));
    for (const auto& [key, list] : ExcludedPlayerLists())
        Preferences::Set(KeyForCurrentMode(key), Preferences::Get(KeyForCurrentMode(key) + "OfTie", ""));
}

// --- Going on with an unfinished match

bool SuperOverManager::LoadTeamsAndMatches() {
    SetCurrentMode(m_GameMode);
    const auto names = GameModeAssetName::Instance();
    const std::string matches = names ? PlatformServices::TitleDataText(names->GetSkillMatchDataJsonName(m_GameMode)) : "";
    if (matches.empty() || !MatchSetUp::LoadTeams(m_GameMode)) return false;
    Initialize(matches);
    return true;
}
bool SuperOverManager::GoOnWithSave(const UnfinishedMatch& match) {
    const auto& saved = *match.SavedMatch;
    RestoreStateAfterTie(saved);
    LoadExcludedPlayers();
    m_currentSuperOverMatchData = FindMatch(Preferences::Get(KeyForCurrentMode("SuperOverMatch"), ""));
    if (!m_currentSuperOverMatchData && !m_ListOfSkillMatches.empty()) m_currentSuperOverMatchData = m_ListOfSkillMatches.front();
    if (!m_currentSuperOverMatchData) return false;
    if (m_GameMode == Mode::CustomSuperOver) {
        // the match list only proposes teams; the saved match has those that the user chose
        m_currentSuperOverMatchData->UserTeamId = saved.m_UserMatchData->m_TeamId;
        m_currentSuperOverMatchData->OpponentTeamId = saved.m_OpponentMatchData->m_TeamId;
    }
    m_IsMatchDraw = false;
    m_IsTeam01Batting = Preferences::Get(KeyForCurrentMode("SuperOverFirst"), false);
    PrepareMatchResume(m_currentSuperOverMatchData->MatchId);
    S::LiveChallenge_Match_Id = m_CurrentMatchId;
    m_CurrentMatchType = MatchType::CompleteMatch;
    SubscribeToBalls(true);
    UnfinishedMatches::Resume(match);
    return true;
}
GoOnObstacle FlashbackSuperOverManager::GoOn(const UnfinishedMatch& match) {
    const auto series = Game()->m_FlashbackSuperOverManager.As<FlashbackSuperOverManager>();
    if (!series || !series->LoadTeamsAndMatches()) return GoOnObstacle::NotLoaded;
    if (match.SavedMatch) {
        auto &own = match.SavedMatch->m_UserMatchData, &other = match.SavedMatch->m_OpponentMatchData;
        const int user = Preferences::Get(UserTeamKey, 0); // the user may have taken the other side
        if (user != 0 && user != own->m_TeamId && Preferences::Get(OpponentTeamKey, 0) == own->m_TeamId) std::swap(own, other);
        return series->GoOnWithSave(match) ? GoOnObstacle::None : GoOnObstacle::NotLoaded;
    }
    if (!series->FindMatch(match.Season)) return GoOnObstacle::EventOver;
    series->ClearAllPlayerPrefList();
    series->ClearAllBatingAndBowlingList();
    series->OnSetupButtonClicked(match.Season);
    return GoOnObstacle::None;
}
std::vector<UnfinishedMatch> FlashbackSuperOverManager::FindPaidMatches() {
    const auto series = Game()->m_FlashbackSuperOverManager;
    if (!series) return {};
    // the list of matches is empty until the mode's page has been opened, so it is loaded here
    if (const auto names = GameModeAssetName::Instance(); names && series->m_ListOfSkillMatches.empty())
        series->InitializeMatchData(PlatformServices::TitleDataText(names->GetSkillMatchDataJsonName(Mode::FlashbackSuperOver)));
    std::vector<UnfinishedMatch> all;
    for (const auto& match : series->m_ListOfSkillMatches) {
        if (!series->IsEntryFeePaid(match->MatchId)) continue;
        const auto setUp = std::make_shared<CCheckPointData>(); // these matches have no saved set-up
        setUp->m_GameMode = Mode::FlashbackSuperOver;
        setUp->m_UserTeamID = match->UserTeamId;
        setUp->m_OppoTeamID = match->OpponentTeamId;
        all.push_back({S::GetMatchFileNameFromGameMode(Mode::FlashbackSuperOver), match->MatchId, nullptr, setUp});
    }
    return all;
}
GoOnObstacle CustomSuperOverManager::GoOn(const UnfinishedMatch& match) {
    const auto series = Game()->m_CustomSuperOverManager.As<CustomSuperOverManager>();
    if (!series || !series->LoadTeamsAndMatches()) return GoOnObstacle::NotLoaded;
    if (match.SavedMatch) return series->GoOnWithSave(match) ? GoOnObstacle::None : GoOnObstacle::NotLoaded;
    series->Resume(*match.PaidSetUp);
    return GoOnObstacle::None;
}

// --- The end of the match

void SuperOverManager::PayRewardOnce() { Owed::Add({Game()->MatchScoreManager->m_UserMatchData->m_Once, GetRewardId()}); }
void SuperOverManager::OnChallengeComplete() {
    Game()->MatchScoreManager->SetQuikMatchResult();
    LiveOpsChallengeManager::OnChallengeComplete();
}
void SuperOverManager::ClearLiveOpsChallengeProgressMatchData() {
    if (m_MatchStatus == EMatchStatus::WIN) LiveOpsChallengeManager::ClearLiveOpsChallengeProgressMatchData();
}
void SuperOverManager::OnChallengeFail() {
    Game()->MatchScoreManager->SetQuikMatchResult();
    Game()->MatchScoreManager->MarkAsAddedToStatistics();
    if (m_MatchStatus == EMatchStatus::DRAW) SaveStateAfterTie();
    LiveOpsChallengeManager::OnChallengeFail();
}
void SuperOverManager::RetrySuperOverMatch() {
    Game()->m_isSuperOverRetry = true;
    Game()->ScoreClickSkipCallback();
    Cleanup();
    ShowMainCamera(false);
    CSceneLoadingHandler::Instance()->RunAfterLeavingMatch([self = Ref(this)] {
        if (self) self->RestartMatch();
    });
}
void SuperOverManager::Exit() {
    LiveOpsChallengeManager::Exit();
    SubscribeToBalls(false);
}

void SuperOverManager::ReportToAnalytics(MatchReport what) {
    if (what != MatchReport::Start && what != MatchReport::EndOfInnings) return;
    const auto sides = CQBTeamManagement::TeamNamesInMatch();
    const std::string &event = CurrentMode().EventPrefix, &match = S::LiveChallenge_Match_Id;
    const char* role = S::IsPlayerBatting ? "bat" : "bowl";
    if (what == MatchReport::EndOfInnings)
        return GenericAnalyticsEvents::SuperOverBIEvents(event + "match_complete", match, {}, {}, role, sides.User,
                                                         sides.Opponent, {}, {}, {}, {}, {},
                                                         NameOf(Game()->MatchScoreManager->MatchResult));
    GenericAnalyticsEvents::SuperOverBIEvents(
        event + "match_start", match, NameOf(S::BattingControlType), NameOf(S::BowlingControlType), role, sides.User,
        sides.Opponent, std::to_string(Overs::PerInnings()), NameOf(S::m_SelectedStadiumScene), NameOf(S::m_SelectedDayMode),
        NameOf(S::PitchType), NameOf(S::GetSelectedCommentator()));
}

// --- Fees

void SuperOverManager::SetItemType(CatalogItem& item) {
    if (item.CashPrice > 0)
        item.ItemType = CatalogItemType::CASH;
    else if (item.CoinPrice > 0)
        item.ItemType = CatalogItemType::COINS;
}
std::optional<CatalogItem> SuperOverManager::GetCatalogItemByItemID(std::string_view id) const {
    const auto* found = Catalog::Find(id);
    if (!found) return {};
    CatalogItem item = *found; // a copy, because the store's own item must keep its `ItemType`
    SetItemType(item);
    return item;
}
void SuperOverManager::TryItemPurchase(const std::string& itemID, Callback paid, Callback failed, bool purchaseUsingPremium) {
    const auto item = GetCatalogItemByItemID(itemID);
    if (item && purchaseUsingPremium && item->CashPrice > static_cast<float>(S::GetUserPremiumCurrency()))
        return S::InvokeInsufficientCurrencyPopup(CatalogItemType::CASH);
    if (item && !purchaseUsingPremium && item->CoinPrice > static_cast<float>(S::GetUserCurrency()))
        return S::InvokeInsufficientCurrencyPopup(CatalogItemType::COINS);
    const auto fail = [itemID, failed] {
        DebugUtils::Error("Not Successful Purchase: " + itemID);
        if (failed) failed();
    };
    if (!item) return fail();
    Catalog::Current()->TryItemPurchase(
        itemID,
        [itemID, paid] {
            DebugUtils::Log("Successful Purchased: " + itemID);
            if (paid) paid();
        },
        fail, purchaseUsingPremium);
}
void SuperOverManager::PayWithItemCurrency(const std::string& itemID, Callback paid, Callback failed) {
    const auto item = GetCatalogItemByItemID(itemID);
    TryItemPurchase(itemID, std::move(paid), std::move(failed), item && item->ItemType == CatalogItemType::CASH);
}

// --- Flashback: decides a match from the list

CGameState_StateEvents FlashbackSuperOverManager::SelectionPageState() const { return FLASHBACK_SUPER_OVER_STATE; }
void FlashbackSuperOverManager::OnMatchRetryDebitFee(Callback paid, Callback failed) {
    PayWithItemCurrency(GetRetryFeeId(), std::move(paid), std::move(failed));
}
void FlashbackSuperOverManager::OnNextButtonClicked() {
    if (!m_currentSuperOverMatchData) return;
    const auto& match = *m_currentSuperOverMatchData;
    const int user = Preferences::Get(UserTeamKey, 0), opponent = Preferences::Get(OpponentTeamKey, 0);
    // The match list was loaded again after the user had swapped the teams, so they are swapped once more.
    if (user != 0 && user != match.UserTeamId && opponent == match.UserTeamId) ResetUserTeamID(match.OpponentTeamId, opponent);
    SuperOverManager::OnNextButtonClicked();
}
// Marks the next try as paid: the user has just paid for it, or it is free after a tie.
void FlashbackSuperOverManager::RetrySuperOverMatch() {
    if (m_currentSuperOverMatchData) RememberPaidEntryFee(m_currentSuperOverMatchData->MatchId);
    SuperOverManager::RetrySuperOverMatch();
}
std::string FlashbackSuperOverManager::LastStartedMatchId() {
    return Preferences::Get(NameOf(Mode::FlashbackSuperOver) + "SuperOverMatch", "");
}

// --- Custom: decides a simulated match

CGameState_StateEvents CustomSuperOverManager::SelectionPageState() const { return CUSTOM_SUPER_OVER_STATE; }
void CustomSuperOverManager::OnMatchRetryDebitFee(Callback paid, Callback failed) {
    PayWithItemCurrency(GetRetryFeeId(), std::move(paid), std::move(failed));
}
void CustomSuperOverManager::OnNextButtonClicked() {
    if (!m_currentSuperOverMatchData) return;
    SetMatchRuleOne();
    // Back leads to the choice of the team. Otherwise it would lead to the page before the last quick match's choice of a ground.
    if (const auto grounds = Game()->GetStateByTransitionEvent(STADIUM_SELECTION_STATE))
        grounds->m_lastState = Game()->GetStateByTransitionEvent(SelectionPageState());
    SetupCompleteMatch(m_currentSuperOverMatchData, true, STADIUM_SELECTION_STATE);
}
void CustomSuperOverManager::RetryCustomSuperOver() {
    // The next try is already paid, so it is saved before its first ball.
    if (m_currentSuperOverMatchData) {
        CCheckPointData point;
        point.m_GameMode = Mode::CustomSuperOver;
        point.m_CompletedCheckPoint = CGameSettings_ECheckPoints::TEAM_SELECTION_COMPLETED;
        point.m_UserTeamID = m_currentSuperOverMatchData->UserTeamId;
        point.m_OppoTeamID = m_currentSuperOverMatchData->OpponentTeamId;
        point.m_NumberOfOver = 1;
        point.over = std::make_shared<COvers>(COvers{1, 1});
        point.m_CurrentStadiumID = S::CurrentStadiumID;
        S::SetCheckPointDataGameMode(point);
    }
    SuperOverManager::RetrySuperOverMatch();
}
// Restarts on the same ground, so the user does not choose a stadium again.
void CustomSuperOverManager::RestartMatch() { SuperOverManager::OnNextButtonClicked(); }
void CustomSuperOverManager::StartMatchWithoutToss() {
    if (!m_currentSuperOverMatchData) return;
    if (!S::GetData(S::CUSTOM_SUPEROVER_CHECKPOINT_DATA).empty())
        if (const auto point = S::GetCheckPointData(Mode::CustomSuperOver); point && point->m_UserTeamID != 0) {
            m_currentSuperOverMatchData->UserTeamId = point->m_UserTeamID;
            m_currentSuperOverMatchData->OpponentTeamId = point->m_OppoTeamID;
        }
    SetupCompleteMatch(m_currentSuperOverMatchData, false, TOSS_STATE);
    Preferences::Set(KeyForCurrentMode("SuperOverMatch"), m_currentSuperOverMatchData->MatchId);
    SubscribeToBalls(true);
    SetFieldPresets();
}
void CustomSuperOverManager::Resume(const CCheckPointData& point) {
    using enum CGameSettings_ECheckPoints;
    const auto game = Game();
    if (point.m_CompletedCheckPoint != TEAM_SELECTION_COMPLETED && point.m_CompletedCheckPoint != STADIUM_SELECTION_COMPLETED)
        return game->SetCustomSuperOverState();
    SetUpCurrentSuperOver(0);
    if (!m_currentSuperOverMatchData) return DebugUtils::Error(Object().Name + " has no match");
    ClearAllPlayerPrefList();
    ClearAllBatingAndBowlingList();
    m_currentSuperOverMatchData->UserTeamId = point.m_UserTeamID;
    m_currentSuperOverMatchData->OpponentTeamId = point.m_OppoTeamID;
    // the team has been chosen, so the page for the stadium is next
    if (point.m_CompletedCheckPoint == TEAM_SELECTION_COMPLETED) return OnNextButtonClicked();
    S::SetCheckPointDataWithGameSettings(point);
    SetMatchRuleOne();
    game->MatchScoreManager->InitialiseTeams();
    game->MatchScoreManager->MatchResult = EMatchStatus::OnGoing;
    game->TransitionTo(TOSS_STATE);
}
bool CustomSuperOverManager::IsPaid() {
    return !S::GetData(S::CUSTOM_SUPEROVER_CHECKPOINT_DATA).empty() ||
           SerializedSave::FileExist(S::GetMatchFileNameFromGameMode(Mode::CustomSuperOver));
}

DESCRIBE(SuperOverManager)
DESCRIBE(FlashbackSuperOverManager)
DESCRIBE(CustomSuperOverManager)
