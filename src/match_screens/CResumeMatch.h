#pragma once
#include "foundation/VQ_UIPage.h"
#include "menus/UnfinishedMatches.h"

class Label;
class Picture;
enum class CGameFSM_EGameMode;

// Asks the user whether to resume an interrupted match. In some modes this costs watching an advert.
class CResumeMatch : public VQ_UIPage {
public:
    struct WatchAdRetryModes {
        CGameFSM_EGameMode m_GameMode{};
        std::string m_AdKey = "Unlock_stadium";
    };
    std::vector<WatchAdRetryModes> m_WatchAdRetryModes;
    Ref<SceneObject> m_BtnWatchAd, m_BtnYes, m_ContentText, m_TeamDetailsPanel;
    // For cup matches, `m_BtnGiveUp` replaces `m_BtnNew`, and `m_CupText` replaces `m_ContentText`, because such a match can only
    // be given up together with the cup.
    Ref<SceneObject> m_BtnNew, m_BtnGiveUp, m_CupText;
    Ref<Picture> m_UserTeamIcon, m_OpponentTeamIcon;
    Ref<Label> m_UserTeamName, m_OpponentTeamName, m_UserTeamRuns, m_OpponentTeamRuns, m_UserTeamBalls, m_OpponentTeamsballs;
    std::string m_WathcAdKey;

    void Init() override;
    // Goes on with a match that another page offers. If this costs an advert, the user is asked first.
    void GoOnWith(const UnfinishedMatch& match);
    void ResumeMatch();
    void CancelResumeMatch();
    void OnBackClick(); // nothing is lost: the match still waits
    void OnWatchAdClick();
    void OnWatchAdComplete(bool completed);

private:
    UnfinishedMatch Match;                                              // the one that this page offers
    const WatchAdRetryModes* FindAdvert(CGameFSM_EGameMode mode) const; // null if going on is free
    void ShowTeams() const;
};
