#pragma once

class CEventsPLV { // gives each match of the events a short number, which outlives a restart
public:
    struct DataPoint {
        int MatchId = 0, Id = 0;
    };
    std::vector<DataPoint> m_lstData; // in the order in which they were given
    int Unq = 0;                      // the last one

    void Init();
    int GetId(int matchId);
    void Reset();
    void Save() const;
};
