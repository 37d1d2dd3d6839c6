#pragma once

class DefaultPlayerPrefsKeys : public Behaviour { // what the device keeps about its last exchange with a server, to look at
public:
    std::string UpdatedOnUserDataLocal, UpdatedOnGameDataLocal, BackgroundPushPayLoad;
    void GetAllDefaultPlayerPrefsKeysValues();
    void SetAllDefaultPlayerPrefsKeysValues() {}
};
