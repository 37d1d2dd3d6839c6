// Starts the game and goes straight into a match of a match list, to try out this match:
// ./play --scene tests/scenes/ScriptedSet, tests/scenes/ScriptedChase, tests/scenes/ScriptedDefend
// To try another list or match, change `m_MatchList` (below assets/resources) and `Match` in the scene.
#include "data/CGameSettings_Innings.h"
#include "data/CGameSettings_Match.h"
#include "data/PlayerAttributeDifficultyConfig.h"
#include "flow/CGameFSM.h"
#include "flow/CGameFSMEnums.h"
#include "flow/MatchSetUp.h"
#include "foundation/DebugUtils.h"
#include "foundation/ModeInfo.h"
#include "modes/LiveOpsChallengeManager.h"
#include "platform/application/Application.h"
#include "platform/assets/Assets.h"
#include "platform/core/Describe.h"
#include "platform/core/Scenes.h"

// A series of matches that needs nothing but a match list. Its scene opens before the game's own, so `SetCurrentMode` finds it
// first.
class TrialSeries : public LiveOpsChallengeManager {
public:
    std::string m_MatchList = "ScriptedMatches/Trial";
    bool StartMatch(const std::string& match) {
        SetCurrentMode(m_GameMode);
        const auto list = Load<std::string>(m_MatchList);
        if (!list || !MatchSetUp::LoadTeams(m_GameMode)) return false;
        InitializeMatchData(*list, m_MatchList);
        SetUpSelectedMatch(match);
        return CGameSettings::ResumeMatch;
    }
};
class ScriptedMatchScene : public Behaviour {
public:
    std::string Match;

protected:
    void Start() override {
        Object().KeepAcrossScenes();
        Run(StartMatch());
    }

private:
    Routine StartMatch() {
        Scenes::Load("SplashScene");
        co_await Until([] { return CGameFSM::S_FSM && CGameFSM::S_FSM->IsCurrentState(CGameState_StateEvents::MAINMENU_STATE); });
        co_await Seconds(1);
        Log::IsEnabled = true;
        CGameSettings::m_userPlayedTutorial = true;
        if (!Object().Get<TrialSeries>()->StartMatch(Match)) DebugUtils::Error("This match does not begin: " + Match);
    }
};
DESCRIBE(TrialSeries, m_MatchList)
DESCRIBE(ScriptedMatchScene, Match)
