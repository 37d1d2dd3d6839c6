/*
 * Makes both devices show the same batsmen. The batting device sends the id of each batsman it
 * sets up; the other one keeps the ids in a map shared by all painters, and SetupBatsmanAvatar
 * takes them from there, waiting if necessary. Listen has to run before the ids arrive. ChangeSkin
 * is a separate path, which dresses a given player directly and shows him after a delay.
 */
#include "multiplayer/SkinPainter.h"

#include "batting/CBatsmanModuleHandler.h"
#include "data/CGameSettings_Innings.h"
#include "flow/CGameFSM.h"
#include "foundation/DebugUtils.h"
#include "match/CGameModuleHandler.h"
#include "multiplayer/CRPCManager.h"
#include "netmatch/PlayerAvatar.h"
#include "netmatch/ProjectInstaller.h"
#include "platform/core/Describe.h"
#include "platform/services/Relay.h"
#include "platform/services/Service.h"
#include "scoring/CMatchDataVO.h"
#include "scoring/CMatchScoreManager.h"

std::map<bool, int> SkinPainter::OpponentOpenerIdsByIsStriker;

void SkinPainter::Listen() { CRPCManager::Instance->RegisterCallBackForRPC("RPC_SetupBatsmanAvatar", &RPC_SetupBatsmanAvatar); }
// An id left over from an earlier match would otherwise end the wait in SetupBatsmanAvatar at
// once, with the wrong player.
void SkinPainter::ClearOpponentOpeners() { OpponentOpenerIdsByIsStriker.clear(); }
// Only stores the batsman's id. The batsman is created later, because this device may still be loading the stadium.
void SkinPainter::RPC_SetupBatsmanAvatar(const std::vector<RelayValue>& values) {
    bool isStriker = false;
    int id = 0;
    // A later message for the same end replaces the earlier id; a malformed one changes nothing.
    if (RelayFields::ReadAll(values, isStriker, id)) OpponentOpenerIdsByIsStriker[isStriker] = id;
}

Routine SkinPainter::SetupBatsmanAvatar(bool isStriker) {
    // How many seconds this device waits for the batsman's id from the opponent's device. After that, it uses the batsman in
    // its own score data.
    constexpr float patience = 10;
    const Ref<SceneObject> batsman(&Object());
    const auto side = CGameFSM::S_FSM->MatchScoreManager->BattingSide();
    // A reference into the score data: assigning the received id below also changes who bats in
    // this device's score.
    int& player = isStriker ? side->m_CurrentStrikerId : side->m_CurrentNonStrikerId;
    if (CGameSettings::IsPlayerBatting) {
        CRPCManager::Send("RPC_SetupBatsmanAvatar", RelayTarget::Others, isStriker, player);
    } else {
        const double late = Time::Now() + patience;
        // Ends when the id is there, when ten seconds have passed or when fewer than two players
        // are left in the room.
        co_await Until([=] {
            return OpponentOpenerIdsByIsStriker.contains(isStriker) || Time::Now() > late ||
                   Service<Relay>().Players().size() < 2;
        });
        // Takes the id out of the map, so it is used once and the next set-up of this end waits
        // for a new message.
        const auto told = OpponentOpenerIdsByIsStriker.extract(isStriker);
        // An id that the batting side does not know is ignored, and the player from this device's
        // score data stays.
        if (told && side->GetPlayerByID(told.mapped()))
            player = told.mapped();
        else
            DebugUtils::Warning("The other device does not tell who bats");
    }
    const auto hub = CGameModuleHandler::Instance();
    // The wait may have outlasted the batsman or the match, so both are checked only now.
    if (batsman && hub) co_await hub->BatsmanModuleHandler()->SetupMultiplayerAvatar(isStriker, batsman);
}

void SkinPainter::ChangeSkin(const tAvmo::CricketGame::Data::PlayerData& player) {
    constexpr float changes = 1.5f;
    const std::string side = tAvmo::CricketGame::ProjectInstaller::Get().Teams->GetTeam(player.TeamID).AssetExtension;
    Object().Get<tAvmo::CricketGame::Entities::PlayerAvatar>()->Dress(player, side, "Batsman");
    OnAwake();
    // The call above has just hidden the object, so this delayed call is what makes the batsman
    // visible again, after 1.5 seconds.
    Invoke(&SkinPainter::SetVisibilityOfPlayerAfterDelay, changes);
}
void SkinPainter::OnAwake() { Object().SetActive(false); }
void SkinPainter::SetVisibilityOfPlayerAfterDelay() { Object().SetActive(true); }
void SkinPainter::AttachBat(Ref<CBatsman> batsman) {
    if (const auto hub = CGameModuleHandler::Instance()) hub->BatsmanModuleHandler()->AttachBat(batsman);
}
DESCRIBE(SkinPainter)
