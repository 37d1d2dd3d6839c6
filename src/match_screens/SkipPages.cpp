/*
 * Passes taps on the skip buttons to the game's state machine. Offline the tap acts directly;
 * online the master device sends a message, and its handler does the skipping.
 */
#include "match_screens/SkipPages.h"
#include "flow/CGameFSM.h"
#include "foundation/CUIPageId.h"
#include "match/SkipAhead.h"
#include "multiplayer/CRPCManager.h"
#include "platform/core/Describe.h"
#include "platform/services/Relay.h"
#include "presentation/MenuSounds.h"

namespace {
constexpr const char* SkipMessageName = "RPC_OnSkipButtonClicked";
}

void CNewSkipPage::Awake() {
    if (CGameFSM::S_FSM)
        CGameFSM::S_FSM->Run(RegisterMessageHandlers(this)); // run by `CGameFSM`, because a hidden page does not run coroutines
}
Routine CNewSkipPage::RegisterMessageHandlers(Ref<CNewSkipPage> page) {
    // The message manager may not exist yet when the page awakes, so registration waits for it.
    // The page may be destroyed during the wait, hence the check that follows.
    co_await Until([] { return static_cast<bool>(CRPCManager::Instance); });
    if (page) CRPCManager::Listen(page.Get(), SkipMessageName, &CNewSkipPage::RPC_OnSkipButtonClicked);
}
void CNewSkipPage::OnSkipButtonClick() {
    const auto game = CGameFSM::S_FSM;
    // the sound is not played in `CGameFSM::OnSkipButtonClick`, which is also called when a scene ends without a tap
    MenuSounds::PlayClick();
    if (!game->IsMultiplayerOnlineGame()) {
        SkipAhead::Start();
        return game->OnSkipButtonClick();
    }
    // No direct skip here: the message goes to All, and the skip happens in
    // RPC_OnSkipButtonClicked. A tap on a device that is not the master just plays the click.
    if (game->IsMasterClientOfMultiplayer()) CRPCManager::Send(SkipMessageName, RelayTarget::All);
}
void CNewSkipPage::RPC_OnSkipButtonClicked() { CGameFSM::S_FSM->OnSkipButtonClick(); }

void CSkipPage::Initialize() {
    CUIPage::Initialize();
    m_PageId = EUIPageId::SKIP;
}
void CSkipPage::OnSkipButtonClick() {
    MenuSounds::PlayClick();
    GameFSM()->OnSkipButtonClick();
}
void CStadiumViewPage::OnClickSkip() { GameFSM()->StadiumViewClickSkipCallback(); }

DESCRIBE(CNewSkipPage)
DESCRIBE_ACTIONS(CNewSkipPage, OnSkipButtonClick)
DESCRIBE(CSkipPage)
DESCRIBE_ACTIONS(CSkipPage, OnSkipButtonClick)
DESCRIBE(CStadiumViewPage)
DESCRIBE_ACTIONS(CStadiumViewPage, OnClickSkip)
