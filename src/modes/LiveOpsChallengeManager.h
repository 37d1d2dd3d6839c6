#pragma once
#include "foundation/Singletons.h"
#include "officials/OfficialsEnums.h"

struct SkillMatchData;

class LiveOpsChallengeManager : public MBSingleton<LiveOpsChallengeManager> { // a series of scripted matches
public:
    enum class MatchType { SkillMatch, CompleteMatch }; // a situation to master, or a whole match
    std::string m_CurrentMatchId;
    MatchType m_CurrentMatchType{};
    CutSceneState m_WinningTeamForCutscene{}; // who has won, once that is decided
    bool IsSkillMatch() const { return m_CurrentMatchType == MatchType::SkillMatch; }
    bool m_HasCustomGoal = false;    // the score display tells it in place of the run rate
    std::string GetCustomGoalText(); // the next one, where there are several
    bool HasMoreThenOneTarget() const;
    virtual void OnMatchCompletedCutSceneExecuted();
    void Cleanup(); // the match is left
    void RemoveCurrentFieldingPresetType(); // an over of the script is done
    using MBSingleton::Initialize;
    virtual void Initialize(const std::string& matchList);
    std::shared_ptr<const SkillMatchData> FetchMatchData(); // the match that can be played now
    int GetAIFieldingId();                                  // the field that the script has for the computer
    bool HasPresetTypes() const;
    bool IsPowerPlayOn() const;
    virtual int GetSoftCurrencyReward(const std::string& matchId);
    virtual void OnLoadingComplete() { NOT_BUILT(); } // its match is about to begin
};
