#pragma once
#include "foundation/Singletons.h"
#include "platform/assets/Assets.h"

struct CBannerObject;
struct Texture;

// A content bundle: a folder of the catalogue whose files belong together.
struct AssetBundle {
    std::string Name;
    // the last part of the address is the folder's name; null if there is no such folder
    static std::shared_ptr<AssetBundle> Open(std::string_view address);
    std::vector<std::string> Assets() const; // file names without extension
    template <class T> std::shared_ptr<T> Take(const std::string& asset) const {
        return Load<T>("catalogue/" + Name + "/" + asset);
    }
};

// Requests the content bundles of the lists in `VersionData` one after the other and holds the loaded ones. Also loads the scene
// of the chosen stadium.
class AssetBundleManager : public Singleton<AssetBundleManager>, public ISingleton {
public:
    using Bundle = std::shared_ptr<AssetBundle>;
    std::vector<std::shared_ptr<const Texture>> m_BannerTexture;
    std::vector<std::shared_ptr<CBannerObject>> m_lstOfBanners;
    Bundle m_abCharacters, m_abStadium00, m_abStadium01, m_abStadium02, m_abStadium03, m_abStadium04;
    int m_iLastLoadedStadium = -1;
    // These flags tell which list is being loaded: both are false for the main bundles, only
    // `DowloadingEssentialAssetBundles` is true for the essential ones, and both are true for the others.
    bool DownloadingOtherAssetbundles = false, DowloadingEssentialAssetBundles = false;
    int stadium00version = 0, stadium01version = 0, stadium02version = 0;

    std::string m_RequestedBundle; // empty once the bundle has been loaded or has failed

    void LoadAssetBundle();
    void LoadEssAssetBundle();
    void LoadOtherAssetBundle();
    // `bundle` is null if it could not be loaded; the next one is requested in any case
    void LoadAssetBundleLoadedCallBack(const Bundle& bundle);

    std::shared_ptr<const Texture> GetPlayerIcon(const std::string& id) const;
    void PopulateImageAssets();
    void ReleaseImageAssets();
    std::shared_ptr<const Texture> GetBannerAsset(const CBannerObject& banner) const;
    void setBannerObject(const std::vector<std::shared_ptr<CBannerObject>>& banners);
    std::shared_ptr<SceneObject> GetCharacter(const std::string& name) const;
    void UnloadAllCharacters() { m_abCharacters = nullptr; }
    void TryingToDeleteData();

    Task<> LoadCurrentScene(); // loads the chosen stadium's scene in addition to the open ones
    Task<> LoadTossScene();
    Task<> LoadStadiumScene();
    void UnloadLoadedStadium();

    void OnInstanceCreated() override {}

private:
    friend class Singleton<AssetBundleManager>;
    AssetBundleManager() = default;
    enum class BundleListKind { Main, Essential, Other };
    BundleListKind BundleListBeingDownloaded() const;
    void RequestNextBundle(BundleListKind list);
    void StoreLoadedBundle(const std::string& name, const Bundle& bundle);
    Bundle m_abImageAssets;
    std::map<std::string, std::shared_ptr<const Texture>> m_texPlayerIcons;
    bool m_bPlayerImagesLoaded = false;
};

// Builds the path of a bundle inside the application's package.
struct CStreamingAssetsPath {
    static std::string GetStreamingAssetPath(std::string_view name);
    static std::string AddSchemeAndPath(std::string_view scheme, std::string_view path);
};
struct CAssetStreamingAssetsPath {
    static std::string GetStreamingAssetPath(std::string_view name);
};
