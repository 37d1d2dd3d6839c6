#pragma once
#include "bowling/BowlingRecords.h"
#include "modes/CCareerModeMatchObjective.h"
#include "modes/LiveOpsChallengeManager.h"

class LiveChallengeManager : public LiveOpsChallengeManager { // a turning point of a real match, for some days
public:
    std::shared_ptr<const CCareerModeMatchObjective> m_MatchObjectives; // of the last challenge that was found
    static constexpr const char* m_SecondInningsOutcomeDataKey = "CM_SecondInningsOutcome"; // in the catalogue
    std::string m_SecondInningsOutcomeData;
    std::vector<BallData> m_BallDataList; // what the computer bowls, the next one first
    const BallData& GetChallengeModeAIBallData() const { return m_BallDataList.at(0); }
    void SetMatchObjectives();
    void ResetAIBallDataList(); // the computer's first scripted ball has been bowled
};
