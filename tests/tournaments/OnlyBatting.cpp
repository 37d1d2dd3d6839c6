// The series in which the user only bats, and what else stands beside the tournaments.
#include "tournaments/OnlyBatting.h"
#include "data/CGameSettings_Cards.h"
#include "data/CGameSettings_Innings.h"
#include "data/CGameSettings_Preferences.h"
#include "flow/CGameFSM.h"
#include "flow/CGameFSMEnums.h"
#include "foundation/EUIPageId.h"
#include "match/CInGameStateEnums.h"
#include "match/WholeMatch.h"
#include "officials/CeremonyStates.h"
#include "platform/animation/Animator.h"
#include "platform/application/Application.h"
#include "platform/assets/Assets.h"
#include "platform/core/Describe.h"
#include "platform/storage/Storage.h"
#include "presentation/CCommentary.h"
#include "presentation/CommentaryManager.h"
#include "scoring/CMatchDataVO.h"
#include "scoring/CMatchScoreManager.h"
#include "tournaments/TournamentEnums.h"
#include "tournaments/TournamentPages.h"

using Event = CGameState_StateEvents;

class OnlyBats : public WholeMatch {
protected:
    void Open(const char* side) {
        Do("tap \"TOURNAMENTS\"\npause 0.7\ntap \"ALL TOURNAMENTS\"\nwait \"ONLY BATTING\"\npause 0.5\ntap \"ONLY "
           "BATTING\"\npause 0.5\n"
           "wait \"WHOM DO YOU BAT FOR?\"\ntap \"" +
           std::string(side) + "\"\nwait \"ANOTHER SIDE\"\npause 0.3");
    }
    void Chase() {
        Log::IsOn = true;
        S::SetHasShownGameAssistIntro(false); // the coach has introduced himself
        Do("tap \"BAT\"\nwait \"WHO OPENS THE BATTING?\"");
        PlayUntil([] { return static_cast<bool>(Shown(Page::BATTING_CONTROL_PAGE)); });
        EXPECT_EQ(Score->GetTargetScore(), Game->OnlyBattingTargetScore);
    }
    void ComeBack() {
        PlayUntil([this] { return Game->IsCurrentState(Event::ONLY_BATTING_TOURNAMENT_MAP_STATE); });
        Pass(1);
    }
};

TEST_F(OnlyBats, GoFromCountryToCountry) {
    Open("INDIA");
    const int coins = S::GetUserCurrency();
    Chase();
    Score->m_UserMatchData->m_TotalWickets = 10; // the next ball ends it
    PlayUntil([] { return S::bMatchEnded; });
    Score->m_UserMatchData->m_TotalScore = 19; // a tie is not enough, and there is no super over
    ComeBack();
    EXPECT_EQ(Preferences::Get("OnlyBattingLevel", -1), 0);
    EXPECT_EQ(S::GetUserCurrency(), coins);
    Chase();
    Score->m_UserMatchData->m_TotalScore = 30;
    ComeBack();
    Do("wait \"TARGET PASSED\"\ntap \"OK\"");
    EXPECT_EQ(S::GetUserCurrency(), coins + 150);
    EXPECT_EQ(Preferences::Get("OnlyBattingLevel", -1), 2) << "nobody plays for the country in between";
    Do("expect Foot \"Score 27 in 3 overs\"\ntap \"NEPAL\"\nexpect Foot \"Score 20 in 2 overs\"\ntap \"PAKISTAN\"\nexpect Foot "
       "\"Score 20\"\ntap Home\n"
       "wait \"QUICK MATCH\"");
}

// The page may be gone before the account answers, and the next match won by then.
TEST_F(OnlyBats, PayEachWinOnce) {
    const int coins = S::GetUserCurrency();
    Score->MatchResult = CWorldTourTeam_EMatchStatus::WIN;
    Game->OnlyBattingOpponentTeamLevel = 0;
    const auto payOut = [] {
        const auto page = SceneObject::Create("Page")->Add<Behaviour>();
        page->Run(OnlyBatting::PayOut());
        return page;
    };
    OnlyBatting::Book();
    const auto page = payOut();
    Frames(1);
    Destroy(Ref<SceneObject>(&page->Object()));
    Pass(0.5f);
    OnlyBatting::Book(); // the second time it brings a third
    payOut();
    EXPECT_TRUE(Wait([&] { return S::GetUserCurrency() == coins + 200; }, 3)) << S::GetUserCurrency() - coins;
    payOut();
    Pass(1);
    EXPECT_EQ(S::GetUserCurrency(), coins + 200);
}

TEST_F(OnlyBats, BringTheCupAtLast) {
    Preferences::Set("OnlyBattingLevel", 12);
    Open("SOUTH AFRICA"); // which would be the last
    const int coins = S::GetUserCurrency();
    Do("expect Foot \"Score 132\"");
    Chase();
    Score->m_UserMatchData->m_TotalScore = 140;
    PlayUntil([] { return IsIn(CInGameState_StateEvents::CupceremonyState); });
    const auto line = CommentaryManager::lastplayed;
    EXPECT_TRUE(line && line->Object().Parent()->Name == "tournamentwin") << "what was skipped before is another scene";
    Pass(1);
    Game->OnSkipButtonClick();
    PlayUntil([] { return static_cast<bool>(Shown(Page::MAIN_MENU_PAGE)); });
    EXPECT_EQ(Preferences::Get("OnlyBattingLevel", -1), 0) << "it can be played once more";
    Do("wait \"TARGET PASSED\"\nexpect \"1950 COINS\"\ntap \"OK\"");
    EXPECT_EQ(S::GetUserCurrency(), coins + 1950);
}

TEST_F(Play, CheerLeadersDanceTheSame) {
    const auto stage = Instantiate(*Load<SceneObject>("templates/CheerStage"));
    const auto troupe = stage->Get<CCheerLeader>();
    troupe->m_lstOfAnimation = {"kick"};
    Frames(3);
    ASSERT_EQ(troupe->m_AnimCheerLeaders.size(), 6u);
    for (const auto& dancer : troupe->m_AnimCheerLeaders) {
        ASSERT_TRUE(dancer->State());
        EXPECT_EQ(dancer->State()->Name, "kick");
    }
}
