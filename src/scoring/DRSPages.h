// The pages of a leg-before review: the question, the findings, and the snick meter.
#pragma once
#include "foundation/VQ_UIPage.h"

class Button;
class Label;
class Picture;
class Rectangle;
struct CBallDataVO;

// Asks a team whether it wants a review, and counts down the time for the answer.
class CDRSPopup : public VQ_UIPage {
public:
    Ref<Label> m_reviewRemainingUser, m_reviewRemainingAI, m_TimeRemaining;
    bool IsInputReceived = false;
    Ref<Button> Btn_Yes, Btn_No;
    int DRSTimer = 0; // seconds left for the answer
    bool UpdateTimer = false;
    Ref<SceneObject> popupPanel, m_ThinkingPanel; // `m_ThinkingPanel` is shown while the AI decides
    Ref<Label> m_ThinkingText;
    float dTime = 0;

    void Init() override;
    void OnDRS_SetText(const std::string& user, int userReviews, const std::string& computer, int computerReviews);
    void RunTimer();
    void OnDRS_YesClick() { Answer(true); }
    void OnDRS_NoClick() { Answer(false); }
    void DRSFeed();
    static void AnimateWicketKeeper();

protected:
    void Update() override;

private:
    void Answer(bool takes);
};

// The findings, row by row: where the ball pitched, whether it hits the wicket, and the decision.
class CDRSInfoPage : public VQ_UIPage {
public:
    enum class DetectionStage { Wait, Pitch, Wicket };
    static constexpr const char* Pending = "PENDING";

    Ref<SceneObject> m_ReviewRetainedStatusTab;
    Ref<Label> m_ReviewRetainedStatusText, m_PitchingText, m_WicketText, m_ReviewdecisionText, m_OriginaldecisionText;
    Ref<Picture> m_PitchingResultImage, m_WicketResultImage, m_ReviewdecisionResultImage, m_OriginaldecisionResultImage;
    std::shared_ptr<CBallDataVO> lastballdata;
    bool m_DRSDecisionMade = false;
    Colour m_NotOutColor, m_OutColor, m_PendingColor;
    DetectionStage mDetectionStage{};

    void Init() override;
    void DeInit() override;
    void OnDRSComplete();
    void SkipButtonClick() { OnDRSComplete(); }
    void TriggerDRSBIEvent(const std::string& verdict);

protected:
    void Update() override;

private:
    void Reset();
    void ShowDecision(bool isOut);
};

// The snick meter: a line runs across the page, with a spike at the moment when the ball touched something.
class CDRSSnickometer : public VQ_UIPage {
public:
    static constexpr float Speed = 250, StartX = 865, EndX = -865;
    Ref<Rectangle> Img_Detecting, Img_Detected; // the moving line, and the spike in it
    Ref<SceneObject> SnickoPanel;

    void Init() override;
    void ResetMeter();
    void StartDetection();
    void HitDetected();

private:
    Routine UpdateMeter();
};
