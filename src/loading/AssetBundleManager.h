#pragma once
#include "foundation/Singletons.h"
#include "platform/assets/Assets.h"

struct CBannerObject;
struct Texture;

// A folder of the catalogue whose files belong together.
struct AssetBundle {
    std::string Name;
    static std::shared_ptr<AssetBundle> Open(std::string_view address); // null where there is none; the last part names it
    std::vector<std::string> Assets() const;                            // names without ending
    template <class T> std::shared_ptr<T> Take(const std::string& asset) const {
        return Load<T>("catalogue/" + Name + "/" + asset);
    }
};

// Walks the lists of content bundles and keeps what they hold. It also loads the scene of the chosen stadium.
class AssetBundleManager : public Singleton<AssetBundleManager>, public ISingleton {
public:
    using Bundle = std::shared_ptr<AssetBundle>;
    std::vector<std::shared_ptr<const Texture>> m_BannerTexture;
    std::vector<std::shared_ptr<CBannerObject>> m_lstOfBanners;
    Bundle m_abCharacters, m_abStadium00, m_abStadium01, m_abStadium02, m_abStadium03, m_abStadium04;
    int m_iLastLoadedStadium = -1;
    bool DownloadingOtherAssetbundles = false, DowloadingEssentialAssetBundles = false; // which list is being walked
    int stadium00version = 0, stadium01version = 0, stadium02version = 0;

    std::string m_Awaited; // the bundle that the walk asked for last

    void LoadAssetBundle();
    void LoadEssAssetBundle();
    void LoadOtherAssetBundle();
    void LoadAssetBundleLoadedCallBack(const Bundle& bundle); // null for one that could not be loaded: the walk goes on

    std::shared_ptr<const Texture> GetPlayerIcon(const std::string& id) const;
    void PopulateImageAssets();
    void ReleaseImageAssets();
    std::shared_ptr<const Texture> GetBannerAsset(const CBannerObject& banner) const;
    void setBannerObject(const std::vector<std::shared_ptr<CBannerObject>>& banners);
    std::shared_ptr<SceneObject> GetCharacter(const std::string& name) const;
    void UnloadAllCharacters() { m_abCharacters = nullptr; }
    void TryingToDeleteData();

    Task<> LoadCurrentScene(); // of the chosen stadium, beside the others
    Task<> LoadTossScene();
    Task<> LoadStadiumScene();
    void UnloadLoadedStadium();

    void OnInstanceCreated() override {}

private:
    friend class Singleton<AssetBundleManager>;
    AssetBundleManager() = default;
    enum class List { Main, Essential, Other };
    List Current() const;
    void Step(List list);
    void Keep(const std::string& name, const Bundle& bundle);
    Bundle m_abImageAssets;
    std::map<std::string, std::shared_ptr<const Texture>> m_texPlayerIcons;
    bool m_bPlayerImagesLoaded = false;
};

// Where bundles lie in the application's package.
struct CStreamingAssetsPath {
    static std::string GetStreamingAssetPath(std::string_view name);
    static std::string AddSchemeAndPath(std::string_view scheme, std::string_view path);
};
struct CAssetStreamingAssetsPath {
    static std::string GetStreamingAssetPath(std::string_view name);
};
