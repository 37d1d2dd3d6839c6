#include "data/PlayerAssetLoader.h"
#include "platform/assets/Assets.h"

std::map<std::string, std::shared_ptr<SceneObject>> PlayerAssetLoader::cachedAssets;

void PlayerAssetLoader::loadAllAsset(const std::vector<std::string>& assetNames,
                                     const std::function<void()>& onAssetLoadCompleted) {
    for (const std::string& name : assetNames)
        if (!cachedAssets.contains(name)) cachedAssets.emplace(name, Load<SceneObject>(name));
    if (onAssetLoadCompleted) onAssetLoadCompleted();
}
Routine PlayerAssetLoader::loadAllAssetAsync(std::vector<std::string> assetNames, std::function<void()> onAssetLoadCompleted) {
    for (const std::string& name : assetNames)
        if (!cachedAssets.contains(name)) {
            auto asset = co_await LoadLater<SceneObject>(name);
            cachedAssets.emplace(name, std::move(asset)); // keeps the asset if another call has loaded it meanwhile
        }
    if (onAssetLoadCompleted) onAssetLoadCompleted();
}
Routine PlayerAssetLoader::loadAsset(std::string assetName, std::function<void()> onAssetLoadCompleted) {
    return loadAllAssetAsync({std::move(assetName)}, std::move(onAssetLoadCompleted));
}
std::shared_ptr<SceneObject> PlayerAssetLoader::getCachedAssetObject(const std::string& assetName) {
    const auto asset = cachedAssets.find(assetName);
    return asset == cachedAssets.end() ? nullptr : asset->second;
}
