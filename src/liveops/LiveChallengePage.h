#pragma once
#include "foundation/VQ_UIPage.h"

class Label;
class LiveChallengeManager;
class Picture;
struct QWTeamData;
struct SkillMatchData;

// The page of today's challenge: the score at its start, the objective, the fee and the reward.
class CLiveChallengePage : public VQ_UIPage {
public:
    Ref<LiveChallengeManager> m_LiveChallengeManager;
    std::shared_ptr<SkillMatchData> m_skillMatchData;
    std::shared_ptr<QWTeamData> m_UserTeamData, m_OpponentTeamData;
    Ref<Label> m_TxtMatchTitle, m_TxtObjective, m_TxtMatchDescription, m_TxtEntryFee, m_TxtReward;
    Ref<Label> m_TxtUserBattingScore, m_TxtOpponentBattingScore, m_TxtUserTeam, m_TxtOpponentTeam;
    Ref<Picture> m_UserTeamFlag, m_OpponentTeamFlag;
    Ref<SceneObject> m_userBattingObj, m_userBowlingObj, m_OpponentBattingObj, m_OpponentBowlingObj;

    void Init() override;
    std::string m_AdsKey = "zrt_turning_points"; // the id of the advert that can be watched instead of paying the fee
    Ref<SceneObject> m_WatchButton;              // plays an advert instead of taking the entry fee
    void OnClickPlayUsingCurrency();
    void OnClickWatchAnAd();
    void OnWatchAdComplete(bool isCompleted);
    bool LoadTeams();
    void OnClickLiveChallengeStratButton();
    void OnLiveChallengePlayerAndTeamDataLoaded();
    void OnBackClick();

protected:
    void Update() override;

private:
    // false if another challenge has begun since the page was opened; the page then shows the new one, or closes
    bool EnsureChallengeIsCurrent();
};
