// What is loaded before the first screen: settings and date, teams, master tables, asset bundles.
#include "data/CGameSettings_Features.h"
#include "data/CGameSettings_Screens.h"
#include "data/DataManager.h"
#include "flow/CForceUpdatePopup.h"
#include "flow/GameProgram.h"
#include "foundation/CDebugSettings.h"
#include "foundation/CGameTimer.h"
#include "foundation/CUtilities_Text.h"
#include "foundation/DebugUtils.h"
#include "foundation/EUIPageId.h"
#include "foundation/ModeEnums.h"
#include "foundation/VQ_UIManager.h"
#include "loading/AbusiveData.h"
#include "loading/AssetBundleManager.h"
#include "loading/CMasterTables.h"
#include "loading/CSuperStarOfTheDayValue.h"
#include "loading/ConfigData.h"
#include "loading/DefaultTables.h"
#include "loading/EventsData.h"
#include "loading/PromotionData.h"
#include "loading/ShowAdsData.h"
#include "loading/StorageManager.h"
#include "loading/StoreTabData.h"
#include "modes/WorldTourMatchInfoData.h"
#include "multiplayer/CCurrentLeagueInformation.h"
#include "platform/application/Application.h"
#include "platform/core/Describe.h"
#include "platform/storage/Storage.h"
#include "services/NetworkManager.h"
#include "services/PlatformServices.h"
#include "services/RemoteConfigController.h"
#include "store/SalePopup.h"

using enum VQ_UIPage_EUIPageId;
using Tavmo::Framework::PlatformServices::AppVersionNumber;

void GameProgram::OnRemoteConfigFetched() {
    if (!std::exchange(HasRemoteConfig, true)) OnServicesInitComplete();
}
void GameProgram::OnAllServicesInitialized() {
    if (!std::exchange(AreServicesReady, true)) OnServicesInitComplete();
}
void GameProgram::OnServicesInitComplete() {
    if (++m_ServicesInitialized != 2) return;
    const auto& config = *RemoteConfigController::Instance;
    CGameSettings::m_EnableGameAssist = config.GetBoolValue("EnableBattingAssist", true);
    CGameSettings::m_EnableLogs = config.GetBoolValue("EnableLogs", true);
    CGameSettings::m_EnableLogError = config.GetBoolValue("EnableLogError", true);
    Log::IsEnabled = m_BuildType != CGameSettings::eBuildType::Production;
    FetchTodayDate([this] { GetTimeFromServer(); });
    m_OnUserProfileInit();
}

struct WorldCupEndDateDocument {
    std::string worldCupEndDate;
};
std::string GameProgram::UpdateCampaignTimer() const {
    return m_PromoValue ? CGameTimer::Instance()->GetTimeLeftForPromo(endTime) : "";
}

DESCRIBE(WorldCupEndDateDocument, worldCupEndDate)

void GameProgram::GetTimeFromServer() {
    const std::string text = PlatformServices::TitleDataText("WorldCup_2023_All_MatchDetailsAndSetting");
    WorldCupEndDateDocument dates;
    if (text.empty() || !ReadJson(text, dates)) return;
    const auto end = DateTime::Parse(dates.worldCupEndDate, "dd-MM-yyyy");
    if (!end) return;
    m_WCCurrentDate = GetTodayDateInIST();
    if (!CDebugSettings::IsOn(&CDebugSettings::canBypassDateCheck)) // adds the time since this date was fetched
        m_WCCurrentDate.Seconds += GetCurrentServerTime().Seconds - m_TodayDate.Seconds;
    m_WCEndDate = *end;
    timeRemaining = m_WCEndDate.Seconds - m_WCCurrentDate.Seconds;
    endsystemTime = {DateTime::Utc().Seconds + timeRemaining};
    WC2023TournamentIsOver = m_WCEndDate <= m_WCCurrentDate;
    DebugUtils::Log(WC2023TournamentIsOver ? "WC 2023 Tournamment is over" : "WC 2023 Tournamment is going on");
}

namespace {
std::string ReplaceAll(std::string text, std::string_view what, std::string_view with) {
    for (size_t at = 0; (at = text.find(what, at)) != std::string::npos; at += with.size()) text.replace(at, what.size(), with);
    return text;
}
void ShowForcedUpdatePopup(const std::string& text) {
    VQ_UIManager::Instance()->ShowPage(FORCE_UPDATE_POPUP);
    if (const auto page = VQ_UIManager::Instance()->GetPage<CForceUpdatePopup>(FORCE_UPDATE_POPUP)) page->SetData(text);
}
} // namespace

void GameProgram::CheckForVersionUpdatePF() {
    const auto titleData = PlatformServices::TitleData();
    if (titleData && titleData->MinAppVersion() > titleData->AppVersion())
        ShowForcedUpdatePopup(
            ReplaceAll(titleData->GetData("force_update_text", "A newer version is needed to play on."), "<br>", "\n"));
    PlatformServices::Instance()->UnRegisterTitleDataInitialisedCallback(this, &GameProgram::CheckForVersionUpdatePF);
}
void GameProgram::CheckIsLatestGameVersionAddr(const AppConfigData& config) {
    if (AppVersionNumber::From(config.app_min_version) <= AppVersionNumber::From(Application::Version())) return;
    ShowForcedUpdatePopup("<b>" + Application::ProductName() + "</b> " +
                          ReplaceAll(config.force_update_text, "{app_min_version}", config.app_min_version));
}

void GameProgram::ZenTraboInitialize() {
    LastLoggedInUser = CUtilities::ToLower(Preferences::Get("loginId", "def"));
    DataManager::Instance()->LoadSoundManager();
}

void GameProgram::OnPlayerDataLoadedCallBack() {
    SetAllPlayerAndTeamData();
    CMasterTables::Instance().Initialize();
    AssetBundleManager::Instance().Initialize();
    ScoreManager::Instance().Initialize();
    UserManager::Instance().Initialize();
    StorageManager::Instance().Initialize();
    NetworkManager::Instance(); // creates the instance, which waits for the user's data and then continues the start-up
    CGameTimer::Instance();
    const auto version = std::make_shared<VersionData>();
    if (m_DefaultVersionData) m_DefaultVersionData->setVersionData(*version);
    VersionData::SetInstance(version);
    VersionData::SetLastLoadedVersionDataInstance(version);
    version->PostVersionLoad(); // continues the start-up, unless this version of the game is outdated
}

namespace {
// Creates a table, fills it from its component in the scene if there is one, and makes it the shared instance.
template <class Table, class Default> void CreateSharedTable(const Ref<Default>& component, void (Default::*fill)(Table&) const) {
    auto table = std::make_shared<Table>();
    if (component) ((*component).*fill)(*table);
    Table::SetInstance(std::move(table));
}
} // namespace

void GameProgram::LoadMaster_PostLoad(MasterBase_EMasterType a_type) {
    using enum MasterBase_EMasterType;
    switch (a_type) {
    case Version:
        CreateSharedTable(m_DefaultWorldTourMatchInfoData, &DefaultWorldTourMatchInfoData::setWorldTourInfoData);
        CreateSharedTable(m_DefaultAbusiveData, &DefaultAbusiveData::setAbusiveData);
        CreateSharedTable(m_DefaultPromotionData, &DefaultPromotionData::setPromotionData);
        CreateSharedTable(m_DefaultStoreTabData, &DefaultStoreTabData::setStoreTabData);
        return PostFilesDownloaded();
    case MasterTable: return PostFilesDownloaded();
    case Economy:
        CreateSharedTable(m_DefaultEventBase, &DefaultEventBase::setEventData);
        CreateSharedTable(m_DefaultConfigData, &DefaultConfigData::setStoreTabData);
        CreateSharedTable(m_DefaultSuperStarOfTheDayValue, &DefaultSuperStarOfTheDayValue::setStoreTabData);
        CreateSharedTable(FindFirstInScenes<DefaultSalePopup>(), &DefaultSalePopup::setStoreTabData);
        CreateSharedTable(m_DefaultShowAdsData, &DefaultShowAdsData::setStoreTabData);
        CreateSharedTable(FindFirstInScenes<DefaultCurrentLeagueInformation>(),
                          &DefaultCurrentLeagueInformation::setStoreTabData);
        [[fallthrough]];
    case LeagueDetails: return postLoading();
    case Abusive: return PromotionData::Instance().LoadData();
    case PromotionMaster: return StoreTabData::Instance().LoadData();
    case StoreTabData: return MasterTableData::Instance().LoadData();
    case EventsData: return ConfigData::Instance().LoadData();
    case Config: return CSuperStarOfTheDayValue::Instance().LoadData();
    case featuredPlayersData: return ShowAdsData::Instance().LoadData();
    case SalesPopUp: return ShowAdsData::Instance().LoadData();
    case ShowAds: return CCurrentLeagueInformation::Instance().LoadData();
    case ABTest: return EconomyValues::Instance().LoadData();
    case BattingAIXMLData:
    case BowlingAIXMLData: return WorldTourMatchInfoData::Instance().LoadData();
    case WorldTourMatchInfoData:
    case challengersList: return;
    default: DebugUtils::Warning("Somthing went really wrong at " + NameOf(a_type));
    }
}

void GameProgram::PostFilesDownloaded() {
    AssetBundleManager::Instance().DowloadingEssentialAssetBundles = true;
    AssetBundleManager::Instance().LoadEssAssetBundle();
}
void GameProgram::AllEssAssetBundleDownloaded() {
    auto& bundles = AssetBundleManager::Instance();
    if (CDebugSettings::IsOn(&CDebugSettings::RunningForPCBuild)) return postLoading();
    bundles.DownloadingOtherAssetbundles = true;
    bundles.LoadOtherAssetBundle();
}
void GameProgram::AllOtherAssetBundleDownloaded() {
    DebugUtils::Log("All Other Asset Bundles Downloaded");
    auto& bundles = AssetBundleManager::Instance();
    bundles.DownloadingOtherAssetbundles = bundles.DowloadingEssentialAssetBundles = false;
    CheckForLocalLogin();
}
void GameProgram::CheckForLocalLogin() {
    MasterBase::m_bforceLoadLocal = true;
    CreateSharedTable(m_DefaultEconomyValues, &DefaultEconomyValues::setEconomyValuesData);
    LoadMaster_PostLoad(MasterBase_EMasterType::Economy);
}
void GameProgram::postLoading() {
    AssetBundleManager::Instance().DowloadingEssentialAssetBundles = false;
    AssetBundleManager::Instance().LoadAssetBundle();
}
void GameProgram::AllAssetBundleDownloaded() {
    if (VersionData::SharedInstance()) SerializedSave::Save(VersionData::VersionDataFileName, VersionData::Instance());
    EventManager::Instance().TriggerEvent(EventManager::eGameEvents::ALL_USER_DATA_RETRIVED);
}

void GameProgram::AfterAddressablesLoaded() {
    CGameSettings::m_IsAddressableAssetsLoaded = true;
    const auto facade = PlatformServices::Instance();
    if (!facade->CanSignInAutomatically()) ShowLoginBtns();
}

Routine GameProgram::AllDataRetrive() {
    PostUserDataLoadedCallback("", false); // reads what the last run of the program saved
    if (const std::string profile = StorageManager::Instance().ReadFromGameSpecificData(); !profile.empty()) try {
            CCurrentLeagueInformation::setMultiplayerLeagueMatchCount(JSON(profile));
            CCurrentLeagueInformation::setMultiplayerRewadDetails(JSON(profile));
        } catch (const std::exception& error) {
            DebugUtils::Error(std::string("The league's records cannot be read: ") + error.what());
        }
    if (!std::exchange(m_CheckFtueOnce, true)) TakeGameToCurrentGameMode();
    co_return;
}
