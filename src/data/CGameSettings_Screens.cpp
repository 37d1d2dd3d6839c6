#include "data/CGameSettings_Screens.h"

#include "data/ResettableVariables.h"

namespace CGameSettings {
bool ComingFromResultPage, ComingFromResultPageToScoreCard, ComingToResultPageFromScoreCard, ComingToResultPageFromProfilePage,
    ComingToResultPageFromStoreOrManageTeam;
CGameFSM_EGameMode GameModeBeforeGoingToProfilePageFromResultPage;
bool InMainMenuAfterCompletingFTUE;
bool SkipFTUEClicked = true;
bool TutorialWrappedUp, TutorialSkipped, isBowlingTutorials, m_OnLaunchTouchTutorialPopupDisplayed,
    m_OnLaunchCommentaryPopupDisplayed, IsUserInGame, m_bGameForceQuit, careerMatchPlay, trainCardtimer, m_bIsBattingCoachBuffOn,
    m_bIsBowlingCoachBuffOn, m_DisableCutscenes, m_EnableGameAssist;
std::string startTimimg, QuickstartTimimg, playerinningTimimgBatting, playerinningTimimgBowling;
Listeners<bool> m_SFXStatusChanged, m_MusicStatusChanged;

PER_MATCH_VARIABLE(m_AfterScoreCard);
PER_MATCH_VARIABLE(m_DownRunRateCommentaryFlag);
} // namespace CGameSettings
