// The menu's buttons for game modes. They open the mode's first screen or, if the mode has an unfinished match, the page that
// offers to resume it.
#include "data/CGameSettings_Cards.h"
#include "data/CGameSettings_Players.h"
#include "data/CGameSettings_Progress.h"
#include "flow/CGameFSM.h"
#include "flow/CGameFSMEnums.h"
#include "foundation/EUIPageId.h"
#include "foundation/GameModes.h"
#include "foundation/ModeEnums.h"
#include "foundation/ModeInfo.h"
#include "foundation/VQ_UIManager.h"
#include "menus/SquadPages.h"
#include "menus/UnfinishedMatches.h"
#include "menus/UpgradeOrRestPurchase.h"
#include "presentation/MenuSounds.h"
#include "services/CNetworkManager.h"

using enum CGameState_StateEvents;
using Page = VQ_UIPage_EUIPageId;

void CGameFSM::QuickMatchODIButonPressed() {
    SetCurrentMode(EGameMode::QuickMatch);
    if (!UnfinishedMatches::Offer()) ShowTeamSelectionPage();
}
void CGameFSM::ShowTeamSelectionPage() {
    MenuSounds::PlayClick();
    PushScreen(TEAMSELECTION_STATE);
}
void CGameFSM::TestMatchButonPressed() {
    SetCurrentMode(EGameMode::TestMatch);
    if (!UnfinishedMatches::Offer()) ShowTestMatchTeamSelectionPage();
}
void CGameFSM::ShowTestMatchTeamSelectionPage() {
    MenuSounds::PlayClick();
    PushScreen(TEST_MATCH_TEAM_SELECTION_STATE);
}
void CGameFSM::MatchoftheDayBtnClicked() {
    SetCurrentMode(EGameMode::MatchOfTheDay);
    if (!UnfinishedMatches::Offer()) ShowMatchofthedayTeamSelectionPage();
}
void CGameFSM::ShowMatchofthedayTeamSelectionPage() {
    MenuSounds::PlayClick();
    PushScreen(MATCH_OF_THE_DAY_TEAMSELECTION_STATE);
}
void CGameFSM::ShowLiveChallenge() {
    ChangeStateToMainMenu();
    VQ_UIManager::Instance()->ShowPage(Page::LIVE_CHALLENGE_PAGE);
}
void CGameFSM::SuperOverBtnClicked() { VQ_UIManager::Instance()->ShowPage(Page::SUPER_OVER_SELECTION_PAGE); }
void CGameFSM::OnAcademyButtonClicked() {
    SetCurrentMode(EGameMode::ZRTAcademy);
    TransitionTo(ZRT_ACADEMY_SEASON_SELECTION_STATE);
}
void CGameFSM::QuickMatchNetsButtonClicked() {
    MenuSounds::PlayClick();
    TransitionTo(PRACTICE_NETS_SETTINGS_PAGE_STATE);
}

void CGameFSM::ShowReplenishPopup(int playerId) {
    UpgradeOrRestPurchase order;
    order.Coins = CGameSettings::GetPlayerFTMoney(playerId);
    order.Rested = playerId;
    if (CGameSettings::GetUserCurrency() < order.Coins) return SquadPages::ShowNotEnoughCoins();
    order.PayAndApply([playerId](bool isPaid) {
        const auto network = CNetworkManager::Instance();
        if (!isPaid || !network) return;
        network->setReplenishCounter();
        network->cancelNotificationForID(playerId);
    });
}
