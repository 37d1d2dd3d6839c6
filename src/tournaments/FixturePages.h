// The pages of a tournament: its table, the next match of the user's team, and the start of this match.
#pragma once
#include "foundation/ModeEnums.h"
#include "foundation/VQ_UIPage.h"
#include "tournaments/FixtureRows.h"
#include "tournaments/Tournaments.h"

class Button;
struct CupPlan;

class CTournamentFixturePage : public VQ_UIPage { // the base of the pages for leagues and groups
public:
    // These members are set in the layout. The first three are copied for each match or team.
    Ref<SceneObject> m_FixtureStrip, m_TableRow, m_KnockOutTile;
    // SemiFinalAndFinalPanel has a column for each round of the knock-out.
    Ref<SceneObject> FixtureContent, m_PointTable, m_MatchPanel, SemiFinalAndFinalPanel;
    Ref<SceneObject> GCImage, PCImage;
    Ref<Button> m_ContinueButton;
    Ref<Label> m_FinalEntryFeeText, m_Standing, m_Title;
    bool m_ShouldEnforceZeroEntryFee = false;

    std::vector<Ref<CFixtureStrip>> m_lstOfStrips;
    std::vector<Ref<CTeamPoints>> m_lstOfTeamPoints;
    int m_currentMatchTeam_01 = 0, m_currentMatchTeam_02 = 0; // teams of the next match; the first one is the user's
    int m_currentMatchOvers = 0, m_currentMatchPowerPlayOvers = 0;
    int m_QualifierEntryFee = 0, m_SemifinalEntryFee = 0, m_FinalEntryFee = 0, m_EntryFee = 0;

    void Init() override;
    void DeInit() override;
    virtual void OnPlayClick();
    void OnResetTournamentClick();
    void OnResetTounamentCalled(); // called after the tournament's progress has been deleted
    void SetGameEntryFee();
    // highlights the two teams of the next match
    void SetPointsTableStrip(int first, int second);
    void IsContinueButtonEnabled(bool isEnabled);

protected:
    explicit CTournamentFixturePage(Tournaments::Mode tournament) : DefaultTournament(tournament) {}
    // the current cup if it uses this page, otherwise the cup that the page was made for
    const CupPlan& ShownCup() const;
    virtual void ShowPointsTables() = 0;
    // `part` is "GroupA" or "GroupB", or empty if the tournament has no groups.
    void ShowPointsTable(const std::string& part, const Tournaments::Table& table);
    void ShowMatchesOfUser(const Tournaments::Match& next);
    void ShowKnockOutBracket(const Tournaments::Match& next);
    // whether the user can pay the fee of the next match; if not, a popup says so
    bool CanPayEntryFee() const, CanPayEntryFeeOrWarn() const;
    // loads both teams of the next match; false if there is none or the fee is too high
    bool LoadTeams();
    void StartMatch();
    const Tournaments::Mode DefaultTournament;
};
class CBaseRoundRobinFixturePage : public CTournamentFixturePage {
public:
    void CalculatePoints();

protected:
    using CTournamentFixturePage::CTournamentFixturePage;
    void ShowPointsTables() override { CalculatePoints(); }
};
class CBaseGroupFixturePage : public CTournamentFixturePage {
public:
    void CalculateGroupFixturePoints();
    void CheckForMatchFixtureStatus() { Init(); } // called after the next match was set up

protected:
    using CTournamentFixturePage::CTournamentFixturePage;
    void ShowPointsTables() override { CalculateGroupFixturePoints(); }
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
