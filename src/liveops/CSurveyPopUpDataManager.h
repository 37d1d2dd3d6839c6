#pragma once
#include "foundation/VQ_UIPage.h"

class Label;
class Picture;

class CSurveyPopUpDataManager { // asks the player for his opinion, once a day at most, until he has told it
public:
    static constexpr const char *SURVEY_DATA_KEY = "survey_popup_data", *SURVEY_COMPLETED = "survey_completed",
                                *SHOWED_LAST_TIME_SURVEY_POPUP = "showed_last_time_survey_popup",
                                *SURVEY_REWARD_ID = "SURVEY_REWARD";
    void CheckForSurveyStatus();
    static bool CanShowSurveyPopUpNow();
    static bool IsRewardDue(); // he has answered and was not paid yet
    void FetchDataFromPlayfab();
    static int GetPackageContentTypeByID(const std::string& currency); // of the reward
    static std::string GetRewardType();
    static int GetRewardValue() { return GetPackageContentTypeByID(GetRewardType()); }
    static void SetSurveyCompleted();
    static void RewardsAchieved(const Ref<SceneObject>& amount, const std::string& currency);
};

struct SurveyText {
    std::string headerText, bodyText, rewardText, surveyURL;
};
class CSurveyPopUp : public VQ_UIPage {
public:
    Ref<SceneObject> m_SurveyPopUpContainer, m_SurveyRewardPopUp, m_RewardAmount;
    std::vector<Ref<Picture>> m_RewardSigns;
    Ref<Label> m_HeaderText, m_BodyText, m_RewardText, m_SurveyPopUpTextValue, m_RewardPopUpTextValue;
    std::string m_SurveyURL, m_RewardType = "GC";

    void SetSurveyPopUpData(const SurveyText& text);
    void SetReward(int amount, const std::string& currency);
    void ShowReward();
    void CloseSurveyPopUp();
    void RedirectToSurveyPage();
    void OnContinueBtnClicked();

private:
    bool IsCollected = false;
    Routine ShowRewardsPopUp();
};
