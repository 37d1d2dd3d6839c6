/*
 * Carries the messages of a match over one relay message whose two values are an id and a list of
 * values. Sending goes from `PushRPC` through `CallRPC` to the relay; arriving messages are
 * checked in `ReceiveMessage` and handed by `RPC_CallRPC` to the receiver registered for the id. A
 * message without a living listener is stored and handed over at the next registration. Commands
 * in the queue are sent from `FixedUpdate` through the same `CallRPC`.
 */
#include "multiplayer/CRPCManager.h"

#include "flow/CGameFSM.h"
#include "flow/CGameFSMEnums.h"
#include "foundation/DebugUtils.h"
#include "multiplayer/RPCMessages.h"
#include "platform/assets/Assets.h"
#include "platform/core/Describe.h"
#include "platform/online/Messages.h"
#include "platform/services/Relay.h"
#include "platform/services/Service.h"

namespace {
constexpr const char* RelayMessageName = "RPC_CallRPC";
// Messages beyond these limits are dropped. The size is in bytes.
constexpr size_t MaxUndeliveredMessagesPerKind = 16, MaxUndeliveredMessageSize = 10'000;
} // namespace

Ref<CRPCManager> CRPCManager::Instance;

void CRPCManager::Awake() {
    if (Instance) return Destroy(Ref(&Object()));
    Instance = this;
    auto& rooms = Service<Relay>();
    rooms.Register(RelayMessageName, [self = Ref(this)](const Message& arguments) {
        if (self) self->ReceiveMessage(arguments);
    });
    rooms.PlayerJoined.Add(Ref<Behaviour>(this), [this](const std::string&) { MessagesAwaitingListener.clear(); });
}

void CRPCManager::RegisterCallBackForRPC(const std::string& id, Receiver receiver, std::optional<Ref<Behaviour>> listener) {
    const auto game = CGameFSM::S_FSM;
    if (game && game->IsCurrentState(CGameState_StateEvents::GAMEPLAY_STATE) && game->IsOfflineGame()) return;
    m_CallbackDictionary[id] = std::move(receiver);
    // Without this, a receiver registered without a listener would keep the previous owner and
    // count as gone once that owner is destroyed.
    Owners.erase(id);
    if (listener) Owners[id] = *listener;
    // `extract` takes the list out of the map first, so a message that is stored again during the
    // loop goes into a new list and not into the one being read.
    if (const auto early = MessagesAwaitingListener.extract(id))
        for (const Message& message : early.mapped()) RPC_CallRPC(id, message);
}

void CRPCManager::PushRPC(const std::string& id, RelayTarget target, const Message& parameters) {
    if (!CGameFSM::S_FSM || CGameFSM::S_FSM->IsOfflineGame()) return;
    // A failed check is only logged, and the message is still sent.
    if (const auto check = CanBeRead.find(id); check != CanBeRead.end() && !check->second(parameters))
        DebugUtils::Error(id + " is sent with values that its receiver does not take");
    CallRPC({target, parameters, id});
}
void CRPCManager::CallRPC(const Command& command) {
    // The relay may deliver to this device before `Call` returns; the flag then lets the message
    // skip `IsAllowedNow`. The old value is restored instead of false, because a receiver may
    // itself send while an outer delivery is running.
    const bool wasOwn = std::exchange(IsMessageFromThisDevice, true);
    Service<Relay>().Call(command.Target, RelayMessageName, {{command.CallBackID}, {command.Parameters}});
    IsMessageFromThisDevice = wasOwn;
    Service<Relay>().Flush();
}

void CRPCManager::ReceiveMessage(const Message& arguments) {
    // the user has gone back to the menu, but the room is only left in the next frame
    if (CGameFSM::S_FSM && CGameFSM::S_FSM->IsOfflineGame()) return;
    const auto* id = arguments.size() == 2 ? std::get_if<std::string>(&arguments[0].Value) : nullptr;
    const auto* values = id ? std::get_if<RelayValues>(&arguments[1].Value) : nullptr;
    const auto* message = values ? RPCMessageType::Find(*id) : nullptr;
    if (!message || (!IsMessageFromThisDevice && !message->IsAllowedNow(*values))) return LogUnreadableMessage(id ? *id : "");
    // While `RPC_CallRPC` runs, messages of the other device may arrive. They must not count as sent by this device.
    const bool wasOwn = std::exchange(IsMessageFromThisDevice, false);
    RPC_CallRPC(*id, *values);
    IsMessageFromThisDevice = wasOwn;
}
void CRPCManager::LogUnreadableMessage(const std::string& id) {
    DebugUtils::Error("A message that cannot be: " + id.substr(0, 100));
}
void CRPCManager::RPC_CallRPC(const std::string& id, const Message& parameters) {
    const auto bound = m_CallbackDictionary.find(id);
    const auto owner = Owners.find(id);
    // True if the page that listened to this message has been destroyed, and the next match's page has not registered yet.
    const bool isGone = owner != Owners.end() && !owner->second;
    if (bound == m_CallbackDictionary.end() || isGone) {
        DebugUtils::Error("Key not present : " + id);
        // With 16 messages stored for an id, the 17th is dropped and the earlier ones stay.
        if (auto& waiting = MessagesAwaitingListener[id];
            waiting.size() < MaxUndeliveredMessagesPerKind && Online::ToBytes(parameters).size() <= MaxUndeliveredMessageSize)
            waiting.push_back(parameters);
    } else if (const Receiver receiver = bound->second)
        receiver(parameters);
}

void CRPCManager::FixedUpdate() {
    if (!m_CommandsQueue.empty() && !m_CommandsBeingExected) Run(ExecuteCommands());
}
Routine CRPCManager::ExecuteCommands() {
    m_CommandsBeingExected = true;
    for (; !m_CommandsQueue.empty(); m_CommandsQueue.pop_front()) Run(Command::Execute(m_CommandsQueue.front()));
    m_CommandsBeingExected = false;
    co_await NextFrame();
}
// The command is taken by value, because the queue's front element is removed while this routine
// may still be waiting.
Routine CRPCManager::Command::Execute(Command command) {
    Instance->CallRPC(command);
    co_await NextFrame();
}
DESCRIBE(CRPCManager)
