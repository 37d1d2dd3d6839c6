// The root of every stadium. It turns by 180 degrees after each over, so that the bowler always runs up from the same side.
#pragma once

class CBowlingPitch;
struct CBannerObject;

class CStadiumControl : public Behaviour {
public:
    Ref<SceneObject> GroundBorderBanner; // does not turn with the stadium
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

// Weather and view of a stadium: each creates an object from a template, and destroys it with the scene.
class CWeather : public Behaviour {
public:
    std::string m_WeatherTemplate; // path of the template, below the folder templates/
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
