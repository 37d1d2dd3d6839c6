#pragma once
#include "foundation/CGameManager.h"
#include "foundation/VQ_UIPage.h"

class AdditionalUIPages;

// Holds the pages of the base scene and of the loaded interface scenes.
class VQ_UIManager : public QB::CQBGameManager {
public:
    using EUIPageId = VQ_UIPage_EUIPageId;
    using OnDownloadCompleteCallBack = VQ_UIPage::OnDownloadCompleteCallBack;

    std::vector<Ref<VQ_UIPage>> m_lstOfPages; // the base scene's pages join by themselves
    static Ref<VQ_UIManager> S_UIManager;
    static Ref<VQ_UIManager> Instance() { return S_UIManager; }

    void ShowPage(EUIPageId id);
    void ShowPage(EUIPageId id, OnDownloadCompleteCallBack callback); // which gets the page once it is shown
    void HidePage(EUIPageId id);
    void HidePage(EUIPageId id, OnDownloadCompleteCallBack callback);
    void HideAllpages(); // but the pause, quit, update and debug pages
    Ref<VQ_UIPage> GetPagebyID(EUIPageId id) const;
    Ref<VQ_UIPage> GetPageByEnum(EUIPageId id) const { return GetPagebyID(id); }
    template <class T> Ref<T> GetPage(EUIPageId id) const { return GetPagebyID(id).template As<T>(); }

    void AddUIPages(AdditionalUIPages& a_pages);
    void AddUIPage(Ref<VQ_UIPage> page);
    void RemoveUIPages(AdditionalUIPages& a_pages);
    void startPageManually(Ref<VQ_UIPage> page);
    void stopPageManually(Ref<VQ_UIPage> page);
    void playBerzirEffectRandom(Ref<SceneObject> a_object, Vec3 from, Vec3 to); // a coin that flies on a curve

    void OnStart() override;
    void OnStop() override;
    void OnGameUpdate(float a_fDeltaTime) override;
    void OnFixGameUpdate(float a_fDeltaTime) override;

protected:
    void Awake() override;
};

// One in each interface scene: joins the scene's pages to the manager as it wakes.
class AdditionalUIPages : public Behaviour {
public:
    std::vector<Ref<VQ_UIPage>> pages; // without a list: every page of the scene
    Ref<SceneObject> tutorialFadeImage;
    void RemoveUIPages(); // before the scene is unloaded

protected:
    void Awake() override;
};
