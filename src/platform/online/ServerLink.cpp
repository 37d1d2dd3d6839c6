#include "platform/online/ServerLink.h"

#include "platform/online/Identity.h"

namespace Online {
ServerLink::ServerLink(const std::string& address, std::string_view secret, WireMaker make) {
    const Credentials who = Credentials::OfDevice(secret);
    Me = who.Self.Name;
    Arrived = std::make_shared<Mailbox>(Me);
    Carrier = make(address, who, Arrived);
}
ServerLink::~ServerLink() = default;

void ServerLink::Ask(const std::string& request, const std::string& body, bool isRepeatable, Answered answered) {
    const std::string reply = "to." + Name() + ".server." + std::to_string(++Asked);
    auto& question = Questions[reply] = {"ask." + Name() + "." + request, body, isRepeatable, std::move(answered)};
    Put(reply, question);
}
void ServerLink::Put(const std::string& reply, Question& question) {
    question.Pause = 0;
    if (IsThere())
        Carrier->Publish(question.Request, question.Body, reply);
    else
        question.Pause = 0.1;
}

void ServerLink::Meet(const std::string& device, const std::string& room, std::function<void(const std::string&)> heard) {
    Hears = std::move(heard);
    Outwards = "to." + device + "." + Name() + "." + room;
    Inwards = "to." + Name() + "." + device + "." + room;
    HearPartner(device + "." + room);
}
void ServerLink::Part() {
    Outwards.clear();
    Inwards.clear();
    HearPartner("");
}
void ServerLink::HearPartner(const std::string& sender) {
    Arrived->KeepOnly(sender);
    Carrier->HearPartner(sender);
}
void ServerLink::Send(const std::string& packet) { // while there is no server, the line says it again later
    if (!Outwards.empty()) Carrier->Publish(Outwards, packet);
}

void ServerLink::Turn(double seconds) {
    Carrier->Turn(seconds);
    WithoutServer = IsThere() ? 0 : WithoutServer + seconds;
    if ((SinceEcho += seconds) > 1 && IsThere()) { // a word to itself, through the server
        SinceEcho = 0;
        Carrier->Publish("to." + Name() + "." + Name() + ".echo", Arrived->Echo());
    }
    for (Packet& packet : Arrived->Take()) {
        const auto question = Questions.find(packet.Subject);
        if (question == Questions.end()) {
            const auto hears = Hears; // it may meet somebody else
            if (packet.Subject == Inwards && !packet.IsRefused) hears(packet.Text);
        } else if (packet.IsRefused)
            question->second.Pause = 0.25; // a worker is on its way back
        else
            Questions.extract(question).mapped().Back(std::move(packet.Text));
    }
    std::vector<Answered> lost;
    for (auto at = Questions.begin(); at != Questions.end();) {
        auto& [reply, question] = *at++;
        question.Waited += seconds;
        if (question.Waited > Patience || WithoutServer > LongestChange) {
            lost.push_back(std::move(question.Back));
            Questions.erase(reply);
        } else if (question.Pause > 0 && (question.Pause -= seconds) <= 0)
            Put(reply, question);
        else if (question.Pause <= 0 && question.IsRepeatable && std::fmod(question.Waited, 4) < seconds && question.Waited > 1)
            Put(reply, question);
    }
    for (const Answered& back : lost) back({});
}
} // namespace Online
