#pragma once
#include "data/CQBModelPlayerEnums.h"
#include "match_screens/CPlayerSelection.h"

class Label;
class Picture;

class CBowlerStrip : public CPlayerStrip {
public:
    Ref<Label> m_BowlerTypeText;
    Ref<SceneObject> m_Unavailable;
    Ref<Picture> m_BG, m_StripBG;
    Colour m_WKStripColor;
    bool m_maxoverbowled = false;
    void InitializeStrip(int index, std::shared_ptr<CTeamDataVO> data);
    void SetSelected(bool selected) override;
    void SetAvailability(bool isNotAvailable);
    bool IsKeeper() const { return m_Role == CQBModelPlayer_EPlayerType::WicketKeeper; }
};

// What both lists of bowlers have in common: best bowler first, one of them chosen.
class CBowlerSelection : public CPlayerSelection {
public:
    std::vector<Ref<CBowlerStrip>> m_lstOfBowlingStrips;
    bool m_bBowler = false;
    int bowlerID = 0, bowlerIndex = 0;                        // his place in the list
    std::vector<CQBModelPlayer_EPlayerType> m_PlayerTypeList; // who is listed

    void Init() override;
    void DeInit() override;
    void BowlerSelected(int m_iID);
    void PlayerTapped(int playerId) override { BowlerSelected(playerId); }
    void UpdateStripsAndRespectiveIndex(int m_iID);

protected:
    void ListenOnline(const char* countdown, const char* id, std::function<void()> ended);
    virtual bool MayBowl(const CTeamDataVO&, CBowlerStrip&) const { return true; }

private:
    const char* Choice = "";         // the message that tells of it
    bool HasBowled(int place) const; // in this super over
    void ChooseDefault();
};

class CNewBowlingSelection : public CBowlerSelection { // who bowls the first over
public:
    void Init() override;
    void DeInit() override;
    void OnGameUpdate(float a_fDeltaTime) override;
    void NextButtonPressed();
};

class CNewBowlingSelectionPage : public CBowlerSelection { // who bowls the next one
public:
    using NextCallBackReceiver = std::function<void(int)>; // the player's id
    NextCallBackReceiver _callBackReceiver;
    Ref<Label> m_Title;
    void Init() override;
    void FillData(std::shared_ptr<CMatchDataVO> aUserMatchData, NextCallBackReceiver aCallBackReceiver); // once it is shown
    void NextButtonPressed();
    void ProcessHideBowlingSelectionPage();

protected:
    bool MayBowl(const CTeamDataVO& player, CBowlerStrip& strip) const override;
};
