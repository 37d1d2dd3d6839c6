// How two devices get into a room of the one-over online match: the connection, the search for an opponent, and the choice of
// teams.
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

class MultiplayerBootstrap : public Behaviour { // signs in and connects to the server
public:
    static constexpr const char* DefaultNickname = "Player-0";

protected:
    void Start() override;
    void Update() override;

private:
    bool HasEnteredLobby = false;
};

class MatchmakingController : public Behaviour {
public:
    static constexpr int MatchmakingModeNumber =
        70; // the game mode's number: the server only pairs devices that send the same one
    Ref<Label> m_MatchMakingStatus;
    Ref<SceneObject> m_LobbyView, m_Searching, m_SearchButton;
    Ref<RoomController> m_RoomController;
    void Search(); // looks for any opponent
    void Create(); // opens a match that other users can pick from the list
    void Join(const std::string& match);
    // Stops the search and shows `statusText` as the status. A new search starts only when the user asks for one.
    void ReturnToLobby(std::string statusText);
    void OnRoomCancelled();
    void OnClick_Leave(); // loads the game's first scene, which leads to the main menu

protected:
    void Start() override;
    void Update() override;

private:
    void StartMatchRequest(const MatchRequest& request, std::string status);
    void ShowLobby(std::string status, bool isSearching);
    double LastConnectedTime = 0;
};

// The list of open matches: the user can join one of them or open a new one.
class LobbyController : public Behaviour {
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
    void ShowOpenRooms(std::vector<std::string> names);
    std::vector<std::string> m_RoomNames;
    std::string JoinFailureText;
    double NextListRequestTime = 0;
    bool HasReceivedRoomList = false;
};

class RoomPlayerView : public Behaviour {
public:
    Ref<Label> m_TeamShortName, m_TeamPlayersList, m_Ready;
    Ref<Picture> m_Flag;
    void SetTeam(uint32_t team);
    void ShowReadyState(bool isReady);
};

// Both users choose a team and mark themselves as ready; then the user of the master device starts the match.
class RoomController : public Behaviour {
public:
    // `m_WaitsForMaster` takes the place of the start button on the device that is not the master.
    Ref<SceneObject> m_RoomView, m_StartButton, m_WaitsForMaster;
    Ref<RoomPlayerView> m_LocalPlayerView, m_RemotePlayerView;
    Ref<Button> m_TeamPrev, m_TeamNext, m_Start;
    Ref<Toggle> m_Ready;
    bool CanStartMatch() const { return m_LocalIsReady && m_RemoteIsReady; }
    void OnTeamPrev() { SelectTeam(FindFreeTeamIndex(-1)); }
    void OnTeamNext() { SelectTeam(FindFreeTeamIndex(1)); }
    void OnReadyToggled(bool isReady);
    void OnStartClicked();
    void OnCancel();
    // Clears both users' ready marks before a new opponent is looked for.
    void ResetReadyMarks();

protected:
    void Awake() override;
    void OnEnable() override;
    void OnDisable() override;

private:
    void SelectTeam(int index);
    // Returns the index of the next team that the opponent has not chosen, in the direction of `step`. It may lie outside the
    // list of teams.
    int FindFreeTeamIndex(int step) const;
    void RPC_SetOpponentReady(bool isReady);
    void ShowOpponentTeam();
    void Refresh();
    bool m_LocalIsReady = false, m_RemoteIsReady = false;
    int m_CurrentTeamSelectionIndex = 0;
};
} // namespace tAvmo::CricketGame
