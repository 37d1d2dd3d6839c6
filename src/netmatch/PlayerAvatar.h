// How a cricketer of the match between two devices looks and moves, on either of them.
#pragma once
#include "netmatch/PlayerRecords.h"
#include "platform/animation/PoseMixer.h"

namespace tAvmo::CricketGame::Entities {
struct AvatarMove {
    std::string Name, Clip;
    std::string Gait;     // while he gets on
    float GaitLength = 4; // metres that a double step carries
    float Speed = 1;
    bool Loops = false;
    bool HasWay = false; // runs as the clip does, wherever his object is meanwhile
};
struct AvatarMoves {
    std::vector<AvatarMove> Moves;
};

class PlayerAvatar : public Behaviour {
public:
    void Dress(const Data::PlayerData& player, const std::string& side, const std::string& role);
    void Play(const std::string& move, bool isLeftHanded, float meetsIn = -1); // seconds until bat and ball meet, in a stroke
    Vec3 HandPosition() const;                                                 // where a held ball is

protected:
    void LateUpdate() override;

private:
    void Pose(const std::string& clip, float frame, float seconds);
    std::unique_ptr<PoseMixer> Body;
    AvatarMove Move;
    std::string Posed;
    bool IsMirrored = false;
    float Frame = 0, Walked = 0, Pace = 0, Fading = 0;
    Vec3 Before{0}, Start{0};
};
} // namespace tAvmo::CricketGame::Entities
