#pragma once
#include "foundation/NewUIPages.h"

class DefaultPlayerPrefsKeys;

// Shows and hides pages of the type `NewUIPages`. If several pages in the list have the same id, it shows or hides all of them.
class NewUIManager : public NewUIPages {
public:
    Ref<DefaultPlayerPrefsKeys> m_DefaultPlayerPrefsKeys;
    std::vector<Ref<SceneObject>> m_lstOfPagesObject;
    static Ref<NewUIManager> S_UIManager;
    static Ref<NewUIManager> Instance() { return S_UIManager; }

    void ShowPage(EUIPageId id);
    void ShowPage(EUIPageId id, OnCreateCallBack callback);
    void HidePage(EUIPageId id);
    void HidePage(EUIPageId id, OnDestroyCallBack callback);
    Ref<NewUIPages> GetPagebyID(EUIPageId id) const;

protected:
    void Awake() override;
    void Start() override;

private:
    std::vector<Ref<NewUIPages>> FindPages(EUIPageId id) const;
};
