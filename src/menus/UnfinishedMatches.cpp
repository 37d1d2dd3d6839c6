#include "menus/UnfinishedMatches.h"
#include "data/CGameSettings_Files.h"
#include "data/CGameSettings_Match.h"
#include "data/DataManager.h"
#include "data/QWTeamData.h"
#include "data/SerializedSave.h"
#include "flow/CGameFSM.h"
#include "foundation/CGenericDB.h"
#include "foundation/GameModes.h"
#include "foundation/ModeEnums.h"
#include "foundation/ModeInfo.h"
#include "match/BookedBall.h"
#include "match/CCheckPointData.h"
#include "match_screens/MatchPages.h"
#include "platform/core/Describe.h"
#include "platform/storage/Storage.h"
#include "presentation/ground/Grounds.h"
#include "scoring/CMatchData.h"
#include "scoring/CMatchDataVO.h"
#include "services/PlatformServices.h"

#include <fmt/format.h>
#include <sstream>

namespace S = CGameSettings;
using Mode = CGameFSM_EGameMode;

namespace UnfinishedMatches {
namespace {
// Under this key, the preferences have a list of matches, the one played last at the end. Each line is a save file, a tab and a
// season.
constexpr const char* UnfinishedMatchListKey = "OpenMatches";

std::vector<std::string> LoadUnfinishedMatchList() {
    std::vector<std::string> lines;
    // The default is the quick match's save, because older versions of the game saved matches without this list.
    std::istringstream text(Preferences::Get(UnfinishedMatchListKey, S::GetMatchFileNameFromGameMode(Mode::QuickMatch)));
    for (std::string line; std::getline(text, line);) lines.push_back(line);
    return lines;
}
void SaveUnfinishedMatchList(const std::vector<std::string>& lines) {
    std::string text;
    for (const std::string& line : lines) text += (text.empty() ? "" : "\n") + line;
    Preferences::Set(UnfinishedMatchListKey, text);
}
UnfinishedMatch ParseUnfinishedMatchLine(const std::string& line) {
    const size_t tab = std::min(line.find('\t'), line.size());
    return {line.substr(0, tab), line.substr(std::min(tab + 1, line.size())), nullptr, nullptr};
}
std::string CurrentSeason() { return CurrentMode().CurrentSeason ? CurrentMode().CurrentSeason() : ""; }
bool IsStillPlayable(const CMatchData& saved) {
    const ModeInfo& mode = ModeInfoOf(saved.CurrentGameMod);
    return !mode.IsStillPlayable || mode.IsStillPlayable(saved);
}

// Finds matches whose fee is paid, but which have not begun. Only their set-up is saved.
std::vector<UnfinishedMatch> FindPaidUnstartedMatches() {
    std::vector<UnfinishedMatch> all;
    for (const auto& [id, mode] : AllModes()) {
        if (mode.FindPaidMatches)
            std::ranges::move(mode.FindPaidMatches(), std::back_inserter(all));
        else if (const auto setUp = S::GetPaidMatchSetup(mode.MatchSetUpKey))
            all.push_back({S::GetMatchFileNameFromGameMode(id), "", nullptr, setUp});
    }
    return all;
}
const CMatchDataVO& BattingSideOf(const CMatchData& match) {
    return match.m_Current_BattingTeam_ID == match.m_OpponentMatchData->m_TeamId ? *match.m_OpponentMatchData
                                                                                 : *match.m_UserMatchData;
}
void MoveToEndOfList(const std::string& saveFile, const std::string& season) {
    const std::string line = season.empty() ? saveFile : saveFile + '\t' + season;
    auto lines = LoadUnfinishedMatchList();
    if (!lines.empty() && lines.back() == line) return;
    const auto setUps = FindPaidUnstartedMatches();
    std::erase_if(lines, [&](const std::string& other) {
        const std::string file = ParseUnfinishedMatchLine(other).SaveFile;
        return other == line ||
               (!SerializedSave::FileExist(file) && !std::ranges::count(setUps, file, &UnfinishedMatch::SaveFile));
    });
    lines.push_back(line);
    SaveUnfinishedMatchList(lines);
}
} // namespace

void AddCurrentMatchToUnfinishedList() { MoveToEndOfList(S::GetMatchFileName(), CurrentSeason()); }
std::optional<UnfinishedMatch> FindLastUnfinishedMatch() {
    const std::string player = Preferences::Get(PlatformServices::PLAYER_ID, "");
    const auto lines = LoadUnfinishedMatchList();
    const auto setUps = FindPaidUnstartedMatches();
    for (auto line = lines.rbegin(); line != lines.rend(); ++line) {
        UnfinishedMatch match = ParseUnfinishedMatchLine(*line);
        if (match.SaveFile.find(player) == std::string::npos) continue; // the match belongs to another account on this device
        match.SavedMatch = LoadUnfinishedMatch(match.SaveFile);
        if (match.SavedMatch && IsStillPlayable(*match.SavedMatch)) return match;
        const auto setUp = std::ranges::find(setUps, match.SaveFile, &UnfinishedMatch::SaveFile);
        if (!match.SavedMatch && setUp != setUps.end()) return *setUp;
    }
    // A match whose fee was paid on another device is not in this device's list.
    return setUps.empty() ? std::nullopt : std::optional(setUps.front());
}
UnfinishedMatch FindMatchOfCurrentMode() {
    UnfinishedMatch match{S::GetMatchFileName(), CurrentSeason(), LoadUnfinishedMatch(S::GetMatchFileName()), nullptr};
    if (!match.SavedMatch) match.PaidSetUp = S::GetPaidMatchSetup(CurrentMode().MatchSetUpKey);
    return match;
}
bool IsCurrentMatchKept() {
    const std::string file = S::GetMatchFileName();
    if (file.empty()) return false;
    // the day or the event to which the match belongs may have ended meanwhile
    if (const auto saved = LoadUnfinishedMatch(file)) return IsStillPlayable(*saved);
    return std::ranges::count(FindPaidUnstartedMatches(), file, &UnfinishedMatch::SaveFile) > 0;
}
CGameFSM_EGameMode ModeOf(const UnfinishedMatch& match) {
    return match.SavedMatch ? match.SavedMatch->CurrentGameMod : match.PaidSetUp ? match.PaidSetUp->m_GameMode : Mode::None;
}
std::string TeamsText(const UnfinishedMatch& match) {
    if (match.PaidSetUp) {
        const auto name = [](int side) {
            const auto team = DataManager::Instance()->FindNationalTeamOrClub(side);
            return team ? team->ScoreboardName : "";
        };
        return name(match.PaidSetUp->m_UserTeamID) + " v " + name(match.PaidSetUp->m_OppoTeamID);
    }
    return match.SavedMatch->m_UserMatchData->m_TeamName + " v " + match.SavedMatch->m_OpponentMatchData->m_TeamName;
}
std::string ScoreText(const UnfinishedMatch& match) {
    if (match.PaidSetUp) return "Before the first ball";
    const CMatchDataVO& in = BattingSideOf(*match.SavedMatch);
    const CMatchDataVO& out = &in == match.SavedMatch->m_UserMatchData.get() ? *match.SavedMatch->m_OpponentMatchData
                                                                             : *match.SavedMatch->m_UserMatchData;
    return fmt::format("{} {}/{}, {} overs", in.m_TeamName, in.m_TotalScore, in.m_TotalWickets,
                       MatchPages::OversText(out.m_BallsBowled));
}

// --- Going on

bool Offer() {
    const UnfinishedMatch match = FindMatchOfCurrentMode();
    if (!match.Exists()) return false;
    if (match.SavedMatch && !IsStillPlayable(*match.SavedMatch)) { // the match of an earlier day or event
        SerializedSave::DeleteFile(match.SaveFile);
        return false;
    }
    CGameFSM::S_FSM->ChangeStateToMatchResume();
    return true;
}

namespace {
bool IsGroundKnown(const UnfinishedMatch& match) {
    const auto ground = match.SavedMatch ? match.SavedMatch->m_SelectedStadium : match.PaidSetUp->m_SelectedStadiumScene;
    return ground == S::EGameScenes{} || Grounds::FindByScene(ground); // a set-up may not name a ground yet
}
GoOnObstacle TryToGoOn(const UnfinishedMatch& match) {
    if (!match.Exists()) return GoOnObstacle::DamagedSave;
    const ModeInfo& mode = ModeInfoOf(ModeOf(match));
    // The account may have paid for the match on a device with a newer version of the game.
    if (!mode.GoOn || !IsGroundKnown(match)) return GoOnObstacle::NewerGameNeeded;
    if (match.SavedMatch && !IsStillPlayable(*match.SavedMatch)) return GoOnObstacle::EventOver;
    SetCurrentMode(mode.Mode);
    return mode.GoOn(match);
}
std::string Describe(GoOnObstacle obstacle) {
    switch (obstacle) {
    case GoOnObstacle::None: return "";
    case GoOnObstacle::DamagedSave: return "Its save is damaged, so you cannot go on with it.";
    case GoOnObstacle::EventOver: return "The event that it belonged to is over, so you cannot go on with it.";
    case GoOnObstacle::NotLoaded:
        return "Its teams could not be loaded. It still waits for you: try again when you have a connection.";
    case GoOnObstacle::NewerGameNeeded:
        return "It was begun with a newer version of the game. It still waits for you: update the game to go on with it.";
    }
    return "";
}
} // namespace
void GoOn(const UnfinishedMatch& match) {
    const GoOnObstacle obstacle = TryToGoOn(match);
    if (obstacle == GoOnObstacle::None) return;
    if (obstacle == GoOnObstacle::EventOver) { // otherwise the menu would offer it for ever, in place of those that can go on
        auto lines = LoadUnfinishedMatchList();
        std::erase_if(lines, [&](const std::string& line) { return ParseUnfinishedMatchLine(line).SaveFile == match.SaveFile; });
        SaveUnfinishedMatchList(lines);
    }
    CGameFSM::S_FSM->ChangeStateToMainMenu(); // also restores the menu's teams, and shows what else waits
    CGenericDB::ShowMessage("YOUR MATCH", Describe(obstacle));
}

void Resume(const UnfinishedMatch& match) {
    auto& game = *CGameFSM::S_FSM;
    // Now, because the user may leave it again before a ball is saved. The season of a paid set-up is not part of the list.
    MoveToEndOfList(match.SaveFile, match.SavedMatch ? match.Season : "");
    if (!match.SavedMatch) return game.ResumeCheckPoint(*match.PaidSetUp);
    CGameFSM::AssignPreviousGameDuration();
    game.ResumeSavedMatch(match.SavedMatch);
}
} // namespace UnfinishedMatches
