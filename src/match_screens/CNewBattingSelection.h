#pragma once
#include "match_screens/CPlayerSelection.h"

class Label;

class CBatsmanStrip : public CPlayerStrip {
public:
    Ref<Label> m_PlayerStrikerText, m_PlayerHandedness;
    Ref<SceneObject> m_Out;
    Task<> InitializeStrip(int index, std::shared_ptr<CTeamDataVO> data);
    void SetSelected(bool selected) override;
    void SetPlayerOut(bool isOut);
    void ShowStrikerRole(const std::string& role);
};

// The page on which the user chooses the two opening batsmen. The indices here are places in the batting order.
class CNewBattingSelection : public CPlayerSelection {
public:
    std::vector<Ref<CBatsmanStrip>> m_lstOfBatsmanStrips;
    bool m_bStriker = false, m_bNonStriker = false;
    int strikerID = 0, strikerIndex = 0, NonStrikerID = 0, NonstrikerIndex = 0;

    void Init() override;
    void DeInit() override;
    void OnGameUpdate(float a_fDeltaTime) override;
    void BatsmanSelected(int playerId); // selects a batsman, or deselects one who is selected
    void OnPlayerTapped(int playerId) override;
    void OnConfirmButtonClciked(); // in online matches: sends the two batsmen to both devices, after which the choice is final
    void SelectDefaultBatsman();
    void SelectAndSetBattingOrder() {}
    void OnNextButtonPressed();

private:
    bool WasOutInEarlierSuperOver(
        int playerIndex) const; // a batsman who was out in an earlier super over of the match may not bat again
    void ProcessMultiplayerConfirmClick();
    void FindDefaultBatsmen(const CMatchDataVO& side);
    void SelectStriker(size_t place);
    void SelectNonStriker(size_t place);
};

// The page on which the user chooses the next batsman after a wicket.
class CNewBattingSelectionPage : public CPlayerSelection {
public:
    // called with the next batsman's place in the batting order; the second value is always 0
    using NextCallBackReceiver = std::function<void(int, int)>;
    std::vector<Ref<CBatsmanStrip>> m_lstOfBatsmanStrips;
    bool m_bBatsman = false;
    int BatsmanID = 0, BatsmanIndex = 0;
    // the two batsmen at the crease when the page opened
    int strikerID = 0, strikerIndex = 0, NonStrikerID = 0, NonstrikerIndex = 0;
    int m_firstIndex = 0, m_secondIndex = 0; // the values last passed to `_callBackReceiver`
    NextCallBackReceiver _callBackReceiver;

    void CreateBattingSelectionPlayersGrid(NextCallBackReceiver receiver) { _callBackReceiver = std::move(receiver); }
    void Init() override;
    void ActivateOnInit() override;
    void DeInit() override;
    void BatsmanSelected(int playerId);
    void OnPlayerTapped(int playerId) override;
    void SelectAndSetBattingOrder();
    void OnNextButtonPressed();
    void OnGameUpdate(float a_fDeltaTime) override;

private:
    // In short offline matches, seconds until the selected batsman goes in without a tap. 0 means that the page waits.
    float SecondsUntilBatsmanGoesIn = 0;
    bool IsOnlyOneLeft = false; // then he goes in at once, and the page stays invisible
    static Routine SendInLastMan(Ref<CNewBattingSelectionPage> page);
    bool WasSkippingAheadOnOpening = false; // whether the user had skipped ahead after the wicket, before this page opened
};
