// What follows a match of the live challenge, the academy and the vault: its reward, or another try for coins.
#pragma once
#include "foundation/CGenericDB.h"
#include "liveops/ChallengeOutcomeStates.h"

class ChallengeRewardPopup : public CGenericDB {
public:
    Ref<Label> m_CoinsText, m_CashText;
    Ref<SceneObject> m_Coins, m_Cash;
    void DisplayReward(int coins, int cash); // "X150"; what there is none of is not shown
};

class SeriesRewardState : public ChallengeRewardState {
public:
    void OnEnter() override;

protected:
    SeriesRewardState(StateEvents id, const char* title, const char* text) : Id(id), Title(title), Text(text) {}
    void Initialize() override { m_stateEvent = Id; }

private:
    StateEvents Id;
    const char *Title, *Text;
};
class LiveChallengeRewardState : public SeriesRewardState {
public:
    LiveChallengeRewardState() : SeriesRewardState(StateEvents::LiveChallengeRewardSate, "MATCH WON", "WELL PLAYED!") {}
};
class ZRTAcademyRewardState : public SeriesRewardState {
public:
    ZRTAcademyRewardState() : SeriesRewardState(StateEvents::ZRTAcademyRewardState, "MATCH WON", "WELL PLAYED!") {}
};
class ZRTVaultRewardState : public SeriesRewardState {
public:
    ZRTVaultRewardState()
        : SeriesRewardState(StateEvents::ZRTVaultRewardState, "CHALLENGE COMPLETED",
                            "CONGRATULATIONS ON SUCCESSFULLY\nCOMPLETING THE CHALLENGE") {}
};

class SeriesRetryState : public ChallengeNoWatchAdRetryState {
public:
    void OnEnter() override;
    void OnRetryClick() override;

protected:
    SeriesRetryState(StateEvents id, const char* title, const char* text) : Id(id), Title(title), Text(text) {}
    void Initialize() override { m_stateEvent = Id; }

private:
    StateEvents Id;
    const char *Title, *Text;
    static int Fee();
};
class LiveChallengeNoWatchAdRetryState : public SeriesRetryState {
public:
    LiveChallengeNoWatchAdRetryState()
        : SeriesRetryState(StateEvents::LiveChallengeNoWatchAdRetryState, "CHALLENGE FAILED",
                           "BETTER LUCK NEXT TIME CHAMP, YOU PLAYED WELL\nWOULD YOU LIKE TO RETRY?") {}
};
class ZRTAcademyNoAdRetryState : public SeriesRetryState {
public:
    ZRTAcademyNoAdRetryState()
        : SeriesRetryState(StateEvents::ZRTAcademyNoAdRetryState, "MATCH LOST", "BETTER LUCK NEXT TIME\nRETRY MATCH?") {}
};
class ZRTAcademyWatchAdRetryState : public ChallengeRetryWatchAdState { // after the first defeat
public:
    void OnEnter() override;

protected:
    void Initialize() override { m_stateEvent = StateEvents::ZRTAcademyRetryWatchAdSate; }
};
class ZRTVaultNoAdRetryState : public SeriesRetryState {
public:
    ZRTVaultNoAdRetryState()
        : SeriesRetryState(StateEvents::ZRTVaultNoAdRetryState, "MATCH LOST", "BETTER LUCK NEXT TIME\nRETRY MATCH?") {}
};

namespace SeriesOutcomes {
// "c_credit_gc" and its like, of the match that is played.
void TellEconomy(const char* event, int amount, const std::string& matchId, const char* type, const char* detail, bool isCoins);
} // namespace SeriesOutcomes
