/*
 * Sorts ball positions into eleven parts of the ground around the striker's end. The ball's
 * direction is measured from the striker's off side, mirrored for left-handers, and the angle is
 * then looked up in a table. Both steps need a striker; without one the answer is None.
 */
#include "officials/BattingGround.h"
#include "batting/CBatsman.h"
#include "batting/CBatsmanModuleHandler.h"
#include "data/CPlayerModel.h"
#include "data/CQBModelPlayer.h"
#include "match/CGameModuleHandler.h"
#include "platform/core/Describe.h"

Ref<BattingGround> BattingGround::Instance;

// The newest object wins: an earlier one is destroyed together with its scene object.
void BattingGround::Awake() {
    if (Instance) Destroy(&Instance->Object());
    Instance = this;
}
bool BattingGround::IsBattingSideA() const {
    const auto batsmen =
        CGameModuleHandler::Instance() ? CGameModuleHandler::Instance()->BatsmanModuleHandler() : Ref<CBatsmanModuleHandler>();
    // Side A is the default while there is no striker.
    if (!batsmen || !batsmen->m_Striker) return true;
    const Vec3 striker = batsmen->m_Striker->Object().Position();
    return glm::distance(striker, BattingSide_A->Position()) < glm::distance(striker, BattingSide_B->Position());
}

GroundDivision BattingGround::GetGroundDivisionByBallPosition(Vec3 ball) {
    const auto batsmen =
        CGameModuleHandler::Instance() ? CGameModuleHandler::Instance()->BatsmanModuleHandler() : Ref<CBatsmanModuleHandler>();
    if (!batsmen || !batsmen->m_Striker) return GroundDivision::None; // no batsman has been created yet
    BattingPosition = (IsBattingSideA() ? BattingSide_A : BattingSide_B)->Position();
    const Vec3 way = Normalised(ball - BattingPosition);
    Vec3 right = batsmen->m_Striker->Object().Rotation() * Vec3(1, 0, 0);
    const auto player = batsmen->m_Striker->QBPlayer();
    const bool isLeftHanded =
        player && player->PlayerModelDetail && player->PlayerModelDetail->BattingHand == CPlayerModel::EPlayerHandness::Left;
    // A left-hander's off side is on his other hand, and his angles run the other way round. With
    // both changes, a ball straight in front gives 90 degrees for either hand.
    if (isLeftHanded) right = -right;
    const float turned = glm::degrees(std::atan2(right.x * way.z - right.z * way.x, right.x * way.x + right.z * way.z));
    return GetGroundDivisionByAngle(isLeftHanded ? -turned : turned);
}

GroundDivision BattingGround::GetGroundDivisionByAngle(float degrees) {
    using enum GroundDivision;
    static constexpr std::pair<float, GroundDivision> ends[]{
        {18, CutDrive}, {58, CoverDrive}, {78, OffDrive}, {98, StraightDrive}, {123, OnDrive},  {163, Pull},
        {193, Hook},    {243, LegGlide},  {298, Glance},  {348, LateCut},      {363, SquareCut}};
    // SquareCut lies across zero, from 348 to 363, so small and negative angles are moved up by a
    // turn: 2 becomes 362 (SquareCut) and -90 becomes 270 (Glance). The ends must stay in
    // ascending order, because the first one that is not exceeded wins.
    if (degrees <= 3) degrees += 360;
    for (const auto& [end, division] : ends)
        if (degrees <= end) return division;
    return None;
}

DESCRIBE_ENUM(GroundDivision, StraightDrive, OffDrive, CoverDrive, CutDrive, SquareCut, LateCut, Glance, LegGlide, Hook, Pull,
              OnDrive, None)
DESCRIBE(BattingGround, BattingSide_A, BattingSide_B)
