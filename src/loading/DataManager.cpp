// Loads what the game needs at its start: the sound manager, commentary, and the catalogue's documents.
#include "data/DataManager.h"
#include "data/CGameSettings_Innings.h"
#include "data/CGameSettings_Preferences.h"
#include "data/PlayerAttributeDifficultyConfig.h"
#include "data/TeamBasedColorCodeData.h"
#include "flow/CLoadingBarPage.h"
#include "flow/GameProgram.h"
#include "foundation/CGenericDB.h"
#include "foundation/DebugUtils.h"
#include "foundation/EUIPageId.h"
#include "foundation/VQ_UIManager.h"
#include "liveops/LiveChallengeManager.h"
#include "modes/MatchOfTheDayManager.h"
#include "platform/assets/Assets.h"
#include "platform/core/Describe.h"
#include "platform/rendering/Rendering.h"
#include "presentation/CommentaryManager.h"
#include "presentation/CommentaryManagerEnums.h"
#include "scoring/AutoplayConfigs.h"
#include "services/CRemoteConfigItems.h"
#include "tournaments/CTournamentTeamData.h"

using enum VQ_UIPage_EUIPageId;

namespace {
// Fetches an asset in the background and stores it through a pointer to member, so that one
// function serves fields of different types. A key without an asset leaves its field as it is. The
// task may finish after the manager is gone, so the callback holds a `Ref` and tests it before
// writing.
template <class T>
void FetchIntoMember(const char* key, std::shared_ptr<const T> DataManager::* place, Ref<DataManager> manager) {
    if (HasAssetWithKey(key))
        Fetch<T>(key).Then([=](const Task<std::shared_ptr<T>>& task) {
            if (manager) (*manager).*place = task.Result();
        });
}
} // namespace

void DataManager::Start() {
    m_TournamentTeamData = Load<CTournamentTeamData>("CQWData/TournamentTeams");
    FetchIntoMember("TeamBasedColorCodeData", &DataManager::_teamBasedColorCodeData, Ref<DataManager>(this));
    FetchIntoMember("AutoplayConfigs", &DataManager::_autoplayConfigs, Ref<DataManager>(this));
}

void DataManager::LoadSoundManager() { Run(LoadSoundManagerRoutine()); }

// Fills the bar in two stretches, 0 to 0.5 and 0.5 to 0.9, while the sound manager and, if needed,
// a commentary pack are fetched. The fetch of the sound manager starts before the first stretch
// and is awaited only after the second, so the waiting times overlap. The last tenth of the bar is
// left to `LoadStartUpData`.
Routine DataManager::LoadSoundManagerRoutine() {
    const auto sound = Fetch<SceneObject>("SoundManager");
    if (!m_LoadingPage && VQ_UIManager::Instance())
        m_LoadingPage = VQ_UIManager::Instance()->GetPage<CLoadingBarPage>(Loading_PAGE);
    OnAddressableDownloading("Downloading Resources");
    co_await AnimateLoadingBar(m_LoadingPage, 0, 0.5f, m_StartHoldTimeForLoading);

    using Commentator = CommentaryManager::Commentator;
    const auto commentator = CGameSettings::GetSelectedCommentator();
    // This one pair of commentator and language gets no separate pack: `commentary` stays null,
    // and the bar simply runs on to 0.9.
    const bool isSpokenHere = commentator == Commentator::Varek_Moltz && CGameSettings::GetSelectedCommentryLanguage() ==
                                                                             CommentaryManager::LanguageType::Varek_Moltz_English;
    std::shared_ptr<SceneObject> commentary;
    if (isSpokenHere)
        co_await AnimateLoadingBar(m_LoadingPage, 0.5f, 0.9f, m_StartHoldTimeForLoading);
    else {
        // The key is used twice: to fetch the pack and, at the end, as its index in
        // `m_CommentaryPackObjects`.
        commentaryKey =
            commentator == Commentator::Varek_Moltz ? "Commentary_Varek_Moltz_Hindi" : "EZRO_English_Default_Eng_Hindi";
        commentary = co_await Fetch<SceneObject>(commentaryKey);
        co_await AnimateLoadingBar(m_LoadingPage, 0.5f, 0.9f, 0.25f);
    }
    const auto manager = co_await sound;
    if (!manager) { // the game goes on without sound
        OnAddressableLoadedFail("Resource Failed To Load/Download");
        OnAddressableDownloading("Resource Failed To Load/Download");
        // Without a sound manager nobody else would make this call, and the start of the game
        // would stop here.
        OnSoundManagerLoaded();
        co_return;
    }
    const auto sounds = Instantiate(*manager); // the new sound manager calls `OnSoundManagerLoaded` when it starts
    // A pack that could not be fetched is null and gets no entry.
    if (const auto spoken = sounds->Get<CommentaryManager>(); spoken && commentary)
        spoken->m_CommentaryPackObjects[commentaryKey] = Instantiate(*commentary);
}

void DataManager::OnSoundManagerLoaded() {
    // Until the tutorial has been played, its own teams and players become the current lists. This
    // happens before the program is told that the player data is there.
    if (!CGameSettings::m_userPlayedTutorial) {
        LoadTutorialTeamsData();
        LoadTutorialPlayerData();
    }
    // For a returning user, this callback loads the databases and master tables. The lists of teams and players are loaded later,
    // when the user enters a game mode.
    if (const auto program = GameProgram::Instance()) program->OnPlayerDataLoadedCallBack();
    LoadStartUpData();
}

// Fetches the start-up documents through the bar of the loading page, each request handing its
// content to its own callback. It must be able to run more than once, because RETRY in the failure
// message calls it again and requests the whole set anew.
void DataManager::LoadStartUpData() {
    std::vector<AssetRequest> keys{
        MakeAssetRequest<TournamentData>("CQW_TournamentUnlockData",
                                         [this](const TournamentData& data) { tournamentData = data; }),
        MakeAssetRequest<std::string>("CQW_PlayerAndTeamDataInfo",
                                      [this](const std::string& text) { playerAndTeamDataInfo = text; }),
        MakeAssetRequest<std::string>("RemoteItemsData",
                                      [](const std::string& text) { CRemoteConfigItems::InitializeRemoteItems(text); })};
    constexpr const char* outcomes = LiveChallengeManager::m_SecondInningsOutcomeDataKey;
    if (const auto challenges = FindFirstInScenes<LiveChallengeManager>(); challenges && HasAssetWithKey(outcomes))
        keys.push_back(MakeAssetRequest<std::string>(outcomes, [challenges](const std::string& text) {
            if (challenges) challenges->m_SecondInningsOutcomeData = text;
        }));
    // Goes on where the sound routine left the bar. From 0.9 with three documents, each one moves
    // it by (1 - 0.9) / 3, about 0.033.
    LoadSelectedAddressables(std::move(keys), Loading_PAGE, std::max(0.9f, m_SoundmanagerProgressVal), 1,
                             "Resources failed to download", false, [this](bool isWhole) {
                                 // Even if each request succeeded, an empty
                                 // `playerAndTeamDataInfo` counts as a failure, because
                                 // `GetDataInfoForGameMode` finds no lists without it.
                                 if (isWhole && !playerAndTeamDataInfo.empty()) return;
                                 CGenericDB::ShowMessage(
                                     "DOWNLOAD FAILED", "Resources failed to download", [this] { LoadStartUpData(); }, "RETRY");
                             });
}

// A missing file or a text that is no list leaves the current teams unchanged; the function for
// the players below works the same way.
void DataManager::LoadTutorialTeamsData() {
    const auto text = Load<std::string>(_tutorialTeamDataFileName);
    if (auto teams = text ? ReadTeamList(*text) : std::nullopt) SetCurrentList(std::move(*teams));
}
void DataManager::LoadTutorialPlayerData() {
    const auto text = Load<std::string>(_tutorialPlayersDataFileName);
    if (auto players = text ? ReadPlayerList(*text) : std::nullopt) SetCurrentList(std::move(*players));
}
// An invalid text ends here: the old list stays, and the program is not told that data has
// arrived.
void DataManager::OnPlayersDataLoaded(const std::string& text) {
    auto players = ReadPlayerList(text);
    if (!players) return;
    SetCurrentList(std::move(*players));
    if (const auto program = GameProgram::Instance()) program->OnPlayerDataLoadedCallBack();
}
void DataManager::OnMatchOfTheDayLoaded(const std::string& text) {
    if (const auto matches = FindFirstInScenes<MatchOfTheDayManager>()) matches->Initialize(text);
}
// The callback runs only after a successful fetch. If the asset is missing, the fetch fails or the
// manager is gone, it is not called at all, so a caller must not wait for it.
void DataManager::LoadGameUpdatedVersionDataAddr(std::function<void(const AppConfigData&)> callback) {
    if (!HasAssetWithKey("app_config")) return;
    Fetch<AppConfigData>("app_config")
        .Then([self = Ref<DataManager>(this), callback](const Task<std::shared_ptr<AppConfigData>>& task) {
            if (!self || !task.Result()) return;
            self->appMinVersionString = *task.Result();
            if (callback) callback(self->appMinVersionString);
        });
}

DESCRIBE(DataManager, missingPhoto, _tutorialPlayersDataFileName, _tutorialTeamDataFileName, m_StartHoldTimeForLoading)
DESCRIBE_ENUM(TournamentEntryType, NONE, COINS, IAP, PREMIUM_CURRENCY, IN_GAME_CURRENCY, IN_GAME_CURRENCY_OR_WATCH_ADS)
DESCRIBE(TournamentUnlockData, tournamentTitle, tournamentID, isComingSoon, unlockeAtXP, lockText, comingSoonText, entryCost,
         entryCostCurrencyType, androidPurchaseID, iOSPurchaseID, m_TournamentTeamID, m_TournamentMode, m_LockOnReset)
DESCRIBE(TournamentData, tournamentUnlockData)
DESCRIBE(AppConfigData, app_min_version, force_update_text)
