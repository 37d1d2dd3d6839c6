#include "menus/CPlayerSelectionPage.h"
#include "data/CGameSettings_Cards.h"
#include "data/CGameSettings_Files.h"
#include "data/CGameSettings_Match.h"
#include "data/CGameSettings_Sides.h"
#include "data/CQBModelPlayerEnums.h"
#include "data/DataManager.h"
#include "economy/PlayerCard.h"
#include "flow/CGameFSM.h"
#include "flow/CGameFSMEnums.h"
#include "flow/PageStates.h"
#include "foundation/CGenericDB.h"
#include "foundation/EUIPageId.h"
#include "foundation/VQ_UIManager.h"
#include "match/CCheckPointData.h"
#include "match_screens/MatchPages.h"
#include "menus/CPlayerSelectionTile.h"
#include "platform/core/Describe.h"
#include "presentation/MenuSounds.h"
#include "scoring/CMatchScoreManager.h"
#include "tournaments/CVornPremierLeagueFixturePage.h"
#include "tournaments/Tournaments.h"

using MatchPages::Show, MatchPages::WriteText;
using Role = CQBModelPlayer_EPlayerType;

namespace {
template <class T, class U> PlayerCard& CardOf(CPlayerSelectionPage::Cards<T>& cards, const Ref<U>& tile) {
    return std::ranges::find_if(cards, [&](const auto& entry) { return entry.first == tile; })->second;
}
template <class T> int Count(const CPlayerSelectionPage::Cards<T>& cards, std::initializer_list<Role> roles) {
    return static_cast<int>(std::ranges::count_if(
        cards, [&](const auto& entry) { return std::ranges::find(roles, entry.second.m_playerType) != roles.end(); }));
}
} // namespace

// --- Opening the page

void CPlayerSelectionPage::Init() {
    VQ_UIPage::Init();
    Show(m_PlayerSelectionDb, false);
    EnableRoleButtons(false, false);
    if (!HasUserComeBack()) {
        CardsWhenClosed.clear();
        if (m_BtnReset) m_BtnReset->IsUsable = false;
    }
    IsSavingEleven = false;
    WriteText(m_TxtNext, IsOpenedFromSquad() ? "SAVE" : "NEXT");
    ShowPlayerTiles();
}
bool CPlayerSelectionPage::IsOpenedFromSquad() const {
    using enum CGameSettings::TeamIdMode;
    return CGameSettings::m_CurrentTeamIdMode == CareerMode || CGameSettings::m_CurrentTeamIdMode == NONE;
}
Task<> CPlayerSelectionPage::ShowPlayerTiles() {
    const Ref<CPlayerSelectionPage> self(this);
    const int showing = ++TimesOpenedOrClosed;
    const auto stored = co_await CGameSettings::GetPlayerCardsFromServer(CGameSettings::UserTeamID());
    if (!self || showing != TimesOpenedOrClosed) co_return;
    m_PlayerCardsList = stored ? *stored : *CGameSettings::DefaultCards(CGameSettings::UserTeamID());

    const auto data = DataManager::Instance();
    const auto team = data->GetTeamDataByID(CGameSettings::UserTeamID(), CGameSettings::TeamIdMode::DefaultMode);
    const Colour colour = team ? data->GetTeamColorCodeByTeamName(team->Name) : Colour{};
    WriteText(m_TxtCountryName, team ? team->Name : "");
    if (m_ContryFlag) m_ContryFlag->Shown = data->GetTeamIconByID(CGameSettings::UserTeamID());
    CaptainId.reset();
    if (HasUserComeBack()) RestoreUnsavedEleven();
    for (const PlayerCard& card : m_PlayerCardsList) {
        if (card.m_IsCaptain && !CaptainId) CaptainId = card.m_PlayerId;
        const auto object = Instantiate(*(card.m_IsInPlaying11 ? m_Playing11TileTemplate : m_NonPlaying11TileTemplate),
                                        card.m_IsInPlaying11 ? m_Playing11Content : m_NonPlaying11Content);
        object->SetActive(true);
        const auto tile = object->Get<CPlayerSelectionTile>();
        tile->Initialize(card, colour);
        if (const auto playing = tile.As<CPlaying11SelectionTile>(); playing && card.m_IsInPlaying11) {
            playing->SetCaptainDisplay(card);
            m_Playing11TilesDic.emplace_back(playing, card);
        } else
            m_NonPlaying11TilesDic.emplace_back(tile, card);
    }
    MarkOnlyOneAsWicketKeeper();
    if (m_CurrentSelectedTab) m_CurrentSelectedTab->OnUnselect(false);
    m_CurrentSelectedTab = {};
    FilterPlayersType(m_DefaultEnabledTab);
    UpdateTeamAttributesDisplay();
    const auto state = CGameFSM::S_FSM->GetStateByTransitionEvent<CSwapPlayerRState>(CGameState_StateEvents::SWAP_PLAYER_STATE);
    if (!IsOpenedFromSquad() || !state) co_return;
    for (const auto& [tile, card] : m_Playing11TilesDic) // selects the player whom the user wants to swap
        if (card.m_PlayerId == state->LastPlayerClickID) co_return OnPlaying11Selected(tile);
}
void CPlayerSelectionPage::RestoreUnsavedEleven() {
    const auto asBefore = [this](const PlayerCard& card) {
        return std::ranges::find(CardsWhenClosed, card.m_PlayerId, &PlayerCard::m_PlayerId);
    };
    std::ranges::stable_sort(m_PlayerCardsList, {}, asBefore);
    for (PlayerCard& card : m_PlayerCardsList) { // the other values may have changed meanwhile, or new players may have come
        const auto before = asBefore(card);
        if (before == CardsWhenClosed.end()) continue;
        card.m_IsInPlaying11 = before->m_IsInPlaying11;
        card.m_IsCaptain = before->m_IsCaptain;
        card.m_playerType = before->m_playerType;
    }
}
void CPlayerSelectionPage::DeInit() {
    VQ_UIPage::DeInit();
    ++TimesOpenedOrClosed;
    ClearSelection();
    if (!m_Playing11TilesDic.empty()) CardsWhenClosed.clear(); // a hidden page may be closed once more
    SaveSecondKeeperAsBatsman();
    for (const auto& [tile, card] : m_Playing11TilesDic) CardsWhenClosed.push_back(card);
    for (const auto& [tile, card] : m_NonPlaying11TilesDic) CardsWhenClosed.push_back(card);
    for (const auto& [tile, card] : m_Playing11TilesDic) Destroy(&tile->Object());
    for (const auto& [tile, card] : m_NonPlaying11TilesDic) Destroy(&tile->Object());
    m_Playing11TilesDic.clear();
    m_NonPlaying11TilesDic.clear();
}
void CPlayerSelectionPage::UpdateTeamAttributesDisplay() {
    int batting = 0, bowling = 0, fielding = 0;
    for (const auto& [tile, card] : m_Playing11TilesDic) {
        batting += card.GetBattingScore();
        bowling += card.GetBowlingScore();
        fielding += card.GetFieldingScore();
    }
    // rounded as on the page TEAM UPGRADE, which shows the same values
    const auto each = [](int sum) { return static_cast<int>(Round(sum / 11.0)); };
    WriteText(m_TxtTeamBattingAttributes, each(batting));
    WriteText(m_TxtTeamBowlingAttributes, each(bowling));
    WriteText(m_TxtTeamFieldingAttributes, each(fielding));
}

// --- Selecting and swapping players

void CPlayerSelectionPage::EnableRoleButtons(bool canKeep, bool canLead) {
    if (m_BtnMakeWK) m_BtnMakeWK->IsUsable = canKeep;
    if (m_BtnCaptain) m_BtnCaptain->IsUsable = canLead;
}
void CPlayerSelectionPage::ClearSelection() {
    if (const auto tile = std::exchange(m_SelectedPlaying11Tile, {})) tile->OnUnselect(false);
    if (const auto tile = std::exchange(m_SelectedNonPlaying11Tile, {})) tile->OnUnselect(false);
    EnableRoleButtons(false, false);
}
void CPlayerSelectionPage::OnPlaying11Selected(Ref<CPlaying11SelectionTile> tile) {
    MenuSounds::PlayClick();
    const auto before = std::exchange(m_SelectedPlaying11Tile, tile);
    if (m_SelectedNonPlaying11Tile) return SwapPlayers();
    if (before) before->OnUnselect(false);
    if (before == tile) {
        m_SelectedPlaying11Tile = {};
        return EnableRoleButtons(false, false);
    }
    HandleRoleChangeButtons();
    tile->OnSelect(false);
}
void CPlayerSelectionPage::OnNonPlaying11Selected(Ref<CPlayerSelectionTile> tile) {
    MenuSounds::PlayClick();
    const auto before = std::exchange(m_SelectedNonPlaying11Tile, tile);
    if (m_SelectedPlaying11Tile) return SwapPlayers();
    if (before) before->OnUnselect(false);
    if (before == tile)
        m_SelectedNonPlaying11Tile = {};
    else
        tile->OnSelect(false);
}
void CPlayerSelectionPage::HandleRoleChangeButtons() {
    const auto& card = CardOf(m_Playing11TilesDic, m_SelectedPlaying11Tile);
    EnableRoleButtons(card.m_playerType == Role::Batsman || m_SelectedPlaying11Tile->m_ForceShowWicketKeeperIcon,
                      !card.m_IsCaptain);
}
// If the eleven has two wicketkeepers, the one who had the role before keeps it.
void CPlayerSelectionPage::MarkOnlyOneAsWicketKeeper() {
    const auto isKeeper = [](const auto& entry) { return entry.second.m_playerType == Role::WicketKeeper; };
    auto keeper = std::ranges::find_if(
        m_Playing11TilesDic, [&](const auto& entry) { return isKeeper(entry) && !entry.first->m_ForceShowWicketKeeperIcon; });
    if (keeper == m_Playing11TilesDic.end()) keeper = std::ranges::find_if(m_Playing11TilesDic, isKeeper);
    for (auto entry = m_Playing11TilesDic.begin(); entry != m_Playing11TilesDic.end(); ++entry) {
        entry->first->m_ForceShowWicketKeeperIcon = isKeeper(*entry) && entry != keeper;
        entry->first->UpdatePlayerDetails(entry->second);
    }
}
void CPlayerSelectionPage::SwapPlayers() {
    const auto playing = m_SelectedPlaying11Tile;
    const auto waiting = m_SelectedNonPlaying11Tile;
    PlayerCard &out = CardOf(m_Playing11TilesDic, playing), &in = CardOf(m_NonPlaying11TilesDic, waiting);
    const bool hasKept = out.m_playerType == Role::WicketKeeper && !playing->m_ForceShowWicketKeeperIcon;
    // Without this flag, a second wicketkeeper who comes into the eleven would replace the present one.
    if (!hasKept) playing->m_ForceShowWicketKeeperIcon = true;
    out.m_IsInPlaying11 = false;
    in.m_IsInPlaying11 = true;
    in.m_IsCaptain = std::exchange(out.m_IsCaptain, false); // the new player takes over as captain
    if (in.m_IsCaptain) CaptainId = in.m_PlayerId;
    if (hasKept && (in.m_playerType == Role::WicketKeeper || in.m_playerType == Role::Batsman))
        out.m_playerType = std::exchange(in.m_playerType, Role::WicketKeeper);
    std::swap(out, in); // the two tiles keep their places and exchange their players' cards
    MarkOnlyOneAsWicketKeeper();
    waiting->UpdatePlayerDetails(in);
    ClearSelection();
    UpdateTeamAttributesDisplay();
    if (m_BtnReset) m_BtnReset->IsUsable = true;
}
void CPlayerSelectionPage::OnClickMakeWK() {
    if (!m_SelectedPlaying11Tile) return;
    MenuSounds::PlayClick();
    const auto before = std::ranges::find_if(m_Playing11TilesDic, [](const auto& entry) {
        return entry.second.m_playerType == Role::WicketKeeper && !entry.first->m_ForceShowWicketKeeperIcon;
    });
    if (before != m_Playing11TilesDic.end()) before->second.m_playerType = Role::Batsman;
    m_SelectedPlaying11Tile->m_ForceShowWicketKeeperIcon = false;
    CardOf(m_Playing11TilesDic, m_SelectedPlaying11Tile).m_playerType = Role::WicketKeeper;
    MarkOnlyOneAsWicketKeeper();
    HandleRoleChangeButtons();
    if (m_BtnReset) m_BtnReset->IsUsable = true;
}
void CPlayerSelectionPage::OnClickMakeCaptain() {
    if (!m_SelectedPlaying11Tile) return;
    MenuSounds::PlayClick();
    for (auto& [tile, card] : m_Playing11TilesDic) {
        card.m_IsCaptain = tile == m_SelectedPlaying11Tile;
        if (card.m_IsCaptain) CaptainId = card.m_PlayerId;
        tile->SetCaptainDisplay(card);
    }
    ClearSelection();
    if (m_BtnReset) m_BtnReset->IsUsable = true;
}
void CPlayerSelectionPage::FilterPlayersType(Ref<CUiTab> tab) {
    if (!tab) return;
    for (const auto& [tile, card] : m_NonPlaying11TilesDic)
        tile->Object().SetActive(tab->m_PlayerType == Role::None || card.m_playerType == tab->m_PlayerType ||
                                 (tab->m_PlayerType == Role::Batsman && card.m_playerType == Role::WicketKeeper));
    if (m_CurrentSelectedTab) m_CurrentSelectedTab->OnUnselect(false);
    m_CurrentSelectedTab = tab;
    tab->OnSelect(false);
    ClearSelection();
}
void CPlayerSelectionPage::OnResetSelected() {
    MenuSounds::PlayClick();
    CGenericDB::AskYesNo("NOTE", "DO YOU WANT THE SAVED LINE-UP BACK?", [self = Ref<CPlayerSelectionPage>(this)] {
        if (self && self->Active) self->OnResetYes();
    });
}
void CPlayerSelectionPage::OnResetYes() {
    DeInit();
    CardsWhenClosed.clear();
    Init();
    if (m_BtnReset) m_BtnReset->IsUsable = false;
}
void CPlayerSelectionPage::OnOk() {
    MenuSounds::PlayClick();
    Show(m_PlayerSelectionDb, false);
}

// --- Checking and saving the eleven

int CPlayerSelectionPage::GetWicketKeeperCountInPlaying11() const { return Count(m_Playing11TilesDic, {Role::WicketKeeper}); }
bool CPlayerSelectionPage::HasValidNumberOfOverSeasPlayers() const {
    return std::ranges::count_if(m_Playing11TilesDic, [](const auto& entry) {
               return CGameFSM::S_FSM->IsPlayerOverSeas(entry.second.m_PlayerId);
           }) <= m_ValidOverseasPlayersCount;
}
bool CPlayerSelectionPage::ShowProblem(std::string title, const std::string& description) {
    if (title.empty() || description.empty()) return false;
    for (size_t at; (at = title.find("[X]")) != std::string::npos;)
        title.replace(at, 3, std::to_string(m_ValidOverseasPlayersCount));
    WriteText(m_TxtDbTile, title);
    WriteText(m_TxtDbDescription, description);
    Show(m_PlayerSelectionDb, true);
    return true;
}
// An eleven needs a wicketkeeper and not too many overseas players. Too few batsmen or bowlers alone are no reason to refuse it,
// because every player can bowl a little.
bool CPlayerSelectionPage::RefuseInvalidEleven() {
    const bool hasPlayers = HasEnoughPlayers(Count(m_Playing11TilesDic, {Role::Bowler, Role::AllRounder}),
                                             Count(m_Playing11TilesDic, {Role::Batsman, Role::AllRounder}));
    const bool hasKeeper = HasEnoughWicketKeeper(GetWicketKeeperCountInPlaying11());
    const bool isLocal = HasValidNumberOfOverSeasPlayers();
    if (hasKeeper && isLocal) return false;
    if (!hasPlayers) return ShowProblem(m_NotEnoughPlayersTitle, m_NotEnoughPlayersDescription);
    if (!isLocal) return ShowProblem(m_InvalidOverseasPlayersCountTitle, m_InvalidOverseasPlayersCountDescription);
    return ShowProblem(m_NoWicketKeeperTitle, m_NoWicketKeeperDescription);
}
void CPlayerSelectionPage::OnClickNext() {
    MenuSounds::PlayClick();
    if (!IsSavingEleven && !RefuseInvalidEleven()) SaveEleven();
}
// Otherwise the better batsman of the two would keep wicket.
void CPlayerSelectionPage::SaveSecondKeeperAsBatsman() {
    for (auto& [tile, card] : m_Playing11TilesDic)
        if (tile->m_ForceShowWicketKeeperIcon) card.m_playerType = Role::Batsman;
}
Task<> CPlayerSelectionPage::SaveEleven() {
    const Ref<CPlayerSelectionPage> self(this);
    IsSavingEleven = true; // a second tap must not prepare the match twice
    m_PlayerCardsList.clear();
    SaveSecondKeeperAsBatsman();
    SortAndAddInPlyerCards(m_Playing11TilesDic);
    SortAndAddInPlyerCards(m_NonPlaying11TilesDic);
    co_await CGameSettings::SetPlayerCardsOnServer(CGameSettings::UserTeamID(),
                                                   std::make_shared<std::vector<PlayerCard>>(m_PlayerCardsList));
    if (!self || !Active) co_return;
    IsSavingEleven = false;
    if (m_BtnReset) m_BtnReset->IsUsable = false; // the saved line-up is this one now
    if (Tournaments::IsClubCup()) {
        const auto league = VQ_UIManager::Instance()->GetPage<CVornPremierLeagueFixturePage>(
            VQ_UIPage_EUIPageId::VORN_PREMIER_LEAGUE_FIXTURE_PAGE);
        if (league) league->OnNextClickFromPlayerSelection();
        co_return;
    }
    const auto game = CGameFSM::S_FSM;
    if (IsOpenedFromSquad()) {
        CGameSettings::SetTeamOverallValue();
        co_return game->OnSwapBackClick();
    }
    if (const auto setUp = CGameSettings::LoadCurrentMatchSetUp())
        CGameSettings::SaveCurrentMatchSetUp(*setUp); // the match's set-up contains the eleven, so it is saved again
    game->MatchScoreManager->InitialiseTeams();
    game->ChangeToStadiumSelectionState();
}
// Sets the batting order: first the players who can bat, best first, then the bowlers.
template <class T> void CPlayerSelectionPage::SortAndAddInPlyerCards(const Cards<T>& tiles) {
    int order = 0;
    const auto add = [&](auto belongs, auto score) {
        const auto first = static_cast<std::ptrdiff_t>(m_PlayerCardsList.size());
        for (const auto& [tile, card] : tiles)
            if (belongs(card.m_playerType)) m_PlayerCardsList.push_back(card);
        std::stable_sort(m_PlayerCardsList.begin() + first, m_PlayerCardsList.end(),
                         [&](const PlayerCard& a, const PlayerCard& b) { return score(a) > score(b); });
        for (auto card = m_PlayerCardsList.begin() + first; card != m_PlayerCardsList.end(); ++card)
            card->m_PlayerOrder = ++order;
    };
    const auto bats = [](Role role) { return role == Role::Batsman || role == Role::AllRounder || role == Role::WicketKeeper; };
    const auto bowling = [](const PlayerCard& card) { return card.GetBowlingScore(); };
    add(bats, [](const PlayerCard& card) { return card.GetBattingScore(); });
    add([](Role role) { return role == Role::Bowler; }, bowling);
    // players with any other role come last, so that nobody is missing
    add([&](Role role) { return !bats(role) && role != Role::Bowler; }, bowling);
}

DESCRIBE(CPlayerSelectionPage, m_TxtNext, m_Playing11TileTemplate, m_NonPlaying11TileTemplate, m_Playing11Content,
         m_NonPlaying11Content, m_BtnMakeWK, m_BtnCaptain, m_BtnReset, m_TxtCountryName, m_ContryFlag, m_DefaultEnabledTab,
         m_TxtTeamBattingAttributes, m_TxtTeamBowlingAttributes, m_TxtTeamFieldingAttributes, m_NoWicketKeeperTitle,
         m_NoWicketKeeperDescription, m_NotEnoughPlayersTitle, m_NotEnoughPlayersDescription, m_InvalidOverseasPlayersCountTitle,
         m_InvalidOverseasPlayersCountDescription, m_ValidOverseasPlayersCount, m_RequiredBowler, m_RequiredBatsman,
         m_RequiredWicketKeeper, m_PlayerSelectionDb, m_TxtDbTile, m_TxtDbDescription)
DESCRIBE_ACTIONS(CPlayerSelectionPage, OnPlaying11Selected, OnNonPlaying11Selected, OnClickMakeWK, OnClickMakeCaptain,
                 FilterPlayersType, OnResetSelected, OnClickNext, OnOk)
