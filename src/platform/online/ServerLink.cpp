#include "platform/online/ServerLink.h"

#include "platform/online/Identity.h"

namespace Online {
ServerLink::ServerLink(const std::string& address, std::string_view secret, TransportFactory make) {
    const Credentials who = Credentials::OfDevice(secret);
    OwnPublicKey = who.User.PublicKey;
    Received = std::make_shared<ReceivedPacketQueue>(OwnPublicKey);
    Connection = make(address, who, Received);
}
ServerLink::~ServerLink() = default;

void ServerLink::StartRequest(const std::string& request, const std::string& body, bool isRepeatable, ResponseCallback answered) {
    const std::string reply = "to." + DevicePublicKey() + ".server." + std::to_string(++LastRequestId);
    auto& question =
        PendingRequests[reply] = {"ask." + DevicePublicKey() + "." + request, body, isRepeatable, std::move(answered)};
    SendRequest(reply, question);
}
void ServerLink::SendRequest(const std::string& reply, PendingRequest& question) {
    question.SecondsUntilRetry = 0;
    if (IsConnected())
        Connection->Publish(question.Request, question.Body, reply);
    else
        question.SecondsUntilRetry = 0.1;
}

void ServerLink::ConnectPeer(const std::string& device, const std::string& room, std::function<void(const std::string&)> heard) {
    OnPacket = std::move(heard);
    SubjectToPeer = "to." + device + "." + DevicePublicKey() + "." + room;
    SubjectFromPeer = "to." + DevicePublicKey() + "." + device + "." + room;
    SubscribeToPeer(device + "." + room);
}
void ServerLink::DisconnectPeer() {
    SubjectToPeer.clear();
    SubjectFromPeer.clear();
    SubscribeToPeer("");
}
void ServerLink::SubscribeToPeer(const std::string& sender) {
    Received->AcceptOnlyFrom(sender);
    Connection->SubscribeToPeer(sender);
}
// Packets that are lost while no server is connected are resent by `ReliableChannel`.
void ServerLink::Send(const std::string& packet) {
    if (!SubjectToPeer.empty()) Connection->Publish(SubjectToPeer, packet);
}

void ServerLink::Update(double seconds) {
    Connection->Update(seconds);
    const bool isBack = IsConnected() && SecondsSinceConnectionLost > 0;
    SecondsSinceConnectionLost = IsConnected() ? 0 : SecondsSinceConnectionLost + seconds;
    if ((SecondsSincePing += seconds) > 1 && IsConnected()) { // to measure the round trip, this device sends a packet to itself
        SecondsSincePing = 0;
        Connection->Publish("to." + DevicePublicKey() + "." + DevicePublicKey() + ".echo", Received->MakePingPayload());
    }
    for (Packet& packet : Received->TakeAll()) {
        const auto question = PendingRequests.find(packet.Subject);
        if (question == PendingRequests.end()) {
            const auto hears = OnPacket; // a copy, because the callback may replace `OnPacket` when it connects another peer
            if (packet.Subject == SubjectFromPeer && !packet.IsNoRespondersReply) hears(packet.Text);
        } else if (packet.IsNoRespondersReply)
            // No worker process is there to answer, perhaps because the workers restart: send the request again soon.
            question->second.SecondsUntilRetry = 0.25;
        else
            PendingRequests.extract(question).mapped().Callback(std::move(packet.Text));
    }
    std::vector<ResponseCallback> lost;
    for (auto at = PendingRequests.begin(); at != PendingRequests.end();) {
        auto& [reply, question] = *at++;
        question.SecondsWaited += seconds;
        if (question.SecondsWaited > RequestTimeout || SecondsSinceConnectionLost > OutageSecondsUntilRequestsFail) {
            lost.push_back(std::move(question.Callback));
            PendingRequests.erase(reply);
        } else if (question.SecondsUntilRetry > 0 && (question.SecondsUntilRetry -= seconds) <= 0)
            SendRequest(reply, question);
        else if (question.SecondsUntilRetry <= 0 && question.CanBeResent &&
                 (isBack || (std::fmod(question.SecondsWaited, 4) < seconds && question.SecondsWaited > 1)))
            SendRequest(reply, question);
    }
    for (const ResponseCallback& back : lost) back({});
}
} // namespace Online
