#include "platform/online/OnlineRelay.h"

#include <nlohmann/json.hpp>

#include "platform/application/Application.h"
#include "platform/online/Identity.h"
#include "platform/online/Messages.h"

namespace Online {
namespace {
constexpr double GoneAfter = 8; // seconds: changing to another server takes up to four, and both may have to, one after the other
constexpr double LongestFarewell = 60;
constexpr double LongAgo = 20;           // what has troubled this device before that is no reason to go on without it
constexpr size_t LongestChange = 50'000; // of properties, which stay in memory
void Warn(const std::string& text) { Log::Write(LogLevel::Warning, text); }
} // namespace

OnlineRelay::OnlineRelay(std::function<std::shared_ptr<Post>()> link) : FindLink(std::move(link)) {}
OnlineRelay::~OnlineRelay() {
    Leave();
    if (Link) Link->Part();
}

RelayState OnlineRelay::State() const {
    if (!IsWanted) return RelayState::Idle;
    if (IsInRoom) return RelayState::InRoom;
    return Link && Link->IsThere() ? RelayState::Ready : RelayState::Connecting;
}
void OnlineRelay::Connect(std::string version) {
    Version = std::move(version);
    IsWanted = true;
    Link = FindLink();
}
std::string OnlineRelay::Me() const { return Link ? Link->Name() : ""; }
int OnlineRelay::RoundTrip() const { // also before anybody is looked for
    const auto link = FindLink();
    return link ? link->RoundTrip() : 0;
}

// --- Who meets whom

void OnlineRelay::JoinOrCreate(std::string kind, RelayProperties room, std::string side, std::string which) {
    if (State() != RelayState::Ready) return;
    Kind = Version + " " + kind;
    Side = std::move(side);
    Which = std::move(which);
    Shared = Offered = std::move(room);
    IsRoomOpen = true;
    if (std::exchange(IsSeeking, true)) return;
    Search = std::make_shared<bool>();
    IsAsking = false;
    SinceSought = 1;
}
void OnlineRelay::AskForOpenRooms(std::string kind, std::function<void(std::vector<std::string>)> then) {
    if (!Link || !Link->IsThere()) return;
    const std::string body = nlohmann::json::array({Version + " " + kind}).dump();
    Link->Ask("OpenRooms", body, false, [then = std::move(then)](const std::optional<std::string>& answer) {
        const auto reply = nlohmann::json::parse(answer.value_or(""), nullptr, false);
        const auto found = reply.is_object() ? reply.find("Value") : reply.end();
        if (found == reply.end() || !found->is_array()) return;
        std::vector<std::string> rooms;
        for (const auto& room : *found)
            if (room.is_string()) rooms.push_back(room.get<std::string>());
        then(std::move(rooms));
    });
}
void OnlineRelay::Seek() {
    SinceSought = 0;
    IsAsking = true; // one question at a time: a second would find a second opponent
    const std::string body = nlohmann::json{Kind, Side, Which}.dump(-1, ' ', false, nlohmann::json::error_handler_t::replace);
    Link->Ask("Seek", body, false, [this, search = std::weak_ptr(Search)](const std::optional<std::string>& answer) {
        if (search.expired()) return;
        IsAsking = false;
        if (!answer || !Other.empty()) return;
        const auto reply = nlohmann::json::parse(*answer, nullptr, false);
        const auto found = reply.is_object() ? reply.find("Value") : reply.end();
        if (found == reply.end() || !found->is_array()) return Warn("Nobody can be met: " + answer->substr(0, 200));
        if (found->empty() && !Which.empty() && Which != OwnRoom) {
            Leave();
            return RoomGone();
        }
        if (!std::exchange(IsInRoom, true)) Rules = true;
        if (found->size() == 1 && found->front().is_string()) RoomName = found->front().get<std::string>();
        if (found->size() != 3 || !(*found)[0].is_string() || !(*found)[1].is_boolean() || !(*found)[2].is_string()) return;
        const auto other = (*found)[0].get<std::string>();
        if (IsDeviceName(other) && other != Me()) Meet(other, (*found)[1].get<bool>(), (*found)[2].get<std::string>());
    });
}
void OnlineRelay::Meet(const std::string& other, bool asMaster, const std::string& room) {
    Other = other;
    RoomName = room;
    Rules = asMaster;
    HasMet = IsGranting = IsAskedToHandOver = false;
    SinceMet = 0;
    SinceAway = INFINITY;
    Theirs.clear();
    Farewell.reset();
    Talk = std::make_unique<Line>();
    Talk->Send = [this](const std::string& packet) { Link->Send(packet); };
    Talk->Heard = [this](const std::string& text) { Hear(text); };
    Talk->Shown = [this](const std::string& text) {
        if (const auto values = Read(text); values && HasMet) Shown(*values);
    };
    Link->Meet(other, room, [this](const std::string& packet) {
        if (Line* line = Talk ? Talk.get() : Farewell.get()) line->Take(packet);
    });
    if (asMaster)
        Say(Word::Room, {{ListOf(Shared)}, {ListOf(Mine)}});
    else
        Say(Word::Mine, {{ListOf(Mine)}});
}
void OnlineRelay::Lose(bool isTold) {
    if (Other.empty()) return;
    Farewell = std::move(Talk);
    SinceFarewell = 0;
    const std::string gone = std::exchange(Other, "");
    if (!Rules && IsRoomOpen) Shared = Offered; // for whoever comes next
    Rules = true;
    if (std::exchange(HasMet, false) && isTold) PlayerLeft(gone);
}
void OnlineRelay::BeLeft(bool isTold, bool hasSaidGoodbye) {
    // The server knows whether they have played, and leads this device to others first if not.
    Link->Ask("MetInVain", nlohmann::json{RoomName, hasSaidGoodbye}.dump(), true, [](const auto&) {});
    Lose(isTold);
}
void OnlineRelay::BeCutOff(const char* cause) {
    IsInRoom = IsSeeking = false;
    Search.reset();
    Lose(false);
    Disconnected(cause);
}
void OnlineRelay::Leave() {
    if (Talk) Say(Word::Bye);
    if (IsSeeking && Link) Link->Ask("Stop", "[]", false, [](const auto&) {}); // nobody is to wait for this device
    Search.reset();
    IsSeeking = IsInRoom = false;
    Lose(false);
    Shared.clear();
}
void OnlineRelay::GoOnAlone() {
    if (!Talk) return;
    Say(Word::GivenUp); // or he would come back and wait for this device
    BeLeft(true);
}
void OnlineRelay::AskForMaster() {
    if (!IsInRoom || Rules) return;
    IsGranting = true;
    Say(Word::AskForMaster);
}
std::vector<std::string> OnlineRelay::Players() const {
    if (!IsInRoom) return {};
    return HasMet ? std::vector{Me(), Other} : std::vector{Me()};
}

// --- Properties and calls

RelayProperties OnlineRelay::Properties(std::string player) const {
    if (player == Me()) return Mine;
    if (!IsInRoom) return {};
    return player.empty() ? Shared : player == Other ? Theirs : RelayProperties();
}
void OnlineRelay::Change(RelayProperties& properties, const RelayProperties& changes, const std::string& player) {
    for (const auto& [name, value] : changes)
        if (value.Value.index() == 0)
            properties.erase(name);
        else if (properties.size() < 200 || properties.contains(name))
            properties[name] = value;
    Changed.emplace_back(player, changes);
}
void OnlineRelay::SetProperties(RelayProperties changes, std::string player) {
    if (!player.empty() && player != Me()) return Warn("Only a player himself says who he is");
    if (player.empty() && !IsMaster()) return Warn("Only the master of a room changes it");
    Change(player.empty() ? Shared : Mine, changes, player);
    if (Talk) Say(player.empty() ? Word::RoomChanges : Word::Mine, {{ListOf(changes)}});
}
void OnlineRelay::Register(std::string name, std::function<void(const RelayValues&)> receiver) {
    Receivers[std::move(name)] = std::move(receiver);
}
void OnlineRelay::TellChanges() {
    for (auto& [player, changes] : std::exchange(Changed, {})) PropertiesChanged(player, changes);
}
void OnlineRelay::Receive(const std::string& name, const RelayValues& values) {
    const auto receiver = Receivers.find(name);
    if (receiver == Receivers.end() || !receiver->second) return Warn("\"" + name.substr(0, 100) + "\" has no receiver");
    const auto call = receiver->second;
    try {
        call(values);
    } catch (...) { LogCaught("message from another device"); }
}
void OnlineRelay::Call(RelayTarget target, std::string name, RelayValues values) {
    if (!IsInRoom) return Warn("\"" + name + "\" was called outside a room");
    if (target == RelayTarget::All || (target == RelayTarget::Master && Rules)) Receive(name, values);
    if (Talk && !(target == RelayTarget::Master && Rules)) Say(Word::Call, {{name}, {std::move(values)}});
}
void OnlineRelay::Show(RelayValues values) {
    if (Talk) Talk->Show(Written(values));
}

// --- Between the two devices

void OnlineRelay::Say(Word word, RelayValues values) {
    std::string text = Written(values);
    if (text.size() > LongestMessage) return Warn("A message of " + std::to_string(text.size()) + " bytes is too long to send");
    Talk->Say(static_cast<char>(word) + text);
}
void OnlineRelay::Hear(const std::string& text) {
    const auto values = Read(std::string_view(text).substr(std::min<size_t>(1, text.size())));
    const auto refuse = [&] { Warn("The other device sent what cannot be: dropped"); };
    const auto properties = [&](size_t at) -> std::optional<RelayProperties> {
        const auto* list = at < values->size() ? std::get_if<RelayValues>(&(*values)[at].Value) : nullptr;
        return list ? PropertiesIn(*list) : std::nullopt;
    };
    if (Other.empty()) return; // he has been left
    if (text.empty() || !values) return refuse();
    const auto word = static_cast<Word>(text[0]);
    if (word <= Word::RoomChanges && text.size() > LongestChange) return refuse();
    if (!HasMet) { // first it says who it is
        const auto room = Rules ? std::optional(Shared) : word == Word::Room ? properties(0) : std::nullopt;
        const auto theirs = word == (Rules ? Word::Mine : Word::Room) ? properties(Rules ? 0 : 1) : std::nullopt;
        if (word == Word::Bye || word == Word::GivenUp) return BeLeft(false);
        if (!room || !theirs) return refuse();
        Theirs = *theirs;
        Shared = *room;
        HasMet = true;
        if (!Rules) Changed.emplace_back("", Shared);
        return PlayerJoined(Other);
    }
    switch (word) {
    case Word::Mine:
        if (const auto changes = properties(0)) return Change(Theirs, *changes, Other);
        break;
    case Word::RoomChanges:
        if (const auto changes = properties(0); changes && !Rules) return Change(Shared, *changes, "");
        break;
    case Word::Call: {
        const auto* name = values->size() == 2 ? std::get_if<std::string>(&(*values)[0].Value) : nullptr;
        const auto* given = name ? std::get_if<RelayValues>(&(*values)[1].Value) : nullptr;
        if (!given) break;
        TellChanges(); // what was said first is heard first
        return Receive(*name, *given);
    }
    case Word::AskForMaster: IsAskedToHandOver = true; return HandOver();
    case Word::HandOver:
        if (!std::exchange(IsGranting, false)) break;
        Rules = true;
        return;
    case Word::Bye: TellChanges(); return BeLeft(true, true);
    case Word::GivenUp: // the other has gone on without this device; but nobody wins by merely saying so
        TellChanges();
        return SinceTrouble < LongAgo ? BeCutOff("ClientTimeout") : BeLeft(true);
    default: break;
    }
    refuse();
}

void OnlineRelay::HandOver() { // perhaps this device is not that far yet: the other asks only once
    if (!IsAskedToHandOver || !Rules || !HasMet || (MayHandOver && !MayHandOver())) return;
    IsAskedToHandOver = Rules = false;
    Say(Word::HandOver);
}

void OnlineRelay::ComeBack(double after) {
    SinceTrouble = 0;
    if (after > GoneAfter) SinceAway = 0;
}
void OnlineRelay::Turn(double seconds) {
    if (Farewell) {
        Farewell->Tick(seconds);
        if ((SinceFarewell += seconds) > LongestFarewell || (SinceFarewell > 1 && Farewell->IsConfirmed())) {
            Farewell.reset();
            Link->Part();
        }
    }
    if (!IsWanted) return;
    if (!Link) Link = FindLink(); // comes with the sign-in
    if (!Link) return;
    SinceTrouble = Link->IsThere() ? SinceTrouble + seconds : 0;
    if (Talk) Talk->Tick(seconds);
    HandOver();
    TellChanges();
    if (Link->Outage() > GoneAfter && IsInRoom) {
        IsWanted = false;
        if (Talk) Say(Word::Bye); // if the connection comes back before the other has noticed
        return BeCutOff("ServerTimeout");
    }
    if (!Link->IsThere() && Talk) Talk->ForgiveSilence(seconds);
    if (Link->IsThere()) {
        SinceMet += seconds;
        SinceAway += seconds;
    }
    const bool saysNothing = !HasMet && SinceMet > GoneAfter; // though he may be there
    // This device was away, and nothing has come since but what was under way: the other one may have won, or was away, too.
    if (HasMet && Talk->Silence() > GoneAfter && SinceAway < Talk->Silence() + 2) return BeCutOff("PeerTimeout");
    if (Talk && (Talk->Silence() > GoneAfter || Talk->IsStuck() || saysNothing)) GoOnAlone();
    SinceSought += seconds;
    if (IsSeeking && !IsAsking && Other.empty() && IsRoomOpen && SinceSought >= 1 && Link->IsThere()) Seek();
}
} // namespace Online
