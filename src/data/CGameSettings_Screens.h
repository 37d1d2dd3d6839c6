// State that one page sets and another page reads
#pragma once

class CBackgroundMusic;
enum class CGameFSM_EGameMode;

namespace CGameSettings {
extern bool ComingFromResultPage, ComingFromResultPageToScoreCard, ComingToResultPageFromScoreCard;
extern bool ComingToResultPageFromProfilePage, ComingToResultPageFromStoreOrManageTeam;
extern CGameFSM_EGameMode GameModeBeforeGoingToProfilePageFromResultPage;
extern bool InMainMenuAfterCompletingFTUE, SkipFTUEClicked, TutorialWrappedUp, TutorialSkipped, isBowlingTutorials;
extern bool m_OnLaunchTouchTutorialPopupDisplayed, m_OnLaunchCommentaryPopupDisplayed, IsUserInGame;
extern bool m_bGameForceQuit; // the user is leaving a match before its end
// true from a scorecard or the end of a test-match day until play goes on; the match cannot be paused meanwhile
extern bool m_AfterScoreCard;
extern bool careerMatchPlay, trainCardtimer, m_bIsBattingCoachBuffOn, m_bIsBowlingCoachBuffOn, m_DownRunRateCommentaryFlag;
extern bool m_DisableCutscenes, m_EnableGameAssist;
// For analytics events: when the match or innings began, in seconds since the start of the game
extern std::string startTimimg, QuickstartTimimg, playerinningTimimgBatting;
extern std::string playerinningTimimgBowling;
extern Listeners<bool> m_SFXStatusChanged, m_MusicStatusChanged;
extern Ref<CBackgroundMusic> m_LastPlayingBackgroundMusic;
} // namespace CGameSettings
