#pragma once

class CEventsPLV { // gives each match of an event a short number for the analytics; the numbers are saved on the device
public:
    struct DataPoint {
        int MatchId = 0, Id = 0;
    };
    std::vector<DataPoint> m_lstData; // in the order in which the numbers were assigned
    int Unq = 0;                      // the number of the match that got its number last

    void Init();
    int GetId(int matchId);
    void Reset();
    void Save() const;
};
