#include "menus/UserTeamIcon.h"
#include "data/CGameSettings_Match.h"
#include "data/CGameSettings_Sides.h"
#include "data/DataManager.h"
#include "match_screens/MatchPages.h"
#include "platform/core/Describe.h"
#include "platform/interface/Interface.h"

void UserTeamIcon::OnEnable() {
    const auto pictures = Object().InChildren<Picture>();
    if (pictures.empty() || !DataManager::Instance()) return;
    pictures.front()->Shown = DataManager::Instance()->GetTeamIconByID(CGameSettings::UserTeamID());
    pictures.front()->KeepsAspect = true;
}
void UserTeamName::OnEnable() { MatchPages::WriteText(Object().Get<Label>(), MatchPages::TeamName(CGameSettings::UserTeamID())); }

DESCRIBE(UserTeamIcon)
DESCRIBE(UserTeamName)
