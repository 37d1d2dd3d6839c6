// The root of every ground. It turns end for end after each over.
#pragma once

class CBowlingPitch;
struct CBannerObject;

class CStadiumControl : public Behaviour {
public:
    Ref<SceneObject> GroundBorderBanner; // keeps its place when the ground turns
    std::vector<std::shared_ptr<CBannerObject>> m_ListOfBanners;
    Ref<SceneObject> m_transform;
    Ref<CBowlingPitch> BowlingPitch;

    void RotateStadium();
    void SetStatiumInIngameModule();
    void changeBannerTexture();

protected:
    void Awake() override;
    void Start() override;
};

// Dressings that come and go with the scene.
class CWeather : public Behaviour {
public:
    std::string m_WeatherTemplate; // templates/...
    Ref<SceneObject> m_WeatherwObject;

protected:
    void Start() override;
    void OnDestroy() override;
};
class CStaduimView : public Behaviour {
public:
    std::string m_StaduimViewTemplate;
    Ref<SceneObject> m_StaduimViewObject;

protected:
    void Start() override;
    void OnDestroy() override;
};
