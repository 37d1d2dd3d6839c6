#pragma once

// Reminders on the device. None is scheduled yet; the counter of ids is kept.
class CLocalNotificationManager {
public:
    static CLocalNotificationManager& p_GetInstance();
    void NotifyPlayerTrainingCompleted(const std::string& playerName, int level, int delay, int id);
    void NotifyUpgradedToTier(const std::string& playerName, int tier, int delay, int id);
    void NotifyInactiveForNumberOfDays(int days) {}
    void CancelAllNotifications(int id) {}
    void ClearAllTheNotifications() {}
};
