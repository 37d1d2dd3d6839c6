#pragma once
#include "foundation/CGameManager.h"

struct Clip;

struct CAnimationRequestedData {
    std::string m_name;
    int m_count = 0; // number of callers that still need the clip
    bool m_animationClipReceived = false;
};

// Loads animation clips by name, each only once, and releases a clip when its last user has called `RemoveClipFromList`.
class CDownloadManager : public QB::CQBGameManager {
public:
    struct LoadedAnimationClip {
        std::string Name;
        std::shared_ptr<const Clip> Animation;
    };
    std::string m_ServerAddress;
    std::vector<CAnimationRequestedData> m_animationRequested;
    static Ref<CDownloadManager> Instance() { return s_dwnldMgr; }
    static const std::vector<LoadedAnimationClip>& GetClips() { return s_Clip; }
    void GetAnimationClip(const std::string& name);
    void RemoveClipFromList(const std::string& name);
    static std::string GetPlatformSpecificString() { return "/Android/"; }

protected:
    void Start() override { s_dwnldMgr = this; }

private:
    Routine GetAnimation(std::string name);
    static Ref<CDownloadManager> s_dwnldMgr;
    static std::vector<LoadedAnimationClip> s_Clip;
};

class CAssetDownloadManager : public QB::CQBGameManager {
public:
    std::string m_ServerAddress;
    std::string GetStreamingPath(std::string_view name) const;
    Routine ClearScene();
    static std::string GetPlatformSpecificString() { return "/Android/"; }
};
