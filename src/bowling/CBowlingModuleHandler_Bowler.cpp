// Creates the bowler and sets attributes, field and start position for a new over.
#include "bowling/BowlingEnums.h"
#include "bowling/CBallModuleHandler.h"
#include "bowling/CBowler.h"
#include "bowling/CBowlingAI.h"
#include "bowling/CBowlingData.h"
#include "bowling/CBowlingModuleHandler.h"
#include "bowling/CBowlingSimulation.h"
#include "data/CGameSettings_Delivery.h"
#include "data/CGameSettings_Features.h"
#include "data/CGameSettings_Innings.h"
#include "data/CGameSettings_Match.h"
#include "data/CGameSettings_Preferences.h"
#include "data/CPlayerModel.h"
#include "data/CQBModelPlayer.h"
#include "data/CQBTeam.h"
#include "data/CQBTeamManagement.h"
#include "fielding/CFieldingModuleHandler.h"
#include "fielding/CWicketKeeper.h"
#include "fielding/CWicketKeeperModuleHandler.h"
#include "flow/CGameFSM.h"
#include "foundation/DebugUtils.h"
#include "foundation/ModeEnums.h"
#include "match/AIControl.h"
#include "match/CGameModuleHandler.h"
#include "match/GameplayManager.h"
#include "modes/CCareerModeManager.h"
#include "modes/LiveOpsChallengeManager.h"
#include "platform/assets/Assets.h"
#include "platform/core/Describe.h"
#include "presentation/GroundShadow.h"
#include "scoring/CMatchDataVO.h"
#include "scoring/CMatchScoreManager.h"
#include "scoring/CTeamDataVO.h"

static void StartOrResumeOver(CBowlingModuleHandler& module) {
    // a resumed match keeps the saved count, which `ChangeToNewBowler` resets
    const int bouncers = CGameSettings::ResumeMatch ? module.m_noOfBouncersBowledInCurrentOver : 0;
    module.ChangeToNewBowler();
    module.m_noOfBouncersBowledInCurrentOver = bouncers;
}
Routine CBowlingModuleHandler::SetupAvatar() {
    CGameSettings::LoadingText = "Bowler Shining the ball";
    itemXMLFile.clear();
    LoadBowlingAnimationData();
    m_bowlerInstance = {};
    StartOrResumeOver(*this);
    co_await NextFrame();
}
Routine CBowlingModuleHandler::Resume_SetupAvatar() {
    const auto series = CGameFSM::S_FSM->m_CurrentLiveOpsChallengeManager;
    if (!series || !series->IsSkillMatch()) {
        co_await SetupAvatar();
        co_return;
    }
    CGameSettings::LoadingText = "Bowler Shining the ball";
    itemXMLFile.clear();
    LoadBowlingAnimationData();
    Run(LoadNewBowlerWithDelay()); // not awaited, because it waits for the fielders, and they are created after the bowler
    co_await NextFrame();
}
Routine CBowlingModuleHandler::LoadNewBowlerWithDelay() {
    co_await Until([] {
        const auto fielding = CGameModuleHandler::Instance()->FieldingModuleHandler();
        return fielding && fielding->ListOfFielder().size() >= 10;
    });
    m_bowlerInstance = {};
    StartOrResumeOver(*this);
}
Routine CBowlingModuleHandler::SetupAvatarForNets() {
    CGameSettings::LoadingText = "Bowler Shining the ball";
    itemXMLFile.clear();
    LoadBowlingAnimationData();
    m_bowlerInstance = {};
    CGameSettings::m_UseBowlerAnimationData = true;
    const auto original = Load<SceneObject>("MainCharacters/bowler_generic");
    auto& game = *CGameFSM::S_FSM;
    const auto player = game.GetBowlerModelForNets();
    if (!original || !player) co_return;
    const auto avatar = Instantiate(*original);
    const auto bowler = avatar->Get<CBowler>();
    const auto tier = static_cast<CQBModelPlayer::EPlayerTier>(game.m_NetsBowlerTier);
    player->SetBowlingTier(tier);
    player->SetBowlingLevelType(static_cast<CQBModelPlayer::EPlayerLevel>(game.m_NetsBowlerTier * 3));
    avatar->Name = player->m_strPlayerName;
    bowler->SetQBPlayer(player);
    if (const auto side = CQBTeamManagement::FindTeam(game.m_NetsTeamID))
        bowler->MakeBowlerPlayer(side->AssetExtension(), tier, game.m_NetsTeamID == game.UserTeamID());
    SetNewBowlerInstance(avatar);
    const auto career = CCareerModeManager::Instance;
    SetAttributeOfBowler(career ? career->bowling : player->m_PlayerAttributes.m_Bowling);
    ApplyShadowBasedOnTheStadiumMode(bowler);
    co_await NextFrame();
}

void CBowlingModuleHandler::DestroyAvatar() {
    CBaseModuleHandler::DestroyAvatar();
    DestroyBowler();
}
void CBowlingModuleHandler::DestroyBowler() {
    const auto hub = CGameModuleHandler::Instance();
    if (const auto balls = hub ? hub->BallModuleHandler() : Ref<CBallModuleHandler>())
        balls->Reparent(); // takes the ball out of the bowler's hand, so that it is not destroyed with the bowler
    if (const auto bowler = Bowler()) bowler->DoStop();
    if (m_bowlerInstance) Destroy(m_bowlerInstance);
    m_bowlerInstance = {};
}

void CBowlingModuleHandler::ChangeToNewBowler() {
    const auto hub = CGameModuleHandler::Instance();
    CGameSettings::m_UseBowlerAnimationData = true;
    const auto side = CGameFSM::S_FSM->MatchScoreManager->BowlingSide();
    SetNewBowlerInstance(hub->SwapToNewBowler(side->m_CurrentBowlerId, m_bowlerInstance));
    const auto bowler = Bowler();
    const auto player = bowler ? bowler->QBPlayer() : nullptr;
    if (!player) {
        DebugUtils::Error("Bowler is null !!!");
        return;
    }
    SetAttributeOfBowler(player->m_PlayerAttributes.m_Bowling);
    const auto type = player->m_PlayerBowlerType;
    if (!CurrentBowlingAnimData) DebugUtils::Log("Data for bowler type : " + NameOf(type) + " does not exist currently ");
    CGameSettings::CurrentBowlerAnimTime = GetBowlerAnimationTime(type);
    if (AIControl::IsBowling()) {
        // in a resumed match the AI sets its field later, once all fielders exist
        if (!CGameSettings::ResumeMatch) TestFieldingChangeForAI(true);
    } else if (!CGameFSM::S_FSM->IsMultiplayerOnlineGame() && !CGameFSM::S_FSM->MatchScoreManager->m_MustUserChooseBowler) {
        hub->FieldingModuleHandler()->SpreadFieldAfterPowerPlay();
    }
    const auto keepers = hub->WicketKeeperModuleHandler();
    if (keepers && keepers->m_WicketKeeperInstance) keepers->m_WicketKeeperInstance->SetDefaultPosition();
    m_noOfBouncersBowledInCurrentOver = 0;
    GameplayManager::Instance()->EnableBowlingMarker(false);
    OnBowlerDataLoaded();
}
void CBowlingModuleHandler::TestFieldingChangeForAI(bool) {
    const auto& game = *CGameFSM::S_FSM;
    if (!game.IsOfflineGame() && !game.IsMultiplayerOfflineGame()) return;
    BowlingAI()->m_IsFieldSetForOver = true;
    const auto series = game.m_CurrentLiveOpsChallengeManager;
    const bool hasScriptedFields = series && series->IsSkillMatch();
    if (!hasScriptedFields && CGameSettings::DifficultySetting() == CGameSettings::DifficultySettings::ROOKIE) return;
    const auto scores = game.MatchScoreManager;
    BowlingAI()->SetAIFieldingSetting(*scores->BattingSide(), *scores->BowlingSide());
}

void CBowlingModuleHandler::SetNewBowlerInstance(Ref<SceneObject> avatar) {
    m_bowlerInstance = avatar;
    if (!avatar) return;
    avatar->SetParent(m_bowlerHolder);
    avatar->SetPosition(m_bowlerDefaultPosition);
    const auto bowler = Bowler();
    if (!bowler) return;
    CurrentBowlerRef = bowler;
    const auto player = bowler->QBPlayer();
    if (!player) return;
    CGameSettings::CurrentBowlerType = player->m_PlayerBowlerType;
    CGameSettings::IsBowlerSpinner = IsBowlerSpinner();
    CurrentBowlingAnimData = GetBowlingAnimationData(ConvertToBowlingAnimationEnum(player->m_PlayerBowlerType));
}
void CBowlingModuleHandler::SetAttributeOfBowler(std::optional<CPlayerAttributes::Bowling> attributes) {
    const auto used = attributes.value_or(CPlayerAttributes::Bowling(
        static_cast<int>(m_currentSpeed), static_cast<int>(m_maxDeviation), 0, static_cast<int>(m_maxAccuracy)));
    const auto bowler = Bowler();
    if (!bowler || !bowler->QBPlayer()) return;
    bowler->QBPlayer()->m_PlayerAttributes.m_Bowling = used;
    CGameModuleHandler::Instance()->BowlingData()->SetBowlingAttributes(used);
}

void CBowlingModuleHandler::SetBowlerSide(EBowlingSide side) {
    const auto bowler = Bowler();
    if (!bowler || !CurrentBowlingAnimData) {
        DebugUtils::Log(bowler ? "CurrentBowlingAnimData is null" : "Bowler is null !!!");
        return;
    }
    const auto& action = *CurrentBowlingAnimData;
    Vec3 start = bowler->BowlerPosition(); // the bowler stays there if `side` is neither over nor round the wicket
    if (side == EBowlingSide::OverTheWicket) {
        start = action.m_StartPositionOverWicket;
        bowler->BallReleasePosition = action.m_ReleasePostionOverWicket;
    } else if (side == EBowlingSide::RoundTheWicket) {
        start = action.m_StartPositionAroundWicket;
        bowler->BallReleasePosition = action.m_ReleasePostionAroundWicket;
    }
    if (const auto player = bowler->QBPlayer(); player && CGameFSM::S_FSM->IsMultiplayerOnlineGame())
        // Called for its side effect only: it stores the release position that both devices of an online match use.
        BallPositionForMultiplayer::GetBowlDetachPostion(side, player->BowlingStyle());
    bowler->SetBowlerPosition(start);
    CGameModuleHandler::Instance()->SetNonStrikerPositionOppositeToBowlerBowlingSide();
}
void CBowlingModuleHandler::SetBowlerPosition() {
    const auto bowler = Bowler();
    if (!bowler || !CurrentBowlingAnimData) return;
    const auto& action = *CurrentBowlingAnimData;
    const bool isOver = CGameModuleHandler::Instance()->BowlingData()->bowlingSide == EBowlingSide::OverTheWicket;
    bowler->Object().SetRotation(Quat(1, 0, 0, 0));
    bowler->SetBowlerPosition(isOver ? action.m_StartPositionOverWicket : action.m_StartPositionAroundWicket);
    bowler->BallReleasePosition = isOver ? action.m_ReleasePostionOverWicket : action.m_ReleasePostionAroundWicket;
}
void CBowlingModuleHandler::ApplyShadowBasedOnTheStadiumMode(Ref<CBowler> bowler) {
    if (bowler) KeepNightOrDayShadow(*bowler);
}
