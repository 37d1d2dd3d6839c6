// Live scenarios: the user can continue a real match from any of its overs. No button opens this page yet.
#pragma once
#include "flow/PageStates.h"
#include "foundation/VQ_UIPage.h"

class COverStrip;
class Label;
class Picture;
class Toggle;
struct CQPLMatchData;

// Each of the `overs_...` is a JSON document about one over; "" if there is none. Overs 1 to 20 belong to the first innings, 21
// to 40 to the second; 41 and 42 are super overs.
struct CLiveScenarioMatchData {
    int matchID = 0, totalOvers = 0;
    std::string overs_1, overs_2, overs_3, overs_4, overs_5, overs_6, overs_7, overs_8, overs_9, overs_10, overs_11, overs_12,
        overs_13, overs_14, overs_15, overs_16, overs_17, overs_18, overs_19, overs_20;
    std::string overs_21, overs_22, overs_23, overs_24, overs_25, overs_26, overs_27, overs_28, overs_29, overs_30, overs_31,
        overs_32, overs_33, overs_34, overs_35, overs_36, overs_37, overs_38, overs_39, overs_40;
    std::string overs_41, overs_42;
    int lastOver = 0;
    std::vector<std::shared_ptr<CQPLMatchData>> m_lstOfMatchData; // the overs that could be read

    void SetData();
    void setDataFromJson(std::string_view) {}
    void ConvertOverData() {}
};

struct CLiveScenarioTile {
    int matchID = 0, playerTeam = 2, opponentTeam = 3;
    std::string currentTime, scenarioTileStartTime, scenarioStartTime, scenarioEndTime, scenarioIconURL, msgEndDate,
        scenarioMatchDate;
};

class CLiveScenarios : public VQ_UIPage {
public:
    Ref<SceneObject> m_Content, m_Innigstrips, m_OverStrips;
    std::vector<Ref<SceneObject>> m_lstofGameobject; // objects that are destroyed when the page is closed
    Ref<Label> m_eventdata, m_OpponentTeamText, m_Currency, scenarioMatchDate, m_FreePlayerText;
    int m_OpponentTeamID = 0;
    std::string m_OpponentTeamName;
    Ref<Picture> m_OpponentTeamIcon;
    Ref<SceneObject> m_FreePlayerGamobject;
    bool m_playerWatchedAd = false;

    void DeInit() override;
    void SetData();
    void OnLiveScenariosQuickMatchClick();
    void onClickBack();
    static bool ispartOfUserTeam(int playerId);
};

class COverStrip : public Behaviour { // the row for one over, with the batsmen and the bowler at that time
public:
    Ref<Label> m_scenarioText, m_overText, m_overDesription, m_PlayerReqDesription, m_PlayersNeeded, StoreButtonText;
    std::shared_ptr<CQPLMatchData> matchdata;
    std::string json;
    Ref<SceneObject> PlayButton, StoreButton, AdButton, m_player1, m_player2;
    Ref<Toggle> m_toggleCompleted;
    int m_currentStrikerBatsmanID = 0, m_currentNonStrikerBatsmanID = 0, m_currentBowlerID = 0;
    Ref<Label> m_strikerName, m_strikerSurname, m_strikerOverAll, m_strikerFullName;
    Ref<Label> m_NonstrikerName, m_NonstrikerSurname, m_NonstrikerOverAll, m_NonstrikerFullName;
    Ref<Picture> m_strikerPic, m_strikerFlight, m_strikerFade, m_NonstrikerPic, m_NonstrikerFlight, m_NonstrikerFade;
    Ref<SceneObject> m_strikerOwned, m_NonstrikerOwned;
    int TotalCost = 0; // the price of the players that the user does not own, in coins
    Ref<CLiveScenarios> m_parentPage;

    void SetCurrentBowlerAndBatsman(const CQPLMatchData& over);
    void Refresh();
    void OnPlayButtonClick();
    void OnAdButtonClick();
    void OnStoreButtonClick();
    void onClickBuy();
    static bool ispartOfUserTeam(int playerId) { return CLiveScenarios::ispartOfUserTeam(playerId); }
    // gives this player to the user, and marks the store's offer of him as bought
    static void EventCallForSwrve(int playerId);

private:
    std::vector<int> FindUnownedPlayers() const;
};

PAGE_STATE(LiveScenarioState);
