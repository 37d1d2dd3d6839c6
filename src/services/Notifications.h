#pragma once

// Reminders that the device would show while the game is closed. They are not implemented; only their ids are still counted in
// the preferences.
class CLocalNotificationManager {
public:
    static CLocalNotificationManager& p_GetInstance();
    void NotifyPlayerTrainingCompleted(const std::string& playerName, int level, int delay, int id);
    void NotifyUpgradedToTier(const std::string& playerName, int tier, int delay, int id);
    void NotifyInactiveForNumberOfDays(int days) {}
    void CancelAllNotifications(int id) {}
    void ClearAllTheNotifications() {}
};
