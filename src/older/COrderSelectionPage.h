// An obsolete page with the user's eleven, to choose the opening pair, the next batsman or a bowler, or only to read the
// statistics. A match opens `CNewBattingSelection` and `CNewBowlingSelection` instead.
#pragma once
#include "foundation/VQ_UIPage.h"

class COrderSelectionPage;
class Label;
class Picture;
struct CTeamDataVO;
struct Sprite;

class COrderStrip : public Behaviour { // the row of one player
public:
    int m_id = 0;
    bool m_selected = false, deSelected = false; // `deSelected` means that the player cannot be chosen
    Ref<Picture> m_Image;
    std::shared_ptr<const Sprite> m_NormalImage, m_pressImage, m_disabledImage;
    Ref<COrderSelectionPage> _cOrderSelectionPageScriptRef;
    Ref<Label> batsmenName, batsmenOutStatus, batsmenRuns, batsmenFours, batsmenSixes, batsmenDots, batsmenStrikeRate,
        batsmenBalls;
    Ref<Label> bowlerName, bowlerOver, bowlerRuns, bowlerMaidens, bowlerWickets, bowlerExtras, bowlerType;

    void OnClick();
    void ShowBattingFigures(const CTeamDataVO& player);
    void ShowBowlingFigures(const CTeamDataVO& player);
    std::string Status() const;

protected:
    void Update() override;
};

class COrderSelectionPage : public VQ_UIPage {
public:
    static constexpr int Eleven = 11;
    Ref<SceneObject> m_PlayerStrip, Parent, nextButton;
    std::vector<Ref<COrderStrip>> m_lstOfStrip;
    // What the page is used for; at most one of these four is true.
    bool battingSelectionStart = false, battingSelectionSingle = false, bowlingSelection = false, Scorecard = false;
    int totalSelected = 0, strikerid = -1, nonStrikerid = -1, swapId1 = -1, swapId2 = -1;
    int RVDToBatFirst = -1; // 1 if the user's team batted first
    std::array<int, Eleven> arrayBattingIds{}, arrayBowlingIds{};
    // the column headings
    Ref<Label> batsmen, status, runs, balls, fours, sixes, bowler, status2, overs, maidens, wickets, bruns, extras;

    void Init() override;
    void OnClickStrip(COrderStrip& strip);
    void onClickNext();
    void onClickBattingInningOne() { ShowTeamScorecard(true, RVDToBatFirst == 1); }
    void onClickBowlingInningOne() { ShowTeamScorecard(false, RVDToBatFirst != 1); }
    void onClickBattingInningTwo() { ShowTeamScorecard(true, RVDToBatFirst != 1); }
    void onClickBowlingInningTwo() { ShowTeamScorecard(false, RVDToBatFirst == 1); }
    void onClickback();

protected:
    void Update() override;

private:
    void onClickBat();
    void onClickBowl();
    void createStrips();
    void ShowTeamScorecard(bool isBatting, bool ofUser);
    int CountSelected() const;
    void Unselect(COrderStrip& strip);
};
