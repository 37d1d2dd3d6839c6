#include "foundation/VQ_UIManager.h"

#include "foundation/DebugUtils.h"
#include "foundation/EUIPageId.h"
#include "foundation/UIManager.h"
#include "platform/application/Application.h"
#include "platform/core/Describe.h"
#include "platform/core/Random.h"
#include "platform/core/Tween.h"

Ref<VQ_UIManager> VQ_UIManager::S_UIManager;

namespace {
bool IsKeptByHideAll(VQ_UIPage::EUIPageId id) {
    using enum VQ_UIPage_EUIPageId;
    if (id == SCORECARD) { // online it is opened above the pause menu, while the match goes on below
        const auto pause = VQ_UIManager::Instance()->GetPagebyID(PAUSE_PAGE);
        return pause && pause->Active;
    }
    return id == PAUSE_PAGE || id == QUIT_GAME_POPUP || id == FORCE_UPDATE_POPUP || id == DEBUG_PAGE;
}

std::vector<Ref<VQ_UIPage>> FindUnmanagedPages(const std::vector<Ref<VQ_UIPage>>& known) {
    std::vector<Ref<VQ_UIPage>> pages;
    for (const auto& page : FindAllInScenes<VQ_UIPage>())
        if (std::find(known.begin(), known.end(), page) == known.end()) pages.push_back(page);
    return pages;
}
} // namespace

void VQ_UIManager::Awake() {
    S_UIManager = this;
    CGameManager::AddManager(this);
}

Ref<VQ_UIPage> VQ_UIManager::GetPagebyID(EUIPageId id) const {
    for (const auto& page : m_lstOfPages)
        if (page && page->m_PageId == id) return page;
    return {};
}

void VQ_UIManager::ShowPage(EUIPageId id) { ShowPage(id, {}); }

void VQ_UIManager::ShowPage(EUIPageId id, OnDownloadCompleteCallBack callback) {
    const auto page = GetPagebyID(id);
    if (!page) {
        Log::Write(LogLevel::Information,
                   "Page is not available in the scene currently, you might have forgotten to to add it to the scene : " +
                       NameOf(id));
        return;
    }
    if (!page->Active) page->ShowPage();
    if (!callback) return;
    page->callBack = std::move(callback);
    page->DownloadingComplete();
}

void VQ_UIManager::HidePage(EUIPageId id) { HidePage(id, {}); }

void VQ_UIManager::HidePage(EUIPageId id, OnDownloadCompleteCallBack callback) {
    if (id == EUIPageId::DEBUG_PAGE) return;
    const auto page = GetPagebyID(id);
    if (!page) return;
    if (page->Active) page->HidePage();
    if (!callback) return;
    page->callBack = std::move(callback);
    page->DownloadingComplete();
}

void VQ_UIManager::HideAllpages() {
    for (size_t i = 0; i < m_lstOfPages.size(); ++i)
        if (const auto page = m_lstOfPages[i]; page && !IsKeptByHideAll(page->m_PageId)) page->HidePage();
}

void VQ_UIManager::AddUIPages(AdditionalUIPages& a_pages) {
    if (a_pages.pages.empty()) a_pages.pages = FindUnmanagedPages(m_lstOfPages);
    m_lstOfPages.insert(m_lstOfPages.end(), a_pages.pages.begin(), a_pages.pages.end());
    // The pages start only after all were added, because their `OnStart` may look for other pages.
    for (const auto& page : a_pages.pages) startPageManually(page);
}

void VQ_UIManager::AddUIPage(Ref<VQ_UIPage> page) {
    m_lstOfPages.push_back(page);
    startPageManually(page);
}

void VQ_UIManager::RemoveUIPages(AdditionalUIPages& a_pages) {
    std::erase_if(m_lstOfPages, [](const auto& page) { return !page; });
    for (const auto& page : a_pages.pages) {
        const auto found = std::find(m_lstOfPages.begin(), m_lstOfPages.end(), page);
        if (!page || found == m_lstOfPages.end()) continue;
        page->DoStop();
        m_lstOfPages.erase(std::find(m_lstOfPages.begin(), m_lstOfPages.end(), page));
    }
}

void VQ_UIManager::startPageManually(Ref<VQ_UIPage> page) {
    if (page) page->DoStart();
}
void VQ_UIManager::stopPageManually(Ref<VQ_UIPage> page) {
    if (page) page->DoStop();
}

void VQ_UIManager::playBerzirEffectRandom(Ref<SceneObject> a_object, Vec3 from, Vec3 to) {
    if (!a_object) return;
    constexpr float way = 1.5f, half = way / 2;
    static Random chance(1); // a separate generator, so that this effect does not change the random numbers of the match
    const float r1 = chance.Between(from.x - 150, from.x + 150);
    const float r2 = chance.Between(from.x - 300, from.x + 300);
    a_object->SetActive(true);
    a_object->SetLocalScale(Vec3(1));
    const auto scale = [a_object](Vec3 size) {
        if (a_object) a_object->SetLocalScale(size);
    };
    TweenPath(a_object, {{from.x, from.y, 0}, {r2, from.y - 150, 0}, {r1, to.y, 0}, to}, way, true).Eased(Ease::InOutQuad);
    TweenValue(a_object, Vec3(1), Vec3(1.5f), half, scale);
    TweenValue(a_object, Vec3(1.5f), Vec3(0), half, scale).DelayedBy(half);
    Delay(a_object, way, [a_object] {
        if (a_object) a_object->SetActive(false);
    });
}

void VQ_UIManager::OnStart() {
    // Pages of an interface scene that was loaded together with the base scene are in the list already.
    for (const auto& page : FindUnmanagedPages(m_lstOfPages)) m_lstOfPages.push_back(page);
    for (size_t i = 0; i < m_lstOfPages.size(); ++i)
        if (const auto page = m_lstOfPages[i]; page && page->m_eStateInternal == GameBehaviourState::Idle) page->DoStart();
}

void VQ_UIManager::OnStop() {
    for (size_t i = 0; i < m_lstOfPages.size(); ++i) stopPageManually(m_lstOfPages[i]);
}

void VQ_UIManager::OnGameUpdate(float a_fDeltaTime) {
    for (size_t i = 0; i < m_lstOfPages.size(); ++i)
        if (const auto page = m_lstOfPages[i]; page && page->Active) page->GameUpdate(a_fDeltaTime);
}

void VQ_UIManager::OnFixGameUpdate(float a_fDeltaTime) {
    for (size_t i = 0; i < m_lstOfPages.size(); ++i)
        if (const auto page = m_lstOfPages[i]; page && page->Active) page->FixGameUpdate(a_fDeltaTime);
}

void AdditionalUIPages::Awake() {
    if (VQ_UIManager::Instance()) VQ_UIManager::Instance()->AddUIPages(*this);
    if (const auto shared = UIManager::Instance()) shared->Set_tutorialFadeImage(tutorialFadeImage);
}

void AdditionalUIPages::RemoveUIPages() {
    if (VQ_UIManager::Instance()) VQ_UIManager::Instance()->RemoveUIPages(*this);
}

DESCRIBE(VQ_UIManager, m_lstOfPages)
DESCRIBE(AdditionalUIPages, pages, tutorialFadeImage)
