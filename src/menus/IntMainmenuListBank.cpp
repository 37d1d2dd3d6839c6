#include "menus/IntMainmenuListBank.h"
#include "menus/CMainMenu.h"
#include "modes/TutorialManager.h"
#include "platform/core/Describe.h"
#include "platform/interface/Interface.h"
#include <numeric>

void IntMainmenuListBank::Rebuild() {
    contents.resize(static_cast<size_t>(m_TotalNumberOfPages));
    std::iota(contents.begin(), contents.end(), 0);
}
int IntMainmenuListBank::GetListContent(int index) {
    Rebuild();
    return contents.at(static_cast<size_t>(index));
}
int IntMainmenuListBank::GetListLength() {
    Rebuild();
    return static_cast<int>(contents.size());
}

void IntMainmenuListBank::Awake() {
    Menu = Object().InParents<CMainMenu>();
    if (scrollList) scrollList->Settled.Add(this, [this](int page) { OnCarouselStopped(page); });
    const auto bullets = Menu ? Menu->PageBullets() : std::vector<Ref<Toggle>>();
    for (int page = 0; page < static_cast<int>(bullets.size()); ++page)
        bullets[static_cast<size_t>(page)]->Changed.Add(this, [this, page](bool isOn) {
            // `m_SelectedPageID` changes before the carousel has arrived, because the user may choose another page meanwhile.
            if (!isOn || !scrollList || std::exchange(Menu->m_SelectedPageID, page) == page) return;
            // completes the hint about quick matches, because it would cover the tiles of the other pages
            TutorialManager::CompleteStepIfCurrent("HostOn1stLaunch");
            scrollList->Select(page);
        });
}
void IntMainmenuListBank::OnEnable() {
    if (!scrollList) return;
    scrollList->SetContentCount(GetListLength());
    if (std::exchange(InitialLoad, false)) scrollList->Select(GetListContent(0));
}
void IntMainmenuListBank::Update() { // keeps each page as large as the window, for any shape of the screen
    const auto window = Object().Get<Rectangle>();
    if (!scrollList || !window || scrollList->Distance == window->Extent().x) return;
    scrollList->Distance = window->Extent().x;
    scrollList->SetContentCount(scrollList->Count);
    for (const auto& tiles : Object().InChildren<Cells>()) tiles->Cell.y = (window->Extent().y - tiles->Spacing.y) / 2;
}
void IntMainmenuListBank::OnCarouselStopped(int page) {
    if (!Menu) return;
    if (page != Menu->m_SelectedPageID) TutorialManager::CompleteStepIfCurrent("HostOn1stLaunch");
    Menu->m_SelectedPageID = page;
    if (const auto bullets = Menu->PageBullets(); page < static_cast<int>(bullets.size()))
        bullets[static_cast<size_t>(page)]->Set(true);
}

DESCRIBE(IntMainmenuListBank, scrollList, m_TotalNumberOfPages)
