#include "foundation/NewUIManager.h"
#include "foundation/DefaultPlayerPrefsKeys.h"
#include "platform/core/Describe.h"

Ref<NewUIManager> NewUIManager::S_UIManager;

void NewUIManager::Awake() {
    S_UIManager = this;
    if (m_DefaultPlayerPrefsKeys) m_DefaultPlayerPrefsKeys->GetAllDefaultPlayerPrefsKeysValues();
}
void NewUIManager::Start() { Object().KeepAcrossScenes(); }

std::vector<Ref<NewUIPages>> NewUIManager::FindPages(EUIPageId id) const {
    std::vector<Ref<NewUIPages>> pages;
    for (const auto& object : m_lstOfPagesObject)
        if (const auto page = object ? object->Get<NewUIPages>() : Ref<NewUIPages>(); page && page->pageid == id)
            pages.push_back(page);
    return pages;
}
void NewUIManager::ShowPage(EUIPageId id) {
    for (const auto& page : FindPages(id)) page->ShowPage();
}
void NewUIManager::ShowPage(EUIPageId id, OnCreateCallBack callback) {
    for (const auto& page : FindPages(id)) {
        page->createcallBack = callback;
        page->ShowPage();
    }
}
void NewUIManager::HidePage(EUIPageId id) {
    for (const auto& page : FindPages(id)) page->HidepPage();
}
void NewUIManager::HidePage(EUIPageId id, OnDestroyCallBack callback) {
    for (const auto& page : FindPages(id)) {
        page->destroycallBack = callback;
        page->HidepPage();
    }
}
Ref<NewUIPages> NewUIManager::GetPagebyID(EUIPageId id) const {
    const auto pages = FindPages(id);
    return pages.empty() ? Ref<NewUIPages>() : pages.front();
}

DESCRIBE(NewUIManager, m_DefaultPlayerPrefsKeys, m_lstOfPagesObject, pageid)
