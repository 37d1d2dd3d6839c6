#pragma once

// Obsolete: reads preferences that the game no longer writes.
class DefaultPlayerPrefsKeys : public Behaviour {
public:
    std::string UpdatedOnUserDataLocal, UpdatedOnGameDataLocal, BackgroundPushPayLoad;
    void GetAllDefaultPlayerPrefsKeysValues();
    void SetAllDefaultPlayerPrefsKeysValues() {}
};
