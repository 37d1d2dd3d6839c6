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
    void SetRole(const std::string& role);
};

// Who opens the innings. The indices are places in the side's list, in batting order.
class CNewBattingSelection : public CPlayerSelection {
public:
    std::vector<Ref<CBatsmanStrip>> m_lstOfBatsmanStrips;
    bool m_bStriker = false, m_bNonStriker = false;
    int strikerID = 0, strikerIndex = 0, NonStrikerID = 0, NonstrikerIndex = 0;

    void Init() override;
    void DeInit() override;
    void OnGameUpdate(float a_fDeltaTime) override;
    void BatsmanSelected(int playerId); // or no longer
    void PlayerTapped(int playerId) override;
    void OnConfirmButtonClciked(); // online: the pair stands fast
    void SelectDefaultBatsman();
    void SelectAndSetBattingOrder() {}
    void OnNextButtonPressed();

private:
    bool HasBatted(int place) const; // in this super over
    void ProcessMultiplayerConfirmClick();
    void ChooseDefaults(const CMatchDataVO& side);
    void MarkStriker(size_t place);
    void MarkNonStriker(size_t place);
};

// Who comes in after a wicket.
class CNewBattingSelectionPage : public CPlayerSelection {
public:
    using NextCallBackReceiver = std::function<void(int, int)>; // his place in the side's list, and 0
    std::vector<Ref<CBatsmanStrip>> m_lstOfBatsmanStrips;
    bool m_bBatsman = false;
    int BatsmanID = 0, BatsmanIndex = 0;
    int strikerID = 0, strikerIndex = 0, NonStrikerID = 0, NonstrikerIndex = 0; // those at the crease
    int m_firstIndex = 0, m_secondIndex = 0;                                    // as last reported
    NextCallBackReceiver _callBackReceiver;

    void CreateBattingSelectionPlayersGrid(NextCallBackReceiver receiver) { _callBackReceiver = std::move(receiver); }
    void Init() override;
    void DeInit() override;
    void BatsmanSelected(int playerId);
    void PlayerTapped(int playerId) override;
    void SelectAndSetBattingOrder();
    void OnNextButtonPressed();
    void OnGameUpdate(float a_fDeltaTime) override;

private:
    float Left = 0; // seconds until the one who is marked goes in by himself, in a short match
    bool IsHurried = false;
};
