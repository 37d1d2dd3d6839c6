/*
 * When a wicket's state machine enters one of these states, the state plays the matching
 * animation, sound or vibration. The states hold no wicket themselves: they look it up through the
 * module handler at the moment they need it, and skip the effect if there is none. At the start,
 * each state adds itself to the machine of its own end. Some of the reactions are left to
 * GameplayManager, which is told which end was hit.
 */
#include "bowling/CStumps.h"
#include "bowling/CStumpsFSM.h"
#include "bowling/CStumpsModuleHandler.h"
#include "data/BallEnums.h"
#include "data/CGameSettings_Decisions.h"
#include "data/CGameSettings_Delivery.h"
#include "data/CGameSettings_Fielding.h"
#include "data/CGameSettings_Innings.h"
#include "data/CGameSettings_Preferences.h"
#include "fielding/CFieldingAIData.h"
#include "flow/CGameFSM.h"
#include "match/CGameModuleHandler.h"
#include "match/CInGameFSM.h"
#include "match/CInGameStateEnums.h"
#include "match/GameplayManager.h"
#include "platform/core/Describe.h"
#include "platform/input/Input.h"
#include "presentation/CAnimationEnums.h"
#include "presentation/CSFX.h"

using Break = CAnimationEnums::StumpsAnimation;
using End = CGameSettings::EFielderThrowAtEnd;

namespace {
// Returns an empty reference if the hub, the module or the wicket does not exist yet, so callers
// must test the result.
Ref<CStumps> Wicket(bool isStrikers) {
    const auto hub = CGameModuleHandler::Instance();
    const auto module = hub ? hub->StumpsModuleHandler() : Ref<CStumpsModuleHandler>();
    if (!module) return {};
    return isStrikers ? module->StrikerStumps() : module->NonStrikerStumps();
}
void PlaySoundAtWicket(CSFX_Type sound, Vec3 place) { CGameFSM::S_FSM->PlayIngameEventSounds(sound, place.x, place.y, place.z); }
// A wicket broken by a hand that holds the ball sounds different from one hit by a thrown ball.
// Both sounds come from the place of the wicket.
void PlayStumpsHitSound(bool isStrikers, bool isInHand) {
    const auto stumps = Wicket(isStrikers);
    if (!stumps) return;
    if (isInHand)
        PlaySoundAtWicket(CSFX_Type::sfx_cricket_inGame_ball_wicket_dismantling, stumps->Object().Position());
    else
        GameplayManager::Instance()->PlayBallHitStumpsSound(stumps->Object().Position(), true);
}
} // namespace

void CStumpsStrikerState::Start() {
    Initialize();
    // Initialize has to come first, so that the machine receives a state that is already set up.
    // Without a machine the state is not registered.
    if (const auto machine = CStumpsStrikerFSM::StumpsFSM()) machine->AddState(this);
}
void CStumpsStrikerState::Play(Break animation) {
    if (const auto stumps = Wicket(true)) stumps->PlayAnimation(animation, true);
}
void CStumpsNonStrikerState::Start() {
    Initialize();
    if (const auto machine = CStumpsNonStrikerFSM::StumpsFSM()) machine->AddState(this);
}
void CStumpsNonStrikerState::Play(Break animation) {
    if (const auto stumps = Wicket(false)) stumps->PlayAnimation(animation, false);
}

void CStumpsStrikerIdleState::OnEnter() {
    CStumpsStrikerState::OnEnter();
    Play(Break::Idle);
}
void CStumpsNonStrikerIdleState::OnEnter() {
    CStumpsNonStrikerState::OnEnter();
    Play(Break::Idle);
}
// A stumping plays its animation here. For any other kind of wicket GameplayManager is told
// instead, with true for the striker's end.
void CStumpsStrikerDirectHitState::OnEnter() {
    CStumpsStrikerState::OnEnter();
    PlayStumpsHitSound(true, CGameSettings::m_eThrowAt == End::WicketkeeperInHand);
    if (CGameSettings::WicketType == CGameSettings::EWicketType::STUMPING)
        Play(Break::DirectHit);
    else
        GameplayManager::Instance()->OnDirectHitState(true);
}
// There is no case for a stumping, because that happens at the striker's end. GameplayManager is
// told about every hit here.
void CStumpsNonStrikerDirectHitState::OnEnter() {
    CStumpsNonStrikerState::OnEnter();
    PlayStumpsHitSound(false, CGameSettings::m_eThrowAt == End::BowlerEndInHand);
    GameplayManager::Instance()->OnDirectHitState(false);
}
void CStumpsDRSHitState::OnEnter() {
    CStumpsStrikerState::OnEnter();
    // If there is no InGameFSM, the view counts as an ordinary one and the sound is played.
    const auto phases = CInGameFSM::InGameFSM();
    // The Hawk-Eye view shows several earlier balls at once, so it plays no sound.
    const bool isOversTraces = phases && phases->IsCurrentState(CInGameState_StateEvents::HawkEyeState);
    // An empty reference stands for "no sound" here, so one test covers both the Hawk-Eye view and
    // a missing wicket.
    if (const auto stumps = isOversTraces ? Ref<CStumps>() : Wicket(true))
        GameplayManager::Instance()->PlayBallHitStumpsSound(stumps->Object().Position(), false);
    // The stumps break as for a bowled batsman, because in a leg-before review the ball comes straight from the bowler.
    Play(Break::Bowled);
}
void CStumpsBowledState::OnEnter() {
    CStumpsStrikerState::OnEnter();
    // A fresh object replaces the fielding decision, so code that runs from here on finds nothing
    // left over from an earlier one.
    CGameSettings::m_FieldingAIData = std::make_shared<QB::CFieldingAIData>();
    GameplayManager::Instance()->OnStumpsBowledState();
    // The device vibrates only when the user is not batting, and not again when the ball is shown
    // as a replay.
    if (!CGameSettings::IsPlayerBatting && !CGameSettings::ReplayMode && CGameSettings::IsHapticFeedBackOn()) VibrateBriefly();
    const auto stumps = Wicket(true);
    // Only the sound depends on the wicket's place. It comes last, so a missing wicket does not
    // suppress the steps above.
    if (!stumps) return;
    const Vec3 place = stumps->Object().Position();
    using enum CGameSettings_eBallPitchingRegion;
    // Two lengths have sounds of their own. A short ball or a full toss, for example, gets the
    // general sound of a ball hitting the stumps.
    if (CGameSettings::CurrentBallPitchingRegion == Yorker)
        PlaySoundAtWicket(CSFX_Type::sfx_cricket_inGame_bowled_out_yorker, place);
    else if (CGameSettings::CurrentBallPitchingRegion == Good)
        PlaySoundAtWicket(CSFX_Type::sfx_cricket_inGame_bowled_out_good_length, place);
    else
        GameplayManager::Instance()->PlayBallHitStumpsSound(place, false);
}

DESCRIBE(CStumpsStrikerIdleState)
DESCRIBE(CStumpsBowledState)
DESCRIBE(CStumpsStrikerDirectHitState)
DESCRIBE(CStumpsDRSHitState)
DESCRIBE(CStumpsNonStrikerIdleState)
DESCRIBE(CStumpsNonStrikerDirectHitState)
