#include "bowling/CBowlingData.h"
#include "bowling/CBowlingModuleHandler.h"
#include "data/ResettableVariables.h"
#include "match/CGameModuleHandler.h"
#include "presentation/CAnimationEnums.h"

CBowlingData::EBowlingSide CBowlingData::bowlingSide{};
static const PerMatchVariables ResetForEachMatch{CBowlingData::bowlingSide};

void CBowlingData::SetBouncePosition(Vec3 point) {
    bouncePosition = point;
    const auto hub = CGameModuleHandler::Instance();
    const auto bowling = hub ? hub->BowlingModuleHandler() : Ref<CBowlingModuleHandler>();
    if (!bowling) return;
    const auto& action = bowling->CurrentBowlingAnimData;
    hub->SetBowlerPositionRegion(action ? action->m_Animation : CAnimationEnums::BowlerAnimation::NONE, point);
}

void CBowlingData::SetBowlingAttributes(const CPlayerAttributes::Bowling& attributes) {
    bowlingAttributes = attributes;
    isInswing = attributes.Swing >= 0;
}
