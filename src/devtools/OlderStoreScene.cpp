// The obsolete store with its packs and popups, which no button of the game opens: ./play --scene tests/scenes/OlderStore
#include "devtools/HiddenPagesScene.h"
#include "economy/PlayerCard.h"
#include "flow/CGameFSM.h"
#include "flow/CGameFSMEnums.h"
#include "foundation/EUIPageId.h"
#include "foundation/VQ_UIManager.h"
#include "platform/core/Describe.h"
#include "store/CInitialPlayerCardPanel.h"
#include "store/StorePopups.h"
#include "store/StoreTiles.h"

using Page = VQ_UIPage_EUIPageId;

// Opens the pages of the older store, each from an action of its own. For pages that stand in for
// one of the game's, `ReplaceGamePage` comes first, and only then does the state machine or the
// page manager bring the page up. The tiles and packs are plain panels that their actions switch
// on and off.
class OlderStoreScene : public HiddenPagesScene {
public:
    Ref<SceneObject> Tiles, Packs; // `VQ_UIManager` does not know these panels, so this scene shows and hides them
    void ShowStore() {
        ReplaceGamePage(0);
        CGameFSM::S_FSM->ChangeToStore();
    }
    void ShowTiles() {
        // Each call toggles the panel, and fills the first tile again even when it hides it. The
        // panel needs at least one such tile.
        Tiles->SetActive(!Tiles->IsActive());
        const auto both = Tiles->InChildren<CoinsCashContentTile>().front();
        both->SetUpperContent("COINS_PACK_1", 5000, 0, 20, "PC", "GC", false);
        both->SetLowerContent("COINS_PACK_2", 15000, 0, 50, "PC", "GC", false);
    }
    void ShowPacks() { Packs->SetActive(!Packs->IsActive()); }
    void ShowCards() {
        ReplaceGamePage(1);
        CGameFSM::S_FSM->TransitionTo(CGameState_StateEvents::INITIAL_PLAYER_CARD_STATE);
        const auto page = VQ_UIManager::Instance()->GetPage<CInitialPlayerCardPanel>(Page::INITIAL_PLAYER_CARD_PAGE);
        // Needs five player ids, since `at` throws if there are fewer.
        for (size_t i = 0; i < 5; ++i) page->CreatePlayerTile(CGameFSM::S_FSM->PlayerIds.at(i));
    }
    void TireThree() { ShowTiredPlayersPopup(3); }
    void TireOne() { ShowTiredPlayersPopup(1); }

private:
    void ShowTiredPlayersPopup(size_t count) {
        ReplaceGamePage(2);
        const auto pages = VQ_UIManager::Instance();
        pages->ShowPage(Page::ENERGY_OUT_POPUP_PAGE);
        // The cards are default-made, as only their number matters here. The popup is filled after
        // it is shown.
        pages->GetPage<CEnergyOutPopup>(Page::ENERGY_OUT_POPUP_PAGE)->Show(std::vector<PlayerCard>(count), {});
    }
};
DESCRIBE(OlderStoreScene, Tiles, Packs)
DESCRIBE_ACTIONS(OlderStoreScene, ShowStore, ShowTiles, ShowPacks, ShowCards, TireThree, TireOne)
