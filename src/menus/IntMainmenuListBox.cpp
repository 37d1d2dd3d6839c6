/*
 * Marks the modes on a menu page that the user has not played yet, and the bullet of that page
 * with them. Enabling the page checks its list of modes afresh; a click on a mode records it as
 * played, clears its marks and works out the bullet again. Both paths read the same stored
 * preference. The ring that fills the page supplies its number, which selects the bullet.
 */
#include "menus/IntMainmenuListBox.h"
#include "menus/CMainMenu.h"
#include "platform/core/Describe.h"
#include "platform/interface/Interface.h"
#include "platform/storage/Storage.h"

namespace {
void ShowNewModeMarks(SceneObject& below, bool isShown) { // each mark is an object named "Selected"
    // Searches the whole tree below the object, so a mark may sit at any depth.
    for (const auto& child : below.Children()) {
        if (child->Name == "Selected") child->SetActive(isShown);
        ShowNewModeMarks(*child, isShown);
    }
}
} // namespace

// The key comes from the object's name, so renaming a button makes its mode count as new again.
std::string IntMainmenuListBox::PlayedModeKey(const Ref<Button>& mode) { return mode->Object().Name + "_isPlayed"; }
bool IntMainmenuListBox::HasModeBeenPlayed(const Ref<Button>& modeButton) {
    return !Preferences::Get(PlayedModeKey(modeButton), "").empty();
}

void IntMainmenuListBox::Awake() {
    Menu = Object().InParents<CMainMenu>();
    if (const auto ring = Object().InParents<RingList>())
        ring->Filled.Add(this, [this](const Ref<SceneObject>& box, int page) {
            // The ring reports the boxes it fills, and only the report about this one gives its
            // page number.
            if (box.Get() == &Object()) UpdateDisplayContent(page);
        });
    for (const auto& mode : ListOfNewGameModes) mode->Clicked.Add(this, [this, mode] { RemoveHighlightGameMode(mode); });
}
void IntMainmenuListBox::MarkNewModes() {
    // HighlightGameMode only ever adds to this flag, so it must start from false here.
    gameModeHighlightCheck = false;
    for (const auto& mode : ListOfNewGameModes) HighlightGameMode(mode);
}
void IntMainmenuListBox::HighlightGameMode(const Ref<Button>& mode) {
    const bool isNew = mode->IsUsable && !HasModeBeenPlayed(mode); // a mode that is not available yet is not marked
    ShowNewModeMarks(mode->Object(), isNew);
    gameModeHighlightCheck |= isNew;
    MarkPageBulletAsNew(gameModeHighlightCheck);
}
void IntMainmenuListBox::RemoveHighlightGameMode(const Ref<Button>& mode) {
    if (!HasModeBeenPlayed(mode)) {
        Preferences::Set(PlayedModeKey(mode), "true");
        ShowNewModeMarks(mode->Object(), false);
    }
    // Modes that are not usable count as done, otherwise they would keep the bullet marked
    // although their own marks are hidden.
    gameModeRemoveHighlightCheck = std::ranges::all_of(
        ListOfNewGameModes, [](const Ref<Button>& other) { return !other->IsUsable || HasModeBeenPlayed(other); });
    MarkPageBulletAsNew(!gameModeRemoveHighlightCheck);
}
void IntMainmenuListBox::MarkPageBulletAsNew(bool isNew) {
    const auto bullets = Menu ? Menu->PageBullets() : std::vector<Ref<Toggle>>();
    // A negative page number turns into a huge one in the cast and so fails this check too.
    if (const auto page = static_cast<size_t>(m_Mainmenu_Page_ID); page < bullets.size())
        ShowNewModeMarks(bullets[page]->Object(), isNew);
}

DESCRIBE(IntMainmenuListBox, m_Mainmenu_Page_ID, ListOfNewGameModes)
