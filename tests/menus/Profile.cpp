// The player's figures after a match and on his profile.
#include "data/CGameSettings_Innings.h"
#include "data/DataManager.h"
#include "flow/CGameFSM.h"
#include "flow/GameModes.h"
#include "foundation/EUIPageId.h"
#include "match/WholeMatch.h"
#include "menus/UserProfileManager.h"
#include "menus/UserProfilePage.h"
#include "platform/core/Ref.h"
#include "platform/interface/Interface.h"
#include "scoring/CMatchDataVO.h"
#include "scoring/CMatchScoreManager.h"

class Profile : public WholeMatch {};
TEST_F(Profile, TellsOfTheMatchJustPlayed) {
    Prepare();
    S::MaxBallToLoopAGame = 2 * S::m_ballsPerOver;
    Game->TossPlayerSelectedBattingCallback();
    PlayToTheEnd();
    const int runs = Score->m_UserMatchData->m_TotalScore, wickets = Score->m_OpponentMatchData->m_TotalWickets;
    const auto record = Game->m_UserProfileManager->GetOverBasedProfileData(2);
    ASSERT_TRUE(record);
    EXPECT_EQ(record->TotalMatches, 1);
    Do("pause 1\ntap Header/Profile\nwait \"YOUR PROFILE\"\npause 0.3");
    const auto page = Shown(Page::USER_PROFILE_PAGE).As<UserProfilePage>();
    const auto text = [&](const char* name) { return page->m_PerformmanceTemplateList.at(0)->Find(name)->Get<Label>()->Text; };
    EXPECT_EQ(text("Overs"), "2");
    EXPECT_EQ(text("Matches"), "1");
    EXPECT_EQ(text("Content/Team"), "INDIA");
    EXPECT_EQ(text("Content/Runs"), runs ? std::to_string(runs) : "-");
    EXPECT_EQ(text("Content/Wickets"), wickets ? std::to_string(wickets) : "-");
}
TEST_F(Profile, CountsEveryMatchWithThoseOfItsLength) {
    const auto counted = [](CGameFSM_EGameMode mode, int overs) {
        CGameFSM::S_FSM->CurrentGameMode = mode;
        S::MaxBallToLoopAGame = static_cast<int16_t>(overs * S::m_ballsPerOver);
        return UserProfileData::LengthOfMatch();
    };
    using enum CGameFSM_EGameMode;
    EXPECT_EQ(counted(FlashbackSuperOver, 1), 2);
    EXPECT_EQ(counted(QuickMatch, 5), 5);
    EXPECT_EQ(counted(CareerModeCompleteMatch, 8), 10);
    EXPECT_EQ(counted(QuickMatch, 50), 50);
    EXPECT_EQ(counted(TestMatch, 10), 90) << "ten overs a day";
}
TEST_F(Profile, BeginsWithTheMatchesHePlaysMost) {
    const auto profiles = Game->m_UserProfileManager;
    for (const auto [overs, matches] : {std::pair(5, 3), {10, 3}, {50, 7}, {90, 3}}) {
        const auto record = profiles->GetOverBasedProfileData(overs);
        record->TotalMatches = matches;
        record->FiftyCount = overs == 50;
        if (overs == 50) record->mostPlayedTeams = {{41001, 4}, {40009, 3}};
        profiles->SetOverBasedProfileData(record, overs);
        profiles->SaveUserProfileData();
    }
    Do("tap Header/Profile\nwait \"YOUR PROFILE\"\npause 0.3\nexpect Cards \"SALTMARSH HERONS\"");
    const auto page = Shown(Page::USER_PROFILE_PAGE).As<UserProfilePage>();
    EXPECT_EQ(std::tuple(page->Rank_1, page->Rank_2, page->Rank_3), std::tuple(50, 5, 10));
    Do("tap \"ALL FIGURES\"\nexpect Rows \"1,0\"\ntap \"SUMMARY\"\ntap \"ALL FIGURES\"\ntap \"SUMMARY\"");
    EXPECT_EQ(page->m_PerformmanceTemplateList.size(), 3u);
}
