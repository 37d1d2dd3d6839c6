#pragma once
#include "match_screens/CInningsCard.h"

class Label;
class SuperOverManager;
enum class CGameSettings_TeamIdMode;
struct CatalogItem;

// the score card after an innings; its button leads to the next innings or out of the match
class CNewScorePage : public CInningsCard {
public:
    Ref<SceneObject> m_btnNext, m_btnBack;
    bool isShowing = false;
    Ref<SuperOverManager> m_SuperOverManager;                       // the series of super overs that is being played, or null
    std::vector<CGameSettings_TeamIdMode> m_ModeForSuperOverOnDraw; // modes in which a tie can be decided by a super over
    Ref<Label> m_InningsButtonText;

    void Init() override;
    void OnClickSkip(); // leads to the next innings or out of the match; also called while other pages are shown
    void MatchQuit();   // gives up a series of super overs, if there is one, and leaves this page
    void ActiveNextButton(bool isActive);
    void ActiveBackButton(bool isActive);
    void OnBackButtonClicked();
    static std::string GetAmountOfItem(const CatalogItem& item);
    bool CanPlaySuperOver() const; // true after a tie if the user may play a super over
    void ShowSuperOverDb();
    void OnYesForSuperOver();
    void OnNoForSuperOver();
    void SuperOverMatchRestart();
    void SuperOverMatchRetryOnDraw();
    void OnBuyDenied();
    void OnClaimRewarded(bool status, const std::string& message, CatalogItem& item);
    void DeInit() override;
    static void SetInningsBasedUserProfileData(); // adds a finished match to the user's profile
    // called after each innings of a test match, because the profile's best bowling is that of one innings
    static void SaveBestBowlingInProfile();

protected:
    void Awake() override;
    void SetData() override;
    std::pair<Side, Side> TestMatchSides() const override;

private:
    // True while a countdown runs between the innings of an online match. At its end, both devices go on together.
    bool IsInningsBreakCountdownRunning = false;
    void StartInningsBreakCountdown();
    void TimerPage_TimerEnded();
    static Routine RegisterAllRPCCallBacks(Ref<CNewScorePage> page);
    static Routine RPC_TimerEnded(Ref<CNewScorePage> page);
};
