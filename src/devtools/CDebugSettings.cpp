/*
 * Carries out the developer switches that need code of their own: unlocking tours, moving a debug
 * date and taking the commentary switch from the remote configuration. `Awake` publishes the
 * object and sets the date, and `Start` subscribes to the remote configuration. The date methods
 * change `debug_TodayDate` and then make `GameProgram` get the time again. The unlock methods
 * change the passed tour data in place.
 */
#include "foundation/CDebugSettings.h"
#include "flow/GameProgram.h"
#include "platform/core/Describe.h"
#include "services/RemoteConfigController.h"
#include "tournaments/CWorldTour.h"

Ref<CDebugSettings> CDebugSettings::Instance;

void CDebugSettings::Awake() {
    Instance = this;
    // The format has no time of day, so parsing the formatted text back leaves only the date.
    debug_TodayDate = *DateTime::Parse(DateTime::Local().Format("dd-MM-yyyy"), "dd-MM-yyyy");
}
void CDebugSettings::Start() {
    // Without a controller there is no subscription, and the commentary switch keeps the value it
    // already has.
    if (RemoteConfigController::Instance)
        RemoteConfigController::Instance->OnRemoteConfigFetchComplete.Add(this, [this] { OnRemoteConfigFetchComplete(); });
}
void CDebugSettings::OnRemoteConfigFetchComplete() {
    m_CanOnlyUseDefaultCommentary = RemoteConfigController::Instance->GetBoolValue(CanOnlyUseDefaultCommentary, true);
}

void CDebugSettings::UnlockAllTour(CWorldTourData* tourdata) const {
    if (!m_bUnlockAllTour || !tourdata || !tourdata->Tour) return;
    for (const auto& season : tourdata->Tour->m_lstOfSeason) {
        season->m_bLock = false;
        for (const auto& fixture : season->m_lstOfFixtures) fixture->m_bLock = false;
    }
}
// Opens only the season with the id `a_iTourID`, and in it only the fixtures where at least one
// team has the status `a_unlockFixtur`. This overload does not depend on `m_bUnlockAllTour`.
void CDebugSettings::UnlockAllTour(CWorldTourData* tourdata, int a_iTourID, int a_unlockFixtur) const {
    if (!tourdata || !tourdata->Tour) return;
    const auto status = static_cast<CWorldTourTeam::ETeamStatus>(a_unlockFixtur);
    for (const auto& season : tourdata->Tour->m_lstOfSeason) {
        if (season->m_iID != a_iTourID) continue;
        season->m_bLock = false;
        for (const auto& fixture : season->m_lstOfFixtures)
            if (std::ranges::any_of(fixture->m_lstOfTeam, [&](const auto& match) { return match->TeamStatus == status; }))
                fixture->m_bLock = false;
    }
}
bool CDebugSettings::ISTeamID(int a_iTeamID) const {
    return std::ranges::find(m_TeamToUnlock, a_iTeamID) != m_TeamToUnlock.end();
}

void CDebugSettings::AddDebugDay(bool isNextDay) {
    debug_TodayDate.Seconds += isNextDay ? 86400 : -86400;
    UpdateForGameFSMWolrdEndBool();
}
void CDebugSettings::AddDebugMonth(bool isNextDay) {
    const int day = std::stoi(debug_TodayDate.Format("dd"));
    // Counts months from year 0, so that a change of year needs no special case: December 2023 is
    // 11 + 2023 * 12 = 24287, and one more gives 24288, which is January 2024.
    int month =
        std::stoi(debug_TodayDate.Format("MM")) - 1 + std::stoi(debug_TodayDate.Format("yyyy")) * 12 + (isNextDay ? 1 : -1);
    const auto first = [](int months) {
        return *DateTime::Parse("01-" + std::string(months % 12 < 9 ? "0" : "") + std::to_string(months % 12 + 1) + "-" +
                                    std::to_string(months / 12),
                                "dd-MM-yyyy");
    };
    // A day that the new month lacks becomes its last day: 31 January plus one month gives 28 or
    // 29 February. The time of day is kept.
    const int64_t length = (first(month + 1).Seconds - first(month).Seconds) / 86400, time = debug_TodayDate.Seconds % 86400;
    debug_TodayDate.Seconds = first(month).Seconds + (std::min<int64_t>(day, length) - 1) * 86400 + time;
    UpdateForGameFSMWolrdEndBool();
}
void CDebugSettings::UpdateForGameFSMWolrdEndBool() {
    if (const auto program = GameProgram::Instance()) program->GetTimeFromServer();
}

DESCRIBE(CDebugSettings, isEnable, m_DisplayShotRegions, m_EnableShotTimingBar, m_CanSetPitchMarker, m_EnableMarkerMovement,
         m_UnlockAllChapterAndMatches, m_TossWin, m_WeakAI, m_CanOnlyUseDefaultCommentary, IsBallTrajectorySimulationPath,
         isBallTrailVisibleWhileBowling, isBowlingPointsDebuggingOn, isFieldingAITrailOn, resetFTUE, FTUEResetPoint, skipFTUE,
         forceNewUserLogin, clearcahce, RunningForPCBuild, m_bShowWorldCupCutscene, m_bOneBallOver, m_iNumberOfBall,
         m_EnableCustomBallsInOver, m_NumberOfBallsInOver, m_offsetToIncreaseYellowRingDisplayInAssist, m_SpeedCheatOn,
         m_enableBuffInAllModes, m_buffValue, CheatForEdge, CheatWithBatEdge, m_bUnlockAllTour, m_bLoadOnlyFromLocal,
         m_TeamToUnlock, UseOnceForFieldingCheat, HitSix, changeTournamentover, TournamentBalls, canBypassDateCheck)
