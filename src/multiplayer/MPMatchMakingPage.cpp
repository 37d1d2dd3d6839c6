/*
 * Shows the user's own team while an opponent is searched for, and ends the search in one of three
 * ways: an opponent is found, the time runs out and the AI plays instead, or the user cancels.
 * `Init` prepares the page and listens for an opponent, but the time only runs after
 * `StartTimerCountdown`, and `OnGameUpdate` then counts it down. The first two ways store names
 * and teams in `CGameSettings`, open the match start page and fade this page out; cancelling
 * leaves the room and returns to the main menu.
 */
#include "multiplayer/MPMatchMakingPage.h"

#include "data/CGameSettings_Cards.h"
#include "data/CGameSettings_Match.h"
#include "data/CGameSettings_Online.h"
#include "data/CGameSettings_Sides.h"
#include "data/DataManager.h"
#include "flow/CGameFSM.h"
#include "flow/CSceneLoadingHandler.h"
#include "foundation/CGameTimer.h"
#include "foundation/CGenericDB.h"
#include "foundation/CUtilities_Text.h"
#include "foundation/EUIPageId.h"
#include "foundation/ModeEnums.h"
#include "foundation/VQ_UIManager.h"
#include "match_screens/MatchPages.h"
#include "menus/FigurePicture.h"
#include "multiplayer/Countdown.h"
#include "multiplayer/MPMatchStartPage.h"
#include "multiplayer/MatchMaking.h"
#include "multiplayer/MatchMakingController.h"
#include "platform/accounts/PlayerName.h"
#include "platform/assets/Assets.h"
#include "platform/core/Describe.h"
#include "platform/core/Random.h"
#include "platform/interface/Interface.h"
#include "platform/interface/Text.h"
#include "platform/online/Online.h"
#include "platform/rendering/Rendering.h"
#include "platform/services/Service.h"
#include "presentation/MenuSounds.h"

using MatchPages::Show, MatchPages::WriteText;
namespace S = CGameSettings;
using Reason = AnalyticsParameters::EMultiplayerMatchDisconnectionReasons;

std::shared_ptr<const Sprite> MPMatchMakingPage::GuestPicture() { return Load<Sprite>("Icons/person"); }

void MPMatchMakingPage::Init() {
    CTeamSelection_UIPage::Init();
    Show(m_CancelButton, true);
    Show(m_Searching, true);
    if (m_TimerText) m_TimerText->Object().SetActive(false);
    isMatchCreated = m_TimerStarted = m_TimerEnded = false;
    // `Close` leaves the page transparent and enlarged to 1.3, so both must be restored before it
    // is shown again.
    if (const auto group = Object().Get<Group>()) group->Alpha = 1;
    Object().SetLocalScale(Vec3(1));
    if (const auto room = VQ_UIManager::Instance()->GetPage<MPMatchStartPage>(EUIPageId::MP_MATCH_START_PAGE))
        room->ResetForNewOpponent();

    WriteText(m_PlayerAUserName, S::GetPlayerProfileName());
    if (m_PlayerAUserProfilePic) m_PlayerAUserProfilePic->Shown = GuestPicture();
    const int side = S::m_PlayerTeamIDForMultiplayer;
    const auto data = DataManager::Instance();
    if (m_PlayerATeamFlag) m_PlayerATeamFlag->Shown = data->GetTeamIconByID(side);
    if (const auto team = data->GetTeamDataByID(side, S::TeamIdMode::DefaultMode)) {
        WriteText(My_Team_Text, team->ScoreboardName);
        if (m_PlayerFigure) m_PlayerFigure->Show(side, CUtilities::ToLower(team->AssetExtension), false);
    }
    ShowTeamSkillLevels(side);
    OpponentFoundListenerId = MatchMakingController::Instance->OnStartGameEvent.Add(this, [this] { OnOpponentFound(); });
}
// The page may be destroyed while the skill levels are loading, so it is held by a `Ref` that is
// checked again after the wait.
Task<> MPMatchMakingPage::ShowTeamSkillLevels(int teamId) {
    const Ref<MPMatchMakingPage> self(this);
    const auto levels = co_await GetTeamAttribute(teamId);
    if (self) self->SetPlayerTeamAttributes(levels);
}
// Both listeners must go, because `Init` and `StartTimerCountdown` add new ones each time. A
// listener left behind would make one event run its handler twice.
void MPMatchMakingPage::DeInit() {
    CTeamSelection_UIPage::DeInit();
    LocalTimerEnded.Remove(TimerEndedListenerId);
    m_TimerStarted = m_TimerEnded = false;
    MatchMakingController::Instance->OnStartGameEvent.Remove(OpponentFoundListenerId);
}

// --- The countdown

void MPMatchMakingPage::StartTimerCountdown() {
    // In seconds. Without a server there are no opponents, so the match against the AI begins earlier.
    constexpr float Alone = 6;
    // The page's own value is used only if no time is configured. Without a server, 30 seconds
    // become 6, while 4 seconds stay 4.
    m_LocalTimerTime = Countdown::ConfiguredSeconds("MPMatchMakingPage_TimerTime", m_LocalTimerTime);
    if (Online::ServerAddress().empty()) m_LocalTimerTime = std::min(m_LocalTimerTime, Alone);
    WriteText(m_TimerDescriptionText, "FINDING OPPONENT\nESTIMATED TIME:"); // another label, below this text, shows the time
    if (m_TimerText) m_TimerText->Object().SetActive(true);
    m_Timer = m_LocalTimerTime;
    m_TimerStarted = isMatchCreated = true;
    m_TimerEnded = false;
    TimerEndedListenerId = LocalTimerEnded.Add(this, [this] { PlayAgainstAI(); });
}
// The time stops at 0 instead of going below. With 10 seconds left and a pause of 25, the next
// `OnGameUpdate` ends the countdown.
void MPMatchMakingPage::UpdateTimerAfterPause(float seconds) { m_Timer = std::max(0.0f, m_Timer - seconds); }
void MPMatchMakingPage::OnGameUpdate(float a_fDeltaTime) {
    CTeamSelection_UIPage::OnGameUpdate(a_fDeltaTime);
    // The remainder keeps the angle small enough for a float. In 360 seconds the picture turns by
    // 72000 degrees, which is exactly 200 full turns, so it does not jump when the remainder
    // starts again at 0.
    if (m_Searching && m_Searching->IsActive())
        m_Searching->SetLocalRotation(FromEuler({0, 0, -200 * static_cast<float>(std::fmod(Time::Now(), 360))}));
    if (!m_TimerStarted) return;
    // `m_TimerEnded` is set before the event is raised, so that the end is reported once although
    // `m_Timer` stays at 0 or below. The test comes before the subtraction, so the AI match starts
    // one frame after the time has reached 0.
    if (!m_TimerEnded && m_Timer <= 0) {
        m_TimerEnded = true;
        LocalTimerEnded();
    }
    if (m_Timer > 0) m_Timer -= a_fDeltaTime;
    WriteText(m_TimerText, CUtilities::GetFormattedTimeStringForTimeInSeconds(std::max(0.0f, m_Timer)));
}

// --- An opponent is found, or the AI plays instead

void MPMatchMakingPage::OnOpponentFound() {
    const auto match = MatchMaking::Instance->CurrentMatch();
    const bool isMaster = Service<Relay>().IsMaster();
    Show(m_CancelButton, false);
    S::isUserPlayerOfMultiplayer = isMaster;
    if (match && !S::isMultiplayerMatchWithBot) {
        const auto name = [](const std::string& player) {
            const RelayProperties properties = Service<Relay>().Properties(player);
            // A name that is missing or is not a text counts as empty. The test for usable letters
            // is made on the cleaned name, before it is put in capitals and shortened.
            const auto given = properties.find(MatchMaking::Keys::UserName);
            const auto* text = given == properties.end() ? nullptr : std::get_if<std::string>(&given->second.Value);
            const std::string plain = CleanName(text ? *text : "");
            return CUtilities::Truncate(CUtilities::ToUpper(HasNoLettersInFont(plain) ? "USER X" : plain),
                                        mPlayerNameNeededLength);
        };
        const std::string own = name(Service<Relay>().MyPlayerId()), other = name(match->GetOpponent());
        // On both devices the master is stored as the user and the other player as the opponent,
        // so both describe the match in the same way. If A is the master, B's device also stores A
        // as the user and B as the opponent. The teams below follow the same rule.
        S::m_UserNameForMultiplayer = isMaster ? own : other;
        S::m_OpponentNameForMultiplayer = isMaster ? other : own;
        // Both names must be stored before this call. They can be equal, for example if both
        // players ended up as "USER X".
        S::MakeOnlineUserNamesDistinct();
        const int ownTeam = stringExtensions::ToInt(match->LocalTeamId()),
                  otherTeam = stringExtensions::ToInt(match->OpponentTeamId());
        S::SetUserTeamID(isMaster ? ownTeam : otherTeam);
        S::SetOppoTeamID(isMaster ? otherTeam : ownTeam);
    }
    CGameFSM::S_FSM->SetOpponentPlayerPicForMultiplayer(S::SetPlayerProfilePicTextureForMultiplayer(GuestPicture()));
    CGameFSM::S_FSM->ShowMultiplayerMatchStartPage();
    // The fee is paid only when an opponent has been found, after the cancel button has been
    // hidden.
    MatchMakingController::Instance->PayEntryFee(S::m_Match_Entry_Fee_GC);
    HidePageAfterZoomInEffect();
}

// Adds four characters out of 62, as in "Guest_a7Qx", which allows about 14.8 million names.
std::string MPMatchMakingPage::RandomGuestName() {
    constexpr std::string_view letters = "ABCDEFGHIJKLMNOPQRSTUVWXYZabcdefghijklmnopqrstuvwxyz0123456789";
    std::string name = "Guest_";
    for (int i = 0; i < 4; ++i)
        name += letters[static_cast<size_t>(Random::Shared().Between(0, static_cast<int>(letters.size())))];
    return name;
}
void MPMatchMakingPage::PlayAgainstAI() {
    Show(m_CancelButton, false);
    // `OnOpponentFound` does not store the relay's names and teams once
    // `isMultiplayerMatchWithBot` is set.
    S::isUserPlayerOfMultiplayer = S::isMultiplayerMatchWithBot = true;
    MatchMaking::Instance->Leave();
    S::SetPlayerProfileNameWhenBotIsPlayingInMultiplayer();
    S::SetPlayerProfilePicTextureForMultiplayer(GuestPicture());
    S::SetOpponentProfileNameWhenBotIsPlayingInMultiplayer(RandomGuestName());
    S::MakeOnlineUserNamesDistinct();
    S::SetOpponentPlayerProfilePicTextureForMultiplayer(GuestPicture());
    S::m_Match_Entry_Fee_GC = 0; // a match against the AI is free, so there must be no fee that could be refunded

    const int own = S::m_PlayerTeamIDForMultiplayer;
    // The AI never gets the last team in the list, unless there is no other.
    std::vector<int> others;
    const auto& teams = DataManager::Instance()->teamsData;
    for (const auto& team : teams)
        if (team->ID != own && team != teams.back()) others.push_back(team->ID);
    // With teams 1, 2, 3 and 4 and the own team 2, the loop above leaves 1 and 3. With only teams
    // 1 and 2 and the own team 1, it leaves none, so the last team, 2, is taken here. If the own
    // team is the only one, the list stays empty and the user returns to the menu.
    if (others.empty() && !teams.empty() && teams.back()->ID != own) others.push_back(teams.back()->ID);
    if (others.empty()) {
        HidePage();
        CGameFSM::S_FSM->ChangeStateToMainMenu();
        return CGenericDB::ShowMessage("NO OPPONENT", "There is no other team to play against.");
    }
    S::SetUserTeamID(own);
    S::SetOppoTeamID(others[static_cast<size_t>(Random::Shared().Between(0, static_cast<int>(others.size())))]);
    CGameFSM::S_FSM->ShowMultiplayerMatchStartPage();
    HidePageAfterZoomInEffect();
}

// --- Leaving the page

void MPMatchMakingPage::HidePageAfterZoomInEffect() {
    // Without this, the time could run out while `Close` is still waiting, and an AI match would
    // replace the opponent who was found.
    m_TimerStarted = false;
    WriteText(m_TimerDescriptionText, "OPPONENT FOUND");
    for (const auto& waiting : {m_Searching, m_TimerText ? Ref(&m_TimerText->Object()) : Ref<SceneObject>()})
        Show(waiting, false);
    Run(Close());
}
Routine MPMatchMakingPage::Close() {
    co_await Seconds(m_SetupTime);
    const auto group = Object().Get<Group>();
    // The tween runs on beside this routine, so it checks that the page's object still exists.
    // Halfway, the scale is 1.15 and the opacity 0.5. The wait below lasts as long as the tween,
    // so that the page is hidden only at its end.
    TweenValue(&Object(), 0.0f, 1.0f, m_TransitionTime, [self = Ref<SceneObject>(&Object()), group](float way) {
        if (!self) return;
        self->SetLocalScale(Vec3(1 + way * 0.3f));
        if (group) group->Alpha = 1 - way;
    });
    co_await Seconds(m_TransitionTime);
    HidePage();
}
void MPMatchMakingPage::OnCancelButtonClicked() {
    MenuSounds::PlayClick();
    Show(m_CancelButton, false);
    // The countdown must stop here, or it could start an AI match while the room is being left.
    m_TimerStarted = false;
    MatchMakingController::LogIncompleteMatch(Reason::matchmaking_cancel);
    MatchMaking::Instance->Leave();
    Run(Cancel());
}
Routine MPMatchMakingPage::Cancel() {
    // Leaving is not finished when `Leave` returns. The scene is unloaded only when there is no
    // current match and the relay is no longer in a room.
    co_await Until([] { return !MatchMaking::Instance->CurrentMatch() && Service<Relay>().State() != RelayState::InRoom; });
    CSceneLoadingHandler::Instance()->UnloadScene(S::EGameScenes::MultiplayerMain);
    CGameFSM::S_FSM->ChangeStateToMainMenu();
    HidePage();
}

DESCRIBE(MPMatchMakingPage, m_CancelButton, m_TimerText, m_TimerDescriptionText, m_PlayerAUserName, m_PlayerAUserProfilePic,
         m_PlayerATeamFlag, m_PlayerFigure, m_Searching, m_LocalTimerTime, m_SetupTime, m_TransitionTime)
DESCRIBE_ACTIONS(MPMatchMakingPage, OnCancelButtonClicked)
