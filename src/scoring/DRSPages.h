// The pages of a review: the question, what the technology finds, and the snick meter.
#pragma once
#include "foundation/VQ_UIPage.h"

class Button;
class Label;
class Picture;
class Rectangle;
struct CBallDataVO;

class CDRSPopup : public VQ_UIPage { // a side may ask for a review, while the time runs
public:
    Ref<Label> m_reviewRemainingUser, m_reviewRemainingAI, m_TimeRemaining;
    bool IsInputReceived = false;
    Ref<Button> Btn_Yes, Btn_No;
    int DRSTimer = 0; // seconds left
    bool UpdateTimer = false;
    Ref<SceneObject> popupPanel, m_ThinkingPanel; // the second one while the computer decides
    Ref<Label> m_ThinkingText;
    float dTime = 0;

    void Init() override;
    void OnDRS_SetText(const std::string& user, int userReviews, const std::string& computer, int computerReviews);
    void RunTimer();
    void OnDRS_YesClick() { Decide(true); }
    void OnDRS_NoClick() { Decide(false); }
    void DRSFeed();
    static void AnimateWicketKeeper();

protected:
    void Update() override;

private:
    bool DoesComputerTake = false;
    void Decide(bool takes);
};

class CDRSInfoPage : public VQ_UIPage { // row by row: where it pitched, whether it hits, and what follows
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
    void Decide(bool isOut);
};

class CDRSSnickometer : public VQ_UIPage { // a line that jumps where something was touched
public:
    static constexpr float Speed = 250, StartX = 865, EndX = -865;
    Ref<Rectangle> Img_Detecting, Img_Detected; // the line, and the spike in it
    Ref<SceneObject> SnickoPanel;

    void Init() override;
    void ResetMeter();
    void StartDetection();
    void HitDetected();

private:
    Routine UpdateMeter();
};
