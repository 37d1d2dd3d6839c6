#include "data/CGameSettings_Cards.h"
#include "data/CGameSettings_CutScenes.h"
#include "data/CGameSettings_Innings.h"
#include "data/CQBModelPlayer.h"
#include "flow/CGameFSM.h"
#include "flow/CSceneLoadingHandler.h"
#include "match/InningEntryStates.h"
#include "match_screens/CNewBattingSelection.h"
#include "match_screens/MatchPages.h"
#include "modes/ChaptersConfig.h"
#include "modes/SuperOverManager.h"
#include "platform/core/Describe.h"
#include "presentation/MenuSounds.h"
#include "scoring/CMatchDataVO.h"
#include "scoring/CMatchScoreManager.h"
#include "scoring/CTeamDataVO.h"

using Status = CPlayerStrip_stripStatus;

namespace {
void SortByOrder(CMatchDataVO& side) {
    std::ranges::stable_sort(side.m_TeamData, {}, [](const auto& player) { return player->m_ModelPlayer->PlayerOrder; });
}
} // namespace

Task<> CBatsmanStrip::InitializeStrip(int index, std::shared_ptr<CTeamDataVO> data) {
    Show(index, *data);
    SetRole("");
    const bool isRight = data->m_ModelPlayer->PlayerModelDetail->BattingHand == CPlayerModel::EPlayerHandness::Right;
    MatchPages::Write(m_PlayerHandedness, isRight ? "RIGHT HANDED BATSMAN" : "LEFT HANDED BATSMAN");
    const Ref<CBatsmanStrip> self(this);
    const float level = co_await CGameSettings::GetPlayerBattingCurrentLevel(m_playerID);
    if (self) MatchPages::Write(self->m_OverallText, static_cast<int>(Round(level)));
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
void CBatsmanStrip::SetRole(const std::string& role) { MatchPages::Write(m_PlayerStrikerText, m_extraText = role); }

// --- The opening pair

bool CNewBattingSelection::HasBatted(int place) const {
    return m_SuperOverManager && std::ranges::count(m_SuperOverManager->m_Team1BattedList, place);
}
void CNewBattingSelection::Init() {
    CPlayerSelection::Init();
    ClearStrips();
    m_lstOfBatsmanStrips.clear();
    const auto game = CGameFSM::S_FSM;
    m_SuperOverManager = game->GetCurrentSuperOverManager();
    m_bStriker = m_bNonStriker = false;
    auto& side = *game->MatchScoreManager->m_UserMatchData;
    MatchPages::Show(m_HeaderPanel, true);
    SortByOrder(side);
    ShowSides(side, *game->MatchScoreManager->m_OpponentMatchData);
    strikerID = side.m_CurrentStrikerId;
    NonStrikerID = side.m_CurrentNonStrikerId;
    ChooseDefaults(side);
    for (size_t i = 0; i < side.m_TeamData.size(); ++i) {
        const auto strip = AddStrip(m_lstOfBatsmanStrips);
        strip->InitializeStrip(static_cast<int>(i), side.m_TeamData[i]);
        if (HasBatted(static_cast<int>(i))) {
            strip->status = Status::CantSelect;
            strip->SetPlayerOut(true);
        } else if (strip->m_playerID == strikerID)
            MarkStriker(i);
        else if (strip->m_playerID == NonStrikerID)
            MarkNonStriker(i);
    }
    MatchPages::Show(m_PlayButton, m_bStriker && m_bNonStriker);
}
void CNewBattingSelection::ChooseDefaults(const CMatchDataVO& side) {
    for (size_t i = 0; i < side.m_TeamData.size(); ++i)
        if (HasBatted(static_cast<int>(i))) side.m_TeamData[i]->m_bStillToBat = false;
    const auto nextBut = [&](int other) {
        for (const auto& player : side.m_TeamData)
            if (player->m_bStillToBat && player->m_ModelPlayer->m_iID != other) return player->m_ModelPlayer->m_iID;
        return 0;
    };
    if (!side.GetPlayerByID(strikerID)) strikerID = nextBut(NonStrikerID);
    if (!side.GetPlayerByID(NonStrikerID)) NonStrikerID = nextBut(strikerID);
}
void CNewBattingSelection::MarkStriker(size_t place) {
    auto& strip = *m_lstOfBatsmanStrips[place];
    m_bStriker = true;
    strikerID = strip.m_playerID;
    strikerIndex = static_cast<int>(place);
    strip.status = Status::Selected;
    strip.SetRole("(STRIKER)");
    strip.SetSelected(true);
}
void CNewBattingSelection::MarkNonStriker(size_t place) {
    auto& strip = *m_lstOfBatsmanStrips[place];
    m_bNonStriker = true;
    NonStrikerID = strip.m_playerID;
    NonstrikerIndex = static_cast<int>(place);
    strip.status = Status::Selected;
    strip.SetRole("(NON - STRIKER)");
    strip.SetSelected(true);
}
void CNewBattingSelection::DeInit() {
    CPlayerSelection::DeInit();
    ClearStrips();
    m_lstOfBatsmanStrips.clear();
}
void CNewBattingSelection::OnGameUpdate(float a_fDeltaTime) {
    CPlayerSelection::OnGameUpdate(a_fDeltaTime);
    MatchPages::Show(m_PlayButton, m_bStriker && m_bNonStriker);
    MatchPages::HideScoreBoard();
}
void CNewBattingSelection::BatsmanSelected(int playerId) {
    const auto found = std::ranges::find(m_lstOfBatsmanStrips, playerId, [](const auto& strip) { return strip->m_playerID; });
    if (found == m_lstOfBatsmanStrips.end()) return;
    auto& strip = **found;
    const auto place = static_cast<size_t>(found - m_lstOfBatsmanStrips.begin());
    if (strip.status == Status::None) {
        if (!m_bStriker)
            MarkStriker(place);
        else if (!m_bNonStriker)
            MarkNonStriker(place);
    } else if (strip.status == Status::Selected) {
        strip.status = Status::None;
        strip.SetRole("");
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
    if (const auto opening = game->GetCurrentState<COpeningInningEntryState>())
        opening->OnBattingSelectionPageCreated();
    else if (const auto reply = game->GetCurrentState<CReplyInningEntryState>())
        reply->BatsmanSelected(*this);
    MenuSounds::StopMusic();
    game->OnBattingSelectionNext();
}
void CNewBattingSelection::HomeClick() {
    MenuSounds::Button();
    CSceneLoadingHandler::Instance()->UnloadStadiumScene();
    HidePage();
    CGameFSM::S_FSM->ChangeStateToMainMenu();
}

// --- The next batsman

void CNewBattingSelectionPage::Init() {
    CPlayerSelection::Init();
    ClearStrips();
    m_lstOfBatsmanStrips.clear();
    const auto score = CGameFSM::S_FSM->MatchScoreManager;
    auto& side = *score->m_UserMatchData;
    MatchPages::Show(m_PlayButton, CGameSettings::IsPlayerBatting);
    MatchPages::Show(m_HeaderPanel, true);
    SortByOrder(side);
    ShowSides(side, *score->m_OpponentMatchData);
    m_bBatsman = false;
    for (size_t i = 0; i < side.m_TeamData.size(); ++i) {
        const auto strip = AddStrip(m_lstOfBatsmanStrips);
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
        if (isFree && !m_bBatsman) BatsmanSelected(strip->m_playerID);
    }
}
void CNewBattingSelectionPage::DeInit() {
    CPlayerSelection::DeInit();
    ClearStrips();
    m_lstOfBatsmanStrips.clear();
}
void CNewBattingSelectionPage::BatsmanSelected(int playerId) {
    const auto chosen = std::ranges::find(m_lstOfBatsmanStrips, playerId, [](const auto& strip) { return strip->m_playerID; });
    if (chosen == m_lstOfBatsmanStrips.end() || (*chosen)->status != Status::None) return;
    for (const auto& strip : m_lstOfBatsmanStrips) {
        if (strip->status != Status::Selected) continue;
        strip->status = Status::None;
        strip->SetSelected(false);
    }
    (*chosen)->status = Status::Selected;
    (*chosen)->SetSelected(true);
    m_bBatsman = true;
    BatsmanID = playerId;
    BatsmanIndex = static_cast<int>(chosen - m_lstOfBatsmanStrips.begin());
}
void CNewBattingSelectionPage::SelectAndSetBattingOrder() {
    m_firstIndex = BatsmanIndex;
    m_secondIndex = 0;
    if (const auto receiver = _callBackReceiver) receiver(m_firstIndex, m_secondIndex);
}
void CNewBattingSelectionPage::OnNextButtonPressed() {
    CGameSettings::m_SkipCutscenesExecution = false;
    SelectAndSetBattingOrder();
    CGameFSM::S_FSM->OnBattingSelectionNext();
}

DESCRIBE(CBatsmanStrip, m_PlayerStrikerText, m_PlayerHandedness, m_Out)
DESCRIBE(CNewBattingSelection)
DESCRIBE_ACTIONS(CNewBattingSelection, OnNextButtonPressed, HomeClick)
DESCRIBE(CNewBattingSelectionPage)
DESCRIBE_ACTIONS(CNewBattingSelectionPage, OnNextButtonPressed)
