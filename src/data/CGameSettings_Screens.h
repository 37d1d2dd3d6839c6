// What screens leave for each other.
#pragma once

class CBackgroundMusic;
enum class CGameFSM_EGameMode;

namespace CGameSettings {
extern bool ComingFromResultPage, ComingFromResultPageToScoreCard, ComingToResultPageFromScoreCard;
extern bool ComingToResultPageFromProfilePage, ComingToResultPageFromStoreOrManageTeam;
extern CGameFSM_EGameMode GameModeBeforeGoingToProfilePageFromResultPage;
extern bool InMainMenuAfterCompletingFTUE, SkipFTUEClicked, TutorialWrappedUp, TutorialSkipped, isBowlingTutorials;
extern bool m_OnLaunchTouchTutorialPopupDisplayed, m_OnLaunchCommentaryPopupDisplayed, IsUserInGame;
extern bool m_bGameForceQuit; // the match is being left from the pause menu
extern bool m_AfterScoreCard; // play takes no input yet
extern bool careerMatchPlay, trainCardtimer, m_bIsBattingCoachBuffOn, m_bIsBowlingCoachBuffOn, m_DownRunRateCommentaryFlag;
extern bool m_DisableCutscenes, m_EnableGameAssist;
extern std::string startTimimg, QuickstartTimimg, playerinningTimimgBatting;
extern std::string playerinningTimimgBowling; // real seconds since the start of the game, for analytics
extern Listeners<bool> m_SFXStatusChanged, m_MusicStatusChanged;
extern Ref<CBackgroundMusic> m_LastPlayingBackgroundMusic;
} // namespace CGameSettings
