// Rows of score cards and of the result.
#pragma once

class Group;
class Label;
struct CTeamDataVO;

class CScoreCardStrip : public Behaviour { // a batsman or a bowler
public:
    int m_playerID = 0;
    Ref<Label> m_playerName, m_WicketDexcription, m_WicketTakerBowlerName;
    Ref<Label> m_Run, m_Ball, m_four, m_Six; // of a bowler: runs given, overs, wickets, sixes
    Ref<SceneObject> NotOutImage, TitleBG;
    Ref<Group> m_TextCanvasGroup;
    float m_FadeInWaitTime = 0;

    void SetFadeInAnimation(float time); // its text comes one second after that
    void ShowBatsman(const CTeamDataVO& player);
    void ShowBowler(const CTeamDataVO& player);

protected:
    void OnEnable() override;

private:
    void Name(const CTeamDataVO& player);
    Routine FadeIn();
};

class ResultScreenPlayerDetails : public Behaviour { // one who did well
public:
    Ref<Label> m_PlayerName, m_playerScoreDetailsText, m_playerBallsDetailsText;
};
