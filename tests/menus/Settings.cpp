// The settings page on its own. The tests in tests/play show that the settings are saved.
#include "GameTest.h"
#include "data/BattingEnums.h"
#include "data/CGameSettings_Features.h"
#include "data/CGameSettings_Match.h"
#include "flow/CGameFSM.h"
#include "foundation/TimeFormat.h"
#include "foundation/VQ_UIManager.h"
#include "menus/CSendEmail.h"
#include "menus/CSettingsPanel.h"
#include "modes/NextDayTimer.h"
#include "older/ResolutionManager.h"
#include "platform/application/Application.h"
#include "platform/interface/Interface.h"
#include "platform/rendering/Rendering.h"
#include "platform/services/LocalServices.h"
#include "platform/storage/Storage.h"
#include "presentation/AdaptiveQuality.h"
#include "presentation/QualityLevel.h"

class SettingsPageTest : public GameTest {
protected:
    Ref<CSettingsPanel> Panel;
    void SetUp() override {
        GameTest::SetUp();
        SceneObject::Create("Pages")->Add<VQ_UIManager>();
        Panel = SceneObject::Create("Settings")->Add<CSettingsPanel>();
    }
    static Ref<Toggle> Switch() { return SceneObject::Create("Switch")->Add<Toggle>(); }
};

TEST_F(SettingsPageTest, StepThroughTheGraphicsLevels) {
    struct Case {
        // `Memory` in megabytes. `Stored` is 0 if no level is saved. `QualityAfterLowerButton` and `QualityAfterHigherButton` are
        // the levels after a press of these buttons.
        int Memory, Stored, QualityAfterLowerButton, QualityAfterHigherButton;
        bool IsLowerButtonUsable, IsHigherButtonUsable;
    };
    const auto less = Panel->GfxLowButton = SceneObject::Create("Less")->Add<Button>();
    const auto more = Panel->GFXHighButton = SceneObject::Create("More")->Add<Button>();
    for (const Case& c : std::vector<Case>{{3072, 0, 1, 1, false, false},
                                           {3073, 0, 1, 2, true, false},
                                           {4096, 5, 1, 0, true, false}, // the level was saved on a device with more memory
                                           {4097, 0, 2, 5, true, true},
                                           {8192, 2, 1, 3, true, true},
                                           {8192, 5, 3, 5, true, false}}) {
        SCOPED_TRACE(testing::Message() << c.Memory << " MB, level " << c.Stored);
        Preferences::Delete("QualityLevelKey");
        CGameSettings::DefaultQualitySettings = 3;
        if (c.Stored) CSettingsPanel::SetCurrentSelectedQuality(c.Stored);
        Panel->LimitQuality(c.Memory);
        const int before = CSettingsPanel::m_CurrentSelectedQuality();
        EXPECT_EQ(CGameSettings::EnableBlobShadow, before < 2);
        EXPECT_EQ(less->IsUsable, c.IsLowerButtonUsable);
        EXPECT_EQ(more->IsUsable, c.IsHigherButtonUsable);
        if (c.IsLowerButtonUsable) {
            Panel->OnClickDecreaseGraphics();
            EXPECT_EQ(CSettingsPanel::m_CurrentSelectedQuality(), c.QualityAfterLowerButton);
        }
        CSettingsPanel::SetCurrentSelectedQuality(before);
        if (c.IsHigherButtonUsable) {
            Panel->OnClickIncreaseGraphics();
            EXPECT_EQ(CSettingsPanel::m_CurrentSelectedQuality(), c.QualityAfterHigherButton);
        }
    }
    Preferences::Delete("QualityLevelKey");
    CGameSettings::DefaultQualitySettings = 1; // as on a device without a graphics chip
    Panel->LimitQuality(4096);
    EXPECT_EQ(CSettingsPanel::m_CurrentSelectedQuality(), 1);
}

TEST_F(SettingsPageTest, KeepTheControls) {
    Panel->m_BattingDpadToggle = Switch();
    Panel->m_BattingTouchToggle = Switch();
    CGameSettings::BattingControlType = BattingControlType::D_Pad;
    Panel->OnMenuInit(); // nothing is saved yet
    EXPECT_EQ(CGameSettings::BattingControlType, BattingControlType::D_Pad);
    EXPECT_FALSE(Panel->m_BattingDpadToggle->Value());
    Panel->OnClickTouchToggle(true);
    EXPECT_FALSE(Preferences::Has("controls_changed"));
    Panel->OnClickDPadToggle(true);
    EXPECT_EQ(Preferences::Get("controls_changed", ""), "Touch"); // the control before the first change to the D-pad
    Panel->OnClickTouchToggle(true);
    Panel->OnClickDPadToggle(true);
    Panel->OnClickTouchToggle(true);
    EXPECT_EQ(Preferences::Get("controls_changed", ""), "Touch");
    // the game starts with this control, until it has loaded the saved one
    CGameSettings::BattingControlType = BattingControlType::D_Pad;
    Panel->OnMenuInit();
    EXPECT_EQ(CGameSettings::BattingControlType, BattingControlType::Touch);
    EXPECT_TRUE(Panel->m_BattingTouchToggle->Value());
    EXPECT_FALSE(Panel->m_BattingDpadToggle->Value());
}

TEST_F(SettingsPageTest, ShowTheAnswerToACoupon) {
    Panel->m_ReddemConfirmation = SceneObject::Create("Answer");
    Panel->m_ReddemMsg = SceneObject::Create("Text")->Add<Label>();
    Panel->m_ReddemConfirmation->SetActive(false);
    Panel->ShowReddemConfirmationPopup("Invalid coupon code");
    EXPECT_TRUE(Panel->m_ReddemConfirmation->IsActive());
    EXPECT_EQ(Panel->m_ReddemMsg->Text, "Invalid coupon code");
    Panel->OnClickOkay();
    EXPECT_FALSE(Panel->m_ReddemConfirmation->IsActive());
}

TEST_F(SettingsPageTest, WriteToSupportWithoutTheKeyOfTheAccount) {
    for (const auto& [login, shown] : std::vector<std::pair<std::string, std::string>>{
             {"", "Guest"}, {"GUEST_LOGIN", "Guest"}, {"GPG_LOGIN", "Google Play Games"}}) {
        Preferences::Set("LOGIN_TYPE", login);
        EXPECT_NE(SupportMail::Body().find("Login Type: " + shown + "\n"), std::string::npos) << login;
    }
    const std::string mail = SupportMail::MailToLink();
    EXPECT_TRUE(mail.starts_with("mailto:"));
    EXPECT_EQ(mail.find_first_of(" +\n"), std::string::npos);
    EXPECT_NE(mail.find("%20-%20Customer%20Support%20Ticket."), std::string::npos);
    EXPECT_EQ(mail.find(Device::Id()), std::string::npos); // whoever knows the device's id can sign in with it
    for (const auto& [address, isOwn] :
         std::vector<std::pair<const char*, bool>>{{"https://cricket.invalid/survey", true},
                                                   {"https://www.cricket.invalid", true},
                                                   {"http://cricket.invalid/", false},
                                                   {"https://notcricket.invalid/", false},
                                                   {"https://cricket.invalid@elsewhere.invalid/", false},
                                                   {"https://elsewhere.invalid/?cricket.invalid", false}})
        EXPECT_EQ(Links::IsOnOwnDomain(address), isOwn) << address;
    EXPECT_EQ(Links::MailTo("a@b", "x&y", "1=2?"), "mailto:a@b?subject=x%26y&body=1%3D2%3F");
}

TEST_F(GameTest, TheChosenGraphicsLevelHoldsFromTheStart) {
    Options options;
    options.IsOffscreen = true;
    Application::SetArguments(options);
    Preferences::Set("IsGDPRTermsAccepted", true);
    for (const int chosen : {5, 2, 0}) { // 0: the user has not chosen a level, and the game renders in software
        if (chosen)
            CSettingsPanel::SetCurrentSelectedQuality(chosen);
        else
            Preferences::Delete("QualityLevelKey");
        RenderingSettings::SetQuality(3);
        OpenScene("SplashScene");
        CarryOutSteps("wait \"PLAY AS GUEST\"");
        EXPECT_EQ(RenderingSettings::Quality(), chosen ? chosen : 1);
    }
}

TEST(Quality, FollowsFromTheGraphicsProcessor) {
    for (const auto& [name, level] : std::vector<std::pair<std::string, int>>{{"mali-g52", 3},
                                                                              {"mali-g76 mc4", 5},
                                                                              {"adreno (tm) 640", 5},
                                                                              {"adreno (tm) 306", 3},
                                                                              {"adreno 999", 5},
                                                                              {"adreno", 0},
                                                                              {"adreno 99999999999999", 0},
                                                                              {"powervr rogue ge8320", 0},
                                                                              {"nvidia geforce gtx 544", 3},
                                                                              {"intel(r) uhd 620", 4},
                                                                              {"llvmpipe (llvm 15)", 0},
                                                                              {"nvidia tegra 4", 1}})
        EXPECT_EQ(QualityLevel::GetQualityLevel(name), level) << name;
    EXPECT_TRUE(QualityLevel::m_bIsTegra);
    // The first three names are in the lists of known processors.
    for (const auto& [name, onPhone, onDesk] : std::vector<std::tuple<std::string, int, int>>{
             {"mali-400 mp", 0, 0},
             {"angle (arm, mali-g52 mc2, opengl es 3.2)", 3, 3},
             {"adreno (tm) 630", 5, 5},
             // between a weak and a strong processor of the same series
             {"adreno (tm) 619", 3, 3},
             {"mali-g68", 3, 3},
             {"powervr rogue ge8320", 3, 3},
             {"adreno (tm) 650", 5, 5}, // not in the list, but between two processors of this level
             {"adreno (tm) 740", 5, 5}, // newer than the best known processor
             {"angle (qualcomm, vulkan 1.3.128 (adreno (tm) 740 (0x43050a01)))", 5, 5},
             {"mali-g51, or similar", 3, 3},
             {"apple gpu", 3, 5},
             {"angle (samsung, xclipse 530)", 3, 5},
             {"nvidia geforce gtx 980, or similar", 3, 5},
             {"swiftshader", 1, 1}}) {
        EXPECT_EQ(QualityLevel::EstimateQualityLevel(name, true), onPhone) << name;
        EXPECT_EQ(QualityLevel::EstimateQualityLevel(name, false), onDesk) << name;
    }
}

TEST_F(GameTest, WhatADeviceIsTooSlowForGivesWayToAPlainerPicture) {
    const auto stretches = [](AdaptiveQuality& pictures, float rate, float seconds) {
        int down = 0;
        for (float now = 0; now < seconds; now += 1 / rate) down += pictures.RecordFrameAndDetectSlowness(1 / rate);
        return down;
    };
    AdaptiveQuality pictures;
    EXPECT_EQ(stretches(pictures, 30, 60), 0);
    for (int i = 0; i < 5; ++i) EXPECT_EQ(stretches(pictures, 10, 6) + stretches(pictures, 40, 6), 0) << "slow for a moment";
    EXPECT_EQ(stretches(pictures, 15, 13), 1);

    Preferences::Set("FittingQuality", 2); // the level that was measured to be fast enough
    CGameSettings::DefaultQualitySettings = 3;
    EXPECT_EQ(CSettingsPanel::m_CurrentSelectedQuality(), 2);
    QualityLevel::ForceHighQuality = true;
    QualityLevel::Initialize();
    EXPECT_EQ(QualityLevel::m_iQualityLevel, 2);
    CSettingsPanel::SetCurrentSelectedQuality(5); // a level that the user has chosen has priority
    EXPECT_EQ(CSettingsPanel::m_CurrentSelectedQuality(), 5);
}

TEST(Resolution, HasALowerOneInTheScreensShape) {
    using R = ResolutionManager;
    R::bInit = true;
    R::HighResolutionWidth = 2400;
    R::HighResolutionHeight = 1080;
    R::Init();
    EXPECT_EQ(std::pair(R::LowResolutionWidth, R::LowResolutionHeight), std::pair(1600, 720));
    R::Init(0.5f, 1.5f); // both values are ignored, because 1.5 is not between 0 and 1
    EXPECT_EQ(R::xScaleFactor, 0.8f);
    EXPECT_EQ(std::pair(R::LowResolutionWidth, R::LowResolutionHeight), std::pair(1440, 648));
    R::SetScaleFactor(0.5f, 0.7f);
    EXPECT_EQ(std::pair(R::xScaleFactor, R::yScaleFactor), std::pair(0.5f, 0.7f));
}

class Countdown : public GameTest {};
TEST_F(Countdown, TicksDownToTheNextDay) {
    CGameFSM::S_FSM = SceneObject::Create("Machine")->Add<CGameFSM>();
    CGameFSM::S_FSM->SetEnabled(false);
    CGameFSM::S_FSM->m_TodayDate = *DateTime::Parse("05-03-2024 23:59:30", "dd-MM-yyyy HH:mm:ss");
    const auto timer = SceneObject::Create("Timer")->Add<NextDayTimer>();
    timer->InitTime();
    EXPECT_EQ(NextDayTimer::GetRemainTime(), "00:00:30");
    timer->SetEnabled(false); // the test calls `Tick` itself
    struct Case {
        TimeFormat Now;
        int SecondsPassed;
        std::string Next;
    };
    for (const Case& c : std::vector<Case>{{{1, 5, 0}, 0, "00:05:00"},
                                           {{0, 5, 0}, 0, "00:04:59"},
                                           {{0, 0, 1}, 0, "00:59:59"},
                                           {{9, 5, 7}, 0, "07:05:08"},
                                           {{1, 0, 0}, 0, "00:00:00"},
                                           {{30, 10, 0}, 45, "00:09:44"},
                                           {{10, 0, 19}, 3700, "17:58:29"}}) {
        CGameSettings::m_Time = c.Now;
        timer->UpdateTime(c.SecondsPassed);
        timer->m_PreviousCalculatedTime = -10;
        timer->Tick();
        EXPECT_EQ(NextDayTimer::GetRemainTime(), c.Next);
    }
    EXPECT_FALSE(NextDayTimer::IsOutOfTime());
}

// These tests run the whole game, because only then it sends analytics events.
class SettingsInWholeGame : public GameTest {
protected:
    static std::vector<Texts> SentAnalyticsEventValues(std::string_view name) {
        std::vector<Texts> details;
        for (const auto& [event, values] : LoggedAnalyticsEvents)
            if (event == name) details.push_back(values);
        return details;
    }
};
TEST_F(SettingsInWholeGame, OpenAtTheControls) {
    StartGameToMenu();
    CarryOutSteps("tap Settings\nwait Tabs/Controls/On\ntap \"INFORMATION\"\nwait Tabs/Info/On\ntap Back\nwait \"INDIA\"\ntap "
                  "Settings\nwait Tabs/Controls/On\n"
                  "tap Back\nwait \"INDIA\"");
    CGameFSM::S_FSM->ChangeToMenuSettingsPage(); // the game itself can open the settings at the batting controls
    CSettingsPanel::Instance->SelectBattingControlToggle();
    CarryOutSteps("pause 0.5\nwait Tabs/Controls/On\ntap \"SWIPE\"");
}
TEST_F(SettingsInWholeGame, LeadBackToTheHeadOfASectionThatOneReads) {
    StartGameToMenu();
    CarryOutSteps("tap Settings\nwait Tabs/Controls/On\ntap \"SOUND\"\npause 0.3");
    const auto list = CSettingsPanel::Instance->content->Content;
    const float head = list->Place.y;
    CarryOutSteps("drag Settings/Window 0 200\npause 1\nwait Tabs/Audio/On");
    EXPECT_GT(list->Place.y, head + 50);
    CarryOutSteps("tap \"SOUND\"\npause 0.3\nwait Tabs/Audio/On");
    EXPECT_FLOAT_EQ(list->Place.y, head);
}
TEST_F(SettingsInWholeGame, TellWhatWasChanged) {
    CSettingsPanel::SetCurrentSelectedQuality(3);
    StartGameToMenu();
    CarryOutSteps("tap Settings\ntap \"CONTROLS\"\ntap \"STICK\"\ntap \"SWIPE\"\n"
                  "tap \"GRAPHICS\"\ntap Quality/Less\ntap Quality/More\ntap Back\nwait \"INDIA\"");
    EXPECT_EQ(SentAnalyticsEventValues("c_control_selected_batting"),
              (std::vector<Texts>{{{"batting_control_old", "d_pad"}, {"batting_control_new", "touch"}}}));
    EXPECT_TRUE(SentAnalyticsEventValues("c_control_change_graphics_settings").empty()); // the level is the same as before
    CarryOutSteps("tap Settings\ntap \"GRAPHICS\"\ntap Quality/Less\ntap Home\nwait \"INDIA\"");
    EXPECT_EQ(SentAnalyticsEventValues("c_control_change_graphics_settings"),
              (std::vector<Texts>{{{"from", "high"}, {"to", "medium"}}}));
}
