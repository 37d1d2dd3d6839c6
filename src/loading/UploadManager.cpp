/*
 * Opens content bundles one frame after the request and reports each result to AssetBundleManager.
 * Which list of links gets the address depends on the two download flags there. Bundles from the
 * package are reported only while they are still the requested one.
 */
#include "loading/UploadManager.h"
#include "data/CGameSettings_Features.h"
#include "flow/GameProgram.h"
#include "foundation/DebugUtils.h"
#include "loading/AssetBundleManager.h"
#include "loading/VersionData.h"
#include "platform/core/Describe.h"
#include "platform/storage/Storage.h"
#include "services/NetworkManager.h"

std::string UploadManager::BundleAddressInsidePackage(const std::string& packageLink) {
    std::string address = "jar:" + packageLink;
    const std::string name = address.substr(address.rfind('/') + 1);
    // An empty name would also keep the loop below running forever, because an empty text is found
    // at every position.
    if (name.empty()) throw std::invalid_argument("the link names no bundle: " + packageLink);
    // Removes every occurrence, not just the last: "x/pack/b1" gives "jar:x/pack/!/assets/b1", and
    // a folder called b1 would vanish as well.
    for (size_t at; (at = address.find(name)) != std::string::npos;) address.erase(at, name.size());
    return address + "!/assets/" + name;
}
void UploadManager::LoadAssetBundle(std::string link, int) {
    DebugUtils::Log("filename: " + link);
    Run(OpenAndReportBundle(BundleAddressInsidePackage(link)));
}
void UploadManager::ReportOpenedBundle(const std::shared_ptr<AssetBundle>& bundle, const std::string& link) {
    AssetBundleManager& walk = AssetBundleManager::Instance();
    VersionData& version = VersionData::Instance();
    if (!bundle)
        DebugUtils::Error("The bundle " + walk.m_RequestedBundle + " is missing: " + link);
    else if (!walk.DowloadingEssentialAssetBundles)
        version.AddCDNLinkCurrentBundle(link);
    else if (walk.DownloadingOtherAssetbundles)
        version.AddOtherCDNLinkCurrentBundle(link);
    else
        version.AddEssCDNLinkCurrentBundle(link);
    // Also called with a null bundle, so that the manager gets an answer to a failed request.
    walk.LoadAssetBundleLoadedCallBack(bundle);
}
Routine UploadManager::OpenAndReportBundle(std::string address) {
    // Lets the requesting call return before the result is reported.
    co_await NextFrame();
    const auto bundle = AssetBundle::Open(address);
    // Cleared before the report, because the callback may start the next request.
    NetworkManager::Instance().m_eNetwokCallToken = NetworkCall::None;
    ReportOpenedBundle(bundle, address);
}
Routine UploadManager::LoadBundleFromPackage(std::string name) {
    isStadiumDownloaded = false;
    co_await NextFrame();
    const auto bundle = AssetBundle::Open(CGameSettings::RemovePlatform(name));
    // These two stadiums are stored directly in the manager, whether or not they are still the
    // requested bundle.
    if (GameProgram::skipStadiumdownload && name == CGameSettings::AppendPlatform("Stadium01"))
        AssetBundleManager::Instance().m_abStadium01 = bundle;
    else if (GameProgram::skipStadiumdownload && name == CGameSettings::AppendPlatform("Stadium02")) {
        AssetBundleManager::Instance().m_abStadium02 = bundle;
        // Only the second stadium marks the pair as finished, so the first is expected to be
        // requested before it.
        isStadiumDownloaded = true;
        Preferences::Set("stadium0102", 1);
    }
    // Another bundle may have been requested meanwhile. Then nobody waits for this one.
    if (AssetBundleManager::Instance().m_RequestedBundle == name) ReportOpenedBundle(bundle, "FromStreamingAssets");
}

DESCRIBE(UploadManager)
