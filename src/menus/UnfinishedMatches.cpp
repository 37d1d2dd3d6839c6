#include "menus/UnfinishedMatches.h"
#include "data/CGameSettings_Files.h"
#include "data/CGameSettings_Match.h"
#include "data/CGameSettings_Progress.h"
#include "data/DataManager.h"
#include "data/GameModeAssetName.h"
#include "data/QWTeamData.h"
#include "data/SeasonDataInfo.h"
#include "data/SerializedSave.h"
#include "flow/CGameFSM.h"
#include "flow/CGameFSMEnums.h"
#include "foundation/EUIPageId.h"
#include "foundation/GameModes.h"
#include "foundation/ModeEnums.h"
#include "foundation/ModeInfo.h"
#include "foundation/VQ_UIManager.h"
#include "liveops/AcademyPages.h"
#include "liveops/LiveChallengePage.h"
#include "liveops/VaultPages.h"
#include "liveops/ZRTAcademyManager.h"
#include "liveops/ZRTVaultChallengeManager.h"
#include "match/BookedBall.h"
#include "match/CCheckPointData.h"
#include "match_screens/CResumeMatch.h"
#include "match_screens/MatchPages.h"
#include "menus/CMainMenu.h"
#include "modes/CareerMap.h"
#include "modes/SkillMatchData.h"
#include "modes/SuperOverManager.h"
#include "modes/SuperOverPages.h"
#include "platform/core/Describe.h"
#include "platform/storage/Storage.h"
#include "scoring/CMatchData.h"
#include "scoring/CMatchDataVO.h"
#include "services/PlatformServices.h"
#include "tournaments/CTournamentModeSelection.h"
#include "tournaments/CWorldCup2023.h"
#include "tournaments/CupPlan.h"
#include "tournaments/OnlyBatting.h"
#include "tournaments/Tournaments.h"

#include <fmt/format.h>
#include <sstream>

namespace S = CGameSettings;
using enum CGameState_StateEvents;
using Mode = CGameFSM_EGameMode;
using Page = VQ_UIPage_EUIPageId;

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
Match ParseUnfinishedMatchLine(const std::string& line) {
    const size_t tab = std::min(line.find('\t'), line.size());
    return {line.substr(0, tab), line.substr(std::min(tab + 1, line.size())), nullptr, nullptr};
}
Mode ModeOf(const Match& match) { return match.SavedMatch ? match.SavedMatch->CurrentGameMod : match.PaidSetUp->m_GameMode; }

// Finds matches whose fee is paid, but which have not begun. Only their set-up is saved. Flashback super overs have no saved
// set-up, so it is created here.
std::vector<Match> FindPaidUnstartedMatches() {
    std::vector<Match> all;
    const auto add = [&](const std::string& file, const std::string& key) {
        if (const auto setUp = S::GetPaidMatchSetup(key)) all.push_back({file, "", nullptr, setUp});
    };
    if (const auto series = CGameFSM::S_FSM->m_FlashbackSuperOverManager) {
        // the list of matches is empty until the mode's page has been opened, so it is loaded here
        if (const auto names = GameModeAssetName::Instance(); names && series->m_ListOfSkillMatches.empty())
            series->InitializeMatchData(
                PlatformServices::TitleDataText(names->GetSkillMatchDataJsonName(Mode::FlashbackSuperOver)));
        for (const auto& match : series->m_ListOfSkillMatches) {
            if (!series->IsEntryFeePaid(match->MatchId)) continue;
            const auto setUp = std::make_shared<CCheckPointData>();
            setUp->m_GameMode = Mode::FlashbackSuperOver;
            setUp->m_UserTeamID = match->UserTeamId;
            setUp->m_OppoTeamID = match->OpponentTeamId;
            all.push_back({S::GetMatchFileNameFromGameMode(Mode::FlashbackSuperOver), match->MatchId, nullptr, setUp});
        }
    }
    for (const auto* cup : Tournaments::AllCups()) add(S::GetFileNameFromTournamentMode(cup->Tournament), cup->MatchSetUpKey);
    for (const Mode mode : {Mode::CustomSuperOver, Mode::TestMatch, Mode::QuickMatch})
        add(S::GetMatchFileNameFromGameMode(mode), ModeInfoOf(mode).MatchSetUpKey);
    return all;
}
std::string CurrentSeason() {
    const auto name = [](const auto& series) {
        return series && series->m_CurrentSeason ? series->m_CurrentSeason->SeasonId : "";
    };
    const Mode mode = CGameFSM::S_FSM->CurrentGameMode;
    if (mode == Mode::ZRTAcademy) return name(FindFirstInScenes<ZRTAcademyManager>());
    return mode == Mode::ZRTVault ? name(FindFirstInScenes<ZRTVaultChallengeManager>()) : "";
}
bool IsStillPlayable(const CMatchData& match) { // a match may only be playable on one day, or until its cup ends
    if (match.CurrentGameMod == Mode::MatchOfTheDay)
        return Preferences::Get("MatchOfTheDaySaveDate", "") == CGameFSM::S_FSM->m_TodayDate.Format("dd-MM-yyyy");
    if (match.CurrentGameMod == Mode::WorldCup23) {
        SO_WorldCup23Data cup;
        return cup.LoadWorldCup2023Data() && std::ranges::count(cup.AllMatches(), Preferences::Get("WorldCupMatch", ""),
                                                                &WorldCup::ScheduleData::LeaderboardId);
    }
    return match.CurrentGameMod != Mode::LiveChallenge || match.m_CurrentLiveOpsMatchID == S::LiveChallenge_Match_Id;
}
const CMatchDataVO& BattingSideOf(const CMatchData& match) {
    return match.m_Current_BattingTeam_ID == match.m_OpponentMatchData->m_TeamId ? *match.m_OpponentMatchData
                                                                                 : *match.m_UserMatchData;
}
} // namespace

void AddCurrentMatchToUnfinishedList() {
    std::string line = S::GetMatchFileName();
    if (const std::string season = CurrentSeason(); !season.empty()) line += '\t' + season;
    auto lines = LoadUnfinishedMatchList();
    if (!lines.empty() && lines.back() == line) return;
    const auto setUps = FindPaidUnstartedMatches();
    std::erase_if(lines, [&](const std::string& other) {
        const std::string file = ParseUnfinishedMatchLine(other).SaveFile;
        return other == line || (!SerializedSave::FileExist(file) && !std::ranges::count(setUps, file, &Match::SaveFile));
    });
    std::string text;
    for (const std::string& other : lines) text += other + '\n';
    Preferences::Set(UnfinishedMatchListKey, text + line);
}
std::optional<Match> FindLastUnfinishedMatch() {
    const std::string player = Preferences::Get(PlatformServices::PLAYER_ID, "");
    const auto lines = LoadUnfinishedMatchList();
    const auto setUps = FindPaidUnstartedMatches();
    for (auto line = lines.rbegin(); line != lines.rend(); ++line) {
        Match match = ParseUnfinishedMatchLine(*line);
        if (match.SaveFile.find(player) == std::string::npos) continue; // the match belongs to another account on this device
        match.SavedMatch = LoadUnfinishedMatch(match.SaveFile);
        if (match.SavedMatch && IsStillPlayable(*match.SavedMatch)) return match;
        const auto setUp = std::ranges::find(setUps, match.SaveFile, &Match::SaveFile);
        if (!match.SavedMatch && setUp != setUps.end()) return *setUp;
    }
    // A match whose fee was paid on another device is not in this device's list.
    return setUps.empty() ? std::nullopt : std::optional(setUps.back());
}
std::string TeamsText(const Match& match) {
    if (match.PaidSetUp) {
        const auto name = [](int side) {
            const auto team = DataManager::Instance()->FindNationalTeamOrClub(side);
            return team ? team->ScoreboardName : "";
        };
        return name(match.PaidSetUp->m_UserTeamID) + " v " + name(match.PaidSetUp->m_OppoTeamID);
    }
    return match.SavedMatch->m_UserMatchData->m_TeamName + " v " + match.SavedMatch->m_OpponentMatchData->m_TeamName;
}
std::string ScoreText(const Match& match) {
    if (match.PaidSetUp) return "Before the first ball";
    const CMatchDataVO& in = BattingSideOf(*match.SavedMatch);
    const CMatchDataVO& out = &in == match.SavedMatch->m_UserMatchData.get() ? *match.SavedMatch->m_OpponentMatchData
                                                                             : *match.SavedMatch->m_UserMatchData;
    return fmt::format("{} {}/{}, {} overs", in.m_TeamName, in.m_TotalScore, in.m_TotalWickets,
                       MatchPages::OversText(out.m_BallsBowled));
}

namespace {
struct ResumeMatchStep {
    CGameState_StateEvents State; // the game must be in this state before `Action` is called
    std::function<void()> Action;
};
template <class T> void CallIfPageIsOpen(Page id, const std::function<void(T&)>& act) {
    const auto page = VQ_UIManager::Instance()->GetPage<T>(id);
    if (page && page->Active) act(*page);
}
template <class Manager, class Seasons> void OpenSeasonPage(Page id, const std::string& name) {
    const auto seasons = FindFirstInScenes<Manager>()->m_SeasonData; // a copy, because the opened page loads `m_SeasonData` again
    const auto season = std::ranges::find(seasons, name, &SeasonDataInfo::SeasonId);
    if (season != seasons.end()) CallIfPageIsOpen<Seasons>(id, [&](Seasons& page) { page.OnSeasonButtonClicked(*season); });
}

std::vector<ResumeMatchStep> StepsToResumeMatch(const Match& match, Ref<CMainMenu> menu) {
    auto& game = *CGameFSM::S_FSM;
    const auto from = [menu](void (CMainMenu::*tile)()) {
        return ResumeMatchStep{MAINMENU_STATE, [menu, tile] {
                                   if (menu) ((*menu).*tile)();
                               }};
    };
    const std::string id = match.SavedMatch ? match.SavedMatch->m_CurrentLiveOpsMatchID : "";
    switch (ModeOf(match)) {
    case Mode::QuickMatch: return {from(&CMainMenu::OnClickQuickMatch)};
    case Mode::TestMatch: return {from(&CMainMenu::OnClickTestMatch)};
    case Mode::MatchOfTheDay: return {from(&CMainMenu::OnClickMatchOfTheDay)};
    case Mode::LiveChallenge:
        return {from(&CMainMenu::OnClickLiveChallenge),
                {MAINMENU_STATE, [] {
                     CallIfPageIsOpen<CLiveChallengePage>(Page::LIVE_CHALLENGE_PAGE,
                                                          &CLiveChallengePage::OnClickPlayUsingCurrency);
                 }}};
    case Mode::FlashbackSuperOver:
        return {from(&CMainMenu::OnClickSuperOver),
                {MAINMENU_STATE,
                 [] {
                     CallIfPageIsOpen<SuperOverSelectionPage>(Page::SUPER_OVER_SELECTION_PAGE,
                                                              &SuperOverSelectionPage::OnFlashbackSuperOverButtonClicked);
                 }},
                {match.SavedMatch ? MATCH_RESUME_STATE : FLASHBACK_SUPER_OVER_STATE, [&game, match] {
                     if (match.PaidSetUp) game.m_FlashbackSuperOverManager->OnSetupButtonClicked(match.Season);
                 }}};
    case Mode::CustomSuperOver:
        return {from(&CMainMenu::OnClickSuperOver),
                {MAINMENU_STATE, [] {
                     CallIfPageIsOpen<SuperOverSelectionPage>(Page::SUPER_OVER_SELECTION_PAGE,
                                                              &SuperOverSelectionPage::OnCustomSuperOverButtonClicked);
                 }}};
    case Mode::ZRTAcademy:
        return {from(&CMainMenu::OnClickCareerMode), {ZRT_ACADEMY_SEASON_SELECTION_STATE, [season = match.Season] {
                                                          OpenSeasonPage<ZRTAcademyManager, CZRTAcademySeasonSelectionPage>(
                                                              Page::ZRT_ACADEMY_SEASON_SELECTION_PAGE, season);
                                                      }}};
    case Mode::ZRTVault:
        return {from(&CMainMenu::OnClickZRTVault),
                {ZRT_VAULT_SEASON_SELECTION_STATE,
                 [season = match.Season] {
                     OpenSeasonPage<ZRTVaultChallengeManager, CZRTVaultSeasonSelectionPage>(Page::ZRT_VAULT_SEASON_SELECTION_PAGE,
                                                                                            season);
                 }},
                {ZRT_VAULT_CHALLENGE_SELECTION_STATE, [id] {
                     CallIfPageIsOpen<CZRTVaultMenuPage>(Page::ZRT_VAULT_CHALLENGE_SELECTION_PAGE, [&](CZRTVaultMenuPage& page) {
                         const auto played = FindFirstInScenes<ZRTVaultChallengeManager>()->FindMatch(id);
                         if (!played) return;
                         page.OnClickChallengeButton(*played);
                         page.OnClickStart();
                     });
                 }}};
    case Mode::SkillMatch:
    case Mode::CareerModeCompleteMatch:
        return {from(&CMainMenu::OnClickCareerMap),
                {CAREER_MODE_STATE, [file = match.SaveFile] { // the file's name ends with chapter and step, such as "_2_5"
                     const size_t step = file.rfind('_'), chapter = file.rfind('_', step - 1);
                     CallIfPageIsOpen<CCareerModeSelection>(Page::CAREER_MODE_SELECTION_PAGE, [&](CCareerModeSelection& page) {
                         page.StartCareerStep(std::stoi(file.substr(chapter + 1)), std::stoi(file.substr(step + 1)));
                     });
                 }}};
    case Mode::OnlyBatting:
        return {from(&CMainMenu::OnClickTournament),
                {TOURNAMENT_MODE_SELECTION_STATE, [&game] { game.OnlyBattingButonPressed(); }},
                {ONLY_BATTING_TOURNAMENT_MAP_STATE, [] {
                     if (const auto page = FindFirstInScenes<COnlyBattingPage>()) page->OnPlayClicked();
                 }}};
    case Mode::WorldCup23:
        return {from(&CMainMenu::OnClickTournament),
                {TOURNAMENT_MODE_SELECTION_STATE, [&game] { game.ChangeStateToWorldCup2023(); }},
                {WORLD_CUP_2023, [] { WorldCup2023MatchesUIManager::ResumeUnfinishedMatch(); }}};
    case Mode::QPLTournament:
        return {from(&CMainMenu::OnClickTournament),
                {TOURNAMENT_MODE_SELECTION_STATE, [file = match.SaveFile] {
                     CallIfPageIsOpen<CTournamentModeSelection>(
                         Page::TOURNAMENT_SELECTION_PAGE, [&](CTournamentModeSelection& page) {
                             for (const auto* cup : Tournaments::AllCups()) {
                                 if (S::GetFileNameFromTournamentMode(cup->Tournament) != file) continue;
                                 page.OnClicked(cup->Teams);
                                 return page.OnPlayButtonClicked();
                             }
                         });
                 }}};
    default: return {};
    }
}
} // namespace
Routine Resume(Ref<CMainMenu> menu, Match match) {
    auto& game = *CGameFSM::S_FSM;
    auto way = StepsToResumeMatch(match, menu);
    way.push_back({MATCH_RESUME_STATE, [] {
                       CallIfPageIsOpen<CResumeMatch>(Page::RESUME_MATCH_PAGE, [](CResumeMatch& page) {
                           // If resuming costs an advert, there is no button YES, and the user decides on this page.
                           if (page.m_BtnYes && page.m_BtnYes->IsActive()) page.ResumeMatch();
                       });
                   }});
    for (const ResumeMatchStep& step : way) {
        const double end = Time::RealNow() + 3; // three seconds, because pages need time to slide in
        co_await Until([&] { return game.IsCurrentState(step.State) || Time::RealNow() > end; });
        if (!game.IsCurrentState(step.State)) co_return;
        step.Action();
    }
}
} // namespace UnfinishedMatches
