/*
 * Loads the asset bundles one at a time and hands out their stadiums, characters, icons, banners
 * and reward values. RequestNextBundle asks UploadManager for the current bundle of a list;
 * LoadAssetBundleLoadedCallBack stores it, moves the list's index in VersionData on and requests
 * the next, until the list is over and GameProgram is told. The callback learns the list only from
 * the two download flags, so they must fit the list in progress. The rest loads the stadium's
 * scene and builds the paths of packaged files.
 */
#include "loading/AssetBundleManager.h"
#include "data/CGameSettings_Features.h"
#include "data/CGameSettings_Match.h"
#include "flow/GameProgram.h"
#include "foundation/DebugUtils.h"
#include "liveops/CRewardValues.h"
#include "loading/UploadManager.h"
#include "loading/VersionData.h"
#include "platform/assets/Assets.h"
#include "platform/core/Describe.h"
#include "platform/core/Scenes.h"
#include "platform/rendering/Rendering.h"
#include "presentation/CBannerObject.h"
#include <filesystem>

namespace fs = std::filesystem;

// Only the part after the last '/' counts: "a/b/Stadium01" opens "Stadium01", and an address
// without '/' is used whole. Returns null if the catalogue has no such folder; the error code
// keeps a failed look-up from throwing.
std::shared_ptr<AssetBundle> AssetBundle::Open(std::string_view address) {
    const std::string name(address.substr(address.rfind('/') + 1));
    std::error_code ignored;
    if (name.empty() || name == ".." || !fs::is_directory(fs::path(::Assets::AssetFolder()) / "catalogue" / name, ignored))
        return nullptr;
    return std::make_shared<AssetBundle>(AssetBundle{name});
}
// Names come without their extension, sorted and once each: "x.png" and "x.xml" together give one
// "x". A folder that cannot be opened gives an empty list.
std::vector<std::string> AssetBundle::Assets() const {
    std::set<std::string> names;
    std::error_code ignored;
    for (const auto& entry : fs::directory_iterator(fs::path(::Assets::AssetFolder()) / "catalogue" / Name, ignored))
        names.insert(entry.path().stem().string());
    return {names.begin(), names.end()};
}

// The essential flag is tested first: while it is false the list is Main, whatever the other flag
// says. Other needs both flags.
AssetBundleManager::BundleListKind AssetBundleManager::BundleListBeingDownloaded() const {
    return !DowloadingEssentialAssetBundles ? BundleListKind::Main
           : DownloadingOtherAssetbundles   ? BundleListKind::Other
                                            : BundleListKind::Essential;
}

void AssetBundleManager::LoadAssetBundle() { RequestNextBundle(BundleListKind::Main); }
void AssetBundleManager::LoadEssAssetBundle() { RequestNextBundle(BundleListKind::Essential); }
void AssetBundleManager::LoadOtherAssetBundle() { RequestNextBundle(BundleListKind::Other); }
void AssetBundleManager::RequestNextBundle(BundleListKind list) {
    const auto machine = GameProgram::Instance();
    const VersionData& version = VersionData::Instance();
    const bool isOver = list == BundleListKind::Main    ? version.AllAssetBundlesLoaded()
                        : list == BundleListKind::Other ? version.AllOtherAssetBundlesLoaded()
                                                        : version.AllEssAssetBundlesLoaded();
    // Tested before the name and link are read, because the index of a finished list no longer
    // points to a bundle. This is also how an empty list ends at once.
    if (isOver) {
        if (!machine) return;
        if (list == BundleListKind::Main) return machine->AllAssetBundleDownloaded();
        return list == BundleListKind::Other ? machine->AllOtherAssetBundleDownloaded() : machine->AllEssAssetBundleDownloaded();
    }
    // The links come from the version data loaded last, but the names and numbers from the current
    // instance. Essential and Other share the same getters.
    const VersionData& last = VersionData::LastLoadedVersionDataInstance();
    const std::string link = list == BundleListKind::Main ? last.GetCDNLinkCurrentBundle() : last.GetOtherCDNLinkCurrentBundle();
    const std::string name =
        list == BundleListKind::Main ? version.GetFileNameCurrentBundle() : version.GetOtherFileNameCurrentBundle();
    const int number =
        list == BundleListKind::Main ? version.GetVersionNumberCurrentBundle() : version.GetOtherVersionNumberCurrentBundle();
    m_RequestedBundle = name;
    // A packaged bundle is requested by its name, a downloaded one by its link; both pass the
    // version number.
    const bool isPackaged = link.empty() || link == "FromStreamingAssets";
    DebugUtils::Log("The bundle " + name + " comes " + (isPackaged ? "with the game" : "from " + link));
    if (isPackaged)
        UploadManager::Instance()->DownloadAssetBundleFromStreamingAsset(name, number);
    else if (list == BundleListKind::Main)
        UploadManager::Instance()->LoadAssetBundle(link, number);
    else
        UploadManager::Instance()->LoadOtherAssetBundle(link, number);
}

// A null bundle is not stored, but the index still moves on, so one missing bundle does not stop
// the list. Essential bundles are not stored either.
void AssetBundleManager::LoadAssetBundleLoadedCallBack(const Bundle& bundle) {
    DebugUtils::Log("LoadAssetBundleLoadedCallBack ");
    m_RequestedBundle.clear();
    const BundleListKind list = BundleListBeingDownloaded();
    const VersionData& version = VersionData::Instance();
    if (bundle && list != BundleListKind::Essential)
        StoreLoadedBundle(CGameSettings::RemovePlatform(list == BundleListKind::Main ? version.GetFileNameCurrentBundle()
                                                                                     : version.GetOtherFileNameCurrentBundle()),
                          bundle);
    // Must follow the storing, which reads the bundle's name through the old index, and precede
    // the next request, which would otherwise ask for the same bundle again.
    ++(list == BundleListKind::Main    ? VersionData::m_iCurrentAssetBundleIndex
       : list == BundleListKind::Other ? VersionData::m_iCurrentOtherAssetBundleIndex
                                       : VersionData::m_iCurrentEssAssetBundleIndex);
    RequestNextBundle(list);
}
// Stadiums, characters and images keep their bundle, and their assets are taken later on demand.
// From banners and reward values the assets are taken at once, and the bundle is not kept here.
void AssetBundleManager::StoreLoadedBundle(const std::string& name, const Bundle& bundle) {
    const std::map<std::string, Bundle AssetBundleManager::*> held{
        {"ImageAssets", &AssetBundleManager::m_abImageAssets}, {"Stadium00", &AssetBundleManager::m_abStadium00},
        {"Stadium01", &AssetBundleManager::m_abStadium01},     {"Stadium02", &AssetBundleManager::m_abStadium02},
        {"Stadium03", &AssetBundleManager::m_abStadium03},     {"Stadium04", &AssetBundleManager::m_abStadium04},
        {"Characters", &AssetBundleManager::m_abCharacters},   {"Characters_IOS", &AssetBundleManager::m_abCharacters}};
    if (const auto place = held.find(name); place != held.end()) {
        this->*place->second = bundle;
        DebugUtils::Log(name + " Loaded");
    } else if (name == "banner" || name == "banner2")
        for (const std::string& asset : bundle->Assets()) m_BannerTexture.push_back(bundle->Take<Texture>(asset));
    else if (name == "GalleryBanner" || name == "GroundBanner" || name == "PerimeterBanner")
        for (const std::string& asset : bundle->Assets()) {
            // skips the banners' textures: only a set of banners has an .xml file
            if (!Assets::FindFile("catalogue/" + bundle->Name + "/" + asset, ".xml")) continue;
            const auto set = bundle->Take<SceneObject>(asset);
            if (const auto banners = set ? set->Get<CBanners>() : nullptr) setBannerObject(banners->m_ListOfBanners);
        }
    else if (name == "RewardValues")
        for (const std::string& asset : bundle->Assets()) {
            const auto rewards = bundle->Take<CRewardValues>(asset);
            // The machine gets its own copy, so later changes to it do not reach the object that
            // came from the bundle.
            if (const auto machine = GameProgram::Instance(); rewards && machine)
                machine->m_RewardValues = std::make_shared<CRewardValues>(*rewards);
        }
    // Other bundles, such as "TeamData", are ignored: the game reads nothing from them.
}

// Uses the icons loaded by PopulateImageAssets if there are any, and otherwise takes the single
// icon from the bundle. An unknown id gives null both ways. Without the image bundle even loaded
// icons are not returned.
std::shared_ptr<const Texture> AssetBundleManager::GetPlayerIcon(const std::string& id) const {
    if (!m_abImageAssets) {
        DebugUtils::Warning("m_abImageAssets is null");
        return nullptr;
    }
    if (m_bPlayerImagesLoaded && !m_texPlayerIcons.empty()) {
        const auto found = m_texPlayerIcons.find(id);
        return found == m_texPlayerIcons.end() ? nullptr : found->second;
    }
    const auto names = m_abImageAssets->Assets();
    return std::ranges::find(names, id) == names.end() ? nullptr : m_abImageAssets->Take<Texture>(id);
}
// Fills the icons only once; to load them again, ReleaseImageAssets has to empty the map first.
void AssetBundleManager::PopulateImageAssets() {
    if (!m_abImageAssets || !m_texPlayerIcons.empty()) return;
    for (const std::string& asset : m_abImageAssets->Assets()) m_texPlayerIcons[asset] = m_abImageAssets->Take<Texture>(asset);
    m_bPlayerImagesLoaded = true;
}
// Drops only this manager's references. The bundle stays, so GetPlayerIcon still works, and a
// texture that is in use elsewhere lives on.
void AssetBundleManager::ReleaseImageAssets() {
    m_texPlayerIcons.clear();
    m_bPlayerImagesLoaded = false;
}
// If several banners share a texture name, the one added first is returned.
std::shared_ptr<const Texture> AssetBundleManager::GetBannerAsset(const CBannerObject& banner) const {
    for (const auto& held : m_lstOfBanners)
        if (held->m_strTextureName == banner.m_strTextureName) return held->m_Texture;
    return nullptr;
}
// Adds to the banners already held, since several bundles deliver sets; only TryingToDeleteData
// empties the list. The pointers in the list must not be null.
void AssetBundleManager::setBannerObject(const std::vector<std::shared_ptr<CBannerObject>>& banners) {
    for (const auto& banner : banners)
        // the adverts scroll sideways, so the first one must follow the last
        if (banner->m_Texture) banner->m_Texture->Repeats = true;
    m_lstOfBanners.insert(m_lstOfBanners.end(), banners.begin(), banners.end());
}
std::shared_ptr<SceneObject> AssetBundleManager::GetCharacter(const std::string& name) const {
    return m_abCharacters ? m_abCharacters->Take<SceneObject>(name) : nullptr;
}
// Empties the loaded textures and banners but keeps the bundles. m_bPlayerImagesLoaded can stay
// true, because GetPlayerIcon also tests whether the map is empty.
void AssetBundleManager::TryingToDeleteData() {
    m_texPlayerIcons.clear();
    m_BannerTexture.clear();
    m_lstOfBanners.clear();
}

Task<> AssetBundleManager::LoadCurrentScene() {
    // -1 means that there is no current stadium, and nothing is loaded. Other numbers outside 1 to
    // 3 only cause a warning. The number is remembered for UnloadLoadedStadium; the scene itself
    // is chosen by m_SelectedStadiumScene.
    const int stadium = CGameSettings::CurrentStadiumID;
    if (stadium == -1) {
        DebugUtils::Warning("Trying to Unload Stadium; Dont have a current loaded stadioum index");
        return {};
    }
    if (stadium < 1 || stadium > 3) DebugUtils::Warning("incorrect index of last loaded stadium for mobile");
    m_iLastLoadedStadium = stadium;
    DebugUtils::Log("Gonna start statium Loadall complete + and now starting additive async");
    return LoadStadiumScene();
}
Task<> AssetBundleManager::LoadTossScene() { return Scenes::Load(NameOf(CGameSettings::m_SelectedStadiumScene), true); }
Task<> AssetBundleManager::LoadStadiumScene() {
    if (const auto machine = CGameFSM::S_FSM; machine && machine->MainCamera()) machine->MainCamera()->SetEnabled(true);
    return LoadTossScene();
}
// The stadium numbers are one higher than those in the bundle names: 1 releases m_abStadium00 and
// 3 releases m_abStadium02. Only the bundle's reference is dropped here, not the scene, and a
// second call changes nothing.
void AssetBundleManager::UnloadLoadedStadium() {
    if (m_iLastLoadedStadium < 1 || m_iLastLoadedStadium > 3)
        return DebugUtils::Warning("Trying to Unload Stadium; Dont have a current loaded stadioum index for mobile");
    (m_iLastLoadedStadium == 1 ? m_abStadium00 : m_iLastLoadedStadium == 2 ? m_abStadium01 : m_abStadium02) = nullptr;
}

// Drops one leading '/' of the path, so that "file:/" and "/data/x" give "file:/data/x" and not a
// double slash.
std::string CStreamingAssetsPath::AddSchemeAndPath(std::string_view scheme, std::string_view path) {
    return std::string(scheme) + std::string(path.starts_with('/') ? path.substr(1) : path);
}
// Only "ImageAssets_Android" is renamed: its file is "NewImageAssets_Android". Other names are
// used as they are.
std::string CStreamingAssetsPath::GetStreamingAssetPath(std::string_view name) {
    return AddSchemeAndPath("", Assets::AssetFolder() + "/Android/" + (name == "ImageAssets_Android" ? "New" : "") +
                                    std::string(name));
}
// Looks in the Prefabs folder, and unlike the function above it adds a scheme and renames nothing.
std::string CAssetStreamingAssetsPath::GetStreamingAssetPath(std::string_view name) {
    const std::string path =
        CStreamingAssetsPath::AddSchemeAndPath("file:/", Assets::AssetFolder() + "/Android/Prefabs/" + std::string(name));
    DebugUtils::Log("Getting file from : " + path);
    return path;
}
