#include "modes/FTUEEnums.h"
#include "platform/core/Describe.h"

DESCRIBE_ENUM(CFTUEManager_eFTUEStatus, Start, Splash, Batting, Bowling, QuickMatchResult, MainMenuWorldCupMatch,
              ResultPageDetails, Complete)
DESCRIBE_ENUM(CFTUEManager_eFTUEStateStatus, Start, Executing, Complete)
DESCRIBE_ENUM(CFTUEManager_eFTUEState, FTUEStart, SplashStart, Splash1, Splash2, Splash3, SplashEnd, BattingStart,
              BattingBatsmanEntry, BattingDirection, BattingBowlerStartRunning, BattingGround, BattingFirstRun, BattingSecondRun,
              BattingBallBouncePosition, BattingLoft, BattingGeneralShot, BattingFirstRunSecondTime, BattingCancelRun,
              BattingPlayNext3Ball, BattingContinuePlay, BattingScoreBoard, BattingEnd, BowlingStart, BowlingLetsLearnBowling,
              BowlingMovingLine, BowlingLength, BowlingLineOfTheBall, BowlingTrajectory, BowlingNoBallControl,
              BowlingFieldControl, BowlingBestFieldSetting, BowlingContinuePlay, BowlingEnd, QuickMatchResultStart,
              QuickMatchResult, QuickMatchResultEnd, MainMenuWorldTourStart, MultipleModeHighlight, MainMenuWorldTourHighlight,
              WorldTourRegister, WorldTourTapTeamCardPack, WorldTourOpenAllCards, WorldTourSelectTeamLogo, WorldMapHighlight,
              WorldTrophyHighlight, WorldFixtureHightlight, WorldTourSelectTeamForMatch, WorldTourSelectBowler,
              WorldTourBattingOrder, MainMenuWorldTourEnd, ResultStart, ResultRewardCards, ResultRewardOpen2Cards,
              ResultDailyObjectiveHighlight, ResultStoreButtonHighlight, StoreCardPackBuy, StoreCardPackBack,
              ResultManageButtonHighlight, ManageSelectPlayer, ManageTrain, ManageTrainInstant, ManageSameTwoCardUpgrade,
              ManageCardUpgrade, ManageCardUpgradeConfirm, ManageCardUpgradeInstant, ManageBack, ResultNextButtonHighlight,
              Complete)
