// All messages of an online match, and who may send them, and when. The values of a message follow from its receiver
// (`CRPCManager::Listen`).
#pragma once

struct RelayValue;

struct RPCMessageType {
    // which of the two devices may send the message; `Peer` is the one that is not the master
    enum class From { Anyone, Master, Peer };
    enum class Phase { Room, Toss, Selection, Play }; // the part of a match in which the message may be sent
    std::string_view Id;
    Phase MatchPhaseForMessage;
    From Sender = From::Anyone;

    static const RPCMessageType* Find(std::string_view id);
    // Whether the other device may send the message with these values at this moment.
    bool IsAllowedNow(const std::vector<RelayValue>& values) const;
};
