/*
 * Shows the score, bowler, batsmen and ball speed during play, and announces milestones.
 * UpdateInGameScoreHUD is the main refresh: it reads both sides from the score manager, rewrites
 * the texts and finds the current striker and non-striker, on whom the batsman milestones depend.
 * Events from the game module hub replace a batsman's row or follow the reset of the ball. The
 * speed and the balls of the over take turns on the display, while separate tweens slide the whole
 * display in and out. The toggle at the end slides its content and then turns its arrow.
 */
#include "match_screens/CNewInGameScoreHud.h"
#include "batting/CBatsman.h"
#include "bowling/CBowlingData.h"
#include "bowling/CBowlingModuleHandler.h"
#include "data/CGameSettings_Innings.h"
#include "data/CGameSettings_Match.h"
#include "data/CGameSettings_Online.h"
#include "data/CGameSettings_Preferences.h"
#include "data/CGameSettings_Sides.h"
#include "data/CQBModelPlayer.h"
#include "flow/CGameFSM.h"
#include "foundation/Choices.h"
#include "foundation/ModeEnums.h"
#include "match/CGameModuleHandler.h"
#include "match_screens/MatchPages.h"
#include "modes/CFTUEManager.h"
#include "modes/LiveOpsChallengeManager.h"
#include "platform/core/Describe.h"
#include "presentation/Commentary.h"
#include "presentation/CommentaryManager.h"
#include "scoring/CMatchDataVO.h"
#include "scoring/CMatchScoreManager.h"
#include "scoring/CTeamDataVO.h"
#include "scoring/Milestones.h"
#include "services/RemoteConfigController.h"

using MatchPages::Show, MatchPages::WriteText;
namespace S = CGameSettings;
using CommentaryType = CGameSoundManager_CommentaryType;

namespace {
Ref<CMatchScoreManager> Score() { return CGameFSM::S_FSM->MatchScoreManager; }
// The fallback id is used while the batsman has no object on the field, or the object has no
// player yet.
int PlayerIdOf(const Ref<CBatsman>& batsman, int otherwise) {
    return batsman && batsman->QBPlayer() ? batsman->QBPlayer()->m_iID : otherwise;
}
} // namespace

// The list only points to the two row members and owns nothing. It must be filled before any loop
// over the rows, or those loops silently do nothing; that is why both OnStart and
// InitBatsmanInformation call this.
void CNewInGameScoreHud::InitBatsmanList() { m_BatsmanList = {&m_BatsmanOne, &m_BatsmanTwo}; }
void CNewInGameScoreHud::OnStart() {
    InitBatsmanList();
    const auto hub = GameModuleHandler();
    if (!hub) return;
    // The returned subscriptions are kept because OnStop needs them to remove these handlers,
    // which capture this page.
    BatsmanReplacedSubscription =
        hub->m_ReplaceBatsmanData.Add(this, [this](int before, int now) { ReplaceBatsmanData(before, now); });
    BallResetSubscription = hub->OnBallResetDone.Add(this, [this] { OnBallResetDone(); });
}
void CNewInGameScoreHud::OnStop() {
    const auto hub = GameModuleHandler();
    if (!hub) return;
    hub->m_ReplaceBatsmanData.Remove(BatsmanReplacedSubscription);
    hub->OnBallResetDone.Remove(BallResetSubscription);
}
void CNewInGameScoreHud::Init() {
    VQ_UIPage::Init();
    SetFlagIcons();
    SlideUpScoreHUD();
    // Counting from now gives the first description a full delay before it is replaced.
    if (m_DisplayInfoBar) m_PrevInfoUpdateTime = Time::Now();
    const auto series = CGameFSM::S_FSM->m_CurrentLiveOpsChallengeManager;
    const bool hasTargets = series && series->IsSkillMatch() && series->HasMoreThenOneTarget();
    // Matches with several targets flip faster by default, after 3 seconds instead of 5. The
    // default is text because the remote values are text as well.
    const std::string otherwise = hasTargets ? "3" : "5";
    const auto remote = RemoteConfigController::Instance;
    // Text that is not a number becomes 0, and the description would then be due at each update.
    m_InfoUpdateDelay = std::strtof(
        (remote ? remote->GetValue(hasTargets ? "ObjectiveFlipDelay" : "DefaultObjectiveFlipDelay", otherwise) : otherwise)
            .c_str(),
        nullptr);
}
void CNewInGameScoreHud::OnGameUpdate(float a_fDeltaTime) {
    VQ_UIPage::OnGameUpdate(a_fDeltaTime);
    if (m_DisplayInfoBar && Time::Now() - m_PrevInfoUpdateTime >= m_InfoUpdateDelay) UpdateMatchDescription();
}
void CNewInGameScoreHud::SetFlagIcons() {
    // Offline, the user is on the left while batting. Online, the side also depends on
    // isUserPlayerOfMultiplayer: the user is on the left if both flags are true or both are false,
    // and on the right if they differ. Both devices can so agree on one arrangement.
    const bool isUserLeft =
        CGameFSM::S_FSM->IsOfflineGame() ? S::IsPlayerBatting : S::IsPlayerBatting == S::isUserPlayerOfMultiplayer;
    MatchPages::ShowFlag(isUserLeft ? m_LeftSideFlag : m_RightSideFlag, S::UserTeamID());
    MatchPages::ShowFlag(isUserLeft ? m_RightSideFlag : m_LeftSideFlag, S::OppoTeamID());
}
void CNewInGameScoreHud::ShowTeamNames() {
    if (const auto side = Score()->BattingSide()) WriteText(m_BattingTeamName, side->m_TeamName);
    if (const auto side = Score()->BowlingSide()) WriteText(m_BowlingTeamName, side->m_TeamName);
}

void CNewInGameScoreHud::ResetInGameScoreHUD() {
    ShowTeamNames();
    WriteText(m_Score, "0/0");
    WriteText(m_Overs, "0.0");
    // With the reset flag this only empties the speed text; it does not hide the balls of the
    // over.
    SetBowlingSpeed(0, true);
    Show(m_PrevInningsScoreObject, false);
    SetPowerPlay();
}
void CNewInGameScoreHud::UpdateInGameScoreHUD() {
    const auto score = Score();
    // The run rates are worked out even if a side is missing and nothing gets drawn.
    score->RunRateCalculations();
    const auto batting = score->BattingSide(), bowling = score->BowlingSide();
    if (!batting || !bowling) return;
    ShowTeamNames();
    WriteText(m_Score, std::to_string(batting->m_TotalScore) + "/" + std::to_string(batting->m_TotalWickets));
    SetBowlerData(bowling->m_CurrentBowlerId);
    SetPowerPlay();
    // The overs of the innings are counted on the bowling side, whereas runs and wickets come from
    // the batting side.
    WriteText(m_Overs, MatchPages::OversText(bowling->m_BallsBowled));
    AnnounceTeamMilestone(*batting);
    ShowBallsOfCurrentOver();
    // ShowBatsmen must run before the batsman milestones, because it sets the striker and
    // nonStriker that they read. With the old pair, a change of strike would credit the wrong
    // role.
    ShowBatsmen(*batting);
    AnnounceBatsmanMilestone(*batting);
    score->setDataForStrikerAndNonStriker();
    // Undoes the swap made by SetBowlingSpeed: the balls of the over return and the speed
    // disappears.
    Show(m_OverContent, true);
    if (m_BallDeliverySpeed) m_BallDeliverySpeed->Object().SetActive(false);
}
void CNewInGameScoreHud::ShowBallsOfCurrentOver() {
    if (m_RunTemplate && m_OverContent)
        MatchPages::ShowBallSymbols(*Score()->m_CurrentOverData, 10, oversObject, m_RunTemplate, m_OverContent);
}
void CNewInGameScoreHud::SetBowlerData(int bowlerId) {
    const auto side = Score()->BowlingSide();
    const auto bowler = side ? side->GetPlayerByID(bowlerId) : nullptr;
    // An unknown id, or no bowling side, leaves the previous bowler's figures on display.
    if (!bowler) return;
    WriteText(m_BowlerName, bowler->m_ModelPlayer->m_strPlayerDisplayName);
    // Wickets come first, then runs: 2 wickets for 31 runs read "2-31".
    WriteText(m_WicketTakenAndRunsGiven, std::to_string(bowler->m_WicketsGained) + "-" + std::to_string(bowler->m_RunsGiven));
    WriteText(m_BowlerOver, "(" + MatchPages::OversText(bowler->m_BallsBowled) + ")");
}

// --- The batsmen

void CNewInGameScoreHud::ShowBatsmen(const CMatchDataVO& battingTeam) {
    const auto hub = GameModuleHandler();
    // The batsmen on the field take precedence; the ids in the score only fill in when the field
    // cannot tell.
    striker = battingTeam.GetPlayerByID(PlayerIdOf(hub->GetStriker(), battingTeam.m_CurrentStrikerId));
    nonStriker = battingTeam.GetPlayerByID(PlayerIdOf(hub->GetNonStriker(), battingTeam.m_CurrentNonStrikerId));
    // Rows are matched by player id, not by role, so a batsman keeps the same row when the strike
    // changes and only the arrow moves. A batsman who is in neither row is not added here; that is
    // the task of ReplaceBatsmanData.
    for (const auto& batsman : {striker, nonStriker})
        for (BatsmanData* row : m_BatsmanList)
            if (batsman && row->m_Batsman && row->m_Batsman->m_ModelPlayer->m_iID == batsman->m_ModelPlayer->m_iID)
                row->SetData(batsman);
    if (!striker || !m_StrikerHighlighterArrow) return;
    for (BatsmanData* row : m_BatsmanList) {
        if (row->m_Batsman != striker) continue;
        // The arrow glides to height 20 for the first row and to -20 for the second.
        TweenValue(&Object(), m_StrikerHighlighterArrow->Place.y, row == m_BatsmanList.front() ? 20.0f : -20.0f, 0.4f,
                   [arrow = m_StrikerHighlighterArrow](float y) {
                       // The tween can outlast the arrow, hence the check at each step.
                       if (arrow) arrow->Place.y = y;
                   })
            .Eased(Ease::InSine);
        return;
    }
}
void CNewInGameScoreHud::InitBatsmanInformation() {
    const auto hub = GameModuleHandler();
    const auto side = Score()->BattingSide();
    const auto one = hub->GetStriker(), two = hub->GetNonStriker();
    // Leaves before anything is reset, so a call that comes too early does not wipe the milestones
    // or the rows.
    if (!one || !two || !side) return;
    Milestones::Reset(*side);
    InitBatsmanList();
    striker = side->GetPlayerByID(PlayerIdOf(one, side->m_CurrentStrikerId));
    nonStriker = side->GetPlayerByID(PlayerIdOf(two, side->m_CurrentNonStrikerId));
    // The striker of this moment gets the first row, whichever end he bats at later.
    if (striker) m_BatsmanOne.SetData(striker);
    if (nonStriker) m_BatsmanTwo.SetData(nonStriker);
}
void CNewInGameScoreHud::ReplaceBatsmanData(int previousBatsmanId, int newBatsmanId) {
    const auto batsman = Score()->BattingSide()->GetPlayerByID(newBatsmanId);
    // Only the row of the batsman who leaves is refilled. If the new id is unknown, or no row
    // shows the old one, both rows stay as they are.
    for (BatsmanData* row : m_BatsmanList)
        if (batsman && row->m_Batsman && row->m_Batsman->m_ModelPlayer->m_iID == previousBatsmanId) return row->SetData(batsman);
}

// --- Milestones: at most one is announced after a ball, the lowest first

void CNewInGameScoreHud::AnnounceTeamMilestone(CMatchDataVO& battingTeam) {
    auto& reached = *battingTeam.m_Century;
    // The flags are references into the match data, so setting one through this local table lasts
    // beyond the call.
    const struct {
        int Runs;
        bool& IsMilestoneReached;
        CommentaryType CommentaryLine;
    } milestones[]{{50, reached.teamhalfcentury, CommentaryType::teamhalfcentury},
                   {100, reached.teamcentury, CommentaryType::teamcentury},
                   {200, reached.teamdoublecentury, CommentaryType::teamdoublecentury},
                   {300, reached.teamtripelcentury, CommentaryType::teamtripelcentury}};
    for (const auto& [runs, isReached, line] : milestones) {
        // One milestone per call: if a total of 100 arrives while the 50 is still unannounced,
        // this call announces 50 and the next one 100.
        if (battingTeam.m_TotalScore < runs || isReached) continue;
        // Set even when there is no commentary manager, so the line is not made up for later.
        isReached = true;
        if (const auto speaker = Commentary::Manager()) speaker->PlayCommentaryAsNext(line);
        return;
    }
}
void CNewInGameScoreHud::AnnounceBatsmanMilestone(CMatchDataVO& battingTeam) {
    auto& reached = *battingTeam.m_Century;
    // The order of the rows decides who goes first: lower scores before higher ones, and the
    // striker before the non-striker at the same score. A 25 has no spoken line but earns
    // experience, a 200 has a line but earns none.
    const struct {
        const std::shared_ptr<CTeamDataVO>& Batsman;
        int Runs;
        bool& IsMilestoneReached;
        std::optional<CommentaryType> CommentaryLine;
        int Experience;
    } milestones[]{{striker, 25, reached.Strikerquatercentury, {}, 100},
                   {nonStriker, 25, reached.NonStrikerquatercentury, {}, 100},
                   {striker, 50, reached.Strikerhalfcentury, CommentaryType::halfcentury, 200},
                   {nonStriker, 50, reached.NonStrikerhalfcentury, CommentaryType::halfcentury, 200},
                   {striker, 100, reached.Strikercentury, CommentaryType::century, 500},
                   {nonStriker, 100, reached.NonStrikercentury, CommentaryType::century, 500},
                   {striker, 200, reached.Strikerdoublecentury, CommentaryType::doublecentury, 0},
                   {nonStriker, 200, reached.NonStrikerdoublecentury, CommentaryType::doublecentury, 0}};
    for (const auto& [batsman, runs, isReached, line, experience] : milestones) {
        // Milestones is asked about the batsman himself. The flag in the table belongs to a role,
        // and the two batsmen exchange roles, so it cannot tell who has already been announced.
        if (!batsman || !Milestones::IsAnnouncementDue(*batsman, runs)) continue;
        Milestones::MarkAnnounced(*batsman, runs);
        isReached = true;
        // Without a line the manager stays null, which also keeps the empty optional from being
        // read.
        if (const auto speaker = line ? Commentary::Manager() : Ref<CommentaryManager>()) speaker->PlayCommentaryAsNext(*line);
        // The opponent's batsmen earn the user nothing.
        if (S::IsPlayerBatting && experience) S::AddXpLocally(experience);
        return;
    }
}

// --- The power play

// The power play of an innings of 50 overs has a number.
const char* CNewInGameScoreHud::PowerPlayText() { return S::MaxBallToLoopAGame == 300 ? "POWER 1" : "POWER PLAY"; }
void CNewInGameScoreHud::SetPowerPlay() {
    // Only the object's visibility depends on the power play; the label is written either way.
    Show(m_PowerPlayObject, GameModuleHandler()->IsPowerPlayOn());
    WriteText(m_PowerPlay, PowerPlayText());
}

// --- The speed of the ball, shown in place of the over's balls until the score is updated

void CNewInGameScoreHud::EnableTweenForBowlerSpeedPanel() {
    SetSpeedOnlyForDisplay(static_cast<float>(GameModuleHandler()->BowlingData()->BowlingAttributes().Speed));
}
// Online, the speed is shown as it comes; offline, it may first be stretched for the user's fast
// bowlers.
void CNewInGameScoreHud::SetSpeedOnlyForDisplay(float a_Speed) {
    if (CGameFSM::S_FSM->IsMultiplayerOnlineGame())
        SetBowlingSpeed(a_Speed);
    else
        SetSpeedAndAngle(a_Speed, 0);
}
void CNewInGameScoreHud::SetSpeedAndAngle(float speed, float) {
    const auto bowling = GameModuleHandler()->BowlingModuleHandler();
    // Only a fast bowler of the user's side gets the wider scale. Opponents, slower bowlers and a
    // missing bowling module keep the plain speed.
    const bool isUsersFast = !S::IsPlayerBatting && bowling && bowling->IsCurrentBowlerIsFastBowler();
    SetBowlingSpeed(isUsersFast ? MapBowlingSpeedToNewMaxBowlingSpeed(speed) : speed);
}
void CNewInGameScoreHud::SetBowlingSpeed(float speed, bool resetSpeed) {
    // Returns before the swap below, so a reset does not bring the speed into view.
    if (resetSpeed) return WriteText(m_BallDeliverySpeed, "");
    char text[32];
    std::snprintf(text, sizeof text, "%.1f KPH", static_cast<double>(speed));
    WriteText(m_BallDeliverySpeed, text);
    // The speed takes the place of the balls until UpdateInGameScoreHUD reverses this.
    Show(m_OverContent, false);
    if (m_BallDeliverySpeed) m_BallDeliverySpeed->Object().SetActive(true);
}
float CNewInGameScoreHud::MapBowlingSpeedToNewMaxBowlingSpeed(float speed) {
    // Stretches the range from 60 to 150 onto 60 to 160: 105 becomes 60 + 45 * 100 / 90 = 110.
    // From 150 upwards the result stays at 160. Below 60 the same line continues downwards, so 51
    // becomes 50.
    return speed >= 150 ? 160 : 60 + (speed - 60) * 100 / 90;
}

// --- The display slides out of the screen during the run-up

void CNewInGameScoreHud::SlideUpScoreHUD() {
    if (!m_EnableScoreBoardMovement || !m_Container) return;
    // An inactive display is put in place at once instead of sliding. The running tween is
    // cancelled first, or it could move the container away again.
    if (Object().IsActiveInScene()) return MoveHud(m_DisplayPosition);
    SlideTween.Cancel();
    m_Container->Place = m_DisplayPosition;
}
void CNewInGameScoreHud::SlideDownScoreHUD() {
    // Unlike sliding up, this does nothing at all while the display is inactive.
    if (m_EnableScoreBoardMovement && m_Container && Object().IsActiveInScene()) MoveHud(m_HidePosition);
}
// Both callers have checked m_Container, which is read here without a test.
void CNewInGameScoreHud::MoveHud(Vec2 target) {
    m_TargetPosition = target;
    SlideTween.Cancel();
    // Starting from the present place lets a slide turn round halfway without a jump. The time
    // does not shrink with the distance, so a short way back is slower.
    const Vec2 from = m_Container->Place;
    SlideTween = TweenValue(&Object(), 0.0f, 1.0f, m_hudMoveTime, [container = m_Container, from, target](float way) {
        if (container) container->Place = from + (target - from) * way;
    });
}

void CScoreBoardToggle::Assigner() {
    m_ShowHide = Object().Get<Button>();
    const auto below = Object().Children();
    // The arrow is taken from the first child, so the order of the children matters. Without
    // children m_Arrow is left alone.
    if (!below.empty()) m_Arrow = below.front()->Get<Picture>();
}
// Runs on the real clock rather than on game time. The arrow turns only when the content has
// arrived.
void CScoreBoardToggle::Set(Vec3 start, Vec3 end) {
    TweenValue(&Object(), start, end, m_TransitionTime,
               [content = m_Content](Vec3 place) {
                   if (content) content->Place = place;
               })
        .UsingClock(Clock::Real)
        .Then([self = Ref<CScoreBoardToggle>(this)] {
            if (self) self->ToggleHUDClickAssigner();
        });
}
void CScoreBoardToggle::ToggleHUDClickAssigner() {
    // A height of -1 mirrors the arrow, so one picture serves both directions.
    if (m_Arrow) m_Arrow->Object().SetLocalScale({1, m_IsHUDUp ? 1 : -1, 1});
}

DESCRIBE(CNewInGameScoreHud, m_LeftSideFlag, m_RightSideFlag, m_StrikerHighlighterArrow, m_BatsmanOne, m_BatsmanTwo,
         m_BattingTeamName, m_BowlingTeamName, m_PowerPlayObject, m_PowerPlay, m_Score, m_Overs, m_MatchDescriptions,
         m_PrevInningsScoreObject, m_PrevInningsScore, m_BowlerName, m_WicketTakenAndRunsGiven, m_BowlerOver, m_BallDeliverySpeed,
         m_RunTemplate, m_OverContent, m_EnableScoreBoardMovement, m_ScoreBoardToggle, m_Container, m_hudMoveTime,
         m_DisplayPosition, m_HidePosition, m_DisplayInfoBar)
DESCRIBE(CScoreBoardToggle, m_Content, m_TransitionTime, from, to)
