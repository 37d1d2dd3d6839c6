/*
 * Lists the players who may bowl, keeps one of them chosen and hands that choice to the match.
 * Init sorts the side by bowling rating, builds a strip for each player of a listed role, bars
 * those who may not bowl and then preselects a bowler. Taps, the opponent's online messages and
 * the default choice all end in UpdateStripsAndRespectiveIndex, which sets the chosen id and index
 * that NextButtonPressed relies on. Two pages share this base: one opens the bowling through the
 * entry state, the other reports the bowler to a callback and remembers bowlers of super overs.
 */
#include "match_screens/CNewBowlingSelection.h"
#include "bowling/CBowlingModuleHandler.h"
#include "data/CGameSettings_Innings.h"
#include "data/CQBModelPlayer.h"
#include "data/ExtensionMethods_Players.h"
#include "flow/CGameFSM.h"
#include "foundation/DebugUtils.h"
#include "foundation/EUIPageId.h"
#include "foundation/ModeInfo.h"
#include "foundation/VQ_UIManager.h"
#include "match/InningEntryStates.h"
#include "match_screens/MatchPages.h"
#include "modes/ChaptersConfig.h"
#include "modes/SuperOverManager.h"
#include "platform/core/Describe.h"
#include "platform/interface/Interface.h"
#include "platform/storage/Storage.h"
#include "scoring/CMatchDataVO.h"
#include "scoring/CMatchScoreManager.h"
#include "scoring/CTeamDataVO.h"

using Status = CPlayerStrip_stripStatus;

namespace {
bool IsWicketKeeper(const CTeamDataVO& player) {
    return player.m_ModelPlayer->PlayerType == CQBModelPlayer::EPlayerType::WicketKeeper;
}
} // namespace

// The part for everybody comes first; the method then ends for all but wicketkeepers, whose button
// is switched off and whose strip gets its own tint. A bowler without a style text keeps what the
// label showed before.
void CBowlerStrip::InitializeStrip(int index, std::shared_ptr<CTeamDataVO> data) {
    Show(index, *data);
    if (m_BG)
        if (const auto background = CGameFSM::S_FSM->GetAlternatingButtonBackground(index)) m_BG->Shown = background;
    MatchPages::WriteText(m_OverallText, data->m_ModelPlayer->m_PlayerAttributes.m_Bowling.GetOverAllBowling());
    if (const auto style = ExtensionMethods::GetBowlerTypeString(*data->m_ModelPlayer); !style.empty())
        MatchPages::WriteText(m_BowlerTypeText, style);
    if (!IsWicketKeeper(*data)) return;
    if (m_Button) m_Button->IsUsable = false;
    if (m_StripBG) m_StripBG->Tint = m_WKStripColor;
}
void CBowlerStrip::SetSelected(bool selected) {
    CPlayerStrip::SetSelected(selected);
    if (m_BowlerTypeText) m_BowlerTypeText->Tint = selected ? m_PlayerSelectedColor : m_PlayerUnselectedColor;
}
// The flag is negative: true bars the bowler, so it is inverted before it reaches SetUsable.
void CBowlerStrip::SetAvailability(bool isNotAvailable) { SetUsable(!isNotAvailable, m_Unavailable); }

// --- The list of bowlers

bool CBowlerSelection::HasBowledEarlierSuperOver(int place) const {
    // Without a super over manager nobody is excluded. Init has to fetch the manager before it
    // builds the strips, because this check runs for each of them.
    return m_SuperOverManager && std::ranges::count(m_SuperOverManager->m_Team1BowledList, place);
}
void CBowlerSelection::Init() {
    CPlayerSelection::Init();
    ClearStrips();
    m_lstOfBowlingStrips.clear();
    const auto game = CGameFSM::S_FSM;
    m_SuperOverManager = game->GetCurrentSuperOverManager();
    const auto score = game->MatchScoreManager;
    // Online, the score knows which side is bowling; offline, the list shows the user's own side.
    // The same distinction returns wherever the current bowler is looked up, and the places must
    // agree.
    auto& side = *(IsOnline() ? score->BowlingSide() : score->m_UserMatchData);
    MatchPages::Show(m_HeaderPanel, true);
    MatchPages::Show(m_PlayButton, !CGameSettings::IsPlayerBatting);
    // This reorders the match's own team data, not a copy, so the indices below are places in the
    // sorted list. The stable sort keeps equal ratings in their order: 70, 85, 70 becomes 85, 70,
    // 70 with the first 70 still ahead of the second, and opening the page again does not shuffle
    // them.
    std::ranges::stable_sort(side.m_TeamData, std::greater(), [](const auto& player) {
        return player->m_ModelPlayer->m_PlayerAttributes.m_Bowling.GetOverAllBowling();
    });
    ShowTeamNames(side, *(IsOnline() ? score->BattingSide() : score->m_OpponentMatchData));
    ShowOnlineUserName();
    for (size_t i = 0; i < side.m_TeamData.size(); ++i) {
        const auto& player = side.m_TeamData[i];
        // A player who is left out still uses up an index, so the strips may carry 0, 1 and 3.
        if (!std::ranges::count(m_PlayerTypeList, player->m_ModelPlayer->PlayerType)) continue;
        const auto strip = AddPlayerStrip(m_lstOfBowlingStrips);
        strip->InitializeStrip(static_cast<int>(i), player);
        // CanBowl may write to the strip, and it is not asked once the super over check has
        // failed. A keeper who passes both checks is still barred, but without the unavailable
        // mark; InitializeStrip has already switched off the button.
        if (!HasBowledEarlierSuperOver(static_cast<int>(i)) && CanBowl(*player, *strip)) {
            if (IsWicketKeeper(*player)) strip->status = Status::CantSelect;
            continue;
        }
        strip->status = Status::CantSelect;
        strip->SetAvailability(true);
    }
    // Has to come after the loop, since it goes by the status that each strip received there.
    SelectDefaultBowler();
}
// The strips follow the sorted team, so the first one with status None belongs to the best bowler
// who may still bowl.
void CBowlerSelection::SelectDefaultBowler() {
    m_bBowler = false;
    for (const auto& strip : m_lstOfBowlingStrips)
        if (strip->status == Status::None) return UpdateStripsAndRespectiveIndex(strip->m_playerID);
    // If all bowlers have bowled their overs, somebody still has to bowl, or the match could not go on: anybody but the
    // wicketkeeper and the bowler of the last over.
    const auto score = CGameFSM::S_FSM->MatchScoreManager;
    const int last = (IsOnline() ? score->BowlingSide() : score->m_UserMatchData)->m_CurrentBowlerId;
    // This second pass looks at neither the over limit nor earlier super overs. It sets the status
    // back to None before choosing. If only the keeper and the last bowler are listed, nothing is
    // chosen and m_bBowler stays false.
    for (const auto& strip : m_lstOfBowlingStrips) {
        if (strip->m_playerID == last || strip->IsKeeper()) continue;
        strip->status = Status::None;
        return UpdateStripsAndRespectiveIndex(strip->m_playerID);
    }
}
bool CBowlerSelection::IsUsersTeam() const { return !CGameSettings::IsPlayerBatting; }
// The id is kept as a bare pointer and used again at each tap, so it must outlive the page; the
// callers pass string literals. A received choice goes straight to UpdateStripsAndRespectiveIndex,
// because BowlerSelected would send it out again.
void CBowlerSelection::StartOnlineSelection(const char* countdown, const char* id, std::function<void()> ended) {
    SelectionMessageName = id;
    StartCountdown(countdown, std::move(ended));
    ListenForOnlineChoice(id, [this](int player) { UpdateStripsAndRespectiveIndex(player); });
}
void CBowlerSelection::BowlerSelected(int m_iID) {
    if (!MayChoose()) return;
    SendChoice(SelectionMessageName, m_iID);
    UpdateStripsAndRespectiveIndex(m_iID);
}
// If Choose finds no place for the id, the previous bowler remains chosen, and the flag, id and
// index stay consistent with each other.
void CBowlerSelection::UpdateStripsAndRespectiveIndex(int m_iID) {
    const auto place = Choose(m_lstOfBowlingStrips, m_iID);
    if (!place) return;
    m_bBowler = true;
    bowlerID = m_iID;
    bowlerIndex = *place;
}
void CBowlerSelection::DeInit() {
    CPlayerSelection::DeInit();
    ClearStrips();
    m_lstOfBowlingStrips.clear();
}

// --- The page for the first over

void CNewBowlingSelection::Init() {
    // The base must build the strips first: both the listener and the end of the countdown work
    // with the chosen bowler.
    CBowlerSelection::Init();
    StartOnlineSelection("CNewBowlingSelection_TimerTime", "RPC_BowlerSelected_CNewBowlingSelection",
                         [this] { NextButtonPressed(); });
}
void CNewBowlingSelection::DeInit() {
    CBowlerSelection::DeInit();
    m_bBowler = false;
    bowlerID = bowlerIndex = 0;
}
void CNewBowlingSelection::OnGameUpdate(float a_fDeltaTime) {
    CBowlerSelection::OnGameUpdate(a_fDeltaTime);
    // Init shows the button to any user whose side bowls; from the first update on, a chosen
    // bowler is needed as well.
    MatchPages::Show(m_PlayButton, m_bBowler && !CGameSettings::IsPlayerBatting);
    MatchPages::HideScoreDisplay();
}
void CNewBowlingSelection::NextButtonPressed() {
    // The countdown ends in this method too, so on the batting user's device it must do nothing.
    if (CGameSettings::IsPlayerBatting) return;
    const auto game = CGameFSM::S_FSM;
    if (const auto state = game->GetCurrentState<CFirstOrThirdInningEntryState>()) {
        // Online, the state has to take over the chosen batsmen before it is told about the
        // bowling page. If the game is in another state, only the error is logged and the flow
        // still moves on.
        if (IsOnline()) state->UpdateBatsmanSelectedForMultiplayer();
        state->OnBowlingSelectionPageCreated();
    } else
        DebugUtils::Error("State is NULL");
    game->OnBowlingSelectionNext();
}

// --- The page for every later over, and for the first one of a second innings

void CNewBowlingSelectionPage::Init() {
    CBowlerSelection::Init();
    const auto score = CGameFSM::S_FSM->MatchScoreManager;
    // No ball bowled yet means that this is the side's first over of the innings.
    const bool isFirst = (IsOnline() ? score->BowlingSide() : score->m_UserMatchData)->m_BallsBowled == 0;
    MatchPages::WriteText(m_Title, isFirst ? "WHO TAKES THE NEW BALL?" : "WHO BOWLS THE NEXT OVER?");
    if (isFirst)
        MatchPages::WriteText(m_TipText, "Tap the bowler of the first over");
    else if (const int most = CBowlingModuleHandler::MaxOversPerBowler(); most == 1)
        MatchPages::WriteText(m_TipText, "Nobody bowls more than one over");
    // the text explains why some bowlers are greyed out: they have bowled as many overs as one bowler may
    else if (!CurrentMode().IsTestMatch)
        MatchPages::WriteText(m_TipText, m_RegularTip + ", or more than " + std::to_string(most));
    StartOnlineSelection("CNewBowlingSelectionPage_TimerTime", "RPC_BowlerSelected_CNewBowlingSelectionPage",
                         [this] { NextButtonPressed(); });
    // NextButtonPressed sends this message from the bowling user's device; the number that comes
    // with it is ignored.
    ListenForOnlineChoice("RPC_HideBowlingSelectionPage_CNewBowlingSelectionPage",
                          [this](int) { ProcessHideBowlingSelectionPage(); });
}
void CNewBowlingSelectionPage::FillData(std::shared_ptr<CMatchDataVO>, NextCallBackReceiver aCallBackReceiver) {
    // An empty receiver leaves the earlier one in place.
    if (aCallBackReceiver) _callBackReceiver = std::move(aCallBackReceiver);
}
bool CNewBowlingSelectionPage::CanBowl(const CTeamDataVO& player, CBowlerStrip& strip) const {
    const auto game = CGameFSM::S_FSM;
    // The result is stored in the strip as well as used here. Test matches have no limit of overs,
    // but there too the bowler of the last over may not bowl the next one.
    strip.m_maxoverbowled = !CurrentMode().IsTestMatch && CBowlingModuleHandler::TestMaxOver(player);
    return !strip.m_maxoverbowled && player.m_ModelPlayer->m_iID != (IsOnline() ? game->MatchScoreManager->BowlingSide()
                                                                                : game->MatchScoreManager->m_UserMatchData)
                                                                        ->m_CurrentBowlerId;
}
void CNewBowlingSelectionPage::NextButtonPressed() {
    const auto game = CGameFSM::S_FSM;
    if (!CGameSettings::IsPlayerBatting) {
        if (m_SuperOverManager) {
            // The list serves HasBowledEarlierSuperOver during this session, the preference keeps
            // the same indices in storage. Each index is added behind an underscore: 3 and then 5
            // give "_3_5".
            m_SuperOverManager->m_Team1BowledList.push_back(bowlerIndex);
            const std::string key = NameOf(game->CurrentGameMode) + "SuperOverTeam1BowledList";
            Preferences::Set(key, Preferences::Get(key, "") + "_" + std::to_string(bowlerIndex));
        }
        // The copy keeps the function alive during the call, even if the receiver sets a new one
        // through FillData.
        if (const auto receiver = _callBackReceiver) receiver(bowlerID);
    }
    if (IsOnline()) {
        if (CGameSettings::IsPlayerBatting) return;
        // At the start of a reply innings the state carries on by itself, so neither the hide
        // message nor OnBowlingSelectionNext follows. For a later over the opponent's page is
        // closed first.
        if (const auto reply = game->GetCurrentState<CSecondOrFourthInningEntryState>()) return reply->BattingSelected();
        SendChoice("RPC_HideBowlingSelectionPage_CNewBowlingSelectionPage");
    }
    game->OnBowlingSelectionNext();
}
void CNewBowlingSelectionPage::ProcessHideBowlingSelectionPage() {
    VQ_UIManager::Instance()->ShowPage(EUIPageId::PAUSE_BUTTON_PAGE);
    // the opponent has chosen the bowler and now sets the field
    VQ_UIManager::Instance()->ShowPage(EUIPageId::MP_WAITING_FOR_BOWLER_TEXT);
    VQ_UIManager::Instance()->HidePage(EUIPageId::BOWLING_ORDER_SELECTION_PAGE);
}

DESCRIBE(CBowlerStrip, m_BowlerTypeText, m_Unavailable, m_BG, m_StripBG, m_WKStripColor)
DESCRIBE(CBowlerSelection, m_PlayerTypeList)
DESCRIBE(CNewBowlingSelection)
DESCRIBE_ACTIONS(CNewBowlingSelection, NextButtonPressed, HomeClick)
DESCRIBE(CNewBowlingSelectionPage, m_Title)
DESCRIBE_ACTIONS(CNewBowlingSelectionPage, NextButtonPressed)
