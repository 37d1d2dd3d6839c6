#pragma once
#include "foundation/VQ_UIPage.h"
#include "match/GameStatus.h"
#include "match_screens/BatsmanData.h"
#include "platform/interface/Interface.h"

class CScoreBoardToggle;
class RunTemplate;
struct CMatchDataVO;
enum class CFielderSetting_PowerPlayLabel;

class CNewInGameScoreHud : public VQ_UIPage { // the score at the edge of the picture
public:
    Ref<Picture> m_LeftSideFlag, m_RightSideFlag;
    Ref<Rectangle> m_StrikerHighlighterArrow;
    BatsmanData m_BatsmanOne, m_BatsmanTwo;
    std::vector<BatsmanData*> m_BatsmanList; // both of them
    Ref<Label> m_BattingTeamName, m_BowlingTeamName;
    Ref<SceneObject> m_PowerPlayObject;
    Ref<Label> m_PowerPlay, m_Score, m_Overs, m_MatchDescriptions;
    Ref<SceneObject> m_PrevInningsScoreObject;
    Ref<Label> m_PrevInningsScore, m_BowlerName, m_WicketTakenAndRunsGiven, m_BowlerOver, m_BallDeliverySpeed;
    Ref<SceneObject> m_RunTemplate, m_OverContent; // a ball's symbol, and where they stand
    GameStatus m_GameStats;
    std::vector<Ref<RunTemplate>> oversObject;
    std::shared_ptr<CTeamDataVO> striker, nonStriker; // as last shown
    bool m_EnableScoreBoardMovement = true;
    Ref<CScoreBoardToggle> m_ScoreBoardToggle;
    Ref<Rectangle> m_Container; // what slides
    float m_hudMoveTime = 0.3f;
    Vec2 m_DisplayPosition{0}, m_TargetPosition{0}, m_HidePosition{0};
    float m_InfoUpdateDelay = 5; // seconds for a line of the description
    double m_PrevInfoUpdateTime = 0;
    bool m_DisplayInfoBar = true;
    int m_CurrentScore = 0, m_TargetScoreForInfoPanel = 0, m_RemainingScore = 0, m_RemainingBalls = 0; // of a chase

    void OnStart() override;
    void OnStop() override;
    void Init() override;
    void OnGameUpdate(float a_fDeltaTime) override;

    // CNewInGameScoreHud.cpp: score, batsmen and bowler
    void ResetInGameScoreHUD();  // an innings begins
    void UpdateInGameScoreHUD(); // after every ball
    void SetBowlerData(int bowlerId);
    void InitBatsmanInformation();
    void ReplaceBatsmanData(int previousBatsmanId, int newBatsmanId);
    static const char* InWords(CFielderSetting_PowerPlayLabel label);
    void EnableTweenForBowlerSpeedPanel();
    void SetSpeedOnlyForDisplay(float a_Speed);
    void SetSpeedAndAngle(float speed, float angle);
    void SetBowlingSpeed(float speed, bool resetSpeed = false);
    static float MapBowlingSpeedToNewMaxBowlingSpeed(float speed);
    void SlideUpScoreHUD();
    void SlideDownScoreHUD();

    // CNewInGameScoreHud_Description.cpp: how the match stands, in one line
    void UpdateMatchDescription();
    void ResetMatchDescription() { SetMatchDescription(""); }
    void SetMatchDescription(const std::string& description);
    void setDeclare(int score, int wickets);
    void OnBallResetDone();

    // Asked to show these, the display shows nothing.
    void SetShotInline() {}
    void TriggerTimingPopup() {}

    // Older names, which nothing here calls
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
    void ShowSides();
    void SetPowerPlay(const CMatchDataVO& bowlingTeam, int totalOver);
    void ShowBalls();
    void ShowBatsmen(const CMatchDataVO& battingTeam);
    void PraiseTeam(CMatchDataVO& battingTeam);
    void PraiseBatsmen(CMatchDataVO& battingTeam);
    void MoveHud(Vec2 target);
    void UpdateStandardScore();
    Tween Slide;
    int HearsOfBatsmen = 0, HearsOfBalls = 0;
};

class CScoreBoardToggle : public Behaviour { // on the button that folds the display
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

    // Older names, which nothing here calls
    void UpTheHUD() {} // the controls ask for these; it stays as it is
    void DownTheHUD() {}
};
