// Loads the lists of teams and players for each game mode, and finds teams and players in them.
#include "data/CGameSettings_Cards.h"
#include "data/CGameSettings_Match.h"
#include "data/CPlayerModel.h"
#include "data/CQBModelPlayerEnums.h"
#include "data/DataManager.h"
#include "data/GameModeAssetName.h"
#include "data/PlayerAttributeDifficultyConfig.h"
#include "data/SeasonDataInfo.h"
#include "data/TeamBasedColorCodeData.h"
#include "economy/PlayerCard.h"
#include "foundation/CUtilities_Text.h"
#include "foundation/DebugUtils.h"
#include "foundation/EUIPageId.h"
#include "foundation/GameModes.h"
#include "foundation/ModeEnums.h"
#include "foundation/ModeInfo.h"
#include "foundation/VQ_UIManager.h"
#include "platform/assets/Assets.h"
#include "platform/assets/Folders.h"
#include "platform/core/Describe.h"
#include "platform/rendering/Rendering.h"
#include "scoring/AutoplayConfigs.h"
#include "services/LiveDocument.h"
#include "services/PlatformServices.h"
#include "tournaments/CupPlan.h"
#include "tournaments/Tournaments.h"
#include <nlohmann/json.hpp>

namespace {
// A match may have its own lists of teams and players, stored under the usual key followed by the match's id.
std::string FindTeamOrPlayerListText(const std::string& key, const std::string& match) {
    // An empty text counts as no list. With the key "Teams" and the match "12", the text under
    // "Teams12" is used if it has content, otherwise the one under "Teams". Without a match, only
    // the plain key is asked.
    const std::string own = match.empty() ? "" : PlatformServices::TitleDataText(key + match);
    return own.empty() ? PlatformServices::TitleDataText(key) : own;
}
// Reads teams or players, depending on the reader passed in. Only the live challenge passes on its
// match id; other modes use the text under the plain key. An invalid text gives an empty optional,
// so the caller can keep its old list.
template <class List> std::optional<List> ReadListFromTitleData(const std::string& key, CGameFSM_EGameMode mode,
                                                                std::optional<List> (*read)(std::string_view)) {
    const bool isLiveChallenge = mode == CGameFSM_EGameMode::LiveChallenge;
    const std::string text = FindTeamOrPlayerListText(key, isLiveChallenge ? CGameSettings::LiveChallenge_Match_Id : "");
    auto list = read(text);
    // also logs the key, which `read` does not know
    if (!list) LiveDocument::LogProblemOnce(key, text, "it is no list");
    return list;
}
template <class T>
void ReadTitleDataList(const std::string& key, std::vector<T>& list) { // an invalid text leaves the list unchanged
    if (auto read = LiveDocument::Read<std::vector<T>>(key)) list = std::move(*read);
}
// a cup with an unknown team is refused, because its matches could not be played
bool HasAllTeams(const CupPlan& cup, const QWTeamDataList& teams) {
    // `GetIndexOfFrom` gives -1 for an unknown id. The first such side is reported and ends the
    // check.
    for (const int side : cup.Sides) {
        if (DataManager::GetIndexOfFrom(teams, side) >= 0) continue;
        Assets::ReportAssetError(cup.File + ": there is no side " + std::to_string(side));
        return false;
    }
    return true;
}
std::string SeasonListKey(CGameFSM_EGameMode mode) {
    return GameModeAssetName::Instance() ? GameModeAssetName::Instance()->GetSeasonDataJsonName(mode) : "";
}
} // namespace

void DataManager::LoadSeasonData() {
    // `Seasons` is a pointer to a member of this class, and `this->*` turns it into the list to
    // fill. It is null for modes without seasons, so a mode added to this loop must have one.
    for (const EGameMode mode : {EGameMode::ZRTAcademy, EGameMode::ZRTVault})
        ReadTitleDataList(SeasonListKey(mode), this->*ModeInfoOf(mode).Seasons);
}
void DataManager::LoadDifficultySettingsData() { ReadTitleDataList("DifficultySettingsData", playerAttributeDifficultyConfig); }

// Finds out where the teams and players of a mode are stored. `playerAndTeamDataInfo` is parsed on
// each call and holds an object under each mode's name. Modes with seasons go on to
// `GetDataInfoForSeasonGameMode`, the tournament mode picks the entry named by `matchId`, and
// other modes use their object directly. An empty optional means that nothing usable was found, so
// callers must test the result.
std::optional<QWPlayerAndTeamDataInfo> DataManager::GetDataInfoForGameMode(EGameMode gameMode, const std::string& matchId,
                                                                           const std::string& seasonName) const {
    // The last argument turns exceptions off: an empty or invalid text gives a discarded value,
    // which is no object and is caught by the next test.
    const auto document = nlohmann::json::parse(playerAndTeamDataInfo, nullptr, false);
    if (!document.is_object()) return {};
    const auto named = document.find(NameOf(gameMode));
    if (named == document.end() || !named->is_object()) return {};
    if (ModeInfoOf(gameMode).Seasons) return GetDataInfoForSeasonGameMode(gameMode, seasonName);
    auto entry = gameMode == EGameMode::QPLTournament ? named->find(matchId) : named;
    // A cup from a `CupPlan` has no lists of its own: it uses those of the club tournament or of the world cup.
    if (const auto* cup = Tournaments::FindCupByKey(matchId); cup && entry == named->end())
        entry = named->find(cup->IsOfClubs ? "VORN_PREMIER_LEAGUE" : "WC_2019");
    QWPlayerAndTeamDataInfo info;
    // The mode is tested first because only in the tournament mode does `entry` point into
    // `named`. Otherwise it belongs to the outer document, and iterators of different containers
    // must not be compared.
    if ((gameMode == EGameMode::QPLTournament && entry == named->end()) || !ReadJson(entry->dump(), info)) return {};
    return info;
}
// Searches by name in the list that `LoadSeasonData` fills, so that function has to run first.
// With an empty list or an unknown name the result is empty.
std::optional<QWPlayerAndTeamDataInfo> DataManager::GetDataInfoForSeasonGameMode(EGameMode gameMode,
                                                                                 const std::string& seasonName) const {
    const auto list = ModeInfoOf(gameMode).Seasons;
    if (!list) return {};
    const auto& seasons = this->*list;
    if (seasons.empty() && gameMode == EGameMode::ZRTAcademy) DebugUtils::Error("Academy Object null");
    const auto season = std::ranges::find(seasons, seasonName, &SeasonDataInfo::SeasonName);
    if (season == seasons.end()) return {};
    return season->GetPlayerAndTeamDataInfo();
}

// Makes the teams and players of a mode the current ones, or changes neither list: both are read
// and checked before the first `SetCurrentList`. The seasons must be loaded before
// `GetDataInfoForGameMode` looks into them. Seasons and difficulty settings stay refreshed even
// when the function returns false.
bool DataManager::LoadTeamDataAndPlayerDataForGameModeService(EGameMode gameMode, const std::string& matchId,
                                                              const std::string& seasonName) {
    LoadSeasonData();
    LoadDifficultySettingsData();
    const auto info = GetDataInfoForGameMode(gameMode, matchId, seasonName);
    if (!info) {
        DebugUtils::Error("There are no lists for the mode " + NameOf(gameMode));
        return false;
    }
    auto teams = ReadListFromTitleData(info->TeamData, gameMode, &ReadTeamList);
    auto players = ReadListFromTitleData(info->PlayerData, gameMode, &ReadPlayerList);
    if (!teams || !players) return false;
    if (const auto* cup = Tournaments::FindCupByKey(matchId); cup && !HasAllTeams(*cup, *teams)) return false;
    // Teams go first, because setting the players starts `LoadPlayerIcons`, which walks through
    // `teamsData` to decide which pictures to fetch.
    SetCurrentList(std::move(*teams));
    SetCurrentList(std::move(*players));
    return true;
}
// The new list must be stored before the icons are loaded, since `LoadTeamIcons` looks up each
// flag in `teamsData`. The old icons are cleared because `emplace` does not overwrite: a team id
// found in both lists would keep its old picture.
void DataManager::SetCurrentList(QWTeamDataList teams) {
    teamsData = std::move(teams);
    TeamIcons.clear();
    LoadTeamIcons(teamsData, TeamIcons);
}
// The pictures arrive later, one by one. Until then `GetPlayerIconByID` answers with a substitute.
void DataManager::SetCurrentList(QWPlayerDataList players) {
    playersData = std::move(players);
    PlayerIcons.clear();
    LoadPlayerIcons();
}
// Loads the lists of a mode as assets behind a loading page, whereas
// `LoadTeamDataAndPlayerDataForGameModeService` reads them from the title data. Teams are
// requested before players, for the sake of the player pictures. A text that is no list leaves the
// current one in place. If `jsonName` is given, a third asset is loaded and its text goes to
// `callbackFunction`.
void DataManager::LoadGameModeSpecificPlayerAndTeamData(EGameMode gameMode, const std::string& matchId,
                                                        const std::string& jsonName,
                                                        std::function<void(const std::string&)> callbackFunction) {
    using enum VQ_UIPage_EUIPageId;
    const auto info = GetDataInfoForGameMode(gameMode, matchId);
    if (!info) return DebugUtils::Error("There are no lists for the mode " + NameOf(gameMode));
    VQ_UIManager::Instance()->ShowPage(GAME_ENTRY_LOADING_PAGE);
    std::vector<AssetRequest> keys{MakeAssetRequest<std::string>(info->TeamData,
                                                                 [this](const std::string& text) {
                                                                     if (auto teams = ReadTeamList(text))
                                                                         SetCurrentList(std::move(*teams));
                                                                 }),
                                   MakeAssetRequest<std::string>(info->PlayerData, [this](const std::string& text) {
                                       if (auto players = ReadPlayerList(text)) SetCurrentList(std::move(*players));
                                   })};
    if (!jsonName.empty())
        keys.push_back(MakeAssetRequest<std::string>(jsonName, [callbackFunction](const std::string& text) {
            if (callbackFunction) callbackFunction(text);
        }));
    // Fake loading is on, so each request takes at least a second: two requests fill half of the
    // bar each, and three fill a third each.
    LoadSelectedAddressables(std::move(keys), GAME_ENTRY_LOADING_PAGE, 0, 1, "Resources failed to download", true,
                             [](bool isWhole) {
                                 // Hides the page only after a failure; after a success
                                 // `LoadAssets` calls `SetupAfterLoadingComplete` on it.
                                 if (!isWhole) VQ_UIManager::Instance()->HidePage(GAME_ENTRY_LOADING_PAGE);
                             });
}

// Reads a team list into the cache once; later calls for the same list return at the first line. A
// failed read stores nothing, so the next call tries again.
void DataManager::SetTeamDataInDictionary(EGameMode gameMode, TeamIdMode teamIdMode) {
    if (m_TeamDataDictionary.contains(teamIdMode)) return;
    // Tournaments have their own lists, stored under the mode's name in upper case.
    const auto info = GetDataInfoForGameMode(gameMode, CUtilities::ToUpper(NameOf(teamIdMode)));
    if (!info) return;
    if (auto teams = ReadListFromTitleData(info->TeamData, gameMode, &ReadTeamList))
        m_TeamDataDictionary[teamIdMode] = std::move(*teams);
}
// Loads nothing itself: `SetTeamDataInDictionary` has to run first. The result is a reference, so
// a list that is not cached is represented by a static empty one, which outlives the call.
const QWTeamDataList& DataManager::GetTeamDataForMode(TeamIdMode teamIdMode) const {
    static const QWTeamDataList none;
    const auto cached = m_TeamDataDictionary.find(teamIdMode);
    return cached == m_TeamDataDictionary.end() ? none : cached->second;
}
// Tests only that both texts have content and does not parse them, so true is no promise that they
// can be read as lists. The usual lists count too, because `FindTeamOrPlayerListText` falls back
// on them.
bool DataManager::CheckTeamDataAndPlayerDataExistsForLiveChallenge(EGameMode gameMode, const std::string& matchId) const {
    const auto info = GetDataInfoForGameMode(gameMode, matchId);
    return info && !FindTeamOrPlayerListText(info->TeamData, matchId).empty() &&
           !FindTeamOrPlayerListText(info->PlayerData, matchId).empty();
}

// The flag comes from the current list and not from `teams`, so a team that is absent from
// `teamsData` gets no icon.
void DataManager::LoadTeamIcons(const QWTeamDataList& teams, std::map<int, Icon>& icons) const {
    for (const auto& team : teams)
        if (const auto known = GetTeamDataByID(team->ID, TeamIdMode::DefaultMode))
            icons.emplace(team->ID, Load<Sprite>("Country/TeamSelection/" + known->Flag));
}
// Requests pictures for the players named in `teamsData`, not for those in `playersData`. The key
// is the id as text, so player 57 needs an asset called "57". Ids without an asset are skipped.
// Entry 0 holds the shared picture for players who have none of their own.
void DataManager::LoadPlayerIcons() {
    const auto fetch = [self = Ref<DataManager>(this)](const std::string& key, int id) {
        if (HasAssetWithKey(key))
            Fetch<Sprite>(key).Then([=](const Task<std::shared_ptr<Sprite>>& task) {
                if (self && task.Result()) self->PlayerIcons.emplace(id, task.Result());
            });
    };
    fetch("Photo-Missing", 0);
    for (const auto& team : teamsData)
        for (const int id : team->Players) fetch(std::to_string(id), id);
}

// `DefaultMode` stands for the current list. Other modes are looked up in the cache and give null
// until `SetTeamDataInDictionary` has filled it.
std::shared_ptr<QWTeamData> DataManager::GetTeamDataByID(int teamId, TeamIdMode mode) const {
    const QWTeamDataList& teams = mode == TeamIdMode::DefaultMode ? teamsData : GetTeamDataForMode(mode);
    const int index = GetIndexOfFrom(teams, teamId);
    return index < 0 ? nullptr : teams[static_cast<size_t>(index)];
}
// Searches two cached lists in turn and loads each only when it is reached: a team found in the
// first one does not cause the second to be read. The current lists are neither searched nor
// changed.
std::shared_ptr<QWTeamData> DataManager::FindNationalTeamOrClub(int teamId) {
    for (const auto [mode, list] : {std::pair(EGameMode::MatchOfTheDay, TeamIdMode::MatchOfTheDay),
                                    {EGameMode::QPLTournament, TeamIdMode::Vorn_Premier_League}}) {
        SetTeamDataInDictionary(mode, list);
        if (auto team = GetTeamDataByID(teamId, list)) return team;
    }
    return nullptr;
}
int DataManager::GetIndexOfFrom(const QWTeamDataList& teams, int teamId) {
    const auto found = std::ranges::find(teams, teamId, [](const auto& team) { return team->ID; });
    return found == teams.end() ? -1 : static_cast<int>(found - teams.begin());
}
// An unknown team gives an empty list, so callers can loop over the result without a test, but
// cannot tell it from a team without players.
std::vector<int> DataManager::GetPlayersOfTeam(int teamId) const {
    const auto team = GetTeamDataByID(teamId, TeamIdMode::DefaultMode);
    return team ? team->Players : std::vector<int>();
}
// The result is empty both for an unknown team and for a team that names no captain.
std::optional<int> DataManager::GetCaptainId(int teamId) const {
    const auto team = GetTeamDataByID(teamId, TeamIdMode::DefaultMode);
    return team ? team->CaptainID : std::nullopt;
}
std::shared_ptr<QWPlayerData> DataManager::GetPlayerDataById(int playerId) const {
    const auto found = std::ranges::find(playersData, playerId, [](const auto& player) { return player->ID; });
    return found == playersData.end() ? nullptr : *found;
}
std::string DataManager::GetPlayerBioDetailsByID(int playerId) const {
    const auto player = GetPlayerDataById(playerId);
    return player ? player->BioDetails : "";
}
DataManager::Icon DataManager::GetTeamIconByID(int teamId) const {
    const auto icon = TeamIcons.find(teamId);
    return icon == TeamIcons.end() ? nullptr : icon->second;
}
// Tries four sources in turn: the player's own picture, a face chosen by head and cap, the shared
// picture under id 0, and finally `missingPhoto`. The pictures are fetched in the background, so
// the answer for the same player can change once his own has arrived.
DataManager::Icon DataManager::GetPlayerIconByID(int playerId) const {
    if (const auto icon = PlayerIcons.find(playerId); icon != PlayerIcons.end()) return icon->second;
    if (const auto player = GetPlayerDataById(playerId)) {
        // A team has more players than there are head models, so players with the same head wear different caps in their
        // pictures. Heads repeat about every five player ids, and `number / 5` changes the cap each time.
        static constexpr std::array<const char*, 3> wears{"None", "cap_01", "cap_02"};
        const std::string head = NameOf(player->ModelData->PlayerHeadType);
        // A negative id would become a huge number as `size_t`, so the absolute value is taken
        // first.
        const auto number = static_cast<size_t>(std::abs(playerId));
        // For the ids 10, 15 and 20 the sums are 22, 33 and 44, and the remainders 1, 0 and 2
        // choose "cap_01", "None" and "cap_02". Five ids further the sum grows by 11, which is no
        // multiple of 3, so the cap differs. A head with a turban takes "None".
        const size_t which = head.starts_with("head_turban") ? 0 : (number / 5 + 2 * number) % wears.size();
        if (auto face = Load<Sprite>("Faces/" + head + "/" + wears[which])) return face;
    }
    const auto icon = PlayerIcons.find(0);
    return icon == PlayerIcons.end() ? missingPhoto : icon->second;
}
// Upper and lower case make no difference. An unknown name gives a default `Colour`, as does a
// call before the colour data has been fetched.
Colour DataManager::GetTeamColorCodeByTeamName(std::string_view teamName) const {
    const std::string lower = CUtilities::ToLower(teamName);
    if (_teamBasedColorCodeData)
        for (const TeamColorCode& team : _teamBasedColorCodeData->teamsColorCode)
            if (CUtilities::ToLower(team.teamName) == lower) return team.color;
    return {};
}
// The outer loop runs over the types, so the whole list is searched for the wanted type before a
// medium bowler is accepted instead. The result is null if the team has neither.
std::shared_ptr<QWPlayerData> DataManager::GetBowlerOfTypeFromTeam(CQWBowlerType bowlerType, int teamId) const {
    for (const CQWBowlerType type : {bowlerType, CQWBowlerType::Medium})
        for (const auto& player : playersData)
            if (player->TeamID == teamId && player->BowlerType == type) return player;
    return nullptr;
}

// Returns the first match in the order of the cards; the order of `types` has no influence. A card
// counts only if it is in the playing eleven, has one of the roles, and its player belongs to this
// team in the current list. Otherwise the search goes on, and it may end with null.
Task<std::shared_ptr<QWPlayerData>> DataManager::FindPlayerInElevenByRole(int teamId,
                                                                          std::vector<CQBModelPlayer_EPlayerType> types) const {
    // The manager may be gone when the cards arrive, so the code after the wait goes through a
    // `Ref` and tests it. The cast is needed because this `Ref` holds a non-const object; nothing
    // is changed through it.
    const auto self = Ref<DataManager>(const_cast<DataManager*>(this));
    const auto cards = co_await CGameSettings::GetPlayerCardsFromServer(teamId);
    if (!self || !cards) co_return nullptr;
    for (const PlayerCard& card : *cards)
        if (card.m_IsInPlaying11 && std::ranges::find(types, card.m_playerType) != types.end())
            if (const auto player = self->GetPlayerDataById(card.m_PlayerId); player && player->TeamID == teamId)
                co_return player;
    co_return nullptr;
}
using enum CQBModelPlayer_EPlayerType;
// All-rounders are accepted here and in the two functions below, so the three can return the same
// player for one team.
Task<std::shared_ptr<QWPlayerData>> DataManager::GetBatsManFromTeam(int teamId) const {
    return FindPlayerInElevenByRole(teamId, {Batsman, AllRounder});
}
Task<std::shared_ptr<QWPlayerData>> DataManager::GetBowlerFromTeam(int teamId) const {
    return FindPlayerInElevenByRole(teamId, {Bowler, AllRounder});
}
Task<std::shared_ptr<QWPlayerData>> DataManager::GetWicketKeeperFromTeam(int teamId) const {
    return FindPlayerInElevenByRole(teamId, {AllRounder, WicketKeeper});
}
// Takes the captain from the cards on the server, whereas `GetCaptainId` reads the current team
// list. It gives -1 if the cards could not be fetched or none is marked as captain.
Task<int> DataManager::GetCaptainIdFromPlayerCards(int teamId) const {
    const auto cards = co_await CGameSettings::GetPlayerCardsFromServer(teamId);
    if (cards)
        for (const PlayerCard& card : *cards)
            if (card.m_IsCaptain) co_return card.m_PlayerId;
    co_return -1;
}

// Gives null as long as the configuration that `Start` fetches has not arrived, so callers must
// test the result. The same holds for the two functions below.
const AutoplayProbabilityConfig* DataManager::GetAutoplayProbabilityConfig(int overs) const {
    return _autoplayConfigs ? _autoplayConfigs->GetAutoplayProbabilityConfig(overs) : nullptr;
}
const AutoplayProbabilityConfig_TestMatch* DataManager::GetAutoplayProbabilityConfig_TestMatch(int attribute) const {
    return _autoplayConfigs ? _autoplayConfigs->GetAutoplayProbabilityConfig_TestMatch(attribute) : nullptr;
}
const AutoplayCostConfig* DataManager::GetAutoplayCostConfig(int overs) const {
    return _autoplayConfigs ? _autoplayConfigs->GetAutoplayCostConfig(overs) : nullptr;
}

DESCRIBE(SeasonDataInfo, SeasonId, SeasonName, Picture, MatchData, PlayerData, TeamData, IAPKey, AdsKeyAndroid, AdsKeyIOS)
