#pragma once
#include "foundation/CObjectBehaviour.h"
#include "platform/core/NamedEnum.h"

class CGameFSM;
class CGameModuleHandler;
enum class VQ_UIPage_EUIPageId;

// The base of all pages, popups and displays during a match. `VQ_UIManager` finds, shows and hides them by id.
class VQ_UIPage : public CObjectBehaviour {
public:
    using EUIPageId = VQ_UIPage_EUIPageId;
    using OnDownloadCompleteCallBack = std::function<void(VQ_UIPage&)>;

    OnDownloadCompleteCallBack callBack;
    EUIPageId m_PageId{};
    bool Active = false;
    float m_FadeSeconds = 0.2f; // duration of the fade-in in seconds, if the page has a `Group`

    virtual void Initialize() {}
    virtual void Init() {}   // called before the page becomes visible
    virtual void DeInit() {} // called before the page is hidden
    virtual void HidePage();
    virtual void ActivateOnInit();
    virtual void DownloadingComplete();

    void ShowPage(); // also works for pages that are not in the list of `VQ_UIManager`
    Ref<CGameFSM> GameFSM() const;
    Ref<CGameModuleHandler> GameModuleHandler() const;
};
