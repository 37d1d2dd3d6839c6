#pragma once
#include "foundation/VQ_UIPage.h"

class Label;
class Picture;

class CSurveyPopUpDataManager { // invites the user to a survey, at most once a day, until the user has opened it
public:
    static constexpr const char *SURVEY_DATA_KEY = "survey_popup_data", *SURVEY_COMPLETED = "survey_completed",
                                *SHOWED_LAST_TIME_SURVEY_POPUP = "showed_last_time_survey_popup",
                                *SURVEY_REWARD_ID = "SURVEY_REWARD";
    void CheckForSurveyStatus();
    static bool CanShowSurveyPopUpNow();
    static bool IsRewardDue(); // the user has opened the survey, but has not collected the reward for it
    void FetchDataFromPlayfab();
    // Returns how much of this currency the survey's reward contains.
    static int GetPackageContentTypeByID(const std::string& currency);
    static std::string GetRewardType();
    static int GetRewardValue() { return GetPackageContentTypeByID(GetRewardType()); }
    static void SetSurveyCompleted();
    static void RewardsAchieved(const Ref<SceneObject>& amount, const std::string& currency);
};

struct SurveyContent {
    std::string headerText, bodyText, rewardText, surveyURL;
};
class CSurveyPopUp : public VQ_UIPage {
public:
    Ref<SceneObject> m_SurveyPopUpContainer, m_SurveyRewardPopUp, m_RewardAmount;
    std::vector<Ref<Picture>> m_RewardSigns;
    Ref<Label> m_HeaderText, m_BodyText, m_RewardText, m_SurveyPopUpTextValue, m_RewardPopUpTextValue;
    std::string m_SurveyURL, m_RewardType = "GC";

    void SetSurveyPopUpData(const SurveyContent& text);
    void SetReward(int amount, const std::string& currency);
    void ShowReward();
    void CloseSurveyPopUp();
    void RedirectToSurveyPage();
    void OnContinueBtnClicked();

private:
    bool IsRewardCollected = false;
    Routine ShowRewardsPopUp();
};
