// The states after a match of the live challenge, the academy or the vault: its reward, or another attempt. Each of the three
// derives its own states, which set their ids and fill the popups.
#pragma once
#include "match/CInGameFSM.h"

enum class VQ_UIPage_EUIPageId;

class ChallengeRewardState : public CInGameState {
public:
    VQ_UIPage_EUIPageId m_RewardPageId{};
    void OnEnter() override;
    virtual void OnOkClick();

protected:
    ChallengeRewardState() = default;
};

class ChallengeRetryWatchAdState : public CInGameState { // offers another attempt for watching an advert
public:
    std::string m_AdsKey;
    VQ_UIPage_EUIPageId m_WatchAdPopupPageId{};
    void OnEnter() override;
    void OnExit() override;
    void OnClickWatchAd();
    static void OnWatchAdComplete(bool isCompleted);
    void OnClickExit();

protected:
    ChallengeRetryWatchAdState() = default;
};

// offers another attempt without an advert; a derived state may charge a fee
class ChallengeNoWatchAdRetryState : public CInGameState {
public:
    VQ_UIPage_EUIPageId m_PageId{};
    void OnEnter() override;
    virtual void OnRetryClick();
    virtual void OnExitClick();
};

namespace GenericZRTUtils {
std::string GenerateKey(int length);
int ToInt(const std::string& text); // 0 if the text is not a number
std::string Md5Sum(const std::string& text);
std::string TimeFormat(float seconds); // such as "01h:02m"
} // namespace GenericZRTUtils
