// The grounds that the game has: one file each in assets/grounds/. What a list says of a certain ground holds; for all others its
// first row does, seen from their own gate.
#pragma once
#include "platform/maths/Maths.h"

enum class CGameSettings_EGameScenes;
struct GroundPlan;

namespace Grounds {
const std::vector<std::shared_ptr<const GroundPlan>>& All();           // as they are offered
std::shared_ptr<const GroundPlan> Of(CGameSettings_EGameScenes scene); // null for one that is not there
std::shared_ptr<const GroundPlan> Chosen();

struct Turned { // around the middle, by as much as the gate lies away from where it usually is
    float Degrees = 0;
    Vec3 Place(Vec3 place) const;
    Vec3 Rotation(Vec3 degrees) const { return {degrees.x, degrees.y + Degrees, degrees.z}; }
};
Turned ByGate();

template <class T> std::optional<T> Row(const std::vector<T>& rows, CGameSettings_EGameScenes T::* scene,
                                        CGameSettings_EGameScenes chosen, const std::function<void(T&, const Turned&)>& turn) {
    const auto own = std::ranges::find(rows, chosen, scene);
    if (own != rows.end()) return *own;
    if (rows.empty()) return std::nullopt;
    T row = rows.front();
    turn(row, ByGate());
    return row;
}
} // namespace Grounds
