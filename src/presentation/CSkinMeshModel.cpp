/*
 * Dresses one renderer in the variant of a body part that fits the player's tier. Parts come
 * either from an asynchronous fetch or directly from the asset bundles. Both ways read the
 * variants from the part's `CCustomizeBodyPart`, choose in `Apply` and end in `changeParts`, which
 * replaces mesh and material.
 */
#include "presentation/CSkinMeshModel.h"

#include "data/CQBModelPlayerEnums.h"
#include "foundation/DebugUtils.h"
#include "loading/AssetBundleManager.h"
#include "platform/assets/Assets.h"
#include "platform/core/Describe.h"
#include "platform/rendering/Rendering.h"
#include "presentation/CCustomizeBodyPart.h"
#include "presentation/figure/BodyParts.h"

DESCRIBE(CSkinMeshModel, m_ModelSkinMeshRenderer)

namespace {
using Tier = CQBModelPlayer_EPlayerTier;

// The result points into the object's component, so the caller must hold the object for as long as
// it uses the list.
const std::vector<CCustomizePart>* FindPartsByTier(const std::shared_ptr<SceneObject>& object) {
    const auto part = object ? object->Get<CCustomizeBodyPart>() : Ref<CCustomizeBodyPart>();
    return part ? &part->m_lstOfTier : nullptr;
}

void Apply(CSkinMeshModel slot, const std::vector<CCustomizePart>& tiers, Tier tier) {
    if (tiers.size() == 1) return slot.changeParts(&tiers.front()); // a part with a single entry looks the same for every tier
    // Without an entry for the tier the slot keeps its present look; if several match, the last
    // one wins.
    for (const CCustomizePart& part : tiers)
        if (part.m_PlayerTier == tier) slot.changeParts(&part);
}

// Slot and key are passed by value, because the caller's own may be gone when the fetch resumes.
Task<> LoadPartIntoSlot(CSkinMeshModel slot, std::string key, Tier tier, bool showsFirstMeanwhile) {
    const auto object = co_await Fetch<SceneObject>(key);
    if (!object) {
        DebugUtils::Log(key + " - Part is NULL");
        co_return;
    }
    const auto* tiers = FindPartsByTier(object);
    if (!tiers || !slot.m_ModelSkinMeshRenderer) co_return;
    object->Get<CCustomizeBodyPart>()->WasRecentlyWorn = true;
    // Nothing is awaited between this and `Apply`, so the first entry stays visible only if none
    // matches the tier.
    if (showsFirstMeanwhile && !tiers->empty()) slot.changeParts(&tiers->front());
    Apply(slot, *tiers, tier);
}
} // namespace

void CSkinMeshModel::MakeBodyPartFromCatalogue(const std::string& a_Key, Tier a_Tier) {
    LoadPartIntoSlot(*this, a_Key, a_Tier, false);
}
void CSkinMeshModel::MakeJerseyNumberFromCatalogue(const std::string& a_Key, Tier a_Tier) {
    LoadPartIntoSlot(*this, a_Key, a_Tier, true);
}

void CSkinMeshModel::MakeBodyPart(const std::string& a_ResourceName, Tier a_Tier) {
    if (const auto object = AssetBundleManager::Instance().GetCharacter(a_ResourceName))
        if (const auto* tiers = FindPartsByTier(object)) Apply(*this, *tiers, a_Tier);
}

void CSkinMeshModel::changeParts(const CCustomizePart* a_Part) {
    // A part without a material changes nothing, whereas one without a mesh still gets its
    // material and clears the shape.
    if (!a_Part || !m_ModelSkinMeshRenderer || !a_Part->m_Material) return;
    Renderer& renderer = *m_ModelSkinMeshRenderer;
    renderer.Shape = a_Part->m_Mesh;
    if (a_Part->m_Mesh) BindToSkeleton(renderer, *a_Part->m_Mesh);
    // The material is copied, because setting textures on the part's own would change every other
    // avatar that uses it.
    auto material = std::make_shared<Material>(*a_Part->m_Material);
    material->Set("_MainTex", a_Part->m_Texture);
    material->Set("_BaseColorMap", a_Part->m_Texture);
    material->Set("_NormalMap", a_Part->m_NormalMapTexture);
    material->Set("_MatCapTexture", a_Part->m_MatcapTexture);
    renderer.Materials = {std::move(material)};
}
