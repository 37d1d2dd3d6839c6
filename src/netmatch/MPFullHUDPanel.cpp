#include "netmatch/MPFullHUDPanel.h"

#include <fmt/format.h>

#include "foundation/Choices.h"
#include "netmatch/ProjectInstaller.h"
#include "netmatch/RemoteCalls.h"
#include "platform/assets/Assets.h"
#include "platform/core/Describe.h"
#include "platform/interface/Interface.h"
#include "platform/rendering/Rendering.h"
#include "platform/services/Service.h"

namespace tAvmo::CricketGame {
DESCRIBE(MPFullHUDPanel, m_LeftFlag, m_RightFlag, m_StrikerName, m_NonStrikerName, m_BowlerName, m_BowlingSpeed,
         m_RequiredRunrateText, m_TargetText, m_CurrentRunRateText, m_BattingTeamName, m_ScoreText, m_Overs, m_BallsLeft,
         m_SecondInnings, m_OversContent, m_RunTemplate, m_Container, m_DisplayPosition, m_HidePosition)

namespace {
template <class... A> void CallOnBothDevicesIfMaster(const char* name, const A&... values) {
    if (Service<Relay>().IsMaster()) RemoteCalls::Call(RelayTarget::All, name, values...);
}
constexpr float HudSlideSpeed = 400; // layout units per second
} // namespace

std::shared_ptr<const Sprite> FlagOf(uint32_t team) {
    std::string name = ProjectInstaller::Get().Teams->GetTeam(team).FullName;
    std::erase(name, ' ');
    return Load<Sprite>("Country/Flags/" + name);
}

void MPFullHUDPanel::Awake() {
    const auto receive = [this](const char* name, auto call) {
        RemoteCalls::BindMethod(this, RemoteCalls::AllowedCaller::Master, name, call);
    };
    const auto text = [this](const char* name, Ref<Label> label) {
        RemoteCalls::Bind(name, this, RemoteCalls::AllowedCaller::Master,
                          [label](const RelayValues& values) { return RelayFields::ReadAll(values, label->Text); });
    };
    const auto rate = [this](const char* name, Ref<Label> label) {
        RemoteCalls::Bind(name, this, RemoteCalls::AllowedCaller::Master, [label](const RelayValues& values) {
            float number = 0;
            const bool fits = RelayFields::ReadAll(values, number);
            if (fits) label->Text = fmt::format("{:.1f}", number);
            return fits;
        });
    };
    text("SetBattingTeamNameRPC", m_BattingTeamName);
    text("SetStrikerNameRPC", m_StrikerName);
    text("SetNonStrikerNameRPC", m_NonStrikerName);
    rate("SetCurrentRunRate", m_CurrentRunRateText);
    rate("SetTargetRRRPC", m_RequiredRunrateText);
    RemoteCalls::Bind("SetTextsRPC", this, RemoteCalls::AllowedCaller::Master, [this](const RelayValues& values) {
        bool isSecond = false;
        const bool fits = RelayFields::ReadAll(values, isSecond);
        if (fits) m_SecondInnings->SetActive(isSecond);
        return fits;
    });
    receive("SetFlagRPC", &MPFullHUDPanel::SetFlagRPC);
    receive("SetBowlerNameRPC", &MPFullHUDPanel::SetBowlerNameRPC);
    receive("SetScoreRPC", &MPFullHUDPanel::SetScoreRPC);
    receive("SetTargetRPC", &MPFullHUDPanel::SetTargetRPC);
    receive("SetOversRPC", &MPFullHUDPanel::SetOversRPC);
    receive("SetLastBallContentRPC", &MPFullHUDPanel::SetLastBallContentRPC);
    receive("ClearAllBallsContentRPC", &MPFullHUDPanel::ClearAllBallsContentRPC);
    const auto slide = [this](const char* name, Vec2 to) {
        RemoteCalls::Bind(name, this, RemoteCalls::AllowedCaller::Guest, [this, to](const RelayValues& values) {
            if (Object().IsActiveInScene()) m_TargetPosition = to;
            return values.empty();
        });
    };
    slide("SlideUpRPC", m_DisplayPosition);
    slide("SlideDownRPC", m_HidePosition);
}

void MPFullHUDPanel::SetTextsAccordingToInnings(bool isSecond) { CallOnBothDevicesIfMaster("SetTextsRPC", isSecond); }
void MPFullHUDPanel::SetBattingTeamName(const std::string& name) { CallOnBothDevicesIfMaster("SetBattingTeamNameRPC", name); }
void MPFullHUDPanel::SetFlag(uint32_t battingTeam, uint32_t bowlingTeam) {
    CallOnBothDevicesIfMaster("SetFlagRPC", static_cast<int>(battingTeam), static_cast<int>(bowlingTeam));
}
void MPFullHUDPanel::SetStrikerName(const std::string& name) { CallOnBothDevicesIfMaster("SetStrikerNameRPC", name); }
void MPFullHUDPanel::SetNonStrikerName(const std::string& name) { CallOnBothDevicesIfMaster("SetNonStrikerNameRPC", name); }
void MPFullHUDPanel::SetBowlerData(const std::string& name, int speed) {
    CallOnBothDevicesIfMaster("SetBowlerNameRPC", name, speed);
}
void MPFullHUDPanel::SetScore(int runs, int wickets) { CallOnBothDevicesIfMaster("SetScoreRPC", runs, wickets); }
void MPFullHUDPanel::SetTarget(int target) { CallOnBothDevicesIfMaster("SetTargetRPC", target); }
void MPFullHUDPanel::SetCurrentRunRate(int balls, int runs, int ballsPerOver) {
    CallOnBothDevicesIfMaster("SetCurrentRunRate",
                              balls < 1 ? 0.0f : static_cast<float>(runs * ballsPerOver) / static_cast<float>(balls));
}
void MPFullHUDPanel::SetTargetRunRate(float rate) { CallOnBothDevicesIfMaster("SetTargetRRRPC", rate); }
void MPFullHUDPanel::SetOvers(float overs, int ballsLeft) { CallOnBothDevicesIfMaster("SetOversRPC", overs, ballsLeft); }
void MPFullHUDPanel::SetLastBallContent(const std::string& text) { CallOnBothDevicesIfMaster("SetLastBallContentRPC", text); }
void MPFullHUDPanel::ClearAllBallsContent() { CallOnBothDevicesIfMaster("ClearAllBallsContentRPC"); }

void MPFullHUDPanel::SetFlagRPC(int battingTeam, int bowlingTeam) {
    m_LeftFlag->Shown = FlagOf(static_cast<uint32_t>(battingTeam));
    m_RightFlag->Shown = FlagOf(static_cast<uint32_t>(bowlingTeam));
}
void MPFullHUDPanel::SetBowlerNameRPC(const std::string& name, int speed) {
    m_BowlerName->Text = name;
    m_BowlingSpeed->Text = fmt::format("{} KPH", speed);
}
void MPFullHUDPanel::SetScoreRPC(int runs, int wickets) { m_ScoreText->Text = fmt::format("{}/{}", runs, wickets); }
void MPFullHUDPanel::SetTargetRPC(int target) {
    m_SecondInnings->SetActive(true);
    m_TargetText->Text = std::to_string(target);
}
void MPFullHUDPanel::SetOversRPC(float overs, int ballsLeft) {
    m_Overs->Text = fmt::format("{:.1f}", overs);
    m_BallsLeft->Text = std::to_string(ballsLeft);
}
void MPFullHUDPanel::SetLastBallContentRPC(const std::string& text) {
    constexpr size_t Room = 6; // an over with wides may have more balls than the display has room for: remove the oldest
    if (const auto balls = m_OversContent->Children(); balls.size() >= Room) DestroyNow(balls.front());
    Instantiate(*Load<SceneObject>(m_RunTemplate), m_OversContent)->Get<RunTemplate>()->Init(text);
}
void MPFullHUDPanel::ClearAllBallsContentRPC() {
    for (const auto& ball : m_OversContent->Children()) DestroyNow(ball);
}

void MPFullHUDPanel::SlideInOnBothDevices() {
    if (!Service<Relay>().IsMaster()) RemoteCalls::Call(RelayTarget::All, "SlideUpRPC");
}
void MPFullHUDPanel::SlideOutOnBothDevices() {
    if (!Service<Relay>().IsMaster()) RemoteCalls::Call(RelayTarget::All, "SlideDownRPC");
}
void MPFullHUDPanel::LateUpdate() {
    if (!m_TargetPosition) return;
    m_Container->Place =
        Vec2(MoveTowards(Vec3(m_Container->Place, 0), Vec3(*m_TargetPosition, 0), HudSlideSpeed * Time::Delta()));
    if (m_Container->Place == *m_TargetPosition) m_TargetPosition.reset();
}
} // namespace tAvmo::CricketGame
