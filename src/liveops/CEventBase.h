#pragma once

class JSON;

class CEventBase { // a timed event
public:
    void Initilise(const JSON& definition);
};
