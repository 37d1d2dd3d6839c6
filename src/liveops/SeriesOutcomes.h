// What follows a match of the live challenge, the academy or the vault: its reward, or another attempt for coins or an advert.
#pragma once
#include "foundation/CGenericDB.h"
#include "liveops/ChallengeOutcomeStates.h"

class ChallengeRewardPopup : public CGenericDB {
public:
    Ref<Label> m_CoinsText, m_CashText;
    Ref<SceneObject> m_Coins, m_Cash;
    void DisplayReward(int coins, int cash); // hides a currency if its amount is 0
    // lets the coins and the cash fly to the user's balance, then closes the popup
    void CollectReward();

private:
    int RewardedCoins = 0, RewardedCash = 0;
};

class LiveOpsRewardState : public ChallengeRewardState {
public:
    void OnEnter() override;

protected:
    LiveOpsRewardState(StateEvents id, const char* title, const char* text) : Id(id), Title(title), Text(text) {}
    void Initialize() override { m_stateEvent = Id; }

private:
    StateEvents Id;
    const char *Title, *Text;
};
class LiveChallengeRewardState : public LiveOpsRewardState {
public:
    LiveChallengeRewardState();
};
class ZRTAcademyRewardState : public LiveOpsRewardState {
public:
    ZRTAcademyRewardState();
};
class ZRTVaultRewardState : public LiveOpsRewardState {
public:
    ZRTVaultRewardState();
};

class LiveOpsRetryState : public ChallengeNoWatchAdRetryState {
public:
    void OnEnter() override;
    void OnRetryClick() override;

protected:
    LiveOpsRetryState(StateEvents id, const char* title, const char* text) : Id(id), Title(title), Text(text) {}
    void Initialize() override { m_stateEvent = Id; }

private:
    StateEvents Id;
    const char *Title, *Text;
    static int RetryFee();
};
class LiveChallengeNoWatchAdRetryState : public LiveOpsRetryState {
public:
    LiveChallengeNoWatchAdRetryState();
};
class ZRTAcademyNoAdRetryState : public LiveOpsRetryState {
public:
    ZRTAcademyNoAdRetryState();
};
// offers another attempt for watching an advert, after the first defeat
class LiveOpsWatchAdRetryState : public ChallengeRetryWatchAdState {
public:
    void OnEnter() override;

protected:
    LiveOpsWatchAdRetryState(StateEvents id, const char* title, const char* text) : Id(id), Title(title), Text(text) {}
    void Initialize() override { m_stateEvent = Id; }

private:
    StateEvents Id;
    const char *Title, *Text;
};
class LiveChallengeWatchAdRetryState : public LiveOpsWatchAdRetryState {
public:
    LiveChallengeWatchAdRetryState();
};
class ZRTAcademyWatchAdRetryState : public LiveOpsWatchAdRetryState {
public:
    ZRTAcademyWatchAdRetryState();
};
class ZRTVaultNoAdRetryState : public LiveOpsRetryState {
public:
    ZRTVaultNoAdRetryState();
};

namespace SeriesOutcomes {
// Reports a payment or a reward of this match to the analytics. `event` is its name there, such as "c_credit_gc".
void ReportPayment(const char* event, int amount, const std::string& matchId, const char* type, const char* detail, bool isCoins);
// Counts the match that has just ended. After a number of matches, the game asks the user for a rating.
void CountMatchForRatingPrompt(bool isWon);
} // namespace SeriesOutcomes
