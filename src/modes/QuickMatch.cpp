#include "modes/QuickMatch.h"
#include "data/CGameSettings_Cards.h"
#include "data/CGameSettings_Features.h"
#include "data/CGameSettings_Files.h"
#include "data/CGameSettings_Match.h"
#include "data/CGameSettings_Preferences.h"
#include "data/CGameSettings_Sides.h"
#include "data/DataManager.h"
#include "economy/CAdsController.h"
#include "flow/CGameFSM.h"
#include "flow/CGameFSMEnums.h"
#include "flow/CGameState.h"
#include "flow/CSceneLoadingHandler.h"
#include "flow/MatchSetUp.h"
#include "foundation/CUtilities_Text.h"
#include "foundation/CatalogItemType.h"
#include "foundation/GameModes.h"
#include "foundation/ModeEnums.h"
#include "foundation/ModeInfo.h"
#include "match/CCheckPointData.h"
#include "match_screens/MatchPages.h"
#include "menus/UnfinishedMatches.h"
#include "modes/TutorialManager.h"
#include "platform/core/Describe.h"
#include "platform/interface/Interface.h"
#include "platform/services/Service.h"
#include "platform/services/Services.h"
#include "platform/storage/Storage.h"
#include "presentation/MenuSounds.h"
#include "services/CRemoteConfigItems.h"
#include "services/GenericAnalyticsEvents.h"
#include "store/CConsumableItemsVisibilityHandler.h"

using MatchPages::Show, MatchPages::WriteText;
namespace S = CGameSettings;
using Level = CGameSettings_DifficultySettings;

namespace {
// y of the tabs for the match length, depending on whether the page shows difficulty settings.
constexpr float TabsYWithDifficulty = 25, TabsYWithoutDifficulty = -60;

void HighlightSelectedTab(const std::vector<Ref<SceneObject>>& selected, const std::vector<Ref<SceneObject>>& unselected,
                          int chosen) {
    for (size_t i = 0; i < selected.size(); ++i) Show(selected[i], static_cast<int>(i) == chosen);
    for (size_t i = 0; i < unselected.size(); ++i) Show(unselected[i], static_cast<int>(i) != chosen);
}
} // namespace

int QuickMatch::CoinValueOf(eRemoteItemType type) {
    const auto* item = CRemoteConfigItems::GetItemData(type);
    return item ? item->GameCurrencyValue.value_or(0) : 0;
}
std::span<const COvers> QuickMatch::MatchLengths() const {
    static constexpr std::array<COvers, 5> All{{{2, 1}, {5, 2}, {10, 3}, {20, 6}, {50, 10}}};
    return All;
}

void QuickMatch::Init() {
    TwoTeamsPage::Init();
    if (over_difficultyParent)
        over_difficultyParent->Place.y = S::m_EnableDifficultySettings ? TabsYWithDifficulty : TabsYWithoutDifficulty;
    Show(difficultyOptions, S::m_EnableDifficultySettings);
    Show(m_Note, !S::m_EnableDifficultySettings);

    ListFeesAndRewards();
    const auto& teams = DataManager::Instance()->teamsData;
    ListTeams(TeamIds, TeamNames);
    const auto game = CGameFSM::S_FSM;
    const int user = HasUserComeBack() ? playerTeamId : S::UserTeamID();
    const int opponent = HasUserComeBack() ? opponentTeamId : game->OppositionTeamID();
    playerTeamId = opponentTeamId = -1;
    if (!TeamIds.empty()) {
        // a team that is no longer in the list is replaced by the first one
        myTeamIndex = std::max(0, DataManager::GetIndexOfFrom(teams, user));
        oppponentTeamIndex = std::max(0, DataManager::GetIndexOfFrom(teams, opponent));
        if (game->IsOfflineGame() && oppponentTeamIndex == myTeamIndex)
            SelectNextOrPreviousTeam(oppponentTeamIndex, myTeamIndex, 1);
        playerTeamId = TeamIds[static_cast<size_t>(myTeamIndex)];
        opponentTeamId = TeamIds[static_cast<size_t>(oppponentTeamIndex)];
        ShowSide(true);
        ShowSide(false);
    }
    for (const auto& choice : {m_PitchTypes, m_OutfieldTypes})
        if (choice) choice->Set(0);
    const auto offer = qMConsumableItemsVisibilityHandler;
    if (!offer) return;
    const bool wantsToPay = HasUserComeBack() && offer->m_BtnPlay->IsActive();
    offer->HandleConsumaleItemsVisibility();
    if (wantsToPay) offer->OnEntryFeeOptionSelected();
    if (Service<Adverts>().IsReady(Advert::Rewarded) && !IsPaidWithAdvert()) return;
    Show(offer->m_WatchAdPanel, false); // no advert is available, or the user has watched it already
    offer->OnEntryFeeOptionSelected();
}
void QuickMatch::ActivateOnInit() {
    TwoTeamsPage::ActivateOnInit();
    SettDifficultySettings(HasUserComeBack() ? m_selectedDifficulty : static_cast<int>(Level::ROOKIE), false);
    SelectInitialLength();
}
void QuickMatch::SelectInitialLength() {
    const auto lengths = MatchLengths();
    const auto last = std::ranges::find(lengths, overs, &COvers::m_NumberOfOver);
    SwitchOverButton(HasUserComeBack() && last != lengths.end() ? static_cast<int>(last - lengths.begin()) : 0);
}
void QuickMatch::onClickBack() {
    MenuSounds::PlayClick();
    CGameFSM::S_FSM->onQuickMatchBackClick();
}

// --- Length and difficulty

void QuickMatch::OnOversTab(Ref<SceneObject> tab) { oversClicked(tab->SiblingIndex()); }
void QuickMatch::oversClicked(int tab) {
    MenuSounds::PlayClick();
    SwitchOverButton(tab);
}
void QuickMatch::SwitchOverButton(int tab) {
    HighlightSelectedTab(overSelected, overUnselected, tab);
    if (tab < 0 || static_cast<size_t>(tab) >= MatchLengths().size()) return;
    const COvers& length = MatchLengths()[static_cast<size_t>(tab)];
    SetOversForMatch(length.m_NumberOfOver, length.m_PowerPlayOver);
}
void QuickMatch::SetOversForMatch(int16_t overCount, int16_t powerPlayOvers) {
    overs = overCount;
    m_CurrentSelectedOvers = {overCount, powerPlayOvers};
    UpdateEntryFeeAndRewards();
}
void QuickMatch::ListFeesAndRewards() {
    const ModeInfo& mode = CurrentMode();
    m_OverSelectionItems.clear();
    for (const COvers& length : MatchLengths())
        for (const Level level : {Level::ROOKIE, Level::PRO, Level::LEGEND}) {
            const auto item = [&](std::string name) {
                if (const size_t star = name.find('*'); star != name.npos)
                    name.replace(star, 1, std::to_string(length.m_NumberOfOver));
                if (mode.HasDifficultyLevels) name += "_" + NameOf(level);
                return EnumMemberNamed<eRemoteItemType>(name).value_or(eRemoteItemType());
            };
            m_OverSelectionItems.push_back({length.m_NumberOfOver, static_cast<int>(level), item(mode.EntryFeeItem),
                                            item(mode.WinRewardItem), item(mode.LossRewardItem)});
        }
}
const OverSelectionItem* QuickMatch::SelectedItem() const {
    const auto item = std::ranges::find_if(m_OverSelectionItems, [this](const OverSelectionItem& row) {
        return row.Over == overs && row.Difficulty == m_selectedDifficulty;
    });
    return item == m_OverSelectionItems.end() ? nullptr : &*item;
}
bool QuickMatch::IsPaidWithAdvert() const { // always false for test matches, whose page offers no advert
    return qMConsumableItemsVisibilityHandler && Preferences::Get(WatchedAdvertKey, false);
}
void QuickMatch::UpdateEntryFeeAndRewards() {
    const auto* item = SelectedItem();
    m_MatchEntryFee = item && !IsPaidWithAdvert() ? CoinValueOf(item->EntryFeeItemType) : 0;
    int lowest = m_MatchEntryFee;
    for (const OverSelectionItem& other : m_OverSelectionItems)
        if (other.Difficulty == m_selectedDifficulty) lowest = std::min(lowest, CoinValueOf(other.EntryFeeItemType));
    if (CanPlayCheapestWithoutCoins() && m_MatchEntryFee == lowest && S::GetUserCurrency() < lowest) m_MatchEntryFee = 0;
    WriteText(Fee_txt, m_MatchEntryFee == 0 ? "Free" : std::to_string(m_MatchEntryFee));
    WriteText(Reward_txt, item ? CoinValueOf(item->WinRewardItemType) : 0);
}

void QuickMatch::OnDifficultyTab(Ref<SceneObject> tab) {
    MenuSounds::PlayClick();
    OnDiffucultyButtonClicked(tab->SiblingIndex());
}
void QuickMatch::SettDifficultySettings(int level, bool refresh) {
    S::SetDifficultySetting(static_cast<Level>(level));
    m_selectedDifficulty = static_cast<int>(S::DifficultySetting()); // always `PRO` in modes without a choice of difficulty
    const bool isLegend = level == static_cast<int>(Level::LEGEND);
    HighlightSelectedTab(difficultySelected, difficultyUnSelected, level);
    Show(difficultyWarning, isLegend);
    if (!refresh) return; // the page has just been opened, so the user's setting for batting help stays
    S::SetShouldAssistGame(!isLegend);
    UpdateEntryFeeAndRewards();
}

void QuickMatch::OnUnlock(Ref<SceneObject> button) { OverUnlockButtonClicked(button == over1_ads_Button ? 0 : 1); }
void QuickMatch::OverUnlockButtonClicked(int tab) {
    MenuSounds::PlayClick();
    if (!CAdsController::Instance) return;
    CAdsController::Instance->ShowRewardedVideoAd("on_overSelection", [self = Ref<QuickMatch>(this), tab](bool isWatched) {
        if (!self || !isWatched) return;
        Show(tab == 0 ? self->over1_ads_Button : self->over2_ads_Button, false);
        (tab == 0 ? S::IsTwoOverMatchEnabled : S::IsFiveOverMatchEnabled) = true;
        self->oversClicked(tab);
    });
}

// --- The teams

void QuickMatch::OnUserArrow(Ref<SceneObject> arrow) { UserTeamChanged(arrow->SiblingIndex()); }
void QuickMatch::OnOpponentArrow(Ref<SceneObject> arrow) { teamChanged(arrow->SiblingIndex()); }
void QuickMatch::SelectNextOrPreviousTeam(int& index, int other, int change) {
    const int count = static_cast<int>(TeamIds.size());
    const bool mustDiffer = CGameFSM::S_FSM->IsOfflineGame() && count > 1;
    if (count == 0 || (change != 0 && change != 1)) return;
    do index = (index + (change == 1 ? 1 : count - 1)) % count;
    while (mustDiffer && index == other);
}
void QuickMatch::UserTeamChanged(int change) {
    if (TeamIds.empty() || CGameFSM::S_FSM->IsMultiplayerPeerGame()) return;
    MenuSounds::PlayClick();
    SelectNextOrPreviousTeam(myTeamIndex, oppponentTeamIndex, change);
    playerTeamId = TeamIds[static_cast<size_t>(myTeamIndex)];
    ShowSide(true);
}
void QuickMatch::teamChanged(int change) {
    if (TeamIds.empty() || CGameFSM::S_FSM->IsMultiplayerMasterGame()) return;
    MenuSounds::PlayClick();
    SelectNextOrPreviousTeam(oppponentTeamIndex, myTeamIndex, change);
    opponentTeamId = TeamIds[static_cast<size_t>(oppponentTeamIndex)];
    ShowSide(false);
}
void QuickMatch::ShowSide(bool isUser) {
    const int id = isUser ? playerTeamId : opponentTeamId;
    ShowTeam(isUser, id, DataManager::Instance()->GetTeamDataByID(id, S::TeamIdMode::DefaultMode)->Name);
}

// --- Starting the match

GoOnObstacle QuickMatch::GoOn(const UnfinishedMatch& match) {
    S::Quick_Match_Id = "qm_" + S::RandomString(10);
    TutorialManager::CompleteStepIfCurrent("HostOn1stLaunch");
    if (!MatchSetUp::LoadTeams(CGameFSM_EGameMode::QuickMatch)) return GoOnObstacle::NotLoaded;
    UnfinishedMatches::Resume(match);
    return GoOnObstacle::None;
}
void QuickMatch::PlayAfterAdvert() {
    Preferences::Set(WatchedAdvertKey, true);
    UpdateEntryFeeAndRewards();
    InitiateGamePlay();
}
void QuickMatch::InitiateGamePlay() {
    MenuSounds::PlayClick();
    if (playerTeamId == -1 || opponentTeamId == -1) return;
    const auto game = CGameFSM::S_FSM;
    // The user has come back from the ground because the answer to the payment was lost, but the account has taken the fee.
    // Before another match takes the place of the paid one, the game asks.
    if (UnfinishedMatches::Offer()) return;
    S::CompletedCheckPoint = S::ECheckPoints::TEAM_SELECTION_COMPLETED;
    S::SetUserTeamID(playerTeamId);
    game->SetUserTeamPlayerData();
    game->SetInitialPlaying11(playerTeamId);
    S::SetOppoTeamID(opponentTeamId);
    game->SetInitialPlaying11(opponentTeamId);

    const int coins = S::GetUserCurrency();
    if (coins < m_MatchEntryFee) return S::InvokeInsufficientCurrencyPopup(CatalogItemType::COINS);
    S::m_Match_Entry_Fee_GC = m_MatchEntryFee; // the fee is only paid after the user has chosen the stadium
    S::m_Match_Entry_Fee_PC = 0;
    GenericAnalyticsEvents::EconomyBIeventsEntry("c_debit_gc", S::TeamIdMode::QuickMatch, std::to_string(m_MatchEntryFee),
                                                 S::Quick_Match_Id, "sink", "entry_fee", "quickmatch_entry_fee",
                                                 std::to_string(coins - m_MatchEntryFee), true);
    const auto* item = SelectedItem();
    S::m_Reward_Win_QuickMatch = item ? CoinValueOf(item->WinRewardItemType) : 0;
    S::m_Reward_Loss_QuickMatch = item ? CoinValueOf(item->LooseRewardType) : 0;
    const auto length = std::make_shared<COvers>(m_CurrentSelectedOvers);
    CSceneLoadingHandler::Instance()->UnloadScene(S::m_SelectedStadiumScene);
    game->TeamSelectionNextButtonClicked(S::UserTeamID(), S::OppoTeamID(), 1, length);
    SaveMatchSetUp(item, length);
}
void QuickMatch::SaveMatchSetUp(const OverSelectionItem* item, std::shared_ptr<COvers> length) {
    const auto copyOf = [](eRemoteItemType type) {
        const auto* data = CRemoteConfigItems::GetItemData(type);
        return data ? std::make_shared<CItemData>(*data) : nullptr;
    };
    const auto point = std::make_shared<CCheckPointData>();
    point->m_GameMode = CGameFSM::S_FSM->CurrentGameMode;
    point->m_CompletedCheckPoint = S::CompletedCheckPoint;
    point->m_TournamentMode = S::ETournamentMode::None;
    point->m_UserTeamID = S::UserTeamID();
    point->m_OppoTeamID = S::OppoTeamID();
    point->m_Match_Entry_Fee_GC = S::m_Match_Entry_Fee_GC;
    point->m_Match_Entry_Fee_PC = S::m_Match_Entry_Fee_PC;
    point->m_NumberOfOver = length->m_NumberOfOver;
    point->m_PowerPlayOver = length->m_PowerPlayOver;
    point->m_CurrentStadiumID = S::CurrentStadiumID;
    point->m_Reward_Win_QuickMatch = S::m_Reward_Win_QuickMatch;
    point->m_Reward_Loss_QuickMatch = S::m_Reward_Loss_QuickMatch;
    point->over = std::move(length);
    if (item) {
        point->m_winItemType = static_cast<int>(item->WinRewardItemType);
        point->m_looseItemType = static_cast<int>(item->LooseRewardType);
        point->itemDataWIN = copyOf(item->WinRewardItemType);
        point->itemDataLoose = copyOf(item->LooseRewardType);
    }
    S::CheckPointData = point;
    S::SaveCurrentMatchSetUp(*point);
}

DESCRIBE(QuickMatch, m_OverSelectionItems, overSelected, overUnselected, difficultySelected, difficultyUnSelected,
         difficultyOptions, difficultyWarning, over_difficultyParent, m_Note, over1_ads_Button, over2_ads_Button, Fee_txt,
         Reward_txt, m_PitchTypes, m_OutfieldTypes, qMConsumableItemsVisibilityHandler)
DESCRIBE_ACTIONS(QuickMatch, OnOversTab, OnUnlock, OnDifficultyTab, OnUserArrow, OnOpponentArrow, OnNextButtonClicked,
                 onClickBack)
