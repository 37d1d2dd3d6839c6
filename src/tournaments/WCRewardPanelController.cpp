/*
 * Shows the cup's prizes and terms on one page, and runs a banner with changing pictures and a
 * countdown. Enabling WCRewardPanelController loads the terms and fills the prize rows; ShowTerms
 * then swaps the two scroll views, and FitTermsHeight follows changes to the text or its marks.
 * TamberGoldBennerAdHandler schedules its own next picture at random intervals, while the
 * countdown is written separately on each Update.
 */
#include "tournaments/WCRewardPanelController.h"

#include <fmt/format.h>

#include "flow/GameProgram.h"
#include "foundation/DebugUtils.h"
#include "match_screens/MatchPages.h"
#include "platform/core/Describe.h"
#include "platform/core/Random.h"
#include "platform/interface/Interface.h"
#include "platform/rendering/Rendering.h"
#include "presentation/MenuSounds.h"
#include "services/PlatformServices.h"
#include "tournaments/SO_WorldCup23Data.h"

using MatchPages::Show, MatchPages::WriteText;

// --- The list of prizes and the terms

void WCRewardPanelController::OnEnable() {
    if (m_TAndC) m_TAndC->HasMarks = false;
    WriteText(m_TAndC, PlatformServices::TitleDataText("wc2023_T&C"));
    FitTermsHeight();
    ShowRewards(SO_WorldCup23Data::Shared().GetRewardList());
}
// Returns to the prizes, so that the page does not open on the terms next time.
void WCRewardPanelController::OnDisable() { ShowTerms(false); }
void WCRewardPanelController::ShowRewards(const CFrolTamberRewardData& table) {
    const auto& prizes = table.m_RewardData;
    // Rows are reused and their number only grows. After a table of five prizes, one with three
    // keeps five rows and hides the last two. Without a template none are added, and the loop
    // below stays within the rows that exist.
    while (m_RowTemplate && m_listOfRewardInfo.size() < prizes.size())
        m_listOfRewardInfo.push_back(MatchPages::AddRow<WCRewardInfo>(m_RowTemplate, m_RewardParent));
    for (size_t i = 0; i < m_listOfRewardInfo.size(); ++i) {
        const auto row = m_listOfRewardInfo[i];
        row->Object().SetActive(i < prizes.size());
        if (i >= prizes.size()) continue;
        const auto& prize = prizes[i];
        const std::string first = std::to_string(prize.MinRank);
        // Ranks 1 to 1 give "1", and 4 to 10 give "4-10".
        WriteText(row->m_Rank, prize.MinRank == prize.MaxRank ? first : first + "-" + std::to_string(prize.MaxRank));
        WriteText(row->m_Reward, prize.TamberGold);
    }
}
void WCRewardPanelController::ShowTerms(bool isShown) {
    Show(m_TermsScrollview, isShown);
    Show(m_TermsTitle, isShown);
    Show(m_RewardScrollview, !isShown);
}
void WCRewardPanelController::FitTermsHeight() {
    const auto box = m_TAndC ? m_TAndC->Object().Get<Rectangle>() : Ref<Rectangle>();
    // The width is kept at 1 or more, so that a box with no extent yet still gives a usable
    // measurement.
    if (box) box->Size.y = m_TAndC->HeightAtWidth(std::max(1.0f, box->Extent().x));
}
void WCRewardPanelController::OnInfoClick() {
    MenuSounds::PlayClick();
    DebugUtils::Log("Set rich text");
    if (m_TAndC) m_TAndC->HasMarks = true;
    ShowTerms(true);
    // Measured again because HasMarks has changed since the height was set in OnEnable.
    FitTermsHeight();
}
void WCRewardPanelController::OnClick_Back() {
    MenuSounds::PlayClick();
    // The first Back closes the terms, and the next one closes the page.
    if (m_TermsScrollview && m_TermsScrollview->IsActive()) return ShowTerms(false);
    Object().SetActive(false);
}
void WCRewardPanelController::SetRichTextProperties() {
    if (!m_TAndC) return;
    m_TAndC->HasMarks = !m_TAndC->HasMarks;
    FitTermsHeight();
}

// --- The banner with the countdown

void TamberGoldBennerAdHandler::OnEnable() { ChangeBanner(); }
void TamberGoldBennerAdHandler::ChangeBanner() {
    // Stop the running timer; otherwise every return to the page would start another one.
    CancelInvoke(&TamberGoldBennerAdHandler::ChangeBanner);
    if (!img_Banner) return;
    if (GameProgram::Instance()->WC2023TournamentIsOver || sprite_banners.empty()) {
        // No new call is scheduled on this path, so the default banner stays until ChangeBanner is
        // called again.
        img_Banner->Shown = sprite_DefaultBanner;
        return;
    }
    // The index relies on Between leaving out its upper bound, since size() is one past the last
    // banner.
    img_Banner->Shown = sprite_banners[static_cast<size_t>(Random::Shared().Between(0, static_cast<int>(sprite_banners.size())))];
    Invoke(&TamberGoldBennerAdHandler::ChangeBanner, static_cast<float>(Random::Shared().Between(minInterval, maxInterval)));
}
void TamberGoldBennerAdHandler::UpdateCountdown() {
    const int64_t left = GameProgram::Instance()->endsystemTime.Seconds - DateTime::Utc().Seconds;
    const std::string& next = SO_WorldCup23Data::Shared().worldCupData.nextCupDate;
    // With 93784 seconds left the text reads 01 days 02 hours 03 minutes 04 seconds. The
    // remainders drop the larger units: 93784 / 3600 is 26, and 26 % 24 is 2.
    WriteText(countdownText, left <= 0 ? "This cup is over." + (next.empty() ? "" : " The next one begins on " + next)
                                       : fmt::format("The cup ends in {:02} days {:02} hours {:02} minutes {:02} seconds",
                                                     left / 86400, left / 3600 % 24, left / 60 % 60, left % 60));
}

DESCRIBE(WCRewardInfo, m_BG, m_Rank, m_Reward)
DESCRIBE(WCRewardPanelController, m_RewardParent, m_RowTemplate, m_RewardScrollview, m_TermsScrollview, m_TermsTitle, m_TAndC)
DESCRIBE_ACTIONS(WCRewardPanelController, OnInfoClick, OnClick_Back, SetRichTextProperties)
DESCRIBE(TamberGoldBennerAdHandler, img_Banner, sprite_DefaultBanner, sprite_banners, minInterval, maxInterval, countdownText)
