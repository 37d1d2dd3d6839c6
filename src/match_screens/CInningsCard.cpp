#include "match_screens/CInningsCard.h"
#include "data/BallEnums.h"
#include "data/CGameSettings_Innings.h"
#include "data/CGameSettings_Online.h"
#include "data/CQBModelPlayer.h"
#include "data/DataManager.h"
#include "flow/CGameFSM.h"
#include "foundation/CUtilities_Text.h"
#include "foundation/ModeInfo.h"
#include "match_screens/CScoreCardStrip.h"
#include "match_screens/MatchPages.h"
#include "match_screens/TeamSummary.h"
#include "platform/core/Describe.h"
#include "platform/interface/Interface.h"
#include "scoring/CMatchDataVO.h"
#include "scoring/CMatchScoreManager.h"
#include "scoring/CTeamDataVO.h"

using MatchPages::Show, MatchPages::WriteText;
namespace S = CGameSettings;
using Innings = CGameSettings_EMatchInnings;

namespace {
void ClearRows(std::vector<Ref<CScoreCardStrip>>& rows) {
    for (const auto& row : rows)
        if (row) DestroyNow(&row->Object());
    rows.clear();
}
} // namespace

void CInningsCard::Init() {
    VQ_UIPage::Init();
    ClearAllHeader();
    innningShown = S::ECurrentInning;
    index = innningShown == Innings::FirstInning ? 1 : 2;
    SetData();
    Show(m_HeaderPanel, CGameFSM::S_FSM->IsOfflineGame());
    const auto& mode = CurrentMode();
    Show(m_Arrows, !mode.IsTestMatch && !mode.IsOnlyChase && innningShown != Innings::FirstInning);
    Show(m_InningsSwitch, mode.IsTestMatch && innningShown != Innings::FirstInning);
    OnBattingButtonSelected();
}
void CInningsCard::DeInit() {
    VQ_UIPage::DeInit();
    ClearAllHeader();
}
void CInningsCard::ClearAllHeader() {
    ClearRows(m_lstOfBatsmanStrips);
    ClearRows(m_lstOfBowlerStrips);
}

std::pair<CInningsCard::Side, CInningsCard::Side> CInningsCard::BattingAndBowlingSides(bool isOtherInnings) {
    const auto& score = *CGameFSM::S_FSM->MatchScoreManager;
    auto sides = std::pair(score.BattingSide(), score.BowlingSide());
    if (isOtherInnings) std::swap(sides.first, sides.second);
    return sides;
}
std::pair<CInningsCard::Side, CInningsCard::Side> CInningsCard::TestMatchSides() const { return BattingAndBowlingSides(false); }
void CInningsCard::SetSides(std::pair<Side, Side> sides) {
    std::tie(battingTeam, bowlingTeam) = std::move(sides);
    m_BattingTeamData = battingTeam->m_TeamData;
    m_BowlingTeamData = bowlingTeam->m_TeamData;
    std::ranges::stable_sort(m_BattingTeamData, {}, &CTeamDataVO::m_BattingIndex);
    // Players who have not bowled share one bowling index. Sorted by id, they stand in the same order on both devices of an
    // online match.
    const auto place = [](const auto& player) { return std::pair(player->m_BowlingIndex, -player->m_ModelPlayer->m_iID); };
    std::ranges::sort(m_BowlingTeamData, {}, place);
}
void CInningsCard::SetData() {
    m_showFirstInning = false;
    SetSides(CurrentMode().IsTestMatch ? TestMatchSides() : BattingAndBowlingSides(false));
    ShowDataInUI();
}

void CInningsCard::ShowPlayerRows() {
    const auto fill = [this](std::vector<Ref<CScoreCardStrip>>& rows, const Ref<SceneObject>& original, const auto& players,
                             void (CScoreCardStrip::*show)(const CTeamDataVO&)) {
        if (rows.size() != players.size()) {
            ClearRows(rows);
            for (size_t i = 0; i < players.size(); ++i) {
                rows.push_back(Instantiate(*original, m_Content)->template Get<CScoreCardStrip>());
                if (const auto stripe = rows.back()->Object().template Get<Picture>()) stripe->SetEnabled(i % 2 == 0);
            }
        }
        for (size_t i = 0; i < players.size(); ++i) (*rows[i].*show)(*players[i]);
    };
    fill(m_lstOfBatsmanStrips, m_ScoreCardBattingStrips, m_BattingTeamData, &CScoreCardStrip::ShowBatsman);
    fill(m_lstOfBowlerStrips, m_ScoreCardBowlingStrips, m_BowlingTeamData, &CScoreCardStrip::ShowBowler);
}
void CInningsCard::ShowTotals() {
    WriteText(m_Total, ScoreOfInnings(*battingTeam));
    WriteText(m_OverText, MatchPages::SixBallOversText(bowlingTeam->m_BallsBowled));
    WriteText(m_ExtraText, battingTeam->m_TotalExtras);
}
void CInningsCard::ShowDataInUI() {
    ShowPlayerRows();
    ShowTotals();
    const auto& game = *CGameFSM::S_FSM;
    std::string names[]{CUtilities::ToUpper(battingTeam->m_TeamFullName), CUtilities::ToUpper(bowlingTeam->m_TeamFullName)};
    if (game.IsMultiplayerGame()) {
        names[0] = S::m_UserNameForMultiplayer;
        names[1] = S::m_OpponentNameForMultiplayer;
        if (S::IsPlayerBatting != S::isUserPlayerOfMultiplayer) std::swap(names[0], names[1]);
    }
    WriteText(battingTeamName, names[0]);
    WriteText(bowlingTeamName, names[1]);
    MatchPages::ShowFlag(battingTeamIcon, battingTeam->m_TeamId);
    MatchPages::ShowFlag(bowlingTeamIcon, bowlingTeam->m_TeamId);
    if (battingIconBG) battingIconBG->Tint = MatchPages::ColourOf(*battingTeam);
    if (bowlingIconBG) bowlingIconBG->Tint = MatchPages::ColourOf(*bowlingTeam);
    if (CurrentMode().IsTestMatch)
        WriteText(m_InningText,
                  innningShown == Innings::ThirdInning || innningShown == Innings::FourthInning ? "2ND INNINGS" : "1ST INNINGS");
    else
        WriteText(m_InningText, innningShown == Innings::SecondInning ? "INNINGS 2/2" : "INNINGS 1/2");
}

void CInningsCard::SelectTab(bool batting) {
    showBatting = batting;
    for (const auto& row : m_lstOfBatsmanStrips) row->Object().SetActive(batting);
    for (const auto& row : m_lstOfBowlerStrips) row->Object().SetActive(!batting);
    Show(m_BattingHeader, batting);
    Show(m_BowlingHeader, !batting);
    if (battingTeamName) battingTeamName->Tint = batting ? selectedColor : nonSelectedColor;
    if (bowlingTeamName) bowlingTeamName->Tint = batting ? nonSelectedColor : selectedColor;
}
void CInningsCard::ResetData() {
    SetSides(BattingAndBowlingSides(S::ECurrentInning != Innings::FirstInning && !m_showFirstInning));
    ShowDataInUI();
    SelectTab(showBatting);
}
void CInningsCard::ShowOtherInnings() {
    m_showFirstInning = index == 1;
    index = 3 - index;
    ResetData();
    WriteText(m_InningText, "INNINGS " + std::to_string(index) + "/2");
}
void CInningsCard::SwitchInning_TestMatch() { // each call goes back one innings, and from the first to the current one
    if (S::ECurrentInning == Innings::FirstInning) return;
    const auto& score = *CGameFSM::S_FSM->MatchScoreManager;
    const auto sides = [](const Side& user, const Side& opponent, bool isUserIn) {
        return isUserIn ? std::pair(user, opponent) : std::pair(opponent, user);
    };
    const Side &user = score.rec_m_UserMatchData_1_2, &opponent = score.rec_m_OpponentMatchData_1_2;
    switch (innningShown) {
    case Innings::FirstInning:
        innningShown = S::ECurrentInning;
        SetSides(TestMatchSides());
        break;
    case Innings::SecondInning:
        innningShown = Innings::FirstInning;
        if (user && opponent) SetSides(sides(user, opponent, score.recIsFirstInningPlayerBatting));
        break;
    case Innings::ThirdInning:
        innningShown = Innings::SecondInning;
        if (user && opponent) SetSides(sides(user, opponent, !score.recIsFirstInningPlayerBatting));
        break;
    case Innings::FourthInning:
        innningShown = Innings::ThirdInning;
        if (score.rec_m_UserMatchData_3_4 && score.rec_m_OpponentMatchData_3_4)
            SetSides(
                sides(score.rec_m_UserMatchData_3_4, score.rec_m_OpponentMatchData_3_4, score.recIsThirdInningPlayerBatting));
        break;
    default: break;
    }
    ShowDataInUI();
    OnBattingButtonSelected();
}

DESCRIBE(CInningsCard, m_HeaderPanel, m_ScoreCardBattingStrips, m_ScoreCardBowlingStrips, m_Content, m_BattingHeader,
         m_BowlingHeader, m_ExtraText, m_OverText, m_Total, m_InningText, battingTeamIcon, bowlingTeamIcon, battingIconBG,
         bowlingIconBG, battingTeamName, bowlingTeamName, selectedColor, nonSelectedColor, m_Arrows, m_InningsSwitch)
DESCRIBE_ACTIONS(CInningsCard, OnBattingButtonSelected, OnBowlingButtonSelected, OnLeftArrowClick, OnRightArrowClick,
                 SwitchInning_TestMatch)
