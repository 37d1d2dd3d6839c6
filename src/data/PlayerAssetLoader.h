#pragma once

// Keeps the parts of people and their gear that were loaded once.
class PlayerAssetLoader {
public:
    static std::map<std::string, std::shared_ptr<SceneObject>> cachedAssets; // a path without an asset keeps an empty place
    static void loadAllAsset(const std::vector<std::string>& assetNames, const std::function<void()>& onAssetLoadCompleted = {});
    static Routine loadAllAssetAsync(std::vector<std::string> assetNames, std::function<void()> onAssetLoadCompleted = {});
    static Routine loadAsset(std::string assetName, std::function<void()> onAssetLoadCompleted);
    static std::shared_ptr<SceneObject> getCachedAssetObject(const std::string& assetName);
};
