#include "GameTest.h"
#include "foundation/CDebugSettings.h"
#include "services/LocalRemoteConfigHandler.h"
#include "services/PlatformServices.h"
#include "services/RemoteConfigController.h"
#include "tournaments/CWorldTour.h"

TEST_F(GameTest, TheDebugDateMovesByCalendarMonths) {
    const auto switches = SceneObject::Create("Switches")->Add<CDebugSettings>();
    constexpr const char* form = "dd-MM-yyyy";
    for (const auto& [from, isNext, to] : {std::tuple("31-01-2024", true, "29-02-2024"),
                                           {"31-01-2023", true, "28-02-2023"},
                                           {"31-12-2023", true, "31-01-2024"},
                                           {"15-01-2024", false, "15-12-2023"},
                                           {"31-03-2023", false, "28-02-2023"},
                                           {"30-11-2023", true, "30-12-2023"}}) {
        switches->debug_TodayDate = *DateTime::Parse(from, form);
        switches->AddDebugMonth(isNext);
        EXPECT_EQ(switches->debug_TodayDate.Format(form), to) << from;
    }
    switches->AddDebugDay(true);
    EXPECT_EQ(switches->debug_TodayDate.Format(form), "31-12-2023");
}

TEST_F(GameTest, TheWelcomeStaysAwayOnceTheConfigurationIsHere) {
    const auto object = SceneObject::Create("Switches");
    object->Add<Tavmo::Framework::PlatformServices::PlatformServices>();
    const auto remote = object->Add<RemoteConfigController>();
    remote->localRemoteConfigHandler = object->Add<LocalRemoteConfigHandler>();
    const auto switches = object->Add<CDebugSettings>();
    AdvanceFrames(1);
    EXPECT_FALSE(switches->m_CanOnlyUseDefaultCommentary);
    // the new configuration does not contain this switch
    remote->localRemoteConfigHandler->localData = LocalRemoteConfigHandler::RemoteConfigData{};
    remote->ForceBypassRemoteConfigInitialization();
    EXPECT_TRUE(switches->m_CanOnlyUseDefaultCommentary);
}

TEST_F(GameTest, ToursUnlockForDevelopers) {
    const auto switches = SceneObject::Create("Switches")->Add<CDebugSettings>();
    CWorldTourData data{std::make_shared<CWorldTour>()};
    for (const int id : {1, 2}) {
        const auto season = data.Tour->m_lstOfSeason.emplace_back(std::make_shared<CSeason>());
        season->m_iID = id;
        season->m_bLock = true;
        for (const auto status : {CWorldTourTeam::ETeamStatus::DomesticGold, CWorldTourTeam::ETeamStatus::International}) {
            const auto stage = season->m_lstOfFixtures.emplace_back(std::make_shared<CFixtures>());
            stage->m_lstOfTeam.push_back(std::make_shared<CWorldTourTeam>());
            stage->m_lstOfTeam[0]->TeamStatus = status;
        }
    }
    const auto locks = [&] {
        std::string all;
        for (const auto& season : data.Tour->m_lstOfSeason) {
            all += season->m_bLock ? 'S' : 's';
            for (const auto& stage : season->m_lstOfFixtures) all += stage->m_bLock ? 'F' : 'f';
        }
        return all;
    };
    switches->UnlockAllTour(&data);
    EXPECT_EQ(locks(), "SFFSFF"); // nothing is unlocked while the switch is off
    switches->UnlockAllTour(&data, 2, 3);
    EXPECT_EQ(locks(), "SFFsFf");
    switches->m_bUnlockAllTour = true;
    switches->UnlockAllTour(&data);
    EXPECT_EQ(locks(), "sffsff");
}
