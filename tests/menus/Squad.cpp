// The user's squad: the eleven, tired players, and what upgrades cost and bring.
#include "GameTest.h"
#include "data/CGameSettings_Cards.h"
#include "data/CGameSettings_Innings.h"
#include "data/CGameSettings_Match.h"
#include "data/CGameSettings_Players.h"
#include "data/CGameSettings_Preferences.h"
#include "data/CGameSettings_Sides.h"
#include "data/CPlayerModel.h"
#include "data/CQBModelPlayer.h"
#include "data/CQBModelPlayerEnums.h"
#include "data/CQBTeam.h"
#include "data/DataManager.h"
#include "data/PlayerAttributeDifficultyConfig.h"
#include "data/PlayerProgress.h"
#include "data/QWPlayerData.h"
#include "economy/Catalog.h"
#include "flow/CGameFSM.h"
#include "flow/CGameFSMEnums.h"
#include "flow/PageStates.h"
#include "foundation/CGenericDB.h"
#include "foundation/EUIPageId.h"
#include "foundation/GameModes.h"
#include "foundation/ModeEnums.h"
#include "foundation/VQ_UIManager.h"
#include "liveops/GachaPacks.h"
#include "liveops/GachaPacksPanel.h"
#include "menus/CFatigueOutPopUp.h"
#include "menus/CPlayerSelectionPage.h"
#include "menus/CPlayerUpgradeManagement.h"
#include "menus/CTeamManagement.h"
#include "menus/CTeamSelection_UIPage.h"
#include "menus/CTeamUpgradeManagement.h"
#include "menus/CUpgradePlayerBeforeGame.h"
#include "menus/SquadPages.h"
#include "menus/SquadTiles.h"
#include "older/CPlayerUpgradeManager.h"
#include "older/CSwapPanel.h"
#include "older/CSwapPanelNew.h"
#include "platform/core/Describe.h"
#include "platform/core/Objects.h"
#include "platform/interface/Interface.h"
#include "platform/services/Backend.h"
#include "platform/services/Service.h"
#include "platform/services/ServiceRequestQueue.h"
#include "platform/storage/Storage.h"
#include "presentation/CommentaryManagerEnums.h"
#include "scoring/CMatchDataVO.h"
#include "scoring/CMatchScoreManager.h"
#include "scoring/CTeamDataVO.h"
#include "services/IServices.h"
#include "services/PlayfabManager.h"
#include "store/CInitialPlayerCard.h"
#include "tournaments/CTournamentTeamSelection.h"
#include "tournaments/CWorldTour.h"
#include "tournaments/CupPlan.h"
#include "tournaments/Tournaments.h"

#include <regex>

using Page = VQ_UIPage_EUIPageId;
using Event = CGameState_StateEvents;
using Role = CQBModelPlayer_EPlayerType;
using PlayerProgress::Skill;
namespace S = CGameSettings;

class Squad : public GameTest {
protected:
    void SetUp() override {
        GameTest::SetUp();
        StartGameToMenu();
        S::m_CurrentTeamIdMode = S::TeamIdMode::CareerMode; // the pages that lead to the squad set this mode, too
        S::m_userPlayedTutorial = true;
    }
    template <class T> static T& Get(Page id) { return *VQ_UIManager::Instance()->GetPage<T>(id); }
    static CGameFSM& Game() { return *CGameFSM::S_FSM; }
    static S::PlayerCards Cards() { return SquadPages::LoadSquadCards().Result(); }
    static CQBModelPlayer& Player(int id) { return *SquadPages::FindPlayer(id); }
    void AddCoins(int coins) {
        const int before = S::GetUserCurrency();
        S::AddUserCurrency(coins);
        ASSERT_TRUE(WaitUntil([&] { return S::GetUserCurrency() == before + coins; }, 5));
    }
    static int CountTrainingCards() {
        int sum = 0;
        for (const int id : TrainingCards::TrainedTeam()->Players()) sum += TrainingCards::CountUnusedTrainingCards(id);
        return sum;
    }
    static void MakePlayerTired(int id, int price) {
        S::SetIsPlayerFatigue(id, true);
        S::SetPlayerCurrentFatigue(id, 80);
        S::SetPlayerFTMoney(id, price);
    }
    CPlayerUpgradeManagement& OpenUpgradePage(int id) {
        Game().ChangeToPlayerUpgradeState(id);
        AdvanceFrames(2);
        return Get<CPlayerUpgradeManagement>(Page::PLAYER_UPGRADE_PAGE);
    }
};

TEST_F(Squad, AnUpgradeCostsWhatThePageSaysAndIsFeltInTheNextMatch) {
    const int id = 1009; // a bowler with weak batting
    S::DeductUserCurrency(S::GetUserCurrency() - 5000);
    ASSERT_TRUE(WaitUntil([] { return S::GetUserCurrency() == 5000; }, 5));
    auto& page = OpenUpgradePage(id);
    const int coins = S::GetUserCurrency(), batting = Player(id).m_PlayerAttributes.m_Batting.Timing;
    page.onClickFieldingUpgradePlus();
    EXPECT_GT(page.upgradeCost, coins); // the step takes 12 points, which cost more than 5000 coins
    page.OnClickUpgradeButton();
    AdvanceTime(1);
    EXPECT_EQ(S::GetUserCurrency(), coins) << "who cannot pay keeps his coins and his plan";
    EXPECT_GT(page.fieldClickCount, 0);
    CarryOutSteps("tap PoorSquad/Panel/Buttons/Cancel");
    page.onClickFieldingUpgradeMinus();
    EXPECT_EQ(page.upgradeCost, 0);

    AddCoins(100000);
    page.onClickBattingUpgradePlus();
    EXPECT_EQ(page.upgradeCost, 15 * Player(id).PerUPBat);
    EXPECT_NE(page.m_BattingPlan->Text.find("Timing +"), std::string::npos);
    const int promised = std::stoi(page.battingSkillOverall->Text);
    EXPECT_GT(promised, Player(id).m_PlayerAttributes.m_Batting.GetOverAllBatting());
    TapWithTwoFingers(*page.m_UpgradeButton); // the second finger must not pay again
    ASSERT_TRUE(WaitUntil([&] { return page.upgradePopup->IsActive(); }, 5));
    EXPECT_EQ(page.popUpHeaderText->Text, "BATTING UPGRADE");
    EXPECT_EQ(page.buttonText->Text, "OK");
    page.OnClickPopUpOk();
    EXPECT_FALSE(page.upgradePopup->IsActive() || page.m_UpgradeButton->IsUsable) << "it is paid";
    EXPECT_TRUE(WaitUntil([&] { return S::GetUserCurrency() == coins + 100000 - 15 * Player(id).PerUPBat; }, 5));
    EXPECT_EQ(std::stoi(page.battingSkillOverall->Text), promised);
    EXPECT_EQ(S::GetPlayerSH(id), 1);
    for (int i = 0; i < 3; ++i) page.onClickBattingUpgradePlus();
    EXPECT_NE(page.m_BattingPlan->Text.find("Shots +11"), std::string::npos) << page.m_BattingPlan->Text;
    S::DeductUserCurrency(S::GetUserCurrency() - page.upgradeCost);
    ASSERT_TRUE(WaitUntil([&] { return S::GetUserCurrency() == page.upgradeCost; }, 5)); // exactly enough
    page.OnClickUpgradeButton();
    ASSERT_TRUE(WaitUntil([&] { return page.upgradePopup->IsActive(); }, 5));
    EXPECT_NE(page.battingUpgradeRewardText->Text.find("Shots +11"), std::string::npos);
    EXPECT_EQ(S::GetPlayerSH(id), 4) << "steps bought at once bring as many shots as one by one";

    S::m_CurrentTeamIdMode = S::TeamIdMode::QuickMatch;
    Game().MatchScoreManager->InitialiseTeams();
    const auto& side = *Game().MatchScoreManager->m_UserMatchData;
    ASSERT_TRUE(WaitUntil([&] { return side.m_TeamData.size() == 11; }, 5));
    EXPECT_GT(side.GetPlayerByID(id)->m_ModelPlayer->m_PlayerAttributes.m_Batting.Timing, batting);
    EXPECT_EQ(Player(id).m_PlayerAttributes.m_Batting.Timing, batting) << "against the user he is who he was";
    Game().CurrentGameMode = CGameFSM_EGameMode::Multiplayer;
    EXPECT_EQ(PlayerProgress::Attributes(Player(id)).m_Batting.Timing, batting) << "the other device knows nothing of it";
}

TEST_F(Squad, NoCardOfAPackIsLost) {
    const auto packs = Gacha::GachaManager::Instance;
    ASSERT_TRUE(packs);
    auto& pack = packs->GachaPacks.UpgradationPacks.emplace_back();
    pack.ID = 99;
    pack.playerCards.assign(60, {Gacha::CardType::Rookie, 2}); // more cards than the players of the team can use
    int drawn = 0;
    for (const auto& [player, cards] : packs->OpenUpgradationPackOverMyTeam(99)) drawn += cards;
    EXPECT_EQ(drawn, 120);

    const int last = 1004; // the only player who can still improve
    for (const int other : packs->GetOwnedPlayersFromUsersTeam())
        for (const Skill skill : PlayerProgress::AllSkills)
            if (other != last) Preferences::Set(PlayerProgress::SkillPointsKey(other, skill), PlayerProgress::MaxSkillPoints);
    EXPECT_EQ(packs->OpenUpgradationPackOverMyTeam(99), (std::map<int, int>{{last, 120}}));
    for (const int other : packs->GetOwnedPlayersFromUsersTeam())
        for (const Skill skill : PlayerProgress::AllSkills)
            if (other != last) Preferences::Set(PlayerProgress::SkillPointsKey(other, skill), 0);

    const int id = 1009;
    const auto points = [=] {
        int sum = 0;
        for (const Skill skill : {Skill::Batting, Skill::Bowling, Skill::Fielding})
            sum += PlayerProgress::Points(Player(id), skill);
        return sum;
    };
    const int before = points();
    TrainingCards::Add({{id, 150}}); // more points than a skill can have
    const std::string told = TrainingCards::UseAllCards(id);
    EXPECT_TRUE(std::regex_match(told, std::regex(R"(\d+ points for his \w+\. \w+ \+\d+(, \w+ \+\d+)*\.)"))) << told;
    ASSERT_TRUE(WaitUntil([&] { return points() > before; }, 5));
    EXPECT_EQ(TrainingCards::CountUnusedTrainingCards(id), 150 - (points() - before));
}

// The game was closed after the payment for the pack, and before the pack was opened.
TEST_F(Squad, APackIsPaidOnce) {
    const auto& pack = Gacha::GachaManager::Instance->GetAllUpgradationPacks().front();
    const int before = S::GetUserCurrency(), price = static_cast<int>(Catalog::Find(pack.ItemId())->CoinPrice);
    Service<Backend>().Buy(PlayfabManager::StoreCatalogVersion, pack.ItemId(), "GC", price, "", "");
    Catalog::CatalogItemPurchased.Dispatch(*Catalog::Find(pack.ItemId())); // loads the inventory
    Tavmo::Framework::PlatformServices::Currency::CurrencyUpdatedSignal::OnCurrencyUpdated.Dispatch();
    ASSERT_TRUE(WaitUntil([&] { return S::GetUserCurrency() == before - price; }, 5));
    auto& page = Get<Gacha::GachaPacksPanel>(Page::GACHA_PACKS_PAGE);
    VQ_UIManager::Instance()->ShowPage(Page::GACHA_PACKS_PAGE);
    page.UpgradationGachaPackOpenClicked(pack);
    EXPECT_TRUE(WaitUntil([&] { return page.opened->IsActive(); }, 5));
    AdvanceTime(1);
    EXPECT_EQ(S::GetUserCurrency(), before - price);

    S::DeductUserCurrency(before - 2 * price);
    ASSERT_TRUE(WaitUntil([&] { return S::GetUserCurrency() == price; }, 5));
    page.UpgradationGachaPackOpenClicked(pack);
    CarryOutSteps("wait \"CONFIRMATION\"\npause 0.3\ntap Buttons/Yes");
    EXPECT_TRUE(WaitUntil([] { return S::GetUserCurrency() == 0; }, 5)) << "the next one costs all that he has left";
    EXPECT_TRUE(WaitUntil([] { return CountTrainingCards() == 6; }, 5)) << "and brings as many cards as the first";
}

TEST_F(Squad, APackThatCannotBeRemovedGivesItsCardsOnce) {
    SimulatedBackendFault = [](std::string_view request) {
        return request == "Consume" ? std::optional<std::string>("Unavailable") : std::nullopt;
    };
    const auto& packs = Gacha::GachaManager::Instance->GetAllUpgradationPacks();
    auto& page = Get<Gacha::GachaPacksPanel>(Page::GACHA_PACKS_PAGE);
    VQ_UIManager::Instance()->ShowPage(Page::GACHA_PACKS_PAGE);
    std::vector<int> cards;
    for (const size_t pack : {0, 1, 0}) {
        page.UpgradationGachaPackOpenClicked(packs[pack]);
        if (cards.size() < 2) CarryOutSteps("wait \"CONFIRMATION\"\npause 0.3\ntap Buttons/Yes");
        AdvanceTime(2);
        cards.push_back(CountTrainingCards());
    }
    SimulatedBackendFault = nullptr;
    EXPECT_EQ(cards, (std::vector{3, 11, 11}));
}

TEST_F(Squad, WhoeverIsAtTheTopIsSoldNothingMore) {
    const auto packs = Gacha::GachaManager::Instance;
    TrainingCards::Add({{1001, 3}, {1009, 3}});
    auto& page = Get<Gacha::GachaPacksPanel>(Page::GACHA_PACKS_PAGE);
    const auto train = [&](int id) { // whether the player's training button is usable
        for (const auto& card : page.cards->InChildren<CRewardedPlayerCard>(Search::Active))
            if (card->m_PlayerCard.m_PlayerId == id) return card->m_UpgradeButton->IsUsable;
        return false;
    };
    const auto complete = [](int id) {
        for (const Skill skill : PlayerProgress::AllSkills)
            Preferences::Set(PlayerProgress::SkillPointsKey(id, skill), PlayerProgress::MaxSkillPoints);
    };
    const auto buy = [&] {
        VQ_UIManager::Instance()->ShowPage(Page::GACHA_PACKS_PAGE);
        page.UpgradationGachaPackOpenClicked(packs->GetAllUpgradationPacks().front());
        const std::string title = CGenericDB::Get()->m_TxtTitle->Text;
        CGenericDB::Get()->OnNoClick();
        return title;
    };
    complete(1001);
    EXPECT_EQ(buy(), "CONFIRMATION"); // the other players can still improve
    EXPECT_FALSE(train(1001));
    EXPECT_TRUE(train(1009));
    std::ranges::for_each(packs->GetOwnedPlayersFromUsersTeam(), complete);
    EXPECT_EQ(buy(), "ALL AT THEIR BEST");

    Game().ChangeToTeamUpgradeState();
    AdvanceFrames(2);
    EXPECT_EQ(Get<CTeamUpgradeManagement>(Page::TEAM_UPGRADE).m_Hint->Text, "No player of your eleven can get any better.");
}

TEST_F(Squad, PacksHoldCardsForATeamThatIsNewToTheUser) {
    S::m_CurrentTeamIdMode = S::TeamIdMode::QuickMatch;
    S::SetUserTeamID(40011);
    Game().SetUserTeamPlayerData();
    VQ_UIManager::Instance()->ShowPage(Page::GACHA_PACKS_PAGE);
    const auto packs = Gacha::GachaManager::Instance;
    EXPECT_FALSE(packs->OpenUpgradationPackOverMyTeam(packs->GetAllUpgradationPacks().front().ID).empty());
}
TEST_F(Squad, PacksHoldCardsForTheTeamThatTheUserHasChosen) {
    constexpr int own = 40011, other = 40012;
    S::m_CurrentTeamIdMode = S::TeamIdMode::QuickMatch;
    S::SetUserTeamID(own);
    using Cup = S::ETournamentMode;
    using enum S::TeamIdMode;
    for (auto* tour : {&CGameFSM::S_FSM->m_CurrentQPLTour, &CGameFSM::S_FSM->m_CurrentGroupFixtureTour})
        *tour = std::make_shared<CWorldTour>();
    CGameFSM::S_FSM->m_CurrentQPLTour->m_UserTeamId = other;
    for (const auto& [teams, cup, trained] : std::initializer_list<std::tuple<S::TeamIdMode, Cup, int>>{
             {NONE, Cup::None, own},
             {TestMatch, Cup::None, other},
             {WorldCup2019RR, Cup::RoundRobin, other},
             {T20WorldCup2016GM, Cup::GroupFixture, own}, // he has not chosen a team for this cup yet
             {WorldCup2019RR, Cup::None, own},            // on the page with all tournaments
             {ZRTVault, Cup::None, own},
             {FlashbackSuperOver, Cup::None, own},
             {Worldcup2023, Cup::WorldCup2023, own},
             {Multiplayer, Cup::None, own}}) {
        S::m_CurrentTeamIdMode = teams;
        S::m_CurrentTournamentMode = cup;
        S::SetUserTeamID(other);
        EXPECT_EQ(S::TrainedTeamID(), trained) << NameOf(teams);
    }
}

TEST_F(Squad, WhoTrainsReadsHowFarTheNextStepIs) {
    const int id = 1009; // a player whose best skill is bowling
    const auto steps = PlayerProgress::UpgradeThresholds(Player(id), Skill::Bowling);
    const int way = steps[1] - steps[0];
    ASSERT_GT(way, 2);
    TrainingCards::Add({{id, 1}});
    EXPECT_EQ(TrainingCards::UseAllCards(id),
              "1 point for his bowling. His next step is " + std::to_string(way - 1) + " points away.");
    ASSERT_TRUE(WaitUntil([=] { return PlayerProgress::Points(Player(id), Skill::Bowling) == steps[0] + 1; }, 5));

    // Most players field better than they bat, but a batsman still trains batting.
    const auto cards = Cards();
    const auto batsman = std::ranges::find_if(*cards, [](const PlayerCard& card) {
        return card.GetFieldingScore() > card.GetBattingScore() && card.GetBattingScore() > card.GetBowlingScore();
    });
    ASSERT_NE(batsman, cards->end());
    TrainingCards::Add({{batsman->m_PlayerId, 1}});
    EXPECT_TRUE(TrainingCards::UseAllCards(batsman->m_PlayerId).starts_with("1 point for his batting."));

    // If the player database raises a player's level, the player's points rise with it.
    Preferences::Set(PlayerProgress::SkillLevelKey(id, Skill::Bowling), 1);
    EXPECT_EQ(PlayerProgress::Points(Player(id), Skill::Bowling), steps[1]);
}

TEST_F(Squad, AnUpgradeThatAnOlderGameDidNotFinishCostsNothing) {
    const std::string key = "SquadOrder_" + PlayfabManager::PlayfabId;
    const int coins = S::GetUserCurrency();
    for (const bool isPaid : {false, true}) { // `isPaid`: that game was killed after the payment, not before it
        const std::string once = isPaid ? "one" : "other";
        Preferences::Set(key, R"({"Coins":1000,"Values":{},"Rested":0,"Once":")" + once + "\"}");
        if (isPaid) Service<Backend>().ChangeCurrency("GC", -1000, {once, {}});
        Game().ChangeStateToMainMenu();
        AdvanceTime(2);
        EXPECT_EQ(S::GetUserCurrency(), coins);
        EXPECT_FALSE(Preferences::Has(key) || Preferences::Has("Owed_" + PlayfabManager::PlayfabId));
    }
}

TEST_F(Squad, TheTeamUpgradeSpendsItsBudgetOnceOverTheEleven) {
    AddCoins(5000); // exactly enough for three blocks
    Game().ChangeToTeamUpgradeState();
    AdvanceFrames(2);
    auto& page = Get<CTeamUpgradeManagement>(Page::TEAM_UPGRADE);
    ASSERT_EQ(page.playerList.size(), 11u);
    const float before = std::stof(page.overallTeamText->Text);
    for (int i = 0; i < 4; ++i) page.OnClickPlus(); // each tap plans 10000 coins more, and the user cannot pay the fourth
    EXPECT_EQ(page.totalMoney, 30000);
    EXPECT_EQ(page.upgradeCost->Text, "30000");
    page.OnClickMinus();
    EXPECT_EQ(page.totalMoney, 20000);
    const auto shown = [&page] { // ratings of the eleven, without the colour tags of planned upgrades
        std::vector<std::array<int, 3>> numbers;
        for (const auto& strip : page.playerList) {
            auto& of = numbers.emplace_back();
            for (size_t k = 0; const auto& label : {strip->m_TxtBatting, strip->m_TxtBowling, strip->m_TxtFielding})
                of[k++] = std::stoi(label->Text.substr(label->Text.find('>') + 1));
        }
        return numbers;
    };
    const auto inSquad = [&page] {
        const auto cards = Cards();
        std::vector<std::array<int, 3>> numbers;
        for (const auto& strip : page.playerList) {
            const auto& card = *SquadPages::FindCard(cards, strip->m_Id);
            numbers.push_back({card.GetBattingScore(), card.GetBowlingScore(), card.GetFieldingScore()});
        }
        return numbers;
    };
    const auto promised = shown();
    EXPECT_NE(promised, inSquad());
    const std::string side = page.overallTeamText->Text;
    EXPECT_GE(std::stof(side.substr(side.find('>') + 1)), before + 0.5f) << "nobody feels what 20000 coins have brought";
    int64_t price = 0;
    std::map<int, std::array<int, 3>> expected;
    for (size_t i = 0; i < 11; ++i)
        for (const Skill skill : PlayerProgress::AllSkills) {
            const auto& player = Player(page.playerList[i]->m_Id);
            const int bought = page.playerUpgradeDataArray[i][static_cast<size_t>(skill)];
            const int points = PlayerProgress::Points(player, skill) + bought;
            price += int64_t{bought} * PlayerProgress::PriceOfSkillPoint(player, skill);
            expected[player.m_iID][static_cast<size_t>(skill)] = points;
            if (bought == 0) continue;
            const auto steps = PlayerProgress::UpgradeThresholds(player, skill);
            EXPECT_NE(std::ranges::find(steps, points), steps.end()) << "points on the way to a step make nobody better";
        }
    EXPECT_GT(price, 0);
    EXPECT_LE(price, 20000);
    EXPECT_NE(page.m_Hint->Text.find(std::to_string(price) + " coins"), std::string::npos) << page.m_Hint->Text;
    const int coins = S::GetUserCurrency();
    page.OnClickUpgrade();
    page.OnClickUpgrade();
    ASSERT_TRUE(WaitUntil([&] { return page.totalMoney == 0; }, 5));
    EXPECT_TRUE(WaitUntil([&] { return S::GetUserCurrency() == coins - price; }, 5));
    for (const auto& [id, points] : expected)
        for (const Skill skill : PlayerProgress::AllSkills) {
            const auto& player = Player(id);
            EXPECT_EQ(PlayerProgress::Points(player, skill), points[static_cast<size_t>(skill)]);
            EXPECT_EQ(PlayerProgress::LevelReachedWith(player, skill, PlayerProgress::Points(player, skill)),
                      PlayerProgress::Level(player, skill));
        }
    EXPECT_EQ(inSquad(), promised);
    EXPECT_TRUE(WaitUntil([&] { return shown() == promised; }, 5));
}

TEST_F(Squad, ATiredPlayerIsPaidForOrReplaced) {
    const int id = Cards()->at(2).m_PlayerId, coins = S::GetUserCurrency();
    MakePlayerTired(id, 700);
    Game().ChangeToUpgradeBeforeMatch();
    AdvanceFrames(2);
    auto& popup = Get<CFatigueOutPopUp>(Page::FATIGUE_POPUP);
    ASSERT_TRUE(popup.Active);
    EXPECT_EQ(popup.playerID, id);
    EXPECT_EQ(popup.m_ReplenishText->Text, "700");
    popup.OnClickSubstitute();
    AdvanceFrames(2);
    auto& squad = Get<CTeamManagement>(Page::TEAM_MANAGEMENT);
    EXPECT_TRUE(squad.substitutesToggle->Value());
    EXPECT_FALSE(squad.playingToggle->Value());
    EXPECT_FALSE(popup.Active);
    EXPECT_TRUE(S::GetIsPlayerFatigue(id));

    Game().ChangeToUpgradeBeforeMatch();
    AdvanceFrames(2);
    popup.OnClickReplenish();
    ASSERT_TRUE(WaitUntil([&] { return !S::GetIsPlayerFatigue(id); }, 5));
    EXPECT_EQ(S::GetPlayerCurrentFatigue(id), 0);
    EXPECT_TRUE(WaitUntil([&] { return S::GetUserCurrency() == coins - 700; }, 5));
    Game().ChangeToUpgradeBeforeMatch();
    AdvanceFrames(2);
    EXPECT_TRUE(Game().IsCurrentState(Event::UPGRADE_BEFORE_MATCH));
    const auto& tiles = Get<CUpgradePlayerBeforeGame>(Page::UPGRADE_BEFORE_MATCH);
    EXPECT_EQ(tiles._cPlayerTileBeforeMatchRef.size(), 11u);
    EXPECT_EQ(tiles.sixTileHolder->InChildren<CPlayerTileBeforeMatch>(Search::Active).size(), 6u);
}

TEST_F(Squad, WhoeverIsTiredInASaveIsFresh) {
    const int tired = Cards()->at(8).m_PlayerId;
    MakePlayerTired(tired, 500);
    S::SetPlayerEndFatigueTime(tired, "01-01-2090 00:00:00");
    Game().TransitionTo(Event::MY_TEAM_STATE);
    Game().TransitionTo(Event::MAINMENU_STATE);
    ASSERT_TRUE(WaitUntil([&] { return !S::GetIsPlayerFatigue(tired); }, 5));
    EXPECT_EQ(S::GetPlayerCurrentFatigue(tired), 0);
}

TEST_F(Squad, WhoPlaysIsAskedInOnePlace) {
    for (const int id : Game().PlayerIds)
        S::SetPlayerPartofEleven(id, false); // older versions of the game left nobody in the eleven after a tournament's match
    Game().ChangeToTeamUpgradeState();
    AdvanceFrames(2);
    const auto& page = Get<CTeamUpgradeManagement>(Page::TEAM_UPGRADE);
    ASSERT_EQ(page.playerList.size(), 11u);
    EXPECT_GT(page.batOverall, 0);
    const auto cards = Cards();
    EXPECT_EQ(page.playerList[0]->m_TxtBatting->Text,
              std::to_string(SquadPages::FindCard(cards, page.playerList[0]->m_Id)->GetBattingScore()));
}

TEST_F(Squad, ACupRatesASideAsTheMenuDoes) {
    const int rating = S::SetTeamOverallValue().Result();
    const auto& cup = *Tournaments::FindCup(S::ETournamentMode::RoundRobin);
    S::m_CurrentTournamentMode = cup.Tournament;
    S::m_CurrentTeamIdMode = cup.Teams;
    Game().ChangeStateToTeamSelection();
    AdvanceFrames(3);
    const auto& tiles = Get<CTournamentTeamSelection>(Page::NEW_TEAM_SELECTION).m_Tiles;
    const auto own = std::ranges::find_if(tiles, [](const auto& tile) { return tile->TeamId == S::UserTeamID(); });
    ASSERT_NE(own, tiles.end());
    EXPECT_EQ((*own)->m_Overall->Text, std::to_string(rating));
}

TEST_F(Squad, WhatWasSpentOnASideIsSeenBeforeItIsChosen) {
    const int own = S::UserTeamID(), other = S::OppoTeamID();
    const auto isBetter = [own] {
        return RateTeam(own, 11, true).Result().m_Fielding > RateTeam(own, 11, false).Result().m_Fielding;
    };
    EXPECT_FALSE(isBetter());
    for (const int id : DataManager::Instance()->GetPlayersOfTeam(own))
        Preferences::Set(PlayerProgress::SkillLevelKey(id, Skill::Fielding), 2);
    EXPECT_TRUE(isBetter());
    const int overall = S::GetTeamStrength(own).Result();
    S::SetUserTeamID(other);
    EXPECT_TRUE(isBetter()) << "his upgrades seem lost";
    EXPECT_EQ(S::GetTeamStrength(own).Result(), overall);
}

TEST_F(Squad, AConfirmedLineUpIsPlayedInEveryMode) {
    S::m_CurrentTeamIdMode = S::TeamIdMode::TestMatch;
    auto cards = Cards();
    const int leaves = cards->front().m_PlayerId;
    const auto comes = std::ranges::find(*cards, false, &PlayerCard::m_IsInPlaying11)->m_PlayerId;
    ASSERT_TRUE(SquadPages::SwapPlayers(cards, leaves, comes));
    S::SetPlayerCardsOnServer(S::UserTeamID(), cards);
    EXPECT_TRUE(SquadPages::FindCard(Cards(), comes)->m_IsInPlaying11);
    S::m_CurrentTeamIdMode = S::TeamIdMode::QuickMatch; // quick matches have a line-up of their own
    EXPECT_FALSE(SquadPages::FindCard(Cards(), comes)->m_IsInPlaying11);
}

TEST_F(Squad, APlayerWhomNoListKnowsIsOnlyAName) {
    auto cards = Cards();
    cards->front().m_PlayerId = 999999;
    cards->front().m_PlayerName = "Nobody Knows";
    S::SetPlayerCardsOnServer(S::UserTeamID(), cards);
    Game().ChangeStateToMainMenu();
    CarryOutSteps(
        "wait \"QUICK MATCH\"\npause 1\ntap Team\nwait \"ALL PLAYERS\"\npause 0.5\ntap \"PLAYING 11\"\nwait \"SAVE\"\npause 0.5\n"
        "tap \"Nobody Knows\"\npause 0.5\nkey escape\nwait \"ALL PLAYERS\"");
}

TEST_F(Squad, ThePagesOfTheSquadShowAndStoreWhoPlays) {
    Game().ChangeToTeamManagement();
    AdvanceFrames(2);
    auto& squad = Get<CTeamManagement>(Page::TEAM_MANAGEMENT);
    ASSERT_EQ(squad._playingEleven.size(), 11u);
    EXPECT_EQ(squad._substitutes.size(), 4u);
    const auto open = [&] {
        return std::ranges::count_if(squad._mainTileButtonRef, [](const auto& holder) { return holder->IsActive(); });
    };
    squad.OnClickTile(*squad._playingEleven[3]);
    squad.OnClickTile(*squad._playingEleven[5]);
    EXPECT_EQ(open(), 1);
    EXPECT_TRUE(squad._mainTileButtonRef[5]->IsActive());
    squad.OnClickTile(*squad._playingEleven[5]);
    EXPECT_EQ(open(), 0);

    const int leaves = squad._playingEleven[0]->m_id;
    squad.onClickSwap(*squad._playingEleven[0]);
    AdvanceFrames(2);
    auto& lineUp = Get<CPlayerSelectionPage>(Page::SWAP_PAGE);
    EXPECT_EQ(lineUp.m_TxtNext->Text, "SAVE");
    // the player is selected, because the page was opened with that player's swap button
    ASSERT_TRUE(lineUp.m_SelectedPlaying11Tile);
    const auto comes = std::ranges::find_if(lineUp.m_NonPlaying11TilesDic,
                                            [](const auto& entry) { return entry.second.m_playerType == Role::Batsman; });
    const int coming = comes->second.m_PlayerId;
    lineUp.OnNonPlaying11Selected(comes->first);
    lineUp.OnClickNext();
    AdvanceFrames(3);
    EXPECT_TRUE(Game().IsCurrentState(Event::TEAM_MANAGEMENT_STATE)) << "no match follows";
    for (const auto mode : {S::TeamIdMode::CareerMode, S::TeamIdMode::QuickMatch}) { // both modes use the same team
        S::m_CurrentTeamIdMode = mode;
        EXPECT_FALSE(SquadPages::FindCard(Cards(), leaves)->m_IsInPlaying11);
        EXPECT_TRUE(SquadPages::FindCard(Cards(), coming)->m_IsInPlaying11);
    }
    EXPECT_FALSE(S::GetPlayerPartofEleven(leaves));
    EXPECT_TRUE(S::GetPlayerPartofEleven(coming));
}

TEST_F(Squad, TheOlderPagesChooseAVoiceAndASide) {
    const int coins = S::GetUserCurrency();
    OpenScene("scenes/Squad", true);
    ASSERT_TRUE(WaitUntil([&] { return S::GetUserCurrency() > coins; }, 5)); // this scene gives the user many coins
    AdvanceFrames(2);
    Game().TransitionTo(Event::MAINMENU_STATE);
    CarryOutSteps(
        "wait \"VOICES\"\ntap \"VOICES\"\nwait \"HINDI\"\npause 0.3\ntap \"HINDI\"\ntap Voices/Head/Back\ngone \"HINDI\"");
    EXPECT_EQ(S::GetSelectedCommentryLanguage(), CommentaryManager_LanguageType::Varek_Moltz_Hindi);
    CarryOutSteps("tap \"SIDES\"\nwait \"THE WORLD CUPS\"\npause 0.5\ntap \"MEN'S T20 WORLD CUP\"\npause 0.5\ntap Enter\nwait "
                  "\"PAY\"\npause 0.3");
    CarryOutSteps(
        "tap \"PAY\"\ngone \"PAY\"\ntap \"PLAY\"\nwait \"2 OVERS MATCH\"\ntap \"AUSTRALIA\"\ntap \"CONTINUE\"\nwait \"GROUP B\"");
    EXPECT_EQ(DataManager::Instance()->GetTeamDataByID(S::UserTeamID(), S::TeamIdMode::DefaultMode)->Name, "Australia");
}

TEST_F(Squad, TheSwapPagesKeepTheirRules) {
    const int coins = S::GetUserCurrency();
    OpenScene("scenes/Squad", true);
    ASSERT_TRUE(WaitUntil([&] { return S::GetUserCurrency() > coins; }, 5)); // this scene gives the user many coins
    const auto pages = FindAllInScenes<CSwapPanel>();
    ASSERT_EQ(pages.size(), 1u);
    AdvanceFrames(2);
    const auto who = [&](bool plays, size_t at = 0) {
        const auto cards = Cards(); // keeps the cards alive during the loop
        for (const PlayerCard& card : *cards)
            if (card.m_IsInPlaying11 == plays && at-- == 0) return card.m_PlayerId;
        return 0;
    };
    const auto far = [](int id) { DataManager::Instance()->GetPlayerDataById(id)->IsOverseas = true; };
    for (size_t i = 1; i <= 4; ++i) far(who(true, i));
    far(who(false));
    Game().TransitionTo(Event::MAINMENU_STATE);
    CarryOutSteps("tap \"SWAP ONE\"\npause 0.5");
    auto& page = *pages.front();
    ASSERT_TRUE(page.Active);
    EXPECT_EQ(page.overSeasPlayers, 4);
    ASSERT_EQ(page._cSubstitutePlayerRef.size(), 4u);
    const int own = page.mainPlayer->m_ID, fifth = page._cSubstitutePlayerRef[0]->m_ID,
              local = page._cSubstitutePlayerRef[1]->m_ID;
    page.swap(page._cSubstitutePlayerRef[0]);
    AdvanceFrames(2);
    EXPECT_EQ(page.mainPlayer->m_ID, own) << "a fifth from overseas";
    EXPECT_FALSE(SquadPages::FindCard(Cards(), fifth)->m_IsInPlaying11);
    const bool ledTheSide = SquadPages::FindCard(Cards(), own)->m_IsCaptain;
    page.swap(page._cSubstitutePlayerRef[1]);
    AdvanceFrames(2);
    EXPECT_EQ(page.mainPlayer->m_ID, local);
    EXPECT_EQ(SquadPages::FindCard(Cards(), local)->m_IsCaptain, ledTheSide);
    EXPECT_EQ(std::ranges::count_if(*Cards(), &PlayerCard::m_IsInPlaying11), 11);

    Game().TransitionTo(Event::MAINMENU_STATE);
    CarryOutSteps("tap \"SWAP LISTS\"\npause 0.5");
    auto& lists = *FindAllInScenes<CSwapPanelNew>().front();
    const auto tile = [&](bool plays, Role role) {
        for (const auto& found : lists.Object().InChildren<CSwapPlayerTile>(Search::Active))
            if (const auto* card = found->GetPlayerCard(); card && card->m_IsInPlaying11 == plays && card->m_playerType == role)
                return found;
        return Ref<CSwapPlayerTile>();
    };
    const auto bowler = tile(true, Role::Bowler), waiting = tile(false, Role::Bowler), keeper = tile(false, Role::WicketKeeper);
    bowler->OnPlayerSelect();
    EXPECT_FALSE(keeper->m_Btn->IsUsable);
    EXPECT_TRUE(waiting->m_Btn->IsUsable);
    EXPECT_FALSE(lists.m_BtnSwap->IsActive());
    waiting->OnPlayerSelect();
    EXPECT_TRUE(lists.m_BtnSwap->IsActive());
    const int out = bowler->m_PlayerId, in = waiting->m_PlayerId;
    lists.Swap();
    EXPECT_EQ(bowler->m_PlayerId, in);
    EXPECT_FALSE(lists.m_BtnSwap->IsActive());
    EXPECT_FALSE(SquadPages::FindCard(Cards(), out)->m_IsInPlaying11);

    lists.OnPlayerTileBeginDrag(bowler);
    keeper->OnDrop(); // a player with another role cannot be swapped in
    EXPECT_FALSE(lists.m_SwapComplete);
    waiting->OnDrop();
    EXPECT_TRUE(lists.m_SwapComplete);
    AdvanceFrames(2);
    EXPECT_TRUE(SquadPages::FindCard(Cards(), out)->m_IsInPlaying11);
    EXPECT_EQ(bowler->Object().Parent(), lists.m_SubstituteContent);
    Game().TransitionTo(Event::SWAP_PLAYER_STATE);
    lists.Object().Find("Back")->Get<Button>()->Click();
    AdvanceFrames(2);
    EXPECT_FALSE(Game().IsCurrentState(Event::SWAP_PLAYER_STATE));
}

class SquadRulesTest : public GameTest {};
TEST_F(SquadRulesTest, StepsShotsAndCoins) {
    CQBModelPlayer player;
    player.m_iID = 77;
    for (const auto& [value, power] : {std::pair("40", "50"), {"70", "60"}, {"60", "55"}, {"100", "90"}})
        player.ListOfBattingUpgrade.emplace_back(value, power, "50", "50", "50");
    player.ListOfFieldingUpgrade.emplace_back("40", "50", "50", "50", "50");
    // Every reached step counts: 65 points reach the steps of 40 and 60 points, although one of 70 comes between them.
    EXPECT_EQ(PlayerProgress::LevelReachedWith(player, Skill::Batting, 65), 1);
    EXPECT_EQ(PlayerProgress::LevelReachedWith(player, Skill::Batting, 100), 3);
    EXPECT_EQ(PlayerProgress::LevelReachedWith(player, Skill::Fielding, 100), 0);
    EXPECT_EQ(PlayerProgress::DescribeGains(player, Skill::Batting, 0, 3), "Power +40\nShots +11\n");
    // the step also lowers Power, which is not shown
    EXPECT_EQ(PlayerProgress::DescribeGains(player, Skill::Batting, 1, 2), "Shots +3\n");
    EXPECT_EQ(PlayerProgress::Attributes(player, {3, 0, 0}).m_Batting.Power, 90);
    for (const auto& [coins, text] : std::initializer_list<std::pair<int, const char*>>{
             {99998, "99998"}, {99999, "1 L"}, {250000, "2.5 L"}, {9999999, "1 CR"}, {123450000, "12.34 CR"}})
        EXPECT_EQ(PlayerProgress::ShortenCoins(coins), text);

    CPlayerUpgradeManager manager;
    manager.m_PowerWeight = 50;
    manager.m_PlayerUpgradeConfig.m_RankUpInfo = {{1, 3, 60, 2, {{1}, {2}}}, {2, 10, 70, 3, {{1}}}};
    EXPECT_EQ(manager.GetBattingAtrributes(2, 1).Power, 63); // 50, plus 3 × 1 point for rank 1 and 2 × 5 points for rank 2
    EXPECT_EQ(manager.GetUpgradedBowlingAttributes({50, 90, 90, 90}, 1).Swing, 60);
    EXPECT_THROW(manager.GetMaxEnergyFromRank(9), std::out_of_range);
}
