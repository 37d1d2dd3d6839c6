#include "flow/PanelSwitch.h"
#include "platform/core/Describe.h"
#include "platform/interface/Interface.h"

void UITimer::loadNextPanel() {
    splashPanel->SetActive(false);
    loadingScreenpanel->SetActive(true);
}
Routine UITimer::LeaveSplashAfterDelay() {
    co_await Seconds(5);
    loadNextPanel();
}
Routine LoadingPanel::loadMethod() {
    if (progress > 100) co_return;
    for (; progress < 100; ++progress) {
        slider->Set(static_cast<float>(progress));
        sliderText->Text = std::to_string(progress) + " %";
        co_await Seconds(0.05f);
    }
    _canvas->Get<_GameManager>()->loadingSceneToSelectionMode();
}

DESCRIBE(_GameManager, _LoadingScene, _StartPlayerSelection, _selectionMode, _playersSelection, _totalPlayersPanel,
         _playingElevenPanel, _mainMenuPanel, _quickmatch, _testmatch, _upgradeMenuBeforeMatch, _liveScenario, _store,
         _teamManagement, _notEnoghCoins, _mileStone, _swapping, _playerUpgrade, _fatigueOut, _teamUpgrade)
DESCRIBE_ACTIONS(_GameManager, loadingSceneToSelectionMode, selectionToPlayersSelection, totalPlayersToPlayingE,
                 playingEToTotalPlayers, playingEToMainMenu, mainMenuToTeamManagement, mainMenuToStore, mainMenuToQuickmatch,
                 mainMenuToTestmatch, mainMenuToLiveScenario, quickMatchToMainmenu, quickMatchToUpgradeSceneBeforeMatch,
                 liveScenarioToMainMenu, storeToMainMenu)
DESCRIBE(ClosingPanel)
DESCRIBE_ACTIONS(ClosingPanel, Close)
DESCRIBE(UITimer, splashPanel, loadingScreenpanel)
DESCRIBE(LoadingPanel, _canvas, slider, sliderText, progress)
