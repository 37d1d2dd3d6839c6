// A new user's first squad: suggested by the game, or selected by the user.
#include "GameTest.h"
#include "data/CGameSettings_Cards.h"
#include "data/CGameSettings_Players.h"
#include "data/CGameSettings_Preferences.h"
#include "data/CGameSettings_Progress.h"
#include "economy/PlayerCard.h"
#include "flow/CGameFSM.h"
#include "menus/COrderPlayerSelectionPage.h"
#include "menus/PlayerTile.h"
#include "menus/SquadPages.h"
#include "platform/core/Objects.h"

namespace S = CGameSettings;

class FirstSquad : public GameTest {
protected:
    void SetUp() override {
        GameTest::SetUp();
        StartGameToMenu();
        CGameFSM::S_FSM->ChangeToPlayerSelection();
        CarryOutSteps("wait \"YOUR FIRST SQUAD\"\npause 0.5\nexpect Count \"11/11\"");
    }
    static std::vector<int> Eleven() {
        std::vector<int> ids;
        const auto cards = SquadPages::LoadSquadCards().Result();
        for (const PlayerCard& card : *cards)
            if (card.m_IsInPlaying11) ids.push_back(card.m_PlayerId);
        return ids;
    }
};
TEST_F(FirstSquad, IsTakenOverAsItIs) {
    for (const int id : CGameFSM::S_FSM->PlayerIds)
        EXPECT_EQ(S::GetPlayerOwn(id), S::GetPlayerPartofEleven(id) || CGameFSM::S_FSM->GetPlayerCostById(id) == 0) << id;
    CarryOutSteps("tap \"CONTINUE\"\nwait \"MATCH OF THE DAY\"\nexpect Eleven \"Raghav Nambisan\"");
    EXPECT_TRUE(S::HasUserSelectedTeam());
    EXPECT_EQ(Eleven().size(), 11u);
}
TEST_F(FirstSquad, IsPickedByHandFromWhomHeCanPay) {
    S::AddUserCurrency(1000000);
    CarryOutSteps("pause 1\ntap \"PICK MY OWN\"\npause 0.5");
    const auto panel = FindFirstInScenes<COrderPlayerSelectionPage>();
    ASSERT_EQ(panel->m_listOfTile.size(), CGameFSM::S_FSM->PlayerIds.size());
    const auto& tiles = panel->m_listOfTile;
    for (size_t k = tiles.size(); k-- > 0;) tiles[k]->onClick(); // selects the last eleven; all others are refused after that
    EXPECT_EQ(panel->totalSelected, 11);
    EXPECT_FALSE(tiles[0]->m_Selected);
    EXPECT_TRUE(tiles[0]->m_Disabled);
    tiles.back()->onClick();
    EXPECT_FALSE(panel->nextButton->IsActive());
    tiles.back()->onClick();
    CarryOutSteps(
        "pause 0.2\ntap \"NEXT\"\npause 0.3\ntap \"KEEP EDITING\"\npause 0.3\ntap \"NEXT\"\npause 0.3\ntap \"CONTINUE\"\n"
        "wait \"MATCH OF THE DAY\"\npause 1");
    const auto eleven = Eleven();
    EXPECT_EQ(eleven.size(), 11u);
    for (size_t k = tiles.size() - 11; k < tiles.size(); ++k) EXPECT_EQ(std::ranges::count(eleven, tiles[k]->playerId), 1);
}
