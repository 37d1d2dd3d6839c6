/*
 * Takes the selected career step from its start to its result. The match type of the step's node
 * leads to a drill in the nets, a complete match or a scripted one. For a drill, the settings are
 * copied into members first, then the nets are entered, then the drill object is created;
 * `RemoveDrill` puts the defaults back. Drills report through `OnTrainingEnd`, complete matches
 * through a callback on the score manager. Leaving has two stages, `LeaveMatchAfterResult` and,
 * after the unload, `ContinueAfterMatch`, with the wish to retry kept in a member between them.
 */
#include "modes/CCareerModeManager.h"
#include "batting/CBatsmanModuleHandler.h"
#include "bowling/BowlingEnums.h"
#include "bowling/CBowlingModuleHandler.h"
#include "data/BallEnums.h"
#include "data/BattingEnums.h"
#include "data/CGameSettings_Delivery.h"
#include "data/CGameSettings_Features.h"
#include "data/CGameSettings_Files.h"
#include "data/CGameSettings_Innings.h"
#include "data/CGameSettings_Match.h"
#include "data/CGameSettings_Progress.h"
#include "data/CGameSettings_Screens.h"
#include "data/CGameSettings_Sides.h"
#include "data/CQBTeamEnums.h"
#include "data/DataManager.h"
#include "data/QWTeamData.h"
#include "data/SerializedSave.h"
#include "flow/CGameFSM.h"
#include "flow/CSceneLoadingHandler.h"
#include "flow/MatchSetUp.h"
#include "foundation/CUtilities_Text.h"
#include "foundation/DebugUtils.h"
#include "foundation/EUIPageId.h"
#include "foundation/GameModes.h"
#include "foundation/ModeEnums.h"
#include "foundation/ModeInfo.h"
#include "foundation/VQ_UIManager.h"
#include "match/BookedBall.h"
#include "match/CGameModuleHandler.h"
#include "match/CInGameStateEnums.h"
#include "menus/TeamSelectionPage.h"
#include "menus/UnfinishedMatches.h"
#include "modes/BasicBowlingTrainingManager.h"
#include "modes/BattingDrills.h"
#include "modes/CCareerModeCompleteMatch.h"
#include "modes/CCareerModeMatchObjective.h"
#include "modes/CareerSeries.h"
#include "modes/ChallengeInstructionPage.h"
#include "officials/CCameraSetting.h"
#include "officials/CFadeEffect.h"
#include "officials/OfficialsEnums.h"
#include "platform/assets/Assets.h"
#include "platform/core/Describe.h"
#include "platform/core/Random.h"
#include "platform/core/Time.h"
#include "platform/rendering/Rendering.h"
#include "presentation/CGameSoundManager.h"
#include "scoring/CMatchData.h"
#include "scoring/CMatchDataVO.h"
#include "scoring/CMatchScoreManager.h"
#include "services/AnalyticsController.h"
#include "tournaments/TournamentEnums.h"

namespace S = CGameSettings;
using Mode = CGameFSM_EGameMode;
using Page = VQ_UIPage_EUIPageId;
using MatchStatus = CWorldTourTeam_EMatchStatus;

namespace {
// Dereferences the singleton without a test, so the state machine must exist before any of the
// code below runs.
CGameFSM& Game() { return *CGameFSM::S_FSM; }
void TurnOnMainCamera() { // needed because leaving a match turns the camera off
    if (const auto camera = Game().MainCamera()) camera->SetEnabled(true);
}
bool LoadTeams() {
    // A failed load returns before the next line, so `m_NetsTeamID` keeps its earlier value.
    if (!MatchSetUp::LoadTeams(Mode::QuickMatch)) return false;
    Game().m_NetsTeamID = S::QuickMatchTeamID(); // the user practises and plays the career with the same team
    return true;
}
// If the user's own team is the only one of this strength, the opponents are taken from the next stronger teams.
CQBTeam_ETeamDifficulty RaiseToAvailableStrength(CQBTeam_ETeamDifficulty strength) {
    // Captures `strength` by reference, so each pass of the loop below tests the raised value.
    const auto isThere = [&] {
        return std::ranges::any_of(DataManager::Instance()->teamsData, [&](const auto& team) {
            return team->ID != Game().m_NetsTeamID && team->Difficulty == strength;
        });
    };
    // If only the user's team has strength s and another team has s + 1, the loop runs once and
    // returns s + 1. `WorldClass` ends the search even if no opponent has it;
    // `GetOpponentTeamByDifficulty` then falls back to another team.
    while (strength != CQBTeam_ETeamDifficulty::WorldClass && !isThere())
        strength = static_cast<CQBTeam_ETeamDifficulty>(static_cast<int>(strength) + 1);
    return strength;
}
} // namespace

void CCareerModeManager::Awake() {
    // A second manager removes its own object and leaves `Instance` pointing at the first.
    if (Instance && Instance != this) return Destroy(Ref<SceneObject>(&Object()));
    Instance = this;
}
void CCareerModeManager::Start() {
    a_PlayMatch = [this] {
        // An unfinished match of the selected step takes precedence; the step starts from the
        // beginning only if none was offered.
        if (!OfferUnfinishedMatch()) SetupGameFromNode();
    };
    // the default tier of the batsman, because batting drills do not set it
    TrainingModeBatsmanTier = CQBModelPlayer_EPlayerTier::Gold;
    if (!m_ChaptersConfig) m_ChaptersConfig = Load<ChaptersConfig>("CareerMode/Chapters");
}
void CCareerModeManager::OnDestroy() {
    a_PlayMatch = nullptr;
    // The duplicate destroyed in `Awake` also gets here, and it must not clear the pointer to the
    // manager still in use.
    if (Instance == this) Instance = {};
}

// --- Starting a step of the career

const Node* CCareerModeManager::PrepareSelectedStep() {
    // `SetupGameFromNode` and `GoOn` share this preparation. If it returns null, no match may be
    // started, although the flags, indexes and tiers have already been changed.
    TurnOnMainCamera();
    // `HasSkillMatchBowlerSequence` tests this pointer, so leaving the old one would apply the
    // bowling order of an earlier match to this step.
    m_SkillMatchAiBowlerSequence = nullptr;
    // `IsFreePractice` must be cleared too, or `ContinueAfterMatch` would lead from a career step
    // to the settings page of the nets.
    IsSuccess = HasUnlockedNextStep = isFieldingEnabled = EnableFieldingPresetGround = IsFreePractice = IsRetryRequested = false;
    m_CurrentChapterIndex = m_SelectedMatch.m_Chapter;
    m_CurrentMatchIndex = m_SelectedMatch.m_Match;
    SetActiveStep(m_CurrentChapterIndex, m_CurrentMatchIndex);
    m_WinningTeamForCutscene = CutSceneState::None;
    const Node& node = GetNode(m_SelectedMatch);
    S::m_SelectedStadiumScene = S::EGameScenes::GameScene_07_V1;
    // Each attempt, including a retry, gets a new id, which ties its start event to its success or
    // fail event.
    S::Academy_Match_Id = "ac_" + S::RandomString(10);
    // Team levels above 5 share the highest tier used here: level 3 gives tier 3, level 8 gives
    // tier 5.
    BattingTier = BowlingTier = static_cast<CQBModelPlayer_EPlayerTier>(std::min(static_cast<int>(node.m_TeamLevel), 5));
    if (LoadTeams()) return &node;
    DebugUtils::Error("The sides of the career cannot be read");
    return nullptr;
}
void CCareerModeManager::SetupGameFromNode() {
    const Node* step = PrepareSelectedStep();
    if (!step) return;
    const Node& node = *step;
    switch (node.m_MatchType) {
    case NodeType::BattingTraining: SetupBattingTraining(node); break;
    case NodeType::BowlingTraining: SetupBowlingTraining(node); break;
    case NodeType::CompleteMatch: SetupCompleteMatch(node); break;
    case NodeType::SkillMatch: SetupSkillMatch(node); break;
    // Returns instead of breaking, so a step without a type causes no fade and logs no start
    // event.
    case NodeType::None: return;
    }
    if (CFadeEffect::Instance) CFadeEffect::Instance->GameModeChange();
    LogAnalyticsEvent("c_academy_challenge_start");
}
std::string CCareerModeManager::MatchSaveFileName() const {
    const NodeType type = GetNodeType(m_SelectedMatch);
    if (type != NodeType::CompleteMatch && type != NodeType::SkillMatch) return "";
    // Complete matches also use the base name of the skill match mode. `SelectStepOfSave` reads
    // the two numbers back, so the order and the underscores must stay the same in both places.
    return S::GetMatchFileNameFromGameMode(Mode::SkillMatch) + "_" + std::to_string(m_SelectedMatch.m_Chapter) + "_" +
           std::to_string(m_SelectedMatch.m_Match);
}
namespace {
// False if the save is damaged, or if this career step now has a different match from the saved one.
bool IsMatchOfStep(const CMatchData& saved, const Node& node) {
    // The mode alone identifies a complete match, while a scripted one must also have the id that
    // the node names now.
    if (node.m_MatchType == NodeType::CompleteMatch) return saved.CurrentGameMod == Mode::CareerModeCompleteMatch;
    return saved.CurrentGameMod == Mode::SkillMatch && saved.m_CurrentLiveOpsMatchID == node.m_SkillMatchId;
}
} // namespace
bool CCareerModeManager::OfferUnfinishedMatch() {
    const std::string file = MatchSaveFileName();
    const auto saved = LoadUnfinishedMatch(file);
    if (!saved) return false;
    // Reads the node straight from the config, because `GetNode` would also make the step the
    // current one.
    if (!IsMatchOfStep(*saved, m_ChaptersConfig->GetNodeFromChapter(m_SelectedMatch))) {
        // Once the unusable save is gone, returning false lets `a_PlayMatch` start the step from
        // the beginning.
        SerializedSave::DeleteFile(file);
        return false;
    }
    SetCurrentMode(saved->CurrentGameMod);
    return UnfinishedMatches::Offer();
}
bool CCareerModeManager::SelectStepOfSave(const std::string& file) {
    // Finds the last two underscores: in "x_2_5", `second` is 3 and `first` is 1. The test for 0
    // is needed because `second - 1` would wrap round to `npos` and search the whole name again.
    const size_t second = file.rfind('_'), first = second == file.npos || second == 0 ? file.npos : file.rfind('_', second - 1);
    if (first == file.npos) return false;
    // `atoi` stops at the first character that is not a digit, so the text "2_5" after the first
    // underscore gives chapter 2.
    MatchInformation step{std::atoi(file.c_str() + first + 1), std::atoi(file.c_str() + second + 1), "", ""};
    // The chapter must be checked before its steps are counted, and both before the node is
    // fetched, since the numbers come from a file name.
    if (!m_ChaptersConfig || step.m_Chapter < 0 || step.m_Chapter >= m_ChaptersConfig->GetChapterCount() || step.m_Match < 0 ||
        step.m_Match >= m_ChaptersConfig->GetNodeCountInChapter(step.m_Chapter))
        return false;
    const Node& node = m_ChaptersConfig->GetNodeFromChapter(step);
    step.m_Title = node.m_Title;
    step.m_Objective = node.m_ObjectiveDescription;
    // Assigned only after the checks, so a file name that is refused leaves the user's selection
    // as it was.
    m_SelectedMatch = step;
    return true;
}
GoOnObstacle CCareerModeManager::GoOn(const UnfinishedMatch& match) {
    const auto career = Instance;
    // `SavedMatch` is dereferenced before anything is checked, so the caller must pass a match
    // whose data has been loaded.
    const auto& saved = *match.SavedMatch;
    // `EventOver` stands for a missing manager, a name that leads to no step, and a step whose
    // match has changed. `NotLoaded` below means that the teams could not be read.
    if (!career || !career->SelectStepOfSave(match.SaveFile)) return GoOnObstacle::EventOver;
    if (!IsMatchOfStep(saved, career->m_ChaptersConfig->GetNodeFromChapter(career->m_SelectedMatch))) {
        SerializedSave::DeleteFile(match.SaveFile);
        return GoOnObstacle::EventOver;
    }
    const Node* node = career->PrepareSelectedStep();
    if (!node) return GoOnObstacle::NotLoaded;
    if (node->m_MatchType == NodeType::SkillMatch) {
        if (const auto series = FindFirstInScenes<CareerSeries>()) series->PrepareResume(node->m_SkillMatchId);
    } else {
        // Takes both teams from the save, because drawing an opponent again could give a different
        // team from the one in the match. The callback must be set before `Resume`, so that the
        // result of the resumed match is recorded.
        career->SetObjectiveAndResultCallback(*node, saved.m_UserMatchData->m_TeamId, saved.m_OpponentMatchData->m_TeamId);
    }
    UnfinishedMatches::Resume(match);
    return GoOnObstacle::None;
}
template <class T, class Record> void CCareerModeManager::StartDrill(const char* name, const Record& record) {
    // At most one drill object is kept, so a drill that is still there goes before the next is
    // created.
    if (Drill) Destroy(Ref<SceneObject>(&Drill->Object()));
    const auto object = SceneObject::Create(name);
    // `EnterNets` has already asked for the switch to the nets, and the drill must outlive that
    // change of scenes.
    object->KeepAcrossScenes();
    const auto drill = object->Add<T>();
    // The drill gets its record before `Drill` points to it, so `HintAfterUnsuccessfulBall` cannot
    // ask a drill without data.
    drill->InitializeTrainingData(record);
    Drill = drill;
}
void CCareerModeManager::SetupBattingTraining(const Node& node) {
    const auto record = node.GetBattingDrill();
    // Returns before any setting has been changed or the nets have been entered.
    if (!record) return DebugUtils::Error("This step names no drill: " + node.m_Title);
    TraingModeBatsmanHandness = record->m_BatsmanHanded;
    TraingModeBowlerHandness = record->m_BowlerHanded;
    TrainingModeBowlerTier = record->m_BowlerTier;
    TrainingModeBowlerType = record->m_BowlerType;
    TrainingModeBowlingSide = record->m_BowlingSide;
    CustomBowlingSpeed = record->m_BowlingSpeed;
    isFieldingEnabled = record->m_EnableFielders;
    fieldingData = record->fieldingData;
    AllowCameraMovement = record->m_AllowCameraMovement;
    TrainingModeBallResetTime = record->m_ResetBallTime;
    m_UseRandomSpinAngle = record->m_UseRandomSpinAngle;
    // `TrainingModeAISpinAngle` reads the fixed angle only when random angles are off, so it is
    // copied only in that case.
    if (!m_UseRandomSpinAngle) trainingModeAISpinAngle = record->m_SpinAngle;
    m_UseBowlerPitchPosition = record->m_UseBowlerPitchPosition;
    if (!m_UseBowlerPitchPosition) TrainingModeAIPitchPosition = record->m_PitchPosition;
    IsBattingEnabled = true;
    // Must follow the assignments above, because it passes handedness, tiers and bowler type on to
    // the match.
    EnterNets(true);
    // Must come after `EnterNets`, which first stores the user's own camera setting. The other way
    // round, the drill's setting would be stored and later restored as the user's.
    CCameraSetting::m_SwitchInGameCamera = record->m_UseFrontCamera;
    // The mode selects both the drill class and the matching record of the node, so a new mode
    // needs a new pair here.
    switch (node.m_BattingTrainingMode) {
    case TrainingModeType::ObjectHit: StartDrill<ObjectHitTrainingManager>("Hit the target", node.m_ObjectHitTrainingData); break;
    case TrainingModeType::BoundryHit: StartDrill<BoundryTrainingManager>("Hit boundaries", node.m_BoundryTrainingData); break;
    case TrainingModeType::ShotInDirection:
        StartDrill<RegionShotTrainingManager>("Place the shot", node.m_RegionShotTrainingData);
        break;
    case TrainingModeType::StrikeTheBall:
        StartDrill<BallStrikeTrainingManager>("Meet the ball", node.m_BallStrikeTrainingData);
        break;
    case TrainingModeType::RunningTraining: StartDrill<RunnningTrainingmanager>("Run", node.m_RunningTrainingData); break;
    case TrainingModeType::CancelRunTraining:
        StartDrill<CancelRunTrainingManager>("Send him back", node.m_CancelRunTrainingData);
        break;
    case TrainingModeType::CollectRunsInRegion:
        StartDrill<CollectRunsInRegionTrainingManager>("Collect runs", node.m_ColectRunsInRegionData);
        break;
    case TrainingModeType::MoveBatsmanAlongPitchMarker:
        StartDrill<MoveBatsManTrainingManager>("Get in line", node.m_MoveAlongPitchmarkerTrainingData);
        break;
    // The nets are already open at this point, but without a drill object that counts balls or
    // tasks.
    case TrainingModeType::None: break;
    }
}
void CCareerModeManager::SetupBowlingTraining(const Node& node) {
    const auto& record = node.m_BasicBowlingTrainingData;
    IsBattingEnabled = record.m_EnableBatsman;
    IsWicketKeeperEnabled = record.m_EnableWicketKeeper;
    isFieldingEnabled = record.m_EnableFielders;
    fieldingData = record.fieldingData;
    EnableFieldingPresetGround = record.m_CheckFieldingBehavior;
    AllowCameraMovement = record.m_AllowCameraMovement;
    TrainingModeBallResetTime = record.m_ResetBallTime;
    TrainingModeBowlerType = record.m_BowlerType;
    TraingModeBowlerHandness = record.m_BowlerHanded;
    TrainingModeBowlerTier = record.m_BowlerTier;
    // Without a batsman the previous handedness and tier stay, and `EnterNets` still passes them
    // on.
    if (record.m_EnableBatsman) {
        TraingModeBatsmanHandness = record.m_BatsmanHanded;
        TrainingModeBatsmanTier = record.m_BatsmanTier;
    }
    // Comes after the settings, which it reads, and before the drill object, as in the batting
    // drills.
    EnterNets(false);
    StartDrill<BasicBowlingTrainingManager>("Bowl", record);
}
void CCareerModeManager::EnterNets(bool isBatting) {
    // Asks whether a value is stored, not whether it is true. If the nets are entered again before
    // `RemoveDrill`, the user's setting is kept instead of being overwritten by that of the drill.
    if (!CameraSettingBeforeDrill) CameraSettingBeforeDrill = CCameraSetting::m_SwitchInGameCamera;
    auto& game = Game();
    MatchSetUp nets; // the nets have no score, but the match code needs two teams
    nets.Mode = Mode::Nets;
    nets.UserTeamId = game.m_NetsTeamID;
    nets.OpponentTeamId = GetOpponentTeamByDifficulty(CQBTeam_ETeamDifficulty::WorldClass);
    nets.Overs = {50, 0};
    nets.SetDefaultPitchAndTime();
    nets.StartMatch(std::nullopt);
    // Copies the current values, so a member changed after this call does not reach the match
    // through it.
    game.SetNetsData(static_cast<int>(TraingModeBatsmanHandness), static_cast<int>(TrainingModeBatsmanTier),
                     static_cast<int>(TraingModeBowlerHandness), static_cast<int>(TrainingModeBowlerTier),
                     static_cast<int>(TrainingModeBowlerType));
    game.PlayIngameEventSounds(CSFX_Type::old_button_over_effect);
    S::IsPlayerBatting = isBatting;
    S::ECurrentInning = S::EMatchInnings::FirstInning;
    // `StopNetsMode` leaves this flag set, so it has to be cleared before the next session.
    S::bMatchEnded = false;
    game.PauseGame = false;
    CSceneLoadingHandler::Instance()->SwitchToNets();
    game.SetIsInGameCameraSwitched();
}
void CCareerModeManager::StartFreePractice(bool isBatting) {
    TurnOnMainCamera();
    // Must run before the settings below, because it resets the spin and camera members that they
    // change.
    RemoveDrill();
    IsFreePractice = true;
    // Keeps the chapter and step numbers and replaces only the two texts.
    m_SelectedMatch = {m_SelectedMatch.m_Chapter, m_SelectedMatch.m_Match, "NETS",
                       isBatting ? "PLAY AS YOU LIKE" : "BOWL AS YOU LIKE"};
    // There is no task to fulfil, so the counters of an earlier drill must not stay on display.
    ballsLeft = ballCount = totalTaskToDo = taskDone = 0;
    S::m_SelectedStadiumScene = S::EGameScenes::GameScene_07_V1;
    if (!LoadTeams()) return DebugUtils::Error("The sides of the nets cannot be read");
    TrainingModeBatsmanTier = TrainingModeBowlerTier = CQBModelPlayer_EPlayerTier::Gold;
    // No record supplies a spin angle here, so each request draws one between -15 and 15 degrees.
    m_UseRandomSpinAngle = true;
    AllowCameraMovement = isBatting; // the camera follows the ball, so that the user can see where the stroke goes
    EnterNets(isBatting);
}

void CCareerModeManager::SetupCompleteMatch(const Node& node) {
    const auto& config = node.m_CompleteMatchConfig;
    const int user = Game().m_NetsTeamID;
    // The strength is raised first, so that the draw finds a team of exactly that strength
    // whenever the search ended on one. Otherwise the config names the opponent itself.
    const int opponent = config.m_SelectOpponentFromDifficulty
                             ? GetOpponentTeamByDifficulty(RaiseToAvailableStrength(config.m_OpponentDifficulty))
                             : config.m_OpponentTeamId;
    // `GetOpponentTeamByDifficulty` returns -1 if there is no team besides the user's, and such a
    // match is refused here.
    if (user <= 0 || opponent <= 0) return DebugUtils::Error("This match has no two sides: " + node.m_Title);
    // The objective and the callback must be in place before the last line of this method starts
    // the match.
    SetObjectiveAndResultCallback(node, user, opponent);
    const auto original = Load<SceneObject>("CareerMode/CompleteMatch/CompleteMatchPrefab");
    if (!original) return DebugUtils::Error("There is nothing to set up a whole match with");
    // The old object goes only after the prefab has been found, so a failed load leaves it
    // untouched.
    if (CareerMatchObject) Destroy(CareerMatchObject);
    CareerMatchObject = Instantiate(*original);
    CareerMatchObject->KeepAcrossScenes();
    // The component is used without a test, so the prefab must carry a `CCareerModeCompleteMatch`.
    CareerMatchObject->Get<CCareerModeCompleteMatch>()->SetupCompleteMatch(user, opponent, config.m_OversConfig);
}
void CCareerModeManager::SetObjectiveAndResultCallback(const Node& node, int user, int opponent) {
    const auto& config = node.m_CompleteMatchConfig;
    Team::SetOpponentId(opponent);
    m_CareerModeMatchObjective = std::make_shared<CCareerModeMatchObjective>(config.m_MatchTitle, config.m_MatchDescription,
                                                                             config.m_MatchObjective, user, opponent);
    // Holds a `Ref` that is tested on each call, since the score manager keeps the callback
    // independently of this object.
    Game().MatchScoreManager->QuickMatchResultCallback = [self = Ref(this)](MatchStatus status) {
        // The callback may still belong to a match that the user left at the toss, so the mode must be checked.
        if (self && Game().CurrentGameMode == Mode::CareerModeCompleteMatch) self->OnMatchEnd(status);
    };
}
void CCareerModeManager::SetupSkillMatch(const Node& node) {
    // Without a `CareerSeries` in the scenes no match starts.
    if (const auto series = FindFirstInScenes<CareerSeries>()) series->StartMatch(node.m_SkillMatchId);
}
void CCareerModeManager::OnLoadingComplete() {
    if (S::ECurrentInning != S::EMatchInnings::FirstInning) return; // the objective was already shown in the first innings
    // Stops scaled game time behind the instruction page. Nothing in this method starts it again;
    // `RemoveDrill` sets the scale back to 1 at the latest when the step is cleaned up.
    Time::SetScale(0);
    ShowSinglePageInstructionPopup();
}
void CCareerModeManager::ShowSinglePageInstructionPopup() {
    VQ_UIManager::Instance()->ShowPage(Page::CAREERMODE_INSTRUCTION_PAGE);
    // The page receives the objective that `SetObjectiveAndResultCallback` has stored, so that
    // method must have run for this match.
    if (const auto page = VQ_UIManager::Instance()->GetPage<ChallengeInstructionPage>(Page::CAREERMODE_INSTRUCTION_PAGE))
        page->SetData(m_CareerModeMatchObjective);
}

// --- Ending a step of the career

void CCareerModeManager::StopNetsMode() {
    const auto hub = CGameModuleHandler::Instance();
    S::bMatchEnded = true;
    // The state machines go to `None` before `DestroyAllAvatar`, so that they are idle when the
    // players disappear.
    hub->StrikerChangeStateTo(CBatsmanState_StateEvents::None);
    // The non-striker is optional in the nets, unlike the striker, whose state is changed without
    // a test.
    if (hub->GetNonStriker()) hub->NonStrikerChangeStateTo(CBatsmanState_StateEvents::None);
    hub->BowlingModuleHandler()->ChangeStateTo(CBowlingState_EStateEvents::BowlingNone);
    hub->InGameChangeStateTo(CInGameState_StateEvents::None);
    const auto score = Game().MatchScoreManager;
    score->ResetThisOverData(true);
    hub->GameEndCalled();
    hub->DestroyAllAvatar();
    // Empties the list but keeps the list object, which others may share through the pointer.
    if (score->m_lstOfPartnership) score->m_lstOfPartnership->clear();
    S::IsSecondInningsEnded = false;
}
void CCareerModeManager::OnTrainingEnd(bool isCompleted) {
    // The nets stop first, so no further ball can be played while the result is being recorded.
    StopNetsMode();
    IsSuccess = isCompleted;
    if (isCompleted)
        OnNodeComplete();
    else
        OnNodeCompleteFail();
    // `IsSuccess`, `HasUnlockedNextStep` and the step numbers are not reset by this call, so they
    // are still there for the result.
    RemoveDrill();
    // Has to be last, because `StopNetsMode` has put the same state machine to `None`.
    CGameModuleHandler::Instance()->InGameChangeStateTo(CInGameState_StateEvents::CareerModeResultState);
}
void CCareerModeManager::OnMatchEnd(MatchStatus status) {
    CGameModuleHandler::Instance()->checkIfAnyMatchIsIncomplete();
    // Any status other than `WIN` counts as a failure and unlocks nothing.
    IsSuccess = status == MatchStatus::WIN;
    if (IsSuccess) {
        OnNodeComplete();
        Game().MatchScoreManager->DeleteSavedMatch(); // only once the account has stored the victory
    } else {
        OnNodeCompleteFail();
        // A match that is over must not be offered as an unfinished one the next time the step is
        // selected.
        CGameModuleHandler::Instance()->DeleteMatchData(S::GetMatchFileName());
    }
    // Cleared so that this match cannot report a second result.
    Game().MatchScoreManager->QuickMatchResultCallback = nullptr;
}
void CCareerModeManager::CleanupOnQuit() {
    // Leaving this way records neither success nor failure: progress stays as it is and no
    // analytics event is logged.
    CGameModuleHandler::Instance()->checkIfAnyMatchIsIncomplete();
    Game().MatchScoreManager->QuickMatchResultCallback = nullptr;
    m_WinningTeamForCutscene = CutSceneState::None;
    RemoveDrill();
}
void CCareerModeManager::RemoveDrill() {
    // `exchange` empties the member, so a second call finds nothing to destroy. The same holds for
    // the drill and the camera setting below, and repeated calls merely write the defaults again.
    if (CareerMatchObject) Destroy(std::exchange(CareerMatchObject, {}));
    if (Drill) {
        // The event handlers must go before the object does, or an event could still reach the
        // destroyed drill.
        Drill->UnRegisterEvents();
        Destroy(Ref<SceneObject>(&Drill->Object()));
        Drill = {};
    }
    // Emptying the stored value lets the next `EnterNets` store the user's setting anew.
    if (CameraSettingBeforeDrill) CCameraSetting::m_SwitchInGameCamera = *std::exchange(CameraSettingBeforeDrill, {});
    CurrentNodeType = NodeType::None;
    CurrentTrainingType = TrainingModeType::None;
    currentShotType = ShotType::None;
    IsBattingEnabled = IsWicketKeeperEnabled = m_UseBowlerPitchPosition = true;
    isFieldingEnabled = EnableFieldingPresetGround = AllowCameraMovement = m_UseRandomSpinAngle = false;
    fieldingData = {};
    // Free practice sets neither this time nor the speed below, so it runs with 2.5 seconds and 90
    // km/h. The initial values in the class, 1.5 and 80, last only until the first call or the
    // first drill that sets its own.
    TrainingModeBallResetTime = 2.5f;
    CustomBowlingSpeed = 90;
    trainingModeAISpinAngle = 0;
    TrainingModeBowlingSide = {};
    TraingModeBatsmanHandness = TraingModeBowlerHandness = {};
    TrainingModeBowlerType = CQWBowlerType::Medium;
    S::NetsModeBoundryType = {};
    S::IsLastBallStateDeadBallNetsMode = S::IsLastBallStateNoBallNetsMode = S::IsLastBallStateWideBallNetsMode = false;
    // Undoes the pause from `OnLoadingComplete`, which would otherwise last beyond the match that
    // the user leaves.
    Time::SetScale(1);
}
void CCareerModeManager::LeaveMatchAfterResult(bool toTryAgain) {
    S::careerMatchPlay = true;
    // Stored in a member because the answer is not needed until the match has been unloaded.
    IsRetryRequested = toTryAgain;
    if (const auto series = Game().m_CurrentLiveOpsChallengeManager) series->Cleanup();
    Game().ModuleHandler()->DestroyAllAvatar();
    Game().QuitMatchFromPause(); // `ContinueAfterMatch` is called once the match has been unloaded
}
void CCareerModeManager::ContinueAfterMatch() {
    S::bMatchEnded = false;
    // Must come before the retry below, since it would otherwise wipe out the settings of the
    // newly started step.
    RemoveDrill();
    // Reads and clears the wish in one go, so one request leads to one retry.
    if (std::exchange(IsRetryRequested, false)) {
        VQ_UIManager::Instance()->ShowPage(Page::Loading_PAGE);
        return CSceneLoadingHandler::Instance()->RunAfterLeavingMatch([this] {
            SetupGameFromNode();
            // A set-up that has already reached the toss needs the loading page removed here; in
            // other states the page is left alone.
            if (Game().IsCurrentState(CGameState_StateEvents::TOSS_STATE)) VQ_UIManager::Instance()->HidePage(Page::Loading_PAGE);
        });
    }
    // Free practice belongs to no step of the career, so it returns to the page where it was set
    // up.
    if (std::exchange(IsFreePractice, false))
        return Game().TransitionTo(CGameState_StateEvents::PRACTICE_NETS_SETTINGS_PAGE_STATE);
    Game().ChangeStateToCareerMode();
}

void CCareerModeManager::LogAnalyticsEvent(const char* event, bool isTimed) const {
    // The indexes start at 0 but the events count from 1: chapter index 0 and match index 2 are
    // logged as "chapter_1" and "3".
    AnalyticsEventParameters values{{"match_id", S::Academy_Match_Id},
                                    {"season", "chapter_" + std::to_string(m_CurrentChapterIndex + 1)},
                                    {"sr_no", std::to_string(m_CurrentMatchIndex + 1)}};
    if (isTimed) values.Add("game_duration", CUtilities::ToLower(Game().GetGameModePlayDuration()));
    AnalyticsController::LogEvents(event, values);
}
void CCareerModeManager::OnNodeComplete() {
    CMProgressData progress;
    progressJson = S::GetCareermodeProgressData();
    if (!IsAccountDataLoaded()) {
        // The numbers of the step are handed over now, because the user may have selected another
        // step by the time the data arrives. Until then `HasUnlockedNextStep` stays false.
        Run(UnlockNextStepOnceLoaded(m_CurrentChapterIndex, m_CurrentMatchIndex));
    } else if (!progressJson.empty() && ReadJson(progressJson, progress)) {
        // The text is parsed into a local object first, so a failed read cannot leave half of the
        // progress in the member.
        m_ProgressData = std::move(progress);
        HasUnlockedNextStep = UnlockNextStepAndPayReward();
    } else {
        // Empty or unreadable progress unlocks nothing and pays no reward, and the older copy is
        // dropped.
        m_ProgressData.reset();
    }
    LogAnalyticsEvent("c_academy_challenge_success", true);
}
void CCareerModeManager::OnNodeCompleteFail() { LogAnalyticsEvent("c_academy_challenge_fail"); }

// --- Information for the match and the pages

const Node& CCareerModeManager::GetNode(const MatchInformation& match) {
    const Node& node = m_ChaptersConfig->GetNodeFromChapter(match);
    // Points into `m_ChaptersConfig`, so that config must stay loaded and unchanged while the
    // pointer is in use. Asking for a node is therefore not a mere query: it changes what
    // `IsSwingDrill` and `IsBatsmenRunningDrill` answer.
    CurrentNode = &node;
    CurrentNodeType = node.m_MatchType;
    CurrentTrainingType = node.m_BattingTrainingMode;
    currentShotType = GetCurrentShotType(node);
    return node;
}
ShotType CCareerModeManager::GetCurrentShotType(const Node& node) {
    using enum TrainingModeType;
    const auto drill = node.GetBattingDrill();
    const auto mode = node.m_BattingTrainingMode;
    // In the other modes the shot type of the record is ignored. The pointer is tested first
    // because a node may have no batting drill.
    return drill && (mode == BoundryHit || mode == ShotInDirection || mode == StrikeTheBall) ? drill->m_ShotType : ShotType::None;
}
// Free practice has no drill object and therefore gives no hint.
std::string CCareerModeManager::HintAfterUnsuccessfulBall() const { return Drill ? Drill->GetHintAfterFailedBall() : ""; }
Ref<CCareerModeManager> CCareerModeManager::InstanceIfInNets() {
    return CurrentMode().IsPractice ? Instance : Ref<CCareerModeManager>();
}
bool CCareerModeManager::IsBatsmenRunningDrill() const {
    using enum TrainingModeType;
    // The answer decides what `TrainingModeBallResetTime` means. With a value of 8, a running
    // drill keeps a hit ball in play for 8 seconds and bowls the next after 0.5; other drills wait
    // 8 seconds between balls.
    return CurrentNodeType == NodeType::BattingTraining &&
           (CurrentTrainingType == RunningTraining || CurrentTrainingType == CancelRunTraining ||
            CurrentTrainingType == CollectRunsInRegion);
}
bool CCareerModeManager::IsSwingDrill() const {
    // `RemoveDrill` resets the type but not `CurrentNode`, so the type must be tested to ignore a
    // step that is over.
    return CurrentNodeType == NodeType::BowlingTraining && CurrentNode &&
           !CurrentNode->m_BasicBowlingTrainingData.m_SpinTypesToCheck.empty();
}
float CCareerModeManager::TrainingModeAISpinAngle() const {
    // Each call draws a new angle, so code that needs the same angle twice for one ball must keep
    // the first result.
    return m_UseRandomSpinAngle ? Random::Shared().Between(-15.0f, 15.0f) : trainingModeAISpinAngle;
}
int CCareerModeManager::GetOpponentTeamByDifficulty(CQBTeam_ETeamDifficulty difficulty) {
    std::vector<int> found, others;
    for (const auto& team : DataManager::Instance()->teamsData) {
        // The user's team is left out of both lists, so it can be neither drawn nor used as the
        // fallback.
        if (team->ID == Game().m_NetsTeamID) continue;
        others.push_back(team->ID);
        if (team->Difficulty == difficulty) found.push_back(team->ID);
    }
    // Relies on `Between` excluding its upper bound for integers: with 3 teams the index must be
    // 0, 1 or 2.
    if (!found.empty()) return found[static_cast<size_t>(Random::Shared().Between(0, static_cast<int>(found.size())))];
    DebugUtils::Error("ERROR: No Such Team Found Of: " + NameOf(difficulty));
    // Falls back to the first other team whatever its strength; -1 means that there is none, so
    // callers must be ready for it.
    return others.empty() ? -1 : others.front();
}
void CCareerModeManager::SetSkillMatchAiBowlerSequence(std::shared_ptr<std::vector<int>> players) {
    m_SkillMatchAiBowlerSequence = std::move(players);
    // Position 0 counts as already bowling, so the first request returns the bowler at position 1.
    m_SkillMatchAiBowlerIndex = 0;
}
// The innings starts with the first bowler of the sequence, so each call first moves on to the next one.
int CCareerModeManager::GetNextAiIdBowlerForSkillMatch() {
    // Needs a sequence that is set and not empty; `HasSkillMatchBowlerSequence` answers only the
    // first of these questions.
    const auto& bowlers = *m_SkillMatchAiBowlerSequence;
    // With 3 bowlers the index goes 1, 2, 0 and then 1 again; with a single bowler it stays at 0.
    m_SkillMatchAiBowlerIndex = m_SkillMatchAiBowlerIndex + 1 < std::ssize(bowlers) ? m_SkillMatchAiBowlerIndex + 1 : 0;
    const int id = bowlers.at(static_cast<size_t>(m_SkillMatchAiBowlerIndex));
    DebugUtils::Log("GetNextAiIdBowlerForSkillMatch:" + std::to_string(id));
    return id;
}
