#pragma once
#include "foundation/CObjectBehaviour.h"
#include "platform/core/NamedEnum.h"

class CGameFSM;
class CGameModuleHandler;
enum class VQ_UIPage_EUIPageId;

// The base of every screen, popup and heads-up display. VQ_UIManager shows, hides and finds pages by their id.
class VQ_UIPage : public CObjectBehaviour {
public:
    using EUIPageId = VQ_UIPage_EUIPageId;
    using OnDownloadCompleteCallBack = std::function<void(VQ_UIPage&)>;

    OnDownloadCompleteCallBack callBack;
    EUIPageId m_PageId{};
    bool Active = false;
    float m_FadeSeconds = 0.2f; // how long the page takes to appear, where it has a Group

    virtual void Initialize() {}
    virtual void Init() {}   // set-up, before the page becomes visible
    virtual void DeInit() {} // tear-down, before it is deactivated
    virtual void HidePage();
    virtual void ActivateOnInit();
    virtual void DownloadingComplete();

    void ShowPage(); // this page itself, whatever the manager knows
    Ref<CGameFSM> GameFSM() const;
    Ref<CGameModuleHandler> GameModuleHandler() const;
};
