#include "tournaments/TestMatchDays.h"
#include "data/BallEnums.h"
#include "data/CGameSettings_Innings.h"
#include "data/CGameSettings_Screens.h"
#include "data/CQBModelPlayer.h"
#include "data/DataManager.h"
#include "flow/CGameFSM.h"
#include "flow/CGameFSMEnums.h"
#include "foundation/CUtilities_Text.h"
#include "foundation/EUIPageId.h"
#include "foundation/VQ_UIManager.h"
#include "match/CGameModuleHandler.h"
#include "match/CInGameStateEnums.h"
#include "match_screens/CNewInGameScoreHud.h"
#include "match_screens/MatchPages.h"
#include "match_screens/TeamSummary.h"
#include "platform/core/Describe.h"
#include "platform/interface/Interface.h"
#include "scoring/CMatchDataVO.h"
#include "scoring/CMatchScoreManager.h"
#include "scoring/CTeamDataVO.h"

#include <fmt/format.h>

using MatchPages::WriteText;
namespace S = CGameSettings;
using Page = VQ_UIPage_EUIPageId;
using Innings = CGameSettings_EMatchInnings;

void CDayEndState::OnEnter() {
    VQ_UIManager::Instance()->HidePage(Page::INGAME_SCORE_HUD_PAGE);
    VQ_UIManager::Instance()->ShowPage(Page::TEST_MATCH_DAY_END_PAGE);
}
void CDayEndState::OnExit() { VQ_UIManager::Instance()->HidePage(Page::TEST_MATCH_DAY_END_PAGE); }

void CDayEntryState::OnEnter() {
    CInningEntryState::OnEnter();
    MarkInningsStart();
    SetUI();
    CGameFSM::S_FSM->SetIsInGameCameraSwitched();
}
void CDayEntryState::ProcessBatsmanSelected() {
    CInningEntryState::BatsmanSelected(m_StrikerIndex, m_NonStrikerIndex);
    CGameFSM::S_FSM->OnBattingSelectionNext();
}

// --- The page at the end of a day

void CTestMatchDayEndPage::Init() {
    VQ_UIPage::Init();
    m_totalScore = 0;
    scoreManager = CGameFSM::S_FSM->MatchScoreManager;
    SetData();
}
void CTestMatchDayEndPage::DeInit() {
    VQ_UIPage::DeInit();
    for (const auto& list :
         {m_Team1BattingDetailsContent, m_Team2BattingDetailsContent, m_Team1BowlingDetailsContent, m_Team2BowlingDetailsContent})
        MatchPages::RemoveRows(list);
}
void CTestMatchDayEndPage::SetCurrentDayText() { WriteText(m_DayText, "Day " + std::to_string(S::testMatchDay)); }
void CTestMatchDayEndPage::SetDescriptionText(const std::string& text) { WriteText(descriptionText, text); }
void CTestMatchDayEndPage::SetData() {
    SetDescriptionText("");
    SetCurrentDayText();
    const Side batting = scoreManager->BattingSide(), bowling = scoreManager->BowlingSide();
    WriteText(m_Team2FullName, CUtilities::ToUpper(batting->m_TeamFullName));
    WriteText(m_Team1FullName, CUtilities::ToUpper(bowling->m_TeamFullName));
    WriteText(m_Team2Score, ScoreOfSide(batting));
    WriteText(m_Team1Score, S::ECurrentInning == S::EMatchInnings::FirstInning ? "-" : ScoreOfSide(bowling));
    if (S::ECurrentInning != Innings::FirstInning) checkDescriptionStatus();

    const auto show = [](const Side& side, const Ref<Picture>& flag, const std::vector<Ref<Picture>>& icons) {
        MatchPages::ShowFlag(flag, side->m_TeamId);
        for (const auto& icon : icons)
            if (icon) icon->Tint = MatchPages::ColourOf(*side);
    };
    show(batting, m_Team2Image, m_Team2_Icons);
    show(bowling, m_Team1Image, m_Team1_Icons);
    // the overs that a team has faced are those that the other team has bowled
    WriteText(Team2OversText, MatchPages::OversText(BallsBowledBy(*bowling)));
    WriteText(Team1OversText, MatchPages::OversText(BallsBowledBy(*batting)));
    ShowBestPlayers(*bowling, m_playerDetails, m_NoOfPlayersToDisplay, m_Team1BattingDetailsContent,
                    m_Team1BowlingDetailsContent);
    ShowBestPlayers(*batting, m_playerDetails, m_NoOfPlayersToDisplay, m_Team2BattingDetailsContent,
                    m_Team2BowlingDetailsContent);
}
void CTestMatchDayEndPage::checkDescriptionStatus() {
    const int total = scoreManager->GetTotalScore(), target = scoreManager->GetTargetScore();
    if (target < total)
        SetLeadBy(total - target);
    else
        SetTrailBy(target - total);
}
void CTestMatchDayEndPage::SetLeadBy(int runs) {
    SetDescriptionText(fmt::format("{} LEAD BY <b>{}</b>", m_Team2FullName ? m_Team2FullName->Text : "", runs));
}
void CTestMatchDayEndPage::SetTrailBy(int runs) {
    SetDescriptionText(fmt::format("{} TRAIL BY <b>{}</b>", m_Team2FullName ? m_Team2FullName->Text : "", runs));
}
void CTestMatchDayEndPage::OnNextButtonClicked() {
    S::m_AfterScoreCard = true;
    CGameFSM::S_FSM->ScoreClickSkipCallback();
    S::TestDayIncrease();
    CGameModuleHandler::Instance()->ResetCutscenes();
    SetCurrentDayText();
    if (const auto score = VQ_UIManager::Instance()->GetPage<CNewInGameScoreHud>(Page::INGAME_SCORE_HUD_PAGE))
        score->UpdateMatchDescription(); // otherwise the text would still describe the previous day
}
void CDayEndState::Initialize() { m_stateEvent = StateEvents::TestMatchDayEndState; }
CDayEntryState::CDayEntryState() : CSecondOrFourthInningEntryState(StateEvents::DAY_ENTRY_STATE) {}

DESCRIBE(CDayEndState)
DESCRIBE(CDayEntryState)
DESCRIBE(CTestMatchDayEndPage, m_DayText, m_Team1FullName, m_Team2FullName, descriptionText, m_Team1Score, m_Team2Score,
         Team1OversText, Team2OversText, m_Team1Image, m_Team2Image, m_Team1_Icons, m_Team2_Icons, m_playerDetails,
         m_Team1BattingDetailsContent, m_Team2BattingDetailsContent, m_Team1BowlingDetailsContent, m_Team2BowlingDetailsContent,
         m_NoOfPlayersToDisplay)
DESCRIBE_ACTIONS(CTestMatchDayEndPage, OnNextButtonClicked)
