#include "match_screens/CNewBattingSelection.h"
#include "data/BallEnums.h"
#include "data/CGameSettings_Cards.h"
#include "data/CGameSettings_CutScenes.h"
#include "data/CGameSettings_Innings.h"
#include "data/CPlayerModel.h"
#include "data/CPlayerModelEnums.h"
#include "data/CQBModelPlayer.h"
#include "flow/CGameFSM.h"
#include "flow/CGameFSMEnums.h"
#include "foundation/EUIPageId.h"
#include "foundation/VQ_UIManager.h"
#include "match/InningEntryStates.h"
#include "match/SkipAhead.h"
#include "match_screens/CNewBowlingSelection.h"
#include "match_screens/MatchPages.h"
#include "modes/ChaptersConfig.h"
#include "modes/SuperOverManager.h"
#include "platform/core/Describe.h"
#include "platform/interface/Interface.h"
#include "scoring/CMatchDataVO.h"
#include "scoring/CMatchScoreManager.h"
#include "scoring/CTeamDataVO.h"
#include <fmt/format.h>

using Status = CPlayerStrip_stripStatus;

Task<> CBatsmanStrip::InitializeStrip(int index, std::shared_ptr<CTeamDataVO> data) {
    Show(index, *data);
    ShowStrikerRole("");
    const bool isRight = data->m_ModelPlayer->PlayerModelDetail->BattingHand == CPlayerModel::EPlayerHandness::Right;
    MatchPages::WriteText(m_PlayerHandedness, isRight ? "RIGHT HANDED BATSMAN" : "LEFT HANDED BATSMAN");
    const Ref<CBatsmanStrip> self(this);
    const float level = co_await CGameSettings::GetPlayerBattingCurrentLevel(m_playerID);
    if (self) MatchPages::WriteText(self->m_OverallText, static_cast<int>(Round(level)));
}
void CBatsmanStrip::SetSelected(bool selected) {
    CPlayerStrip::SetSelected(selected);
    for (const auto& text : {m_PlayerStrikerText, m_PlayerHandedness})
        if (text) text->Tint = selected ? m_PlayerSelectedColor : m_PlayerUnselectedColor;
}
void CBatsmanStrip::SetPlayerOut(bool isOut) {
    SetUsable(!isOut, m_Out);
    if (isOut) SetSelected(false);
}
void CBatsmanStrip::ShowStrikerRole(const std::string& role) { MatchPages::WriteText(m_PlayerStrikerText, m_extraText = role); }

// --- The opening pair

bool CNewBattingSelection::WasOutInEarlierSuperOver(int playerIndex) const {
    return m_SuperOverManager && std::ranges::count(m_SuperOverManager->m_Team1BattedList, playerIndex);
}
void CNewBattingSelection::Init() {
    CPlayerSelection::Init();
    ClearStrips();
    m_lstOfBatsmanStrips.clear();
    const auto game = CGameFSM::S_FSM;
    m_SuperOverManager = game->GetCurrentSuperOverManager();
    m_bStriker = m_bNonStriker = false;
    const auto score = game->MatchScoreManager;
    auto& side = *(IsOnline() ? score->BattingSide() : score->m_UserMatchData);
    MatchPages::Show(m_HeaderPanel, true);
    side.SortBySquadOrder();
    ShowTeamNames(side, *(IsOnline() ? score->BowlingSide() : score->m_OpponentMatchData));
    ShowOnlineUserName();
    StartCountdown("CNewBattingSelection_TimerTime", [this] {
        if (IsOnline()) return OnConfirmButtonClciked();
        // the time is up: the first free batsmen replace those that the user has deselected
        for (const auto& strip : m_lstOfBatsmanStrips)
            if (strip->status == Status::None) BatsmanSelected(strip->m_playerID);
        OnNextButtonPressed();
    });
    ListenForOnlineChoice("RPC_BatsmanSelected_CNewBattingSelection", [this](int player) { BatsmanSelected(player); });
    ListenForOnlineChoice("RPC_OnConfirmButtonClciked_CNewBattingSelection", [this](int) { ProcessMultiplayerConfirmClick(); });
    strikerID = side.m_CurrentStrikerId;
    NonStrikerID = side.m_CurrentNonStrikerId;
    FindDefaultBatsmen(side);
    for (size_t i = 0; i < side.m_TeamData.size(); ++i) {
        const auto strip = AddPlayerStrip(m_lstOfBatsmanStrips);
        strip->InitializeStrip(static_cast<int>(i), side.m_TeamData[i]);
        if (WasOutInEarlierSuperOver(static_cast<int>(i))) {
            strip->status = Status::CantSelect;
            strip->SetPlayerOut(true);
        } else if (strip->m_playerID == strikerID)
            SelectStriker(i);
        else if (strip->m_playerID == NonStrikerID)
            SelectNonStriker(i);
    }
    MatchPages::Show(m_PlayButton, m_bStriker && m_bNonStriker && MayChoose());
}
void CNewBattingSelection::FindDefaultBatsmen(const CMatchDataVO& side) {
    for (size_t i = 0; i < side.m_TeamData.size(); ++i)
        if (WasOutInEarlierSuperOver(static_cast<int>(i))) side.m_TeamData[i]->m_bStillToBat = false;
    const auto nextBut = [&](int other) {
        for (const auto& player : side.m_TeamData)
            if (player->m_bStillToBat && player->m_ModelPlayer->m_iID != other) return player->m_ModelPlayer->m_iID;
        return 0;
    };
    if (!side.GetPlayerByID(strikerID)) strikerID = nextBut(NonStrikerID);
    if (!side.GetPlayerByID(NonStrikerID)) NonStrikerID = nextBut(strikerID);
}
void CNewBattingSelection::SelectStriker(size_t place) {
    auto& strip = *m_lstOfBatsmanStrips[place];
    m_bStriker = true;
    strikerID = strip.m_playerID;
    strikerIndex = static_cast<int>(place);
    strip.status = Status::Selected;
    strip.ShowStrikerRole("(STRIKER)");
    strip.SetSelected(true);
}
void CNewBattingSelection::SelectNonStriker(size_t place) {
    auto& strip = *m_lstOfBatsmanStrips[place];
    m_bNonStriker = true;
    NonStrikerID = strip.m_playerID;
    NonstrikerIndex = static_cast<int>(place);
    strip.status = Status::Selected;
    strip.ShowStrikerRole("(NON - STRIKER)");
    strip.SetSelected(true);
}
void CNewBattingSelection::DeInit() {
    CPlayerSelection::DeInit();
    ClearStrips();
    m_lstOfBatsmanStrips.clear();
}
void CNewBattingSelection::OnGameUpdate(float a_fDeltaTime) {
    CPlayerSelection::OnGameUpdate(a_fDeltaTime);
    MatchPages::Show(m_PlayButton, m_bStriker && m_bNonStriker && MayChoose());
    MatchPages::HideScoreDisplay();
}
void CNewBattingSelection::OnPlayerTapped(int playerId) {
    if (!MayChoose()) return;
    SendChoice("RPC_BatsmanSelected_CNewBattingSelection", playerId);
    BatsmanSelected(playerId);
}
void CNewBattingSelection::BatsmanSelected(int playerId) {
    const auto found = std::ranges::find(m_lstOfBatsmanStrips, playerId, [](const auto& strip) { return strip->m_playerID; });
    if (found == m_lstOfBatsmanStrips.end()) return;
    auto& strip = **found;
    const auto place = static_cast<size_t>(found - m_lstOfBatsmanStrips.begin());
    if (strip.status == Status::None) {
        if (!m_bStriker)
            SelectStriker(place);
        else if (!m_bNonStriker)
            SelectNonStriker(place);
    } else if (strip.status == Status::Selected) {
        strip.status = Status::None;
        strip.ShowStrikerRole("");
        strip.SetSelected(false);
        if (playerId == strikerID) {
            m_bStriker = false;
            strikerID = 0;
        } else if (playerId == NonStrikerID) {
            m_bNonStriker = false;
            NonStrikerID = 0;
        }
    }
}
void CNewBattingSelection::SelectDefaultBatsman() {
    const int striker = strikerID, nonStriker = NonStrikerID;
    for (const int id : {striker, 0, nonStriker, 1}) BatsmanSelected(id);
}
void CNewBattingSelection::OnNextButtonPressed() {
    const auto game = CGameFSM::S_FSM;
    if (!m_bStriker || !m_bNonStriker) return;
    if (IsOnline()) return OnConfirmButtonClciked();
    if (const auto opening = game->GetCurrentState<CFirstOrThirdInningEntryState>())
        opening->OnBattingSelectionPageCreated();
    else if (const auto reply = game->GetCurrentState<CSecondOrFourthInningEntryState>())
        reply->BatsmanSelected(*this);
    game->OnBattingSelectionNext();
}
void CNewBattingSelection::OnConfirmButtonClciked() {
    if (!CGameSettings::IsPlayerBatting) return;
    if (!m_bStriker && !m_bNonStriker) {
        strikerIndex = 0;
        NonstrikerIndex = 1;
    } else if (!m_bStriker)
        strikerIndex = NonstrikerIndex == 0;
    else if (!m_bNonStriker)
        NonstrikerIndex = strikerIndex == 0;
    if (const auto entry = CGameFSM::S_FSM->GetCurrentState<CInningEntryState>())
        entry->SetBatsmanIndices(strikerIndex, NonstrikerIndex);
    SendChoice("RPC_OnConfirmButtonClciked_CNewBattingSelection");
    ProcessMultiplayerConfirmClick();
}
// Called on both devices when the opening pair is final: the bowler is chosen next.
void CNewBattingSelection::ProcessMultiplayerConfirmClick() {
    const auto pages = VQ_UIManager::Instance();
    HidePage();
    if (CGameFSM::S_FSM->IsCurrentState(CGameState_StateEvents::FIRST_INNING_ENTRY_STATE))
        return pages->ShowPage(EUIPageId::BowlingSelection_PAGE);
    pages->ShowPage(EUIPageId::BOWLING_ORDER_SELECTION_PAGE);
    pages->HidePage(EUIPageId::PAUSE_BUTTON_PAGE);
    const auto entry = CGameFSM::S_FSM->GetCurrentState<CInningEntryState>();
    if (const auto page = pages->GetPage<CNewBowlingSelectionPage>(EUIPageId::BOWLING_ORDER_SELECTION_PAGE))
        page->FillData({}, [entry](int bowler) {
            if (entry) entry->BowlerSelected(bowler);
        });
}

// --- The next batsman

void CNewBattingSelectionPage::Init() {
    CPlayerSelection::Init();
    ClearStrips();
    m_lstOfBatsmanStrips.clear();
    const auto score = CGameFSM::S_FSM->MatchScoreManager;
    auto& side = *(IsOnline() ? score->BattingSide() : score->m_UserMatchData);
    MatchPages::Show(m_PlayButton, CGameSettings::IsPlayerBatting);
    MatchPages::Show(m_HeaderPanel, true);
    side.SortBySquadOrder();
    ShowTeamNames(side, *(IsOnline() ? score->BowlingSide() : score->m_OpponentMatchData));
    ShowOnlineUserName();
    ListenForOnlineChoice("RPC_BatsmanSelected_CNewBattingSelectionPage", [this](int player) { BatsmanSelected(player); });
    m_bBatsman = false;
    int left = 0;
    WasSkippingAheadOnOpening = SkipAhead::IsSkippingFollowingScenes();
    for (size_t i = 0; i < side.m_TeamData.size(); ++i) {
        const auto strip = AddPlayerStrip(m_lstOfBatsmanStrips);
        const auto& player = *side.m_TeamData[i];
        const int place = static_cast<int>(i);
        strip->InitializeStrip(place, side.m_TeamData[i]);
        bool isIn = false;
        if (strip->m_playerID == side.m_CurrentStrikerId) {
            strikerID = strip->m_playerID;
            strikerIndex = place;
            isIn = true;
        } else if (strip->m_playerID == side.m_CurrentNonStrikerId) {
            NonStrikerID = strip->m_playerID;
            NonstrikerIndex = place;
            isIn = true;
        }
        const bool isFree = !isIn && player.m_bStillToBat && player.m_WicketType == CGameSettings::EWicketType::NOT_OUT;
        strip->status = isFree ? Status::None : Status::CantSelect;
        strip->SetPlayerOut(!isFree);
        if (isFree && ++left == 1) BatsmanSelected(strip->m_playerID);
    }
    IsOnlyOneLeft = left == 1;
    constexpr float patience = 10;
    constexpr int shortMatch = 5;
    SecondsUntilBatsmanGoesIn =
        CGameFSM::S_FSM->IsOfflineGame() && CGameSettings::MaxBallToLoopAGame <= shortMatch * CGameSettings::m_ballsPerOver
            ? patience
            : 0;
}
void CNewBattingSelectionPage::ActivateOnInit() {
    Active = true; // also if it stays invisible, because the opponent's choice is only applied to an active page
    if (IsOnlyOneLeft) {
        CGameFSM::S_FSM->Run(SendInLastMan(this));
        return;
    }
    StartCountdown("CNewBattingSelectionPage_TimerTime", [this] { OnNextButtonPressed(); });
    CPlayerSelection::ActivateOnInit();
}
Routine CNewBattingSelectionPage::SendInLastMan(Ref<CNewBattingSelectionPage> page) {
    co_await EndOfFrame(); // whoever opens the page must have finished, but the frame is not drawn yet
    if (page && page->Active) page->OnNextButtonPressed();
    // An older game of the opponent still asks who comes in. Then the bowler has to see what he is waiting for.
    constexpr float slowConnection = 5;
    co_await Seconds(slowConnection);
    if (!page || !page->Active || !std::exchange(page->IsOnlyOneLeft, false)) co_return;
    page->ActivateOnInit();
}
void CNewBattingSelectionPage::OnGameUpdate(float a_fDeltaTime) {
    CPlayerSelection::OnGameUpdate(a_fDeltaTime);
    if (SecondsUntilBatsmanGoesIn <= 0 || !m_bBatsman) return;
    SecondsUntilBatsmanGoesIn -= a_fDeltaTime;
    MatchPages::WriteText(m_TipText,
                          fmt::format("{} ({:.0f} s)", m_RegularTip, std::ceil(std::max(SecondsUntilBatsmanGoesIn, 0.0f))));
    if (SecondsUntilBatsmanGoesIn <= 0) OnNextButtonPressed();
}
void CNewBattingSelectionPage::DeInit() {
    CPlayerSelection::DeInit();
    ClearStrips();
    m_lstOfBatsmanStrips.clear();
}
void CNewBattingSelectionPage::OnPlayerTapped(int playerId) {
    SecondsUntilBatsmanGoesIn = 0; // stops the countdown, because the user is choosing
    MatchPages::WriteText(m_TipText, m_RegularTip);
    if (!MayChoose()) return;
    SendChoice("RPC_BatsmanSelected_CNewBattingSelectionPage", playerId);
    BatsmanSelected(playerId);
}
void CNewBattingSelectionPage::BatsmanSelected(int playerId) {
    const auto place = Choose(m_lstOfBatsmanStrips, playerId);
    if (!place) return;
    m_bBatsman = true;
    BatsmanID = playerId;
    BatsmanIndex = *place;
}
void CNewBattingSelectionPage::SelectAndSetBattingOrder() {
    m_firstIndex = BatsmanIndex;
    m_secondIndex = 0;
    if (const auto receiver = _callBackReceiver) receiver(m_firstIndex, m_secondIndex);
}
void CNewBattingSelectionPage::OnNextButtonPressed() {
    if (!MayChoose()) return;
    CGameSettings::m_SkipCutscenesExecution = false;
    if (WasSkippingAheadOnOpening)
        SkipAhead::SkipFollowingScenes(); // the user has skipped the wicket, so the next batsman's entrance is skipped, too
    SelectAndSetBattingOrder();
    if (!IsOnlyOneLeft) CGameFSM::S_FSM->OnBattingSelectionNext(); // the sound of the button
}

DESCRIBE(CBatsmanStrip, m_PlayerStrikerText, m_PlayerHandedness, m_Out)
DESCRIBE(CNewBattingSelection)
DESCRIBE_ACTIONS(CNewBattingSelection, OnNextButtonPressed, HomeClick)
DESCRIBE(CNewBattingSelectionPage)
DESCRIBE_ACTIONS(CNewBattingSelectionPage, OnNextButtonPressed)
