// What follows a decided match of the live challenge, the academy or the vault: its reward, or another try. Each series has
// states of its own, which set their ids and fill the popups.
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

class ChallengeRetryWatchAdState : public CInGameState { // another try for a watched advert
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

class ChallengeNoWatchAdRetryState : public CInGameState { // another try for nothing
public:
    VQ_UIPage_EUIPageId m_PageId{};
    void OnEnter() override;
    virtual void OnRetryClick();
    virtual void OnExitClick();
};

namespace GenericZRTUtils {
std::string GenerateKey(int length);
int ToInt(const std::string& text); // 0 for what is no number
std::string Md5Sum(const std::string& text);
std::string TimeFormat(float seconds); // "01h:02m"
} // namespace GenericZRTUtils
