// What the user sees between two days of a test match.
#pragma once
#include "foundation/VQ_UIPage.h"
#include "match/CInGameFSM.h"
#include "match/InningEntryStates.h"

class CMatchScoreManager;
class Label;
class Picture;
struct CMatchDataVO;

class CDayEndState : public CInGameState {
public:
    void Initialize() override;
    void OnEnter() override;
    void OnExit() override;
};

// The start of a new day. The batsmen of the evening before continue; at the start of an innings, the user chooses the openers.
class CDayEntryState : public CSecondOrFourthInningEntryState {
public:
    CDayEntryState();
    void OnEnter() override;
    void BattingSelected() {} // only used in online matches, which are never test matches
    void ProcessBatsmanSelected();
};

class CTestMatchDayEndPage : public VQ_UIPage {
public:
    using Side = std::shared_ptr<CMatchDataVO>;

    // Team 2 is the one that was batting at the end of the day.
    Ref<Label> m_DayText, m_Team1FullName, m_Team2FullName, descriptionText, m_Team1Score, m_Team2Score, Team1OversText,
        Team2OversText;
    Ref<Picture> m_Team1Image, m_Team2Image;
    std::vector<Ref<Picture>> m_Team1_Icons, m_Team2_Icons; // tinted with the colours of the teams
    Ref<SceneObject> m_playerDetails;                       // copied for each player's row
    Ref<SceneObject> m_Team1BattingDetailsContent, m_Team2BattingDetailsContent, m_Team1BowlingDetailsContent,
        m_Team2BowlingDetailsContent;
    int m_NoOfPlayersToDisplay = 3;
    Ref<CMatchScoreManager> scoreManager;
    int m_totalScore = 0;
    int totalScore() const { return m_totalScore; }
    void SettotalScore(int score) { m_totalScore = score; }

    void Init() override;
    void DeInit() override;
    void SetData();
    void SetCurrentDayText();
    void SetDescriptionText(const std::string& text);
    void checkDescriptionStatus();
    void SetLeadBy(int runs);
    void SetTrailBy(int runs);
    void OnNextButtonClicked();
};
