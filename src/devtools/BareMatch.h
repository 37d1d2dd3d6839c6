// Starts a match without the menus before it, for tests and measurements.
#pragma once

class VQ_UIPage;
enum class CGameFSM_EGameMode;
enum class VQ_UIPage_EUIPageId;

namespace BareMatch {
using Page = VQ_UIPage_EUIPageId;
bool LoadTeams(CGameFSM_EGameMode mode);
// Sets up a match between two of the teams that `LoadTeams` has loaded.
void SetUpMatch(int userTeam, int opponentTeam, int overs);
bool IsReadyForToss();

Ref<VQ_UIPage> FindOpenPage(Page page);          // empty if the page is closed
void PressButton(Page page, const char* button); // does nothing if something covers the button
void PressContinueButtons();                     // presses the button that leaves a page, such as the scorecard after an innings
std::string CurrentMatchPhaseName();
} // namespace BareMatch
