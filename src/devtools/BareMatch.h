// A match without the menus around it, as tests and measurements play it.
#pragma once

class VQ_UIPage;
enum class CGameFSM_EGameMode;
enum class CGameSettings_TeamIdMode;
enum class VQ_UIPage_EUIPageId;

namespace BareMatch {
using Page = VQ_UIPage_EUIPageId;
bool LoadSides(CGameFSM_EGameMode mode, CGameSettings_TeamIdMode teams);
void Prepare(int userTeam, int opponentTeam, int overs); // of those sides
bool IsReady();                                          // for the toss

Ref<VQ_UIPage> Shown(Page page);           // empty while it is closed
void Press(Page page, const char* button); // while a finger could: nothing lies over it
void GoOn();                               // through the pages that lie between two balls
std::string Phase();                       // in which the match is
} // namespace BareMatch
