#include "older/COrderSelectionPage.h"
#include "data/BallEnums.h"
#include "data/CGameSettings_Innings.h"
#include "data/CQBModelPlayer.h"
#include "flow/CGameFSM.h"
#include "match_screens/MatchPages.h"
#include "platform/core/Describe.h"
#include "platform/interface/Interface.h"
#include "platform/rendering/Rendering.h"
#include "scoring/CMatchDataVO.h"
#include "scoring/CMatchScoreManager.h"
#include "scoring/CTeamDataVO.h"

using MatchPages::Show, MatchPages::WriteText;
namespace S = CGameSettings;

namespace {
constexpr const char *Striker = "Striker", *NonStriker = "Non-Striker", *NotOut = "Not Out";
std::shared_ptr<CMatchDataVO> FindMatchDataOfTeam(bool ofUser) {
    const auto score = CGameFSM::S_FSM->MatchScoreManager;
    return ofUser ? score->m_UserMatchData : score->m_OpponentMatchData;
}
} // namespace

void COrderStrip::Update() {
    if (m_Image) m_Image->Shown = deSelected ? m_disabledImage : m_selected ? m_pressImage : m_NormalImage;
}
void COrderStrip::OnClick() {
    if (_cOrderSelectionPageScriptRef) _cOrderSelectionPageScriptRef->OnClickStrip(*this);
}
std::string COrderStrip::Status() const { return batsmenOutStatus ? batsmenOutStatus->Text : ""; }
void COrderStrip::ShowBattingFigures(const CTeamDataVO& player) {
    WriteText(batsmenName, player.m_ModelPlayer->m_strPlayerName);
    WriteText(batsmenOutStatus, player.m_WicketString);
    WriteText(batsmenRuns, player.m_RunsScored);
    WriteText(batsmenFours, player.m_Fours);
    WriteText(batsmenSixes, player.m_Sixes);
    WriteText(batsmenBalls, player.m_BallsFaced);
    for (const auto& text : {bowlerName, bowlerOver, bowlerRuns, bowlerMaidens, bowlerWickets, bowlerExtras, bowlerType})
        WriteText(text, "");
}
void COrderStrip::ShowBowlingFigures(const CTeamDataVO& player) {
    for (const auto& text : {batsmenName, batsmenOutStatus, batsmenRuns, batsmenFours, batsmenSixes, batsmenBalls})
        WriteText(text, "");
    WriteText(bowlerName, player.m_ModelPlayer->m_strPlayerName);
    WriteText(bowlerOver, MatchPages::SixBallOversText(player.m_BallsBowled));
    WriteText(bowlerRuns, player.m_RunsGiven);
    WriteText(bowlerMaidens, "");
    WriteText(bowlerWickets, player.m_WicketsGained);
    WriteText(bowlerExtras, player.m_ByeRuns + player.m_WideBall + player.m_NoBall);
    WriteText(bowlerType, NameOf(player.m_ModelPlayer->m_PlayerBowlerType));
}

void COrderSelectionPage::Init() {
    VQ_UIPage::Init();
    for (int i = 0; i < Eleven; ++i) arrayBattingIds[i] = arrayBowlingIds[i] = i;
    swapId1 = swapId2 = -1;
    Show(nextButton, Scorecard);
    if (bowlingSelection)
        onClickBowl();
    else
        onClickBat();
    totalSelected = !bowlingSelection;
    createStrips();
}
void COrderSelectionPage::onClickBat() {
    strikerid = battingSelectionStart ? 0 : -1;
    nonStrikerid = battingSelectionStart ? 1 : -1;
    for (const auto& [head, text] :
         {std::pair(batsmen, "BATSMEN"), {status, "CB|NO|RO"}, {runs, "Runs"}, {balls, "Balls"}, {fours, "4's"}, {sixes, "6's"}})
        WriteText(head, text);
    for (const auto& head : {bowler, status2, overs, maidens, wickets, bruns, extras}) WriteText(head, "");
}
void COrderSelectionPage::onClickBowl() {
    for (const auto& head : {batsmen, status, runs, balls, fours, sixes}) WriteText(head, "");
    for (const auto& [head, text] : {std::pair(bowler, "BOWLER"),
                                     {status2, "BOWLER TYPE"},
                                     {overs, "O"},
                                     {maidens, "M"},
                                     {wickets, "W"},
                                     {bruns, "R"},
                                     {extras, "E"}})
        WriteText(head, text);
}
void COrderSelectionPage::createStrips() {
    const auto& players = FindMatchDataOfTeam(true)->m_TeamData;
    const int count = std::min<int>(Eleven, static_cast<int>(players.size()));
    for (int i = 0; i < count; ++i) {
        if (i == std::ssize(m_lstOfStrip)) m_lstOfStrip.push_back(Instantiate(*m_PlayerStrip, Parent)->Get<COrderStrip>());
        auto& strip = *m_lstOfStrip[i];
        strip.Object().SetActive(true);
        strip._cOrderSelectionPageScriptRef = this;
        strip.m_id = i;
        strip.m_selected = strip.deSelected = false;
        if (S::ECurrentInning == S::EMatchInnings::FirstInning) {
            if (S::IsPlayerBatting) {
                strip.ShowBattingFigures(*players[i]);
                RVDToBatFirst = 1;
            } else {
                strip.ShowBowlingFigures(*players[i]);
            }
        }
        if (battingSelectionStart && i < 2) {
            strip.m_selected = true;
            WriteText(strip.batsmenOutStatus, i ? NonStriker : Striker);
        }
        if (battingSelectionSingle) {
            if (i < 4) WriteText(strip.batsmenOutStatus, i == 0 ? NotOut : i == 1 ? "Run Out" : "");
            strip.m_selected = strip.Status() == NotOut;
            strip.deSelected = !strip.m_selected && !strip.Status().empty();
        }
        if (swapId1 < 0 && strip.Status().empty()) swapId1 = i;
    }
}

int COrderSelectionPage::CountSelected() const {
    return static_cast<int>(std::ranges::count_if(m_lstOfStrip, [](const auto& strip) { return strip && strip->m_selected; }));
}
void COrderSelectionPage::Unselect(COrderStrip& strip) {
    strip.m_selected = false;
    --totalSelected;
    if (strikerid != strip.m_id && nonStrikerid != strip.m_id) return;
    (strikerid == strip.m_id ? strikerid : nonStrikerid) = -1;
    if (battingSelectionStart) WriteText(strip.batsmenOutStatus, "");
}
void COrderSelectionPage::OnClickStrip(COrderStrip& strip) {
    totalSelected = CountSelected();
    if (strip.m_selected) {
        if (!strip.deSelected && strip.Status() != NotOut) Unselect(strip);
        return;
    }
    if (battingSelectionStart) {
        if (totalSelected > 1) return;
        const bool isStriker = strikerid < 0;
        if (!isStriker && nonStrikerid >= 0) return;
        (isStriker ? strikerid : nonStrikerid) = strip.m_id;
        WriteText(strip.batsmenOutStatus, isStriker ? Striker : NonStriker);
    } else if (battingSelectionSingle || bowlingSelection) {
        if (strip.deSelected || totalSelected >= (bowlingSelection ? 1 : 2)) return;
        strikerid = swapId2 = strip.m_id;
    } else {
        return; // the page only shows statistics
    }
    strip.m_selected = true;
    ++totalSelected;
}
void COrderSelectionPage::Update() {
    if (Scorecard) return;
    const int selected = CountSelected();
    Show(nextButton, battingSelectionStart    ? strikerid >= 0 && nonStrikerid >= 0
                     : battingSelectionSingle ? selected > 1
                                              : bowlingSelection && selected > 0);
}
void COrderSelectionPage::onClickNext() {
    if (swapId1 >= 0 && swapId2 >= 0 && swapId1 != swapId2) std::swap(arrayBattingIds[swapId1], arrayBattingIds[swapId2]);
}
void COrderSelectionPage::onClickback() { CGameFSM::S_FSM->OnScorecardBackClick(); }

void COrderSelectionPage::ShowTeamScorecard(bool isBatting, bool ofUser) {
    battingSelectionStart = battingSelectionSingle = false;
    Scorecard = isBatting;
    bowlingSelection = !isBatting;
    if (isBatting)
        onClickBat();
    else
        onClickBowl();
    const auto& players = FindMatchDataOfTeam(ofUser)->m_TeamData;
    for (size_t i = 0; i < std::min(players.size(), m_lstOfStrip.size()); ++i)
        if (isBatting)
            m_lstOfStrip[i]->ShowBattingFigures(*players[i]);
        else
            m_lstOfStrip[i]->ShowBowlingFigures(*players[i]);
}

DESCRIBE(COrderStrip, m_Image, m_NormalImage, m_pressImage, m_disabledImage, batsmenName, batsmenOutStatus, batsmenRuns,
         batsmenFours, batsmenSixes, batsmenDots, batsmenStrikeRate, batsmenBalls, bowlerName, bowlerOver, bowlerRuns,
         bowlerMaidens, bowlerWickets, bowlerExtras, bowlerType)
DESCRIBE(COrderSelectionPage, m_PlayerStrip, Parent, nextButton, battingSelectionStart, battingSelectionSingle, bowlingSelection,
         Scorecard, batsmen, status, runs, balls, fours, sixes, bowler, status2, overs, maidens, wickets, bruns, extras)
DESCRIBE_ACTIONS(COrderStrip, OnClick)
DESCRIBE_ACTIONS(COrderSelectionPage, onClickNext, onClickBattingInningOne, onClickBowlingInningOne, onClickBattingInningTwo,
                 onClickBowlingInningTwo, onClickback)
