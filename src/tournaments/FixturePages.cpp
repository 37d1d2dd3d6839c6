/*
 * Fills the page that a tournament shows between matches: points tables, the user's matches or the
 * knock-out bracket, the entry fee and the button for the next match. Init does the work in a
 * fixed order: it clears old rows, finds the stage and its fee, and stores teams, overs and fee in
 * members. A tap on the button later goes through LoadTeams and StartMatch, which rely on these
 * stored values, so Init must have run before. Derived pages choose which points tables are filled
 * and which cup is the fallback.
 */
#include "tournaments/FixturePages.h"

#include "data/CGameSettings_Cards.h"
#include "data/CGameSettings_Files.h"
#include "data/CGameSettings_Match.h"
#include "data/CGameSettings_Players.h"
#include "data/CGameSettings_Sides.h"
#include "data/CGameSettings_Tournaments.h"
#include "data/CQBTeamManagement.h"
#include "flow/CGameFSM.h"
#include "flow/CGameState.h"
#include "foundation/CUtilities_Text.h"
#include "foundation/CatalogItemType.h"
#include "foundation/EUIPageId.h"
#include "foundation/VQ_UIManager.h"
#include "match_screens/MatchPages.h"
#include "modes/ChaptersConfig.h"
#include "platform/core/Describe.h"
#include "platform/interface/Interface.h"
#include "presentation/MenuSounds.h"
#include "scoring/CMatchScoreManager.h"
#include "services/CRemoteConfigItems.h"
#include "services/GenericAnalyticsEvents.h"
#include "tournaments/CWorldTour.h"
#include "tournaments/CupPlan.h"
#include "tournaments/TournamentEnums.h"

using MatchPages::RemoveRows, MatchPages::Show, MatchPages::WriteText;
namespace S = CGameSettings;
using Status = CWorldTourTeam_EMatchStatus;
using Page = VQ_UIPage_EUIPageId;

namespace {
// Orders the matches so that two matches are neighbours if their winners meet in the next round.
std::vector<size_t> SortMatchesByNextRoundPairings(const CupPlan& cup, size_t round) {
    // The result holds indexes into the round's matches, each exactly once. Sides such as "W5" or
    // "L5" in the next round's plan refer to matches by a number that starts at 1 and runs on
    // through the rounds, so the matches of earlier rounds are counted first.
    std::vector<size_t> order;
    size_t before = 0;
    for (size_t i = 0; i < round; ++i) before += cup.Rounds[i].Matches.size();
    const size_t count = cup.Rounds[round].Matches.size();
    const auto add = [&](size_t match) {
        // A number that belongs to an earlier round makes the unsigned subtraction below wrap to a
        // huge value, which the first test rejects. The second test drops repeats, as when one
        // match sends its winner to the final and its loser to another match.
        if (match < count && std::ranges::count(order, match) == 0) order.push_back(match);
    };
    // Take rounds of four, two and one match, where the second round pairs W1 with W3 and W2 with
    // W4. Round 0 is then ordered 0, 2, 1, 3. For round 1, `before` is 4, so W5 and W6 in the last
    // round become 0 and 1.
    if (round + 1 < cup.Rounds.size())
        for (const KnockOutMatchPlan& next : cup.Rounds[round + 1].Matches)
            for (const std::string& side : {next.Home, next.Away})
                if (side.front() == 'W' || side.front() == 'L') add(std::stoul(side.substr(1)) - 1 - before);
    // Matches that the next round does not mention, and all matches of the last round, follow in
    // plan order.
    for (size_t match = 0; match < count; ++match) add(match);
    return order;
}
} // namespace

// The current cup may belong to another page or be absent, so its page id is compared before it is
// used. The result is looked up on each call and can change when the current cup changes.
const CupPlan& CTournamentFixturePage::ShownCup() const {
    const auto* cup = Tournaments::CurrentCup();
    return cup && cup->Page == m_PageId ? *cup : *Tournaments::FindCup(DefaultTournament);
}
void CTournamentFixturePage::Init() {
    VQ_UIPage::Init();
    // Init can run again on a page that is already filled, as CheckForMatchFixtureStatus does.
    // Without this call the new rows would be added below the old ones.
    DeInit();
    auto& game = *GameFSM();
    std::string title = ShownCup().Title;
    std::ranges::replace(title, '-', ' ');
    WriteText(m_Title, title);
    const auto stages = Tournaments::Stages(game, ShownCup());
    // Without stages only the title is written. The teams and the fee keep their former values.
    if (stages.empty()) return;
    const auto& tour = *Tournaments::CurrentTour(game, ShownCup());
    // The overs must be set before SetGameEntryFee, because the fees are looked up by them.
    m_currentMatchOvers = tour.m_Overs;
    m_currentMatchPowerPlayOvers = tour.m_PowerPlayOvers;
    SetGameEntryFee();
    ShowPointsTables();

    const int user = S::UserTeamID();
    const auto next = Tournaments::NextMatch(stages, user);
    // The first stage is the league or group stage. Its table and match list stay visible until it
    // is completed, then the bracket replaces them.
    const bool isLeague = !stages.front()->m_bCompleted;
    Show(m_PointTable, isLeague);
    Show(m_MatchPanel, isLeague);
    Show(SemiFinalAndFinalPanel, !isLeague);
    // Looks for the stage that contains the next match. If none contains it, the loop stops at the
    // last stage, which then counts as the final.
    size_t stage = 0;
    while (stage + 1 < stages.size() && std::ranges::count(stages[stage]->m_lstOfTeam, next) == 0) ++stage;
    // With a league followed by stages of 4, 2 and 1 matches, stage 1 is a quarter-final because
    // it has more than two matches, stage 2 is a semi-final and stage 3 the final. Quarter-finals
    // cost the qualifier fee.
    const bool isFinal = stage + 1 == stages.size(), isQuarter = stage > 0 && stages[stage]->m_lstOfTeam.size() > 2;
    m_EntryFee = isFinal ? m_FinalEntryFee : stage == 0 || isQuarter ? m_QualifierEntryFee : m_SemifinalEntryFee;
    // The order of the tests matters: the last stage is named "final" even if it is also the only
    // one.
    const char* name = isFinal                ? "final"
                       : isQuarter            ? "qualifires"
                       : stage > 0            ? "semifinal"
                       : ShownCup().HasGroups ? "groupstage"
                                              : "qualifiers";
    (ShownCup().HasGroups ? game.m_GroupTournamentStage : game.m_RoundRobinTournamentStage) = name;

    Tournaments::SetCurrentMatch(game, ShownCup(), next);
    m_currentMatchTeam_01 = user;
    // An opponent of 0 stands for "no next match", and LoadTeams refuses to start with it.
    m_currentMatchTeam_02 = next ? Tournaments::OpponentOf(*next, user) : 0;
    if (isLeague)
        ShowMatchesOfUser(next);
    else
        ShowKnockOutBracket(next);
    // This needs the rows that ShowPointsTables created above.
    if (next) SetPointsTableStrip(user, m_currentMatchTeam_02);
    std::string standing = Tournaments::DescribeUserProspects(game, ShownCup());
    const int cash = Tournaments::CashPrizeOf(ShownCup(), m_currentMatchOvers);
    // A negative number of innings means that too much was simulated for the cash prize. The cash
    // line is added only if the cup has a prize and the standing does not already have a second
    // line.
    const bool isSimulated = Tournaments::SimulatableInningsBeforePrizeLoss(game, ShownCup()) < 0;
    if (cash > 0 && standing.find('\n') == std::string::npos)
        standing += isSimulated ? "\nNo cash from this cup: the computer has played most of it"
                                : "\nThe cup brings " + std::to_string(cash) + " cash";
    WriteText(m_Standing, standing);
    WriteText(m_FinalEntryFeeText, m_EntryFee);
    Show(GCImage, !ShownCup().IsInCash);
    Show(PCImage, ShownCup().IsInCash);
    // In a cup with groups, a missing balance disables the button and opens the popup at once. In
    // other cups the popup waits for the tap, in CanPayEntryFeeOrWarn.
    const bool canPay = CanPayEntryFee();
    // leagues keep the button usable: a tap then tells the user what is missing
    IsContinueButtonEnabled(next && (canPay || !ShownCup().HasGroups));
    if (next && !canPay && ShownCup().HasGroups)
        S::InvokeInsufficientCurrencyPopup(ShownCup().IsInCash ? CatalogItemType::CASH : CatalogItemType::COINS);
    // These ids outlive the page's rows. OnResetTounamentCalled reads them for its event.
    GenericAnalyticsEvents::m_BIEventUserTeamId = m_currentMatchTeam_01;
    GenericAnalyticsEvents::m_BIEventOpponentTeamId = m_currentMatchTeam_02;
}
// Removes the rows from each column of both panels, whatever the column's name, so the single
// table, the group tables and the bracket rounds are all emptied. The lists are cleared too,
// because they would otherwise keep referring to removed rows.
void CTournamentFixturePage::DeInit() {
    VQ_UIPage::DeInit();
    RemoveRows(FixtureContent);
    for (const auto& panel : {m_PointTable, SemiFinalAndFinalPanel})
        for (const auto& column : panel ? panel->Children() : std::vector<Ref<SceneObject>>())
            if (const auto rows = column->Find("Rows")) RemoveRows(rows);
    m_lstOfStrips.clear();
    m_lstOfTeamPoints.clear();
}
void CTournamentFixturePage::IsContinueButtonEnabled(bool isEnabled) {
    if (m_ContinueButton) m_ContinueButton->IsUsable = isEnabled;
}
void CTournamentFixturePage::SetGameEntryFee() {
    const auto fee = [this](const char* stage) {
        // The layout's flag overrides the cup's plan and makes all three fees 0.
        return m_ShouldEnforceZeroEntryFee ? 0 : Tournaments::MatchFeeOf(ShownCup(), stage, m_currentMatchOvers);
    };
    m_QualifierEntryFee = fee("QUALIFIER");
    m_SemifinalEntryFee = fee("SEMI");
    m_FinalEntryFee = fee("FINAL");
}

void CBaseRoundRobinFixturePage::CalculatePoints() {
    // The points are given before the table is read. The group version below keeps the same order
    // for its two tables.
    GameFSM()->MatchScoreManager->GivePoints();
    ShowPointsTable("", GameFSM()->m_lstOfTeamStats);
}
void CBaseGroupFixturePage::CalculateGroupFixturePoints() {
    GameFSM()->MatchScoreManager->GivePointsForGroupFixture();
    ShowPointsTable("GroupA", GameFSM()->m_lstOfCurrentGroupATeamStats);
    ShowPointsTable("GroupB", GameFSM()->m_lstOfCurrentGroupBTeamStats);
}
// Adds rows to a table without removing earlier ones, so DeInit has to come first. Rows of both
// groups end up in m_lstOfTeamPoints, where SetPointsTableStrip finds them.
void CTournamentFixturePage::ShowPointsTable(const std::string& part, const Tournaments::Table& table) {
    const auto rows = m_PointTable ? m_PointTable->Find((part.empty() ? "All" : part) + "/Rows") : nullptr;
    if (!rows || !m_TableRow) return;
    for (size_t i = 0; i < table.size(); ++i) {
        const auto row = Instantiate(*m_TableRow, rows)->Get<CTeamPoints>();
        // The line is drawn below the last qualifying place, but not below the last row. With 2 of
        // 5 teams qualifying it appears under place 2, and with 4 of 4 it does not appear.
        row->setData(*table[i], static_cast<int>(i) + 1,
                     static_cast<int>(i) + 1 == ShownCup().QualifyingTeamsPerGroup && i + 1 < table.size());
        m_lstOfTeamPoints.push_back(row);
    }
}
void CTournamentFixturePage::SetPointsTableStrip(int first, int second) {
    for (const auto& row : m_lstOfTeamPoints) Show(row->m_PinkStrip, row->TeamId == first || row->TeamId == second);
}
void CTournamentFixturePage::ShowMatchesOfUser(const Tournaments::Match& next) {
    if (!FixtureContent || !m_FixtureStrip) return;
    // Only the first stage is listed, and matches between two other teams are skipped.
    for (const auto& match : Tournaments::Stages(*GameFSM(), ShownCup()).front()->m_lstOfTeam) {
        if (!Tournaments::Plays(*match, S::UserTeamID())) continue;
        const auto strip = Instantiate(*m_FixtureStrip, FixtureContent)->Get<CFixtureStrip>();
        strip->setData(*match);
        // Statuses other than WIN and LOSE select the tie text, but the strip shows the text only
        // if the match has a result.
        const Status status = match->m_MatchStatus;
        strip->SetStripStatus(match == next, m_EntryFee, Tournaments::HasResult(*match),
                              status == Status::WIN    ? "MATCH WON"
                              : status == Status::LOSE ? "MATCH LOST"
                                                       : "MATCH TIED");
        m_lstOfStrips.push_back(strip);
    }
    const auto list = m_MatchPanel ? m_MatchPanel->InChildren<ScrollView>() : std::vector<Ref<ScrollView>>();
    const auto played = std::ranges::count_if(m_lstOfStrips, [](const auto& strip) { return strip->IsPlayed; });
    // Progress 1 belongs to a list without played matches. With 2 of 5 strips played it is 1 - 2/4
    // = 0.5. The check for more than one strip also prevents a division by zero.
    if (!HasUserComeBack() && !list.empty() && m_lstOfStrips.size() > 1) // scroll to the next match
        list.front()->SetProgress({0, 1 - static_cast<float>(played) / static_cast<float>(m_lstOfStrips.size() - 1)});
}
// Stage 0 is the league, so column "Round1" shows stages[1], which belongs to Rounds[0] of the
// plan. Columns without a stage are hidden.
void CTournamentFixturePage::ShowKnockOutBracket(const Tournaments::Match& next) {
    const auto stages = Tournaments::Stages(*GameFSM(), ShownCup());
    for (size_t i = 1; i <= 3 && SemiFinalAndFinalPanel; ++i) {
        const auto column = SemiFinalAndFinalPanel->Find("Round" + std::to_string(i));
        Show(column, i < stages.size());
        if (!column || i >= stages.size() || !m_KnockOutTile) continue;
        const auto& matches = stages[i]->m_lstOfTeam;
        for (const size_t k : SortMatchesByNextRoundPairings(ShownCup(), i - 1)) {
            // A plural stage name is turned into a numbered title: "SEMIFINALS" becomes "SEMIFINAL
            // 2" for k = 1. The number follows the plan, not the position on the screen, and a
            // title in the plan replaces it.
            std::string title = CUtilities::ToUpper(stages[i]->m_strFixtureName);
            if (matches.size() > 1 && title.ends_with("S"))
                title = title.substr(0, title.size() - 1) + " " + std::to_string(k + 1);
            if (const auto& pairs = ShownCup().Rounds[i - 1].Matches; !pairs[k].Title.empty()) title = pairs[k].Title;
            Instantiate(*m_KnockOutTile, column->Find("Rows"))
                ->Get<CKnockOutTile>()
                ->setData(title, *matches[k], matches[k] == next);
        }
    }
}

bool CTournamentFixturePage::CanPayEntryFee() const {
    return (ShownCup().IsInCash ? S::GetUserPremiumCurrency() : S::GetUserCurrency()) >= m_EntryFee ||
           S::GetPaidMatchSetup(ShownCup().MatchSetUpKey); // the fee is paid, although its answer was lost
}
// The popup names the currency that this cup charges, the same one that CanPayEntryFee compares
// with the fee.
bool CTournamentFixturePage::CanPayEntryFeeOrWarn() const {
    if (CanPayEntryFee()) return true;
    S::InvokeInsufficientCurrencyPopup(ShownCup().IsInCash ? CatalogItemType::CASH : CatalogItemType::COINS);
    return false;
}
bool CTournamentFixturePage::LoadTeams() {
    // The opponent is tested first, so that a user without a next match gets no popup about money.
    // On failure the teams of the game stay unchanged.
    if (m_currentMatchTeam_02 == 0 || !CanPayEntryFeeOrWarn()) return false;
    const auto game = GameFSM();
    S::SetUserTeamID(m_currentMatchTeam_01);
    game->SetUserTeamPlayerData();
    S::SetOppoTeamID(m_currentMatchTeam_02);
    game->SetInitialPlaying11(m_currentMatchTeam_02);
    MenuSounds::PlayClick();
    return true;
}
// Hands over the values that Init stored, including the fee. OnPlayClick calls it only after
// LoadTeams succeeded.
void CTournamentFixturePage::StartMatch() {
    GameFSM()->OnTournamentPlayButtonClick(m_currentMatchTeam_01, m_currentMatchTeam_02, ShownCup().Tournament, m_EntryFee,
                                           m_currentMatchOvers, m_currentMatchPowerPlayOvers);
}
void CTournamentFixturePage::OnPlayClick() {
    if (LoadTeams()) StartMatch();
}
// Only opens the popup and leaves the tournament as it is.
void CTournamentFixturePage::OnResetTournamentClick() {
    MenuSounds::PlayClick();
    VQ_UIManager::Instance()->ShowPage(Page::RESET_TOUNAMENT_POPUP);
}
void CTournamentFixturePage::OnResetTounamentCalled() {
    DeInit();
    GenericAnalyticsEvents::TournamentsRelatedBIEvent(
        "c_tournament_reset", ShownCup().HasGroups ? S::m_CurrentTournamentID : NameOf(ShownCup().Tournament),
        CQBTeamManagement::NameOfTeam(GenericAnalyticsEvents::m_BIEventUserTeamId),
        CQBTeamManagement::NameOfTeam(GenericAnalyticsEvents::m_BIEventOpponentTeamId), {}, {}, {},
        std::to_string(S::GetUserCurrency()), std::to_string(S::GetUserPremiumCurrency()), "");
    GameFSM()->ChangeStateToTournamentSelection();
}

// The list holds the members that the layout sets. Those that Init computes, such as m_EntryFee,
// are not in it.
DESCRIBE(CTournamentFixturePage, m_FixtureStrip, m_TableRow, m_KnockOutTile, FixtureContent, m_PointTable, m_MatchPanel,
         SemiFinalAndFinalPanel, GCImage, PCImage, m_ContinueButton, m_FinalEntryFeeText, m_Standing, m_Title,
         m_ShouldEnforceZeroEntryFee)
DESCRIBE(CFixturePage)
DESCRIBE(CVadudoDovRoundRobinFixturePage)
DESCRIBE(CGroupFixturePage)
DESCRIBE(CChampionsTrophy2013FixturePage)
DESCRIBE(CChampionsTrophy2022FixturePage)
DESCRIBE_ACTIONS(CTournamentFixturePage, OnPlayClick, OnResetTournamentClick)
