#pragma once

// shows developers what the device has stored about its last exchange with a server
class DefaultPlayerPrefsKeys : public Behaviour {
public:
    std::string UpdatedOnUserDataLocal, UpdatedOnGameDataLocal, BackgroundPushPayLoad;
    void GetAllDefaultPlayerPrefsKeysValues();
    void SetAllDefaultPlayerPrefsKeysValues() {}
};
