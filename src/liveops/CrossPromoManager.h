#pragma once
#include "foundation/VQ_UIPage.h"

class Label;

struct MatchSchedule { // a match that a partner broadcasts
    std::string matchId;
    int64_t startTimeEpoch = 0, endTimeEpoch = 0; // seconds since 1970
    std::string matchName, teamA, teamB, venue, desc;
    int popupLimit = 0; // how often the game invites the user to watch this match
};
struct CrossPromoCurrentDayMatchInfo { // counts how often the user was invited to watch a match
    std::string matchId;
    int popupCount = 0;
};

struct CrossPromoManager { // invites the user to watch matches that a partner broadcasts live
    static constexpr const char *m_CrossPromoKey = "crosspromo_data", *m_BrimluxPromoKey = "Brimlux_data";
    static void CheckForBrimluxLiveMatch();
    static bool IsBrimluxPromoEnabled();
    static std::optional<MatchSchedule> FetchLiveGameMatchSchedule();
    static void ShowPopup(CrossPromoCurrentDayMatchInfo info);
};

// The invitation to watch a match, with a button that opens the partner's page in the store.
class CBrimluxPromoPopup : public VQ_UIPage {
public:
    static constexpr const char *BrimluxDefaultURL = "https://brimlux.cricket.invalid/app",
                                *BrimluxBundleIDOrLinkUrl = "invalid.brimlux.app";
    Ref<Label> m_MatchText;
    std::string BrimluxURL;
    void Init() override;
    void OnClickOpenBrimlux();
    void OnClickClose();
    static void OpenBrimluxInAndroid(const std::string& storeLink, const std::string& package);
};
