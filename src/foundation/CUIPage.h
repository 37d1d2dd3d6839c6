#pragma once
#include "foundation/CObjectBehaviour.h"

class CGameFSM;
class CGameModuleHandler;
enum class CUIPage_EUIPageId;

// A page without a manager: whoever owns it calls Initialize, Instantiations, ShowPage, DoStart and DownloadingComplete, in
// this order, and then ticks it.
class CUIPage : public CObjectBehaviour {
public:
    using EUIPageId = CUIPage_EUIPageId;
    using OnDownloadCompleteCallBack = std::function<void(CUIPage&)>;

    OnDownloadCompleteCallBack callBack;
    EUIPageId m_PageId{};
    Vec3 DefaultLocalPosition{0};
    bool m_OnceInstantiated = false; // for a page that sets itself up only once

    virtual void Initialize() {}
    virtual void AddPage(EUIPageId) {}
    virtual void RemovePage(EUIPageId) {}
    virtual void DownloadingComplete();
    virtual void Instantiations() {}

    void ShowPage(); // back to where it was created
    void HidePage() {}
    void InstantiatePage();
    Ref<CGameFSM> GameFSM() const;
    Ref<CGameModuleHandler> GameModuleHandler() const;

protected:
    void Awake() override;
};

class CQBUIPage : public CObjectBehaviour {
public:
    virtual void Initialise() {}
    void OnStart() override;
};

class CUIAdditivePage : public CQBUIPage { // sets itself up: nobody owns the pages of an additional scene
public:
    virtual void Initialize() {}

protected:
    void Start() override { Initialize(); }
};

// They mark objects in scenes.
class CGetAdditveList : public Behaviour {};
class CAdditive : public Behaviour {};
