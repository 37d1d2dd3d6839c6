// Rooms of two devices, through the message servers. The server only says who meets whom; the room itself lives on its devices:
// its master writes its properties, each player his own.
#pragma once
#include "platform/online/Line.h"
#include "platform/online/Post.h"
#include "platform/services/Relay.h"

namespace Online {

class OnlineRelay : public Relay {
public:
    explicit OnlineRelay(std::function<std::shared_ptr<Post>()> link); // which may come later, with the sign-in
    ~OnlineRelay() override;

    RelayState State() const override;
    void Connect(std::string version) override;
    void JoinOrCreate(std::string kind, RelayProperties room, std::string side, std::string which) override;
    void AskForOpenRooms(std::string kind, std::function<void(std::vector<std::string>)> then) override;
    void SetOpen(bool open) override { IsRoomOpen = open; }
    void Leave() override;
    void GoOnAlone() override;
    std::string Room() const override { return RoomName; }
    std::string Me() const override;
    bool IsMaster() const override { return IsInRoom && Rules; }
    void AskForMaster() override;
    int RoundTrip() const override;
    std::vector<std::string> Players() const override;
    RelayProperties Properties(std::string player) const override;
    void SetProperties(RelayProperties changes, std::string player) override;
    void Register(std::string name, std::function<void(const RelayValues&)> receiver) override;
    void Call(RelayTarget target, std::string name, RelayValues values) override;
    void Show(RelayValues values) override;
    void Flush() override {} // nothing is ever held back

    void ComeBack(double after); // so many seconds of standing still; before this device hears what has come meanwhile
    void Turn(double seconds);   // of real time, once a frame

private:
    enum class Word : uint8_t { Room, Mine, RoomChanges, Call, AskForMaster, HandOver, Bye, GivenUp };
    std::function<std::shared_ptr<Post>()> FindLink;
    std::shared_ptr<Post> Link;
    std::string Version, Kind, Side, Which;
    bool IsWanted = false, IsInRoom = false, IsRoomOpen = true, Rules = false, IsSeeking = false, IsAsking = false,
         HasMet = false, IsGranting = false, IsAskedToHandOver = false;
    double SinceSought = 0, SinceMet = 0;
    double SinceTrouble = 0;      // with this device's own connection
    double SinceAway = 0;         // for so long that the other one has gone on alone, if he was there
    std::shared_ptr<bool> Search; // an answer to an earlier one counts no more
    std::string Other, RoomName;
    RelayProperties Shared, Mine, Theirs;
    RelayProperties Offered; // the room as this device opens it: whoever was its master meanwhile may have changed it
    std::unique_ptr<Line> Talk;
    std::unique_ptr<Line> Farewell; // to who has been left: the last word is repeated until he has heard it
    double SinceFarewell = 0;
    std::map<std::string, std::function<void(const RelayValues&)>> Receivers;
    std::vector<std::pair<std::string, RelayProperties>> Changed; // told in the next turn

    void Seek();
    void Meet(const std::string& other, bool asMaster, const std::string& room);
    void HandOver();
    void Lose(bool isTold);
    void BeLeft(bool isTold, bool hasSaidGoodbye = false); // by the other one, who may be nobody to play with
    void BeCutOff(const char* cause);
    void Hear(const std::string& text);
    void Say(Word word, RelayValues values = {});
    void Change(RelayProperties& properties, const RelayProperties& changes, const std::string& player);
    void TellChanges();
    void Receive(const std::string& name, const RelayValues& values);
};
} // namespace Online
