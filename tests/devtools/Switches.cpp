#include "Play.h"
#include "devtools/CDebugSettings.h"
#include "services/LocalRemoteConfigHandler.h"
#include "services/PlatformServices.h"
#include "services/RemoteConfigController.h"

TEST_F(Play, TheDebugDateMovesByCalendarMonths) {
    const auto switches = SceneObject::Create("Switches")->Add<CDebugSettings>();
    constexpr const char* form = "dd-MM-yyyy";
    for (const auto& [from, isNext, to] : {std::tuple("31-01-2024", true, "29-02-2024"),
                                           {"31-01-2023", true, "28-02-2023"},
                                           {"31-12-2023", true, "31-01-2024"},
                                           {"15-01-2024", false, "15-12-2023"},
                                           {"31-03-2023", false, "28-02-2023"},
                                           {"30-11-2023", true, "30-12-2023"}}) {
        switches->debug_TodayDate = *DateTime::Read(from, form);
        switches->AddDebugMonth(isNext);
        EXPECT_EQ(switches->debug_TodayDate.Text(form), to) << from;
    }
    switches->AddDebugDay(true);
    EXPECT_EQ(switches->debug_TodayDate.Text(form), "31-12-2023");
}

TEST_F(Play, TheWelcomeStaysAwayOnceTheConfigurationIsHere) {
    const auto object = SceneObject::Create("Switches");
    object->Add<Tavmo::Framework::PlatformServices::PlatformServices>();
    const auto remote = object->Add<RemoteConfigController>();
    remote->localRemoteConfigHandler = object->Add<LocalRemoteConfigHandler>();
    const auto switches = object->Add<CDebugSettings>();
    Frames(1);
    EXPECT_FALSE(switches->m_CanOnlyUseDefaultCommentary);
    remote->localRemoteConfigHandler->localData = LocalRemoteConfigHandler::RemoteConfigData{}; // which does not mention it
    remote->ForceBypassRemoteConfigInitialization();
    EXPECT_TRUE(switches->m_CanOnlyUseDefaultCommentary);
}
