// All messages of an online match, and who may send them, when, and with which values.
#pragma once

struct RelayValue;

struct RPCMessageType {
    // which of the two devices may send the message; `Peer` is the one that is not the master
    enum class From { Anyone, Master, Peer };
    enum class Phase { Room, Toss, Selection, Play }; // the part of a match in which the message may be sent
    std::string_view Id, ArgumentTypeLetters;         // one letter per value: b bool, i integer, f float, v vector, s string
    Phase MatchPhaseForMessage;
    From Sender = From::Anyone;

    static const RPCMessageType* Find(std::string_view id);
    bool HasValidTypes(const std::vector<RelayValue>& values) const;
    // Whether the other device may send the message with these values at this moment.
    bool IsAllowedNow(const std::vector<RelayValue>& values) const;
};
