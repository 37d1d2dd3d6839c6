#include "fielding/CFielderRestStates.h"
#include "bowling/BowlingEnums.h"
#include "bowling/CBall.h"
#include "bowling/CBallFSM.h"
#include "bowling/CBallModuleHandler.h"
#include "bowling/CBowler.h"
#include "bowling/CBowlingFSM.h"
#include "bowling/CBowlingModuleHandler.h"
#include "data/BallEnums.h"
#include "data/CGameSettings_CutScenes.h"
#include "data/CGameSettings_Decisions.h"
#include "data/CGameSettings_Delivery.h"
#include "data/CGameSettings_Features.h"
#include "data/CGameSettings_Innings.h"
#include "data/CGameSettings_Running.h"
#include "fielding/CFielder.h"
#include "fielding/CFielderSetting.h"
#include "fielding/CFieldingAIData.h"
#include "fielding/CFieldingFSM.h"
#include "fielding/CFieldingModuleHandler.h"
#include "fielding/CFieldingSetting.h"
#include "fielding/CWicketKeeper.h"
#include "fielding/CWicketKeeperModuleHandler.h"
#include "fielding/FielderRecords.h"
#include "fielding/FieldingEnums.h"
#include "flow/CGameFSM.h"
#include "foundation/CUtilities_Ranges.h"
#include "foundation/DebugUtils.h"
#include "match/Boundary.h"
#include "match/CGameModuleHandler.h"
#include "match/CurrentPlayers.h"
#include "officials/CCameraModuleHandler.h"
#include "officials/CharacterPositionInStadium.h"
#include "platform/animation/AnimatorPause.h"
#include "platform/assets/Assets.h"
#include "platform/core/Describe.h"
#include "platform/core/Random.h"
#include "platform/core/StepInterpolation.h"
#include "presentation/CAnimationEnums.h"
#include "presentation/CGameSoundManager.h"
#include "presentation/CHashId.h"
#include "presentation/Commentary.h"
#include "presentation/Crowd.h"
#include "presentation/RunAcceleration.h"

using Anim = CAnimationEnums::FielderAnimation;
using Setting = CFieldingSetting;
using VectorUtils::OnGround;

namespace {
Ref<CGameModuleHandler> Hub() { return CGameModuleHandler::Instance(); }
const CHashId& Ids() { return CGameFSM::S_FSM->AnimationHashIDs(); }
std::vector<Ref<CFielder>> AllFielders() {
    auto fielders = Hub()->GetFieldersList();
    std::erase_if(fielders, [](const auto& fielder) { return !fielder; });
    return fielders;
}
std::vector<int> AllFielderIndices() {
    std::vector<int> indices;
    for (int i = 0; i < static_cast<int>(Hub()->GetFieldersList().size()); ++i) indices.push_back(i);
    return indices;
}
void WithSoundManager(const std::function<void(CGameSoundManager&)>& how) {
    if (const auto sounds = CGameSoundManager::Instance) how(*sounds);
}
void PlaceFielder(CFielder& fielder, Vec3 place, float yaw) {
    fielder.SetRootMotionInAnimator(false);
    fielder.Object().SetPosition(place);
    fielder.Object().SetRotation(FromEuler({0, yaw, 0}));
    fielder.SetRootMotionInAnimator(true);
}
} // namespace

void CFielderIdleState::OnEnter() {
    CFieldingState::OnEnter();
    FielderIDs = AllFielderIndices();
    for (const auto& fielder : AllFielders()) fielder->ReSetAnimatorTrigger(Ids().FL_tfielder_run);
    Setting::m_ISMisCatchBallFielded = Setting::m_IsBoundaryAnimationSelected = false;
    Hub()->PlayFielderAnimationInAnimator(Ids().FL_sfielder_idle, FielderIDs);
}
void CFielderIdleState::OnExit() {
    CFieldingState::OnExit();
    FielderIDs.clear();
}
void CFielderAlert::OnEnter() {
    CFieldingState::OnEnter();
    FielderIdsInsideCircle.clear(); // both lists still contain ids if the last match ended in this state
    FielderIdsOutsideCircle.clear();
    const auto walksIn = [](const CFielder& fielder) {
        constexpr float atBat = 10; // metres from the striker: a nearer fielder would walk into the path of the batsmen
        return fielder.m_IsInsideCircle &&
               glm::distance(fielder.Object().Position(), CGameSettings::m_StrikerEndCreasePosition) > atBat;
    };
    const auto fielders = Hub()->GetFieldersList();
    for (size_t i = 0; i < fielders.size(); ++i)
        if (fielders[i])
            (walksIn(*fielders[i]) ? FielderIdsInsideCircle : FielderIdsOutsideCircle).push_back(static_cast<int>(i));
    Hub()->PlayFielderAnimation(Anim::fielder_forward_walk, FielderIdsInsideCircle);
    Hub()->PlayFielderAnimation(Anim::fielder_alert, FielderIdsOutsideCircle);
}
void CFielderAlert::OnExit() {
    CFieldingState::OnExit();
    FielderIdsInsideCircle.clear();
    FielderIdsOutsideCircle.clear();
}
void CFielderResetState::OnEnter() {
    CFieldingState::OnEnter();
    FielderIDs = AllFielderIndices();
    Hub()->PlayFielderAnimation(Anim::fielder_idle, FielderIDs);
}
void CFielderResetState::OnExit() {
    CFieldingState::OnExit();
    FielderIDs.clear();
}

void CFielderFourSixState::OnEnter() {
    CFieldingState::OnEnter();
    m_IsRunsCalculated = m_StartManualTransform = false;
    Setting::m_IsBoundaryAnimationSelected = false;
    startFixedupdate = true;
    m_BallTransform = &Hub()->BallModuleHandler()->Ball()->Object();
    m_FieldingAIData = Hub()->GetFieldingAIData();
    const auto runners = m_FieldingAIData ? m_FieldingAIData->RunningFielders : nullptr;
    newFielder = runners && !runners->empty() ? FielderAt(runners->begin()->second) : Ref<CFielder>();
    // `CFieldingAI` assumes the same reaction time. A fielder who started earlier would reach the ball, but would have to let
    // it pass.
    if (newFielder) Invoke(&CFielderFourSixState::InvokeStartRun, Setting::m_UniformPickAnimationTime);
}
void CFielderFourSixState::InvokeStartRun() {
    if (!newFielder || m_IsRunsCalculated || Setting::m_IsBoundaryAnimationSelected) return;
    m_FielderRunningSpeed = newFielder->m_RunningSpeed;
    newFielder->ResetLookAndAvoidance();
    m_FielderRunElapsed = 0;
    newFielder->PlayAnimationWithSpeed(Anim::fielder_run,
                                       Module()->GetNormalisedFielderRunningAnimationSpeed(m_FielderRunningSpeed));
    m_FielderRunningDirection = Normalised(OnGround(m_FieldingAIData->CollisionPoint - newFielder->Object().Position()));
    m_StartManualTransform = true;
}
void CFielderFourSixState::PlayFittingBoundaryReaction(Vec3 ball) {
    const float away = glm::length(ball), apart = glm::distance(newFielder->Object().Position(), ball);
    for (const auto& way : Module()->m_fielderBoundaryAnimationArray) {
        const bool fits = way.m_name == "FielderDisappointedAnimation" ||
                          (way.m_name == "FielderAwayFromBoundaryAnimation" && apart <= way.m_maxDistBetweenBallFielder);
        if (!way.m_isEnable || away < AsNearToRope(way.m_minBallPos) || !fits) continue;
        way.PlayFielderAnimationOnProbability(newFielder);
        Setting::m_IsBoundaryAnimationSelected = true;
        m_StartManualTransform = false;
        return;
    }
}
void CFielderFourSixState::PlayDefaultBoundaryReaction() {
    const auto& ways = Module()->m_fielderBoundaryAnimationArray;
    if (!ways.empty()) ways.front().PlayFielderAnimationOnProbability(newFielder);
    m_StartManualTransform = false;
}
void CFielderFourSixState::FixGameUpdate(float a_fDeltaTime) {
    CFieldingState::FixGameUpdate(a_fDeltaTime);
    if (!startFixedupdate || !m_BallTransform) return;
    const Vec3 ball = OnGround(m_BallTransform->Position());
    if (newFielder && !m_IsRunsCalculated && !Setting::m_IsBoundaryAnimationSelected && CGameSettings::IsFirstBounce)
        PlayFittingBoundaryReaction(ball);
    const auto machine = CBallFSM::Instance();
    const bool hitsRope = machine && (machine->IsInState(CBallState_StateEvents::RopeBounceState) ||
                                      machine->IsInState(CBallState_StateEvents::BoundaryBannerBounceState));
    if (!m_IsRunsCalculated && (hitsRope || glm::length(ball) >= CGameSettings::m_BoundaryCheck)) {
        if (newFielder && !Setting::m_IsBoundaryAnimationSelected) PlayDefaultBoundaryReaction();
        m_IsRunsCalculated = true;
        m_StartManualTransform = Setting::m_IsBoundaryAnimationSelected = false;
        Module()->ScoreBoundary(hitsRope, 0);
    }
    if (!m_StartManualTransform || !newFielder) return;
    auto& body = newFielder->Object();
    const float pace = m_FielderRunningSpeed * RunAcceleration::SpeedFactor(m_FielderRunElapsed += a_fDeltaTime, 9);
    newFielder->MoveAroundObstacles(m_FielderRunningDirection * (pace * a_fDeltaTime));
    if (glm::length(m_FielderRunningDirection) > 0.5f)
        body.SetRotation(Slerp(body.Rotation(), LookRotation(m_FielderRunningDirection), 0.1f));
    const auto& ways = Module()->m_fielderBoundaryAnimationArray;
    if (glm::length(body.Position()) >= AsNearToRope(ways.empty() ? 98 : ways.front().m_minBallPos))
        PlayDefaultBoundaryReaction();
}
void CFielderFourSixState::OnExit() {
    CFieldingState::OnExit();
    startFixedupdate = false;
    CancelInvokes();
}

void CFielderAppealState::OnEnter() {
    CFieldingState::OnEnter();
    DebugUtils::Log("CFielderAppealState : OnEnter");
    if (const auto keepers = Hub()->WicketKeeperModuleHandler())
        keepers->ChangeStateTo(CWicketKeeperState_EStateEvents::WicketKeeperAppealState);
    using enum CFielderSetting_EFieldingPositionName;
    const auto bowler = CurrentBowler();
    for (const auto& fielder : AllFielders()) {
        const auto place = fielder->m_PositionName;
        if (bowler && fielder->PlayerId() == bowler->PlayerId()) {
            fielder->PlayAnimationInAnimator(Ids().BL_Appeal);
        } else if ((place >= Slip1 && place <= Slip9) || place == sillyMidoff || place == SillyMidon || place == ShortLeg ||
                   place == LegGully || place == LegSlip) {
            fielder->SetAnimatorParameter("Appeal_Random", Random::Shared().Between(0.0f, 1.0f) < 0.5f ? 0.0f : 1.0f);
            fielder->PlayAppealAnimationAfterTime(Random::Shared().Between(0.0f, 0.3f));
        }
    }
    const int shout = CGameSoundManager::random.Between(0, 10);
    CGameFSM::S_FSM->PlayIngameEventSounds(shout < 2   ? CSFX_Type::sfx_cricket_inGame_howzat_01
                                           : shout < 4 ? CSFX_Type::sfx_cricket_inGame_howzat_02
                                                       : CSFX_Type::sfx_cricket_inGame_howzat_03);
    WithSoundManager([](auto& sounds) {
        sounds.PlayCrowdSound(CSFX_Type::sfx_Crowd_Applause_Of_About_30_40_People_With_Cheers_And_Hoots, false);
    });
}

void CFielderCelebrationState::OnEnter() {
    CFieldingState::OnEnter();
    constexpr float seconds = 0.4f;
    const Vec3 striker = CGameSettings::m_StrikerEndCreasePosition;
    for (const auto& fielder : AllFielders()) {
        fielder->StopLookSmoothlyAtBall();
        if (CGameSettings::WicketType == CGameSettings_EWicketType::RUNOUT) {
            fielder->TurnTo(striker, seconds); // the fielder turns slowly, because a close-up shows who has broken the wicket
            continue;
        }
        const float before = ToEuler(fielder->Object().Rotation()).y;
        // the fielder turns at once, because a cut-scene may soon turn some of the fielders to each other
        fielder->TurnTo(striker, 0);
        SmoothSuddenTurn(fielder->Object(), std::remainder(before - ToEuler(fielder->Object().Rotation()).y, 360.0f));
    }
    Run(StartFielderCelebration());
}
// A user who skips everything may already wait for the next ball, or bowl it. Another clip would move fielders away from their
// positions, and the bowler would never release the ball.
static bool IsTooLateToCelebrate(const Ref<CFielder>& fielder) {
    using enum CFieldingState_StateEvents;
    const auto side = CFieldingFSM::Instance();
    if (side->IsInState(FielderIdleState) || side->IsInState(FielderAlertState)) return true;
    return fielder == CurrentBowler() && CBowlingFSM::Instance()->IsInState(CBowlingState_EStateEvents::BowlingRunupState);
}
Routine CFielderCelebrationState::StartFielderCelebration() {
    for (const auto& fielder : AllFielders()) {
        if (!fielder) continue;
        co_await EndOfFrame();
        if (!fielder || IsTooLateToCelebrate(fielder)) continue;
        if (fielder->m_IsGonnaCatchAfterProbability)
            fielder->PlayAnimation(Anim::fielder_catch_celebration_1);
        else
            Run(PlayCelebrationAnimationAfterTime(fielder, Random::Shared().Between(0.0f, 0.5f)));
        co_await NextFrame();
    }
}
Routine CFielderCelebrationState::PlayCelebrationAnimationAfterTime(Ref<CFielder> fielder, float seconds) {
    co_await Seconds(seconds);
    if (fielder && !IsTooLateToCelebrate(fielder))
        fielder->PlayAnimation(Random::Shared().Between(0, 3) == 1 ? Anim::fielder_celebration_op_2 : Anim::fielder_celebration);
}

void CFielderEntryState::OnEnter() {
    CFieldingState::OnEnter();
    WithSoundManager([](auto& sounds) {
        sounds.PlayCrowdSound(CGameSettings::UseNewSfxClips ? CSFX_Type::sfx_Stadium_India_Crowd_Cheer_Player_team_entry
                                                            : CSFX_Type::CROWD_17,
                              false);
    });
    const auto entry =
        CharacterPositionInStadium::ForSelectedStadium(m_CharacterPositionInStadium).value_or(CharacterPositionInStadium());
    struct Place {
        Vec3 Offset;
        float Yaw;
        const char* State;
    };
    static const std::array<Place, 8> places{{{{-3, -0.03f, 2}, -180, "Entry_00"},
                                              {{-1.25f, -0.35f, -3}, -178, "Entry_01"},
                                              {{-2.28f, 0.07f, 0}, 160, "Entry_02"},
                                              {{-0.8f, 0.016f, 0.6f}, 178, "Entry_03"},
                                              {{0, 0.047f, 3.8f}, 180, "Entry_04"},
                                              {{2.01f, 0.18f, 2}, -146, "Entry_05"},
                                              {{-1.28f, 0.1f, 4}, -161, "Entry_06"},
                                              // all further fielders stand out of the camera's view
                                              {{30, 0.018f, -30}, -146, "Entry_06"}}};
    size_t count = 0;
    for (const auto& fielder : AllFielders()) {
        const auto& place = places[std::min(count++, places.size() - 1)];
        PlaceFielder(*fielder, entry.m_CharacterPosition + place.Offset, 0);
        fielder->Object().SetRotation(FromEuler({0, place.Yaw, 0}) * FromEuler(entry.m_CharacterRotation));
        if (fielder->m_Animator) fielder->m_Animator->Play(place.State, 0.1f);
    }
    if (!CGameSettings::IsPlayerBatting && CGameSettings::m_userPlayedTutorial)
        Invoke(&CFielderEntryState::PlayFieldersEntryCommentary, 1);
}
void CFielderEntryState::PlayFieldersEntryCommentary() { Commentary::Say(CGameSoundManager_CommentaryType::fieldersenrty); }
void CFielderEntryState::OnExit() {
    CFieldingState::OnExit();
    CancelInvokes();
    Commentary::Stop();
    WithSoundManager([](auto& sounds) { sounds.PlayRandomBowlerRunnerUpCrowdCheer(false); });
}

void CFielderCupCeremonyState::OnEnter() {
    CFieldingState::OnEnter();
    DebugUtils::Log("OnEnter");
    Run(KeepCrowdCheering());
    // In metres: the captain with the cup in the middle, the others around.
    static constexpr std::array<Vec2, 11> places{{{0, 0},
                                                  {-0.95f, 0.3f},
                                                  {0.95f, 0.3f},
                                                  {-1.8f, 0.8f},
                                                  {1.8f, 0.8f},
                                                  {-0.6f, 1.2f},
                                                  {0.6f, 1.2f},
                                                  {-2.6f, 1.4f},
                                                  {2.6f, 1.4f},
                                                  {-1.5f, 2},
                                                  {1.5f, 2}}};
    size_t count = 0;
    Ref<SceneObject> captain;
    for (const auto& fielder : AllFielders()) {
        const Vec2 at = places[std::min(count, places.size() - 1)];
        PlaceFielder(*fielder, {at.x, 0, at.y}, 180);
        if (fielder->m_Animator) fielder->m_Animator->Play("ceremony_0" + std::to_string(count < 8 ? count : count - 7));
        if (count++ == 0) captain = &fielder->Object();
    }
    const auto place = [](const char* name, const char* state, Vec3 at) -> Ref<SceneObject> {
        const auto original = Load<SceneObject>(name);
        if (!original) return {};
        const auto figure = Instantiate(*original);
        figure->SetPosition(at);
        figure->SetRotation(FromEuler({0, 180, 0}));
        if (const auto animator = figure->Get<::Animator>()) animator->Play(state);
        return figure;
    };
    vip = place("MainCharacters/vip", "ceremony", {-2.9f, 0, -0.2f});
    world_cup = place("MainCharacters/world_cup", "WorldCupCeremony", Vec3(0));
    if (world_cup && captain) Cup.Attach(world_cup->Find("Cup"), *captain);
}
void CFielderCupCeremonyState::LateUpdate() { Cup.FollowHands(); }
Routine CFielderCupCeremonyState::KeepCrowdCheering() {
    constexpr float cheer = 7; // seconds until the cheer is played again, before its sound has faded away
    for (;;) {
        Crowd::CheerLoudly(CSFX_Type::sfx_cricket_inGame_crowd_cheer_6s_01);
        co_await Seconds(cheer);
    }
}
void CFielderCupCeremonyState::OnExit() {
    CFieldingState::OnExit();
    StopRoutines();
    WithSoundManager([](auto& sounds) {
        if (CGameSettings::UseNewSfxClips)
            sounds.PlayRandomAvailableLoudCrowdCheer(false);
        else
            sounds.StopSound(CSFX_Type::sfx_cricket_inGame_crowd_cheer_6s_01);
    });
    int count = 0;
    for (const auto& fielder : AllFielders())
        if (count++ < 8) fielder->PlayAnimationInAnimator(Ids().FL_sfielder_alert);
    for (auto* figure : {&vip, &world_cup})
        if (const auto gone = std::exchange(*figure, {})) Destroy(gone);
}

void CFielderCutSceneState::OnEnter() {
    CFieldingState::OnEnter();
    animationCutscene = CGameSettings::fielderAnimations;
    const auto fielders = AllFielders();
    for (const auto& fielder : fielders) {
        fielder->PlayAnimation(Anim::fielder_idle);
        fielder->PlayTimepassAnimation(Random::Shared().Between(0, 6), true);
    }
    for (const auto& other : {Ref<CFielder>(CurrentBowler()), Ref<CFielder>(CurrentWicketKeeper())})
        if (other) other->StopTimepassAnimation();
    switch (CGameSettings::currentExecutingcutscene) {
    case CutSceneState::BallhitNorunFielderreaction:
        if (!fielders.empty())
            ShowCloseUp(*fielders[static_cast<size_t>(Random::Shared().Between(0, static_cast<int>(fielders.size())))]);
        break;
    case CutSceneState::FirstInningsEnded:
    case CutSceneState::DayEnded: MakeFieldersWalkOff(); break;
    case CutSceneState::BattingTeamWins: PoseAtMatchEnd(false); break;
    case CutSceneState::FieldingTeamWins: PoseAtMatchEnd(true); break;
    default:
        if (CGameSettings::IsDRSCutscene() && !CGameSettings::IsDRSPromptForBattingSide && fielders.size() > 1) {
            CGameSettings::DRSDiscussingFielder = fielders[1];
            Run(SetFielderForDRS(fielders[1]));
        }
    }
}
void CFielderCutSceneState::OnExit() {
    CFieldingState::OnExit();
    for (const auto& fielder : AllFielders()) fielder->StopTimepassAnimation();
    if (const auto talks = std::exchange(CGameSettings::DRSDiscussingFielder, {})) talks->StopTimepassAnimation();
}
void CFielderCutSceneState::ShowCloseUp(CFielder& fielder) {
    namespace S = CGameSettings;
    // `aside` and `lens` are in degrees, the others in metres
    constexpr float away = 6.5f, eyes = 1.5f, breast = 1.1f, aside = 20, lens = 26;
    const Vec3 place = fielder.Object().Position(), wicket(0, 0, 9);
    // The camera stands ahead of the fielder, so that it shows the face.
    const Vec3 ahead = FromEuler({0, aside, 0}) * Normalised((wicket - place) * Vec3(1, 0, 1));
    const auto from = [&](float metres) { return place + ahead * metres + Vec3(0, eyes, 0); };
    S::cameraPositionStartAt = from(away);
    S::cameraPositionEndAt = from(away - 1);
    S::cameraRotationStartAt = S::cameraRotationEndAt = ToEuler(LookRotation(place + Vec3(0, breast, 0) - from(away)));
    S::cameraStartAtFOV = S::cameraEndAtFOV = lens;
    S::cameraTransitiontime = 5;
    fielder.StopTimepassAnimation();
    fielder.PlayAnimation(animationCutscene);
    if (const auto cameras = Hub()->CameraModuleHandler()) cameras->SetCameraForCutScene();
}
void CFielderCutSceneState::MakeFieldersWalkOff() {
    const auto marks = FindByTag("FielderTransforms");
    size_t count = 0;
    for (const auto& fielder : AllFielders()) {
        fielder->Object().SetRotation(Quat(1, 0, 0, 0));
        fielder->StopTimepassAnimation();
        if (count >= marks.size()) continue; // the camera only sees as many fielders as there are marks
        fielder->Object().SetPosition(marks[count]->Position());
        fielder->Object().SetRotation(marks[count++]->Rotation());
        fielder->PlayFielderWalkbackAnimation();
    }
}
void CFielderCutSceneState::PoseAtMatchEnd(bool hasWon) {
    const float side = hasWon ? 1.0f : -1.0f;
    const Vec3 aside(20 * side, 0, 9);
    if (const auto keeper = CurrentWicketKeeper()) keeper->Object().SetPosition(aside);
    const auto marks = FindByTag("FielderGameEnd");
    const std::array<Anim, 3> first =
        hasWon ? std::array{Anim::fielder_celebration, Anim::fielder_celebration_op_2, Anim::fielder_celebration_op_3}
               : std::array{Anim::fielder_disappoint2, Anim::fielder_disappoint3, Anim::fielder_disappoint4};
    size_t count = 0;
    for (const auto& fielder : AllFielders()) {
        PlaceFielder(*fielder, aside, -90);
        fielder->StopTimepassAnimation();
        if (count < marks.size() && (count < 2 || (hasWon && count == 2)))
            fielder->Object().SetPosition(marks[count]->Position());
        if (count == 2 && !hasWon) fielder->Object().SetPosition({8, 0, 8});
        if (count < first.size())
            fielder->PlayAnimation(first[count]);
        else if (count < 9)
            fielder->PlayAnimation(
                hasWon ? Anim::fielder_celebration_op_3
                       : static_cast<Anim>(static_cast<int>(Anim::fielder_disappoint1) + Random::Shared().Between(0, 4)));
        ++count;
    }
}
Routine CFielderCutSceneState::SetFielderForDRS(Ref<CFielder> fielder) {
    {
        const AnimatorPause pause(fielder->m_Animator);
        co_await Seconds(0.05f);
        if (!fielder) co_return;
        PlaceFielder(*fielder, {-1.26f, 0, -1.8f}, 105);
        co_await Seconds(0.05f);
    }
    if (!fielder || !fielder->m_Animator) co_return;
    fielder->StopTimepassAnimation();
    fielder->m_Animator->SetTrigger("FL_DRS_Discussion_Fielder");
}
void CFielderIdleState::Initialize() { m_stateEvent = StateEvents::FielderIdleState; }
void CFielderReadyState::Initialize() { m_stateEvent = StateEvents::FielderReadyState; }
void CFielderAlert::Initialize() { m_stateEvent = StateEvents::FielderAlertState; }
void CFielderFieldingState::Initialize() { m_stateEvent = StateEvents::FielderFieldingState; }
void CFielderResetState::Initialize() { m_stateEvent = StateEvents::FielderResetState; }
void CFielderFourSixState::Initialize() { m_stateEvent = StateEvents::FielderFourSixState; }
void CFielderAppealState::Initialize() { m_stateEvent = StateEvents::FielderAppealState; }
void CFielderCelebrationState::Initialize() { m_stateEvent = StateEvents::FielderCelebrationState; }
void CFielderEntryState::Initialize() { m_stateEvent = StateEvents::FielderEntryState; }
void CFielderCupCeremonyState::Initialize() { m_stateEvent = StateEvents::FielderCupCeremonyState; }
void CFielderCutSceneState::Initialize() { m_stateEvent = StateEvents::FielderCutSceneState; }

DESCRIBE(CFielderIdleState)
DESCRIBE(CFielderReadyState)
DESCRIBE(CFielderAlert)
DESCRIBE(CFielderFieldingState)
DESCRIBE(CFielderResetState)
DESCRIBE(CFielderFourSixState)
DESCRIBE(CFielderAppealState)
DESCRIBE(CFielderCelebrationState)
DESCRIBE(CFielderEntryState, m_CharacterPositionInStadium)
DESCRIBE(CFielderCupCeremonyState)
DESCRIBE(CFielderCutSceneState)
