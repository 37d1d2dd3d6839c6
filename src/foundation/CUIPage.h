#pragma once
#include "foundation/CObjectBehaviour.h"

class CGameFSM;
class CGameModuleHandler;
enum class CUIPage_EUIPageId;

// A page that its owner controls instead of a page manager. The owner calls `Initialize`, `Instantiations`, `ShowPage`, `DoStart`
// and `DownloadingComplete` in this order, and then updates the page.
class CUIPage : public CObjectBehaviour {
public:
    using EUIPageId = CUIPage_EUIPageId;
    using OnDownloadCompleteCallBack = std::function<void(CUIPage&)>;

    OnDownloadCompleteCallBack callBack;
    EUIPageId m_PageId{};
    Vec3 DefaultLocalPosition{0};
    bool m_OnceInstantiated = false; // if true, `InstantiatePage` does not call `Instantiations` again

    virtual void Initialize() {}
    virtual void AddPage(EUIPageId) {}
    virtual void RemovePage(EUIPageId) {}
    virtual void DownloadingComplete();
    virtual void Instantiations() {}

    void ShowPage(); // moves the page back to its original position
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

class CUIAdditivePage : public CQBUIPage { // initialises itself, because the pages of additively loaded scenes have no owner
public:
    virtual void Initialize() {}

protected:
    void Start() override { Initialize(); }
};

// Markers for objects in scenes, without any behaviour
class CGetAdditveList : public Behaviour {};
class CAdditive : public Behaviour {};
