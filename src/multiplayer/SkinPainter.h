#pragma once

class CBatsman;
struct RelayValue;
namespace tAvmo::CricketGame::Data {
struct PlayerData;
}

// Gives a batsman of an online match his appearance. Both devices create the batsmen themselves; the device of the user who bats
// sends which players they are.
class SkinPainter : public Behaviour {
public:
    // Dresses the batsman, gives him a bat and puts him in his position.
    Routine SetupBatsmanAvatar(bool isStriker);
    // For the one-over online match. The batsman stays hidden until he is dressed.
    void ChangeSkin(const tAvmo::CricketGame::Data::PlayerData& player);
    void AttachBat(Ref<CBatsman> batsman); // puts the bat into the hand that the batsman bats with
    void OnAwake();                        // hides the batsman until he is dressed
    void SetVisibilityOfPlayerAfterDelay();
    static void Listen();
    // Deletes the opening batsmen that the last opponent has sent.
    static void ClearOpponentOpeners();

private:
    static void RPC_SetupBatsmanAvatar(const std::vector<RelayValue>& values);
    // The ids of the opponent's opening batsmen, as received. The key is true for the striker.
    static std::map<bool, int> OpponentOpenerIdsByIsStriker;
};
