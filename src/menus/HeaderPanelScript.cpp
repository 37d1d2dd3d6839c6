#include "menus/HeaderPanelScript.h"
#include "economy/ZRTCurrency.h"
#include "flow/CGameFSM.h"
#include "foundation/DebugUtils.h"
#include "foundation/UIManager.h"
#include "foundation/VQ_UIManager.h"
#include "menus/CSettingsPanel.h"
#include "platform/core/Describe.h"
#include "platform/input/Input.h"
#include "presentation/MenuSounds.h"
#include <charconv>

using enum CGameState_StateEvents;
using Page = VQ_UIPage_EUIPageId;

void HeaderPanelScript::OnEnable() {
    const auto enable = [](const Ref<Button>& button, CGameState_StateEvents screen) {
        if (button) button->IsUsable = CGameFSM::S_FSM && CGameFSM::S_FSM->GetStateByTransitionEvent(screen);
    };
    for (const auto& button : {m_StoreButton, m_CoinsButton, m_CashButton}) enable(button, STORE_PAGE);
    enable(m_NewsButton, NEWS_FEED);
    enable(m_CommentatorButton, COMMENTATOR_SELECTION_STATE);
    UpdateCurrency();
    Subscription = ZRTCurrency::CurrencyUpdated.Connect(Ref<Behaviour>(this), [this] { UpdateCurrency(); });
}
void HeaderPanelScript::OnDisable() { ZRTCurrency::CurrencyUpdated.Disconnect(Subscription); }

void HeaderPanelScript::Start() {
    static const std::map<CGameState_StateEvents, const char*> headings{
        {LIVE_SCENARIO_STATE, "MATCH SCENARIO"},
        {TEAMSELECTION_STATE, "TEAM SELECTION"},
        {SWAP_PLAYER_STATE, "PLAYER SELECTION"},
        {STORE_PAGE, "STORE"},
        {PLAYER_UPGRADE_STATE, "PLAYER PROFILE"},
        {TEAM_MANAGEMENT_STATE, "MANAGE TEAM"},
        {UPGRADE_BEFORE_MATCH, "QUICK MATCH"},
        {TEAM_UPGRADE_STATE, "TEAM UPGRADE"},
        {START_PLAYER_SELECTION_STATE, "SELECT PLAYERS"},
        {QPL_TOURNAMENT_STATE, "VORN MEN'S CRICKET WORLD CUP"},
        {VADUDO_DOV_ROUND_ROBIN_STATE, "VORN MEN'S VADUDO DOV"},
        {TOURNAMENT_MODE_SELECTION_STATE, "TOURNAMENT MODE"},
        {TOURNAMENT_LEAGUE_STATE, "SELECT LEAGUE"},
        {GROUP_TOURNAMENT_STATE, "VORN MEN'S T20 WORLD CUP"},
        {CHAMPIONS_TROPHY_2013_TOURNAMENT_STATE, "VORN CHAMPION'S TROPHY 2013"},
        {CHAMPIONS_TROPHY_2022_TOURNAMENT_STATE, "VORN MEN'S WORLD CUP 2022"},
        {NEW_TEAM_SELECTION_STATE, "TEAM SELECTION"},
        {COMMENTATOR_SELECTION_STATE, "COMMENTARY"}};
    if (!CGameFSM::S_FSM || !CGameFSM::S_FSM->CurrentState) return;
    if (const auto heading = headings.find(CGameFSM::S_FSM->CurrentState->m_stateEvent); heading != headings.end())
        UpdateHeading(heading->second);
}
void HeaderPanelScript::Update() {
    if (WasKeyPressed("escape")) OnClickBack();
}
void HeaderPanelScript::UpdateHeading(const std::string& heading) {
    if (m_TextHeading) m_TextHeading->Text = heading;
}

void HeaderPanelScript::UpdateCurrency() {
    if (!ZRTCurrency::Instance() || (UIManager::Instance() && UIManager::Instance()->isWaitForCoinAndCashUpdate)) return;
    CoinValueUpdate(ZRTCurrency::Instance()->GetUpdatedCurrency(ZRTCurrency::GC));
    UpdateCashValueDisplay(ZRTCurrency::Instance()->GetUpdatedCurrency(ZRTCurrency::PC));
}
void HeaderPanelScript::CoinValueUpdate(int64_t coins) {
    ShowBalance(currencyText, coins, UIManager::Instance() ? UIManager::Instance()->GcParticle : Ref<SceneObject>());
}
void HeaderPanelScript::UpdateCashValueDisplay(int cash) {
    ShowBalance(m_CashCurrencyText, cash, UIManager::Instance() ? UIManager::Instance()->PcParticle : Ref<SceneObject>());
}
void HeaderPanelScript::ShowBalance(const Ref<Label>& counter, int64_t balance, const Ref<SceneObject>& flight) {
    if (!counter) return;
    if (flight && flight->IsActiveInScene())
        Run(CountUp(counter, balance, 1));
    else
        counter->Text = std::to_string(balance);
}
int HeaderPanelScript::getAmoundInc(int64_t start, int64_t end, float duration) {
    return static_cast<int>(static_cast<double>(end - start) / duration * 0.05);
}
Routine HeaderPanelScript::CountUp(Ref<Label> counter, int64_t target, float duration) {
    int64_t shown = 0;
    const std::string& text = counter->Text;
    if (std::from_chars(text.data(), text.data() + text.size(), shown).ec != std::errc()) co_return;
    const int step = getAmoundInc(shown, target, duration);
    while (shown < target && step > 0) {
        co_await Seconds(0.05f);
        shown += step;
        counter->Text = std::to_string(std::min(shown, target));
    }
    counter->Text = std::to_string(target);
}

void HeaderPanelScript::OnClickStore() {
    MenuSounds::Button();
    CGameFSM::S_FSM->ChangeToStore();
}
void HeaderPanelScript::OnClickNewsFeed() {
    MenuSounds::Button();
    CGameFSM::S_FSM->ChangeToNewsFeedPage();
}
void HeaderPanelScript::OnClickSettings() {
    MenuSounds::Button();
    CGameFSM::S_FSM->ChangeToMenuSettingsPage();
}
void HeaderPanelScript::OnClickCommentatorSelection() {
    MenuSounds::Button();
    CGameFSM::S_FSM->ChangeToCommentatorSelectionPage();
}
void HeaderPanelScript::ShowCurrencySpecificStorePanel(const std::string&) { CGameFSM::S_FSM->ChangeToStore(); }

bool HeaderPanelScript::HideQuitPopup() {
    const auto popup = VQ_UIManager::Instance()->GetPagebyID(Page::QUIT_GAME_POPUP);
    if (!popup || !popup->Active) return false;
    VQ_UIManager::Instance()->HidePage(Page::QUIT_GAME_POPUP);
    return true;
}
bool HeaderPanelScript::CheckIfSettingsPanelOpenedFromMatch() {
    const auto settings = VQ_UIManager::Instance()->GetPage<CSettingsPanel>(Page::SETTINGS_PAGE);
    if (!settings || !settings->Active || !settings->m_IsMatchRunningInBackground) return false;
    VQ_UIManager::Instance()->HidePage(Page::SETTINGS_PAGE);
    return true;
}

void HeaderPanelScript::OnClickBack() {
    MenuSounds::Button();
    if (HideQuitPopup()) return;
    CGameFSM& game = *CGameFSM::S_FSM;
    if (!game.CurrentState) return;
    switch (game.CurrentState->m_stateEvent) {
    case MAINMENU_STATE: return VQ_UIManager::Instance()->ShowPage(Page::QUIT_GAME_POPUP);
    case LIVE_SCENARIO_STATE:
    case TOURNAMENT_MODE_SELECTION_STATE:
    case ZRT_ACADEMY_SEASON_SELECTION_STATE:
    case ZRT_VAULT_SEASON_SELECTION_STATE:
    case FLASHBACK_SUPER_OVER_STATE:
    case CUSTOM_SUPER_OVER_STATE:
    case USER_PROFILE_STATE:
    case MULTIPLAYER_MODE_SELECTION_STATE:
    case WORLD_CUP_2023:
    case MATCH_OF_THE_DAY_TEAMSELECTION_STATE: return game.ChangeStateToMainMenu();
    case TEAMSELECTION_STATE: return game.onQuickMatchBackClick();
    case TEST_MATCH_TEAM_SELECTION_STATE: return game.onTestMatchBackClick();
    case SWAP_PLAYER_STATE: return game.OnSwapBackClick();
    case STORE_PAGE: return game.OnStoreBackClick();
    case PLAYER_UPGRADE_STATE: return game.onPlayerUpgradeBackClick();
    case TEAM_MANAGEMENT_STATE: return game.OnTeamManagementBackClick();
    case UPGRADE_BEFORE_MATCH: return game.OnUpgradeBeoreMatchBackClick();
    case TEAM_UPGRADE_STATE: return game.OnTeamUpgradeBackClick();
    case QPL_TOURNAMENT_STATE:
    case VADUDO_DOV_ROUND_ROBIN_STATE:
    case GROUP_TOURNAMENT_STATE:
    case CHAMPIONS_TROPHY_2013_TOURNAMENT_STATE:
    case CHAMPIONS_TROPHY_2022_TOURNAMENT_STATE:
    case VORN_PREMIER_LEAGUE_TOURNAMENT_STATE:
    case TOURNAMENT_LEAGUE_STATE:
    case NEW_TEAM_SELECTION_STATE: return game.ChangeStateToTournamentSelection();
    case ZRT_ACADEMY_SELECTION_STATE: return game.ChangeStateToAcademySeasonSelection();
    case ZRT_VAULT_CHALLENGE_SELECTION_STATE: return game.ChangeStateToZRTVaultSeasonSelection();
    case MY_TEAM_STATE: return game.OnMyTeamBackClick();
    case STADIUM_SELECTION_STATE: return game.OnStadiumSelectionBackClick();
    case COMMENTATOR_SELECTION_STATE: return game.OnCommentatorSelectionBackClick();
    case NEWS_FEED: return game.onNewsFeedBackClick();
    case SETTINGS_STATE:
        if (!CheckIfSettingsPanelOpenedFromMatch()) return game.onMenuSettingsBackClick();
        MenuSounds::StopMusic();
        return VQ_UIManager::Instance()->ShowPage(Page::PAUSE_PAGE);
    case FLASHBACK_TEAMSELECTION_STATE: return game.ChangeStateToSuperOverScoreCard();
    case MULTI_PLAYER_TEAM_SELECTION_STATE: return game.ChangeStateToMultiplayerModeSelection();
    default: return;
    }
}

void HeaderPanelScript::OnClickHome() {
    static const std::set<CGameState_StateEvents> screens{LIVE_SCENARIO_STATE,
                                                          TEST_MATCH_TEAM_SELECTION_STATE,
                                                          TEAMSELECTION_STATE,
                                                          SWAP_PLAYER_STATE,
                                                          STORE_PAGE,
                                                          PLAYER_UPGRADE_STATE,
                                                          TEAM_MANAGEMENT_STATE,
                                                          UPGRADE_BEFORE_MATCH,
                                                          TEAM_UPGRADE_STATE,
                                                          QPL_TOURNAMENT_STATE,
                                                          VADUDO_DOV_ROUND_ROBIN_STATE,
                                                          GROUP_TOURNAMENT_STATE,
                                                          CHAMPIONS_TROPHY_2013_TOURNAMENT_STATE,
                                                          CHAMPIONS_TROPHY_2022_TOURNAMENT_STATE,
                                                          TOURNAMENT_MODE_SELECTION_STATE,
                                                          TOURNAMENT_LEAGUE_STATE,
                                                          NEW_TEAM_SELECTION_STATE,
                                                          MY_TEAM_STATE,
                                                          STADIUM_SELECTION_STATE,
                                                          MATCH_OF_THE_DAY_TEAMSELECTION_STATE,
                                                          COMMENTATOR_SELECTION_STATE,
                                                          ZRT_ACADEMY_SELECTION_STATE,
                                                          ZRT_VAULT_CHALLENGE_SELECTION_STATE,
                                                          MULTI_PLAYER_TEAM_SELECTION_STATE,
                                                          NEWS_FEED};
    MenuSounds::Button();
    if (HideQuitPopup()) return;
    CGameFSM& game = *CGameFSM::S_FSM;
    if (!game.CurrentState) return;
    const auto here = game.CurrentState->m_stateEvent;
    const auto teams = VQ_UIManager::Instance()->GetPagebyID(Page::MP_TEAM_SELECTION_PANEL);
    if (here == SETTINGS_STATE && CheckIfSettingsPanelOpenedFromMatch()) {
        if (const auto quit = VQ_UIManager::Instance()->GetPagebyID(Page::QUIT_GAME_POPUP)) Types::Call(*quit, "QuitMatch");
    } else if (here == SETTINGS_STATE || screens.contains(here) || (teams && teams->Active))
        game.ChangeStateToMainMenu();
}

DESCRIBE(HeaderPanelScript, currencyText, m_TextHeading, m_CashCurrencyText, m_StoreButton, m_NewsButton, m_CommentatorButton,
         m_CoinsButton, m_CashButton)
DESCRIBE_ACTIONS(HeaderPanelScript, OnClickStore, OnClickNewsFeed, OnClickSettings, OnClickCommentatorSelection, ShowCoinPacks,
                 ShowCashPacks, OnClickBack, OnClickHome)
