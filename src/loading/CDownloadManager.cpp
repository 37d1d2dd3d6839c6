/*
 * Counts the users of each animation clip so that it is loaded once and dropped after its last
 * release. `GetAnimationClip` enters the name in `m_animationRequested` and starts the coroutine
 * `GetAnimation`, which puts the finished clip in the static list `s_Clip`. `RemoveClipFromList`
 * takes both entries away, so callers have to pair every request with one release.
 */
#include "loading/CDownloadManager.h"
#include "foundation/DebugUtils.h"
#include "loading/AssetBundleManager.h"
#include "platform/animation/Clips.h"
#include "platform/assets/Assets.h"
#include "platform/core/Describe.h"

Ref<CDownloadManager> CDownloadManager::s_dwnldMgr;
std::vector<CDownloadManager::LoadedAnimationClip> CDownloadManager::s_Clip;

void CDownloadManager::GetAnimationClip(const std::string& name) {
    const auto request = std::ranges::find(m_animationRequested, name, &CAnimationRequestedData::m_name);
    if (request != m_animationRequested.end()) {
        ++request->m_count;
        return;
    }
    // The entry must exist before the coroutine runs, since `GetAnimation` drops a clip that has
    // no entry.
    m_animationRequested.push_back({name, 1});
    Run(GetAnimation(name));
}
// Takes the name by value, because the coroutine still needs it after the caller's string may be
// gone.
Routine CDownloadManager::GetAnimation(std::string name) {
    const auto clip = co_await LoadLater<Clip>("clips/" + name);
    // Searched anew after the wait: other requests and releases may have moved or erased entries
    // in the meantime.
    const auto request = std::ranges::find(m_animationRequested, name, &CAnimationRequestedData::m_name);
    if (request == m_animationRequested.end()) co_return; // all requests for this clip were withdrawn while it was loading
    if (clip)
        s_Clip.push_back({name, clip});
    else {
        DebugUtils::Error("File : " + name + " File not present anywhere");
        m_animationRequested.erase(request); // lets a later request load the clip
    }
}
void CDownloadManager::RemoveClipFromList(const std::string& name) {
    const auto request = std::ranges::find(m_animationRequested, name, &CAnimationRequestedData::m_name);
    // With two users, the first release lowers the count from 2 to 1 and returns; the second
    // reaches 0 and frees the clip.
    if (request == m_animationRequested.end() || --request->m_count >= 1) return;
    std::erase_if(s_Clip, [&](const LoadedAnimationClip& clip) { return clip.Name == name; });
    m_animationRequested.erase(request);
}

std::string CAssetDownloadManager::GetStreamingPath(std::string_view name) const {
    return CStreamingAssetsPath::GetStreamingAssetPath(name);
}
Routine CAssetDownloadManager::ClearScene() {
    co_await EndOfFrame();
    co_await UnloadUnusedAssets();
}

DESCRIBE(CDownloadManager, m_ServerAddress)
DESCRIBE(CAssetDownloadManager, m_ServerAddress)
