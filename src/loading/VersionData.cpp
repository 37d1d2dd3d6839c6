/*
 * Holds the versions of the data tables and three lists of content bundles, and decides whether
 * the game may go on loading. LoadVersionData starts from saved or built-in data, and
 * LoadVersionDataCallBack replaces the current object with one read from a document. Both end in
 * PostVersionLoad, which either lets the program continue or asks for an update. Each bundle list
 * has an index that marks the current bundle, and the getters for name, version and link read at
 * that index.
 */
#include "loading/VersionData.h"
#include "data/CGameSettings_Features.h"
#include "flow/GameProgram.h"
#include "foundation/CDebugSettings.h"
#include "foundation/CUtilities_Text.h"
#include "foundation/CUtility.h"
#include "foundation/DebugUtils.h"
#include "loading/CMasterTables.h"
#include "loading/DefaultTables.h"
#include "loading/ShowAdsData.h"
#include "loading/StorageManager.h"
#include "platform/assets/Assets.h"
#include "platform/core/Describe.h"
#include "platform/storage/Storage.h"

const std::string VersionData::ANDROID_INDIA_BUILD_IDENTIFIER = "game.cricket";
// The three indexes are static, so the position belongs to no single object and survives
// SetInstance. Reading a version document sets them back to 0.
int VersionData::m_iCurrentAssetBundleIndex = 0;
int VersionData::m_iCurrentEssAssetBundleIndex = 0;
int VersionData::m_iCurrentOtherAssetBundleIndex = 0;

namespace {
// The data in use and the data from the previous load. Both may point to the same object, and then
// a change to one shows in the other.
std::shared_ptr<VersionData> CurrentVersionData, LastLoadedVersionData;
// placeholder: a release sets the address of its store here
constexpr const char* StoreAddressPrefix = "https://store.invalid/store/apps/details?id=";

// Reads entries like "Stadium01_3;Ball_2;", which gives Stadium01 with version 3 and Ball with
// version 2, each name extended by the platform. A missing key gives an empty list.
VersionData::BundleList ReadBundleList(const JSON& document, std::string_view key) {
    VersionData::BundleList bundles;
    if (!document.ContainsKey(key)) return bundles;
    std::string text = document[key].AsString();
    // isspace is undefined for negative values, which a plain char can have, hence the cast.
    const auto isBlank = [](char letter) { return std::isspace(static_cast<unsigned char>(letter)) != 0; };
    while (!text.empty() && isBlank(text.back())) text.pop_back();
    // Blanks are removed only at both ends of the whole text. A blank after a semicolon would
    // become part of the next name.
    text.erase(text.begin(), std::ranges::find_if_not(text, isBlank));
    for (size_t from = 0; from < text.size();) {
        // The last entry needs no semicolon: npos is limited to the length, and the next start
        // then lies behind the end and stops the loop.
        const size_t end = std::min(text.find(';', from), text.size());
        const std::string item = text.substr(from, end - from);
        from = end + 1;
        // Skips the gap that a doubled semicolon leaves.
        if (item.empty()) continue;
        const size_t line = item.find('_');
        // An entry needs exactly one underscore, so a bundle name cannot contain one:
        // "Stadium_01_3" does not pass.
        QB::CUtility::Assert(line != std::string::npos && item.find('_', line + 1) == std::string::npos,
                             "Incorrect format in the asset bundle data");
        bundles.push_back(
            {CGameSettings::AppendPlatform(item.substr(0, line)), CUtilities::ParseInteger<int>(item.substr(line + 1))});
    }
    return bundles;
}
// Gives -1 when the index is outside the list, for example 2 in a list of two bundles.
int BundleVersionAt(const VersionData::BundleList& bundles, int index) {
    return index >= 0 && index < static_cast<int>(bundles.size()) ? bundles[static_cast<size_t>(index)].Value : -1;
}
// Unlike the version and the link, a name has no value for "none": at() throws std::out_of_range
// behind the end. A negative index becomes a huge number and throws as well.
std::string BundleNameAt(const VersionData::BundleList& bundles, int index) { return bundles.at(static_cast<size_t>(index)).Key; }
std::string BundleLinkAt(const std::vector<std::string>& links, int index) {
    return index >= 0 && index < static_cast<int>(links.size()) ? links[static_cast<size_t>(index)] : "";
}
// Returns nullptr if the file is missing, empty or broken, so callers can keep the data they have.
std::shared_ptr<VersionData> LoadBuiltInVersionData() {
    if (!Assets::FindFile("resources/Data/VersionData", ".json .txt")) return nullptr;
    const auto text = Load<std::string>("Data/VersionData");
    if (!text || text->empty()) return nullptr;
    try {
        auto data = std::make_shared<VersionData>(JSON(*text));
        // The PC build gets two more essential bundles, which the file itself does not have to
        // list.
        if (CDebugSettings::IsOn(&CDebugSettings::RunningForPCBuild))
            for (const char* name : {"Stadium03_Windows", "Stadium04_Windows"}) data->AddToEssAssestBundlesInfo(name, 1);
        return data;
    } catch (const std::exception& error) {
        DebugUtils::Error(std::string("The built-in version data is broken: ") + error.what());
        return nullptr;
    }
}
} // namespace

// The versions read directly are required, while those read through optional may be absent. An
// exception from here leaves the current data in use, because the callback assigns the new object
// only once it is complete.
VersionData::VersionData(const JSON& document) {
    m_iGameVersion = ReadInteger(document, StorageManager::KEY_GAME_VERSION);
    m_iMasterTableDataVersion = ReadInteger(document, StorageManager::KEY_MASTER_TABLE_VERSION);
    m_iPromotionDataVersion = ReadInteger(document, StorageManager::KEY_PROMOTION_DATA_VERSION);
    m_iStoreUIDataVersion = ReadInteger(document, StorageManager::KEY_STORE_UI_DATA_VERSION);
    m_iDailyObjectiveVersion = ReadInteger(document, StorageManager::KEY_DAILY_OBJECTIVE_VERSION);
    m_iEconomyDataVersion = ReadInteger(document, StorageManager::KEY_ECONOMYDATA_VERSION);
    m_iAbusiveDataVersion = ReadInteger(document, StorageManager::KEY_ABUSIVEDATA_VERSION);
    m_dicAssestBundlesInfo = ReadBundleList(document, StorageManager::KEY_ASSETBUNDLES);
    m_dicEssAssestBundlesInfo = ReadBundleList(document, StorageManager::KEY_ESSENICATIONAL_ASSETBUNDLES);
    m_dicOtherAssetbundlesInfo = ReadBundleList(document, StorageManager::KEY_OTHER_ASSETBUNDLES);
    // A missing key gives version 0.
    const auto optional = [&](const char* key) { return document.ContainsKey(key) ? ReadInteger(document, key) : 0; };
    m_iWorldTourMatchInfoDataVersion = optional(StorageManager::KEY_WORLDTOURMATCHINFODATA_VERSION);
    m_iBattingXMLVersion = optional(StorageManager::KEY_BATTING_XML_VERSION);
    if (document.ContainsKey(StorageManager::KEY_AB_TEST_VERSION))
        m_strActiveABTests = document[StorageManager::KEY_AB_TEST_VERSION].AsString();
    // "0" stands for no active tests, so the rest of the code needs to check only for an empty
    // text.
    if (m_strActiveABTests == "0") m_strActiveABTests.clear();
    // These versions do not come from the document, so a new document cannot change them.
    m_iEventsDataVersion = m_iSalePopupVersion = m_iLeagueDataVersion = m_ifeaturedPlayersDataVersion = 1;
    m_iDailyBonusGridVersion = m_ichallangersPlayingTeam = 1;
    // The call stores the time when it returns true, so a second document read within a day gets
    // -1.
    m_iShowAdsVersion = ShowAdsData::IsDataFromServer() ? 1 : -1;
    m_iConfigVersion = -1;
    // Done last, so a document that throws earlier does not move the position in the bundle lists.
    m_iCurrentAssetBundleIndex = m_iCurrentEssAssetBundleIndex = m_iCurrentOtherAssetBundleIndex = 0;
}

// Creates an empty object on first use and therefore never fails for lack of data. The reference
// is good only until the instance is replaced, so it should not be kept across a load.
VersionData& VersionData::Instance() {
    if (!CurrentVersionData) CurrentVersionData = std::make_shared<VersionData>();
    return *CurrentVersionData;
}
void VersionData::SetInstance(std::shared_ptr<VersionData> data) { CurrentVersionData = std::move(data); }
// Unlike Instance(), this creates nothing and can return null.
std::shared_ptr<VersionData> VersionData::SharedInstance() { return CurrentVersionData; }
VersionData& VersionData::LastLoadedVersionDataInstance() {
    if (!LastLoadedVersionData) LastLoadedVersionData = std::make_shared<VersionData>();
    return *LastLoadedVersionData;
}
void VersionData::SetLastLoadedVersionDataInstance(std::shared_ptr<VersionData> data) { LastLoadedVersionData = std::move(data); }

// Takes one of three ways: data that has been loaded once is used again, a saved file leads to the
// default table, and otherwise the built-in data is used. If that is missing too, the current
// instance stays.
void VersionData::LoadVersionData() {
    DebugUtils::Log(std::string("In VersionData.LoadVersionData() ") + (m_bHasVersionDataLoadedOnce ? "True" : "False"));
    if (m_bHasVersionDataLoadedOnce) {
        DebugUtils::Log("HasVersionDataLoadedOnce: true; Using that as current");
        return PostVersionLoad();
    }
    StorageManager::Log("LOAD VersionData. Server Request");
    if (SerializedSave::FileExist(VersionDataFileName)) {
        const auto machine = GameProgram::Instance();
        const auto defaults = machine ? machine->m_DefaultVersionData : Ref<DefaultVersionData>();
        // Instance() also makes sure that there is an object for the default table to work with.
        if (defaults) defaults->setVersionData(Instance());
        // From here both pointers share one object.
        LastLoadedVersionData = CurrentVersionData;
    } else if (const auto data = LoadBuiltInVersionData())
        CurrentVersionData = LastLoadedVersionData = data;
    // Asks for the instance again, because the object this method was called on may just have been
    // replaced.
    Instance().PostVersionLoad();
}

void VersionData::LoadVersionDataCallBack(bool isError, int, std::string_view document) {
    StorageManager::Log("LOAD VersionData. CALLBACK");
    // An error changes no data and does not continue the loading.
    if (isError) return StorageManager::Log("LOAD VersionData. CALLBACK: Error");
    const auto before = CurrentVersionData; // keeps this object alive, because it may be the instance that is replaced here
    try {
        // The new object is built before the assignment, so a document that throws leaves the
        // current one in place.
        CurrentVersionData = std::make_shared<VersionData>(JSON(document));
    } catch (const std::exception& error) {
        return DebugUtils::Error(std::string("The version data is refused: ") + error.what());
    }
    CMasterTables::Instance().SetHaveMastersLoadedOnce(true);
    m_bHasVersionDataLoadedOnce = true;
    std::shared_ptr<VersionData> saved;
    // The saved data becomes the last loaded data, with the built-in data as a substitute. If
    // neither exists, the previous value stays.
    SerializedSave::Load(VersionDataFileName, saved);
    if (saved) StorageManager::Log("LOAD VersionData. CALLBACK: Loading from serializeSave");
    if (const auto last = saved ? saved : LoadBuiltInVersionData()) LastLoadedVersionData = last;
    Instance().PostVersionLoad();
}

void VersionData::PostVersionLoad() {
    StorageManager::Log("LOAD VersionData. PostLoad");
    // An outdated game stops here: the program is not told that the version table is loaded, so
    // this step does not start what follows it. The preference records the outcome as 0 or 1.
    if (!Instance().IsLatestGameVersion()) {
        StorageManager::Log("LOAD VersionData. PostLoad: NOT LatestVersion");
        Preferences::Set("GameVersion", 0);
        return ShowUpdateRequiredMessage();
    }
    StorageManager::Log("LOAD VersionData. PostLoad: LatestVersion");
    // The preference is set after this call, so code that runs inside it still sees the old value.
    if (const auto program = GameProgram::Instance()) program->LoadMaster_PostLoad(MasterBase_EMasterType::Version);
    Preferences::Set("GameVersion", 1);
}
void VersionData::ShowUpdateRequiredMessage() const { CMasterTables::Instance().ShowUpdateRequiredMessage(); }
std::string VersionData::GameStoreURL() const { return StoreAddressPrefix + ANDROID_INDIA_BUILD_IDENTIFIER; }
bool VersionData::HasStorePage() const { return !GameStoreURL().starts_with("https://store.invalid/"); }

int VersionData::GetVersionNumberCurrentBundle() const {
    const int version = BundleVersionAt(m_dicAssestBundlesInfo, m_iCurrentAssetBundleIndex);
    // An index behind the end is logged only if there are bundles at all. An empty list gives -1
    // silently.
    if (version == -1 && !m_dicAssestBundlesInfo.empty())
        DebugUtils::Error("m_iCurrentAssetBundleIndex: " + std::to_string(m_iCurrentAssetBundleIndex) +
                          ". dicLen: " + std::to_string(m_dicAssestBundlesInfo.size()));
    return version;
}
// Gives -1 behind the end, without the log entry that the main list writes.
int VersionData::GetEssVersionNumberCurrentBundle() const {
    return BundleVersionAt(m_dicEssAssestBundlesInfo, m_iCurrentEssAssetBundleIndex);
}
int VersionData::GetOtherVersionNumberCurrentBundle() const {
    return BundleVersionAt(m_dicOtherAssetbundlesInfo, m_iCurrentOtherAssetBundleIndex);
}
// Throws behind the end of the list, so check AllAssetBundlesLoaded first.
std::string VersionData::GetFileNameCurrentBundle() const {
    return BundleNameAt(m_dicAssestBundlesInfo, m_iCurrentAssetBundleIndex);
}
std::string VersionData::GetEssFileNameCurrentBundle() const {
    return BundleNameAt(m_dicEssAssestBundlesInfo, m_iCurrentEssAssetBundleIndex);
}
std::string VersionData::GetOtherFileNameCurrentBundle() const {
    return BundleNameAt(m_dicOtherAssetbundlesInfo, m_iCurrentOtherAssetBundleIndex);
}
// UploadManager adds links as bundles are opened. Until there is one at the current index, the
// result is "".
std::string VersionData::GetCDNLinkCurrentBundle() const {
    return BundleLinkAt(m_dicAssetBundleCDNLinks, m_iCurrentAssetBundleIndex);
}
std::string VersionData::GetEssCDNLinkCurrentBundle() const {
    return BundleLinkAt(m_dicEssAssetBundleCDNLinks, m_iCurrentEssAssetBundleIndex);
}
std::string VersionData::GetOtherCDNLinkCurrentBundle() const {
    return BundleLinkAt(m_dicOtherAssetBundleCDNLinks, m_iCurrentOtherAssetBundleIndex);
}
// The index equals the size once the last bundle is done: with three bundles, 2 is still loading
// and 3 is finished. An empty list counts as loaded.
bool VersionData::AllAssetBundlesLoaded() const {
    return m_iCurrentAssetBundleIndex >= static_cast<int>(m_dicAssestBundlesInfo.size());
}
// The same test for the other bundles, which have their own index and so can finish at a different
// time.
bool VersionData::AllOtherAssetBundlesLoaded() const {
    return m_iCurrentOtherAssetBundleIndex >= static_cast<int>(m_dicOtherAssetbundlesInfo.size());
}

DESCRIBE(assetbundledata, Key, Value)
DESCRIBE(VersionData, m_bHasVersionDataLoadedOnce, m_iGameVersion, m_iMasterTableDataVersion, m_iPromotionDataVersion,
         m_iStoreUIDataVersion, m_iEconomyDataVersion, m_iEventsDataVersion, m_iDailyObjectiveVersion, m_iAbusiveDataVersion,
         m_ifeaturedPlayersDataVersion, m_iDailyBonusGridVersion, m_iSalePopupVersion, m_iBattingXMLVersion, m_iShowAdsVersion,
         m_iConfigVersion, m_iWorldTourMatchInfoDataVersion, m_iLeagueDataVersion, m_challengersDataDataVersion,
         m_iMultiplayerRewardVersion, m_ichallangersPlayingTeam, m_GameStoreURL, m_PlayerDataFTUEVersion, m_dicAssestBundlesInfo,
         m_dicEssAssestBundlesInfo, m_dicOtherAssetbundlesInfo, m_dicAssetBundleCDNLinks, m_dicEssAssetBundleCDNLinks,
         m_dicOtherAssetBundleCDNLinks, m_strActiveABTests)
