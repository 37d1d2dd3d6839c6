// Switches between plain panels, without the state machine: hides one and shows the next.
#pragma once

class Label;
class Slider;

class _GameManager : public Behaviour {
public:
    Ref<SceneObject> _LoadingScene, _StartPlayerSelection, _selectionMode, _playersSelection, _totalPlayersPanel,
        _playingElevenPanel, _mainMenuPanel, _quickmatch, _testmatch, _upgradeMenuBeforeMatch, _liveScenario, _store,
        _teamManagement, _notEnoghCoins, _mileStone, _swapping, _playerUpgrade, _fatigueOut, _teamUpgrade;

    void loadingSceneToSelectionMode() { SwitchPanel(_LoadingScene, _StartPlayerSelection); }
    void selectionToPlayersSelection() { SwitchPanel(_selectionMode, _playersSelection); }
    void totalPlayersToPlayingE() { SwitchPanel(_totalPlayersPanel, _playingElevenPanel); }
    void playingEToTotalPlayers() { SwitchPanel(_playingElevenPanel, _totalPlayersPanel); }
    void playingEToMainMenu() { SwitchPanel(_playingElevenPanel, _mainMenuPanel); }
    void mainMenuToTeamManagement() { SwitchPanel(_mainMenuPanel, _teamManagement); }
    void mainMenuToStore() { SwitchPanel(_mainMenuPanel, _store); }
    void mainMenuToQuickmatch() { SwitchPanel(_mainMenuPanel, _quickmatch); }
    void mainMenuToTestmatch() { SwitchPanel(_mainMenuPanel, _testmatch); }
    void mainMenuToLiveScenario() { SwitchPanel(_mainMenuPanel, _liveScenario); }
    void quickMatchToMainmenu() { SwitchPanel(_quickmatch, _mainMenuPanel); }
    void quickMatchToUpgradeSceneBeforeMatch() { SwitchPanel(_quickmatch, _upgradeMenuBeforeMatch); }
    void liveScenarioToMainMenu() { SwitchPanel(_liveScenario, _mainMenuPanel); }
    void storeToMainMenu() { SwitchPanel(_store, _mainMenuPanel); }

private:
    static void SwitchPanel(const Ref<SceneObject>& from, const Ref<SceneObject>& to) {
        if (from) from->SetActive(false);
        if (to) to->SetActive(true);
    }
};

class ClosingPanel : public Behaviour { // a message with a button that closes it
public:
    void Close() { Object().SetActive(false); }
};

class UITimer : public Behaviour { // shows the loading panel after the splash panel has been visible for 5 seconds
public:
    Ref<SceneObject> splashPanel, loadingScreenpanel;
    void loadNextPanel();

protected:
    void Start() override { Run(LeaveSplashAfterDelay()); }

private:
    Routine LeaveSplashAfterDelay();
};

class LoadingPanel : public Behaviour { // counts to 100 %, then shows the next panel
public:
    Ref<SceneObject> _canvas; // the object with the component `_GameManager`, which switches the panels
    Ref<Slider> slider;
    Ref<Label> sliderText;
    int progress = 0;

protected:
    void Start() override { Run(loadMethod()); }

private:
    Routine loadMethod();
};
