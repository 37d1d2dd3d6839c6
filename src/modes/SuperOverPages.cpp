/*
 * Runs the menu pages that lead to a super over: the choice of the mode, the scorecard of the tied
 * match, the list of flashback matches, and the team pages of both modes. The pages hold little
 * themselves. They read and change the match in `m_currentSuperOverMatchData` of the current
 * manager, and the scorecard reads the two sides in `MatchScoreManager`. A flashback goes from the
 * list to the scorecard and then to its team page; a custom super over starts at its team page,
 * and its scorecard leads straight to the innings. Matches must be loaded and a match set up
 * before a team page can start it, and a paid entry fee is not charged again.
 */
#include "modes/SuperOverPages.h"
#include "data/BallEnums.h"
#include "data/CGameSettings_Cards.h"
#include "data/CGameSettings_Files.h"
#include "data/CGameSettings_Innings.h"
#include "data/CGameSettings_Match.h"
#include "data/CGameSettings_Progress.h"
#include "data/CGameSettings_Sides.h"
#include "data/CQBModelPlayer.h"
#include "data/DataManager.h"
#include "data/GameModeAssetName.h"
#include "data/QWPlayerData.h"
#include "data/QWTeamData.h"
#include "economy/Catalog.h"
#include "economy/Inventory.h"
#include "economy/ZRTCurrency.h"
#include "flow/CGameFSM.h"
#include "flow/CGameFSMEnums.h"
#include "flow/CGameState.h"
#include "flow/CSceneLoadingHandler.h"
#include "foundation/CGenericDB.h"
#include "foundation/CUtilities_Chance.h"
#include "foundation/CUtilities_Text.h"
#include "foundation/DebugUtils.h"
#include "foundation/EUIPageId.h"
#include "foundation/GameModes.h"
#include "foundation/ModeEnums.h"
#include "foundation/ModeInfo.h"
#include "foundation/NumberAndNoun.h"
#include "foundation/VQ_UIManager.h"
#include "match/CCheckPointData.h"
#include "match/Overs.h"
#include "match_screens/CScoreCardStrip.h"
#include "match_screens/InterfaceAnimations.h"
#include "match_screens/MatchPages.h"
#include "menus/FigurePicture.h"
#include "menus/SquadPages.h"
#include "menus/UnfinishedMatches.h"
#include "modes/ChaptersConfig.h"
#include "modes/PlausibleScorecard.h"
#include "modes/SuperOverManager.h"
#include "platform/core/Describe.h"
#include "platform/core/Tween.h"
#include "platform/interface/Interface.h"
#include "platform/storage/Storage.h"
#include "presentation/MenuSounds.h"
#include "scoring/CMatchDataVO.h"
#include "scoring/CMatchScoreManager.h"
#include "scoring/CTeamDataVO.h"
#include "services/CRemoteConfigItems.h"
#include "services/PlatformServices.h"
#include "services/PlayfabManager.h"
#include "tournaments/TournamentEnums.h"

#include <charconv>

using MatchPages::Show, MatchPages::WriteText;
namespace S = CGameSettings;
using Mode = CGameFSM_EGameMode;
using Page = VQ_UIPage_EUIPageId;
using Wicket = CGameSettings_EWicketType;
using Status = CMatchScoreManager::EMatchStatus;

namespace {
Ref<CGameFSM> Game() { return CGameFSM::S_FSM; }
// The coroutine below waits until both sides have this many players, and a scorecard shows at most
// this many rows.
constexpr size_t TeamSize = 11;
void ShowPaymentFailed() { CGenericDB::ShowMessage("NOT PAID", PlayfabManager::PaymentErrorText()); }

std::shared_ptr<QWTeamData> FindTeam(int id) { return DataManager::Instance()->GetTeamDataByID(id, S::TeamIdMode::DefaultMode); }
// Enters the scores of the players in `entries`, and their positions on the scorecard. Skips players who have left the team since
// the match list was written.
void FillScorecard(CMatchDataVO& side, const auto& entries, int16_t CTeamDataVO::* line, auto& last, const auto& fill) {
    // Clears the positions of the whole side first, so that a player who is missing from `entries`
    // does not keep a position from an earlier fill.
    for (const auto& player : side.m_TeamData) (*player).*line = CTeamDataVO::IndexNotYetAssigned;
    // Counts the players who were found, not the entries, so the positions have no gaps. If the
    // second of three entries has left the team, the other two get 0 and 1.
    int16_t next = 0;
    for (const auto& entry : entries)
        if (const auto player = side.GetPlayerByID(entry.Id)) {
            fill(*player, entry);
            (*player).*line = next++;
            // Counts on from the value that the side already has and is not reset here, so filling
            // the same side twice would count its players twice.
            ++last;
        }
}
// The figure is a pointer to a member, so one loop serves both no-balls and wides. An empty list
// gives 0.
int SumOf(const SuperOverScorecardPage::Players& players, int16_t CTeamDataVO::* figure) {
    int sum = 0;
    for (const auto& player : players) sum += (*player).*figure;
    return sum;
}
} // namespace

// --- The choice of the mode

// A payment that got no answer may be found in the account later: then no fee is shown any more.
void SuperOverSelectionPage::Start() {
    // The subscription is made once and outlasts the closing of the page, hence the test of
    // `Active`. `Init` refreshes the label when the page opens again.
    ZRTCurrency::CurrencyUpdated.Connect(Ref<Behaviour>(this), [this] {
        if (Active) RefreshCSOButtonStatus();
    });
    Inventory::InventoryLoaded.Connect(this, &SuperOverSelectionPage::InitCustomSuperOverUI);
}
void SuperOverSelectionPage::Init() {
    VQ_UIPage::Init();
    InitCustomSuperOverUI();
    InitFlashBackSuperOverUI();
}
// Runs from `Init` and again after the inventory has loaded, so a price that was unknown when the
// page opened is filled in later. Without a manager it leaves the labels alone, and the next call
// looks for the manager again.
void SuperOverSelectionPage::InitCustomSuperOverUI() {
    if (!customSuperOverManager) customSuperOverManager = Game()->m_CustomSuperOverManager.As<CustomSuperOverManager>();
    if (!customSuperOverManager) return;
    // The custom mode ignores the match id, so an empty one will do. Without a catalog item the
    // price stays blank instead of showing 0.
    const auto item = customSuperOverManager->GetCatalogItemByItemID(customSuperOverManager->GetEntryFeeId(""));
    WriteText(m_CSOEntryFeeTxt, item ? Describing::NumberToText(item->CoinPrice) : "");
    RefreshCSOButtonStatus();
}
void SuperOverSelectionPage::RefreshCSOButtonStatus() { Show(m_CSOEntryFee, !CustomSuperOverManager::IsPaid()); }
void SuperOverSelectionPage::InitFlashBackSuperOverUI() {
    if (!flashBackSuperOverManager)
        flashBackSuperOverManager = Game()->m_FlashbackSuperOverManager.As<FlashbackSuperOverManager>();
}
void SuperOverSelectionPage::OnBackButtonClicked() {
    MenuSounds::PlayClick();
    HidePage();
    Game()->ChangeStateToMainMenu();
}
// Must succeed before the page is hidden. After a failure the user is still on this page and can
// press the button again.
bool SuperOverSelectionPage::LoadMatches() {
    if (m_SuperOverManager->LoadTeamsAndMatches()) return true;
    CGenericDB::ShowMessage("DOWNLOAD FAILED", "The matches could not be read. Please try again.");
    return false;
}
void SuperOverSelectionPage::OnFlashbackSuperOverButtonClicked() {
    MenuSounds::PlayClick();
    m_SuperOverManager = flashBackSuperOverManager;
    if (m_SuperOverManager) PlayFlashbackSuperOver();
}
void SuperOverSelectionPage::PlayFlashbackSuperOver() {
    if (!LoadMatches()) return;
    HidePage();
    Game()->FlashBackSuperOverButtonClicked();
}
void SuperOverSelectionPage::OnCustomSuperOverButtonClicked() {
    MenuSounds::PlayClick();
    m_SuperOverManager = customSuperOverManager;
    if (!m_SuperOverManager) return;
    const auto item = m_SuperOverManager->GetCatalogItemByItemID(m_SuperOverManager->GetEntryFeeId(""));
    // Stops the user early if the coins cannot be enough. A price equal to the balance passes:
    // with 500 coins, 500 goes on and 501 opens the popup. An unknown price also goes on, and
    // `OnPlayButtonClicked` of the team page then reports that nothing was paid.
    if (!CustomSuperOverManager::IsPaid() && item && item->CoinPrice > static_cast<float>(S::GetUserCurrency()))
        return S::InvokeInsufficientCurrencyPopup(CatalogItemType::COINS);
    PlayCustomSuperOver(); // the fee is paid later, when the user has chosen a team
}
void SuperOverSelectionPage::PlayCustomSuperOver() {
    if (!LoadMatches()) return;
    HidePage();
    Game()->CustomSuperOverButtonClicked();
}

// --- The scorecard of the tied match

void SuperOverTeamInfo::SetTotalScore(int total) {
    // Writes one digit per label: 187 gives 7, 8 and 1, and 45 gets a leading 0. Thousands are
    // dropped, so 1045 would show as 045.
    WriteText(m_TotalScoreUnitsPlace, total % 10);
    WriteText(m_TotalScoreTenthssPlace, total % 100 / 10);
    WriteText(m_TotalScoreHundredsPlace, total % 1000 / 100);
}
// Works like the score, with two digits: 50 overs give 0 and 5. Hundreds are dropped.
void SuperOverTeamInfo::SetOvers(int overs) {
    WriteText(m_OversUnitsPlace, overs % 10);
    WriteText(m_OversTensPlace, overs % 100 / 10);
}
void SuperOverTeamInfo::SetExtras(int wides, int noBalls) {
    WriteText(m_ExtraWide, wides);
    WriteText(m_ExtraNoBalls, noBalls);
}

// Fills the scorecard in one of two ways. A flashback match is known only as texts, which a
// coroutine enters once the teams are there. In the other mode the figures are already in
// `MatchScoreManager` and can be shown at once.
void SuperOverScorecardPage::Init() {
    // Drops a call of `RemoveSkipPage` that is still pending from the last opening. It would
    // otherwise hide the skip button too early this time.
    CancelInvokes();
    VQ_UIPage::Init();
    Cleanup();
    m_SuperOverManager = Game()->GetCurrentSuperOverManager();
    if (m_SuperOverManager) {
        m_currentSuperOverMatch = m_SuperOverManager->m_currentSuperOverMatchData;
        if (Game()->CurrentGameMode == Mode::FlashbackSuperOver) {
            // Run by the manager, because a page cannot run coroutines before it is shown.
            SuperOverManager& series = *m_SuperOverManager;
            series.Run(SetUPScoreCard());
        } else {
            SetUserMatchScoreData();
            SetOpponentMatchScoreData();
            SetTeamData();
        }
    }
    if (SkipButton) SkipButton->Object().SetActive(true);
    // `SkipAnimation` does not cancel this call. It then hides a button that is already hidden,
    // which changes nothing.
    Invoke(&SuperOverScorecardPage::RemoveSkipPage, 9);
}
void SuperOverScorecardPage::DeInit() {
    VQ_UIPage::DeInit();
    CancelInvokes();
    Cleanup();
}
// Empties the member before the rows are destroyed, so the call in `Init` that follows one in
// `DeInit` finds nothing to destroy twice.
void SuperOverScorecardPage::Cleanup() {
    for (const auto& strip : std::exchange(m_ScoreCardStrips, {}))
        if (strip) Destroy(strip);
}
void SuperOverScorecardPage::ShowTeam(SuperOverTeamInfo& block, int teamId) {
    const auto team = FindTeam(teamId);
    WriteText(block.m_Name, team ? CUtilities::ToUpper(team->Name) : "");
    MatchPages::ShowFlag(block.m_Flag, teamId);
}
// Shows the totals and flags at once, then waits for the players and enters their figures. The
// order matters: batting figures go in before the rows are made, and bowling figures before the
// extras are added up.
Routine SuperOverScorecardPage::SetUPScoreCard() {
    // The manager runs this coroutine, so it can outlive the page. After the first wait, the
    // members of the page are reached through `self`, and only once it has been tested.
    const Ref<SuperOverScorecardPage> self(this);
    if (!m_currentSuperOverMatch) co_return;
    // This copy of the pointer keeps the match alive during the waits, and is compared later to
    // see whether the page still shows the same match.
    const auto record = m_currentSuperOverMatch;
    const auto& match = *record;
    m_UserTeam->SetTotalScore(match.UserScore.value_or(0));
    m_OpponentTeam->SetTotalScore(match.OpponentScore.value_or(0));
    m_UserTeam->SetOvers(match.OversFacedByUser.value_or(0));
    m_OpponentTeam->SetOvers(match.OversFacedByOpponent.value_or(0));
    const auto game = Game();
    game->SetUserTeamID(match.UserTeamId);
    game->SetOppositionTeamID(match.OpponentTeamId);
    ShowTeam(*m_UserTeam, match.UserTeamId);
    ShowTeam(*m_OpponentTeam, match.OpponentTeamId);
    const auto score = game->MatchScoreManager;
    score->InitialiseTeams();
    // Taken after `InitialiseTeams` and kept across the waits. If the sides are replaced
    // meanwhile, the comparison below notices it.
    const Side user = score->m_UserMatchData, opponent = score->m_OpponentMatchData;
    co_await NextFrame(); // waits for a frame, because the page is only shown after `Init`
    co_await Until([=] { return user->m_TeamData.size() >= TeamSize && opponent->m_TeamData.size() >= TeamSize; });
    // Gives up if the page is gone or closed, if another match was chosen, or if the teams were
    // set up anew. Otherwise the figures of one match could end up in the teams of another.
    if (!self || !self->Active || self->m_currentSuperOverMatch != record || score->m_UserMatchData != user) co_return;
    for (const auto& side : {user, opponent}) side->SortBySquadOrder();
    SetUpBattingScore(*user, match.UserBattingScore);
    SetUpBattingScore(*opponent, match.AIBattingScore);
    // Passes no side for the extras, because the bowling figures are not entered yet and the sums
    // would be wrong. The loop at the end writes them.
    self->ShowBattingScorecard(*self->m_UserTeam, *user, nullptr);
    self->ShowBattingScorecard(*self->m_OpponentTeam, *opponent, nullptr);
    SetUpBowlingScore(*user, match.UserBowlingScore);
    SetUpBowlingScore(*opponent, match.AIBowlingScore);
    // A team's extras are the no-balls and wides of the other team's bowlers.
    for (const auto& [block, others] : {std::pair(self->m_UserTeam, opponent), {self->m_OpponentTeam, user}}) {
        const int noBalls = GetTotalNoBalls(others->m_TeamData), wides = GetTotalWideBalls(others->m_TeamData);
        WriteText(block->m_ExtrasTotal, noBalls + wides);
        block->SetExtras(wides, noBalls);
    }
}
void SuperOverScorecardPage::SetUserMatchScoreData() {
    const auto score = Game()->MatchScoreManager;
    UpdateUserScoreBoard(score->m_UserMatchData, score->m_OpponentMatchData);
}
void SuperOverScorecardPage::SetOpponentMatchScoreData() {
    const auto score = Game()->MatchScoreManager;
    UpdateOpponentScoreBoard(score->m_OpponentMatchData, score->m_UserMatchData);
}
void SuperOverScorecardPage::SetTeamData() {
    const auto score = Game()->MatchScoreManager;
    const auto &user = *score->m_UserMatchData, &opponent = *score->m_OpponentMatchData;
    const auto overs = [](const CMatchDataVO& bowlers) { return Overs::CompletedIn(bowlers.m_BallsBowled); };
    m_UserTeam->SetTotalScore(user.m_TotalScore);
    m_OpponentTeam->SetTotalScore(opponent.m_TotalScore);
    // The balls are counted on the side that bowled them, so the overs that the user's team faced
    // come from the opponent, and the other way round.
    m_UserTeam->SetOvers(overs(opponent));
    m_OpponentTeam->SetOvers(overs(user));
    ShowTeam(*m_UserTeam, user.m_TeamId);
    ShowTeam(*m_OpponentTeam, opponent.m_TeamId);
}
namespace {
// Cuts after the first space: "JOHN SMITH" gives "SMITH", and "A B CLARK" gives "B CLARK". Without
// a space, `find` returns `npos`, and adding 1 wraps round to 0, so the whole name remains.
std::string Surname(const std::string& name) { return name.substr(name.find(' ') + 1); }
// Builds the text of a row from the stored wicket text and the bowler. For a catch by John Smith
// off Tom Brown, "<COLOR=RED>(C)</COLOR> JOHN SMITH" becomes "<color=bad>(C)</COLOR> SMITH B
// BROWN". Both texts are put in upper case first, so that the searches below do not depend on how
// the names were written.
std::string DismissalText(const CTeamDataVO& player) {
    std::string text = CUtilities::ToUpper(player.m_WicketString);
    // this tag is replaced below, because pure red is hard to read on a panel
    static constexpr std::string_view red = "<COLOR=RED>";
    if (text.starts_with(red))
        text.replace(0, red.size(), player.m_WicketType == Wicket::NOT_OUT ? "<color=good>" : "<color=bad>");
    const std::string bowler = CUtilities::ToUpper(player.m_WicketTakerBowlerName);
    // The text of a simulated match has no colour tags, and may already contain the bowler.
    if (text.find('>') == std::string::npos) {
        // Adds the full name of the bowler if it is not there yet. "(LBW)" becomes "(LBW) TOM
        // BROWN", while "C SMITH" becomes "C SMITH B TOM BROWN".
        if (bowler.empty() || text.find(bowler) != std::string::npos) return text;
        return text + (text.ends_with(')') ? " " : " B ") + bowler;
    }
    // A closing tag followed by a space means that a fielder comes next, and his name is cut to
    // the surname. "(B)</COLOR>" has no such space and stays as it is. A run-out without a known
    // fielder leaves an empty name here, which `Surname` returns unchanged.
    if (const size_t fielder = text.find("> "); fielder != std::string::npos)
        text = text.substr(0, fielder + 2) + Surname(text.substr(fielder + 2));
    if (bowler.empty()) return text;
    // After a bare tag the bowler follows without a "B", because the tag already names the kind of
    // wicket: "(LBW)</COLOR> BROWN". After the name of a fielder the "B" is needed to tell the two
    // names apart.
    return text + (text.ends_with('>') ? " " : " B ") + Surname(bowler);
}
} // namespace
// Adds a row for up to eleven players of the side. If `extrasOf` is null, the extras of the block
// stay untouched, and the caller has to write them.
void SuperOverScorecardPage::ShowBattingScorecard(SuperOverTeamInfo& block, CMatchDataVO& side, const Side& extrasOf) {
    // Sorts the players of the side itself, not a copy, so the new order also holds for whoever
    // reads `m_TeamData` afterwards.
    side.SortBySquadOrder();
    for (size_t i = 0; i < TeamSize && i < side.m_TeamData.size(); ++i) {
        const auto& player = *side.m_TeamData[i];
        const auto object = Instantiate(*m_SuperOverScoreCardTemplate, block.m_ScoreCardContainer);
        // `Cleanup` destroys the rows in this list, and `SkipFlipAnimation` ends their animations.
        // A row that is not in it would stay when the page opens again.
        m_ScoreCardStrips.push_back(object);
        const auto strip = object->Get<CScoreCardStrip>();
        strip->ShowBatsman(player);
        const bool hasBatted = !player.m_bStillToBat;
        WriteText(strip->m_WicketDexcription, hasBatted ? DismissalText(player) : "DID NOT BAT");
        // Blank labels, because a 0 would look like a batsman who went in and scored nothing.
        if (!hasBatted)
            for (const auto& label : {strip->m_Run, strip->m_Ball}) WriteText(label, "");
        // The value grows from row to row, from about 0.41 for the first to about 4.5 for the
        // eleventh (11 * 0.4090909).
        strip->SetFadeInAnimation(static_cast<float>(i + 1) * 0.4090909f);
        // Switched off and on, so that the animation starts again with the new texts.
        object->SetActive(false);
        object->SetActive(true);
    }
    if (!extrasOf) return;
    const int noBalls = GetTotalNoBalls(extrasOf->m_TeamData), wides = GetTotalWideBalls(extrasOf->m_TeamData);
    WriteText(block.m_ExtrasTotal, noBalls + wides);
    block.SetExtras(wides, noBalls);
}
// Players who are not in the text keep `m_bStillToBat` as it was. An empty text leaves the whole
// side as it is.
void SuperOverScorecardPage::SetUpBattingScore(CMatchDataVO& side, const std::string& text) {
    if (text.empty()) return;
    FillScorecard(side, SkillMatchTexts::Batsmen(text), &CTeamDataVO::m_BattingIndex, side.lastBattingIndex,
                  [](CTeamDataVO& player, const auto& entry) {
                      player.m_RunsScored = entry.Runs;
                      player.m_BallsFaced = entry.Balls;
                      // The player is the sole argument, so his runs and balls must be entered
                      // before this call.
                      PlausibleScorecard::InventBoundaries(player);
                      player.m_WicketType = entry.Wicket;
                      player.m_bStillToBat = false;
                      if (entry.Wicket == Wicket::NOT_OUT) {
                          // The red tag is meant for `DismissalText`, which turns it into the
                          // "good" colour because the wicket type is `NOT_OUT`. The return keeps a
                          // bowler from being credited.
                          player.m_WicketString = CUtilities::ToUpper("<color=red>not out</color>");
                          return;
                      }
                      // Chooses the text by `m_WicketType`, which therefore has to be set above.
                      UpdateWicketInformation(player, entry.Bowler, entry.Fielder);
                      // A run-out is not credited to the bowler, and -1 stands for no bowler. In
                      // both cases `DismissalText` adds no name if none was there before.
                      if (entry.Bowler != -1 && entry.Wicket != Wicket::RUNOUT)
                          player.m_WicketTakerBowlerName = CUtilities::ToUpper(SquadPages::NameOf(entry.Bowler));
                  });
}
// Writes the kind of wicket and the fielder, but not the bowler, whom `DismissalText` adds when
// the row is shown. For other wicket types, and for a catch by a fielder whose name is empty, the
// old text stays.
void SuperOverScorecardPage::UpdateWicketInformation(CTeamDataVO& batsman, int bowlerId, int fielderId) {
    const std::string fielder = fielderId == -1 ? "" : SquadPages::NameOf(fielderId);
    std::string text;
    switch (batsman.m_WicketType) {
    case Wicket::BOWLED: text = "<color=red>(b)</color>"; break;
    case Wicket::LBW: text = "<color=red>(lbw)</color>"; break;
    case Wicket::RUNOUT: text = "<color=red>(run out)</color> " + fielder; break;
    case Wicket::CATCH:
        // A catch without a fielder, or by the bowler himself, counts as caught and bowled. With
        // bowler 12, fielder 12 gives "(c & b)", and fielder 15 gives "(c)" and his name.
        if (fielderId == -1 || fielderId == bowlerId)
            text = "<color=red>(c & b)</color>";
        else if (!fielder.empty())
            text = "<color=red>(c)</color> " + fielder;
        break;
    default: break;
    }
    if (!text.empty()) batsman.m_WicketString = CUtilities::ToUpper(text);
}
// The no-balls and wides entered here are what `GetTotalNoBalls` and `GetTotalWideBalls` add up,
// so this must run before the extras are written. Bowlers who are not in the text keep the figures
// they had.
void SuperOverScorecardPage::SetUpBowlingScore(CMatchDataVO& side, const std::string& text) {
    if (text.empty()) return;
    FillScorecard(side, SkillMatchTexts::Bowlers(text), &CTeamDataVO::m_BowlingIndex, side.lastBowlingIndex,
                  [](CTeamDataVO& player, const auto& entry) {
                      player.m_RunsGiven = entry.Runs;
                      player.m_BallsBowled = entry.Balls;
                      player.m_WicketsGained = entry.Wickets;
                      player.m_NoBall = entry.NoBalls;
                      player.m_WideBall = entry.Wides;
                  });
}
int SuperOverScorecardPage::GetTotalNoBalls(const Players& players) { return SumOf(players, &CTeamDataVO::m_NoBall); }
int SuperOverScorecardPage::GetTotalWideBalls(const Players& players) { return SumOf(players, &CTeamDataVO::m_WideBall); }

// A flashback match still needs its team page. In a custom super over the teams are already
// chosen, so the innings begins from here.
void SuperOverScorecardPage::OnNextButtonClicked() {
    const auto game = Game();
    if (game->CurrentGameMode != Mode::CustomSuperOver) {
        MenuSounds::PlayClick();
        return game->ChangeStateToFlashbackTeamSelection();
    }
    VQ_UIManager::Instance()->HideAllpages();
    // No toss page is shown. The choice follows from `IsPlayerBatting`, and the callback called is
    // the one for the opposite role.
    S::IsPlayerBatting ? game->TossPlayerSelectedBowlingCallback() : game->TossPlayerSelectedBattingCallback();
}
void SuperOverScorecardPage::SkipAnimation() {
    MenuSounds::PlayClick();
    Game()->OnSkipButtonClick();
    RemoveSkipPage();
}
void SuperOverScorecardPage::RemoveSkipPage() {
    if (SkipButton) SkipButton->Object().SetActive(false);
}
void SuperOverScorecardPage::SkipFlipAnimation() {
    for (const auto& animation : m_FlippingAnimationsArray)
        if (animation) animation->SkipFlipping();
    for (const auto& strip : m_ScoreCardStrips)
        if (const auto row = strip ? strip->Get<CScoreCardStrip>() : Ref<CScoreCardStrip>(); row && row->m_TextCanvasGroup) {
            // The routines of the row stop first, so that a running fade cannot change the alpha
            // again after it is set to 1.
            row->StopRoutines();
            row->m_TextCanvasGroup->Alpha = 1;
        }
}

// --- The list of flashback matches

void FlashbackTemplate::Start() {
    m_SuperOverManager = Game()->m_FlashbackSuperOverManager;
    Assigner();
}
// The card learns its match from the name of its object, which `SetUpAllFlashbackMatches` sets
// right after creating the card, so this must not run before that. A "(Clone)" suffix is cut off:
// "7(Clone)" gives "7".
void FlashbackTemplate::Assigner() {
    std::string matchId = Object().Name;
    if (const auto suffix = matchId.find("(Clone)"); suffix != matchId.npos) matchId.resize(suffix);
    const bool isPaid = m_SuperOverManager->IsEntryFeePaid(matchId);
    Show(m_Price, !isPaid);
    Show(m_Paid, isPaid);
    if (m_FSOEntryFee) m_FSOEntryFee->Clicked.Add(this, [this, matchId] { OnPressed(matchId); });
}
void FlashbackTemplate::OnPressed(const std::string& matchId) {
    MenuSounds::PlayClick();
    // Asks again instead of using the answer from `Assigner`, because the fee may have been paid
    // since the card was set up.
    if (m_SuperOverManager->IsEntryFeePaid(matchId)) return m_SuperOverManager->OnSetupButtonClicked(matchId);
    // Holds the manager and the id, but not the card, which may be destroyed before the payment is
    // answered. The payment is remembered before the match is set up.
    const auto paid = [series = m_SuperOverManager, matchId] {
        series->RememberPaidEntryFee(matchId);
        UnfinishedMatches::AddCurrentMatchToUnfinishedList();
        series->OnSetupButtonClicked(matchId);
    };
    m_SuperOverManager->TryItemPurchase(m_SuperOverManager->GetEntryFeeId(matchId), paid, ShowPaymentFailed, true);
}
void FlashBackSuperOverPage::Init() {
    VQ_UIPage::Init();
    m_SuperOverManager = Game()->m_FlashbackSuperOverManager;
    for (const auto& card : std::exchange(flashbackList, {}))
        if (card) DestroyNow(card); // removes the cards from the last time that this page was open
    SetUpAllFlashbackMatches();
}
void FlashBackSuperOverPage::SetUpAllFlashbackMatches() {
    if (!m_SuperOverManager) return;
    for (const auto& match : m_SuperOverManager->m_ListOfSkillMatches) {
        const auto object = Instantiate(*m_FlashbackTemplate, m_ContainerFlashbackSO);
        // This name is the key of the card: `Assigner` takes the match id from it, and `ShowFees`
        // the id of the fee. Another name would lead to the wrong match or price.
        object->Name = match->MatchId;
        const auto card = object->Get<FlashbackTemplate>();
        MatchPages::ShowFlag(card->m_Team01Icon, match->UserTeamId);
        MatchPages::ShowFlag(card->m_Team02Icon, match->OpponentTeamId);
        WriteText(card->matchTitle, match->ExtraParameter3);
        WriteText(card->matchDescription, match->MatchDescription);
        flashbackList.push_back(object);
    }
    // Shows the prices that are known now. The subscription below repeats this after the inventory
    // has loaded.
    ShowFees();
    Inventory::InventoryLoaded.Connect(this, &FlashBackSuperOverPage::ShowFees);
}
// Card "7" looks up "SUPEROVER_ENTRY_FEE_FLASHBACK7". A card without a catalog item keeps its
// text. `GetEntryFeeId` also stores its result in the manager, so after the loop `m_EntryFeesId`
// belongs to the last card, and `OnPressed` asks for its own id again.
void FlashBackSuperOverPage::ShowFees() {
    for (const auto& card : flashbackList)
        if (const auto fee = m_SuperOverManager->GetCatalogItemByItemID(m_SuperOverManager->GetEntryFeeId(card->Name)))
            WriteText(card->Get<FlashbackTemplate>()->m_CashBet, static_cast<int>(fee->CashPrice));
}
void FlashBackSuperOverPage::DeInit() {
    VQ_UIPage::DeInit();
    ClearAllPrefabs();
}
// The cards move into the delayed call and the member is empty at once, so cards that are added
// before the delay ends are not destroyed with the old ones.
void FlashBackSuperOverPage::ClearAllPrefabs() { // removes the cards only after the page has faded out
    Delay(Ref<SceneObject>(&Object()), 0.5f, [cards = std::exchange(flashbackList, {})] {
        for (const auto& card : cards)
            if (card) Destroy(card);
    });
}
void FlashBackSuperOverPage::OnBackButtonClicked() {
    MenuSounds::PlayClick();
    HidePage();
    Game()->ChangeStateToMainMenu();
}

// Reads the reward for a match of one over. If there is no such item, or it has no value in coins,
// the text shows 0.
static std::string PrizeText(Mode mode) {
    const auto* prize = CRemoteConfigItems::FindItemForOvers(ModeInfoOf(mode).WinRewardItem, 1);
    return NumberAndNoun(prize ? prize->GameCurrencyValue.value_or(0) : 0, "coin");
}

// --- The teams of a flashback match

void FlashBackSuperOverTeamSelectionPage::Init() {
    CTeamSelection_UIPage::Init();
    ListTeams(TeamIds, TeamNames);
    if (!m_SuperOverManager) m_SuperOverManager = Game()->m_FlashbackSuperOverManager;
    // Each opening counts as not swapped, so the teams as they stand in the match now are the ones
    // that `BackButtonPressed` returns to.
    _teamSwapped = false;
    if (m_SuperOverManager && m_SuperOverManager->m_currentSuperOverMatchData) ShowTeamData();
}
void FlashBackSuperOverTeamSelectionPage::ShowTeamData() {
    const auto& match = *m_SuperOverManager->m_currentSuperOverMatchData;
    Team_1_Id = match.UserTeamId;
    Team_2_Id = match.OpponentTeamId;
    ShowSide(true);
    ShowSide(false);
    WriteText(m_Story, match.MatchObjective + ": " + PrizeText(Mode::FlashbackSuperOver));
    using enum eSkillMatchInning;
    // Both values mean that the user's team batted first and bowled second. The super over turns
    // the order round, so the team that batted second bats first.
    const bool bowlsFirst = match.Inning == FirstInning_UserBatting || match.Inning == SecondInning_UserBowling;
    WriteText(m_Order, bowlsFirst ? "YOU BOWL FIRST" : "YOU BAT FIRST");
}
// Flag and rating depend on the id alone and are shown even if the team is not in the list. Name,
// banner and figure need a valid index and otherwise keep what they showed before.
void FlashBackSuperOverTeamSelectionPage::ShowSide(bool isUser) {
    const int id = isUser ? Team_1_Id : Team_2_Id;
    int& index = isUser ? Team1_Index : Team2_Index;
    const auto& teams = DataManager::Instance()->teamsData;
    index = DataManager::GetIndexOfFrom(teams, id);
    MatchPages::ShowFlag(isUser ? Team1_Image : Team2_Image, id);
    if (index >= 0 && index < std::ssize(teams)) {
        const auto place = static_cast<size_t>(index);
        // The index comes from `teamsData` but is used for `TeamNames`, so both lists must have
        // the same order.
        WriteText(isUser ? Team1_Text : Team2_Text, CUtilities::ToUpper(TeamNames[place]));
        ShowBanner(isUser, teams[place]->TeamIcon);
        if (const auto figure = isUser ? m_UserFigure : m_OpponentFigure)
            figure->Show(id, MatchPages::KitNameOf(id, isUser ? -1 : Team_1_Id), false);
    }
    ShowRating(isUser, id);
}
void FlashBackSuperOverTeamSelectionPage::ShowBanner(bool isUser, const std::string& icon) {
    const auto banner = isUser ? m_UserTeamBanner : m_OpponentTeamBanner;
    // There is no banner if the layout shows a player in the team's kit instead.
    if (!banner) return;
    // The number is the second part of the icon's name: "team_12" gives 12. It must fill that part
    // completely, so "team_12a" and "team" are reported as errors, and the banner keeps its
    // picture.
    const auto parts = SkillMatchTexts::Split(icon, '_');
    int id = 0;
    const std::string number = parts.size() > 1 ? parts[1] : "";
    if (const auto [end, error] = std::from_chars(number.data(), number.data() + number.size(), id);
        number.empty() || error != std::errc() || end != number.data() + number.size())
        return DebugUtils::Error(std::string("Incorrect ") + (isUser ? "user" : "opponent") + " banner data, exception :\"" +
                                 icon + "\" names no banner");
    banner->Shown = GetTeamBannerSpriteByID(id);
}
// Changes the teams in the match first and then shows the match again, which sets `Team_1_Id` and
// `Team_2_Id` anew. A second call therefore swaps the teams back.
void FlashBackSuperOverTeamSelectionPage::SweapTeamID() {
    _teamSwapped = !_teamSwapped;
    m_SuperOverManager->ResetUserTeamID(Team_2_Id, Team_1_Id);
    ShowTeamData();
}
void FlashBackSuperOverTeamSelectionPage::BackButtonPressed() {
    MenuSounds::PlayClick();
    // The match is shared with the list, so a swap that is not undone here would still be there
    // when the user opens the match again.
    if (_teamSwapped) SweapTeamID();
    Game()->ChangeStateToSuperOverScoreCard();
}
void FlashBackSuperOverTeamSelectionPage::OnNextButtonClicked() {
    if (!m_SuperOverManager || !m_SuperOverManager->m_currentSuperOverMatchData) return;
    MenuSounds::PlayClick();
    // Stores the teams as they are shown, after any swap.
    Preferences::Set("FlashbackSuperOverUserTeamID", Team_1_Id);
    Preferences::Set("FlashbackSuperOverOppoTeamID", Team_2_Id);
    m_SuperOverManager->OnNextButtonClicked();
    Game()->MatchScoreManager->MatchResult = Status::OnGoing;
}

// --- The team for a custom super over

void CustomSuperOverPage::Start() {
    ZRTCurrency::CurrencyUpdated.Connect(Ref<Behaviour>(this), [this] {
        if (Active && CustomSuperOverManager::IsPaid()) Show(m_Fee, false);
    });
    Inventory::InventoryLoaded.Connect(this, &CustomSuperOverPage::ShowFee);
}
// The index in the ring, in `teamsData` and in `TeamNames` must mean the same team, so the names
// are listed anew in the order of `teamsData` whenever the page opens.
void CustomSuperOverPage::Init() {
    CTeamSelection_UIPage::Init();
    m_SuperOverManager = Game()->m_CustomSuperOverManager;
    TeamNames.clear();
    const auto& teams = DataManager::Instance()->teamsData;
    for (const auto& team : teams) TeamNames.push_back(team->Name);
    // Removes the handlers of an earlier opening, so that a box is not filled twice. The new ones
    // are added before the count is set, so they are in place when the ring fills its boxes.
    RemoveListeners();
    BoxContentSubscription =
        m_CircularList->Filled.Add(this, [this](const Ref<SceneObject>& box, int index) { FillTeamBox(box, index); });
    ListSettledSubscription = m_CircularList->Settled.Add(this, [this](int) { TeamUpdated(); });
    m_CircularList->SetContentCount(static_cast<int>(teams.size()));
    const int proposed = HasUserComeBack() ? m_SelectedTeamID : S::QuickMatchTeamID();
    // A team that is not in the list has a negative index, and the first team is selected instead.
    m_CircularList->Select(std::max(0, DataManager::GetIndexOfFrom(teams, proposed)));
    TeamUpdated();

    // Begins a new check point for a match of one over. It has no teams yet; `MakeSetUpCheckPoint`
    // later copies it and adds them.
    const auto point = std::make_shared<CCheckPointData>();
    point->m_GameMode = Game()->CurrentGameMode;
    point->m_Match_Entry_Fee_GC = S::m_Match_Entry_Fee_GC;
    point->m_Match_Entry_Fee_PC = S::m_Match_Entry_Fee_PC;
    point->m_NumberOfOver = 1;
    point->over = std::make_shared<COvers>(COvers{1, 1});
    point->m_CurrentStadiumID = S::CurrentStadiumID;
    S::CheckPointData = point;
    ShowFee();
    WriteText(m_Prize, "Win them for " + PrizeText(Mode::CustomSuperOver) + ".");
}
void CustomSuperOverPage::ShowFee() {
    const auto fee = FeeItem();
    // Hides the fee if it is paid already, but also if the catalog has no price for it.
    Show(m_Fee, fee && !CustomSuperOverManager::IsPaid());
    WriteText(m_FeeText, fee ? Describing::NumberToText(fee->CoinPrice) : "");
}
std::optional<CatalogItem> CustomSuperOverPage::FeeItem() const {
    return m_SuperOverManager ? m_SuperOverManager->GetCatalogItemByItemID(m_SuperOverManager->GetEntryFeeId("")) : std::nullopt;
}
void CustomSuperOverPage::FillTeamBox(const Ref<SceneObject>& object, int index) {
    const auto box = object->Get<CustomSuperOverTeam>();
    const auto& teams = DataManager::Instance()->teamsData;
    if (!box || index < 0 || index >= std::ssize(teams)) return;
    const auto& team = *teams[static_cast<size_t>(index)];
    // `SetDataForSelectedTeam` reads the selected team from this field of the box in the centre,
    // so it must change together with the flag and the name.
    box->m_TeamId = team.ID;
    MatchPages::ShowFlag(box->m_Flag, team.ID);
    WriteText(box->m_Name, CUtilities::ToUpper(team.ScoreboardName));
}
void CustomSuperOverPage::MoveSelectionBy(int steps) {
    if (m_CircularList->Count <= 0) return;
    MenuSounds::PlayClick();
    // Adding the count keeps the sum from being negative: with 10 teams, one step back from 0
    // gives (0 - 1 + 10) % 10 = 9. This holds for steps down to -10. The test above keeps an empty
    // ring from a division by zero.
    m_CircularList->Select((m_CircularList->Selected() + steps + m_CircularList->Count) % m_CircularList->Count);
}
// Restarts a wait of 0.2 seconds, so several calls in quick succession lead to one update after
// the last of them. `SetDataForSelectedTeam` also uses it to try again, until `DeInit` cancels the
// call.
void CustomSuperOverPage::TeamUpdated() {
    CancelInvoke(&CustomSuperOverPage::SetDataForSelectedTeam);
    Invoke(&CustomSuperOverPage::SetDataForSelectedTeam, 0.2f);
}
void CustomSuperOverPage::SetDataForSelectedTeam() {
    CancelInvoke(&CustomSuperOverPage::SetDataForSelectedTeam);
    const auto centre = m_CircularList->Centre();
    const auto box = centre ? centre->Get<CustomSuperOverTeam>() : Ref<CustomSuperOverTeam>();
    if (!box) return TeamUpdated(); // the list of teams is still scrolling, so no team is selected yet
    m_SelectedTeamID = box->m_TeamId;
    const int index = DataManager::GetIndexOfFrom(DataManager::Instance()->teamsData, m_SelectedTeamID);
    if (index >= 0 && index < std::ssize(TeamNames))
        WriteText(m_TeamNameText, CUtilities::ToUpper(TeamNames[static_cast<size_t>(index)]));
    // The old box is reset before the new one is coloured. In the other order, a box that is
    // selected twice in a row would lose its colour.
    if (m_PreviousSelectedBox) m_PreviousSelectedBox->m_Background->Tint = Colour{1, 1, 1, 1};
    box->m_Background->Tint = m_SelectedColor;
    m_PreviousSelectedBox = box;
    ShowRating(true, m_SelectedTeamID);
}
void CustomSuperOverPage::SetUserTeamData() { m_SuperOverManager->m_currentSuperOverMatchData->UserTeamId = m_SelectedTeamID; }
// Draws from the teams other than the user's, so `m_SelectedTeamID` must be final by now. If there
// is no other team, the opponent in the match stays as it was.
void CustomSuperOverPage::SetRandomOpponentTeam() {
    std::vector<int> others;
    for (const auto& team : DataManager::Instance()->teamsData)
        if (team->ID != m_SelectedTeamID) others.push_back(team->ID);
    if (!others.empty())
        m_SuperOverManager->m_currentSuperOverMatchData->OpponentTeamId =
            others[static_cast<size_t>(CUtilities::RandomIndex(others.size()))];
}
void CustomSuperOverPage::OnPlayButtonClicked() {
    const auto& teams = DataManager::Instance()->teamsData;
    if (teams.empty()) return;
    m_SelectedTeamID = teams[static_cast<size_t>(m_CircularList->Selected())]->ID; // the ring may still be turning to this team
    S::CompletedCheckPoint = S::ECheckPoints::TEAM_SELECTION_COMPLETED;
    // Sets up the match into which the two teams are written below, so it has to come first.
    // Without a match nothing is started or paid.
    m_SuperOverManager->SetUpCurrentSuperOver(0);
    if (!m_SuperOverManager->m_currentSuperOverMatchData || m_SelectedTeamID == 0) return;
    MenuSounds::PlayClick();
    SetUserTeamData();
    SetRandomOpponentTeam();
    // The fee was paid for an earlier start that is still saved, so the match starts without a
    // payment, even with other teams.
    if (CustomSuperOverManager::IsPaid()) return StartMatch();
    const auto item = FeeItem();
    if (!item) return ShowPaymentFailed();
    const int price = static_cast<int>(item->CoinPrice);
    if (price > S::GetUserCurrency()) return S::InvokeInsufficientCurrencyPopup(CatalogItemType::COINS);
    // The answer may come after the page is gone. It therefore holds a reference that it tests,
    // and does not start the match without the page.
    const auto answer = [self = Ref(this)](bool isPaid) {
        if (!isPaid) return ShowPaymentFailed();
        if (self) self->StartMatch();
    };
    // The check point goes along with the payment as JSON, under the key of this mode. It is
    // written now, so both teams must already be chosen.
    S::DeductUserCurrency(price, answer, {{S::GetCheckPointKey(Mode::CustomSuperOver), WriteJson(MakeSetUpCheckPoint())}});
}
// Works on a copy, so the current check point does not change until `StartMatch` writes the result
// back. It reads the teams from the match, which must therefore be set up.
CCheckPointData CustomSuperOverPage::MakeSetUpCheckPoint() const {
    CCheckPointData point = S::CheckPointData ? *S::CheckPointData : CCheckPointData();
    point.m_GameMode = Mode::CustomSuperOver;
    point.m_CompletedCheckPoint = S::ECheckPoints::TEAM_SELECTION_COMPLETED;
    point.m_UserTeamID = m_SuperOverManager->m_currentSuperOverMatchData->UserTeamId;
    point.m_OppoTeamID = m_SuperOverManager->m_currentSuperOverMatchData->OpponentTeamId;
    return point;
}
void CustomSuperOverPage::StartMatch() {
    // Taken before the manager starts the match and written back afterwards, so the teams and the
    // completed step hold whatever the start does to the current check point.
    const CCheckPointData point = MakeSetUpCheckPoint();
    m_SuperOverManager->OnNextButtonClicked();
    Game()->MatchScoreManager->MatchResult = Status::OnGoing;
    // Changes the existing object instead of replacing it, so others who share the pointer see the
    // new values, too.
    if (S::CheckPointData) *S::CheckPointData = point;
    S::SetCheckPointDataGameMode(point);
    UnfinishedMatches::AddCurrentMatchToUnfinishedList();
}
void CustomSuperOverPage::OnBackButtonClicked() {
    MenuSounds::PlayClick();
    HidePage();
    Game()->ChangeStateToMainMenu();
}
void CustomSuperOverPage::DeInit() {
    CTeamSelection_UIPage::DeInit();
    // Also ends the repeated tries of `SetDataForSelectedTeam`, which would otherwise go on after
    // the page has closed.
    CancelInvokes();
    RemoveListeners();
}
void CustomSuperOverPage::RemoveListeners() {
    m_CircularList->Filled.Remove(BoxContentSubscription);
    m_CircularList->Settled.Remove(ListSettledSubscription);
}

// The entries below name members and methods exactly as the classes declare them, odd spellings
// such as `SweapTeamID` included. A member that is renamed in its class must be renamed here as
// well.
DESCRIBE_PAGE_STATE(SuperOverSelectionState, SUPER_OVER_SELECTION_STATE, SUPER_OVER_SELECTION_PAGE)
DESCRIBE_PAGE_STATE(FlashBackSuperOverState, FLASHBACK_SUPER_OVER_STATE, FLASHBACK_SUPER_OVER_SELECTION_PAGE)
DESCRIBE_PAGE_STATE(SuperOverScoreBoardState, SUPER_OVER_SCORECARD_STATE, SUPER_OVER_SCORECARD_PAGE)
DESCRIBE_PAGE_STATE(FlashbackTeamSelectionState, FLASHBACK_TEAMSELECTION_STATE, FLASHBACK_TEAMSELECTION_PAGE)
DESCRIBE_PAGE_STATE(CustomSuperOverState, CUSTOM_SUPER_OVER_STATE, CUSTOM_SUPER_OVER_PAGE)
DESCRIBE(SuperOverSelectionPage, m_CSOEntryFee, m_CSOEntryFeeTxt)
DESCRIBE_ACTIONS(SuperOverSelectionPage, OnBackButtonClicked, OnFlashbackSuperOverButtonClicked, OnCustomSuperOverButtonClicked)
DESCRIBE(SuperOverTeamInfo, m_Name, m_TotalScoreUnitsPlace, m_TotalScoreTenthssPlace, m_TotalScoreHundredsPlace,
         m_OversUnitsPlace, m_OversTensPlace, m_ExtrasTotal, m_ExtraWide, m_ExtraNoBalls, m_Flag, m_ScoreCardContainer)
DESCRIBE(SuperOverScorecardPage, m_UserTeam, m_OpponentTeam, m_SuperOverScoreCardTemplate, m_FlippingAnimationsArray, SkipButton)
DESCRIBE_ACTIONS(SuperOverScorecardPage, OnNextButtonClicked, SkipAnimation)
DESCRIBE(FlashbackTemplate, m_Team01Icon, m_Team02Icon, m_Team01StatsText, m_Team02StatsText, m_CashBet, matchTitle,
         matchDescription, m_FSOEntryFee, m_Price, m_Paid)
DESCRIBE(FlashBackSuperOverPage, m_FlashbackTemplate, m_ContainerFlashbackSO)
DESCRIBE_ACTIONS(FlashBackSuperOverPage, OnBackButtonClicked)
DESCRIBE(FlashBackSuperOverTeamSelectionPage, Team1_Text, Team2_Text, m_Story, m_Order, Team1_Image, Team2_Image,
         m_UserTeamBanner, m_OpponentTeamBanner, m_UserFigure, m_OpponentFigure)
DESCRIBE_ACTIONS(FlashBackSuperOverTeamSelectionPage, OnNextButtonClicked, BackButtonPressed, SweapTeamID)
DESCRIBE(CustomSuperOverTeam, m_Background, m_Flag, m_Name)
DESCRIBE(CustomSuperOverPage, m_TeamNameText, m_CircularList, m_SelectedColor, m_Fee, m_FeeText, m_Prize)
DESCRIBE_ACTIONS(CustomSuperOverPage, OnPlayButtonClicked, OnBackButtonClicked, OnBefore, OnAfter)
