// How a cricketer in the one-over online match looks and moves, on both devices.
#pragma once
#include "netmatch/PlayerRecords.h"
#include "platform/animation/PoseMixer.h"

namespace tAvmo::CricketGame::Entities {
// An animation of a cricketer. `Name` is the state, shot or type of bowler that it shows.
struct AvatarAnimation {
    std::string Name, Clip;
    std::string Gait;     // the clip that is played while the player walks or runs
    float GaitLength = 4; // metres covered by two steps, which are one cycle of `Gait`
    float Speed = 1;
    bool Loops = false;
    // Whether the figure moves along the path recorded in the clip, as in a bowler's run-up, instead of with its scene object.
    bool HasWay = false;
};
struct AvatarMoves {
    std::vector<AvatarAnimation> Moves;
};

// the visible 3D figure of a cricketer
class PlayerAvatar : public Behaviour {
public:
    void Dress(const Data::PlayerData& player, const std::string& side, const std::string& role);
    // `meetsIn` is for batting shots: the seconds until bat and ball meet.
    void Play(const std::string& move, bool isLeftHanded, float meetsIn = -1);
    Vec3 HandPosition() const; // the position at which a ball in the player's hand is shown

protected:
    void LateUpdate() override;

private:
    void PoseFromClip(const std::string& clip, float frame, float seconds);
    std::unique_ptr<PoseMixer> Mixer;
    AvatarAnimation CurrentAnimation;
    std::string CurrentClip;
    bool IsMirrored = false;
    float Frame = 0, WalkedDistance = 0, WalkingSpeed = 0, PoseFadeTimeLeft = 0;
    Vec3 PreviousPosition{0}, StartPosition{0};
};
} // namespace tAvmo::CricketGame::Entities
