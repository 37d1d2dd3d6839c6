// The pages of the academy: its seasons, the challenges of a season, and the panel that starts a task.
#pragma once
#include "flow/PageStates.h"
#include "liveops/SeasonSelection.h"

class Picture;
struct SeasonDataInfo;
struct SkillMatchData;

PAGE_STATE(CZRTAcademySeasonSelectionState);
class CZRTAcademySeletionState : public CPageState {
public:
    CZRTAcademySeletionState();
    void OnEnter() override;
};

class CZRTAcademySeasonSelectionPage : public CSeasonSelectionPage {
public:
    void Init() override;
    // highlights the newest season if the number of seasons has changed
    void CheckForNewSeason(const std::vector<SeasonDataInfo>& seasons);
    void OnSeasonButtonClicked(const SeasonDataInfo& season) override;
};

class CZRTAcademyTaskButton : public Behaviour { // shows a task's number, or a lock, or that the task is won
public:
    Ref<Label> buttonIndexText;
    Ref<SceneObject> m_Lock, m_Done, m_Selected;
    std::string m_MatchIdLinked;
    std::function<void()> OnChosen;
    void SetData(const std::string& matchId);
    void SetSelected(bool isSelected);
    void OnClick();
};

class CZRTAcademyChallengeCell : public Behaviour {
public:
    Ref<Label> challengeName, taskDescription, m_UserTeamName, m_OpponentTeamName;
    Ref<Picture> m_UserTeamIcon, m_OpponentTeamIcon;
    Ref<SceneObject> m_dataObj, m_lockedObj, m_Selected, m_Tasks, m_TaskTemplate;
    std::string key; // the challenge's key, such as "c2"
    std::function<void()> OnChosen;
    void SetData(const std::string& seasonKey, const std::string& challengeKey);
    void SetSelected(bool isSelected);
    void OnClick();
};

class CZRTAcademyConfirmationPage : public Behaviour { // the panel with the tasks of a challenge, which slides in from the side
public:
    Ref<Label> m_Title, m_Story, m_TaskCounterDescription, m_TaskDescription, m_BattingTeamName, m_RunWicketText, m_OversText,
        rewardsValue, costValue;
    Ref<Picture> m_BattingTeamIcon;
    Ref<SceneObject> m_Panel, m_Tasks, m_TaskTemplate, feesPanel, watchAdButton, m_AdvertSign, playButton, lockedButton,
        bgCloseButton;
    std::vector<Ref<CZRTAcademyTaskButton>> taskButtons;
    float m_AnimationDuration = 0.3f;
    void SetDetails(const std::string& seasonKey, const std::string& challengeKey);
    void OnClickOfTask(const std::string& matchId);
    void ShowPanel() { Slide(true); }
    void HidePanel() { Slide(false); }
    void Close(); // hides the panel without an animation
    bool IsOpen() const { return bgCloseButton && bgCloseButton->IsActive(); }

private:
    void SetData(const SkillMatchData& match);
    void Slide(bool isIn);
};

class CZRTAcademyMenuPage : public VQ_UIPage {
public:
    // The user watches the advert with this id to replay a task that is already won.
    static constexpr const char* m_AcademyChallengeAdId = "zrt_academy";
    Ref<SceneObject> m_challengePanelContainerTransform, m_CellTemplate;
    Ref<Label> m_Heading;
    Ref<CZRTAcademyConfirmationPage> m_challengeConfirmationPopup;
    std::vector<Ref<CZRTAcademyChallengeCell>> challengeCellList;

    void Init() override;
    void CreateChallengePanel();
    void OnChallengeButtonClick(const std::string& key);
    void OnClickPlayConfirmationPopup();
    void OnClickWatchAdConfirmationPopup();
    void Adwatched(bool isWatched);
    void OnClickCloseConfirmationPopup();
};
