// The grounds of the game, one file each in assets/grounds/. `FindOrDeriveRowForGround` finds the row of a ground in a table,
// such as that of the camera positions. A ground without a row uses the first one, rotated to the ground's entrance.
#pragma once
#include "platform/maths/Maths.h"

enum class CGameSettings_EGameScenes;
struct GroundPlan;

namespace Grounds {
const std::vector<std::shared_ptr<const GroundPlan>>& All();                    // sorted as in the list that the user sees
std::shared_ptr<const GroundPlan> FindByScene(CGameSettings_EGameScenes scene); // null if there is no such ground
std::shared_ptr<const GroundPlan> Chosen();

inline float Turn = 0;           // degrees by which the chosen ground has turned since the match began, see `CStadiumControl`
struct StadiumEntranceRotation { // rotates positions around the middle
    float Degrees = 0;
    Vec3 RotatePosition(Vec3 place) const;
    Vec3 RotateAngles(Vec3 degrees) const { return {degrees.x, degrees.y + Degrees, degrees.z}; }
};
StadiumEntranceRotation RotationFromUsualEntrance(); // the angle between this ground's entrance and the usual one

template <class T>
std::optional<T> FindOrDeriveRowForGround(const std::vector<T>& rows, CGameSettings_EGameScenes T::* scene,
                                          CGameSettings_EGameScenes chosen,
                                          const std::function<void(T&, const StadiumEntranceRotation&)>& turn) {
    if (rows.empty()) return std::nullopt;
    const auto own = std::ranges::find(rows, chosen, scene);
    const bool hasOwn = own != rows.end();
    T row = hasOwn ? *own : rows.front();
    turn(row, {Turn + (hasOwn ? 0 : RotationFromUsualEntrance().Degrees)});
    return row;
}
} // namespace Grounds
