/*
 * Declares the loader that opens bundles in routines and reports back to AssetBundleManager.
 * Essential and other bundles are opened by link, package bundles by name.
 */
#pragma once
#include "foundation/Singletons.h"

struct AssetBundle;

// Loads content bundles for `AssetBundleManager`, which gets one `LoadAssetBundleLoadedCallBack` for each request.
class UploadManager : public MBSingleton<UploadManager> {
public:
    bool isStadiumDownloaded = false;
    void LoadAssetBundle(std::string link, int version);
    void LoadOtherAssetBundle(std::string link, int version) { Run(OpenAndReportBundle(std::move(link))); }
    void LoadEssAssetBundle(std::string link, int version) { Run(OpenAndReportBundle(std::move(link))); }
    // Takes a name with its platform part, which is removed to open the bundle but kept to compare
    // it.
    void DownloadAssetBundleFromStreamingAsset(std::string name, int version) { Run(LoadBundleFromPackage(std::move(name))); }
    static std::string BundleAddressInsidePackage(const std::string& packageLink);
    void ReInitialize() {}

private:
    // The address is passed by value because the routine goes on after its caller has returned.
    Routine OpenAndReportBundle(std::string address);
    Routine LoadBundleFromPackage(std::string name);
    static void ReportOpenedBundle(const std::shared_ptr<AssetBundle>& bundle, const std::string& link);
};
