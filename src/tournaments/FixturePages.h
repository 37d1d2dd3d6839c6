// How the player's tournament stands, whom he meets next, and the way into that match.
#pragma once
#include "foundation/ModeEnums.h"
#include "foundation/VQ_UIPage.h"
#include "tournaments/FixtureRows.h"
#include "tournaments/Tournaments.h"

class Button;
struct CupPlan;

class CTournamentFixturePage : public VQ_UIPage { // what leagues and groups have in common
public:
    // Set in the layout
    Ref<SceneObject> m_FixtureStrip, m_TableRow, m_KnockOutTile;                         // originals of rows
    Ref<SceneObject> FixtureContent, m_PointTable, m_MatchPanel, SemiFinalAndFinalPanel; // the last one: a column for each round
    Ref<SceneObject> GCImage, PCImage;
    Ref<Button> m_ContinueButton;
    Ref<Label> m_FinalEntryFeeText, m_Standing, m_Title;
    bool m_ShouldEnforceZeroEntryFee = false;

    std::vector<Ref<CFixtureStrip>> m_lstOfStrips;
    std::vector<Ref<CTeamPoints>> m_lstOfTeamPoints;
    int m_currentMatchTeam_01 = 0, m_currentMatchTeam_02 = 0; // the next match, the user's side first
    int m_currentMatchOvers = 0, m_currentMatchPowerPlayOvers = 0;
    int m_QualifierEntryFee = 0, m_SemifinalEntryFee = 0, m_FinalEntryFee = 0, m_EntryFee = 0;

    void Init() override;
    void DeInit() override;
    virtual void OnPlayClick();
    void OnResetTournamentClick();
    void OnResetTounamentCalled(); // once its progress is forgotten
    void SetGameEntryFee();
    void SetPointsTableStrip(int first, int second); // marks the two sides of the next match
    void IsContinueButtonEnabled(bool isEnabled);

protected:
    explicit CTournamentFixturePage(Tournaments::Mode tournament) : Own(tournament) {}
    const CupPlan& Cup() const; // the one that is played, which may have no page of its own
    virtual void ShowTables() = 0;
    void ShowTable(const std::string& part, const Tournaments::Table& table); // "" where there are no groups
    void ListMatches(const Tournaments::Match& next);
    void ShowKnockOut(const Tournaments::Match& next);
    bool CanPay() const; // the fee of the next match; who cannot is told so
    bool Prepare();      // both sides of the next match; false without the fee for it
    void StartMatch();
    const Tournaments::Mode Own;
};
class CBaseRoundRobinFixturePage : public CTournamentFixturePage {
public:
    void CalculatePoints();

protected:
    using CTournamentFixturePage::CTournamentFixturePage;
    void ShowTables() override { CalculatePoints(); }
};
class CBaseGroupFixturePage : public CTournamentFixturePage {
public:
    void CalculateGroupFixturePoints();
    void CheckForMatchFixtureStatus() { Init(); } // after a set-up went on

protected:
    using CTournamentFixturePage::CTournamentFixturePage;
    void ShowTables() override { CalculateGroupFixturePoints(); }
};

#define FIXTURE_PAGE_OF(Name, Base, Tournament)                                                                                  \
    class Name : public Base {                                                                                                   \
    public:                                                                                                                      \
        Name() : Base(Tournaments::Mode::Tournament) {}                                                                          \
    }
FIXTURE_PAGE_OF(CFixturePage, CBaseRoundRobinFixturePage, RoundRobin);
FIXTURE_PAGE_OF(CVadudoDovRoundRobinFixturePage, CBaseRoundRobinFixturePage, VadudoDovRoundRobin);
FIXTURE_PAGE_OF(CGroupFixturePage, CBaseGroupFixturePage, GroupFixture);
FIXTURE_PAGE_OF(CChampionsTrophy2013FixturePage, CBaseGroupFixturePage, ChampionsTrophy2013);
FIXTURE_PAGE_OF(CChampionsTrophy2022FixturePage, CBaseGroupFixturePage, ChampionsTrophy2022);
