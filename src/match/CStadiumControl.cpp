#include "match/CStadiumControl.h"

#include "bowling/CBowlingPitch.h"
#include "foundation/DebugUtils.h"
#include "loading/AssetBundleManager.h"
#include "match/CGameModuleHandler.h"
#include "platform/assets/Assets.h"
#include "platform/core/Describe.h"
#include "platform/rendering/Rendering.h"
#include "presentation/CBannerObject.h"
#include "presentation/CascadedShadowRenderer.h"
#include "presentation/ground/Grounds.h"

DESCRIBE(CStadiumControl, GroundBorderBanner, m_ListOfBanners)
DESCRIBE(CWeather, m_WeatherTemplate)
DESCRIBE(CStaduimView, m_StaduimViewTemplate)

void CStadiumControl::Awake() {
    m_transform = &Object();
    Grounds::Turn = 0;
    SetStatiumInIngameModule();
    changeBannerTexture();
}

void CStadiumControl::Start() {
    BowlingPitch = FindFirstInScenes<CBowlingPitch>();
    if (!BowlingPitch) DebugUtils::Error("Cant Find Bowling Pitch. Bowling wont be possible for user");
}

void CStadiumControl::SetStatiumInIngameModule() {
    // there is no hub while the user looks at a stadium outside a match
    if (const auto hub = CGameModuleHandler::Instance()) hub->SetStadium(this);
}

void CStadiumControl::changeBannerTexture() {
    for (const auto& banner : m_ListOfBanners) {
        const auto picture = banner ? AssetBundleManager::Instance().GetBannerAsset(*banner) : nullptr;
        if (!picture) continue;
        const auto material = banner->m_Material ? std::make_shared<Material>(*banner->m_Material) : std::make_shared<Material>();
        material->Set("_MainTex", picture);
        for (const auto* renderers : {&banner->m_ListMeshRender, &banner->m_ListSkinMeshRender}) {
            if (renderers->size() < 2) continue;
            for (const Ref<Renderer>& renderer : *renderers)
                if (renderer) renderer->Materials = {material};
        }
    }
}

void CStadiumControl::RotateStadium() {
    const float yaw = ToEuler(m_transform->LocalRotation()).y == 0 ? 180.0f : 0.0f;
    m_transform->SetLocalRotation(FromEuler({0, yaw, 0}));
    GroundBorderBanner->SetLocalRotation(FromEuler({0, -yaw, 0}));
    Grounds::Turn = yaw; // players go on using the same entrance
    if (BowlingPitch) BowlingPitch->SwitchSide(yaw);
    // the stands have turned, so their shadows must be drawn anew
    for (const auto& shadows : FindAllInScenes<CascadedShadowRenderer>()) shadows->RefreshShadow();
}

void CWeather::Start() {
    if (const auto made = Load<SceneObject>(m_WeatherTemplate)) m_WeatherwObject = Instantiate(*made);
}
void CWeather::OnDestroy() { Destroy(m_WeatherwObject); }
void CStaduimView::Start() {
    if (const auto made = Load<SceneObject>(m_StaduimViewTemplate)) m_StaduimViewObject = Instantiate(*made);
}
void CStaduimView::OnDestroy() { Destroy(m_StaduimViewObject); }
