#pragma once
#include "foundation/Singletons.h"

struct SkillMatchData;

class LiveOpsChallengeManager : public MBSingleton<LiveOpsChallengeManager> { // a series of scripted matches
public:
    using MBSingleton::Initialize;
    virtual void Initialize(const std::string& matchList);
    std::shared_ptr<const SkillMatchData> FetchMatchData(); // the match that can be played now
    virtual int GetSoftCurrencyReward(const std::string& matchId);
};
