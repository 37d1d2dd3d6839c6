// Switches between plain panels, without the state machine: hides one and shows the next.
#pragma once

class Label;
class Slider;

class _GameManager : public Behaviour {
public:
    Ref<SceneObject> _LoadingScene, _StartPlayerSelection, _selectionMode, _playersSelection, _totalPlayersPanel,
        _playingElevenPanel, _mainMenuPanel, _quickmatch, _testmatch, _upgradeMenuBeforeMatch, _liveScenario, _store,
        _teamManagement, _notEnoghCoins, _mileStone, _swapping, _playerUpgrade, _fatigueOut, _teamUpgrade;

    void loadingSceneToSelectionMode() { Switch(_LoadingScene, _StartPlayerSelection); }
    void selectionToPlayersSelection() { Switch(_selectionMode, _playersSelection); }
    void totalPlayersToPlayingE() { Switch(_totalPlayersPanel, _playingElevenPanel); }
    void playingEToTotalPlayers() { Switch(_playingElevenPanel, _totalPlayersPanel); }
    void playingEToMainMenu() { Switch(_playingElevenPanel, _mainMenuPanel); }
    void mainMenuToTeamManagement() { Switch(_mainMenuPanel, _teamManagement); }
    void mainMenuToStore() { Switch(_mainMenuPanel, _store); }
    void mainMenuToQuickmatch() { Switch(_mainMenuPanel, _quickmatch); }
    void mainMenuToTestmatch() { Switch(_mainMenuPanel, _testmatch); }
    void mainMenuToLiveScenario() { Switch(_mainMenuPanel, _liveScenario); }
    void quickMatchToMainmenu() { Switch(_quickmatch, _mainMenuPanel); }
    void quickMatchToUpgradeSceneBeforeMatch() { Switch(_quickmatch, _upgradeMenuBeforeMatch); }
    void liveScenarioToMainMenu() { Switch(_liveScenario, _mainMenuPanel); }
    void storeToMainMenu() { Switch(_store, _mainMenuPanel); }

private:
    static void Switch(const Ref<SceneObject>& from, const Ref<SceneObject>& to) {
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
    void Start() override { Run(Wait()); }

private:
    Routine Wait();
};

class LoadingPanel : public Behaviour { // counts to 100 %, then shows the next panel
public:
    Ref<SceneObject> _canvas; // the object that has the `_GameManager`
    Ref<Slider> slider;
    Ref<Label> sliderText;
    int progress = 0;

protected:
    void Start() override { Run(loadMethod()); }

private:
    Routine loadMethod();
};
