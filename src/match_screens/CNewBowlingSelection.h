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

// Base of the two pages on which the user chooses a bowler. The best bowler stands first.
class CBowlerSelection : public CPlayerSelection {
public:
    std::vector<Ref<CBowlerStrip>> m_lstOfBowlingStrips;
    bool m_bBowler = false;
    int bowlerID = 0, bowlerIndex = 0;                        // the chosen bowler's player id, and the index of the bowler's row
    std::vector<CQBModelPlayer_EPlayerType> m_PlayerTypeList; // only players of these roles are listed

    void Init() override;
    void DeInit() override;
    void BowlerSelected(int m_iID);
    void OnPlayerTapped(int playerId) override { BowlerSelected(playerId); }
    void UpdateStripsAndRespectiveIndex(int m_iID);

protected:
    bool IsUsersTeam() const override;
    void StartOnlineSelection(const char* countdown, const char* id, std::function<void()> ended);
    virtual bool CanBowl(const CTeamDataVO&, CBowlerStrip&) const { return true; }

private:
    const char* SelectionMessageName = "";           // online: name of the message that sends the chosen bowler
    bool HasBowledEarlierSuperOver(int place) const; // a bowler of an earlier super over of the match may not bowl again
    void SelectDefaultBowler();
};

// The page for the first over of a match, and of the third innings of a test match.
class CNewBowlingSelection : public CBowlerSelection {
public:
    void Init() override;
    void DeInit() override;
    void OnGameUpdate(float a_fDeltaTime) override;
    void NextButtonPressed();
};

// The page for every later over, and for the first one of the second or fourth innings.
class CNewBowlingSelectionPage : public CBowlerSelection {
public:
    using NextCallBackReceiver = std::function<void(int)>; // called with the bowler's player id
    NextCallBackReceiver _callBackReceiver;
    Ref<Label> m_Title;
    void Init() override;
    // sets who is notified of the choice; called once the page is shown
    void FillData(std::shared_ptr<CMatchDataVO> aUserMatchData, NextCallBackReceiver aCallBackReceiver);
    void NextButtonPressed();
    void ProcessHideBowlingSelectionPage();

protected:
    bool CanBowl(const CTeamDataVO& player, CBowlerStrip& strip) const override;
};
