// Functions that a batsman's animation clips call: the end of walking in or off, and sounds.
#include "batting/CBatsman.h"
#include "batting/CBatsmanModuleHandler.h"
#include "data/CGameSettings_Online.h"
#include "flow/CGameFSM.h"
#include "foundation/EUIPageId.h"
#include "foundation/VQ_UIManager.h"
#include "match/AIControl.h"
#include "match/CGameModuleHandler.h"
#include "match/CInGameStateEnums.h"
#include "platform/core/Describe.h"
#include "presentation/CGameSoundManager.h"
#include "scoring/CDRSState.h"

using Page = VQ_UIPage_EUIPageId;
using Phase = CInGameState_StateEvents;

void CBatsman::AnimEventOnBatsmanEntryCompleted() {
    const auto game = CGameFSM::S_FSM;
    const auto phases = CInGameFSM::InGameFSM();
    // true if the match has gone on before the clip ended
    const bool isLate = game->IsOfflineGame() && phases && !phases->IsCurrentState(Phase::BatsmanEntry);
    if (game->SkipButtonPress || isLate) return;
    game->RemoveSkipPage();
    GameModuleHandler()->CheckBattingOrBowling();
}
void CBatsman::AnimEventOnBatsmanExitCompleted() {
    const auto game = CGameFSM::S_FSM;
    const auto hub = GameModuleHandler();
    if ((game->IsMultiplayerGame() && CGameSettings::isResultDeclaredForceFully) || game->SkipButtonPress) return;
    game->RemoveSkipPage();
    if (!AIControl::IsBatting()) return hub->InGameChangeStateTo(Phase::BattingSelectionState);
    if (game->IsMultiplayerOnlineGame()) {
        VQ_UIManager::Instance()->ShowPage(Page::BATTING_ORDER_SELECTION_PAGE);
        VQ_UIManager::Instance()->HidePage(Page::PAUSE_BUTTON_PAGE);
        return;
    }
    hub->AssignStrikerAndNonStriker(0, 0, true);
    hub->InGameChangeStateTo(Phase::BatsmanEntry);
}
void CBatsman::AnimEventStrikerBatsmanGameEntry() { Run(StartPlayAfterGameEntry()); }
Routine CBatsman::StartPlayAfterGameEntry() {
    co_await EndOfFrame();
    const auto game = CGameFSM::S_FSM;
    if (game->SkipButtonPress) co_return;
    game->RemoveSkipPage();
    GameModuleHandler()->GamePlayStartHandler();
}
void CBatsman::AnimEventAddEntrySkipPage() {
    VQ_UIManager::Instance()->HidePage(Page::Loading_PAGE);
    CGameFSM::S_FSM->AddSkipPage();
}
void CBatsman::AnimEventAddExitSkipPage() { CGameFSM::S_FSM->AddSkipPage(); }

void CBatsman::AnimEventChangeHand() {
    if (const auto batsmen = BatsmanModuleHandler()) batsmen->SwipeBatHandForLeftyRelaxAnimation(this);
}
void CBatsman::AnimEventDanceAnimationCompleted() {
    if (const auto batsmen = BatsmanModuleHandler())
        batsmen->BatsmanDanceAnimationCompleted(CBatsmanState_StateEvents::StrikerCutSceneState);
}
void CBatsman::AnimEventWaitForDRSInput() {
    if (const auto review = CDRSState::Instance()) review->AnimEventWaitForDRSInput();
}
void CBatsman::AnimEventOnDRSActionComplete() {
    if (const auto review = CDRSState::Instance()) review->AnimEventOnDRSActionComplete();
}
void CBatsman::AnimEventOnDRSDecisionMade() {
    if (const auto review = CDRSState::Instance()) review->AnimEventOnDRSDecisionMade();
}

void CBatsman::AnimEventOnGuard() {
    const auto phases = CInGameFSM::InGameFSM();
    using enum CInGameState_StateEvents;
    const bool isWaitedFor =
        phases && (phases->IsCurrentState(BattingControlState) || phases->IsCurrentState(BowlingControlState));
    // The clip of taking guard also runs behind pages and during cut-scenes, where its sound would disturb.
    if (isWaitedFor && CGameSoundManager::Instance)
        CGameSoundManager::Instance->PlaySound(CSFX_Type::sfx_cricket_inGame_Batsman_taking_guard, Object().Position());
}
void CBatsman::PlaySlideSFX() {
    const Vec3 place = Object().Position();
    CGameFSM::S_FSM->PlayIngameEventSounds(CSFX_Type::Sfx_cricket_ingame_dive, place.x, place.y, place.z);
}

DESCRIBE_ACTIONS(CBatsman, AnimEventOnBatsmanEntryCompleted, AnimEventOnBatsmanExitCompleted, AnimEventStrikerBatsmanGameEntry,
                 AnimEventNonStrikerBatsmanGameEntry, AnimEventAddEntrySkipPage, AnimEventAddExitSkipPage, AnimEventChangeHand,
                 AnimEventDanceAnimationCompleted, AnimEventWaitForDRSInput, AnimEventOnDRSActionComplete,
                 AnimEventOnDRSDecisionMade, AnimEventOnGuard, AnimEventOnBatHitGround, PlaySlideSFX)
