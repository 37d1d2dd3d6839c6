// Rows of players on the score cards and on the result page.
#pragma once

class Group;
class Label;
struct CTeamDataVO;

class CScoreCardStrip : public Behaviour { // the row of a batsman or a bowler on a score card
public:
    int m_playerID = 0;
    Ref<Label> m_playerName, m_WicketDexcription, m_WicketTakerBowlerName;
    // in a bowler's row: runs conceded, overs and wickets; `m_Six` is only used for batsmen
    Ref<Label> m_Run, m_Ball, m_four, m_Six;
    Ref<SceneObject> NotOutImage, TitleBG;
    Ref<Group> m_TextCanvasGroup;
    float m_FadeInWaitTime = 0;

    void SetFadeInAnimation(float time); // the row's text starts to fade in after `time` + 1 seconds
    void ShowBatsman(const CTeamDataVO& player);
    void ShowBowler(const CTeamDataVO& player);

protected:
    void OnEnable() override;

private:
    void Name(const CTeamDataVO& player);
    Routine FadeIn();
};

class ResultScreenPlayerDetails : public Behaviour { // the row of one of a team's best players on the result page
public:
    Ref<Label> m_PlayerName, m_playerScoreDetailsText, m_playerBallsDetailsText;
};
