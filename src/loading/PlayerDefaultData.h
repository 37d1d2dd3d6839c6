// The profile that a new user starts with.
#pragma once

class CUserProfileData;

class PlayerDefaultData : public Behaviour {
public:
    std::shared_ptr<CUserProfileData> profileData;
    void setUserProfileData(std::shared_ptr<CUserProfileData> profile) { profileData = std::move(profile); }
};
