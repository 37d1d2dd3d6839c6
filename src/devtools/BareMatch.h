// Plays a match without the menus around it, for tests and measurements.
#pragma once

class VQ_UIPage;
enum class CGameFSM_EGameMode;
enum class CGameSettings_TeamIdMode;
enum class VQ_UIPage_EUIPageId;

namespace BareMatch {
using Page = VQ_UIPage_EUIPageId;
bool LoadTeams(CGameFSM_EGameMode mode, CGameSettings_TeamIdMode teams);
void SetUpMatch(int userTeam, int opponentTeam,
                int overs); // sets up a match between two of the teams that `LoadTeams` has loaded
bool IsReadyForToss();

Ref<VQ_UIPage> FindOpenPage(Page page);          // empty if the page is closed
void PressButton(Page page, const char* button); // does nothing if something covers the button
void ContinuePages();                            // continues on the pages that appear between two balls
std::string CurrentPhaseName();
} // namespace BareMatch
