#include "bowling/BallSight.h"
#include "batting/CBatsman.h"
#include "bowling/BowlingEnums.h"
#include "bowling/CBallFSM.h"
#include "bowling/CBallModuleHandler.h"
#include "data/CGameSettings_Decisions.h"
#include "data/CGameSettings_Delivery.h"
#include "data/CGameSettings_Shot.h"
#include "match/CGameModuleHandler.h"
#include "platform/core/Describe.h"
#include "platform/core/StepInterpolation.h"
#include "platform/core/Time.h"
#include "platform/rendering/Rendering.h"

namespace S = CGameSettings;
using State = CBallState_StateEvents;

float BallSight::Seen = BallWidth;

void BallSight::LateUpdate() {
    const auto states = CBallFSM::Instance();
    const auto skin = Object().Get<Renderer>();
    const auto ball = Object().Parent();
    const auto camera = Camera::Main();
    if (!states || !states->CurrentState() || !skin || !ball || !camera) return;
    const auto state = states->CurrentState()->m_stateEvent;
    const bool isHeld = state == State::Idle || state == State::InHand || state == State::FielderInHand ||
                        state == State::WicketKeeperInHandState;
    if (const auto hub = CGameModuleHandler::Instance();
        std::exchange(LastState, static_cast<int>(state)) != static_cast<int>(state))
        if (const auto balls = hub ? hub->BallModuleHandler() : Ref<CBallModuleHandler>())
            isHeld ? balls->DisableShadow() : balls->EnableShadow();
    if (state == State::BowlingProjectile || state == State::ThirdProjectile) ShowAtBat(*ball, state == State::ThirdProjectile);
    float least = 0;
    if (!isHeld) { // to ask where a held one is poses who holds it
        const float away = glm::distance(ball->Position(), camera->Object().Position());
        least = LeastPart * 2 * away * std::tan(glm::radians(camera->FieldOfView) / 2);
    }
    Seen = std::max(BallWidth, least);
    const bool isLarger = Seen > BallWidth * 1.02f;
    skin->SetEnabled(isLarger);
    Object().SetLocalScale(Vec3(Seen / BallWidth));
    if (isLarger) { // and lies on the grass, not in it
        Vec3 place = ball->Position();
        place.y = std::max(place.y, (Seen + RimPart * least) / 2);
        Object().SetPosition(place);
    } else {
        Object().SetLocalPosition(Vec3(0));
    }
    if (const auto own = ball->Get<Renderer>()) {
        own->SetEnabled(!isLarger); // it would lie inside, unseen
        if (isLarger && !own->Materials.empty()) skin->Materials = own->Materials;
    }
    if (Rim && Rim->IsActive() == isHeld) Rim->SetActive(!isHeld);
    if (Rim) Rim->SetLocalScale(Vec3(1 + RimPart * least / Seen)); // as thin around a near ball as around a far one
    if (const auto trail = ball->Get<Trail>()) trail->Width = Seen * 0.8f;
}

void BallSight::ShowAtBat(SceneObject& ball, bool isHit) {
    constexpr float before = 0.05f, after = 0.1f; // seconds
    const auto hub = CGameModuleHandler::Instance();
    const auto striker = hub ? hub->GetStriker() : Ref<CBatsman>();
    if (!striker) return;
    const auto ahead = striker->SecondsToContact();
    const float since = static_cast<float>(Time::Now() - striker->m_MetAt);
    const bool hasMet = striker->ShotPlayed && S::BallCanBeHit && !S::m_GoingToBeWideBall; // online it is hit a little later
    const float share = isHit ? 1 - since / after : ahead ? 1 - *ahead / before : hasMet ? 1 : 0;
    if (share <= 0) return;
    if (std::exchange(LastMet, striker->m_MetAt) != striker->m_MetAt || ahead) MetAt = striker->SweetSpot();
    DrawNearer(ball, MetAt, SmoothStep(0, 1, share));
}

DESCRIBE(BallSight, LeastPart, RimPart, Rim)
