#pragma once

// Loads the parts of character models and their equipment, and caches them.
class PlayerAssetLoader {
public:
    // contains null for a path without an asset, so that it is not searched for again
    static std::map<std::string, std::shared_ptr<SceneObject>> cachedAssets;
    static void loadAllAsset(const std::vector<std::string>& assetNames, const std::function<void()>& onAssetLoadCompleted = {});
    static Routine loadAllAssetAsync(std::vector<std::string> assetNames, std::function<void()> onAssetLoadCompleted = {});
    static Routine loadAsset(std::string assetName, std::function<void()> onAssetLoadCompleted);
    static std::shared_ptr<SceneObject> getCachedAssetObject(const std::string& assetName);
};
