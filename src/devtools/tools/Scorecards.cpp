#include "devtools/tools/Scorecards.h"
#include "data/CGameSettings_Innings.h"
#include "data/CGameSettings_Match.h"
#include "data/DataManager.h"
#include "flow/CGameFSM.h"
#include "flow/CGameFSMEnums.h"
#include "foundation/EUIPageId.h"
#include "foundation/GameModes.h"
#include "foundation/ModeEnums.h"
#include "foundation/ModeInfo.h"
#include "match/CInGameStateEnums.h"
#include "modes/LiveOpsChallengeManager.h"
#include "modes/SkillMatchData.h"
#include "platform/core/Describe.h"
#include "platform/tools/Authoring.h"
#include "platform/tools/ToolWindows.h"
#include "scoring/CMatchScoreManager.h"
#include <fmt/format.h>

int TeamsAndPlayers::GetPlayerIdFromName(const std::string& name, int teamId) const {
    for (const auto& player : m_PlayerDataList)
        if (player->Name == name && player->TeamID == teamId) return player->ID;
    return 0;
}
std::vector<std::string> TeamsAndPlayers::PlayerNamesOf(int teamId) const {
    std::vector<std::string> names;
    for (const auto& player : m_PlayerDataList)
        if (player->TeamID == teamId) names.push_back(player->Name);
    return names;
}

std::optional<std::string> LiveOpsBattingScoreTool::GetBattingScoreString(const TeamsAndPlayers& teams, int batting, int bowling,
                                                                          const std::vector<LiveOpsBattingScore>& rows,
                                                                          std::string& problem) {
    if (batting == bowling) {
        problem = "Batting team id and Bowling team id are same";
        return std::nullopt;
    }
    std::string text;
    const auto player = [&](const std::string& name, int team) {
        const int id = teams.GetPlayerIdFromName(name, team);
        if (!id) problem = "Nobody is called \"" + name + "\" in team " + std::to_string(team);
        return id;
    };
    problem.clear();
    for (const auto& row : rows) {
        text += fmt::format("{}[{},{},{},{}", text.empty() ? "" : "&", player(row.Batsman, batting), row.RunsScored,
                            row.BallsFaced, row.WicketType);
        const bool isOut = row.WicketType != "NOT_OUT", isBowlersAlone = row.WicketType == "LBW" || row.WicketType == "BOWLED";
        if (isOut) text += "," + std::to_string(player(row.Bowler, bowling));
        if (isOut && !isBowlersAlone && row.Fielder != "NONE") text += "," + std::to_string(player(row.Fielder, bowling));
        text += "]";
    }
    return problem.empty() ? std::optional(text) : std::nullopt;
}
std::optional<std::string> LiveOpsBowlingTool::GetBowlingDataString(const TeamsAndPlayers& teams, int bowling,
                                                                    const std::vector<ScorecardBowlerRow>& rows,
                                                                    std::string& problem) {
    std::string text;
    for (const auto& row : rows) {
        const int id = teams.GetPlayerIdFromName(row.Bowler, bowling);
        if (!id) {
            problem = "Nobody is called \"" + row.Bowler + "\" in team " + std::to_string(bowling);
            return std::nullopt;
        }
        text += fmt::format("{}[{},{},{},{}]", text.empty() ? "" : "&", id, row.RunsGiven, row.BallsBowled, row.WicketsGained);
    }
    return text;
}

namespace {
constexpr std::array Modes{CGameFSM_EGameMode::ZRTAcademy, CGameFSM_EGameMode::ZRTVault, CGameFSM_EGameMode::LiveChallenge,
                           CGameFSM_EGameMode::MatchOfTheDay};
const std::vector<std::string> ModeNames{"Academy", "ZRTVault", "LiveChallenge", "MatchOfTheDay"};

NAMED_ENUM_MEMBER(CGameFSM_EGameMode, Workshop) // without an entry in `ModeInfo`, so its matches are neither saved nor rewarded

// Plays the first match of the match list in the editor, with the teams of the match of the day.
class MatchListEditorSeries : public LiveOpsChallengeManager {
public:
    MatchListEditorSeries() {
        m_GameMode = Workshop;
        m_InstructionPageId = VQ_UIPage_EUIPageId::CAREERMODE_INSTRUCTION_PAGE;
        m_StateToTransitOnComplete = CInGameState_StateEvents::ResultState;
        m_StateToTransitOnBasedOnFailCount = {{1, CInGameState_StateEvents::ResultState}};
    }
    bool StartMatch(const std::string& list) {
        const auto game = CGameFSM::S_FSM;
        SetCurrentMode(m_GameMode);
        CGameSettings::m_CurrentTeamIdMode = CGameSettings_TeamIdMode::MatchOfTheDay;
        CGameSettings::m_userPlayedTutorial = true;
        if (!DataManager::Instance()->LoadTeamDataAndPlayerDataForGameModeService(CGameFSM_EGameMode::MatchOfTheDay))
            return false;
        game->SetAllPlayerAndTeamData();
        InitializeMatchData(list, "the workshop");
        if (m_ListOfSkillMatches.empty()) return false;
        SetUpSelectedMatch(m_ListOfSkillMatches.front()->MatchId);
        return true;
    }
    void OnMatchEnd(EMatchStatus status) override {
        CGameFSM::S_FSM->MatchScoreManager->SetQuikMatchResult(); // the result page shows it
        LiveOpsChallengeManager::OnMatchEnd(status);
    }
};

constexpr const char* ExampleMatchList =
    R"([{"MatchId": "workshop", "MatchTitle": "From the workshop", "MatchDescription": "Two overs to go.", "MatchObjective": "Score 21 runs.",
 "MatchType": "SkillMatch", "UserTeamId": 40009, "OpponentTeamId": 40010, "Inning": "SecondInning_UserBatting",
 "TotalOvers": 5, "PowerPlayOvers": 1, "OversFacedByUser": 3, "UserScore": 30, "UserWickets": 2,
 "UserStrikerOrder": 4, "UserNonStrikerOrder": 3, "OpponentScore": 50, "OpponentWickets": 4, "OversFacedByOpponent": 5,
 "OpponentBowlingOrder": "11,10", "FieldingPresetList": "S,D"}])";

struct MatchListEditorState {
    int SelectedModeIndex = 3, BattingTeamIndex = 0, BowlingTeamIndex = 1;
    std::vector<LiveOpsBattingScore> Batsmen{{}, {}};
    std::vector<ScorecardBowlerRow> Bowlers{{}};
    std::optional<TeamsAndPlayers> Teams;
    std::string MatchListJson = ExampleMatchList, File = "resources/ScriptedMatches/Workshop.json", Message, Scorecard;
    Ref<MatchListEditorSeries> Series;
};

bool CheckMatchList(MatchListEditorState& editor) {
    MatchListProblems problems;
    const auto list = ReadMatchList(editor.MatchListJson, editor.File, problems);
    editor.Message = !problems.empty() ? problems.front() : list ? "" : "This is no list";
    return editor.Message.empty();
}
bool StartMatch(MatchListEditorState& editor) {
    if (!CGameFSM::S_FSM->IsCurrentState(CGameState_StateEvents::MAINMENU_STATE)) {
        editor.Message = "Only the main menu can start a match";
        return false;
    }
    if (!editor.Series) {
        const auto object = SceneObject::Create("Workshop");
        object->KeepAcrossScenes();
        editor.Series = object->Add<MatchListEditorSeries>();
    }
    if (editor.Series->StartMatch(editor.MatchListJson)) return true;
    editor.Message = "It does not begin: the log tells why";
    return false;
}
bool ShowMatchListEditor(MatchListEditorState& editor) { // returns true if the match has just been started
    Tools::Heading("Match list, as the game reads it");
    Tools::MultilineField("list", editor.MatchListJson, 10);
    if (Tools::Button("check") && CheckMatchList(editor)) editor.Message = "Nothing is wrong with it";
    Tools::SameLine();
    if (Tools::Button("play it now") && CheckMatchList(editor) && StartMatch(editor)) return true;
    Tools::SameLine();
    if (Tools::Button("save") && CheckMatchList(editor))
        editor.Message =
            Authoring::WriteAsset(editor.File, editor.MatchListJson) ? "Saved as " + editor.File : "It cannot be saved there";
    Tools::TextField("file below assets", editor.File);
    if (!editor.Message.empty()) Tools::Text(editor.Message);
    return false;
}

void ShowPlayerChoice(const std::string& label, std::string& name, std::vector<std::string> among) {
    among.insert(among.begin(), "NONE");
    int index = static_cast<int>(std::ranges::find(among, name) - among.begin());
    if (Tools::ComboBox(label, index, among)) name = among[static_cast<size_t>(index)];
}
void Count(const std::string& label, auto& rows) {
    int number = static_cast<int>(rows.size());
    if (Tools::Number(label, number, 1, 11)) rows.resize(static_cast<size_t>(number));
}
void ShowBattingEditor(MatchListEditorState& editor, int batting, int bowling) {
    const auto batsmen = editor.Teams->PlayerNamesOf(batting), bowlers = editor.Teams->PlayerNamesOf(bowling);
    const auto wickets = Types::EnumNames(typeid(CGameSettings_EWicketType));
    Count("batsmen", editor.Batsmen);
    for (size_t i = 0; i < editor.Batsmen.size(); ++i) {
        const std::string place = " " + std::to_string(i + 1);
        auto& row = editor.Batsmen[i];
        ShowPlayerChoice("batsman" + place, row.Batsman, batsmen);
        Tools::Number("runs" + place, row.RunsScored, 0, 999);
        Tools::Number("balls" + place, row.BallsFaced, 0, 999);
        int wicket = static_cast<int>(std::ranges::find(wickets, row.WicketType) - wickets.begin());
        if (Tools::ComboBox("wicket" + place, wicket, wickets)) row.WicketType = wickets[static_cast<size_t>(wicket)];
        if (row.WicketType == "NOT_OUT") continue;
        ShowPlayerChoice("bowler" + place, row.Bowler, bowlers);
        ShowPlayerChoice("fielder" + place, row.Fielder, bowlers);
    }
    if (Tools::Button("batting scorecard"))
        if (const auto text =
                LiveOpsBattingScoreTool::GetBattingScoreString(*editor.Teams, batting, bowling, editor.Batsmen, editor.Message))
            editor.Scorecard = *text;
}
void ShowBowlingFiguresEditor(MatchListEditorState& editor, int bowlingTeamId) {
    const auto bowlers = editor.Teams->PlayerNamesOf(bowlingTeamId);
    Count("bowlers", editor.Bowlers);
    for (size_t i = 0; i < editor.Bowlers.size(); ++i) {
        const std::string place = " of bowler " + std::to_string(i + 1);
        ShowPlayerChoice("name" + place, editor.Bowlers[i].Bowler, bowlers);
        Tools::Number("runs" + place, editor.Bowlers[i].RunsGiven, 0, 999);
        Tools::Number("balls" + place, editor.Bowlers[i].BallsBowled, 0, 999);
        Tools::Number("wickets" + place, editor.Bowlers[i].WicketsGained, 0, 10);
    }
    if (Tools::Button("bowling scorecard"))
        if (const auto text =
                LiveOpsBowlingTool::GetBowlingDataString(*editor.Teams, bowlingTeamId, editor.Bowlers, editor.Message))
            editor.Scorecard = *text;
}
void ShowScorecardEditor(MatchListEditorState& editor) {
    Tools::Heading("Scorecards for it");
    if (Tools::ComboBox("teams of", editor.SelectedModeIndex, ModeNames) || !editor.Teams) {
        const auto data = DataManager::Instance();
        if (data->LoadTeamDataAndPlayerDataForGameModeService(Modes[static_cast<size_t>(editor.SelectedModeIndex)]))
            editor.Teams = TeamsAndPlayers{data->teamsData, data->playersData};
    }
    if (!editor.Teams) return Tools::Text("These teams are not here");
    const auto& teams = editor.Teams->m_TeamDataList;
    std::vector<std::string> names;
    for (const auto& team : teams) names.push_back(team->Name);
    Tools::ComboBox("batting", editor.BattingTeamIndex, names);
    Tools::ComboBox("bowling", editor.BowlingTeamIndex, names);
    const auto id = [&](int team) { return team < std::ssize(teams) ? teams[static_cast<size_t>(team)]->ID : 0; };
    ShowBattingEditor(editor, id(editor.BattingTeamIndex), id(editor.BowlingTeamIndex));
    ShowBowlingFiguresEditor(editor, id(editor.BowlingTeamIndex));
    Tools::MultilineField("to copy into the list", editor.Scorecard, 3);
}

[[maybe_unused]] const bool IsWindowAdded = Tools::Add("Match maker", [] {
    static MatchListEditorState editor;
    if (!CGameFSM::S_FSM || !DataManager::Instance()) return Tools::Text("The game has not begun yet");
    if (ShowMatchListEditor(editor)) return Tools::Toggle();
    ShowScorecardEditor(editor);
});
} // namespace

DESCRIBE(MatchListEditorSeries)
