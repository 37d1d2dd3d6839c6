// What follows a match of the live challenge, the academy and the vault: its reward, or another try for coins.
#pragma once
#include "foundation/CGenericDB.h"
#include "liveops/ChallengeOutcomeStates.h"

class ChallengeRewardPopup : public CGenericDB {
public:
    Ref<Label> m_CoinsText, m_CashText;
    Ref<SceneObject> m_Coins, m_Cash;
    void DisplayReward(int coins, int cash); // "X150"; what there is none of is not shown
    void CollectReward();                    // it flies to the counter before the popup closes

private:
    int CoinCount = 0, CashCount = 0;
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
    LiveChallengeRewardState();
};
class ZRTAcademyRewardState : public SeriesRewardState {
public:
    ZRTAcademyRewardState();
};
class ZRTVaultRewardState : public SeriesRewardState {
public:
    ZRTVaultRewardState();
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
    LiveChallengeNoWatchAdRetryState();
};
class ZRTAcademyNoAdRetryState : public SeriesRetryState {
public:
    ZRTAcademyNoAdRetryState();
};
class SeriesWatchAdRetryState : public ChallengeRetryWatchAdState { // after the first defeat
public:
    void OnEnter() override;

protected:
    SeriesWatchAdRetryState(StateEvents id, const char* title, const char* text) : Id(id), Title(title), Text(text) {}
    void Initialize() override { m_stateEvent = Id; }

private:
    StateEvents Id;
    const char *Title, *Text;
};
class LiveChallengeWatchAdRetryState : public SeriesWatchAdRetryState {
public:
    LiveChallengeWatchAdRetryState();
};
class ZRTAcademyWatchAdRetryState : public SeriesWatchAdRetryState {
public:
    ZRTAcademyWatchAdRetryState();
};
class ZRTVaultNoAdRetryState : public SeriesRetryState {
public:
    ZRTVaultNoAdRetryState();
};

namespace SeriesOutcomes {
// "c_credit_gc" and its like, of the match that is played.
void TellEconomy(const char* event, int amount, const std::string& matchId, const char* type, const char* detail, bool isCoins);
void CountForRating(bool isWon); // the match that has just ended
} // namespace SeriesOutcomes
