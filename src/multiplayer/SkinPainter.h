#pragma once

class CBatsman;
struct RelayValue;
namespace tAvmo::CricketGame::Data {
struct PlayerData;
}

// On a batsman of an online match: both devices make one each, and the one that bats tells who he is.
class SkinPainter : public Behaviour {
public:
    Routine SetupBatsmanAvatar(bool isStriker); // dressed, with his bat, and in his place
    void
    ChangeSkin(const tAvmo::CricketGame::Data::PlayerData& player); // in the match of its own scene: seen once he has changed
    void AttachBat(Ref<CBatsman> batsman);                          // in his batting hand
    void OnAwake();                                                 // nobody sees him
    void SetVisibilityOfPlayerAfterDelay();
    static void Listen();
    static void Forget(); // whom the last opponent sent in

private:
    static void RPC_SetupBatsmanAvatar(const std::vector<RelayValue>& values);
    static std::map<bool, int> Told; // who opens for the other side, by whether he faces the first ball
};
