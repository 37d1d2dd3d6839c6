#include "match_screens/CPlayerSelection.h"
#include "data/CGameSettings_Innings.h"
#include "data/CGameSettings_Online.h"
#include "data/CQBModelPlayer.h"
#include "data/CQBModelPlayerEnums.h"
#include "data/DataManager.h"
#include "flow/CGameFSM.h"
#include "foundation/CUtilities_Text.h"
#include "foundation/EUIPageId.h"
#include "foundation/VQ_UIManager.h"
#include "match_screens/MatchPages.h"
#include "menus/HeaderPanelScript.h"
#include "multiplayer/CRPCManager.h"
#include "multiplayer/Countdown.h"
#include "multiplayer/MPTimerSubPanels.h"
#include "multiplayer/OnlineChoice.h"
#include "platform/core/Describe.h"
#include "platform/interface/Interface.h"
#include "platform/rendering/Rendering.h"
#include "platform/services/Relay.h"
#include "presentation/MenuSounds.h"
#include "scoring/CMatchDataVO.h"
#include "scoring/CMatchScoreManager.h"
#include "scoring/CTeamDataVO.h"

using MatchPages::WriteText;
using Role = CQBModelPlayer_EPlayerType;

namespace {
Colour ColourOf(const std::string& team) {
    const auto data = DataManager::Instance();
    return data ? data->GetTeamColorCodeByTeamName(team) : Colour{};
}
} // namespace

void CPlayerStrip::OnClick() {
    if (m_parent) m_parent->OnPlayerTapped(m_playerID);
}
void CPlayerStrip::Show(int index, const CTeamDataVO& data) {
    m_playerID = data.m_ModelPlayer->m_iID;
    m_strPlayerName = data.m_ModelPlayer->m_strPlayerName;
    m_Role = data.m_ModelPlayer->PlayerType;
    if (m_Face) m_Face->Shown = CGameFSM::S_FSM->GetPlayerImageById(m_playerID);
    WriteText(m_PositionText, index + 1);
    WriteText(m_playerName, CUtilities::ToUpper(m_strPlayerName));
    SetSelected(false);
}
void CPlayerStrip::SetTypeSprite() {
    if (!m_PlayerType) return;
    if (const auto sprite = m_Role == Role::Batsman        ? m_PlayerTypeBatsmanSelected
                            : m_Role == Role::Bowler       ? m_PlayerTypeBowlerSelected
                            : m_Role == Role::WicketKeeper ? m_PlayerTypeWicketKeeperSelected
                            : m_Role == Role::AllRounder   ? m_PlayerTypeAllrounderSelected
                                                           : nullptr)
        m_PlayerType->Shown = sprite;
}
void CPlayerStrip::SetSelected(bool selected) {
    MatchPages::Show(m_Selected, selected);
    for (const auto& text : {m_playerName, m_PositionText})
        if (text) text->Tint = selected ? m_PlayerSelectedColor : m_PlayerUnselectedColor;
    SetTypeSprite();
    const auto side = m_parent ? m_parent->m_TeamColorBG : Ref<Picture>();
    if (m_PlayerType) m_PlayerType->Tint = selected || !side ? Colour{} : side->Tint;
}
void CPlayerStrip::SetUsable(bool isUsable, Ref<SceneObject> mark) {
    MatchPages::Show(mark, !isUsable);
    if (m_Button) m_Button->IsUsable = isUsable;
}

void CPlayerSelection::ShowTeamNames(const CMatchDataVO& own, const CMatchDataVO& other) {
    MatchPages::ShowFlag(m_Team1Icon, own.m_TeamId);
    if (m_TeamColorBG) m_TeamColorBG->Tint = ColourOf(own.m_TeamFullName);
    WriteText(m_Team1Text, CUtilities::ToUpper(own.m_TeamFullName));
    WriteText(m_Team1ShortName, own.m_TeamName);
    WriteText(m_Team2ShortName, other.m_TeamName);
    WriteText(m_TipText, m_RegularTip);
}
void CPlayerSelection::ClearStrips() {
    for (const auto& row : m_Content->Children()) DestroyNow(row);
}

bool CPlayerSelection::IsOnline() { return CGameFSM::S_FSM->IsMultiplayerOnlineGame(); }
bool CPlayerSelection::IsUsersTeam() const { return CGameSettings::IsPlayerBatting; }
void CPlayerSelection::StartCountdown(const char* key, std::function<void()> ended) {
    if (!CGameFSM::S_FSM->IsMultiplayerGame()) return;
    // hides the text "waiting for the bowler", because `m_TipText` already says that the opponent is choosing
    VQ_UIManager::Instance()->HidePage(EUIPageId::MP_WAITING_FOR_BOWLER_TEXT);
    // the button Back is hidden, because an online match cannot be left with it
    MatchPages::Show(m_HeaderPanel ? m_HeaderPanel->Find("Back") : Ref<SceneObject>(), false);
    MatchPages::Show(m_PlayButton, IsUsersTeam());
    if (!IsUsersTeam()) WriteText(m_TipText, "Your opponent is choosing");
    Countdown::Start(Countdown::Face::TimerUIType_Clock, Countdown::ConfiguredSeconds(key, 15), "", this,
                     IsUsersTeam() ? std::move(ended) : std::function<void()>());
    Countdown::MoveTo(Countdown::Face::TimerUIType_Clock, {330, -12}); // places the clock beside the page's title
}
void CPlayerSelection::HomeClick() {
    // The main menu's pages are not loaded during a match. If they are missing, this is a break between two innings.
    const bool isBetweenInnings = !VQ_UIManager::Instance()->GetPagebyID(EUIPageId::MAIN_MENU_PAGE);
    if (isBetweenInnings) return HeaderPanelScript::QuitMatchAndReturnToMainMenu();
    MenuSounds::PlayClick();
    HidePage();
    CGameFSM::S_FSM->ChangeStateToMainMenu();
}
void CPlayerSelection::DeInit() {
    VQ_UIPage::DeInit();
    if (CGameFSM::S_FSM->IsMultiplayerGame()) Countdown::Stop(Countdown::Face::TimerUIType_Clock);
}
void CPlayerSelection::ListenForOnlineChoice(const char* id, std::function<void(int)> receiver) {
    if (!IsOnline()) return;
    const auto receive = [page = Ref(this), receiver](const std::vector<RelayValue>& values) {
        int choice = 0;
        if (values.empty() || RelayFields::ReadAll(values, choice))
            OnlineChoice::ApplyWhenShown(page, [=] {
                if (!page->IsUsersTeam()) receiver(choice);
            });
    };
    CRPCManager::Instance->RegisterCallBackForRPC(id, receive, Ref<Behaviour>(this));
}
void CPlayerSelection::SendChoice(const char* id, std::optional<int> player) {
    if (!IsOnline()) return;
    std::vector<RelayValue> values;
    if (player) values.push_back({*player});
    CRPCManager::Instance->PushRPC(id, RelayTarget::Others, values);
}
void CPlayerSelection::ShowOnlineUserName() {
    if (!IsOnline()) return;
    const bool isA = IsUsersTeam() == CGameSettings::isUserPlayerOfMultiplayer;
    WriteText(m_Team1Text, isA ? CGameSettings::m_UserNameForMultiplayer : CGameSettings::m_OpponentNameForMultiplayer);
}

DESCRIBE(CPlayerStrip, m_playerName, m_PositionText, m_OverallText, m_Selected, m_Button, m_PlayerType, m_Face,
         m_PlayerTypeBatsmanSelected, m_PlayerTypeBowlerSelected, m_PlayerTypeWicketKeeperSelected,
         m_PlayerTypeAllrounderSelected, m_PlayerSelectedColor, m_PlayerUnselectedColor)
DESCRIBE_ACTIONS(CPlayerStrip, OnClick)
DESCRIBE(CPlayerSelection, m_Strip, m_Content, m_PlayButton, m_HeaderPanel, m_Team1Icon, m_TeamColorBG, m_Team1Text,
         m_Team1ShortName, m_Team2ShortName, m_TipText, m_RegularTip)
