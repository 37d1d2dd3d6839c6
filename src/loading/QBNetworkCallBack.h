// Callbacks for responses of the retired backend, one class for each request. No request is sent any more, so nothing creates
// them.
#pragma once
#include "foundation/CUIPage.h"
#include "foundation/CUIPageId.h"
#include "platform/core/Macros.h"

// An enum class without a stated base has int as its underlying type, so this declaration is
// enough to store a NetworkCall by value below without its enumerators.
enum class NetworkCall;

// Base of the storage callbacks. Its hooks do nothing by default except OnSuccess, which logs, and
// ResetStorageData, so a derived class overrides just the outcomes it cares about.
class QBNetworkCallBack {
public:
    // The constructor needs a token, so there is no default construction; None appears here after
    // ResetStorageData.
    NetworkCall m_Token{};
    // Starts at -1, and ResetStorageData puts it back to -1.
    int m_appErrorCode = -1;
    explicit QBNetworkCallBack(NetworkCall token) : m_Token(token) {}
    virtual ~QBNetworkCallBack() = default;
    virtual void OnSuccess(const std::string& response);
    virtual void ResetStorageData();
    virtual void OnException(const std::string&) {}
    virtual void OkButtonClicked() {}
};
// Counterpart of QBNetworkCallBack for leaderboard requests. The two bases are unrelated types, so
// one pointer type cannot hold both kinds, and here even OnSuccess is empty.
class QBScoreManagerCallBack {
public:
    NetworkCall m_Token{};
    std::string m_strLeaderboardName;
    int m_iScore = 0, m_appErrorCode = -1;
    QBScoreManagerCallBack(NetworkCall token, std::string leaderboard, int score)
        : m_Token(token), m_strLeaderboardName(std::move(leaderboard)), m_iScore(score) {}
    virtual ~QBScoreManagerCallBack() = default;
    virtual void OnSuccess(const std::string&) {}
    virtual void ResetScoreData() {}
    virtual void OnException(const std::string&) {}
    virtual void OkButtonClicked() {}
};

// Defines a class that adds nothing to Base but a type of its own. Inheriting the constructors
// means that NCBMyTeamInfo is built from a NetworkCall, and NCBSaveEventScore from a token, a
// leaderboard and a score.
#define CALL_BACK(Base, Name)                                                                                                    \
    class Name : public Base {                                                                                                   \
    public:                                                                                                                      \
        using Base::Base;                                                                                                        \
    };
// A callback that needs fields or overrides is written out by hand further down. It must not stay
// in this list as well, or the class would be defined twice.
FOR_EACH(CALL_BACK, QBNetworkCallBack, NCBAddOrUpdataUserABTestData, NCBAddOrUpdataUserDataForEvents,
         NCBAddOrUpdateFacebookIdLink, NCBBattingAIData, NCBBowlingAIXMLdata, NCBChallengersTeamInfo, NCBCreateUserData,
         NCBCreateUserInventory, NCBFeaturedPlayersData, NCBGetChallengersList, NCBGetFacebookIds, NCBGetShephertzId,
         NCBGetStorageScores, NCBLoadAbusiveData, NCBLoadConfigData, NCBLoadDailyObjectiveMasterData, NCBLoadEventsData,
         NCBLoadEventsUserData, NCBLoadGameSpecificUserData, NCBLoadLatestObjectives, NCBLoadMasterEconomyData,
         NCBLoadPromotionData, NCBLoadStoreTabData, NCBLoadUserABTestData, NCBLoadUserInventory, NCBLoadVersionData,
         NCBMultiplayerLeagueSystemData, NCBMultiplayerPlayingTeamInfo, NCBMultiplayerRewardData, NCBMyTeamInfo,
         NCBPlayerDataFTUE, NCBReUpdateNewUserData, NCBSalesPopUp, NCBSaveChallangedPlayerData, NCBShowAdsData,
         NCBSyncUserDataFromServer, NCBSyncUserInventory, NCBSyncUserProfileFromServer, NCBUpdateDailyObjective,
         NCBUpdateUserCount, NCBUpdateUserData, NCBWorldTourMatchInfoData)
FOR_EACH(CALL_BACK, QBScoreManagerCallBack, NCBEditEventScore, NCBSaveEventScore, NCBUserRankForEventScore, ExtendedScoreService)

class NCBGlobalRankForEventScore : public QBScoreManagerCallBack {
public:
    int m_iRank;
    // The third argument is a rank and not a score, unlike in the base class, so m_iScore is left
    // at 0.
    NCBGlobalRankForEventScore(NetworkCall token, std::string leaderboard, int rank)
        : QBScoreManagerCallBack(token, std::move(leaderboard), 0), m_iRank(rank) {}
};
class NCBUpdateUserTourData : public QBNetworkCallBack {
public:
    // Taken by value and moved in, so the callback keeps its own map and does not depend on the
    // caller's.
    std::map<std::string, std::string> m_TourData;
    NCBUpdateUserTourData(NetworkCall token, std::map<std::string, std::string> data)
        : QBNetworkCallBack(token), m_TourData(std::move(data)) {}
};
class NCBSyncUserData : public QBNetworkCallBack { // reports that the server has stored this device's data
public:
    using QBNetworkCallBack::QBNetworkCallBack;
    void OnSuccess(const std::string& response) override;
};
// Unlike NCBSyncUserData it handles failure as well, because it carries a flag that must not
// outlive the request.
class NCBSyncUserProfile : public QBNetworkCallBack {
public:
    using QBNetworkCallBack::QBNetworkCallBack;
    // Works for one response: success announces the purchase and clears it, failure just clears
    // it.
    bool m_IsStoringPurchase = false;
    void OnSuccess(const std::string& response) override;
    void OnException(const std::string& error) override;
};
class Callback { // stores the last response or error text
public:
    // One text for the whole program. A later response or error overwrites it, and the text alone
    // does not tell which of the two it was.
    static inline std::string response;
    static void OnSuccess(const std::string& text) { response = text; }
    static void OnException(const std::string& error) { response = error; }
};
class CNetworkCallBackWaitPage : public CUIPage { // obsolete: the game no longer shows a page while it waits for a response
public:
    // The page is told apart by this id, so it is set as soon as the object exists.
    CNetworkCallBackWaitPage() { m_PageId = EUIPageId::NETWORK_CALLBACK_WAIT; }
};
