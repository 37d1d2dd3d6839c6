// The two sides of the running match, as this device's user sees them, and who keeps wicket in a side
#pragma once
#include "data/CGameSettings_Cards.h"

struct CMatchDataVO;
struct CTeamDataVO;

namespace MatchSides {
std::shared_ptr<CMatchDataVO> Own(); // in online matches, `m_UserMatchData` is the side of the room's master, on both devices
std::shared_ptr<CMatchDataVO> Other();

// The wicketkeeper is the player whom the user has chosen, otherwise a trained one, otherwise the one who bowls worst. A second
// trained wicketkeeper may bowl. `bowlerId` is somebody who must bowl, and so cannot keep wicket.
void ChooseWicketKeeper(const std::vector<std::shared_ptr<CTeamDataVO>>& players, const CGameSettings::PlayerCards& cards,
                        int bowlerId = 0);
} // namespace MatchSides
