// The messages of an online match, as they must look before anything listens to them.
#pragma once

struct RelayValue;

struct RPCMessage {
    enum class From { Anyone, Master, Peer };         // who of the two may say it
    enum class Phase { Room, Toss, Selection, Play }; // of a match, to which it belongs
    std::string_view Id, Values;                      // b: truth, i: whole number, f: number, v: vector, s: text
    Phase When;
    From Sender = From::Anyone;

    static const RPCMessage* Find(std::string_view id);
    bool Fits(const std::vector<RelayValue>& values) const;
    bool MayCome(const std::vector<RelayValue>& values) const; // from the other device, at this moment
};
