#pragma once
#include "match_screens/CInningsCard.h"

class Label;
class SuperOverManager;
enum class CGameSettings_TeamIdMode;
struct CatalogItem;

class CNewScorePage : public CInningsCard { // sums an innings up, and leads on from it
public:
    Ref<SceneObject> m_btnNext, m_btnBack;
    bool isShowing = false;
    Ref<SuperOverManager> m_SuperOverManager;                       // of the running series
    std::vector<CGameSettings_TeamIdMode> m_ModeForSuperOverOnDraw; // where a tie offers a super over
    Ref<Label> m_InningsButtonText;

    void Init() override;
    void OnClickSkip(); // on, also without the page
    void MatchQuit();   // out of a super over
    void ActiveNextButton(bool isActive);
    void ActiveBackButton(bool isActive);
    void OnBackButtonClicked();
    static std::string GetAmountOfItem(const CatalogItem& item);
    bool OffersSuperOver() const; // the match is a tie, and the player may go on with it
    void ShowSuperOverDb();
    void OnYesForSuperOver();
    void OnNoForSuperOver();
    void SuperOverMatchRestart();
    void SuperOverMatchRetryOnDraw();
    void OnBuyDenied();
    void OnClaimRewarded(bool status, const std::string& message, CatalogItem& item);
    void DeInit() override;
    static void SetInningsBasedUserProfileData(); // once a match is over
    static void EndInningsOfProfile();            // of a test match: the best of one innings counts, not that of both

protected:
    void Awake() override;
    void SetData() override;
    std::pair<Side, Side> TestMatchSides() const override;

private:
    bool IsCounting = false; // between the innings of an online match, which goes on for both players at once
    void StartCountdown();
    void TimerPage_TimerEnded();
    static Routine RegisterAllRPCCallBacks(Ref<CNewScorePage> page);
    static Routine RPC_TimerEnded(Ref<CNewScorePage> page);
    void PlaySeriesAgain();
};
