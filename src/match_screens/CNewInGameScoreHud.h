#pragma once
#include "foundation/VQ_UIPage.h"
#include "match/GameStatus.h"
#include "match_screens/BatsmanData.h"
#include "platform/interface/Interface.h"

class CScoreBoardToggle;
class RunTemplate;
struct CMatchDataVO;

class CNewInGameScoreHud : public VQ_UIPage { // the score display at the edge of the screen
public:
    Ref<Picture> m_LeftSideFlag, m_RightSideFlag;
    Ref<Rectangle> m_StrikerHighlighterArrow;
    BatsmanData m_BatsmanOne, m_BatsmanTwo;
    std::vector<BatsmanData*> m_BatsmanList; // points to `m_BatsmanOne` and `m_BatsmanTwo`
    Ref<Label> m_BattingTeamName, m_BowlingTeamName;
    Ref<SceneObject> m_PowerPlayObject;
    Ref<Label> m_PowerPlay, m_Score, m_Overs, m_MatchDescriptions;
    Ref<SceneObject> m_PrevInningsScoreObject;
    Ref<Label> m_PrevInningsScore, m_BowlerName, m_WicketTakenAndRunsGiven, m_BowlerOver, m_BallDeliverySpeed;
    Ref<SceneObject> m_RunTemplate, m_OverContent; // template of a ball's symbol, and the row that holds the symbols of this over
    GameStatus m_GameStats;
    std::vector<Ref<RunTemplate>> oversObject;
    std::shared_ptr<CTeamDataVO> striker, nonStriker;
    bool m_EnableScoreBoardMovement = true;
    Ref<CScoreBoardToggle> m_ScoreBoardToggle;
    Ref<Rectangle> m_Container; // the part that slides in and out
    float m_hudMoveTime = 0.3f;
    Vec2 m_DisplayPosition{0}, m_TargetPosition{0}, m_HidePosition{0};
    float m_InfoUpdateDelay = 5; // seconds until the match description changes its text
    double m_PrevInfoUpdateTime = 0;
    bool m_DisplayInfoBar = true;
    // these four numbers are only set from the second innings on
    int m_CurrentScore = 0, m_TargetScoreForInfoPanel = 0, m_RemainingScore = 0, m_RemainingBalls = 0;

    void OnStart() override;
    void OnStop() override;
    void Init() override;
    void OnGameUpdate(float a_fDeltaTime) override;

    // Defined in CNewInGameScoreHud.cpp: score, batsmen and bowler
    void ResetInGameScoreHUD();  // called when an innings begins
    void UpdateInGameScoreHUD(); // called after every ball
    void SetBowlerData(int bowlerId);
    void InitBatsmanInformation();
    void ReplaceBatsmanData(int previousBatsmanId, int newBatsmanId);
    static const char* PowerPlayText();
    void EnableTweenForBowlerSpeedPanel();
    void SetSpeedOnlyForDisplay(float a_Speed);
    void SetSpeedAndAngle(float speed, float angle);
    void SetBowlingSpeed(float speed, bool resetSpeed = false);
    static float MapBowlingSpeedToNewMaxBowlingSpeed(float speed);
    void SlideUpScoreHUD();
    void SlideDownScoreHUD();

    // Defined in CNewInGameScoreHud_Description.cpp: the match description, a line that says how the match stands
    void UpdateMatchDescription();
    void ResetMatchDescription() { SetMatchDescription(""); }
    void SetMatchDescription(const std::string& description);
    void setDeclare(int score, int wickets);
    void OnBallResetDone();

    // These two functions are empty, because the score display does not show the shot's line or timing.
    void SetShotInline() {}
    void TriggerTimingPopup() {}

    // Obsolete: the game no longer calls these functions. They are only kept for compatibility.
    void SetPowerPlayIconOnOff();
    void SetRegionAndGrid(const std::string&, const std::string&) {}
    void SetBowlingAIData(const std::string&, const std::string&, int) {}
    void SetBatsmanAngle() {}
    void SetBatsmanShotTrajectoryType() {}
    void SetFielderCatchData(float, float) {}
    void ShowTimingFeedback() {}

private:
    void InitBatsmanList();
    void SetFlagIcons();
    void ShowTeamNames();
    void SetPowerPlay();
    void ShowBallsOfCurrentOver();
    void ShowBatsmen(const CMatchDataVO& battingTeam);
    void AnnounceTeamMilestone(CMatchDataVO& battingTeam);
    void AnnounceBatsmanMilestone(CMatchDataVO& battingTeam);
    void MoveHud(Vec2 target);
    void UpdateStandardScore();
    Tween SlideTween;
    int BatsmanReplacedSubscription = 0, BallResetSubscription = 0;
};

class CScoreBoardToggle : public Behaviour { // the button that folds the score display up and down
public:
    Ref<Rectangle> m_Content;
    Ref<Button> m_ShowHide;
    Ref<Picture> m_Arrow;
    bool m_IsHUDUp = false;
    Vec3 from{0, -75, 0}, to{0};
    float m_TransitionTime = 0.5f;
    void Assigner();
    void Set(Vec3 from, Vec3 to);
    void ToggleHUDClickAssigner();

    // Obsolete: the game no longer calls these functions. They are only kept for compatibility.
    void UpTheHUD() {}
    void DownTheHUD() {}
};
