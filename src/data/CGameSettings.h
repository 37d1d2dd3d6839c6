// The game's blackboard: settings, the match that is set up or played, and the facts of the ball in play. Everybody reads and
// writes them here and keeps no copies. Members last for the run, what operations read and write lasts longer. A property is read
// by its name and written with Set and its name without m_: m_CanPlaySfx(), SetCanPlaySfx(on).
//
// It is a namespace in chapters. Sources include the chapters that they need: then a new setting rebuilds few of them. This
// header is for who needs nearly all, with the types of their members. What is forgotten between two balls says so where it is defined (data/BallFact.h).
#pragma once
#include "batting/BattingEnums.h"
#include "bowling/BowlingEnums.h"
#include "data/CGameSettingsEnums.h"
#include "data/CGameSettings_Cards.h"
#include "data/CGameSettings_CutScenes.h"
#include "data/CGameSettings_Decisions.h"
#include "data/CGameSettings_Delivery.h"
#include "data/CGameSettings_Features.h"
#include "data/CGameSettings_Fielding.h"
#include "data/CGameSettings_Files.h"
#include "data/CGameSettings_Innings.h"
#include "data/CGameSettings_Match.h"
#include "data/CGameSettings_Online.h"
#include "data/CGameSettings_Players.h"
#include "data/CGameSettings_Preferences.h"
#include "data/CGameSettings_Progress.h"
#include "data/CGameSettings_Running.h"
#include "data/CGameSettings_Screens.h"
#include "data/CGameSettings_Shot.h"
#include "data/CGameSettings_Sides.h"
#include "data/CGameSettings_Tournaments.h"
#include "foundation/TimeFormat.h"
#include "officials/OfficialsEnums.h"
#include "presentation/CAnimationEnums.h"
#include "presentation/StadiumEnums.h"
#include "scoring/ScoringEnums.h"
