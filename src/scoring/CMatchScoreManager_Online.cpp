// The room's master books each ball and sends it to the other device, which books the same.
#include "batting/CBatsman.h"
#include "batting/CBatsmanModuleHandler.h"
#include "bowling/CBall.h"
#include "bowling/CBallModuleHandler.h"
#include "bowling/CBowlingData.h"
#include "bowling/CBowlingModuleHandler.h"
#include "data/BallEnums.h"
#include "data/CGameSettings_Decisions.h"
#include "data/CGameSettings_Delivery.h"
#include "data/CGameSettings_Fielding.h"
#include "data/CGameSettings_Innings.h"
#include "data/CGameSettings_Running.h"
#include "data/CGameSettings_Shot.h"
#include "foundation/DebugUtils.h"
#include "match/CGameModuleHandler.h"
#include "multiplayer/BallDataInputsForMultiplayer.h"
#include "multiplayer/RelayFields.h"
#include "netmatch/CustomProperties.h"
#include "platform/services/Service.h"
#include "scoring/CBallDataVO.h"
#include "scoring/CMatchDataVO.h"
#include "scoring/CMatchScoreManager.h"

namespace S = CGameSettings;

namespace {
// The online room's property with values that booking needs, and that may differ on the other device.
constexpr const char* BallFactsRoomProperty = "BallFacts";

// Calls `call` with each field of the message, and with the game's variable that belongs to it.
template <class Call> void ForEachSharedField(BallDataInputsForMultiplayer& b, CGameModuleHandler& hub, Call call) {
    call(b.ECurrentInning, S::ECurrentInning);
    if (const auto ball = hub.BallModuleHandler()->Ball()) {
        call(b.m_ElevationAngle, ball->m_ElevationAngle);
        call(b.m_Magnitude, ball->m_Magnitude);
    }
    const auto point = [&](float& x, float& y, float& z, Vec3& place) {
        call(x, place.x);
        call(y, place.y);
        call(z, place.z);
    };
    point(b.m_vecShotStartPosX, b.m_vecShotStartPosY, b.m_vecShotStartPosZ, S::m_vecShotStartPos);
    point(b.m_vecShotDirectionX, b.m_vecShotDirectionY, b.m_vecShotDirectionZ, S::m_vecShotDirection);
    call(b.m_ShotAngle, S::m_ShotAngle);
    call(b.m_flastballHitTime, S::m_flastballHitTime);
    point(b.m_vDirectionalSwipeX, b.m_vDirectionalSwipeY, b.m_vDirectionalSwipeZ, S::m_vDirectionalSwipe);
    call(b.m_ifieldsetID, S::m_ifieldsetID);
    call(b.m_eThrowAt, S::m_eThrowAt);
    call(b.TimingFeedback, S::TimingFeedback);
    call(b.m_bBallBodyHit, S::m_bBallBodyHit);
    call(b.m_LastBallShotType, S::m_LastBallShotType);
    call(b.ShotTrajectoryCategory, S::ShotTrajectoryCategory);
    call(b.m_eEdgeParam, S::m_eEdgeParam);
    auto& data = *hub.BowlingData();
    point(b.startPositionX, b.startPositionY, b.startPositionZ, data.startPosition);
    Vec3 bounce = data.BouncePosition();
    point(b.BouncePositionX, b.BouncePositionY, b.BouncePositionZ, bounce);
    data.SetBouncePosition(bounce);
    point(b.endPositionX, b.endPositionY, b.endPositionZ, data.endPosition);
    call(b.xMappingFactor, data.xMappingFactor);
    call(b.zMappingFactor, data.zMappingFactor);
    call(b.isNoBall, data.isNoBall);
    call(b.isInswing, data.isInswing);
    call(b.CurrentBatsmanAnimation, S::CurrentBatsmanAnimation);
    call(b.ballTime, S::ballTime);
    call(b.shotDepthTime, S::shotDepthTime);
    call(b.m_BatsmanAnimationTargetSpeed, S::m_BatsmanAnimationTargetSpeed);
    call(b.m_ReplicatedAnimationCountID, S::m_ReplicatedAnimationCountID);
    call(b.ShotType, S::ShotType);
    call(b.m_ShotStrategy, S::m_ShotStrategy);
    call(b.m_ProvisionalRuns, hub.BatsmanModuleHandler()->m_ProvisionalRuns);
    call(b.m_bBatsmanCrossOverDone, S::m_bBatsmanCrossOverDone);
    call(b.AnimationHash, S::AnimationHash);
    call(b.ShotAnimationWeight, S::ShotAnimationWeight);
    call(b.BlendTreeWeight, S::BlendTreeWeight);
    call(b.trikersXPositionAlongCrease, S::StrikersXPositionAlongCrease);
    call(b.m_currentSpeed, hub.BowlingModuleHandler()->m_currentSpeed);
}
} // namespace

void CMatchScoreManager::SendBallDataToPeer(int a_RunsScored, EWicketType a_WicketType, EBallType a_BallType) {
    auto& hub = *GameModuleHandler();
    BallDataInputsForMultiplayer block;
    block.a_RunsScored = a_RunsScored;
    block.a_WicketType = a_WicketType;
    block.a_BallType = a_BallType;
    ForEachSharedField(
        block, hub, [](auto& field, const auto& place) { field = static_cast<std::remove_reference_t<decltype(field)>>(place); });
    const auto& ball = *m_BallDataVO->back();
    const auto out = [](const Ref<CBatsman>& batsman) { return batsman && batsman->m_IsBatsmanOut; };
    block.m_CurrentStrikerId = BattingSide()->m_CurrentStrikerId;
    block.m_CurrentNonStrikerId = BattingSide()->m_CurrentNonStrikerId;
    block.m_CurrentBowlerId = BowlingSide()->m_CurrentBowlerId;
    Service<Relay>().SetProperties({{RoomProperties::Keys::BallDataInput, {block.GetParameters()}},
                                    {BallFactsRoomProperty,
                                     {RelayValues{{S::m_bBallHit},
                                                  {S::m_bBoundaryHit},
                                                  {static_cast<int32_t>(S::m_EMajorShot)},
                                                  {static_cast<int32_t>(S::CurrentFielderId)},
                                                  {out(hub.GetStriker())},
                                                  {out(hub.GetNonStriker())},
                                                  {static_cast<int32_t>(ball.m_BallId)}}}}});
}

void CMatchScoreManager::OnBallDataInputReceived(const BallDataInputsForMultiplayer& received) {
    auto& hub = *GameModuleHandler();
    BallDataInputsForMultiplayer block = received;
    const auto batting = BattingSide(), bowling = BowlingSide();
    if (m_NewBallDataAdded) return DebugUtils::Error("The other device books a ball twice");
    if (S::IsPlayerBatting || !batting || !batting->GetPlayerByID(block.m_CurrentStrikerId) ||
        !batting->GetPlayerByID(block.m_CurrentNonStrikerId) || !bowling->GetPlayerByID(block.m_CurrentBowlerId) ||
        block.ECurrentInning != S::ECurrentInning)
        return DebugUtils::Error("The other device books a ball of players who do not play");
    ForEachSharedField(
        block, hub, [](const auto& field, auto& place) { place = static_cast<std::remove_reference_t<decltype(place)>>(field); });
    const auto room = Service<Relay>().Properties();
    const auto facts = room.find(BallFactsRoomProperty);
    const auto* values = facts == room.end() ? nullptr : std::get_if<RelayValues>(&facts->second.Value);
    bool isStrikerOut = false, isNonStrikerOut = false;
    int32_t fielder = 0, number = 0;
    if (values && RelayFields::ReadAll(*values, S::m_bBallHit, S::m_bBoundaryHit, S::m_EMajorShot, fielder, isStrikerOut,
                                       isNonStrikerOut, number)) {
        S::CurrentFielderId = static_cast<decltype(S::CurrentFielderId)>(fielder);
        if (const auto striker = hub.GetStriker()) striker->m_IsBatsmanOut = isStrikerOut;
        if (const auto nonStriker = hub.GetNonStriker()) nonStriker->m_IsBatsmanOut = isNonStrikerOut;
    }
    S::ScoreScored = static_cast<decltype(S::ScoreScored)>(block.a_RunsScored);
    S::WicketType = block.a_WicketType;
    S::m_EBallType = block.a_BallType;
    InitiateAddBallData(block.a_RunsScored, block.a_WicketType, block.a_BallType, block.m_CurrentStrikerId,
                        block.m_CurrentNonStrikerId, block.m_CurrentBowlerId);
    hub.UpdateScore();
}
