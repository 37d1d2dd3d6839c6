#pragma once

class JSON;
enum class MasterBase_EMasterType;

struct assetbundledata { // an entry of a list of content bundles
    std::string Key;
    int Value = 0;
};

// The latest version numbers of all data that can be updated, and the lists of content bundles.
class VersionData {
public:
    using BundleList = std::vector<assetbundledata>;
    static constexpr const char* VersionDataFileName = "VersionData";
    static const std::string ANDROID_INDIA_BUILD_IDENTIFIER;
    // index of the bundle being loaded, in each of the three lists
    static int m_iCurrentAssetBundleIndex, m_iCurrentEssAssetBundleIndex, m_iCurrentOtherAssetBundleIndex;

    MasterBase_EMasterType m_masterType{};
    bool m_bHasVersionDataLoadedOnce = false;
    int m_iGameVersion = 0; // above 4: the installed game is too old
    int m_iMasterTableDataVersion = 0, m_iPromotionDataVersion = 0, m_iStoreUIDataVersion = 0, m_iEconomyDataVersion = 0;
    int m_iEventsDataVersion = 0, m_iDailyObjectiveVersion = 0, m_iAbusiveDataVersion = 0, m_ifeaturedPlayersDataVersion = 0;
    int m_iDailyBonusGridVersion = 0, m_iSalePopupVersion = 0, m_iBattingXMLVersion = 0, m_iShowAdsVersion = 0;
    int m_iConfigVersion = 0, m_iWorldTourMatchInfoDataVersion = 0, m_iLeagueDataVersion = 0, m_challengersDataDataVersion = 0;
    int m_iMultiplayerRewardVersion = 0, m_ichallangersPlayingTeam = 0;
    std::string m_GameStoreURL;
    int m_PlayerDataFTUEVersion = 0;
    BundleList m_dicAssestBundlesInfo, m_dicEssAssestBundlesInfo, m_dicOtherAssetbundlesInfo;
    std::vector<std::string> m_dicAssetBundleCDNLinks, m_dicEssAssetBundleCDNLinks, m_dicOtherAssetBundleCDNLinks;
    std::string m_strActiveABTests;

    VersionData() = default;
    explicit VersionData(const JSON& document); // throws if a required key is missing

    static VersionData& Instance();
    static void SetInstance(std::shared_ptr<VersionData> data);
    static std::shared_ptr<VersionData> SharedInstance(); // null if there is no instance yet
    // the data of the previous load, with the addresses from which its bundles came
    static VersionData& LastLoadedVersionDataInstance();
    static void SetLastLoadedVersionDataInstance(std::shared_ptr<VersionData> data);

    void LoadVersionData();
    void LoadVersionDataCallBack(bool isError, int code, std::string_view document);
    // asks for an update if the game is outdated; otherwise creates the data tables and loads the asset bundles
    void PostVersionLoad();
    void ShowUpdateRequiredMessage() const;
    bool IsLatestGameVersion() const { return m_iGameVersion < 5; }
    std::string GameStoreURL() const;
    bool HasStorePage() const; // false as long as the address of the store is a placeholder

    int GetVersionNumberCurrentBundle() const; // -1 if there is no such bundle
    int GetEssVersionNumberCurrentBundle() const;
    int GetOtherVersionNumberCurrentBundle() const;
    std::string GetFileNameCurrentBundle() const;
    std::string GetEssFileNameCurrentBundle() const;
    std::string GetOtherFileNameCurrentBundle() const;
    std::string GetCDNLinkCurrentBundle() const; // "" if no address is recorded
    std::string GetEssCDNLinkCurrentBundle() const;
    std::string GetOtherCDNLinkCurrentBundle() const;
    void AddCDNLinkCurrentBundle(std::string link) { m_dicAssetBundleCDNLinks.push_back(std::move(link)); }
    void AddEssCDNLinkCurrentBundle(std::string link) { m_dicEssAssetBundleCDNLinks.push_back(std::move(link)); }
    void AddOtherCDNLinkCurrentBundle(std::string link) { m_dicOtherAssetBundleCDNLinks.push_back(std::move(link)); }
    void AddToEssAssestBundlesInfo(std::string name, int version) {
        m_dicEssAssestBundlesInfo.push_back({std::move(name), version});
    }
    bool AllAssetBundlesLoaded() const;
    bool AllOtherAssetBundlesLoaded() const;
    bool AllEssAssetBundlesLoaded() const { return true; }
};
