#pragma once
#include "foundation/VQ_UIPage.h"
#include "platform/maths/Maths.h"

class Label;
class Picture;
class Rectangle;
struct Sprite;

namespace tAvmo::CricketGame {
// The score display of the one-over online match. The master device updates it on both devices.
class MPFullHUDPanel : public VQ_UIPage {
public:
    Ref<Picture> m_LeftFlag, m_RightFlag;
    Ref<Label> m_StrikerName, m_NonStrikerName, m_BowlerName, m_BowlingSpeed, m_RequiredRunrateText, m_TargetText,
        m_CurrentRunRateText, m_BattingTeamName, m_ScoreText, m_Overs, m_BallsLeft;
    Ref<SceneObject> m_SecondInnings, m_OversContent;
    std::string m_RunTemplate = "templates/RunTemplate";
    Ref<Rectangle> m_Container;
    Vec2 m_DisplayPosition{0}, m_HidePosition{0};

    void SetTextsAccordingToInnings(bool isSecond);
    void SetBattingTeamName(const std::string& name);
    void SetFlag(uint32_t battingTeam, uint32_t bowlingTeam);
    void SetStrikerName(const std::string& name);
    void SetNonStrikerName(const std::string& name);
    void SetBowlerData(const std::string& name, int speed);
    void SetScore(int runs, int wickets);
    void SetTarget(int target);
    void SetCurrentRunRate(int balls, int runs, int ballsPerOver);
    void SetTargetRunRate(float rate);
    void SetOvers(float overs, int ballsLeft);
    void SetLastBallContent(const std::string& text);
    void ClearAllBallsContent();
    // If the device that is not the master bowls, it shows the display on both devices while its user aims, and hides it
    // afterwards. On the master device, these functions do nothing.
    void SlideInOnBothDevices();
    void SlideOutOnBothDevices();

protected:
    void Awake() override;
    void LateUpdate() override;

private:
    void SetFlagRPC(int battingTeam, int bowlingTeam);
    void SetBowlerNameRPC(const std::string& name, int speed);
    void SetScoreRPC(int runs, int wickets);
    void SetTargetRPC(int target);
    void SetOversRPC(float overs, int ballsLeft);
    void SetLastBallContentRPC(const std::string& text);
    void ClearAllBallsContentRPC();
    std::optional<Vec2> m_TargetPosition;
};
std::shared_ptr<const Sprite> FlagOf(uint32_t team);
} // namespace tAvmo::CricketGame
