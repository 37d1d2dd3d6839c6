// Tests that every commentator has a recording for every event.
#include "data/BallEnums.h"
#include "data/BattingEnums.h"
#include "data/CGameSettings_Cards.h"
#include "data/CGameSettings_Preferences.h"
#include "fielding/FieldingEnums.h"
#include "flow/CGameFSM.h"
#include "flow/CGameFSMEnums.h"
#include "match/WholeMatch.h"
#include "platform/assets/Assets.h"
#include "platform/audio/Audio.h"
#include "platform/core/Describe.h"
#include "platform/core/Objects.h"
#include "platform/services/ServiceRequestQueue.h"
#include "presentation/CCommentary.h"
#include "presentation/CGameSoundManager.h"
#include "presentation/CommentaryManager.h"
#include "presentation/CommentaryManagerEnums.h"

class Commentators : public GameTest {
protected:
    std::shared_ptr<SceneObject> LoadObjectAsset(const char* key) {
        const auto task = Fetch<SceneObject>(key);
        EXPECT_TRUE(WaitUntil([&] { return task.IsDone(); }));
        return task.Result();
    }
};
TEST_F(Commentators, SpeakOfEveryEvent) {
    using Manager = CommentaryManager;
    for (const auto& [pack, who, language] :
         {std::tuple("", Manager::Commentator::Varek_Moltz, Manager::LanguageType::Varek_Moltz_English),
          {"Commentary_Varek_Moltz_Hindi", Manager::Commentator::Varek_Moltz, Manager::LanguageType::Varek_Moltz_Hindi},
          {"EZRO_English_Default_Eng_Hindi", Manager::Commentator::Ezro_Quarnel, Manager::LanguageType::EZRO_English}}) {
        SCOPED_TRACE(pack);
        CGameSettings::SetCommentaryData(who, language);
        const auto speaker = FindFirstInScenes<Manager>() ? FindFirstInScenes<Manager>()
                                                          : Instantiate(*LoadObjectAsset("SoundManager"))->Get<Manager>();
        if (*pack) Instantiate(*LoadObjectAsset(pack));
        AdvanceFrames(3);
        std::set<std::string> told;
        for (const auto& data : speaker->GetCommentatorData()) {
            const auto isForAnyBall = [](const Ref<CCommentary>& line) {
                return line->m_clip && line->m_clip->Seconds > 0.3f &&
                       line->m_ShotHitRegion == CHitRegionTypes_RegionType::None &&
                       line->m_BallPitchingRegion == CGameSettings_eBallPitchingRegion::None &&
                       line->m_FieldingState == CFieldingState_StateEvents::None;
            };
            if (std::ranges::any_of(data.m_Commentries, isForAnyBall)) told.insert(NameOf(data.m_Type));
        }
        EXPECT_EQ(told.size(), 38u) << "of the 41, three are asked for by nobody";
    }
}
class RentedVoice : public WholeMatch {
protected:
    void SetUp() override { GameTest::SetUp(); }
};
TEST_F(RentedVoice, IsPaidOnceThoughTheGameClosesAtOnce) {
    const std::string choose = "tap Header/Voice\nwait \"COMMENTARY\"\npause 0.3\ntap EZRO_ENGLISH\npause 0.3\n";
    RunInKilledProcess([&] {
        LaunchToMainMenu(true);
        S::DeductUserCurrency(S::GetUserCurrency() - 200); // exactly enough
        AdvanceTime(1);
        SimulatedBackendFault = [isPaid = false](std::string_view request) mutable -> std::optional<std::string> {
            if (isPaid) _exit(HasFailure());
            isPaid = request == "ChangeCurrency";
            return std::nullopt;
        };
        CarryOutSteps(choose + "tap EZRO_ENGLISH/Rent\nwait \"RENT THIS VOICE?\"\npause 0.3\ntap \"200 COINS\"\npause 5");
        ADD_FAILURE() << "nothing was paid";
    });
    RunInKilledProcess([&] {
        LaunchToMainMenu(false);
        EXPECT_EQ(S::GetUserCurrency(), 0);
        CarryOutSteps(choose + "tap \"CHOOSE\"\npause 3\nexpect EZRO_ENGLISH \"SPEAKS\"");
    });
}
TEST_F(Commentators, AreMentionedToAReturningPlayerWhereTheConfigurationWantsIt) {
    StartGameToMenu();
    const auto game = CGameFSM::S_FSM;
    game->CheckForCommentaryPopup();
    EXPECT_TRUE(game->IsCurrentState(CGameState_StateEvents::MAINMENU_STATE)) << "nobody asked for it";
    game->TransitionTo(CGameState_StateEvents::EZRO_COMMENTARY_INTRO_POPUP_STATE);
    CarryOutSteps(
        "wait \"A NEW VOICE\"\npause 0.3\ntap Panel/Settings\nwait \"LOGGED IN AS GUEST\"\npause 0.3\ntap Back\nwait \"MATCH OF "
        "THE DAY\"");
    game->TransitionTo(CGameState_StateEvents::HINDI_COMMENTARY_INTRO_POPUP_STATE);
    CarryOutSteps("wait \"COMMENTARY IN HINDI\"\npause 0.3\ntap \"LATER\"\nwait \"MATCH OF THE DAY\"");
}
