#pragma once
#include "foundation/CGameManager.h"
#include "foundation/VQ_UIPage.h"

class AdditionalUIPages;

// Manages the pages of the base scene and of the interface scenes that are loaded: finds, shows and hides them by id.
class VQ_UIManager : public QB::CQBGameManager {
public:
    using EUIPageId = VQ_UIPage_EUIPageId;
    using OnDownloadCompleteCallBack = VQ_UIPage::OnDownloadCompleteCallBack;

    std::vector<Ref<VQ_UIPage>> m_lstOfPages; // pages of the base scene are added automatically
    static Ref<VQ_UIManager> S_UIManager;
    static Ref<VQ_UIManager> Instance() { return S_UIManager; }

    void ShowPage(EUIPageId id);
    void ShowPage(EUIPageId id, OnDownloadCompleteCallBack callback); // the callback receives the page after it has been shown
    void HidePage(EUIPageId id);
    void HidePage(EUIPageId id, OnDownloadCompleteCallBack callback);
    void HideAllpages(); // hides all pages except those for pause, quitting, updates and debugging
    Ref<VQ_UIPage> GetPagebyID(EUIPageId id) const;
    Ref<VQ_UIPage> GetPageByEnum(EUIPageId id) const { return GetPagebyID(id); }
    template <class T> Ref<T> GetPage(EUIPageId id) const { return GetPagebyID(id).template As<T>(); }

    void AddUIPages(AdditionalUIPages& a_pages);
    void AddUIPage(Ref<VQ_UIPage> page);
    void RemoveUIPages(AdditionalUIPages& a_pages);
    void startPageManually(Ref<VQ_UIPage> page);
    void stopPageManually(Ref<VQ_UIPage> page);
    void playBerzirEffectRandom(Ref<SceneObject> a_object, Vec3 from, Vec3 to); // lets a coin fly along a random curve

    void OnStart() override;
    void OnStop() override;
    void OnGameUpdate(float a_fDeltaTime) override;
    void OnFixGameUpdate(float a_fDeltaTime) override;

protected:
    void Awake() override;
};

// Each interface scene has one such object. It adds the pages of the scene to `VQ_UIManager`.
class AdditionalUIPages : public Behaviour {
public:
    std::vector<Ref<VQ_UIPage>> pages; // if the scene file lists none, all pages of the scene are used
    Ref<SceneObject> tutorialFadeImage;
    void RemoveUIPages(); // must be called before the scene is unloaded

protected:
    void Awake() override;
};
