/*
 * Two copies of one loaded object become the wickets at the two ends, and two state machines
 * decide what the wickets show. Creation must come before OnStart, because OnStart gives up unless
 * both wickets exist. After that, the update methods pass the elapsed time on to the machines, and
 * state changes requested from outside go to the machine of the end concerned. OnStop removes the
 * wickets, and creating a new pair first removes the old one.
 */
#include "bowling/CStumpsModuleHandler.h"
#include "bowling/CStumps.h"
#include "bowling/CStumpsFSM.h"
#include "data/BallEnums.h"
#include "data/CGameSettings_Features.h"
#include "data/CGameSettings_Innings.h"
#include "flow/CGameFSM.h"
#include "platform/assets/Assets.h"
#include "platform/core/Describe.h"

// Puts a copy of `original` under m_StumpsHolder. `place` is relative to that holder, so moving
// the holder moves the wicket with it.
Ref<CStumps> CStumpsModuleHandler::CreateStumps(const SceneObject& original, const char* name, Vec3 place) {
    const auto stumps = Instantiate(original, m_StumpsHolder);
    stumps->Name = name;
    stumps->SetLocalPosition(place);
    return stumps->Get<CStumps>();
}
Routine CStumpsModuleHandler::SetupAvatar() {
    if (CGameSettings::ECurrentInning == CGameSettings::EMatchInnings::FirstInning) co_await CreateBothStumps();
}
Routine CStumpsModuleHandler::CreateBothStumps() {
    CGameSettings::LoadingText = "Rooting Stumps";
    const auto original = Load<SceneObject>(ResourceFileName);
    // If loading fails, the method ends before the cleanup, so a pair that already exists stays in
    // place.
    if (!original) co_return;
    // Resuming a match and practising in the nets also lead here, so an earlier pair may still
    // exist. Without the cleanup its objects would stay in the scene without an owner.
    CleanupStumpsModule();
    m_Striker = CreateStumps(*original, "Striker Stumps", StrikerStumpVector3);
    // During this wait the striker's wicket exists and the other does not. Other code must
    // therefore test both fields before it treats the pair as complete.
    co_await NextFrame();
    m_NonStriker = CreateStumps(*original, "NonStriker Stumps", NonStrikerStumpVector3);
}

void CStumpsModuleHandler::OnStart() {
    CBaseModuleHandler::OnStart();
    // A normal second innings keeps wickets that were started in the first, so they must not be
    // started again. A resumed match has just created new ones, which need the start in whichever
    // innings it resumes.
    if (CGameSettings::ECurrentInning != CGameSettings::EMatchInnings::FirstInning && !CGameSettings::ResumeMatch) return;
    CGameSettings::LoadingText = "Placing stumps bails";
    if (!m_Striker || !m_NonStriker) return;
    for (const auto& stumps : {m_Striker, m_NonStriker}) {
        stumps->DoStart();
        stumps->AssignControllerAndAvatar(stumps == m_Striker);
    }
    // The machines are initialised after both wickets have been started and have their
    // controllers.
    m_StumpsStrikerFSM->Init();
    m_StumpsNonStrikerFSM->Init();
    // The edges are read once, here. Moving the striker's wicket later would leave these three
    // values out of date.
    m_fPositiveXValue = m_Striker->m_PositiveXMarker->Position().x;
    m_fNegativeXValue = m_Striker->m_NegativeXMarker->Position().x;
    m_fHeightYValue = m_Striker->m_HeightMarker->Position().y;
}
void CStumpsModuleHandler::OnStop() {
    CleanupStumpsModule();
    CBaseModuleHandler::OnStop();
}

// Outside multiplayer this is false even without wickets, so the update methods still have to test
// what they use.
bool CStumpsModuleHandler::IsWaitingForStumpsCreation() const {
    return CGameFSM::S_FSM && CGameFSM::S_FSM->IsMultiplayerGame() && !(m_Striker && m_NonStriker);
}
void CStumpsModuleHandler::OnGameUpdate(float a_fDeltaTime) {
    CBaseModuleHandler::OnGameUpdate(a_fDeltaTime);
    if (IsWaitingForStumpsCreation()) return;
    if (m_StumpsStrikerFSM) m_StumpsStrikerFSM->GameUpdate(a_fDeltaTime);
    if (m_StumpsNonStrikerFSM) m_StumpsNonStrikerFSM->GameUpdate(a_fDeltaTime);
    for (const auto& stumps : {m_Striker, m_NonStriker})
        if (stumps) stumps->GameUpdate(a_fDeltaTime);
}
void CStumpsModuleHandler::OnLateGameUpdate(float a_fDeltaTime) {
    CBaseModuleHandler::OnLateGameUpdate(a_fDeltaTime);
    if (IsWaitingForStumpsCreation()) return;
    if (m_StumpsStrikerFSM) m_StumpsStrikerFSM->LateGameUpdate(a_fDeltaTime);
    if (m_StumpsNonStrikerFSM) m_StumpsNonStrikerFSM->LateGameUpdate(a_fDeltaTime);
}
void CStumpsModuleHandler::OnFixGameUpdate(float a_fDeltaTime) {
    CBaseModuleHandler::OnFixGameUpdate(a_fDeltaTime);
    if (IsWaitingForStumpsCreation()) return;
    if (m_StumpsStrikerFSM) m_StumpsStrikerFSM->FixGameUpdate(a_fDeltaTime);
    if (m_StumpsNonStrikerFSM) m_StumpsNonStrikerFSM->FixGameUpdate(a_fDeltaTime);
}

void CStumpsModuleHandler::ChangeStrikerStateTo(CStumpsState_StateEvents a_event) {
    if (m_StumpsStrikerFSM) m_StumpsStrikerFSM->TransitionTo(a_event);
}
void CStumpsModuleHandler::ChangeNonStrikerStateTo(CStumpsState_StateEvents a_event) {
    if (m_StumpsNonStrikerFSM) m_StumpsNonStrikerFSM->TransitionTo(a_event);
}
void CStumpsModuleHandler::ResetStumps() {
    ChangeStrikerStateTo(CStumpsState_StateEvents::StrikerIdle);
    ChangeNonStrikerStateTo(CStumpsState_StateEvents::NonStrikerIdle);
}
// The loop goes over the addresses of the two fields, so that it can empty the fields themselves
// and recognise the striker's end by its address. A wicket is stopped and its controllers are
// removed while its object still exists. A second call finds empty fields and does nothing.
void CStumpsModuleHandler::CleanupStumpsModule() {
    for (auto* stumps : {&m_Striker, &m_NonStriker}) {
        if (*stumps) {
            (*stumps)->DoStop();
            (*stumps)->DetroyAnimationControllers(stumps == &m_Striker);
            Destroy(&(*stumps)->Object());
        }
        *stumps = {};
    }
}

DESCRIBE(CStumpsModuleHandler, ResourceFileName, StrikerStumpVector3, NonStrikerStumpVector3, m_StumpsStrikerFSM,
         m_StumpsNonStrikerFSM, m_StumpsHolder)
