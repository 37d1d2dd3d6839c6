// All messages of an online match, and who may send them, when, and with which values.
#pragma once

struct RelayValue;

struct RPCMessage {
    // which of the two devices may send the message; `Peer` is the one that is not the master
    enum class From { Anyone, Master, Peer };
    enum class Phase { Room, Toss, Selection, Play }; // the part of a match in which the message may be sent
    std::string_view Id, ValueTypes;                  // one letter per value: b bool, i integer, f float, v vector, s string
    Phase AllowedMatchPhase;
    From Sender = From::Anyone;

    static const RPCMessage* Find(std::string_view id);
    bool HasValidTypes(const std::vector<RelayValue>& values) const;
    // Whether the other device may send the message with these values at this moment.
    bool IsAllowedNow(const std::vector<RelayValue>& values) const;
};
