/*
 * Runs the page between finding an opponent and the toss: it shows both users and the conditions,
 * and collects two ready flags. ActivateOnInit sets up the page, starts the countdown and then
 * registers the message handlers. The master device draws the conditions and sends them, and both
 * devices apply them in the handler. Ready taps travel the same way, so the flags change on the
 * message, not on the tap; a match against the AI skips the messages. When the countdown ends, the
 * master's start message takes both devices to InitiateGamePlay, where the flags decide between
 * the toss and the end of the session.
 */
#include "multiplayer/MPMatchStartPage.h"

#include "data/CGameSettings_Features.h"
#include "data/CGameSettings_Innings.h"
#include "data/CGameSettings_Match.h"
#include "data/CGameSettings_Online.h"
#include "data/CGameSettings_Players.h"
#include "data/CGameSettings_Progress.h"
#include "data/CGameSettings_Sides.h"
#include "data/DataManager.h"
#include "flow/CGameFSM.h"
#include "flow/CGameFSMEnums.h"
#include "flow/CGameState.h"
#include "flow/CSceneLoadingHandler.h"
#include "foundation/CUtilities_Text.h"
#include "foundation/DebugUtils.h"
#include "match/COvers.h"
#include "match_screens/MatchPages.h"
#include "menus/FigurePicture.h"
#include "multiplayer/CRPCManager.h"
#include "multiplayer/MPPitchPanel.h"
#include "multiplayer/MatchMaking.h"
#include "multiplayer/MatchMakingController.h"
#include "multiplayer/SkinPainter.h"
#include "platform/core/Describe.h"
#include "platform/interface/Interface.h"
#include "platform/rendering/Rendering.h"
#include "presentation/MenuSounds.h"

using MatchPages::Show, MatchPages::WriteText;
namespace S = CGameSettings;
using Reason = AnalyticsParameters::EMultiplayerMatchDisconnectionReasons;

// The pictures have to be cleared together with their flags. If an old picture stayed,
// OnGameUpdate would show it at once and set the flag, and the new opponent's picture would then
// be ignored.
void MPMatchStartPage::ResetForNewOpponent() {
    SkinPainter::ClearOpponentOpeners();
    isPlayerAReady = isPlayerBReady = isPlayerAPicSet = isPlayerBPicSet = false;
    S::m_UserProfilePicTextureForMultiplayer = S::m_OpponentProfilePicTextureForMultiplayer = nullptr;
}
void MPMatchStartPage::RegisterMessageHandlers() {
    CRPCManager::Listen(this, "RPC_SetupPitchStadiumAndMatchId", &MPMatchStartPage::RPC_SetupPitchStadiumAndMatchId);
    CRPCManager::Listen(this, "RPC_MakePlayerReady", &MPMatchStartPage::RPC_MakePlayerReady);
    CRPCManager::Listen(this, "RPC_MakePlayerUnready", &MPMatchStartPage::RPC_MakePlayerUnready);
    CRPCManager::Listen(this, "RPC_StartMultiplayerMatch", &MPMatchStartPage::RPC_StartMultiplayerMatch);
}

void MPMatchStartPage::ActivateOnInit() {
    CTeamSelection_UIPage::ActivateOnInit();
    m_PitchPanel->Init();
    const bool isPlayerA = S::isUserPlayerOfMultiplayer;
    // m_PlayerUserProfile belongs to player A on both devices. On player A's device that is the
    // left profile; on player B's it is the right one, which leaves the left to B's own user.
    // SetPlayerReady can therefore pick a profile from isPlayerA alone.
    m_PlayerUserProfile = isPlayerA ? m_PlayerLeftProfile : m_PlayerRightProfile;
    m_PlayerOpponentProfile = isPlayerA ? m_PlayerRightProfile : m_PlayerLeftProfile;
    const auto point = [](const UserProfile& from, Ref<Label>& batting, Ref<Label>& bowling, Ref<Label>& fielding) {
        batting = from.Player_TeamBattingLevel_Text;
        bowling = from.Player_TeamBowlingLevel_Text;
        fielding = from.Player_TeamFieldingLevel_Text;
    };
    point(m_PlayerUserProfile, User_TeamBattingLevel_Text, User_TeamBowlingLevel_Text, User_TeamFieldingLevel_Text);
    point(m_PlayerOpponentProfile, Opponent_TeamBattingLevel_Text, Opponent_TeamBowlingLevel_Text,
          Opponent_TeamFieldingLevel_Text);
    const auto previous = CGameFSM::PreviousState;
    // After a visit to the settings the page is already set up. A second setup would restart the
    // countdown, and on the choosing device also draw another ground and a new match id.
    if (previous && previous->TransitionEvent() == CGameState_StateEvents::SETTINGS_STATE) return;
    SetUpPage();
    // Comes last, because messages that have already arrived are handled during this call.
    RegisterMessageHandlers();
}
void MPMatchStartPage::DeInit() { CTeamSelection_UIPage::DeInit(); }

// --- The conditions, which both users see

Task<> MPMatchStartPage::SetUpPlayingEleven() {
    const auto game = CGameFSM::S_FSM;
    const int own = S::TeamIdsInMatch().User;
    game->SetTeamPlayerDataForMultiplayer(own);
    co_await game->SetInitialPlaying11(own);
}
void MPMatchStartPage::SetUpPage() {
    SetUpPlayingEleven();
    ShowUserProfile(m_PlayerUserProfile, S::m_UserNameForMultiplayer, S::UserTeamID(), true);
    ShowUserProfile(m_PlayerOpponentProfile, S::m_OpponentNameForMultiplayer, S::OppoTeamID(), false);

    m_PrimaryTimeLeft = Countdown::ConfiguredSeconds("MPMatchStartPage_PrimaryTimerTime", m_PrimaryTimeLeft);
    m_SecondaryTimeLeft = Countdown::ConfiguredSeconds("MPMatchStartPage_SecondaryTimerTime", m_SecondaryTimeLeft);
    Countdown::Start(
        m_TimerUIType, m_PrimaryTimeLeft, m_DescriptionText, this, [this] { TimerPage_TimerEnded(); }, m_SecondaryTimeLeft);

    const bool isAlone = S::isMultiplayerMatchWithBot;
    // The AI cannot tap, so it counts as ready from the start. Between two users, the |= leaves
    // the flag as it is.
    isPlayerBReady |= isAlone;
    for (const auto& profile : {m_PlayerUserProfile, m_PlayerOpponentProfile})
        profile.PlayerReadyButton->Object().SetActive(true);
    // The button is usable just for the device's own user. ShowReady reads IsUsable to choose the
    // button's text, so these two lines come before it.
    m_PlayerUserProfile.PlayerReadyButton->IsUsable = S::isUserPlayerOfMultiplayer;
    m_PlayerOpponentProfile.PlayerReadyButton->IsUsable = !S::isUserPlayerOfMultiplayer;
    ShowReady(m_PlayerUserProfile, isPlayerAReady);
    ShowReady(m_PlayerOpponentProfile, isPlayerBReady);

    m_PitchPanel->LoadAllowedStadiums();
    if (!MPPitchPanel::ShouldThisDeviceChooseConditions()) return; // the master device chooses the conditions and sends them
    // The arguments 0 and Afternoon have no effect here, because a device that gets past the check
    // above draws both values itself. The list has to be loaded first, since its size bounds the
    // draw.
    m_PitchPanel->SetRandomOrReceivedStadium(0);
    m_PitchPanel->SetRandomOrReceivedDayMode(DayMode::Afternoon);
    const std::string matchId = "mp_" + S::RandomString(10);
    // Without a second device the conditions are applied directly. Otherwise the sender too
    // applies them when its own message reaches the handler.
    if (isAlone)
        SetMatchIdAndConditions(matchId);
    else
        CRPCManager::Send("RPC_SetupPitchStadiumAndMatchId", RelayTarget::All, m_PitchPanel->m_IndexOfStadiumDataSelected,
                          m_PitchPanel->m_DayMode, matchId);
}
void MPMatchStartPage::ShowUserProfile(UserProfile& profile, const std::string& name, int teamId, bool isUser) {
    WriteText(profile.PlayerUserName, name);
    if (profile.PlayerTeamFlag) profile.PlayerTeamFlag->Shown = DataManager::Instance()->GetTeamIconByID(teamId);
    if (const auto team = DataManager::Instance()->GetTeamDataByID(teamId, S::TeamIdMode::DefaultMode)) {
        WriteText(profile.Player_Team_Text, CUtilities::ToUpper(team->ScoreboardName));
        if (profile.PlayerFigure)
            profile.PlayerFigure->Show(teamId, MatchPages::KitNameOf(teamId, isUser ? -1 : S::UserTeamID()), false);
    }
    ShowTeamSkillLevels(teamId, isUser);
}
Task<> MPMatchStartPage::ShowTeamSkillLevels(int teamId, bool isUser) {
    const Ref<MPMatchStartPage> self(this);
    const auto levels = co_await GetTeamAttribute(teamId);
    if (!self) co_return;
    isUser ? self->SetPlayerTeamAttributes(levels) : self->SetOpponentTeamAttributes(levels);
}
// The pictures can arrive after the page has opened, so each update looks for them. Once a picture
// is shown, its flag ends the search until ResetForNewOpponent clears it.
void MPMatchStartPage::OnGameUpdate(float a_fDeltaTime) {
    CTeamSelection_UIPage::OnGameUpdate(a_fDeltaTime);
    const auto put = [](bool& isSet, const UserProfile& profile, const std::shared_ptr<const Sprite>& picture) {
        if (isSet || !picture || !profile.PlayerUserProfilePic) return;
        profile.PlayerUserProfilePic->Shown = picture;
        isSet = true;
    };
    put(isPlayerAPicSet, m_PlayerUserProfile, S::m_UserProfilePicTextureForMultiplayer);
    put(isPlayerBPicSet, m_PlayerOpponentProfile, S::m_OpponentProfilePicTextureForMultiplayer);
}

// The stadium is an index, so both devices need the same list in the same order. An index outside
// the list is refused before the match id or the conditions are set: with 5 grounds, 0 to 4 pass
// and 5 does not.
void MPMatchStartPage::RPC_SetupPitchStadiumAndMatchId(int stadium, DayMode time, const std::string& matchId) {
    m_PitchPanel->LoadAllowedStadiums();
    if (stadium < 0 || stadium >= std::ssize(m_PitchPanel->m_StadiumDataInFocus))
        return DebugUtils::Error("The other device plays where nobody can play");
    // The choosing device receives its own message too and must skip this step.
    // SetRandomOrReceivedStadium would ignore the index there and draw again, and the two devices
    // could end up on different grounds.
    if (!MPPitchPanel::ShouldThisDeviceChooseConditions()) {
        m_PitchPanel->SetRandomOrReceivedStadium(stadium);
        m_PitchPanel->SetRandomOrReceivedDayMode(time);
    }
    // Limits the length of a received id. Ids made in SetUpPage pass unchanged: "mp_" and 10
    // random characters make 13.
    SetMatchIdAndConditions(matchId.substr(0, 40));
}
void MPMatchStartPage::SetMatchIdAndConditions(const std::string& matchId) {
    S::Multiplayer_Match_Id = matchId;
    auto& panel = *m_PitchPanel;
    if (panel.m_ModeSettings.empty()) panel.Init();
    // Despite its name this draws nothing: it copies the entry at the chosen index. The scene and
    // the name are read from that copy below, so it has to come first.
    panel.SelectRandomStadiumData();
    S::m_TotalNumberOfOvers = static_cast<decltype(S::m_TotalNumberOfOvers)>(panel.GetOvers());
    S::PowerPlayOvers = static_cast<decltype(S::PowerPlayOvers)>(panel.GetPowerPlays());
    S::SetConditions({.m_SelectedStadiumScene = panel.GetGameScene(),
                      .m_SelectedStadiumLocation = panel.SelectedStadiumName(),
                      .m_SelectedDayMode = panel.m_DayMode,
                      .PitchType = panel.GetPitchType(),
                      .OutfieldType = OutfieldType::Dry});
    WriteText(m_StadiumNameText, panel.SelectedStadiumName());
    WriteText(m_PitchTypeText, CUtilities::ToUpper(NameOf(S::PitchType)));
    WriteText(m_OversText, panel.GetOvers());
    WriteText(m_DayText, CUtilities::ToUpper(NameOf(S::m_SelectedDayMode)));
    // The sprites have to stand in the order of DayMode's values, which serve as the index.
    if (m_DayTimeImage)
        m_DayTimeImage->Shown = std::array{m_MorningSprite, m_AfternoonSprite, m_EveningSprite, m_NightSprite}.at(
            static_cast<size_t>(panel.m_DayMode));
}

// --- Declaring to be ready

void MPMatchStartPage::ShowReady(const UserProfile& profile, bool isReady) {
    if (!profile.PlayerReadyButton) return;
    Show(profile.PlayerIsReady, isReady);
    if (const auto text = profile.PlayerReadyButton->Object().Find("Text"))
        WriteText(text->Get<Label>(), profile.PlayerReadyButton->IsUsable ? "GET READY" : "NOT READY YET");
}
bool MPMatchStartPage::IsUserReady() const { return S::isUserPlayerOfMultiplayer ? isPlayerAReady : isPlayerBReady; }
void MPMatchStartPage::OnReadyButtonClicked() {
    MenuSounds::PlayClick();
    // Against the AI the user is treated as player A, and a tap cannot be taken back. Between two
    // users a second tap withdraws the first.
    if (S::isMultiplayerMatchWithBot) return SetPlayerReady(true, true);
    CRPCManager::Send(IsUserReady() ? "RPC_MakePlayerUnready" : "RPC_MakePlayerReady", RelayTarget::All,
                      S::isUserPlayerOfMultiplayer);
}
void MPMatchStartPage::SetPlayerReady(bool isPlayerA, bool isReady) {
    (isPlayerA ? isPlayerAReady : isPlayerBReady) = isReady;
    ShowReady(isPlayerA ? m_PlayerUserProfile : m_PlayerOpponentProfile, isReady);
    // After the first test the device's own user is known to be ready, so the last case means that
    // the opponent is missing. With A ready and B not, A's device shows the waiting text and B's
    // still shows m_DescriptionText.
    Countdown::SetText(m_TimerUIType, !IsUserReady()                     ? m_DescriptionText
                                      : isPlayerAReady && isPlayerBReady ? "MATCH STARTS IN"
                                                                         : "WAITING FOR OPPONENT");
    // One waiting routine covers both orders of tapping: player A's tap starts it, and it goes on
    // as soon as B's flag is true as well. Stopping the previous one keeps a ready, unready, ready
    // sequence from leaving two routines behind.
    if (!isPlayerA || !isReady || !Object().IsActive()) return;
    Stop(std::exchange(ShortenCountdownRoutine, {}));
    ShortenCountdownRoutine = Run(ShortenCountdownWhenBothReady());
}
Routine MPMatchStartPage::ShortenCountdownWhenBothReady() {
    co_await Until([this] { return isPlayerAReady && isPlayerBReady; });
    // From here on neither user can withdraw with another tap while the shortened countdown runs.
    for (const auto& profile : {m_PlayerUserProfile, m_PlayerOpponentProfile}) profile.PlayerReadyButton->IsUsable = false;
    Countdown::ShortenRemainingTime(m_TimerUIType);
}

// --- On to the toss, or back to the menu

void MPMatchStartPage::TimerPage_TimerEnded() {
    Countdown::Stop(m_TimerUIType);
    for (const auto& profile : {m_PlayerUserProfile, m_PlayerOpponentProfile}) {
        profile.PlayerReadyButton->Object().SetActive(false);
        Show(profile.PlayerIsReady, false);
    }
    if (S::isMultiplayerMatchWithBot) return InitiateGamePlay();
    // The countdown runs on each device separately, but the master alone gives the signal and the
    // other device waits for it, so both go on with the same message.
    if (CGameFSM::S_FSM->IsMultiplayerMasterGame()) CRPCManager::Send("RPC_StartMultiplayerMatch", RelayTarget::All);
}
void MPMatchStartPage::RPC_StartMultiplayerMatch() {
    // A start message that arrives in another state is dropped. In the right state the countdown
    // still has to be stopped, because the message may come before this device's own countdown has
    // run out.
    if (!CGameFSM::S_FSM->IsCurrentState(CGameState_StateEvents::MULTIPAYER_MATCH_START_STATE)) return;
    Countdown::Stop(m_TimerUIType);
    InitiateGamePlay();
}
void MPMatchStartPage::InitiateGamePlay() {
    Stop(std::exchange(ShortenCountdownRoutine, {}));
    if (!isPlayerAReady || !isPlayerBReady) return EndSessionOfUnreadyPlayers();
    // Clears the team that MPTeamSelectionPanel stored when the user confirmed it.
    S::m_PlayerTeamIDForMultiplayer = -1;
    Run(ContinueToToss());
}
Routine MPMatchStartPage::ContinueToToss() {
    co_await NextFrame();
    MenuSounds::PlayClick();
    if (S::UserTeamID() != -1 && S::OppoTeamID() != -1) {
        CSceneLoadingHandler::Instance()->UnloadScene(S::m_SelectedStadiumScene);
        CSceneLoadingHandler::Instance()->UnloadGameplayUIScene();
        CGameFSM::S_FSM->TeamSelectionNextButtonClicked(
            S::UserTeamID(), S::OppoTeamID(), 1,
            std::make_shared<COvers>(static_cast<int16_t>(m_PitchPanel->GetOvers()),
                                     static_cast<int16_t>(m_PitchPanel->GetPowerPlays())));
    }
    HidePage();
}
void MPMatchStartPage::EndSessionOfUnreadyPlayers() {
    // At least one flag is false here. If B is ready, it must be A, the host, who is not; if A is
    // ready, it is B; otherwise neither is. The same reasoning lets IsUserReady alone choose the
    // message below.
    MatchMakingController::LogIncompleteMatch(isPlayerBReady   ? Reason::game_host_not_ready
                                              : isPlayerAReady ? Reason::game_client_not_ready
                                                               : Reason::game_host_and_client_not_ready);
    const std::string reason = IsUserReady() ? "Your opponent was not ready." : "You did not tap GET READY.";
    const auto controller = MatchMakingController::Instance;
    // Runs as the controller's routine, not as one of this page's, so it is not tied to the page.
    controller->Run(controller->EndMultiplayerSession("SESSION ENDED", "Session timed out!\n" + reason));
}

DESCRIBE(MPMatchStartPage_UserProfile, PlayerUserName, PlayerUserProfilePic, PlayerTeamFlag, PlayerReadyButton, PlayerIsReady,
         Player_Team_Text, Player_TeamBattingLevel_Text, Player_TeamBowlingLevel_Text, Player_TeamFieldingLevel_Text,
         PlayerFigure)
DESCRIBE(MPMatchStartPage, m_PlayerLeftProfile, m_PlayerRightProfile, m_PrimaryTimeLeft, m_SecondaryTimeLeft, m_DescriptionText,
         m_TimerUIType, m_StadiumNameText, m_PitchTypeText, m_OversText, m_DayText, m_DayTimeImage, m_MorningSprite,
         m_AfternoonSprite, m_EveningSprite, m_NightSprite, m_PitchPanel)
DESCRIBE_ACTIONS(MPMatchStartPage, OnReadyButtonClicked)
