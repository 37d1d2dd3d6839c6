/*
 * Fills a statistics card from the record of one match length. Figures without a value become a
 * dash, and a user without matches gets the message in place of the content. The team played most
 * often comes last, because it needs a lookup by id and a flag image, either of which may be
 * missing.
 */
#include "menus/PerformmanceTemplate.h"
#include "data/DataManager.h"
#include "data/MostPlayedTeam.h"
#include "foundation/CUtilities_Text.h"
#include "foundation/GameModes.h"
#include "foundation/ModeEnums.h"
#include "match_screens/MatchPages.h"
#include "menus/UserProfileManager.h"
#include "platform/assets/Assets.h"
#include "platform/core/Describe.h"
#include "platform/interface/Interface.h"
#include "platform/rendering/Rendering.h"
#include <fmt/format.h>

using MatchPages::Show, MatchPages::WriteText;

void PerformmanceTemplate::SetData(const OverBasedProfileData* data) {
    // Without a record the card keeps what it showed before.
    if (!data) return;
    const auto count = [](int number, const char* none) { return number < 1 ? none : std::to_string(number); };
    WriteText(m_TotalMatches, count(data->TotalMatches, "-"));
    WriteText(m_TotalRuns, count(data->TotalRuns, "-"));
    WriteText(m_Boundaries, count(data->FoursCount + data->SixCount, "-"));
    WriteText(m_HighestScore, count(data->HighestScore, "-"));
    WriteText(m_Wickets, count(data->TotalWickets, "-"));
    WriteText(m_Economy, data->Economy > 0 ? fmt::format("{:.2f}", data->Economy) : "-");
    // The record holds "0-0" while there is no bowling figure to show.
    WriteText(m_BestBowling, data->BestBowling == "0-0" ? "-" : data->BestBowling);
    const bool hasPlayed = data->TotalMatches >= 1;
    Show(m_Content, hasPlayed);
    Show(m_Message, !hasPlayed);
    if (!hasPlayed) return;

    // Of teams with equal counts the first one wins. An empty list gives `end()`, which is checked
    // before the id is read.
    const auto most = std::ranges::max_element(data->mostPlayedTeams, {}, &MostPlayedTeam::count);
    const auto teams = DataManager::Instance();
    const auto team = teams && most != data->mostPlayedTeams.end() ? teams->FindNationalTeamOrClub(most->TeamId) : nullptr;
    WriteText(m_MostPlayedTeam, team ? CUtilities::ToUpper(team->Name) : "-");
    if (!m_TeamFlag) return;
    m_TeamFlag->Shown = team ? Load<Sprite>("Country/Flags/" + team->Flag) : nullptr;
    // Hides the picture if the team is unknown or its flag could not be loaded.
    m_TeamFlag->Object().SetActive(m_TeamFlag->Shown != nullptr);
}

DESCRIBE(PerformmanceTemplate, m_OversText, m_OversWord, m_TotalMatches, m_TotalRuns, m_Boundaries, m_HighestScore, m_Wickets,
         m_Economy, m_BestBowling, m_MostPlayedTeam, m_TeamFlag, m_Content, m_Message)
