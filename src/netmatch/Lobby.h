// How two devices get into one room of the second match: the connection, the search for an opponent, and the choice of sides.
#pragma once
#include "platform/core/Listeners.h"

class Button;
class Label;
class Picture;
class Toggle;
struct MatchRequest;

namespace tAvmo::CricketGame {
class RoomController;
namespace GameUI {
class UIMatchList;
}

class MultiplayerBootstrap : public Behaviour { // signs in and connects
public:
    static constexpr const char* Nickname = "Player-0";

protected:
    void Start() override;
    void Update() override;

private:
    bool IsInLobby = false;
};

class MatchmakingController : public Behaviour {
public:
    static constexpr int Service = 70; // only the same meet
    Ref<Label> m_MatchMakingStatus;
    Ref<SceneObject> m_LobbyView, m_Searching, m_SearchButton;
    Ref<RoomController> m_RoomController;
    void Search(); // for an opponent
    void Create(); // a match that others find in the list
    void Join(const std::string& match);
    void Rest(std::string why); // in the lobby, until the player searches again
    void GoBack();              // from the room
    void OnClick_Leave();       // to the game's own menu

protected:
    void Start() override;
    void Update() override;

private:
    void Enter(const MatchRequest& request, std::string status);
    void ShowLobby(std::string status, bool isSearching);
    double ConnectedAt = 0; // the last time that there was a server
};

class LobbyController : public Behaviour { // the list of open matches: one is created, or joined by hand
public:
    Ref<GameUI::UIMatchList> m_LobbyView;
    Ref<MatchmakingController> m_Matchmaking;
    Ref<SceneObject> m_OpenButton;
    Ref<Button> m_JoinButton;
    Ref<Label> m_OpenText, m_Notice;
    void OnClick_Open() { Open(""); }
    void OnClick_Close();

protected:
    void Start() override;
    void Update() override;

private:
    void Open(std::string notice);
    void SetRooms(std::vector<std::string> names);
    std::vector<std::string> m_RoomNames;
    std::string Notice; // of the last attempt to join
    double NextList = 0;
    bool IsListed = false;
};

class RoomPlayerView : public Behaviour {
public:
    Ref<Label> m_TeamShortName, m_TeamPlayersList, m_Ready;
    Ref<Picture> m_Flag;
    void SetTeam(uint32_t team);
    void SetReady(bool isReady);
};

class RoomController : public Behaviour { // both players pick a side and say when they are ready; the master begins
public:
    Ref<SceneObject> m_RoomView, m_StartButton, m_WaitsForMaster;
    Ref<RoomPlayerView> m_LocalPlayerView, m_RemotePlayerView;
    Ref<Button> m_TeamPrev, m_TeamNext, m_Start;
    Ref<Toggle> m_Ready;
    bool CanStartMatch() const { return m_LocalIsReady && m_RemoteIsReady; }
    void OnTeamPrev() { SelectTeam(FreeTeam(-1)); }
    void OnTeamNext() { SelectTeam(FreeTeam(1)); }
    void OnReadyToggled(bool isReady);
    void OnStartClicked();
    void OnCancel();
    void Forget(); // who was ready before

protected:
    void Awake() override;
    void OnEnable() override;
    void OnDisable() override;

private:
    void SelectTeam(int index);
    int FreeTeam(int step) const; // the next one in that direction that the opponent does not have
    void RPC_SetOpponentReady(bool isReady);
    void ShowRemoteTeam();
    void Refresh();
    bool m_LocalIsReady = false, m_RemoteIsReady = false;
    int m_CurrentTeamSelectionIndex = 0;
};
} // namespace tAvmo::CricketGame
