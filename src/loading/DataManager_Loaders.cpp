// Loads assets while a page shows a progress bar. The bar follows a timer, because assets in the package load within a frame and
// have no progress to show.
#include "data/DataManager.h"
#include "flow/CLoadingBarPage.h"
#include "foundation/VQ_UIManager.h"
#include "platform/assets/Assets.h"
#include "platform/core/Tween.h"

// Moves the bar over a fixed real time. The progress is also kept in `m_SoundmanagerProgressVal`,
// even when there is no page, so that `LoadStartUpData` can continue from it.
Routine DataManager::AnimateLoadingBar(Ref<CLoadingBarPage> page, float from, float to, float seconds) {
    m_SoundmanagerProgressVal = from;
    TweenValue(&Object(), from, to, seconds, [this, page](float progress) {
        m_SoundmanagerProgressVal = progress;
        if (page) page->SetLoadingBarProgress(progress);
    });
    co_await RealSeconds(seconds);
    // Setting the end value again makes the result independent of whether the tween took its last
    // step before the wait ended.
    m_SoundmanagerProgressVal = to;
    if (page) page->SetLoadingBarProgress(to);
}

void DataManager::LoadSelectedAddressables(std::vector<AssetRequest> keys, VQ_UIPage_EUIPageId loadingPageKey, float from,
                                           float to, std::string loadingFailedString, bool showFakeLoadingIfAlreadyDownloaded,
                                           std::function<void(bool)> done) {
    Run(LoadAssets(std::move(keys), loadingPageKey, from, to, std::move(loadingFailedString), showFakeLoadingIfAlreadyDownloaded,
                   std::move(done)));
}
// Loads the requests one after another and gives each an equal share of the bar. A failure is
// noted and the loop goes on, so `done` is called once, after the last request, with false if at
// least one failed.
Routine DataManager::LoadAssets(std::vector<AssetRequest> keys, VQ_UIPage_EUIPageId loadingPageKey, float from, float to,
                                std::string failure, bool showsFakeLoading, std::function<void(bool)> done) {
    const auto page =
        VQ_UIManager::Instance() ? VQ_UIManager::Instance()->GetPage<CLoadingBarPage>(loadingPageKey) : Ref<CLoadingBarPage>();
    // Four requests from 0 to 1 give a step of 0.25. The lower limit of 1 avoids a division by
    // zero for an empty list.
    const float step = (to - from) / static_cast<float>(std::max<size_t>(1, keys.size()));
    bool isWhole = true;
    for (const AssetRequest& key : keys) {
        if (page) {
            page->ShowOrHideLoadingBar(true);
            page->SetLoadingBarProgress(from);
        }
        // The load is requested before the animation is awaited, so the second of fake loading can
        // overlap with the real work instead of adding to it.
        const auto load = key.Load();
        if (showsFakeLoading) co_await AnimateLoadingBar(page, from, from + step, 1);
        if (!co_await load) {
            isWhole = false;
            if (page) page->SetAlertTextIfLoadingFails(failure);
            OnAddressableLoadedFail(failure);
        }
        from += step;
        co_await NextFrame();
    }
    // Comes before `SetupAfterLoadingComplete`, so what the callback stores is in place when the
    // page completes its work.
    if (done) done(isWhole);
    if (!page) co_return;
    page->SetLoadingBarProgress(to);
    if (isWhole) page->SetupAfterLoadingComplete(); // after a failed load, the `done` callback decides what happens next
    page->ShowOrHideLoadingBar(false);
}

void DataManager::LoadSelectedAddressableGameObject(std::string key, VQ_UIPage_EUIPageId loadingPageKey,
                                                    std::string loadingFailedString,
                                                    std::function<void(Ref<SceneObject>)> callBack) {
    Run(LoadSceneObject(std::move(key), loadingPageKey, std::move(loadingFailedString), std::move(callBack)));
}
// Fetches one object, creates it in the scene and hands it to the callback. The bar takes one
// second to reach 0.2 while the fetch is under way, and another half second to reach 0.99 after
// it. A failed fetch shows the alert text and skips the callback.
Routine DataManager::LoadSceneObject(std::string key, VQ_UIPage_EUIPageId loadingPageKey, std::string failure,
                                     std::function<void(Ref<SceneObject>)> callBack) {
    const auto page =
        VQ_UIManager::Instance() ? VQ_UIManager::Instance()->GetPage<CLoadingBarPage>(loadingPageKey) : Ref<CLoadingBarPage>();
    const auto load = Fetch<SceneObject>(key);
    if (page) page->ShowOrHideLoadingBar(true);
    co_await AnimateLoadingBar(page, 0, 0.2f, 1);
    if (const auto object = co_await load) {
        const auto made = Instantiate(*object);
        if (callBack) callBack(made);
    } else {
        if (page) page->SetAlertTextIfLoadingFails(failure);
        OnAddressableLoadedFail(failure);
    }
    co_await AnimateLoadingBar(page, 0.2f, 0.99f, 0.5f);
    if (!page) co_return;
    page->SetupAfterLoadingComplete();
    page->ShowOrHideLoadingBar(false);
}

// The result has the length and order of the input: a key that fails to load gives an empty `Ref`
// at its position. Callers can therefore match objects to keys by index, but must test each one
// before use.
Task<std::vector<Ref<SceneObject>>> DataManager::CreateAssetsAddToList(std::vector<std::string> assetReferences) {
    std::vector<Ref<SceneObject>> objects;
    for (const std::string& key : assetReferences) {
        const auto asset = co_await Fetch<SceneObject>(key);
        objects.push_back(asset ? Instantiate(*asset) : Ref<SceneObject>());
    }
    co_return objects;
}
